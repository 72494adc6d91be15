using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// The landscape of the balloon race: a meadow from which five balloons rise, and high above it the finishing ribbon between two clouds.
/// </summary>
public static class BalloonMeadow
{
    const float HorizonZ = -3, RaceHeight = 3.4f, MatSpacing = 0.95f;

    static readonly SceneryPiece
        cloud = new(static () => ClayIcons.All["cloud"], Radius: 1),
        house = new(static () => ClayIcons.All["house"], 1),
        mill = new(static () => ClayIcons.All["windmill"], 1),
        tree = Trail.Tree, hill = new(static () => Ellipsoid(1, 0.64f, 0.5f, 0x9CDC74), 1.02f),
        mat = new(static () => Cylinder(0.42f, 0.03f, 0.02f, 0xFFF2D8).Paint(0xF5465A, static p => Parts.Radius(p) is > 0.3f and < 0.38f), 0.44f),
        ribbon = new(Ribbon, 2.6f);

    static readonly ClayVista vista = new(elevation: 22, RectNode.UnitsPerWorld)
    {
        Shift = new(0, -540), Objects = static () => [.. Land(), .. Finish()],
        // A wavy horizon, and lighter patches on the grass.
        Ground = Solid(0x84D45C, static p => MathF.Max(p.Y, HorizonZ + 0.16f * MathF.Sin(p.X * 1.9f + 1) - p.Z), distanceScale: 0.95f)
            .Paint(0x94DE6A, static p => MathF.Sin(p.X * 2.2f + MathF.Sin(p.Z * 2.4f)) > 0.3f),
        Sky = PaintedSkies.WithSun(0x3FA4F8, 0xF4FBFF, 0xFFF8D8, sunY: 620),
    };

    public static readonly Sprite Landscape = Things.SpriteOfVista("balloon meadow", vista);

    /// <summary>
    /// Returns the position of a racer's basket, from the page's middle. <paramref name="progress"/> is 0 on the racer's mat and 1 at the
    /// ribbon. Lane 0 is the middle one.
    /// </summary>
    public static Vector2 BasketPosition(int lane, float progress) => vista.ToPicture(MatPosition(lane) + new Vector3(0, progress * RaceHeight, 0));

    /// <summary>The mat in the middle is nearest to the viewer.</summary>
    static Vector3 MatPosition(int lane) => new(lane * MatSpacing, 0.03f, 0.9f - 0.35f * MathF.Abs(lane));

    static IEnumerable<VistaObject> Land() =>
    [
        .. Enumerable.Range(-2, 5).Select(static lane => mat.At(MatPosition(lane), lane == 0 ? 1.2f : 1)),
        hill.At(new(-1.6f, -0.55f, -2.9f), 1.75f), hill.At(new(1.6f, -0.55f, -3), 1.9f),
        hill.At(new(-4.7f, -0.6f, -3.3f), 2.1f), hill.At(new(4.8f, -0.6f, -3.3f), 2),
        hill.At(new(-8, -0.55f, -2.9f), 2), hill.At(new(8, -0.55f, -2.9f), 2.1f),
        mill.At(new(1.8f, 0.95f, -2.9f), 0.5f, new(0, -20, 0)), house.At(new(-1.7f, 0.75f, -2.8f), 0.36f, new(0, 24, 0)),
        tree.At(new(-2.3f, 0.28f, -2.6f), 0.5f), tree.At(new(0.9f, 0.4f, -2.6f), 0.45f), tree.At(new(-0.9f, 0.3f, -2.8f), 0.36f),
        tree.At(new(2.5f, 0.04f, -2.3f), 0.5f), tree.At(new(4.3f, 0.6f, -3.3f), 0.6f), tree.At(new(-4.1f, 0.64f, -3.3f), 0.6f),
    ];

    /// <summary>Clouds stand only at the sides, so that the path to the ribbon is free.</summary>
    static IEnumerable<VistaObject> Finish()
    {
        (float X, float Y, float Size)[] clouds =
        [
            (-2.45f, 4.42f, 0.62f), (2.45f, 4.42f, 0.62f), (-2.2f, 2.6f, 0.42f), (2.3f, 1.9f, 0.36f),
            (-4.4f, 3.4f, 0.8f), (4.6f, 4, 0.9f), (5.4f, 2.2f, 0.6f), (-5.6f, 2, 0.7f), (-7, 5.6f, 0.9f), (7.4f, 5.2f, 0.8f),
        ];
        yield return ribbon.At(new(0, 4.32f, -1.9f)) with { CastsNoShadow = true };
        foreach (var (x, y, size) in clouds) yield return cloud.At(new(x, y, -1.6f), size) with { CastsNoShadow = true };
    }

    /// <summary>A checked ribbon that sags a little. Its squares follow the sag.</summary>
    static Clay Ribbon()
    {
        return Solid(0xFFFFFF, static p =>
            {
                float middleY = RiseAt(p.X) - 0.2f;
                return MathF.Max(MathF.Max(MathF.Abs(p.Y - middleY) - 0.15f, MathF.Abs(p.X) - 2.45f), MathF.Abs(p.Z) - 0.02f);
            }, distanceScale: 0.9f)
            .Paint(0x2A3568, static p => (MathF.Floor(p.X / 0.15f) + MathF.Floor((p.Y - RiseAt(p.X) + 0.2f) / 0.15f)) % 2 == 0);

        // Returns how much higher the ribbon is than in its middle.
        static float RiseAt(float x) => 0.045f * x * x;
    }
}
