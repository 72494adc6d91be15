using System.Collections.Concurrent;

namespace Tumbletray.Art;

/// <summary>All clay things, ready for use: sprites for the interface and models for the board.</summary>
public static class Things
{
    static readonly string cacheFolder = UserFolders.ForGame("Tumbletray").Cache;
    static readonly ClaySprites thingSprites = new(Path.Combine(cacheFolder, "portraits")), landscapes = new(Path.Combine(cacheFolder, "landscapes"));
    static readonly ConcurrentDictionary<(string Name, float Size), Sprite> sprites = [];
    static readonly ConcurrentDictionary<(string Name, float Size, Vector3 Angles), Sprite> turnedSprites = [];
    static readonly ConcurrentDictionary<string, Lazy<ClayModel>> models = [];

    /// <summary>
    /// Returns the model of a thing, or null if there is no such thing. The first call waits until the model is loaded or generated.
    /// </summary>
    public static ClayModel? ModelOf(string name) => FindRecipe(name) is { } clay
        ? models.GetOrAdd(name, _ => new(() => ClayMeshCache.Load(Path.Combine(cacheFolder, "shapes"), name, clay))).Value
        : null;

    /// <summary>Returns the models of all things for the board, for picture scenes.</summary>
    internal static IReadOnlyDictionary<string, ClayModel> AllModels() =>
        ClayModels.All.Keys.AsParallel().ToDictionary(name => name, name => ModelOf(name)!);

    /// <summary>
    /// Returns models that are shown large, as in homes. They keep all triangles on slow machines, too, because such views are short or don't
    /// move.
    /// </summary>
    /// <param name="folder">The name of the folder in which the finished models are stored for later starts.</param>
    internal static IReadOnlyDictionary<string, ClayModel> LoadDetailed(string folder, IReadOnlyDictionary<string, Clay> recipes) =>
        ClayMeshCache.Load(Path.Combine(cacheFolder, folder), recipes)
            .ToDictionary(model => model.Key, model => model.Value with { SimpleMesh = model.Value.FullMesh, ShadowMesh = model.Value.SimpleMesh });

    /// <summary>
    /// Returns the sprite of a thing, or a bright placeholder if there is no such thing. Frames and the temple's parts are seen straight from
    /// the front.
    /// </summary>
    public static Sprite SpriteOf(string name) => SpriteOf(name, size: 160);

    /// <summary>
    /// Returns the sprite of a thing for images of 250 units or more. It is sharper, but takes longer to draw the first time.
    /// </summary>
    public static Sprite LargeSpriteOf(string name) => SpriteOf(name, size: 440);

    /// <summary>Returns the sprite of a thing from another side (see <see cref="AnglesFrom"/>), drawn for the size at which it is shown.</summary>
    public static Sprite SpriteOf(string name, float size, Vector3 angles) => SpriteOf(name, RecipeOf, size, angles);

    /// <summary>Returns the sprite of a thing that isn't in the catalogue. Its recipe is created when the sprite is drawn.</summary>
    internal static Sprite SpriteOf(string name, Func<string, Clay> recipe, float size, Vector3 angles) =>
        turnedSprites.GetOrAdd((name, size, angles), _ => thingSprites.Create(name, Clay.Deferred(() => recipe(name)), size, angles));

    /// <summary>
    /// Returns actions that draw pictures and store them, so that pages don't have to wait for them. The backgrounds of the most visited
    /// pages come first, because they take longest. The sprites of things and the scenes of pop-ups follow. Run the actions in
    /// <see cref="BackgroundWork"/>.
    /// </summary>
    public static IEnumerable<Action> GetDrawingTasks(float pixelsPerUnit, float windowWidth)
    {
        Sprite[] backgrounds =
        [
            Wallboards.Shop, Wallboards.Dresser, Camp.Picture, Wallboards.Felt, Festival.PrizeStage, Festival.Fairground,
            Wallboards.Corkboard, Wallboards.Letters, GiftStall.Landscape,
        ];
        // Functions, because even the sprites of things that aren't needed soon take time to create.
        Func<Sprite>[] getSprites =
        [
            .. backgrounds.Select(background => new Func<Sprite>(() => background.ForWindow(windowWidth))),
            .. ClayIcons.All.Keys.Select(static name => new Func<Sprite>(() => SpriteOf(name))),
            .. Tabletop.SideSprites(windowWidth).Select(static sprite => new Func<Sprite>(() => sprite)),
            .. PopUpScenes.All.Select(static scene => new Func<Sprite>(() => SpriteOfGround(scene.Key, scene.Value.Ground, PopUpScene.DrawnWidth))),
            .. ClayIcons.All.Keys.Select(static name => new Func<Sprite>(() => LargeSpriteOf(name))),
        ];
        return getSprites.Select(getSprite => new Action(() => getSprite().DrawToCache(pixelsPerUnit)));
    }

