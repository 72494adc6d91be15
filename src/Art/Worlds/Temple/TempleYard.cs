using static Tumbletray.Art.Chance;
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// The forest around the hidden temple. The temple's tiers rise into the leaves, and its gate stands on a terrace. In front of that is a
/// yard of old flagstones for the dig. Torches light the gate.
/// </summary>
static class TempleYard
{
    const float Eye = 6, Terrace = 1.3f, Edge = -13.2f, Wall = -16.4f;

    static readonly LampLight lamps = new(
        new(new(-1.9f, 3.8f, -15.1f), new(6.4f, 3.1f, 0.8f), 4.2f),
        new(new(1.9f, 3.8f, -15.1f), new(6.4f, 3.1f, 0.8f), 4.2f),
        new(new(-1.5f, 11, -13), new(1.5f, 2.6f, 1.3f), 8),
        new(new(0, 4.6f, -7.5f), new(0.5f, 0.9f, 0.6f), 6))
    {
        Sky = new(0.2f, 0.42f, 0.34f), Ground = new(0.07f, 0.16f, 0.17f), Sun = new(0.34f, 0.44f, 0.24f),
    };

    public static readonly Sprite Landscape = Things.Landscape("temple yard", Yard(isWide: false, Yard(isWide: true)));

    static ClayVista Yard(bool isWide, ClayVista? wide = null) => new(new(0, Eye, 0), new(0, Eye, -1), lens: 2000)
    {
        Shift = new(0, 900), Things = Forest, Ground = Stones(isWide), Light = Lit, Sky = Leaves, Shine = Sunbeams, Wide = wide,
    };

    /// <summary>Distant things fade into green air, and the end of the forest into the colour of the sky.</summary>
    static Vector3 Lit(VistaPoint p)
    {
        var green = Vector3.Lerp(lamps.Shade(p), new(0.36f, 0.66f, 0.5f), 0.55f * Step(15.5f, 23, p.Away));
        return Vector3.Lerp(green, Colour(0x2C7458), Step(20, 32, p.Away));
    }

    /// <summary>Daylight shines through the treetops above the temple.</summary>
    static Colour Leaves(Vector2 p)
    {
        float far = new Vector2(p.X / 620, (p.Y - 1150) / 760).Length() + 0.35f * (Spots(p / 90) * 0.6f + Spots(p / 40, 2) * 0.4f - 0.5f);
        return Engine.Colour.Mix(0xD8F4A0, 0x2C7458, Step(0.1f, 0.95f, far));
    }

    static Colour Sunbeams(Vector2 p)
    {
        float slant = (p.X + 0.45f * (p.Y - 1260)) / 330, shaft = MathF.Max(0, MathF.Sin(slant * 5)) * MathF.Max(0, 1 - MathF.Abs(slant + 0.4f));
        return new(0.9f, 1, 0.7f, 0.3f * shaft * Step(200, 1100, p.Y));
    }

    /// <summary>Returns the distance to the temple's tiers, each of which is further back than the one below.</summary>
    static float Tiers(Vector3 p)
    {
        float nearest = float.MaxValue;
        for (int i = 0; i < 4; i++)
        {
            var d = new Vector3(
                MathF.Abs(p.X) - (4.6f - i * 0.85f),
                MathF.Abs(p.Y - Terrace - 0.8f - i * 1.6f) - 0.8f,
                MathF.Abs(p.Z - Wall + 3 + i * 0.8f) - 3) + new Vector3(0.08f);
            nearest = MathF.Min(nearest, Vector3.Max(d, Vector3.Zero).Length() + MathF.Min(MathF.Max(d.X, MathF.Max(d.Y, d.Z)), 0) - 0.08f);
        }
        return nearest;
    }

    /// <summary>Returns the distance to a terrace with two steps in front of it.</summary>
    static float Floor(Vector3 p)
    {
        float nearest = p.Y;
        for (int step = 1; step <= 3; step++)
            nearest = MathF.Min(nearest, FromStep(p.Z - Edge - (3 - step) * 0.5f, p.Y - Terrace * step / 3, 0.05f));
        return nearest * 0.93f;
    }

