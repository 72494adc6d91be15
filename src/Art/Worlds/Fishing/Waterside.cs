/*
 * Builds the shapes of a riverside scene as Clay: a heron, its sign, a pier, a boat, plants,
 * buildings and water. Recipes maps each name to a function, and calling that function joins
 * simple solids into one shape. Nothing is stored between calls, and all variation comes from
 * fixed formulas over loop counters or positions, so a recipe gives the same shape each time. The
 * order of the chained calls matters: Paint colours only what has been joined so far, and Turn,
 * Move and Scale carry along only what is already there. Round things are therefore built around
 * the upright Y axis first and turned to face the viewer afterwards.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Things that stand, float and grow at a quiet water.</summary>
static class Waterside
{
    /// <summary>
    /// Every read creates a new dictionary, so keep the result when looking up several names. The
    /// values are functions, so no shape is built until one is called. A repeated key would
    /// silently replace the earlier entry, because the indexer form of the initializer does not
    /// throw.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["judge_bored"] = () => Judge(isAmazed: false),
        ["judge_amazed"] = () => Judge(isAmazed: true),
        ["judgessign"] = Sign,
        ["pier"] = Pier,
        ["mooringpost"] = Post,
        ["rowingboat"] = Boat,
        ["reel"] = Reel,
        ["reelhandle"] = Handle,
        ["lilypad"] = () => LilyPad(0x5CC15A),
        ["waterlily"] = () => LilyPad(0x49B064).Add(Lily().Move(0.06f, 0.14f, 0)),
        ["cattails"] = Cattails,
        ["willow"] = Willow,
        ["fartree"] = () => Tree(0x5FA6A4, 0x86C6B4, 0xB8E6C4),
        ["neartree"] = () => Tree(0x2F8A5A, 0x62BC5E, 0xC4EC78),
        ["palm"] = static () => PopUpScenes.Palm().Scale(2.4f).Move(-0.26f, -0.9f, 0),
        ["pine"] = static () => PopUpScenes.Pine(0x2F8F5C, 0x7CCB6E).Scale(3.1f).Move(0, -0.92f, 0),
        ["riverstone"] = Stone,
        ["boathouse"] = Boathouse,
        ["watermill"] = Mill,
        ["splash"] = Splash,
        ["float"] = Float,
        ["catch"] = Catch,
    };

    /// <summary>The heron who judges the player. Casts bore him, but a fish that he never caught himself amazes him.</summary>
    static Clay Judge(bool isAmazed)
    {
        const uint plume = 0x9DB8E4, wing = 0x6F8CC8, white = 0xFFFFFF, dark = 0x2E3C74, orange = 0xFF9430;
        // Only the leg at positive X is described. MirrorX supplies the other one where the leg is
        // joined to the body.
        var leg = Rod(new(0.1f, -0.42f, -0.02f), new(0.11f, -0.92f, 0), 0.036f, 0.03f, orange)
            .Add(Ball(0.05f, orange).Move(0.105f, -0.66f, 0))
            .Add(Ellipsoid(0.12f, 0.035f, 0.15f, orange).Move(0.12f, -0.94f, 0.06f));
        // The eye is built around its own middle, so the lid can be added before the head code
        // turns and places both together. The amazed eye is later scaled by 1.2, which makes its
        // inner part 0.62 * 1.2 = 0.74 against 0.8 when bored, inside a larger yellow ball. More
        // yellow shows and he seems to stare.
        var eye = Ellipsoid(0.1f, 0.1f, 0.07f, 0xFFE766).Add(Parts.Eye().Scale(isAmazed ? 0.62f : 0.8f).Move(0, 0, 0.05f));
        // A drooping lid
        if (!isAmazed) eye = eye.Add(Ellipsoid(0.112f, 0.112f, 0.09f, plume).Cut(Box(0.3f, 0.3f, 0.3f, 0, plume).Move(0, -0.28f, 0), 0.01f));
        // Amazed, the bill is two rods that spread apart towards the tip. Bored, it is one rod
        // with a dark line for the closed mouth. That line falls by 0.16 per unit of Z to follow
        // the sloping rod, so a change to the rod's ends needs a new slope here.
        var bill = isAmazed
            ? Rod(new(0, 0, 0.18f), new(0, 0.1f, 0.62f), 0.065f, 0.014f, orange)
                .Add(Rod(new(0, -0.05f, 0.16f), new(0, -0.2f, 0.52f), 0.055f, 0.014f, 0xF27A1C))
            : Rod(new(0, -0.02f, 0.18f), new(0, -0.1f, 0.64f), 0.075f, 0.014f, orange)
                .Paint(0xD8680E, p => MathF.Abs(p.Y + 0.04f + (p.Z - 0.2f) * 0.16f) < 0.01f);
        var brow = Rod(new(-0.07f, 0, 0), new(0.07f, 0, 0), 0.026f, 0.026f, dark);
        // The dark cap is painted before the eyes, brows, crest and bill are added, so they keep
        // their own colours.
        var head = Ellipsoid(0.21f, 0.18f, 0.22f, white).Paint(dark, p => p.Y > 0.1f && p.Z < 0.12f)
            .Add(eye.Scale(isAmazed ? 1.2f : 1).Turn(0, 34, 0).Move(0.12f, 0.04f, 0.14f).MirrorX())
            .Add(brow.Turn(0, 34, isAmazed ? -14 : 10).Move(0.14f, isAmazed ? 0.2f : 0.155f, 0.17f).MirrorX())
            // The crest, which rises when he is amazed
            .Add(Rod(new(0.04f, 0.14f, -0.06f), new(0.06f, isAmazed ? 0.46f : 0.2f, isAmazed ? -0.22f : -0.46f), 0.05f, 0.014f, dark).MirrorX())
            .Add(bill);
        // The last point must stay inside the head. The head is placed 0.08 above it in both
        // moods: 0.52 and 0.6 when amazed, 0.42 and 0.5 when bored. The bored neck has an extra
        // point because it folds forward before it rises.
        var neck = isAmazed
            ? Tube(white, 0.085f, new(0, -0.12f, 0.2f), new(0, 0.08f, 0.28f), new(0, 0.28f, 0.2f), new(0, 0.52f, 0.16f))
            : Tube(white, 0.09f, new(0, -0.14f, 0.22f), new(0, 0.02f, 0.34f), new(0, 0.18f, 0.26f), new(0, 0.26f, 0.1f), new(0, 0.42f, 0.1f));
        // Blend melts the neck into the body, while the parts joined with Add keep a visible seam.
        // The last Move and Scale make up for the taller amazed pose: the crest's end at 0.6 +
        // 0.46 = 1.06 comes down to (1.06 - 0.06) * 0.93 = 0.93.
        return Ellipsoid(0.27f, 0.25f, 0.4f, plume).Turn(-26, 0, 0).Move(0, -0.24f, -0.06f).Blend(neck, 0.08f)
            .Add(Ellipsoid(0.09f, 0.17f, 0.38f, wing).Turn(-26, 0, 0).Move(0.23f, -0.22f, -0.12f).MirrorX())
            .Add(Rod(new(0, -0.3f, -0.36f), new(0, -0.46f, -0.62f), 0.11f, 0.04f, dark)) // tail
            // A wing held forward like an arm
            .Add(Rod(new(0.2f, -0.2f, 0.06f), new(0.4f, -0.28f, 0.54f), 0.11f, 0.05f, wing)
                .Add(Rod(new(0.4f, -0.28f, 0.54f), new(0.42f, -0.2f, 0.62f), 0.05f, 0.03f, dark)))
            // A bow tie
            .Add(Ellipsoid(0.1f, 0.07f, 0.045f, 0xF5333F).Turn(0, 0, 16).Move(0.1f, isAmazed ? 0.16f : 0.1f, isAmazed ? 0.36f : 0.42f).MirrorX())
            .Add(Ball(0.05f, 0xC81E30).Move(0, isAmazed ? 0.15f : 0.09f, isAmazed ? 0.38f : 0.44f))
            .Add(head.Move(0, isAmazed ? 0.6f : 0.5f, 0.14f)).Add(leg.MirrorX())
            .Move(0, isAmazed ? -0.06f : 0.08f, 0).Scale(isAmazed ? 0.93f : 0.98f);
    }

    /// <summary>The sign that shows what the heron thinks of a cast.</summary>
    static Clay Sign() =>
        Cylinder(0.6f, 0.07f, 0.05f, 0xFFFFFF)
            .Add(Ring(0.58f, 0.085f, 0xF5333F)).Turn(90, 0, 0).Move(0, 0.3f, 0)
            .Add(Rod(new(0, -0.24f, 0), new(0, -0.92f, 0), 0.08f, 0.09f, 0xC98A4A));

    /// <summary>A pier that gets narrower towards its end, so that it seems to lead out onto the water.</summary>
    static Clay Pier()
    {
        // Must be at least 2, since the position along the pier is divided by plankCount - 1.
        const int plankCount = 9;
        Clay? pier = null;
        for (int i = 0; i < plankCount; i++)
        {
            // Runs from exactly 0 at the near plank to 1 at the far one. The cast prevents an
            // integer division, which would give 0 for all but the last.
            float along = (float)i / (plankCount - 1);
            float halfWidth = float.Lerp(0.94f, 0.6f, along);
            // The square term moves the far planks closer together, as perspective would. Z runs
            // from 0.86 to -0.46, and the step shrinks from about 0.185 to 0.145.
            float z = 0.86f - 1.5f * along + 0.18f * along * along;
            // The remainder runs 0, 1, 2, 3, 0 and so on, so neighbouring planks never share a
            // colour.
            uint wood = (i * 5 % 4) switch { 0 => 0xD9984F, 1 => 0xE8AC62, 2 => 0xCF8C46, _ => 0xE0A25A };
            float halfDepth = float.Lerp(0.098f, 0.064f, along);
            // The remainders make the planks slightly uneven: up to 0.024 wider on each side, and
            // turned by -0.8 to 0.8 degrees. Turn comes before Move so that a plank turns around
            // its own middle and not around the middle of the pier.
            var plank = Box(halfWidth + i * 7 % 3 * 0.012f, 0.035f, halfDepth, 0.022f, wood)
                .Paint(0xB87838, p => MathF.Sin(p.Z * 70 + 2.5f * MathF.Sin(p.X * 4 + i * 2)) > 0.93f) // grain
                .Add(Ball(0.016f, 0x7A5A48).Move(halfWidth - 0.09f, 0.034f, 0).MirrorX()).Turn(0, i * 11 % 5 * 0.4f - 0.8f, 0).Move(0, 0, z); // nails
            pier = pier is null ? plank : pier.Add(plank);
        }
        // The beams below the planks
        return pier!.Add(Rod(new(0.84f, -0.09f, 0.9f), new(0.54f, -0.09f, -0.5f), 0.06f, 0.045f, 0x9C6230).MirrorX()).Scale(0.78f);
    }

    /// <summary>
    /// The angle is multiplied by whole numbers, 9 and 5, so that both patterns close around the
    /// post without a seam. The algae are painted after the grain and cover it. The sawn top and
    /// the rope come later and stay clean of both.
    /// </summary>
    static Clay Post() =>
        Cylinder(0.24f, 0.84f, 0.06f, 0xA86C38).Paint(0x8E5628, p => MathF.Sin(Angle(p) * 9 + MathF.Sin(p.Y * 5)) > 0.8f)
            // Algae at the foot
            .Paint(0x4E7A4A, p => p.Y < -0.5f + 0.06f * MathF.Sin(Angle(p) * 5))
            .Add(Cylinder(0.2f, 0.03f, 0.02f, 0xE4B274).Move(0, 0.83f, 0)) // the sawn top
            // A rope, wound three times
            .Add(Ring(0.27f, 0.05f, 0xF6E2B0).Move(0, 0.42f, 0))
            .Add(Ring(0.27f, 0.05f, 0xEFD59A).Move(0, 0.33f, 0))
            .Add(Ring(0.27f, 0.05f, 0xF6E2B0).Move(0, 0.24f, 0));

    static Clay Boat()
    {
        // The box removes everything above Y = 0. The two paints overlap on purpose: white from
        // -0.15 up, then red from -0.11 up, which leaves a white stripe 0.04 high. In the other
        // order white would hide the red. Hollowing comes last, so the stripes stay on the
        // outside, and it leaves walls about 0.07 thick at the sides.
        var hull = Ellipsoid(0.44f, 0.46f, 0.96f, 0xFFF6E4).Cut(Box(1, 0.5f, 2, 0, 0xFFF6E4).Move(0, 0.5f, 0), 0.01f)
            .Paint(0xFFFFFF, p => p.Y > -0.15f).Paint(0xF2584A, p => p.Y > -0.11f)
            .Cut(Ellipsoid(0.37f, 0.36f, 0.87f, 0xD89A58).Paint(0xBC7C3E, p => MathF.Sin(p.X * 40) > 0.8f), 0.03f);
        // Two benches, an oar and a bucket
        return hull.Add(Box(0.36f, 0.025f, 0.1f, 0.02f, 0xF0BC78).Move(0, -0.1f, 0.1f))
            .Add(Box(0.26f, 0.025f, 0.1f, 0.02f, 0xF0BC78).Move(0, -0.1f, -0.54f))
            .Add(Rod(new(-0.5f, 0.06f, 0.44f), new(0.56f, 0.04f, -0.16f), 0.028f, 0.028f, 0xE0A25A))
            .Add(Ellipsoid(0.15f, 0.02f, 0.07f, 0xF2584A).Turn(0, 30, 0).Move(0.64f, 0.04f, -0.2f))
            .Add(Cone(0.1f, 0.14f, 0.12f, 0.02f, 0x58B4F0).Move(0.02f, -0.06f, 0.5f)).Move(0, 0.1f, 0);
    }

    internal static Clay Reel()
    {
        // The cut sinks the face from 0.2 to 0.04 and leaves a rim between the radii 0.74 and
        // 0.92. The line and the red disc lie in this hollow, and the disc rises to 0.26, a little
        // above the rim.
        var spool = Cylinder(0.92f, 0.2f, 0.09f, 0xF2A01E).Cut(Cylinder(0.74f, 0.2f, 0.03f, 0x7A3A10).Move(0, 0.24f, 0), 0.03f)
            .Add(Ring(0.52f, 0.13f, 0xF4FBFF).Move(0, 0.08f, 0).Paint(0xB6DCF2, p => MathF.Sin(Radius(p) * 120) > 0.1f)) // the line on the spool
            .Add(Cylinder(0.4f, 0.2f, 0.05f, 0xF2453A).Move(0, 0.06f, 0));
        // Five holes in the red disc
        for (int i = 0; i < 5; i++)
        {
            // The holes are 72 degrees apart.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            // The cutter reaches down only to Y = 0.1, so the holes end inside the disc, 0.16
            // below its top. Their outer edge, at 0.25 + 0.085, stays within the disc's radius of
            // 0.4.
            spool = spool.Cut(Cylinder(0.085f, 0.2f, 0.02f, 0xA82420).Move(0.25f * cos, 0.3f, 0.25f * sin), 0.02f);
        }
        // This has to follow the loop, which places the holes around the Y axis.
        return spool.Turn(90, 0, 0);
    }

    /// <summary>The handle of the reel, which turns around its middle.</summary>
    internal static Clay Handle() =>
        Rod(new(-0.24f, 0, 0), new(0.7f, 0, 0), 0.09f, 0.075f, 0).Steel().Add(Ball(0.15f, 0).Gold().Move(0, 0, 0.04f))
            .Add(Rod(new(0.7f, 0, 0.06f), new(0.7f, 0, 0.34f), 0.17f, 0.2f, 0x8A4A24))
            .Add(Ellipsoid(0.16f, 0.16f, 0.05f, 0xD88A4A).Move(0.7f, 0, 0.52f));

    /// <summary>
    /// The absolute sine of 4.5 times the angle reaches zero nine times in a full turn, which gives
    /// nine veins. Dividing the limit by the radius keeps a vein equally wide from the middle to
    /// the edge, and the lower bound of 0.1 avoids a division by zero in the middle. The notch's
    /// triangle extends to 1.2, beyond the leaf's radius of 0.92, so that it cuts through the edge.
    /// </summary>
    static Clay LilyPad(uint green) =>
        Cylinder(0.92f, 0.05f, 0.045f, green)
            .Cut(Plate(1, 0, 0x3E9A4E, new(0, 0), new(1.2f, 0.36f), new(1.2f, -0.2f)).Turn(90, 0, 0), 0.02f) // notch
            // Veins and a light edge
            .Paint(0x86DA72, p => p.Y > 0.02f && (MathF.Abs(MathF.Sin(Angle(p) * 4.5f)) < 0.05f / MathF.Max(Radius(p), 0.1f) || Radius(p) > 0.83f));

    static Clay Lily()
    {
        // The petal lies along X. Its negative end will point to the flower's middle, which is why
        // that end is pink.
        var petal = Ellipsoid(0.2f, 0.06f, 0.1f, 0xFFFFFF).Paint(0xFF9CC8, p => p.X < -0.02f);
        // Each petal is tilted and moved outwards before it is repeated, since repeating turns
        // copies around the middle. The inner seven are smaller and steeper than the outer nine.
        return petal.Turn(0, 0, 26).Move(0.26f, 0.04f, 0).RepeatAround(9)
            .Add(petal.Scale(0.86f).Turn(0, 0, 56).Move(0.14f, 0.13f, 0).RepeatAround(7))
            .Add(Ball(0.1f, 0xFFCB2E).Move(0, 0.14f, 0));
    }

    static Clay Cattails()
    {
        Clay? reeds = null;
        for (int i = 0; i < 9; i++)
        {
            // The feet stand from -0.4 to 0.4, and the lean grows with the distance from the
            // middle, so the reeds fan out. The sines only roughen this.
            float x = (i - 4) * 0.1f;
            float lean = (i - 4) * 0.085f + 0.05f * MathF.Sin(i * 2.4f);
            // Between 0.3 and 0.8, in an order that looks irregular.
            float height = 0.3f + 0.5f * MathF.Abs(MathF.Sin(i * 1.9f + 0.6f));
            float z = i * 5 % 4 * 0.09f - 0.14f;
            var foot = new Vector3(x, -0.92f, z);
            var top = new Vector3(x + lean, height, z);
            // Only leaves use this point, 60 percent of the way up. From there they droop further
            // outwards.
            var bend = Vector3.Lerp(foot, top, 0.6f);
            bool isCattail = i % 3 == 1; // the others are leaves
            // The brown head covers the stalk from 78 to 97 percent of its length, so it follows
            // the stalk's lean and height.
            var stalk = isCattail
                ? Rod(foot, top, 0.026f, 0.018f, 0x6FB04A)
                    .Add(Rod(Vector3.Lerp(foot, top, 0.78f), Vector3.Lerp(foot, top, 0.97f), 0.075f, 0.07f, 0x8A4E2A))
                    .Add(Rod(top, top + new Vector3(0.01f, 0.1f, 0), 0.016f, 0.008f, 0xD8B070))
                : Rod(foot, bend, 0.05f, 0.045f, 0x4E9E44)
                    .Blend(Rod(bend, top + new Vector3(lean * 0.9f, -0.1f, 0.05f), 0.045f, 0.008f, i % 2 == 0 ? 0x7CC850u : 0x5FB248u), 0.03f);
            reeds = reeds is null ? stalk : reeds.Add(stalk);
        }
        return reeds!;
    }

    static Clay Willow()
    {
        ReadOnlySpan<(float X, float Y, float Z, float Radius)> crown =
            [(0, 0.56f, 0, 0.32f), (-0.34f, 0.42f, 0.05f, 0.27f), (0.36f, 0.4f, 0, 0.28f), (0.1f, 0.36f, 0.28f, 0.28f), (-0.16f, 0.68f, 0.04f, 0.2f)];
        Clay? leaves = null;
        // The first ball starts the crown, and the others melt into it. The list must not be
        // empty, because the code below relies on a crown.
        foreach (var (x, y, z, radius) in crown)
            leaves = leaves is null ? Ball(radius, 0x6CBC58).Move(x, y, z) : leaves.Blend(Ball(radius, 0x6CBC58).Move(x, y, z), 0.04f);
        // Twigs hang down on all sides, in three rows. The golden angle spreads them evenly.
        const float goldenAngle = 2.39996f;
        for (int i = 0; i < 42; i++)
        {
            var (sin, cos) = MathF.SinCos(i * goldenAngle);
            float row = i % 3;
            // The rows lie at 0.3, 0.44 and 0.58 from the trunk. Outer rows also start lower and
            // hang lower, which gives the crown its dome. Z is flattened to 0.8 of that.
            float distance = 0.3f + 0.14f * row;
            float tipY = 0.06f - 0.2f * row - 0.22f * MathF.Abs(MathF.Sin(i * 2.3f));
            uint green = (i % 4) switch { 0 => 0x8ED45A, 1 => 0x57AC50, 2 => 0x74C458, _ => 0x479C50 };
            var twig = Rod(new(distance * cos, 0.56f - 0.1f * row, distance * 0.8f * sin),
                new((distance + 0.14f) * cos, tipY, (distance + 0.1f) * 0.8f * sin), 0.07f, 0.06f, green);
            // The sine makes the twig knobbly, like leaves along it. It changes by up to 0.02 * 36
            // = 0.72 per unit of height, so the result is no longer an exact distance, which is
            // what distanceScale allows for.
            leaves = leaves!.Add(Solid(green, p => twig.Distance(p) - 0.02f * MathF.Sin(p.Y * 36 + i), distanceScale: 0.8f));
        }
        return leaves!.Add(Rod(new(0, -0.9f, 0), new(0.04f, 0.2f, 0), 0.12f, 0.08f, 0x8A5A3C));
    }

    static Clay Tree(uint low, uint middle, uint high)
    {
        Clay crown = Ball(0.5f, 0).Move(0, 0.1f, 0);
        foreach (var direction in SphereDirections(13))
        {
            // Varies between 0.21 and 0.33 with the direction, so that the crown is lumpy but the
            // same for each tree.
            float radius = 0.27f + 0.06f * MathF.Sin(direction.X * 9 + direction.Z * 5);
            crown = crown.Blend(Ball(radius, 0).Move(direction.X * 0.52f, 0.12f + direction.Y * 0.46f, direction.Z * 0.5f), 0.035f);
        }
        // The three colours are laid over the finished crown. The trunk is added afterwards and so
        // stays brown.
        return crown.ShadeByDirection(low, middle, high).Add(Rod(new(0, -0.9f, 0), new(0, 0, 0), 0.11f, 0.08f, 0x8A6A50));
    }

    static Clay Mill()
    {
        // The outline runs over the top of the roof and back along its underside, which leaves an
        // open angle. It is 0.08 deeper than the walls at the front and back.
        var roof = Plate(0.5f, 0.03f, 0xF0644A,
                new(-0.56f, 0), new(0, 0.46f), new(0.56f, 0), new(0.48f, -0.06f), new(0, 0.32f), new(-0.48f, -0.06f))
            .Paint(0xD84A38, p => MathF.Sin(p.Z * 26) > 0.7f);
        // Built lying flat, because RepeatAround works around the Y axis, and then turned upright
        // to face the viewer.
        var wheel = Ring(0.34f, 0.045f, 0x9A6234)
            .Add(Rod(new(-0.34f, 0, 0), new(0.34f, 0, 0), 0.03f, 0.03f, 0xB87A44).RepeatAround(4))
            .Add(Box(0.06f, 0.1f, 0.03f, 0.01f, 0xC98A4A).Move(0.38f, 0, 0).RepeatAround(10)).Turn(90, 0, 0);
        // The door and the square window are centred on the front wall at Z = 0.42, so half of
        // their thickness stands out. The wheel hangs in front of that wall and reaches about 0.22
        // below the house.
        return Box(0.42f, 0.36f, 0.42f, 0.02f, 0xFFF3DC).Move(0, -0.22f, 0)
            .Add(Plate(0.42f, 0, 0xFFF3DC, new(-0.42f, 0.1f), new(0, 0.48f), new(0.42f, 0.1f)))
            .Add(roof.Move(0, 0.14f, 0))
            // The door, a window, and a round one in the gable
            .Add(Box(0.1f, 0.16f, 0.03f, 0.02f, 0x4E8CD8).Move(-0.16f, -0.4f, 0.42f))
            .Add(Box(0.09f, 0.09f, 0.03f, 0.02f, 0xFFD75A).Move(0.14f, -0.12f, 0.42f))
            .Add(Ball(0.07f, 0xFFD75A).Move(0, 0.2f, 0.4f))
            .Add(Box(0.08f, 0.2f, 0.08f, 0.02f, 0xD89070).Move(0.24f, 0.46f, -0.1f)) // chimney
            .Add(wheel.Move(0.42f, -0.36f, 0.52f));
    }

    /// <summary>A round, worn stone with moss on top and foam around its foot.</summary>
    static Clay Stone() =>
        Ellipsoid(0.86f, 0.56f, 0.62f, 0x9AA0A8)
            .Blend(Ellipsoid(0.46f, 0.5f, 0.4f, 0xAEB4BC).Move(0.36f, 0.1f, 0.16f), 0.1f)
            .Blend(Ellipsoid(0.4f, 0.3f, 0.34f, 0x8C929C).Move(-0.5f, -0.16f, 0.26f), 0.08f)
            .Paint(0x7FB85C, static p => p.Y > 0.3f + 0.08f * MathF.Sin(p.X * 9) * MathF.Cos(p.Z * 7))
            .Cut(Box(2, 0.5f, 2, 0, 0x8C929C).Move(0, -0.76f, 0), 0.02f)
            .Add(Ring(0.8f, 0.06f, 0xF4FFFF).Stretch(1.12f, 1, 0.8f).Move(0, -0.28f, 0));

    /// <summary>A boathouse on poles above the water, with a light in its window.</summary>
    static Clay Boathouse()
    {
        var roof = Plate(0.56f, 0.03f, 0x6A5CB8,
            new(-0.62f, -0.02f), new(0, 0.42f), new(0.62f, -0.02f), new(0.52f, -0.08f), new(0, 0.28f), new(-0.52f, -0.08f));
        // The board pattern is painted before the gable is added, so the gable stays plain. Each
        // mirrored rod gives two poles, one pair in front and one behind.
        return Box(0.46f, 0.3f, 0.42f, 0.02f, 0xC08A5C)
            .Paint(0xA87448, static p => MathF.Sin(p.Y * 40) > 0.8f)
            .Add(Plate(0.42f, 0, 0xC08A5C, new(-0.46f, 0.26f), new(0, 0.6f), new(0.46f, 0.26f)))
            .Add(roof.Move(0, 0.32f, 0))
            // A window, the door, and a round window in the gable
            .Add(Box(0.12f, 0.13f, 0.03f, 0.02f, 0xFFE27A).Move(-0.2f, 0.04f, 0.42f))
            .Add(Box(0.12f, 0.2f, 0.03f, 0.02f, 0x5A3E8C).Move(0.18f, -0.1f, 0.42f))
            .Add(Ball(0.07f, 0xFFE27A).Move(0, 0.4f, 0.42f))
            // Poles and the floor
            .Add(Rod(new(0.38f, -0.3f, 0.34f), new(0.38f, -0.9f, 0.34f), 0.05f, 0.05f, 0x8A5A3C).MirrorX())
            .Add(Rod(new(0.38f, -0.3f, -0.34f), new(0.38f, -0.9f, -0.34f), 0.05f, 0.05f, 0x8A5A3C).MirrorX())
            .Add(Box(0.6f, 0.03f, 0.56f, 0.02f, 0xD89A58).Move(0, -0.3f, 0.06f)).Move(0, 0.04f, 0);
    }

    /// <summary>A crown of water around something that leaps out of it.</summary>
    static Clay Splash()
    {
        // The bottom of the water. The wall, the drops, the ring and the colours are all measured
        // from it.
        const float foot = -0.52f;
        var crown = Solid(0, p =>
        {
            float angle = Angle(p);
            // The upper limit of 1.4 also keeps the wall's thickness, which depends on 1.4 - up,
            // from turning negative.
            float up = Math.Clamp((p.Y - foot) / 0.9f, 0, 1.4f);
            float wall = 0.44f + 0.4f * up * up; // the radius, which grows with the height
            float rim = RimHeight(angle);
            // The largest of the three terms keeps only points that are near the wall, below the
            // rim and above the foot. The wall gets thinner upwards, and subtracting 0.03 at the
            // end swells the shape and rounds its edges.
            return MathF.Max(MathF.Abs(Radius(p) - wall) - 0.06f * (1.4f - up), MathF.Max(p.Y - rim, foot - p.Y)) - 0.03f;
        }, distanceScale: 0.45f);
        // A drop on each of the rim's nine peaks, and another in the air above every second one
        for (int i = 0; i < 9; i++)
        {
            // RimHeight peaks where 4.5 times the angle is an odd multiple of a quarter turn,
            // which is at (i + 0.5) / 9 of the circle.
            float angle = (i + 0.5f) * MathF.Tau / 9 + 0.02f;
            float height = RimHeight(angle);
            // Follows the wall's curve above with slightly larger numbers, so the drops sit a
            // little outside the rim. Change both formulas together.
            float radius = 0.5f + 0.42f * MathF.Pow((height - foot) / 0.9f, 2);
            var (sin, cos) = MathF.SinCos(angle);
            crown = crown.Blend(Ball(0.07f, 0).Move(radius * cos, height - 0.01f, radius * sin), 0.05f);
            // These drops float 0.2 or 0.3 above the rim in turn, because i % 4 is 0 or 2 here.
            if (i % 2 == 0) crown = crown.Add(Ball(0.05f, 0).Move((radius + 0.04f) * cos, height + 0.2f + i % 4 * 0.05f, (radius + 0.04f) * sin));
        }
        // Painting comes last so that the drops and the ring share the fade from blue at the foot
        // to nearly white, which is complete at about Y = 0.19.
        return crown.Blend(Ring(0.5f, 0.12f, 0).Move(0, foot - 0.02f, 0), 0.12f)
            .Paint((p, _) => Vector3.Lerp(Colour(0x34BCEE), Colour(0xFAFFFF), MathF.Pow(Math.Clamp((p.Y - foot + 0.06f) * 1.3f, 0, 1), 1.5f)));

        // Lies between -0.28 and 0.32. The absolute value makes 4.5 waves join up after a full
        // turn, as nine peaks. The second sine makes some peaks higher than others.
        static float RimHeight(float angle) => -0.16f + 0.36f * MathF.Pow(MathF.Abs(MathF.Sin(angle * 4.5f)), 1.6f) + 0.12f * MathF.Sin(angle * 2 + 1);
    }

    /// <summary>A bucket from which the tails of two fish stick out.</summary>
    static Clay Catch()
    {
        var tail = Rod(new(0, -0.2f, 0), new(0, 0.2f, 0), 0.13f, 0.07f, 0)
            .Blend(Plate(0.05f, 0.04f, 0, new(0, 0.12f), new(0.26f, 0.5f), new(0, 0.38f), new(-0.26f, 0.5f)), 0.05f);
        // The inner cone sits 0.1 higher, which leaves a floor and opens the top. Steel comes
        // before the stripe, the water and the fish, so they keep their colours. The radius test
        // keeps the stripe off the inside, and the water's edge at 0.55 ends hidden within the
        // wall.
        return Cone(0.42f, 0.6f, 0.46f, 0.04f, 0)
            .Cut(Cone(0.36f, 0.54f, 0.46f, 0.02f, 0).Move(0, 0.1f, 0), 0.02f)
            .Add(Ring(0.6f, 0.05f, 0).Move(0, 0.45f, 0)).Steel()
            .Paint(0xF2584A, p => MathF.Abs(p.Y + 0.02f) < 0.1f && Radius(p) > 0.45f)
            .Add(Cylinder(0.55f, 0.03f, 0.02f, 0x5CCBEE).Move(0, 0.3f, 0))
            .Add(tail.ShadeByDirection(0xE86A10, 0xFF9A2E, 0xFFC45C).Turn(0, 10, 16).Move(-0.2f, 0.36f, 0.1f))
            .Add(tail.ShadeByDirection(0x4E78C8, 0x8CB4F0, 0xD8ECFF).Scale(0.84f).Turn(0, -20, -20).Move(0.22f, 0.34f, 0))
            .Move(0, -0.3f, 0);
    }

    /// <summary>
    /// The ball is painted before the two sticks are added, so the lower half turns white and the
    /// upper stick stays yellow.
    /// </summary>
    internal static Clay Float() =>
        Ball(0.5f, 0xF5333F).Paint(0xFFFFFF, p => p.Y < 0)
            .Add(Rod(new(0, 0.4f, 0), new(0, 0.86f, 0), 0.07f, 0.05f, 0xFFC61C))
            .Add(Rod(new(0, -0.4f, 0), new(0, -0.8f, 0), 0.08f, 0.03f, 0xFFFFFF));
}
