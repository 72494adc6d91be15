namespace Tumbletray.Engine;

/// <summary>Finds the sprites that a part of the interface will show, without drawing it.</summary>
/// <param name="requests">Receives the sprites that nodes prefetch without showing them.</param>
/// <param name="entersCovered">Whether to look below nodes that are covered.</param>
sealed class SpriteFinder(List<SpriteRequest> requests, bool entersCovered) : Painter(requests)
{
    public List<SpriteRequest> Found { get; } = [];

    /// <summary>Adds the sprites of a subtree to <see cref="Found"/>.</summary>
    public void Find(Node node, in PaintScope scope) => Visit(node, scope);

    private protected override bool CanEnter(Node node, in PaintScope scope) =>
        (node.Active || node is RectNode { PreloadsWhileInactive: true }) && (entersCovered || !node.IsCovered);

    /// <summary>Includes the space beside the screen, from which things slide in, and all of a rectangle that grows from a point.</summary>
    private protected override Area RelevantArea(in Area bounds, in PaintScope scope)
    {
        if (bounds.Size == Vector2.Zero) return scope.Clip;
        var reach = new Vector2(scope.Screen.Width, 0);
        return new(bounds.Min - reach, bounds.Max + reach);
    }

    private protected override void AddOnScreen(Sprite? sprite, in Corners corners, in Area part, Colour tint, float spriteScale, in Area clip)
    {
        // A view may still be growing while it opens. Its pictures are needed in their final size, for a node scale of 1.
        if (sprite is not null && clip.Overlaps(corners.Bounds)) Found.Add(new(sprite, spriteScale, NodeScale: 1, SpriteNeed.Soon));
    }
}
