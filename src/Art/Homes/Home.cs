namespace Tumbletray.Art;

/// <summary>
/// A home on its piece of land, seen obliquely from above. Each building step is a child with the step's name, which contains everything
/// that the step adds. Positions are measured from the far corner: x along the right wall and z along the left one, both towards the
/// viewer. Moving things have a camera of their own, so that everything else is drawn only once.
/// </summary>
public abstract class Home : Node
{
    /// <summary>The camera's distance, which leaves room for everything in front of it.</summary>
    const float CameraDistance = 12;

    /// <summary>The layers of still and of moving things, each with a camera of its own.</summary>
    protected const int StillLayer = 11, MovingLayer = 12;

    /// <summary>The cameras' zoom in the hall, with which the home fills the screen.</summary>
    readonly float hallZoom;

    /// <summary>
    /// The furniture set to which each thing belongs. All models of a set are loaded when the first of its things is placed, so nobody
    /// waits for homes that aren't shown.
    /// </summary>
    static readonly IReadOnlyDictionary<string, FurnitureSet> setsByThing =
        new[]
        {
            SharedFurniture.All, JunkFurniture.All, Biscuit.BodyParts, BuildingSiteFurniture.All,
            ParlourFurniture.All, KitchenFurniture.All, AtticFurniture.All, GardenFurniture.All, BakeryFurniture.All, LighthouseFurniture.All,
            CatCafeFurniture.All, CatTerraceFurniture.All, HouseBoatFurniture.All, CinemaFurniture.All, TheatreFurniture.All,
        }
        .Select(static pieces => new FurnitureSet(pieces))
        .SelectMany(static set => set.Pieces.Keys.Select(thing => (thing, set)))
        .ToDictionary(StringComparer.Ordinal);

    /// <summary>
    /// Creates a home. Loading its models takes time, so this first announces how many are missing: the home's own, and those that all
    /// homes share.
    /// </summary>
    internal static Home Create<T>(Dictionary<string, SceneryPiece> furniture) where T : Home, new()
    {
        Dictionary<string, SceneryPiece>[] needed = [SharedFurniture.All, JunkFurniture.All, Biscuit.BodyParts, furniture];
        // All things of a dictionary belong to the same set, so the first one finds it.
        var missing = needed.Select(static pieces => setsByThing[pieces.Keys.First()]).Where(static set => !set.IsLoaded);
        AssetRequest.AnnounceParts(missing.Sum(static set => set.Pieces.Count));
        return new T();
    }

    /// <param name="middle">The point that appears in the middle of the screen.</param>
    /// <param name="contents">The building steps, and everything that is there from the start.</param>
    protected Home(Vector3 middle, float zoom, IReadOnlyList<Node> contents)
    {
        hallZoom = zoom;
        // Orders 2 and 3 are behind the hall.
        var eye = new Node("eye") { Angles = new(31, -45, 0), Components = [CreateCamera(StillLayer, order: 2), CreateCamera(MovingLayer, order: 3)] };
        eye.Position = Point(middle.X, middle.Y, middle.Z) - Vector3.Transform(Vector3.UnitZ, eye.Rotation) * CameraDistance;
        Steps = [.. contents.OfType<HomeStep>()];
        Children = [eye, .. contents, .. Steps.SelectMany(static step => step.OldThings)];

        Camera CreateCamera(int layer, int order) => new() { Order = order, Layers = 1u << layer, Zoom = zoom };
    }

    /// <summary>The draw order of the home's first camera. Its second camera takes the next number. 2 is behind the hall.</summary>
    public int Order
    {
        set
        {
            int order = value;
            foreach (var camera in Descendants<Camera>()) camera.Order = order++;
        }
    }

    /// <summary>The position of the home's centre, in UI units from the middle of the screen.</summary>
    public Vector2 Shift
    {
        set
        {
            foreach (var camera in Descendants<Camera>()) camera.Shift = value;
        }
    }

    /// <summary>The size compared with that in the hall.</summary>
    public float Zoom
    {
        set
        {
            foreach (var camera in Descendants<Camera>()) camera.Zoom = value * hallZoom;
        }
    }

    /// <summary>The building steps, in the order in which stars pay for them. In a makeover, the player works on <see cref="Parts"/> instead.</summary>
    public IReadOnlyList<HomeStep> Steps { get; }

    /// <summary>The sky behind the home, with its weather and time of day. Null leaves the current sky as it is.</summary>
    public virtual RectNode? Sky => null;

    /// <summary>Lets the home's cat celebrate something new.</summary>
    public void Cheer()
    {
        foreach (var cat in Descendants<ClipPlayer>()) cat.Play("cheer");
    }

    /// <summary>Shows the home with this many steps built.</summary>
    /// <param name="showsNext">Whether the step after them is shown as a transparent preview.</param>
    public void Show(int built, bool showsNext = false)
    {
        for (int i = 0; i < Steps.Count; i++) Steps[i].Show(i < built, showsNext && i == built);
    }

    /// <summary>
    /// The same steps, grouped for makeovers, in which the player improves the parts of a home in any order. Steps with the same name are
    /// variants of one part, and the first is how the player finds it. A part with only one step is either there or not.
    /// </summary>
    public IReadOnlyList<HomeStep[]> Parts => field ??= [.. Steps.GroupBy(static step => step.Name).Select(static variants => variants.ToArray())];

    /// <summary>Shows a part as it is after this many improvements.</summary>
    public void ShowPart(int part, int variant)
    {
        var variants = Parts[part];
        if (variants.Length == 1)
        {
            variants[0].Show(isBuilt: variant > 0);
            return;
        }
        for (int i = 0; i < variants.Length; i++) variants[i].Show(isBuilt: i == variant);
    }

