/*
 * Builds the models of plants, animals and other outdoor things, and hands them out by name
 * through Recipes. Simple ones chain ready-made pieces, while others, such as the leaf, the
 * crystal and the shell, give their own formula: a point goes in, and a distance comes out that is
 * negative inside the clay. Paint conditions see the coordinates valid at their place in the
 * chain, so moving a Paint past a Move or a Turn shifts its pattern. The methods are independent
 * of each other and keep no state.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Things found outdoors.</summary>
static class Nature
{
    /// <summary>
    /// The key need not match the method's name: "leaf" leads to BigLeaf and "tree" to Fir. Callers
    /// depend on the keys, so rename those with care.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["acorn"] = Acorn,
        ["cactus"] = Cactus,
        ["clover"] = Clover,
        ["crystal"] = Crystal,
        ["leaf"] = BigLeaf,
        ["moon"] = Moon,
        ["pumpkin"] = Pumpkin,
        ["shell"] = Shell,
        ["snowman"] = Snowman,
        ["starfish"] = Starfish,
        ["sunflower"] = Sunflower,
        ["tree"] = Fir,
        ["tulip"] = Tulip,
    };

    /// <summary>
    /// The box cuts the cap off below y 0.1, and the filter on the directions keeps the scales on
    /// its upper side. At radius 0.76 the cap overhangs the nut, which has 0.64.
    /// </summary>
    static Clay Acorn() =>
        Ellipsoid(0.64f, 0.68f, 0.64f, 0xE0782C).Move(0, -0.2f, 0)
            .Blend(Rod(new(0, -0.8f, 0), new(0, -0.94f, 0), 0.1f, 0.05f, 0xE0782C), 0.15f)
            // Cap with light scales
            .Add(Ellipsoid(0.76f, 0.5f, 0.76f, 0x7A4830).Move(0, 0.2f, 0).Cut(Box(1, 0.5f, 1, 0, 0x7A4830).Move(0, -0.4f, 0), 0.1f)
                .Dots(0xB58058, 0.1f, [.. SphereDirections(40).Where(d => d.Y > 0.1f)]))
            .Add(Rod(new(0, 0.6f, 0), new(0.1f, 0.88f, 0), 0.09f, 0.11f, 0x5E3822))
            .Face(0, -0.28f, 1.1f);

    static Clay Cactus()
    {
        const uint green = 0x36B062;
        // Taking the absolute sine of four times the angle gives eight narrow ribs. They are
        // painted before the arms are blended in, so the arms stay plain. The blossom is assembled
        // around the origin, since RepeatAround turns about the vertical axis there, and is then
        // lifted onto the top.
        return Rod(new(0, -0.3f, 0), new(0, 0.5f, 0), 0.33f, 0.31f, green)
            .Paint(0x7BDB8E, p => MathF.Abs(MathF.Sin(Angle(p) * 4)) > 0.95f) // light ribs
            .Blend(Tube(green, 0.15f, new(0.2f, -0.06f, 0), new(0.56f, 0, 0), new(0.6f, 0.36f, 0)), 0.06f) // arms
            .Blend(Tube(green, 0.14f, new(-0.2f, 0.14f, 0), new(-0.54f, 0.2f, 0), new(-0.56f, 0.48f, 0)), 0.06f)
            .Face(0, 0.3f, 0.9f)
            .Add(Cone(0.38f, 0.5f, 0.26f, 0.05f, 0xD9673A).Move(0, -0.7f, 0)) // flowerpot
            .Add(Cylinder(0.57f, 0.12f, 0.06f, 0xF08450).Move(0, -0.42f, 0))
            // Blossom on top
            .Add(Ellipsoid(0.16f, 0.08f, 0.1f, 0xFF6FB0).Move(0.13f, 0, 0).RepeatAround(5).Add(Ball(0.09f, 0xFFE04A)).Move(0, 0.84f, 0))
            .Move(0, 0.03f, 0);
    }

    static Clay Clover()
    {
        const uint green = 0x2FB14C;
        var half = Rod(new(0.02f, 0, 0.14f), new(0.18f, 0, 0.64f), 0.1f, 0.26f, green);
        // The half turn about z mirrors the slanted lobe, and the two together form a heart that
        // points outwards along z. The band follows z = 0.58 - 0.7 * |x|.
        var heartShapedLeaf = half.Blend(half.Turn(0, 0, 180), 0.05f).Stretch(1, 0.9f, 1)
            .Paint(0xA6EE84, p => MathF.Abs(p.Z - 0.58f + MathF.Abs(p.X) * 0.7f) < 0.055f); // light band in the shape of a V
        // The clover is modelled lying flat. The turn by 45 degrees sets the leaves on the
        // diagonals, so the stalk along z passes between two of them, and the last turn stands it
        // all up with the stalk pointing down.
        return heartShapedLeaf.RepeatAround(4).Turn(0, 45, 0)
            .Add(Tube(0x239040, 0.1f, new(0, 0, 0), new(0.02f, -0.02f, 0.5f), new(0.12f, 0, 0.88f))) // stalk
            .Turn(90, 0, 0);
    }

    static Clay Crystal()
    {
        static Clay Shard(float radius, float height) => Solid(0x9A5BFF, p =>
        {
            // A column with six sides and a six-sided point.
            float side = MathF.Max(MathF.Abs(p.X), MathF.Max(MathF.Abs(p.X * 0.5f + p.Z * 0.866f), MathF.Abs(p.X * 0.5f - p.Z * 0.866f)));
            // The shard's base is at y 0. The weights 0.8 and 0.6 have squares that add up to 1,
            // so the slanted faces keep a true distance. They meet at y = height, and for radius
            // 0.3 and height 1.7 the point begins at 1.7 - 0.3 * 0.8 / 0.6 = 1.3. The final 0.02
            // pushes the surface slightly past both ends, which is why the colour blend clamps its
            // fraction.
            return MathF.Max(MathF.Max(side - radius, -p.Y), side * 0.8f + (p.Y - height) * 0.6f) - 0.02f;
        }).Paint((p, _) => Vector3.Lerp(Colour(0x7A3DF0), Colour(0xFFA8F4), Math.Clamp(p.Y / height, 0, 1)));

        // Each shard is tilted around its base at the origin before it moves, so the bases stay
        // together inside the rock.
        return Shard(0.3f, 1.7f).Move(0, -0.75f, 0)
            .Add(Shard(0.22f, 1.2f).Turn(0, 0, -32).Move(0.1f, -0.7f, 0.08f))
            .Add(Shard(0.22f, 1.1f).Turn(0, 20, 34).Move(-0.1f, -0.7f, 0.1f))
            .Add(Shard(0.2f, 0.95f).Turn(40, 0, 0).Move(0.05f, -0.7f, 0.1f))
            .Add(Shard(0.2f, 1f).Turn(-36, 10, 0).Move(0, -0.7f, -0.1f))
            .Add(Ellipsoid(0.62f, 0.24f, 0.6f, 0x6E6A8C).Move(0, -0.72f, 0)); // rock from which the shards grow
    }

    static Clay BigLeaf() =>
        Solid(0x86D53C, p =>
        {
            // A spindle with pointed ends, whose outline consists of two arcs with this radius
            const float halfLength = 0.92f;
            const float halfWidth = 0.72f;
            // Follows from Pythagoras for an arc through the tip and the widest point: (0.8464 +
            // 0.5184) / 1.44 is about 0.948. The centre then lies 0.228 beyond the axis.
            const float radius = (halfLength * halfLength + halfWidth * halfWidth) / (2 * halfWidth);
            float y = p.Y - 0.08f;
            float z = (p.Z - 0.3f * y * y + 0.1f) * 1.7f; // bent along its length, and pressed flat
            var fromArcCentre = new Vector2(new Vector2(p.X, z).Length() + radius - halfWidth, y);
            // Pressing z by 1.7 makes the value grow faster than the real distance, and the factor
            // 0.5 makes up for it. Subtracting 0.03 afterwards rounds the edges and widens the
            // outline by 0.06.
            return (fromArcCentre.Length() - radius) * 0.5f - 0.03f;
        })
        .Paint((p, old) =>
        {
            float side = MathF.Abs(p.X);
            // The first condition ends the veins before the edge, at 0.48 from the middle for y 0.
            // The second repeats them every 0.52 in height and lets them climb outwards.
            bool isSideVein = side < 0.6f * (0.8f - p.Y * p.Y) && MathF.Sin((p.Y - side * 0.9f) * 12) > 0.86f;
            if (side < 0.05f || isSideVein) return Colour(0xD8F59A);
            return p.X > 0 ? Colour(0x5DB82E) : old;
        })
        .Add(Tube(0x5DB82E, 0.09f, new(0, -0.66f, 0.06f), new(0.02f, -0.82f, 0.12f), new(0.1f, -0.92f, 0.14f)))
        .Move(0, -0.03f, -0.06f).Scale(0.96f);

    /// <summary>
    /// The ball that hollows the crescent is stretched threefold along z, so it cuts right through
    /// the flattened moon. The face sits at x -0.46, the middle of what is left.
    /// </summary>
    static Clay Moon() =>
        Ball(0.94f, 0xFFE070).Stretch(1, 1, 0.46f)
            .Cut(Ball(0.62f, 0xFFE070).Stretch(1, 1, 3).Move(0.6f, 0.06f, 0), 0.12f)
            .Cut(Box(0.6f, 0.6f, 1, 0, 0xFFE070).Move(0.72f, 0.9f, 0)) // makes room for the nightcap
            .Face(-0.46f, -0.12f, 0.9f)
            .Add(Rod(new(0.1f, 0.74f, 0), new(0.64f, 0.7f, 0), 0.4f, 0.12f, 0x4A7DFF)) // nightcap with a white brim and a bobble
            .Add(Ring(0.39f, 0.11f, 0xFFFFFF).Turn(0, 0, 94).Move(0.05f, 0.74f, 0))
            .Add(Ball(0.16f, 0xFFFFFF).Move(0.82f, 0.6f, 0))
            .Move(0, -0.15f, 0).Scale(0.91f);

    static Clay Pumpkin()
    {
        // A triangle with its tip at (0.26, 0.26) and its base from x 0.1 to 0.42. The caller
        // passes |x|, which yields both eyes.
        static bool IsEye(float x, float y) => y > -0.02f && y < 0.26f - MathF.Abs(x - 0.26f) * 1.8f;
        // The area between two parabolas, from y -0.5 to -0.2 in the middle. They meet at x 0.46,
        // which gives the smile its corners.
        static bool IsMouth(float x, float y) => y < x * x * 0.6f - 0.2f && y > x * x * 2 - 0.5f;
        return Ellipsoid(0.42f, 0.66f, 0.38f, 0xFF8A1E).Move(0.48f, 0, 0).RepeatAround(8).Move(0, -0.14f, 0)
            .Paint(0x5A2408, p => p.Z > 0.3f && (IsEye(MathF.Abs(p.X), p.Y) || IsMouth(p.X, p.Y)))
            .Add(Tube(0x4F9E3A, 0.13f, new(0, 0.4f, 0), new(0, 0.66f, 0), new(0.16f, 0.8f, 0)))
            .Add(Leaf(0.6f, 0.46f).Turn(0, -150, 0).Move(0, 0.52f, 0))
            .Scale(0.96f);
    }

    static Clay Shell()
    {
        static float HingeDistance(Vector3 p) => new Vector2(p.X, p.Y).Length();
        // One half of the shell, with its hinge in the origin and its ribs facing the viewer
        var half = new Clay(p =>
        {
            // The ribs fan out from a point 0.1 below the hinge. The clamp fades them in between
            // 0.25 and 0.75 from the hinge, because they would crowd together near it.
            float rib = 0.06f * MathF.Cos(MathF.Atan2(p.X, p.Y + 0.1f) * 13) * Math.Clamp(HingeDistance(p) * 2 - 0.5f, 0, 1);
            // Dividing by the radii makes the value rise up to twice as fast as the distance, as 1
            // / 0.5 = 2, so 0.45 scales it down to a cautious 0.9.
            float ellipsoid = (new Vector3(p.X / 0.88f, (p.Y - 0.82f) / 0.84f, p.Z / 0.5f).Length() - 1 - rib) * 0.45f;
            uint stripe = MathF.Sin(HingeDistance(p) * 11) > 0.1f ? 0xFF8C94u : 0xFFD2B4u;
            bool isInside = p.Z < 0.02f;
            return new(MathF.Max(ellipsoid, -p.Z), Colour(isInside ? 0xFFF1E0 : stripe));
        });
        // Both halves lean 12 degrees away from the middle, around the hinge at the origin. At y
        // 1.2 this leaves about 0.25 on either side, so the pearl of radius 0.26 touches both.
        return half.Turn(12, 0, 0)
            .Add(half.Turn(12, 0, 0).Turn(0, 180, 0))
            .Add(Ellipsoid(0.34f, 0.12f, 0.16f, 0xFF8C94).Move(0, 0.04f, 0)) // hinge
            .Add(Ball(0.26f, 0xFFFFFF).Move(0, 1.2f, 0)) // pearl
            .Move(0, -0.84f, 0);
    }

    /// <summary>
    /// The buttons' depths follow the body's curve: at y -0.2 its surface is at z 0.57, and at
    /// -0.44 it is at 0.6. The hat is tilted as one group before it moves onto the head.
    /// </summary>
    static Clay Snowman() =>
        Ball(0.6f, 0xFDFEFF).Move(0, -0.38f, 0).Add(Ball(0.42f, 0xFDFEFF).Move(0, 0.28f, 0))
            .Add(Ball(0.07f, Ink).Move(0, -0.2f, 0.57f)).Add(Ball(0.07f, Ink).Move(0, -0.44f, 0.6f)) // buttons
            .Face(0, 0.28f, 0.85f)
            .Add(Rod(new(0, 0.27f, 0.38f), new(0, 0.25f, 0.7f), 0.08f, 0.03f, 0xFF8A1F)) // carrot
            .Add(Ring(0.36f, 0.12f, 0xF2413A)) // scarf, whose end hangs down
            .Add(Rod(new(0.2f, -0.02f, 0.36f), new(0.28f, -0.34f, 0.5f), 0.1f, 0.12f, 0xF2413A))
            .Add(Cylinder(0.42f, 0.06f, 0.05f, 0x3A4FB0) // top hat
                .Add(Cylinder(0.28f, 0.2f, 0.06f, 0x3A4FB0).Move(0, 0.2f, 0))
                .Add(Cylinder(0.3f, 0.06f, 0.03f, 0xFFD23A).Move(0, 0.1f, 0))
                .Turn(0, 0, -10).Move(0.06f, 0.6f, 0))
            .Add(Rod(new(0.5f, -0.26f, 0), new(0.84f, 0.04f, 0), 0.08f, 0.07f, 0x8A5230).MirrorX()) // arms
            .Scale(0.96f);

    static Clay Starfish()
    {
        var arms = Enumerable.Range(0, 5).Select(i => Rod(new(0, 0, 0), new(0, 0.76f, 0), 0.44f, 0.2f, 0xFF6C3E).Turn(0, 0, i * 72));
        // Dots i and i + 5 have the same angle up to a full turn, so they share an arm. The step
        // of a fifth of a turn has to match the arms' 72 degrees.
        var dots = Enumerable.Range(0, 10) // one on the front and one on the back of each arm
            .Select(i => Vector3.Transform(new(0, 0.66f, i < 5 ? 0.2f : -0.2f), Quaternion.CreateFromAxisAngle(Vector3.UnitZ, i * MathF.Tau / 5)));
        return arms.Aggregate((a, b) => a.Blend(b, 0.14f)).Dots(0xFFE0A8, 0.12f, [.. dots]).Face(0, 0.02f, 1.1f);
    }

    static Clay Sunflower()
    {
        Clay Petals(uint rgb) => Rod(new(0.4f, 0, 0), new(0.82f, 0, 0), 0.22f, 0.07f, rgb).RepeatAround(9);
        // Nine petals are 40 degrees apart, so turning the second layer by 20 fills the gaps. What
        // lies lower here ends up behind after the turn to the front.
        return Petals(0xFFCB24)
            .Add(Petals(0xF7A416).Turn(0, 20, 0).Move(0, -0.14f, 0))
            .Add(Ellipsoid(0.42f, 0.26f, 0.42f, 0x55B03A).Move(0, -0.18f, 0)) // green base of the flower
            .Turn(90, 0, 0).Add(Ellipsoid(0.45f, 0.45f, 0.36f, 0x8A5230)).Face(0, 0, 1).Move(0, 0.12f, 0.1f)
            .Add(Tube(0x55B03A, 0.14f, new(0, 0.1f, -0.2f), new(0, -0.5f, -0.22f), new(0, -0.84f, 0)))
            .Add(Leaf(0.66f, 0.5f).Turn(0, 0, 20).Move(0, -0.84f, 0))
            .Add(Leaf(0.66f, 0.5f).Turn(0, 180, 0).Turn(0, 0, -20).Move(0, -0.84f, 0));
    }

    static Clay Fir()
    {
        static Clay Tier(float radius, float halfHeight, uint rgb)
        {
            // Built once per tier and captured by the formula below, which deepens the folds with
            // the radius so that they vanish at the axis.
            var cone = Cone(radius, 0.06f, halfHeight, 0.09f, rgb);
            // Seven folds run down its side.
            return Solid(rgb, p => cone.Distance(p) - 0.05f * Radius(p) * MathF.Cos(Angle(p) * 7), distanceScale: 0.85f);
        }
        // The middle tier is turned by 25 degrees, about half the 51 between folds, so its folds
        // fall between those of its neighbours. The snow line uses the same seven waves as the
        // folds, and 0.56 is the top tier's centre after its Move.
        return Tier(0.78f, 0.34f, 0x1F9E66).Move(0, -0.3f, 0)
            .Add(Tier(0.64f, 0.32f, 0x27B174).Turn(0, 25, 0).Move(0, 0.12f, 0))
            .Add(Tier(0.48f, 0.32f, 0x33C483).Move(0, 0.56f, 0).Paint(0xFFFFFF, p => p.Y > 0.56f + 0.07f * MathF.Cos(Angle(p) * 7)))
            .Add(Cylinder(0.22f, 0.22f, 0.05f, 0x8A5230).Move(0, -0.76f, 0));
    }

    static Clay Tulip()
    {
        Clay Petals(uint rgb) => Rod(new(0, 0, 0.22f), new(0, 0.56f, 0.4f), 0.37f, 0.09f, rgb).RepeatAround(3);
        // The darker petals are turned by 60 degrees, half the spacing of three petals, and so
        // close the gaps between the light ones.
        return Petals(0xFF5CAB).Add(Petals(0xE8368C).Turn(0, 60, 0)).Move(0, 0.26f, 0)
            .Add(Rod(new(0, 0, 0), new(0, -0.84f, 0), 0.12f, 0.12f, 0x4FB043))
            .Add(Leaf(1.1f, 0.5f).Turn(0, 0, 50).Move(0, -0.86f, 0))
            .Add(Leaf(0.95f, 0.48f).Turn(0, 180, 0).Turn(0, 0, -44).Move(0, -0.86f, 0));
    }
}
