namespace Tumbletray.Game;

/// <summary>
/// The board on which objects fall and lie. It has walls around the part of the screen that the level's view leaves free, and cameras that
/// look down on it. All lengths are in world units. The screen is five of them wide.
/// </summary>
sealed class Board : Node
{
    /// <summary>Render layers. Objects in the tray or under a finger are drawn in front of all others.</summary>
    public const int ItemLayer = 6, TrayLayer = 8;

    /// <summary>The drawing orders of the two layers, among those of the interface.</summary>
    const int ItemOrder = 15, TrayOrder = 25;

    const float Pitch = 65, Distance = 20, Height = 14;

    /// <summary>The space that each object takes at first, before the heap settles.</summary>
    const float Cell = 1.06f;

    /// <summary>The minimum distance from the walls at which single objects fall.</summary>
    const float FromWall = 0.6f;

    static readonly (float Sin, float Cos) slope = MathF.SinCos(Pitch * MathF.PI / 180);

    /// <summary>How far a point has to move toward the viewer with each unit of height to stay at the same place on the screen.</summary>
    static readonly float lean = slope.Cos / slope.Sin;

    /// <summary>The direction away from the viewer. An object that moves along it stays at the same place on the screen.</summary>
    public static readonly Vector3 Away = new(0, -slope.Sin, slope.Cos);

    readonly Room room;
    readonly Basin ground = new();
    Vector2 low, high;
    float rise;

    public Board() : base("Board") => Children =
    [
        Eye = new Node("Eye")
        {
            Position = new(0, slope.Sin * Distance, -slope.Cos * Distance),
            Angles = new(Pitch, 0, 0),
            Components =
            [
                ItemCamera = new() { Order = ItemOrder, Layers = 1 << ItemLayer },
                new Camera { Order = TrayOrder, Layers = 1 << TrayLayer },
            ],
        },
        ground,
        room = new Room(-Vector3.One, Vector3.One, lean),
    ];

    /// <summary>The node that carries the cameras. In its space, x and y are the position on the screen and z is the distance.</summary>
    public Node Eye { get; }

    public Camera ItemCamera { get; }

    /// <summary>The colour of full shadow on the ground.</summary>
    public Colour Shade
    {
        set => ground.Shade = value;
    }

    /// <summary>Shifts the picture of the whole board, in interface units.</summary>
    public Vector2 Shift
    {
        set => ItemCamera.Shift = value;
    }

    public Vector3 Middle => new((low.X + high.X) / 2, 0, (low.Y + high.Y) / 2);

    /// <summary>
    /// Returns where a box stands, given as fractions of the board's width and depth from its middle. It stands so high that objects roll
    /// off it.
    /// </summary>
    public Vector3 BoxPlace(Vector2 part)
    {
        const float plinth = 0.4f;
        var place = part * (high - low);
        return Middle + new Vector3(place.X, ground.HeightAt(place) + plinth, place.Y);
    }

    /// <summary>
    /// The ground's height at the walls. The higher it is, the closer objects roll together. Takes effect with the next <see cref="Fit"/>.
    /// </summary>
    public float Rise { get; set; } = 1;

    /// <summary>Places the walls around an area of the screen, in world units.</summary>
    public void Fit(in Area free)
    {
        var (newLow, newHigh) = (free.Min with { Y = free.Min.Y / slope.Sin }, free.Max with { Y = free.Max.Y / slope.Sin });
        if (low == newLow && high == newHigh && rise == Rise) return;
        (low, high, rise) = (newLow, newHigh, Rise);
        room.Fit(new(low.X, 0, low.Y), new(high.X, Height, high.Y));
        ground.Fit(high - low, rise);
        ground.Position = Middle;
    }

    /// <summary>
    /// Returns a point above any heap that appears at the same place on the screen as the given one. The walls may shift it.
    /// </summary>
    public Vector3 Above(Vector3 place)
    {
        const float height = 5;
        var wall = new Vector2(FromWall);
        return At(Vector2.Clamp(new(place.X, place.Z + lean * place.Y), low + wall, high - wall), height);
    }

