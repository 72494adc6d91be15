namespace Tumbletray.Game;

/// <summary>
/// The board on which objects fall and lie. It has walls around the part of the screen that the level's view leaves free, and cameras that
/// look down on it. All lengths are in world units. The screen is five of them wide.
/// </summary>
sealed class Board : Node
{
    /// <summary>Render layers. Objects in the tray or under a finger are drawn in front of all others.</summary>
    public const int ObjectLayer = 6, FrontLayer = 8;

    /// <summary>The drawing orders of the two layers, among those of the interface.</summary>
    const int ObjectOrder = 15, FrontOrder = 25;

    const float CameraPitch = 65, CameraDistance = 20, WallHeight = 14;

    /// <summary>The space that each object takes at first, before the heap settles.</summary>
    const float CellSize = 1.06f;

    /// <summary>The minimum distance from the walls at which single objects fall.</summary>
    const float WallDistance = 0.6f;

    static readonly (float Sin, float Cos) pitch = MathF.SinCos(CameraPitch * MathF.PI / 180);

    /// <summary>How far a point has to move toward the viewer with each unit of height to stay at the same place on the screen.</summary>
    static readonly float lean = pitch.Cos / pitch.Sin;

    /// <summary>The direction away from the viewer. An object that moves along it stays at the same place on the screen.</summary>
    public static readonly Vector3 Away = new(0, -pitch.Sin, pitch.Cos);

    readonly ClosedBox walls;
    readonly BoardGround ground = new();
    Vector2 floorMin, floorMax;

    /// <summary>The rise for which the ground was last fitted.</summary>
    float fittedRise;

    public Board() : base("Board") => Children =
    [
        CameraNode = new Node("Cameras")
        {
            Position = new(0, pitch.Sin * CameraDistance, -pitch.Cos * CameraDistance),
            Angles = new(CameraPitch, 0, 0),
            Components =
            [
                ObjectCamera = new() { Order = ObjectOrder, Layers = 1 << ObjectLayer },
                new Camera { Order = FrontOrder, Layers = 1 << FrontLayer },
            ],
        },
        ground,
        walls = new ClosedBox(-Vector3.One, Vector3.One, lean),
    ];

    /// <summary>The node that carries the cameras. In its space, x and y are the position on the screen and z is the distance.</summary>
    public Node CameraNode { get; }

    public Camera ObjectCamera { get; }

    /// <summary>The colour of full shadow on the ground.</summary>
    public Colour ShadowColour
    {
        set => ground.ShadowColour = value;
    }

    /// <summary>Shifts the picture of the whole board, in interface units.</summary>
    public Vector2 Shift
    {
        set => ObjectCamera.Shift = value;
    }

    public Vector3 Middle => new((floorMin.X + floorMax.X) / 2, 0, (floorMin.Y + floorMax.Y) / 2);

    /// <summary>
    /// Returns where a box stands, given as fractions of the board's width and depth from its middle. It stands so high that objects roll
    /// off it.
    /// </summary>
    public Vector3 BoxPosition(Vector2 fraction)
    {
        const float plinthHeight = 0.4f;
        var offset = fraction * (floorMax - floorMin);
        return Middle + new Vector3(offset.X, ground.HeightAt(offset) + plinthHeight, offset.Y);
    }

    /// <summary>
    /// The ground's height at the walls. The higher it is, the closer objects roll together. Takes effect with the next <see cref="Fit"/>.
    /// </summary>
    public float GroundRise { get; set; } = 1;

    /// <summary>Places the walls around an area of the screen, in world units.</summary>
    public void Fit(in Area area)
    {
        // The floor is seen at an angle, so it is longer than it looks.
        Vector2 newMin = area.Min with { Y = area.Min.Y / pitch.Sin }, newMax = area.Max with { Y = area.Max.Y / pitch.Sin };
        if (floorMin == newMin && floorMax == newMax && fittedRise == GroundRise) return;
        floorMin = newMin;
        floorMax = newMax;
        fittedRise = GroundRise;
        walls.Resize(new(floorMin.X, 0, floorMin.Y), new(floorMax.X, WallHeight, floorMax.Y));
        ground.Fit(floorMax - floorMin, GroundRise);
        ground.Position = Middle;
    }

    /// <summary>
    /// Returns a point above any heap that appears at the same place on the screen as the given one. The walls may shift it.
    /// </summary>
    public Vector3 DropPointAbove(Vector3 position)
    {
        const float height = 5;
        var margin = new Vector2(WallDistance);
        var floor = new Vector2(position.X, position.Z + lean * position.Y);
        return PointAtHeight(Vector2.Clamp(floor, floorMin + margin, floorMax - margin), height);
    }

    /// <summary>Sets objects out upright, in rows of three. They stay there.</summary>
    public void PlaceInRows(IReadOnlyList<BoardObject> objects)
    {
        const float gap = 1.55f, height = 0.5f, delay = 0.06f;
        for (int i = 0; i < objects.Count; i++)
        {
            var position = (floorMin + floorMax) / 2 + gap * new Vector2(i % 3 - 1, 1 - i / 3);
            var node = objects[i].Node;
            node.WorldPosition = PointAtHeight(position, ground.HeightAt(position - (floorMin + floorMax) / 2) + height);
            node.WorldRotation = CameraNode.WorldRotation * BoardObject.Facing;
            objects[i].Appear(delay * i);
        }
    }

