namespace Tumbletray.Engine;

/// <summary>
/// Collects everything that the interface shows in a frame. The result is a list of quads for each place in the global drawing order, and
/// the window draws the pictures of the cameras in between. Corners are screen points: interface units from the centre, with y pointing up.
/// </summary>
sealed class FramePainter : Painter
{
    /// <summary>
    /// A part of a sprite. Its corners belong to (0,0) (1,0) (1,1) (0,1) of <paramref name="Part"/>, with y pointing up.
    /// </summary>
    /// <param name="SpriteScale">The size of the sprite in its node compared with its natural one.</param>
    /// <param name="NodeScale">The scale of the node on the screen.</param>
    /// <param name="SoftEdge">The index in <see cref="SoftEdges"/>.</param>
    public readonly record struct Quad(
        Sprite? Sprite, Corners Corners, Area Part, uint Colour, Area Clip, float SpriteScale, float NodeScale, int SoftEdge);

    const float MinAlpha = 0.002f, MinScale = 0.001f;

    readonly List<SoftEdge> softEdges = [SoftEdge.None];
    readonly SpriteFinder pendingFinder, coveredFinder;
    List<Quad> quads = [];
    PaintScope root;
    PendingViews? pendingViews;
    bool includesCovered;

    public FramePainter() : base([])
    {
        pendingFinder = new(Requests, entersCovered: false);
        coveredFinder = new(Requests, entersCovered: true);
    }

    /// <summary>The soft edges to which <see cref="Quad.SoftEdge"/> refers; the first one is none.</summary>
    public IReadOnlyList<SoftEdge> SoftEdges => softEdges;

    /// <summary>The quads of each drawing order in use, from back to front.</summary>
    public SortedList<int, List<Quad>> Layers { get; } = [];

    /// <summary>Sprites that are covered or inactive at the moment, but will be visible later.</summary>
    public List<SpriteRequest> CoveredSprites => coveredFinder.Found;

    /// <param name="windowWidth">The width of the window in the screen's units; 0 for one as wide as the screen.</param>
    /// <param name="pendingViews">Hides views whose pictures aren't ready yet; null shows everything at once.</param>
    /// <param name="includesCovered">Whether to fill <see cref="CoveredSprites"/> as well.</param>
    public void Collect(RectNode screen, float windowWidth = 0, PendingViews? pendingViews = null, bool includesCovered = false)
    {
        this.pendingViews = pendingViews;
        this.includesCovered = includesCovered;
        for (int i = 0; i < Layers.Count; i++) Layers.Values[i].Clear();
        softEdges.RemoveRange(1, softEdges.Count - 1);
        Requests.Clear();
        coveredFinder.Found.Clear();
        root = new(screen.Area, windowWidth);
        pendingViews?.BeginFrame();
        Visit(screen, root);
        pendingViews?.EndFrame();
    }

    /// <summary>Adds the particles of a node in the world, at the place where a camera sees the node.</summary>
    public void Add(Particles particles, Camera camera)
    {
        var position = camera.ToScreen(particles.Node.WorldPosition);
        ref readonly var world = ref particles.Node.WorldTransform;
        float scale = new Vector3(world.M11, world.M12, world.M13).Length() * camera.Zoom;
        SetNode(root with { Order = camera.Order, Clip = root.Window }, new(scale, 0, 0, scale, position.X, position.Y));
        particles.Draw(this);
    }

    private protected override bool CanEnter(Node node, in PaintScope scope)
    {
        if (node is { IsLive: true, IsCovered: false }) return true;
        // Covered nodes, and inactive ones that appear soon, are only searched for sprites.
        if (includesCovered) coveredFinder.Find(node, scope);
        return false;
    }

    private protected override bool CanShow(RectNode rect, in PaintScope scope) =>
        !rect.IsPending || pendingViews is null || pendingViews.TryShow(rect, RequestPictures(rect, scope));

