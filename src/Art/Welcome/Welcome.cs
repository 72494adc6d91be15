using System.Threading.Tasks;

namespace Tumbletray.Art;

/// <summary>The first thing that a player sees: the letters of the game's name drop into place, and toys fall onto a tray.</summary>
public sealed class Welcome : Node
{
    /// <summary>The layer of everything here, which only this view's own camera shows.</summary>
    const int ModelLayer = 13;

    /// <summary>The drawing order between the sky and the progress bar of the start-up view.</summary>
    const int DrawingOrder = 701;

    const float LetterSize = 0.5f, DropHeight = 5, ToySize = 0.5f, ToyInterval = 0.11f, TrayY = -2.3f;

    static readonly (char Letter, uint Colour, float X, float Y, float Lean)[] letters =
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

    static readonly Lazy<IReadOnlyDictionary<string, ClayModel>> models = new(Load);

    readonly Node title;
    readonly ClosedBox walls;

    public Welcome()
    {
        var camera = new Node("camera") { Angles = new(22, 0, 0), Components = [new Camera { Order = DrawingOrder, Layers = 1u << ModelLayer }] };
        // The camera looks at the origin from a distance of 20.
        camera.Position = -Vector3.Transform(Vector3.UnitZ, camera.Rotation) * 20;
        Children =
        [
            camera,
            // Faces the camera. It is nearer than the toys, which fall behind it.
            title = new Node("title")
            {
                Angles = camera.Angles, Position = new Vector3(0, 0, 2) + Vector3.Normalize(camera.Position) * 5,
                Children = [.. letters.Select(CreateLetter)],
            },
            walls = new ClosedBox(new(-2.05f, TrayY, -0.85f), new(2.05f, 14, 0.85f)),
            CreateModel(models.Value["tray"], new(0, TrayY, 0), 2.4f, Vector3.Zero),
        ];
    }

    protected override void OnStart()
    {
        for (int i = 0; i < letters.Length; i++)
            title.Children[i].MoveToY(letters[i].Y, 0.9f, Ease.OutBounce).Delay(i * 0.04f);
        Run(DropToys());
    }

    /// <summary>Freezes everything and switches its physics off, because a level's objects will fall through the same space.</summary>
    public void Stop()
    {
        StopRoutines();
        walls.Active = false;
        foreach (var body in Descendants<Body>()) body.Enabled = false;
    }

    IEnumerator<Wait> DropToys()
    {
        var random = new Random(4);
        foreach (string toy in toys)
        {
            // On the very first start, each model has to be generated. Headless play waits for tracked work.
            var modelTask = Host.Current.TrackWork(Task.Run(() => Things.ModelOf(toy)!));
            yield return ToyInterval;
            yield return Wait.For(modelTask);
            var model = modelTask.Result;
            Vector3 position = new(RandomWithin(1.3f), 6, RandomWithin(0.35f)), angles = new(RandomWithin(40), RandomWithin(50), RandomWithin(60));
            var node = Add(CreateModel(model, position, ToySize, angles));
            node.Add(new Body(CollisionShape.ConvexHull(model.Hull).Scaled(ToySize))).Velocity = new(0, -7, 0);
        }

        // Returns a random number between -limit and limit.
        float RandomWithin(float limit) => (random.NextSingle() * 2 - 1) * limit;
    }

    static Node CreateLetter((char Letter, uint Colour, float X, float Y, float Lean) letter)
    {
        var model = models.Value[ModelName(letter.Letter, letter.Colour)];
        var node = CreateModel(model, new(letter.X, letter.Y + DropHeight, 0), LetterSize, new(0, 0, letter.Lean));
        node.Get<Model>()!.Outline = new(Colour.White, 10);
        return node;
    }

    static Node CreateModel(ClayModel model, Vector3 position, float size, Vector3 angles) =>
        new() { Position = position, Angles = angles, Layer = ModelLayer, Components = [new Model(model) { Scale = size }] };

    static string ModelName(char letter, uint colour) => $"{letter}-{colour:x}";

    static IReadOnlyDictionary<string, ClayModel> Load()
    {
        var recipes = new Dictionary<string, Clay> { ["tray"] = Clay.Deferred(TrayRecipe) };
        foreach (var (letter, colour, _, _, _) in letters) recipes[ModelName(letter, colour)] = Clay.Deferred(() => Letters.Create(letter, colour));
        return Things.LoadDetailed("welcome", recipes);
    }

    static Clay TrayRecipe() =>
        Clay.Box(0.94f, 0.14f, 0.42f, 0.11f, 0xF0A95C).Cut(Clay.Box(0.87f, 0.16f, 0.35f, 0.08f, 0xFFDDA8).Move(0, 0.14f, 0), 0.04f).Move(0, 0.02f, 0);
}
