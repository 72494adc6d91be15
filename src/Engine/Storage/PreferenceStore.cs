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
    /// <summary>The key of the only entry after <see cref="Clear"/>.</summary>
    internal const string ClearedKey = "Forgotten";

    /// <summary>SQLite's error codes for a file that another program is using.</summary>
    const int Busy = 5, Locked = 6;

    /// <summary>
    /// The number of frames until the next attempt after a failed write, so that a full disk doesn't slow down every frame.
    /// </summary>
    const int FramesUntilRetry = 300;

    readonly ConcurrentDictionary<string, object> entries = [];
    readonly ConcurrentDictionary<string, Func<string>> deferredTexts = [];
    readonly HashSet<string> changedKeys = [];

    /// <summary>Guards the set of changed keys and keeps it consistent with the entries.</summary>
    readonly Lock gate = new();

    readonly string? path;

    /// <summary>Whether there may be saved entries that could not be read at the start.</summary>
    readonly bool startedIncomplete;
    FolderLock? folderLock;
    PreferenceFile? file;
    int framesToWait;
    bool isClosed, isCleared;

    /// <summary>Creates a store that exists in memory only.</summary>
    public PreferenceStore()
    {
    }

    /// <exception cref="StartException">Another program is using the folder.</exception>
    public PreferenceStore(string folder)
    {
        path = Path.GetFullPath(Path.Combine(folder, "preferences.db"));
        bool canOpenAll = true;
        try
        {
            Open(entries, wait: true);
        }
        catch (SqliteException e) when (e.SqliteErrorCode is Busy or Locked)
        {
            folderLock!.Dispose();
            throw new StartException("Another program is using the saved game. Please close it and start again.");
        }
        catch (Exception e) when (IsDiskError(e))
        {
            CanSave = false;
            Log.Error("storage", $"{path} can't be used: nothing is saved for now", e);
            // The file may still be readable, for example on a read-only disk.
            if (entries.IsEmpty) canOpenAll = PreferenceRepair.Read(path, entries);
        }
        startedIncomplete = entries.IsEmpty || !canOpenAll;
    }

    /// <summary>
    /// Whether changes reach the disk. False while that fails, for example because the disk is full. The game keeps trying.
    /// </summary>
    public bool CanSave { get; private set; } = true;

    public ICollection<string> Keys
    {
        get
        {
            CreateDeferredTexts();
            return entries.Keys;
        }
    }

    /// <summary>Whether <see cref="Commit"/> has to create deferred texts or, if there is a file, to save changes.</summary>
    public bool HasChanges => !deferredTexts.IsEmpty || path is not null && changedKeys.Count > 0;

    /// <summary>Whether saving has failed and the next attempt isn't due yet. Until then, <see cref="Commit"/> only counts the frames.</summary>
    internal bool IsWaitingToRetry => framesToWait > 0;

    /// <summary>Whether a frame is being drawn. Records must not change then, because another thread may be saving them.</summary>
    internal bool IsDrawing { private get; set; }

    public bool Has(string key) => entries.ContainsKey(key) || deferredTexts.ContainsKey(key);

    public string GetString(string key, string fallback = "")
    {
        CreateDeferredText(key);
        return entries.TryGetValue(key, out object? value) && value is string text ? text : fallback;
    }

    public int GetInt(string key, int fallback = 0) =>
        entries.TryGetValue(key, out object? value) && value is int number ? number : fallback;

    public void SetString(string key, string value) => Set(key, value);

    /// <summary>
    /// Sets a long text that changes often. <paramref name="createText"/> is called only once, at the end of the frame or when the entry
    /// is read.
    /// </summary>
    public void SetString(string key, Func<string> createText)
    {
        if (IsDrawing) Log.Error("storage", $"{key} changed while a frame was drawn, and may be saved half changed");
        deferredTexts[key] = createText;
    }

    public void SetInt(string key, int value) => Set(key, value);

    public void Delete(string key)
    {
        deferredTexts.TryRemove(key, out _);
        lock (gate)
            if (entries.TryRemove(key, out _)) changedKeys.Add(key);
    }

    /// <summary>Deletes all entries and ignores everything that is written afterwards, until the next game opens the folder.</summary>
    public void Clear()
    {
        foreach (string key in Keys) Delete(key);
        // An empty file would count as damaged and be restored from its copy.
        SetInt(ClearedKey, 1);
        isCleared = true;
    }

    /// <summary>Moves an entry that can't be parsed to "key.bad", or to "key.bad2" and so on if that holds another one.</summary>
    public void Quarantine(string key, Exception? cause = null)
    {
        if (!entries.TryGetValue(key, out object? value)) return;
        string badKey = key + ".bad";
        for (int n = 2; entries.TryGetValue(badKey, out object? otherValue) && !otherValue.Equals(value); n++) badKey = $"{key}.bad{n}";
        Set(badKey, value);
        Delete(key);
        Log.Error("storage", $"The entry {key} can't be read and was moved to {badKey}", cause);
    }

    /// <summary>Saves all changes since the last call in one transaction.</summary>
    public void Commit()
    {
        if (!HasChanges) return;
        if (IsWaitingToRetry) framesToWait--;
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
        file?.BackUpAndDispose();
        folderLock?.Dispose();
    }

    /// <summary>Creates the text of an entry that was set by a function. If that fails, the entry keeps its old value.</summary>
    void CreateDeferredText(string key)
    {
        if (!deferredTexts.ContainsKey(key)) return;
        lock (gate)
        {
            if (!deferredTexts.TryRemove(key, out var createText)) return;
            try
            {
                Store(key, createText());
            }
            catch (Exception e)
            {
                Log.Error("storage", $"{key} can't be written and keeps its last saved state", e);
            }
        }
    }

    void Set(string key, object value)
    {
        // A text that is still deferred is older than this value.
        deferredTexts.TryRemove(key, out _);
        Store(key, value);
    }

    void Store(string key, object value)
    {
        lock (gate)
        {
            if (isCleared || entries.TryGetValue(key, out object? old) && old.Equals(value)) return;
            entries[key] = value;
            changedKeys.Add(key);
        }
    }

    void CreateDeferredTexts()
    {
        foreach (var (key, _) in deferredTexts) CreateDeferredText(key);
    }

    void Save()
    {
        CreateDeferredTexts();
        if (path is null || isClosed || changedKeys.Count == 0) return;
        KeyValuePair<string, object?>[] changes = [];
        try
        {
            if (file is null) RetryOpening();
            lock (gate)
            {
                changes = [.. changedKeys.Select(key => KeyValuePair.Create(key, entries.GetValueOrDefault(key)))];
                changedKeys.Clear();
            }
            file!.Write(changes);
            if (!CanSave) Log.Info("storage", "Saving works again");
            CanSave = true;
        }
        // Catch every exception: the game can go on without saving, but a crash would lose the changes.
        catch (Exception e)
        {
            // The changes stay listed, so that the next attempt saves them together with newer ones.
            lock (gate) changedKeys.UnionWith(changes.Select(change => change.Key));
            framesToWait = FramesUntilRetry;
            if (CanSave) Log.Error("storage", "Saving failed and will be tried again", e);
            CanSave = false;
        }
    }

    void Open(IDictionary<string, object> saved, bool wait)
    {
        string folder = Path.GetDirectoryName(path)!;
        Directory.CreateDirectory(folder);
        folderLock ??= FolderLock.Acquire(folder, wait);
        file = PreferenceFile.Open(path!, saved);
    }

    /// <summary>Opens the file after all, if that failed when the game began. It then gets all entries.</summary>
    void RetryOpening()
    {
        var saved = new Dictionary<string, object>();
        Open(saved, wait: false);
        if (startedIncomplete && saved.Count > 0)
        {
            file!.Dispose();
            file = null;
            throw new IOException("There is a saved game that could not be read when this one began");
        }
        lock (gate)
        {
            // Entries that are only in the file have been deleted since the start. Now their rows go too.
            changedKeys.UnionWith(saved.Keys);
            changedKeys.UnionWith(entries.Keys);
        }
    }

    static bool IsDiskError(Exception e) => e is SqliteException or IOException or UnauthorizedAccessException;
}
