using System.Buffers;
using System.Text;
using System.Threading.Tasks;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Tumbletray.Engine;

/// <summary>
/// The SQLite file of the preference store, with a row for each key. A write goes to the write-ahead log and doesn't wait for the disk.
/// Merging the log into the file does, so a worker thread does that from time to time. If the file gets damaged, a backup copy beside it
/// replaces the lost entries.
/// </summary>
sealed class PreferenceFile : IDisposable
{
    public const int PageSize = 16384;

    /// <summary>The number of written characters after which the log is merged into the file.</summary>
    const long CharactersUntilMerge = 16 << 20;

    /// <summary>
    /// The same on an almost full disk. The log can get a hundred times as large as the file and fill the disk. After a merge, its space is
    /// used again.
    /// </summary>
    const long CharactersUntilMergeOnFullDisk = 32 << 10;

    /// <summary>
    /// SQLite's error codes that mean damage only if they occur while a file is being opened. A damaged header can make the file look
    /// unsupported or read-only.
    /// </summary>
    const int Unsupported = 1, ReadOnly = 8;

    readonly string path;
    readonly SqliteConnection connection;
    readonly SqliteCommand upsert, delete;
    Task mergeTask = Task.CompletedTask;
    long unmergedCharacters;
    bool isBackedUp;

