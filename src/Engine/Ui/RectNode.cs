namespace Tumbletray.Engine;

/// <summary>
/// A node of the interface: a rectangle in units of the screen, which is 1080 units wide and centred in a window that may be wider.
/// <see cref="Anchor"/> attaches the rectangle to a point or a stretch of its parent's rectangle. Its <see cref="Pivot"/> lies
/// <see cref="Offset"/> away from there.
/// </summary>
public class RectNode : Node
{
    /// <summary>The number of interface units per world unit, everywhere in the game.</summary>
    public const float UnitsPerWorld = 216;

    Anchor anchor = Anchor.Centre;
    Vector2 pivot = new(0.5f, 0.5f), offset, size;
    Area area;
    float depth;

    public RectNode() { }

    public RectNode(string name) : base(name) { }

    public Anchor Anchor
    {
        get => anchor;
        set => Change(ref anchor, value);
    }

    /// <summary>
    /// The point, as a fraction of the rectangle, by which it is placed and around which it rotates and scales. (0, 0) is the lower left
    /// corner.
    /// </summary>
    public Vector2 Pivot
    {
        get => pivot;
        set => Change(ref pivot, value);
    }

    /// <summary>The distance from the anchor to the pivot.</summary>
    public Vector2 Offset
    {
        get => offset;
        set => Change(ref offset, value);
    }

    /// <summary>
    /// The width and height. With 0, text and layouts take what they need. Along an axis on which the anchor stretches, this is added to
    /// the stretched length.
    /// </summary>
    public Vector2 Size
    {
        get => size;
        set
        {
            if (size == value) return;
            size = value;
            InvalidateSize();
        }
    }

    /// <summary>Fills the parent up to these distances from its sides. Use it instead of anchor, offset and size.</summary>
    public Inset Inset
    {
        set
        {
            Anchor = Anchor.Fill;
            Size = -new Vector2(value.Left + value.Right, value.Top + value.Bottom);
            Offset = new(value.Left * (1 - pivot.X) - value.Right * pivot.X, value.Bottom * (1 - pivot.Y) - value.Top * pivot.Y);
        }
    }

    /// <summary>The actual rectangle, relative to the pivot.</summary>
    public Area Area
    {
        get
        {
            // Reading the transform updates the layout if necessary.
            _ = WorldTransform;
            return area;
        }
    }

    public float Width => Area.Width;

    public float Height => Area.Height;

    /// <summary>The position of the pivot relative to the parent's pivot. Setting it changes the offset.</summary>
    public override Vector3 Position
    {
        get => new(AnchorPoint() + offset, depth);
        set
        {
            depth = value.Z;
            Offset = new Vector2(value.X, value.Y) - AnchorPoint();
            InvalidateTransform();
        }
    }

    /// <summary>The actual size without what the anchor adds by stretching.</summary>
    public Vector2 UnstretchedSize => Measure(size);

    /// <summary>Returns the actual size for a given one. Along an axis with 0, text and layouts return what they need.</summary>
    protected virtual Vector2 Measure(Vector2 given) => given;

    /// <summary>Converts a screen point to this node's units.</summary>
    public Vector2 FromScreen(Vector2 point) => FromWorld(new(point / UnitsPerWorld, 0)).AsVector2();

    /// <summary>The movement of a touch since the last frame, in this node's units.</summary>
    protected Vector2 MovementOf(Touch touch) => FromScreen(touch.Position) - FromScreen(touch.Position - touch.Delta);

    /// <summary>Converts a point in this node's units to the screen.</summary>
    public Vector2 ToScreen(Vector2 point) => (ToWorld(new(point, 0)) * UnitsPerWorld).AsVector2();

    /// <summary>Returns the rectangle of another node in this node's units.</summary>
    public Area AreaOf(RectNode other)
    {
        Vector2 a = FromScreen(other.ToScreen(other.Area.Min)), b = FromScreen(other.ToScreen(other.Area.Max));
        return new(Vector2.Min(a, b), Vector2.Max(a, b));
    }

    /// <summary>
    /// Whether this subtree is laid out from right to left in right-to-left languages. Rows, tabs, bars, animations and touches then follow
    /// by themselves. Letters and pictures aren't flipped, except sprites that point to one side. Set it to false for a part that must not
    /// be mirrored, such as a wheel, a board or the objects in a landscape. Null takes over the parent's direction.
    /// </summary>
    public bool? MirrorsForRtl { get; init; }

    // Appearance and touches of the whole subtree

