using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// The camp of a team: tents under pines, logs around a fire, and a banner for the team's sign. Everything that stands still is one
/// picture, so that things can cast shadows on each other. Put the flame at <see cref="FirePosition"/> and the sign at <see cref="TeamLogoPosition"/>.
/// </summary>
public static class Camp
{
    /// <summary>The width and height of the picture, which is as wide as the page.</summary>
    public const float Size = 1080;

    /// <summary>
    /// The camera's angle above the ground in degrees, and the height of the ground's middle in the picture, which reaches from -1 to 1.
    /// </summary>
    const float CameraAngle = 24, GroundHeight = -0.6f;

    const uint Grass = 0x6CC45A, Wood = 0xA8683C, CutWood = 0xF4CE96, Cloth = 0x2F7BF0;

    static readonly Vector3 fire = new(-0.02f, 0, 0.2f), pole = new(0.68f, 0, -0.06f);

    const float PoleHeight = 0.8f, ClothHalfWidth = 0.185f, ClothHeight = 0.5f;

    public static readonly Sprite Picture = Things.FrontViewOf("camp", CreateCamp, Size);

    /// <summary>The forest beside the camp. It can be repeated without a seam.</summary>
    public static readonly Sprite Woods = Things.FrontViewOf("woods", () => Compose(Meadow(), Pines()), Size);

    /// <summary>The position of the flame on its logs, from the middle of the picture.</summary>
    public static Vector2 FirePosition => ToPicture(fire + new Vector3(0, 0.05f, 0));

    /// <summary>The middle of the banner's cloth, from the middle of the picture.</summary>
    public static Vector2 TeamLogoPosition => ToPicture(pole + new Vector3(0, PoleHeight - ClothHeight * 0.47f, 0.05f));

    static Vector2 ToPicture(Vector3 p)
    {
        var projected = Dioramas.Project(p, CameraAngle);
        return new Vector2(projected.X, projected.Y + GroundHeight) * Size / 2;
    }

    static Clay CreateCamp() => Compose(
        Ground(), Hearth(), Banner(), Pines(),
        Thing("tent", size: 0.44f, x: -0.64f, z: -0.34f, turn: 30, footDepth: 0.62f),
        // Red and blue are swapped, so that the second tent has another colour.
        Thing("tent", 0.3f, 0.18f, -0.6f, turn: -14, footDepth: 0.62f).Paint(static (_, old) => new(old.Z, old.Y, old.X)),
        Bench(-0.42f, 0.12f, 52), Thing("backpacker", 0.23f, -0.36f, 0.2f, 38),
        Bench(0.36f, 0.1f, -52), Thing("scout", 0.23f, 0.31f, 0.18f, -36),
        Thing("guitar", 0.18f, -0.68f, 0.3f, turn: -16, footDepth: 0.94f),
        Tuft(-0.82f, 0.52f), Tuft(0.76f, 0.4f));

    static Clay Compose(params Clay[] parts) => Combine(parts).Turn(CameraAngle, 0, 0).Move(0, GroundHeight, 0);

    /// <summary>Pines at one edge continue at the other one, because the picture repeats.</summary>
    static Clay Pines()
    {
        (float X, float Z, float Size)[] pines =
        [
            (-1, -0.3f, 0.5f), (-0.82f, -0.8f, 0.66f), (-0.34f, -0.9f, 0.52f), (-0.06f, -0.94f, 0.6f), (0.46f, -0.88f, 0.54f), (0.84f, -0.74f, 0.68f),
        ];
        return Combine(
            from pine in pines
            from shift in (float[])[-2, 0, 2]
            let x = pine.X + shift
            // A pine just outside the picture, which ends at 1, still reaches into it.
            where MathF.Abs(x) < 1.3f
            select Pine(x, pine.Z, pine.Size));
    }

    /// <param name="footDepth">The distance from the thing's centre down to its foot.</param>
    static Clay Thing(string name, float size, float x, float z, float turn, float footDepth = 0.9f) =>
        AddBoundingSphere(Things.RecipeOf(name)).Move(0, footDepth, 0).Scale(size).Turn(0, turn, 0).Move(x, 0, z);

    /// <summary>
    /// Makes a thing of many pieces faster to draw: the pieces aren't evaluated for points far outside the sphere that contains them all.
    /// </summary>
    static Clay AddBoundingSphere(Clay thing) => new(p =>
    {
        // Things fit into a sphere of radius 1. The rest is a margin.
        float distance = p.Length() - 1.02f;
        // Colours matter only near the surface.
        return distance > 0.3f ? new(distance, Vector3.One) : thing.Sample(p);
    });

    /// <summary>Grass, trodden down around the fire.</summary>
    static Clay Ground() => Meadow().Paint(static (p, old) =>
    {
        float distance = new Vector2(p.X - fire.X, (p.Z - fire.Z) * 1.1f).Length() + 0.025f * MathF.Sin(MathF.Atan2(p.X, p.Z) * 7);
        if (distance < 0.5f) return Vector3.Lerp(Colour(0xB07A48), Colour(0xE8C88C), Math.Clamp(distance * 3 - 0.3f, 0, 1));
        return distance < 0.53f ? Colour(0x9AB85A) : old;
    });