    /// <summary>Requests all pictures of a view, including those that appear a moment later, and returns whether they are ready.</summary>
    bool RequestPictures(RectNode view, in PaintScope scope)
    {
        var bounds = BoundsOf(view.Area, TransformOf(view, scope));
        // Things that slide in start beside the view.
        var nearby = new Area(bounds.Min - scope.Screen.Size, bounds.Max + scope.Screen.Size);
        pendingFinder.Found.Clear();
        pendingFinder.Find(view, scope with { Clip = nearby });
        Requests.AddRange(pendingFinder.Found);
        return pendingFinder.Found.TrueForAll(static found => found.Sprite.HasPicture);
    }

    private protected override bool IsVisible(in PaintScope scope, float scale) => scope.Alpha > MinAlpha && scale > MinScale;

    /// <summary>
    /// Adds a soft edge. Sides that don't fade, and those at the edge of the screen, keep the soft edge of the surroundings.
    /// </summary>
    private protected override int AddSoftEdge(in PaintScope scope, in SoftEdge edge)
    {
        Area screen = scope.Screen, outer = edge.Outer, inner = edge.Inner;
        bool fadesLeft = inner.Min.X > outer.Min.X && outer.Min.X > screen.Min.X + 1,
            fadesRight = inner.Max.X < outer.Max.X && outer.Max.X < screen.Max.X - 1,
            fadesBottom = inner.Min.Y > outer.Min.Y && outer.Min.Y > screen.Min.Y + 1,
            fadesTop = inner.Max.Y < outer.Max.Y && outer.Max.Y < screen.Max.Y - 1;
        if (!fadesLeft && !fadesRight && !fadesBottom && !fadesTop) return scope.SoftEdge;
        var enclosing = softEdges[scope.SoftEdge];
        softEdges.Add(new(ReplaceFadingSides(enclosing.Outer, outer), ReplaceFadingSides(enclosing.Inner, inner)));
        return softEdges.Count - 1;

        Area ReplaceFadingSides(in Area old, in Area added) => new(
            new(fadesLeft ? added.Min.X : old.Min.X, fadesBottom ? added.Min.Y : old.Min.Y),
            new(fadesRight ? added.Max.X : old.Max.X, fadesTop ? added.Max.Y : old.Max.Y));
    }

    private protected override void SetNode(in PaintScope scope, in Matrix3x2 transform)
    {
        base.SetNode(scope, transform);
        if (!Layers.TryGetValue(scope.Order, out var layer)) Layers.Add(scope.Order, layer = []);
        quads = layer;
    }

    private protected override bool DrawSafely(RectNode rect)
    {
        int before = quads.Count;
        bool isDrawn = base.DrawSafely(rect);
        if (!isDrawn) quads.RemoveRange(before, quads.Count - before);
        return isDrawn;
    }

    private protected override void AddOnScreen(Sprite? sprite, in Corners corners, in Area part, Colour tint, float spriteScale, in Area clip)
    {
        if (tint.A * current.Alpha <= MinAlpha) return;
        // A background also draws its continuation beside the screen. In a narrow window nobody sees that, so it is skipped.
        // Without the margin of half a unit, rounding would let neighbours of the visible part count as visible.
        if (current.IsExtended && !clip.Shrink(new(0.5f)).Overlaps(corners.Bounds)) return;
        quads.Add(new(sprite, corners, part, tint.Fade(current.Alpha).Packed, clip, spriteScale, nodeScale, current.SoftEdge));
    }
}

/// <summary>A soft edge. Outside the outer area nothing is visible, in the inner one everything; in between the content fades.</summary>
readonly record struct SoftEdge(Area Outer, Area Inner)
{
    public static readonly SoftEdge None = new(new(new(-1e6f), new(1e6f)), new(new(-1e6f), new(1e6f)));

    public float AlphaAt(Vector2 point) =>
        Fade(point.X, Outer.Min.X, Inner.Min.X) * Fade(point.Y, Outer.Min.Y, Inner.Min.Y)
        * Fade(point.X, Outer.Max.X, Inner.Max.X) * Fade(point.Y, Outer.Max.Y, Inner.Max.Y);

    static float Fade(float position, float outer, float inner) =>
        outer == inner ? 1 : Math.Clamp((position - outer) / (inner - outer), 0, 1);
}
