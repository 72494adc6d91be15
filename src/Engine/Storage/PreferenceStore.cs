using System.Collections.Concurrent;
using System.Threading;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Engine;

/// <summary>
/// The saved state: texts and integers by key. Reads come from memory. Writes are collected until <see cref="Commit"/>, which the host
/// calls at the end of each frame. It saves everything that was written in a frame in one transaction. Once it has returned, killing
/// the process can't undo that. A power cut may cost the last seconds, but never a part of a frame.
/// <para>
/// A damaged file is kept, and everything that is readable in it is carried over. If the disk can't be used, the game goes on in memory
/// and keeps trying to save; <see cref="CanSave"/> is false meanwhile.
/// </para>
/// <para>
/// Only one game at a time can use a folder. All threads may read and write, even during a commit. Changes that come too late for it
/// are saved by the next one.
/// </para>
/// </summary>
public sealed class PreferenceStore : IDisposable
{
    internal const string Forgotten = "Forgotten";

    const int Busy = 5, Locked = 6;

    /// <summary>
    /// The number of frames until the next attempt after a failed write, so that a full disk doesn't slow down every frame.
    /// </summary>
    const int FramesUntilRetry = 300;

    readonly ConcurrentDictionary<string, object> entries = [];
    readonly ConcurrentDictionary<string, Func<string>> unwritten = [];
    readonly HashSet<string> changed = [];

    /// <summary>Guards the set of changed keys and keeps it consistent with the entries.</summary>
    readonly Lock gate = new();

    readonly string? path;
    readonly bool isNew;
    FolderLock? folderLock;
    PreferenceFile? file;
    int framesToWait;
    bool isClosed, isForgetful;

    /// <summary>Creates a store that exists in memory only.</summary>
    public PreferenceStore()
    {
    }

    /// <exception cref="StartException">Another program is using the folder.</exception>
    public PreferenceStore(string folder)
    {
        path = Path.GetFullPath(Path.Combine(folder, "preferences.db"));
        try
        {
            Open(entries, wait: true);
        }
        catch (SqliteException e) when (e.SqliteErrorCode is Busy or Locked)
        {
            folderLock!.Dispose();
            throw new StartException("Another program is using the saved game. Please close it and start again.");
        }
        catch (Exception e) when (IsTrouble(e))
        {
            CanSave = false;
            Log.Error("storage", $"{path} can't be used: nothing is saved for now", e);
            if (entries.IsEmpty) PreferenceRescue.Read(path, entries);
        }
        isNew = entries.IsEmpty;
    }

    /// <summary>
    /// Whether changes reach the disk. False while that fails, for example because the disk is full. The game keeps trying.
    /// </summary>
    public bool CanSave { get; private set; } = true;

    public ICollection<string> Keys
    {
        get
        {
            WriteAll();
            return entries.Keys;
        }
    }

    /// <summary>Whether there is anything for <see cref="Commit"/> to save.</summary>
    public bool HasChanges => !unwritten.IsEmpty || path is not null && changed.Count > 0;

    public bool Has(string key) => entries.ContainsKey(key) || unwritten.ContainsKey(key);

    public string GetString(string key, string fallback = "")
    {
        Write(key);
        return entries.TryGetValue(key, out object? value) && value is string text ? text : fallback;
    }

    public int GetInt(string key, int fallback = 0) =>
        entries.TryGetValue(key, out object? value) && value is int number ? number : fallback;

    public void SetString(string key, string value) => Set(key, value);

    /// <summary>
    /// Sets a long text that changes often. <paramref name="write"/> is called only once, at the end of the frame or when the entry is
    /// read.
    /// </summary>
    public void SetString(string key, Func<string> write) => unwritten[key] = write;

    public void SetInt(string key, int value) => Set(key, value);

    public void Delete(string key)
    {
        unwritten.TryRemove(key, out _);
        lock (gate)
            if (entries.TryRemove(key, out _)) changed.Add(key);
    }

    /// <summary>Deletes all entries and ignores everything that is written afterwards, until the next game opens the folder.</summary>
    public void Forget()
    {
        foreach (string key in Keys) Delete(key);
        // An empty file would count as damaged and be restored from its copy.
        SetInt(Forgotten, 1);
        isForgetful = true;
    }

