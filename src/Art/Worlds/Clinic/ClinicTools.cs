/*
 * Builds the clay models of the clinic's tools, and of loose things such as drops and foam, from
 * simple shapes. Recipes maps each name to a method without parameters, so a model is made only
 * when its entry is called. A tool's method joins its parts along the vertical axis and passes the
 * result to InHand, which tilts it about the origin; Towel, BubbleCloud, Foam and Drops skip that
 * step. Order matters inside a chain: a paint, metal or shading call covers what has been joined
 * so far, and parts added later keep their own colours. No state is kept between calls.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>The tools of the clinic mini-game. Their tips point to the upper left.</summary>
static class ClinicTools
{
    const uint Mint = 0x35C4B0, White = 0xFFFFFF;

    /// <summary>
    /// Each read creates a new dictionary, so changes to one don't reach the next reader. A name
    /// that is entered twice raises no error: the later recipe replaces the earlier one.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["tweezers"] = Tweezers,
        ["toothbrush"] = Toothbrush,
        ["littlespoon"] = LittleSpoon,
        ["showerhead"] = ShowerHead,
        ["hairdryer"] = Hairdryer,
        ["towel"] = Towel,
        ["cottonswab"] = CottonSwab,
        ["plunger"] = Plunger,
        ["magnetrod"] = MagnetRod,
        ["crookstaff"] = CrookStaff,
        ["spraybottle"] = SprayBottle,
        ["comb"] = Comb,
        ["littlesaw"] = LittleSaw,
        ["powderpuff"] = PowderPuff,
        ["taperoller"] = TapeRoller,
        ["lipstick"] = Lipstick,
        ["bubblecloud"] = BubbleCloud,
        ["foam"] = Foam,
        ["drops"] = Drops,
    };

    /// <summary>Tools are built upright, with their tip at the top. This tilts them as if they were held in a hand.</summary>
    static Clay InHand(Clay tool) => tool.Turn(0, 0, 42);

    /// <summary>
    /// One arm is built on the right and mirrored. At the tip its middle is at x = 0.05 and its
    /// radius is 0.05, so the two arms just touch. Steel comes after the mirroring, to cover both
    /// arms, but before the pink parts.
    /// </summary>
    static Clay Tweezers() =>
        InHand(Rod(new(0.2f, -0.1f, 0), new(0.05f, 0.92f, 0), 0.085f, 0.05f, 0)
            .Add(Rod(new(0.16f, -0.72f, 0), new(0.2f, -0.1f, 0), 0.1f, 0.1f, 0)).MirrorX().Steel()
            // The pink end, and grips for the fingers
            .Add(Ball(0.2f, 0xFF6F91).Move(0, -0.78f, 0))
            .Add(Ellipsoid(0.12f, 0.2f, 0.13f, 0xFF6F91).Turn(0, 0, 4).Move(0.2f, -0.2f, 0.02f).MirrorX()));

    /// <summary>
    /// The white bands are painted before the head is added, so they test only handle and neck;
    /// they cover y from -0.55 to -0.45 and from -0.39 to -0.29. The bristles are striped before
    /// they are moved, so the sine counts from their own middle.
    /// </summary>
    static Clay Toothbrush() =>
        InHand(Rod(new(0, -0.84f, 0), new(0, 0.1f, 0), 0.13f, 0.1f, Mint)
            .Add(Rod(new(0, 0.1f, 0), new(0, 0.4f, 0), 0.07f, 0.07f, White))
            .Paint(White, p => MathF.Abs(p.Y + 0.5f) < 0.05f || MathF.Abs(p.Y + 0.34f) < 0.05f)
            .Add(Box(0.15f, 0.3f, 0.08f, 0.07f, Mint).Move(0, 0.62f, 0))
            .Add(Box(0.19f, 0.27f, 0.12f, 0.03f, White).Paint(0x7FD4FF, p => MathF.Sin(p.Y * 34) > 0.2f).Move(-0.08f, 0.62f, 0.12f))); // bristles

    /// <summary>
    /// The hollow's ellipsoid is moved forward by its own half depth, 0.1, so it cuts no deeper
    /// than the middle of the bowl and leaves the back whole.
    /// </summary>
    static Clay LittleSpoon() =>
        InHand(Rod(new(0, -0.86f, 0), new(0, 0.4f, 0), 0.1f, 0.055f, 0xFFC24A)
            .Add(Ellipsoid(0.2f, 0.27f, 0.12f, 0xFFD76A).Cut(Ellipsoid(0.14f, 0.2f, 0.1f, 0xE09A1E).Move(0, 0, 0.1f), 0.03f).Move(0, 0.64f, 0))
            .Add(Ball(0.15f, 0xFF6F91).Move(0, -0.82f, 0)));

    /// <summary>
    /// The cone is turned over so that its wide end meets the mint disc at the top.
    /// </summary>
    static Clay ShowerHead() =>
        InHand(Rod(new(0, -0.86f, 0), new(0, 0.3f, 0), 0.12f, 0.1f, 0).Steel()
            .Add(Cone(0.3f, 0.14f, 0.14f, 0.05f, 0).Turn(180, 0, 0).Steel().Move(0, 0.42f, 0))
            .Add(Cylinder(0.32f, 0.06f, 0.04f, Mint).Move(0, 0.6f, 0)));

    /// <summary>
    /// The ball at the origin has the barrel's radius, 0.26, and so rounds its lower end. The
    /// switch lies at z = 0.26, on the barrel's surface, so half of it sticks out.
    /// </summary>
    static Clay Hairdryer() =>
        InHand(Cylinder(0.26f, 0.34f, 0.1f, 0xFF6F91).Move(0, 0.3f, 0)
            .Add(Cone(0.24f, 0.17f, 0.13f, 0.03f, 0x4A3A6A).Move(0, 0.74f, 0))
            .Add(Ball(0.26f, 0xFF6F91).Move(0, 0, 0))
            .Add(Rod(new(0, 0.04f, 0), new(0.34f, -0.7f, 0), 0.15f, 0.13f, 0xFFD1DC))
            .Add(Ball(0.07f, White).Move(0.02f, 0.3f, 0.26f))); // switch

    /// <summary>A towel that is held by its middle, so it hangs in folds.</summary>
    static Clay Towel()
    {
        const uint pink = 0xFF8FB0;
        // The folds start close together, 0.05 apart, and end 0.36 apart. Odd ones hang 0.08 lower
        // and end 0.1 nearer to the viewer, which makes the waves. The stripes are painted before
        // the towel is turned, so they tilt with the cloth.
        var folds = Repeat(5, static i => Rod(
                new(-0.3f + 0.05f * i, 0.3f, 0.04f * (i % 2)), new(-0.78f + 0.36f * i, -0.42f - 0.08f * (i % 2), 0.1f * (i % 2)), 0.13f, 0.2f, pink))
            .Paint(White, static p => MathF.Abs(p.Y + 0.24f) < 0.05f || MathF.Abs(p.Y + 0.4f) < 0.03f);
        // The ball hides where the folds meet. Turning by -30 degrees brings it from x = -0.2 to
        // about 0, near the middle of the picture.
        return folds.Blend(Ball(0.24f, pink).Move(-0.2f, 0.36f, 0.05f), 0.1f).Turn(0, 0, -30).Move(0.06f, 0.1f, 0);
    }

    /// <summary>
    /// Both tufts reach beyond the ends of the rod and hide them; the lower one is smaller.
    /// </summary>
    static Clay CottonSwab() =>
        InHand(Rod(new(0, -0.84f, 0), new(0, 0.5f, 0), 0.06f, 0.06f, 0x7FD4FF)
            .Add(Fluff(0.19f, White).Move(0, 0.64f, 0)).Add(Fluff(0.15f, White).Move(0, -0.8f, 0)));

    /// <summary>Cotton wool.</summary>
    internal static Clay Fluff(float size, uint rgb) =>
        SphereDirections(14).Select(direction => direction * size * new Vector3(0.62f, 0.8f, 0.62f))
            .Select(position => Ball(size * 0.5f, rgb).Move(position.X, position.Y, position.Z))
            .Aggregate(Ball(size * 0.7f, rgb), (a, b) => a.Blend(b, size * 0.12f));

    /// <summary>
    /// The ring forms the rim of the cup, whose wide end is turned up.
    /// </summary>
    static Clay Plunger() =>
        InHand(Rod(new(0, -0.88f, 0), new(0, 0.36f, 0), 0.08f, 0.08f, 0xE8B070)
            .Add(Cone(0.34f, 0.12f, 0.2f, 0.06f, 0xF2404E).Turn(180, 0, 0).Move(0, 0.52f, 0))
            .Add(Ring(0.3f, 0.07f, 0xFF6A70).Move(0, 0.7f, 0))
            .Add(Ball(0.12f, 0xFFC24A).Move(0, -0.86f, 0)));

    /// <summary>
    /// The arc from 180 to 360 degrees is the lower half of a circle, so the magnet opens towards
    /// the tip. Arc, legs and poles are placed around the circle's middle and then moved up
    /// together, which keeps them aligned.
    /// </summary>
    static Clay MagnetRod() =>
        InHand(Rod(new(0, -0.88f, 0), new(0, 0.06f, 0), 0.1f, 0.08f, 0xFFC24A)
            .Add(Arc(0.26f, 0.12f, 180, 360, 0xF2404E)
                .Add(Rod(new(0.26f, 0, 0), new(0.26f, 0.14f, 0), 0.12f, 0.12f, 0xF2404E).MirrorX())
                .Add(Cylinder(0.125f, 0.1f, 0.02f, 0).Steel().Move(0.26f, 0.3f, 0).MirrorX()) // poles
                .Move(0, 0.42f, 0)));

    static Clay CrookStaff() =>
        InHand(Rod(new(0, -0.88f, 0), new(0, 0.42f, 0), 0.09f, 0.07f, 0xC88A4A)
            .Add(Arc(0.2f, 0.07f, -20, 180, 0xC88A4A).Move(-0.2f, 0.44f, 0).Turn(0, 180, 0).Move(-0.2f, 0, 0))
            .Add(Cylinder(0.11f, 0.12f, 0.04f, Mint).Move(0, -0.56f, 0)));

    /// <summary>
    /// The nozzle rises to the left at 45 degrees; with the tilt of InHand it sprays almost
    /// straight to the left. Only the body gets the shading, because the other parts are added
    /// after it.
    /// </summary>
    static Clay SprayBottle() =>
        InHand(Ellipsoid(0.36f, 0.42f, 0.3f, 0xC58BFF).ShadeByDirection(0x8A4AE0, 0xC58BFF, 0xF4E4FF).Move(0.06f, -0.34f, 0)
            .Add(Cylinder(0.12f, 0.14f, 0.04f, 0).Gold().Move(0.06f, 0.14f, 0))
            .Add(Box(0.24f, 0.1f, 0.12f, 0.06f, White).Move(0, 0.34f, 0))
            .Add(Rod(new(-0.2f, 0.36f, 0), new(-0.3f, 0.46f, 0), 0.07f, 0.05f, 0xFF6F91)) // nozzle
            .Add(Rod(new(0.24f, 0.3f, 0), new(0.34f, 0.1f, 0), 0.06f, 0.05f, 0xFF6F91)) // trigger
            .Add(Star(0xFFE14D).Scale(0.14f).Move(0.06f, -0.32f, 0.3f)));

    /// <summary>
    /// The teeth begin inside the bar, so no gap shows. The last of the nine is at y = 0.6 - 0.13 *
    /// 8 = -0.44, which leaves the bar's lower end free as a handle. The final move centres bar and
    /// teeth together.
    /// </summary>
    static Clay Comb() =>
        InHand(Box(0.1f, 0.7f, 0.07f, 0.05f, 0xFF8FC0)
            .Add(Repeat(9, static i => Rod(new(-0.06f, 0.6f - 0.13f * i, 0), new(-0.36f, 0.6f - 0.13f * i, 0), 0.04f, 0.025f, 0xFFB4D8)))
            .Move(0.16f, 0.1f, 0));

    /// <summary>
    /// Squares turned by 45 degrees are about 0.127 high but only 0.1 apart, so neighbouring
    /// notches meet and leave pointed teeth. The hole's ellipsoid is deeper than the handle, so it
    /// goes right through.
    /// </summary>
    static Clay LittleSaw() =>
        InHand(Box(0.12f, 0.46f, 0.03f, 0.02f, 0).Steel()
            .Cut(Repeat(9, static i => Box(0.045f, 0.045f, 0.1f, 0.005f, 0x9AAAD0).Turn(0, 0, 45).Move(-0.13f, 0.42f - 0.1f * i, 0)), 0.01f) // teeth
            .Move(0, 0.3f, 0)
            .Add(Box(0.19f, 0.28f, 0.1f, 0.09f, 0xFF8A3C).Cut(Ellipsoid(0.08f, 0.14f, 0.2f, 0xC85A1E), 0.02f).Move(0.04f, -0.42f, 0))); // handle

    /// <summary>
    /// Gold covers only the collar, as it is called before that is joined to the puff and the
    /// handle.
    /// </summary>
    static Clay PowderPuff() =>
        InHand(Fluff(0.36f, 0xFFD9E8).Move(0, 0.4f, 0)
            .Add(Cone(0.1f, 0.2f, 0.1f, 0.04f, 0).Gold().Move(0, 0.02f, 0))
            .Add(Rod(new(0, -0.04f, 0), new(0, -0.76f, 0), 0.09f, 0.12f, 0xFF6F91)));

    /// <summary>
    /// The roller is painted after it is turned on its side, so that X runs along its length: the
    /// stripes lie at -0.2, 0 and 0.2, each 0.06 wide.
    /// </summary>
    static Clay TapeRoller() =>
        InHand(Cylinder(0.24f, 0.3f, 0.04f, White).Turn(0, 0, 90).Paint(0xBFE9FF, static p => GridDistance(p.X, 0.2f) < 0.03f).Move(0, 0.52f, 0)
            .Add(Arc(0.3f, 0.045f, 180, 270, 0x8CA4C8).Move(0.36f, 0.52f, 0).Turn(0, 180, 0))
            .Add(Rod(new(0, 0.16f, 0), new(0, -0.1f, 0), 0.05f, 0.05f, 0x8CA4C8))
            .Add(Rod(new(0, -0.14f, 0), new(0, -0.8f, 0), 0.1f, 0.12f, Mint)));

    /// <summary>
    /// The short second rod leans to the left and narrows, which gives the stick its slanted tip.
    /// </summary>
    static Clay Lipstick() =>
        InHand(Cylinder(0.19f, 0.34f, 0.04f, 0x4A3A8A).Move(0, -0.46f, 0)
            .Add(Cylinder(0.165f, 0.16f, 0.03f, 0).Gold().Move(0, 0, 0))
            .Add(Rod(new(0, 0.1f, 0), new(0, 0.46f, 0), 0.13f, 0.13f, 0xF2385A)
                .Add(Rod(new(0, 0.5f, 0), new(-0.05f, 0.62f, 0), 0.1f, 0.05f, 0xF2385A))));

    /// <summary>A cloud of scented bubbles.</summary>
    static Clay BubbleCloud() =>
        // Steps of 2.4 radians, the golden angle, spread the bubbles evenly over a disc.
        Repeat(9, static i => Ball(0.14f + 0.05f * (i * 3 % 4), i % 2 == 0 ? 0xFFD0EAu : 0xCFEBFFu)
                .Move(0.62f * MathF.Cos(i * 2.4f) * MathF.Sqrt(i / 9f), 0.62f * MathF.Sin(i * 2.4f) * MathF.Sqrt(i / 9f), 0))
            .ShadeByDirection(0xB09CF0, 0xF4D4FF, 0xFFFFFF);

    static Clay Foam()
    {
        (float X, float Y, float Radius)[] balls =
        [
            (0, 0, 0.42f), (-0.42f, -0.08f, 0.32f), (0.42f, -0.04f, 0.34f), (-0.2f, 0.32f, 0.28f), (0.24f, 0.36f, 0.24f),
            (-0.7f, -0.2f, 0.18f), (0.72f, -0.2f, 0.2f), (0, -0.34f, 0.3f), (0.04f, 0.6f, 0.14f),
        ];
        // Each ball comes forward by 0.3 of its radius, so bigger ones bulge out further: a radius
        // of 0.42 reaches z = 0.546, one of 0.14 only 0.182. Aggregate has no start value here, so
        // the list mustn't be empty.
        return balls.Select(ball => Ball(ball.Radius, 0xF4FCFF).Move(ball.X, ball.Y, ball.Radius * 0.3f)).Aggregate((a, b) => a.Blend(b, 0.03f));
    }

    static Clay Drops()
    {
        (float X, float Y, float Radius)[] drops =
            [(-0.4f, 0.3f, 0.24f), (0.3f, 0.42f, 0.18f), (0.1f, -0.16f, 0.3f), (-0.46f, -0.42f, 0.16f), (0.56f, -0.36f, 0.2f)];
        // The shading is applied once to the combined drops, which are built with colour 0. A
        // drop's point scales with its radius: for 0.3 the rod ends 0.51 above the middle.
        return Combine(drops.Select(static drop => Drop(drop.Radius).Move(drop.X, drop.Y, 0))).ShadeByDirection(0x2E9CE0, 0x8AD8FF, 0xF4FDFF);

        static Clay Drop(float radius) =>
            Ball(radius, 0).Blend(Rod(new(0, 0, 0), new(0, radius * 1.7f, 0), radius * 0.7f, 0.02f, 0), 0.05f);
    }
}