    /// <summary>Sets objects out upright, in rows of three. They stay there.</summary>
    public void SetOut(IReadOnlyList<MatchModel> things)
    {
        const float gap = 1.55f, height = 0.5f, delay = 0.06f;
        for (int i = 0; i < things.Count; i++)
        {
            var place = (low + high) / 2 + gap * new Vector2(i % 3 - 1, 1 - i / 3);
            var node = things[i].Node;
            node.WorldPosition = At(place, ground.HeightAt(place - (low + high) / 2) + height);
            node.WorldRotation = Eye.WorldRotation * MatchModel.Facing;
            things[i].Appear(delay * i);
        }
    }

    /// <summary>
    /// Pours objects onto the board. Each flies in from above the screen to a free place, the first ones lowest, and falls from there.
    /// </summary>
    /// <param name="raised">How many of the last objects wait until the others have settled, and so end up on top.</param>
    /// <param name="standing">The positions of boxes that already stand there.</param>
    public IEnumerator<Wait> Pour(IReadOnlyList<MatchModel> things, int raised, IReadOnlyList<Vector3> standing)
    {
        const float flight = 0.42f, shower = 0.4f, speed = 9, spin = 7, near = 0.8f, settled = 0.9f;
        var falls = new (Vector3 From, Vector3 To, float Start)[things.Count];
        int flying = 0;
        ground.Deepen(shower + 2 * flight);
        foreach (var place in Places(things.Count, standing))
        {
            var to = Eye.FromWorld(place);
            Vector3 from = new(to.X * 1.5f, to.Y + 9 + Any(1), to.Z - 8);
            float start = shower * flying / things.Count + Any(0.06f);
            bool isRaised = flying >= things.Count - raised;
            falls[flying] = (from, to, isRaised ? start + settled : start);
            flying++;
        }
        for (float time = 0; flying > 0; time += Host.Current.Clock.Delta)
        {
            for (int i = 0; i < falls.Length; i++)
            {
                var thing = things[i];
                var (from, to, start) = falls[i];
                float t = MathF.Min((time - start) / flight, 1);
                if (t < 0) continue;
                if (thing.IsOnBoard)
                {
                    float fall = t * (0.4f + 0.6f * t);
                    thing.Node.WorldPosition = Eye.ToWorld(Vector3.Lerp(from, to, fall));
                    thing.Node.Scale = thing.Size * (1 + near * (1 - fall));
                    if (t < 1) continue;
                    thing.Release(speed * Away, new(Any(spin), Any(spin), Any(spin)));
                }
                falls[i].Start = float.MaxValue;
                flying--;
            }
            yield return Wait.Frame;
        }
    }

    /// <summary>Adds an object to the heap: it grows in the air above a random place and falls.</summary>
    public void Drop(MatchModel thing)
    {
        const float spin = 4;
        var random = Host.Current.Random;
        var place = low + (high - low) * new Vector2(random.NextSingle(), random.NextSingle());
        thing.Node.WorldPosition = Above(new(place.X, 0, place.Y));
        thing.Join(2 * Away, new(Any(spin), Any(spin), Any(spin)));
    }

    /// <summary>Returns places for a number of objects, layer by layer from the ground up, in random order within each layer.</summary>
    IEnumerable<Vector3> Places(int count, IReadOnlyList<Vector3> standing)
    {
        const float jitter = 0.15f, boxHeight = 1.6f, boxWidth = 1.2f;
        var size = high - low;
        var (columns, rows) = ((int)(size.X / Cell), (int)(size.Y / Cell));
        int[] cells = Enumerable.Range(0, columns * rows).ToArray();
        for (int i = 0; i < count; i++)
        {
            int place = i % cells.Length;
            if (place == 0) Host.Current.Random.Shuffle(cells);
            var middle = low + size * new Vector2(cells[place] % columns + 0.5f, cells[place] / columns + 0.5f) / new Vector2(columns, rows);
            middle += new Vector2(Any(jitter), Any(jitter));
            float height = ground.HeightAt(middle - (low + high) / 2) + Cell * (i / cells.Length + 0.6f);
            var to = At(middle, height);
            bool isInBox = standing.Any(box => MathF.Max(MathF.Abs(box.X - to.X), MathF.Abs(box.Z - to.Z)) < boxWidth);
            yield return isInBox ? At(middle, height + boxHeight) : to;
        }
    }

    /// <summary>Returns the point at a certain height that appears at the same place on the screen as a point of the floor.</summary>
    static Vector3 At(Vector2 floor, float height) => new(floor.X, height, floor.Y - lean * height);

    static float Any(float reach) => (Host.Current.Random.NextSingle() * 2 - 1) * reach;
}
