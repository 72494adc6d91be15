using static Tumbletray.Art.Noise;

namespace Tumbletray.Art;

/// <summary>The pictures of a crossing, and the positions of its stones on the screen.</summary>
/// <param name="Landscape">The dangerous surface with both shores at its sides.</param>
/// <param name="Shore">The same landscape with the near shore, from which everybody starts.</param>
/// <param name="Goal">The last stone, on which the prize lies.</param>
/// <param name="Ring">The surface around a stone.</param>
/// <param name="StoneHeight">The height of stones above the surface, in world units.</param>
public sealed record CrossingPlan(Sprite Landscape, Sprite Shore, Sprite[] Stones, Sprite Goal, Sprite Ring, float StoneHeight)
{
    /// <summary>Half the width of a stone right in front, and of the last stone.</summary>
    public const float StoneHalfWidth = 300, GoalHalfWidth = 390;

    /// <summary>The number of visible stones ahead. Farther ones are too small to draw.</summary>
    public const int VisibleStoneCount = 3;

    /// <summary>
    /// The positions of stones, by how many steps they are ahead: their distance from the middle and their height on the screen. Odd and
    /// even stones are on different sides. The first entry is the stone behind the current one.
    /// </summary>
    static readonly Vector2[] positions = [new(250, -1560), new(74, -520), new(150, -70), new(285, 200), new(150, 322), new(40, 424)];

    /// <summary>Returns the middle of a stone's foot on the screen.</summary>
    /// <param name="ahead">How many steps the stone is ahead. It has a fraction between two steps.</param>
    public static Vector2 PositionOf(int stone, float ahead, bool isGoal = false)
    {
        float index = Math.Clamp(ahead + 1, 0, positions.Length - 1);
        int before = Math.Min((int)index, positions.Length - 2);
        var position = Vector2.Lerp(positions[before], positions[before + 1], index - before);
        // The goal lies in the middle, or a little to the right while it is far away.
        if (isGoal) return new(40 * Math.Clamp(ahead - 1, 0, 1), position.Y);
        int side = stone % 2 == 0 ? 1 : -1;
        return new(side * position.X, position.Y);
    }

    /// <summary>Returns the offset from a stone's foot to the middle of its top.</summary>
    /// <param name="y">The height of the stone's foot on the screen.</param>
    public Vector2 OffsetToTop(float y) => new(0, Crossing.HeightOnScreen(y, StoneHeight));
}

/// <summary>
/// A path of stones across something dangerous, up to the far shore. Positions are those on the screen, in units from its middle. The
/// higher up something is, the farther away and smaller it is.
/// </summary>
public abstract class Crossing
{
    const float CameraAngle = 38, HorizonY = 900;

    /// <summary>The width of the painted surface around a stone, relative to the stone.</summary>
    const float RingSize = 1.4f;

    /// <summary>The height on the screen at which things appear in their own size.</summary>
    private protected const float FrontY = -400;

    private protected const float FarShoreY = 452;

    /// <summary>Half the width that the widest window shows.</summary>
    private protected const float MaxX = 2700;

    static readonly float sine = MathF.Sin(CameraAngle * MathF.PI / 180), cosine = MathF.Cos(CameraAngle * MathF.PI / 180);

    readonly List<VistaObject> objects = [];

    /// <param name="surface">Returns the colour of the dangerous surface at a point.</param>
    /// <param name="sky">Returns the colour behind the far shore at a point.</param>
    private protected static Sprite Draw(string name, Func<Crossing> build, Func<Vector2, Colour> surface, Func<Vector2, Colour> sky) =>
        Things.SpriteOfVista(name, new(CameraAngle, RectNode.UnitsPerWorld)
        {
            Objects = () => build().objects, Sky = p => p.Y > FarShoreY + 30 ? sky(p) : surface(p),
        });

    /// <summary>A single stone, for those that move. Its foot is in the middle of the picture.</summary>
    /// <param name="build">Places the stone at <see cref="FrontY"/>, where things appear in their own size.</param>
    private protected static Sprite DrawStone(string name, float halfWidth, Func<Crossing> build) =>
        Things.SpriteOfVista(name, new(CameraAngle, RectNode.UnitsPerWorld) { Shift = new(0, -FrontY), Objects = () => build().objects },
            size: new(2.4f * halfWidth, 1.26f * halfWidth + 190));

