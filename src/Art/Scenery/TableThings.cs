/*
 * Models small still lifes in clay, each by a function that <c>CreateRecipe</c> finds by name in
 * one dictionary. A recipe joins simple shapes around the origin, with Y pointing up, and keeps no
 * state between calls. Order matters within a chain: a shape is mostly painted before it is turned
 * and moved, so that the paint condition can use the shape's own coordinates. Parts that come in
 * pairs are built on the right and mirrored at X = 0 before their group is moved. Parts with
 * colour 0 belong to groups that end in <c>Gold()</c>.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Things on the table beside a level, made to be seen from above. No level ever asks for them.</summary>
static partial class TableThings
{
    const uint Wood = 0xD8924C, DarkWood = 0x9C5A2C, White = 0xFFFFFF, Cream = 0xFFF3DC,
        Blue = 0x4A83F5, Pink = 0xFF8FB4, Green = 0x58B858, Fur = 0xFF9A3C, Stripe = 0xE0701E, Rope = 0xE8C48C;

    /// <summary>
    /// The values are functions, so a model is built only when it is asked for. The picture of all
    /// table things goes through these keys too, so a new entry appears there by itself.
    /// </summary>
    static readonly Dictionary<string, Func<Clay>> recipes = new()
    {
        ["tea"] = Tea,
        ["sleeping cat"] = SleepingCat,
        ["open book"] = OpenBook,
        ["wool"] = Wool,
        ["pot plant"] = PotPlant,
        ["bowl"] = Bowl,
        ["rolling pin"] = RollingPin,
        ["letters"] = Letters,
        ["candlestick"] = Candlestick,
        ["watering can"] = WateringCan,
        ["rope"] = CoilOfRope,
    };

    /// <summary>
    /// Runs the recipe anew on each call. An unknown name throws a
    /// &lt;c&gt;KeyNotFoundException&lt;/c&gt;.
    /// </summary>
    internal static Clay CreateRecipe(string name) => recipes[name]();

    static Clay Tea()
    {
        // The outline runs from the axis along the underside to the rim, and back along the upper
        // side, 0.06 higher in the middle.
        var saucer = Lathe(0.03f, White, new(0, -0.3f), new(0.5f, -0.3f), new(0.9f, -0.16f), new(0.86f, -0.1f), new(0.5f, -0.24f), new(0, -0.24f))
            .Paint(Blue, static p => Radius(p) is > 0.74f and < 0.82f);
        // The cut reaches from -0.14 to 0.3. It passes the cup's top at 0.24, which opens the cup,
        // and leaves a floor 0.1 thick.
        var cup = Cone(0.3f, 0.5f, 0.24f, 0.05f, White).Paint(Blue, static p => p.Y > 0.14f && p.Y < 0.2f)
            .Cut(Cone(0.24f, 0.43f, 0.22f, 0.04f, Cream).Move(0, 0.08f, 0));
        // A ring lies flat until it is turned. Its inner side, at 0.56 - 0.17 = 0.39, sinks into
        // the wall of the cup without reaching the tea.
        var handle = Ring(0.17f, 0.05f, White).Turn(90, 0, 0).Move(0.56f, 0.02f, 0);
        var spoon = Rod(new(-0.5f, -0.12f, 0.62f), new(0.3f, -0.08f, 0.74f), 0.03f, 0.04f, 0)
            .Add(Ellipsoid(0.13f, 0.04f, 0.09f, 0).Move(0.4f, -0.08f, 0.74f)).Gold();
        // At this height the hollow is about 0.36 wide and the cup 0.46, so the edge of the tea,
        // at 0.41, is hidden in the wall and leaves no gap.
        var tea = Cylinder(0.41f, 0.02f, 0.01f, 0xB86A34).Move(0, 0.14f, 0);
        return saucer.Add(cup).Add(tea).Add(handle).Add(spoon);
    }

    static Clay SleepingCat()
    {
        // Stripes across the back, 0.3 apart. They widen away from the viewer: half a stripe is
        // 0.05 at Z = 0 and 0.08 at Z = -0.5.
        var body = Ellipsoid(0.8f, 0.42f, 0.66f, Fur).Paint(Stripe, static p =>
            p.Y > 0.12f && p.Z < 0.16f && GridDistance(p.X + 0.1f, 0.3f) < 0.05f * (1 - 1.2f * p.Z) && MathF.Abs(p.X) < 0.56f);
        var haunch = Ellipsoid(0.36f, 0.26f, 0.36f, Fur).Move(-0.48f, -0.02f, 0.28f);
        var ear = Cone(0.16f, 0.02f, 0.15f, 0.03f, Fur).Paint(Pink, static p => p.Z > 0.05f && p.Y < 0.08f).Turn(0, 0, -20).Move(0.25f, 0.34f, 0);
        var closedEye = Arc(0.085f, 0.022f, 200, 340, Ink).Move(0.17f, 0.04f, 0.35f);
        var head = Ellipsoid(0.43f, 0.36f, 0.37f, Fur).Paint(Stripe, static p => p.Y > 0.2f && GridDistance(p.X, 0.13f) < 0.03f && MathF.Abs(p.X) < 0.18f)
            .Blend(Ellipsoid(0.2f, 0.13f, 0.12f, Cream).Move(0, -0.1f, 0.3f), 0.04f)
            .Add(ear.MirrorX()).Add(closedEye.MirrorX()).Add(Ellipsoid(0.055f, 0.04f, 0.04f, Pink).Move(0, -0.03f, 0.43f));
        // The pale tip is a little thicker than the tube, 0.135 against 0.12, so that it covers
        // the tube's end.
        var tail = Tube(Fur, 0.12f,
                new(-0.74f, -0.14f, 0), new(-0.76f, -0.16f, 0.3f), new(-0.66f, -0.16f, 0.55f),
                new(-0.46f, -0.16f, 0.7f), new(-0.22f, -0.16f, 0.78f), new(0, -0.16f, 0.8f))
            .Add(Ellipsoid(0.16f, 0.135f, 0.135f, Cream).Move(0.04f, -0.16f, 0.8f));
        // The head is built upright and facing forwards, so that its mirrored parts fit. Only then
        // is it tipped back, which shows the face from above, and laid beside the body.
        return body.Blend(haunch, 0.08f).Add(tail).Add(head.Turn(-52, 0, 0).Turn(0, 14, 0).Move(0.34f, 0.1f, 0.44f));
    }

    static Clay OpenBook()
    {
        // The sign of <c>side</c> also turns the tilt round, so both pages rise from the spine to
        // their outer edges.
        static Clay Page(float side) => Box(0.42f, 0.07f, 0.56f, 0.05f, Cream)
            .Paint(0xB8A68C, p => GridDistance(p.Z, 0.13f) < 0.018f && MathF.Abs(p.X) < 0.3f && MathF.Abs(p.Z) < 0.44f && p.Y > 0.05f)
            .Turn(0, 0, side * 8).Move(side * 0.42f, 0, 0);
        // The rims end at 0.18 - 0.15 = 0.03 from the middle, so the bridge from -0.05 to 0.05
        // reaches into both. The arms start at the outer edge, 0.33.
        var rim = Ring(0.15f, 0.028f, 0).Move(0.18f, 0, 0);
        var glasses = rim.MirrorX()
            .Add(Rod(new(-0.05f, 0, 0), new(0.05f, 0, 0), 0.025f, 0.025f, 0))
            .Add(Rod(new(0.33f, 0, 0), new(0.4f, 0, -0.4f), 0.024f, 0.024f, 0).MirrorX())
            .Gold();
        // The bookmark reaches to Z = 0.76 and so sticks out of the cover, which ends at 0.62.
        return Box(0.9f, 0.04f, 0.62f, 0.04f, 0xD84A6A).Move(0, -0.1f, 0).Add(Page(1)).Add(Page(-1))
            .Add(Box(0.05f, 0.015f, 0.66f, 0.01f, Blue).Move(0.1f, 0.06f, 0.1f)) // bookmark
            .Add(glasses.Turn(0, 24, 0).Move(-0.36f, 0.16f, 0.1f));
    }

    static Clay Wool()
    {
        // Wound in three directions, each across the previous one.
        var ball = Ball(0.56f, Pink).Paint(0xE0608C, static p =>
        {
            // The outermost layer is tested first because it hides the others. The point (0.3,
            // 0.2, 0) gives 0.32 and belongs to it, although it would pass the second test too.
            bool isThirdLayer = p.Y + 0.4f * p.X > 0.2f;
            bool isSecondLayer = p.X - 0.3f * p.Z > 0.1f;
            float acrossThread;
            if (isThirdLayer) acrossThread = p.Z - 0.6f * p.X;
            else if (isSecondLayer) acrossThread = p.Y + 0.5f * p.Z;
            else acrossThread = p.X + p.Y;
            // The threads repeat after Tau / 38, about 0.165, and the darker colour takes about
            // 40% of that.
            return MathF.Sin(38 * acrossThread) > 0.3f;
        });
        var needle = Rod(new(-0.66f, 0.26f, 0.46f), new(0.46f, 0.46f, -0.56f), 0.03f, 0.04f, Wood).Add(Ball(0.08f, Blue).Move(0.49f, 0.46f, -0.58f));
        // The yarn starts 0.47 from the axis. Seen from above that is under the ball, whose radius
        // is 0.56, so the thread seems to come out of it.
        var looseEnd = Tube(Pink, 0.035f,
        [
            .. Enumerable.Range(0, 16).Select(static i =>
                new Vector3(0.36f + 0.34f * MathF.Sin(i * 0.3f), -0.48f, 0.3f + 0.024f * i + 0.08f * MathF.Sin(i * 0.7f))),
        ]);
        return ball.Add(needle).Add(needle.Turn(0, 70, 0)).Add(looseEnd);
    }

    static Clay PotPlant()
    {
        // The leaf is moved first, so that its stem is on the axis, then raised, then turned.
        // Raised after the turn, the leaves would all tilt the same way instead of outwards.
        static Clay Leaf(float length, float elevation, float turn) => Ellipsoid(length / 2, 0.035f, length / 5, Green)
            .Paint(0x8CDC7C, static p => MathF.Abs(p.Z) < 0.014f).Move(length / 2, 0, 0).Turn(0, 0, elevation).Turn(0, turn, 0);
        var pot = Cone(0.34f, 0.46f, 0.3f, 0.05f, 0xE07848).Move(0, -0.4f, 0)
            .Add(Ring(0.44f, 0.06f, 0xF08C5C).Move(0, -0.12f, 0)) // rim
            .Add(Cylinder(0.4f, 0.03f, 0.02f, 0x6A3C1C).Move(0, -0.14f, 0)); // earth
        // Higher leaves are shorter and steeper. Seen from above the rings reach about 0.88, 0.55
        // and 0.2, so the tips of the lower ones stay visible.
        return pot.Add(Repeat(8, static i => Leaf(0.9f, 12, 45 * i)))
            .Add(Repeat(6, static i => Leaf(0.66f, 34, 60 * i + 20)).Move(0, 0.04f, 0))
            .Add(Repeat(4, static i => Leaf(0.4f, 60, 90 * i + 50)).Move(0, 0.08f, 0));
    }

    /// <summary>
    /// In the dough's pattern, a full turn of the angle adds exactly one wave. So the line has no
    /// seam, and comes 0.24 (Tau / 26) closer to the middle with each turn.
    /// </summary>
    static Clay Bowl()
    {
        var bowl = Cone(0.4f, 0.8f, 0.3f, 0.08f, 0x5CC8D8).Paint(White, static p => p.Y is > 0.1f and < 0.18f)
            .Cut(Cone(0.32f, 0.7f, 0.28f, 0.06f, White).Move(0, 0.08f, 0));
        var spoon = Rod(new(0.1f, 0.2f, -0.1f), new(0.72f, 0.56f, -0.6f), 0.045f, 0.06f, Wood);
        // Stirred in a spiral.
        var dough = Ellipsoid(0.62f, 0.16f, 0.62f, 0xFFE2A0).Paint(0xFFEFC4, static p => MathF.Sin(Radius(p) * 26 + Angle(p)) > 0.2f).Move(0, 0.1f, 0);
        return bowl.Add(dough).Add(spoon);
    }

    static Clay RollingPin()
    {
        var grip = Rod(new(0.6f, 0, 0), new(0.9f, 0, 0), 0.06f, 0.09f, 0xD84A6A);
        // The inner <c>Abs</c> folds both ends together, so one condition paints a ring at -0.56
        // and at 0.56.
        return Rod(new(-0.5f, 0, 0), new(0.5f, 0, 0), 0.2f, 0.2f, Wood).Paint(DarkWood, static p => MathF.Abs(MathF.Abs(p.X) - 0.56f) < 0.02f)
            .Add(grip.MirrorX());
    }

    /// <summary>
    /// The V runs from the back corners, at Z = -0.46, to its tip at Z = 0.04. The letters lie 0.07
    /// apart, which is the thickness of one, so they rest on each other.
    /// </summary>
    static Clay Letters()
    {
        // The painted line is the V-shaped edge of the envelope's flap.
        static Clay Letter(float y, float turn, uint paper) => Box(0.74f, 0.035f, 0.48f, 0.02f, paper)
            .Paint(0xD0B48C, static p => p.Y > 0.02f && MathF.Abs(p.Z + 0.46f - 0.5f * (1 - MathF.Abs(p.X) / 0.74f)) < 0.014f).Turn(0, turn, 0).Move(0, y, 0);
        var ribbon = Box(0.05f, 0.01f, 0.5f, 0.01f, 0xD84A6A).Add(Box(0.78f, 0.01f, 0.05f, 0.01f, 0xD84A6A)).Move(0, 0.13f, 0);
        // Stretched before it is moved, or its distance from the knot would grow too.
        var bow = Ring(0.12f, 0.04f, 0xE8607C).Stretch(1.3f, 1, 0.7f).Move(0.17f, 0.18f, 0).MirrorX().Add(Ball(0.07f, 0xD84A6A).Move(0, 0.18f, 0));
        return Letter(-0.06f, -9, 0xF0DCB4).Add(Letter(0.01f, 6, Cream)).Add(Letter(0.08f, 0, 0xFFF8E8)).Add(ribbon).Add(bow);
    }

    static Clay Candlestick()
    {
        // Gilded before the candle is added, which keeps its own colours.
        var dish = Lathe(0.03f, 0, new(0, -0.3f), new(0.6f, -0.3f), new(0.74f, -0.14f), new(0.68f, -0.12f), new(0.56f, -0.22f), new(0, -0.22f))
            .Add(Ring(0.14f, 0.045f, 0).Move(0.8f, -0.18f, 0)) // handle
            .Gold();
        var wax = Cylinder(0.2f, 0.34f, 0.06f, Cream).Add(Ball(0.07f, Cream).Move(0.17f, 0.12f, 0.08f)).Move(0, 0.08f, 0);
        // The flame's lower end, 0.6 - 0.18, meets the top of the wax at 0.42. The last move makes
        // up for the handle on the right, so that the whole is roughly centred.
        return dish.Add(wax).Add(Ellipsoid(0.08f, 0.18f, 0.08f, 0xFFC83C).Paint(0xFFF6C8, static p => p.Y < -0.04f).Move(0, 0.6f, 0)).Move(-0.1f, 0, 0);
    }

    static Clay WateringCan()
    {
        var can = Cylinder(0.42f, 0.34f, 0.06f, 0x48B8A8)
            .Cut(Cylinder(0.35f, 0.3f, 0.03f, 0x2C7C88).Move(0, 0.12f, 0))
            .Add(Cylinder(0.34f, 0.02f, 0.01f, 0x9CE0FF).Move(0, 0.16f, 0)); // water
        // The spout rises at 45 degrees, and its head is tipped by 46 to face along it.
        var spout = Rod(new(0.36f, -0.14f, 0), new(0.8f, 0.3f, 0), 0.09f, 0.07f, 0x48B8A8)
            .Add(Cylinder(0.16f, 0.04f, 0.02f, 0xFFD45C).Turn(0, 0, -46).Move(0.83f, 0.33f, 0));
        var handle = Tube(0xFFD45C, 0.05f,
            new(0.32f, 0.3f, 0), new(0.2f, 0.5f, 0), new(-0.06f, 0.62f, 0), new(-0.36f, 0.62f, 0),
            new(-0.6f, 0.48f, 0), new(-0.68f, 0.26f, 0), new(-0.6f, 0.02f, 0), new(-0.4f, -0.14f, 0));
        return can.Add(spout).Add(handle);
    }

    static Clay CoilOfRope()
    {
        // With a whole number of strands, 26, the pattern closes around the loop. The radius makes
        // the strands slant.
        static Clay Loop(float radius, float y) => Ring(radius, 0.09f, Rope)
            .Paint(0xB88C54, static p => MathF.Sin(Angle(p) * 26 + Radius(p) * 20) > 0.5f).Move(0, y, 0);
        // The loose end starts 0.69 from the axis, nearly on the lowest outer loop, so it seems to
        // continue that loop.
        return Loop(0.7f, -0.14f).Add(Loop(0.54f, -0.14f)).Add(Loop(0.66f, 0.02f)).Add(Loop(0.6f, 0.16f))
            .Add(Tube(Rope, 0.08f, new(0.5f, -0.16f, 0.48f), new(0.62f, -0.18f, 0.6f), new(0.76f, -0.18f, 0.58f), new(0.84f, -0.18f, 0.4f)));
    }
}
