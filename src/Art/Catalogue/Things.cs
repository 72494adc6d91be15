using System.Collections.Concurrent;

namespace Tumbletray.Art;

/// <summary>All clay things, ready for use: portraits for the interface and models for the board.</summary>
public static class Things
{
    static readonly string cache = UserFolders.Of("Tumbletray").Cache;
    static readonly Portraits portraits = new(Path.Combine(cache, "portraits")), landscapes = new(Path.Combine(cache, "landscapes"));
    static readonly ConcurrentDictionary<(string, float), Sprite> sprites = [];
    static readonly ConcurrentDictionary<(string, float, Vector3), Sprite> turned = [];
    static readonly ConcurrentDictionary<string, Lazy<ClayModel>> shapes = [];

    /// <summary>
    /// Returns the model of a thing, or null if there is no such thing. The first call waits until the model is loaded or generated.
    /// </summary>
    public static ClayModel? Shape(string name) => Recipe(name) is { } clay
        ? shapes.GetOrAdd(name, _ => new(() => ClayMeshCache.Load(Path.Combine(cache, "shapes"), name, clay))).Value
        : null;

    /// <summary>Returns the models of all things for the board, for picture scenes.</summary>
    internal static IReadOnlyDictionary<string, ClayModel> AllShapes() =>
        ClayModels.All.Keys.AsParallel().ToDictionary(name => name, name => Shape(name)!);

    /// <summary>
    /// Returns models for a scene that is shown large. They keep all triangles on slow machines, too, because such a scene is short or
    /// doesn't move.
    /// </summary>
    internal static IReadOnlyDictionary<string, ClayModel> Fine(string scene, IReadOnlyDictionary<string, Clay> recipes) =>
        ClayMeshCache.Load(Path.Combine(cache, scene), recipes)
            .ToDictionary(shape => shape.Key, shape => shape.Value with { Light = shape.Value.Full, Shadow = shape.Value.Light });

    /// <summary>
    /// Returns the portrait of a thing, or a bright placeholder if there is no such thing. Frames and the temple's parts are seen straight
    /// from the front.
    /// </summary>
    public static Sprite Portrait(string name) => Portrait(name, 160);

    /// <summary>
    /// Returns the same portrait for images of 250 units or more. It is sharper, but takes longer to draw the first time.
    /// </summary>
    public static Sprite LargePortrait(string name) => Portrait(name, 440);

    /// <summary>Returns the same portrait from another side (see <see cref="From"/>), drawn for the size at which it is shown.</summary>
    public static Sprite Portrait(string name, float size, Vector3 turn) => Portrait(name, Model, size, turn);

    /// <summary>Returns the same for a model that is put together when needed.</summary>
    internal static Sprite Portrait(string name, Func<string, Clay> recipe, float size, Vector3 turn) =>
        turned.GetOrAdd((name, size, turn), key => portraits.Of(name, Clay.Later(() => recipe(name)), size, turn));

    /// <summary>
    /// Returns actions that draw pictures and store them, so that pages don't have to wait for them. The most visited places come first,
    /// because they take longest. Portraits and the stages of pop-ups follow. Run the actions in <see cref="SpareTime"/>.
    /// </summary>
    public static IEnumerable<Action> DrawAll(float pixelsPerUnit, float windowWidth)
    {
        Sprite[] places =
        [
            Wallboards.Shop, Wallboards.Dresser, Camp.Picture, Wallboards.Felt, Festival.Podium, Festival.Fairground,
            Wallboards.Corkboard, Wallboards.Letters, GiftStall.Landscape,
        ];
        var pictures = places.Select(place => new Func<Sprite>(() => place.SeenIn(windowWidth)))
            .Concat(ClayIcons.All.Keys.Select(static name => new Func<Sprite>(() => Portrait(name))))
            .Concat(Tabletop.ThingsSeenIn(windowWidth).Select(static thing => new Func<Sprite>(() => thing)))
            .Concat(Stages.All.Select(static stage => new Func<Sprite>(() => Stage(stage.Key, stage.Value.Land, Art.Stage.Wide))))
            .Concat(ClayIcons.All.Keys.Select(static name => new Func<Sprite>(() => LargePortrait(name))));
        return pictures.Select(picture => new Action(() => picture().Keep(pixelsPerUnit)));
    }

