/*
 * Models the parlour's things, and the maple outside, as clay recipes that are looked up by name
 * in All. Each entry holds a function that makes the shape, plus its radius and, where given, the
 * height of its centre. Most shapes are assembled from simple solids, while the curtain comes from
 * a distance function. Some sizes depend on each other across methods and on positions in
 * MapleHouse: the books are made to fit the bookshelf's compartments, for instance.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>The furniture of Maple House's parlour.</summary>
static class ParlourFurniture
{
    const uint Honey = 0xE8B06A, Oak = 0xC98543, DarkOak = 0x9C5F2C, Cream = 0xFFF6E4;

    /// <summary>The recipes, each with the thing's radius and the height of its centre.</summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["sofa"] = new(Sofa, Radius: 1.12f, CentreHeight: 0.5f),
        ["bookshelf"] = new(Bookshelf, 1.06f, 0.88f),
        ["books"] = new(() => Books(firstVariant: 0), 0.5f),
        ["morebooks"] = new(() => Books(firstVariant: 3), 0.5f),
        ["lamp"] = new(Lamp, 0.92f, 0.85f),
        ["window"] = new(() => SharedFurniture.Window(0xFFFFFF, View), 0.92f),
        ["curtain"] = new(Curtain, 0.82f),
        ["rod"] = new(() => Rod(new(-1, 0, 0), new(1, 0, 0), 0.025f, 0.025f, Oak).Add(Ball(0.055f, Oak).Move(1.02f, 0, 0).MirrorX()), 1.1f),
        ["rug"] = new(Rug, 1.16f),
        ["table"] = new(Table, 0.58f, 0.26f),
        ["tea"] = new(Tea, 0.3f, 0.1f),
        ["plant"] = new(Plant, 0.8f, 0.66f),
        ["picture"] = new(Picture, 0.36f),
        ["tulips"] = new(Tulips, 0.26f, 0.16f),
        ["yarn"] = new(Yarn, 0.2f, 0.1f),
        ["maple"] = new(Maple, 1.5f, 1.4f),
        ["mapleleaves"] = new(() => Ball(0.44f, 0xFF9E50).Scatter(SphereDirections(42), MapleLeaf, spin: 50), 0.54f),
    };

    /// <summary>The trunk and its boughs.</summary>
    static Clay Maple()
    {
        // The boughs start at 2.05 to 2.1, inside a trunk that ends at 2.2, so Blend has
        // overlapping shapes to melt together.
        const uint bark = 0x8A5A3C;
        return Rod(new(0, 0, 0), new(0, 2.2f, 0), 0.17f, 0.12f, bark)
            .Blend(Tube(bark, 0.075f, new(0, 2.05f, 0), new(-0.22f, 2.3f, 0.02f), new(-0.5f, 2.6f, 0.05f)), 0.08f)
            .Blend(Tube(bark, 0.07f, new(0, 2.1f, 0), new(0.2f, 2.36f, 0), new(0.46f, 2.64f, 0)), 0.08f)
            .Blend(Rod(new(0, 2.1f, 0), new(0.02f, 2.8f, -0.05f), 0.09f, 0.06f, bark), 0.06f);
    }

    /// <summary>
    /// Makes the leaf for one place on the ball of leaves; the variant decides its colour.
    /// </summary>
    static Clay MapleLeaf(int variant)
    {
        uint colour = 0xFFB05C;
        // The test for 4 comes first, so variant 12 is light although 3 divides it too. Of twelve
        // variants in a row, three are light, three are red and six keep the basic colour.
        if (variant % 4 == 0) colour = 0xFFC468;
        else if (variant % 3 == 0) colour = 0xF87C46;
        return Parts.Star(colour).Scale(0.1f).Stretch(1, 1, 0.45f);
    }

    /// <summary>
    /// Parts that come in pairs are made at positive x and mirrored. The pillows come last and one
    /// by one, since they differ in colour and tilt. The front is +z.
    /// </summary>
    static Clay Sofa()
    {
        const uint cloth = 0xF0647F, cushions = 0xFF93A6;
        var leg = Cone(0.03f, 0.05f, 0.07f, 0.015f, DarkOak);
        // The arm's rounded top is a rod a little thicker than the box beneath it, blended so that
        // both look like one padded piece.
        var arm = Box(0.1f, 0.2f, 0.36f, 0.05f, cloth).Move(0.84f, 0.36f, 0.01f)
            .Blend(Rod(new(0.86f, 0.56f, -0.27f), new(0.86f, 0.56f, 0.29f), 0.125f, 0.125f, cloth), 0.04f);
        return Box(0.82f, 0.13f, 0.36f, 0.07f, cloth).Move(0, 0.25f, 0)
            .Add(Box(0.8f, 0.34f, 0.13f, 0.11f, cloth).Turn(-8, 0, 0).Move(0, 0.56f, -0.28f))
            // The cushions of the seat and of the back
            .Add(Box(0.355f, 0.1f, 0.33f, 0.075f, cushions).Move(0.36f, 0.42f, 0.07f).MirrorX())
            .Add(Box(0.345f, 0.2f, 0.1f, 0.08f, cushions).Turn(-12, 0, 0).Move(0.355f, 0.66f, -0.16f).MirrorX())
            .Add(arm.MirrorX())
            .Add(leg.Move(0.76f, 0.07f, 0.28f).MirrorX()).Add(leg.Move(0.76f, 0.07f, -0.28f).MirrorX())
            .Add(Pillow(0x4FC7CF).Turn(-18, 14, 12).Move(-0.56f, 0.68f, 0.06f))
            .Add(Pillow(0xFFD04F).Turn(-20, -18, -8).Move(0.56f, 0.68f, 0.05f));
    }

    /// <summary>
    /// The ellipsoid gives the pillow its belly and the thin box its four corners.
    /// </summary>
    static Clay Pillow(uint cloth) => Ellipsoid(0.2f, 0.2f, 0.1f, cloth).Blend(Box(0.17f, 0.17f, 0.03f, 0.03f, cloth), 0.06f);

    static Clay Bookshelf()
    {
        var shelf = Box(0.5f, 0.85f, 0.19f, 0.03f, Honey).Move(0, 0.87f, 0);
        // The compartments are centred at 0.38, 0.89 and 1.4, the heights at which MapleHouse
        // places the rows of books, so both must change together. Each cut goes through the front
        // at 0.19 but ends at -0.14, leaving a back 0.05 thick.
        for (int i = 0; i < 3; i++) shelf = shelf.Cut(Box(0.43f, 0.22f, 0.2f, 0.01f, Oak).Move(0, 0.38f + i * 0.51f, 0.06f), 0.01f);
        return shelf.Add(Box(0.53f, 0.035f, 0.21f, 0.03f, Honey).Move(0, 1.72f, 0)).Add(Box(0.53f, 0.05f, 0.21f, 0.03f, Honey).Move(0, 0.05f, 0));
    }

    /// <summary>A row of books for one shelf. The last one leans.</summary>
    static Clay Books(int firstVariant)
    {
        // Colours are picked with variant * 3 % 8. As 3 and 8 share no factor, eight books in a
        // row get eight different colours.
        uint[] colours = [0xF2545B, 0x3FA7F0, 0xFFC83D, 0x58C26A, 0xA66BE8, 0xFF8A3D, 0x35C2C9, 0xF48FB1];
        // The right edge of the books placed so far
        float x = -0.41f;
        var books = new Clay[8];
        for (int i = 0; i < books.Length; i++)
        {
            int variant = firstVariant + i;
            // The operators run from left to right, so the factor is (variant * 7) % 4, from 0 to
            // 3, and half widths go from 0.038 to 0.056. Eight variants in a row use each width
            // twice, whatever the first one is. The row therefore ends at x 0.374, inside the
            // compartment's 0.43.
            float halfWidth = 0.038f + variant * 7 % 4 * 0.006f;
            float halfHeight = 0.14f + variant * 5 % 5 * 0.012f;
            // The half width and height are declared inside the loop, so each book's paint
            // functions keep their own values.
            var book = Box(halfWidth, halfHeight, 0.11f, 0.014f, colours[variant * 3 % 8])
                .Paint(Cream, p => MathF.Abs(p.Y - halfHeight * 0.5f) < 0.016f) // band on the spine
                .Paint(Cream, p => MathF.Abs(p.X) < halfWidth - 0.012f && p.Y > halfHeight - 0.008f); // pages
            // A book is placed by its centre, so x moves on by half a width before placing it and
            // by the other half, plus a gap of 0.004, afterwards.
            x += halfWidth;
            // Subtracting 0.22, half a compartment's height, stands a book on the shelf's floor.
            // The leaning one is raised by 0.01 and moved 0.05 aside to make room for its tilt.
            books[i] = i == books.Length - 1 ? book.Turn(0, 0, 14).Move(x + 0.05f, halfHeight - 0.21f, 0) : book.Move(x, halfHeight - 0.22f, 0);
            x += halfWidth + 0.004f;
        }
        return Combine(books);
    }

    /// <summary>
    /// The shade is painted after its move, so 1.3 is a height above the floor. The shade begins at
    /// 1.25, which makes its lowest 0.05 paler.
    /// </summary>
    static Clay Lamp() =>
        Cylinder(0.2f, 0.05f, 0.04f, Oak).Move(0, 0.02f, 0)
            .Add(Rod(new(0, 0.05f, 0), new(0, 1.3f, 0), 0.03f, 0.028f, Oak)).Add(Ball(0.055f, Oak).Move(0, 0.13f, 0))
            .Add(Cone(0.36f, 0.2f, 0.2f, 0.035f, 0xFFE58A).Move(0, 1.45f, 0).Paint(0xFFF8D8, p => p.Y < 1.3f));

    /// <summary>The view through the window: hills under a morning sky.</summary>
    static Vector3 View(float x, float y)
    {
        // The tests go from near to far and the first match wins, so the near hill covers the
        // distant ones. Colour gives a Vector3 here, which is why the sky can be mixed with Lerp.
        if (y < -0.35f + 0.2f * MathF.Sin(x * 2.4f + 2)) return Colour(0x7CC95A); // the near hill
        if (y < 0.1f * MathF.Sin(x * 3.1f)) return Colour(0xA5DC7A); // distant hills
        if ((x - 0.45f) * (x - 0.45f) * 1.5f + (y - 0.5f) * (y - 0.5f) < 0.05f) return Colour(0xFFF0A0); // the sun
        return Vector3.Lerp(Colour(0xE6F7FF), Colour(0x86CEFD), Math.Clamp(y, 0, 1));
    }

    /// <summary>A curtain gathered by a ribbon. Its centre is in the origin.</summary>
    static Clay Curtain() => Solid(0xFFC24F, p =>
    {
        // At the ribbon, y -0.22, the width is 0.55 of the full one. Half a unit away it is back
        // to 0.995. The ribbon's paint below uses the same height and must move with it.
        float relativeWidth = 1 - 0.45f * MathF.Exp(-18 * (p.Y + 0.22f) * (p.Y + 0.22f)); // smallest at the ribbon
        // Dividing by the relative width squeezes the folds together at the ribbon, so their
        // number stays the same from top to bottom.
        float fold = 0.03f * MathF.Cos(p.X / relativeWidth * 42);
        var outside = Vector3.Abs(new(p.X, p.Y, p.Z - fold)) - new Vector3(0.17f * relativeWidth, 0.66f, 0.03f);
        return Parts.BoxDistance(outside) - 0.025f;
    }, distanceScale: 0.6f).Paint(0xFF8E5A, p => MathF.Abs(p.Y + 0.22f) < 0.035f);

    /// <summary>A round rug, sunk into the floor so that only its upper side is visible.</summary>
    static Clay Rug() =>
        Cylinder(1.1f, 0.12f, 0.03f, 0xFFFBF0).Move(0, -0.09f, 0).Paint((p, old) => Parts.Radius(p) switch
        {
            > 0.94f => Colour(0x6FC6F0),
            > 0.86f => Colour(0xFFFFFF),
            // A ring of petals
            > 0.6f and < 0.78f when MathF.Cos(Parts.Angle(p) * 16) > 0.2f - (Parts.Radius(p) - 0.6f) * 4 => Colour(0xFFC2A0),
            < 0.34f => Colour(0xBFE6F8),
            _ => old,
        });

    /// <summary>
    /// One leg slants outwards from 0.2 to 0.32 and is repeated around the axis, which gives three
    /// legs 120 degrees apart.
    /// </summary>
    static Clay Table()
    {
        var leg = Rod(new(0.2f, 0.4f, 0), new(0.32f, 0.03f, 0), 0.04f, 0.028f, Oak);
        return Cylinder(0.5f, 0.05f, 0.04f, Honey).Move(0, 0.41f, 0).Add(leg.Turn(0, 30, 0).RepeatAround(3));
    }

    /// <summary>A teapot with a blue band, and a cup.</summary>
    static Clay Tea() =>
        Ellipsoid(0.12f, 0.105f, 0.12f, 0xFFFFFF).Move(-0.08f, 0.1f, 0).Paint(0x5B9BF0, p => MathF.Abs(p.Y - 0.1f) < 0.02f)
            .Add(Ball(0.026f, 0x5B9BF0).Move(-0.08f, 0.215f, 0))
            .Add(Rod(new(-0.17f, 0.08f, 0.02f), new(-0.25f, 0.17f, 0.04f), 0.028f, 0.018f, 0xFFFFFF))
            .Add(Ring(0.055f, 0.015f, 0xFFFFFF).Turn(90, 0, 0).Move(0.05f, 0.11f, 0))
            .Add(Cylinder(0.06f, 0.045f, 0.015f, 0xFFFFFF).Cut(Cylinder(0.045f, 0.03f, 0.01f, 0x9A5B2E).Move(0, 0.035f, 0), 0.01f).Move(0.17f, 0.05f, 0.08f));

    /// <summary>
    /// Leaves get smaller, more tilted and higher from first to last: scale 1.05 to 0.65, tilt 14
    /// to 84 degrees. The tilt has to come before the turn around the stem. The other way round,
    /// all of them would lean to the same side.
    /// </summary>
    static Clay Plant()
    {
        var leaf = Parts.Leaf(0.66f, 0.28f, 0x3FAE4C, 0x8FDB7A);
        var pot = Cone(0.15f, 0.21f, 0.16f, 0.04f, 0xFFFFFF).Move(0, 0.16f, 0).Paint(0x4FC7CF, p => MathF.Abs(p.Y - 0.14f) < 0.03f)
            .Add(Cylinder(0.17f, 0.04f, 0.02f, 0x7A4B2A).Move(0, 0.3f, 0));
        // Each leaf is turned by the golden angle, so that none grows right above another.
        for (int i = 0; i < 11; i++)
            pot = pot.Add(leaf.Scale(1.05f - i * 0.04f).Turn(0, 0, 14 + i * 7).Turn(0, i * 137.5f, 0).Move(0, 0.34f + i * 0.045f, 0));
        return pot;
    }

    /// <summary>A framed maple leaf for the wall.</summary>
    static Clay Picture() =>
        Box(0.2f, 0.26f, 0.035f, 0.015f, Oak).Cut(Box(0.165f, 0.225f, 0.03f, 0, Cream).Move(0, 0, 0.04f), 0.005f)
            .Paint(0xF2653C, p => p.Z > 0 && IsLeaf(p.X, p.Y + 0.02f));

    /// <summary>
    /// Tells whether a point of the picture is inside the leaf, by comparing its distance from the
    /// centre with a radius that depends on the direction.
    /// </summary>
    static bool IsLeaf(float x, float y)
    {
        // Atan2 gets x first, so angle 0 is straight up. The cosine is 1 or -1 at every 72
        // degrees, and squaring it below drops the sign. The radius then swings between 0.07 in
        // the notches and 0.125 at the tips.
        float tips = MathF.Cos(MathF.Atan2(x, y) * 2.5f); // 1 or -1 in the directions of the leaf's five tips
        return y > -0.09f && new Vector2(x, y).Length() < 0.07f + 0.055f * tips * tips;
    }

    /// <summary>
    /// One flower is reused with three tilts. The second is repainted above 0.2 after its turn,
    /// which recolours the bloom and leaves most of the stem green.
    /// </summary>
    static Clay Tulips()
    {
        var flower = Rod(new(0, 0.1f, 0), new(0, 0.24f, 0), 0.012f, 0.012f, 0x5CB338)
            .Add(Ellipsoid(0.032f, 0.045f, 0.032f, 0xFF6C9A).Move(0, 0.27f, 0));
        return Cone(0.05f, 0.07f, 0.055f, 0.015f, 0xE07B4F).Move(0, 0.055f, 0)
            .Add(flower.Turn(0, 0, 10))
            .Add(flower.Turn(14, 40, -14).Paint(0xFFC83D, p => p.Y > 0.2f))
            .Add(flower.Turn(-8, 0, 2).Move(0, 0.03f, 0));
    }

    /// <summary>
    /// The plane where x + z is 0 divides the ball, and the stripes run in another direction on
    /// each side of it. Moving the ball up by its radius makes it rest on the floor.
    /// </summary>
    static Clay Yarn() =>
        Ball(0.11f, 0xB07BF0).Move(0, 0.11f, 0)
            // Threads wound in two directions
            .Paint(0xCDA4FF, p => MathF.Sin((p.Z + p.X > 0 ? p.X + p.Y * 0.6f : p.Y - p.Z * 0.7f) * 90) > 0.3f);
}
