using static Tumbletray.Art.Noise;
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// The forest around the hidden temple. The temple's tiers rise into the leaves, and its gate stands on a terrace. In front of that is a
/// yard of old flagstones for the dig. Torches light the gate.
/// </summary>
static class TempleYard
{
    const float CameraHeight = 6, TerraceHeight = 1.3f, TerraceZ = -13.2f, WallZ = -16.4f;

    /// <summary>The two torches, and green light on the temple and on the yard.</summary>
    static readonly LampLight lamps = new(
        new(new(-1.9f, 3.8f, -15.1f), Colour: new(6.4f, 3.1f, 0.8f), Range: 4.2f),
        new(new(1.9f, 3.8f, -15.1f), new(6.4f, 3.1f, 0.8f), 4.2f),
        new(new(-1.5f, 11, -13), new(1.5f, 2.6f, 1.3f), 8),
        new(new(0, 4.6f, -7.5f), new(0.5f, 0.9f, 0.6f), 6))
    {
        Sky = new(0.2f, 0.42f, 0.34f), Ground = new(0.07f, 0.16f, 0.17f), Sun = new(0.34f, 0.44f, 0.24f),
    };

    public static readonly Sprite Landscape = Things.SpriteOfVista("temple yard", Yard(isWide: false, wideVersion: Yard(isWide: true)));

    static ClayVista Yard(bool isWide, ClayVista? wideVersion = null) => new(new(0, CameraHeight, 0), new(0, CameraHeight, -1), focalLength: 2000)
    {
        Shift = new(0, 900), Objects = Forest, Ground = Stones(isWide), Light = Shade, Sky = Sky, Overlay = Sunbeams, WideVersion = wideVersion,
    };

    /// <summary>Distant things fade into green air, and the end of the forest into the colour of the sky.</summary>
    static Vector3 Shade(VistaPoint p)
    {
        var green = Vector3.Lerp(lamps.Shade(p), new(0.36f, 0.66f, 0.5f), 0.55f * SmoothStep(15.5f, 23, p.Distance));
        return Vector3.Lerp(green, Colour(0x2C7458), SmoothStep(20, 32, p.Distance));
    }

    /// <summary>Daylight shines through the treetops above the temple.</summary>
    static Colour Sky(Vector2 p)
    {
        float distance = new Vector2(p.X / 620, (p.Y - 1150) / 760).Length() + 0.35f * (ValueNoise(p / 90) * 0.6f + ValueNoise(p / 40, 2) * 0.4f - 0.5f);
        return Engine.Colour.Mix(0xD8F4A0, 0x2C7458, SmoothStep(0.1f, 0.95f, distance));
    }

    static Colour Sunbeams(Vector2 p)
    {
        float slant = (p.X + 0.45f * (p.Y - 1260)) / 330; // the position across the slanting beams
        float shaft = MathF.Max(0, MathF.Sin(slant * 5)) * MathF.Max(0, 1 - MathF.Abs(slant + 0.4f));
        return new(0.9f, 1, 0.7f, 0.3f * shaft * SmoothStep(200, 1100, p.Y));
    }

    /// <summary>Returns the distance to the temple's tiers, each of which is further back than the one below.</summary>
    static float TiersDistance(Vector3 p)
    {
        float nearest = float.MaxValue;
        for (int i = 0; i < 4; i++)
        {
            var d = new Vector3(
                MathF.Abs(p.X) - (4.6f - i * 0.85f),
                MathF.Abs(p.Y - TerraceHeight - 0.8f - i * 1.6f) - 0.8f,
                MathF.Abs(p.Z - WallZ + 3 + i * 0.8f) - 3) + new Vector3(0.08f);
            nearest = MathF.Min(nearest, BoxDistance(d) - 0.08f);
        }
        return nearest;
    }

    /// <summary>Returns the distance to a terrace with two steps in front of it.</summary>
    static float FloorDistance(Vector3 p)
    {
        float nearest = p.Y;
        for (int step = 1; step <= 3; step++)
            nearest = MathF.Min(nearest, StepDistance(p.Z - TerraceZ - (3 - step) * 0.5f, p.Y - TerraceHeight * step / 3, 0.05f));
        return nearest * 0.93f; // as by the distanceScale of Solid
    }

