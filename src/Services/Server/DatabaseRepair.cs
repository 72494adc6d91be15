using Microsoft.Data.Sqlite;
using Tumbletray.Engine;

namespace Tumbletray.Services;

/// <summary>
/// Repairs a damaged database by copying everything that can still be read to a new file. Reading stops at a damaged page, so each table is
/// read from both ends, and only the rows on that page are missing. They are taken from the backup copy, which is some minutes old.
/// </summary>
static class DatabaseRepair
{
    /// <param name="open">Opens or creates a database file.</param>
    /// <returns>The path under which the damaged file is kept.</returns>
    public static string Repair(string path, Func<string, Database> open)
    {
        try
        {
            return SqliteRepair.Replace(path, newPath =>
            {
                using var newDatabase = open(newPath);
                var incompleteTables = newDatabase.QueryTexts("SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite_%'");
                foreach (string sourcePath in (string[])[path, SqliteRepair.BackupPathOf(path)])
                    if (incompleteTables.Count > 0 && File.Exists(sourcePath)) CopyTables(sourcePath, newDatabase, incompleteTables);
                // A team's row may be lost while its members are still there. They become players without a team.
                newDatabase.Execute("UPDATE players SET team = '', role = $1, joined = 0 WHERE team NOT IN (SELECT id FROM teams)", (uint)Role.None);
            });
        }
        catch (Exception e)
        {
            ServiceLog.Warning($"{path} is damaged and can't be repaired now: {e.Message}");
            throw;
        }
    }

    /// <param name="incompleteTables">The tables that aren't complete yet. Tables that are complete now are removed from the list.</param>
    static void CopyTables(string sourcePath, Database newDatabase, List<string> incompleteTables) => SqliteRepair.ReadCopy(sourcePath, source =>
    {
        foreach (string table in incompleteTables.ToList())
        {
            bool isComplete = newDatabase.InTransaction(() => TryCopyTable(source, newDatabase, table));
            if (isComplete) incompleteTables.Remove(table);
        }
    });

    /// <returns>Whether the whole table could be read.</returns>
    static bool TryCopyTable(SqliteConnection source, Database newDatabase, string table)
    {
        string selectColumns = $"SELECT name FROM pragma_table_info('{table}')";
        var newColumns = newDatabase.QueryTexts(selectColumns);
        List<string> columns = [];
        SqliteRepair.TryReadRows(source, selectColumns, row => columns.Add(row.GetString(0)));
        columns.RemoveAll(column => !newColumns.Contains(column));
        if (columns.Count == 0) return false;
        var primaryKey = newDatabase.QueryTexts($"{selectColumns} WHERE pk > 0 ORDER BY pk");
        string names = string.Join(", ", columns);
        string insert = $"INSERT OR IGNORE INTO {table} ({names}) VALUES ({string.Join(", ", columns.Select((_, i) => $"${i + 1}"))})";
        foreach (string direction in (string[])["ASC", "DESC"])
        {
            string order = string.Join(", ", primaryKey.Select(column => $"{column} {direction}"));
            // Indexes may be damaged, too, so they aren't used.
            if (SqliteRepair.TryReadRows(source, $"SELECT {names} FROM {table} NOT INDEXED ORDER BY {order}", Insert)) return true;
        }
        return false;

        void Insert(SqliteDataReader row)
        {
            object[] values = new object[columns.Count];
            row.GetValues(values);
            newDatabase.Execute(insert, values);
        }
    }
}
