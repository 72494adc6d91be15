/*
 * Builds twelve portrait busts, six people and six animals, and offers them as a table from name
 * to builder method. A builder makes a head centred on the origin, dresses a Shirt with extras,
 * and passes both to Bust, which adds the neck, lifts the head and scales the whole. Clothes are
 * therefore modelled at their height below the origin, while hair, hats and glasses are fitted to
 * a head that hasn't moved yet. The people start from Head, the animals from solids of their own.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Heads with shoulders: the portraits players choose from.</summary>
static class Avatars
{
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["avatar1"] = GirlWithPuffs,
        ["avatar2"] = BoyWithCap,
        ["avatar3"] = Grandmother,
        ["avatar4"] = ManWithBeard,
        ["avatar5"] = WomanWithHeadphones,
        ["avatar6"] = Grandfather,
        ["avatar7"] = Dog,
        ["avatar8"] = Lion,
        ["avatar9"] = Koala,
        ["avatar10"] = Owl,
        ["avatar11"] = Monkey,
        ["avatar12"] = Crocodile,
    };

    const uint White = 0xFFFFFF, Yellow = 0xFFC92E;

    /// <summary>Puts a head, made around the origin, onto shoulders.</summary>
    static Clay Bust(Clay head, uint skin, Clay clothes) =>
        clothes.Add(Rod(new(0, -0.6f, 0), new(0, -0.2f, 0), 0.2f, 0.2f, skin)).Add(head.Move(0, 0.14f, 0.02f)).Scale(0.96f);

    /// <summary>
    /// A round bar forms the shoulders and an ellipsoid the chest. The box reaches up to -1.14 +
    /// 0.2 = -0.94 and cuts both there, which gives the bust a flat base.
    /// </summary>
    static Clay Shirt(uint rgb) =>
        Rod(new(-0.4f, -0.72f, 0), new(0.4f, -0.72f, 0), 0.27f, 0.27f, rgb)
            .Blend(Ellipsoid(0.46f, 0.42f, 0.36f, rgb).Move(0, -0.72f, 0), 0.15f)
            .Cut(Box(1, 0.2f, 1, 0, rgb).Move(0, -1.14f, 0), 0.08f);

    /// <summary>
    /// The ring's inner edge has to lie inside the neck, whose radius in Bust is 0.2, or a gap
    /// would show. With radius 0.22 and tubeRadius 0.07 it is at 0.15.
    /// </summary>
    static Clay Collar(uint rgb, float radius = 0.24f, float tubeRadius = 0.09f) =>
        Ring(radius, tubeRadius, rgb).Turn(12, 0, 0).Move(0, -0.4f, 0.02f);

    static Clay BowTie(uint rgb) =>
        Rod(new(0, 0, 0), new(0.15f, 0, 0), 0.04f, 0.11f, rgb).MirrorX()
            .Add(Ball(0.06f, rgb).Move(0, 0, 0.06f))
            .Move(0, -0.46f, 0.36f);

    /// <summary>
    /// Makes the bare head with ears and face; blush colours both nose and cheeks. Callers add hair
    /// and hats afterwards, so the features are set on skin.
    /// </summary>
    public static Clay Head(uint skin, uint blush)
    {
        var head = Ellipsoid(0.52f, 0.5f, 0.47f, skin).Add(Ball(0.12f, skin).Move(0.5f, -0.04f, 0).MirrorX());
        // AttachFront gets x and y but no depth, so how far forward a feature sits depends on the
        // head as built so far.
        return head.Eyes(0.21f, 0.02f, 1.05f).Smile(0, -0.22f, 0.22f, 0.028f).AttachFront(Ellipsoid(0.065f, 0.055f, 0.06f, blush), 0, -0.09f)
            .AttachFront(Ellipsoid(0.09f, 0.065f, 0.02f, blush), 0.33f, -0.14f).AttachFront(Ellipsoid(0.09f, 0.065f, 0.02f, blush), -0.33f, -0.14f);
    }

    /// <summary>
    /// Hair all around the head, with a round opening for the face. <paramref name="fringe"/> is how far it hangs into the opening.
    /// </summary>
    public static Clay Hair(uint rgb, float fringe) =>
        Ellipsoid(0.56f, 0.55f, 0.52f, rgb).Move(0, 0.04f, -0.05f)
            .Cut(Ellipsoid(0.47f, 0.5f, 0.6f, rgb).Move(0, -0.14f - fringe, 0.46f), 0.05f);

    /// <summary>
    /// The core ball is the seed of Aggregate, so the small balls blend onto it one by one. With
    /// radius 0.25 they measure 0.075 and sit on the core's surface, so the puff reaches 0.325.
    /// </summary>
    static Clay Curls(float radius, uint rgb) =>
        SphereDirections(26).Select(d => Ball(radius * 0.3f, rgb).Move(d.X * radius, d.Y * radius, d.Z * radius))
            .Aggregate(Ball(radius, rgb), (a, b) => a.Blend(b, 0.04f));

    /// <summary>
    /// Opposite angles keep the pair of brows symmetrical. The portraits call this before a hat is
    /// added.
    /// </summary>
    public static Clay Brows(this Clay head, uint rgb, float y, float tilt)
    {
        var brow = Rod(new(-0.07f, 0, 0), new(0.07f, 0, 0), 0.035f, 0.035f, rgb);
        return head.AttachFront(brow.Turn(0, 0, -tilt), 0.22f, y).AttachFront(brow.Turn(0, 0, tilt), -0.22f, y);
    }

    /// <summary>
    /// The ring is made lying flat, so a turn of 90 degrees stands it up to face forward. MirrorX
    /// completes the second rim and the bridge. With radius 0.16 the rim comes in to 0.22 - 0.16 =
    /// 0.06 and meets the bridge, which ends at 0.05; a much smaller radius would leave a gap.
    /// </summary>
    static Clay Glasses(uint rgb, float radius) =>
        Ring(radius, 0.032f, rgb).Turn(90, 0, 0).Move(0.22f, 0, 0)
            .Add(Rod(new(0, 0.02f, 0), new(0.05f, 0.02f, 0), 0.03f, 0.03f, rgb))
            .MirrorX();

    static Clay GirlWithPuffs()
    {
        const uint skin = 0xB06C40, hair = 0x46302A;
        var head = Head(skin, 0xE0664E).Add(Hair(hair, 0)).Add(Curls(0.25f, hair).Move(0.5f, 0.44f, -0.08f).MirrorX())
            .Add(Ring(0.17f, 0.06f, 0xFF4FA0).Turn(0, 0, -48).Move(0.34f, 0.33f, -0.06f).MirrorX()); // hair ties
        // Only p.Y counts, so the stripes run level, one every 2π / 24 = 0.26. Bust adds neck and
        // head later, so they get none.
        return Bust(head, skin, Shirt(Yellow).Paint(0xFF7A2E, p => MathF.Sin(p.Y * 24) > 0.2f));
    }

    static Clay BoyWithCap()
    {
        const uint skin = 0xFFD0A8, hair = 0xF06A28, cap = 0x2F7BF5;
        // The badge is a circle around (0, 0.2), kept to the front by p.Z > 0.3. It's painted in
        // the cap's own coordinates, before the cap is tilted, and so tilts along with it.
        var peakedCap = Ellipsoid(0.57f, 0.48f, 0.55f, cap).Paint(White, p => p.Z > 0.3f && new Vector2(p.X, p.Y - 0.2f).Length() < 0.13f)
            .Cut(Box(1, 0.5f, 1, 0, cap).Move(0, -0.46f, 0), 0.04f)
            .Add(Ellipsoid(0.36f, 0.06f, 0.3f, 0x1B58C8).Move(0, 0.06f, 0.54f)) // peak
            .Add(Ball(0.07f, White).Move(0, 0.48f, 0));
        // Directions for one cheek only; the other cheek gets copies with X negated.
        Vector3[] freckles = [new(0.29f, -0.13f, 0.35f), new(0.35f, -0.1f, 0.35f), new(0.37f, -0.17f, 0.35f)];
        var head = Head(skin, 0xFF9478).Dots(0xD0603A, 0.024f, [.. freckles, .. freckles.Select(d => d with { X = -d.X })])
            .Add(Hair(hair, 0.03f)).Add(peakedCap.Turn(-16, 0, 0).Move(0, 0.18f, -0.04f));
        return Bust(head, skin, Shirt(0x2FB36A).Add(Collar(0x2FB36A, 0.3f, 0.13f))
            .Add(Rod(new(0.1f, -0.5f, 0.36f), new(0.12f, -0.72f, 0.37f), 0.03f, 0.035f, White).MirrorX())); // cords of the hood
    }

    static Clay Grandmother()
    {
        const uint skin = 0xF5C79E, hair = 0xDDE0F0;
        var head = Head(skin, 0xF58A80)
            .Add(Hair(hair, 0.02f))
            .Add(Ball(0.24f, hair).Move(0, 0.6f, -0.1f)) // bun
            .Add(Glasses(0xE0357A, 0.16f).Move(0, 0.02f, 0.5f));
        // The pearls are 0.11 across and stand 2π * 0.29 / 14 = 0.13 apart, which leaves small
        // gaps. The circle is made level and then tilted as a whole.
        return Bust(head, skin, Shirt(0x8A5CF0)
            .Add(Ball(0.055f, White).Move(0.29f, 0, 0).RepeatAround(14).Turn(24, 0, 0).Move(0, -0.42f, 0.06f))); // pearl necklace
    }

    static Clay ManWithBeard()
    {
        const uint skin = 0x80502F, hair = 0x2E2224, hat = 0xFF7A2A;
        var beard = Ellipsoid(0.54f, 0.44f, 0.49f, hair).Move(0, -0.16f, 0)
            .Cut(Ellipsoid(0.42f, 0.4f, 0.6f, hair).Move(0, 0.06f, 0.4f), 0.1f);
        // The cut lies at -0.4 + 0.5 = 0.1 and the ring at 0.12, so the brim hides the cut edge.
        var beanie = Ellipsoid(0.56f, 0.5f, 0.52f, hat).Cut(Box(1, 0.5f, 1, 0, hat).Move(0, -0.4f, 0), 0.04f)
            .Add(Ring(0.48f, 0.11f, 0xFFA84F).Move(0, 0.12f, 0)).Add(Ball(0.14f, 0xFFA84F).Move(0, 0.52f, 0));
        // The ears reach out to x = 0.62, so the limit of 0.5 leaves their outer part in skin
        // colour. The beanie is added after Paint, or its back would turn dark too.
        var head = Head(skin, 0xB85A40)
            .Blend(beard, 0.08f)
            .Paint(hair, p => p.Z < -0.08f && MathF.Abs(p.X) < 0.5f) // hair at the back
            .Brows(hair, 0.2f, 6)
            .Add(beanie.Turn(-12, 0, 0).Move(0, 0.2f, -0.04f));
        return Bust(head, skin, Shirt(0x1FB0A8).Add(Collar(0x1FB0A8, 0.2f, 0.12f)));
    }

    static Clay WomanWithHeadphones()
    {
        const uint skin = 0xFFDDB8, hair = 0x38305A, earpieces = 0xFF4F8F;
        // The solid -p.Y is negative, which means inside, where y is above 0. The half ring ends
        // at x = ±0.6, where the earpieces sit.
        var head = Head(skin, 0xFF94A0)
            .Add(Hair(hair, 0.1f))
            .Add(Ellipsoid(0.15f, 0.42f, 0.34f, hair).Move(0.46f, -0.2f, -0.12f).MirrorX()) // long hair at the sides
            .Add(Ring(0.6f, 0.06f, White).Turn(90, 0, 0).Intersect(Solid(0, p => -p.Y))) // headband: the upper half of a ring
            .Add(Cylinder(0.2f, 0.1f, 0.06f, earpieces).Turn(0, 0, 90).Move(0.6f, 0, 0).MirrorX());
        return Bust(head, skin, Shirt(White).Paint(0x2F8BFF, p => MathF.Sin(p.Y * 30) > 0.3f));
    }

    static Clay Grandfather()
    {
        const uint skin = 0xFFC9A4, hair = 0xF4F4FA;
        var head = Head(skin, 0xFF8A74).Brows(hair, 0.19f, 12)
            .Add(Rod(new(0.04f, -0.17f, 0.52f), new(0.24f, -0.22f, 0.46f), 0.09f, 0.05f, hair).MirrorX()) // moustache
            .Add(Ellipsoid(0.13f, 0.24f, 0.28f, hair).Move(0.45f, 0.06f, -0.14f).MirrorX()); // hair at the sides
        // The opening is a V: its half width is 0 at y = -0.86 and (-0.46 + 0.86) * 0.5 = 0.2 at
        // the height of the bow tie.
        var suit = Shirt(0x3A62D8).Paint(White, p => p.Z > 0 && MathF.Abs(p.X) < (p.Y + 0.86f) * 0.5f); // a jacket, open over a white shirt
        return Bust(head, skin, suit.Add(Collar(White, 0.2f, 0.07f)).Add(BowTie(0xF0323C)));
    }

    static Clay Dog()
    {
        // In the test below, && binds before ||: a point is brown inside the circle if it's in
        // front, or anywhere behind z = -0.1. The muzzle is added before mouth and tongue, so that
        // these can sit on it.
        const uint fur = 0xFFF4E2, brown = 0x9A5A2C;
        // A patch around one eye, and the back of the head
        var head = Ellipsoid(0.52f, 0.5f, 0.47f, fur).Paint(brown, p => new Vector2(p.X - 0.26f, p.Y - 0.08f).Length() < 0.24f && p.Z > 0 || p.Z < -0.1f)
            .Add(Ellipsoid(0.15f, 0.36f, 0.22f, brown).Turn(0, 0, 16).Move(0.54f, 0.04f, -0.02f).MirrorX()) // ears
            .Add(Ellipsoid(0.25f, 0.19f, 0.2f, fur).Move(0, -0.16f, 0.42f)) // muzzle
            .Add(Ellipsoid(0.11f, 0.08f, 0.08f, Ink).Move(0, -0.06f, 0.6f))
            .Eyes(0.23f, 0.08f, 1.05f).Smile(0, -0.2f, 0.22f).AttachFront(Ellipsoid(0.07f, 0.1f, 0.04f, 0xFF6F8A), 0.01f, -0.29f); // tongue
        var scarf = Collar(0xF0323C, 0.26f, 0.1f)
            .Add(Plate(0.07f, 0.05f, 0xF0323C, new(-0.26f, 0.1f), new(0.26f, 0.1f), new(0, -0.26f)).Turn(-14, 0, 0).Move(0, -0.5f, 0.36f));
        return Bust(head, fur, Shirt(0x2FA8F0).Add(scarf));
    }

    static Clay Lion()
    {
        const uint fur = 0xFFC04A, mane = 0xC8581E, cream = 0xFFF3DC;
        // The locks point outwards in a level circle, which the turn of 90 degrees stands up
        // around the face. At their roots they are 0.19 apart but 0.4 thick and merge; at the
        // tips, 0.29 apart and 0.26 thick, they come out as single points.
        var locks = Rod(new(0, 0, 0.4f), new(0, 0, 0.6f), 0.2f, 0.13f, mane).RepeatAround(13).Turn(90, 0, 0).Move(0, 0.02f, -0.1f);
        var head = Ellipsoid(0.5f, 0.47f, 0.45f, fur).Add(locks).Add(Ball(0.14f, fur).Move(0.38f, 0.42f, 0.04f).MirrorX())
            .Add(Ellipsoid(0.14f, 0.11f, 0.1f, cream).Move(0.1f, -0.16f, 0.42f).MirrorX()) // muzzle
            .Add(Ellipsoid(0.1f, 0.07f, 0.08f, 0x7A3222).Move(0, -0.08f, 0.5f))
            .Eyes(0.21f, 0.08f, 1.05f);
        return Bust(head, fur, Shirt(0x2FA860).Add(Collar(White, 0.22f, 0.07f)).Add(BowTie(0x7A4CF0)));
    }

    static Clay Koala()
    {
        const uint fur = 0xA9B6D8, pale = 0xF0F3FF;
        var head = Ellipsoid(0.54f, 0.47f, 0.46f, fur).Add(Curls(0.22f, fur).Move(0.54f, 0.26f, -0.04f).MirrorX())
            .Add(Ellipsoid(0.16f, 0.16f, 0.1f, 0xFFC2D4).Move(0.54f, 0.25f, 0.2f).MirrorX())
            .Add(Ellipsoid(0.12f, 0.17f, 0.12f, 0x3A3448).Move(0, -0.06f, 0.46f)) // nose
            .Eyes(0.25f, 0.04f).Smile(0, -0.27f, 0.18f);
        return Bust(head, pale, Shirt(0xFF6FA0)
            .Add(Collar(Yellow, 0.26f, 0.13f)) // scarf, whose end hangs down
            .Add(Box(0.11f, 0.22f, 0.07f, 0.06f, Yellow).Turn(-10, 0, 8).Move(0.2f, -0.66f, 0.36f)));
    }

    static Clay Owl()
    {
        const uint plume = 0x8A5AE0, pale = 0xF6EAFF;
        var disc = Ellipsoid(0.25f, 0.25f, 0.06f, pale); // pale feathers around an eye
        // The two limits on the pink pick the tips of the tufts and leave the crown between them
        // purple. The discs go on before the eyes, which then sit on top of them.
        var head = Ellipsoid(0.54f, 0.49f, 0.46f, plume)
            .Blend(Rod(new(0.26f, 0.3f, 0), new(0.5f, 0.5f, 0.02f), 0.2f, 0.06f, plume).MirrorX(), 0.06f) // tufts on the head
            .Paint(0xFF9ACB, p => p.Y > 0.42f && MathF.Abs(p.X) > 0.3f)
            .AttachFront(disc, 0.22f, 0.02f).AttachFront(disc, -0.22f, 0.02f).Eyes(0.2f, 0.02f, 1.3f)
            .Add(Rod(new(0, -0.12f, 0.48f), new(0, -0.25f, 0.52f), 0.11f, 0.04f, 0xFF9A1F)) // beak
            .Add(Glasses(Yellow, 0.2f).Move(0, 0.03f, 0.55f));
        // Either sine near zero gives a line, so together they draw a grid with lines every π / 9
        // = 0.35, each about 0.036 wide.
        var shirt = Shirt(0x2FB8A0).Paint(0x1E8F86, p => MathF.Min(MathF.Abs(MathF.Sin(p.X * 9)), MathF.Abs(MathF.Sin(p.Y * 9))) < 0.16f);
        return Bust(head, plume, shirt.Add(Collar(White, 0.22f, 0.07f)).Add(BowTie(0xF0323C)));
    }

    static Clay Monkey()
    {
        const uint fur = 0x8A4E2C, face = 0xFFD3A0;
        // Abs folds left and right together, so one circle gives both pale patches; they overlap
        // because 0.17 is less than 0.22.
        var head = Ellipsoid(0.5f, 0.49f, 0.46f, fur).Paint(face, p => p.Z > 0 && new Vector2(MathF.Abs(p.X) - 0.17f, p.Y - 0.04f).Length() < 0.22f)
            .Add(Ball(0.19f, fur).Move(0.54f, 0, 0).MirrorX())
            .Add(Ellipsoid(0.12f, 0.12f, 0.08f, face).Move(0.56f, 0, 0.14f).MirrorX())
            .Add(Ellipsoid(0.32f, 0.22f, 0.2f, face).Move(0, -0.22f, 0.34f)) // muzzle
            .Eyes(0.17f, 0.08f).Smile(0, -0.24f, 0.3f, 0.03f)
            .Add(Ellipsoid(0.14f, 0.07f, 0.1f, 0xFF6FB4).Move(0.13f, 0, 0).RepeatAround(5) // flower behind the ear
                .Add(Ball(0.09f, Yellow).Move(0, 0.05f, 0))
                .Turn(60, 30, 0).Move(0.36f, 0.38f, 0.24f));
        // The product exceeds 0.5 only where both sines are strong and have the same sign, so the
        // spots fill alternate squares, π / 17 = 0.185 wide, as on a chessboard.
        return Bust(head, fur, Shirt(0xF5333F).Paint(Yellow, p => MathF.Sin(p.X * 17) * MathF.Sin(p.Y * 17) > 0.5f));
    }

    static Clay Crocodile()
    {
        const uint skin = 0x52C648, dark = 0x2E9A44;
        // The root is at the origin and the tooth tapers downwards, so it hangs from the point
        // where it's attached.
        var tooth = Rod(new(0, 0, 0), new(0, -0.08f, 0), 0.05f, 0.015f, White);
        var head = Ellipsoid(0.5f, 0.4f, 0.44f, skin).Blend(Ellipsoid(0.42f, 0.25f, 0.42f, skin).Move(0, -0.14f, 0.36f), 0.1f)
            .Add(Ellipsoid(0.38f, 0.14f, 0.4f, 0xC4EC8A).Move(0, -0.3f, 0.28f)) // lower jaw
            .Add(Ball(0.08f, dark).Move(0.14f, 0.08f, 0.62f).MirrorX()) // nostrils
            .Smile(0, -0.2f, 0.66f, 0.03f)
            .AttachFront(tooth, 0.2f, -0.24f).AttachFront(tooth, -0.2f, -0.24f).AttachFront(tooth, 0.07f, -0.28f).AttachFront(tooth, -0.07f, -0.28f)
            .Add(Ball(0.2f, skin).Move(0.27f, 0.36f, 0.1f).MirrorX()) // bulges for the eyes
            .Add(WideEye().Scale(1.05f).Move(0.27f, 0.38f, 0.19f).MirrorX())
            .Add(Rod(new(0, 0.36f, -0.1f), new(0, 0.54f, -0.16f), 0.14f, 0.04f, dark)); // spike on the head
        return Bust(head, skin, Shirt(0xFF8A1F)
            .Add(Collar(0xFF8A1F, 0.3f, 0.13f))
            .Add(Box(0.24f, 0.12f, 0.08f, 0.07f, 0xFFB35A).Move(0, -0.78f, 0.34f))); // pocket
    }
}
