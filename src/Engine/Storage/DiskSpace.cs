namespace Tumbletray.Engine;

/// <summary>Tells how much space is left on a disk.</summary>
static class DiskSpace
{
    /// <summary>The number of bytes that caches leave free for the saved game, its backup and the logs.</summary>
    public const long ReservedBytes = 50_000_000;

    /// <summary>Returns the number of free bytes on the disk with an existing folder; the highest number if that is unknown.</summary>
    public static long GetFreeBytes(string folder)
    {
        try
        {
            var drive = new DriveInfo(folder);
            // Some network drives report no size, and then no free space either.
            return drive.TotalSize == 0 ? long.MaxValue : drive.AvailableFreeSpace;
        }
        // Windows knows only the free space of drives with a letter, not of network folders.
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return long.MaxValue;
        }
    }
}
