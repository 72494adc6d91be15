namespace Tumbletray.Art;

/// <summary>The painted stones and gems of a dig.</summary>
public static class TempleArt
{
    /// <summary>The side of a tile.</summary>
    public const float Tile = 120;

    static readonly Sprite[] stones = [.. Enumerable.Range(0, 4).Select(static look => Sprite.Painted("stone tile", new(Tile), p => Stone(p, look)))];

    /// <summary>What covers a tile; neighbours look different.</summary>
    public static Sprite StoneAt(int column, int row) => stones[(column * 7 + row * 5 + column * row) % stones.Length];

    /// <summary>A cut gem that fills a rectangle of so many tiles.</summary>
    public static Sprite Gem(Colour colour, int across, int down)
    {
        var half = new Vector2(across, down) * Tile / 2 - new Vector2(9);
        return Sprite.Painted("cut gem", new(across * Tile, down * Tile), p => Facets(p, half, colour), slow: true);
    }

    /// <summary>A cushion of stone with moss on some of its edges.</summary>
    static Colour Stone(Vector2 p, int look)
    {
        const float half = Tile / 2 - 2, round = 24, lip = 11;
        float far = Outside(p, new(half), round);
        // The gaps hide the gems, too.
        Colour earth = 0x463E35;
        if (far > 0.5f) return earth;
        var face = p - new Vector2(0, lip / 2);
        float inside = -Outside(face, new(half - 4, half - 4 - lip / 2), round - 4);
        float grain = Clouds(p / 26, look) * 0.6f + Clouds(p / 9, look + 7) * 0.4f;
        var stone = Colour.Mix(0x8FA496, 0xC2CFBC, grain * 0.7f + p.Y / Tile * 0.5f + 0.2f);
        if (inside < 0) return Colour.Mix(earth, Colour.Mix(0x4E655B, 0x5F786B, grain), Math.Clamp(0.5f - far, 0, 1));
        // Its upper left edge catches the light.
        float edge = Math.Clamp(1 - inside / 11, 0, 1), lit = Vector2.Dot(Vector2.Normalize(face + new Vector2(0.01f)), new(-0.5f, 0.85f));
        stone = Colour.Mix(stone, lit > 0 ? Colour.White : 0x5C7266, edge * MathF.Abs(lit) * 0.6f);
        // A crack runs through half of them.
        if (look % 2 == 1 && MathF.Abs(p.X * 0.8f + p.Y * 0.5f + 16 * (Clouds(p / 15, look) - 0.5f) - 14) < 1.6f && inside > 12 && p.Y < 26) stone = Colour.Mix(stone, 0x4E655B, 0.75f);
        float corner = look switch { 0 => p.Y - p.X, 1 => -p.Y - p.X, 2 => p.Y + p.X, _ => p.Y * 1.3f };
        float moss = corner / Tile + Clouds(p / 13, look + 3) * 0.75f - 0.78f;
        return moss > 0 ? Colour.Mix(0x5E9E44, 0x9AD066, Clouds(p / 6, look + 5) * 0.8f + edge * MathF.Max(lit, 0) * 0.5f) : stone;
    }

    /// <summary>Steps of bright facets around a flat table, as emeralds are cut.</summary>
    static Colour Facets(Vector2 p, Vector2 half, Colour colour)
    {
        float least = MathF.Min(half.X, half.Y), cut = least * 0.42f;
        var q = Vector2.Abs(p);
        float right = half.X - q.X, top = half.Y - q.Y, corner = (half.X + half.Y - cut - q.X - q.Y) * 0.7071f, inside = MathF.Min(right, MathF.Min(top, corner));
        if (inside < -0.5f) return Colour.Clear;
        var facing = (inside == right ? Vector2.UnitX : inside == top ? Vector2.UnitY : new(0.7071f, 0.7071f)) * new Vector2(MathF.Sign(p.X), MathF.Sign(p.Y));
        float lit = Vector2.Dot(facing, new(-0.5f, 0.86f)), rim = MathF.Min(least * 0.12f, 9), step = MathF.Min(least * 0.3f, 30);
        float light = inside < rim ? -0.45f + 0.12f * lit
            : inside < rim + step ? 0.08f + 0.42f * lit
            : inside < rim + 1.7f * step ? 0.2f - 0.26f * lit
            : 0.26f + 0.22f * MathF.Sign(MathF.Sin((p.X + p.Y * 0.8f) / least * 2.1f + 0.6f)) * (p.Y > -half.Y * 0.3f ? 1 : 0.3f);
        // Where facets meet there is a thin gleam.
        if (inside > rim && (MathF.Abs(inside - rim) < 2 || MathF.Abs(inside - rim - step) < 1.6f || MathF.Abs(inside - rim - 1.7f * step) < 1.6f)) light += 0.22f;
        var shade = light < 0 ? Colour.Mix(colour, Colour.Mix(colour, 0x201040, 0.75f), -light * 1.6f) : Colour.Mix(colour, Colour.White, light);
        return shade.Fade(Math.Clamp(inside + 0.5f, 0, 1));
    }

    /// <summary>How far a point is outside a box with round corners.</summary>
    static float Outside(Vector2 p, Vector2 half, float round)
    {
        var q = Vector2.Abs(p) - half + new Vector2(round);
        return Vector2.Max(q, Vector2.Zero).Length() + MathF.Min(MathF.Max(q.X, q.Y), 0) - round;
    }

    /// <summary>Soft spots between 0 and 1.</summary>
    static float Clouds(Vector2 p, int look)
    {
        float x = MathF.Floor(p.X), y = MathF.Floor(p.Y), u = p.X - x, v = p.Y - y;
        (u, v) = (u * u * (3 - 2 * u), v * v * (3 - 2 * v));
        return float.Lerp(float.Lerp(Any(x, y), Any(x + 1, y), u), float.Lerp(Any(x, y + 1), Any(x + 1, y + 1), u), v);

        float Any(float a, float b) => MathF.Abs(MathF.Sin(a * 127.1f + b * 311.7f + look * 74.7f) * 43758.5f % 1);
    }
}
