using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>The furniture of the bedroom under the roof.</summary>
static class AtticFurniture
{
    const uint Beam = 0x9A6446, Plank = 0xB98A6C, White = 0xFFFFFF, Pine = 0xE0A46C, Violet = 0x8F74E8, Gold = 0xFFD34A, Night = 0x27306E;

    /// <summary>How far the roof slopes inwards, in degrees from upright.</summary>
    const float RoofAngle = 32.6f;

    /// <summary>The recipes, each with the thing's radius and the height of its centre.</summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["gable"] = new(Gable, Radius: 2.4f, CentreHeight: 1.42f),
        ["gablepaper"] = new(GablePaper, 2.34f, 1.4f),
        ["rafterend"] = new(() => Tube(Beam, 0.1f, new(0, 0, 0), new(0, 1, 0), new(0, 2.28f, 0.82f)), 1.5f, 1.15f),
        ["slope"] = new(Slope, 1.5f, 1.15f),
        ["slopepaper"] = new(SlopePaper, 1.5f, 1.15f),
        ["skylight"] = new(() => SharedFurniture.Window(Pine, NightSky, 0.42f, 0.44f).OnSlope(), 1.62f, 1.2f),
        ["boardedskylight"] = new(() => JunkFurniture.BoardedWindow().Scale(0.86f).OnSlope(), 1.74f, 1.2f),
        ["storey"] = new(Storey, 2.9f, -0.85f),
        ["puff"] = new(Puff, 0.75f),
        ["bed"] = new(Bed, 1.14f, 0.44f),
        ["quilt"] = new(Quilt, 0.84f, 0.42f),
        ["wardrobe"] = new(Wardrobe, 0.9f, 0.72f),
        ["desk"] = new(Desk, 0.72f, 0.5f),
        ["toychest"] = new(ToyChest, 0.62f, 0.36f),
        ["teddy"] = SceneryPiece.FromBoard("bear", size: 0.27f, height: 0.22f),
        ["bulbs"] = new(Bulbs, 0.52f),
        ["telescope"] = new(Telescope, 0.74f, 0.56f),
        ["starmap"] = new(StarMap, 0.48f),
        ["moonrug"] = new(MoonRug, 0.92f),
    };

    static Clay OnSlope(this Clay piece) => piece.Turn(RoofAngle, 0, 0).Move(0, 1.64f, 0.47f);

    /// <summary>Returns the outline of the gable, with its roof raised by <paramref name="lift"/>.</summary>
    static Vector2[] GableOutline(float lift) =>
        [new(-1.75f, 0), new(-1.75f, 1 + lift), new(-0.95f, 2.25f + lift), new(0, 2.85f + lift), new(0.95f, 2.25f + lift), new(1.75f, 1 + lift), new(1.75f, 0)];

    static Clay Gable()
    {
        // The beam runs along the roof and leaves out the two corners on the floor.
        Vector3[] edge = [.. GableOutline(0.04f)[1..6].Select(p => new Vector3(p, -0.06f))];
        return Plate(0.11f, 0.01f, Plank, GableOutline(0)).Move(0, 0, -0.11f)
            // Planks in slightly different shades, with dark joints
            .Paint((p, old) => MathF.Sin(p.X * 25) > 0.93f ? old * 0.7f : old * (0.92f + 0.08f * MathF.Sin(MathF.Floor(p.X * 4) * 5)))
            .Add(Tube(Beam, 0.1f, edge))
            .Add(Box(0.95f, 0.07f, 0.08f, 0.02f, Beam).Move(0, 2.2f, 0)); // crossbeam
    }

    /// <summary>Lilac wallpaper with stars, above white panelling.</summary>
    static Clay GablePaper() =>
        Plate(0.11f, 0.01f, 0xB7A2F4, [.. GableOutline(-0.08f).Select(static p => p with { X = p.X * 0.97f })]).Move(0, 0, -0.05f)
            .Paint(0xFFE58A, p => p.Y > 0.9f && IsStar(p.X, p.Y))
            .Paint(0xF6F0FF, p => p.Y <= 0.86f)
            .Paint(0xD2C6F0, p => p.Y <= 0.86f && MathF.Abs(MathF.Sin(p.X * 7)) < 0.13f)
            .Add(Box(1.66f, 0.04f, 0.06f, 0.02f, White).Move(0, 0.88f, 0.04f)) // rail
            .Add(Box(1.66f, 0.06f, 0.05f, 0.02f, White).Move(0, 0.06f, 0.04f)) // skirting
            .Add(Box(0.95f, 0.06f, 0.07f, 0.02f, White).Move(0, 2.16f, 0.04f)); // crossbeam

    static bool IsStar(float x, float y)
    {
        int row = (int)MathF.Floor(y / 0.34f);
        // The offset from the middle of the nearest star. Every second row is shifted by half the distance between two stars.
        float across = x - 0.42f * MathF.Round(x / 0.42f - row % 2 * 0.5f) - row % 2 * 0.21f;
        float up = y - (row + 0.5f) * 0.34f;
        return MathF.Abs(across) + MathF.Abs(up) < 0.055f;
    }

    /// <summary>A strip of the low wall and the roof above it, half a unit wide.</summary>
    static Clay Slope() =>
        Box(0.35f, 0.52f, 0.07f, 0, Plank).Move(0, 0.5f, -0.07f)
            .Add(Box(0.35f, 0.76f, 0.07f, 0, Plank).Move(0, 0, -0.07f).Turn(RoofAngle, 0, 0).Move(0, 1.625f, 0.4f))
            .Paint((p, old) =>
            {
                bool isJoint = MathF.Abs(MathF.Abs(p.X) - 0.125f) < 0.012f;
                if (isJoint) return old * 0.68f;
                return p.X > 0 ? old * 0.94f : old;
            })
            .Add(Box(0.055f, 0.78f, 0.07f, 0.01f, Beam).Turn(RoofAngle, 0, 0).Move(-0.25f, 1.625f, 0.42f)) // rafter
            .Add(Rod(new(-0.4f, 2.28f, 0.82f), new(0.4f, 2.28f, 0.82f), 0.09f, 0.09f, Beam)) // beam along the upper end
            .Intersect(Box(SharedFurniture.StripHalfWidth, 4, 2, 0, Plank));

    /// <summary>White panelling and lilac wallpaper for a strip of the wall and the roof.</summary>
    static Clay SlopePaper() =>
        Box(0.35f, 0.46f, 0.08f, 0, 0xF6F0FF).Move(0, 0.47f, -0.03f)
            .Paint(0xD2C6F0, p => MathF.Abs(p.X) < 0.02f)
            .Add(Box(0.35f, 0.04f, 0.05f, 0.02f, White).Move(0, 0.94f, 0.04f)) // rail
            .Add(Box(0.35f, 0.06f, 0.05f, 0.02f, White).Move(0, 0.06f, 0.04f)) // skirting
            .Add(Box(0.35f, 0.72f, 0.08f, 0, 0xC9B8FA).Move(0, 0, -0.03f).Turn(RoofAngle, 0, 0).Move(0, 1.625f, 0.4f))
            .Intersect(Box(SharedFurniture.StripHalfWidth, 4, 2, 0, White));

    /// <summary>The view through the skylight: stars and a crescent moon.</summary>
    static Vector3 NightSky(float x, float y)
    {
        // The moon is a disc from which another disc is cut out.
        if ((x - 0.4f) * (x - 0.4f) + (y - 0.35f) * (y - 0.35f) < 0.09f && (x - 0.56f) * (x - 0.56f) + (y - 0.45f) * (y - 0.45f) > 0.07f)
            return Colour(0xFFF2B0);
        (float X, float Y)[] stars = [(-0.6f, 0.5f), (-0.3f, -0.3f), (0.1f, 0.75f), (0.6f, -0.4f), (-0.7f, -0.65f), (0.1f, -0.1f)];
        foreach (var star in stars)
            if (MathF.Abs(x - star.X) + MathF.Abs(y - star.Y) < 0.1f) return Colour(White);
        return Vector3.Lerp(Colour(0x8CA0F8), Colour(0x4C5CD0), Math.Clamp(y * 0.5f + 0.5f, 0, 1));
    }

    /// <summary>The storey below the bedroom: a timber-framed house with lit windows.</summary>
    static Clay Storey()
    {
        var house = Box(1.86f, 0.75f, 1.86f, 0.04f, 0xEBD9CE).Move(0, -0.95f, 0)
            .Paint(Beam, p =>
            {
                float alongWall = MathF.Abs(p.X) > 1.8f ? p.Z : p.X;
                bool isPost = MathF.Abs(MathF.Sin(alongWall * 2.52f)) < 0.12f;
                bool isCrossbeam = MathF.Abs(p.Y + 0.36f) < 0.05f;
                return isPost || isCrossbeam;
            });
        var window = Box(0.19f, 0.2f, 0.05f, 0.03f, Beam)
            .Add(Box(0.14f, 0.15f, 0.06f, 0.01f, 0xFFDB70))
            .Add(Box(0.018f, 0.15f, 0.07f, 0.01f, Beam));
        for (int i = -1; i < 2; i++)
            house = house.Add(window.Move(i * 1.24f, -0.72f, 1.87f)).Add(window.Turn(0, 90, 0).Move(1.87f, -0.72f, i * 1.24f));
        return house.Add(Box(1.95f, 0.07f, 1.95f, 0.03f, 0x7A5040).Move(0, -0.09f, 0));
    }

    /// <summary>A small cloud.</summary>
    static Clay Puff() =>
        Ball(0.42f, White)
            .Blend(Ball(0.3f, White).Move(0.38f, -0.08f, 0.05f), 0.1f)
            .Blend(Ball(0.28f, White).Move(-0.38f, -0.1f, 0.04f), 0.1f)
            .Blend(Ball(0.28f, White).Move(0, -0.1f, 0.34f), 0.1f);

    /// <summary>A bed, with its head at the wall.</summary>
    static Clay Bed() =>
        Box(0.5f, 0.1f, 0.84f, 0.04f, Pine).Move(0, 0.24f, 0)
            .Add(Box(0.46f, 0.1f, 0.8f, 0.08f, White).Move(0, 0.38f, 0))
            // The headboard
            .Add(Box(0.52f, 0.42f, 0.05f, 0.05f, Pine).Move(0, 0.48f, -0.84f))
            .Add(Cylinder(0.2f, 0.05f, 0.04f, Pine).Turn(90, 0, 0).Move(0, 0.88f, -0.84f))
            .Add(Box(0.52f, 0.24f, 0.05f, 0.05f, Pine).Move(0, 0.3f, 0.84f)) // footboard
            // Pillows
            .Add(Box(0.2f, 0.08f, 0.15f, 0.07f, 0xFFE9F4).Turn(-14, 6, 0).Move(0.22f, 0.54f, -0.6f))
            .Add(Box(0.2f, 0.08f, 0.15f, 0.07f, 0xDDF0FF).Turn(-14, -6, 0).Move(-0.22f, 0.54f, -0.6f))
            // Feet
            .Add(Ball(0.06f, Beam).Move(0.46f, 0.06f, 0.78f).MirrorX())
            .Add(Ball(0.06f, Beam).Move(0.46f, 0.06f, -0.78f).MirrorX());

    static Clay Quilt()
    {
        uint[] patches = [0xF2607A, 0xFFD04F, 0x5CC8E8, 0x8BD070, 0xB98CF4, 0xFF9A5C, 0xFFFFFF];
        return Box(0.53f, 0.13f, 0.55f, 0.1f, Violet).Move(0, 0.42f, 0.2f).Paint((p, _) =>
        {
            float x = p.X / 0.21f + 0.5f, z = p.Z / 0.21f;
            bool isSeam = MathF.Min(x - MathF.Floor(x), z - MathF.Floor(z)) < 0.1f;
            if (isSeam) return Colour(White);
            // 70 makes the number positive and, as a multiple of 7, doesn't change the colour.
            int patch = (int)MathF.Floor(x) * 3 + (int)MathF.Floor(z) * 5 + 70;
            return Colour(patches[patch % 7]);
        });
    }

    static Clay Wardrobe() =>
        Box(0.36f, 0.64f, 0.24f, 0.04f, 0x6CC0D8).Move(0, 0.74f, 0)
            .Add(Box(0.14f, 0.52f, 0.02f, 0.02f, 0xA6E0EE).Move(0.165f, 0.74f, 0.24f).MirrorX()) // doors
            .Add(Ball(0.03f, Gold).Move(0.045f, 0.72f, 0.28f).MirrorX()) // knobs
            .Add(Box(0.4f, 0.04f, 0.27f, 0.03f, White).Move(0, 1.4f, 0))
            .Add(Ball(0.06f, White).Move(0.28f, 0.06f, 0.16f).MirrorX()) // feet
            .Add(Parts.Star(Gold).Scale(0.07f).Move(0.165f, 1.06f, 0.27f).MirrorX());

    /// <summary>A desk with letters and a lamp.</summary>
    static Clay Desk() =>
        Box(0.5f, 0.035f, 0.26f, 0.025f, Pine).Move(0, 0.6f, 0)
            .Add(Rod(new(0.43f, 0.56f, 0.19f), new(0.45f, 0.03f, 0.21f), 0.035f, 0.028f, Beam).MirrorX())
            .Add(Rod(new(0.43f, 0.56f, -0.19f), new(0.45f, 0.03f, -0.21f), 0.035f, 0.028f, Beam).MirrorX())
            .Add(Box(0.17f, 0.07f, 0.22f, 0.02f, Pine).Move(0.28f, 0.5f, 0)) // drawer
            .Add(Ball(0.025f, Gold).Move(0.28f, 0.5f, 0.23f))
            // Two letters, one of them with a seal
            .Add(Box(0.11f, 0.012f, 0.08f, 0.005f, White).Turn(0, 18, 0).Move(-0.06f, 0.65f, 0.06f))
            .Add(Box(0.11f, 0.012f, 0.08f, 0.005f, 0xFFE9C4).Turn(0, -14, 0).Move(0.06f, 0.67f, 0))
            .Add(Ball(0.022f, 0xF0384A).Move(0.06f, 0.685f, 0))
            // The lamp
            .Add(Cylinder(0.08f, 0.02f, 0.015f, 0xF2607A).Move(-0.36f, 0.65f, -0.06f))
            .Add(Tube(0xF2607A, 0.018f, new(-0.36f, 0.65f, -0.06f), new(-0.4f, 0.88f, -0.08f), new(-0.28f, 0.98f, -0.04f)))
            .Add(Cone(0.11f, 0.04f, 0.06f, 0.015f, 0xF2607A).Paint(0xFFF2B0, p => p.Y < -0.035f).Move(-0.26f, 0.93f, -0.02f));

    /// <summary>A chest with old toys that look over its rim.</summary>
    static Clay ToyChest() =>
        Box(0.38f, 0.19f, 0.24f, 0.03f, 0xF2607A).Move(0, 0.2f, 0)
            .Cut(Box(0.33f, 0.14f, 0.19f, 0.02f, 0xA8405C).Move(0, 0.34f, 0), 0.01f)
            .Paint(Gold, p => p.Z > 0.2f && MathF.Abs(MathF.Abs(p.X) - 0.27f) < 0.03f) // metal bands
            .Add(Box(0.38f, 0.24f, 0.035f, 0.03f, 0xF2607A).Turn(-14, 0, 0).Move(0, 0.56f, -0.27f)) // open lid
            .Add(ClayModels.All["duck"].Scale(0.16f).Move(-0.18f, 0.44f, 0.02f))
            .Add(ClayModels.All["rocket"].Scale(0.2f).Turn(0, 0, -14).Move(0.06f, 0.48f, -0.04f))
            .Add(ClayModels.All["beachball"].Scale(0.12f).Move(0.24f, 0.42f, 0.05f));

    /// <summary>Coloured bulbs on a wire that sags between its ends.</summary>
    static Clay Bulbs()
    {
        uint[] colours = [0xFFE27A, 0xFF9AB0, 0x9AE4FF, 0xFFE27A, 0xB8F08A, 0xFFC08A];
        const float length = 0.9f;
        Vector3 WirePoint(float distance) => new(distance - 0.45f, -0.14f * MathF.Sin(distance / length * MathF.PI), 0.03f);
        var wire = Tube(0x5A4A78, 0.014f, [.. Enumerable.Range(0, 9).Select(i => WirePoint(i * 0.1125f))]);
        for (int i = 0; i < 6; i++)
        {
            var p = WirePoint(0.08f + i * 0.15f);
            wire = wire.Add(Ellipsoid(0.042f, 0.055f, 0.042f, colours[i]).Move(p.X, p.Y - 0.06f, p.Z));
        }
        return wire;
    }

    static Clay Telescope() =>
        Rod(new(0, 0.6f, 0), new(0.27f, 0.02f, 0), 0.03f, 0.024f, Beam).RepeatAround(3)
            .Add(Ball(0.06f, Gold).Move(0, 0.62f, 0))
            .Add(Rod(new(0, 0.46f, 0.2f), new(0, 0.92f, -0.3f), 0.06f, 0.1f, White))
            .Paint(0xF2607A, p => p.Y > 0.64f && p.Y < 0.72f && p.Z < 0)
            // The lens and the eyepiece
            .Add(Rod(new(0, 0.9f, -0.28f), new(0, 0.95f, -0.335f), 0.125f, 0.125f, Gold))
            .Add(Rod(new(0, 0.42f, 0.245f), new(0, 0.46f, 0.2f), 0.05f, 0.07f, Gold));

    static Clay StarMap() => Cylinder(0.44f, 0.03f, 0.02f, Gold).Turn(90, 0, 0).Paint((p, old) =>
    {
        var point = new Vector2(p.X, p.Y);
        float radius = point.Length();
        if (p.Z < 0 || radius > 0.39f) return old;
        // A constellation: lines join its stars, one of which is larger.
        Vector2[] stars =
            [new(-0.24f, 0.1f), new(-0.1f, 0.2f), new(0.04f, 0.12f), new(0.2f, 0.18f), new(0.16f, -0.06f), new(-0.02f, -0.12f), new(-0.18f, -0.2f)];
        for (int i = 0; i < stars.Length; i++)
        {
            if (Vector2.Distance(point, stars[i]) < (i == 2 ? 0.06f : 0.034f)) return Colour(i == 2 ? 0xFFB04Au : White);
            if (i == 0) continue;
            var line = stars[i] - stars[i - 1];
            float t = Math.Clamp(Vector2.Dot(point - stars[i - 1], line) / line.LengthSquared(), 0, 1);
            if (Vector2.Distance(point, stars[i - 1] + line * t) < 0.011f) return Colour(0x9AB0F8);
        }
        return MathF.Abs(radius - 0.3f) < 0.008f ? Colour(0x5468C8) : Colour(Night);
    });

    /// <summary>A round rug, sunk into the floor so that only its upper side is visible.</summary>
    static Clay MoonRug() => Cylinder(0.86f, 0.1f, 0.03f, 0x4C5CC8).Move(0, -0.07f, 0)
        // A ring with a crescent moon in it
        .Paint(0xFFE27A, p => Parts.Radius(p) > 0.76f && Parts.Radius(p) < 0.81f
            || new Vector2(p.X, p.Z).Length() < 0.42f && new Vector2(p.X - 0.2f, p.Z + 0.1f).Length() > 0.36f);
}
