using Microsoft.Data.Sqlite;

namespace Tumbletray.Engine;

/// <summary>Reads everything that is still readable from a damaged preference file. It never throws.</summary>
static class PreferenceRescue
{
    /// <summary>
    /// Reads each entry from the file or, if it is damaged there, from the copy. An entry that is damaged in both is taken as it is.
    /// </summary>
    public static void Read(string path, IDictionary<string, object> entries)
    {
        var doubtful = new Dictionary<string, object>();
        Read(path, entries, doubtful, borrow: false);
        Read(path, entries, doubtful, borrow: true);
        Read(PreferenceFile.CopyOf(path), entries, doubtful, borrow: false);
        foreach (var (key, value) in doubtful) entries.TryAdd(key, value);
    }

    /// <param name="borrow">Whether to replace the first page by that of an empty file. It only describes the file's format, which is
    /// always the same.</param>
    static void Read(string path, IDictionary<string, object> entries, Dictionary<string, object> doubtful, bool borrow)
    {
        string folder = "";
        Try(() =>
        {
            if (!File.Exists(path)) return;
            // Reading a database merges its log into it, so this reads a temporary copy.
            folder = Directory.CreateTempSubdirectory("preferences-").FullName;
            string file = Path.Combine(folder, "damaged.db");
            File.Copy(path, file);
            if (File.Exists(path + "-wal")) File.Copy(path + "-wal", file + "-wal");
            if (borrow) BorrowFirstPage(file, Path.Combine(folder, "empty.db"));
            ReadRows(file, entries, doubtful);
        });
        Try(() =>
        {
            if (folder != "") Directory.Delete(folder, recursive: true);
        });
    }

    static void BorrowFirstPage(string file, string empty)
    {
        const int pageCount = 28;
        PreferenceFile.Open(empty, new Dictionary<string, object>()).Dispose();
        byte[] page = File.ReadAllBytes(empty)[..PreferenceFile.PageSize];
        // Without the number of pages in the header, the file's length counts.
        page.AsSpan(pageCount, sizeof(int)).Clear();
        using var damaged = File.OpenWrite(file);
        damaged.Write(page);
    }

    static void ReadRows(string file, IDictionary<string, object> entries, Dictionary<string, object> doubtful)
    {
        using var connection = PreferenceFile.Connect(file);
        // Without this, SQLite doesn't read a truncated file at all.
        PreferenceFile.Run(connection, "PRAGMA writable_schema = ON");
        // A scan stops at the first damaged page, so the rows are collected in several orders.
        var rows = new HashSet<long>();
        foreach (string side in (ReadOnlySpan<string>)["ORDER BY key", "NOT INDEXED ORDER BY rowid", "NOT INDEXED ORDER BY rowid DESC"])
            Try(() => PreferenceFile.Read(connection, $"SELECT rowid FROM preferences {side}", row => rows.Add(row.GetInt64(0))));
        foreach (long id in rows)
            Try(() => PreferenceFile.Read(connection, $"SELECT * FROM preferences WHERE rowid = {id}", row =>
            {
                bool isSound = PreferenceFile.TryReadEntry(row, out string key, out object value);
                if (key != "") (isSound ? entries : doubtful).TryAdd(key, value);
            }));
    }

    static void Try(Action read)
    {
        try
        {
            read();
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            // This part is lost. The caller reports the damage as a whole.
        }
    }
}
