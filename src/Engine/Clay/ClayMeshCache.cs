using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// Bakes recipes and keeps the results in one file, so that only new and changed recipes are baked at the next start.
/// Whatever is wrong with the file costs no more than baking again.
/// </summary>
public static class ClayMeshCache
{
    /// <summary>Raise this when the mesher's results change.</summary>
    const int Format = 3;

    const string FileName = "clay.bin";

    /// <param name="Build">
    /// Of the code that made it, if known. While that stays the same, the recipe itself isn't even asked.
    /// </param>
    readonly record struct Entry(string Build, ulong Fingerprint, ClayModel Model);

    /// <summary>All recipes as models, from the file in <paramref name="folder"/> as far as it knows them.</summary>
    public static IReadOnlyDictionary<string, ClayModel> Load(string folder, IReadOnlyDictionary<string, Clay> recipes)
    {
        string path = Path.Combine(folder, FileName);
        var stored = Read(path);
        var entries = new ConcurrentDictionary<string, Entry>(StringComparer.Ordinal);
        // Recipes take very different times, so each worker fetches one after the other.
        Parallel.ForEach(Partitioner.Create(recipes, EnumerablePartitionerOptions.NoBuffering), recipe =>
        {
            entries[recipe.Key] = FindOrBake(stored.GetValueOrDefault(recipe.Key), recipe.Key, recipe.Value);
        });
        if (entries.Count != stored.Count || entries.Any(entry => stored.GetValueOrDefault(entry.Key) != entry.Value)) Write(path, entries);
        return entries.ToDictionary(entry => entry.Key, entry => entry.Value.Model, StringComparer.Ordinal);
    }

    static Entry FindOrBake(Entry stored, string name, Clay clay)
    {
        string build = clay.Build is { } code ? $"{typeof(Clay).Module.ModuleVersionId:N}{code:N}" : "";
        if (build != "" && build == stored.Build) return stored;
        try
        {
            var fingerprint = new ClayFingerprint();
            fingerprint.Add(clay);
            return new(build, fingerprint.Value, stored.Fingerprint == fingerprint.Value ? stored.Model : ClayMesher.Bake(clay));
        }
        catch (Exception e)
        {
            Log.Error("clay", $"The recipe of {name} fails; a pink ball stands in for it", e);
            return new("", 0, ClayMesher.Bake(Clay.Ball(0.5f, 0xFF00C8)));
        }
    }

    static Dictionary<string, Entry> Read(string path)
    {
        var entries = new Dictionary<string, Entry>(StringComparer.Ordinal);
        if (!File.Exists(path)) return entries;
        try
        {
            var content = File.ReadAllBytes(path);
            if (content.Length < sizeof(uint) || BitConverter.ToUInt32(content) != Checksum(content.AsSpan(sizeof(uint))))
            {
                Log.Warning("clay", $"{path} is damaged; all models are baked again");
                return entries;
            }
            using var reader = new BinaryReader(new MemoryStream(content, sizeof(uint), content.Length - sizeof(uint)));
            if (reader.ReadInt32() != Format) return entries;
            for (int left = reader.ReadInt32(); left > 0; left--)
            {
                string name = reader.ReadString(), build = reader.ReadString();
                ulong fingerprint = reader.ReadUInt64();
                var model = new ClayModel(ReadMesh(reader), ReadMesh(reader), ReadArray<Vector3>(reader), reader.ReadSingle());
                entries.Add(name, new(build, fingerprint, model));
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("clay", $"{path} can't be read", e);
        }
        return entries;
    }

    static void Write(string path, IReadOnlyCollection<KeyValuePair<string, Entry>> entries)
    {
        var content = new MemoryStream();
        using var writer = new BinaryWriter(content);
        writer.Write(Format);
        writer.Write(entries.Count);
        foreach (var (name, entry) in entries)
        {
            writer.Write(name);
            writer.Write(entry.Build);
            writer.Write(entry.Fingerprint);
            WriteMesh(writer, entry.Model.Full);
            WriteMesh(writer, entry.Model.Light);
            WriteArray(writer, entry.Model.Hull);
            writer.Write(entry.Model.Radius);
        }
        try
        {
            // Another start of the game may read the file at any time, so it appears at once and whole.
            string draft = $"{path}.{Environment.ProcessId}";
            using (var file = File.Create(draft))
            {
                file.Write(BitConverter.GetBytes(Checksum(content.GetBuffer().AsSpan(0, (int)content.Length))));
                content.WriteTo(file);
            }
            File.Move(draft, path, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("clay", $"{path} can't be written; the next start bakes again", e);
        }
    }

    static uint Checksum(ReadOnlySpan<byte> content)
    {
        uint sum = 0;
        var wide = MemoryMarshal.Cast<byte, ulong>(content);
        foreach (ulong part in wide) sum = BitOperations.Crc32C(sum, part);
        foreach (byte part in content[(wide.Length * sizeof(ulong))..]) sum = BitOperations.Crc32C(sum, part);
        return sum;
    }

    static ClayMesh ReadMesh(BinaryReader reader) =>
        new(ReadArray<Vector3>(reader), ReadArray<Vector3>(reader), ReadArray<byte>(reader), ReadArray<ushort>(reader));

    static void WriteMesh(BinaryWriter writer, ClayMesh mesh)
    {
        WriteArray(writer, mesh.Positions);
        WriteArray(writer, mesh.Normals);
        WriteArray(writer, mesh.Colours);
        WriteArray(writer, mesh.Indices);
    }

    static T[] ReadArray<T>(BinaryReader reader) where T : unmanaged
    {
        var array = new T[reader.ReadInt32()];
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(array.AsSpan()));
        return array;
    }

    static void WriteArray<T>(BinaryWriter writer, T[] array) where T : unmanaged
    {
        writer.Write(array.Length);
        writer.Write(MemoryMarshal.AsBytes(array.AsSpan()));
    }
}
