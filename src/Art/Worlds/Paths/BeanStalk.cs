using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// A bean stalk that has grown out of the garden into the clouds. Each piece of its vines is a smaller copy of the piece below. So one
/// shape makes the whole stalk, and turning it looks like climbing.
/// </summary>
public static class BeanStalk
{
    const uint Light = 0x8EDB46, Green = 0x46B03C, Dark = 0x2C8A3E;

    /// <summary>The height of the first piece, and where the stalk begins.</summary>
    const float PieceHeight = 1.42f, FootY = -2.3f;

    /// <summary>The height of the garden's ground when it is seen from high above.</summary>
    const float GardenY = -5.4f;

    /// <summary>The tints of near leaves, which are in the dark, and of clouds, through which light comes.</summary>
    static readonly Colour leafShade = new(0.42f, 0.62f, 0.5f), cloudTint = new(1.08f, 1.1f, 1.12f);

    static readonly Vector3 mist = new(0.88f, 0.98f, 0.86f);

    static readonly SceneryPiece
        vine = new(Vine, Radius: 1.06f, CentreHeight: PieceHeight / 2),
        beanLeaf = new(BeanLeaf, 1.16f),
        pod = new(Pod, 0.5f, -0.36f),
        tendril = new(Tendril, 0.5f),
        beanFlower = new(BeanFlower, 0.3f),
        bed = GardenFurniture.All["vegetables"], pond = GardenFurniture.All["pond"],
        sunflower = GardenFurniture.All["patchsunflower"], picket = GardenFurniture.All["picket"],
        soil = new(() => Ellipsoid(1, 0.26f, 0.72f, 0x6A432E)
                .Paint(0x75492F, static p => MathF.Sin(p.X * 17 + p.Z * 5) * MathF.Sin(p.Z * 15 - p.X * 4) > 0.4f),
            1.04f),
        daisy = SharedFurniture.All["daisy"], poppy = SharedFurniture.All["poppy"], tuft = SharedFurniture.All["tuft"],
        farHouse = new(() => ClayIcons.All["house"].Scale(0.5f).Move(0, 0.42f, 0), 0.52f, 0.42f),
        farTree = Trail.Tree,
        cloud = SceneryPiece.FromCatalogue("cloud", footDepth: 0);

    /// <summary>Returns the middle of the leaf that is this many steps ahead. Leaves grow on the left and on the right in turn.</summary>
    static Vector3 LeafAt(float ahead)
    {
        float size = Trail.SizeAt(ahead);
        return new(MathF.Cos(ahead * MathF.PI) * -1.12f * MathF.Pow(size, 0.75f), FootY + Trail.DistanceTo(ahead, PieceHeight), 0.5f * size);
    }

    /// <summary>High above the garden, seen from the leaf on which the seed stands.</summary>
    static readonly ClayVista highView = ViewFromHighUp(static () =>
    [
        .. Stalk(from: -2), .. Clouds(),
        beanLeaf.At(new(-2.5f, -4.5f, 4), 1.7f, new(24, 40, -12)) with { Tint = leafShade },
        beanLeaf.At(new(2.75f, -3.7f, 4), 1.3f, new(10, -60, 20)) with { Tint = leafShade },
    ]);

    /// <summary>The end of the stalk, in the clouds.</summary>
    static readonly ClayVista topView = ViewFromHighUp(static () => [.. Stalk(from: -2, until: 1), .. Clouds()]);

    /// <summary>The foot of the stalk in the garden, where the seed begins, also after a fall.</summary>
    static readonly ClayVista footView = new(elevation: 24, RectNode.UnitsPerWorld)
    {
        Objects = static () => [.. FootGarden(), .. Stalk(from: 0), .. Clouds()],
        Ground = Lawn(FootY - 0.1f, endZ: -2.8f), Sky = Morning, Light = MistInDistance,
    };

    /// <summary>Leaves wind around the stalk, up to the chest in the clouds.</summary>
    public static readonly TrailPlan Plan = new(
        Things.SpriteOfVista("bean stalk's foot", footView), Things.SpriteOfVista("bean stalk", highView),
        Things.SpriteOfVista("bean leaf",
            new(elevation: 24, RectNode.UnitsPerWorld) { Objects = static () => [beanLeaf.At(default, 1, new(0, -62, 0))] }, new(620, 420)),
        static ahead => ToScreen(LeafAt(ahead)), StartPosition: ToScreen(new(-1.16f, -2.1f, 1.2f)), GoalPosition: ToScreen(new(0, 3.1f, 1)))
    {
        WindsAround = true, End = Things.SpriteOfVista("bean stalk's top", topView), EndGoalPosition = ToScreen(new(0.1f, FootY + PieceHeight + 0.5f, 0.4f)),
    };

