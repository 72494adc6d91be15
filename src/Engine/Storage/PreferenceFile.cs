using System.Buffers;
using System.Globalization;
using System.Text;
using System.Threading.Tasks;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Tumbletray.Engine;

/// <summary>
/// The SQLite file of the preference store, with a row for each key. A write goes to the write-ahead log and doesn't wait for the disk.
/// Merging the log into the file does, so a worker thread does that from time to time. If the file gets damaged, a copy beside it replaces
/// the lost entries.
/// </summary>
sealed class PreferenceFile : IDisposable
{
    public const int PageSize = 16384;

    const long CharactersUntilMerge = 16 << 20;

    /// <summary>SQLite's error codes for a damaged file: unsupported, read-only, corrupt, not a database.</summary>
    const int Unsupported = 1, ReadOnly = 8, Corrupt = 11, NotADatabase = 26;

    readonly string path;
    readonly SqliteConnection connection;
    readonly SqliteCommand upsert, delete;
    Task mergeTask = Task.CompletedTask;
    long unmergedCharacters;
    bool isCopied;

    PreferenceFile(string path)
    {
        this.path = path;
        connection = Connect(path);
        try
        {
            // Another program, such as a backup, may have the file open for a while.
            Run(connection, "PRAGMA busy_timeout = 10000");
            // Large pages suit long records: one of 300 kB is written twice as fast as with the default of 4 kB. The automatic merge
            // happens inside a frame, so it is only a fallback for a game that saves without a pause.
            Run(connection, $"""
                PRAGMA page_size = {PageSize};
                PRAGMA journal_mode = WAL;
                PRAGMA synchronous = NORMAL;
                PRAGMA wal_autocheckpoint = 8000;
                CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value, checksum);
                PRAGMA busy_timeout = 500;
                """);
            if (raw.sqlite3_db_readonly(connection.Handle, "main") != 0) throw new SqliteException("The file can only be read", ReadOnly);
            // Tables from before there were checksums have two columns.
            Read(connection, "SELECT count(*) FROM pragma_table_info('preferences')", row =>
            {
                if (row.GetInt32(0) == 2) Run(connection, "ALTER TABLE preferences ADD COLUMN checksum");
            });
        }
        catch
        {
            connection.Dispose();
            throw;
        }
        upsert = Command(connection, """
            INSERT INTO preferences VALUES ($key, $value, $checksum) ON CONFLICT DO UPDATE SET value = $value, checksum = $checksum
            """, ("$key", ""), ("$value", ""), ("$checksum", 0));
        delete = Command(connection, "DELETE FROM preferences WHERE key = $key", ("$key", ""));
    }

