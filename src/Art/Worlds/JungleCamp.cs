using static Tumbletray.Art.Dioramas;
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>A camp in the jungle, with old stones for three chests: a low one, a wide one, and a high one above steps.</summary>
static class JungleCamp
{
    const uint Moss = 0x9CC87A, Bark = 0x7A5236;

    static readonly Vector3[] leafDirections = SphereDirections(46);

    public static readonly Sprite Landscape = Dioramas.CreateLandscape("jungle camp", Clearing, Bamboo, Sky, neighbour: Forest);

    /// <summary>Sunlight falls through the leaves onto the stones in the middle.</summary>
    static Colour Sky(Vector2 p)
    {
        float x = p.X / UnitSize;
        float y = p.Y / UnitSize;
        float distance = new Vector2(x * 0.9f, (y - 0.1f) * 0.7f).Length();
        var air = Mix(0xF2FFC0, 0x3C9A72, Math.Clamp(distance * 1.5f, 0, 1));
        float slant = x + 0.42f * y;
        float shaft = MathF.Max(0, MathF.Sin(slant * 15)) * MathF.Max(0, 1 - MathF.Abs(slant) * 1.3f);
        return Mix(air, 0xFFFFE0, shaft * 0.4f);
    }

    static Clay Clearing() => Trees()
        .Add(Stones())
        .Add(Thing("tent", size: 0.34f, x: -0.68f, y: 0, z: -0.46f, turn: 24, footDepth: 0.62f))
        .Add(Thing("campfire", 0.11f, -0.46f, 0, -0.2f))
        // The low stone for the left chest
        .Add(Block(0.2f, 0.04f, 0.14f).Move(-0.7f, 0.01f, 0.34f))
        .TiltToViewer(-0.62f);

    static Clay Forest() => Trees()
        .Add(Foliage(0x3C9A5C, 0.4f).Move(-0.3f, 0.03f, -0.2f))
        .Add(Foliage(0x4CB45A, 0.3f).Move(0.42f, 0, 0.3f))
        .Add(Foliage(0x2F7F58, 0.5f).Move(0.5f, 0.06f, -0.5f))
        .TiltToViewer(-0.62f);

    static Clay Trees()
    {
        var trees = Trunk(-0.78f, -0.7f, 0.1f).Add(Trunk(0.2f, -0.84f, 0.06f)).Add(Trunk(-0.26f, -0.86f, 0.05f)).Add(Trunk(0.9f, -0.5f, 0.12f));
        var bushes = Combine(new (float X, float Y, float Z, float Size, uint Colour)[]
        {
            (-0.95f, 0.1f, -0.55f, 0.5f, 0x3C9A5C), (-0.5f, 0.05f, -0.75f, 0.46f, 0x2F7F58),
            (0f, 0.04f, -0.82f, 0.42f, 0x2F7F58), (0.98f, 0.05f, -0.3f, 0.46f, 0x3C9A5C),
            (-1.0f, 1.3f, -0.5f, 0.7f, 0x2C8050), (-0.55f, 1.5f, -0.7f, 0.6f, 0x256C4A),
            (0.5f, 1.5f, -0.7f, 0.6f, 0x256C4A), (1.0f, 1.25f, -0.4f, 0.7f, 0x2C8050),
            (-1.02f, -0.02f, 0.7f, 0.34f, 0x4CB45A), (1.04f, -0.02f, 0.66f, 0.36f, 0x4CB45A),
        }.Select(static bush => Foliage(bush.Colour, bush.Size).Move(bush.X, bush.Y, bush.Z)));
        return Ground().Add(trees).Add(bushes);
    }

