using System.Collections.Concurrent;

namespace Tumbletray.Art;

/// <summary>Everything made of clay, ready for use: portraits for the interface, shapes for the board.</summary>
public static class Things
{
    static readonly string cache = UserFolders.Of("Tumbletray").Cache;
    static readonly Portraits portraits = new(Path.Combine(cache, "portraits"));
    static readonly ConcurrentDictionary<string, Sprite> sprites = [];
    static readonly Lazy<IReadOnlyDictionary<string, ClayModel>> shapes = new(() => ClayMeshCache.Load(cache, ClayModels.All));

    /// <summary>The first one who asks waits until all are read or baked.</summary>
    public static ClayModel? Shape(string name) => shapes.Value.GetValueOrDefault(name);

    /// <summary>Null when there is no such thing. Frames are seen straight from the front.</summary>
    public static Sprite? Portrait(string name) =>
        (ClayIcons.All.GetValueOrDefault(name) ?? ClayModels.All.GetValueOrDefault(name)) is { } clay
            ? sprites.GetOrAdd(name, _ => portraits.Of(name, clay, 160, name.StartsWith("frame_", StringComparison.Ordinal) ? Vector3.Zero : null))
            : null;
}