    /// <summary>
    /// Opens or creates the file and reads its rows. A damaged file is replaced by a new one with everything that can be read from it and
    /// its copy.
    /// </summary>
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
        catch (SqliteException e) when (e.SqliteErrorCode is Unsupported or ReadOnly or Corrupt or NotADatabase)
        {
            entries.Clear();
            PreferenceRescue.Read(path, entries);
            string kept = Replace(path, entries);
            Log.Error("storage", $"{path} was damaged; {entries.Count} entries were carried over, the old file is kept as {kept}", e);
            return new(path);
        }
    }

    public static string CopyOf(string path) => path + ".copy";

    /// <summary>Writes these entries in one transaction. A null value removes the row.</summary>
    public void Write(IEnumerable<KeyValuePair<string, object?>> entries)
    {
        using (var transaction = connection.BeginTransaction())
        {
            upsert.Transaction = delete.Transaction = transaction;
            foreach (var (key, value) in entries)
            {
                var command = value is null ? delete : upsert;
                command.Parameters["$key"].Value = key;
                if (value is not null)
                {
                    command.Parameters["$value"].Value = value;
                    command.Parameters["$checksum"].Value = ChecksumOf(key, value);
                }
                command.ExecuteNonQuery();
                unmergedCharacters += value is string text ? text.Length : 0;
            }
            transaction.Commit();
        }
        isCopied = false;
        if (unmergedCharacters > CharactersUntilMerge) MergeInBackground();
    }

    public void MergeInBackground()
    {
        if (!mergeTask.IsCompleted) return;
        unmergedCharacters = 0;
        mergeTask = Task.Run(() =>
        {
            try
            {
                using var other = Connect(path);
                Run(other, "PRAGMA wal_checkpoint(PASSIVE)");
                // The next write restarts the log and has to wait for the disk once. This one does so here instead of in a frame.
                Run(other, "PRAGMA user_version = 1");
            }
            catch (Exception e)
            {
                Log.Warning("storage", "The log of the saved state could not be merged yet", e);
            }
            Copy();
        });
    }

    /// <summary>Closes the file, which merges the log and waits for the disk.</summary>
    public void Close()
    {
        mergeTask.Wait();
        Copy();
        Dispose();
    }

    public void Dispose()
    {
        mergeTask.Wait();
        connection.Dispose();
    }

    void Copy()
    {
        if (isCopied) return;
        isCopied = true;
        try
        {
            using var from = Connect(path);
            // Only the file itself has to survive a power cut, not the copy.
            Run(from, "PRAGMA synchronous = OFF");
            AtomicFile.Write(CopyOf(path), draft =>
            {
                using var copy = Command(from, "VACUUM INTO $draft", ("$draft", draft));
                copy.ExecuteNonQuery();
            });
        }
        catch (Exception e)
        {
            Log.Warning("storage", "The saved state has no new copy", e);
        }
    }

    void ReadAll(IDictionary<string, object> entries)
    {
        Read(connection, "PRAGMA integrity_check(1)", row =>
        {
            if (row.GetString(0) is var finding and not "ok") throw new SqliteException(finding, Corrupt);
        });
        Read(connection, "SELECT * FROM preferences", row =>
        {
            if (!TryReadEntry(row, out string key, out object value)) throw new SqliteException($"The entry {key} doesn't fit its checksum", Corrupt);
            entries[key] = value;
        });
        if (entries.Count == 0 && File.Exists(CopyOf(path))) throw new SqliteException("The file is empty, its copy isn't", Corrupt);
    }

    /// <summary>
    /// Replaces a damaged file by a new one with these entries, and returns the path under which the old one is kept. The damaged file
    /// stays in place until the new one is complete, so nothing is lost if the game is killed here.
    /// </summary>
    static string Replace(string path, IDictionary<string, object> entries)
    {
        string kept = $"{path}.{DateTime.Now.ToString("yyyy-MM-dd-HHmmss", CultureInfo.InvariantCulture)}", fresh = path + ".new";
        File.Copy(path, kept, overwrite: true);
        if (File.Exists(path + "-wal")) File.Copy(path + "-wal", kept + "-wal", overwrite: true);

        File.Delete(fresh);
        using (var file = new PreferenceFile(fresh)) file.Write(entries!);
        File.Delete(path + "-wal");
        File.Delete(path + "-shm");
        File.Move(fresh, path, overwrite: true);
        return kept;
    }

    /// <summary>
    /// Reads an entry and returns whether it matches its checksum. The key is empty if the row doesn't hold a text as its key, and a text
    /// or an integer as its value.
    /// </summary>
    internal static bool TryReadEntry(SqliteDataReader row, out string key, out object value)
    {
        (key, value) = row.GetValue(0) is string text && row.GetValue(1) is string or long ? (text, row.GetValue(1)) : ("", "");
        if (value is long number) value = (int)number;
        // Rows from before there were checksums have none.
        return key != "" && (row.FieldCount < 3 || row.IsDBNull(2) || row.GetValue(2) is long sum && sum == ChecksumOf(key, value));
    }

    static long ChecksumOf(string key, object value)
    {
        uint sum = ChecksumOf(key, 0);
        return value is int number ? Checksum.Compute(BitConverter.GetBytes(number), sum) : ChecksumOf((string)value, sum);
    }

    /// <summary>The checksum of the UTF-8 bytes that the file holds for a text.</summary>
    static uint ChecksumOf(string text, uint before)
    {
        byte[] bytes = ArrayPool<byte>.Shared.Rent(Encoding.UTF8.GetMaxByteCount(text.Length));
        uint sum = Checksum.Compute(bytes.AsSpan(0, Encoding.UTF8.GetBytes(text, bytes)), before);
        ArrayPool<byte>.Shared.Return(bytes);
        return sum;
    }

    internal static SqliteConnection Connect(string source)
    {
        var connection = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = source, Pooling = false, DefaultTimeout = 1 }.ToString());
        connection.Open();
        // Other programs lock the file only for moments. Without this, the client library would sleep for 150 ms each time.
        Run(connection, "PRAGMA busy_timeout = 500");
        return connection;
    }

    static SqliteCommand Command(SqliteConnection connection, string text, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        var command = connection.CreateCommand();
        command.CommandText = text;
        foreach (var (name, value) in parameters) command.Parameters.AddWithValue(name, value);
        return command;
    }

    internal static void Run(SqliteConnection connection, string text)
    {
        using var command = Command(connection, text);
        command.ExecuteNonQuery();
    }

    internal static void Read(SqliteConnection connection, string query, Action<SqliteDataReader> take)
    {
        using var command = Command(connection, query);
        using var rows = command.ExecuteReader();
        while (rows.Read()) take(rows);
    }
}
