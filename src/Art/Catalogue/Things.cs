using System.Collections.Concurrent;

namespace Tumbletray.Art;

/// <summary>Everything made of clay, ready for use: portraits for the interface, shapes for the board.</summary>
public static class Things
{
    static readonly string cache = UserFolders.Of("Tumbletray").Cache;
    static readonly Portraits portraits = new(Path.Combine(cache, "portraits"));
    static readonly ConcurrentDictionary<(string, float), Sprite> sprites = [];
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

    static Sprite Portrait(string name, float size) => sprites.GetOrAdd((name, size), static key =>
    {
        var (name, size) = key;
        if (Recipe(name) is { } clay) return portraits.Of(name, clay, size, IsFlat(name) ? Vector3.Zero : null);
        Log.Error("art", $"There is no picture of \"{name}\"");
        return StandIns.Sprite;
    });

    static bool IsFlat(string name) => name.StartsWith("frame_", StringComparison.Ordinal) || name.StartsWith("temple_", StringComparison.Ordinal);

    static Clay? Recipe(string name) => ClayIcons.All.GetValueOrDefault(name) ?? ClayModels.All.GetValueOrDefault(name);
}