    /// <summary>Moves an entry that can't be parsed to "key.bad", or to "key.bad2" and so on if that holds another one.</summary>
    public void SetAside(string key, Exception? cause = null)
    {
        if (!entries.TryGetValue(key, out object? value)) return;
        string place = key + ".bad";
        for (int n = 2; entries.TryGetValue(place, out object? earlier) && !earlier.Equals(value); n++) place = $"{key}.bad{n}";
        Set(place, value);
        Delete(key);
        Log.Error("storage", $"The entry {key} can't be read and was moved to {place}", cause);
    }

    /// <summary>Saves all changes since the last call in one transaction.</summary>
    public void Commit()
    {
        if (!HasChanges) return;
        WriteAll();
        if (framesToWait > 0) framesToWait--;
        else Save();
    }

    /// <summary>
    /// Saves all changes and, in the background, merges them into the file with earlier commits. For moments when the machine may be
    /// switched off or put to sleep.
    /// </summary>
    public void Flush()
    {
        Save();
        if (!isClosed) file?.MergeInBackground();
    }

    public void Dispose()
    {
        if (isClosed) return;
        folderLock?.BeginClosing();
        Save();
        isClosed = true;
        file?.Close();
        folderLock?.Dispose();
    }

    /// <summary>Creates the text of an entry that was set by a function. If that fails, the entry keeps its old value.</summary>
    void Write(string key)
    {
        if (!unwritten.ContainsKey(key)) return;
        lock (gate)
        {
            if (!unwritten.TryRemove(key, out var write)) return;
            try
            {
                Put(key, write());
            }
            catch (Exception e)
            {
                Log.Error("storage", $"{key} can't be written and keeps its last saved state", e);
            }
        }
    }

    void Set(string key, object value)
    {
        unwritten.TryRemove(key, out _);
        Put(key, value);
    }

    void Put(string key, object value)
    {
        lock (gate)
        {
            if (isForgetful || entries.TryGetValue(key, out object? old) && old.Equals(value)) return;
            entries[key] = value;
            changed.Add(key);
        }
    }

    void WriteAll()
    {
        foreach (var (key, _) in unwritten) Write(key);
    }

    void Save()
    {
        WriteAll();
        if (path is null || isClosed || changed.Count == 0) return;
        KeyValuePair<string, object?>[] changes = [];
        try
        {
            if (file is null) OpenAgain();
            lock (gate)
            {
                changes = [.. changed.Select(key => KeyValuePair.Create(key, entries.GetValueOrDefault(key)))];
                changed.Clear();
            }
            file!.Write(changes);
            if (!CanSave) Log.Info("storage", "Saving works again");
            CanSave = true;
        }
        // Catch every exception: the game can go on without saving, but a crash would lose the changes.
        catch (Exception e)
        {
            // The changes stay listed, so that the next attempt saves them together with newer ones.
            lock (gate) changed.UnionWith(changes.Select(change => change.Key));
            framesToWait = FramesUntilRetry;
            if (CanSave) Log.Error("storage", "Saving failed and will be tried again", e);
            CanSave = false;
        }
    }

    void Open(IDictionary<string, object> saved, bool wait)
    {
        string folder = Path.GetDirectoryName(path)!;
        Directory.CreateDirectory(folder);
        folderLock ??= FolderLock.Take(folder, wait);
        file = PreferenceFile.Open(path!, saved);
    }

    /// <summary>Opens the file after all, if that failed when the game began. It then gets all entries.</summary>
    void OpenAgain()
    {
        var saved = new Dictionary<string, object>();
        Open(saved, wait: false);
        if (isNew && saved.Count > 0)
        {
            file!.Dispose();
            file = null;
            throw new IOException("There is a saved game that could not be read when this one began");
        }
        lock (gate)
        {
            changed.UnionWith(saved.Keys);
            changed.UnionWith(entries.Keys);
        }
    }

    static bool IsTrouble(Exception e) => e is SqliteException or IOException or UnauthorizedAccessException;
}
