using Microsoft.Data.Sqlite;

namespace Tumbletray.Engine;

/// <summary>Reads everything that is still readable from a damaged preference file. It never throws.</summary>
static class PreferenceRepair
{
    /// <summary>
    /// Reads each entry from the file or, if it is damaged there, from the backup copy. An entry that is damaged in both is taken as it is.
    /// </summary>
    /// <returns>Whether both files could be opened. Otherwise, entries may be missing that can be read later.</returns>
    public static bool Read(string path, IDictionary<string, object> entries)
    {
        var damagedEntries = new Dictionary<string, object>();
        bool canOpenAll = TryReadFile(path, entries, damagedEntries);
        // The first page may be what is damaged. A new one can replace it, because it only describes the file's format, which never changes.
        canOpenAll &= TryReadFile(path, entries, damagedEntries, prepare: ReplaceFirstPage);
        canOpenAll &= TryReadFile(SqliteRepair.BackupPathOf(path), entries, damagedEntries);
        foreach (var (key, value) in damagedEntries) entries.TryAdd(key, value);
        return canOpenAll;
    }

    /// <returns>False if there is a file and it can't be opened, for example because there is no room for a temporary copy.</returns>
    static bool TryReadFile(string path, IDictionary<string, object> entries, Dictionary<string, object> damagedEntries, Action<string>? prepare = null)
    {
        if (!File.Exists(path)) return true;
        try
        {
            SqliteRepair.ReadCopy(path, connection => ReadEntries(connection, entries, damagedEntries), prepare);
            return true;
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Replaces the first page by that of an empty preference file.</summary>
    static void ReplaceFirstPage(string path)
    {
        const int pageCountOffset = 28;
        string emptyFile = path + ".empty";
        PreferenceFile.Open(emptyFile, new Dictionary<string, object>()).Dispose();
        byte[] page = File.ReadAllBytes(emptyFile)[..PreferenceFile.PageSize];
        // If the header says 0 pages, SQLite derives their number from the file's length.
        page.AsSpan(pageCountOffset, sizeof(int)).Clear();
        using var damagedFile = File.OpenWrite(path);
        damagedFile.Write(page);
    }

    static void ReadEntries(SqliteConnection connection, IDictionary<string, object> entries, Dictionary<string, object> damagedEntries)
    {
        // A scan stops at the first damaged page, so the IDs of the rows are collected in several orders.
        var rowIds = new HashSet<long>();
        foreach (string order in (string[])["ORDER BY key", "NOT INDEXED ORDER BY rowid", "NOT INDEXED ORDER BY rowid DESC"])
            SqliteRepair.TryReadRows(connection, $"SELECT rowid FROM preferences {order}", row => rowIds.Add(row.GetInt64(0)));
        foreach (long id in rowIds)
            SqliteRepair.TryReadRows(connection, $"SELECT * FROM preferences WHERE rowid = {id}", row =>
            {
                bool isIntact = PreferenceFile.TryReadEntry(row, out string key, out object value);
                if (key != "") (isIntact ? entries : damagedEntries).TryAdd(key, value);
            });
    }
}
