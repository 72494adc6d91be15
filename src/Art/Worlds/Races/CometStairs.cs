using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Stairs into the night sky. A comet has left its three-coloured tail on them, which leads up to the moon.</summary>
public static class CometStairs
{
    const float TailHalfWidth = 1.8f;

    static readonly Vector2 moon = new(0, 2.9f);

    /// <summary>The moon's craters. Positions are measured from its middle.</summary>
    static readonly (Vector2 Position, float Radius)[] craters =
    [
        (new(-0.62f, 0.5f), 0.34f), (new(0.28f, 0.86f), 0.2f), (new(0.74f, 0.1f), 0.3f), (new(-0.98f, -0.22f), 0.16f),
        (new(0.02f, 0.16f), 0.15f), (new(-0.36f, -0.6f), 0.24f), (new(0.5f, -0.78f), 0.18f),
    ];

    static readonly (float X, float Z, float Size)[] driftingClouds =
        [(4.6f, -12.8f, 1.2f), (8.3f, -11.2f, 1.5f), (11.6f, -13.4f, 1.3f), (5.4f, -8.6f, 0.85f), (4, -5.8f, 0.5f)];

    static readonly Stairway stairs = new(rise: 0.06f);

    public static readonly Sprite Landscape = stairs.Draw("comet stairs", SceneThings, Paint, relief: static _ => 0, haze: 0x5A78E8);

    static IEnumerable<VistaObject> SceneThings()
    {
        SceneryPiece friend = SceneryPiece.FromCatalogue("starfriend"), fuel = SceneryPiece.FromCatalogue("fuel"),
            cloud = new(Cloud, Radius: 1.1f, CentreHeight: 0.3f);
        for (int side = -1; side <= 1; side += 2)
        {
            for (int i = 0; i < 6; i++)
            {
                // The innermost cloud on each side always has the same size.
                float size = i == 0 ? 1.5f : 1.5f + 0.5f * Noise.RandomAt(i, side);
                yield return cloud.At(stairs.PointAt(side * (3.4f + i * 2.3f), -15.2f), size, new(0, i % 3 * 12 - 12, 0));
            }
            yield return cloud.At(stairs.PointAt(side * 2.9f, -11.8f), 1, new(0, 12, 0));
            yield return (side > 0 ? friend : fuel).At(stairs.PointAt(side * 2.75f, -13.2f), 0.42f, new(0, side * -24, 0));
            yield return cloud.At(stairs.PointAt(side * 2.35f, -7.9f), 0.6f, new(0, side * 14, 0));
            // More clouds, which only wide windows show
            foreach (var (x, z, size) in driftingClouds)
                yield return cloud.At(stairs.PointAt(side * x, side < 0 ? z : z - 0.6f), size, new(0, side * x * 9 % 40, 0));
        }
    }

    static Vector3 Paint(Vector3 p)
    {
        // The sky is painted on the wall behind the stairs.
        if (Stairway.IsWall(p)) return Stairway.Luminous(Night(new(p.X, p.Y)));
        float distanceFromMiddle = MathF.Abs(p.X);
        if (distanceFromMiddle > TailHalfWidth) return Colour(stairs.IsRiser(p) ? 0x2C3A94u : 0x3E50B8u);
        bool isTailBorder = distanceFromMiddle > TailHalfWidth - 0.1f;
        uint stripe = p.X switch { < -TailHalfWidth / 3 => 0xCC8CD4, < TailHalfWidth / 3 => 0xECCB96, _ => 0x84B4F2 };
        var colour = Colour(isTailBorder ? 0xF0EEFF : stripe);
        if (stairs.IsRiser(p)) return colour * 0.8f;
        return Stairway.EdgeDistance(p) < 0.05f ? Vector3.Lerp(colour, Vector3.One, 0.25f) : colour;
    }

    /// <summary>The sky with its stars and the moon, which shine by themselves.</summary>
    static Vector3 Night(Vector2 p)
    {
        float moonDistance = Vector2.Distance(p, moon);
        if (moonDistance < 1.5f) return Moon(p - moon);
        var sky = Vector3.Lerp(Colour(0x7C90F4), Colour(0x1A2270), Math.Clamp((moonDistance - 1.5f) / 5, 0, 1));
        var (starDistance, brightness) = Noise.StarInSquareOf(p, 0.7f);
        return starDistance < 0.015f + 0.03f * brightness ? Colour(0xFFF8D8) : sky;
    }

    /// <summary>Each crater is dark on the side from which the light comes, and brighter on the other side.</summary>
    static Vector3 Moon(Vector2 p)
    {
        var colour = Vector3.Lerp(Colour(0xFFF6D0), Colour(0xF6DF9E), Math.Clamp(p.Length() - 0.6f, 0, 1));
        foreach (var crater in craters)
        {
            var positionInCrater = (p - crater.Position) / crater.Radius;
            if (positionInCrater.Length() >= 1) continue;
            float brightness = Math.Clamp(0.35f + 0.5f * (positionInCrater.X - positionInCrater.Y), 0, 0.8f);
            return Vector3.Lerp(Colour(0xEBCB84), colour, brightness);
        }
        return colour;
    }

    static Clay Cloud() =>
        Combine(Enumerable.Range(0, 5).Select(static i => Ball(0.4f - 0.06f * MathF.Abs(i - 2), 0xE6E8FF)
            .Move((i - 2) * 0.34f, 0.16f + 0.1f * MathF.Sin(i * 2), 0.08f * MathF.Cos(i * 3))));
}