    /// <summary>
    /// Returns the angles that turn a model's front <paramref name="side"/> degrees to the right, for a viewer who looks from
    /// <paramref name="above"/> degrees above.
    /// </summary>
    public static Vector3 From(float side, float above)
    {
        const float degree = MathF.PI / 180;
        var ((sinSide, cosSide), (sinAbove, cosAbove)) = (MathF.SinCos(side * degree), MathF.SinCos(above * degree));
        return new Vector3(MathF.Asin(sinAbove * cosSide), MathF.Atan2(sinSide, cosAbove * cosSide), MathF.Atan2(sinAbove * sinSide, cosAbove)) / degree;
    }

    /// <summary>
    /// Returns a vista as the background of a page. The default size is enough for windows of all heights; for a smaller part of a place,
    /// pass its size.
    /// </summary>
    internal static Sprite Landscape(string name, ClayVista vista, Vector2? size = null) => landscapes.Of(name, vista, size ?? new(1080, 2520));

    /// <summary>Returns the same sprite, but stores its picture for later starts, because it takes long to draw.</summary>
    internal static Sprite Kept(Sprite sprite, Sprite? wide = null) => landscapes.Kept(sprite, typeof(Things).Module, wide);

    /// <summary>
    /// Returns a whole place as one square picture, seen from the front. The recipe isn't called before the picture is needed.
    /// </summary>
    internal static Sprite Place(string name, Func<Clay> recipe, float size) => portraits.OfPlace(name, Clay.Later(recipe), size);

    static Sprite Portrait(string name, float size) => sprites.GetOrAdd((name, size), static key =>
    {
        var (name, size) = key;
        if (Recipe(name) is { } clay) return portraits.Of(name, clay, size, TurnOf(name), isPointer: name is "arrow" or "hand");
        Log.Error("art", $"There is no picture of \"{name}\"");
        return StandIns.Sprite;
    });

    /// <summary>Returns the ground of a pop-up's <see cref="Stage"/>, as wide as its panel.</summary>
    internal static Sprite Stage(string place, Clay land, float size) =>
        sprites.GetOrAdd(($"stage {place}", size), _ => portraits.Of($"stage {place}", land, size, Vector3.Zero));

    /// <summary>
    /// Returns the angles at which a thing is shown. Null for the usual view from above and from the side. Steps and nests aren't turned
    /// sideways, because other portraits stand on them.
    /// </summary>
    static Vector3? TurnOf(string name) =>
        name.StartsWith("frame_", StringComparison.Ordinal) || name.StartsWith("temple_", StringComparison.Ordinal) ? Vector3.Zero
        : name.StartsWith("step_", StringComparison.Ordinal) || name == "nest" ? new(24, 0, 0) : null;

    /// <summary>Returns the recipe of a thing from any catalogue, for models that are made of others.</summary>
    internal static Clay Model(string name) => Recipe(name) ?? Clay.StandIn;

    /// <summary>Returns the distance from a thing's centre down to its foot. Most things fill the unit ball almost completely.</summary>
    internal static float FootOf(string name) => name switch
    {
        "hat" => 0.3f, "rowingboat" => 0.4f, "goldbars" => 0.46f, "watermelon" => 0.58f,
        "drum" => 0.6f, "dice" or "kennel" => 0.62f, "giftbox" => 0.66f, "crate" or "paintbucket" or "banana" or "tent" => 0.68f,
        "burger" => 0.7f, "picnicbasket" or "lemon" => 0.72f, "teapot" => 0.74f, "campfire" or "album" or "fuel" => 0.76f,
        "house" or "lantern" => 0.8f,
        _ when name.StartsWith("chest_open", StringComparison.Ordinal) => 0.72f,
        _ when name.StartsWith("chest", StringComparison.Ordinal) => 0.64f,
        _ when name.StartsWith("cup_", StringComparison.Ordinal) => 0.78f,
        _ => 0.88f,
    };

    static Clay? Recipe(string name) => ClayIcons.All.GetValueOrDefault(name) ?? ClayModels.All.GetValueOrDefault(name);
}
