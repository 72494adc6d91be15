using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Boxes that open on the board, what opens them, and treasures that events hide among ordinary things. They shine and have no back, so
/// players recognise them whichever side faces up. Colour 0 means that a piece is painted later, for example with <see cref="Parts.Gold"/>.
/// </summary>
static class Specials
{
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["anchor"] = Anchor,
        ["bombbox"] = BombBox,
        ["boxbomb"] = Bomb, // opens the bombbox
        ["buildstar"] = BuildersStar,
        ["clockitem"] = Clock,
        ["compass"] = Compass,
        ["crown"] = Crown,
        ["crown1"] = FrostCrown, // for the icy theme of Crown Collection
        ["gemblue"] = Sapphire,
        ["gemgreen"] = Emerald,
        ["gemred"] = Ruby,
        ["giftbox"] = () => Rewards.Gift(dark: 0xFF4F94, light: 0xFF74AC, dots: 0xFF4F94).Move(0, 0.1f, 0).Scale(0.93f), // the dots are invisible
        ["groupskey"] = Key, // a team collects such keys for a vault
        ["lihe"] = RoundGift, // the gift parcel
        ["magnifier"] = Magnifier,
        ["smalllightning"] = () => Boosters.Lightning().Stretch(1, 1, 1.5f).Move(-0.12f, 0, 0).Scale(0.96f),
        ["specie"] = () => Rewards.Coin().Stretch(1, 1, 1.3f), // a coin
        ["wheel"] = Wheel,
    };

    const uint Red = 0xF5333F, Navy = 0x2A3568, White = 0xFFFFFF;

    /// <summary>Repeats the front on the back.</summary>
    static Clay BothSides(this Clay front) => front.Add(front.Turn(0, 180, 0));

    public static Clay Anchor() =>
        Rod(new(0, -0.7f, 0), new(0, 0.46f, 0), 0.17f, 0.15f, 0)
            .Add(Rod(new(-0.42f, 0.3f, 0), new(0.42f, 0.3f, 0), 0.15f, 0.15f, 0))
            .Blend(Arc(0.66f, 0.17f, 200, 340, 0).Move(0, -0.08f, 0), 0.06f)
            .Add(Cone(0.32f, 0.04f, 0.2f, 0.03f, 0).Turn(0, 0, -24).Move(0.68f, -0.12f, 0).MirrorX()) // points of the flukes
            .ShadeByDirection(0x1E5CD8, 0x3CA4FF, 0xE0F8FF)
            .Add(Ring(0.18f, 0.1f, 0).Turn(90, 0, 0).Gold().Move(0, 0.74f, 0));

    static Clay Bomb() =>
        Ball(0.68f, 0).ShadeByDirection(0x14164C, 0x3440A0, 0xA8B8FF).Smile(0, -0.2f, 0.3f, 0.05f)
            .Add(WideEye().Scale(1.3f).Move(0.22f, 0.08f, 0.58f).MirrorX())
            .Add(Cylinder(0.26f, 0.12f, 0.05f, 0).Gold().Move(0, 0.68f, 0)) // cap
            .Add(Arc(0.2f, 0.08f, 40, 180, 0xFFE7B0).Move(0.2f, 0.8f, 0)) // fuse with a spark
            .Add(Star(0xFF6A14).Scale(0.26f).Move(0.42f, 0.88f, 0))
            .Move(-0.08f, -0.24f, 0).Scale(1.04f);

    static Clay BombBox()
    {
        var emblem = Ellipsoid(0.36f, 0.36f, 0.2f, Navy) // a bomb with a burning fuse
            .Add(Rod(new(0.18f, 0.24f, 0), new(0.26f, 0.34f, 0), 0.1f, 0.08f, 0xFFE7B0))
            .Add(Ball(0.13f, 0xFF8A14).Move(0.34f, 0.42f, 0))
            .Move(-0.06f, -0.08f, 0.62f);
        return Box(0.62f, 0.62f, 0.62f, 0.08f, Red)
            .Paint(0xFFC61C, IsNearEdge)
            .Add(emblem.Add(emblem.Turn(0, 90, 0)).BothSides()).Add(emblem.Turn(-90, 0, 0)).Add(emblem.Turn(90, 0, 0))
            .Scale(0.98f);

        static bool IsNearEdge(Vector3 p)
        {
            p = Vector3.Abs(p);
            return p.X > 0.5f && p.Y > 0.5f || p.Y > 0.5f && p.Z > 0.5f || p.Z > 0.5f && p.X > 0.5f;
        }
    }

    static Clay BuildersStar()
    {
        const uint helmet = 0x2F8BFF;
        var hat = Ellipsoid(0.42f, 0.54f, 0.46f, helmet)
            .Cut(Box(1, 0.5f, 1, 0, helmet).Move(0, -0.5f, 0))
            .Add(Cylinder(0.54f, 0.08f, 0.07f, helmet));
        return Rewards.GoldStar().Face(0, -0.06f, 1.3f).Add(hat.Move(0, 0.42f, 0))
            .Move(0, 0.04f, 0);
    }

    static Clay Clock()
    {
        var face = Cylinder(0.54f, 0.1f, 0.03f, White).Turn(90, 0, 0)
            .Add(Tube(Navy, 0.08f, new(0, 0.34f, 0.1f), new(0, 0, 0.1f), new(0.24f, 0, 0.1f)))
            .Move(0, 0, 0.2f);
        return Cylinder(0.68f, 0.28f, 0.14f, 0x12C4A0).Turn(90, 0, 0).Add(face.BothSides())
            .Add(Ball(0.24f, 0).Move(0.46f, 0.6f, 0).MirrorX().Gold()) // bells
            .Add(Rod(new(0.36f, -0.56f, 0), new(0.48f, -0.8f, 0), 0.13f, 0.14f, 0).MirrorX().Gold()) // feet
            .Move(0, 0.04f, 0).Scale(0.95f);
    }

    static Clay Compass()
    {
        var needle = Plate(0.05f, 0.02f, Red, new(0, 0.5f), new(-0.2f, 0), new(0, -0.5f), new(0.2f, 0)).Paint(0x2F6BF0, p => p.Y < 0).Turn(0, 0, -35);
        var dial = Cylinder(0.62f, 0.05f, 0.02f, 0xFFF8E0).Turn(90, 0, 0)
            .Add(needle.Move(0, 0, 0.06f))
            .Add(Ball(0.09f, 0).Gold().Move(0, 0, 0.08f));
        return Cylinder(0.74f, 0.2f, 0.04f, 0)
            .Add(Ring(0.7f, 0.15f, 0).Stretch(1, 1.7f, 1))
            .Turn(90, 0, 0).Gold()
            .Add(dial.Move(0, 0, 0.17f).BothSides())
            .Add(Ring(0.16f, 0.09f, 0).Turn(90, 0, 0).Gold().Move(0, 0.96f, 0)) // ring to hang it up by
            .Move(0, -0.18f, 0).Scale(0.95f);
    }

    public static Clay Crown() => Crown(Parts.Gold, velvet: 0xD81E48, jewel: 0x36B8FF);

    /// <summary>A crown of ice.</summary>
    public static Clay FrostCrown() => Crown(static piece => piece.ShadeByDirection(0x3AA8F8, 0x7EDCFF, 0xF0FCFF), velvet: 0x4C6CF0, jewel: 0xFF5AA8);

    static Clay Crown(Func<Clay, Clay> polish, uint velvet, uint jewel) =>
        polish(Solid(0, p =>
        {
            float fromTip = MathF.Abs(MathF.IEEERemainder(Angle(p) / MathF.Tau * 5, 1) * 2); // 0 at a tip, 1 halfway between two tips
            float height = 0.42f - 0.6f * fromTip;
            float wall = MathF.Abs(Radius(p) - 0.68f - 0.16f * p.Y) - 0.06f;
            return MathF.Max(wall, MathF.Max((p.Y - height) * 0.5f, -0.5f - p.Y)) - 0.05f;
        }).Add(Ring(0.62f, 0.11f, 0).Move(0, -0.48f, 0)))
            .Add(Ellipsoid(0.7f, 0.44f, 0.7f, velvet).Move(0, -0.24f, 0))
            // A ball on each point and a jewel below it
            .Add(polish(Ball(0.16f, 0)).Move(0.76f, 0.5f, 0).Add(Ellipsoid(0.1f, 0.15f, 0.14f, jewel).Move(0.72f, -0.14f, 0)).RepeatAround(5))
            .Turn(0, 18, 0)
            .Move(0, -0.15f, 0);

    /// <summary>
    /// Returns the planes of a ring of facets around the y axis. They tilt upwards by <paramref name="up"/> and are this far from the
    /// centre. A plane consists of its normal and the negative distance. <paramref name="turn"/> rotates the ring: 1 is the width of a whole facet.
    /// </summary>
    static IEnumerable<Vector4> Facets(int sides, float up, float distance, float turn = 0) => Enumerable.Range(0, sides).Select(i =>
    {
        var (sin, cos) = MathF.SinCos((i + turn) * MathF.Tau / sides);
        return new Vector4(Vector3.Normalize(new(cos, up, sin)), -distance);
    });

    /// <summary>Returns the plane of the flat top (<paramref name="up"/> is 1) or of a flat bottom (-1), as a ring of one facet.</summary>
    static Vector4[] FlatFacet(int up, float distance) => [new(0, up, 0, -distance)];

    /// <summary>A cut gemstone whose facets glitter in many tones between two colours.</summary>
    static Clay Gem(uint dark, uint bright, params IEnumerable<Vector4>[] rings)
    {
        var facets = rings.SelectMany(ring => ring).ToArray();
        return Solid(0, p => facets.Max(facet => Vector4.Dot(new(p, 1), facet))).Paint((p, _) =>
        {
            var facet = facets.MaxBy(facet => Vector4.Dot(new(p, 1), facet));
            return Vector3.Lerp(Colour(dark), Colour(bright), 0.5f + 0.5f * MathF.Sin(facet.X * 5 + facet.Y * 2 + facet.Z * 9));
        });
    }

    static Clay Ruby() =>
        Gem(0xE00A3C, 0xFF9CB4,
                Facets(8, up: 1.1f, distance: 0.66f), Facets(8, up: -0.85f, distance: 0.62f, turn: 0.5f), Facets(8, 0, 0.9f), FlatFacet(up: 1, 0.46f))
            .Move(0, 0.03f, 0).Turn(20, 0, 0)
            .Scale(1.04f);

    static Clay Emerald() =>
        Gem(0x08A848, 0xA0FFB0, Facets(8, 1, 0.78f), Facets(8, -1, 0.78f), Facets(8, 0, 0.84f), FlatFacet(up: 1, 0.42f), FlatFacet(up: -1, 0.42f))
            .Turn(0, 22.5f, 0)
            .Stretch(0.74f, 1, 1).Turn(60, 0, 20);

    static Clay Sapphire() =>
        Gem(0x1450FF, 0x7CCBFF, Facets(8, 1.05f, 0.7f), Facets(8, -0.8f, 0.66f, 0.5f), Facets(8, 0, 0.84f), FlatFacet(up: 1, 0.44f))
            .Stretch(0.78f, 0.94f, 0.78f).Turn(12, 14, -14);

    static Clay Key() =>
        Ring(0.3f, 0.17f, 0).Turn(90, 0, 0).Move(0, 0.5f, 0)
            .Add(Rod(new(0, 0.1f, 0), new(0, -0.82f, 0), 0.16f, 0.16f, 0)).Add(Ring(0.16f, 0.1f, 0).Move(0, 0.02f, 0))
            .Add(Box(0.22f, 0.13f, 0.14f, 0.05f, 0).Move(0.26f, -0.78f, 0)) // the key's teeth
            .Add(Box(0.18f, 0.12f, 0.14f, 0.05f, 0).Move(0.22f, -0.42f, 0))
            .Gold()
            .Add(Ellipsoid(0.2f, 0.2f, 0.15f, 0x8A3CF0).Move(0, 0.5f, 0)) // jewel in the grip
            .Turn(0, 0, -32);

    static Clay Magnifier() =>
        Ring(0.52f, 0.17f, 0).Turn(90, 0, 0).Gold().Add(Ellipsoid(0.46f, 0.46f, 0.16f, 0x7CDCFF))
            .Add(Rod(new(0, -0.78f, 0), new(0, -1.2f, 0), 0.19f, 0.22f, Red))
            .Add(Rod(new(0, -0.6f, 0), new(0, -0.74f, 0), 0.15f, 0.15f, 0).Gold()) // metal piece between the handle and the lens
            .Move(0, 0.36f, 0).Turn(0, 0, 40).Scale(0.94f);

    static Clay RoundGift() =>
        Cylinder(0.68f, 0.4f, 0.08f, 0x12B8E0).Move(0, -0.4f, 0)
            .Add(Cylinder(0.76f, 0.16f, 0.07f, 0x5CE0FF).Move(0, 0.02f, 0))
            .Add(Box(0.15f, 0.5f, 0.8f, 0.05f, Red) // two crossed ribbons
                .Add(Box(0.8f, 0.5f, 0.15f, 0.05f, Red)).Intersect(Cylinder(0.81f, 0.52f, 0.05f, 0))
                .Move(0, -0.29f, 0))
            .Add(Ring(0.2f, 0.12f, Red).Turn(90, 0, 0).Stretch(1.2f, 0.9f, 1.2f).Turn(0, 0, 30).Move(0.3f, 0.46f, 0).MirrorX()) // bow
            .Add(Ball(0.17f, 0).Gold().Move(0, 0.32f, 0))
            .Move(0, 0.13f, 0).Scale(0.96f);

    static Clay Wheel()
    {
        const uint wood = 0xC8642A;
        return Ring(0.54f, 0.15f, wood)
            .Add(Rod(new(0, 0, 0), new(0.84f, 0, 0), 0.1f, 0.13f, wood).RepeatAround(8))
            .Paint(0xFFC61C, p => Radius(p) > 0.84f)
            .Stretch(1, 1.4f, 1)
            .Add(Cylinder(0.25f, 0.28f, 0.08f, 0).Gold())
            .Turn(90, 0, 0);
    }
}
