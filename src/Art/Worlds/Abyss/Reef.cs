/*
 * Builds sea creatures, plants, rocks and a ship by joining, cutting and painting simple shapes
 * around the origin. Corals, sponges, kelp and anemones have their foot about 0.9 to 1 below it,
 * and Seabed puts the origin only 0.82 of the size above the ground, so a shorter foot would
 * float. Light travels inside the paint: PaintGlowing lifts a colour out of the normal range, and
 * Seabed's shading asks GlowOf for it before it applies sun and shadow.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>The corals, plants and rocks of a <see cref="Seabed"/>, and its wreck.</summary>
static class Reef
{
    /// <summary>
    /// Paint that shines by itself in a <see cref="Seabed"/>. Elsewhere it is white. It is recognised by its brightness, which no other
    /// paint has.
    /// </summary>
    static Clay PaintGlowing(this Clay clay, uint rgb)
    {
        // Even a channel of 0 becomes 2, so testing red against 1.5 is enough to recognise the
        // paint, and subtracting 2 restores the colour.
        var light = Colour(rgb) + new Vector3(2);
        return clay.Paint((_, _) => light);
    }

    /// <summary>Returns the colour in which a paint shines. Null if it doesn't.</summary>
    public static Vector3? GlowOf(Vector3 paint) => paint.X > 1.5f ? paint - new Vector3(2) : null;

    /// <summary>
    /// A spot needs both sines high or both low: 0.8 times 0.8 is 0.64 and paints, while 0.8 times
    /// -0.8 doesn't. So the spots lie like the dark squares of a chessboard.
    /// </summary>
    public static Clay Starfish(uint rgb) =>
        Star(rgb).Paint(0xFFD08A, static p => MathF.Sin(p.X * 22) * MathF.Sin(p.Y * 22) > 0.62f).Stretch(0.9f, 0.9f, 0.5f);

    /// <summary>
    /// The stripes follow the angle around a point near the hinge, 0.9 below the middle, so they
    /// fan out from there, one every 16 degrees or so.
    /// </summary>
    public static Clay Scallop(uint rgb) => Ellipsoid(0.86f, 0.8f, 0.34f, rgb)
        .Paint(0xFFE0EA, static p => MathF.Sin(MathF.Atan2(p.X, p.Y + 0.9f) * 22) > 0.3f)
        // Flat at the back, with a hinge at the bottom
        .Cut(Box(2, 2, 1, 0, 0xFFF0F4).Move(0, 0, -1)).Add(Box(0.3f, 0.12f, 0.16f, 0.06f, rgb).Move(0, -0.76f, 0.04f));

    /// <summary>A coral like antlers, paler at the tips.</summary>
    public static Clay StaghornCoral(uint rgb, uint tips, int variant = 0)
    {
        // Grow must fill the list before Aggregate, which has no start value and would throw on an
        // empty list.
        var arms = new List<Clay>();
        Grow(from: new(0, -0.95f, 0), direction: new(0, 1, 0), length: 0.62f, radius: 0.17f, depth: 0);
        var light = Colour(tips);
        // The tip colour starts at a height of about 0.06 and is mixed in evenly from there: at
        // 0.6 it makes up 49 percent.
        return arms.Aggregate(static (a, b) => a.Blend(b, 0.05f))
            .Paint((p, old) => Vector3.Lerp(old, light, Math.Clamp(p.Y * 0.9f - 0.05f, 0, 1)));

        // Each arm starts where its parent ends, and at 0.76 of the parent's radius, close to the
        // 0.78 to which the parent tapers, so the joints show hardly any step.
        void Grow(Vector3 from, Vector3 direction, float length, float radius, int depth)
        {
            var to = from + direction * length;
            arms.Add(Rod(from, to, radius, radius * 0.78f, rgb));
            // The arm is added before this test, so depth 3 forms the tips. That makes 1 + 4 + 8 +
            // 16 = 29 arms; one more level would add 32.
            if (depth == 3) return;
            int forks = depth == 0 ? 4 : 2;
            for (int i = 0; i < forks; i++)
            {
                // Forks share the full circle evenly. The depth turns each level against the one
                // below, and the variant turns the whole pattern, which gives another shape from
                // the same rules.
                float turn = i * MathF.Tau / forks + depth * 1.1f + variant * 0.7f;
                float lean = 0.62f + 0.1f * ((i + variant) % 2);
                var sideways = new Vector3(MathF.Cos(turn), 0.1f, MathF.Sin(turn));
                // Without Normalize the leaning direction would be longer than 1 and stretch the
                // arm beyond its length.
                Grow(to, Vector3.Normalize(direction + sideways * lean), length * 0.72f, radius * 0.76f, depth + 1);
            }
        }
    }

    /// <summary>A flat coral, which stands across the current like a fan.</summary>
    public static Clay FanCoral(uint rgb, uint tips) => StaghornCoral(rgb, tips, variant: 1).Stretch(1, 1, 0.34f);

    public static Clay Sponges(uint rgb, uint inside)
    {
        // The final move puts the foot at -0.95 whatever the height. The cutter reaches from 0.1
        // of the half height below the middle to 1.1 above it, so it opens the top but leaves the
        // lower part solid.
        Clay Pipe(float halfHeight, float radius) => Cone(radius * 0.62f, radius, halfHeight, 0.05f, rgb)
            .Cut(Cone(radius * 0.4f, radius * 0.74f, halfHeight * 0.6f, 0.02f, inside).Move(0, halfHeight * 0.5f, 0), 0.04f)
            .Move(0, halfHeight - 0.95f, 0);
        // Pipes turn around the model's origin, not their foot, which swings about 0.26 sideways
        // at 16 degrees. The moves afterwards make up for that.
        return Pipe(0.9f, 0.3f)
            .Add(Pipe(0.62f, 0.27f).Turn(0, 0, -16).Move(0.34f, -0.06f, 0.12f))
            .Add(Pipe(0.7f, 0.25f).Turn(0, 0, 15).Move(-0.36f, -0.06f, 0.06f))
            .Add(Pipe(0.4f, 0.23f).Turn(20, 0, -4).Move(0.04f, 0, 0.4f))
            .Add(Pipe(0.5f, 0.2f).Turn(-16, 0, 10).Move(-0.1f, 0, -0.36f)).Scale(0.96f);
    }

    public static Clay BrainCoral(uint rgb, uint groove)
    {
        // Winding ridges and grooves
        static float Wave(Vector3 p) => MathF.Sin(p.X * 13 + 2.4f * MathF.Sin(p.Y * 6 + p.Z * 4)) * MathF.Cos(p.Z * 6 + 1.6f * MathF.Sin(p.X * 5));
        var dark = Colour(groove);
        // Paint and shape use the same Wave, so the dark colour stays in the grooves: it is full
        // at -0.5 and gone from 0.125 on. The formula isn't a true distance, as it changes 1.25
        // times as fast along y, hence a scale below 1.
        return Solid(rgb, static p => new Vector3(p.X, p.Y * 1.25f, p.Z).Length() - 0.88f - 0.03f * Wave(p), distanceScale: 0.66f)
            .Paint((p, old) => Vector3.Lerp(dark, old, Math.Clamp(Wave(p) * 1.6f + 0.8f, 0, 1)));
    }

    /// <param name="glows">Whether its tips glow, like those of many animals in the deep sea.</param>
    public static Clay Anemone(uint rgb, uint tips, bool glows = false)
    {
        // Only the ball gets the glowing paint, before it is joined to an arm, so the arms are lit
        // normally.
        var tip = glows ? Ball(0.12f, tips).PaintGlowing(tips) : Ball(0.12f, tips);
        var inner = Rod(new(0.2f, 0, 0), new(0.46f, 0.5f, 0), 0.1f, 0.08f, rgb).Add(tip.Move(0.47f, 0.54f, 0));
        var outer = Rod(new(0.3f, -0.1f, 0), new(0.74f, 0.24f, 0), 0.1f, 0.08f, rgb).Add(tip.Move(0.76f, 0.26f, 0));
        // Eleven outer and eight inner arms, the inner ones turned by 15 degrees, keep the two
        // rings from lining up.
        return Cone(0.5f, 0.4f, 0.4f, 0.1f, rgb).Move(0, -0.5f, 0).Add(outer.RepeatAround(11)).Add(inner.Turn(0, 15, 0).RepeatAround(8))
            .Add(Rod(new(0, 0, 0), new(0, 0.6f, 0), 0.1f, 0.08f, rgb)).Add(tip.Move(0, 0.64f, 0));
    }

    /// <summary>A long plant that bends to one side and, further up, to the other.</summary>
    public static Clay Kelp(uint rgb, float sway)
    {
        // The sine runs to 14 * 0.42 = 5.9, nearly a full wave, so the bend changes sides about
        // halfway up. A negative sway mirrors the plant.
        var stalk = Enumerable.Range(0, 15).Select(i => new Vector3(sway * MathF.Sin(i * 0.42f) * 0.16f, -0.98f + i * 0.138f, 0)).ToArray();
        // Leaves sit at points 1 to 12 of the stalk and follow its bend, alternating sides and
        // shrinking from 0.164 to 0.098. The foot and the tip stay bare.
        return Enumerable.Range(1, 12).Select(i => Ellipsoid(0.17f - i * 0.006f, 0.055f, 0.03f, rgb).Turn(0, i * 24, i % 2 == 0 ? 38 : 142)
            .Move(stalk[i].X + (i % 2 == 0 ? 0.14f : -0.14f), stalk[i].Y + 0.09f, 0))
            .Aggregate(Tube(rgb, 0.026f, stalk), static (a, b) => a.Add(b));
    }

    public static Clay Rock(uint rgb, int variant)
    {
        // At a height of 1, half of the 1.25 times brighter colour is mixed in, which gives 1.125
        // times the base. That must stay below 1.5, or GlowOf would take the rock for a lamp.
        var light = Colour(rgb);
        return Solid(rgb, p =>
        {
            // The sum lies within 1.4 either way, so the radius stays between about 0.69 and 0.99.
            // The variant only shifts the waves.
            float bumps = MathF.Sin(p.X * 3.1f + variant) * MathF.Sin(p.Y * 3.7f + variant * 2) * MathF.Sin(p.Z * 3.3f + variant * 3)
                + 0.4f * MathF.Sin(p.X * 7 + variant) * MathF.Sin(p.Y * 8) * MathF.Sin(p.Z * 7.4f);
            return p.Length() - 0.84f + 0.11f * bumps;
        }, distanceScale: 0.62f).Paint((p, old) => Vector3.Lerp(old, light * 1.25f, Math.Clamp(p.Y, 0, 1) * 0.5f));
    }

    /// <summary>A ship that sank long ago, with a hole in its side, a torn sail, and light in the captain's window.</summary>
    public static Clay Wreck()
    {
        const uint wood = 0xA8683C, dark = 0x5A3424, trim = 0xE0A844, sail = 0xF0E2C0, lamp = 0xFFD068;
        // The order matters: the box takes off the top, the smaller ellipsoid hollows out a thin
        // shell, and only then do the balls break through its side.
        var hull = Ellipsoid(0.92f, 0.5f, 0.32f, wood)
            .Paint(dark, IsSeam)
            .Cut(Box(2, 0.5f, 1, 0, dark).Turn(0, 0, 5).Move(0, 0.56f, 0))
            .Cut(Ellipsoid(0.85f, 0.44f, 0.26f, dark), 0.02f)
            .Cut(Ball(0.2f, dark).Stretch(1.2f, 0.8f, 1).Move(-0.16f, -0.2f, 0.3f)).Cut(Ball(0.1f, dark).Move(0.1f, -0.28f, 0.26f));
        var ribs = Enumerable.Range(0, 4).Select(static i => Arc(0.36f, 0.025f, 200, 340, dark).Turn(0, 90, 0).Move(-0.34f + i * 0.13f, 0.06f, 0));
        var window = Box(0.06f, 0.07f, 0.02f, 0.02f, lamp).PaintGlowing(lamp);
        var cabin = Box(0.2f, 0.17f, 0.24f, 0.03f, wood).Paint(dark, IsSeam)
            .Add(Box(0.23f, 0.03f, 0.27f, 0.02f, trim).Move(0, 0.18f, 0))
            .Add(window.Move(0.09f, 0.02f, 0.24f)).Add(window.Move(-0.08f, 0.02f, 0.24f));
        var porthole = Ring(0.055f, 0.018f, trim).Turn(90, 0, 0).Add(Ball(0.045f, lamp).PaintGlowing(lamp));
        var tornSail = Plate(0.014f, 0.012f, sail,
            new(-0.3f, 0.6f), new(0.28f, 0.68f), new(0.22f, 0.4f), new(0.12f, 0.46f),
            new(0.05f, 0.24f), new(-0.06f, 0.4f), new(-0.16f, 0.28f), new(-0.22f, 0.42f));
        // The ribs join after the hull has been cut, otherwise the hole that reveals them would
        // cut them too.
        return ribs.Aggregate(hull, static (ship, rib) => ship.Add(rib)).Add(cabin.Move(0.6f, 0.2f, 0))
            // The rail
            .Add(Tube(trim, 0.03f, new(-0.9f, 0.06f, 0.06f), new(-0.6f, 0.02f, 0.25f), new(0, 0.05f, 0.33f), new(0.4f, 0.09f, 0.31f)))
            .Add(porthole.Move(0.26f, -0.08f, 0.31f)).Add(porthole.Move(0.43f, -0.08f, 0.285f)).Add(porthole.Move(0.6f, -0.08f, 0.26f))
            // Bowsprit, masts and the crow's nest
            .Add(Rod(new(-0.86f, 0.02f, 0), new(-1, 0.22f, 0), 0.04f, 0.025f, wood))
            .Add(Rod(new(-0.46f, -0.1f, 0), new(-0.56f, 0.5f, 0), 0.042f, 0.03f, wood))
            .Add(Rod(new(0.05f, -0.2f, 0), new(0, 0.92f, 0), 0.05f, 0.035f, wood))
            .Add(Cylinder(0.1f, 0.05f, 0.02f, wood).Move(0, 0.8f, 0))
            .Add(Rod(new(-0.34f, 0.6f, 0.04f), new(0.32f, 0.7f, 0.04f), 0.028f, 0.028f, wood)).Add(tornSail.Move(0, 0, 0.07f));

        // The dark lines between two planks
        static bool IsSeam(Vector3 p) => MathF.Abs(p.Y * 13 % 1) < 0.12f;
    }
}
