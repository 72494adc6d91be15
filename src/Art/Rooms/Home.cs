namespace Tumbletray.Art;

/// <summary>
/// A home on its piece of land, seen from a corner above. Each child that bears the name of a building step holds what that
/// step brings. Places are told from the corner behind: x along the right wall, z along the left one, both toward the viewer.
/// What moves has a camera of its own, so that all else is drawn only once.
/// </summary>
public abstract class Home : Node
{
    /// <summary>Room for the camera in front of everything.</summary>
    const float Away = 12;

    const int StillLayer = 11, MovingLayer = 12;

    static readonly Lazy<IReadOnlyDictionary<string, ClayModel>> shapes = new(Load);

    static readonly IReadOnlyDictionary<string, Furniture> things =
        new[] { Grounds.Things, Parlour.Things, Biscuit.Things }.SelectMany(family => family).ToDictionary(StringComparer.Ordinal);

    /// <param name="middle">What stands in the middle of the screen.</param>
    protected Home(Vector3 middle, float zoom, IReadOnlyList<Node> parts)
    {
        var eye = new Node("eye") { Angles = new(31, -45, 0), Components = [Eye(StillLayer), Eye(MovingLayer)] };
        eye.Position = Place(middle.X, middle.Y, middle.Z) - Vector3.Transform(Vector3.UnitZ, eye.Rotation) * Away;
        Children = [eye, .. parts];
        Steps = [.. parts.OfType<HomeStep>()];

        Camera Eye(int layer) => new() { Order = layer - StillLayer + 2, Layers = 1u << layer, Zoom = zoom };
    }

    /// <summary>In the order in which they are built.</summary>
    public IReadOnlyList<HomeStep> Steps { get; }

    /// <summary>Shows it with so many steps built.</summary>
    /// <param name="next">The one after them is there already, like a thought.</param>
    public void Show(int built, bool next = false)
    {
        for (int i = 0; i < Steps.Count; i++) Steps[i].Show(i < built, next && i == built);
    }

    /// <summary>The middle of a step as the camera sees it, in interface units from the middle of the screen.</summary>
    public Vector2 SpotOf(int step)
    {
        var models = Steps[step].GetBelow<Model>().ToArray();
        if (models.Length == 0) return Vector2.Zero;
        var eye = GetBelow<Camera>().First();
        var spots = Array.ConvertAll(models, model => eye.ToScreen(model.Node.WorldPosition));
        return (spots.Aggregate(Vector2.Min) + spots.Aggregate(Vector2.Max)) / 2;
    }

    static IReadOnlyDictionary<string, ClayModel> Load() => Things.Fine("homes", things.ToDictionary(thing => thing.Key, thing => thing.Value.InBall));

    protected static Vector3 Place(float x, float y, float z) => new(x, y, -z);

    protected static HomeStep Step(string name, params IReadOnlyList<Node> parts) => new(name, parts);

    /// <summary>A thing turned by so many degrees; 90 looks away from the left wall.</summary>
    protected static Node Put(string thing, float x, float y, float z, float turn = 0) => Put(thing, Place(x, y, z), turn, Vector3.One, Colour.White);

    protected static Node Put(string thing, Vector3 place, float turn, Vector3 stretch, Colour tint) =>
        Shape(thing, StillLayer, place, new(0, -turn, 0), stretch, tint);

    protected static Node Play(ParticleRecipe effect, float x, float y, float z) =>
        new() { Layer = StillLayer, Position = Place(x, y, z), Components = [new Particles(effect)] };

    /// <summary>A part of somebody who moves; its own parts follow it.</summary>
    internal static Node Limb(string thing, Vector3 place, params IReadOnlyList<Node> limbs)
    {
        var limb = Shape(thing, MovingLayer, Place(place.X, place.Y, place.Z), Vector3.Zero, Vector3.One, Colour.White);
        foreach (var next in limbs) limb.Add(next);
        return limb;
    }

    static Node Shape(string thing, int layer, Vector3 place, Vector3 angles, Vector3 stretch, Colour tint)
    {
        var (shape, recipe) = (shapes.Value[thing], things[thing]);
        return new(thing)
        {
            Position = place, Angles = angles, Scale = stretch,
            Children = [new Node { Layer = layer, Position = new(0, recipe.Height, 0), Components = [new Model(shape) { Scale = recipe.Radius, Tint = tint }] }],
        };
    }

    /// <summary>Where the shadows of those who move fall.</summary>
    protected static Node Ground(float x, float y, float z, Vector2 size) =>
        new("ground") { Layer = MovingLayer, Position = Place(x, y, z), Components = [new ShadowPlane(size)] };
}