    /// <summary>
    /// Wide windows show much grass beside the stones, and long steps. So in the picture for them, grass has blades and steps consist of
    /// blocks.
    /// </summary>
    static Clay Stones(bool isWide) => Solid(0, static p => MathF.Min(Floor(p), Tiers(p))).Paint((p, _) =>
    {
        bool isFloor = p.Y < Terrace + 0.02f, isStep = isWide && isFloor && p.Z > Edge - 0.4f && p.Z < Edge + 1.06f;
        var place = isStep ? new Vector2(p.X + MathF.Ceiling(p.Y * 3 / Terrace - 0.05f) * 0.6f, p.Z - p.Y)
            : isFloor ? new Vector2(p.X, p.Z)
            : new Vector2(p.X + MathF.Floor(p.Y / 0.8f) * 0.7f, p.Y);
        float joint = MathF.Min(FromLine(place.X, 1.4f), isStep ? 1 : FromLine(place.Y, isFloor ? 1.1f : 0.8f));
        float moss = Spots(place * 1.1f) * 0.65f + Spots(place * 3.3f, 3) * 0.35f;
        // Moss grows out of the joints and on flat surfaces.
        moss += isStep ? 0.04f
            : isFloor ? MathF.Max(MathF.Abs(p.X) - 1.6f, 0) * 0.2f - 0.06f
            : MathF.Max(0, FromLine(p.Y - Terrace - 0.8f, 1.6f) - 0.5f) * 1.3f - 0.08f;
        if (moss - joint * 0.4f > 0.52f) return isWide && isFloor ? Grass(place) : Vector3.Lerp(Colour(0x4E9048), Colour(0x7CBC58), Spots(place * 5));
        float shade = Any(MathF.Floor(place.X / 1.4f + 0.5f), MathF.Floor(place.Y / 0.8f + 0.5f));
        var stone = Vector3.Lerp(Colour(0x8C9C90), Colour(0xB0BCAA), shade) * (isFloor ? 0.82f : 1);
        return joint < 0.035f ? stone * 0.62f : stone;
    });

    /// <summary>Tufts of three blades, on patches in two shades of green.</summary>
    static Vector3 Grass(Vector2 p)
    {
        const float wide = 0.36f, deep = 0.46f;
        float row = MathF.Floor(p.Y / deep), x = p.X / wide + Any(row, 7), column = MathF.Floor(x), any = Any(column * 1.37f, row * 2.11f, 5);
        float aside = x - column - 0.35f - any * 0.3f, high = (1 - p.Y / deep + row - 0.35f * Any(column * 0.73f, row * 1.19f, 2)) / 0.65f;
        for (int blade = -1; any > 0.45f && high > 0 && blade <= 1; blade++)
        {
            float half = 0.1f * (1 - high * (blade == 0 ? 1.05f : 1.4f));
            if (MathF.Abs(aside - blade * (0.06f + 0.24f * high)) < half) return Colour(any > 0.75f ? 0x8CCB62u : 0x74B654u);
        }
        return Colour(Spots(p * 0.9f, 4) * 0.7f + Spots(p * 2.7f, 6) * 0.3f > 0.5f ? 0x5EA44Eu : 0x4E9048u);
    }

    static IEnumerable<VistaThing> Forest()
    {
        Clay light = JungleCamp.Foliage(0x3C9A5C, 1.55f), dark = JungleCamp.Foliage(0x256C4A, 1.55f), fern = Fern();
        var trunk = Cylinder(0.6f, 0.94f, 0.02f, 0x6E5240).Paint(0x8A6A50, static p => MathF.Sin(Angle(p) * 7 + p.Y * 9) > 0.4f);
        for (int side = -1; side <= 1; side += 2)
            for (int far = 0; far < 4; far++)
            {
                float x = side * far * 4.4f;
                yield return new VistaThing(trunk, new(x + side * 3.5f, 5.5f, -14.6f), 0.62f) { Stretch = new(1, 9, 1) };
                yield return new VistaThing(trunk, new(x + side * 2.65f, 5.5f, -10.2f), 0.34f) { Stretch = new(1, 16, 1) };
                // Leaves hang into the picture from above and grow at its sides.
                yield return new(dark, new(x + side * 3.3f, 8, -13.8f), 1.6f, side * 40);
                yield return new(light, new(x + side * 2.1f, 8.8f, -13), 1.25f, side * 90);
                yield return new(dark, new(x + side * 2.55f, 7.3f, -10.4f), 0.8f, side * 10);
                yield return new(light, new(x + side * 3.35f, Terrace + 0.5f, -14.2f), 1, side * 70);
                yield return new(dark, new(x + side * 2.75f, 0.3f, -10.7f), 0.85f, side * 20);
                yield return new(fern, new(x + side * 2.2f, 0.5f, -9.6f), 0.8f, side * 30);
                yield return new(light, new(x + side * 2.05f, 0.1f, -7.6f), 0.55f, side * 50);
                yield return new(fern, new(x + side * 1.65f, 0.4f, -6.7f), 0.6f, side * 75);
            }
        yield return new(dark, new(0, 11, -15), 1.8f);
        // Beside the temple, where only wide windows show it, the forest is dense.
        for (int i = 0; i < 22; i++)
        {
            var place = new Vector3((i % 2 * 2 - 1) * (6.2f + i / 2 * 1.7f), 2.4f + i * 5 % 7 * 0.7f, -17.4f + i % 3 * 0.5f);
            yield return new(i % 2 == 0 ? dark : light, place, 2.3f, i * 50);
        }
    }

    static Clay Fern() =>
        Leaf(0.9f, 0.32f, 0x4CAA58, 0x86D07A).Turn(0, 0, 38).Around(7)
            .Add(Leaf(0.7f, 0.26f, 0x62BE62, 0x9CE08A).Turn(0, 20, 64).Around(5))
            .Move(0, -0.6f, 0);
}
