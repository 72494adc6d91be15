using System.Threading;

namespace Tumbletray.Engine;

/// <summary>
/// Keeps a folder for one running game. The system lets go of it however the game ends. A game that is being closed
/// says so, as merging its log can take long on a slow disk; the next one waits for that.
/// </summary>
sealed class FolderLock : IDisposable
{
    const int Pause = 50, LongestClosing = 60_000;

    /// <summary>A window may have gone a moment before its game begins to close.</summary>
    const int LongestGoodbye = 1500;

    const int Taken = 11, TakenOnWindows = unchecked((int)0x80070020);

    readonly FileStream file;

    FolderLock(FileStream file) => this.file = file;

    /// <param name="wait">For a game that is being closed.</param>
    /// <exception cref="OpenAlreadyException">Another game has the folder.</exception>
    public static FolderLock Take(string folder, bool wait)
    {
        string path = Path.Combine(folder, "preferences.lock");
        for (int waited = 0; ; waited += Pause)
        {
            try
            {
                var file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None, bufferSize: 0);
                file.SetLength(0);
                return new(file);
            }
            catch (IOException e) when (e.HResult is Taken or TakenOnWindows)
            {
                // Nobody else can read the file now, but everybody sees its size.
                bool isClosing = new FileInfo(path).Length > 0;
                if (!wait || waited >= (isClosing ? LongestClosing : LongestGoodbye)) throw new OpenAlreadyException();
                if (waited == 0) Log.Info("storage", "The last game is still being closed");
                Thread.Sleep(Pause);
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
            // The disk is full. Then the next game waits for a shorter time.
        }
    }

    public void Dispose() => file.Dispose();
}
