/*
 * Builds each sea-bed find as a clay shape from simple solids that are moved, joined, cut and
 * painted. A caller looks up a name in Recipes and calls the function it gets, which returns the
 * finished shape. The builders share no state apart from the colour constants. Within a builder,
 * order matters: paint and cuts work on what has been joined so far, in its coordinates at that
 * moment, and a turn near the end tilts many of the finds as a whole.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Things that divers find on the sea bed.</summary>
static class DivingFinds
{
    const uint Gold = 0xFFC62E, Brass = 0xE0A03C, Wood = 0x8E5C38;

    /// <summary>
    /// Reading this makes a new dictionary but no clay, because the values are functions that run
    /// when called. A repeated key would silently replace the earlier entry instead of throwing.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["find_seaglass"] = SeaGlass,
        ["find_shell"] = Nautilus,
        ["find_comb"] = Comb,
        ["find_spyglass"] = Spyglass,
        ["find_anchor"] = Anchor,
        ["find_compass"] = Compass,
        ["find_mirror"] = Mirror,
        ["find_blackpearl"] = BlackPearl,
        ["find_trident"] = Trident,
        ["find_deepcrown"] = Crown,
        ["find_musicbox"] = MusicBox,
        ["find_bottle"] = Bottle,
    };

    static Clay SeaGlass()
    {
        // The white tint starts at Y = -0.2 and reaches its limit of one half at Y = 0.3. It is
        // painted before the piece is turned, so it tilts along with the glass.
        static Clay Piece(uint rgb) => Ellipsoid(0.42f, 0.3f, 0.2f, rgb).Blend(Box(0.26f, 0.2f, 0.14f, 0.08f, rgb).Move(0.12f, 0.06f, 0), 0.1f)
            .Paint((p, old) => Vector3.Lerp(old, Vector3.One, Math.Clamp(p.Y + 0.2f, 0, 0.5f)));
        return Piece(0x3FC7A8).Turn(0, 0, 20).Move(-0.34f, -0.3f, 0.1f).Add(Piece(0x4AA6F0).Turn(0, 0, -35).Move(0.4f, -0.26f, 0))
            .Add(Piece(0x8FDB5A).Turn(0, 0, 75).Move(0, 0.38f, -0.05f));
    }

    static Clay Comb()
    {
        var tooth = Rod(new(0, 0.3f, 0), new(0, -0.5f, 0), 0.065f, 0.035f, 0xFF9A86);
        // The teeth stand at X = -0.66 to 0.67, inside the bar's half-width of 0.78. Their tops at
        // Y = 0.3 are sunk into the bar, whose lower edge is at 0.14, so no gap shows.
        return Enumerable.Range(0, 8).Aggregate(Box(0.78f, 0.22f, 0.09f, 0.08f, 0xFF7A6B).Move(0, 0.36f, 0),
                (comb, i) => comb.Add(tooth.Move(-0.66f + i * 0.19f, 0, 0)))
            .Add(Ball(0.11f, 0xFFF4EA).Move(0, 0.38f, 0.08f)).Add(Ball(0.08f, 0xFFF4EA).Move(0.3f, 0.38f, 0.08f).MirrorX()) // pearls
            .Turn(0, 0, 14);
    }

    /// <summary>
    /// Modelled upright, with the wide end and its lens at the bottom, and tipped over by the last
    /// turn. The two middle rings hide the steps where one tube enters the next, so they must move
    /// with the tubes.
    /// </summary>
    public static Clay Spyglass() =>
        Cylinder(0.3f, 0.3f, 0.05f, Wood).Move(0, -0.46f, 0).Add(Cylinder(0.24f, 0.26f, 0.04f, Brass).Move(0, 0.02f, 0))
            .Add(Cylinder(0.18f, 0.24f, 0.04f, Wood).Move(0, 0.42f, 0))
            .Add(Ring(0.29f, 0.06f, Gold).Move(0, -0.76f, 0)).Add(Ring(0.27f, 0.05f, Gold).Move(0, -0.18f, 0))
            .Add(Ring(0.2f, 0.05f, Gold).Move(0, 0.22f, 0)).Add(Ring(0.17f, 0.05f, Gold).Move(0, 0.66f, 0))
            .Add(Ellipsoid(0.26f, 0.08f, 0.26f, 0xA8E4FF).Move(0, -0.76f, 0)) // lens
            .Turn(24, 0, -140);

    /// <summary>
    /// The disc is made lying flat with the glass on top, then turned to face forwards. Only after
    /// that does the stretch in Y make it taller; before the turn it would make it thicker.
    /// </summary>
    static Clay Mirror() =>
        Cylinder(0.46f, 0.09f, 0.07f, 0x4AC8B4).Add(Cylinder(0.35f, 0.05f, 0.02f, 0xDDF4FF).Move(0, 0.07f, 0)).Turn(90, 0, 0).Stretch(1, 1.15f, 1)
            .Move(0, 0.34f, 0)
            .Add(Rod(new(0, -0.2f, 0), new(0, -0.84f, 0), 0.11f, 0.14f, 0x4AC8B4))
            .Add(Ball(0.1f, 0xFF8FB0).Move(0, 0.92f, 0.04f)).Add(Ball(0.08f, 0xFFF4EA).Move(0.5f, 0.36f, 0.04f).MirrorX()) // pearls
            .Turn(0, 0, -16);

    /// <summary>An open mussel with a black pearl.</summary>
    static Clay BlackPearl()
    {
        static Clay Half(uint outside) => Solid(outside, static p =>
            {
                // Dividing by the half-axes makes the surface a unit sphere, and the ribs raise it
                // to 1.04 where the cosine is 1. The factor 0.36, just under the smallest
                // half-axis, turns the result back into roughly a real distance. The paint below
                // repeats the same cosine to lighten the ridges, so change both together.
                var round = p / new Vector3(0.86f, 0.4f, 0.72f);
                // Ribs fan out from the hinge.
                return (round.Length() - 1 - 0.04f * MathF.Cos(13 * MathF.Atan2(p.X, p.Z + 0.95f))) * 0.36f;
            })
            .Paint((p, old) => Vector3.Lerp(old, Vector3.One, 0.3f + 0.3f * MathF.Cos(13 * MathF.Atan2(p.X, p.Z + 0.95f))))
            .Cut(Box(2, 0.5f, 2, 0, 0xFFD8EC).Move(0, 0.5f, 0)).Cut(Ellipsoid(0.72f, 0.3f, 0.58f, 0xFFE8F4).Move(0, 0.02f, 0), 0.05f);
        // The second half is flipped over to become the lid, then tipped back by 62 degrees to
        // open the shell.
        return Half(0x2A9CB8).Move(0, -0.34f, 0.12f).Add(Half(0x2A9CB8).Turn(0, 0, 180).Turn(-62, 0, 0).Move(0, 0.12f, -0.38f))
            .Add(Ball(0.38f, 0x3A2A5C)
                .Paint((p, old) => Vector3.Lerp(old, Colour(0x9C7CF0), Math.Clamp(p.Y * 2 - p.X * 0.6f, 0, 0.85f)))
                .Move(0, -0.18f, 0.16f))
            .Scale(0.98f);
    }

    /// <summary>A spiral shell, whose chambers grew with the animal in it.</summary>
    static Clay Nautilus()
    {
        var chambers = Enumerable.Range(0, 26).Select(static i =>
        {
            // The distance from the middle grows by the same factor at each step, from 0.07 to
            // about 0.63 at i = 25. The last ball lands near (-0.56, -0.29), beside the opening
            // added below, so another count or angle means moving the opening too.
            float radius = 0.07f * MathF.Exp(i * 0.088f), angle = i * 0.36f + 0.9f;
            return Ball(radius * 0.74f, 0xFFF0D8).Move(radius * MathF.Cos(angle), radius * MathF.Sin(angle), 0);
        });
        // Stripes run around the middle and bend as the distance grows. The 11 must stay a whole
        // number, or the pattern would break where Atan2 jumps from pi to -pi. The innermost 0.2
        // stays plain.
        return chambers.Aggregate(static (a, b) => a.Blend(b, 0.05f))
            .Paint((p, old) => MathF.Sin(MathF.Atan2(p.Y, p.X) * 11 + new Vector2(p.X, p.Y).Length() * 7) > 0.25f && p.Length() > 0.2f
                ? Colour(0xF0703C) : old)
            // The opening
            .Add(Ellipsoid(0.34f, 0.3f, 0.36f, 0xFFC0A0).Move(-0.52f, -0.46f, 0.02f).Intersect(Ellipsoid(0.42f, 0.4f, 0.4f, 0).Move(-0.5f, -0.44f, 0)))
            .Turn(0, 16, 0).Scale(1.05f).Move(0.08f, 0.06f, 0);
    }

    /// <summary>An old anchor, overgrown by the reef.</summary>
    static Clay Anchor() => Specials.Anchor().Add(Reef.StaghornCoral(0xFF5A6E, 0xFFD0C0).Scale(0.32f).Turn(0, 0, 24).Move(-0.42f, -0.16f, 0.2f))
        .Add(Reef.Starfish(0xFFA02E).Scale(0.26f).Turn(0, 0, 14).Move(0.1f, -0.28f, 0.24f)).Scale(0.98f);

    /// <summary>The captain's compass, which still works.</summary>
    static Clay Compass()
    {
        static Clay Needle(uint rgb) => Plate(0.05f, 0.02f, rgb, new(-0.13f, 0), new(0, 0.5f), new(0.13f, 0));
        // The distances of the rose's corners from its middle: a long point, a notch, a shorter point and another notch, four times around.
        float[] lengths = [0.52f, 0.16f, 0.36f, 0.16f];
        // Corners are 22.5 degrees apart: i = 0 gives 0.52 at 0 degrees, i = 1 a notch of 0.16, i
        // = 2 gives 0.36 at 45 degrees, and i = 4 starts again at 90. The count must stay four
        // times the number of lengths.
        var outline = Enumerable.Range(0, 16).Select(i => new Vector2(MathF.Cos(i * MathF.Tau / 16), MathF.Sin(i * MathF.Tau / 16)) * lengths[i % 4]);
        var rose = Plate(0.03f, 0.01f, 0x2A8CC8, [.. outline]);
        // The cut leaves a dial floor at Z = 0.04 once the case is turned forwards. Rose, needle
        // and hub follow at 0.06, 0.12 and 0.14, so that each lies in front of the one before.
        return Cylinder(0.76f, 0.18f, 0.08f, 0).Gold().Cut(Cylinder(0.61f, 0.2f, 0.02f, 0xFFF6DC).Move(0, 0.24f, 0)).Turn(90, 0, 0)
            .Add(rose.Move(0, 0, 0.06f))
            .Add(Needle(0xF03A4A).Add(Needle(0x3A4A80).Turn(0, 0, 180)).Turn(0, 0, 34).Move(0, 0, 0.12f))
            .Add(Ball(0.09f, Gold).Move(0, 0, 0.14f))
            .Add(Ring(0.15f, 0.06f, 0).Gold().Turn(90, 0, 0).Move(0, 0.88f, 0))
            .Add(Reef.StaghornCoral(0xFF5A6E, 0xFFD0C0).Scale(0.3f).Turn(0, 0, 40).Move(-0.66f, -0.36f, 0.16f))
            .Move(0.02f, -0.08f, 0).Scale(0.92f);
    }

    /// <summary>
    /// The side prongs are mirrored before they join the shaft. Their tips start at Y = 0.46, below
    /// the tube's end at 0.52, which hides the joint.
    /// </summary>
    static Clay Trident() =>
        Rod(new(0, -0.92f, 0), new(0, 0.7f, 0), 0.075f, 0.07f, Gold)
            .Add(Plate(0.07f, 0.03f, Gold, new(-0.14f, 0.56f), new(0, 0.94f), new(0.14f, 0.56f)))
            .Add(Tube(Gold, 0.07f, new(0, 0.06f, 0), new(0.3f, 0.12f, 0), new(0.38f, 0.3f, 0), new(0.38f, 0.52f, 0)).MirrorX())
            .Add(Plate(0.07f, 0.03f, Gold, new(0.25f, 0.46f), new(0.39f, 0.8f), new(0.51f, 0.46f)).MirrorX())
            .Add(Ball(0.11f, 0x3FC7E8).Move(0, 0.06f, 0.06f))
            .Turn(0, 0, -24);

    /// <summary>
    /// The points are added before the hollow is cut, so their inner sides are trimmed with it. The
    /// pearls and the ring come afterwards and stay whole. Points and pearls need the same repeat
    /// count to line up.
    /// </summary>
    static Clay Crown() =>
        Cone(0.6f, 0.7f, 0.2f, 0.06f, 0x35B8C8).Move(0, -0.34f, 0)
            .Add(Rod(new(0, -0.24f, 0.5f), new(0, 0.42f, 0.72f), 0.27f, 0.07f, 0x35B8C8).RepeatAround(5))
            .Cut(Cone(0.42f, 0.62f, 0.5f, 0.02f, 0x1E7F98).Move(0, 0.3f, 0))
            .Add(Ball(0.14f, 0xFFF8F0).Move(0, 0.52f, 0.75f).RepeatAround(5))
            .Add(Ring(0.62f, 0.1f, Gold).Move(0, -0.52f, 0));

    /// <summary>
    /// The gold stripe covers Y = -0.34 to -0.26, which crosses the box but lies below the open
    /// lid.
    /// </summary>
    static Clay MusicBox() =>
        Box(0.62f, 0.34f, 0.5f, 0.06f, 0xB04A8C).Move(0, -0.42f, 0)
            .Add(Box(0.62f, 0.07f, 0.5f, 0.05f, 0xD06AAC).Turn(-70, 0, 0).Move(0, 0.32f, -0.62f))
            .Paint(Gold, p => MathF.Abs(p.Y + 0.3f) < 0.04f)
            // A dancer on a turntable
            .Add(Cylinder(0.2f, 0.05f, 0.03f, Gold).Move(0, -0.04f, 0)).Add(Ellipsoid(0.12f, 0.2f, 0.12f, 0xFFFFFF).Move(0, 0.16f, 0))
            .Add(Ball(0.1f, 0xFFD9C4).Move(0, 0.42f, 0)).Add(Cone(0.24f, 0.08f, 0.06f, 0.02f, 0xFF9AC0).Move(0, 0.12f, 0))
            // The crank
            .Add(Tube(Gold, 0.045f, new(0.6f, -0.42f, 0), new(0.8f, -0.42f, 0), new(0.8f, -0.24f, 0)))
            .Add(Ball(0.08f, 0xFF5A7A).Move(0.8f, -0.22f, 0));

    /// <summary>
    /// The profile pairs are radius and height, and begin and end at radius 0 to close the bottom
    /// and the neck. The letter sits at Z = 0.38, about the body's radius there, so that it shows
    /// on the outside.
    /// </summary>
    static Clay Bottle() =>
        Lathe(0.05f, 0x7ADBB8, new(0, -0.78f), new(0.34f, -0.78f), new(0.38f, -0.2f), new(0.32f, 0.12f), new(0.13f, 0.34f), new(0.12f, 0.62f),
            new(0, 0.62f))
            .Paint((p, old) => Vector3.Lerp(old, Vector3.One, Math.Clamp(p.Y * 0.5f + 0.2f, 0, 0.5f)))
            .Add(Cylinder(0.12f, 0.12f, 0.04f, 0xC08A52).Move(0, 0.76f, 0)) // cork
            // A letter with a red ribbon
            .Add(Box(0.24f, 0.3f, 0.05f, 0.03f, 0xFFF3D2).Move(0, -0.34f, 0.38f))
            .Add(Rod(new(-0.26f, -0.34f, 0.42f), new(0.26f, -0.34f, 0.42f), 0.045f, 0.045f, 0xF0384A))
            .Turn(0, 0, -24);
}
