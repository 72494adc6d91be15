namespace Tumbletray.Art;

/// <summary>
/// The grounds on the lower edge of a scenery: white clay with a light rim, to be tinted. The crest keeps its shape while the part below it
/// stretches to any height. All grounds repeat after <see cref="Width"/>. Waves and clouds repeat after <see cref="Period"/>, so that they
/// can roll on without end.
/// </summary>
static class Silhouettes
{
    public const float Period = 540, Width = 3 * Period;

    const float CrestHeight = 400, Margin = 40;

    static readonly Vector2 size = new(Width, CrestHeight + 2 * Margin);
    static readonly Inset stretchBorder = new(0, CrestHeight, 0, 8);

    /// <summary>Mountains from back to front, with their position, height and half of their width.</summary>
    static readonly (float X, float Height, float HalfWidth)[] mountains =
        [(-330, 340, 300), (280, 370, 330), (-20, 280, 280), (780, 300, 280), (-640, 250, 280), (560, 250, 260), (130, 190, 230), (-200, 180, 210)];

    public static readonly Sprite
        Hills = Create("hills", x => 290 + 62 * Wave(x, times: 2 / 3f, shift: 0.4f) + 30 * Wave(x, 4 / 3f, 1.7f)),
        Dunes = Create("dunes", x => 330 + 38 * Wave(x, 2 / 3f, 2.5f) + 12 * Wave(x, 5 / 3f, 0)),
        Peaks = Sprite.Painted("peaks", size, PaintMountains, stretchBorder),
        // Without its sign, each half of a sine wave is a crest: three in a period.
        Waves = Create("waves", x => 330 + 34 * MathF.Abs(Wave(x, 1.5f, 0))),
        Bushes = Create("bushes", x => 250 + MathF.Max(Bump(x, 5 / 3f, 0, 130), MathF.Max(Bump(x, 4 / 3f, 0.35f, 150), Bump(x, 7 / 3f, 0.7f, 96)))),
        Clouds = Create("sea of clouds", x => 200 + MathF.Max(Bump(x, 2, 0.1f, 135), MathF.Max(Bump(x, 3, 0.5f, 90), Bump(x, 1, 0.7f, 170)))),
        Crowd = Create("crowd", x => 250 + Spectator(x)),
        Coral = Create("coral", x => 170 + MathF.Max(Finger(x, 10 / 3f, 0.2f, 150), MathF.Max(Finger(x, 7 / 3f, 0.6f, 215), Finger(x, 14 / 3f, 0, 90)))),
        Ledge = Create("ledge", _ => 390);

    /// <param name="heightAt">Returns the height of the crest at a position.</param>
    static Sprite Create(string name, Func<float, float> heightAt) => Sprite.Painted(name, size, prepareColumn: x =>
    {
        // The side of the crest that faces away from the sun is darker.
        float height = heightAt(x), slope = Math.Clamp((height - heightAt(x - 12)) / 12, -1, 1);
        return new(height, slope);
    }, paint: static (crest, y) =>
    {
        var (height, slope) = (crest.X, crest.Y);
        float depth = height - y - CrestHeight / 2 + Margin;
        return ShadeOfClay(depth, 0.06f * slope * MathF.Exp(-MathF.Max(depth, 0) / 60));
    }, border: stretchBorder);

    static Colour PaintMountains(Vector2 p)
    {
        // Towards their feet the mountains merge.
        float clarity = Math.Clamp((p.Y + CrestHeight / 2 - 40) / 160, 0, 1);
        // The depth below the surface of the nearest mountain. Above all mountains it is negative.
        float nearestDepth = float.MinValue;
        for (int i = mountains.Length - 1; i >= 0; i--)
        {
            var (x, height, halfWidth) = mountains[i];
            float distance = MathF.IEEERemainder(p.X - x, Width) / halfWidth;
            float depth = height * (1.08f - MathF.Sqrt(distance * distance + 0.006f)) - p.Y - CrestHeight / 2 + Margin;
            if (depth > 0) return ShadeOfClay(depth, -0.07f * Math.Clamp(distance * 12, -1, 1) * clarity, clarity);
            nearestDepth = MathF.Max(nearestDepth, depth);
        }
        return ShadeOfClay(nearestDepth, 0);
    }

    /// <summary>Clay is brightest at its upper edge. Above the edge, a soft shadow falls on whatever is behind.</summary>
    /// <param name="extraLight">The light on this side of a slope, compared with flat ground.</param>
    /// <param name="clarity">How clearly the edge stands out, from 0 to 1.</param>
    static Colour ShadeOfClay(float depth, float extraLight, float clarity = 1)
    {
        if (depth < 0) return Colour.Black.Fade(0.13f * MathF.Exp(depth / 11));
        float light = extraLight
            + (0.86f + 0.14f * clarity * MathF.Exp(-depth / 26) - 0.1f * clarity * Math.Clamp(depth / CrestHeight, 0, 1) - 0.06f * (1 - clarity));
        // Shade is slightly blue, so that white clouds and snow don't look grey.
        float dark = 1 - light;
        return new(light, light + 0.2f * dark, light + 0.5f * dark);
    }

    /// <summary>
    /// Returns a sine wave, from -1 to 1, that repeats <paramref name="times"/> times in each period. That may be a number of thirds, because
    /// the whole width has three periods.
    /// </summary>
    static float Wave(float x, float times, float shift) => MathF.Sin(x * times * MathF.Tau / Period + shift);

    /// <summary>Returns the distance to the nearest centre in units. Each period has <paramref name="times"/> centres.</summary>
    static float DistanceToCentre(float x, float times, float shift)
    {
        float turns = x * times / Period + shift;
        return MathF.Abs(turns - MathF.Round(turns)) * Period / times;
    }

    /// <summary>Returns the height of a head or, beside it, of the shoulders.</summary>
    static float Spectator(float x)
    {
        float head = Bump(x, 3, 0, 56);
        return head > 0 ? head + 60 : Bump(x, 3, 0, 88) * 0.7f;
    }

    /// <summary>Returns the height of a row of half discs.</summary>
    static float Bump(float x, float times, float shift, float radius)
    {
        float distance = DistanceToCentre(x, times, shift);
        return distance < radius ? MathF.Sqrt(radius * radius - distance * distance) : 0;
    }

    /// <summary>Returns the height of a row of upright fingers with round tips.</summary>
    static float Finger(float x, float times, float shift, float height)
    {
        float distance = DistanceToCentre(x, times, shift) / 30;
        return distance < 1 ? height - 30 + 30 * MathF.Sqrt(1 - distance * distance) : 0;
    }
}
