/*
 * Builds the clay models of the clinic's tools and finds from simple shapes, with a function for
 * each that Recipes lists under a name. Reading Recipes creates only the dictionary; a model is
 * built when its function is called. Tools are modelled along the y axis and then pass through
 * InHand, which leans them to the left. The order of calls matters: Paint, Polish, Steel and Gold
 * work on the clay made so far, and parts added afterwards keep their own colours.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>What the toy clinic works with and what it finds. Tools point to the upper left: there is their tip.</summary>
static class Clinic
{
    const uint Mint = 0x35C4B0, White = 0xFFFFFF, Honey = 0xFFB01E;

    /// <summary>
    /// Each read returns a new dictionary. The honey is moved before it is scaled, so the offset
    /// doubles as well: the point (0, -0.06, 0.13) of the upper honey ends up at the centre.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["tweezers"] = Tweezers,
        ["toothbrush"] = Toothbrush,
        ["littlespoon"] = LittleSpoon,
        ["showerhead"] = ShowerHead,
        ["hairdryer"] = Hairdryer,
        ["towel"] = Towel,
        ["honeyabove"] = () => CloseUps.Honey(upper: true).Move(0, 0.06f, -0.13f).Scale(2),
        ["honeybelow"] = () => CloseUps.Honey(upper: false).Move(0, 0.56f, -0.13f).Scale(2),
        ["beehome"] = BeeHome,
        ["plaster"] = Plaster,
        ["bubblegum"] = BubbleGum,
        ["paintsplash"] = PaintSplash,
        ["burr"] = Burr,
        ["suitcase"] = Suitcase,
        ["foam"] = Foam,
        ["drops"] = Drops,
    };

    /// <summary>Made upright, with the tip above, and then laid into the hand.</summary>
    static Clay InHand(Clay tool) => tool.Turn(0, 0, 42);

    /// <summary>
    /// One arm is built on the right and mirrored. Its tip is 0.05 from the middle and 0.05 thick,
    /// so the two tips just touch. The pink parts come after Steel, or they would turn to metal
    /// too.
    /// </summary>
    static Clay Tweezers() =>
        InHand(Rod(new(0.2f, -0.1f, 0), new(0.05f, 0.92f, 0), 0.085f, 0.05f, 0).Add(Rod(new(0.16f, -0.72f, 0), new(0.2f, -0.1f, 0), 0.1f, 0.1f, 0)).MirrorX().Steel()
            .Add(Ball(0.2f, 0xFF6F91).Move(0, -0.78f, 0)).Add(Egg(0.12f, 0.2f, 0.13f, 0xFF6F91).Turn(0, 0, 4).Move(0.2f, -0.2f, 0.02f).MirrorX()));

    /// <summary>
    /// The two white bands are painted before the head is added. The bristles are painted before
    /// they move, so their stripes, 2π / 34 = 0.18 apart, are counted from the middle of the
    /// bristles.
    /// </summary>
    static Clay Toothbrush() =>
        InHand(Rod(new(0, -0.84f, 0), new(0, 0.1f, 0), 0.13f, 0.1f, Mint).Add(Rod(new(0, 0.1f, 0), new(0, 0.4f, 0), 0.07f, 0.07f, White)).Paint(White, p => MathF.Abs(p.Y + 0.5f) < 0.05f || MathF.Abs(p.Y + 0.34f) < 0.05f)
            .Add(Box(0.15f, 0.3f, 0.08f, 0.07f, Mint).Move(0, 0.62f, 0))
            .Add(Box(0.19f, 0.27f, 0.12f, 0.03f, White).Paint(0x7FD4FF, p => MathF.Sin(p.Y * 34) > 0.2f).Move(-0.08f, 0.62f, 0.12f)));

    /// <summary>
    /// The hollow's egg is 0.1 deep and sits 0.1 forward, so it reaches back to z = 0 and leaves
    /// the rear half of the bowl whole.
    /// </summary>
    static Clay LittleSpoon() =>
        InHand(Rod(new(0, -0.86f, 0), new(0, 0.4f, 0), 0.1f, 0.055f, 0xFFC24A).Add(Egg(0.2f, 0.27f, 0.12f, 0xFFD76A).Cut(Egg(0.14f, 0.2f, 0.1f, 0xE09A1E).Move(0, 0, 0.1f), 0.03f).Move(0, 0.64f, 0))
            .Add(Ball(0.15f, 0xFF6F91).Move(0, -0.82f, 0)));

    static Clay ShowerHead() =>
        InHand(Rod(new(0, -0.86f, 0), new(0, 0.3f, 0), 0.12f, 0.1f, 0).Steel().Add(Cone(0.3f, 0.14f, 0.14f, 0.05f, 0).Turn(180, 0, 0).Steel().Move(0, 0.42f, 0))
            .Add(Cylinder(0.32f, 0.06f, 0.04f, Mint).Move(0, 0.6f, 0)));

    static Clay Hairdryer() =>
        InHand(Cylinder(0.26f, 0.34f, 0.1f, 0xFF6F91).Move(0, 0.3f, 0).Add(Cone(0.24f, 0.17f, 0.13f, 0.03f, 0x4A3A6A).Move(0, 0.74f, 0)).Add(Ball(0.26f, 0xFF6F91).Move(0, 0, 0))
            .Add(Rod(new(0, 0.04f, 0), new(0.34f, -0.7f, 0), 0.15f, 0.13f, 0xFFD1DC)).Add(Ball(0.07f, White).Move(0.02f, 0.3f, 0.26f)));

    /// <summary>
    /// Both layers have stripes where |x| is between 0.39 and 0.53. The upper one moves only in y
    /// and z, so the stripes continue across the fold.
    /// </summary>
    static Clay Towel() =>
        Box(0.78f, 0.5f, 0.2f, 0.16f, 0xFF9DB8).Paint(White, p => MathF.Abs(MathF.Abs(p.X) - 0.46f) < 0.07f).Add(Box(0.74f, 0.2f, 0.2f, 0.14f, 0xFFB6CA).Paint(White, p => MathF.Abs(MathF.Abs(p.X) - 0.46f) < 0.07f).Move(0, 0.3f, 0.16f))
            .Turn(0, 0, -8);

    /// <summary>A few combs of wax around a round way in.</summary>
    static Clay BeeHome()
    {
        var comb = Egg(0.78f, 0.7f, 0.34f, 0xF59A12);
        // The four rolls are widest near the middle: 0.55, 0.73, 0.69 and 0.51. They are 0.33
        // apart and 0.17 high to each side, so neighbours meet.
        for (int i = 0; i < 4; i++) comb = comb.Blend(Egg(0.8f - 0.09f * MathF.Abs(i - 1.4f) * 2, 0.17f, 0.44f, Honey).Move(0, 0.5f - 0.33f * i, 0), 0.05f);
        return comb.Blend(Rod(new(0.34f, -0.5f, 0.3f), new(0.36f, -0.82f, 0.26f), 0.1f, 0.12f, 0xFFC845), 0.06f).Blend(Rod(new(-0.42f, -0.4f, 0.3f), new(-0.44f, -0.62f, 0.26f), 0.08f, 0.1f, 0xFFC845), 0.06f)
            .Polish(0xD87206, 0xFFAE22, 0xFFE88A).Cut(Egg(0.42f, 0.42f, 0.5f, 0x5A2408).Move(0, 0.02f, 0.42f), 0.06f);
    }

    static Clay Plaster()
    {
        var strip = Box(0.9f, 0.27f, 0.08f, 0.07f, 0xFFC79A).Dots(0xE89A6A, 0.035f, [.. from x in Enumerable.Range(-3, 7) from y in Enumerable.Range(-1, 3) where Math.Abs(x) > 1 select new Vector3(x * 0.24f, y * 0.13f, 2)])
            .Add(Box(0.26f, 0.24f, 0.1f, 0.06f, 0xFFE6CC));
        return strip.Turn(0, 0, 38).Add(strip.Move(0, 0, 0.1f).Turn(0, 0, -38));
    }

    static Clay BubbleGum() =>
        Ball(0.66f, 0xFF7AB8).Polish(0xE84A94, 0xFF7AB8, 0xFFD0E8).Move(0, 0.16f, 0).Blend(Egg(0.46f, 0.2f, 0.3f, 0xF2559E).Move(0, -0.56f, 0), 0.16f).Add(Egg(0.12f, 0.18f, 0.05f, White).Turn(-30, -24, 20).Move(-0.3f, 0.5f, 0.5f));

    static Clay PaintSplash() =>
        Egg(0.62f, 0.42f, 0.16f, 0x3E9CF5).Blend(Egg(0.3f, 0.3f, 0.15f, 0x3E9CF5).Move(-0.5f, 0.24f, 0), 0.12f).Blend(Egg(0.3f, 0.24f, 0.14f, 0x3E9CF5).Move(0.52f, 0.3f, 0), 0.12f)
            .Blend(Egg(0.24f, 0.32f, 0.14f, 0x3E9CF5).Move(0.28f, -0.48f, 0), 0.12f).Add(Ball(0.1f, 0x3E9CF5).Move(-0.7f, -0.36f, 0)).Add(Ball(0.07f, 0x3E9CF5).Move(0.8f, -0.12f, 0)).Polish(0x2A74D8, 0x46A4FA, 0xB4E0FF);

    static Clay Burr() =>
        Ball(0.5f, 0x7CB83A).Scatter(Everywhere(46), _ => Rod(new(0, 0, -0.05f), new(0, 0, 0.3f), 0.09f, 0.025f, 0xA4D84E)).Eyes(0.2f, 0.08f, 1.5f).Smile(0, -0.14f, 0.2f, 0.03f);

    /// <summary>
    /// The body reaches from -0.46 to 0.46, but the handle adds 0.26 above it. The last move lowers
    /// everything by 0.1 to bring the whole nearer to the centre.
    /// </summary>
    static Clay Suitcase() =>
        Box(0.7f, 0.46f, 0.24f, 0.12f, 0xE8574A).Paint(0xFFD9A0, p => MathF.Abs(MathF.Abs(p.X) - 0.42f) < 0.07f).Add(Arc(0.2f, 0.06f, 0, 180, 0x8A3A2A).Move(0, 0.46f, 0))
            .Add(Box(0.1f, 0.08f, 0.05f, 0.03f, 0).Gold().Move(0, 0.2f, 0.24f)).Move(0, -0.1f, 0);

    static Clay Foam()
    {
        (float X, float Y, float R)[] balls = [(0, 0, 0.42f), (-0.42f, -0.08f, 0.32f), (0.42f, -0.04f, 0.34f), (-0.2f, 0.32f, 0.28f), (0.24f, 0.36f, 0.24f), (-0.7f, -0.2f, 0.18f), (0.72f, -0.2f, 0.2f), (0, -0.34f, 0.3f), (0.04f, 0.6f, 0.14f)];
        // Larger balls come further forward, by 0.3 of their radius. Aggregate has no start value,
        // so the list must not be empty.
        return balls.Select(b => Ball(b.R, 0xF4FCFF).Move(b.X, b.Y, b.R * 0.3f)).Aggregate((a, b) => a.Blend(b, 0.03f));
    }

    /// <summary>
    /// The third number is the radius, and the point of a drop grows with it: for 0.3, it ends 0.51
    /// above the drop's centre.
    /// </summary>
    static Clay Drops() =>
        Together(new[] { (-0.4f, 0.3f, 0.24f), (0.3f, 0.42f, 0.18f), (0.1f, -0.16f, 0.3f), (-0.46f, -0.42f, 0.16f), (0.56f, -0.36f, 0.2f) }
            .Select(d => Ball(d.Item3, 0).Blend(Rod(new(0, 0, 0), new(0, d.Item3 * 1.7f, 0), d.Item3 * 0.7f, 0.02f, 0), 0.05f).Move(d.Item1, d.Item2, 0))).Polish(0x2E9CE0, 0x8AD8FF, 0xF4FDFF);
}
