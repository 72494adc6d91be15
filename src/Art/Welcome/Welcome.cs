using System.Threading.Tasks;

namespace Tumbletray.Art;

/// <summary>The first scene that a player sees: the letters of the game's name drop into place, and toys fall onto a tray.</summary>
public sealed class Welcome : Node
{
    const int OwnLayer = 13;

    const float LetterSize = 0.5f, Drop = 5, ToySize = 0.5f, ToyPause = 0.11f, TrayHeight = -2.3f;

    static readonly (char Letter, uint Colour, float X, float Y, float Lean)[] name =
    [
        ('T', 0xF2465A, -1.92f, 3.06f, 9), ('U', 0xFF8F2B, -1.2f, 3.24f, 5), ('M', 0xFFC21F, -0.36f, 3.33f, 2),
        ('B', 0x54C24A, 0.49f, 3.31f, -3), ('L', 0x35A8F5, 1.2f, 3.22f, -6), ('E', 0x9A62F0, 1.86f, 3.06f, -9),
        ('T', 0x35A8F5, -1.14f, 2.16f, 7), ('R', 0xF2465A, -0.42f, 2.28f, 3), ('A', 0xFF8F2B, 0.4f, 2.28f, -3), ('Y', 0x54C24A, 1.14f, 2.16f, -7),
    ];

    static readonly string[] toys =
    [
        "bear", "donut", "frog", "strawberry", "penguin", "duck", "cupcake", "octopus", "pig", "cherry",
        "robot", "ladybug", "banana", "chick", "beachball", "fox", "panda", "turtle", "icecream", "crab",
    ];

    static readonly Lazy<IReadOnlyDictionary<string, ClayModel>> shapes = new(Load);

    readonly Node sign;
    readonly Room room;

    public Welcome()
    {
        var eye = new Node("eye") { Angles = new(22, 0, 0), Components = [new Camera { Order = 701, Layers = 1u << OwnLayer }] };
        eye.Position = -Vector3.Transform(Vector3.UnitZ, eye.Rotation) * 20;
        Children =
        [
            eye,
            // Upright and facing the camera, in front of the toys, which fall past behind it.
            sign = new Node("sign")
            {
                Angles = eye.Angles, Position = new Vector3(0, 0, 2) + Vector3.Normalize(eye.Position) * 5,
                Children = [.. name.Select(Letter)],
            },
            room = new Room(new(-2.05f, TrayHeight, -0.85f), new(2.05f, 14, 0.85f)),
            Show(shapes.Value["tray"], new(0, TrayHeight, 0), 2.4f, Vector3.Zero),
        ];
    }

    protected override void OnStart()
    {
        for (int i = 0; i < name.Length; i++)
            sign.Children[i].MoveToY(name[i].Y, 0.9f, Ease.OutBounce).Delay(i * 0.04f);
        Run(Tumble());
    }

    /// <summary>Freezes everything and switches its physics off. The next scene with falling things uses the same space.</summary>
    public void Stop()
    {
        StopRoutines();
        room.Active = false;
        foreach (var body in GetBelow<Body>()) body.Enabled = false;
    }

    IEnumerator<Wait> Tumble()
    {
        var dice = new Random(4);
        foreach (string toy in toys)
        {
            // On the very first start, each model has to be generated first.
            var shape = Host.Current.Expect(Task.Run(() => Things.Shape(toy)!));
            yield return ToyPause;
            yield return Wait.For(shape);
            var falling = Add(Show(shape.Result, new(Between(1.3f), 6, Between(0.35f)), ToySize, new(Between(40), Between(50), Between(60))));
            falling.Add(new Body(Solid.Around(shape.Result.Hull).Scaled(ToySize))).Velocity = new(0, -7, 0);
        }

        float Between(float most) => (dice.NextSingle() * 2 - 1) * most;
    }

    static Node Letter((char Letter, uint Colour, float X, float Y, float Lean) letter)
    {
        var shown = Show(shapes.Value[NameOf(letter.Letter, letter.Colour)], new(letter.X, letter.Y + Drop, 0), LetterSize, new(0, 0, letter.Lean));
        shown.Get<Model>()!.Outline = new(Colour.White, 10);
        return shown;
    }

    static Node Show(ClayModel shape, Vector3 place, float size, Vector3 angles) =>
        new() { Position = place, Angles = angles, Layer = OwnLayer, Components = [new Model(shape) { Scale = size }] };

    static string NameOf(char letter, uint colour) => $"{letter}-{colour:x}";

    static IReadOnlyDictionary<string, ClayModel> Load()
    {
        var recipes = new Dictionary<string, Clay> { ["tray"] = Clay.Later(Tray) };
        foreach (var (letter, colour, _, _, _) in name) recipes[NameOf(letter, colour)] = Clay.Later(() => Letters.Of(letter, colour));
        return Things.Fine("welcome", recipes);
    }

    static Clay Tray() =>
        Clay.Box(0.94f, 0.14f, 0.42f, 0.11f, 0xF0A95C).Cut(Clay.Box(0.87f, 0.16f, 0.35f, 0.08f, 0xFFDDA8).Move(0, 0.14f, 0), 0.04f).Move(0, 0.02f, 0);
}
