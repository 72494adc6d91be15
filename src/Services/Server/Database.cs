using System.Threading.Tasks;
using Microsoft.Data.Sqlite;
using SQLitePCL;
using Tumbletray.Engine;

namespace Tumbletray.Services;

/// <summary>
/// Everything the services store, in one SQLite file. It stays intact if the process is killed at any moment. Only one thread at a time may
/// use this. Each SQL text is prepared once and kept, so it has to be constant. Pass everything that varies as values $1, $2, ...
/// </summary>
sealed class Database : IDisposable
{
    /// <summary>SQLite's general error code. While a file is being opened, it means that the file is damaged.</summary>
    const int GeneralError = 1;

    static readonly string[] parameterNames = [.. Enumerable.Range(1, 20).Select(number => $"${number}")];

    readonly string path;
    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> commands = [];
    Task backupTask = Task.CompletedTask;

    /// <summary>The number of changes on this connection when the last backup was made.</summary>
    long changesInBackup;

    Database(string path, string tables, string[] migrations)
    {
        this.path = path;
        connection = Connect(path);
        // For searches: has(text, part) ignores case in all alphabets, which LIKE doesn't.
        connection.CreateFunction("has", (string text, string part) => text.Contains(part, StringComparison.OrdinalIgnoreCase), isDeterministic: true);
        try
        {
            // A negative cache size is in KiB, not in pages.
            RunScript("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA cache_size = -8000;");
            bool isNew = QueryNumber("SELECT count(*) FROM sqlite_master") == 0;
            int appliedMigrations = isNew ? migrations.Length : (int)QueryNumber("PRAGMA user_version");
            RunScript($"BEGIN; {string.Concat(migrations.Skip(appliedMigrations))} {tables} PRAGMA user_version = {migrations.Length}; COMMIT;");
            string? checkResult = QueryText("PRAGMA quick_check(1)");
            if (checkResult != "ok") throw new SqliteException(checkResult, SqliteRepair.Corrupt);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    void RunScript(string statements)
    {
        using var command = connection.CreateCommand();
        command.CommandText = statements;
        command.ExecuteNonQuery();
    }

    static SqliteConnection Connect(string path)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        connection.Open();
        return connection;
    }

    /// <summary>Opens or creates the file. If it is damaged, everything that can still be read is copied to a new one.</summary>
    /// <param name="tables">SQL that creates all missing tables.</param>
    /// <param name="migrations">Migrations of older files, oldest first, which run before <paramref name="tables"/>. Each runs once. Never
    /// remove one.</param>
    public static Database Open(string path, string tables, string[] migrations)
    {
        string folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        Directory.CreateDirectory(folder);
        // A process killed while copying leaves a partial backup behind. Without EnumerationOptions, the pattern "name.*" would also match "name",
        // which is the complete backup.
        string partialBackups = Path.GetFileName(SqliteRepair.BackupPathOf(path)) + ".*";
        foreach (string partialBackup in Directory.GetFiles(folder, partialBackups, new EnumerationOptions())) File.Delete(partialBackup);
        SqliteRepair.FinishReplacing(path);
        try
        {
            return new(path, tables, migrations);
        }
        catch (SqliteException e) when (SqliteRepair.IsDamage(e) || e.SqliteErrorCode == GeneralError)
        {
            string damagedFile = DatabaseRepair.Repair(path, newPath => new(newPath, tables, migrations));
            ServiceLog.Warning($"{path} was damaged ({e.Message}). What could be read was carried over, the old file is kept as {damagedFile}.");
            return new(path, tables, migrations);
        }
    }

    /// <summary>Copies the file in the background, if anything has changed since the last copy.</summary>
    /// <param name="isLast">Whether the services end now. Then this waits for a copy that is still being made, and makes a new one.</param>
    public void BackUp(bool isLast)
    {
        if (isLast) backupTask.Wait();
        long changes = QueryNumber("SELECT total_changes()");
        if (changes == changesInBackup || !backupTask.IsCompleted) return;
        changesInBackup = changes;
        backupTask = Task.Run(() =>
        {
            try
            {
                using var backupConnection = Connect(path);
                SqliteRepair.BackUp(path, backupConnection);
            }
            catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
            {
                ServiceLog.Warning($"{path} has no new copy: {e.Message}");
            }
        });
    }

    /// <summary>Runs <paramref name="work"/> in a transaction. If it throws, nothing is written.</summary>
    public T InTransaction<T>(Func<T> work)
    {
        Execute("BEGIN");
        try
        {
            var result = work();
            Execute("COMMIT");
            return result;
        }
        catch
        {
            // If the disk is full, SQLite has already rolled back.
            bool isInTransaction = raw.sqlite3_get_autocommit(connection.Handle) == 0;
            if (isInTransaction) Execute("ROLLBACK");
            throw;
        }
    }

    /// <returns>The number of changed rows.</returns>
    public int Execute(string statement, params ReadOnlySpan<object> values) => Prepare(statement, values).ExecuteNonQuery();

    public List<T> Query<T>(string query, Func<SqliteDataReader, T> read, params ReadOnlySpan<object> values)
    {
        var all = new List<T>();
        using var rows = Prepare(query, values).ExecuteReader();
        while (rows.Read()) all.Add(read(rows));
        return all;
    }

    /// <returns>The first row, or the type's default if there is none.</returns>
    public T? QueryFirst<T>(string query, Func<SqliteDataReader, T> read, params ReadOnlySpan<object> values)
    {
        using var rows = Prepare(query, values).ExecuteReader();
        return rows.Read() ? read(rows) : default;
    }

    /// <returns>The number in the first row. 0 if there is none.</returns>
    public long QueryNumber(string query, params ReadOnlySpan<object> values) =>
        QueryFirst(query, static row => row.IsDBNull(0) ? 0 : row.GetInt64(0), values);

    /// <returns>The text in the first row. Null if there is none.</returns>
    public string? QueryText(string query, params ReadOnlySpan<object> values) => QueryFirst(query, static row => row.GetString(0), values);

    public List<string> QueryTexts(string query, params ReadOnlySpan<object> values) => Query(query, static row => row.GetString(0), values);

    SqliteCommand Prepare(string text, ReadOnlySpan<object> values)
    {
        if (!commands.TryGetValue(text, out var command))
        {
            command = connection.CreateCommand();
            command.CommandText = text;
            for (int i = 0; i < values.Length; i++) command.Parameters.Add(new SqliteParameter(parameterNames[i], null));
            commands[text] = command;
        }
        for (int i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i];
        return command;
    }

    public void Dispose()
    {
        backupTask.Wait();
        foreach (var command in commands.Values) command.Dispose();
        connection.Dispose();
    }
}
