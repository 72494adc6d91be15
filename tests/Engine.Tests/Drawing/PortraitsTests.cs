/*
 * Checks on real files which pictures are drawn again and which are deleted. The test class is
 * created anew for each test, so each has its own temporary folder, which Dispose deletes with its
 * contents.
 */
using System.Reflection;

namespace Tumbletray.Engine.Tests;

public sealed class PortraitsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("pictures").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    static Picture Plain(float scale, byte grey)
    {
        int side = (int)(64 * scale);
        byte[] pixels = new byte[side * side * 4];
        Array.Fill(pixels, grey);
        return new(side, side, pixels);
    }

    [Fact]
    public void NewBuildRedrawsOnlyChangedPictures()
    {
        // Three loaded modules serve as three builds, as Cached tells builds apart by a Module.
        Module first = typeof(Host).Module, second = typeof(PortraitsTests).Module, third = typeof(object).Module;
        byte grey = 120;
        int drawn = 0;

        Assert.Equal(grey, Look(first).Pixels[0]);
        Look(first);
        Look(second);
        Assert.Equal(1, drawn);
        grey = 200;
        Assert.Equal(grey, Look(third).Pixels[0]);
        Assert.Equal(2, drawn);

        Picture Look(Module build) => new ClaySprites(folder).Cached(new("hill", new(64), scale =>
        {
            // Only drawing at full scale counts; calls with another scale leave the number alone.
            if (scale == 1) drawn++;
            return Plain(scale, grey);
        }), build).Draw(1);
    }

    [Fact]
    public void LeastRecentlyUsedPicturesAreDeletedWhenTheFolderIsFull()
    {
        foreach (string name in (string[])["old", "used", "new"])
        {
            Keep(name, long.MaxValue);
            string file = Path.Combine(folder, name + ".png");
            // The padding takes each file above 1000 bytes, so that three of them exceed the limit
            // of 2900 used below, while two and a small new one fit.
            File.WriteAllBytes(file, [.. File.ReadAllBytes(file), .. new byte[1000]]);
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddDays(name == "new" ? -1 : -9));
        }
        // This file is as old as "old", nine days. Only being asked for again saves it from
        // deletion.
        Keep("used", long.MaxValue);
        Keep("another", 2900);
        Assert.Equal(["another.png", "new.png", "used.png"], Directory.GetFiles(folder).Select(Path.GetFileName).Order());

        void Keep(string name, long most) => new PictureCache(folder, most).GetOrDraw(name, () => Plain(1, 9));
    }
}
