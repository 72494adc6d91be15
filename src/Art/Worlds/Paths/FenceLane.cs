using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>A lane between two garden fences that leads a puppy home. The fences get closer together towards its kennel.</summary>
public static class FenceLane
{
    const uint Stone = 0xCDB698, White = 0xFFFFFF;

    /// <summary>The length of the first piece of the lane, and where the lane begins.</summary>
    const float PieceLength = 1.98f, StartZ = 3.5f;

    static readonly SceneryPiece
        sand = new(() => Ellipsoid(0.92f, 0.05f, 0.62f, 0xDDB274), 0.96f),
        flagstone = new(Flagstone, 0.94f),
        paw = new(Paw, 0.24f),
        picket = new(Picket, Radius: 0.74f, CentreHeight: 0.5f),
        hedge = new(() => Ball(0.5f, 0x5CB84A)
                .Scatter(SphereDirections(40), static i => Ellipsoid(0.15f, 0.13f, 0.07f, i % 3 == 0 ? 0x7FD45Au : 0x6AC650u), spin: 50),
            0.68f),
        farTree = Trail.Tree,
        daisy = SharedFurniture.All["daisy"], poppy = SharedFurniture.All["poppy"],
        sunflower = GardenFurniture.All["patchsunflower"],
        tennisBall = new(() => Ball(0.19f, 0xD4F03C)
                .Paint(White, static p => MathF.Abs(p.Y - 2.7f * p.X * p.X + 0.04f) < 0.022f).Move(0, 0.19f, 0), // the curved seam
            0.21f, 0.19f),
        bone = new(Bone, 0.5f, 0.12f),
        bed = new(Bed, 0.6f, 0.1f), pond = GardenFurniture.All["pond"], picnic = GardenFurniture.All["picnic"], swing = GardenFurniture.All["swing"],
        kennel = SceneryPiece.FromCatalogue("kennel"), chest = SceneryPiece.FromCatalogue("chest_open_gold");

    /// <summary>Returns the z position of a step by how many steps it is ahead.</summary>
    static float ZAt(float ahead) => StartZ - Trail.DistanceTo(ahead, PieceLength);

    /// <summary>Returns the position of the flagstone that is this many steps ahead. Stones lie on the left and on the right in turn.</summary>
    static Vector3 StoneAt(float ahead) => new(MathF.Cos(ahead * MathF.PI) * -0.98f * Trail.SizeAt(ahead), 0.03f, ZAt(ahead));

    static readonly ClayVista vista = Lane(stepsToKennel: 5.7f);

    /// <summary>Places the chest beside the path, this many steps ahead.</summary>
    static VistaObject PlaceChest(float ahead)
    {
        float size = Trail.SizeAt(ahead);
        return chest.At(new(2.04f * size, 0, ZAt(ahead)), 1.19f * size, new(-14, -24, 0));
    }

    /// <param name="stepsToKennel">How many steps ahead the kennel stands.</param>
    static ClayVista Lane(float stepsToKennel) => new(elevation: 38, RectNode.UnitsPerWorld)
    {
        Objects = () =>
        [
            .. Hedge(), .. Fences(stepsToKennel + 1.5f), .. SandPath(stepsToKennel - 0.7f), .. SideGardens(),
            kennel.At(new(0, 0, ZAt(stepsToKennel)), 3.87f * Trail.SizeAt(stepsToKennel), new(-14, -12, 0)),
            PlaceChest(stepsToKennel - 0.9f),
            tennisBall.At(new(1.1f, 0, 4.5f), 1.3f), bone.At(new(-1.9f, 0, 1.3f), 0.9f, new(0, 30, 0)),
        ],
        Ground = Meadow(), Sky = PaintedSkies.WithSun(0x86CCFF, 0xFFF3CF, 0xFFF6D0, sunY: 700), Light = Warm,
        // The lower edge, which is behind the puppy, fades into the grass.
        Overlay = static p => new(0.30f, 0.60f, 0.27f, 0.92f * Math.Clamp((-460 - p.Y) / 420, 0, 1)),
    };

    static readonly Sprite landscape = Things.SpriteOfVista("fence lane", vista);

