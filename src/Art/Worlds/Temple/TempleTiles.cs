using static Tumbletray.Art.Noise;

namespace Tumbletray.Art;

/// <summary>The painted stones under which gems are hidden.</summary>
public static class TempleTiles
{
    /// <summary>The side length of a tile in units.</summary>
    public const float TileSize = 120;

    const float ShadowWidth = 34;

    /// <summary>The shadow around a stone, on uncovered earth.</summary>
    public static readonly Sprite Shadow = Sprite.Painted("stone shade", new(TileSize + 2 * ShadowWidth), static p =>
    {
        float nearness = Math.Clamp(1 - BoxDistance(p + new Vector2(0, 5), new(TileSize / 2), 8) / (ShadowWidth - 5), 0, 1);
        return new Colour(0.1f, 0.06f, 0.05f, 0.62f * nearness * nearness);
    });

    static readonly Sprite[] stones = [.. Enumerable.Range(0, 4).Select(static variant => Sprite.Painted("stone tile", new(TileSize), p => Stone(p, variant)))];

    /// <summary>Returns the stone that covers a tile. Most neighbouring stones look different.</summary>
    public static Sprite StoneSprite(int column, int row) => stones[(column * 7 + row * 5 + column * row) % stones.Length];

    /// <summary>A stone like a cushion, with moss on some of its edges.</summary>
    static Colour Stone(Vector2 p, int variant)
    {
        const float halfSize = TileSize / 2 - 2, round = 24;
        const float frontHeight = 11; // the stone's dark front, which is visible below its face
        float distance = BoxDistance(p, new(halfSize), round);
        // The gaps between stones hide the gems, too.
        Colour earth = 0x463E35;
        if (distance > 0.5f) return earth;
        var face = p - new Vector2(0, frontHeight / 2);
        float inside = -BoxDistance(face, new(halfSize - 4, halfSize - 4 - frontHeight / 2), round - 4);
        float grain = ValueNoise(p / 26, variant) * 0.6f + ValueNoise(p / 9, variant + 7) * 0.4f;
        var stone = Colour.Mix(0x8FA496, 0xC2CFBC, grain * 0.7f + p.Y / TileSize * 0.5f + 0.2f);
        if (inside < 0) return Colour.Mix(earth, Colour.Mix(0x4E655B, 0x5F786B, grain), Math.Clamp(0.5f - distance, 0, 1));
        // The upper left edge catches the light.
        float edge = Math.Clamp(1 - inside / 11, 0, 1);
        float lit = Vector2.Dot(Vector2.Normalize(face + new Vector2(0.01f)), new(-0.5f, 0.85f));
        stone = Colour.Mix(stone, lit > 0 ? Colour.White : 0x5C7266, edge * MathF.Abs(lit) * 0.6f);
        // Half of the stones have a crack.
        bool isCrack = MathF.Abs(p.X * 0.8f + p.Y * 0.5f + 16 * (ValueNoise(p / 15, variant) - 0.5f) - 14) < 1.6f;
        if (variant % 2 == 1 && isCrack && inside > 12 && p.Y < 26) stone = Colour.Mix(stone, 0x4E655B, 0.75f);
        // Each variant has moss in a different corner or along its upper edge.
        float corner = variant switch { 0 => p.Y - p.X, 1 => -p.Y - p.X, 2 => p.Y + p.X, _ => p.Y * 1.3f };
        float moss = corner / TileSize + ValueNoise(p / 13, variant + 3) * 0.75f - 0.78f;
        return moss > 0 ? Colour.Mix(0x5E9E44, 0x9AD066, ValueNoise(p / 6, variant + 5) * 0.8f + edge * MathF.Max(lit, 0) * 0.5f) : stone;
    }

    /// <summary>Returns how far a point is outside a box with round corners. Below 0 inside it.</summary>
    static float BoxDistance(Vector2 p, Vector2 half, float round)
    {
        var q = Vector2.Abs(p) - half + new Vector2(round);
        return Parts.BoxDistance(q) - round;
    }
}