    PreferenceFile(string path)
    {
        this.path = path;
        connection = Connect(path);
        try
        {
            // Until the file is set up, wait longer than usual for another program, such as a backup, that has it open.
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
        upsert = CreateCommand(connection, """
            INSERT INTO preferences VALUES ($key, $value, $checksum) ON CONFLICT DO UPDATE SET value = $value, checksum = $checksum
            """, ("$key", ""), ("$value", ""), ("$checksum", 0));
        delete = CreateCommand(connection, "DELETE FROM preferences WHERE key = $key", ("$key", ""));
    }

    /// <summary>
    /// Opens or creates the file and reads its rows. A damaged file is replaced by a new one with everything that can be read from it and
    /// its backup copy.
    /// </summary>
    public static PreferenceFile Open(string path, IDictionary<string, object> entries)
    {
        SqliteRepair.FinishReplacing(path);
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
                // With only a part of them, the store would take the others for deleted.
                entries.Clear();
                file.Dispose();
                throw;
            }
        }
        catch (SqliteException e) when (SqliteRepair.IsDamage(e) || e.SqliteErrorCode is Unsupported or ReadOnly)
        {
            bool canOpenAll = PreferenceRepair.Read(path, entries);
            if (!canOpenAll)
            {
                entries.Clear();
                throw new IOException($"{path} is damaged and can't be repaired now", e);
            }
            string damagedFile = SqliteRepair.Replace(path, newPath =>
            {
                using var newFile = new PreferenceFile(newPath);
                newFile.Write(entries!);
            });
            Log.Error("storage", $"{path} was damaged; {entries.Count} entries were carried over, the old file is kept as {damagedFile}", e);
            return new(path);
        }
    }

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
        isBackedUp = false;
        if (IsMergeDue()) MergeInBackground();
    }

    bool IsMergeDue()
    {
        if (unmergedCharacters <= CharactersUntilMergeOnFullDisk) return false;
        bool isDiskAlmostFull = DiskSpace.GetFreeBytes(Path.GetDirectoryName(path)!) < DiskSpace.ReservedBytes;
        return isDiskAlmostFull || unmergedCharacters > CharactersUntilMerge;
    }

    public void MergeInBackground()
    {
        if (!mergeTask.IsCompleted) return;
        unmergedCharacters = 0;
        mergeTask = Task.Run(() =>
        {
            try
            {
                using var mergeConnection = Connect(path);
                Run(mergeConnection, "PRAGMA wal_checkpoint(PASSIVE)");
                // The first write after a merge has to wait for the disk. This one changes nothing, but spares a frame the wait.
                Run(mergeConnection, "PRAGMA user_version = 1");
            }
            catch (Exception e)
            {
                Log.Warning("storage", "The log of the saved state could not be merged yet", e);
            }
            BackUp();
        });
    }

    /// <summary>Updates the backup copy and closes the file, which merges the log and waits for the disk.</summary>
    public void BackUpAndDispose()
    {
        mergeTask.Wait();
        BackUp();
        Dispose();
    }

    public void Dispose()
    {
        mergeTask.Wait();
        connection.Dispose();
    }

    void BackUp()
    {
        if (isBackedUp) return;
        // Set before the copy is made. A write in the meantime resets it, because the copy may lack the new entries.
        isBackedUp = true;
        try
        {
            using var backupConnection = Connect(path);
            // Only the file itself has to survive a power cut, not the copy.
            Run(backupConnection, "PRAGMA synchronous = OFF");
            SqliteRepair.BackUp(path, backupConnection);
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
            string finding = row.GetString(0);
            if (finding != "ok") throw new SqliteException(finding, SqliteRepair.Corrupt);
        });
        Read(connection, "SELECT * FROM preferences", row =>
        {
            if (!TryReadEntry(row, out string key, out object value))
                throw new SqliteException($"The entry {key} doesn't fit its checksum", SqliteRepair.Corrupt);
            entries[key] = value;
        });
        if (entries.Count == 0 && File.Exists(SqliteRepair.BackupPathOf(path)))
            throw new SqliteException("The file is empty, its backup copy isn't", SqliteRepair.Corrupt);
    }

    /// <summary>
    /// Reads an entry and returns whether it matches its checksum. If a damaged row has a key or value of a wrong type, the returned key is
    /// empty.
    /// </summary>
    internal static bool TryReadEntry(SqliteDataReader row, out string key, out object value)
    {
        key = "";
        value = "";
        if (row.GetValue(0) is not string { Length: > 0 } text || row.GetValue(1) is not (string or long)) return false;
        key = text;
        value = row.GetValue(1) is long number ? (int)number : row.GetString(1);
        // Rows from before there were checksums have none.
        bool hasChecksum = row.FieldCount > 2 && !row.IsDBNull(2);
        return !hasChecksum || row.GetValue(2) is long checksum && checksum == ChecksumOf(key, value);
    }

    static long ChecksumOf(string key, object value)
    {
        uint keyChecksum = ChecksumOfText(key, previous: 0);
        return value is int number ? Checksum.Compute(BitConverter.GetBytes(number), keyChecksum) : ChecksumOfText((string)value, keyChecksum);
    }

    /// <summary>The checksum of the UTF-8 bytes that the file holds for a text.</summary>
    static uint ChecksumOfText(string text, uint previous)
    {
        byte[] bytes = ArrayPool<byte>.Shared.Rent(Encoding.UTF8.GetMaxByteCount(text.Length));
        uint checksum = Checksum.Compute(bytes.AsSpan(0, Encoding.UTF8.GetBytes(text, bytes)), previous);
        ArrayPool<byte>.Shared.Return(bytes);
        return checksum;
    }

    static SqliteConnection Connect(string path)
    {
        var connection = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ToString());
        connection.Open();
        // Other programs lock the file only for moments. Without this, the client library would sleep for 150 ms each time.
        Run(connection, "PRAGMA busy_timeout = 500");
        return connection;
    }

    static SqliteCommand CreateCommand(SqliteConnection connection, string text, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        var command = connection.CreateCommand();
        command.CommandText = text;
        foreach (var (name, value) in parameters) command.Parameters.AddWithValue(name, value);
        return command;
    }

    static void Run(SqliteConnection connection, string text)
    {
        using var command = CreateCommand(connection, text);
        command.ExecuteNonQuery();
    }

    static void Read(SqliteConnection connection, string query, Action<SqliteDataReader> readRow)
    {
        using var command = CreateCommand(connection, query);
        using var rows = command.ExecuteReader();
        while (rows.Read()) readRow(rows);
    }
}