    /// <summary>A factor for the alpha of everything in this subtree.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Whether everything outside the rectangle is cut off, for drawing and for touches.</summary>
    public bool ClipsContent { get; set; }

    /// <summary>
    /// The place of this subtree in the global drawing order, with larger values in front; null keeps that of the parent.
    /// </summary>
    public int? Order { get; set; }

    /// <summary>
    /// Whether this is the background of a page. If it is as wide as the screen, it fills the whole window, with everything in it. Plain
    /// areas and stretched sprites of that width do so anyway; everything else ends where the screen does.
    /// </summary>
    public bool IsBackground { get; init; }

    /// <summary>Whether this subtree may extend beyond the sides of the screen if the window is wider.</summary>
    public bool ExtendsBeyondScreen { get; init; }

    /// <summary>
    /// The distance, in units, at which this part of a background is repeated if the window is wider than the screen; 0 for never.
    /// </summary>
    public float RepeatDistance { get; init; }

    /// <summary>Whether the rectangle itself can be touched, as controls can.</summary>
    public bool Touchable { get; set; }

    /// <summary>Whether touches go through this whole subtree.</summary>
    public bool LetsTouchesThrough { get; set; }

    /// <summary>
    /// Whether a view that opens also waits for the pictures of this part while it is inactive. Set it for what animations show a moment
    /// later, such as the open version of a chest.
    /// </summary>
    public bool PreloadsWhileInactive { get; init; }

    /// <summary>Whether it still has to appear; see <see cref="PendingViews"/>.</summary>
    internal bool IsPending { get; set; }

    /// <summary>Whether a touch hides this if it hasn't appeared yet; see <see cref="PendingViews.HideOnTouch"/>.</summary>
    internal bool HidesOnTouch { get; set; }

    /// <summary>The time, by <see cref="Clock.RealNow"/>, until which this subtree absorbs touches without reacting.</summary>
    internal double AbsorbsTouchesUntil { get; set; }

    internal bool AbsorbsTouches => AbsorbsTouchesUntil > 0 && Host.Current.Clock.RealNow < AbsorbsTouchesUntil;

    /// <summary>Whether this also fills the window beside the screen, provided that it is as wide as the screen.</summary>
    internal virtual bool FillsWideWindow => IsBackground;

    /// <summary>
    /// Whether the edges of screen and window, at which content is cut off or extended, move with this node. A page then looks the same while
    /// it slides aside.
    /// </summary>
    internal bool MovesScreenEdges { get; set; }

    /// <summary>The edge at which the content fades, in this node's units; null for a hard edge.</summary>
    internal virtual SoftEdge? SoftEdge => null;

    /// <summary>Whether mirroring flips the picture too, and not only its place.</summary>
    internal virtual bool FlipsWhenMirrored => false;

    /// <summary>Whether <see cref="OnDraw"/> has thrown an exception, which is logged only once.</summary>
    internal bool HasFailedToDraw { get; set; }

    /// <summary>Draws the rectangle. Called for every visible one, from back to front, with the painter set to this node's units.</summary>
    protected internal virtual void OnDraw(Painter painter) { }

    private protected override void UpdateLayout()
    {
        var stretch = Parent is RectNode parent ? (anchor.Max - anchor.Min) * parent.Area.Size : Vector2.Zero;
        var actualSize = Measure(Vector2.Max(stretch + size, Vector2.Zero));
        bool resized = actualSize != area.Size;
        IsMirrored = MirrorsForRtl is { } mirrors ? mirrors && TextLanguage.FromTag(Host.Current.Language).IsRightToLeft : Parent is { IsMirrored: true };
        var pivotFromCorner = actualSize * (FlipsDirection ? pivot with { X = 1 - pivot.X } : pivot);
        area = new(-pivotFromCorner, actualSize - pivotFromCorner);
        if (resized) OnResized();
    }

    /// <summary>Has to be called when <see cref="Measure"/> would return a different size than before.</summary>
    protected void InvalidateSize()
    {
        InvalidateTransform();
        Parent?.ChildResized();
    }

    /// <summary>Marks this whole subtree to be measured and placed again.</summary>
    internal void InvalidateLayout() => InvalidateTransform();

    Vector2 AnchorPoint() => Parent is RectNode parent
        ? parent.Area.Min + parent.Area.Size * (anchor.Min + (anchor.Max - anchor.Min) * pivot)
        : Vector2.Zero;

    /// <summary>Called when the actual size has changed, as soon as something reads it.</summary>
    protected virtual void OnResized() { }

    void Change<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        InvalidateTransform();
    }
}