    /// <summary>Flagstones in the sand, up to the kennel.</summary>
    public static readonly TrailPlan Plan = new(
        landscape, landscape,
        Things.SpriteOfVista("flagstone", new(elevation: 38, RectNode.UnitsPerWorld) { Objects = static () => [flagstone.At(default)] }, new(460, 330)),
        static ahead => ToScreen(StoneAt(ahead)), StartPosition: ToScreen(StoneAt(0)),
        GoalPosition: ToScreen(new(0.62f, 0.3f, ZAt(4.8f)))) // the chest in the landscape
    {
        End = Things.SpriteOfVista("kennel", Lane(stepsToKennel: 2.2f)),
    };

    /// <summary>A paw print seen from above, with its toes at the top. The tint decides how dark it is.</summary>
    public static readonly Sprite PawPrint =
        Things.SpriteOfVista("paw print", new(elevation: 60, RectNode.UnitsPerWorld) { Objects = static () => [paw.At(default)] }, new(80, 80));

    /// <summary>Returns where a point appears on the screen, in UI units from the middle.</summary>
    static Vector2 ToScreen(Vector3 position) => vista.ToPicture(position);

    /// <summary>The meadow, which ends behind the kennel.</summary>
    static Clay Meadow() => Solid(0, static p => MathF.Max(p.Y, ZAt(7.6f) - p.Z)).Paint(static (p, _) =>
    {
        // The number of steps to this point: the inverse of ZAt.
        float ahead = MathF.Log(MathF.Max(1 - (StartZ - p.Z) * (1 - Trail.SizeRatio) / PieceLength, 0.1f)) / MathF.Log(Trail.SizeRatio);
        var grass = Vector3.Lerp(new(0.42f, 0.68f, 0.32f), new(0.62f, 0.79f, 0.4f), Math.Clamp((ahead + 2.5f) / 9, 0, 1));
        return grass * (MathF.Floor(ahead * 2) % 2 == 0 ? 1 : 0.94f); // mown stripes
    });

    /// <summary>Distant things are in the dusty light of the evening.</summary>
    static Vector3 Warm(VistaPoint p) => Vector3.Lerp(p.Daylight, new(1, 0.96f, 0.82f), Math.Clamp((ZAt(4.5f) - p.Position.Z) / 5, 0, 0.6f));

    /// <summary>The hedge behind the kennel, and distant trees.</summary>
    static IEnumerable<VistaObject> Hedge()
    {
        for (int i = -24; i <= 24; i++)
        {
            // Sizes vary. Adding 168 and 120 keeps the remainders from being negative.
            yield return hedge.At(new(i * 0.6f, 0.1f, ZAt(7.4f)), 0.72f + (i * 7 + 168) % 3 * 0.14f, new(0, i * 50, 0));
            yield return farTree.At(new(i * 0.72f + 0.2f, -0.45f, ZAt(9)), 0.9f + (i * 5 + 120) % 4 * 0.3f, new(0, i * 70, 0));
        }
    }

    /// <summary>Both fences, and the flowers along them.</summary>
    static IEnumerable<VistaObject> Fences(float until)
    {
        for (float ahead = -1.6f; ahead < until; ahead += 0.2f)
        {
            float size = Trail.SizeAt(ahead), x = 2.2f * size + 0.12f;
            int number = (int)MathF.Round(ahead * 5) + 20; // counts the pickets, which are 0.2 steps apart
            foreach (int side in (int[])[-1, 1])
            {
                yield return picket.At(new(side * x, 0, ZAt(ahead)), size, new(0, side * 40, 0)) with { CastsNoShadow = true, Tint = new(1.22f, 1.2f, 1.18f) };
                if (number % 3 == 0)
                    yield return (number % 2 == 0 ? sunflower : hedge)
                        .At(new(side * (x + 0.62f * size), 0, ZAt(ahead)), size * 1.25f, new(0, number * 40 % 60 - 30, 0));
                else
                    yield return (number % 2 == 0 ? poppy : daisy)
                        .At(new(side * (x - 0.24f * size), 0, ZAt(ahead + 0.06f)), size * 1.3f, new(0, number * 50, 0));
            }
        }
    }

