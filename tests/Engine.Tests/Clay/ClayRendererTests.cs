using static Tumbletray.Engine.Clay;

namespace Tumbletray.Engine.Tests;

public class ClayRendererTests
{
    [Fact]
    public void SilhouettesAndPaintBordersAreAccurateToAPixel()
    {
        const int size = 64;
        const float radius = 0.7f, border = 0.105f;
        var picture = ClayRenderer.Draw(Ball(radius, 0xFF0000).Paint(0x0000FF, p => p.X > border), size);

        double coveredArea = 0;
        double blueInMiddleRow = 0;
        for (int i = 0; i < picture.Pixels.Length; i += 4)
        {
            coveredArea += picture.Pixels[i + 3] / 255.0;
            int row = i / 4 / size;
            bool isBlue = picture.Pixels[i + 2] > picture.Pixels[i];
            if (row == size / 2 && isBlue) blueInMiddleRow++;
        }
        double discArea = Math.PI * Math.Pow(radius * size / 2, 2);
        Assert.Equal(discArea, coveredArea, 8.0);
        // Blue reaches from the border to the rim.
        Assert.Equal((radius - border) * size / 2, blueInMiddleRow, 1.0);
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
