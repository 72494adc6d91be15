/*
 * Models are assembled from simple solids that are joined, cut, blended and painted in chains of
 * Clay calls. Callers enter through Recipes, which maps a name to a function; the private methods
 * below it do the building and share no mutable state, only colour constants. Helpers such as
 * WickerBasket, Flag, Charm and MasterMedal take part in several recipes or variants. The order
 * within a chain matters: a paint pattern, mirror or repeat works on the pieces joined so far, in
 * the coordinates of that moment, so pieces added later stay untouched. The closing Turn, Move and
 * Scale then pose the whole model.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Icons of events, rankings and teams, for buttons and landscapes. Colour 0 means that a piece is painted later, for example with
/// <see cref="Parts.Gold"/>.
/// </summary>
static class Emblems
{
    /// <summary>
    /// Each read of this property creates a new dictionary, so a caller with many lookups should
    /// keep the result. The values are functions, and no model is built until one is called; the
    /// charm entries wrap even their symbol argument in the lambda for that reason. A name entered
    /// twice would not fail: the indexer lets the later entry replace the earlier one.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["airbasket_red"] = () => HotAirBalloon(0xF5333F, 0xFFD0C8),
        ["airbasket_blue"] = () => HotAirBalloon(0x2F7BF0, 0xC4E4FF),
        ["airbasket_green"] = () => HotAirBalloon(0x2FB85A, 0xD8F8B8),
        ["airbasket_yellow"] = () => HotAirBalloon(0xFFB81C, 0xFFF6C8),
        ["airbasket_purple"] = () => HotAirBalloon(0x8A3CF0, 0xECD4FF),
        ["airbasket_pink"] = () => HotAirBalloon(0xFF5FA2, 0xFFE4F0),
        ["wickerbasket"] = () => WickerBasket().Scale(2.5f).Move(0, 0.04f, 0),
        ["cloud"] = Cloud,
        ["laurel"] = Laurel,
        ["master_gold"] = () => MasterMedal(Parts.Gold),
        ["master_silver"] = () => MasterMedal(static medal => medal.ShadeByDirection(0x7C8CB8, 0xC4D2EC, 0xFFFFFF)), // darker than Parts.Silver
        ["master_bronze"] = () => MasterMedal(Parts.Bronze),
        ["podium"] = Podium,
        ["column"] = () => Column().Turn(5, 0, 0).TurnToPlayer(),
        ["wheelpointer"] = WheelPointer,
        ["luckywheel"] = LuckyWheel,
        ["questionmark"] = QuestionMark,
        ["lock_open"] = OpenLock,
        ["flag_red"] = () => Flag(0xF5333F),
        ["flag_green"] = () => Flag(0x2FB85A),
        ["flag_race"] = () => Flag(0xFFFFFF, p => MathF.Sin(p.X * 15) * MathF.Sin(p.Y * 15) > 0),
        ["campfire"] = Campfire,
        ["tent"] = Tent,
        ["charm_autumn"] = () => Charm(0xF2653C, MapleLeaf()),
        ["charm_winter"] = () => Charm(0x2F8BFF, Snowflake(0xE8F8FF)),
        ["charm_spring"] = () => Charm(0x3CB84A, Blossom()),
        ["charm_summer"] = () => Charm(0xFF5FA2, Sun()),
        ["paperplane"] = PaperPlane,
        ["treasuremap"] = TreasureMap,
        ["kennel"] = Kennel,
        ["signpost"] = Signpost,
        ["island"] = Island,
        ["comet"] = Comet,
        ["bubbles"] = Bubbles,
    };

    const uint White = 0xFFFFFF, Red = 0xF5333F, Wood = 0xC87A3C, DarkWood = 0x9C5A2C, Yellow = 0xFFC92E, Navy = 0x2A3568;

    /// <summary>
    /// The first three Box numbers are half sizes. The outer box spans y -0.2 to 0.2 and the
    /// cutter, raised by 0.12, spans -0.08 to 0.32, which leaves a floor and an open top. The weave
    /// is painted before the rim is added, so the rim stays plain. One rim rod along the front edge
    /// becomes all four sides through RepeatAround.
    /// </summary>
    static Clay WickerBasket() =>
        Box(0.26f, 0.2f, 0.26f, 0.07f, 0xD89A54).Cut(Box(0.19f, 0.2f, 0.19f, 0.04f, 0x8A5230).Move(0, 0.12f, 0))
            .Paint(0xB8743C, p => MathF.Sin(p.Y * 60) * MathF.Sin((p.X + p.Z) * 40) > 0.15f)
            .Add(Rod(new(0.23f, 0.19f, 0.23f), new(-0.23f, 0.19f, 0.23f), 0.05f, 0.05f, DarkWood).RepeatAround(4));

    /// <summary>A hot-air balloon in one colour, with room for a racer in its basket.</summary>
    static Clay HotAirBalloon(uint colour, uint pale) =>
        Ball(0.6f, colour).Blend(Cone(0.2f, 0.5f, 0.18f, 0.04f, colour).Move(0, -0.48f, 0), 0.1f)
            .Paint(pale, p => MathF.Sin(Angle(p) * 4 + 0.4f) > 0.35f && p.Y < 0.5f)
            .Add(Ring(0.21f, 0.045f, White).Move(0, -0.64f, 0))
            .Move(0, 0.36f, 0)
            .Add(Rod(new(0.17f, -0.3f, 0.17f), new(0.2f, -0.56f, 0.2f), 0.025f, 0.025f, DarkWood).RepeatAround(4)) // ropes
            .Add(WickerBasket().Move(0, -0.72f, 0));

    /// <summary>
    /// Neighbouring balls overlap and are blended, so the creases between them are rounded, and the
    /// long rod fills the underside. The blue tint is 0 at y = 0 and above and grows downwards: at
    /// y = -0.25 it is 0.4, and at the lowest point, about -0.46, it is about 0.74. Aggregate has
    /// no start value here and would throw on an empty list.
    /// </summary>
    static Clay Cloud()
    {
        (float X, float Y, float Radius)[] balls = [(-0.56f, -0.14f, 0.32f), (-0.2f, 0.12f, 0.42f), (0.26f, 0.06f, 0.4f), (0.62f, -0.16f, 0.28f)];
        return balls.Select(ball => Ball(ball.Radius, White).Move(ball.X, ball.Y, 0)).Aggregate((a, b) => a.Blend(b, 0.1f))
            .Blend(Rod(new(-0.56f, -0.24f, 0.04f), new(0.6f, -0.24f, 0.04f), 0.22f, 0.2f, White), 0.1f)
            .Paint((p, old) => Vector3.Lerp(old, Colour(0xC4E0FF), Math.Clamp(-p.Y * 1.6f, 0, 0.9f)));
    }

    static Clay Laurel()
    {
        // This one leaf is reused for all fourteen places, which relies on Turn and Move leaving
        // it unchanged.
        var leaf = Ellipsoid(0.09f, 0.2f, 0.06f, 0).ShadeByDirection(0x1E8A3C, 0x3CC45C, 0xC8F8A0);
        var branch = Arc(0.68f, 0.045f, -80, 62, 0x9C7A2C);
        for (int i = 0; i < 7; i++)
        {
            // Runs from -72 to 60 degrees in steps of 22, which stays inside the branch's arc of
            // -80 to 62. A change to the count or the step needs a matching change to the arc.
            int degrees = -72 + i * 22;
            // A leaf points up, which is the direction of the branch at 0 degrees, so turning it
            // by the same angle makes it follow the curve. The extra -26 and +30 tilt it outwards
            // and inwards. The radii 0.8 and 0.56 lie 0.12 to either side of the branch at 0.68.
            float angle = degrees * MathF.PI / 180, cos = MathF.Cos(angle), sin = MathF.Sin(angle);
            // One leaf outside and one inside the branch
            branch = branch
                .Add(leaf.Turn(0, 0, degrees - 26).Move(0.8f * cos, 0.8f * sin, 0.04f))
                .Add(leaf.Turn(0, 0, degrees + 30).Move(0.56f * cos, 0.56f * sin, 0.04f));
        }
        // MirrorX comes before the final Turn, because it mirrors across x = 0 and would otherwise
        // double the slanted pose too.
        return branch.MirrorX()
            .Add(Ellipsoid(0.18f, 0.11f, 0.08f, Red).Turn(0, 0, 22).Move(0.14f, -0.74f, 0.1f).MirrorX()) // bow
            .Add(Ball(0.08f, Red).Move(0, -0.74f, 0.14f))
            .Turn(0, 14, 0).Scale(0.98f);
    }

    /// <summary>A medal for one of the three best players or teams of a month: a star on a rosette between laurel twigs.</summary>
    static Clay MasterMedal(Func<Clay, Clay> polish)
    {
        // Wider and longer than the leaf of Laurel, as only three of them make up a twig here.
        var leaf = Ellipsoid(0.12f, 0.27f, 0.08f, 0).ShadeByDirection(0x1E8A3C, 0x3CC45C, 0xC8F8A0);
        var twig = leaf.Turn(0, 0, -24).Move(0.8f, 0.16f, -0.06f)
            .Add(leaf.Turn(0, 0, -58).Move(0.72f, -0.24f, -0.02f))
            .Add(leaf.Turn(0, 0, -92).Move(0.46f, -0.6f, 0.02f));
        // Built lying flat, because RepeatAround goes around the vertical axis, and only then
        // turned to face the front. The 18 small discs sit 20 degrees apart at radius 0.68, about
        // 0.236 from centre to centre. That is just under their diameter of 0.24, so they form a
        // closed scalloped edge.
        var rosette = Cylinder(0.68f, 0.13f, 0.05f, 0)
            .Add(Cylinder(0.12f, 0.13f, 0.05f, 0).Move(0.68f, 0, 0).RepeatAround(18))
            .Turn(90, 0, 0);
        // The polish is applied while only rosette and ring are joined, so the blue disc, star and
        // leaves keep their own colours. The disc is 0.15 deep to each side against 0.13 for the
        // rosette and therefore shows in front of it. The twigs are added after the upward Move
        // and so keep their height.
        return polish(rosette.Add(Ring(0.54f, 0.08f, 0).Turn(90, 0, 0).Move(0, 0, 0.14f)))
            .Add(Cylinder(0.52f, 0.15f, 0.02f, 0x2F5BE0).Turn(90, 0, 0))
            .Add(Star(0).ShadeByDirection(0xFFC23A, 0xFFF6D8, 0xFFFFFF).Scale(0.47f).Move(0, 0.02f, 0.22f))
            .Move(0, 0.12f, 0).Add(twig.MirrorX()).Turn(0, 14, 0).Scale(0.98f);
    }

    /// <summary>A marble column for winners to stand on.</summary>
    static Clay Column()
    {
        const uint marble = 0xF4F6FF, shade = 0xC2CCF0;
        // The 16 cutters have radius 0.055 and stand at 0.45, so they reach in to 0.395 and leave
        // grooves 0.045 deep in the shaft of radius 0.44. They are taller than the shaft, so the
        // grooves run its full length.
        var shaft = Cylinder(0.44f, 0.8f, 0.02f, marble)
            .Cut(Cylinder(0.055f, 1, 0, shade).Move(0.45f, 0, 0).RepeatAround(16), 0.02f);
        return shaft
            .Add(Cylinder(0.52f, 0.05f, 0.04f, 0).Gold().Move(0, 0.66f, 0))
            .Add(Box(0.6f, 0.09f, 0.6f, 0.05f, marble).Move(0, 0.8f, 0))
            .Add(Cylinder(0.54f, 0.06f, 0.05f, shade).Move(0, -0.74f, 0))
            .Add(Box(0.62f, 0.08f, 0.62f, 0.04f, marble).Move(0, -0.86f, 0));
    }

    static Clay Podium()
    {
        // Half the height and the centre both follow from the top. For top = 0.3 the half height
        // is 0.52 and the centre -0.22, which spans -0.74 to 0.3. A top must lie above -0.74, or
        // the half height is no longer positive.
        static Clay Step(float x, float top, Func<Clay, Clay> polish) =>
            polish(Box(0.3f, (top + 0.74f) / 2, 0.36f, 0.05f, 0)).Move(x, (top - 0.74f) / 2, 0); // reaches from the ground, at -0.74, up to its top
        return Step(0, 0.3f, Parts.Gold)
            .Add(Step(-0.61f, 0, Parts.Silver))
            .Add(Step(0.61f, -0.2f, Parts.Bronze))
            .Add(Star(White).Scale(0.2f).Move(0, 0, 0.36f))
            .Move(0, 0.22f, 0);
    }

    /// <summary>The pointer of a wheel. It points down.</summary>
    static Clay WheelPointer() =>
        Rod(new(0, 0.34f, 0), new(0, -0.84f, 0), 0.46f, 0.05f, 0).ShadeByDirection(0xB4142E, 0xFF3F4E, 0xFFC0B8).Stretch(1, 1, 0.6f)
            .Add(Ring(0.34f, 0.09f, 0).Turn(90, 0, 0).Gold().Move(0, 0.36f, 0.2f)) // round badge with a gold rim
            .Add(Ellipsoid(0.26f, 0.26f, 0.12f, 0xFFF6D8).Move(0, 0.36f, 0.22f));

    static Clay LuckyWheel()
    {
        // The number of colours is tied to both 8s in the next statement: with fewer the index
        // would run past the end, and further ones would never show.
        uint[] colours = [Red, Yellow, 0x2F8BFF, 0xFF7AB8, 0x2FB85A, 0xFF8A1F, 0x8A3CF0, 0x35C8D8];
        // Angle divided by a full turn, plus 0.5, maps -pi to pi onto 0 to 1, and times 8 gives
        // the sector. Angle 0 gives 4, the green one. Exactly pi gives 8, which the remainder
        // brings back to 0. Sectors and bulbs are laid around the vertical axis, so they must come
        // before the Turn that stands the wheel up; pointer and stand are placed upright after it.
        return Cylinder(0.68f, 0.12f, 0.03f, White).Paint((p, _) => Colour(colours[(int)((Angle(p) / MathF.Tau + 0.5f) * 8) % 8]))
            .Add(Ring(0.7f, 0.11f, 0x6A24C8))
            .Add(Ball(0.055f, 0xFFF6A0).Move(0.7f, 0.1f, 0).RepeatAround(12)) // light bulbs
            .Add(Cylinder(0.16f, 0.2f, 0.07f, 0).Gold())
            .Turn(90, 0, 0).Move(0, 0.1f, 0)
            .Add(Rod(new(0, 0.98f, 0.16f), new(0, 0.66f, 0.2f), 0.12f, 0.03f, Red)) // pointer
            .Add(Rod(new(0.1f, -0.3f, -0.16f), new(0.4f, -0.86f, -0.1f), 0.1f, 0.12f, 0x6A24C8).MirrorX()) // legs of the stand
            .Add(Box(0.6f, 0.08f, 0.26f, 0.06f, 0x6A24C8).Move(0, -0.88f, 0))
            .Scale(0.96f);
    }

    /// <summary>
    /// The arc's lower end, at -62 degrees, lies near (0.17, 0.1) after the Move, where the slanted
    /// rod begins, so the blend joins them into one stroke. Shading comes last to cover stroke and
    /// dot alike.
    /// </summary>
    static Clay QuestionMark() =>
        Arc(0.36f, 0.19f, -62, 172, 0).Move(0, 0.42f, 0)
            .Blend(Rod(new(0.14f, 0.1f, 0), new(0, -0.22f, 0), 0.19f, 0.18f, 0), 0.1f)
            .Add(Ball(0.21f, 0).Move(0, -0.7f, 0))
            .ShadeByDirection(0x6A24C8, 0xA45CFF, 0xF0D8FF);

    /// <summary>
    /// The shackle is tilted and raised before the body is added, so the body stays straight. Its
    /// long left leg then ends at about y = 0.035 and, with its thickness of 0.13, dips into the
    /// body, whose top is at 0.02. The short right leg ends at about 0.5 and hangs free.
    /// </summary>
    static Clay OpenLock() =>
        Arc(0.36f, 0.13f, 0, 180, 0)
            .Add(Rod(new(-0.36f, 0, 0), new(-0.36f, -0.36f, 0), 0.13f, 0.13f, 0))
            .Add(Rod(new(0.36f, 0, 0), new(0.36f, -0.08f, 0), 0.13f, 0.13f, 0)) // the open end of the shackle
            .Steel()
            .Turn(0, 0, 16).Move(-0.04f, 0.48f, 0)
            .Add(Box(0.6f, 0.44f, 0.32f, 0.18f, 0).ShadeByDirection(0x149A48, 0x38D05C, 0xC4FFA0).Move(0, -0.42f, 0))
            .Add(Signs.Keyhole().Move(0, -0.34f, 0.28f));

    static Clay Flag(uint colour, Func<Vector3, bool>? pattern = null)
    {
        // A thin box, bent into waves
        var cloth = Solid(colour, p =>
        {
            // The wave is 0 at x = 0, so the cloth stays in line with the pole there. Near x =
            // 0.29 it peaks at 0.09, which shifts the cloth that far forwards and 0.054 upwards.
            float wave = 0.09f * MathF.Sin(p.X * 5.4f);
            var outside = Vector3.Abs(new(p.X - 0.56f, p.Y - 0.34f - wave * 0.6f, p.Z - wave)) - new Vector3(0.56f, 0.36f, 0.03f);
            // Taking off 0.04 thickens the box by that much and rounds its edges. Because of the
            // bend the result is not an exact distance, which distanceScale allows for.
            return BoxDistance(outside) - 0.04f;
        }, distanceScale: 0.8f);
        // Without a pattern the cloth gets a star at its centre, at z = 0.08, where its front
        // surface lies. With one, Navy is painted where the pattern holds, in cloth coordinates
        // before the final Move. The race flag's product of sines changes sign every pi / 15,
        // about 0.21, which gives chequers.
        cloth = pattern is null
            ? cloth.Add(Star(Yellow).Scale(0.2f).Stretch(1, 1, 0.6f).Move(0.56f, 0.34f, 0.08f))
            : cloth.Paint(Navy, pattern);
        return cloth
            .Add(Rod(new(-0.04f, 0.8f, 0), new(-0.04f, -0.9f, 0), 0.075f, 0.085f, Wood))
            .Add(Ball(0.13f, 0).Gold().Move(-0.04f, 0.86f, 0))
            .Move(-0.46f, 0, 0).Scale(0.96f);
    }

    static Clay Campfire()
    {
        // The rod's axis ends at x = -0.62 and 0.6, so painting beyond 0.66 colours just the tips
        // as cut wood. It is done before the log is copied, so each turned copy carries its own
        // pale ends.
        var log = Rod(new(-0.62f, -0.6f, 0.2f), new(0.6f, -0.6f, -0.12f), 0.14f, 0.14f, Wood).Paint(0xF4CE96, p => MathF.Abs(p.X) > 0.66f);
        return log
            .Add(log.Turn(0, 60, 0))
            .Add(log.Turn(0, 120, 0))
            .Add(Ellipsoid(0.15f, 0.1f, 0.13f, 0x9AA6C0).Move(0.78f, -0.76f, 0).RepeatAround(8)) // stones around the fire
            .Add(Tokens.Flame().Scale(0.8f).Move(0, 0.12f, 0))
            .Move(0, 0.06f, 0).Scale(0.96f);
    }

    /// <summary>
    /// The entrance cutter is centred on the front at z = 0.6 and reaches 0.3 back, so it makes a
    /// recess and not a tunnel. Pole, pennant and grass are added after the cut and are not
    /// affected by it.
    /// </summary>
    static Clay Tent() =>
        Plate(0.6f, 0.06f, 0xFF8A3C, new(-0.8f, -0.6f), new(0, 0.66f), new(0.8f, -0.6f))
            .Paint(0xFFE7B0, p => GridDistance(p.Z, 0.5f) < 0.09f && p.Z < 0.56f)
            .Cut(Plate(0.3f, 0.04f, 0x6A3A2C, new(-0.36f, -0.7f), new(0, 0.3f), new(0.36f, -0.7f)).Move(0, 0, 0.6f), 0.03f) // entrance
            .Add(Rod(new(0, 0.5f, 0.62f), new(0, 0.84f, 0.62f), 0.045f, 0.045f, DarkWood)) // tent pole with a pennant
            .Add(Plate(0.03f, 0.02f, Red, new(0, 0.86f), new(0.28f, 0.76f), new(0, 0.66f)).Move(0.02f, 0, 0.62f))
            .Add(Ellipsoid(0.86f, 0.08f, 0.76f, 0x6CCB48).Move(0, -0.66f, 0))
            .Move(0, -0.02f, -0.1f).Scale(0.92f);

    /// <summary>A pendant on a ribbon, one for each season.</summary>
    static Clay Charm(uint ribbon, Clay symbol) =>
        Box(0.12f, 0.36f, 0.06f, 0.03f, ribbon).Turn(0, 0, -20).Move(0.16f, 0.62f, -0.02f).MirrorX()
            .Add(Cylinder(0.56f, 0.12f, 0.05f, 0).Add(Ring(0.54f, 0.11f, 0)).Turn(90, 0, 0).Gold().Move(0, -0.26f, 0))
            .Add(Cylinder(0.46f, 0.05f, 0.02f, White).Turn(90, 0, 0) // face in a pale shade of the ribbon's colour
                .Paint((_, _) => Vector3.Lerp(Colour(ribbon), Vector3.One, 0.72f)).Move(0, -0.26f, 0.1f))
            .Add(symbol.Scale(0.62f).Move(0, -0.26f, 0.2f));

    static Clay MapleLeaf()
    {
        var lobe = Rod(new(0, 0, 0), new(0, 0.46f, 0), 0.19f, 0.03f, 0xF2653C);
        // Side lobes shrink with their angle: 52 degrees gives a scale of 0.896 and 104 gives
        // 0.792. All turn about the origin, where they meet.
        var lobes = new[] { 0, 52, -52, 104, -104 }.Select(turn => lobe.Scale(1 - MathF.Abs(turn) * 0.002f).Turn(0, 0, turn));
        return lobes.Aggregate((a, b) => a.Blend(b, 0.05f))
            .Add(Rod(new(0, -0.1f, 0), new(0.04f, -0.5f, 0), 0.05f, 0.045f, 0xC0441E))
            .Stretch(1, 1, 0.5f);
    }

    static Clay Snowflake(uint rgb)
    {
        // The twigs are mirrored while the arm still points straight up along x = 0; after a turn
        // MirrorX would no longer pair them along the arm.
        var arm = Rod(new(0, 0, 0), new(0, 0.5f, 0), 0.07f, 0.07f, rgb)
            .Add(Rod(new(0, 0.26f, 0), new(0.17f, 0.42f, 0), 0.06f, 0.06f, rgb).MirrorX());
        return Repeat(6, i => arm.Turn(0, 0, i * 60));
    }

    /// <summary>
    /// Each petal is moved out first and turned second, which swings it around the centre. The
    /// other way round, all five would sit at the same spot.
    /// </summary>
    static Clay Blossom() =>
        Repeat(5, i => Ellipsoid(0.19f, 0.24f, 0.1f, 0xFF9AC8).Move(0, 0.29f, 0).Turn(0, 0, i * 72))
            .Add(Ball(0.15f, Yellow).Move(0, 0, 0.04f));

    /// <summary>
    /// The ball is the start value of Aggregate, so the rays are joined to it one by one. Their
    /// axes begin at 0.34, outside the ball's 0.31, but their thickness of 0.1 makes them overlap
    /// it.
    /// </summary>
    static Clay Sun() =>
        Enumerable.Range(0, 8).Select(i => Rod(new(0, 0.34f, 0), new(0, 0.54f, 0), 0.1f, 0.03f, 0xFF9A1F).Turn(0, 0, i * 45))
            .Aggregate(Ball(0.31f, Yellow), (a, b) => a.Add(b));

    /// <summary>
    /// One wing is tilted and then mirrored, so both rise in the same V. The fold is drawn facing
    /// the front like the wings and needs its quarter turn to stand at right angles between them.
    /// </summary>
    static Clay PaperPlane() =>
        Plate(0.03f, 0.02f, White, new(0, 0.94f), new(0.74f, -0.66f), new(0.1f, -0.4f)).Turn(0, -16, 0).Paint(0xDCEBFF, p => p.X > 0.3f).MirrorX()
            .Add(Plate(0.035f, 0.02f, 0x9CC4FF, new(-0.34f, -0.46f), new(0, 0.9f), new(0, -0.46f)).Turn(0, 90, 0)) // the fold below the wings
            .Turn(-56, 0, 0).Turn(0, 70, 22).Scale(0.98f);

    static Clay TreasureMap()
    {
        // The first test keeps to a band around a sine curve, the second breaks it into dashes
        // that repeat every 0.185 or so, and the last ends it at x = 0.3, short of the cross at
        // 0.46.
        static bool IsOnPath(float x, float y) =>
            MathF.Abs(y - 0.26f * MathF.Sin(x * 4)) < 0.045f && MathF.Sin(x * 34) > -0.2f && x is > -0.56f and < 0.3f;
        // Two strokes from the centre to the right become a full cross by mirroring, which has to
        // happen before the cross is moved away from x = 0.
        var cross = Rod(new(0, 0, 0), new(0.1f, 0.1f, 0), 0.045f, 0.045f, Red)
            .Add(Rod(new(0, 0, 0), new(0.1f, -0.1f, 0), 0.045f, 0.045f, Red))
            .MirrorX();
        return Box(0.76f, 0.54f, 0.05f, 0.03f, 0xFFE2A4)
            .Paint(DarkWood, p => IsOnPath(p.X, p.Y))
            .Paint(0x8CCBE8, p => new Vector2(p.X + 0.5f, p.Y - 0.34f).Length() < 0.17f) // lake
            .Add(Rod(new(-0.78f, -0.54f, 0.04f), new(-0.78f, 0.54f, 0.04f), 0.13f, 0.13f, 0xF0C47A)) // rolled-up ends
            .Add(Rod(new(0.78f, -0.54f, 0.04f), new(0.78f, 0.54f, 0.04f), 0.13f, 0.13f, 0xF0C47A))
            .Add(cross.Move(0.46f, 0.22f, 0.07f))
            .Turn(0, 0, 8).Scale(0.98f);
    }

    /// <summary>
    /// The entrance is cut once wall and gable are joined, so it goes through both, and before roof
    /// and bone are added. Each roof slope is a rod of radius 0.1 stretched sixfold in depth, to
    /// 0.6, so it juts out 0.1 beyond the walls at 0.5.
    /// </summary>
    static Clay Kennel() =>
        Box(0.56f, 0.4f, 0.5f, 0.04f, 0xF2A85C).Paint(0xD8863C, p => MathF.Abs(MathF.Sin(p.Y * 15)) < 0.16f).Move(0, -0.42f, 0)
            .Add(Plate(0.48f, 0.03f, 0xF2A85C, new(-0.54f, -0.06f), new(0, 0.44f), new(0.54f, -0.06f))) // gable
            .Cut(Rod(new(0, -0.76f, 0.5f), new(0, -0.36f, 0.5f), 0.26f, 0.26f, 0x6A3A2C), 0.03f) // entrance
            .Add(Rod(new(0, 0.5f, 0), new(0.72f, -0.14f, 0), 0.1f, 0.1f, Red).Stretch(1, 1, 6).MirrorX()) // roof
            .Add(Rod(new(-0.12f, 0, 0), new(0.12f, 0, 0), 0.05f, 0.05f, White) // a bone above the entrance
                .Add(Ball(0.07f, White).Move(0.14f, 0.05f, 0).Add(Ball(0.07f, White).Move(0.14f, -0.05f, 0)).MirrorX())
                .Move(0, 0.14f, 0.52f))
            .Move(0, 0.14f, 0).Scale(0.94f);

    static Clay Signpost()
    {
        // The arm is drawn with its tip to the right; a negative side turns it half round to point
        // left. The side is also a factor of the sideways shift, so it should be 1 or -1.
        static Clay Arm(uint rgb, float y, int side, float turn) =>
            Plate(0.07f, 0.04f, rgb, new(-0.5f, 0.16f), new(0.4f, 0.16f), new(0.62f, 0), new(0.4f, -0.16f), new(-0.5f, -0.16f))
                .Turn(0, side < 0 ? 180 : 0, turn).Move(side * 0.08f, y, 0.08f);
        return Rod(new(0, -0.86f, 0), new(0, 0.82f, 0), 0.11f, 0.09f, DarkWood)
            .Add(Arm(0xFF8A3C, y: 0.5f, side: 1, turn: 4))
            .Add(Arm(0x35B8E8, y: 0.12f, side: -1, turn: 5))
            .Add(Arm(0x8CCB4A, y: -0.24f, side: 1, turn: -4))
            .Add(Ellipsoid(0.4f, 0.12f, 0.34f, 0x6CCB48).Move(0, -0.88f, 0));
    }

    /// <summary>
    /// The rock's top ends at about y = 0.02, inside the grass, which reaches down to -0.14 and is
    /// wider, so the joint is hidden.
    /// </summary>
    static Clay Island() =>
        Ellipsoid(0.86f, 0.2f, 0.74f, 0x7CD04A).Move(0, 0.06f, 0)
            .Add(Cone(0.14f, 0.76f, 0.36f, 0.08f, 0xA8744E) // rock below the grass, narrower towards the bottom
                .Paint(0xC4906A, p => MathF.Sin(p.Y * 15 + p.X * 3) > 0.4f).Stretch(1, 1, 0.86f).Move(0, -0.34f, 0))
            .Add(Rod(new(0.3f, 0.1f, -0.1f), new(0.3f, 0.44f, -0.1f), 0.07f, 0.06f, DarkWood)) // tree
            .Add(Ball(0.27f, 0x3CB85A).Move(0.3f, 0.62f, -0.1f))
            .Add(Ball(0.18f, 0x58CC6C).Move(0.1f, 0.46f, 0))
            .Add(Ellipsoid(0.1f, 0.07f, 0.1f, 0xFF8FC4).Move(-0.4f, 0.26f, 0.2f)) // flowers
            .Add(Ellipsoid(0.08f, 0.06f, 0.08f, Yellow).Move(-0.14f, 0.24f, 0.4f))
            .Scale(1.02f);

    /// <summary>
    /// The tails start around the star, thin out from about 0.2 to 0.02 and run backwards in z,
    /// which keeps them behind it.
    /// </summary>
    static Clay Comet() =>
        Rewards.GoldStar().Scale(0.62f).Turn(0, 0, 14).Move(-0.34f, -0.3f, 0.1f)
            .Add(Rod(new(-0.2f, -0.1f, -0.1f), new(0.84f, 0.6f, -0.2f), 0.22f, 0.02f, 0xFF7AB8)) // tails
            .Add(Rod(new(-0.3f, 0.06f, -0.12f), new(0.5f, 0.84f, -0.2f), 0.2f, 0.02f, 0x5CC8FF))
            .Add(Rod(new(0, -0.3f, -0.12f), new(0.9f, 0.2f, -0.2f), 0.18f, 0.02f, 0xFFE23A));

    static Clay Bubbles()
    {
        // Painted before the Move, so y = 0 is the bubble's own middle. The tint grows from 0
        // there to at most 0.8, white above and pink below; with radius 0.5, y = 0.25 gives 0.5.
        // The radius must not be 0, as the paint divides by it. The reflection's size and place
        // scale with the radius, so it sits on the upper left front at each size.
        static Clay Bubble(float radius, float x, float y, float z) =>
            Ball(radius, 0xA8E8FF)
                .Paint((p, old) => Vector3.Lerp(old, p.Y > 0 ? Vector3.One : Colour(0xFFB8E8), Math.Clamp(MathF.Abs(p.Y) / radius, 0, 0.8f)))
                .Add(Ball(radius * 0.2f, White).Move(-radius * 0.45f, radius * 0.5f, radius * 0.66f)) // reflection
                .Move(x, y, z);
        return Bubble(0.5f, -0.28f, -0.26f, 0)
            .Add(Bubble(0.34f, 0.5f, 0.1f, 0.1f))
            .Add(Bubble(0.24f, -0.06f, 0.56f, 0))
            .Add(Bubble(0.15f, 0.42f, -0.52f, 0.2f))
            .Add(Bubble(0.12f, 0.4f, 0.72f, 0));
    }
}
