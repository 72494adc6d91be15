/*
 * Builds the land animals. Recipes links each name to a method that makes a new figure when
 * called. Faces belong on the side towards +Z, so a head gets its eyes and nose around its own
 * origin and is moved onto the body afterwards. Limbs, ears and feelers are modelled on one side,
 * and MirrorX supplies the other. Move, Turn and Scale at the end of a chain act on the whole
 * figure, so sizes above them are not the final ones. Bee and Ladybug share Feeler.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Animals of wood, farm and meadow.</summary>
static class AnimalsLand
{
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["bear"] = Bear,
        ["bee"] = Bee,
        ["cat"] = Cat,
        ["chick"] = Chick,
        ["fox"] = Fox,
        ["ladybug"] = Ladybug,
        ["panda"] = Panda,
        ["pig"] = Pig,
        ["rabbit"] = Rabbit,
        ["snail"] = Snail,
    };

    static Clay Bear()
    {
        const uint fur = 0xB5652B, pale = 0xFAD9A8;
        // The muzzle must come before the nose: AttachFront gets no depth, only x and y, and at y
        // -0.06 the muzzle is the front surface.
        var head = Ellipsoid(0.54f, 0.46f, 0.46f, fur)
            .Blend(Ball(0.19f, fur).Move(0.42f, 0.36f, 0).MirrorX(), 0.04f) // ears
            .Add(Ellipsoid(0.13f, 0.13f, 0.08f, pale).Move(0.43f, 0.37f, 0.14f).MirrorX())
            .Add(Ellipsoid(0.23f, 0.17f, 0.16f, pale).Move(0, -0.13f, 0.4f)) // muzzle
            .AttachFront(Ellipsoid(0.09f, 0.065f, 0.06f, Ink), 0, -0.06f).Eyes(0.24f, 0.06f);
        // The sole is turned by 20° because the leg points outwards by nearly as much: 0.16
        // sideways over 0.4 forwards.
        var leg = Rod(new(0.3f, -0.72f, 0.1f), new(0.46f, -0.7f, 0.5f), 0.2f, 0.2f, fur)
            .Add(Ellipsoid(0.14f, 0.14f, 0.06f, pale).Turn(0, 20, 0).Move(0.5f, -0.7f, 0.68f)); // sole of the foot
        return Ellipsoid(0.5f, 0.48f, 0.44f, fur).Move(0, -0.4f, 0).Add(Ellipsoid(0.32f, 0.34f, 0.2f, pale).Move(0, -0.42f, 0.28f))
            .Add(leg.Add(Rod(new(0.42f, -0.2f, 0), new(0.68f, -0.42f, 0.16f), 0.16f, 0.17f, fur)).MirrorX()) // legs and arms
            .Add(Ball(0.15f, pale).Move(0, -0.6f, -0.46f)) // tail
            .Add(head.Move(0, 0.38f, 0.04f))
            .Add(Ring(0.3f, 0.09f, 0xE8303A).Move(0, 0.02f, 0)) // collar
            .Move(0, 0.01f, -0.25f).Scale(0.91f);
    }

    /// <summary>
    /// The root is at the origin and the tip leans towards +X, so callers move it to the right half
    /// of the head and then mirror it.
    /// </summary>
    static Clay Feeler(float tipRadius, uint rgb) =>
        Tube(rgb, 0.05f, new(0, 0, 0), new(0.06f, 0.2f, 0.1f), new(0.16f, 0.3f, 0.18f))
            .Add(Ball(tipRadius, rgb).Move(0.17f, 0.32f, 0.19f));

    static Clay Bee()
    {
        const uint yellow = 0xFFC81E, black = 0x33262E, wing = 0xDDF4FF;
        // The stripes repeat every 0.5 along the body and fall at z -0.59 to -0.36 and -0.09 to
        // 0.15. The limit of 0.22 keeps the next one, which would start at 0.41, off the face.
        return Ellipsoid(0.56f, 0.54f, 0.74f, yellow)
            .Paint(black, p => p.Z < 0.22f && MathF.Sin(p.Z * 12.5f + 1.2f) > 0.1f)
            .Add(Rod(new(0, 0, -0.66f), new(0, 0, -0.92f), 0.14f, 0.03f, black)) // sting
            .Face(0, 0.04f, 1.1f)
            .Add(Feeler(tipRadius: 0.1f, black).Move(0.14f, 0.42f, 0.42f).MirrorX())
            .Add(Ellipsoid(0.46f, 0.08f, 0.27f, wing).Turn(0, 18, 30).Move(0.5f, 0.62f, -0.08f).MirrorX())
            .Move(0, -0.38f, 0.05f).Turn(0, -20, 0);
    }

    static Clay Cat()
    {
        const uint fur = 0x93ACE8, dark = 0x4F68B4, white = 0xFFFFFF, pink = 0xFF9DB0;
        var ear = Rod(new(0.3f, 0.28f, 0), new(0.42f, 0.56f, 0), 0.2f, 0.06f, fur)
            .Add(Rod(new(0.31f, 0.3f, 0.1f), new(0.4f, 0.5f, 0.05f), 0.12f, 0.03f, pink));
        // The cosine peaks at x 0, which puts one stripe in the middle, 0.05 to either side. The
        // next peaks are at ±0.22, where the limit of 0.24 trims the outer stripes.
        var head = Ellipsoid(0.54f, 0.44f, 0.44f, fur).Add(ear.MirrorX())
            .Paint(dark, p => p.Y > 0.18f && p.Z > 0 && MathF.Abs(p.X) < 0.24f && MathF.Cos(p.X * 28) > 0.2f) // stripes on the forehead
            .Add(Ellipsoid(0.13f, 0.1f, 0.1f, white).Move(0.08f, -0.13f, 0.4f).MirrorX()) // muzzle
            .AttachFront(Ellipsoid(0.05f, 0.04f, 0.04f, pink), 0, -0.05f)
            .Eyes(0.24f, 0.04f);
        var tail = Tube(fur, 0.13f, new(0, -0.4f, -0.66f), new(0.12f, -0.1f, -0.8f), new(0.2f, 0.2f, -0.74f), new(0.1f, 0.46f, -0.64f));
        // Painted after the move, so -0.5 is a height in the figure and the belly below it stays
        // plain. The tail rises, so its stripes follow Y instead of Z.
        return Ellipsoid(0.46f, 0.42f, 0.62f, fur).Move(0, -0.42f, -0.12f).Paint(dark, p => p.Y > -0.5f && MathF.Sin(p.Z * 17) > 0.3f)
            .Add(Ellipsoid(0.2f, 0.16f, 0.22f, white).Move(0.24f, -0.78f, 0.36f).MirrorX()) // front paws
            .Add(Ellipsoid(0.2f, 0.16f, 0.22f, white).Move(0.3f, -0.78f, -0.4f).MirrorX()) // hind paws
            .Add(tail.Paint(dark, p => MathF.Sin(p.Y * 17) > 0.3f))
            .Add(Ring(0.26f, 0.08f, 0xFF5A5A).Turn(20, 0, 0).Move(0, -0.1f, 0.2f)) // collar with a bell
            .Add(Ball(0.1f, 0xFFD02E).Move(0, -0.26f, 0.5f))
            .Add(head.Move(0, 0.26f, 0.26f))
            .Move(0, 0.04f, 0.03f).Scale(0.95f);
    }

    /// <summary>
    /// JaggedEdge runs from 0 to 0.14. At angle 0 with shift 0 the remainder is 0 and |0 × 2 - 1| =
    /// 1 gives a full 0.14; 30° further the remainder is 0.5 and the height 0.
    /// </summary>
    static Clay Chick()
    {
        const uint down = 0xFFD92E, shell = 0xFFFBF0, beak = 0xFF8A1F;
        // The height of the broken edge, which has six teeth. The shift is in teeth; adding 6 keeps the remainder positive.
        static float JaggedEdge(Vector3 p, float shift) => 0.14f * MathF.Abs((Angle(p) / MathF.Tau * 6 + shift + 6) % 1 * 2 - 1);
        var egg = Ellipsoid(0.82f, 0.88f, 0.82f, shell).Dots(0x6CCBF5, 0.2f, [.. SphereDirections(14).Where(d => d.Y < -0.2f)]);
        // Both shells are cut from one egg, and Solid keeps the points where its value is
        // negative. The lower shell ends between -0.24 and -0.10, the hat starts between 0.56 and
        // 0.70. The hat is raised by 0.08 because the chick's head is as high as the egg.
        return Ellipsoid(0.76f, 0.8f, 0.76f, down).Move(0, 0.08f, 0)
            .AttachFront(Ellipsoid(0.14f, 0.08f, 0.16f, beak), 0, 0.12f).Eyes(0.28f, 0.22f, 1.4f)
            .Add(Ellipsoid(0.14f, 0.22f, 0.26f, 0xF7B800).Turn(0, 0, 40).Move(0.78f, 0, 0).MirrorX()) // wings
            .Add(egg.Intersect(Solid(0, p => p.Y + 0.24f - JaggedEdge(p, shift: 0), distanceScale: 0.6f))) // lower half of the egg
            // Top of the egg, worn like a hat
            .Add(egg.Intersect(Solid(0, p => 0.56f + JaggedEdge(p, shift: 0.5f) - p.Y, distanceScale: 0.6f)).Turn(0, 0, -8).Move(0, 0.08f, 0))
            .Move(0, -0.04f, 0).Scale(0.97f);
    }

    static Clay Fox()
    {
        const uint fur = 0xFF6A1C, white = 0xFFF8EE, dark = 0x4A2A2E;
        var ear = Rod(new(0.3f, 0.26f, 0), new(0.44f, 0.62f, 0), 0.2f, 0.05f, fur).Paint(dark, p => p.Y > 0.5f)
            .Add(Rod(new(0.32f, 0.3f, 0.1f), new(0.41f, 0.5f, 0.06f), 0.11f, 0.03f, white));
        // The white reaches y -0.08 in the middle and climbs with the square of x, to 0 at x 0.4,
        // which gives the cheeks their curve. The snout has to be there before this paint, while
        // ears and nose come later and keep their colours.
        var head = Ellipsoid(0.54f, 0.4f, 0.42f, fur)
            .Blend(Rod(new(0, -0.08f, 0.2f), new(0, -0.12f, 0.56f), 0.24f, 0.09f, fur), 0.1f) // snout
            .Paint(white, p => p.Y < -0.08f + 0.5f * p.X * p.X && p.Z > -0.1f)
            .Add(ear.MirrorX()).Add(Ball(0.08f, Ink).Move(0, -0.08f, 0.66f))
            .Eyes(0.24f, 0.06f);
        // The tail is painted while it stands upright, so its white tip is simply the part above
        // about 0.26; only then is it tilted and moved behind the body.
        return Ellipsoid(0.4f, 0.5f, 0.42f, fur).Move(0, -0.42f, 0).Add(Ellipsoid(0.24f, 0.34f, 0.2f, white).Move(0, -0.36f, 0.26f))
            // Front legs with dark paws
            .Add(Rod(new(0.2f, -0.4f, 0.3f), new(0.2f, -0.82f, 0.36f), 0.12f, 0.13f, fur).Paint(dark, p => p.Y < -0.62f).MirrorX())
            .Add(Ellipsoid(0.2f, 0.24f, 0.3f, fur).Move(0.34f, -0.7f, 0.02f).MirrorX()) // hind legs
            .Add(Ellipsoid(0.3f, 0.62f, 0.3f, fur) // tail with a white tip
                .Paint(white, p => p.Y > 0.26f + 0.05f * MathF.Sin(Angle(p) * 6)).Turn(-24, 0, -22).Move(0.36f, -0.2f, -0.56f))
            .Add(head.Move(0, 0.34f, 0.12f))
            .Move(0, -0.04f, 0).Scale(0.92f);
    }

    static Clay Ladybug()
    {
        const uint red = 0xF2242E, black = 0x2F2836;
        var leg = Rod(new(0.5f, -0.24f, 0.26f), new(0.74f, -0.5f, 0.34f), 0.11f, 0.13f, black);
        // Four dots on the right become eight through the mirror, and the centre line is painted
        // after it. The cutter fills y -1 to 0, so only the upper half of the shell is left, and
        // the belly closes it from below.
        return Ellipsoid(0.84f, 0.7f, 0.84f, red)
            .Dots(black, 0.17f, new(0.42f, 0.8f, 0.4f), new(0.85f, 0.4f, 0.1f), new(0.42f, 0.8f, -0.4f), new(0.7f, 0.3f, -0.66f)).MirrorX()
            .Paint(black, p => MathF.Abs(p.X) < 0.04f) // line between the wing cases
            .Cut(Box(1, 0.5f, 1, 0, black).Move(0, -0.5f, 0), 0.1f)
            .Move(0, -0.16f, -0.14f)
            .Add(Ellipsoid(0.74f, 0.26f, 0.74f, 0xD23A3E).Move(0, -0.2f, -0.12f)) // belly
            .Add(Ball(0.42f, black).Move(0, 0, 0.5f)) // head
            .Add(WideEye().Scale(1.1f).Turn(-10, 12, 0).Move(0.18f, 0.1f, 0.8f).MirrorX())
            .Add(Feeler(tipRadius: 0.09f, black).Move(0.14f, 0.3f, 0.58f).MirrorX())
            .Add(leg.Add(leg.Turn(0, 55, 0)).MirrorX())
            .Move(0, 0.04f, -0.03f).Scale(0.9f);
    }

    static Clay Panda()
    {
        const uint white = 0xFFFDF8, black = 0x383444, green = 0x6CC83E;
        var patch = Ellipsoid(0.15f, 0.19f, 0.04f, black); // the dark fur around an eye
        // The patches tilt in opposite directions and are attached one by one. They come before
        // the eyes, which must lie on top of them.
        var head = Ellipsoid(0.58f, 0.48f, 0.48f, white)
            .Add(Ball(0.19f, black).Move(0.44f, 0.38f, 0).MirrorX())
            .AttachFront(patch.Turn(0, 0, -30), 0.24f, 0.03f).AttachFront(patch.Turn(0, 0, 30), -0.24f, 0.03f).Eyes(0.22f, 0.05f)
            .AttachFront(Ellipsoid(0.08f, 0.055f, 0.06f, Ink), 0, -0.09f).Smile(0, -0.2f, 0.18f);
        // The shoulders are painted while the chain holds only the body; later, this test of
        // height would blacken the head as well.
        return Ellipsoid(0.58f, 0.5f, 0.5f, white).Move(0, -0.42f, 0)
            .Paint(black, p => p.Y > -0.26f) // shoulders
            .Add(Rod(new(0.32f, -0.74f, 0.1f), new(0.48f, -0.72f, 0.46f), 0.2f, 0.21f, black).MirrorX()) // legs
            .Add(Ellipsoid(0.13f, 0.13f, 0.06f, 0xFFB0C0).Turn(0, 16, 0).Move(0.52f, -0.72f, 0.64f).MirrorX()) // soles of the feet
            .Add(Ball(0.14f, black).Move(0, -0.6f, -0.5f))
            .Add(head.Move(0, 0.38f, 0.04f))
            .Add(Rod(new(-0.26f, -0.62f, 0.64f), new(0.3f, 0.04f, 0.68f), 0.1f, 0.1f, green) // bamboo
                .Add(Leaf(0.4f, 0.24f).Turn(70, 0, 30).Move(0.26f, 0, 0.7f)))
            .Add(Rod(new(0.46f, -0.16f, 0.1f), new(0.16f, -0.3f, 0.58f), 0.17f, 0.16f, black).MirrorX()) // arms
            .Move(0, 0.01f, -0.25f).Scale(0.91f);
    }

    static Clay Pig()
    {
        const uint pink = 0xFF9CBA, deep = 0xF46A90;
        var leg = Rod(new(0.36f, -0.4f, 0.4f), new(0.38f, -0.7f, 0.42f), 0.2f, 0.19f, pink).Paint(deep, p => p.Y < -0.7f);
        // Twelve points, 0.7 radians apart, make 7.7 / 6.28 = 1.2 turns of a spiral that runs
        // 0.275 backwards.
        var curl = Enumerable.Range(0, 12).Select(i => new Vector3(0.13f * MathF.Sin(i * 0.7f), 0.13f * MathF.Cos(i * 0.7f), i * -0.025f));
        // The half turn takes the front leg to the back but also to the other side; 0.74 = 0.36 +
        // 0.38 brings it back to the right before the mirror makes four. The ears are flattened
        // before they are turned, while their depth still lies along Z.
        return Ellipsoid(0.72f, 0.64f, 0.76f, pink)
            .Add(Ellipsoid(0.32f, 0.26f, 0.2f, deep).Move(0, -0.02f, 0.74f)) // snout
            .Add(Ellipsoid(0.055f, 0.09f, 0.05f, 0x9C2E54).Move(0.11f, 0, 0.92f).MirrorX()) // nostrils
            .Eyes(0.34f, 0.24f, 1.2f)
            // Ears
            .Add(Rod(new(0, 0, 0), new(0, 0.34f, 0), 0.22f, 0.07f, deep).Stretch(1, 1, 0.5f).Turn(36, 0, -26).Move(0.36f, 0.5f, 0.3f).MirrorX())
            .Add(leg.Add(leg.Turn(0, 180, 0).Move(0.74f, 0, 0)).MirrorX()) // front and hind legs
            .Add(Tube(deep, 0.08f, [.. curl]).Move(0, 0.16f, -0.7f))
            .Scale(0.91f);
    }

    static Clay Rabbit()
    {
        const uint fur = 0xC9A0F5, white = 0xFFFFFF, pink = 0xFF8FB4;
        var ear = Ellipsoid(0.2f, 0.38f, 0.15f, fur).Add(Ellipsoid(0.12f, 0.27f, 0.08f, pink).Move(0, -0.02f, 0.095f));
        // The white blaze is 0.1 wide on either side above y 0 and widens below it, to 0.2 at y
        // -0.25. The ears join later and stay free of it.
        var head = Ellipsoid(0.52f, 0.44f, 0.45f, fur).Paint(white, p => p.Z > 0 && MathF.Abs(p.X) < 0.1f + 0.4f * MathF.Max(0, -p.Y))
            .Add(ear.Turn(-8, 0, -16).Move(0.25f, 0.56f, -0.06f).MirrorX())
            .AttachFront(Ellipsoid(0.065f, 0.05f, 0.05f, pink), 0, -0.05f).Smile(0, -0.15f, 0.18f).Eyes(0.24f, 0.06f);
        return Ellipsoid(0.6f, 0.5f, 0.62f, fur).Paint(white, p => p.Z > 0.18f).Move(0, -0.46f, -0.1f)
            .Add(Ellipsoid(0.17f, 0.14f, 0.28f, white).Move(0.3f, -0.82f, 0.3f).MirrorX()) // feet
            .Add(Ball(0.23f, white).Move(0, -0.46f, -0.74f)) // tail
            .Add(head.Move(0, 0.06f, 0.2f))
            .Move(0, 0.03f, 0.01f).Scale(0.92f);
    }

    static Clay Snail()
    {
        const uint skin = 0xB4E04A, violet = 0x7A48F0, yellow = 0xFFD042;
        // The position between one turn of the spiral and the next, from 0 to 1. Adding 8 keeps the remainder positive.
        static float SpiralPosition(Vector3 p) => (MathF.Atan2(p.Y, p.X) / MathF.Tau + new Vector2(p.X, p.Y).Length() * 3.4f + 8) % 1;
        // Turns of the spiral are 1 / 3.4 = 0.29 apart. At y 0, x 0.4 gives 9.36, so 0.36 and
        // yellow; x 0.5 gives 9.7, so 0.7 and violet. Where the angle jumps by a full turn the
        // value jumps by 1, which the remainder hides.
        var shell = Ellipsoid(0.64f, 0.64f, 0.46f, violet).Paint(yellow, p => SpiralPosition(p) < 0.42f);
        // The body is modelled along X with the head at +X. The turns by -90° and 90° must cancel
        // out, and face and feelers belong between them. The shell joins after that, in the body's
        // own direction, and the half turn then points the whole snail to the left.
        return Rod(new(-0.66f, -0.7f, 0), new(0.4f, -0.62f, 0), 0.12f, 0.24f, skin)
            .Blend(Rod(new(0.4f, -0.6f, 0), new(0.6f, -0.06f, 0), 0.24f, 0.3f, skin), 0.15f)
            // Faces are always added at the front, so the head points there for a moment.
            .Turn(0, -90, 0).Face(0, -0.04f, 0.9f)
            // Feelers
            .Add(Rod(new(0.12f, 0.1f, 0.6f), new(0.2f, 0.4f, 0.7f), 0.07f, 0.06f, skin).Add(Ball(0.11f, violet).Move(0.21f, 0.46f, 0.71f)).MirrorX())
            .Turn(0, 90, 0)
            .Add(shell.Move(-0.2f, 0, 0))
            .Turn(0, 180, 0)
            .Move(0.03f, 0.11f, 0).Scale(0.97f);
    }
}
