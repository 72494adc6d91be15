using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Engine;

/// <summary>
/// The player's saved entries: texts and whole numbers by key. Reads come from memory. Writes are
/// collected until <see cref="Commit"/>, which the host calls at each frame's end; what a frame wrote
/// lands together or not at all, and once Commit has returned, killing the process can't undo it.
/// <para>
/// The store always opens. A damaged file is kept aside and its readable rows carried over; when the
/// disk can't be used, the game goes on in memory and the log says so.
/// </para>
/// <para>
/// Two games may run on one folder: the file stays sound, each game sees what was saved when it
/// started, and for each key the last one to write wins. Main thread only, but for reads while a
/// commit runs on another one.
/// </para>
/// </summary>
public sealed class PreferenceStore : IDisposable
{
    /// <summary>After a failed write, so that a full disk doesn't cost every frame a try.</summary>
    const int FramesUntilRetry = 300;

    readonly ConcurrentDictionary<string, object> entries = [];
    readonly ConcurrentDictionary<string, Func<string>> unwritten = [];
    readonly HashSet<string> changed = [];
    PreferenceFile? file;
    int framesToWait;

    /// <summary>A store that lives in memory only.</summary>
    public PreferenceStore()
    {
    }

    public PreferenceStore(string folder)
    {
        var path = Path.GetFullPath(Path.Combine(folder, "preferences.db"));
        try
        {
            Directory.CreateDirectory(folder);
            file = PreferenceFile.Open(path, entries);
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            Log.Error("storage", $"{path} can't be used: nothing will be saved in this run", e);
            PreferenceFile.ReadWhatIsLeft(path, entries, asItLies: true);
        }
    }

    public ICollection<string> Keys
    {
        get
        {
            WriteAll();
            return entries.Keys;
        }
    }

    /// <summary>There is something for <see cref="Commit"/> to do.</summary>
    public bool HasChanges => !unwritten.IsEmpty || file != null && changed.Count > 0;

    public bool Has(string key) => entries.ContainsKey(key) || unwritten.ContainsKey(key);

    public string GetString(string key, string fallback = "")
    {
        Write(key);
        return entries.TryGetValue(key, out var value) && value is string text ? text : fallback;
    }

    public int GetInt(string key, int fallback = 0) =>
        entries.TryGetValue(key, out var value) && value is int number ? number : fallback;

    public void SetString(string key, string value) => Set(key, value);

    /// <summary>For long texts that change often: <paramref name="write"/> is called once, at the frame's end.</summary>
    public void SetString(string key, Func<string> write) => unwritten[key] = write;

    public void SetInt(string key, int value) => Set(key, value);

    public void Delete(string key)
    {
        unwritten.TryRemove(key, out _);
        if (entries.TryRemove(key, out _))
            changed.Add(key);
    }

    /// <summary>Moves an entry that its owner can't read to "key.bad", or to a further name if that holds another one.</summary>
    public void SetAside(string key, Exception? cause = null)
    {
        if (!entries.TryGetValue(key, out var value))
            return;
        var place = key + ".bad";
        for (var n = 2; entries.TryGetValue(place, out var earlier) && !earlier.Equals(value); n++)
            place = $"{key}.bad{n}";
        Set(place, value);
        Delete(key);
        Log.Error("storage", $"The entry {key} can't be read and was moved to {place}", cause);
    }

    /// <summary>Saves what changed since the last call, in one piece.</summary>
    public void Commit()
    {
        if (!HasChanges)
            return;
        WriteAll();
        if (framesToWait > 0)
            framesToWait--;
        else
            Save();
    }

    /// <summary>For moments when the machine may be switched off or put to sleep: also moves earlier commits on to the disk.</summary>
    public void Flush()
    {
        Save();
        file?.MergeInBackground();
    }

    public void Dispose()
    {
        Save();
        file?.Dispose();
        file = null;
    }

    /// <summary>A text that can't be written leaves its entry as it was.</summary>
    void Write(string key)
    {
        if (!unwritten.TryRemove(key, out var write))
            return;
        try
        {
            Set(key, write());
        }
        catch (Exception e)
        {
            Log.Error("storage", $"{key} can't be written and keeps its last saved state", e);
        }
    }

    void Set(string key, object value)
    {
        unwritten.TryRemove(key, out _);
        if (entries.TryGetValue(key, out var old) && old.Equals(value))
            return;
        entries[key] = value;
        changed.Add(key);
    }

    void WriteAll()
    {
        foreach (var (key, _) in unwritten)
            Write(key);
    }

    void Save()
    {
        WriteAll();
        if (file == null || changed.Count == 0)
            return;
        try
        {
            file.Write(changed, entries);
            changed.Clear();
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            // The changes stay listed, so the next try saves them together with the newer ones.
            framesToWait = FramesUntilRetry;
            Log.Error("storage", "Saving failed and will be tried again", e);
        }
    }
}
