using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

public class TabletopTests
{
    /// <summary>On every table, the object that is hardest to see must stand out as clearly as on the first table.</summary>
    [Fact]
    public void AllBoardObjectsStandOutFromEveryTable()
    {
        var models = ClayModels.All.AsParallel()
            .Select(static model => (Name: model.Key, Picture: ClayRenderer.Draw(model.Value, 32, ClaySprites.ThreeQuarter)))
            .ToArray();
        float lowestOnFirstTable = models.Min(static model => Contrast(model.Picture, Tabletop.Of(1, 1)));
        Assert.Empty(
            from home in Enumerable.Range(1, 6)
            from grade in Enumerable.Range(1, 3)
            from model in models
            let contrast = Contrast(model.Picture, Tabletop.Of(home, grade))
            where contrast < 0.98f * lowestOnFirstTable
            select $"{model.Name} on the table of home {home}, grade {grade}: {contrast:0.000}");
    }

    /// <summary>The average perceived colour difference between an object and the light and dark parts of a table.</summary>
    static float Contrast(Picture picture, Tabletop table)
    {
        Vector3[] ground = [ToOklab(table.Light), ToOklab(Colour.Mix(table.Light, table.Dark, 0.4f))];
        float sum = 0;
        int count = 0;
        for (int i = 0; i < picture.Pixels.Length; i += 4)
        {
            if (picture.Pixels[i + 3] < 255) continue;
            var colour = ToOklab(new(picture.Pixels[i] / 255f, picture.Pixels[i + 1] / 255f, picture.Pixels[i + 2] / 255f));
            sum += ground.Average(other => Vector3.Distance(other, colour));
            count++;
        }
        return sum / count;
    }

    /// <summary>Converts a colour to the Oklab colour space, in which distances match perceived differences.</summary>
    static Vector3 ToOklab(Colour colour)
    {
        var (r, g, b) = (MathF.Pow(colour.R, 2.2f), MathF.Pow(colour.G, 2.2f), MathF.Pow(colour.B, 2.2f));
        float l = MathF.Cbrt(0.4122f * r + 0.5363f * g + 0.0514f * b);
        float m = MathF.Cbrt(0.2119f * r + 0.6807f * g + 0.1074f * b);
        float s = MathF.Cbrt(0.0883f * r + 0.2817f * g + 0.6300f * b);
        return new(
            0.2105f * l + 0.7936f * m - 0.0041f * s,
            1.9780f * l - 2.4286f * m + 0.4506f * s,
            0.0259f * l + 0.7828f * m - 0.8087f * s);
    }
}
