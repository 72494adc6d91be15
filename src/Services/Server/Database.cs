using Microsoft.Data.Sqlite;

namespace Tumbletray.Services;

/// <summary>
/// Everything the services remember: one SQLite file that is whole after being killed at any moment. One thread at a time
/// uses it. Texts of statements must be constant, since each is prepared once and kept; what varies are its values $1, $2, ...
/// </summary>
sealed class Database : IDisposable
{
    const int Corrupt = 11;
    const int NotADatabase = 26;

    static readonly string[] names = [.. Enumerable.Range(1, 20).Select(number => $"${number}")];

    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> commands = [];

    Database(string path, string tables, string[] changes)
    {
        connection = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        connection.Open();
        connection.CreateFunction("has", (string text, string part) => text.Contains(part, StringComparison.OrdinalIgnoreCase), isDeterministic: true);
        try
        {
            Set("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA cache_size = -8000;");
            bool isNew = Number("SELECT count(*) FROM sqlite_master") == 0;
            int known = isNew ? changes.Length : (int)Number("PRAGMA user_version");
            Set($"BEGIN; {string.Concat(changes.Skip(known))} {tables} PRAGMA user_version = {changes.Length}; COMMIT;");
            if (First("PRAGMA quick_check(1)", row => row.GetString(0)) is var finding and not "ok") throw new SqliteException(finding, Corrupt);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    void Set(string statements)
    {
        using var command = connection.CreateCommand();
        command.CommandText = statements;
        command.ExecuteNonQuery();
    }

    /// <summary>Opens or makes the file. One that can't be read is kept aside under another name.</summary>
    /// <param name="tables">Makes what isn't there yet.</param>
    /// <param name="changes">What has to be done to an older file before that, the oldest first. Each is done once; none is ever taken out.</param>
    public static Database Open(string path, string tables, string[] changes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        try
        {
            return new(path, tables, changes);
        }
        catch (SqliteException e) when (e.SqliteErrorCode is Corrupt or NotADatabase)
        {
            string kept = $"{path}.{DateTime.Now:yyyy-MM-dd-HHmmss}";
            File.Move(path, kept, overwrite: true);
            File.Delete(path + "-wal");
            File.Delete(path + "-shm");
            Journal.Warning($"{path} can't be read ({e.Message}). It is kept as {kept}, and a new one begins.");
            return new(path, tables, changes);
        }
    }

    /// <summary>What the work writes lands together; nothing of it does when it fails.</summary>
    public T InOneStep<T>(Func<T> work)
    {
        Run("BEGIN");
        try
        {
            var result = work();
            Run("COMMIT");
            return result;
        }
        catch
        {
            Run("ROLLBACK");
            throw;
        }
    }

    /// <returns>How many rows it changed.</returns>
    public int Run(string statement, params ReadOnlySpan<object> values) => With(statement, values).ExecuteNonQuery();

    public List<T> All<T>(string query, Func<SqliteDataReader, T> take, params ReadOnlySpan<object> values)
    {
        var all = new List<T>();
        using var rows = With(query, values).ExecuteReader();
        while (rows.Read()) all.Add(take(rows));
        return all;
    }

    /// <returns>Null, or the type's default, when there is none.</returns>
    public T? First<T>(string query, Func<SqliteDataReader, T> take, params ReadOnlySpan<object> values)
    {
        using var rows = With(query, values).ExecuteReader();
        return rows.Read() ? take(rows) : default;
    }

    public long Number(string query, params ReadOnlySpan<object> values) =>
        First(query, static row => row.IsDBNull(0) ? 0 : row.GetInt64(0), values);

    SqliteCommand With(string text, ReadOnlySpan<object> values)
    {
        if (!commands.TryGetValue(text, out var command))
        {
            command = connection.CreateCommand();
            command.CommandText = text;
            for (int i = 0; i < values.Length; i++) command.Parameters.Add(new SqliteParameter(names[i], null));
            commands[text] = command;
        }
        for (int i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i];
        return command;
    }

    public void Dispose()
    {
        foreach (var command in commands.Values) command.Dispose();
        connection.Dispose();
    }
}
