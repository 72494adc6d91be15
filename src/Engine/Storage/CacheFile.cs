using System.Threading;

namespace Tumbletray.Engine;

/// <summary>Writes files that only save time at the next starts. They leave room on the disk for the saved game.</summary>
static class CacheFile
{
    /// <summary>1 once this start of the game has logged that the disk is almost full; 0 before.</summary>
    static int hasWarned;

    /// <summary>Replaces a file in one step. Does nothing if the disk is almost full.</summary>
    /// <param name="write">Writes the new content to the path that it gets.</param>
    public static void Write(string path, Action<string> write, long reservedBytes = DiskSpace.ReservedBytes)
    {
        string folder = Path.GetDirectoryName(path)!;
        Directory.CreateDirectory(folder);
        if (DiskSpace.GetFreeBytes(folder) >= reservedBytes) AtomicFile.Write(path, write);
        else if (Interlocked.Exchange(ref hasWarned, 1) == 0)
            Log.Warning("storage", $"The disk with {folder} is almost full; pictures and models are made again at each start");
    }
}
