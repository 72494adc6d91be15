using System.Collections.Concurrent;
using System.Threading;

namespace Tumbletray.Engine;

/// <summary>
/// Pictures that take long to draw, stored in a folder for the next starts. Those that haven't been used for the longest time make room for
/// others.
/// </summary>
sealed class KeptPictures(string folder, long mostBytes = 300_000_000)
{
    /// <summary>Pictures that are being loaded or drawn. Everyone who asks for the same one meanwhile gets the same result.</summary>
    readonly ConcurrentDictionary<string, Lazy<Picture>> underWay = new();

    int isTidy;

    /// <param name="key">The name of the picture. It has to change when the picture does.</param>
    public Picture Find(string key, Func<Picture> draw)
    {
        var picture = underWay.GetOrAdd(key, key => new(() => Fetch(key, draw)));
        try
        {
            return picture.Value;
        }
        finally
        {
            underWay.TryRemove(new(key, picture));
        }
    }

    public bool Has(string key) => File.Exists(FileOf(key));

    string FileOf(string key) => Path.Combine(folder, key + ".png");

    Picture Fetch(string key, Func<Picture> draw)
    {
        if (Interlocked.Exchange(ref isTidy, 1) == 0) Try(MakeRoom);
        string file = FileOf(key);
        if (Picture.Load(file) is { } kept)
        {
            Try(() => File.SetLastWriteTimeUtc(file, DateTime.UtcNow));
            return kept;
        }
        var drawn = draw();
        Try(() => WholeFile.Write(file, drawn.Save));
        // Saving changes transparent colours slightly. Loading the file gives the first start the same picture as the next ones.
        return Picture.Load(file) ?? drawn;
    }

    void MakeRoom()
    {
        long bytes = 0;
        foreach (var file in Directory.CreateDirectory(folder).EnumerateFiles().OrderByDescending(static file => file.LastWriteTimeUtc))
            if ((bytes += file.Length) > mostBytes) file.Delete();
    }

    void Try(Action change)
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
