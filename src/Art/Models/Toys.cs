/*
 * Builds models of toys by joining, cutting and painting simple shapes. Recipes maps each name to
 * a method without parameters that returns the finished Clay. A method places its pieces around
 * the origin with the front towards positive z, and usually moves, scales or tilts the whole at
 * the end. The order of calls matters: a Paint colours only what has been joined so far, and its
 * coordinates are those before any later Turn, Move or Scale. The methods share only the colour
 * constants and SoccerCells, which is computed once for the soccer ball.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Balls, games and music from the toy box.</summary>
static class Toys
{
    /// <summary>
    /// Each access creates a new dictionary, but no model is built until a caller invokes one of
    /// the functions. A repeated key would silently replace the earlier entry, because the
    /// initializer assigns through the indexer.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["balloon"] = Balloons,
        ["basketball"] = Basketball,
        ["beachball"] = BeachBall,
        ["block"] = Blocks,
        ["bowlingpin"] = BowlingPin,
        ["dice"] = Dice,
        ["drum"] = Drum,
        ["gamepad"] = Gamepad,
        ["guitar"] = Guitar,
        ["pinwheel"] = Pinwheel,
        ["robot"] = Robot,
        ["rockinghorse"] = RockingHorse,
        ["soccerball"] = SoccerBall,
        ["top"] = Top,
        ["xylophone"] = Xylophone,
        ["yoyo"] = Yoyo,
    };

    const uint Red = 0xF5333F, Yellow = 0xFFD02E, Blue = 0x2F8BFF, Green = 0x35C759, White = 0xFFFFFF, Wood = 0xF0B870;

    static Clay Balloons()
    {
        // The tilt comes before Move, so the balloon leans around its own centre: x = 0.46 gives
        // 23 degrees, which brings the knot about 0.19 towards the middle. That is why the string
        // starts at only 0.7 of x and z. The string is added after Move, so it uses the
        // coordinates of the whole bunch, and all strings end at (0, -0.84, 0), where the bow
        // covers them.
        static Clay Balloon(uint rgb, float x, float y, float z) =>
            Ellipsoid(0.4f, 0.46f, 0.4f, rgb)
                .Blend(Cone(0.11f, 0.03f, 0.07f, 0.02f, rgb).Move(0, -0.48f, 0), 0.06f) // knot
                .Turn(z * 40, 0, -x * 50).Move(x, y, z) // leans outward
                .Add(Rod(new(x * 0.7f, y - 0.46f, z * 0.7f), new(0, -0.84f, 0), 0.035f, 0.035f, White)); // string
        return Balloon(0xFF3D8B, -0.46f, 0.34f, 0.2f)
            .Add(Balloon(0x1CC8D8, 0.46f, 0.22f, 0.2f))
            .Add(Balloon(Yellow, 0, 0.46f, -0.46f))
            .Add(Ellipsoid(0.2f, 0.12f, 0.08f, Red).Turn(0, 0, 25).Move(0.16f, -0.78f, 0).MirrorX()) // bow where the strings meet
            .Add(Ball(0.1f, Red).Move(0, -0.84f, 0))
            .Move(0, -0.05f, 0.08f);
    }

    static Clay Basketball() =>
        Ball(0.86f, 0xFF7A22).Paint(0x3A2226, p =>
        {
            // Folds the ball onto one eighth of itself, so that a single test draws the seams on
            // all sides.
            p = Vector3.Abs(p);
            // The smaller of X and Y gives the seams in the planes x = 0 and y = 0. The curved
            // ones lie where x = 0.44 + 0.3y², so at 0.44 in the middle and about 0.52 at y = 0.5.
            // Z plays no part, so the back looks like the front.
            return MathF.Min(MathF.Min(p.X, p.Y), MathF.Abs(p.X - 0.44f - 0.3f * p.Y * p.Y)) < 0.04f; // two straight seams and two curved ones
        });

    /// <summary>A ball in only two colours. With more, each side would look like a different ball.</summary>
    static Clay BeachBall() =>
        Ball(0.86f, White).Paint(0x1E9CF5, p => MathF.Abs(p.Y) > 0.82f || MathF.Sin(Angle(p) * 4) > 0);

    static Clay Blocks()
    {
        // The width should be a multiple of 0.5, because the studs are 0.5 apart and start 0.25
        // from the edge. A half width of 0.75 gives studs at x = -0.5, 0 and 0.5, and 0.5 gives
        // them at -0.25 and 0.25.
        static Clay Brick(float halfWidth, uint rgb)
        {
            // The cut reaches from y = -0.4 to 0, past the underside at -0.26. This leaves walls
            // 0.12 thick and a solid upper half that carries the studs.
            var brick = Box(halfWidth, 0.26f, 0.5f, 0.06f, rgb)
                .Cut(Box(halfWidth - 0.12f, 0.2f, 0.38f, 0.03f, rgb).Move(0, -0.2f, 0)); // hollow below
            // Two rows of studs
            for (float x = 0.25f - halfWidth; x < halfWidth; x += 0.5f)
            {
                brick = brick
                    .Add(Cylinder(0.16f, 0.1f, 0.04f, rgb).Move(x, 0.3f, 0.25f))
                    .Add(Cylinder(0.16f, 0.1f, 0.04f, rgb).Move(x, 0.3f, -0.25f));
            }
            return brick;
        }
        // The bricks' centres are 0.52 apart, twice the half height of 0.26, so the red one sits
        // exactly on the green one and hides the studs it covers in its hollow. With its offset of
        // 0.25 it is flush with the right end and leaves the left pair of studs visible.
        return Brick(0.75f, Green).Move(0, -0.3f, 0).Add(Brick(0.5f, Red).Turn(0, 90, 0).Move(0.25f, 0.22f, 0));
    }

    static Clay BowlingPin()
    {
        var hole = Ball(0.1f, 0x12306E);
        // The centres of the holes lie roughly on the ball's surface, 0.49 to 0.5 from its middle,
        // so each cut leaves a dent about as deep as its radius.
        var ball = Ball(0.48f, 0x1E78F0)
            .Cut(hole.Move(0.14f, 0.2f, 0.42f).Add(hole.Move(-0.13f, 0.24f, 0.41f)).Add(hole.Move(0.04f, -0.04f, 0.5f)));
        // The stripes are painted before the tilt, so they run straight across the pin, and before
        // the ball is added, so they don't reach it.
        return Ellipsoid(0.4f, 0.54f, 0.4f, White).Move(0, -0.4f, 0)
            .Blend(Rod(new(0, 0, 0), new(0, 0.66f, 0), 0.2f, 0.25f, White), 0.25f)
            .Paint(Red, p => p.Y is > 0.12f and < 0.24f or > 0.32f and < 0.44f).Turn(0, 0, 10).Move(-0.3f, 0, -0.1f)
            .Add(ball.Move(0.4f, -0.44f, 0.22f))
            .Move(-0.06f, 0, -0.07f).Scale(0.94f);
    }

    static Clay Dice()
    {
        const uint navy = 0x2B2F55;
        const float halfSide = 0.64f, spacing = 0.3f;
        // Lays out pips on the front face, with positions counted in steps of spacing. A radius of
        // 0.14 keeps neighbours 0.3 apart from touching, and the outer pips end at 0.3 + 0.14 =
        // 0.44, just where the rounding of the edges begins (0.64 - 0.2).
        static Clay Pips(uint rgb, float radius, params (float X, float Y)[] positions) =>
            Combine(positions.Select(position => Ball(radius, rgb).Move(position.X * spacing, position.Y * spacing, halfSide)));
        // Each group is made on the front and then turned to its face. Opposite faces add up to
        // seven: 1 and 6 on front and back, 2 and 5 on the sides, 3 and 4 on top and bottom. Turns
        // must therefore be changed in pairs.
        var pips = Pips(Red, 0.23f, (0, 0))
            .Add(Pips(navy, 0.14f, (-1, -1), (1, 1)).Turn(0, 90, 0))
            .Add(Pips(navy, 0.14f, (-1, -1), (0, 0), (1, 1)).Turn(-90, 0, 0))
            .Add(Pips(navy, 0.14f, (-1, -1), (1, 1), (-1, 1), (1, -1)).Turn(90, 0, 0))
            .Add(Pips(navy, 0.14f, (-1, -1), (1, 1), (-1, 1), (1, -1), (0, 0)).Turn(0, -90, 0))
            .Add(Pips(navy, 0.14f, (-1, -1), (1, 1), (-1, 1), (1, -1), (-1, 0), (1, 0)).Turn(0, 180, 0));
        // The pips are only painted, because as balls they would stick out.
        return Box(halfSide, halfSide, halfSide, 0.2f, White).Paint((p, old) => pips.Sample(p) is { Distance: < 0 } pip ? pip.Colour : old);
    }

    static Clay Drum()
    {
        var stick = Rod(new(-0.5f, 0.52f, 0.3f), new(0.5f, 0.64f, -0.2f), 0.06f, 0.06f, Wood)
            .Add(Ball(0.13f, Wood).Move(-0.5f, 0.54f, 0.3f));
        // Point 12 has the same angle and height as point 0, which closes the loop. This needs an
        // even number of steps, because even points are at -0.33 and odd ones at 0.33. The radius
        // of 0.73 keeps the cord just outside the drum's wall at 0.72.
        var cord = Enumerable.Range(0, 13).Select(i => // goes up and down between the two rims
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            return new Vector3(0.73f * cos, i % 2 * 0.66f - 0.33f, 0.73f * sin);
        });
        // The pale cylinder is narrower but taller than the red one, so it shows only at the top
        // and bottom, as the skins.
        return Cylinder(0.72f, 0.42f, 0.02f, Red).Add(Cylinder(0.68f, 0.5f, 0.04f, 0xFFF6E4))
            .Add(Ring(0.72f, 0.09f, Blue).Move(0, 0.42f, 0)).Add(Ring(0.72f, 0.09f, Blue).Move(0, -0.42f, 0))
            .Add(Tube(Yellow, 0.05f, [.. cord]))
            .Add(stick).Add(stick.Turn(0, 70, 0).Move(0, 0.08f, 0))
            .Move(0, -0.1f, 0);
    }

    static Clay Gamepad()
    {
        const uint shell = 0x6F5BFF, dark = 0x2E2A55;
        // The turn points the button's axis at the viewer. At z = 0.35 its back sinks into the
        // shell, whose front is at 0.3.
        static Clay Button(uint rgb, float x, float y) => Cylinder(0.095f, 0.08f, 0.04f, rgb).Turn(90, 0, 0).Move(x, y, 0.35f);
        // The white ends of the grips are painted before the controls are added, so those keep
        // their own colours. The four buttons form a diamond around (0.54, 0.12), the mirror image
        // of the directional pad's place.
        return Box(0.7f, 0.42f, 0.3f, 0.22f, shell)
            .Blend(Rod(new(0.58f, 0.04f, 0), new(0.76f, -0.5f, 0.02f), 0.38f, 0.27f, shell).MirrorX(), 0.12f)
            .Paint(0xFFFFFF, p => p.Y < -0.3f)
            .Add(Box(0.24f, 0.085f, 0.08f, 0.03f, dark).Add(Box(0.085f, 0.24f, 0.08f, 0.03f, dark)).Move(-0.54f, 0.12f, 0.37f)) // directional pad
            .Add(Button(Red, 0.72f, 0.12f))
            .Add(Button(Green, 0.54f, -0.06f))
            .Add(Button(0x35C8FF, 0.36f, 0.12f))
            .Add(Button(Yellow, 0.54f, 0.3f))
            // Thumbsticks
            .Add(Cylinder(0.15f, 0.08f, 0.06f, dark).Add(Cylinder(0.09f, 0.09f, 0.03f, 0x55508C)).Turn(90, 0, 0).Move(0.22f, -0.2f, 0.33f).MirrorX())
            .Add(Rod(new(0.42f, 0.38f, -0.06f), new(0.66f, 0.34f, -0.06f), 0.11f, 0.11f, dark).MirrorX()) // shoulder buttons
            .Add(Box(0.3f, 0.2f, 0.06f, 0.05f, dark).Move(0, 0.02f, -0.28f)) // battery cover on the back
            .Move(0, 0.3f, 0).Scale(0.94f);
    }

    static Clay Guitar()
    {
        const uint side = 0xC2481E, neck = 0x6B3A26;
        static Vector3 BodyColour(Vector3 p, Vector3 sideColour)
        {
            // The body is 0.3 deep on each side of the middle with edges rounded by 0.1, so the
            // front and back colours begin where the rounding does.
            bool isSide = MathF.Abs(p.Z) < 0.2f;
            if (isSide) return sideColour;
            float fromHole = new Vector2(p.X, p.Y + 0.1f).Length();
            // Distance from an upright line between y = -0.5 and 0.1, which makes the shading
            // follow the long body. The colour stays pale up to about 0.21 from this line and is
            // darkest from about 0.57.
            float fromMiddle = new Vector2(p.X, MathF.Max(MathF.Abs(p.Y + 0.2f) - 0.3f, 0)).Length();
            // The hole must be tested before its ring, because the ring's test is true inside the
            // hole too.
            if (fromHole < 0.19f) return Colour(0x3E2018);
            if (fromHole < 0.26f) return Colour(0xFFF0C8); // ring around the hole
            // Darker towards the edge
            return Vector3.Lerp(Colour(0xFFC04A), Colour(0xF07A22), Math.Clamp(fromMiddle * 2.8f - 0.6f, 0, 1));
        }
        var pegs = Ball(0.09f, White).Move(0.24f, 0.78f, 0).Add(Ball(0.09f, White).Move(0.24f, 0.98f, 0)).MirrorX();
        // The neck and the bridge are on both sides, because the back alone looks like a pear.
        var front = Box(0.28f, 0.08f, 0.07f, 0.04f, neck).Move(0, -0.66f, 0.32f)
            .Add(Box(0.14f, 0.42f, 0.2f, 0.05f, neck).Paint(0xF6D9A0, p => p.Z > 0.1f && MathF.Abs(MathF.Sin(p.Y * 17)) < 0.2f).Move(0, 0.5f, 0.18f));
        // BodyColour works with the upright guitar's coordinates, so it must come before the final
        // Scale and Turn. It also comes before the neck and head, which would otherwise be
        // repainted.
        return Cylinder(0.68f, 0.3f, 0.1f, side).Turn(90, 0, 0).Move(0, -0.42f, 0)
            .Blend(Cylinder(0.5f, 0.3f, 0.1f, side).Turn(90, 0, 0).Move(0, 0.16f, 0), 0.16f)
            .Paint(BodyColour)
            .Add(front).Add(front.Turn(0, 180, 0))
            .Add(Box(0.22f, 0.22f, 0.2f, 0.08f, side).Move(0, 0.88f, 0)).Add(pegs)
            .Scale(0.9f).Turn(0, 0, -18);
    }

    static Clay Pinwheel()
    {
        // The front plate tilts first and the whole sail turns afterwards, so that all four sails
        // slant alike. The darker plate, 0.1 further back, looks like the folded part of the
        // paper.
        static Clay Sail(uint rgb, uint fold, int turn) =>
            Plate(0.15f, 0.09f, rgb, new(0, -0.04f), new(0.96f, -0.04f), new(0.5f, 0.5f)).Turn(28, 0, 0)
                .Add(Plate(0.12f, 0.08f, fold, new(0, 0), new(0.5f, 0.5f), new(-0.04f, 0.62f)).Move(0, 0, -0.1f))
                .Turn(0, 0, turn);
        // Adding the angle to the height winds the stripes into a spiral that repeats every 2π /
        // 14, about 0.45. The stick must be painted while it stands on the y axis, because Angle
        // measures around that axis.
        var stick = Rod(new(0, 0.2f, 0), new(0, -0.88f, 0), 0.12f, 0.14f, White).Paint(Red, p => MathF.Sin(p.Y * 14 + Angle(p)) > 0);
        return Sail(0xFF3D8B, 0xC4206A, 0)
            .Add(Sail(Yellow, 0xF59A1A, 90))
            .Add(Sail(0x1CC8E8, 0x1A86D8, 180))
            .Add(Sail(0x6ED634, 0x2FA04A, 270))
            .Add(Ball(0.17f, White).Move(0, 0, 0.2f))
            .Move(0, 0.2f, 0.1f).Add(stick.Move(0, 0, -0.16f))
            .Move(-0.03f, -0.07f, 0.03f).Scale(0.9f);
    }

    static Clay Robot()
    {
        const uint turquoise = 0x2EC4D8, pale = 0xF2F6FA, dark = 0x24365A, orange = 0xFF8A2A;
        var bow = Ring(0.13f, 0.055f, Yellow).Turn(0, 0, 90); // one half of the wind-up key's grip
        // Both rings touch in the middle and form a figure eight. Once the key is moved into
        // place, its shaft ends at z = -0.32, just inside the torso's back at -0.34.
        var key = bow.Move(0, 0.13f, 0)
            .Add(bow.Move(0, -0.13f, 0))
            .Add(Rod(new(0, 0, 0), new(0, 0, 0.3f), 0.06f, 0.06f, Yellow));
        // Head, torso and feet overlap by only 0.01 to 0.03, so a change to one height needs the
        // others to follow. The arm and its hand are joined before MirrorX, which gives both sides
        // the same.
        return Box(0.56f, 0.37f, 0.42f, 0.15f, turquoise).Move(0, 0.32f, 0)
            .Add(Box(0.43f, 0.25f, 0.1f, 0.09f, dark).Move(0, 0.32f, 0.36f)) // screen with eyes and a mouth
            .Add(Ellipsoid(0.08f, 0.11f, 0.05f, 0x8CFFF0).Move(0.18f, 0.36f, 0.45f).MirrorX())
            .Add(Tube(0x8CFFF0, 0.028f, new(-0.09f, 0.2f, 0.46f), new(0, 0.17f, 0.46f), new(0.09f, 0.2f, 0.46f)))
            .Add(Rod(new(0, 0.6f, 0), new(0, 0.82f, 0), 0.06f, 0.06f, pale)).Add(Ball(0.13f, Red).Move(0, 0.88f, 0)) // antenna
            .Add(Cylinder(0.15f, 0.08f, 0.04f, orange).Turn(0, 0, 90).Move(0.58f, 0.32f, 0).MirrorX()) // ears
            .Add(Box(0.42f, 0.3f, 0.34f, 0.12f, pale).Move(0, -0.36f, 0))
            .Add(Ball(0.08f, Red).Move(-0.2f, -0.28f, 0.32f))
            .Add(Ball(0.08f, Yellow).Move(0, -0.28f, 0.32f))
            .Add(Ball(0.08f, Green).Move(0.2f, -0.28f, 0.32f))
            .Add(Tube(dark, 0.09f, new(0.4f, -0.2f, 0), new(0.62f, -0.26f, 0.04f), new(0.7f, -0.42f, 0.16f)) // arms
                .Add(Ball(0.15f, orange).Move(0.7f, -0.46f, 0.2f))
                .MirrorX())
            .Add(Box(0.16f, 0.15f, 0.26f, 0.08f, turquoise).Move(0.22f, -0.78f, 0.06f).MirrorX()) // feet
            .Add(key.Move(0, -0.35f, -0.62f));
    }

    static Clay RockingHorse()
    {
        const uint coat = 0xFFE3B8, hair = 0xE8562E, hoof = 0xB5652B;
        // 1 makes a front leg and -1 a hind leg. The legs spread downwards, and the feet sink into
        // the rockers.
        static Clay Leg(int forward) => Rod(new(0.18f, -0.14f, forward * 0.3f), new(0.28f, -0.64f, forward * 0.44f), 0.16f, 0.13f, coat);
        // The balls go down the neck and ever further back, from z = 0.46 at the top to -0.09 at
        // the sixth. Aggregate has no starting value here, so there must be at least one ball.
        var mane = Enumerable.Range(0, 6).Select(i => Ball(0.13f, hair).Move(0, 0.82f - i * 0.13f, 0.46f - i * i * 0.012f - i * 0.05f))
            .Aggregate((a, b) => a.Blend(b, 0.04f));
        // The horse is built facing the viewer, with left and right made by MirrorX, and turned by
        // 50 degrees only at the end to show its side. Blend gives neck and head a smooth coat,
        // while Add keeps the edges of the tack sharp.
        return Ellipsoid(0.38f, 0.36f, 0.52f, coat).Blend(Rod(new(0, 0.1f, 0.32f), new(0, 0.56f, 0.48f), 0.27f, 0.22f, coat), 0.1f) // neck
            .Blend(Rod(new(0, 0.6f, 0.5f), new(0, 0.42f, 0.78f), 0.24f, 0.19f, coat), 0.05f) // head
            .Add(Rod(new(0.1f, 0.76f, 0.46f), new(0.14f, 0.92f, 0.46f), 0.08f, 0.04f, coat).MirrorX()) // ears
            .Add(mane)
            .Add(Eye().Turn(0, 80, 0).Move(0.22f, 0.6f, 0.64f).MirrorX())
            .Add(Rod(new(0, 0.46f, 0.56f), new(0.36f, 0.46f, 0.56f), 0.06f, 0.07f, Blue).MirrorX()) // handles
            .Add(Ring(0.36f, 0.09f, Blue).Turn(90, 0, 0).Move(0, 0.02f, -0.04f)) // girth
            .Add(Ellipsoid(0.3f, 0.12f, 0.28f, Blue).Move(0, 0.36f, -0.06f)) // saddle
            .Add(Rod(new(0, 0.12f, -0.46f), new(0, -0.24f, -0.72f), 0.11f, 0.15f, hair)) // tail
            .Add(Leg(forward: 1).Add(Leg(forward: -1)).Paint(hoof, p => p.Y < -0.52f).MirrorX())
            // Rockers
            .Add(Tube(Red, 0.1f, [.. Enumerable.Range(-5, 11).Select(i => new Vector3(0.32f, -0.82f + 0.012f * i * i, i * 0.16f))]).MirrorX())
            .Scale(0.92f).Turn(0, -50, 0);
    }

    /// <summary>
    /// Computed once, because the paint function needs it for every point and the search tries 12³
    /// = 1728 triples. The array is shared, so nothing may change its contents.
    /// </summary>
    static readonly Vector3[] SoccerCells = CreateSoccerCells();

    /// <summary>Returns the directions of the twelve pentagons, then of the twenty hexagons.</summary>
    static Vector3[] CreateSoccerCells()
    {
        const float golden = 1.618034f;
        // Corners that aren't neighbours are at least 3.2 apart, so 2.1 leaves room for rounding
        // and still accepts only real edges.
        const float maxEdge = 2.1f; // An edge of the icosahedron is 2 long.
        var corners = new List<Vector3>();
        // Four combinations of signs with three corners each give the twelve corners of an
        // icosahedron.
        foreach (int a in (int[])[-1, 1])
            foreach (int b in (int[])[-1, 1])
                corners.AddRange([new(0, a, b * golden), new(a, b * golden, 0), new(b * golden, 0, a)]);
        // Three corners that are all neighbours form one of the twenty faces, and their normalized
        // sum points to its middle.
        var middles = from a in corners from b in corners from c in corners
                      // Each triangle counts only once.
                      where Rank(a) < Rank(b) && Rank(b) < Rank(c)
                          && Vector3.Distance(a, b) < maxEdge && Vector3.Distance(b, c) < maxEdge && Vector3.Distance(c, a) < maxEdge
                      select Vector3.Normalize(a + b + c);
        // A pentagon is smaller than a hexagon. In SphereCells, a shorter direction makes a smaller cell.
        return [.. corners.Select(corner => Vector3.Normalize(corner) * 0.974f), .. middles];

        // The weights give all twelve corners different ranks. With equal ranks, the strict
        // comparisons would lose a triangle.
        static float Rank(Vector3 corner) => corner.X + corner.Y * 3 + corner.Z * 9;
    }

    static Clay SoccerBall() =>
        Ball(0.86f, White).Paint(static (p, white) =>
        {
            var (cell, border) = SphereCells(p, SoccerCells);
            // Relies on CreateSoccerCells putting the twelve pentagons first.
            bool isPentagon = cell < 12;
            if (isPentagon) return Colour(0x2B2B3C);
            // The border is a difference between two closeness values, not a length. Pentagons
            // have already returned, so the grey seam is drawn only on hexagons, including where
            // they meet a pentagon.
            return border < 0.02f ? Colour(0x8A92B0) : white;
        });

    /// <summary>
    /// The profile's points are pairs of radius and height. It starts and ends at radius 0, which
    /// closes the body at the top and at the tip.
    /// </summary>
    static Clay Top() =>
        Lathe(0.06f, Blue, new(0, 0.3f), new(0.42f, 0.26f), new(0.8f, 0.08f), new(0.8f, -0.08f), new(0.4f, -0.42f), new(0.1f, -0.8f), new(0, -0.84f))
            .Paint(static (p, blue) =>
            {
                // Keeps the blue of the lathe on the widest part and on the tip. The painting
                // comes before the tilt, so that heights and angles refer to the top's own axis.
                bool isRimOrTip = MathF.Abs(p.Y) < 0.1f && Radius(p) > 0.7f || p.Y < -0.66f;
                if (isRimOrTip) return blue;
                // Six stripes go around the axis. The radius shifts them, by 3.5 / 6 radians or
                // about 33 degrees at a radius of 0.7, which bends them into a spiral.
                bool isSpiral = MathF.Sin(Angle(p) * 6 + Radius(p) * 5) > 0;
                if (isSpiral) return Colour(0xFF3D8B);
                return Colour(p.Y > 0 ? Yellow : 0x8A3CF0);
            })
            .Add(Rod(new(0, 0.3f, 0), new(0, 0.7f, 0), 0.12f, 0.09f, Blue))
            .Add(Ellipsoid(0.18f, 0.14f, 0.18f, Red).Move(0, 0.78f, 0)) // knob
            .Turn(0, 0, -14);

    static Clay Xylophone()
    {
        uint[] colours = [Red, 0xFF8A1F, Yellow, Green, Blue, 0xA04CF5];
        var mallet = Rod(new(-0.5f, 0.24f, 0.3f), new(0.46f, 0.34f, -0.3f), 0.07f, 0.07f, Wood)
            .Add(Ball(0.17f, White).Move(-0.5f, 0.28f, 0.3f));
        // Each bar is shorter than the one before, with half lengths from 0.76 down to 0.46, and
        // the rails of the frame converge to match. The bars' centres run from -0.84 to 0.835, so
        // another colour would need a new spacing and offset.
        return Combine(colours.Select((rgb, i) => Box(0.18f, 0.13f, 0.76f - i * 0.06f, 0.05f, rgb).Move(i * 0.335f - 0.84f, 0, 0)))
            .Add(Rod(new(-0.84f, -0.24f, 0.46f), new(0.84f, -0.24f, 0.26f), 0.16f, 0.16f, Wood)) // frame below the bars
            .Add(Rod(new(-0.84f, -0.24f, -0.46f), new(0.84f, -0.24f, -0.26f), 0.16f, 0.16f, Wood))
            .Add(mallet).Add(mallet.Turn(0, 80, 0))
            .Move(0.06f, 0.03f, 0).Scale(0.85f).Turn(55, 0, 0);
    }

    static Clay Yoyo()
    {
        // One half, built lying flat. Its inner side is at y = 0.07, which leaves a gap of 0.14
        // once the other half is added.
        var half = Cylinder(0.72f, 0.2f, 0.16f, 0x18C8A8).Move(0, 0.27f, 0)
            .Add(Cylinder(0.5f, 0.1f, 0.05f, Yellow).Move(0, 0.42f, 0))
            .Add(Ellipsoid(0.24f, 0.1f, 0.24f, Red).Move(0, 0.52f, 0));
        // The white cylinder fills the gap like wound string and reaches into both halves. The
        // string is added after the turn, so its points are as the viewer sees them: it starts at
        // the edge of the winding and ends on the ring.
        return half.Add(half.Turn(180, 0, 0)).Add(Cylinder(0.5f, 0.14f, 0, White)).Turn(90, 0, 0).Move(0, -0.26f, 0)
            .Add(Tube(White, 0.05f, new(0.48f, -0.2f, 0), new(0.44f, 0.4f, 0), new(0.3f, 0.62f, 0))) // string with a loop for the finger
            .Add(Ring(0.16f, 0.055f, White).Turn(90, 0, 0).Move(0.22f, 0.76f, 0))
            .Move(-0.04f, 0.03f, 0).Scale(0.98f);
    }
}