    /// <summary>
    /// Wide windows show much grass beside the stones, and long steps. So in the picture for them, grass has blades and steps consist of
    /// blocks.
    /// </summary>
    static Clay Stones(bool isWide) => Solid(0, static p => MathF.Min(FloorDistance(p), TiersDistance(p))).Paint((p, _) =>
    {
        Vector2 position; // along a row of stones, and across the rows
        float rowJoint; // the distance to the nearest joint between two rows
        float extraMoss; // more moss grows at the yard's sides and on ledges
        bool isFloor = p.Y < TerraceHeight + 0.02f;
        bool isStep = isWide && isFloor && p.Z > TerraceZ - 0.4f && p.Z < TerraceZ + 1.06f;
        if (isStep)
        {
            position = new(p.X + MathF.Ceiling(p.Y * 3 / TerraceHeight - 0.05f) * 0.6f, p.Z - p.Y); // staggers the joints
            rowJoint = 1; // far away, because each step is a single row of blocks
            extraMoss = 0.04f;
        }
        else if (isFloor)
        {
            position = new(p.X, p.Z);
            rowJoint = GridDistance(position.Y, 1.1f);
            extraMoss = MathF.Max(MathF.Abs(p.X) - 1.6f, 0) * 0.2f - 0.06f;
        }
        else
        {
            position = new(p.X + MathF.Floor(p.Y / 0.8f) * 0.7f, p.Y); // staggers the joints
            rowJoint = GridDistance(position.Y, 0.8f);
            extraMoss = MathF.Max(0, GridDistance(p.Y - TerraceHeight - 0.8f, 1.6f) - 0.5f) * 1.3f - 0.08f;
        }
        float joint = MathF.Min(GridDistance(position.X, 1.4f), rowJoint);
        float moss = ValueNoise(position * 1.1f) * 0.65f + ValueNoise(position * 3.3f, 3) * 0.35f + extraMoss;
        // Moss grows out of the joints.
        if (moss - joint * 0.4f > 0.52f) return isWide && isFloor ? Grass(position) : Vector3.Lerp(Colour(0x4E9048), Colour(0x7CBC58), ValueNoise(position * 5));
        float shade = RandomAt(MathF.Floor(position.X / 1.4f + 0.5f), MathF.Floor(position.Y / 0.8f + 0.5f));
        var stone = Vector3.Lerp(Colour(0x8C9C90), Colour(0xB0BCAA), shade) * (isFloor ? 0.82f : 1);
        return joint < 0.035f ? stone * 0.62f : stone;
    });

    /// <summary>Tufts of three blades, on patches in two shades of green.</summary>
    static Vector3 Grass(Vector2 p)
    {
        const float tuftWidth = 0.36f, tuftDepth = 0.46f;
        // Row and column of the tuft at this point, the offset from its middle, and the height above its foot, where 1 is the tip
        float row = MathF.Floor(p.Y / tuftDepth);
        float x = p.X / tuftWidth + RandomAt(row, 7);
        float column = MathF.Floor(x);
        float random = RandomAt(column * 1.37f, row * 2.11f, 5);
        float offset = x - column - 0.35f - random * 0.3f;
        float height = (1 - p.Y / tuftDepth + row - 0.35f * RandomAt(column * 0.73f, row * 1.19f, 2)) / 0.65f;
        bool hasTuft = random > 0.45f && height > 0;
        if (hasTuft)
            for (int blade = -1; blade <= 1; blade++)
            {
                float halfWidth = 0.1f * (1 - height * (blade == 0 ? 1.05f : 1.4f));
                if (MathF.Abs(offset - blade * (0.06f + 0.24f * height)) < halfWidth) return Colour(random > 0.75f ? 0x8CCB62u : 0x74B654u);
            }
        return Colour(ValueNoise(p * 0.9f, 4) * 0.7f + ValueNoise(p * 2.7f, 6) * 0.3f > 0.5f ? 0x5EA44Eu : 0x4E9048u);
    }

    static IEnumerable<VistaObject> Forest()
    {
        Clay light = JungleCamp.Foliage(0x3C9A5C, 1.55f);
        Clay dark = JungleCamp.Foliage(0x256C4A, 1.55f);
        Clay fern = Fern();
        var trunk = Cylinder(0.6f, 0.94f, 0.02f, 0x6E5240).Paint(0x8A6A50, static p => MathF.Sin(Angle(p) * 7 + p.Y * 9) > 0.4f);
        for (int side = -1; side <= 1; side += 2)
            for (int group = 0; group < 4; group++)
            {
                float x = side * group * 4.4f;
                yield return new VistaObject(trunk, new(x + side * 3.5f, 5.5f, -14.6f), 0.62f) { Stretch = new(1, 9, 1) };
                yield return new VistaObject(trunk, new(x + side * 2.65f, 5.5f, -10.2f), 0.34f) { Stretch = new(1, 16, 1) };
                // Leaves hang into the picture from above and grow at its sides.
                yield return new(dark, new(x + side * 3.3f, 8, -13.8f), 1.6f, side * 40);
                yield return new(light, new(x + side * 2.1f, 8.8f, -13), 1.25f, side * 90);
                yield return new(dark, new(x + side * 2.55f, 7.3f, -10.4f), 0.8f, side * 10);
                yield return new(light, new(x + side * 3.35f, TerraceHeight + 0.5f, -14.2f), 1, side * 70);
                yield return new(dark, new(x + side * 2.75f, 0.3f, -10.7f), 0.85f, side * 20);
                yield return new(fern, new(x + side * 2.2f, 0.5f, -9.6f), 0.8f, side * 30);
                yield return new(light, new(x + side * 2.05f, 0.1f, -7.6f), 0.55f, side * 50);
                yield return new(fern, new(x + side * 1.65f, 0.4f, -6.7f), 0.6f, side * 75);
            }
        yield return new(dark, new(0, 11, -15), 1.8f);
        // Beside the temple, where only wide windows show it, the forest is dense.
        for (int i = 0; i < 22; i++)
        {
            var position = new Vector3((i % 2 * 2 - 1) * (6.2f + i / 2 * 1.7f), 2.4f + i * 5 % 7 * 0.7f, -17.4f + i % 3 * 0.5f);
            yield return new(i % 2 == 0 ? dark : light, position, 2.3f, i * 50);
        }
    }

    static Clay Fern() =>
        Leaf(0.9f, 0.32f, 0x4CAA58, 0x86D07A).Turn(0, 0, 38).RepeatAround(7)
            .Add(Leaf(0.7f, 0.26f, 0x62BE62, 0x9CE08A).Turn(0, 20, 64).RepeatAround(5))
            .Move(0, -0.6f, 0);
}
