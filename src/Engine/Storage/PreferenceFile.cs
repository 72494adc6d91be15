using System.Globalization;
using System.Threading.Tasks;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Engine;

/// <summary>
/// The disk side of the preference store: an SQLite file with a row for each key. A write goes to the
/// log beside the file and doesn't wait for the disk; merging the log into the file does, so a worker
/// does that now and then.
/// </summary>
sealed class PreferenceFile : IDisposable
{
    const long CharactersUntilMerge = 16 << 20;
    const int Corrupt = 11;
    const int NotADatabase = 26;

    readonly string path;
    readonly SqliteConnection connection;
    readonly SqliteCommand put;
    readonly SqliteCommand remove;
    Task merging = Task.CompletedTask;
    long unmergedCharacters;

    PreferenceFile(string path)
    {
        this.path = path;
        connection = Connect(path);
        try
        {
            // Big pages suit long records: one of 300 kB is written twice as fast as with the usual 4 kB.
            // The automatic merge inside a frame is the last resort, for a game that never pauses its saving.
            Run(connection, """
                PRAGMA page_size = 16384;
                PRAGMA journal_mode = WAL;
                PRAGMA synchronous = NORMAL;
                PRAGMA wal_autocheckpoint = 8000;
                CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value);
                """);
        }
        catch
        {
            connection.Dispose();
            throw;
        }
        put = Command(connection, "INSERT INTO preferences VALUES ($key, $value) ON CONFLICT DO UPDATE SET value = $value", ("$key", ""), ("$value", ""));
        remove = Command(connection, "DELETE FROM preferences WHERE key = $key", ("$key", ""));
    }

    /// <summary>Opens or creates the file and reads its rows. A damaged one is replaced by what can be read of it.</summary>
    public static PreferenceFile Open(string path, IDictionary<string, object> entries)
    {
        try
        {
            var file = new PreferenceFile(path);
            try
            {
                file.ReadAll(entries);
                return file;
            }
            catch
            {
                file.Dispose();
                throw;
            }
        }
        catch (SqliteException e) when (e.SqliteErrorCode is Corrupt or NotADatabase)
        {
            ReadWhatIsLeft(path, entries);
            var kept = Replace(path, entries);
            Log.Error("storage", $"{path} was damaged; {entries.Count} entries were carried over, the old file is kept as {kept}", e);
            return new PreferenceFile(path);
        }
    }

    /// <summary>Reads each row that can be read, and never fails.</summary>
    /// <param name="asItLies">For a file that can't be locked or written: past locks and without the log beside it.</param>
    public static void ReadWhatIsLeft(string path, IDictionary<string, object> entries, bool asItLies = false)
    {
        Try(() =>
        {
            using var connection = Connect(asItLies ? new Uri(path).AbsoluteUri + "?immutable=1" : path);
            // Without this a file that was cut short isn't read at all.
            Run(connection, "PRAGMA writable_schema = ON");
            // A scan stops at the first damaged page, so the rows are looked up from several sides.
            var rows = new HashSet<long>();
            foreach (var side in new[] { "ORDER BY key", "NOT INDEXED ORDER BY rowid", "NOT INDEXED ORDER BY rowid DESC" })
                Try(() => Read(connection, $"SELECT rowid FROM preferences {side}", row => rows.Add(row.GetInt64(0))));
            foreach (var id in rows)
                Try(() => Read(connection, $"SELECT key, value FROM preferences WHERE rowid = {id}", row => Take(row, entries)));
        });

        static void Try(Action read)
        {
            try
            {
                read();
            }
            catch (SqliteException)
            {
                // That part is lost; the caller reports the damage as a whole.
            }
        }
    }

    /// <summary>Writes the entries of these keys, or removes their rows, in one transaction.</summary>
    public void Write(IEnumerable<string> keys, IDictionary<string, object> entries)
    {
        using (var transaction = connection.BeginTransaction())
        {
            put.Transaction = remove.Transaction = transaction;
            foreach (var key in keys)
            {
                var command = entries.TryGetValue(key, out var value) ? put : remove;
                command.Parameters["$key"].Value = key;
                if (value != null)
                    command.Parameters["$value"].Value = value;
                command.ExecuteNonQuery();
                unmergedCharacters += value is string text ? text.Length : 0;
            }
            transaction.Commit();
        }
        if (unmergedCharacters > CharactersUntilMerge)
            MergeInBackground();
    }

    public void MergeInBackground()
    {
        if (!merging.IsCompleted)
            return;
        unmergedCharacters = 0;
        merging = Task.Run(() =>
        {
            try
            {
                using var other = Connect(path);
                Run(other, "PRAGMA wal_checkpoint(PASSIVE)");
                // The next write starts the log anew and waits for the disk once: better here than in a frame.
                Run(other, "PRAGMA user_version = 1");
            }
            catch (SqliteException e)
            {
                Log.Warning("storage", "The log of the saved state could not be merged yet", e);
            }
        });
    }

    /// <summary>Waits for the disk: closing merges the log.</summary>
    public void Dispose()
    {
        merging.Wait();
        connection.Dispose();
    }

    void ReadAll(IDictionary<string, object> entries)
    {
        Read(connection, "PRAGMA integrity_check(1)", row =>
        {
            if (row.GetString(0) is var finding and not "ok")
                throw new SqliteException(finding, Corrupt);
        });
        Read(connection, "SELECT key, value FROM preferences", row => Take(row, entries));
    }

    /// <summary>
    /// Puts a fresh file with these entries in the place of a damaged one, which is kept. The damaged file
    /// stays until the fresh one is complete, so being killed here loses nothing.
    /// </summary>
    static string Replace(string path, IDictionary<string, object> entries)
    {
        var kept = $"{path}.{DateTime.Now.ToString("yyyy-MM-dd-HHmmss", CultureInfo.InvariantCulture)}";
        File.Copy(path, kept, overwrite: true);
        if (File.Exists(path + "-wal"))
            File.Copy(path + "-wal", kept + "-wal", overwrite: true);

        var fresh = path + ".new";
        File.Delete(fresh);
        using (var file = new PreferenceFile(fresh))
            file.Write(entries.Keys, entries);
        File.Delete(path + "-wal");
        File.Delete(path + "-shm");
        File.Move(fresh, path, overwrite: true);
        return kept;
    }

    static SqliteConnection Connect(string source)
    {
        var connection = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = source, Pooling = false, DefaultTimeout = 1 }.ToString());
        connection.Open();
        // Another game on this folder holds the lock for moments only; the client library alone would sleep 150 ms for it.
        Run(connection, "PRAGMA busy_timeout = 500");
        return connection;
    }

    static SqliteCommand Command(SqliteConnection connection, string text, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        var command = connection.CreateCommand();
        command.CommandText = text;
        foreach (var (name, value) in parameters)
            command.Parameters.AddWithValue(name, value);
        return command;
    }

    static void Run(SqliteConnection connection, string text)
    {
        using var command = Command(connection, text);
        command.ExecuteNonQuery();
    }

    static void Read(SqliteConnection connection, string query, Action<SqliteDataReader> take)
    {
        using var command = Command(connection, query);
        using var rows = command.ExecuteReader();
        while (rows.Read())
            take(rows);
    }

    static void Take(SqliteDataReader row, IDictionary<string, object> entries)
    {
        var value = row.GetValue(1);
        entries[row.GetString(0)] = value is long number ? (int)number : value;
    }
}
