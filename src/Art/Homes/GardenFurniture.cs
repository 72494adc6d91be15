/*
 * Builds the garden's island, plants and furniture as clay recipes, listed by name in one
 * dictionary. Each method returns a shape made of primitives, which are joined, blended, cut or
 * painted by position. A recipe runs in its own coordinates, mostly with the ground at y = 0, and
 * Home later applies the radius and centre height from the dictionary. Order matters within a
 * chain: Paint, MirrorX and RepeatAround act on what has been built so far, at the place where it
 * is then.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>The plants and furniture of the garden.</summary>
static class GardenFurniture
{
    const uint White = 0xFFFFFF, Wood = 0xC88A50, Dark = 0x8A5A38, Green = 0x5CB83C, Red = 0xF0444C;

    /// <summary>The recipes, each with the thing's radius and the height of its centre.</summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["meadow"] = new(Meadow, Radius: 2.62f, CentreHeight: -0.72f),
        ["mownlawn"] = new(Lawn, 2.12f),
        ["picket"] = new(Picket, 0.52f, 0.34f),
        ["steppingstone"] = new(() => Ellipsoid(0.27f, 0.07f, 0.2f, 0xDCD2C4)
                .Paint(0xC8BCAE, p => MathF.Sin(p.X * 19 + p.Z * 13) > 0.7f),
            0.3f),
        ["pond"] = new(Pond, 0.98f),
        ["pondfrog"] = SceneryPiece.FromBoard("frog", size: 0.15f, height: 0.1f),
        ["vegetables"] = new(Vegetables, 0.82f, 0.16f),
        ["patchpumpkin"] = SceneryPiece.FromBoard("pumpkin", 0.2f, 0.14f),
        ["patchsunflower"] = SceneryPiece.FromBoard("sunflower", 0.36f, 0.34f),
        ["baretree"] = new(BareTree, 1.24f, 1.1f),
        ["blossoms"] = new(Blossoms, 0.56f),
        ["swing"] = new(Swing, 0.96f, 0.72f),
        ["skep"] = new(Skep, 0.62f, 0.44f),
        ["honeybee"] = new(() => ClayModels.All["bee"].Scale(0.1f), 0.11f),
        ["birdhouse"] = new(BirdHouse, 1.1f, 1),
        ["picnic"] = new(Picnic, 0.86f, 0.06f),
        ["lamppost"] = new(LampPost, 0.78f, 0.7f),
        ["pennants"] = new(Pennants, 0.72f),
        ["mast"] = new(() => Rod(new(0, 0, 0), new(0, 1.9f, 0), 0.045f, 0.04f, White).Paint(Red, p => MathF.Sin(p.Y * 17 + p.X * 20) > 0.2f)
                .Add(Ball(0.07f, 0xFFD23A).Move(0, 1.93f, 0)),
            1.04f, 1),
        ["rosearch"] = new(RoseArch, 1.06f, 0.86f),
        ["thistle"] = new(Thistle, 0.5f, 0.34f),
    };

    /// <summary>The round floating island on which the garden lies.</summary>
    static Clay Meadow() => Solid(0x9A6A45, p =>
        {
            // 0 at the top and 1 from 1.6 below it. The clamp keeps the radius below from
            // shrinking past its value at depth 1, about 0.36.
            float depth = Math.Clamp(-p.Y / 1.6f, 0, 1);
            // The bumps fade in over the first 0.4 below the top, so the rim of the grass stays
            // smooth.
            float bumps = MathF.Sin(p.X * 4 + p.Y * 3) * MathF.Sin(p.Z * 4 - p.Y * 4) * MathF.Min(depth * 4, 1);
            // Without the waves, the radius is 2.36 at the top and about 1.79 halfway down. The
            // angle's factor must be a whole number, or the wave wouldn't meet itself after a full
            // turn.
            float radius = 2.36f * (1 - 0.72f * depth * depth) - 0.3f * depth + 0.07f * bumps + 0.05f * MathF.Sin(Parts.Angle(p) * 5);
            // 0.7 makes up for distances that the formula overestimates.
            return MathF.Max((Parts.Radius(p) - radius) * 0.7f, MathF.Max(p.Y, -1.7f - p.Y)) - 0.05f;
        })
        .Paint((p, old) =>
        {
            // The edge hangs in uneven tufts, between 0.1 and 0.34 below the top.
            float grassEdge = -0.22f - 0.08f * MathF.Sin(Parts.Angle(p) * 17) - 0.04f * MathF.Cos(Parts.Angle(p) * 41);
            if (p.Y > grassEdge) return Colour(0x86C94E);
            // This test relies on the one before it: only points under the grass get here, so it
            // colours a strip of dark soil 0.09 high.
            if (p.Y > grassEdge - 0.09f) return Colour(0x5F4430);
            // Wavy layers of lighter earth, about 0.7 apart. Between them the base colour stays.
            return MathF.Sin(p.Y * 9 + 0.5f * MathF.Sin(p.X * 2 + p.Z * 2)) > 0.55f ? Colour(0xB58356) : old;
        });

    /// <summary>
    /// Diagonal mowing stripes. The radius is smaller than that of the meadow's top, which leaves a
    /// rim of darker grass.
    /// </summary>
    static Clay Lawn() => Cylinder(2.05f, 0.04f, 0.03f, 0x9BDF5A).Paint(0x86D04A, p => MathF.Sin((p.X - p.Z) * 7) > 0);

    static Clay Picket()
    {
        // The tip is flattened to half its depth to suit the thin board. The last move leaves the
        // foot 0.05 above the ground.
        var slat = Box(0.055f, 0.27f, 0.03f, 0.015f, White)
            .Add(Cone(0.06f, 0.005f, 0.045f, 0.01f, White).Stretch(1, 1, 0.5f).Move(0, 0.3f, 0))
            .Move(0, 0.32f, 0);
        // Slats 0.17 apart and 0.11 wide leave gaps of 0.06. The two rails sit behind them.
        return slat
            .Add(slat.Move(0.17f, 0, 0))
            .Add(slat.Move(-0.17f, 0, 0))
            .Add(Box(0.27f, 0.028f, 0.02f, 0.01f, 0xEDE6F4).Move(0, 0.46f, -0.03f))
            .Add(Box(0.27f, 0.028f, 0.02f, 0.01f, 0xEDE6F4).Move(0, 0.2f, -0.03f));
    }

    static Clay Pond()
    {
        var stone = Ellipsoid(0.14f, 0.09f, 0.11f, 0xCFC6BC);
        // The ripple is a wavy ring 0.05 wide. It is painted before the stretch, so it becomes an
        // oval together with the water.
        var pond = Cylinder(0.74f, 0.04f, 0.03f, 0x4CBCE8)
            .Paint(0x8CDDF8, p => MathF.Abs(Parts.Radius(p) - 0.44f - 0.05f * MathF.Sin(Parts.Angle(p) * 5)) < 0.025f).Stretch(1, 1, 0.8f);
        // A border of stones, whose sizes look random
        for (int i = 0; i < 15; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 15);
            // i * 3 % 4 runs through 0, 3, 2, 1, which gives the sizes 0.85, 1.15, 1.05 and 0.95.
            // Each stone is scaled and turned around its own middle before it moves to the oval's
            // edge.
            pond = pond.Add(stone.Scale(0.85f + i * 3 % 4 * 0.1f).Turn(0, i * 50, 0).Move(0.77f * cos, 0.02f, 0.62f * sin));
        }
        // The petals are repeated around the origin first and moved to their pad afterwards. The
        // other way round, they would circle the middle of the pond.
        return pond
            // Two lily pads, one of them with a flower
            .Add(Cylinder(0.15f, 0.02f, 0.01f, 0x4CA84A).Move(0.22f, 0.05f, 0.14f))
            .Add(Cylinder(0.12f, 0.02f, 0.01f, 0x6CC24A).Move(-0.3f, 0.05f, -0.12f))
            .Add(Ellipsoid(0.05f, 0.02f, 0.03f, 0xFF9AC4).Move(0.045f, 0.09f, 0).RepeatAround(6).Move(-0.3f, 0, -0.12f))
            .Add(Ball(0.03f, 0xFFE27A).Move(-0.3f, 0.11f, -0.12f));
    }

    static Clay Vegetables()
    {
        // The cut starts 0.04 above the box's middle, so after the move the soil lies at height
        // 0.14, inside walls 0.06 thick.
        var bed = Box(0.66f, 0.1f, 0.38f, 0.02f, Wood)
            .Cut(Box(0.6f, 0.1f, 0.32f, 0.01f, 0x6E4A32).Move(0, 0.14f, 0), 0.01f)
            .Move(0, 0.1f, 0);
        // With its centre at 0.2 and a half height of 0.06, the carrot just touches the soil.
        var carrot = Ellipsoid(0.045f, 0.06f, 0.045f, 0xFF8A2E)
            .Add(Rod(new(0, 0.04f, 0), new(0.06f, 0.2f, 0), 0.018f, 0.01f, 0x4CAE3C).RepeatAround(4));
        var cabbage = Ball(0.09f, 0xA8E06A).Scatter(SphereDirections(9), _ => Ellipsoid(0.07f, 0.07f, 0.015f, 0x7CCB4E), spin: 40);
        // Five of each, at x from -0.48 to 0.48 in steps of 0.24, carrots in front and cabbages
        // behind.
        for (int i = 0; i < 5; i++)
            bed = bed.Add(carrot.Move(i * 0.24f - 0.48f, 0.2f, 0.18f)).Add(cabbage.Move(i * 0.24f - 0.48f, 0.22f, -0.14f));
        return bed;
    }

    static Clay Blossoms()
    {
        return Ball(0.42f, 0xFFC4D8).Scatter(SphereDirections(40), i => Ellipsoid(0.1f, 0.1f, 0.05f, ColourOf(i)), spin: 50);

        static uint ColourOf(int blossom)
        {
            // This test comes first, so multiples of 12 are dark too. Of the 40 blossoms, 10 are
            // dark pink, 10 pale pink and 20 white.
            if (blossom % 4 == 0) return 0xFF94B8;
            return blossom % 3 == 0 ? 0xFFE4EE : White;
        }
    }

    /// <summary>
    /// The branches start inside the trunk, which ends at 1.15, and Blend rounds the joints, so it
    /// all looks like one piece of wood.
    /// </summary>
    static Clay BareTree() =>
        Rod(new(0, 0, 0), new(0, 1.15f, 0), 0.16f, 0.11f, Dark)
            .Blend(Rod(new(0, 1, 0), new(0.42f, 1.7f, 0.12f), 0.09f, 0.035f, Dark), 0.05f)
            .Blend(Rod(new(0, 1, 0), new(-0.44f, 1.66f, 0.1f), 0.09f, 0.035f, Dark), 0.05f)
            .Blend(Rod(new(0, 1.05f, 0), new(0.04f, 1.95f, -0.26f), 0.08f, 0.03f, Dark), 0.05f)
            // Roots
            .Blend(Rod(new(0, 0.2f, 0), new(0.22f, 0, 0.1f), 0.07f, 0.04f, Dark), 0.05f)
            .Blend(Rod(new(0, 0.2f, 0), new(-0.2f, 0, 0.14f), 0.07f, 0.04f, Dark), 0.05f);

    static Clay Swing()
    {
        // Two legs that meet at the top bar and stand 0.6 apart on the ground.
        var side = Rod(new(0.52f, 1.3f, 0), new(0.6f, 0.02f, 0.3f), 0.045f, 0.04f, Red)
            .Add(Rod(new(0.52f, 1.3f, 0), new(0.6f, 0.02f, -0.3f), 0.045f, 0.04f, Red));
        // The swing is caught in motion: the ropes end 0.14 forward and the seat tilts with them.
        // Ropes and seat must be changed together.
        return side.MirrorX()
            .Add(Rod(new(-0.58f, 1.3f, 0), new(0.58f, 1.3f, 0), 0.05f, 0.05f, White))
            .Add(Rod(new(0.2f, 1.28f, 0), new(0.2f, 0.46f, 0.14f), 0.028f, 0.028f, 0xE8D0A0).MirrorX()) // ropes
            .Add(Box(0.26f, 0.03f, 0.11f, 0.02f, 0xFFC83D).Turn(-8, 0, 0).Move(0, 0.44f, 0.14f));
    }

    /// <summary>A straw basket for bees.</summary>
    static Clay Skep() =>
        Ellipsoid(0.26f, 0.36f, 0.26f, 0xF4C04C)
            .Paint(0xD89A34, p => MathF.Sin(p.Y * 46) > 0.35f)
            .Add(Ball(0.05f, 0xD89A34).Move(0, 0.37f, 0))
            .Add(Ball(0.065f, 0x5A3A24).Move(0, -0.08f, 0.24f)) // entrance
            .Move(0, 0.52f, 0)
            .Add(Box(0.33f, 0.035f, 0.3f, 0.02f, Wood).Move(0, 0.26f, 0))
            .Add(Rod(new(0.22f, 0.24f, 0.18f), new(0.26f, 0.02f, 0.22f), 0.035f, 0.03f, Wood).MirrorX())
            .Add(Rod(new(0.22f, 0.24f, -0.18f), new(0.26f, 0.02f, -0.22f), 0.035f, 0.03f, Wood).MirrorX());

    static Clay BirdHouse()
    {
        // The entrance and perch are placed from halfWidth, so they stay on the front wall of a
        // storey of any width.
        Clay Storey(float y, float halfWidth, uint colour) =>
            Box(halfWidth, 0.14f, halfWidth, 0.02f, colour)
                .Add(Ball(0.06f, 0x4A3230).Move(0, 0.02f, halfWidth - 0.02f)) // entrance
                .Add(Rod(new(0, -0.07f, halfWidth), new(0, -0.07f, halfWidth + 0.08f), 0.014f, 0.014f, Wood)) // perch
                .Move(0, y, 0);
        // A storey is 0.28 high, so these heights stack them without gaps, and the upper two
        // overlap by 0.02.
        return Rod(new(0, 0, 0), new(0, 1.1f, 0), 0.05f, 0.045f, Wood)
            .Add(Storey(1.22f, 0.2f, 0x5CC0E8))
            .Add(Storey(1.5f, 0.17f, 0xFFD23A))
            .Add(Storey(1.76f, 0.13f, 0xFF7A8C))
            .Add(Cone(0.2f, 0.01f, 0.1f, 0.01f, Red).Move(0, 1.97f, 0))
            .Add(Box(0.25f, 0.025f, 0.25f, 0.01f, White).Move(0, 1.08f, 0));
    }

    /// <summary>A chequered cloth with a pie and lemonade.</summary>
    static Clay Picnic() =>
        Box(0.56f, 0.03f, 0.56f, 0.02f, White).Paint((p, old) =>
            {
                // A band is about 0.14 wide (pi / 22.4), which makes eight across the cloth.
                bool isInColumn = MathF.Sin(p.X * 22.4f) > 0;
                bool isInRow = MathF.Sin(p.Z * 22.4f) > 0;
                if (isInColumn && isInRow) return Colour(Red);
                // Crossings are already red, so a single band is pink, and the rest keeps the
                // white of the cloth.
                return isInColumn || isInRow ? Colour(0xFF9AA0) : old;
            })
            // The pie, with fruit between strips of pastry
            .Add(Cylinder(0.15f, 0.045f, 0.03f, 0xE8A850)
                .Paint(0xC83A5C, p => Parts.Radius(p) < 0.11f && MathF.Sin(p.X * 60) < 0.2f && MathF.Sin(p.Z * 60) < 0.2f)
                .Move(-0.24f, 0.07f, -0.26f))
            // A jug and a glass of lemonade
            .Add(Cylinder(0.06f, 0.09f, 0.02f, 0xFFE86A).Paint(White, p => p.Y > 0.05f).Move(0.08f, 0.12f, -0.36f))
            .Add(Cylinder(0.04f, 0.05f, 0.015f, 0xFFE86A).Move(0.24f, 0.08f, -0.3f));

    /// <summary>
    /// The lantern reaches from 1.11 to 1.35. The plate below and the cone above overlap its ends
    /// slightly.
    /// </summary>
    static Clay LampPost() =>
        Rod(new(0, 0, 0), new(0, 1.1f, 0), 0.035f, 0.03f, 0x3F5A8E)
            .Add(Cylinder(0.1f, 0.03f, 0.02f, 0x3F5A8E).Move(0, 0.03f, 0))
            .Add(Cylinder(0.1f, 0.12f, 0.03f, 0xFFE88A).Move(0, 1.23f, 0))
            .Add(Cone(0.15f, 0.02f, 0.05f, 0.015f, 0x3F5A8E).Move(0, 1.39f, 0))
            .Add(Cylinder(0.12f, 0.02f, 0.01f, 0x3F5A8E).Move(0, 1.1f, 0));

    static Clay Pennants()
    {
        uint[] colours = [Red, 0xFFD23A, 0x4CB8F0, 0x7CD04E, 0xFF8AC0];
        // t goes from 0 to 1 along the line. Both ends are at height 0, and the middle sags to
        // -0.22.
        Vector3 LinePoint(float t) => new(t * 1.3f - 0.65f, -0.22f * MathF.Sin(t * MathF.PI), 0);
        var line = Tube(White, 0.018f, [.. Enumerable.Range(0, 9).Select(i => LinePoint(i / 8f))]);
        for (int i = 0; i < 7; i++)
        {
            // The middle of each seventh of the line, so no pennant hangs at an end. For i = 3, t
            // is 0.5 and the pennant hangs at the lowest point.
            var p = LinePoint((i + 0.5f) / 7);
            // % 5 starts the colours again, so the last two pennants repeat the first two.
            line = line.Add(Plate(0.022f, 0.01f, colours[i % 5], new(-0.075f, 0), new(0.075f, 0), new(0, -0.19f)).Move(p.X, p.Y, 0));
        }
        return line;
    }

    /// <summary>An arch covered by a climbing rose, which isn't in flower yet.</summary>
    static Clay RoseArch()
    {
        // The posts begin at 1.02, where the ends of the half circle are.
        var arch = Parts.Arc(0.5f, 0.13f, 0, 180, Green).Move(0, 1.02f, 0)
            .Add(Rod(new(0.5f, 1.02f, 0), new(0.5f, 0.05f, 0), 0.13f, 0.13f, Green).MirrorX());
        // Leaves along the upper half of the arch
        for (int i = 0; i < 26; i++)
        {
            // The angle is in radians: 25 * 0.126 is about pi, so 26 leaves cover the half circle.
            // They alternate between three rows, at -0.09, 0 and 0.09.
            float angle = i * 0.126f, side = i % 3 * 0.09f - 0.09f;
            arch = arch.Add(Ellipsoid(0.1f, 0.08f, 0.06f, i % 2 == 0 ? 0x7CCB4Eu : 0x4CA43Cu)
                .Turn(0, i * 70, i * 40).Move(0.6f * MathF.Cos(angle), 1.02f + 0.6f * MathF.Sin(angle), side));
        }
        // The posts have no modelled leaves, so light patches are painted on them instead.
        return arch.Paint(0x7CCB4E, p => p.Y < 1 && MathF.Sin(p.Y * 23 + p.Z * 30) > 0.2f);
    }

    /// <summary>
    /// The green cup hides the lower half of the lilac ball. Four upper and five lower leaves keep
    /// the two tiers from lining up.
    /// </summary>
    static Clay Thistle() =>
        Rod(new(0, 0, 0), new(0.02f, 0.52f, 0), 0.03f, 0.024f, 0x7A9A50)
            .Add(Ball(0.09f, 0xB884E0).Move(0.02f, 0.58f, 0))
            .Add(Ellipsoid(0.07f, 0.06f, 0.07f, 0x7A9A50).Move(0.02f, 0.52f, 0))
            .Add(Rod(new(0, 0.1f, 0), new(0.22f, 0.28f, 0), 0.035f, 0.01f, 0x8CAC58).RepeatAround(4))
            .Add(Rod(new(0, 0, 0), new(0.2f, 0.12f, 0.1f), 0.04f, 0.01f, 0x9ABA60).RepeatAround(5));
}
