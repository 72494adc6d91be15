namespace Tumbletray.Game;

/// <summary>
/// Where things fall and lie: walls around the part of the screen that a level's view leaves free, and the cameras that
/// look down on it. All lengths are world units; some six things lie side by side.
/// </summary>
sealed class Board : Node
{
    /// <summary>Render layers. What is in the tray is drawn above it, what a tutorial points at above its mask.</summary>
    public const int ItemLayer = 6, TrayLayer = 8, GuideLayer = 10;

    const int ItemOrder = 15, TrayOrder = 25;
    const float Pitch = 65, Distance = 20, Height = 14;

    readonly Room room;
    Area area;

    public Board() : base("Board")
    {
        var (sin, cos) = MathF.SinCos(Pitch * MathF.PI / 180);
        Children =
        [
            Eye = new Node("Eye")
            {
                Position = new(0, sin * Distance, -cos * Distance),
                Angles = new(Pitch, 0, 0),
                Components = [ItemCamera = new() { Order = ItemOrder, Layers = 1 << ItemLayer }, new Camera { Order = TrayOrder, Layers = 1 << TrayLayer }],
            },
            new Node("Floor") { Layer = ItemLayer, Components = [new ShadowPlane(new(12, 16))] },
            room = new Room(-Vector3.One, Vector3.One, lean: cos / sin),
        ];
    }

    /// <summary>Carries the cameras. Seen from it, x and y are places on the screen and z is how far away something is.</summary>
    public Node Eye { get; }

    public Camera ItemCamera { get; }

    /// <summary>Puts the walls around an area of the screen, in world units.</summary>
    public void Fit(in Area free)
    {
        if (area == free) return;
        area = free;
        float depth = 1 / MathF.Sin(Pitch * MathF.PI / 180);
        room.Fit(new(free.Min.X, 0, free.Min.Y * depth), new(free.Max.X, Height, free.Max.Y * depth));
    }

    /// <summary>Places for so many things above each other's reach, from the floor up.</summary>
    public IEnumerable<Vector3> Places(int count)
    {
        const float room = 0.95f, jitter = 0.12f;
        float depth = 1 / MathF.Sin(Pitch * MathF.PI / 180), lean = 1 / MathF.Tan(Pitch * MathF.PI / 180);
        int columns = (int)(area.Width / room), rows = (int)(area.Height * depth / room);
        for (int i = 0; i < count; i++)
        {
            int layer = i / (columns * rows), cell = i % (columns * rows);
            float y = room * (layer + 0.5f);
            yield return new(
                area.Min.X + area.Width * (cell % columns + 0.5f) / columns + Any(jitter), y,
                area.Min.Y * depth + area.Height * depth * (cell / columns + 0.5f) / rows - lean * y + Any(jitter));
        }
    }

    static float Any(float reach) => (Random.Shared.NextSingle() * 2 - 1) * reach;
}