    /// <summary>
    /// The surface around a stone. <paramref name="colour"/> gets a point and its distance from the stone's edge, where 1 is half the
    /// stone's width.
    /// </summary>
    private protected static Sprite PaintRing(string name, Func<Vector2, float, Colour> colour) =>
        Sprite.Painted(name, new(2 * RingSize * CrossingPlan.StoneHalfWidth, 2 * RingSize * CrossingPlan.StoneHalfWidth * sine), p =>
        {
            var fromAbove = p * new Vector2(1, 1 / sine) / CrossingPlan.StoneHalfWidth; // the stone's edge is at 1
            return colour(fromAbove * CrossingPlan.StoneHalfWidth, fromAbove.Length() - 1);
        }, isSlowToDraw: true);

    /// <summary>Returns the size of things at this height on the screen. 1 is right in front.</summary>
    public static float SizeAt(float y) => (HorizonY - y) / (HorizonY - FrontY);

    /// <summary>Returns how much higher something appears on the screen if it is this high above the surface, in world units.</summary>
    public static float HeightOnScreen(float y, float height) => height * cosine * SizeAt(y) * RectNode.UnitsPerWorld;

    /// <summary>Returns the same point on the surface as seen from directly above, so that whatever is painted there lies flat.</summary>
    private protected static Vector2 Flatten(Vector2 p)
    {
        float distance = 1 / SizeAt(MathF.Min(p.Y, HorizonY - 1));
        return new(p.X * distance, 2100 * distance); // 2100 gives both directions the same scale right in front
    }

    /// <summary>Returns how much darker the surface is: up to <paramref name="sides"/> at the sides, and more right in front.</summary>
    private protected static float Darkness(Vector2 p, float sides) => SmoothStep(280, 640, MathF.Abs(p.X)) * sides + SmoothStep(-560, -1080, p.Y) * 0.5f;

    static Vector3 ToWorld(float x, float y) => new Vector3(x, 0, -y / sine) / RectNode.UnitsPerWorld;

    private protected void PlacePiece(SceneryPiece piece, float x, float y, Vector3 stretch, float turn, Colour tint) =>
        objects.Add(piece.At(ToWorld(x, y), SizeAt(y), new(0, turn, 0), stretch) with { Tint = tint });

    /// <summary>Places a landmark behind the far shore. It is tilted, as if seen from only 4 degrees above.</summary>
    private protected void PlaceLandmark(Clay landmark, float x, float y, float size)
    {
        // Farther back and as much lower, it appears in the same place, but behind the shore.
        const float behind = 340;
        var position = ToWorld(x, y + behind) - new Vector3(0, behind / cosine / RectNode.UnitsPerWorld, 0);
        objects.Add(new(landmark, position, size / 2 / RectNode.UnitsPerWorld, new Vector3(4 - CameraAngle, 0, 0)));
    }

    /// <summary>
    /// Returns positions along both shores, which get closer to each other with distance. Where the size is 1, neighbours are
    /// <paramref name="columnSpacing"/> and <paramref name="rowSpacing"/> apart. Each position comes with two random numbers from 0 to 1:
    /// how hilly the shore is there, which varies slowly, and one of its own.
    /// </summary>
    private protected static IEnumerable<(float X, float Y, int ColumnsFromEdge, float Hilliness, float Random)> ShorePositions(
        float columnSpacing, float rowSpacing)
    {
        for (float y = -1160; y < FarShoreY; y += rowSpacing * SizeAt(y))
            foreach (int side in (int[])[-1, 1])
            {
                // The irregular shoreline
                float x = 655 * MathF.Pow(SizeAt(y), 0.5f) - 70 * ValueNoise(new(y / 160, side * 7));
                for (int column = 0; x < MaxX; column++, x += columnSpacing * SizeAt(y))
                    yield return PositionAt(side * x, y + column % 2 * rowSpacing * SizeAt(y) / 2, column);
            }

        static (float, float, int, float, float) PositionAt(float x, float y, int column)
        {
            float hilliness = MathF.Pow(ValueNoise(new(MathF.Abs(x) / 130 + (x < 0 ? 0 : 9), y / 94)), 2);
            return (x, y, column, hilliness, RandomAt(MathF.Round(x), MathF.Round(y)));
        }
    }

    /// <summary>Returns a tint that changes only the brightness, where 1 leaves it as it is.</summary>
    private protected static Colour Grey(float light) => new(light, light, light);
}
