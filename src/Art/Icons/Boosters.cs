/*
 * Builds the icons of boosters from simple solids and offers them by name as recipes, which
 * ClayIcons collects. Nothing is modelled until a recipe runs. In the models x points right, y up
 * and z to the viewer, so rings and cylinders, which are made around the y axis, get a turn of 90
 * degrees about x to show their faces. The order in a chain matters: Gold, Steel and Paint colour
 * the clay built up to that call, and pieces added later keep their own colours.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>The icons of boosters. Colour 0 means that a piece is painted later, for example with <see cref="Parts.Gold"/>.</summary>
static class Boosters
{
    /// <summary>
    /// Makes a new dictionary at each access. "wind_rotor" and "wind_frame" get the same turn and
    /// scale as "wind" but stay centred in the origin, while the fan's head in "wind" sits 0.1 *
    /// 0.96 = 0.096 higher.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["lightning"] = Lightning,
        ["lightning_infinite"] = () => Lightning().WithInfinitySign(),
        ["clock"] = Clock,
        ["clock_infinite"] = () => Clock().WithInfinitySign(),
        ["magnet"] = Magnet,
        ["undo"] = Undo,
        ["wind"] = Wind,
        ["wind_rotor"] = () => Rotor().Turn(90, 0, 0).Scale(0.96f),
        ["wind_frame"] = () => Frame().Turn(90, 0, 0).Scale(0.96f),
        ["freeze"] = Freeze,
        ["magnify"] = Magnify,
        ["sweeper"] = Sweeper,
        ["flashgift"] = () => Rewards.Gift(0x6A3CF0, 0x9468FF).Scale(0.86f).Move(-0.04f, 0.04f, -0.1f)
            .Add(Lightning().Scale(0.62f).Turn(0, 0, -8).Move(0.3f, -0.3f, 0.62f)),
    };

    const uint Red = 0xF5333F, Navy = 0x2A3568;

    /// <summary>
    /// The corners are listed in order around the outline. The last Paint mixes its colour into the
    /// shading by 0.7 * |y|: about 0.6 at the upper corners, but nothing at y = 0, so that no seam
    /// shows where the two colours change over.
    /// </summary>
    public static Clay Lightning() =>
        Plate(0.16f, 0.05f, 0, new(0.12f, 0.84f), new(-0.44f, -0.06f), new(-0.02f, -0.06f), new(-0.2f, -0.86f),
            new(0.48f, 0.14f), new(0.06f, 0.14f), new(0.42f, 0.84f)).Grow(0.1f)
            .ShadeByDirection(0xF59A0C, 0xFFCB20, 0xFFF3A0)
            // Lighter towards the top and darker towards the bottom
            .Paint((p, old) => Vector3.Lerp(old, Colour(p.Y > 0 ? 0xFFF070u : 0xFF9A0Cu), 0.7f * MathF.Abs(p.Y)));

    public static Clay Clock()
    {
        var hourMarks = Enumerable.Range(0, 12)
            .Select(i => Vector3.Transform(new(0, 0.44f, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitZ, i * MathF.Tau / 12)))
            .ToArray();
        // The hour marks are painted after the turn, because only then does the dial lie in x and
        // y, and before the hands and bells, which would otherwise be painted too.
        return Cylinder(0.68f, 0.28f, 0.14f, Red)
            .Add(Ring(0.62f, 0.12f, Red).Move(0, 0.24f, 0))
            .Add(Cylinder(0.56f, 0.1f, 0.03f, 0xFFFFFF).Move(0, 0.2f, 0))
            .Turn(90, 0, 0)
            .Paint(Navy, p => p.Z > 0.28f && hourMarks.Any(mark => Vector2.Distance(new(mark.X, mark.Y), new(p.X, p.Y)) < 0.045f))
            .Add(Tube(Navy, 0.06f, new(0, 0.34f, 0.34f), new(0, 0, 0.34f), new(0.22f, -0.1f, 0.34f))) // hands
            // Bells
            .Add(Ellipsoid(0.26f, 0.2f, 0.24f, 0).Cut(Box(1, 0.5f, 1, 0, 0).Move(0, -0.54f, 0)).Turn(0, 0, -38).Move(0.46f, 0.62f, 0).MirrorX().Gold())
            .Add(Rod(new(0, 0.6f, 0), new(0, 0.84f, 0), 0.07f, 0.1f, 0).Gold()) // hammer between the bells
            .Add(Rod(new(0.36f, -0.56f, 0), new(0.48f, -0.8f, 0), 0.11f, 0.12f, 0).MirrorX().Gold()) // feet
            .Move(0, -0.02f, 0);
    }

    static Clay Magnet() =>
        Arc(0.5f, 0.27f, 0, 180, Red).Add(Rod(new(0.5f, 0, 0), new(0.5f, -0.5f, 0), 0.27f, 0.27f, Red).MirrorX())
            .Add(Cylinder(0.3f, 0.17f, 0.07f, 0).Move(0.5f, -0.62f, 0).MirrorX().Steel()) // steel ends
            .Cut(Box(1, 0.3f, 1, 0, 0xCFDAEE).Move(0, -1.1f, 0)) // makes the ends flat
            .Move(0, 0.08f, 0).Turn(0, 0, -32);

    /// <summary>
    /// The arc leaves a gap on the left. It ends at 165 degrees, near (-0.48, 0.13), where the
    /// arrowhead covers its end. Shading follows the Add, so that both get the same gradient.
    /// </summary>
    static Clay Undo() =>
        Arc(0.5f, 0.2f, -80, 165, 0)
            // Arrowhead
            .Add(Plate(0.14f, 0.05f, 0, new(-0.32f, 0.02f), new(0.32f, 0.02f), new(0, -0.4f)).Grow(0.12f).Turn(0, 0, -8).Move(-0.5f, 0.06f, 0))
            .ShadeByDirection(0x149A48, 0x38D05C, 0xC4FFA0)
            .Move(0.1f, 0, 0);

    /// <summary>The toy robot with a broom, which clears a full tray.</summary>
    static Clay Sweeper()
    {
        const uint wood = 0xF0B870, straw = 0xFFC93A;
        var broom = Rod(new(0, 1.1f, 0), new(0, -0.5f, 0), 0.055f, 0.055f, wood)
            .Add(Cylinder(0.15f, 0.1f, 0.04f, Red).Move(0, -0.5f, 0))
            .Add(Cone(0.36f, 0.14f, 0.24f, 0.05f, straw).Move(0, -0.78f, 0));
        return ClayModels.All["robot"].Add(broom.Turn(0, 0, -24).Move(-0.78f, -0.06f, 0.3f)).Scale(0.86f);
    }

    const uint WindBlue = 0x2468F0;

    // Wind comes from a fan. In levels its rotor and its frame are separate, so that the rotor can turn.

    static Clay Rotor() => Ellipsoid(0.4f, 0.14f, 0.34f, 0x6CD8FF).Turn(34, 0, 0).Move(0.38f, 0, 0).RepeatAround(3)
        .Add(Ellipsoid(0.19f, 0.22f, 0.19f, 0).Gold());

    static Clay Frame() => Ring(0.78f, 0.12f, WindBlue);

    /// <summary>
    /// The ring's lowest point is at 0.1 - 0.78 = -0.68, exactly where the rod of the stand begins.
    /// Change these numbers together.
    /// </summary>
    static Clay Wind() =>
        Rotor().Add(Frame()).Turn(90, 0, 0).Move(0, 0.1f, 0)
            .Add(Rod(new(0, -0.68f, 0), new(0, -0.86f, 0), 0.14f, 0.14f, WindBlue))
            .Add(Cylinder(0.42f, 0.1f, 0.07f, 0).Gold().Move(0, -0.86f, 0))
            .Scale(0.96f);

    static Clay Freeze()
    {
        var flake = Rod(new(0, 0, 0), new(0, 0.34f, 0), 0.05f, 0.05f, 0xFFFFFF)
            .Add(Rod(new(0, 0.18f, 0), new(0.12f, 0.3f, 0), 0.045f, 0.045f, 0xFFFFFF).MirrorX());
        // A white cap whose lower edge is wavy
        var frost = Ball(0.72f, 0xFFFFFF).Intersect(Solid(0, p => 0.34f + 0.08f * MathF.Sin(Angle(p) * 5) - p.Y, distanceScale: 0.8f));
        // The frost's ball is 0.04 larger than the ice, so it lies on top. Its formula is
        // negative, which means inside, above an edge that swings between y = 0.26 and 0.42. The
        // fuse starts at (0, 0.8) in the cap and ends near (0.39, 0.87), where the star sits.
        return Ball(0.68f, 0).ShadeByDirection(0x1E6EE0, 0x48BCFF, 0xD8F8FF).Add(frost) // a bomb of ice with a snowflake on it
            .Add(Repeat(6, i => flake.Turn(0, 0, i * 60)).Move(0, -0.1f, 0.68f))
            .Add(Cylinder(0.22f, 0.12f, 0.05f, 0x2A5CC8).Move(0, 0.72f, 0))
            .Add(Arc(0.2f, 0.06f, 20, 180, 0xFFE7B0).Move(0.2f, 0.8f, 0)) // fuse with a spark
            .Add(Star(0xFF7A1E).Scale(0.17f).Move(0.4f, 0.86f, 0))
            .Turn(0, 0, -14).Move(-0.06f, -0.14f, 0).Scale(0.98f);
    }

    /// <summary>
    /// The move comes before the turn so that the whole glass tilts around its middle, not around
    /// the lens. The handle's end goes from (0, -0.86) to about (0.55, -0.66), the lower right.
    /// </summary>
    static Clay Magnify() =>
        Ring(0.56f, 0.13f, 0).Turn(90, 0, 0).Gold()
            // Lens with a reflection
            .Add(Ellipsoid(0.54f, 0.54f, 0.16f, 0x7CDCFF).Paint(0xFFFFFF, p => p.Z > 0 && MathF.Abs(p.X + p.Y * 0.6f + 0.1f) < 0.1f))
            .Add(Rod(new(0, -0.6f, 0), new(0, -0.76f, 0), 0.12f, 0.12f, 0).Gold()) // handle
            .Add(Rod(new(0, -0.86f, 0), new(0, -1.22f, 0), 0.16f, 0.19f, Red))
            .Move(0, 0.36f, 0).Turn(0, 0, 40).Scale(0.94f);
}
