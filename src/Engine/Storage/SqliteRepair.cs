using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Engine;

/// <summary>
/// Replaces damaged SQLite files. Callers decide how the rows move to the new file, and take those that can't be read any more from a backup
/// copy beside the damaged one.
/// </summary>
public static class SqliteRepair
{
    /// <summary>SQLite's error codes for a damaged file.</summary>
    public const int Corrupt = 11, NotADatabase = 26;

    public static bool IsDamage(Exception e) => e is SqliteException { SqliteErrorCode: Corrupt or NotADatabase };

    public static string BackupPathOf(string path) => path + ".copy";

    /// <summary>Replaces the backup copy of a file.</summary>
    /// <param name="connection">A connection to that file, which isn't used for anything else meanwhile.</param>
    public static void BackUp(string path, SqliteConnection connection) => AtomicFile.Write(BackupPathOf(path), draft =>
    {
        using var command = connection.CreateCommand();
        command.CommandText = "VACUUM INTO $draft";
        command.Parameters.AddWithValue("$draft", draft);
        command.ExecuteNonQuery();
    });

    /// <summary>
    /// Replaces a damaged file by a new one. The damaged file stays in place until the new one is complete, so nothing is lost if the
    /// process is killed.
    /// </summary>
    /// <param name="createNewFile">Creates the new file at the path that it gets, with everything that can still be read.</param>
    /// <returns>The path under which the damaged file is kept.</returns>
    public static string Replace(string path, Action<string> createNewFile)
    {
        string damagedFile = $"{path}.{DateTime.Now.ToString("yyyy-MM-dd-HHmmss", CultureInfo.InvariantCulture)}", newFile = path + ".new";
        try
        {
            CopyWithLog(path, damagedFile);
            File.Delete(newFile);
            createNewFile(newFile);
            // SQLite merges the log when the file is closed and then deletes it. On a full disk that fails without an exception.
            if (File.Exists(newFile + "-wal")) throw new IOException($"The log of {newFile} can't be merged");
        }
        catch
        {
            // The next start tries again. Without this, each failed attempt would leave its files behind and could fill the disk.
            foreach (string file in (string[])[damagedFile, newFile])
            {
                File.Delete(file);
                DeleteLog(file);
            }
            throw;
        }
        File.Move(newFile, RepairedPathOf(path), overwrite: true);
        FinishReplacing(path);
        return damagedFile;
    }

    /// <summary>
    /// Puts a complete new file in place of the damaged one. Call this before opening a file, because the process may have been killed while
    /// <see cref="Replace"/> did so.
    /// </summary>
    public static void FinishReplacing(string path)
    {
        string repairedFile = RepairedPathOf(path);
        if (!File.Exists(repairedFile)) return;
        // The log belongs to the damaged file. SQLite would apply it to the new one.
        DeleteLog(path);
        File.Move(repairedFile, path, overwrite: true);
    }

    static string RepairedPathOf(string path) => path + ".repaired";

    /// <summary>Opens a temporary copy of a damaged file. Opening the file itself would merge its write-ahead log into it.</summary>
    /// <param name="prepare">Changes the copy at this path before it is opened.</param>
    public static void ReadCopy(string path, Action<SqliteConnection> read, Action<string>? prepare = null)
    {
        string folder = Directory.CreateTempSubdirectory("damaged-").FullName;
        try
        {
            string copy = Path.Combine(folder, "damaged.db");
            CopyWithLog(path, copy);
            prepare?.Invoke(copy);
            using var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = copy, Pooling = false }.ToString());
            connection.Open();
            // Without this, SQLite refuses to read a truncated file at all.
            TryReadRows(connection, "PRAGMA writable_schema = ON", static _ => { });
            read(connection);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Reads rows up to the first one that is damaged. Exceptions of <paramref name="readRow"/> aren't caught.</summary>
    /// <returns>Whether all rows could be read.</returns>
    public static bool TryReadRows(SqliteConnection connection, string query, Action<SqliteDataReader> readRow)
    {
        bool isReading = true;
        try
        {
            using var command = connection.CreateCommand();
            command.CommandText = query;
            using var rows = command.ExecuteReader();
            while (rows.Read())
            {
                isReading = false;
                readRow(rows);
                isReading = true;
            }
            return true;
        }
        catch (SqliteException) when (isReading)
        {
            return false;
        }
    }

    static void CopyWithLog(string path, string target)
    {
        File.Copy(path, target, overwrite: true);
        if (File.Exists(path + "-wal")) File.Copy(path + "-wal", target + "-wal", overwrite: true);
    }

    static void DeleteLog(string path)
    {
        File.Delete(path + "-wal");
        File.Delete(path + "-shm");
    }
}
