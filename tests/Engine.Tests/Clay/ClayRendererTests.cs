using static Tumbletray.Engine.Clay;

namespace Tumbletray.Engine.Tests;

public class ClayPortraitTests
{
    [Fact]
    public void SilhouettesAndPaintBordersAreAccurateToAPixel()
    {
        const int size = 64;
        const float radius = 0.7f, border = 0.105f;
        var picture = ClayRenderer.Draw(Ball(radius, 0xFF0000).Paint(0x0000FF, p => p.X > border), size);

        double covered = 0, blue = 0;
        for (int i = 0; i < picture.Pixels.Length; i += 4)
        {
            covered += picture.Pixels[i + 3] / 255.0;
            // On the middle row, blue pixels reach from the border to the rim.
            if (i / 4 / size == size / 2) blue += picture.Pixels[i + 2] > picture.Pixels[i] ? 1 : 0;
        }
        Assert.Equal(Math.PI * Math.Pow(radius * size / 2, 2), covered, 8.0);
        Assert.Equal((radius - border) * size / 2, blue, 1.0);
    }

    [Fact]
    public void CachedPictureIsLoadedOnlyIfItIsComplete()
    {
        using var folder = new ScratchFolder();
        var drawn = ClayRenderer.Draw(Ball(0.7f, 0xFF0000), 32);
        drawn.Save(folder["kept"]);
        Assert.Equal(drawn.Pixels, Picture.Load(folder["kept"])?.Pixels);
        byte[] kept = File.ReadAllBytes(folder["kept"]);
        foreach (int length in new[] { 0, 20, kept.Length / 2, kept.Length * 9 / 10 })
        {
            File.WriteAllBytes(folder["cut"], kept[..length]);
            Assert.Null(Picture.Load(folder["cut"]));
        }
    }
}