    /// <summary>The ground gets flat and plain towards the front, where the page's own meadow continues.</summary>
    static Clay Meadow()
    {
        return Solid(Grass, static p => p.Y - HillHeight(p) + 0.02f, distanceScale: 0.9f)
            .Paint(static (p, old) => IsPatch(p) ? Vector3.Lerp(old, Colour(0x7ED268), DistanceFromFront(p)) : old)
            // The hills have no end. The box limits them to the picture.
            .Intersect(Box(1.5f, 0.4f, 1.02f, 0, Grass));

        static float HillHeight(Vector3 p) => 0.03f * MathF.Sin(p.X * MathF.PI + 0.8f) * MathF.Cos(p.Z * 5) * DistanceFromFront(p);

        static bool IsPatch(Vector3 p) => MathF.Sin(p.X * 5 * MathF.PI + MathF.Sin(p.Z * 11) * 2) > 0.6f;
    }

    /// <summary>Returns 0 at the front, and 1 from the middle to the back.</summary>
    static float DistanceFromFront(Vector3 p) => Math.Clamp((0.85f - p.Z) * 4, 0, 1);

    static Clay Hearth()
    {
        var log = Rod(new(-0.12f, 0.04f, 0.03f), new(0.12f, 0.04f, -0.02f), 0.032f, 0.032f, 0x8A5230).Paint(CutWood, static p => MathF.Abs(p.X) > 0.138f);
        return log.Add(log.Turn(0, 62, 0)).Add(log.Turn(0, 121, 0))
            .Add(Ellipsoid(0.042f, 0.034f, 0.036f, 0xA8B2C8).Move(0.2f, 0.01f, 0).RepeatAround(11)) // stones
            .Move(fire.X, fire.Y, fire.Z);
    }

    static Clay Bench(float x, float z, float turn) =>
        Rod(new(-0.15f, 0.05f, 0), new(0.15f, 0.05f, 0), 0.055f, 0.055f, Wood)
            .Paint(CutWood, static p => MathF.Abs(p.X) > 0.178f).Turn(0, turn, 0).Move(x, 0, z);

    /// <summary>A cloth that ends in a point, on a pole with a crossbeam.</summary>
    static Clay Banner()
    {
        const float tipHeight = PoleHeight - ClothHeight, cornerHeight = tipHeight + 0.09f;
        var cloth = Plate(0.012f, 0.012f, Cloth,
                new(-ClothHalfWidth, PoleHeight), new(ClothHalfWidth, PoleHeight),
                new(ClothHalfWidth, cornerHeight), new(0, tipHeight), new(-ClothHalfWidth, cornerHeight))
            // A yellow border
            .Paint(0xFFC93C, static p => MathF.Abs(p.X) > ClothHalfWidth - 0.016f || p.Y < tipHeight + 0.028f + 0.5f * MathF.Abs(p.X))
            .Move(0, 0, 0.04f);
        return cloth
            .Add(Rod(new(0, 0, 0), new(0, PoleHeight + 0.05f, 0), 0.022f, 0.018f, Wood))
            .Add(Rod(new(-ClothHalfWidth - 0.04f, PoleHeight, 0.02f), new(ClothHalfWidth + 0.04f, PoleHeight, 0.02f), 0.018f, 0.018f, Wood))
            .Add(Ball(0.036f, 0).Gold().Move(0, PoleHeight + 0.08f, 0))
            .Add(Ball(0.026f, 0).Gold().Move(ClothHalfWidth + 0.05f, PoleHeight, 0.02f).MirrorX())
            .Move(pole.X, pole.Y, pole.Z);
    }

    static Clay Pine(float x, float z, float size)
    {
        static Clay Branches(float radius, float y, uint rgb) => Cone(radius, 0.02f, 0.24f, 0.05f, rgb).Move(0, y, 0);
        return Rod(new(0, 0, 0), new(0, 0.5f, 0), 0.07f, 0.07f, 0x8A5A3C)
            .Add(Branches(0.42f, 0.5f, 0x2F9A62)).Add(Branches(0.34f, 0.82f, 0x38A86A)).Add(Branches(0.24f, 1.12f, 0x48B874))
            .Scale(size).Move(x, 0, z);
    }

    static Clay Tuft(float x, float z) =>
        Ellipsoid(0.1f, 0.06f, 0.08f, 0x4EB458).Add(Ellipsoid(0.07f, 0.05f, 0.06f, 0x62C464).Move(0.09f, 0, 0.03f))
            .Add(Ball(0.016f, 0xFFFFFF).Move(-0.03f, 0.06f, 0.04f)).Add(Ball(0.016f, 0xFFD84A).Move(0.08f, 0.05f, 0.05f))
            .Move(x, 0, z);
}
