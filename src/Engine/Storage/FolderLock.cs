using System.Threading;

namespace Tumbletray.Engine;

/// <summary>
/// Locks a folder for one running game. The system releases the lock however the game ends. A game that is closing marks its lock, because
/// merging its write-ahead log can take long on a slow disk, and the next game waits for it.
/// </summary>
sealed class FolderLock : IDisposable
{
    /// <summary>The time between two attempts, and the longest wait for a game that has marked its lock, in milliseconds.</summary>
    const int RetryInterval = 50, ClosingTimeout = 60_000;

    /// <summary>
    /// The longest wait, in milliseconds, for a game that hasn't marked its lock. A game whose window has just closed marks it a moment later.
    /// </summary>
    const int UnmarkedTimeout = 1500;

    /// <summary>The system's error codes for a file that another process has locked.</summary>
    const int LockedOnUnix = 11, LockedOnWindows = unchecked((int)0x80070020);

    readonly FileStream file;

    FolderLock(FileStream file) => this.file = file;

    /// <param name="wait">Whether to wait for another game that is closing.</param>
    /// <exception cref="AlreadyOpenException">Another game is using the folder.</exception>
    public static FolderLock Acquire(string folder, bool wait)
    {
        string path = Path.Combine(folder, "preferences.lock");
        for (int elapsed = 0; ; elapsed += RetryInterval)
        {
            try
            {
                var file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None, bufferSize: 0);
                // Removes the mark that the last game has left.
                file.SetLength(0);
                return new(file);
            }
            catch (IOException e) when (e.HResult is LockedOnUnix or LockedOnWindows)
            {
                // Other processes can't read the locked file, but they see its size.
                bool isClosing = new FileInfo(path).Length > 0;
                if (!wait || elapsed >= (isClosing ? ClosingTimeout : UnmarkedTimeout)) throw new AlreadyOpenException();
                if (elapsed == 0) Log.Info("storage", "The last game is still being closed");
                Thread.Sleep(RetryInterval);
            }
        }
    }

    public void BeginClosing()
    {
        try
        {
            file.WriteByte(1);
        }
        catch (IOException)
        {
            // The disk is full. The next game then waits for a shorter time.
        }
    }

    public void Dispose() => file.Dispose();
}
