/*
 * Builds a beach as one clay vista and tells where points of it appear on the screen. Beach, Sea
 * and Gold place ready-made pieces in world coordinates, where Z falls towards the horizon, and
 * the landscape sprite is made from the resulting vista. ToScreen projects through that same
 * vista, so points from NumberPosition and SeatPosition match the bollards in the picture. The
 * surf and the parrot are sprites of their own, outside the vista.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>A sandy island with a crate full of gold. A parrot on one of five bollards shows how much the next win is worth.</summary>
public static class TreasureBeach
{
    const uint White = 0xFFFFFF, Wood = 0xB8743C, Dark = 0x7E4A28, Sand = 0xDDB87A;

    /// <summary>
    /// WaveWidth sets both the colour bands in Water and the spacing of the foam rows in Sea, so
    /// the two stay aligned when it changes.
    /// </summary>
    const float ShoreZ = -3.9f, WaveWidth = 0.56f, BollardZ = -0.72f, HorizonZ = -5.98f;

    /// <summary>The colours of the waves, from the shore outward.</summary>
    static readonly Vector3[] waveColours =
        [new(0.30f, 0.74f, 0.72f), new(0.20f, 0.64f, 0.68f), new(0.15f, 0.56f, 0.64f), new(0.13f, 0.50f, 0.61f), new(0.16f, 0.52f, 0.64f)];

    static readonly (float X, float Z, float Size)[] dunes = [(-2.1f, -3, 1.5f), (0.2f, -2.95f, 1.9f), (2.5f, -3.05f, 1.6f)];

    /// <summary>
    /// The number after each shape is a radius that reaches a little past it, such as 1.02 for an
    /// ellipsoid of half-width 1. A shape that grows needs a larger radius, too.
    /// </summary>
    static readonly SceneryPiece
        dune = new(() => Ellipsoid(1, 0.3f, 0.7f, Sand), 1.02f),
        foam = new(Foam, 0.72f),
        bollard = new(Bollard, Radius: 0.72f, CentreHeight: 0.5f),
        palm = new(Palm, 1.7f, 1.3f),
        heap = new(static () => Ellipsoid(0.7f, 0.5f, 0.46f, 0).Gold(), 0.74f),
        coin = new(static () => ClayIcons.All["coin"].Scale(0.24f), 0.26f), crown = new(static () => ClayModels.All["crown"].Scale(0.36f), 0.38f),
        gem = new(static () => ClayIcons.All["gem"].Scale(0.2f), 0.22f),
        greenGem = new(static () => ClayIcons.All["gem_green"].Scale(0.2f), 0.22f),
        shovel = new(Shovel, 0.74f, 0.6f),
        crate = SceneryPiece.FromCatalogue("crate", footDepth: 0.9f), barrel = new(Barrel, 0.56f, 0.42f),
        map = new(() => ClayIcons.All["treasuremap"].Scale(0.5f).Turn(-80, 0, 0).Move(0, 0.06f, 0), 0.52f),
        boat = new(() => ClayModels.All["sailboat"].Scale(0.4f).Move(0, 0.34f, 0), 0.42f, 0.34f);

    /// <summary>Returns the position of a bollard. They are counted from 0, from the left.</summary>
    static Vector3 BollardAt(int slot) => new((slot - 2) * 0.94f - 0.04f, 0, BollardZ);

    /// <summary>Returns the position of the number on a bollard.</summary>
    public static Vector3 NumberPosition(int slot) => BollardAt(slot) + new Vector3(0, 0.44f * BollardScale(slot), 0.4f);

    /// <summary>Returns the position of a character that sits on a bollard.</summary>
    public static Vector3 SeatPosition(int slot) => BollardAt(slot) + new Vector3(0, 0.9f * BollardScale(slot), 0);

    /// <summary>
    /// Grows from 0.72 at slot 0 to 1.12 at slot 4. The drawn bollard, its number and its seat all
    /// use this scale, so they keep together.
    /// </summary>
    static float BollardScale(int slot) => 0.72f + slot * 0.1f;

    /// <summary>
    /// The ground is solid where both terms are below 0. Its surface is at -0.02 on sand and at
    /// -0.12 on water, and it ends at HorizonZ, which leaves the sky visible beyond.
    /// </summary>
    static readonly ClayVista vista = new(elevation: 34, RectNode.UnitsPerWorld)
    {
        Objects = static () =>
        [
            .. Sea(), .. Beach(),
            .. Gold(), crate.At(new(-0.3f, -0.26f, -2.7f), 1.2f, new(-4, -14, 4)),
            palm.At(new(-2.15f, -0.1f, -3.2f), 0.86f, new(0, 30, 0)), palm.At(new(2.9f, -0.1f, -3.7f), 0.74f, new(0, 190, 0)),
            shovel.At(new(-1.75f, 0, -2.1f), 0.95f, new(0, 10, 14)),
            barrel.At(new(1.3f, -0.06f, -3.2f), 0.9f, new(0, 0, -8)),
            map.At(new(-1.45f, 0.02f, -1.75f), 0.9f, new(0, 20, 0)),
            .. Enumerable.Range(0, 5).Select(static slot => bollard.At(BollardAt(slot), BollardScale(slot))),
        ],
        Ground = Solid(Sand, static p => MathF.Max(p.Y + (IsSand(p) ? 0.02f : 0.12f), HorizonZ - p.Z)).Paint(Water),
        Sky = PaintedSkies.WithSun(0x4CC8E8, 0xFFF0C8, 0xFFF8D0, sunY: 560),
    };

    /// <summary>
    /// Must stay below the vista, because static fields are initialised in the order of the text.
    /// </summary>
    public static readonly Sprite Landscape = Things.SpriteOfVista("treasure beach", vista);

    /// <summary>Water that washes over the sand, with foam on its edge.</summary>
    public static readonly Sprite Surf = Sprite.Painted("surf", new(1200, 900), static p =>
    {
        // Waves of 240 and 100 units fit 5 and 12 times into the width of 1200, so the edge has
        // the same height at both sides. It lies between 385 and 415, and the 34 units of wet sand
        // above it end by 449, within the upper border at 450.
        float edge = 400 + 9 * MathF.Sin(p.X * MathF.Tau / 240) + 6 * MathF.Sin(p.X * MathF.Tau / 100 + 1);
        // Y grows upward, so the depth is positive below the edge and negative on the sand.
        float depth = edge - p.Y;
        // The sand in front of the water is wet and dark.
        if (depth < 0) return new Colour(0.55f, 0.36f, 0.16f, 0.28f * Math.Clamp(1 + depth / 34, 0, 1));
        // A second foam line winds 49 to 67 units below the edge. Its wave of 150 units also fits
        // the width exactly.
        float distanceToInnerFoam = MathF.Abs(depth - 58 - 9 * MathF.Sin(p.X * MathF.Tau / 150 + 2));
        var water = Mix(0x6FE0D2, 0x1E9CB0, Math.Clamp(depth / 420, 0, 1));
        // The first factor gives pure white down to a depth of 17 and full water colour from 20.
        // The second lets 45% white through within 5 units of the inner line and fades it out at
        // 7.25.
        return Mix(0xFFFFFF, water, Math.Clamp((depth - 17) / 3, 0, 1) * Math.Clamp(0.55f + (distanceToInnerFoam - 5) / 5, 0.55f, 1));
    }, isSlowToDraw: true);

    /// <summary>Returns the parrot without its perch, because it sits on a bollard. The size is in units.</summary>
    public static Sprite Parrot(float size) => Things.SpriteOf("parrot on a bollard",
        static _ => ClayIcons.All["parrot"].Cut(Box(2, 0.3f, 2, 0, Dark).Move(0, -0.97f, 0)),
        size, Things.AnglesFrom(side: -14, above: 20));

    /// <summary>Returns where a point appears on the screen, in UI units from the middle.</summary>
    public static Vector2 ToScreen(Vector3 position) => vista.ToPicture(position);

    /// <summary>
    /// The sand ends at Z = -3.2. The ground's height and its colour both ask this method, so the
    /// step down to the water lies where the colour changes.
    /// </summary>
    static bool IsSand(Vector3 p) => p.Z > ShoreZ + 0.7f;

    /// <summary>The water gets darker further out.</summary>
    static Vector3 Water(Vector3 p, Vector3 sand) =>
        IsSand(p) ? sand
            : waveColours[Math.Clamp((int)((ShoreZ + 0.98f - p.Z) / WaveWidth), 0, waveColours.Length - 1)];

    /// <summary>A heap of gold, more than the crate can hold.</summary>
    static IEnumerable<VistaObject> Gold()
    {
        // The heap and all that lies on it are placed from this point. The crate has its own
        // position and must be moved along with it.
        var middle = new Vector3(-0.3f, 0.98f, -2.75f);
        yield return heap.At(middle, 1.08f, new(0, -14, 0));
        (float X, float Y, float Z, float Turn, float Tilt)[] coins =
        [
            (-0.56f, 0.16f, 0.36f, -20, -30), (-0.28f, 0.26f, 0.44f, 10, -22), (0.04f, 0.2f, 0.52f, -6, -12),
            (0.34f, 0.24f, 0.4f, 24, -34), (0.58f, 0.12f, 0.3f, 30, -20), (-0.44f, 0.46f, 0.1f, -30, -50),
            (0.4f, 0.46f, 0.1f, 20, -46), (-0.12f, 0.5f, 0.3f, 4, -40), (0.2f, 0.5f, 0.26f, -20, -40),
        ];
        // The tilt turns a coin around X and comes first here, although the table lists it last.
        // Offsets aren't scaled with the heap: its front is at 0.46 * 1.08 = 0.5, so the coin at Z
        // 0.52 sticks out.
        foreach (var (x, y, z, turn, tilt) in coins) yield return coin.At(middle + new Vector3(x, y, z), 1.1f, new(tilt, turn, 0));
        yield return crown.At(middle + new Vector3(0, 0.82f, 0), 1.1f, new(-6, 0, -10));
        yield return gem.At(middle + new Vector3(-0.42f, 0.66f, 0.14f), 1.2f, new(0, 0, 12));
        yield return greenGem.At(middle + new Vector3(0.44f, 0.64f, 0.16f), 1.2f, new(0, 0, -14));
    }

    static IEnumerable<VistaObject> Sea()
    {
        // Row i lies where Water changes from colour i to the next: row 0 is at -3.9 + 0.42 =
        // -3.48, and (-2.92 + 3.48) / 0.56 = 1. Pieces are 1.2 apart, the length of the wave in
        // Foam, so the crests join. The shift of 0.5 per row keeps crests from lining up.
        for (int i = 0; i < waveColours.Length; i++)
            for (int piece = -13; piece <= 12; piece++)
                yield return foam.At(new(piece * 1.2f + i * 0.5f, -0.12f + i * 0.01f, ShoreZ + 0.42f - i * WaveWidth)) with
                {
                    Tint = i == 0 ? 0xFFFFFF : Mix(new(waveColours[i].X, waveColours[i].Y, waveColours[i].Z), 0xFFFFFF, 0.28f),
                };
        yield return boat.At(new(1.3f, -0.1f, -5.1f), 1.1f, new(0, -30, 0));
        yield return boat.At(new(-1.1f, -0.1f, -5.6f), 0.6f, new(0, 20, 0));
        yield return boat.At(new(-3.6f, -0.1f, -5.2f), 0.9f, new(0, 20, 0));
    }

    static IEnumerable<VistaObject> Beach()
    {
        // Sinking in proportion to the size shows the same part of each dune. With size 1.9, the
        // centre is at -0.3 and the top at 0.14 * 1.9 = 0.27.
        foreach (var (x, z, size) in dunes) yield return dune.At(new(x, -0.16f * size, z), size);
    }

    /// <summary>A crest of foam that continues in the next piece.</summary>
    static Clay Foam() => Solid(White, static p =>
    {
        // Both waves repeat within 1.2, so the crest leaves a piece at the same Z at which it
        // enters the next.
        float middle = 0.07f * MathF.Sin(p.X * MathF.Tau / 1.2f) + 0.03f * MathF.Sin(p.X * MathF.Tau / 0.6f + 1);
        // The factor 0.7 keeps the result from growing faster than the true distance, as 1.3 * 0.7
        // = 0.91. Half the length is 0.61 instead of 0.6, so neighbours overlap slightly.
        return MathF.Max((new Vector2((p.Z - middle) * 0.6f, p.Y * 1.3f).Length() - 0.05f) * 0.7f, MathF.Abs(p.X) - 0.61f);
    });

    /// <summary>
    /// The top is at 0.92 and the middle at about 0.42. SeatPosition and NumberPosition rely on
    /// these heights with their 0.9 and 0.44.
    /// </summary>
    static Clay Bollard() =>
        Cylinder(0.42f, 0.46f, 0.08f, Wood).Paint(Dark, static p => MathF.Sin(Angle(p) * 9 + MathF.Sin(p.Y * 7)) > 0.86f).Move(0, 0.42f, 0)
            .Add(Cylinder(0.37f, 0.05f, 0.03f, 0xF0CC90).Paint(0xD8A862, static p => MathF.Sin(Radius(p) * 40) > 0.3f).Move(0, 0.87f, 0))
            .Add(Ring(0.43f, 0.055f, 0xF4E4C0).Paint(0xD4BC90, static p => MathF.Sin(Angle(p) * 22 + p.Y * 40) > 0.4f).Move(0, 0.12f, 0));

    static Clay Palm()
    {
        // The square term bends the trunk more the higher it gets, up to X = 0.78 at Y = 2.
        Vector3[] trunk = [.. Enumerable.Range(0, 9).Select(static i => new Vector3(0.05f * i + 0.006f * i * i, i * 0.25f, 0))];
        var top = trunk[^1];
        // Pairs each point with the next, which gives eight rods. Each starts wider than the one
        // below ends, such as 0.16 after 0.13, which leaves ledges in the bark.
        var tree = Combine(trunk.Zip(trunk.Skip(1)).Select((part, i) =>
            Rod(part.First, part.Second, 0.17f - i * 0.01f, 0.13f - i * 0.008f, i % 2 == 0 ? 0xB07A48u : 0xC48E58u)));
        // Each leaf is tilted before it is turned around the trunk. In the reverse order, all
        // leaves would tilt towards the same side.
        for (int i = 0; i < 7; i++)
            tree = tree.Add(Leaf(1.15f, 0.42f, i % 2 == 0 ? 0x4CB44Au : 0x62C850u)
                    .Turn(0, 0, i % 2 == 0 ? -20 : 4).Turn(0, i * 360 / 7f, 0).Move(top.X, top.Y + 0.02f, 0));
        return tree
            .Add(Ball(0.13f, Dark).Move(top.X + 0.12f, top.Y - 0.1f, 0.12f))
            .Add(Ball(0.13f, Dark).Move(top.X - 0.12f, top.Y - 0.12f, 0.12f));
    }

    static Clay Shovel() =>
        Rod(new(0, 0.2f, 0), new(0, 1.08f, 0), 0.045f, 0.045f, Wood)
            .Add(Rod(new(-0.13f, 1.12f, 0), new(0.13f, 1.12f, 0), 0.05f, 0.05f, 0xF2495C))
            .Add(Box(0.18f, 0.2f, 0.03f, 0.03f, 0).Steel().Move(0, 0.12f, 0));

    /// <summary>
    /// The box cuts the ellipsoid flat at 0.4 above and below its middle, which leaves bulging
    /// sides. At the hoops' height the wood's radius is about 0.364, so hoops reaching 0.395 stand
    /// out. The last move puts the bottom at Y = 0.
    /// </summary>
    static Clay Barrel() =>
        Ellipsoid(0.38f, 0.7f, 0.38f, Wood).Intersect(Box(1, 0.4f, 1, 0.02f, Wood))
            .Paint(Dark, static p => MathF.Sin(Angle(p) * 12) > 0.9f)
            .Add(Ring(0.36f, 0.035f, 0).Steel().Move(0, 0.2f, 0))
            .Add(Ring(0.36f, 0.035f, 0).Steel().Move(0, -0.2f, 0))
            .Move(0, 0.4f, 0);
}
