namespace Tumbletray.Engine;

/// <summary>
/// A node of the interface: a rectangle in units of the 1080 units wide screen. It holds on to its parent's
/// rectangle by <see cref="Anchor"/>; its own <see cref="Pivot"/> lies <see cref="Offset"/> away from there.
/// </summary>
public class RectNode : Node
{
    /// <summary>How many interface units make one world unit, everywhere.</summary>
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

    /// <summary>The point of the rectangle that is placed, turned and scaled about; (0, 0) is the lower left corner.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set => Change(ref pivot, value);
    }

    /// <summary>From the anchor to the pivot.</summary>
    public Vector2 Offset
    {
        get => offset;
        set => Change(ref offset, value);
    }

    /// <summary>
    /// Width and height; 0 lets text and layouts take what they need. Along an axis on which the anchor stretches,
    /// how much bigger than the stretch.
    /// </summary>
    public Vector2 Size
    {
        get => size;
        set
        {
            if (size == value) return;
            size = value;
            Resized();
        }
    }

    /// <summary>Fills the parent up to these distances. Write it instead of anchor, offset and size.</summary>
    public Inset Inset
    {
        set
        {
            Anchor = Anchor.Fill;
            Size = -new Vector2(value.Left + value.Right, value.Top + value.Bottom);
            Offset = new(value.Left * (1 - pivot.X) - value.Right * pivot.X, value.Bottom * (1 - pivot.Y) - value.Top * pivot.Y);
        }
    }

    /// <summary>The real rectangle, measured from the pivot.</summary>
    public Area Area
    {
        get
        {
            _ = World;
            return area;
        }
    }

    public float Width => Area.Width;

    public float Height => Area.Height;

    /// <summary>The pivot, measured from the parent's pivot. Setting it changes the offset.</summary>
    public override Vector3 Position
    {
        get => new(AnchorPoint() + offset, depth);
        set
        {
            depth = value.Z;
            Offset = new Vector2(value.X, value.Y) - AnchorPoint();
            Moved();
        }
    }

    /// <summary>The real size without what an anchor may stretch.</summary>
    public Vector2 OwnSize => Measure(size);

    /// <summary>Turns the size it was given into the real one: along an axis with 0, text or a layout takes what it needs.</summary>
    protected virtual Vector2 Measure(Vector2 given) => given;

    /// <summary>A screen point in own units.</summary>
    public Vector2 FromScreen(Vector2 point) => FromWorld(new(point / UnitsPerWorld, 0)).AsVector2();

    /// <summary>How far a finger has moved since the last frame, in own units.</summary>
    protected Vector2 WayOf(Touch touch) => FromScreen(touch.Position) - FromScreen(touch.Position - touch.Delta);

    /// <summary>A point in own units on the screen.</summary>
    public Vector2 ToScreen(Vector2 point) => (ToWorld(new(point, 0)) * UnitsPerWorld).AsVector2();

    /// <summary>Where another rectangle lies, in own units.</summary>
    public Area AreaOf(RectNode other)
    {
        Vector2 a = FromScreen(other.ToScreen(other.Area.Min)), b = FromScreen(other.ToScreen(other.Area.Max));
        return new(Vector2.Min(a, b), Vector2.Max(a, b));
    }

    /// <summary>
    /// True lays this subtree out from right to left in languages that are read so: rows, tabs, bars, flights and fingers follow
    /// by themselves, while letters and pictures keep their face. False keeps a part of it as it is written, such as a wheel, a
    /// board or what stands in a landscape; null goes with what is around it.
    /// </summary>
    public bool? Mirrors { get; init; }

    // Looks and touches of the whole subtree

    /// <summary>Multiplies the alpha of everything below.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Cuts off what sticks out of the rectangle, for eyes and fingers.</summary>
    public bool Clips { get; set; }

    /// <summary>
    /// Lifts this subtree out of its surroundings to a place in the one global drawing order (larger is nearer);
    /// null stays where the tree puts it.
    /// </summary>
    public int? Order { get; set; }

    /// <summary>
    /// The place behind a page. If it is as wide as the screen, it and all that stands in it are seen in the whole window. So are plain
    /// areas and stretched pictures; everything else ends where the screen does.
    /// </summary>
    public bool IsBackground { get; init; }

    /// <summary>It may stick out of the screen where the window is wider.</summary>
    public bool SticksOut { get; init; }

    /// <summary>In a background: so many units apart it is seen again, as often as the window has room for it.</summary>
    public float Repeats { get; init; }

    /// <summary>Whether the rectangle itself catches touches. Controls that react do.</summary>
    public bool Touchable { get; set; }

    /// <summary>False lets touches through this whole subtree.</summary>
    public bool TouchThrough { get; set; }

    /// <summary>See <see cref="Arrivals"/>.</summary>
    internal bool IsExpected { get; set; }

    /// <inheritdoc cref="Arrivals.MakeWay"/>
    internal bool MakesWay { get; set; }

    /// <summary>Until then fingers get nowhere here, by <see cref="Clock.RealNow"/>.</summary>
    internal double DeafUntil { get; set; }

    internal bool IsDeaf => DeafUntil > 0 && Host.Current.Clock.RealNow < DeafUntil;

    internal virtual bool GoesOn => IsBackground;

    /// <summary>When it moves aside, the edges of screen and window go with it: it looks as it does in its place.</summary>
    internal bool MovesScreen { get; set; }

    /// <summary>Where what sticks out of the rectangle is gone, and where it begins to fade.</summary>
    internal virtual (Area From, Area To)? SoftEdges => null;

    /// <summary>What is seen here never stands as in a mirror, unlike where it is seen.</summary>
    internal virtual bool KeepsFace => true;

    /// <summary>Whether <see cref="OnDraw"/> has thrown an exception, which is logged only once.</summary>
    internal bool HasFailedToDraw { get; set; }

    /// <summary>Called for every visible rectangle, back to front, with the painter set to its place.</summary>
    protected internal virtual void OnDraw(Painter painter) { }

    private protected override void Settle()
    {
        var stretch = Parent is RectNode parent ? (anchor.Max - anchor.Min) * parent.Area.Size : Vector2.Zero;
        var real = Measure(Vector2.Max(stretch + size, Vector2.Zero));
        bool resized = real != area.Size;
        IsMirrored = Mirrors is { } own ? own && Tongue.Of(Host.Current.Language).RightToLeft : Parent is { IsMirrored: true };
        var corner = real * (TurnsRound ? pivot with { X = 1 - pivot.X } : pivot);
        area = new(-corner, real - corner);
        if (resized) OnResized();
    }

    /// <summary>Call it when <see cref="Measure"/> would answer something else than before.</summary>
    protected void Resized()
    {
        Moved();
        Parent?.ChildResized();
    }

    /// <summary>Measures and places everything here and below anew.</summary>
    internal void PlaceAnew() => Moved();

    Vector2 AnchorPoint() => Parent is RectNode parent
        ? parent.Area.Min + parent.Area.Size * (anchor.Min + (anchor.Max - anchor.Min) * pivot)
        : Vector2.Zero;

    /// <summary>The real size has changed; called when somebody asks for it.</summary>
    protected virtual void OnResized() { }

    void Change<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        Moved();
    }
}