    /// <summary>
    /// A view from high above the garden, with these things in it. Wide windows show much more of the garden, so they get the
    /// <see cref="WideGarden"/>.
    /// </summary>
    static ClayVista ViewFromHighUp(Func<IEnumerable<VistaObject>> things)
    {
        return ViewOf(FarGarden, ViewOf(WideGarden));

        ClayVista ViewOf(Func<IEnumerable<VistaObject>> garden, ClayVista? wideVersion = null) => new(elevation: 24, RectNode.UnitsPerWorld)
        {
            Objects = () => [.. garden(), .. things()], Ground = Lawn(GardenY, endZ: -7.2f), Sky = Morning, Light = MistFarBelow, WideVersion = wideVersion,
        };
    }

    /// <summary>Returns where a point appears on the screen, in UI units from the middle.</summary>
    static Vector2 ToScreen(Vector3 position) => highView.ToPicture(position);

    /// <summary>The seed as a model. The sprite below shows it as it stands on its leaf.</summary>
    internal static Clay Seedling() => SeedlingBody().Add(SeedlingLeaves().Move(0, 1.14f, 0)).Move(0, -0.9f, 0);

    public static readonly Sprite SeedlingSprite = Things.SpriteOf("seedling", 540, Things.AnglesFrom(side: 26, above: 16));

    static Func<Vector2, Colour> Morning => PaintedSkies.WithSun(0x86D8C4, 0xFDF8C4, 0xFFFBD0, sunY: 560);

    /// <summary>Grass at this height, which ends in the distance.</summary>
    static Clay Lawn(float height, float endZ) => Solid(0x8CCB62, p => MathF.Max(p.Y - height, endZ - p.Z))
        .Paint(0x9AD66C, static p => MathF.Sin(p.X * 2.3f + MathF.Sin(p.Z * 3)) * MathF.Sin(p.Z * 2.6f) > 0.1f);

    /// <summary>Blends everything far below into the morning mist, distant things most.</summary>
    static Vector3 MistFarBelow(VistaPoint p)
    {
        bool isBelow = p.Position.Y < -3.6f && p.Position.Z < 1.5f;
        return Vector3.Lerp(p.Daylight, mist, isBelow ? Math.Clamp(0.42f - 0.06f * p.Position.Z, 0.3f, 0.8f) : 0);
    }

    /// <summary>Blends distant things into the mist, except those high up, such as clouds.</summary>
    static Vector3 MistInDistance(VistaPoint p) => Vector3.Lerp(p.Daylight, mist, p.Position.Y < 2 ? Math.Clamp(-0.2f * p.Position.Z, 0, 0.55f) : 0);

    /// <summary>The vines between two steps, with pods, tendrils and flowers. Steps are counted from the one on which the seed stands.</summary>
    static IEnumerable<VistaObject> Stalk(int from, int until = 9)
    {
        for (int i = from; i < until; i++)
        {
            float size = Trail.SizeAt(i);
            float y = FootY + Trail.DistanceTo(i, PieceHeight);
            var leaf = LeafAt(i);
            float side = MathF.Sign(leaf.X);
            yield return vine.At(new(0, y, 0), size);
            if (i % 2 == 0) yield return pod.At(new(side * -0.34f * size, y + 0.7f * size, 0.3f * size), size, new(0, 0, side * 14));
            yield return tendril.At(new(side * -0.42f * size, y + 0.2f * size, 0.2f * size), size, new(0, side > 0 ? 180 : 0, 0));
            if (i % 2 != 0) yield return beanFlower.At(new(side * -0.3f * size, y + 1.1f * size, 0.36f * size), size * 1.3f, new(20, side * -20, 0));
        }
    }

