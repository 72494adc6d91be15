/*
 * Builds the icons for homes and makeovers, looked up by name in Recipes. The parlour and kitchen
 * start from Room, which is a Floor with two walls, while the attic puts its own gable on a Floor;
 * the three end with FitIcon, which turns and shrinks the scene. The garden, bakery and lighthouse
 * are outdoor models that set their own size. Makeover and otter icons reuse models from the
 * furniture classes. Small objects are mostly built around their own origin and then moved into
 * the scene, so their inner measurements don't depend on where they stand.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Icons of the homes and makeovers. Each shows the one thing that people remember about it.</summary>
static class HomePictures
{
    /// <summary>
    /// The furniture is looked up inside the functions, so a wrong key does not show when the table
    /// is read, but only when that icon is built.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["home_parlour"] = Parlour,
        ["home_kitchen"] = Kitchen,
        ["home_attic"] = Attic,
        ["home_garden"] = Garden,
        ["home_bakery"] = Bakery,
        ["home_lighthouse"] = Lighthouse,

        ["makeover_cafe"] = () => CatCafeFurniture.All["pawsign"].UnitRecipe,
        ["makeover_terrace"] = () => CatTerraceFurniture.All["parasol"].UnitRecipe,
        ["makeover_boat"] = () => HouseBoatFurniture.Portrait(),
        ["makeover_cinema"] = () => CinemaFurniture.All["marquee"].UnitRecipe,
        ["makeover_stage"] = () => TheatreFurniture.All["mask"].UnitRecipe,
        // The otter who is captain of the houseboat
        ["otto"] = () => HouseBoatFurniture.All["otto_before"].UnitRecipe,
        ["otto_captain"] = () => HouseBoatFurniture.All["otto_after"].UnitRecipe,
    };

    const uint White = 0xFFFFFF, Wood = 0xC87A3C, Cream = 0xFFF3DC, Red = 0xF5333F;

    /// <summary>A floor and the two walls behind it.</summary>
    static Clay Room(uint left, uint right, uint floor) =>
        Floor(floor)
            .Add(Box(0.8f, 0.7f, 0.06f, 0.03f, right).Move(0, -0.04f, -0.76f))
            .Add(Box(0.06f, 0.7f, 0.8f, 0.03f, left).Move(-0.76f, -0.04f, 0));

    /// <summary>
    /// The sine is near zero every π / 13, which draws a thin line about every 0.24 across the
    /// floor. Darkening the old colour to 86% makes the lines suit whatever wood is passed in. The
    /// top of the floor ends at -0.63, the height that furniture and rugs are placed against.
    /// </summary>
    static Clay Floor(uint wood) =>
        Box(0.8f, 0.07f, 0.8f, 0.03f, wood).Paint((p, old) => MathF.Abs(MathF.Sin(p.X * 13)) < 0.12f ? old * 0.86f : old).Move(0, -0.7f, 0);

    /// <summary>
    /// This belongs at the end of a room's chain. Objects are placed while the walls are still
    /// parallel to the axes, and anything added later would be neither turned nor scaled with the
    /// room.
    /// </summary>
    static Clay FitIcon(this Clay room) => room.Move(0, 0.06f, 0).Turn(0, -16, 0).Scale(0.8f);

    static Clay Parlour()
    {
        const uint cloth = 0xF0647F;
        // The sofa is modelled around the middle of its seat. One armrest is mirrored, but the
        // cushion is added after that and so appears on one side only.
        var sofa = Box(0.48f, 0.14f, 0.24f, 0.07f, cloth).Add(Box(0.48f, 0.27f, 0.09f, 0.08f, cloth).Move(0, 0.18f, -0.18f))
            .Add(Rod(new(0.46f, 0.1f, -0.14f), new(0.46f, 0.1f, 0.18f), 0.11f, 0.11f, 0xFF8FA3).MirrorX()) // armrests
            .Add(Box(0.13f, 0.13f, 0.06f, 0.05f, 0xFFD04F).Turn(-14, 0, 14).Move(0.2f, 0.2f, -0.02f)); // cushion
        // Stretching z by 0.4 flattens the star, so it lies in the picture like a leaf and does
        // not stick out of it.
        var leaf = Star(0xF2653C).Scale(0.2f).Stretch(1, 1, 0.4f);
        // The layers of the picture differ in depth: the cream sheet is 0.01 thicker than the
        // wooden frame and the leaf is further forward, so neither disappears inside the other.
        // They are joined first and hung on the wall with one Move.
        return Room(0xBFE6F2, 0xD8F2F8, 0xF0B468)
            .Add(sofa.Move(0.06f, -0.42f, -0.36f))
            .Add(Box(0.26f, 0.26f, 0.04f, 0.03f, Wood) // picture of a leaf
                .Add(Box(0.2f, 0.2f, 0.05f, 0.01f, Cream)).Add(leaf.Move(0, 0, 0.07f))
                .Move(0.06f, 0.32f, -0.68f))
            .Add(Cylinder(0.36f, 0.03f, 0.02f, 0x8CCBF0).Move(0.06f, -0.62f, 0.3f)) // rug
            .Add(Rod(new(-0.5f, -0.6f, 0.1f), new(-0.5f, 0.1f, 0.1f), 0.035f, 0.035f, Wood)) // floor lamp
            .Add(Cone(0.2f, 0.11f, 0.13f, 0.03f, 0xFFE58A).Move(-0.5f, 0.16f, 0.1f))
            .FitIcon();
    }

    static Clay Kitchen()
    {
        // The lid and its knob are added to the pot before the pot is lifted by 0.42, so they rise
        // with it. The bottom of the pot is then at 0.31, just above the stove's top at 0.3.
        var stove = Box(0.28f, 0.3f, 0.24f, 0.05f, 0xE8503C)
            .Add(Box(0.18f, 0.12f, 0.04f, 0.04f, 0x3A2A34).Move(0, -0.06f, 0.23f)) // oven door with a rail
            .Add(Rod(new(-0.16f, 0.12f, 0.26f), new(0.16f, 0.12f, 0.26f), 0.025f, 0.025f, 0).Steel())
            .Add(Cylinder(0.17f, 0.11f, 0.03f, 0x4AA6F0) // pot with a lid
                .Add(Cylinder(0.18f, 0.03f, 0.02f, 0x7CC4FF).Move(0, 0.12f, 0))
                .Add(Ball(0.04f, White).Move(0, 0.17f, 0))
                .Move(0, 0.42f, 0));
        // The disc is turned to face the front before the handle is added, so the handle can
        // simply point down. Steel() also comes first, which leaves the handle dark. The same pan
        // is hung twice, once enlarged, which relies on Scale and Move leaving this shape
        // unchanged.
        var pan = Cylinder(0.13f, 0.03f, 0.02f, 0).Turn(90, 0, 0).Steel()
            .Add(Rod(new(0, -0.12f, 0), new(0, -0.32f, 0), 0.03f, 0.03f, 0x4A3A44));
        // The chequered tiles are painted before any furniture is added, so the rule cannot colour
        // the furniture. Its height limit of -0.62 is just above the floor's top and spares nearly
        // all of the walls. The two sines have equal signs in every other square, and a square is
        // π / 16 wide, about 0.2. On the cupboard, the rule for z picks the front and draws two
        // thin strips beside the middle.
        return Room(0xFFE7A8, 0xFFF3CC, 0xE8F0F8).Paint(0x8CCBE0, p => p.Y < -0.62f && MathF.Sin(p.X * 16) * MathF.Sin(p.Z * 16) > 0)
            .Add(Box(0.32f, 0.28f, 0.24f, 0.04f, 0x6CC4A8) // cupboard with a worktop
                .Paint(White, p => p.Z > 0.2f && MathF.Abs(MathF.Abs(p.X) - 0.03f) < 0.015f)
                .Add(Box(0.35f, 0.04f, 0.27f, 0.03f, Wood).Move(0, 0.3f, 0))
                .Move(-0.4f, -0.36f, -0.46f))
            .Add(stove.Move(0.3f, -0.34f, -0.44f))
            .Add(pan.Scale(1.2f).Move(-0.52f, 0.44f, -0.66f))
            .Add(pan.Move(-0.2f, 0.44f, -0.66f))
            .Add(Ellipsoid(0.11f, 0.09f, 0.1f, 0xFF8A3C).Move(-0.46f, 0.04f, -0.4f)) // fruit on the worktop
            .Add(Ellipsoid(0.09f, 0.1f, 0.09f, 0x8CCB4A).Move(-0.28f, 0.04f, -0.42f))
            .FitIcon();
    }

    /// <summary>
    /// The gable is a plate with five corners, so Room's square walls are not used. The window is
    /// turned to the front before its star is added, because the star already faces that way. One
    /// roof beam is stretched three times in depth to make a slope, before it is moved, and MirrorX
    /// adds the other slope.
    /// </summary>
    static Clay Attic()
    {
        const uint blanket = 0x8A6CF0;
        // The blanket is slightly wider and higher than the mattress, so it covers it instead of
        // being hidden in it. It begins at z = -0.15, just in front of the pillow.
        var bed = Box(0.34f, 0.1f, 0.54f, 0.05f, Wood)
            .Add(Box(0.32f, 0.11f, 0.5f, 0.08f, White).Move(0, 0.12f, 0.02f)) // mattress
            .Add(Box(0.35f, 0.12f, 0.35f, 0.09f, blanket)
                .Paint(0xFFE23A, p => MathF.Sin(p.X * 17) * MathF.Sin(p.Z * 17) > 0.75f).Move(0, 0.15f, 0.2f))
            .Add(Box(0.22f, 0.09f, 0.12f, 0.07f, 0xFFD0E4).Move(0, 0.26f, -0.32f)) // pillow
            .Add(Box(0.36f, 0.26f, 0.05f, 0.05f, Wood).Move(0, 0.14f, -0.54f)); // headboard
        // The roof slopes over the bed, and a star shines through its round window.
        return Floor(0xD89A54)
            .Add(Plate(0.06f, 0.03f, 0xC8B8FF,
                new(-0.8f, -0.7f), new(-0.8f, -0.1f), new(0, 0.84f), new(0.8f, -0.1f), new(0.8f, -0.7f)).Move(0, 0, -0.74f))
            .Add(Cylinder(0.25f, 0.07f, 0.03f, Wood)
                .Add(Cylinder(0.19f, 0.08f, 0.01f, 0x23306E))
                .Turn(90, 0, 0)
                .Add(Star(0xFFE23A).Scale(0.11f).Move(0, 0, 0.08f))
                .Move(0, 0.26f, -0.68f))
            .Add(Rod(new(0, 0.9f, 0), new(0.9f, -0.16f, 0), 0.08f, 0.08f, 0xB0503C).Stretch(1, 1, 3).Move(0, 0, -0.62f).MirrorX())
            .Add(bed.Move(0.16f, -0.52f, -0.1f))
            .Add(Ball(0.12f, 0xC8844A) // teddy bear
                .Add(Ball(0.09f, 0xC8844A).Move(0, 0.15f, 0))
                .Add(Ball(0.04f, 0xC8844A).Move(0.07f, 0.23f, 0).MirrorX())
                .Move(-0.5f, -0.52f, 0.3f))
            .FitIcon();
    }

    static Clay Garden()
    {
        // The flowers on the arch use these colours by index from 0 to 4, so there must be at
        // least five. Those flowers are 0.78 apart in radians, about 45 degrees, so five of them
        // span the half circle from one side to the other.
        uint[] colours = [0xFF5F7E, 0xFFC92E, 0xB070FF, 0xFF8A3C, 0xFF8FC4];
        var garden = Ellipsoid(0.9f, 0.26f, 0.86f, 0x6CC848).Move(0, -0.6f, 0);
        for (int i = 0; i < 11; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f); // the golden angle, which spreads the flowers evenly
            // The remainder is taken before the multiplication by 0.05. For i = 0, 1, 2, 3 it is
            // 0, 3, 2, 1, which gives heights of 0.16, 0.31, 0.26 and 0.21 before it repeats. The
            // distance grows steadily from 0.22 to 0.67, so the flowers form a spiral.
            float distance = 0.22f + i * 0.045f, height = 0.16f + i * 7 % 4 * 0.05f; // four heights, in no visible order
            // One petal is set 0.07 from the stem and repeated around it. This has to happen while
            // the stem is on the axis, before the flower is moved to its place.
            var flower = Rod(new(0, 0, 0), new(0, height, 0), 0.025f, 0.025f, 0x3C9A3C)
                .Add(Ellipsoid(0.075f, 0.035f, 0.05f, colours[i % 5]).Move(0.07f, height, 0).RepeatAround(5))
                .Add(Ball(0.05f, 0xFFF0A0).Move(0, height + 0.02f, 0));
            garden = garden.Add(flower.Move(distance * cos, -0.38f, distance * sin + 0.1f));
        }
        // An arch of leaves stands over the path.
        return garden
            .Add(Arc(0.46f, 0.1f, 0, 180, 0x3CA84A)
                .Add(Rod(new(0.46f, 0, 0), new(0.46f, -0.5f, 0), 0.1f, 0.1f, 0x3CA84A).MirrorX())
                .Move(0, 0.16f, -0.36f))
            .Scatter([new(0.4f, 0.7f, 0.4f), new(-0.4f, 0.7f, 0.4f), new(0, 1, 0.4f)], i => Ball(0.07f, colours[i])) // low flowers on the lawn
            // Flowers on the arch
            .Add(Repeat(5, i => Ball(0.08f, colours[i]).Move(0.5f * MathF.Cos(i * 0.78f), 0.16f + 0.5f * MathF.Sin(i * 0.78f), -0.28f)))
            .Add(Repeat(6, i => Box(0.05f, 0.2f, 0.035f, 0.03f, White).Move(0.62f, -0.34f, i * 0.17f - 0.36f)) // fence
                .Add(Box(0.03f, 0.03f, 0.5f, 0.02f, White).Move(0.62f, -0.3f, 0.06f)))
            .Add(Ellipsoid(0.16f, 0.05f, 0.12f, 0xD8C8B0).Move(0, -0.34f, -0.1f)) // stones of the path
            .Add(Ellipsoid(0.15f, 0.05f, 0.12f, 0xD8C8B0).Move(-0.06f, -0.36f, 0.62f))
            .Move(0, 0.1f, 0).Scale(0.96f);
    }

    static Clay Bakery()
    {
        // The index runs from -2 to 2, so the awning is centred and the even strips, including
        // both outer ones, are orange. The lower ends are spaced 0.27 apart and the upper ones
        // 0.25, so the strips fan out a little.
        var awning = Combine(Enumerable.Range(-2, 5)
            .Select(i => Rod(new(i * 0.25f, 0.2f, 0), new(i * 0.27f, 0, 0.26f), 0.11f, 0.14f, i % 2 == 0 ? 0xFF8A3Cu : White)));
        // The front wall is at z = 0.36. Window and door are centred on it, so half of their depth
        // stands out, and the glass is 0.01 deeper than its frame to stay visible. The roof's
        // underside at 0.15 hides the upper edge of the awning.
        return Box(0.66f, 0.56f, 0.46f, 0.06f, 0xFFE0A8).Move(0, -0.34f, -0.1f)
            .Add(Box(0.26f, 0.2f, 0.05f, 0.03f, Wood).Add(Box(0.21f, 0.15f, 0.06f, 0.02f, 0x8CE0FF)).Move(-0.26f, -0.34f, 0.36f)) // window
            .Add(Box(0.16f, 0.3f, 0.05f, 0.06f, 0xA8582C).Move(0.32f, -0.56f, 0.36f)) // door
            .Add(awning.Move(0, -0.04f, 0.32f))
            .Add(Box(0.74f, 0.09f, 0.54f, 0.06f, 0xB0503C).Move(0, 0.24f, -0.1f)) // flat roof with a croissant on it
            .Add(ClayModels.All["croissant"].Scale(0.46f).Move(0, 0.52f, 0))
            .Add(Box(0.09f, 0.2f, 0.09f, 0.03f, 0xB0503C).Move(0.5f, 0.46f, -0.3f)) // chimney with a cloud of smoke
            .Add(Ball(0.1f, White).Move(0.52f, 0.78f, -0.3f))
            .Move(0, 0.06f, 0).Scale(0.96f);
    }

    /// <summary>
    /// The stripes are painted before the tower moves, so y runs from -0.5 to 0.5 there: red below
    /// about -0.36 and again from -0.07 to 0.21, white between and above. The foam is a band 0.07
    /// wide whose radius swings between 0.66 and 0.74. Its seven whole waves meet without a seam.
    /// </summary>
    static Clay Lighthouse() =>
        Cone(0.36f, 0.22f, 0.5f, 0.04f, White).Paint(Red, p => MathF.Sin(p.Y * 11 + 0.8f) > 0).Move(0, -0.14f, 0)
            .Add(Cylinder(0.3f, 0.045f, 0.03f, 0x3A4C8E).Move(0, 0.38f, 0)) // gallery
            .Add(Cylinder(0.17f, 0.14f, 0.03f, 0xFFF08A).Move(0, 0.54f, 0)) // lamp
            .Add(Cone(0.26f, 0.03f, 0.12f, 0.03f, Red).Move(0, 0.8f, 0)) // roof
            .Add(Ball(0.05f, 0).Gold().Move(0, 0.94f, 0))
            .Add(Box(0.1f, 0.16f, 0.08f, 0.05f, 0x8A5230).Move(0, -0.5f, 0.32f)) // door
            .Add(Ball(0.07f, 0x5CC8FF).Move(0, -0.04f, 0.27f)) // window
            .Add(Ellipsoid(0.56f, 0.2f, 0.48f, 0x9C8A80).Move(0, -0.68f, 0)) // rocks
            .Add(Ball(0.18f, 0xB4A298).Move(-0.46f, -0.66f, 0.2f))
            .Add(Ball(0.14f, 0xB4A298).Move(0.5f, -0.68f, 0.14f))
            .Add(Ellipsoid(0.92f, 0.1f, 0.8f, 0x3CA8E0) // sea with a ring of foam
                .Paint(White, p => MathF.Abs(Radius(p) - 0.7f - 0.04f * MathF.Sin(Angle(p) * 7)) < 0.035f).Move(0, -0.8f, 0))
            .Scale(0.98f);
}
