using System.Threading.Tasks;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Sdk;

/// <summary>
/// The database file of the message store. Operations run on background threads, one at a time in the order of the calls, each in its own
/// transaction. After an await on the main thread, the code continues there.
/// </summary>
/// <param name="folder">The folder for the file. If it is null, the database is kept in memory.</param>
sealed class DatabaseManager(string? folder) : IDisposable
{
    /// <summary>
    /// All messages. "userid" is the player on this device for whom the message is stored, "fid" its sender and "tid" its recipient. "content" is
    /// in Base64. SQLite accepts the misspelt type names and still stores whole numbers.
    /// </summary>
    const string CREATE_MESSAGE_TABLE = """
        CREATE TABLE IF NOT EXISTS Message (id INTEGER PRIMARY KEY AUTOINCREMENT, mid text, fid text, tid text, userid text, guildid text,
            content text, msgtype interger, msgstate interger, ctime interger);
        """;

    /// <summary>The help requests that the player has answered. Their "helpstate" is 1, and "stime" is when the player answered.</summary>
    const string CREATE_HELPMSG_TABLE = """
        CREATE TABLE IF NOT EXISTS MessageRspHelp (id INTEGER PRIMARY KEY AUTOINCREMENT, mid text, fid text, tid text, userid text, guildid text,
            content text, msgtype interger, msgstate interger, ctime interger, stime interger, helpstate interger);
        """;

    readonly TaskFactory worker = new(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);
    SqliteConnection? connection;

    /// <summary>Whether opening the file has been tried. It is tried only once.</summary>
    bool hasTriedToOpen;

    /// <summary>Runs an operation. The task fails if the operation fails or the file can't be used.</summary>
    public Task<T> Run<T>(Func<SqliteCommand, T> work) => Host.Current.TrackWork(worker.StartNew(() => RunInTransaction(work)));

    T RunInTransaction<T>(Func<SqliteCommand, T> work)
    {
        if (!hasTriedToOpen) OpenDatabase();
        if (connection is null) throw new InvalidOperationException("The message store can't be used.");
        using var transaction = connection.BeginTransaction();
        using var command = connection.CreateCommand();
        command.Transaction = transaction;
        var result = work(command);
        transaction.Commit();
        return result;
    }

    /// <summary>Waits for running operations, then closes the file.</summary>
    public void Dispose() => worker.StartNew(() =>
    {
        // A later operation must not open the file again.
        hasTriedToOpen = true;
        connection?.Dispose();
        connection = null;
    }).Wait();

    /// <summary>
    /// Opens the file, and doesn't try again if that fails. A damaged file is replaced by a new one, since the service still has the
    /// messages.
    /// </summary>
    void OpenDatabase()
    {
        hasTriedToOpen = true;
        try
        {
            // The odd names are those of players' existing files.
            string path = folder is null ? ":memory:"
                : Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "OrrelinDb")).FullName, "QuarnelData.db");
            try
            {
                connection = Open(path);
            }
            catch (SqliteException e) when (SqliteRepair.IsDamage(e))
            {
                Log.Error("online", $"{path} was damaged and is kept aside", e);
                File.Move(path, path + ".damaged", overwrite: true);
                File.Delete(path + "-wal");
                File.Delete(path + "-shm");
                connection = Open(path);
            }
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            Log.Error("online", "Messages can't be stored in this run", e);
        }
    }

    static SqliteConnection Open(string path)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        try
        {
            connection.Open();
            using var command = connection.CreateCommand();
            command.CommandText = $"PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; {CREATE_MESSAGE_TABLE} {CREATE_HELPMSG_TABLE}";
            command.ExecuteNonQuery();
            command.CommandText = "PRAGMA quick_check(1)";
            return command.ExecuteScalar() is "ok" ? connection : throw new SqliteException("The file is damaged.", SqliteRepair.Corrupt);
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }
}
