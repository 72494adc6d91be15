using System.Collections.Concurrent;
using System.Threading;

namespace Tumbletray.Engine;

/// <summary>
/// Pictures that take long to draw, stored in a folder for the next starts. Those that haven't been used for the longest time make room for
/// others.
/// </summary>
/// <param name="reservedBytes">The number of bytes on the disk that pictures leave free, so that the game can be saved.</param>
sealed class PictureCache(string folder, long maxBytes = 300_000_000, long reservedBytes = DiskSpace.ReservedBytes)
{
    /// <summary>Pictures that are being loaded or drawn. Everyone who asks for the same one meanwhile gets the same result.</summary>
    readonly ConcurrentDictionary<string, Lazy<Picture>> pending = new();

    /// <summary>1 once this start of the game has deleted the oldest pictures; 0 before.</summary>
    int hasTrimmed;

    /// <summary>Returns a stored picture, or draws and stores it.</summary>
    /// <param name="key">The name of the picture. It has to change when the picture does.</param>
    public Picture GetOrDraw(string key, Func<Picture> draw)
    {
        // On a busy machine this thread hardly advances, so a view that needs the same picture mustn't wait for it.
        if (BackgroundWork.HasLowestPriority) return LoadOrDraw(key, draw);
        var picture = pending.GetOrAdd(key, key => new(() => LoadOrDraw(key, draw)));
        try
        {
            return picture.Value;
        }
        finally
        {
            pending.TryRemove(new(key, picture));
        }
    }

    public bool Contains(string key) => File.Exists(FileOf(key));

    string FileOf(string key) => Path.Combine(folder, key + ".png");

    Picture LoadOrDraw(string key, Func<Picture> draw)
    {
        if (Interlocked.Exchange(ref hasTrimmed, 1) == 0) TryChange(DeleteOldest);
        string file = FileOf(key);
        if (Picture.Load(file) is { } cached)
        {
            TryChange(() => File.SetLastWriteTimeUtc(file, DateTime.UtcNow));
            return cached;
        }
        var drawn = draw();
        TryChange(() => CacheFile.Write(file, drawn.Save, reservedBytes));
        // Saving changes transparent colours slightly. Loading the file gives the first start the same picture as the next ones.
        return Picture.Load(file) ?? drawn;
    }

    void DeleteOldest()
    {
        var files = Directory.CreateDirectory(folder).GetFiles();
        long missingBytes = Math.Max(0, reservedBytes - DiskSpace.GetFreeBytes(folder));
        long bytesToKeep = Math.Min(maxBytes, files.Sum(static file => file.Length) - missingBytes);
        long bytes = 0;
        foreach (var file in files.OrderByDescending(static file => file.LastWriteTimeUtc))
        {
            bytes += file.Length;
            if (bytes > bytesToKeep) file.Delete();
        }
    }

    /// <summary>Changes something in the folder. If that fails, pictures are only drawn more often.</summary>
    void TryChange(Action change)
    {
        try
        {
            change();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("drawing", $"Pictures can't be kept in {folder}; they are drawn again next time", e);
        }
    }
}
