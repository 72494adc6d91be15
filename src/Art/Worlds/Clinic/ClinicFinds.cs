/*
 * Builds the clay models of what the clinic finds, with a recipe for each name in Recipes. Reading
 * Recipes creates only the dictionary; calling an entry builds its clay. Short models are written
 * in the dictionary itself, longer ones have a method, and PaintSplash serves three entries in
 * different colours. The models are made of simple shapes around the origin, and many build one
 * half and mirror it with MirrorX. Order matters: Paint, ShadeByDirection, Gold and Steel change
 * the clay made so far, so parts with a colour of their own are added after them.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Things that the clinic finds in ears, mouths and feet. Those with a face move out and wave.</summary>
static class ClinicFinds
{
    const uint White = 0xFFFFFF, Honey = 0xFFB01E;

    /// <summary>
    /// Each read returns a new dictionary, and a key that is listed twice would silently keep its
    /// last recipe. PaintSplash is wrapped in a lambda because a method with optional parameters
    /// does not convert to Func&lt;Clay&gt; by its name alone.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        // Honey on a row of teeth. Its recipe fits onto the teeth in a close-up, so it is moved to the middle and enlarged for its own picture.
        ["honeyabove"] = () => Mouths.Honey(upper: true).Move(0, 0.06f, -0.13f).Scale(2),
        ["honeybelow"] = () => Mouths.Honey(upper: false).Move(0, 0.56f, -0.13f).Scale(2),
        ["beehome"] = BeeHome,
        ["plaster"] = Plaster,
        ["bubblegum"] = BubbleGum,
        ["paintsplash"] = static () => PaintSplash(),
        ["burr"] = Burr,
        ["suitcase"] = Suitcase,
        ["doctorscase"] = DoctorsCase,
        ["dustbunny"] = DustBunny,
        ["feather"] = Feather,
        ["woolknot"] = WoolKnot,
        ["moth"] = Moth,
        ["stickytape"] = StickyTape,
        ["marshmallow"] = static () => Cylinder(0.56f, 0.44f, 0.2f, 0xFFF4F8).Paint(0xFFB8D4, static p => MathF.Abs(p.Y) < 0.13f).Face(0, 0.02f, 1.2f),
        ["jelly"] = Jelly,
        ["worm"] = Worm,
        ["woodworms"] = Woodworms,
        ["birthdaycandle"] = Candle,
        ["lollipop"] = Lollipop,
        ["cream"] = Cream,
        ["coilspring"] = CoilSpring,
        ["screwnut"] = ScrewNut,
        ["rust"] = static () => PaintSplash(0x8A3A14, 0xD87838, 0xF2B080),
        ["sponge"] = Sponge,
        ["hoop"] = static () => Ring(0.66f, 0.14f, 0).Turn(90, 0, 0).Gold(),
        ["fly"] = Fly,
        ["waterweed"] = WaterWeed,
        // Steps of 2.4 radians, the golden angle, spread the freckles evenly.
        ["freckles"] = static () => Repeat(7, static i => Ball(0.13f + 0.04f * (i % 3), 0xF2607A).Stretch(1, 1, 0.4f)
            .Move(0.6f * MathF.Cos(i * 2.4f) * MathF.Sqrt(i / 7f), 0.6f * MathF.Sin(i * 2.4f) * MathF.Sqrt(i / 7f), 0)),
        ["newtooth"] = static () => Box(0.46f, 0.6f, 0.3f, 0.18f, 0xFFFFFA).Face(0, -0.05f, 1.3f),
        ["hay"] = Hay,
        ["bridle"] = Bridle,
        ["sandcastle"] = SandCastle,
        ["puddle"] = static () => PaintSplash(0x5A2E98, 0x9A6ADC, 0xE4C8FF),
        ["barnacle"] = static () => Cone(0.72f, 0.36f, 0.36f, 0.1f, 0xC87AD0)
            .Paint(0xF4C4F0, static p => MathF.Abs(MathF.Sin(Angle(p) * 4)) < 0.45f)
            .Cut(Ellipsoid(0.28f, 0.3f, 0.28f, 0x6A2A7A).Move(0, 0.4f, 0), 0.04f).Turn(30, 0, 0),
    };

    /// <summary>A few honeycombs around a round entrance.</summary>
    static Clay BeeHome()
    {
        var comb = Ellipsoid(0.78f, 0.7f, 0.34f, 0xF59A12);
        // The rolls are 0.44 deep and the core 0.34, so they stand out from it. The widths 0.55,
        // 0.73, 0.69 and 0.51 give the hive its belly, and steps of 0.33 let rolls of 0.17 to each
        // side meet.
        for (int i = 0; i < 4; i++)
            comb = comb.Blend(Ellipsoid(0.8f - 0.09f * MathF.Abs(i - 1.4f) * 2, 0.17f, 0.44f, Honey).Move(0, 0.5f - 0.33f * i, 0), 0.05f);
        // The two drips are blended in before the shading, so that they get the same honey tones.
        // The entrance is cut afterwards and keeps its dark brown.
        return comb
            .Blend(Rod(new(0.34f, -0.5f, 0.3f), new(0.36f, -0.82f, 0.26f), 0.1f, 0.12f, 0xFFC845), 0.06f)
            .Blend(Rod(new(-0.42f, -0.4f, 0.3f), new(-0.44f, -0.62f, 0.26f), 0.08f, 0.1f, 0xFFC845), 0.06f)
            .ShadeByDirection(0xD87206, 0xFFAE22, 0xFFE88A).Cut(Ellipsoid(0.42f, 0.42f, 0.5f, 0x5A2408).Move(0, 0.02f, 0.42f), 0.06f);
    }

    /// <summary>
    /// Two crossed copies of one strip. The holes are in the columns -3, -2, 2 and 3 with three
    /// rows each, which makes 12; the columns between them are left out because the pad is there.
    /// </summary>
    static Clay Plaster()
    {
        // Directions from the strip's centre
        Vector3[] holes =
            [.. from x in Enumerable.Range(-3, 7) from y in Enumerable.Range(-1, 3) where Math.Abs(x) > 1 select new Vector3(x * 0.24f, y * 0.13f, 2)];
        var strip = Box(0.9f, 0.27f, 0.08f, 0.07f, 0xFFC79A).Dots(0xE89A6A, 0.035f, holes)
            .Add(Box(0.26f, 0.24f, 0.1f, 0.06f, 0xFFE6CC)); // pad
        // The second strip lies 0.1 further forward, so that it passes over the first one instead
        // of running through it.
        return strip.Turn(0, 0, 38).Add(strip.Move(0, 0, 0.1f).Turn(0, 0, -38));
    }

    static Clay BubbleGum() =>
        Ball(0.66f, 0xFF7AB8).ShadeByDirection(0xE84A94, 0xFF7AB8, 0xFFD0E8).Move(0, 0.16f, 0)
            .Blend(Ellipsoid(0.46f, 0.2f, 0.3f, 0xF2559E).Move(0, -0.56f, 0), 0.16f)
            .Add(Ellipsoid(0.12f, 0.18f, 0.05f, White).Turn(-30, -24, 20).Move(-0.3f, 0.5f, 0.5f)); // highlight

    /// <summary>
    /// The shapes have colour 0 because the shading at the end colours them. Lobes are blended, so
    /// that they flow together, while the two small drops lie apart from the splash and are only
    /// added.
    /// </summary>
    static Clay PaintSplash(uint low = 0x2A74D8, uint middle = 0x46A4FA, uint high = 0xB4E0FF) =>
        Ellipsoid(0.62f, 0.42f, 0.16f, 0)
            .Blend(Ellipsoid(0.3f, 0.3f, 0.15f, 0).Move(-0.5f, 0.24f, 0), 0.12f)
            .Blend(Ellipsoid(0.3f, 0.24f, 0.14f, 0).Move(0.52f, 0.3f, 0), 0.12f)
            .Blend(Ellipsoid(0.24f, 0.32f, 0.14f, 0).Move(0.28f, -0.48f, 0), 0.12f)
            .Add(Ball(0.1f, 0).Move(-0.7f, -0.36f, 0))
            .Add(Ball(0.07f, 0).Move(0.8f, -0.12f, 0)).ShadeByDirection(low, middle, high);

    /// <summary>
    /// A spine is modelled along z and starts 0.05 behind its origin, so that its thick end is sunk
    /// into the ball.
    /// </summary>
    static Clay Burr() =>
        Ball(0.5f, 0x7CB83A).Scatter(SphereDirections(46), _ => Rod(new(0, 0, -0.05f), new(0, 0, 0.3f), 0.09f, 0.025f, 0xA4D84E))
            .Eyes(0.2f, 0.08f, 1.5f).Smile(0, -0.14f, 0.2f, 0.03f);

    /// <summary>The icon on the clinic's button.</summary>
    static Clay DoctorsCase() =>
        Box(0.84f, 0.6f, 0.3f, 0.16f, 0x1FB5A0).Paint(0xFFFFFF, static p => MathF.Abs(MathF.Abs(p.X) - 0.62f) < 0.07f)
            .Add(Arc(0.28f, 0.09f, 0, 180, 0x14867A).Move(0, 0.58f, 0))
            .Add(Cylinder(0.42f, 0.06f, 0.04f, White).Turn(90, 0, 0).Move(0, 0, 0.3f))
            .Add(Rewards.Heart().Scale(0.27f).Move(0, 0, 0.38f)).Move(0, -0.14f, 0);

    static Clay Suitcase() =>
        Box(0.7f, 0.46f, 0.24f, 0.12f, 0xE8574A).Paint(0xFFD9A0, p => MathF.Abs(MathF.Abs(p.X) - 0.42f) < 0.07f)
            .Add(Arc(0.2f, 0.06f, 0, 180, 0x8A3A2A).Move(0, 0.46f, 0))
            .Add(Box(0.1f, 0.08f, 0.05f, 0.03f, 0).Gold().Move(0, 0.2f, 0.24f)).Move(0, -0.1f, 0);

    static Clay DustBunny()
    {
        // The pink inside reaches 0.1 forward and the ear only 0.08, so it shows at the front but
        // not at the back.
        var ear = Ellipsoid(0.1f, 0.3f, 0.08f, 0xF4F0FF).Add(Ellipsoid(0.05f, 0.2f, 0.04f, 0xFFB8CC).Move(0, 0, 0.06f));
        // The ears reach down to about 0.36, well inside the body with its radius of 0.56, so no
        // gap shows. They are mirrored before they are added.
        return ClinicTools.Fluff(0.56f, 0xF4F0FF).Add(ear.Turn(0, 0, -12).Move(0.2f, 0.66f, 0).MirrorX()).Face(0, 0.02f, 1.2f);
    }

    /// <summary>
    /// The stripes follow y - |x|, so they form a V around the quill, with a new one about every
    /// 0.29. The quill is added after the paint and stays plain, and the tilt comes last, so that
    /// the pattern turns with the feather.
    /// </summary>
    static Clay Feather() =>
        Ellipsoid(0.3f, 0.76f, 0.09f, 0xFFC84A)
            .Paint(0xFF9A3C, static p => MathF.Sin((p.Y - MathF.Abs(p.X)) * 22) > 0.4f)
            .Add(Rod(new(0, -0.95f, 0.05f), new(0, 0.66f, 0.1f), 0.04f, 0.02f, 0xFFF4D8)).Turn(0, 0, -30);

    /// <summary>
    /// The parts of a direction, from -1 to 1, serve as tilts of up to 90 degrees. The loops have a
    /// radius of 0.56 and the ball 0.54, so the thread lies half sunk in the ball, which closes the
    /// gaps between loops.
    /// </summary>
    static Clay WoolKnot() =>
        // Loops around a ball, each tilted differently
        Combine(SphereDirections(11).Select(static (tilt, i) =>
                Ring(0.56f, 0.085f, i % 3 == 0 ? 0xFF5C8Au : 0xFF86A8u).Turn(tilt.X * 90, tilt.Y * 90, tilt.Z * 90)))
            .Add(Ball(0.54f, 0xE84A78))
            // The loose end
            .Add(Tube(0xFF86A8, 0.07f, new(0.4f, -0.4f, 0.2f), new(0.64f, -0.66f, 0.2f), new(0.4f, -0.86f, 0.2f), new(0, -0.78f, 0.2f)));

    /// <summary>
    /// The spot on a wing takes z from the point itself, so depth does not count and the spot goes
    /// through the wing. It is painted before the wing turns and moves, and thus stays in its place
    /// on the wing. Only wings, feelers and the like are mirrored, not the body.
    /// </summary>
    static Clay Moth() =>
        Ellipsoid(0.17f, 0.42f, 0.17f, 0xF4E0C0).Paint(0xC89A6A, static p => GridDistance(p.Y, 0.2f) < 0.04f && p.Y < 0)
            .Add(Ball(0.22f, 0xF4E0C0).Eyes(0.1f, 0.02f, 0.9f).Move(0, 0.44f, 0.06f))
            // The large wings, which have a spot, and the small ones
            .Add(Ellipsoid(0.42f, 0.32f, 0.06f, 0xE8B0F0).Paint(0xFFF4B8, static p => (p - new Vector3(0.08f, 0.02f, p.Z)).Length() < 0.12f)
                .Turn(0, 0, 26).Move(0.46f, 0.2f, -0.04f)
                .Add(Ellipsoid(0.28f, 0.24f, 0.06f, 0xF4CCF8).Turn(0, 0, -24).Move(0.36f, -0.26f, -0.05f)).MirrorX())
            // Feelers
            .Add(Tube(0x8A5A7A, 0.03f, new(0.06f, 0.6f, 0.06f), new(0.16f, 0.8f, 0.06f), new(0.28f, 0.86f, 0.06f))
                .Add(Ball(0.05f, 0x8A5A7A).Move(0.28f, 0.86f, 0.06f)).MirrorX());

    /// <summary>Tape with fluff that sticks to it.</summary>
    static Clay StickyTape() =>
        Box(0.9f, 0.36f, 0.05f, 0.04f, 0xBFE9FF).Paint(0xE4F7FF, static p => MathF.Abs(p.Y) < 0.28f)
            .Add(Repeat(9, static i => ClinicTools.Fluff(0.1f + 0.02f * (i % 3), i % 2 == 0 ? 0xF4F0FFu : 0xD8D0F4u)
                .Move(-0.72f + 0.18f * i, 0.16f * MathF.Sin(i * 2.1f), 0.07f)));

    /// <summary>
    /// The outline starts and ends at x = 0, so that the turned shape is closed below and above.
    /// The cherry comes after the shading and stays red.
    /// </summary>
    static Clay Jelly() =>
        Lathe(0.06f, 0x5FD35A, new(0, -0.5f), new(0.6f, -0.5f), new(0.52f, 0.1f), new(0.3f, 0.42f), new(0, 0.46f))
            .ShadeByDirection(0x2EA83E, 0x6CE05A, 0xE0FFC8)
            .Add(Ball(0.13f, 0xF2304A).Move(0, 0.58f, 0))
            .Face(0, -0.1f, 1.1f);

    /// <summary>
    /// Adding half of x slants the rings, and p.Y &lt; 0 keeps them off the upper part of the body.
    /// The face is made on the head while that is still at the origin, and then moves with it.
    /// </summary>
    static Clay Worm() =>
        Tube(0xFF9AA8, 0.19f, new(-0.56f, -0.62f, 0), new(-0.2f, -0.66f, 0.06f), new(0.1f, -0.4f, 0.06f), new(0.06f, 0, 0.06f), new(0, 0.26f, 0.08f))
            .Paint(0xF27A90, static p => GridDistance(p.Y + p.X * 0.5f, 0.18f) < 0.03f && p.Y < 0)
            .Add(Ball(0.28f, 0xFFA8B4).Face(0, 0, 0.72f).Move(0, 0.32f, 0.1f))
            // A woollen cap
            .Add(Ellipsoid(0.28f, 0.2f, 0.28f, 0x3E8CF0).Move(0, 0.54f, 0.06f))
            .Add(Ring(0.26f, 0.06f, White).Move(0, 0.48f, 0.06f))
            .Add(Ball(0.1f, White).Move(0, 0.78f, 0.06f));

    /// <summary>Two woodworms in helmets, which look out of their holes.</summary>
    static Clay Woodworms()
    {
        // The hole is a flat disc, turned to face the viewer. The neck starts in its middle and
        // leans 0.26 forward, which carries the head out of the hole.
        static Clay Woodworm(uint helmet) =>
            Cylinder(0.3f, 0.04f, 0.03f, 0x6A3E1E).Turn(90, 0, 0).Move(0, -0.2f, 0)
                .Add(Rod(new(0, -0.2f, 0), new(0, 0.16f, 0.26f), 0.18f, 0.2f, 0xFFE2A8))
                .Add(Ball(0.23f, 0xFFE8B8).Face(0, 0, 0.6f).Move(0, 0.2f, 0.3f))
                .Add(Ellipsoid(0.25f, 0.17f, 0.25f, helmet).Move(0, 0.36f, 0.26f))
                .Add(Ring(0.23f, 0.04f, helmet).Move(0, 0.31f, 0.28f));
        // The second one is scaled before it is moved, so its offset is not made smaller.
        return Woodworm(0xFFC21E).Move(-0.36f, 0.1f, 0).Add(Woodworm(0xFF6A4E).Scale(0.9f).Move(0.38f, -0.16f, 0));
    }

    /// <summary>
    /// The angle in the sine makes the stripe climb around the candle, by 2π / 12 = 0.52 for each
    /// turn. A full turn adds exactly one period, so there is no seam.
    /// </summary>
    static Clay Candle() =>
        Cylinder(0.2f, 0.56f, 0.05f, White).Paint(0xFF6F9C, static p => MathF.Sin(p.Y * 12 + Angle(p)) > 0.3f).Move(0, -0.24f, 0)
            .Add(Rod(new(0, 0.3f, 0), new(0, 0.46f, 0), 0.03f, 0.03f, 0x5A3A2A))
            .Add(Ellipsoid(0.15f, 0.24f, 0.13f, 0xFF9A1E).Add(Ellipsoid(0.08f, 0.14f, 0.1f, 0xFFF0A0).Move(0, -0.04f, 0.07f)).Move(0, 0.64f, 0));

    /// <summary>
    /// Twice the angle gives two red arms, and the distance from the centre winds them: 0.52 * 17 =
    /// 8.8 radians at the rim, or 0.7 of a turn. The disc is painted before it moves up, as the
    /// spiral is measured from the origin.
    /// </summary>
    static Clay Lollipop() =>
        Cylinder(0.52f, 0.15f, 0.12f, White).Turn(90, 0, 0)
            .Paint(0xF2385A, static p => MathF.Sin(MathF.Atan2(p.Y, p.X) * 2 + new Vector2(p.X, p.Y).Length() * 17) > 0).Move(0, 0.36f, 0) // a spiral
            .Add(Rod(new(0, -0.14f, 0), new(0, -0.94f, 0), 0.065f, 0.065f, 0xFFF4E0));

    static Clay Cream()
    {
        uint[] sprinkles = [0xFF6F9C, 0x3FB5FF, 0x5FD35A];
        // The rings shrink from 0.52 to 0.07 while they rise from -0.4 to 0.38, and the cone fills
        // their middle. For the sprinkles, i % 3 chooses the colour, height and depth together:
        // each row has one colour, and higher rows lie further back, as the cream gets narrower.
        return Repeat(4, static i => Ring(0.52f - 0.15f * i, 0.2f - 0.02f * i, 0xFFF8F0).Move(0, -0.4f + 0.26f * i, 0))
            .Blend(Cone(0.4f, 0.04f, 0.46f, 0.04f, 0xFFF8F0).Move(0, 0.1f, 0), 0.08f)
            .Add(Ball(0.17f, 0xF2304A).Move(0.04f, 0.66f, 0.04f))
            .Add(Repeat(7, i => Rod(new(0, 0, 0), new(0.08f, 0.05f, 0), 0.03f, 0.03f, sprinkles[i % 3])
                .Move(0.5f * MathF.Sin(i * 0.9f - 2.7f), -0.34f + 0.24f * (i % 3), 0.56f - 0.14f * (i % 3))));
    }

    /// <summary>
    /// Six separate rings, tilted alike, look like a coil. They are 0.2 apart and 0.16 thick, which
    /// leaves gaps of 0.04. The head comes after Steel and covers the top ring.
    /// </summary>
    static Clay CoilSpring() =>
        Repeat(6, static i => Ring(0.34f, 0.08f, 0).Turn(12, 0, 6).Move(0, -0.6f + 0.2f * i, 0)).Steel()
            .Add(Ball(0.3f, 0xFFC21E).Face(0, 0, 0.8f).Move(0, 0.62f, 0));

    /// <summary>
    /// Holes are kept only at the front and away from the middle, where the face is: the direction
    /// (0.2, 0.1, 0.97) is dropped, since 0.2 + 0.1 is below 0.5.
    /// </summary>
    static Clay Sponge() =>
        Box(0.72f, 0.46f, 0.3f, 0.14f, 0xFFD84A)
            .Dots(0xE0A41E, 0.07f, [.. SphereDirections(26).Where(static d => d.Z > 0.1f && MathF.Abs(d.X) + MathF.Abs(d.Y) > 0.5f)])
            .Face(0, 0.02f, 1.2f);

    static Clay Fly() =>
        Ellipsoid(0.34f, 0.3f, 0.3f, 0x5A5A9A).Move(0, -0.12f, 0)
            .Add(Ball(0.17f, 0xF2506A).Add(Ball(0.05f, White).Move(-0.05f, 0.07f, 0.14f)).Move(0.17f, 0.2f, 0.16f).MirrorX()) // eyes with highlights
            .Smile(0, -0.16f, 0.2f)
            .Add(Ellipsoid(0.42f, 0.2f, 0.04f, 0xD8F0FF).Turn(0, 0, 30).Move(0.5f, 0.16f, -0.14f).MirrorX()) // wings
            .Add(Rod(new(0.12f, -0.36f, 0), new(0.2f, -0.6f, 0), 0.03f, 0.03f, 0x3A3A6A).MirrorX());

    static Clay SandCastle()
    {
        // A constant, so that the static lambda below can use it; a variable could not be captured
        // there.
        const uint sand = 0xF2CE8A;
        var tower = Cylinder(0.24f, 0.36f, 0.04f, sand)
            .Add(Repeat(4, static i => Box(0.06f, 0.07f, 0.06f, 0.02f, sand)
                .Move(0.17f * MathF.Cos(i * MathF.PI / 2), 0.4f, 0.17f * MathF.Sin(i * MathF.PI / 2))));
        // The side towers are mirrored before anything else is added, or the flag would appear
        // twice. The middle tower stands 0.1 further back, and the flagpole has the same z, so
        // that it rises from that tower.
        return tower.Move(0.42f, -0.1f, 0).MirrorX()
            .Add(tower.Scale(1.25f).Move(0, 0.06f, -0.1f))
            .Add(Ellipsoid(0.9f, 0.2f, 0.5f, sand).Move(0, -0.54f, 0))
            .Add(Ellipsoid(0.11f, 0.18f, 0.06f, 0x9A6A2E).Move(0, -0.3f, 0.24f)) // gate
            .Add(Rod(new(0, 0.5f, -0.1f), new(0, 0.92f, -0.1f), 0.025f, 0.025f, 0x8A5A2E))
            .Add(Box(0.14f, 0.09f, 0.03f, 0.02f, 0xF2404E).Move(0.15f, 0.82f, -0.1f))
            .Face(0, -0.02f, 0.8f);
    }

    static Clay Hay()
    {
        // The ribbon is a little left of the middle because the feet of the stalks are at x = 0,
        // -0.1 and -0.2.
        return Repeat(12, Stalk).Add(Ring(0.17f, 0.06f, 0xF2404E).Move(-0.06f, -0.36f, 0)); // tied with a red ribbon

        // The feet stay close together while the tips spread from -0.83 to 0.83. i * 5 % 3 runs
        // through 0, 2, 1, so neighbouring tips end at 0.66, 0.46 and 0.56.
        static Clay Stalk(int i) => Rod(
            new(-0.1f * (i % 3), -0.7f, 0),
            new(0.15f * (i - 5.5f), 0.66f - 0.1f * (i * 5 % 3), 0.04f * (i % 4)), 0.05f, 0.035f, i % 2 == 0 ? 0xF2C84Au : 0xE0A82Eu);
    }

    static Clay Bridle()
    {
        return Repeat(3, Strap).Add(Star(0xFFD23E).Scale(0.2f).Move(0, 0, 0.2f));

        // The straps are 0.3 apart. Their inner points come 0.1 forward, as if around a head, and
        // i % 2 lifts one point of the middle strap so that they are not quite parallel.
        static Clay Strap(int i) => Tube(0x2F7BE8, 0.07f,
            new(-0.8f, 0.3f - 0.3f * i, 0),
            new(-0.3f, 0.16f - 0.3f * i + 0.1f * (i % 2), 0.1f),
            new(0.3f, 0.3f - 0.3f * i, 0.1f),
            new(0.8f, 0.14f - 0.3f * i, 0));
    }

    static Clay ScrewNut()
    {
        Vector2[] corners =
            [.. Enumerable.Range(0, 6).Select(static i => 0.74f * new Vector2(MathF.Cos(i * MathF.Tau / 6), MathF.Sin(i * MathF.Tau / 6)))];
        // The cylinder for the hole is turned along z and is longer than the nut is thick, so it
        // cuts right through. Gold comes before the cut, which leaves the inside of the hole
        // brown.
        return Plate(0.22f, 0.06f, 0, corners).Gold().Cut(Cylinder(0.26f, 0.5f, 0.02f, 0x8A5A10).Turn(90, 0, 0), 0.03f).Eyes(0.44f, 0.2f, 1.2f);
    }

    static Clay WaterWeed()
    {
        return Repeat(5, Blade).Add(Rod(new(-0.56f, 0.52f, 0), new(0.56f, 0.52f, 0), 0.12f, 0.12f, 0x3E9A4A)); // hangs from a stem

        // The blades start at y = 0.5 inside the stem, 0.26 apart from -0.52 to 0.52. They sway
        // right, left and right again, and i % 3 shortens some by 0.1 or 0.2.
        static Clay Blade(int i) => Tube(i % 2 == 0 ? 0x3E9A4Au : 0x5CC13Eu, 0.08f,
            new(0.26f * (i - 2), 0.5f, 0),
            new(0.26f * (i - 2) + 0.1f, 0.1f, 0.1f),
            new(0.26f * (i - 2) - 0.06f, -0.3f, 0.06f),
            new(0.26f * (i - 2) + 0.06f, -0.62f + 0.1f * (i % 3), 0.1f));
    }
}
