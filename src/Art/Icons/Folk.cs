/*
 * Builds clay figures from simple solids and offers those with fixed colours by name through the
 * Recipes table. A full-length figure shapes its head and headgear first, hands the head to Person
 * for a body with legs, then adds clothes, arms from Arm and what it holds. Pilot and Driver take
 * their colours from the caller and are busts, a larger head above a Jacket. Calls in a chain act
 * on the shape built so far, so a late Move or Scale carries the whole figure, and a Paint rule
 * sees the coordinates as they stand at that step.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// People who live in the game's places. They have large heads, small bodies and one thing in their hands that shows who they are.
/// </summary>
static class Folk
{
    /// <summary>
    /// The values are functions, so reading the table models nothing; a figure is built when its
    /// function is called. The property makes a new dictionary at each read.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["shopkeeper"] = Shopkeeper,
        ["king"] = () => King(Specials.Crown(), 0xD8243C, 0x36B8FF),
        // In Crown Collection, a picture's name ends in 1 if it belongs to the icy theme.
        ["king1"] = () => King(Specials.FrostCrown(), 0x2F7FE0, 0xFF5AA8),
        ["homeowner"] = HomeOwner,
        ["backpacker"] = Backpacker,
        ["announcer"] = Announcer,
        ["drummer"] = Drummer,
        ["scout"] = Scout,
    };

    const uint White = 0xFFFFFF, Red = 0xF5333F, Yellow = 0xFFC21F, Navy = 0x2A3568, Brown = 0x8A5230;

    /// <summary>A body with legs and shoes below a head of the avatars' size.</summary>
    static Clay Person(Clay head, uint shirt, uint trousers, uint shoes = Brown) =>
        Ellipsoid(0.34f, 0.34f, 0.28f, shirt).Move(0, -0.42f, 0).Blend(Ellipsoid(0.3f, 0.2f, 0.26f, shirt).Move(0, -0.56f, 0), 0.06f)
            .Paint(trousers, p => p.Y < -0.56f)
            .Add(Rod(new(0.14f, -0.6f, 0), new(0.15f, -0.82f, 0.02f), 0.13f, 0.12f, trousers)
                .Add(Ellipsoid(0.15f, 0.1f, 0.2f, shoes).Move(0.16f, -0.9f, 0.07f))
                .MirrorX())
            .Add(head.Scale(0.84f).Move(0, 0.26f, 0.02f));

    /// <summary>An arm with its hand at this point. It starts at the shoulder on the same side.</summary>
    static Clay Arm(uint sleeve, uint skin, float x, float y, float z)
    {
        // The sign of x alone picks the shoulder, and an x of exactly 0 counts as the right side.
        // Hands that meet in the middle therefore still need a small x of their own sign.
        Vector3 shoulder = new(x < 0 ? -0.24f : 0.24f, -0.26f, 0.02f);
        Vector3 hand = new(x, y, z);
        // The elbow is the midpoint pushed 0.06 outwards and 0.05 down, because three points in a
        // line would give a stiff arm. A hand at (0.6, -0.34, 0.24) has its midpoint at (0.42,
        // -0.3, 0.13) and so its elbow at (0.48, -0.35, 0.13).
        var elbow = (shoulder + hand) / 2 + new Vector3(x < 0 ? -0.06f : 0.06f, -0.05f, 0);
        return Tube(sleeve, 0.095f, shoulder, elbow, hand).Add(Ball(0.115f, skin).Move(hand.X, hand.Y, hand.Z));
    }

    static Clay Shopkeeper()
    {
        const uint skin = 0xFFD0A8, hair = 0x8A4A2A;
        // The cap is moved to its height here and turned only when it joins the head, so it tilts
        // around the centre of the head and not around its own. The red rule runs before that
        // turn, which keeps the lower edge of the band level with the cap.
        var cap = Cylinder(0.42f, 0.14f, 0.06f, White).Move(0, 0.46f, -0.04f)
            .Add(Ellipsoid(0.5f, 0.16f, 0.46f, White).Move(0, 0.62f, -0.04f))
            .Paint(Red, p => p.Y < 0.42f);
        // Headgear and hair are placed in the head's own units. Person then scales the head by
        // 0.84 and lifts it by 0.26, so the cap's band at height 0.46 ends near 0.65.
        var head = Avatars.Head(skin, 0xFF8A74).Add(Avatars.Hair(hair, 0.02f)).Add(cap.Turn(-8, 0, 0))
            .Add(Rod(new(0.03f, -0.18f, 0.51f), new(0.24f, -0.14f, 0.46f), 0.085f, 0.03f, hair).MirrorX()); // moustache
        // The sine changes sign every π / 34, which gives stripes about 0.09 wide. The box then
        // takes away what lies above -0.24, so the bib gets a straight top edge.
        var apron = Ellipsoid(0.27f, 0.36f, 0.22f, White).Move(0, -0.5f, 0.13f).Paint(Red, p => MathF.Sin(p.X * 34) > 0)
            .Cut(Box(1, 0.2f, 1, 0, White).Move(0, -0.04f, 0));
        // The gift has its own position, a little above and in front of the right hand at (0.5,
        // -0.42, 0.22). Nothing ties the two together, so move both when the pose changes.
        return Person(head, 0x35B8A8, Navy).Add(apron).Add(Box(0.1f, 0.07f, 0.03f, 0.02f, Yellow).Move(0, -0.56f, 0.35f)) // buckle
            .Add(Arm(0x35B8A8, skin, -0.58f, 0.02f, 0.1f)).Add(Arm(0x35B8A8, skin, 0.5f, -0.42f, 0.22f))
            .Add(Rewards.Gift().Scale(0.2f).Move(0.56f, -0.2f, 0.3f));
    }

    /// <summary>A king whose crown is too big and has slipped down to his eyes.</summary>
    static Clay King(Clay crown, uint cloth, uint jewel)
    {
        const uint skin = 0xFFC9A4, ivory = 0xFFFDF8;
        // The second ellipsoid lies further forward and higher, so cutting it out hollows the
        // beard around the mouth.
        var beard = Ellipsoid(0.42f, 0.36f, 0.3f, ivory).Move(0, -0.34f, 0.2f)
            .Cut(Ellipsoid(0.3f, 0.2f, 0.4f, ivory).Move(0, -0.08f, 0.5f), 0.06f);
        // The crown is scaled and turned around its own origin before it is moved, so a new size
        // or tilt leaves it in the same place on the head.
        var head = Avatars.Head(skin, 0xFF7A6A)
            .Add(beard)
            .Add(Rod(new(0.03f, -0.2f, 0.54f), new(0.25f, -0.22f, 0.46f), 0.09f, 0.03f, ivory).MirrorX()) // moustache
            .Add(crown.Scale(0.72f).Turn(-6, 0, -7).Move(0.02f, 0.56f, -0.02f));
        // Nine whole waves fit around the hem, so the pattern closes without a seam where the
        // angle wraps; a fraction instead of 9 would break it. The limit of 0.9 keeps just the
        // crests, about a seventh of the ring, as narrow dark spots.
        var cloak = Cone(0.56f, 0.26f, 0.36f, 0.08f, cloth).Move(0, -0.54f, -0.02f)
            .Add(Ring(0.53f, 0.09f, ivory).Move(0, -0.84f, -0.02f).Paint(Navy, p => MathF.Sin(Angle(p) * 9) > 0.9f)) // ermine along the hem
            .Add(Ring(0.26f, 0.1f, ivory).Move(0, -0.2f, 0)); // ermine collar
        // The sceptre passes through the right hand, which shares its x of 0.6, and the jewel sits
        // just above its top at 0.1. The last Move and Scale come after the parts have been
        // joined, so they keep their grip.
        return Person(head, cloth, Navy)
            .Add(cloak)
            .Add(Box(0.07f, 0.3f, 0.05f, 0.03f, ivory).Move(0, -0.54f, 0.42f).Turn(-4, 0, 0)) // the edge where the cloak closes
            .Add(Arm(cloth, skin, 0.6f, -0.34f, 0.24f))
            .Add(Rod(new(0.6f, -0.7f, 0.28f), new(0.6f, 0.1f, 0.28f), 0.045f, 0.045f, 0).Gold()) // sceptre
            .Add(Ball(0.11f, jewel).Move(0.6f, 0.16f, 0.28f)).Add(Arm(cloth, skin, -0.54f, -0.5f, 0.2f))
            .Move(-0.03f, -0.02f, 0).Scale(0.94f);
    }

    /// <summary>She hopes that the player will renovate her home, and folds her hands.</summary>
    static Clay HomeOwner()
    {
        const uint skin = 0xF5C79E, hair = 0x6B3A26, scarf = 0xFF7FB0;
        // The product is large only where both sines are near 1 or both near -1, which gives
        // staggered dots instead of a plain grid. The pattern is painted before the scarf moves,
        // so it is centred on the scarf. The tilted box then cuts away the lower part and leaves
        // the face free.
        var headscarf = Ellipsoid(0.59f, 0.56f, 0.54f, scarf).Paint(White, p => MathF.Sin(p.X * 14) * MathF.Sin(p.Y * 14) > 0.6f)
            .Move(0, 0.08f, -0.05f)
            .Cut(Box(1, 0.7f, 1, 0, scarf).Turn(-14, 0, 0).Move(0, -0.44f, 0.1f), 0.03f);
        var head = Avatars.Head(skin, 0xFF8A80).Add(Avatars.Hair(hair, 0.02f)).Brows(hair, 0.21f, 16).Add(headscarf)
            .Add(Ellipsoid(0.16f, 0.1f, 0.08f, scarf).Turn(0, 0, 30).Move(0.14f, 0.66f, 0.1f).MirrorX()); // knot of the headscarf
        var dress = Cone(0.42f, 0.24f, 0.3f, 0.08f, 0x6FA8F0).Move(0, -0.5f, 0)
            .Add(Ellipsoid(0.26f, 0.28f, 0.16f, White).Move(0, -0.54f, 0.24f)); // apron
        // The hands are only 0.14 apart, yet 0.07 and -0.07 have different signs, so Arm starts
        // them at opposite shoulders.
        return Person(head, 0x6FA8F0, 0xFFF1D6).Add(dress)
            .Add(Arm(0x6FA8F0, skin, 0.07f, -0.2f, 0.42f)).Add(Arm(0x6FA8F0, skin, -0.07f, -0.2f, 0.42f));
    }

    static Clay Backpacker()
    {
        const uint skin = 0xB06C40, shirt = Yellow, bag = 0xE8503C;
        // The box removes the dome below 0.04 and the brim at 0.06 covers the cut. The light band
        // runs from 0.09 to 0.19 in the hat's own coordinates, so it has to be painted before the
        // hat is tilted and lifted.
        var hat = Ellipsoid(0.5f, 0.4f, 0.48f, 0x4FA64A)
            .Cut(Box(1, 0.5f, 1, 0, 0).Move(0, -0.46f, 0), 0.03f)
            .Add(Cylinder(0.68f, 0.05f, 0.04f, 0x4FA64A).Move(0, 0.06f, 0))
            .Paint(0xFFE7B0, p => MathF.Abs(p.Y - 0.14f) < 0.05f);
        var head = Avatars.Head(skin, 0xE0664E)
            .Add(Avatars.Hair(0x3A2430, 0.04f))
            .Add(hat.Turn(-10, 0, 0).Move(0, 0.26f, -0.02f));
        // A ring lies flat at first. Turning it by 90 degrees around z makes it circle the mat,
        // whose radius of 0.15 it shares, and MirrorX supplies the second strap.
        var pack = Box(0.44f, 0.46f, 0.24f, 0.14f, bag).Move(0, -0.24f, -0.42f)
            .Add(Rod(new(-0.4f, 0.3f, -0.42f), new(0.4f, 0.3f, -0.42f), 0.15f, 0.15f, 0x5C8CF0)) // rolled-up sleeping mat with two straps
            .Add(Ring(0.15f, 0.03f, 0xFFE7B0).Turn(0, 0, 90).Move(0.22f, 0.3f, -0.42f).MirrorX());
        // The stick leans slightly, but at the height of the right hand it is still within the
        // palm. Change the hand and both ends of the stick together.
        return Person(head, shirt, 0x5A6C9C)
            .Add(pack)
            .Add(Tube(bag, 0.055f, new(0.2f, -0.14f, -0.1f), new(0.2f, -0.2f, 0.26f), new(0.24f, -0.5f, 0.24f)).MirrorX()) // shoulder straps
            .Add(Arm(shirt, skin, 0.54f, -0.3f, 0.26f))
            .Add(Rod(new(0.54f, -0.96f, 0.3f), new(0.56f, 0.16f, 0.28f), 0.045f, 0.055f, 0xB8682C)) // walking stick
            .Add(Arm(shirt, skin, -0.54f, -0.06f, 0.16f))
            .Move(0, 0, 0.06f).Scale(0.96f);
    }

    static Clay Announcer()
    {
        const uint skin = 0xFFD0A8, coat = 0x8C1C45, hair = 0x2E2224;
        // The brim stays at the origin and the crown stands on it, so the later turn tilts the hat
        // around the middle of its brim, before it is lifted onto the head.
        var hat = Cone(0.34f, 0.4f, 0.28f, 0.05f, coat).Move(0, 0.3f, 0)
            .Add(Cylinder(0.56f, 0.055f, 0.04f, coat))
            .Add(Cylinder(0.37f, 0.07f, 0.02f, Yellow).Move(0, 0.1f, 0));
        var head = Avatars.Head(skin, 0xFF8A74).Add(Avatars.Hair(hair, 0)).Add(hat.Turn(-8, 0, 9).Move(0, 0.42f, -0.02f))
            .Add(Tube(hair, 0.045f, new(0.03f, -0.17f, 0.54f), new(0.2f, -0.19f, 0.5f), new(0.32f, -0.08f, 0.44f)).MirrorX()); // curled moustache
        // Half of the bow tie widens from 0.03 at the knot to 0.09 at the tip, and MirrorX adds
        // the other half. The megaphone is placed by hand beside the right palm.
        return Person(head, coat, White, Navy).Add(Ellipsoid(0.16f, 0.26f, 0.1f, White).Move(0, -0.36f, 0.22f)) // shirt front
            .Add(Rod(new(0, 0, 0), new(0.12f, 0, 0), 0.03f, 0.09f, Yellow).MirrorX().Move(0, -0.2f, 0.34f)) // bow tie
            .Add(Arm(coat, skin, -0.56f, 0.04f, 0.2f)).Add(Arm(coat, skin, 0.46f, -0.18f, 0.36f))
            .Add(Workshop.Megaphone().Scale(0.34f).Move(0.54f, -0.06f, 0.42f))
            .Move(0, -0.04f, 0).Scale(0.9f);
    }

    static Clay Drummer()
    {
        const uint skin = 0x80502F, coat = 0xE8543F;
        var hat = Cone(0.36f, 0.4f, 0.26f, 0.05f, 0x3A2A6E).Move(0, 0.28f, 0)
            .Add(Cylinder(0.4f, 0.05f, 0.03f, Yellow).Move(0, 0.06f, 0))
            .Add(Rod(new(0, 0.3f, 0.38f), new(0, 0.72f, 0.36f), 0.1f, 0.06f, White)) // plume
            .Add(Ellipsoid(0.34f, 0.04f, 0.2f, 0x241A48).Move(0, 0.02f, 0.34f)); // peak
        var head = Avatars.Head(skin, 0xB85A40)
            .Add(Avatars.Hair(0x2E2224, 0))
            .Add(hat.Turn(-8, 0, 0).Move(0, 0.36f, -0.02f));
        // One end is at the origin, so moving the stick puts that end in the hand. The other end
        // then lies at (0.2, -0.12, 0.56), above the drum.
        var stick = Rod(new(0, 0, 0), new(-0.24f, 0.06f, 0.16f), 0.03f, 0.035f, 0xF0B870);
        // The pale cylinder is narrower than the drum but 0.02 taller at both ends, so it shows as
        // the two skins. Arm and stick are joined before MirrorX, so the second hand gets a stick
        // too.
        return Person(head, coat, White, Navy)
            .Add(Cylinder(0.34f, 0.2f, 0.02f, 0x3A6CF0) // drum
                .Add(Cylinder(0.31f, 0.22f, 0.03f, 0xFFF6E4))
                .Add(Ring(0.34f, 0.05f, Yellow).Move(0, 0.18f, 0).Add(Ring(0.34f, 0.05f, Yellow).Move(0, -0.18f, 0)))
                .Turn(16, 0, 0).Move(0, -0.56f, 0.46f))
            .Add(Arm(coat, skin, 0.44f, -0.2f, 0.36f).Add(stick.Move(0.44f, -0.18f, 0.4f)).MirrorX())
            .Move(0, -0.1f, -0.1f).Scale(0.86f);
    }

    static Clay Scout()
    {
        const uint skin = 0xFFDDB8, shirt = 0xC8B070, green = 0x2F9A5C;
        var hat = Cone(0.34f, 0.16f, 0.22f, 0.06f, 0xA8743C).Move(0, 0.2f, 0)
            .Add(Cylinder(0.74f, 0.05f, 0.04f, 0xA8743C))
            .Add(Cylinder(0.37f, 0.05f, 0.02f, green).Move(0, 0.08f, 0));
        var head = Avatars.Head(skin, 0xFF94A0)
            .Add(Avatars.Hair(0xF06A28, 0.03f))
            .Add(Rod(new(0.46f, -0.1f, 0), new(0.6f, -0.44f, 0.06f), 0.1f, 0.07f, 0xF06A28).MirrorX()) // plaits
            .Add(hat.Turn(-12, 0, 0).Move(0, 0.36f, -0.04f));
        // The ring and the triangular plate make one neckerchief: the plate's upper corners lie at
        // -0.26 and its tip at -0.54.
        return Person(head, shirt, green)
            .Add(Ring(0.24f, 0.09f, green).Turn(12, 0, 0).Move(0, -0.18f, 0.02f)) // neckerchief
            .Add(Plate(0.05f, 0.04f, green, new(-0.12f, 0.08f), new(0.12f, 0.08f), new(0, -0.2f)).Move(0, -0.34f, 0.3f))
            .Add(Arm(shirt, skin, -0.42f, 0.24f, 0.32f)).Add(Arm(shirt, skin, 0.5f, -0.36f, 0.26f))
            .Add(DivingFinds.Spyglass().Scale(0.32f).Turn(0, 0, 60).Move(0.52f, -0.24f, 0.36f))
            .Scale(0.98f);
    }

    /// <summary>A pilot with a cap, goggles and a scarf in the wind.</summary>
    public static Clay Pilot(uint colour, uint skin)
    {
        var cap = Ellipsoid(0.57f, 0.56f, 0.53f, colour).Move(0, 0.05f, -0.05f)
            .Cut(Ellipsoid(0.46f, 0.44f, 0.6f, colour).Move(0, -0.13f, 0.46f), 0.05f)
            .Add(Ellipsoid(0.1f, 0.17f, 0.15f, White).Move(0.54f, -0.16f, 0.02f).MirrorX()); // ear flaps
        // One eyepiece is finished and placed before MirrorX makes the pair. Gold() comes before
        // the glass is added, so the glass keeps its blue, and the strap follows the mirroring
        // because it already spans both sides.
        var goggles = Cylinder(0.17f, 0.06f, 0.04f, 0).Turn(90, 0, 0).Gold()
            .Add(Ellipsoid(0.125f, 0.125f, 0.06f, 0x8CE0FF).Move(0, 0, 0.05f))
            .Turn(-28, 16, 0).Move(0.19f, 0.36f, 0.46f)
            .MirrorX().Add(Ring(0.54f, 0.05f, Navy).Turn(-18, 0, 0).Move(0, 0.25f, -0.03f)); // strap
        // Only the head, cap and goggles are lifted by 0.2; the scarf and jacket are already
        // placed for a bust. The scarf's end reaches x = 0.8, so the rule colours just its tip.
        return Avatars.Head(skin, 0xFF8A74).Add(cap).Add(goggles).Move(0, 0.2f, 0)
            .Add(Ring(0.3f, 0.14f, White).Turn(8, 0, 0).Move(0, -0.36f, 0)) // scarf, whose end flies to the side
            .Add(Tube(White, 0.11f, new(0.28f, -0.4f, 0.08f), new(0.56f, -0.3f, -0.06f), new(0.8f, -0.42f, -0.1f)).Paint(colour, p => p.X > 0.72f))
            .Add(Jacket(0x9C6038))
            .Scale(1.02f);
    }

    /// <summary>
    /// A thick lying rod serves as shoulders, and the box cuts it flat at -0.9, which gives the
    /// bust a level base.
    /// </summary>
    static Clay Jacket(uint rgb) =>
        Rod(new(-0.3f, -0.72f, 0), new(0.3f, -0.72f, 0), 0.28f, 0.28f, rgb)
            .Cut(Box(1, 0.2f, 1, 0, rgb).Move(0, -1.1f, 0), 0.05f);

    public static Clay Driver(uint colour, uint skin)
    {
        // The stripe runs over the top and the back. At the front, where z is 0.5 or more, it ends
        // at height 0.2.
        var helmet = Ball(0.64f, colour).Paint(White, p => MathF.Abs(p.X) < 0.12f && (p.Z < 0.5f || p.Y > 0.2f))
            .Cut(Ellipsoid(0.53f, 0.4f, 0.5f, colour).Move(0, -0.08f, 0.5f), 0.05f);
        // A point is inside when the largest of the three terms is negative, so y must lie between
        // 0.34 and 0.5 and z above 0.1. At y = 0.4 and z = 0.5 the largest is -0.06, inside; at y
        // = 0.2 it is 0.14, outside. The ball is 0.04 larger than the helmet, so the strip lies
        // over it.
        var visor = Ball(0.68f, 0x9CE8FF)
            .Intersect(Solid(0, p => MathF.Max(0.34f - p.Y, MathF.Max(p.Y - 0.5f, 0.1f - p.Z)))) // only a strip at the front remains
            .Turn(-4, 0, 0);
        // Helmet, visor and hinges share one centre until the Move lifts them with the head. The
        // jacket comes after it and stays low. Its rule uses the distance from the middle, so both
        // sides get a stripe from 0.25 to 0.35.
        return Avatars.Head(skin, 0xFF8A74).Move(0, -0.04f, 0.09f).Add(helmet).Add(visor)
            .Add(Cylinder(0.13f, 0.05f, 0.03f, White).Turn(0, 0, 90).Move(0.63f, 0.06f, 0).MirrorX()) // hinges of the visor
            .Move(0, 0.22f, 0)
            .Add(Jacket(colour).Paint(White, p => MathF.Abs(MathF.Abs(p.X) - 0.3f) < 0.05f))
            .Add(Ring(0.28f, 0.1f, White).Move(0, -0.42f, 0))
            .Scale(1.02f);
    }
}
