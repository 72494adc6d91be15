/*
 * Builds the icons of things that players win or own, and lends some of them, such as the coin,
 * the heart and the gift, to other icons. The recipes mostly vary a few builders by colour. Where
 * the metal varies too, the builder takes a function, polish, and calls it on the pieces of colour
 * 0. Pieces with colours of their own join after the polish or the shading, so the order of the
 * calls in a chain matters. Chests and gifts are put together from a body and a lid, which the
 * closed and open forms share.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Icons of rewards and other things that players own. Colour 0 means that a piece is painted later, for example with
/// <see cref="Parts.Gold"/>.
/// </summary>
static class Rewards
{
    /// <summary>
    /// The entries are set through the indexer, so a repeated name would silently replace the
    /// earlier recipe instead of failing.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["coin"] = Coin,
        ["coins"] = Coins,
        ["heart"] = Heart,
        ["heart_infinite"] = () => Heart().WithInfinitySign(),
        ["star"] = GoldStar,
        ["star_friend"] = () => GoldStar().Face(0, 0.04f, 1.5f, 0xFF8A5C).TurnToPlayer(),
        ["star_front"] = () => GoldStar().TurnToPlayer(),
        ["double_crown"] = () => Specials.Crown().Turn(0, 0, 14).Scale(0.62f).Move(-0.34f, 0.36f, -0.4f)
            .Add(Specials.Crown().Turn(0, 0, -8).Scale(0.74f).Move(0.2f, -0.24f, 0.3f)),
        ["chest"] = () => Chest(0xB45A1E, 0xDE8436),
        ["chest_green"] = () => Chest(0x1E8A4A, 0x3CC468),
        ["chest_blue"] = () => Chest(0x2458C8, 0x4690FF),
        ["chest_purple"] = () => Chest(0x7434CC, 0xA868FA),
        ["chest_red"] = () => Chest(0xBE2440, 0xFA5064),
        ["chest_silver"] = () => Chest(0x6F82B4, 0xCBD8F0, BlueBands),
        ["chest_gold"] = () => Chest(0xD8780C, 0xFFC42A, PurpleBands),
        ["chest_open"] = () => OpenChest(0xB45A1E, 0xDE8436),
        ["chest_open_green"] = () => OpenChest(0x1E8A4A, 0x3CC468),
        ["chest_open_blue"] = () => OpenChest(0x2458C8, 0x4690FF),
        ["chest_open_purple"] = () => OpenChest(0x7434CC, 0xA868FA),
        ["chest_open_red"] = () => OpenChest(0xBE2440, 0xFA5064),
        ["chest_open_silver"] = () => OpenChest(0x6F82B4, 0xCBD8F0, BlueBands),
        ["chest_open_gold"] = () => OpenChest(0xD8780C, 0xFFC42A, PurpleBands),
        ["gift"] = () => Gift(),
        ["gift_blue"] = () => Gift(0x2F7BF0, 0x5CA4FF),
        ["gift_green"] = () => Gift(0x22A854, 0x4CD47A),
        ["gift_purple"] = () => Gift(0x8A3CF0, 0xB070FF),
        ["gift_open"] = () => OpenGift(0xFF4F94, 0xFF74AC, 0xC42468),
        ["gift_open_blue"] = () => OpenGift(0x2F7BF0, 0x5CA4FF, 0x1A4CA8),
        ["gift_open_purple"] = () => OpenGift(0x8A3CF0, 0xB070FF, 0x5A1EAE),
        ["cup_bronze"] = () => Cup(Parts.Bronze),
        ["cup_silver"] = () => Cup(Parts.Silver),
        ["cup_gold"] = () => Cup(Parts.Gold),
        ["cup_emerald"] = () => Cup(Parts.Emerald),
        ["cup_ruby"] = () => Cup(Parts.Ruby),
        ["cup_diamond"] = () => Cup(Parts.Diamond),
        ["medal"] = Medal,
        ["ticket_silver"] = () => Ticket(0xDCE6F6, 0x8496BE),
        ["ticket_gold"] = () => Ticket(0xFFC61C, 0xE8800C),
        ["key"] = Key,
        ["noads"] = NoAds,
        // A limited time without ads; "noads" means no ads ever again
        ["adfree"] = () => NoAds().Scale(0.86f).Move(-0.1f, 0.1f, 0).Add(Boosters.Clock().Scale(0.44f).Move(0.46f, -0.42f, 0.5f)),
    };

    const uint Amber = 0xE87E08, Red = 0xF5333F;

    public static Clay GoldStar() => Star(0).ShadeByDirection(0xF59A0C, 0xFFCB20, 0xFFF3A0);

    /// <summary>
    /// Built lying flat, with its axis along Y, and then turned by 90 degrees to face the viewer.
    /// The rim's half height is 0.17 * 1.2 = 0.204 against 0.16 for the disc, so it stands about
    /// 0.04 above both faces.
    /// </summary>
    public static Clay Coin()
    {
        // Flattened along Z and moved to 0.2, where it reaches into the front face. The copy
        // turned by 180 degrees below does the same at the back.
        var star = Star(Amber).Scale(0.62f).Stretch(1, 1, 0.4f).Move(0, 0, 0.2f);
        // The stars are cut out after Gold, so that the polish is applied to the plain disc and
        // rim and not to the amber.
        return Cylinder(0.84f, 0.16f, 0.06f, 0).Add(Ring(0.79f, 0.17f, 0).Stretch(1, 1.2f, 1)).Turn(90, 0, 0).Gold()
            .Cut(star.Add(star.Turn(0, 180, 0)), 0.03f);
    }

    static Clay Coins()
    {
        // One coin serves for both piles and the loose one. Its rim is about 0.19 thick after
        // scaling, and the piles rise by 0.17 a coin, so neighbours touch without a gap. The shift
        // i * 7 % 3 runs 0, 1, 2, 0, 1 for five coins, in units of 0.03.
        var coin = Coin().Scale(0.46f);
        // Each coin is shifted a little, so that the pile looks untidy.
        Clay Pile(int height, float x, float z) =>
            Repeat(height, i => coin.Turn(-90, 200 + i * 20, 0).Move(x + i * 7 % 3 * 0.03f, i * 0.17f - 0.68f, z));
        return Pile(5, -0.42f, -0.1f).Add(Pile(3, 0.4f, -0.2f)).Add(coin.Turn(-20, 14, 0).Move(0.1f, -0.38f, 0.5f));
    }

    /// <summary>
    /// The function is negative inside the heart and 0 on its surface. It isn't a true distance:
    /// along Z it grows 1.5 times as fast as the way travelled. The scale of 0.55 brings that down
    /// to about 0.83, so check it again if you raise a factor.
    /// </summary>
    public static Clay Heart() => Solid(0xFF2B4E, p =>
    {
        // A ball whose sides are pulled up. This makes a notch above and a point below, and the front stays smooth.
        float side = MathF.Sqrt(p.X * p.X + 0.002f); // |X|, with a small addition that rounds the crease in the middle
        // With Z = 0, the upper edge lies at about Y = 0.66 in the middle but at 0.83 for X = 0.5,
        // which is the notch. The lower edge lies at about -0.86 in the middle and -0.45 for X =
        // 0.5, which is the point.
        return new Vector3(p.X * 0.92f, 1.1f * p.Y - 0.7f * side + 0.14f, p.Z * 1.5f).Length() - 0.84f;
    }, distanceScale: 0.55f);

    /// <summary>Adds an infinity sign to a thing.</summary>
    public static Clay WithInfinitySign(this Clay thing)
    {
        // 41 points make 40 steps, and the last point falls on the first, so the loop closes. For
        // example, i = 0 gives (0.54, 0), i = 5 about (0.25, 0.21), and i = 10 the crossing in the
        // origin.
        var loop = Enumerable.Range(0, 41).Select(i => // a lemniscate
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 40);
            return new Vector3(0.54f * cos, 0.62f * sin * cos, 0) / (1 + sin * sin);
        }).ToArray();
        // The purple tube is thinner than the white one but lies 0.1 further forward, so it shows
        // in front with a white border. The thing is scaled before the sign is added, which keeps
        // the sign at one size for all things.
        return thing.Scale(0.92f).Move(0, 0.06f, 0)
            .Add(Tube(0xFFFFFF, 0.15f, loop).Add(Tube(0x7B3DF5, 0.1f, loop).Move(0, 0, 0.1f)).Move(0.24f, -0.46f, 0.6f));
    }

    static Clay BlueBands(Clay bands) => bands.ShadeByDirection(0x1E5CD8, 0x3C9CFF, 0xD0F0FF);

    static Clay PurpleBands(Clay bands) => bands.ShadeByDirection(0x6A24C8, 0xA45CFF, 0xF0D8FF);

    /// <summary>The lid of a chest. Its hinge, at the back, is in the origin. <paramref name="polish"/> paints the metal bands.</summary>
    static Clay Lid(uint dark, uint light, Func<Clay, Clay> polish) =>
        Cylinder(0.54f, 0.8f, 0.08f, light).Paint(dark, p => MathF.Abs(MathF.Sin(MathF.Atan2(p.X, p.Z) * 4)) < 0.1f)
            .Add(polish(Cylinder(0.6f, 0.12f, 0.05f, 0)).Move(0, 0.48f, 0))
            .Add(polish(Cylinder(0.6f, 0.12f, 0.05f, 0)).Move(0, -0.48f, 0))
            .Turn(0, 0, 90).Cut(Box(2, 1, 2, 0, dark).Move(0, -1, 0)) // only the upper half of the cylinder remains
            .Add(polish(Box(0.85f, 0.07f, 0.59f, 0.05f, 0)))
            .Cut(Cylinder(0.46f, 0.7f, 0.06f, dark).Turn(0, 0, 90).Move(0, -0.1f, 0))
            .Move(0, 0, 0.56f);

    /// <summary>
    /// The box is painted light except for 0.03 on either side of its middle, which leaves a dark
    /// seam between two boards. The bands stand at X = 0.48 to meet those of the lid, so move both
    /// together.
    /// </summary>
    static Clay ChestBody(uint dark, uint light, Func<Clay, Clay> polish) =>
        Box(0.8f, 0.36f, 0.52f, 0.08f, dark).Paint(light, p => MathF.Abs(p.Y) > 0.03f)
            .Add(polish(Box(0.12f, 0.38f, 0.58f, 0.06f, 0)).Move(0.48f, 0, 0).MirrorX());

    static Clay ChestLock() => Box(0.19f, 0.2f, 0.1f, 0.07f, 0).Gold()
        .Add(Ball(0.07f, 0x6A3410).Add(Rod(new(0, 0, 0), new(0, -0.1f, 0), 0.035f, 0.05f, 0x6A3410)).Move(0, 0.02f, 0.07f)); // keyhole

    /// <summary>
    /// A method can't be the default value of a parameter, so this overload supplies gold bands.
    /// </summary>
    static Clay Chest(uint dark, uint light) => Chest(dark, light, Parts.Gold);

    /// <summary>
    /// The body's top lies at -0.4 + 0.36 = -0.04. The lid has its hinge in the origin, so it moves
    /// back by 0.56, which undoes the shift at the end of Lid and centres it over the body. The
    /// lock covers the seam between the two.
    /// </summary>
    internal static Clay Chest(uint dark, uint light, Func<Clay, Clay> polish) =>
        ChestBody(dark, light, polish).Move(0, -0.4f, 0)
            .Add(Lid(dark, light, polish).Move(0, 0.02f, -0.56f))
            .Add(ChestLock().Move(0, -0.02f, 0.6f))
            .Move(0, 0.08f, 0).Scale(0.94f);

    static Clay OpenChest(uint dark, uint light) => OpenChest(dark, light, Parts.Gold);

    /// <summary>
    /// The lid is turned before it is moved, because only then does it swing about its hinge. The
    /// body stays solid: the heap of gold is centred on its top, at Y = -0.04, and hides it with
    /// its upper half. The lock sits lower than on a closed chest, on the body alone.
    /// </summary>
    internal static Clay OpenChest(uint dark, uint light, Func<Clay, Clay> polish) =>
        ChestBody(dark, light, polish).Move(0, -0.4f, 0)
            .Add(Lid(dark, light, polish).Turn(-84, 0, 0).Move(0, 0.02f, -0.46f))
            .Add(Ellipsoid(0.7f, 0.26f, 0.42f, 0).Move(0, -0.04f, 0).Gold()) // a heap of gold with three coins on it
            .Add(Coin().Scale(0.25f).Turn(-50, 20, 0).Move(-0.34f, 0.18f, 0.2f))
            .Add(Coin().Scale(0.25f).Turn(-40, -14, 0).Move(0.28f, 0.18f, 0.22f))
            .Add(Coin().Scale(0.25f).Turn(-16, 0, 0).Move(-0.02f, 0.3f, 0))
            .Add(ChestLock().Move(0, -0.18f, 0.58f))
            .Move(0, -0.12f, 0.1f).Scale(0.82f);

    /// <summary>
    /// A dot appears where the product of the three sines comes near 1. On the sides, 0.6 * 14 =
    /// 8.4 gives a sine of 0.85, which leaves room for dots above 0.7. A different size or factor
    /// can bring that sine below 0.7, and then the dots vanish from those sides.
    /// </summary>
    static Clay GiftBox(uint rgb, uint dots = 0xFFFFFF) =>
        Box(0.6f, 0.44f, 0.6f, 0.08f, rgb).Paint(dots, p => MathF.Sin(p.X * 14) * MathF.Sin(p.Y * 14) * MathF.Sin(p.Z * 14) > 0.7f).Move(0, -0.42f, 0)
            .Add(Box(0.14f, 0.45f, 0.63f, 0.04f, 0).Add(Box(0.63f, 0.45f, 0.14f, 0.04f, 0)).Gold().Move(0, -0.42f, 0)); // two crossed ribbons

    static Clay GiftLid(uint rgb)
    {
        var loop = Ring(0.2f, 0.1f, 0).Turn(90, 0, 0).Stretch(1.25f, 0.9f, 1.3f).Turn(0, 0, 30).Move(0.3f, 0.5f, 0).MirrorX();
        // Gold is called inside the outer Add, so it gilds the ribbons, loops and knot but leaves
        // the lid in its own colour.
        return Box(0.7f, 0.15f, 0.7f, 0.08f, rgb).Move(0, 0.08f, 0)
            .Add(Box(0.16f, 0.16f, 0.73f, 0.05f, 0).Add(Box(0.73f, 0.16f, 0.16f, 0.05f, 0)).Move(0, 0.09f, 0) // ribbons with a bow
                .Add(loop).Add(Ball(0.15f, 0).Move(0, 0.36f, 0))
                .Gold());
    }

    /// <summary>
    /// The table calls this through a lambda even without arguments, because a method with optional
    /// parameters doesn't convert to Func&lt;Clay&gt;.
    /// </summary>
    public static Clay Gift(uint dark = 0xFF4F94, uint light = 0xFF74AC, uint dots = 0xFFFFFF) =>
        GiftBox(dark, dots).Add(GiftLid(light)).Move(0, 0.04f, 0);

    /// <summary>
    /// The cutter reaches from Y = -0.4 to 0.2, past the top of the box at 0.02, so the box opens
    /// upwards with walls 0.1 thick.
    /// </summary>
    static Clay OpenGift(uint dark, uint light, uint inside) =>
        GiftBox(dark).Cut(Box(0.5f, 0.3f, 0.5f, 0.04f, inside).Move(0, -0.1f, 0))
            .Add(GiftLid(light).Turn(-58, 0, -20).Move(0.16f, 0.3f, -0.72f))
            .Add(GoldStar().Scale(0.5f).Turn(0, 0, 14).Move(-0.1f, 0.24f, 0.16f))
            .Add(Ball(0.16f, 0x36B8FF).Move(0.34f, 0.02f, 0.3f))
            .Add(Ball(0.14f, 0x5CD84A).Move(-0.46f, 0.02f, 0.34f))
            .Scale(0.82f).Move(-0.04f, -0.04f, 0.1f);

    static Clay Cup(Func<Clay, Clay> polish)
    {
        // The box removes all above Y = 0.1, and the smaller ellipsoid hollows out the rest. The
        // ring comes after both cuts, which would otherwise bite into it, and covers the raw edge
        // as a lip.
        var bowl = Ellipsoid(0.58f, 0.78f, 0.58f, 0)
            .Cut(Box(1, 0.5f, 1, 0, 0).Move(0, 0.6f, 0))
            .Cut(Ellipsoid(0.46f, 0.6f, 0.46f, 0).Move(0, 0.12f, 0), 0.04f)
            .Add(Ring(0.56f, 0.08f, 0).Move(0, 0.12f, 0));
        var cup = bowl.Move(0, 0.6f, 0).Add(Arc(0.25f, 0.09f, -120, 150, 0).Move(0.66f, 0.42f, 0).MirrorX()) // handles
            .Add(Cone(0.28f, 0.1f, 0.2f, 0.04f, 0).Move(0, -0.34f, 0))
            .Add(Ellipsoid(0.2f, 0.1f, 0.2f, 0).Move(0, -0.16f, 0));
        // The whole cup is polished in one call. The plinth and the star follow, as they have
        // colours of their own.
        return polish(cup)
            .Add(Cylinder(0.46f, 0.17f, 0.07f, 0x5A3C9C).Move(0, -0.64f, 0)) // plinth
            .Add(GoldStar().Scale(0.34f).Move(0, 0.34f, 0.5f))
            .Scale(0.98f);
    }

    static Clay Medal()
    {
        // side is 1 for the right band and -1 for the left. It mirrors the lean and the position,
        // so the bands form a V, and it sets them at Z = -0.1 and 0.1, so that one passes behind
        // the other where they meet.
        static Clay Band(float side) => Box(0.2f, 0.5f, 0.08f, 0.04f, 0x2F7BFF).Paint(0xFFFFFF, p => MathF.Abs(p.X) < 0.06f).Turn(0, 0, -side * 26)
            .Move(side * 0.26f, 0.5f, -0.1f * side);
        return Band(1).Add(Band(-1))
            .Add(Coin().Scale(0.68f).Move(0, -0.32f, 0.14f));
    }

    /// <summary>
    /// The sine repeats every 0.24 of Y and is above -0.2 for a little more than half of that, so
    /// the dashes are slightly longer than the gaps.
    /// </summary>
    static Clay Ticket(uint light, uint dark) =>
        Box(0.9f, 0.52f, 0.16f, 0.08f, light)
            .Paint(dark, p => MathF.Abs(p.X) is > 0.5f and < 0.57f && MathF.Sin(p.Y * 26) > -0.2f) // dashed lines where the ends tear off
            .Paint(dark, p => MathF.Abs(p.X) < 0.44f && MathF.Abs(p.Y) is > 0.36f and < 0.42f) // lines along the top and bottom
            .Cut(Cylinder(0.18f, 0.4f, 0, dark).Turn(90, 0, 0).Move(0.92f, 0, 0).MirrorX()) // round notches at both ends
            .Add(Star(Red).Scale(0.34f).Move(0, 0, 0.14f))
            .Turn(0, 0, 18);

    /// <summary>
    /// The red shading comes before the disc and the letters, which keep their own colours. The bar
    /// lies further forward than the letters and so crosses them out.
    /// </summary>
    static Clay NoAds() =>
        Ring(0.84f, 0.12f, 0).Turn(90, 0, 0)
            .Add(Rod(new(-0.58f, 0.58f, 0.14f), new(0.58f, -0.58f, 0.14f), 0.075f, 0.075f, 0))
            .ShadeByDirection(0xC0142E, 0xFF3F4E, 0xFFB0A8)
            .Add(Cylinder(0.84f, 0.05f, 0.02f, 0xFFFFFF).Turn(90, 0, 0))
            .Add(Letters.Create('A', 0x2A3568).Scale(0.43f).Move(-0.31f, 0, 0.03f))
            .Add(Letters.Create('D', 0x2A3568).Scale(0.43f).Move(0.33f, 0, 0.03f));

    /// <summary>
    /// The heart is added after Gold and sits in the middle of the ring, at Y = 0.48. The last turn
    /// tilts all the parts together.
    /// </summary>
    static Clay Key() =>
        Ring(0.3f, 0.15f, 0).Turn(90, 0, 0).Move(0, 0.48f, 0)
            .Add(Rod(new(0, 0.2f, 0), new(0, -0.82f, 0), 0.13f, 0.13f, 0)).Add(Ring(0.13f, 0.08f, 0).Move(0, 0.02f, 0))
            .Add(Box(0.2f, 0.11f, 0.11f, 0.05f, 0).Move(0.24f, -0.76f, 0)) // the key's teeth
            .Add(Box(0.16f, 0.1f, 0.11f, 0.05f, 0).Move(0.2f, -0.44f, 0))
            .Gold()
            .Add(Heart().Scale(0.2f).Move(0, 0.48f, 0))
            .Turn(0, 0, -32);
}