    /// <summary>Shows a part that isn't built yet as a transparent preview.</summary>
    public void ShowPreview(int part) => Parts[part][0].Show(isBuilt: false, isPreview: true);

    /// <summary>Improves a part: replaces its previous variant by this one, with an animation.</summary>
    public void Build(int part, int variant)
    {
        var variants = Parts[part];
        if (variants.Length == 1)
        {
            variants[0].Build();
            return;
        }
        variants[variant - 1].Disappear();
        variants[variant].Build();
    }

    /// <summary>Returns the middle of a step as the camera sees it, in UI units from the middle of the screen.</summary>
    public Vector2 ScreenPositionOf(int step) => ScreenPositionOf(Steps[step]);

    /// <summary>
    /// Returns the middle of a step's large models, in the same units. Small ones, such as cushions and pictures, would move the point.
    /// </summary>
    public Vector2 ScreenPositionOf(HomeStep step)
    {
        var models = step.Descendants<Model>().ToArray();
        if (models.Length == 0) return Vector2.Zero;
        var camera = Descendants<Camera>().First();
        float minScale = 0.7f * models.Max(static model => model.Scale);
        Vector2[] positions = [.. models.Where(model => model.Scale >= minScale).Select(model => camera.ToScreen(model.Node.WorldPosition))];
        return (positions.Aggregate(Vector2.Min) + positions.Aggregate(Vector2.Max)) / 2;
    }

    /// <summary>Returns the recipe of a thing from any home, for pictures.</summary>
    internal static Clay RecipeOf(string name) => setsByThing[name].Pieces[name].UnitRecipe;

    /// <summary>The recipes of all homes, with their names.</summary>
    public static IEnumerable<(string Name, Clay Recipe)> AllRecipes =>
        setsByThing.Values.Distinct().SelectMany(static set => set.Pieces).Select(static piece => (piece.Key, piece.Value.UnitRecipe));

    sealed class FurnitureSet(Dictionary<string, SceneryPiece> pieces)
    {
        readonly Lazy<IReadOnlyDictionary<string, ClayModel>> models =
            new(() => Things.LoadDetailed("homes", pieces.ToDictionary(piece => piece.Key, piece => piece.Value.UnitRecipe)));

        public Dictionary<string, SceneryPiece> Pieces => pieces;

        public bool IsLoaded => models.IsValueCreated;

        public ClayModel ModelOf(string thing) => models.Value[thing];
    }

    /// <summary>Converts a position in the home to one in the node tree, where z points away from the viewer.</summary>
    protected static Vector3 Point(float x, float y, float z) => new(x, y, -z);

    protected static HomeStep Step(string name, params IReadOnlyList<Node> things) => new(name, things);

    /// <summary>Places a thing, turned by this many degrees. At 0 its back is to the right wall, at 90 to the left one.</summary>
    protected static Node Put(string thing, float x, float y, float z, float turn = 0) => Put(thing, Point(x, y, z), turn);

    protected static Node Put(string thing, Vector3 position, float turn = 0, Vector3? stretch = null, Colour? tint = null) =>
        CreateNode(thing, StillLayer, position, new(0, -turn, 0), stretch ?? Vector3.One, tint ?? Colour.White);

    /// <summary>The light of a lamp on everything around it.</summary>
    protected static Node Glow(float x, float y, float z, float size, int colour) => PlaceEffect(new()
    {
        Sprites = [EffectSprites.Glow], Colours = [colour], TintOverLifetime = [Colour.White.Fade(0.8f)],
        // A single particle that stays
        Burst = 1, Lifetime = (float.MaxValue, float.MaxValue), Size = (size, size),
    }, x, y, z);

    /// <summary>Tints everything with another light, except the things named as luminous.</summary>
    protected void ApplyLight(Colour light, params ReadOnlySpan<string> luminous)
    {
        foreach (var model in Descendants<Model>())
            // A model's parent has the name of the thing.
            if (!luminous.Contains(model.Node.Parent!.Name)) model.Tint *= light;
    }

    protected static Node PlaceEffect(ParticleSettings effect, float x, float y, float z) =>
        new() { Layer = StillLayer, Position = Point(x, y, z), Components = [new Particles(effect)] };

    /// <summary>A part of a character that moves. Its own parts move with it.</summary>
    internal static Node BodyPart(string thing, Vector3 position, params IReadOnlyList<Node> parts)
    {
        var bodyPart = CreateNode(thing, MovingLayer, Point(position.X, position.Y, position.Z), Vector3.Zero, Vector3.One, Colour.White);
        foreach (var part in parts) bodyPart.Add(part);
        return bodyPart;
    }

    static Node CreateNode(string thing, int layer, Vector3 position, Vector3 angles, Vector3 stretch, Colour tint)
    {
        var set = setsByThing[thing];
        var piece = set.Pieces[thing];
        var model = new Model(set.ModelOf(thing)) { Scale = piece.Radius, Tint = tint };
        return new(thing)
        {
            Position = position, Angles = angles, Scale = stretch,
            Children = [new Node { Layer = layer, Position = new(0, piece.CentreHeight, 0), Components = [model] }],
        };
    }

    /// <summary>Biscuit, looking at the player, and its shadow.</summary>
    protected static IEnumerable<Node> Cat(float x, float y, float z) =>
        [ShadowGround(x, y + 0.005f, z, new(1.6f), MovingLayer), new Biscuit { Position = Point(x, y, z), Angles = new(0, -45, 0), Scale = new(1.2f) }];

    /// <summary>An invisible plane that shows the shadows of the things in this layer.</summary>
    protected static Node ShadowGround(float x, float y, float z, Vector2 size, int layer) =>
        new("ground") { Layer = layer, Position = Point(x, y, z), Components = [new ShadowPlane(size)] };
}