    /// <summary>The gardens on both sides, which only wide windows show. Further out they are repeated in mirrored order.</summary>
    static IEnumerable<VistaObject> SideGardens()
    {
        const float width = 16.6f;
        (SceneryPiece Thing, float X, float Ahead, float Size)[] things =
        [
            (pond, -5.6f, 0.9f, 1), (farTree, -7, 2.1f, 2.4f), (hedge, -7.3f, -0.1f, 1.1f), (hedge, -6.6f, -0.3f, 0.8f),
            (hedge, -4.2f, 2.6f, 0.7f), (swing, -4.6f, 4.6f, 0.6f), (farTree, -2.9f, 5.4f, 1.1f),
            (picnic, 5.9f, 0.8f, 1), (farTree, 5, 2.9f, 1.9f), (hedge, 7.2f, 2.7f, 0.8f), (hedge, 6.7f, 2.5f, 0.6f),
            (hedge, 4.9f, -0.4f, 0.9f), (farTree, 6.6f, 5.2f, 1.2f), (hedge, 3.2f, 4.7f, 0.5f),
            (bed, -5.7f, 3.4f, 1), (bed, 4, 4, 0.8f), (bed, 7.1f, 1.7f, 1.3f),
        ];
        foreach (var (thing, x, ahead, size) in things)
        {
            yield return thing.At(new(x, 0, ZAt(ahead)), size, new(0, x * 40, 0));
            yield return thing.At(new(MathF.CopySign(width, x) - x, 0, ZAt(ahead)), size, new(0, -x * 40, 0));
        }
    }

    static IEnumerable<VistaObject> SandPath(float until)
    {
        for (float ahead = -1; ahead < until; ahead += 0.125f) yield return sand.At(StoneAt(ahead) with { Y = 0.005f }, Trail.SizeAt(ahead) * 0.8f);
    }

    /// <summary>A round flower bed, with the tallest flower in its middle.</summary>
    static Clay Bed()
    {
        Clay Flower(SceneryPiece flower, float size, float x, float z) => flower.Recipe().Scale(size).Move(x, 0.05f, z);
        var flowers = Flower(poppy, 1.7f, 0, 0);
        for (int i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7);
            flowers = flowers.Add(Flower(i % 2 == 0 ? daisy : poppy, 1.2f, 0.34f * cos, 0.34f * sin));
        }
        return Ellipsoid(0.54f, 0.08f, 0.54f, 0x8A5E3E).Add(flowers);
    }

    static Clay Flagstone() =>
        Cylinder(0.82f, 0.07f, 0.06f, Stone)
            .Paint(0xBCA488, p => MathF.Sin(p.X * 6 + 2 * MathF.Sin(p.Z * 3)) > 0.93f) // cracks
            .Paint(0xAE9678, p => Radius(p) > 0.7f)
            .Stretch(1, 1, 0.86f);

    static Clay Paw() =>
        Ellipsoid(0.1f, 0.03f, 0.08f, White)
            .Add(Ellipsoid(0.04f, 0.025f, 0.05f, White).Move(0.04f, 0, -0.12f).MirrorX())
            .Add(Ellipsoid(0.036f, 0.025f, 0.045f, White).Move(0.115f, 0, -0.07f).MirrorX());

    static Clay Picket()
    {
        var slat = Box(0.085f, 0.44f, 0.04f, 0.03f, White)
            .Add(Cone(0.09f, 0.01f, 0.07f, 0.02f, White).Stretch(1, 1, 0.5f).Move(0, 0.48f, 0))
            .Move(0, 0.44f, 0);
        return slat.Move(0.13f, 0, 0)
            .Add(slat.Move(-0.13f, 0, 0))
            .Add(Box(0.27f, 0.045f, 0.03f, 0.01f, 0xEDE6F4).Move(0, 0.64f, -0.05f))
            .Add(Box(0.27f, 0.045f, 0.03f, 0.01f, 0xEDE6F4).Move(0, 0.26f, -0.05f));
    }

    static Clay Bone() =>
        Rod(new(-0.26f, 0.12f, 0), new(0.26f, 0.12f, 0), 0.075f, 0.075f, 0xFFF6E4)
            .Add(Ball(0.11f, 0xFFF6E4).Move(0.3f, 0.12f, 0.08f).MirrorX())
            .Add(Ball(0.11f, 0xFFF6E4).Move(0.3f, 0.12f, -0.08f).MirrorX());
}
