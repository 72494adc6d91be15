using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Services;

/// <summary>
/// Repairs a damaged database by copying everything that can still be read to a new file. Reading stops at a damaged page, so each table is
/// read from both ends, and only the rows on that page are missing. They are taken from the backup copy, which is some minutes old.
/// </summary>
static class DatabaseRepair
{
    public static string BackupPathOf(string path) => path + ".copy";

    /// <summary>
    /// Replaces the damaged file by a repaired one. It stays in place until the new one is complete, so nothing is lost if the process is
    /// killed.
    /// </summary>
    /// <param name="open">Opens or creates a database file.</param>
    /// <returns>The path under which the damaged file is kept.</returns>
    public static string Repair(string path, Func<string, Database> open)
    {
        string damagedFile = $"{path}.{DateTime.Now.ToString("yyyy-MM-dd-HHmmss", CultureInfo.InvariantCulture)}", repairedFile = path + ".new";
        try
        {
            CopyFile(path, damagedFile);
            File.Delete(repairedFile);
            using var data = open(repairedFile);
            var incompleteTables = data.QueryTexts("SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite_%'");
            foreach (string source in (string[])[damagedFile, BackupPathOf(path)])
                if (incompleteTables.Count > 0 && File.Exists(source)) CopyTables(source, data, incompleteTables);
            data.Execute("UPDATE players SET team = '', role = 1, joined = 0 WHERE team NOT IN (SELECT id FROM teams)");
        }
        catch (Exception e)
        {
            // The next start tries again. Without this, each failed attempt would leave its files behind and could fill the disk.
            foreach (string file in (string[])[damagedFile, repairedFile])
                foreach (string part in (string[])["", "-wal", "-shm"]) File.Delete(file + part);
            ServiceLog.Warning($"{path} is damaged and can't be mended now: {e.Message}");
            throw;
        }
        File.Delete(path + "-wal");
        File.Delete(path + "-shm");
        File.Move(repairedFile, path, overwrite: true);
        return damagedFile;
    }

    static void CopyFile(string path, string target)
    {
        File.Copy(path, target, overwrite: true);
        if (File.Exists(path + "-wal")) File.Copy(path + "-wal", target + "-wal", overwrite: true);
    }

    /// <param name="incompleteTables">The tables that aren't complete yet. Tables that are complete now are removed from the list.</param>
    static void CopyTables(string source, Database data, List<string> incompleteTables)
    {
        // Reading would merge SQLite's write-ahead log into the file, so this reads a temporary copy.
        string folder = Directory.CreateTempSubdirectory("services-").FullName;
        try
        {
            string file = Path.Combine(folder, "damaged.db");
            CopyFile(source, file);
            using var damaged = Database.Connect(file);
            // Without this, SQLite refuses to read a truncated file at all.
            TryReadRows(damaged, "PRAGMA writable_schema = ON", static _ => { });
            incompleteTables.RemoveAll(table => data.InTransaction(() => TryCopyTable(damaged, data, table)));
        }
        catch (SqliteException e)
        {
            ServiceLog.Warning($"Nothing can be read of {source}: {e.Message}");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <returns>Whether the whole table could be read.</returns>
    static bool TryCopyTable(SqliteConnection damaged, Database data, string table)
    {
        string ofTable = $"FROM pragma_table_info('{table}')";
        List<string> columns = [], known = data.QueryTexts($"SELECT name {ofTable}");
        TryReadRows(damaged, $"SELECT name {ofTable}", row => columns.Add(row.GetString(0)));
        columns.RemoveAll(column => !known.Contains(column));
        if (columns.Count == 0) return false;
        var key = data.QueryTexts($"SELECT name {ofTable} WHERE pk > 0 ORDER BY pk");
        string names = string.Join(", ", columns);
        string insert = $"INSERT OR IGNORE INTO {table} ({names}) VALUES ({string.Join(", ", columns.Select((_, i) => $"${i + 1}"))})";
        foreach (string direction in (string[])["ASC", "DESC"])
        {
            string order = string.Join(", ", key.Select(column => $"{column} {direction}"));
            if (TryReadRows(damaged, $"SELECT {names} FROM {table} NOT INDEXED ORDER BY {order}", Put)) return true;
        }
        return false;

        void Put(SqliteDataReader row)
        {
            object[] values = new object[columns.Count];
            row.GetValues(values);
            data.Execute(insert, values);
        }
    }

    /// <returns>Whether all rows could be read.</returns>
    static bool TryReadRows(SqliteConnection from, string query, Action<SqliteDataReader> read)
    {
        try
        {
            using var command = from.CreateCommand();
            command.CommandText = query;
            using var rows = command.ExecuteReader();
            while (rows.Read()) read(rows);
            return true;
        }
        catch (SqliteException)
        {
            return false;
        }
    }
}
