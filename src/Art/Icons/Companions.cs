/*
 * Models animals and other characters from simple solids and offers them by name as recipes, which
 * ClayIcons collects. Most methods build parts such as a head or a leg around a convenient origin,
 * then move them into place and often shift or scale the whole at the end to fit the picture.
 * Parts that occur twice are built on the side of positive x and doubled by MirrorX; those that
 * differ between the sides are placed one by one. Variants share a method and pass in colours, a
 * finish or a pose. SleepingGuard isn't among the recipes, so other code has to call it directly.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Animals and other characters of places and events. Colour 0 means that a piece is painted later, for example with
/// <see cref="Parts.Gold"/>.
/// </summary>
static class Companions
{
    /// <summary>
    /// Makes a new dictionary at each access. The finishes need the prefix Parts, because a static
    /// using offers extension methods only for calls on an instance, not by their plain names. The
    /// four seed stages end with the same Soil in the same place, so that the ground stays still
    /// while the plant grows.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["biscuit"] = Biscuit.Portrait,
        ["alarmfriend"] = AlarmFriend,
        // Stands in landscapes. "star_friend" is the same character for sprites, turned to the player.
        ["starfriend"] = () => Rewards.GoldStar().Face(0, -0.02f, 1.5f),
        ["cupfriend"] = () => CupFriend(Parts.Gold),
        ["cupfriend_silver"] = () => CupFriend(Parts.Silver),
        ["cupfriend_bronze"] = () => CupFriend(Parts.Bronze),
        ["cupfriend_emerald"] = () => CupFriend(Parts.Emerald),
        ["cupfriend_ruby"] = () => CupFriend(Parts.Ruby),
        ["cupfriend_diamond"] = () => CupFriend(Parts.Diamond),
        ["gloves"] = Gloves,
        ["stonemonkey"] = () => StoneMonkey(blinks: false),
        ["stonemonkey_blink"] = () => StoneMonkey(blinks: true),
        ["mole"] = Mole,
        ["salamander"] = Salamander,
        ["puppy"] = Puppy,
        ["parrot"] = Parrot,
        ["heron"] = Heron,
        ["burglar"] = Burglar,
        ["burglar_rope"] = RopeBurglar,
        ["penguin_green"] = () => Penguin(0x2FB85A, 0xFFE23A),
        ["penguin_purple"] = () => Penguin(0x8A3CF0, 0xFFB8E0),
        ["penguin_cheer_red"] = () => CheeringPenguin(0xF5333F, 0xFFFFFF),
        ["penguin_cheer_green"] = () => CheeringPenguin(0x2FB85A, 0xFFE23A),
        ["penguin_cheer_purple"] = () => CheeringPenguin(0x8A3CF0, 0xFFB8E0),
        // A seed that grows into a flower
        ["seed_1"] = () => Seed().Move(0, -0.16f, 0).Add(Soil()),
        ["seed_2"] = () => Sprout(height: 0.46f, leafPairs: 1).Add(Soil()),
        ["seed_3"] = () => Sprout(height: 0.78f, leafPairs: 2).Add(Soil()),
        ["seed_4"] = () => Sprout(height: 0.84f, leafPairs: 3).Add(Blossom().Move(0.02f, 0.38f, 0.05f)).Add(Soil()),
    };

    const uint White = 0xFFFFFF, Red = 0xF5333F, Navy = 0x2A3568, Yellow = 0xFFC92E;

    /// <summary>A clock that walks on two legs and waves.</summary>
    static Clay AlarmFriend()
    {
        var leg = Rod(new(0.2f, -0.5f, 0), new(0.24f, -0.78f, 0), 0.07f, 0.07f, Navy)
            .Add(Ellipsoid(0.17f, 0.11f, 0.22f, White).Move(0.26f, -0.86f, 0.07f));
        // The clock is built lying down and turned to face z before its marks are painted. The
        // cosine peaks every 30 degrees, which gives twelve marks, and exceeds 0.8 for about 3
        // degrees on either side of each. Face and limbs come after the paint, so that the marks
        // can't colour them.
        return Cylinder(0.54f, 0.22f, 0.1f, 0xFF7A2E)
            .Add(Ring(0.5f, 0.1f, 0xFF7A2E).Move(0, 0.18f, 0))
            .Add(Cylinder(0.46f, 0.1f, 0.03f, 0xFFFDF4).Move(0, 0.16f, 0))
            .Turn(90, 0, 0)
            // Twelve marks for the hours
            .Paint(0x8A98C4, p => p.Z > 0.2f && new Vector2(p.X, p.Y).Length() is > 0.36f and < 0.42f && MathF.Cos(MathF.Atan2(p.Y, p.X) * 12) > 0.8f)
            .Face(0, 0, 1.2f)
            .Add(Ellipsoid(0.2f, 0.15f, 0.18f, 0).Gold().Turn(0, 0, -36).Move(0.36f, 0.54f, 0).MirrorX()) // bells
            .Add(Rod(new(0, 0.5f, 0), new(0, 0.7f, 0), 0.05f, 0.08f, 0).Gold())
            .Add(leg.MirrorX())
            .Add(Tube(Navy, 0.06f, new(-0.5f, 0.02f, 0), new(-0.72f, 0.08f, 0.06f), new(-0.78f, 0.32f, 0.1f)) // the arm that waves
                .Add(Ball(0.12f, White).Move(-0.79f, 0.4f, 0.1f)))
            .Add(Tube(Navy, 0.06f, new(0.5f, -0.04f, 0), new(0.72f, -0.14f, 0.06f), new(0.56f, -0.34f, 0.2f)) // the other arm
                .Add(Ball(0.12f, White).Move(0.52f, -0.36f, 0.22f)))
            .Move(0, 0.08f, 0);
    }

    /// <summary>A trophy cup whose handles are arms, with its hands on its hips.</summary>
    static Clay CupFriend(Func<Clay, Clay> polish)
    {
        // The box reaches down to 0.62 - 0.5 = 0.12 and takes off everything above. The inner
        // ellipsoid then hollows out the cup down to y = -0.44, which leaves a thick bottom, since
        // the outside reaches -0.76. The ring hides the cut edge as a rim.
        var bowl = Ellipsoid(0.54f, 0.76f, 0.54f, 0)
            .Cut(Box(1, 0.5f, 1, 0, 0).Move(0, 0.62f, 0))
            .Cut(Ellipsoid(0.43f, 0.58f, 0.43f, 0).Move(0, 0.14f, 0), 0.04f)
            .Add(Ring(0.52f, 0.07f, 0).Move(0, 0.14f, 0))
            .Move(0, 0.54f, 0);
        // Runs from the rim out to an elbow at x = 0.8 and back to the bowl, where the hand rests.
        // It has colour 0 because the polish colours it together with the bowl.
        var arm = Tube(0, 0.08f, new(0.46f, 0.44f, 0), new(0.8f, 0.4f, 0), new(0.78f, 0.14f, 0), new(0.44f, 0.02f, 0.1f))
            .Add(Ball(0.12f, 0).Move(0.42f, 0.02f, 0.14f));
        // Only bowl, arms and foot are inside the call of polish. The face and the plinth are
        // added afterwards, or they would turn to metal as well.
        return polish(bowl.Add(arm.MirrorX()).Add(Cone(0.26f, 0.1f, 0.16f, 0.04f, 0).Move(0, -0.4f, 0)))
            .Face(0, 0.28f, 1.25f, 0xFF7A5C)
            .Add(Cylinder(0.42f, 0.14f, 0.06f, 0x5A3C9C).Move(0, -0.64f, 0)) // plinth
            .Scale(1.02f);
    }

    static Clay Gloves()
    {
        // Blend melts the fist and the wrist into one shape, whereas Add leaves a visible crease
        // around the thumb and the cuff.
        static Clay Glove(uint rgb, uint light) =>
            Ellipsoid(0.4f, 0.38f, 0.32f, rgb).Blend(Rod(new(0, -0.1f, 0), new(0, -0.36f, 0), 0.26f, 0.21f, rgb), 0.08f)
                .Add(Rod(new(0.24f, -0.16f, 0.14f), new(0.22f, 0.08f, 0.24f), 0.13f, 0.14f, light)) // thumb
                .Add(Cylinder(0.25f, 0.13f, 0.05f, White).Move(0, -0.52f, 0)) // cuff
                .Face(-0.06f, 0.08f, 0.9f, 0xFFD0A0);
        // The gloves lean towards each other at the top. One is 0.08 further forward than the
        // other, so that they don't meet in the same plane.
        return Glove(Red, 0xFF5C6A).Turn(0, 0, -24).Move(-0.44f, 0.06f, 0.04f)
            .Add(Glove(0x2F7BF0, 0x5CA0FF).Turn(0, 0, 24).Move(0.44f, 0.06f, -0.04f))
            .Add(Star(Yellow).Scale(0.2f).Move(0, 0.7f, 0))
            .Scale(0.98f);
    }

    /// <summary>A monkey carved from one stone, with moss wherever it faces up.</summary>
    static Clay StoneMonkey(bool blinks)
    {
        const uint moss = 0x9CC87A, pale = 0xE4ECD8;
        // Both kinds of eye are centred in the origin and attached at the same points, and nothing
        // else depends on blinks. The two pictures can therefore be swapped without any other part
        // of the monkey moving.
        var eye = blinks
            ? Rod(new(-0.09f, 0, 0), new(0.09f, 0, 0), 0.035f, 0.035f, 0x34443E)
            : Ellipsoid(0.11f, 0.12f, 0.07f, 0xFFE23A).Add(Ellipsoid(0.05f, 0.07f, 0.04f, 0x34443E).Move(0, 0, 0.055f));
        // ShadeByDirection colours all clay up to that call, so the pale skin, the muzzle and the
        // insides of the ears have to come after it. AttachFront gets only x and y and no depth,
        // so the surfaces that carry the eyes and the nose must already be there.
        var head = Ellipsoid(0.48f, 0.44f, 0.42f, 0)
            .Add(Ball(0.18f, 0).Move(0.5f, 0.02f, 0).MirrorX())
            .ShadeByDirection(0x6A7E78, 0xA6BAB0, moss)
            .Add(Ellipsoid(0.21f, 0.21f, 0.1f, pale).Move(0.15f, 0.06f, 0.37f).MirrorX()) // pale skin around the eyes
            .Add(Ellipsoid(0.31f, 0.2f, 0.2f, pale).Move(0, -0.2f, 0.34f)) // muzzle
            .Add(Ellipsoid(0.1f, 0.1f, 0.06f, 0x74887E).Move(0.52f, 0.02f, 0.14f).MirrorX()) // ears inside
            .AttachFront(eye, 0.16f, 0.07f).AttachFront(eye, -0.16f, 0.07f).Smile(0, -0.22f, 0.3f, 0.03f)
            .AttachFront(Ellipsoid(0.05f, 0.03f, 0.03f, 0x5A6E68), 0, -0.08f); // nose
        // Arms and legs are added before the shading, so that moss grows on their upper sides too.
        var body = Ellipsoid(0.38f, 0.36f, 0.32f, 0)
            .Add(Rod(new(0.3f, -0.24f, 0.14f), new(0.34f, -0.14f, 0.4f), 0.15f, 0.13f, 0).MirrorX()) // legs
            .Add(Rod(new(0.34f, 0.16f, 0.06f), new(0.32f, -0.02f, 0.42f), 0.11f, 0.12f, 0).MirrorX()) // arms
            .ShadeByDirection(0x6A7E78, 0xA6BAB0, moss);
        // The plinth is shaded on its own in darker stone colours, but with the same moss, which
        // ties it to the figure.
        return body.Move(0, -0.34f, 0)
            .Add(head.Move(0, 0.3f, 0.04f))
            .Add(Box(0.6f, 0.14f, 0.5f, 0.05f, 0).ShadeByDirection(0x5C706A, 0x8EA29A, moss).Move(0, -0.78f, 0.06f)) // plinth
            .Add(Ellipsoid(0.11f, 0.13f, 0.06f, 0x2CD088).Move(0, 0.62f, 0.38f)) // jewel on the forehead
            .Scale(0.98f);
    }

    /// <summary>
    /// The snout is blended into body and head right after these two, before any detail is added.
    /// Its round end reaches about z = 0.73, and the centre of the nose, at 0.76, sits just in
    /// front of it.
    /// </summary>
    static Clay Mole()
    {
        const uint fur = 0x6E5A78, pink = 0xFFA8B8, helmet = 0xFFC21F;
        // Steel is applied before the glass is added, so that the glass keeps its light colour.
        var lamp = Cylinder(0.15f, 0.09f, 0.03f, 0).Turn(90, 0, 0).Steel()
            .Add(Ellipsoid(0.12f, 0.12f, 0.06f, 0xFFFBD0).Move(0, 0, 0.08f));
        // The box reaches up to y = 0.04 and leaves only the dome, and the brim at 0.05 covers the
        // cut. Later the hat is tipped back by 10 degrees, which lifts the brim at the front,
        // above the eyes.
        var hat = Ellipsoid(0.5f, 0.42f, 0.46f, helmet)
            .Cut(Box(1, 0.5f, 1, 0, helmet).Move(0, -0.46f, 0), 0.03f)
            .Add(Cylinder(0.54f, 0.05f, 0.04f, helmet).Move(0, 0.05f, 0.04f))
            .Add(lamp.Move(0, 0.22f, 0.42f));
        // One claw, thinner towards its tip, is placed three times on each paw. The middle one
        // sits a little lower and further forward.
        var claw = Rod(new(0, 0, 0), new(0, -0.12f, 0.08f), 0.045f, 0.015f, White);
        var paw = Ellipsoid(0.19f, 0.16f, 0.12f, pink)
            .Add(claw.Move(-0.1f, -0.1f, 0.06f))
            .Add(claw.Move(0, -0.12f, 0.07f))
            .Add(claw.Move(0.1f, -0.1f, 0.06f));
        // Body with a light belly
        return Ellipsoid(0.52f, 0.62f, 0.48f, fur).Move(0, -0.3f, 0).Add(Ellipsoid(0.32f, 0.36f, 0.2f, 0xA48FB0).Move(0, -0.48f, 0.32f))
            .Add(Ellipsoid(0.46f, 0.4f, 0.42f, fur).Move(0, 0.16f, 0.08f)) // head
            .Blend(Rod(new(0, 0.08f, 0.36f), new(0, 0.08f, 0.62f), 0.2f, 0.11f, fur), 0.08f) // snout
            .Add(Ball(0.12f, 0xFF6F92).Move(0, 0.11f, 0.76f)) // nose
            .Add(Eye().Scale(0.9f).Turn(0, 14, 0).Move(0.18f, 0.22f, 0.48f).MirrorX())
            .Add(Tube(Ink, 0.024f, new(-0.12f, -0.04f, 0.52f), new(0, -0.09f, 0.55f), new(0.12f, -0.04f, 0.52f))) // mouth
            .Add(hat.Turn(-10, 0, 0).Move(0, 0.34f, 0.02f)).Add(paw.Turn(0, 0, 24).Move(0.5f, -0.22f, 0.34f).MirrorX())
            .Add(Ellipsoid(0.2f, 0.1f, 0.26f, pink).Move(0.24f, -0.88f, 0.24f).MirrorX()) // feet
            .Move(0, 0.04f, -0.06f);
    }

    static Clay Salamander()
    {
        const uint skin = 0xFF6A2A, spot = 0xFFD23A, belly = 0xFFE0A0;
        var leg = Rod(new(0.36f, -0.5f, 0), new(0.52f, -0.74f, 0.08f), 0.13f, 0.12f, skin)
            .Add(Ball(0.06f, spot).Move(0.44f, -0.82f, 0.18f)) // toes
            .Add(Ball(0.06f, spot).Move(0.54f, -0.82f, 0.2f))
            .Add(Ball(0.06f, spot).Move(0.64f, -0.82f, 0.16f));
        // Nine overlapping balls blended into a curved tail. Their radius shrinks from 0.24 to
        // 0.096. The sine swings them out to about x = 0.8 and back to 0.43, while the square of i
        // lifts them ever faster, from y = -0.56 to 0.27. Aggregate has no start value, so at
        // least one ball must remain.
        var tail = Enumerable.Range(0, 9)
            .Select(i => Ball(0.24f - i * 0.018f, skin).Move(0.3f + 0.5f * MathF.Sin(i * 0.36f), -0.56f + i * i * 0.013f, -0.42f + i * 0.02f))
            .Aggregate((a, b) => a.Blend(b, 0.08f));
        // Body, tail and head are joined before the dots, so the spots can spread over all three.
        // The bulges for the eyes, the belly and the legs follow later and stay free of spots.
        return Ellipsoid(0.48f, 0.42f, 0.46f, skin).Move(0, -0.46f, -0.06f)
            .Blend(tail, 0.08f)
            .Blend(Ellipsoid(0.58f, 0.42f, 0.44f, skin).Move(0, 0.16f, 0.12f), 0.1f) // head
            .Dots(spot, 0.11f,
                new(0.5f, 0.7f, 0.1f), new(0.1f, 0.9f, -0.2f), new(0.7f, 0.4f, -0.5f), new(-0.4f, 0.8f, 0), new(-0.7f, 0.3f, -0.2f), new(0.9f, -0.3f, -0.3f))
            .Blend(Ball(0.2f, skin).Move(0.34f, 0.46f, 0.2f).MirrorX(), 0.06f) // bulges for the eyes
            .Add(WideEye().Scale(1.1f).Move(0.34f, 0.5f, 0.28f).MirrorX())
            .Add(Ellipsoid(0.34f, 0.32f, 0.12f, belly).Move(0, -0.5f, 0.34f))
            .Smile(0, 0.08f, 0.54f, 0.03f)
            // Cheeks
            .AttachFront(Ellipsoid(0.09f, 0.065f, 0.03f, 0xFFA080), 0.44f, 0.1f).AttachFront(Ellipsoid(0.09f, 0.065f, 0.03f, 0xFFA080), -0.44f, 0.1f)
            .Add(leg.MirrorX())
            // A flame at the tip of the tail
            .Add(Tokens.Flame().Scale(0.22f).Move(0.62f, 0.52f, -0.26f).Move(0.1f, -0.06f, 0))
            .Move(-0.08f, 0.1f, -0.04f).Scale(0.96f);
    }

    /// <summary>
    /// The brown patch is a circle of radius 0.2 around (-0.24, 0.08), so it surrounds the eye at x
    /// = -0.21. The condition on z keeps it off the back of the head. It is painted before muzzle
    /// and nose are added, which thus keep their colours.
    /// </summary>
    static Clay Puppy()
    {
        const uint fur = 0xFFD9A0, brown = 0xB8682C, cream = 0xFFF8EC;
        // A patch around one eye
        var head = Ellipsoid(0.5f, 0.46f, 0.44f, fur).Paint(brown, p => new Vector2(p.X + 0.24f, p.Y - 0.08f).Length() < 0.2f && p.Z > 0)
            .Add(Ellipsoid(0.14f, 0.32f, 0.2f, brown).Turn(0, 0, 22).Move(0.5f, 0.02f, -0.02f).MirrorX()) // ears
            .Add(Ellipsoid(0.22f, 0.16f, 0.18f, cream).Move(0, -0.14f, 0.4f)) // muzzle
            .Add(Ellipsoid(0.09f, 0.07f, 0.07f, Ink).Move(0, -0.05f, 0.57f)) // nose
            .Eyes(0.21f, 0.08f, 1.1f)
            .AttachFront(Ellipsoid(0.07f, 0.1f, 0.04f, 0xFF6F8A), 0.01f, -0.28f); // tongue
        // The ball's seam is the parabola y = 2.7x² - 0.02, measured from the ball's own centre,
        // so Paint must come before Move. For example, the seam is at y = -0.02 in the middle and
        // at about 0.01 where x is 0.1.
        return Ellipsoid(0.36f, 0.4f, 0.34f, fur).Move(0, -0.44f, -0.08f)
            .Add(Ellipsoid(0.22f, 0.26f, 0.14f, cream).Move(0, -0.42f, 0.18f))
            .Add(Rod(new(0.16f, -0.4f, 0.2f), new(0.17f, -0.8f, 0.26f), 0.11f, 0.11f, fur) // front legs
                .Add(Ellipsoid(0.13f, 0.1f, 0.16f, cream).Move(0.17f, -0.86f, 0.32f))
                .MirrorX())
            .Add(Ellipsoid(0.18f, 0.2f, 0.26f, fur).Move(0.32f, -0.72f, -0.04f).MirrorX()) // hind legs
            .Add(Rod(new(0.1f, -0.6f, -0.4f), new(0.46f, -0.24f, -0.56f), 0.1f, 0.07f, brown)) // tail
            .Add(Ring(0.25f, 0.07f, Red).Turn(10, 0, 0).Move(0, -0.1f, 0.02f)) // collar with a tag
            .Add(Ball(0.08f, 0).Gold().Move(0, -0.24f, 0.3f))
            .Add(head.Turn(0, 0, 8).Move(0, 0.28f, 0.04f))
            // Tennis ball with a curved seam
            .Add(Ball(0.19f, 0xC8F03C).Paint(White, p => MathF.Abs(p.Y - 0.9f * p.X * p.X * 3 + 0.02f) < 0.025f).Move(-0.52f, -0.76f, 0.36f))
            .Scale(0.98f);
    }

    static Clay Parrot()
    {
        const uint scarlet = 0xF23A3A, blue = 0x2F7BF0;
        // The second paint overrides the first. That leaves red at the top, a yellow band from
        // 0.04 down to -0.14 and blue below. In the reverse order yellow would cover the blue.
        var wing = Ellipsoid(0.14f, 0.42f, 0.26f, scarlet).Paint(Yellow, p => p.Y < 0.04f).Paint(blue, p => p.Y < -0.14f);
        // The range yields -1, 0 and 1, so the crest has three feathers that fan out to x = -0.16,
        // 0 and 0.16, with the middle one yellow. The feet are centred at y = -0.66, the top of
        // the perch: -0.74 plus its radius of 0.08.
        return Ellipsoid(0.38f, 0.52f, 0.36f, scarlet).Move(0, -0.2f, 0).Blend(Ball(0.4f, scarlet).Move(0, 0.36f, 0.06f), 0.12f)
            .Add(Ellipsoid(0.2f, 0.22f, 0.1f, White).Move(0.2f, 0.36f, 0.34f).MirrorX()) // white patches around the eyes
            .Add(Ellipsoid(0.17f, 0.2f, 0.24f, 0xFFE7B0).Move(0, 0.28f, 0.46f)) // beak, whose tip bends down
            .Blend(Rod(new(0, 0.24f, 0.62f), new(0, 0.04f, 0.62f), 0.11f, 0.03f, 0xFFE7B0), 0.05f)
            .Add(Ellipsoid(0.09f, 0.07f, 0.12f, Navy).Move(0, 0.08f, 0.46f)) // lower half of the beak
            .Add(Eye().Scale(1.2f).Turn(0, 20, 0).Move(0.22f, 0.4f, 0.42f).MirrorX())
            .Add(wing.Turn(14, 0, 16).Move(0.4f, -0.22f, -0.04f).MirrorX())
            .Add(Rod(new(0, -0.56f, -0.2f), new(0, -0.9f, -0.44f), 0.15f, 0.07f, blue)) // tail feathers
            .Add(Rod(new(0.1f, -0.54f, -0.2f), new(0.14f, -0.84f, -0.42f), 0.1f, 0.06f, Yellow).MirrorX())
            // Crest
            .Add(Combine(Enumerable.Range(-1, 3).Select(i => Rod(new(0, 0.68f, 0), new(i * 0.16f, 0.94f, -0.1f), 0.09f, 0.04f, i == 0 ? Yellow : scarlet))))
            .Add(Rod(new(-0.66f, -0.74f, 0.1f), new(0.66f, -0.74f, 0.1f), 0.08f, 0.08f, 0xA8683A)) // perch
            .Add(Ellipsoid(0.1f, 0.07f, 0.12f, 0xFF9A3C).Move(0.15f, -0.66f, 0.16f).MirrorX()) // feet
            .Scale(0.99f);
    }

    /// <summary>The heron in the video ad about fishing. It isn't impressed by what Biscuit catches.</summary>
    static Clay Heron()
    {
        const uint plume = 0xB8CCE8, dark = 0x3C4C7E;
        // Centred in the origin and used twice with different heights. MirrorX would put both
        // brows at the same height and lose the expression.
        var brow = Rod(new(-0.07f, 0, 0), new(0.07f, 0, 0), 0.03f, 0.03f, dark);
        var leg = Rod(new(0.12f, -0.5f, 0), new(0.13f, -0.92f, 0), 0.04f, 0.035f, 0xFF9A3C)
            .Add(Ellipsoid(0.12f, 0.04f, 0.16f, 0xFF9A3C).Move(0.13f, -0.94f, 0.07f));
        // The neck bends forward to z = 0.36 and back again, which gives the S-shape of a heron.
        // Eyes and brows are turned by the same 26 degrees to follow the curve of the head. The
        // turn of the whole bird points the long beak to the viewer's left, since from straight
        // ahead it would be foreshortened.
        return Ellipsoid(0.36f, 0.32f, 0.46f, plume).Turn(-24, 0, 0).Move(0, -0.28f, -0.1f)
            .Add(Ellipsoid(0.12f, 0.22f, 0.42f, 0x8CA6D0).Turn(-24, 0, 0).Move(0.3f, -0.26f, -0.16f).MirrorX()) // wings
            .Blend(Tube(White, 0.13f, new(0, -0.16f, 0.2f), new(0, 0.06f, 0.36f), new(0, 0.24f, 0.24f), new(0, 0.5f, 0.16f)), 0.1f) // neck
            .Add(Ellipsoid(0.27f, 0.24f, 0.26f, White).Move(0, 0.62f, 0.18f)) // head
            .Add(Rod(new(0, 0.58f, 0.38f), new(0, 0.5f, 0.84f), 0.085f, 0.02f, 0xFF9A3C)) // beak
            .Add(Rod(new(0.12f, 0.78f, 0.14f), new(0.1f, 0.84f, -0.34f), 0.07f, 0.02f, dark).MirrorX()) // dark feathers at the back of the head
            .Add(Eye().Scale(0.95f).Turn(0, 26, 0).Move(0.15f, 0.64f, 0.37f).MirrorX())
            .Add(brow.Turn(0, 26, 14).Move(0.15f, 0.76f, 0.37f)).Add(brow.Turn(0, -26, 14).Move(-0.15f, 0.8f, 0.37f)) // one eyebrow is raised
            .Add(leg.MirrorX())
            .Turn(0, -24, 0).Scale(1.04f);
    }

    /// <summary>A cat burglar who is a real cat.</summary>
    static Clay Burglar()
    {
        // Neck and ring are above the ball so that the raised hand can hold the sack there. The
        // turn of -14 degrees leans the neck outwards.
        var sack = Ball(0.4f, 0xD8B070)
            .Blend(Rod(new(0, 0.3f, 0), new(0, 0.5f, 0), 0.12f, 0.16f, 0xD8B070), 0.08f)
            .Add(Ring(0.12f, 0.05f, Red).Move(0, 0.36f, 0))
            .Add(Rewards.GoldStar().Scale(0.2f).Move(0, 0, 0.38f));
        // The stripes are painted before the move, so they are counted from the middle of the
        // body. They repeat every 2π / 24, or about 0.26. The sack is behind the body, at z =
        // -0.2.
        return Ellipsoid(0.32f, 0.4f, 0.28f, BurglarSuit).Paint(BurglarWhite, p => MathF.Sin(p.Y * 24) > 0.2f).Move(0, -0.42f, 0)
            .Add(Rod(new(0.14f, -0.7f, 0.02f), new(0.16f, -0.86f, 0.04f), 0.12f, 0.12f, BurglarSuit) // legs
                .Add(Ellipsoid(0.13f, 0.08f, 0.18f, BurglarFur).Move(0.16f, -0.9f, 0.1f))
                .MirrorX())
            // Tail
            .Add(Tube(BurglarFur, 0.08f, new(-0.16f, -0.7f, -0.2f), new(-0.46f, -0.66f, -0.3f), new(-0.62f, -0.36f, -0.3f), new(-0.54f, -0.12f, -0.28f)))
            .Add(sack.Turn(0, 0, -14).Move(0.52f, -0.3f, -0.2f))
            .Add(Tube(BurglarSuit, 0.09f, new(0.24f, -0.24f, 0.04f), new(0.4f, -0.1f, 0.12f), new(0.52f, 0.1f, -0.04f)) // the arm that holds the sack
                .Add(Ball(0.1f, BurglarFur).Move(0.54f, 0.13f, -0.06f)))
            .Add(Tube(BurglarSuit, 0.09f, new(-0.24f, -0.24f, 0.04f), new(-0.4f, -0.36f, 0.14f), new(-0.3f, -0.44f, 0.3f)) // the other arm
                .Add(Ball(0.1f, BurglarFur).Move(-0.28f, -0.44f, 0.32f)))
            .Add(BurglarHead().Scale(0.9f).Move(0, 0.32f, 0.06f))
            .Move(-0.04f, 0, 0).Scale(0.98f);
    }

    /// <summary>
    /// Shared by both pictures of the burglar and by his head, so a change here recolours all of
    /// them alike.
    /// </summary>
    const uint BurglarFur = 0x4A4C78, BurglarSuit = 0x23254A, BurglarWhite = 0xF4F4FF;

    /// <summary>
    /// Built around the origin without a final move or scale, because each picture of the burglar
    /// sets its own size and tilt.
    /// </summary>
    static Clay BurglarHead()
    {
        var ear = Rod(new(0.28f, 0.28f, 0), new(0.42f, 0.58f, 0), 0.19f, 0.05f, BurglarFur)
            .Add(Rod(new(0.3f, 0.3f, 0.1f), new(0.4f, 0.5f, 0.05f), 0.11f, 0.03f, 0xFF9DB0));
        // The mask is a band from y = -0.09 to 0.21 that leaves out the back of the head. It is
        // painted before the muzzle and the eyes, which lie partly within it. The pupils come last
        // so that they sit on the green discs.
        return Ellipsoid(0.54f, 0.44f, 0.44f, BurglarFur).Add(ear.MirrorX())
            .Paint(BurglarSuit, p => p.Z > -0.2f && MathF.Abs(p.Y - 0.06f) < 0.15f) // mask
            .Add(Ellipsoid(0.13f, 0.1f, 0.1f, BurglarWhite).Move(0.08f, -0.16f, 0.38f).MirrorX()) // muzzle
            .AttachFront(Ellipsoid(0.05f, 0.04f, 0.04f, 0xFF9DB0), 0, -0.09f)
            // Green eyes with dark pupils
            .AttachFront(Ellipsoid(0.13f, 0.12f, 0.05f, 0xC8F03C), 0.21f, 0.07f).AttachFront(Ellipsoid(0.13f, 0.12f, 0.05f, 0xC8F03C), -0.21f, 0.07f).Eyes(0.2f, 0.07f, 0.9f);
    }

    /// <summary>
    /// The burglar hanging on a rope. He reaches down with a key. The rope ends at the ring on the belt, a little above the middle of the
    /// picture.
    /// </summary>
    static Clay RopeBurglar()
    {
        // The body lies along x, so the stripes depend on x and the belt is turned by 90 degrees
        // about z. The ring is centred at (-0.06, 0.27). The finished figure isn't moved or
        // scaled, so these are also its coordinates in the model; moving the ring or the figure
        // would part it from the rope.
        var body = Rod(new(-0.36f, 0, 0), new(0.16f, -0.02f, 0), 0.21f, 0.2f, BurglarSuit).Paint(BurglarWhite, p => MathF.Sin(p.X * 27) > 0.25f)
            .Add(Cylinder(0.225f, 0.07f, 0.03f, Red).Turn(0, 0, 90).Move(-0.06f, 0, 0))
            .Add(Ring(0.07f, 0.028f, 0).Turn(90, 0, 0).Gold().Move(-0.06f, 0.27f, 0));
        // The legs bend differently, so each is built by itself instead of being mirrored. This
        // one is nearer to the viewer.
        var leg = Limb(new(-0.4f, -0.06f, 0.1f), new(-0.66f, -0.2f, 0.16f), new(-0.74f, 0.04f, 0.16f), 0.12f)
            .Add(Ellipsoid(0.11f, 0.15f, 0.11f, BurglarFur).Move(-0.76f, 0.14f, 0.17f));
        var otherLeg = Limb(new(-0.4f, -0.02f, -0.1f), new(-0.62f, 0, -0.18f), new(-0.8f, -0.1f, -0.2f), 0.12f)
            .Add(Ellipsoid(0.14f, 0.11f, 0.11f, BurglarFur).Move(-0.88f, -0.12f, -0.2f));
        // The sine bends the tail out to about x = -0.59 and then back, and the growing square of
        // i flattens its rise. It starts at (-0.5, 0.08) and ends near (-0.18, 0.46).
        var tailPoints = Enumerable.Range(0, 14).Select(i =>
            new Vector3(-0.5f - 0.17f * MathF.Sin(i * 0.3f) + 0.016f * i, 0.08f + i * 0.05f - 0.0016f * i * i, -0.08f));
        var tail = Tube(BurglarFur, 0.065f, [.. tailPoints]);
        // The key comes from the same collection that this recipe belongs to. It must be looked up
        // only while the recipe runs, after ClayIcons.All has been assigned: during the
        // initialisation of ClayIcons that property is still null.
        var arm = Limb(new(0.1f, -0.08f, 0.14f), new(0.03f, -0.32f, 0.26f), new(0.14f, -0.48f, 0.3f), 0.1f)
            .Add(Ball(0.12f, BurglarFur).Move(0.18f, -0.55f, 0.31f))
            .Add(ClayIcons.All["key"].Scale(0.26f).Turn(0, 0, 170).Move(0.2f, -0.76f, 0.34f));
        var wavingArm = Limb(new(0.2f, -0.1f, -0.1f), new(0.42f, -0.34f, 0.02f), new(0.64f, -0.36f, 0.1f), 0.1f)
            .Add(Ball(0.12f, BurglarFur).Move(0.71f, -0.34f, 0.12f));
        return body.Add(leg).Add(otherLeg).Add(tail).Add(arm).Add(wavingArm)
            .Add(BurglarHead().Scale(0.74f).Turn(6, 4, -5).Move(0.42f, 0.12f, 0.14f));

        // An arm or a leg made of two rods that meet at the joint. Both are 0.95 times the radius
        // there, so the thickness doesn't jump. With a radius of 0.12 the limb narrows from 0.12
        // to 0.114 and then to 0.102.
        static Clay Limb(Vector3 from, Vector3 joint, Vector3 to, float radius) =>
            Rod(from, joint, radius, radius * 0.95f, BurglarSuit).Blend(Rod(joint, to, radius * 0.95f, radius * 0.85f, BurglarSuit), 0.06f);
    }

    /// <summary>The museum's guard: a dog asleep on duty, in a cap with a badge.</summary>
    internal static Clay SleepingGuard()
    {
        const uint fur = 0xE8C08A, brown = 0x9A5A34, cap = 0x2F5CC8;
        // The arcs from 200 to 340 degrees are the lower parts of circles, so the lids sag as in
        // sleep. They are placed with an explicit depth, just in front of the head's surface.
        var head = Ellipsoid(0.4f, 0.32f, 0.36f, fur)
            .Add(Ellipsoid(0.15f, 0.26f, 0.12f, brown).Turn(0, 0, 24).Move(0.4f, -0.06f, 0).MirrorX()) // ears
            .Add(Ellipsoid(0.2f, 0.14f, 0.16f, 0xFFF4E0).Move(0, -0.12f, 0.28f)) // muzzle
            .AttachFront(Ellipsoid(0.07f, 0.05f, 0.05f, Ink), 0, -0.06f)
            .Add(Arc(0.075f, 0.02f, 200, 340, Ink).Move(0.17f, 0.06f, 0.335f).MirrorX()) // closed eyes
            .Add(Ellipsoid(0.34f, 0.2f, 0.34f, cap).Move(0, 0.3f, -0.04f))
            .Add(Ellipsoid(0.28f, 0.05f, 0.2f, 0x1E2C5C).Move(0, 0.2f, 0.26f)) // peak of the cap
            .Add(Star(Yellow).Scale(0.1f).Move(0, 0.32f, 0.3f));
        // The patch is painted after the move, so its centre is given in the coordinates of the
        // whole figure. It covers what lies within 0.3 of that point, on the back of the dog.
        return Ellipsoid(0.62f, 0.36f, 0.42f, fur).Move(0.3f, -0.34f, -0.08f).Paint(brown, p => (p - new Vector3(0.5f, -0.1f, 0.1f)).Length() < 0.3f)
            .Add(Ellipsoid(0.22f, 0.11f, 0.16f, fur).Move(-0.42f, -0.6f, 0.34f)) // paws
            .Add(Ellipsoid(0.22f, 0.11f, 0.16f, fur).Move(0.02f, -0.6f, 0.36f))
            .Add(Tube(fur, 0.08f, new(0.8f, -0.5f, 0), new(0.94f, -0.46f, 0.2f), new(0.8f, -0.5f, 0.38f))) // tail
            .Add(head.Turn(0, 0, 8).Move(-0.26f, -0.26f, 0.2f));
    }

    /// <summary>
    /// The board's penguin is made smaller and lowered to leave room for the cap. The cap is tipped
    /// back by 12 degrees, so that it doesn't hide the face.
    /// </summary>
    static Clay Penguin(uint wool, uint trim) => ClayModels.All["penguin"].Scale(0.9f).Move(0, -0.1f, 0)
        .Add(WoolCap(wool, trim).Turn(-12, 0, 0).Move(0, 0.46f, 0.02f));

    /// <summary>A penguin that cheers with both wings up, in the colours of the racer that it supports.</summary>
    static Clay CheeringPenguin(uint wool, uint trim)
    {
        const uint blue = 0x2B4FB8, orange = 0xFF9A1F;
        // Taking the absolute value of x turns one circle into two, centred at x = -0.15 and 0.15,
        // which overlap to form the face. The factor 1.4 narrows the belly to an ellipse 0.36 wide
        // and 0.5 high from its centre. The point (0.3, 0.34) is white, since 0.3 - 0.15 is less
        // than 0.21.
        static bool IsFaceOrBelly(Vector3 p) => p.Z > 0
            && (new Vector2(MathF.Abs(p.X) - 0.15f, p.Y - 0.34f).Length() < 0.21f || new Vector2(p.X * 1.4f, p.Y + 0.34f).Length() < 0.5f);
        // The paint follows the move, because IsFaceOrBelly expects the position of the finished
        // body. The beak is open: its halves are at y = 0.27 and 0.11, with the red mouth between
        // them.
        return Ellipsoid(0.54f, 0.74f, 0.5f, blue).Move(0, -0.08f, 0).Paint(White, IsFaceOrBelly)
            .Add(Ellipsoid(0.13f, 0.36f, 0.2f, blue).Turn(0, 0, -42).Move(0.68f, 0.24f, 0).MirrorX()) // wings
            .Add(Ellipsoid(0.22f, 0.09f, 0.3f, orange).Move(0.24f, -0.84f, 0.2f).MirrorX()) // feet
            .Add(Ring(0.44f, 0.12f, wool)) // scarf, whose end hangs down
            .Add(Box(0.12f, 0.2f, 0.08f, 0.06f, wool).Turn(6, 0, 10).Move(0.22f, -0.2f, 0.5f))
            .AttachFront(Ellipsoid(0.13f, 0.06f, 0.14f, orange), 0, 0.27f) // open beak
            .AttachFront(Ellipsoid(0.1f, 0.05f, 0.1f, 0xD8402A), 0, 0.17f).AttachFront(Ellipsoid(0.11f, 0.04f, 0.11f, orange), 0, 0.11f)
            .Eyes(0.19f, 0.38f, 1.1f)
            .Add(WoolCap(wool, trim).Scale(0.94f).Turn(-10, 0, 8).Move(-0.02f, 0.42f, 0))
            .Move(0, -0.02f, -0.06f);
    }

    /// <summary>
    /// The box cuts the ellipsoid off at -0.44 + 0.5 = 0.06, and the brim lies at the same height
    /// to hide the edge. The stripe runs from y = 0.15 to 0.25.
    /// </summary>
    static Clay WoolCap(uint wool, uint trim) =>
        Ellipsoid(0.44f, 0.42f, 0.44f, wool)
            .Cut(Box(1, 0.5f, 1, 0, wool).Move(0, -0.44f, 0))
            .Paint(trim, p => MathF.Abs(p.Y - 0.2f) < 0.05f)
            .Add(Ring(0.39f, 0.1f, trim).Move(0, 0.06f, 0)).Add(Ball(0.14f, trim).Move(0, 0.44f, 0)); // brim and pom-pom

    /// <summary>
    /// The product of two slanted waves exceeds 0.6 only in scattered spots, which look like clods.
    /// The top of the soil is at -0.66 + 0.3 = -0.36, so the lower part of the seed is buried in
    /// every stage.
    /// </summary>
    static Clay Soil() =>
        Ellipsoid(0.84f, 0.3f, 0.56f, 0x8A5A3C)
            .Paint(0xA8744E, p => MathF.Sin(p.X * 13 + p.Z * 5) * MathF.Sin(p.Z * 12 - p.X * 4) > 0.6f).Move(0, -0.66f, 0);

    /// <summary>
    /// The sine makes seven stripes around the seed. The limit on z keeps them off the front, where
    /// the face goes.
    /// </summary>
    static Clay Seed() =>
        Ellipsoid(0.42f, 0.5f, 0.4f, 0xE8B060).Blend(Rod(new(0, 0.3f, 0), new(0.04f, 0.66f, 0), 0.22f, 0.04f, 0xE8B060), 0.1f)
            .Paint(0xC88838, p => MathF.Sin(MathF.Atan2(p.X, p.Z) * 7) > 0.75f && p.Z < 0.2f).Face(0, -0.04f, 1.2f);

    /// <summary>The seed with a plant that grows out of it. The seed keeps its face while the plant gets taller.</summary>
    static Clay Sprout(float height, int leafPairs)
    {
        // The stalk begins inside the seed, which hides its lower end.
        const float foot = -0.12f;
        var stalk = Tube(0x5CC13E, 0.07f, new(0, foot, 0), new(0.05f, foot + height * 0.5f, 0), new(0, foot + height, 0));
        for (int i = 0; i < leafPairs; i++)
        {
            // Spreads the pairs evenly, with the last one at the tip. With a height of 0.78 and
            // two pairs they are at y = 0.27 and 0.66.
            float y = foot + height * (i + 1) / leafPairs;
            // Each leaf is first tilted upwards and then swung around the stalk; the other order
            // would tilt it sideways. The two leaves of a pair are 180 degrees apart. Each pair is
            // turned 50 degrees further than the one below and is a little smaller, so that the
            // upper leaves don't cover the lower ones.
            stalk = stalk
                .Add(Leaf(0.56f - i * 0.06f, 0.34f - i * 0.03f).Turn(0, 0, 24).Turn(0, i * 50 - 20, 0).Move(0, y, 0))
                .Add(Leaf(0.56f - i * 0.06f, 0.34f - i * 0.03f).Turn(0, 0, 24).Turn(0, i * 50 + 160, 0).Move(0, y, 0));
        }
        return stalk.Add(Seed().Scale(0.74f).Move(0, -0.26f, 0.16f));
    }

    /// <summary>
    /// Tilted by 64 degrees, so that the flower looks at the viewer and not straight up. Together
    /// with the move in "seed_4" its centre ends up at y = 0.66 and z = 0.13, just below the tip of
    /// the stalk at 0.72 and in front of it.
    /// </summary>
    static Clay Blossom() =>
        Ellipsoid(0.13f, 0.07f, 0.09f, 0xFF8FC4).Move(0.15f, 0, 0).RepeatAround(6)
            .Add(Ball(0.1f, Yellow).Move(0, 0.03f, 0))
            .Turn(64, -20, 0).Move(0, 0.28f, 0.08f);
}
