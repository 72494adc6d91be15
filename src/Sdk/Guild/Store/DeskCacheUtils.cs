using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Threading.Tasks;

namespace Tumbletray.Sdk;

/// <summary>
/// Small saved values of the guild SDK, each in its own file. Values are cached in memory and written in the background, so that they don't
/// slow down a frame.
/// </summary>
/// <param name="folder">The folder for the files. If it is null, values are kept in memory only.</param>
sealed class DeskCacheUtils(string? folder) : IDisposable
{
    /// <summary>The maximum length of a value, in bytes.</summary>
    const int MaxValueLength = 1 << 20;

    readonly Dictionary<string, string> values = [];

    /// <summary>The folder with the values. It keeps its odd name, so that values saved earlier are found.</summary>
    readonly string? valueFolder = folder is null ? null : Path.Combine(folder, "OrrelinCach");

    readonly TaskFactory worker = new(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);

    /// <summary>Whether values were deleted in this run. Their files may still exist, because they are deleted in the background.</summary>
    bool isFolderCleared;

    public void put(string key, string value)
    {
        values[key] = value;
        if (valueFolder is null) return;
        worker.StartNew(() => Guarded.Run("online", () => AtomicFile.Write(PathOf(key), GZIP.CompressBytes(Encoding.UTF8.GetBytes(value)))));
    }

    /// <summary>Returns "" if there is no value or it can't be read.</summary>
    public string getString(string key)
    {
        if (values.TryGetValue(key, out string? cached)) return cached;
        string value = Read(key);
        values[key] = value;
        return value;
    }

    public void putLong(string key, long value) => put(key, value.ToString(CultureInfo.InvariantCulture));

    public long getLong(string key, long defaultValue = -1) =>
        long.TryParse(getString(key), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long value) ? value : defaultValue;

    public void putBoolean(string key, bool value) => put(key, value.ToString());

    public bool getBoolean(string key, bool defaultValue = false) => bool.TryParse(getString(key), out bool value) ? value : defaultValue;

    /// <summary>Deletes all values.</summary>
    public void delCachFils()
    {
        values.Clear();
        isFolderCleared = true;
        if (valueFolder is null) return;
        worker.StartNew(() => Guarded.Run("online", () =>
        {
            foreach (string file in Directory.Exists(valueFolder) ? Directory.GetFiles(valueFolder) : []) File.Delete(file);
        }));
    }

    /// <summary>Waits until all values are written.</summary>
    public void Dispose() => worker.StartNew(() => { }).Wait();

    string Read(string key)
    {
        if (valueFolder is null || isFolderCleared || !File.Exists(PathOf(key))) return "";
        try
        {
            return Encoding.UTF8.GetString(GZIP.DecompressBytes(File.ReadAllBytes(PathOf(key)), MaxValueLength));
        }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            Log.Warning("online", $"The value of {key} is lost", e);
            return "";
        }
    }

    // Hashed, because a key can contain characters that file names can't.
    string PathOf(string key) => Path.Combine(valueFolder!, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes("orrelincach_" + key))));
}