    /// <summary>
    /// Pours objects onto the board. Each flies in from above the screen to a free place, the first ones lowest, and falls from there.
    /// </summary>
    /// <param name="topCount">How many of the last objects wait until the others have settled, and so end up on top.</param>
    /// <param name="boxPositions">The positions of boxes that already stand there.</param>
    public IEnumerator<Wait> Pour(IReadOnlyList<BoardObject> objects, int topCount, IReadOnlyList<Vector3> boxPositions)
    {
        const float flightSeconds = 0.42f, pourSeconds = 0.4f, speed = 9, spin = 7, extraSize = 0.8f, settleSeconds = 0.9f;
        var flights = new (Vector3 From, Vector3 To, float StartTime)[objects.Count];
        int flyingCount = 0;
        ground.FadeInShadows(pourSeconds + 2 * flightSeconds);
        foreach (var position in ReleasePositions(objects.Count, boxPositions))
        {
            var to = CameraNode.FromWorld(position);
            // Above the screen, and closer to the viewer
            Vector3 from = new(to.X * 1.5f, to.Y + 9 + RandomWithin(1), to.Z - 8);
            float startTime = pourSeconds * flyingCount / objects.Count + RandomWithin(0.06f);
            bool isOnTop = flyingCount >= objects.Count - topCount;
            flights[flyingCount] = (from, to, isOnTop ? startTime + settleSeconds : startTime);
            flyingCount++;
        }
        for (float time = 0; flyingCount > 0; time += Host.Current.Clock.Delta)
        {
            for (int i = 0; i < flights.Length; i++)
            {
                var boardObject = objects[i];
                var (from, to, startTime) = flights[i];
                float t = MathF.Min((time - startTime) / flightSeconds, 1);
                if (t < 0) continue;
                // The player or a booster may already have taken the object out of the air.
                if (boardObject.IsOnBoard)
                {
                    float progress = t * (0.4f + 0.6f * t);
                    boardObject.Node.WorldPosition = CameraNode.ToWorld(Vector3.Lerp(from, to, progress));
                    boardObject.Node.Scale = boardObject.Size * (1 + extraSize * (1 - progress));
                    if (t < 1) continue;
                    boardObject.Release(speed * Away, new(RandomWithin(spin), RandomWithin(spin), RandomWithin(spin)));
                }
                // This object has arrived, so skip it from now on.
                flights[i].StartTime = float.MaxValue;
                flyingCount--;
            }
            yield return Wait.Frame;
        }
    }

    /// <summary>Adds an object to the heap: it grows in the air above a random place and falls.</summary>
    public void Drop(BoardObject boardObject)
    {
        const float spin = 4;
        var random = Host.Current.Random;
        var position = floorMin + (floorMax - floorMin) * new Vector2(random.NextSingle(), random.NextSingle());
        boardObject.Node.WorldPosition = DropPointAbove(new(position.X, 0, position.Y));
        boardObject.GrowAndFall(2 * Away, new(RandomWithin(spin), RandomWithin(spin), RandomWithin(spin)));
    }

    /// <summary>
    /// Returns the positions from which objects start to fall, layer by layer from the ground up, in random order within each layer.
    /// </summary>
    IEnumerable<Vector3> ReleasePositions(int count, IReadOnlyList<Vector3> boxPositions)
    {
        const float jitter = 0.15f, boxHeight = 1.6f;
        // Objects that start closer to a box's middle would hit the box, so they start above it.
        const float minBoxDistance = 1.2f;
        var size = floorMax - floorMin;
        int columns = (int)(size.X / CellSize), rows = (int)(size.Y / CellSize);
        int[] cells = Enumerable.Range(0, columns * rows).ToArray();
        for (int i = 0; i < count; i++)
        {
            if (i % cells.Length == 0) Host.Current.Random.Shuffle(cells);
            int cell = cells[i % cells.Length], layer = i / cells.Length;
            var floor = floorMin + size * new Vector2(cell % columns + 0.5f, cell / columns + 0.5f) / new Vector2(columns, rows);
            floor += new Vector2(RandomWithin(jitter), RandomWithin(jitter));
            float height = ground.HeightAt(floor - (floorMin + floorMax) / 2) + CellSize * (layer + 0.6f);
            var position = PointAtHeight(floor, height);
            bool hitsBox = boxPositions.Any(box => MathF.Max(MathF.Abs(box.X - position.X), MathF.Abs(box.Z - position.Z)) < minBoxDistance);
            yield return hitsBox ? PointAtHeight(floor, height + boxHeight) : position;
        }
    }

    /// <summary>Returns the point at a certain height that appears at the same place on the screen as a point of the floor.</summary>
    static Vector3 PointAtHeight(Vector2 floor, float height) => new(floor.X, height, floor.Y - lean * height);

    static float RandomWithin(float limit) => (Host.Current.Random.NextSingle() * 2 - 1) * limit;
}