    /// <summary>Clouds around the stalk.</summary>
    static IEnumerable<VistaObject> Clouds()
    {
        yield return cloud.At(new(-1.5f, 2.7f, 0.6f), 0.56f, new(0, 180, 0)) with { CastsNoShadow = true, Tint = cloudTint };
        yield return cloud.At(new(1.5f, 2.72f, 0.7f), 0.52f) with { CastsNoShadow = true, Tint = cloudTint };
        (float X, float Y, float Size)[] farther =
        [
            (-2.3f, 1, 0.9f), (2.5f, 0.1f, 0.7f), (2.2f, 3.6f, 0.8f), (-2.6f, 3.9f, 0.7f),
            (-4.2f, 2.4f, 1.1f), (4.3f, 1.7f, 1.2f), (-4.4f, -0.6f, 0.8f),
        ];
        foreach (var (x, y, size) in farther)
            yield return cloud.At(new(x, y, -4), size, new(0, x > 0 ? 180 : 0, 0)) with { CastsNoShadow = true, Tint = cloudTint };
    }

    /// <summary>The garden at the foot of the stalk, with soft earth between the beds.</summary>
    static IEnumerable<VistaObject> FootGarden()
    {
        const float ground = FootY - 0.1f;
        yield return soil.At(new(-0.5f, ground - 0.06f, 0.7f), 1.5f);
        (SceneryPiece Thing, float X, float Z, float Size, float Turn)[] plants =
        [
            (bed, -1.9f, 3.1f, 1.25f, 8), (bed, 1.75f, 2.9f, 1.25f, -8), (bed, 1.9f, 0.8f, 0.95f, -6),
            (sunflower, -2.2f, 0.6f, 1.3f, 10), (sunflower, 2.3f, 2, 1.4f, -10), (sunflower, -1.9f, 0.1f, 1.1f, 20),
        ];
        foreach (var (thing, x, z, size, turn) in plants) yield return thing.At(new(x, ground, z), size, new(0, turn, 0));
        // Flowers around the stalk, and a row of them in front
        SceneryPiece[] flowers = [tuft, daisy, poppy];
        for (int i = 0; i < 26; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f); // the golden angle spreads them evenly
            var position = i < 16 ? new Vector3(-0.5f + 1.65f * cos, ground, 0.7f + 1.2f * sin) : new((i - 20.5f) * 0.52f, ground, 5.2f + i % 2 * 0.5f);
            yield return flowers[i % 3].At(position, 1.5f, new(0, i * 50, 0));
        }
        for (int i = -26; i <= 26; i++) yield return picket.At(new(i * 0.49f, ground, -2.4f), 0.95f);
        // The sizes of trees vary. Adding 120 keeps the remainder from being negative.
        for (int i = -15; i <= 15; i++) yield return farTree.At(new(i * 0.86f + i % 3 * 0.2f, ground, -3.2f - i % 2 * 0.3f), 1.15f + (i * 5 + 120) % 4 * 0.2f);
    }

    /// <summary>Rows of beds, a fence and the house. They are tiny, because the stalk is high.</summary>
    static IEnumerable<VistaObject> FarGarden()
    {
        for (int row = 0; row < 9; row++)
            for (int column = -16; column <= 16; column++)
            {
                // Leaves room for the house.
                if (row is 6 or 7 && column is 2 or 3 or 4) continue;
                // Adding 140 keeps the remainder from being negative.
                var thing = ((row * 3 + column * 5 + 140) % 9) switch { 0 => pond, 3 => sunflower, 5 or 7 => farTree, _ => bed };
                float size = thing == farTree ? 0.42f : 0.4f;
                yield return thing.At(new(column * 0.66f + row % 2 * 0.3f, GardenY, 1 - row * 0.72f), size, new(0, row % 2 * 8 - 4, 0));
            }
        yield return farHouse.At(new(2, GardenY, -3.9f), 0.95f, new(0, -24, 0));
        for (int i = -44; i <= 44; i++) yield return picket.At(new(i * 0.24f, GardenY, -5.5f), 0.46f);
        for (int i = -24; i <= 24; i++) yield return farTree.At(new(i * 0.44f + i % 3 * 0.1f, GardenY, -6 - i % 2 * 0.3f), 0.7f + (i * 5 + 120) % 4 * 0.12f);
    }

    /// <summary>
    /// The same garden for wide windows. The nearer its beds are, the larger and fewer they are. There is a path between them, and small
    /// trees stand in the distance.
    /// </summary>
    static IEnumerable<VistaObject> WideGarden()
    {
        // Each letter stands for a thing: b for a bed, p for a pond, s for a sunflower, t for a tree. A blank is a gap.
        (float Z, float Size, string Kinds)[] rows =
            [(-4.7f, 0.5f, "bpbbbtbbsb b"), (-3.7f, 0.72f, "pbbsbb tb"), (-2.3f, 1, "stbb pb"), (-0.5f, 1.4f, "bsbbp ")];
        foreach (var (z, size, kinds) in rows)
        {
            float spacing = size * 1.62f;
            int halfCount = (int)(13 / spacing);
            for (int i = -halfCount; i <= halfCount; i++)
            {
                float x = (i + 0.5f) * spacing;
                var thing = kinds[(i + halfCount) % kinds.Length] switch { 'b' => bed, 'p' => pond, 's' => sunflower, 't' => farTree, _ => null };
                // Leaves room for the house.
                if (thing is null || z < -2.5f && MathF.Abs(x - 3.4f) < 0.9f + size * 0.7f) continue;
                yield return thing.At(new(x, GardenY, z), thing == farTree ? size * 1.3f : size, new(0, i % 2 * 6, 0));
            }
        }
        yield return farHouse.At(new(3.4f, GardenY, -3.8f), 1.5f, new(0, -24, 0));
        for (int i = -54; i <= 54; i++) yield return picket.At(new(i * 0.24f, GardenY, -5.5f), 0.46f);
        for (int i = -36; i <= 36; i++) yield return farTree.At(new(i * 0.36f + i % 3 * 0.08f, GardenY, -5.9f - i % 2 * 0.3f), 0.5f + (i * 5 + 180) % 4 * 0.08f);
    }

    /// <summary>Two vines, wound around each other once.</summary>
    static Clay Vine()
    {
        const float offset = 0.2f, radius = 0.235f;
        // A vine winds around once in each piece. Its angle follows the logarithm of its size, so that the next, smaller piece fits on top.
        float logSizeRatio = MathF.Log(Trail.SizeRatio);
        Clay SingleVine(float startAngle, uint rgb) => Solid(rgb, p =>
        {
            float size = MathF.Max(1 - p.Y * (1 - Trail.SizeRatio) / PieceHeight, 0.3f);
            var (sin, cos) = MathF.SinCos(MathF.Tau * MathF.Log(size) / logSizeRatio + startAngle);
            float distance = new Vector2(p.X - offset * size * cos, p.Z - offset * size * sin).Length() - radius * size;
            // The distance isn't exact, because the vine is slanted. Scaled, it is never too large.
            return MathF.Max(distance * 0.78f, MathF.Max(-p.Y, p.Y - PieceHeight) - 0.02f);
        });
        return SingleVine(0, Green).Add(SingleVine(MathF.PI, Light));
    }

    /// <summary>A thick, slightly hollow leaf in the shape of a heart, with its tip towards z. The seed stands on it.</summary>
    static Clay BeanLeaf()
    {
        static float OutlineDistance(Vector2 p)
        {
            p.X = MathF.Abs(p.X);
            var lobe = new Vector2((p.X - 0.34f) / 1.02f, (p.Y + 0.3f) / 1.1f);
            float lobes = lobe.Length() - 0.52f;
            // Two arcs lead from the lobes to the tip.
            float tip = new Vector2(p.X + 0.62f, p.Y + 0.12f).Length() - 1.42f;
            return MathF.Min(lobes, MathF.Max(tip, MathF.Max(-p.Y - 0.3f, p.X - 0.9f)));
        }
        // The height of the curved leaf above or below this point
        static float LeafHeight(Vector3 p) => 0.16f * (p.X * p.X + p.Z * p.Z) - 0.1f * MathF.Max(p.Z, 0) * p.Z;

        return Solid(Light, p =>
            {
                const float halfThickness = 0.06f, round = 0.05f;
                var d = new Vector2(OutlineDistance(new(p.X, p.Z)) + 0.06f, MathF.Abs(p.Y - LeafHeight(p)) - halfThickness + round);
                return BoxDistance(d) - round;
            }, distanceScale: 0.75f)
            .Paint((p, old) =>
            {
                bool isUnderside = p.Y < LeafHeight(p);
                if (isUnderside) return Colour(Dark);
                float x = MathF.Abs(p.X);
                float rib = GridDistance(p.Z + 0.1f - x * 0.7f, 0.36f); // the distance to the nearest of the slanting side veins
                if (x < 0.028f || rib < 0.018f && x < 0.7f) return Colour(0xC4F07E);
                return OutlineDistance(new(p.X, p.Z)) > -0.1f ? Colour(0x6CC83C) : old;
            });
    }

    static Clay Pod() =>
        Tube(Dark, 0.04f, new(0, 0, 0), new(0.02f, -0.14f, 0.03f))
            .Add(Rod(new(0.02f, -0.16f, 0.03f), new(0.06f, -0.74f, 0.05f), 0.1f, 0.06f, 0x9BE04E))
            .Blend(Ball(0.125f, 0x9BE04E).Move(0.03f, -0.28f, 0.05f), 0.04f)
            .Blend(Ball(0.125f, 0x9BE04E).Move(0.04f, -0.46f, 0.06f), 0.04f)
            .Blend(Ball(0.1f, 0x9BE04E).Move(0.05f, -0.62f, 0.06f), 0.04f);

    /// <summary>A tendril that looks for something to hold on to.</summary>
    static Clay Tendril() => Tube(Green, 0.035f, [.. Enumerable.Range(0, 22).Select(static i =>
    {
        var (sin, cos) = MathF.SinCos(i * 0.5f - 1.6f);
        float radius = 0.22f - i * 0.009f;
        return new Vector3(-0.22f - radius * cos - i * 0.004f, radius * sin + 0.16f, 0.02f * i);
    })]);

    static Clay BeanFlower() =>
        Ellipsoid(0.1f, 0.12f, 0.05f, 0xFF6F8E).Move(0.1f, 0.04f, 0).MirrorX()
            .Add(Ellipsoid(0.09f, 0.09f, 0.08f, 0xFFE4EC).Move(0, -0.05f, 0.05f))
            .Add(Ball(0.035f, 0xFFC92E).Move(0, 0, 0.12f));

    /// <summary>The seed's body, with arms and boots.</summary>
    static Clay SeedlingBody()
    {
        const uint skin = 0xF0B45C, boot = 0xE8503C;
        var leg = Rod(new(0.16f, 0.28f, 0), new(0.18f, 0.14f, 0.02f), 0.085f, 0.085f, skin)
            .Add(Ellipsoid(0.14f, 0.1f, 0.19f, boot).Move(0.19f, 0.1f, 0.07f))
            .Add(Ring(0.1f, 0.035f, 0xFFF3DC).Move(0.185f, 0.19f, 0.02f));
        return Ellipsoid(0.44f, 0.5f, 0.4f, skin).Blend(Rod(new(0, 0.3f, 0), new(0, 0.56f, 0), 0.24f, 0.08f, skin), 0.1f)
            .Paint(0xD08C3A, static p => MathF.Sin(MathF.Atan2(p.X, p.Z) * 9) > 0.78f && p.Z < 0.16f).Face(0, 0, 0.98f, 0xFF7A6A)
            .Move(0, 0.68f, 0)
            .Add(leg.MirrorX())
            .Add(Tube(skin, 0.075f, new(0.38f, 0.66f, 0.06f), new(0.54f, 0.8f, 0.12f), new(0.6f, 1, 0.12f))
                .Add(Ball(0.1f, skin).Move(0.61f, 1.04f, 0.12f)))
            .Add(Tube(skin, 0.075f, new(-0.38f, 0.64f, 0.06f), new(-0.54f, 0.5f, 0.14f), new(-0.46f, 0.42f, 0.26f))
                .Add(Ball(0.1f, skin).Move(-0.44f, 0.41f, 0.28f)));
    }

    /// <summary>Two leaves on a stalk. When the seed falls, it spins on them like a maple seed.</summary>
    static Clay SeedlingLeaves() =>
        Tube(Green, 0.05f, new(0, 0, 0), new(0.02f, 0.14f, 0), new(0, 0.26f, 0))
            .Add(Leaf(0.52f, 0.34f).Turn(0, 0, 26).Move(0, 0.24f, 0))
            .Add(Leaf(0.46f, 0.3f).Turn(0, 0, 34).Turn(0, 180, 0).Move(0, 0.24f, 0));
}
