using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// Bakes recipes and keeps the results in one file, so that only new and changed recipes are baked at the next start.
/// Whatever is wrong with the file costs no more than baking again.
/// </summary>
public static class ClayMeshCache
{
    /// <summary>Raise this when the mesher's results change.</summary>
    const int Format = 1;

    const string FileName = "clay.bin";

    readonly record struct Entry(ulong Fingerprint, ClayModel Model);

    /// <summary>All recipes as models, from the file in <paramref name="folder"/> as far as it knows them.</summary>
    public static IReadOnlyDictionary<string, ClayModel> Load(string folder, IReadOnlyDictionary<string, Clay> recipes)
    {
        string path = Path.Combine(folder, FileName);
        var stored = Read(path);
        var entries = new ConcurrentDictionary<string, Entry>(StringComparer.Ordinal);
        // Recipes take very different times, so each worker fetches one after the other.
        Parallel.ForEach(Partitioner.Create(recipes, EnumerablePartitionerOptions.NoBuffering), recipe =>
        {
            var (name, clay) = recipe;
            if (!stored.TryGetValue(name, out var entry) || entry.Fingerprint != Fingerprint(clay, entry.Model.Full))
                entry = Bake(name, clay);
            entries[name] = entry;
        });
        if (entries.Count != stored.Count || entries.Any(entry => stored.GetValueOrDefault(entry.Key) != entry.Value)) Write(path, entries);
        return entries.ToDictionary(entry => entry.Key, entry => entry.Value.Model, StringComparer.Ordinal);
    }

    static Entry Bake(string name, Clay clay)
    {
        try
        {
            var model = ClayMesher.Bake(clay);
            return new(Fingerprint(clay, model.Full), model);
        }
        catch (Exception e)
        {
            Log.Error("clay", $"The recipe of {name} fails; a pink ball stands in for it", e);
            return new(0, ClayMesher.Bake(Clay.Ball(0.5f, 0xFF00C8)));
        }
    }

    /// <summary>
    /// What the recipe says all over the surface of a mesh. A recipe that differs by more than a speck says something
    /// else somewhere.
    /// </summary>
    static ulong Fingerprint(Clay clay, ClayMesh mesh)
    {
        const float spacing = 0.025f;
        ulong sum = 14695981039346656037;
        void Add(float value) => sum = (sum ^ BitConverter.SingleToUInt32Bits(value)) * 1099511628211;

        var parts = new Dictionary<(int, int, int), Clay>();
        float u = 0, v = 0;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            Vector3 a = mesh.Positions[mesh.Indices[i]], ab = mesh.Positions[mesh.Indices[i + 1]] - a, ac = mesh.Positions[mesh.Indices[i + 2]] - a;
            for (float area = Vector3.Cross(ab, ac).Length() / 2; area > -spacing * spacing; area -= spacing * spacing)
            {
                // These two steps spread points evenly.
                u = (u + 0.7548777f) % 1;
                v = (v + 0.5698403f) % 1;
                var p = ClayMesher.ToWorld(u + v < 1 ? a + ab * u + ac * v : a + ab * (1 - u) + ac * (1 - v));
                var (distance, colour) = Near(p).At(p);
                Add(distance);
                Add(colour.X);
                Add(colour.Y);
                Add(colour.Z);
            }
        }
        return sum;

        Clay Near(Vector3 p)
        {
            const float block = 0.25f;
            var (x, y, z) = ((int)MathF.Floor(p.X / block), (int)MathF.Floor(p.Y / block), (int)MathF.Floor(p.Z / block));
            if (!parts.TryGetValue((x, y, z), out var part))
                parts.Add((x, y, z), part = clay.Near((new Vector3(x, y, z) + new Vector3(0.5f)) * block, block * 0.87f));
            return part;
        }
    }

    static Dictionary<string, Entry> Read(string path)
    {
        var entries = new Dictionary<string, Entry>(StringComparer.Ordinal);
        if (!File.Exists(path)) return entries;
        try
        {
            var content = File.ReadAllBytes(path).AsSpan();
            if (content.Length < SHA256.HashSizeInBytes || !SHA256.HashData(content[SHA256.HashSizeInBytes..]).AsSpan().SequenceEqual(content[..SHA256.HashSizeInBytes]))
            {
                Log.Warning("clay", $"{path} is damaged; all models are baked again");
                return entries;
            }
            using var reader = new BinaryReader(new MemoryStream(content[SHA256.HashSizeInBytes..].ToArray()));
            if (reader.ReadInt32() != Format) return entries;
            for (int left = reader.ReadInt32(); left > 0; left--)
                entries.Add(reader.ReadString(), new(reader.ReadUInt64(), new(ReadMesh(reader), ReadMesh(reader), ReadArray<Vector3>(reader), reader.ReadSingle())));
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
        foreach (var (name, (fingerprint, model)) in entries)
        {
            writer.Write(name);
            writer.Write(fingerprint);
            WriteMesh(writer, model.Full);
            WriteMesh(writer, model.Light);
            WriteArray(writer, model.Hull);
            writer.Write(model.Radius);
        }
        try
        {
            // Another start of the game may read the file at any time, so it appears at once and whole.
            string draft = $"{path}.{Environment.ProcessId}";
            using (var file = File.Create(draft))
            {
                file.Write(SHA256.HashData(content.GetBuffer().AsSpan(0, (int)content.Length)));
                content.WriteTo(file);
            }
            File.Move(draft, path, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("clay", $"{path} can't be written; the next start bakes again", e);
        }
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
