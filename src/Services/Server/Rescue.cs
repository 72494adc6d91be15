using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Services;

/// <summary>
/// Makes a new file of what can still be read of a damaged one. A scan stops at a damaged page, so each table is read from both
/// ends: what is missing then stood on that page. The copy, which is some minutes old, fills such gaps.
/// </summary>
static class Rescue
{
    public static string CopyOf(string path) => path + ".copy";

    /// <summary>The damaged file stays in its place until the new one is complete, so being killed here loses nothing.</summary>
    /// <param name="open">Opens or makes a file.</param>
    /// <returns>Where the damaged one is kept.</returns>
    public static string Replace(string path, Func<string, Database> open)
    {
        string kept = $"{path}.{DateTime.Now.ToString("yyyy-MM-dd-HHmmss", CultureInfo.InvariantCulture)}", fresh = path + ".new";
        try
        {
            Copy(path, kept);
            File.Delete(fresh);
            using var data = open(fresh);
            var gaps = data.Texts("SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite_%'");
            foreach (string source in (string[])[kept, CopyOf(path)])
                if (gaps.Count > 0 && File.Exists(source)) Read(source, data, gaps);
            data.Run("UPDATE players SET team = '', role = 1, joined = 0 WHERE team NOT IN (SELECT id FROM teams)");
        }
        catch (Exception e)
        {
            // The next start tries again. A full disk must not fill up with what each of them leaves behind.
            foreach (string file in (string[])[kept, fresh])
                foreach (string part in (string[])["", "-wal", "-shm"]) File.Delete(file + part);
            Journal.Warning($"{path} is damaged and can't be mended now: {e.Message}");
            throw;
        }
        File.Delete(path + "-wal");
        File.Delete(path + "-shm");
        File.Move(fresh, path, overwrite: true);
        return kept;
    }

    static void Copy(string path, string to)
    {
        File.Copy(path, to, overwrite: true);
        if (File.Exists(path + "-wal")) File.Copy(path + "-wal", to + "-wal", overwrite: true);
    }

    /// <param name="gaps">The tables that aren't complete yet. Those that are now leave the list.</param>
    static void Read(string source, Database data, List<string> gaps)
    {
        // Reading brings the log into the file, so it is done elsewhere.
        string folder = Directory.CreateTempSubdirectory("services-").FullName;
        try
        {
            string file = Path.Combine(folder, "damaged.db");
            Copy(source, file);
            using var from = Database.Connect(file);
            // Without this a file that was cut short isn't read at all.
            Rows(from, "PRAGMA writable_schema = ON", static _ => { });
            gaps.RemoveAll(table => data.InOneStep(() => Take(from, data, table)));
        }
        catch (SqliteException e)
        {
            Journal.Warning($"Nothing can be read of {source}: {e.Message}");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <returns>Whether nothing of the table was in the way.</returns>
    static bool Take(SqliteConnection from, Database data, string table)
    {
        string ofTable = $"FROM pragma_table_info('{table}')";
        List<string> columns = [], known = data.Texts($"SELECT name {ofTable}");
        Rows(from, $"SELECT name {ofTable}", row => columns.Add(row.GetString(0)));
        columns.RemoveAll(column => !known.Contains(column));
        if (columns.Count == 0) return false;
        var key = data.Texts($"SELECT name {ofTable} WHERE pk > 0 ORDER BY pk");
        string names = string.Join(", ", columns);
        string put = $"INSERT OR IGNORE INTO {table} ({names}) VALUES ({string.Join(", ", columns.Select((_, i) => $"${i + 1}"))})";
        foreach (string way in (string[])["ASC", "DESC"])
        {
            string order = string.Join(", ", key.Select(column => $"{column} {way}"));
            if (Rows(from, $"SELECT {names} FROM {table} NOT INDEXED ORDER BY {order}", Put)) return true;
        }
        return false;

        void Put(SqliteDataReader row)
        {
            object[] values = new object[columns.Count];
            row.GetValues(values);
            data.Run(put, values);
        }
    }

    /// <returns>Whether it came to the end.</returns>
    static bool Rows(SqliteConnection from, string query, Action<SqliteDataReader> take)
    {
        try
        {
            using var command = from.CreateCommand();
            command.CommandText = query;
            using var rows = command.ExecuteReader();
            while (rows.Read()) take(rows);
            return true;
        }
        catch (SqliteException)
        {
            return false;
        }
    }
}