    /// <summary>
    /// Returns the angles that turn a model's front <paramref name="side"/> degrees to the right, for a viewer who looks from
    /// <paramref name="above"/> degrees above.
    /// </summary>
    public static Vector3 AnglesFrom(float side, float above)
    {
        const float degree = MathF.PI / 180;
        var (sinSide, cosSide) = MathF.SinCos(side * degree);
        var (sinAbove, cosAbove) = MathF.SinCos(above * degree);
        return new Vector3(MathF.Asin(sinAbove * cosSide), MathF.Atan2(sinSide, cosAbove * cosSide), MathF.Atan2(sinAbove * sinSide, cosAbove)) / degree;
    }

    /// <summary>
    /// Returns the picture of a landscape or of another group of clay objects.
    /// </summary>
    /// <param name="size">The size in interface units. By default, the picture fills a page in windows of all heights.</param>
    internal static Sprite SpriteOfVista(string name, ClayVista vista, Vector2? size = null) => landscapes.Create(name, vista, size ?? new(1080, 2520));

    /// <summary>
    /// Returns a copy of a sprite that takes long to draw. The copy's picture is stored for later starts. <paramref name="wideVersion"/> is
    /// shown in wide windows.
    /// </summary>
    internal static Sprite Cached(Sprite sprite, Sprite? wideVersion = null) =>
        landscapes.Cached(sprite, typeof(Things).Module, wideVersion);

    /// <summary>
    /// Returns a group of things, such as a camp with its tents, as one square picture from the front. The recipe isn't called before the
    /// picture is needed.
    /// </summary>
    internal static Sprite FrontViewOf(string name, Func<Clay> recipe, float size) => thingSprites.CreateFrontView(name, Clay.Deferred(recipe), size);

    static Sprite SpriteOf(string name, float size) => sprites.GetOrAdd((name, size), static key =>
    {
        var (name, size) = key;
        if (FindRecipe(name) is { } clay) return thingSprites.Create(name, clay, size, AnglesOf(name), isPointer: name is "arrow" or "hand");
        Log.Error("art", $"There is no picture of \"{name}\"");
        return Placeholders.Sprite;
    });

    /// <summary>Returns the ground of a <see cref="PopUpScene"/>, as wide as the pop-up's panel.</summary>
    internal static Sprite SpriteOfGround(string scene, Clay ground, float size) =>
        sprites.GetOrAdd(($"ground of {scene}", size), _ => thingSprites.Create($"ground of {scene}", ground, size, Vector3.Zero));

    /// <summary>
    /// Returns the angles at which a thing is shown. Null for the usual view from above and from the side. Steps and nests aren't turned
    /// sideways, because other sprites stand on them.
    /// </summary>
    static Vector3? AnglesOf(string name)
    {
        if (name.StartsWith("frame_", StringComparison.Ordinal) || name.StartsWith("temple_", StringComparison.Ordinal)) return Vector3.Zero;
        if (name.StartsWith("step_", StringComparison.Ordinal) || name == "nest") return new(24, 0, 0);
        return null;
    }

    /// <summary>Returns the recipe of a thing from any catalogue, for models that are made of others.</summary>
    internal static Clay RecipeOf(string name) => FindRecipe(name) ?? Clay.Placeholder;

    /// <summary>Returns the distance from a thing's centre down to its foot. Most things fill the unit ball almost completely.</summary>
    internal static float FootDepth(string name) => name switch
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

    static Clay? FindRecipe(string name) => ClayIcons.All.GetValueOrDefault(name) ?? ClayModels.All.GetValueOrDefault(name);
}
