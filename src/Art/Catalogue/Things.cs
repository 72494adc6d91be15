using System.Collections.Concurrent;

namespace Tumbletray.Art;

/// <summary>Everything made of clay, ready for use: portraits for the interface, shapes for the board.</summary>
public static class Things
{
    static readonly string cache = UserFolders.Of("Tumbletray").Cache;
    static readonly Portraits portraits = new(Path.Combine(cache, "portraits")), landscapes = new(Path.Combine(cache, "landscapes"));
    static readonly ConcurrentDictionary<(string, float), Sprite> sprites = [];
    static readonly ConcurrentDictionary<(string, float, Vector3), Sprite> turned = [];
    static readonly ConcurrentDictionary<string, Lazy<ClayModel>> shapes = [];

    /// <summary>The first one who asks waits until it is read or baked. Null when there is no such thing.</summary>
    public static ClayModel? Shape(string name) => Recipe(name) is { } clay
        ? shapes.GetOrAdd(name, _ => new(() => ClayMeshCache.Load(Path.Combine(cache, "shapes"), name, clay))).Value
        : null;

    /// <summary>Every thing there is for the board, to be looked at.</summary>
    internal static IReadOnlyDictionary<string, ClayModel> AllShapes() =>
        ClayModels.All.Keys.AsParallel().ToDictionary(name => name, name => Shape(name)!);

    /// <summary>
    /// The shapes of a scene that is seen large. They keep all their triangles on slow machines too: such a scene stands still
    /// or is short.
    /// </summary>
    internal static IReadOnlyDictionary<string, ClayModel> Fine(string scene, IReadOnlyDictionary<string, Clay> recipes) =>
        ClayMeshCache.Load(Path.Combine(cache, scene), recipes)
            .ToDictionary(shape => shape.Key, shape => shape.Value with { Light = shape.Value.Full, Shadow = shape.Value.Light });

    /// <summary>A picture that can't be overlooked when there is no such thing. Frames and the temple are seen straight from the front.</summary>
    public static Sprite Portrait(string name) => Portrait(name, 160);

    /// <summary>The same for pictures that are 250 units and more: sharp, but slower to draw the first time.</summary>
    public static Sprite LargePortrait(string name) => Portrait(name, 440);

    /// <summary>The same seen from another side (<see cref="From"/>) and drawn for the size in which it is shown.</summary>
    public static Sprite Portrait(string name, float size, Vector3 turn) => Portrait(name, Model, size, turn);

    /// <summary>The same of something that is put together as needed.</summary>
    internal static Sprite Portrait(string name, Func<string, Clay> recipe, float size, Vector3 turn) =>
        turned.GetOrAdd((name, size, turn), key => portraits.Of(name, Clay.Later(() => recipe(name)), size, turn));

    /// <summary>
    /// Draws all there is, one after the other, so that no page ever has to wait for it: the places where everybody comes, which take longest,
    /// then icons and large portraits. A part of <see cref="SpareTime"/>.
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

    /// <summary>Turns a model's nose by so many degrees from the viewer to the right, for somebody who looks from so many degrees above.</summary>
    public static Vector3 From(float side, float above)
    {
        const float degree = MathF.PI / 180;
        var ((sinSide, cosSide), (sinAbove, cosAbove)) = (MathF.SinCos(side * degree), MathF.SinCos(above * degree));
        return new Vector3(MathF.Asin(sinAbove * cosSide), MathF.Atan2(sinSide, cosAbove * cosSide), MathF.Atan2(sinAbove * sinSide, cosAbove)) / degree;
    }

    /// <summary>What lies behind a whole page, in windows of all heights; or a piece of a place, in a size of its own.</summary>
    internal static Sprite Landscape(string name, ClayVista vista, Vector2? size = null) => landscapes.Of(name, vista, size ?? new(1080, 2520));

    /// <summary>The same picture, kept for later starts because it takes long to draw.</summary>
    internal static Sprite Kept(Sprite sprite, Sprite? wide = null) => landscapes.Kept(sprite, typeof(Things).Module, wide);

    /// <summary>A whole place as one square picture, seen from the front. Nothing is worked out before somebody looks at it.</summary>
    internal static Sprite Place(string name, Func<Clay> recipe, float size) => portraits.OfPlace(name, Clay.Later(recipe), size);

    static Sprite Portrait(string name, float size) => sprites.GetOrAdd((name, size), static key =>
    {
        var (name, size) = key;
        if (Recipe(name) is { } clay) return portraits.Of(name, clay, size, TurnOf(name), isPointer: name is "arrow" or "hand");
        Log.Error("art", $"There is no picture of \"{name}\"");
        return StandIns.Sprite;
    });

    /// <summary>The land of a pop-up's <see cref="Stage"/>, as wide as its panel.</summary>
    internal static Sprite Stage(string place, Clay land, float size) =>
        sprites.GetOrAdd(($"stage {place}", size), _ => portraits.Of($"stage {place}", land, size, Vector3.Zero));

    /// <summary>Null for the usual look from above and from the side. On steps things stand that are seen by themselves.</summary>
    static Vector3? TurnOf(string name) =>
        name.StartsWith("frame_", StringComparison.Ordinal) || name.StartsWith("temple_", StringComparison.Ordinal) ? Vector3.Zero
        : name.StartsWith("step_", StringComparison.Ordinal) || name == "nest" ? new(24, 0, 0) : null;

    /// <summary>Whatever bears that name in a catalogue, for models that are put together of others.</summary>
    internal static Clay Model(string name) => Recipe(name) ?? Clay.StandIn;

    /// <summary>How far below its middle a thing stands; most fill the ball that holds them.</summary>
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
