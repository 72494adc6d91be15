using Microsoft.Data.Sqlite;

namespace Tumbletray.Engine;

/// <summary>Gets whatever can still be read out of a damaged preference file, and never fails.</summary>
static class PreferenceRescue
{
    /// <summary>
    /// Takes each entry from where it is sound: the file first, then the copy beside it. One that is sound nowhere is taken as it is.
    /// </summary>
    public static void Read(string path, IDictionary<string, object> entries)
    {
        var doubtful = new Dictionary<string, object>();
        Read(path, entries, doubtful, borrow: false);
        Read(path, entries, doubtful, borrow: true);
        Read(PreferenceFile.CopyOf(path), entries, doubtful, borrow: false);
        foreach (var (key, value) in doubtful) entries.TryAdd(key, value);
    }

    /// <param name="borrow">
    /// The first page only says what the file is like, and that is the same for all of them: an empty file lends its own.
    /// </param>
    static void Read(string path, IDictionary<string, object> entries, Dictionary<string, object> doubtful, bool borrow)
    {
        string folder = "";
        Try(() =>
        {
            if (!File.Exists(path)) return;
            // Reading brings the log into the file, so it is done elsewhere.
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
        // Without the number of pages in its place, the length of the file counts.
        page.AsSpan(pageCount, sizeof(int)).Clear();
        using var damaged = File.OpenWrite(file);
        damaged.Write(page);
    }

    static void ReadRows(string file, IDictionary<string, object> entries, Dictionary<string, object> doubtful)
    {
        using var connection = PreferenceFile.Connect(file);
        // Without this a file that was cut short isn't read at all.
        PreferenceFile.Run(connection, "PRAGMA writable_schema = ON");
        // A scan stops at the first damaged page, so the rows are looked up from several sides.
        var rows = new HashSet<long>();
        foreach (string side in (ReadOnlySpan<string>)["ORDER BY key", "NOT INDEXED ORDER BY rowid", "NOT INDEXED ORDER BY rowid DESC"])
            Try(() => PreferenceFile.Read(connection, $"SELECT rowid FROM preferences {side}", row => rows.Add(row.GetInt64(0))));
        foreach (long id in rows)
            Try(() => PreferenceFile.Read(connection, $"SELECT * FROM preferences WHERE rowid = {id}", row =>
            {
                bool isSound = PreferenceFile.TryTake(row, out string key, out object value);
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
            // That part is lost; the caller reports the damage as a whole.
        }
    }
}
