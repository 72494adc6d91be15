/*
 * Tests pictures that ClayRenderer draws from recipes, the pruning of recipes, and the storing of
 * pictures in files. Pixels are four bytes each, row by row, with alpha last. Accuracy is checked
 * against areas and lengths that can be calculated, and parallel drawing against pictures that
 * were drawn one after another.
 */
using System.Threading.Tasks;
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
            // Pixels on the rim count by their alpha, so the sum approaches the true area instead
            // of a number of whole pixels.
            coveredArea += picture.Pixels[i + 3] / 255.0;
            int row = i / 4 / size;
            bool isBlue = picture.Pixels[i + 2] > picture.Pixels[i];
            if (row == size / 2 && isBlue) blueInMiddleRow++;
        }
        // The picture spans -1 to 1, so one unit is 32 pixels. The radius is 22.4 pixels and the
        // area about 1576, and a tolerance of 8 allows an average error of roughly 0.06 pixels
        // along the rim.
        double discArea = Math.PI * Math.Pow(radius * size / 2, 2);
        Assert.Equal(discArea, coveredArea, 8.0);
        // Blue reaches from the border to the rim.
        Assert.Equal((radius - border) * size / 2, blueInMiddleRow, 1.0);
    }

    /// <summary>Recipes are pruned thousands of times for each picture. Copies of unchanged parts would keep the garbage collector busy.</summary>
    [Fact]
    public void PruningCopiesOnlyWhatChanges()
    {
        Clay ball = Ball(0.2f, 0xFF0000), box = Box(0.1f, 0.1f, 0.1f, 0, 0x00FF00), far = Ball(0.1f, 0x0000FF).Move(0.9f, 0, 0);
        var recipe = ball.Stretch(1, 2, 1).Grow(0.01f).Blend(box.Turn(10, 20, 30), 0.1f).Cut(box.Move(0, 0.2f, 0)).Intersect(ball.Scale(2))
            .Paint(0xFFFFFF, static p => p.X > 0).MirrorX().Add(box.RepeatAround(3)).Move(0.1f, 0, 0);
        // Pruning has to return the same instance when nothing can be left out, through all of the
        // operations chained above.
        Assert.Same(recipe, recipe.Prune(Vector3.Zero, 1));
        // The far ball begins 0.8 from the origin and drops out. What remains is a single part,
        // which has to come back itself and not inside a new combination.
        Assert.Same(recipe, Combine(recipe, far).Prune(Vector3.Zero, 0.1f));
    }

    /// <summary>Drawing reuses large arrays, which all games in a process share.</summary>
    [Fact]
    public void PicturesDrawnAtTheSameTimeDoNotMix()
    {
        const int size = 24, repeats = 10;
        Clay[] recipes = [Ball(0.8f, 0xFF0000), Box(0.5f, 0.6f, 0.4f, 0.1f, 0xFFFFFF), Ring(0.6f, 0.2f, 0x00FF00).Turn(90, 0, 0)];
        // These must be drawn before the parallel loop, as they are the undisturbed pictures it
        // compares with.
        byte[][] alone = Array.ConvertAll(recipes, recipe => ClayRenderer.Draw(recipe, size).Pixels);
        Parallel.For(0, repeats * recipes.Length, i =>
            Assert.Equal(alone[i % recipes.Length], ClayRenderer.Draw(recipes[i % recipes.Length], size).Pixels));
    }

    [Fact]
    public void CachedPictureIsLoadedOnlyIfItIsComplete()
    {
        using var folder = new ScratchFolder();
        var drawn = ClayRenderer.Draw(Ball(0.7f, 0xFF0000), 32);
        drawn.Save(folder["kept"]);
        Assert.Equal(drawn.Pixels, Picture.Load(folder["kept"])?.Pixels);
        byte[] kept = File.ReadAllBytes(folder["kept"]);
        // The lengths range from an empty file to one that lacks only its last tenth, where much
        // of the picture could still be decoded.
        foreach (int length in new[] { 0, 20, kept.Length / 2, kept.Length * 9 / 10 })
        {
            File.WriteAllBytes(folder["cut"], kept[..length]);
            Assert.Null(Picture.Load(folder["cut"]));
        }
    }
}
