using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// Bakes recipes and stores each result in a file of its own, so that the next start bakes only new and changed recipes. A damaged file
/// costs no more than baking again.
/// </summary>
public static class ClayMeshCache
{
    /// <summary>Raise this when the mesher's results change.</summary>
    const int Format = 5;

    /// <param name="CodeVersion">The build of the code that made it; empty if unknown. While that stays the same, the recipe isn't even
    /// evaluated.</param>
    readonly record struct Entry(string CodeVersion, ulong Fingerprint, ClayModel Model);

    /// <summary>Returns all recipes as models, from the files in <paramref name="folder"/> where these are valid.</summary>
    public static IReadOnlyDictionary<string, ClayModel> Load(string folder, IReadOnlyDictionary<string, Clay> recipes)
    {
        var models = new ConcurrentDictionary<string, ClayModel>(StringComparer.Ordinal);
        // Baking times differ a lot, so each worker fetches one recipe at a time.
        var options = new ParallelOptions { MaxDegreeOfParallelism = AssetRequest.MaxThreads, TaskScheduler = BackgroundTaskScheduler.Instance };
        Parallel.ForEach(Partitioner.Create(recipes, EnumerablePartitionerOptions.NoBuffering), options, recipe =>
        {
            // Pictures that the player is about to see go first.
            if (AssetRequest.IsCurrentInBackground) RenderQueue.WaitForUrgent();
            models[recipe.Key] = Load(folder, recipe.Key, recipe.Value);
            AssetRequest.FinishPart();
        });
        return models;
    }

    public static ClayModel Load(string folder, string name, Clay clay)
    {
        string path = Path.Combine(folder, name + ".clay");
        var stored = Read(path);
        var entry = FindOrBake(stored, name, clay);
        if (entry != stored) Write(path, entry);
        return entry.Model;
    }

    static Entry FindOrBake(Entry stored, string name, Clay clay)
    {
        // The results depend on the recipe's code and on that of the mesher.
        string codeVersion = clay.CodeVersion is { } recipeVersion ? $"{typeof(Clay).Module.ModuleVersionId:N}{recipeVersion:N}" : "";
        if (codeVersion != "" && codeVersion == stored.CodeVersion) return stored;
        try
        {
            var fingerprint = new ClayFingerprint();
            fingerprint.Add(clay);
            return new(codeVersion, fingerprint.Value, stored.Fingerprint == fingerprint.Value ? stored.Model : ClayMesher.Bake(clay));
        }
        catch (Exception e)
        {
            Log.Error("clay", $"The recipe of {name} fails; a pink ball stands in for it", e);
            // These values match no recipe, so the next start tries again.
            return new(CodeVersion: "", Fingerprint: 0, ClayMesher.Bake(Clay.Placeholder));
        }
    }

    /// <summary>Returns the stored entry; the default if the file is missing, damaged or in an older format.</summary>
    static Entry Read(string path)
    {
        if (!File.Exists(path)) return default;
        try
        {
            byte[] content = File.ReadAllBytes(path);
            if (content.Length < sizeof(uint) || BitConverter.ToUInt32(content) != Checksum.Compute(content.AsSpan(sizeof(uint))))
            {
                Log.Warning("clay", $"{path} is damaged; the model is baked again");
                return default;
            }
            using var reader = new BinaryReader(new MemoryStream(content, sizeof(uint), content.Length - sizeof(uint)));
            if (reader.ReadInt32() != Format) return default;
            return new(reader.ReadString(), reader.ReadUInt64(),
                new(ReadMesh(reader), ReadMesh(reader), ReadMesh(reader), ReadArray<Vector3>(reader), reader.ReadSingle()));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("clay", $"{path} can't be read", e);
            return default;
        }
    }

    static void Write(string path, in Entry entry)
    {
        var content = new MemoryStream();
        using var writer = new BinaryWriter(content);
        writer.Write(Format);
        writer.Write(entry.CodeVersion);
        writer.Write(entry.Fingerprint);
        WriteMesh(writer, entry.Model.FullMesh);
        WriteMesh(writer, entry.Model.SimpleMesh);
        WriteMesh(writer, entry.Model.ShadowMesh);
        WriteArray(writer, entry.Model.Hull);
        writer.Write(entry.Model.Radius);
        try
        {
            CacheFile.Write(path, draft =>
            {
                using var file = File.Create(draft);
                file.Write(BitConverter.GetBytes(Checksum.Compute(content.GetBuffer().AsSpan(0, (int)content.Length))));
                content.WriteTo(file);
            });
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