    static Clay Ground() => Solid(0x5CA84A, static p => p.Y - 0.03f * MathF.Sin(p.X * 4 + 0.8f) * MathF.Cos(p.Z * 5) + 0.02f, distanceScale: 0.9f)
        .Paint(static (p, old) =>
        {
            // A path from the camp to the steps.
            float pathDistance = MathF.Abs(p.X - 0.14f * MathF.Sin(p.Z * 3)) - 0.3f - 0.03f * MathF.Sin(p.Z * 16) - 0.1f * p.Z;
            if (pathDistance < 0.03f) return Colour(pathDistance < 0 ? 0xD8B070u : 0x8A9C4Cu);
            return MathF.Sin(p.X * 15 + MathF.Sin(p.Z * 11) * 2) > 0.6f ? Colour(0x6CBC54) : old;
        })
        .Intersect(Box(1.5f, 0.4f, 1.02f, 0, 0x6A4A34));

    static Clay Trunk(float x, float z, float radius) => Rod(new(x, -0.1f, z), new(x + 0.08f, 1.9f, z), radius, radius * 0.8f, Bark)
        .Paint(0x8E6444, p => MathF.Sin(Angle(p - new Vector3(x, 0, z)) * 7 + p.Y * 6) > 0.4f)
        .Add(Tube(0x5CA84A, 0.014f,
            new(x + radius, 1.6f, z + radius), new(x + radius * 1.6f, 0.9f, z + radius), new(x + radius * 1.1f, 0.5f, z + radius)));

    /// <summary>A ball of thick leaves. The upper ones are lighter.</summary>
    internal static Clay Foliage(uint rgb, float size) =>
        Solid(rgb, p => p.Length() - 0.44f - 0.16f * MathF.Sqrt(MathF.Min(SphereCells(p, leafDirections).Border, 0.16f)), distanceScale: 0.7f)
            .Paint((p, old) =>
            {
                // Neighbouring leaves get different shades.
                float shade = 0.84f + SphereCells(p, leafDirections).Cell * 7 % 5 * 0.05f;
                return old * shade + new Vector3(0.05f, 0.1f, 0) * Math.Clamp(p.Y * 2, 0, 1);
            })
            .Scale(size);

    static Clay Block(float halfWidth, float halfHeight, float halfDepth) =>
        Box(halfWidth, halfHeight, halfDepth, 0.02f, 0).ShadeByDirection(0x6A7E78, 0xA6BAB0, Moss);

    /// <summary>
    /// Stones for two of the chests: a wide stone in the middle, and steps to a high one on the right. <see cref="Clearing"/> adds the
    /// low stone on the left.
    /// </summary>
    static Clay Stones() =>
        Block(0.4f, 0.05f, 0.26f).Move(0, 0.03f, 0.2f).Add(Block(0.34f, 0.05f, 0.21f).Move(0, 0.11f, 0.2f))
            .Add(Block(0.24f, 0.2f, 0.18f).Move(0.6f, 0.18f, -0.36f)).Add(Block(0.2f, 0.05f, 0.15f).Move(0.6f, 0.42f, -0.36f))
            .Add(Block(0.12f, 0.06f, 0.08f).Move(0.6f, 0.05f, -0.1f)).Add(Block(0.12f, 0.12f, 0.05f).Move(0.6f, 0.1f, -0.18f));

    /// <summary>A wall of bamboo canes, behind the controls in the lower part of the page.</summary>
    static Clay Bamboo()
    {
        var cane = Rod(new(0, -1.3f, 0), new(0, 1.3f, 0), 0.075f, 0.075f, 0x2F6A48)
            .Add(Combine(Enumerable.Range(-2, 5).Select(static i => Ring(0.074f, 0.014f, 0x47865A).Move(0, i * 0.47f, 0))));
        // The canes stand at different heights, so that their knots aren't in a line.
        return Repeat(15, i => cane.Move(-1.05f + i * 0.15f, i * 7 % 5 * 0.09f, 0))
            .Add(Rod(new(-1.2f, 0.97f, 0.1f), new(1.2f, 0.97f, 0.1f), 0.075f, 0.075f, Bark)
                .Paint(0x8E6444, static p => MathF.Sin(p.Y * 60 + MathF.Sin(p.X * 5) * 2) > 0.5f));
    }
}
