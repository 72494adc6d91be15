/*
 * Tests how drawn pictures are kept in a folder, through ClaySprites and the PictureCache class.
 * Grey squares stand in for real drawings, so a byte value or a counter shows whether a picture
 * was drawn or loaded. The tests cover new builds, a limit on the folder's size, a full disk and
 * two threads that want the same picture.
 */
using System.Reflection;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine.Tests;

public sealed class ClaySpritesTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("pictures").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    static Picture CreateGrey(float scale, byte grey)
    {
        int side = (int)(64 * scale);
        byte[] pixels = new byte[side * side * 4];
        Array.Fill(pixels, grey);
        return new(side, side, pixels);
    }

    [Fact]
    public void NewBuildRedrawsOnlyChangedPictures()
    {
        // Modules stand for builds of the game.
        Module first = typeof(Host).Module, second = typeof(ClaySpritesTests).Module, third = typeof(object).Module;
        byte grey = 120;
        int drawn = 0;

        var picture = GetPicture(first);
        Assert.Equal(grey, picture.Pixels[0]);
        GetPicture(first);
        GetPicture(second);
        // Neither the repeated call nor another build causes a second drawing, as long as the
        // recipe gives the same grey.
        Assert.Equal(1, drawn);

        grey = 200;
        picture = GetPicture(third);
        Assert.Equal(grey, picture.Pixels[0]);
        Assert.Equal(2, drawn);

        // Each call creates new ClaySprites, so a picture has to be found through the folder and
        // not in the fields of an earlier instance.
        Picture GetPicture(Module build) => new ClaySprites(folder).Cached(new("hill", new(64), scale =>
        {
            // Only full size counts. Drawings at other scales, with which a changed recipe can be
            // noticed cheaply, are allowed.
            if (scale == 1) drawn++;
            return CreateGrey(scale, grey);
        }), build).Draw(1);
    }

    [Fact]
    public void LeastRecentlyUsedPicturesAreDeletedWhenTheFolderIsFull()
    {
        foreach (string name in (string[])["old", "used", "new"])
        {
            Store(name, long.MaxValue);
            string file = Path.Combine(folder, name + ".png");
            // The padding brings each file above 1000 bytes, so that sizes are predictable however
            // well the grey compresses.
            File.WriteAllBytes(file, [.. File.ReadAllBytes(file), .. new byte[1000]]);
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddDays(name == "new" ? -1 : -9));
        }
        // The file is as old as the first one, but this request has to mark it as recently used.
        Store("used", long.MaxValue);
        // Three padded files exceed 2900 bytes, while two of them leave room for the small new
        // one. Only the oldest has to go.
        Store("another", 2900);
        Assert.Equal(["another.png", "new.png", "used.png"], Directory.GetFiles(folder).Select(Path.GetFileName).Order());

        void Store(string name, long maxBytes) => new PictureCache(folder, maxBytes).GetOrDraw(name, () => CreateGrey(1, 9));
    }

    /// <summary>On a full disk, the game would lose its progress.</summary>
    [Fact]
    public void PicturesMakeRoomForTheSavedGameOnAFullDisk()
    {
        new PictureCache(folder).GetOrDraw("old", static () => CreateGrey(1, 9));
        Assert.NotEmpty(Directory.GetFiles(folder));
        // No disk has this much free space, so the cache must behave as if the disk were full: it
        // still returns the picture, but empties the folder and stores nothing.
        var picture = new PictureCache(folder, reservedBytes: long.MaxValue).GetOrDraw("new", static () => CreateGrey(1, 9));
        Assert.Equal(9, picture.Pixels[0]);
        Assert.Empty(Directory.GetFiles(folder));
    }

    /// <summary>On a busy machine, work with the lowest priority hardly advances.</summary>
    [Fact]
    public async Task PictureThatIsNeededNowDoesNotWaitForLowPriorityWork()
    {
        var cache = new PictureCache(folder);
        using ManualResetEventSlim isDrawing = new(), canFinish = new(), hasFinished = new();
        Action draw = () => cache.GetOrDraw("hill", () =>
        {
            isDrawing.Set();
            canFinish.Wait();
            return CreateGrey(1, 9);
        });
        BackgroundWork.Start([draw, hasFinished.Set], canRun: static () => true);
        // The second request may only start once the background drawing is under way, or it could
        // come first and prove nothing.
        isDrawing.Wait();
        var needed = Task.Run(() => cache.GetOrDraw("hill", static () => CreateGrey(1, 9)));
        // The delay turns endless waiting into a failed test.
        var first = await Task.WhenAny(needed, Task.Delay(TimeSpan.FromSeconds(20)));
        // Releasing and awaiting the background work before the assertion ensures that it no
        // longer uses the events or the folder when they are disposed of, even if the test fails.
        canFinish.Set();
        hasFinished.Wait();
        Assert.Same(needed, first);
    }
}
