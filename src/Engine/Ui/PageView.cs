namespace Tumbletray.Engine;

/// <summary>
/// Pages side by side, each as large as the view. A quick swipe, or a drag by more than <see cref="TurnThreshold"/> of a page, glides to
/// the next one. Pages outside the view are inactive.
/// </summary>
public sealed class PageView : RectNode, IDraggable
{
    /// <summary>The lowest gliding speed in pages per second, so that the rest of the old page doesn't linger at the edge.</summary>
    const float MinGlideSpeed = 0.25f;

    /// <summary>The speed of a finger, in units per second, from which a drag counts as a swipe.</summary>
    const float MinSwipeSpeed = 1000;

    /// <summary>How far, in pages, the player can pull toward a page that can't be opened.</summary>
    const float MaxOverscroll = 0.08f;

    /// <summary>The gliding speed as a multiple of the remaining distance per second.</summary>
    const float GlideRate = 10;

    readonly RectNode strip;
    Touch? drag;
    float scrollPosition;

    /// <summary>The speed of the finger in units per second, positive toward the next page.</summary>
    float swipeSpeed;
    int pageIndex;

    /// <summary>Whether <see cref="PageIndex"/> has changed since the last frame, so that the new page hasn't been drawn yet.</summary>
    bool isPageNew;

    public PageView()
    {
        ClipsContent = Touchable = true;
        strip = Add(new RectNode("strip") { Anchor = Anchor.Fill });
    }

    public IReadOnlyList<Node> Pages
    {
        get => strip.Children;
        init
        {
            foreach (var node in value) strip.Add((RectNode)node).Anchor = Anchor.Fill;
            PositionPages();
        }
    }

    /// <summary>The fraction of a page by which a slow drag turns to the next one.</summary>
    public float TurnThreshold { get; init; } = 1 / 3f;

    /// <summary>
    /// Whether pages as wide as the screen fill a window that is wider. They are then a window's width apart. In an initialiser, the pages have
    /// to come before this.
    /// </summary>
    public bool FillsWindow
    {
        get;
        init
        {
            field = value;
            foreach (var page in Pages) ((RectNode)page).MovesScreenEdges = value;
        }
    }

    public bool CanDrag { get; set; } = true;

    /// <summary>A factor for the gliding speed.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether the player can swipe to a page.</summary>
    public Func<int, bool> CanOpen { get; init; } = _ => true;

    /// <summary>The index of the page on which it rests or to which it glides.</summary>
    public int PageIndex
    {
        get => pageIndex;
        set
        {
            value = Math.Clamp(value, 0, Pages.Count - 1);
            if (pageIndex == value) return;
            pageIndex = value;
            isPageNew = true;
            PageChanged?.Invoke(value);
        }
    }

    float PageDistance => FillsWindow ? MathF.Max(Width, Host.Current.WindowUnitsWide) : Width;

    /// <summary>The scroll position in pages, with fractions between two of them.</summary>
    public float ScrollPosition => scrollPosition;

    public event Action<int>? PageChanged;

    /// <summary>Raised in every frame in which the pages have moved.</summary>
    public event Action? Scrolled;

    /// <summary>Shows a page at once, without gliding.</summary>
    public void JumpTo(int index)
    {
        PageIndex = index;
        scrollPosition = pageIndex;
        PositionPages();
    }

    bool IDraggable.OnDragStart(Touch touch)
    {
        var moved = Vector2.Abs(touch.Position - touch.Start);
        if (!CanDrag || moved.X <= moved.Y) return false;
        drag = touch;
        swipeSpeed = 0;
        return true;
    }

    // OnUpdate follows the finger, because the speed also has to fall while the finger rests.
    void IDraggable.OnDrag(Touch touch) { }

    void IDraggable.OnDragEnd(Touch touch)
    {
        drag = null;
        // As a fraction of a page's width. In a wide window the pages are further apart than that.
        float pulled = (scrollPosition - pageIndex) * PageDistance / Width;
        int next = pageIndex;
        if (MathF.Abs(swipeSpeed) > MinSwipeSpeed) next += MathF.Sign(swipeSpeed);
        else if (MathF.Abs(pulled) > TurnThreshold) next += MathF.Sign(pulled);
        if (CanTurnTo(next)) PageIndex = next;
    }

    bool CanTurnTo(int index) => index >= 0 && index < Pages.Count && CanOpen(index);

    protected override void OnUpdate()
    {
        float delta = Host.Current.Clock.RealDelta;
        if (delta <= 0 || Width <= 0) return;
        if (drag is not null) FollowFinger(drag, delta);
        else if (scrollPosition == pageIndex) return;
        else if (isPageNew || Host.Current.PendingViews.Contains((RectNode)Pages[pageIndex]))
        {
            // The new page waits beside the screen until all of its pictures are ready. That is known once it has been drawn.
            isPageNew = false;
            swipeSpeed = 0;
        }
        else Glide(delta);
        PositionPages();
    }

    void FollowFinger(Touch touch, float delta)
    {
        float movement = MovementOf(touch).X;
        // The speed is smoothed, because fingers don't move evenly.
        swipeSpeed = swipeSpeed * 0.6f - movement / delta * 0.4f;
        float min = pageIndex - (CanTurnTo(pageIndex - 1) ? 1 : MaxOverscroll);
        float max = pageIndex + (CanTurnTo(pageIndex + 1) ? 1 : MaxOverscroll);
        scrollPosition = Math.Clamp(scrollPosition - movement / PageDistance, min, max);
    }

    void Glide(float delta)
    {
        float remaining = pageIndex - scrollPosition, step = MathF.Max(MathF.Abs(remaining) * GlideRate, MinGlideSpeed) * Speed * delta;
        scrollPosition = MathF.Abs(remaining) <= step ? pageIndex : scrollPosition + MathF.CopySign(step, remaining);
    }

    void PositionPages()
    {
        for (int i = 0; i < Pages.Count; i++)
        {
            var node = (RectNode)Pages[i];
            node.Active = MathF.Abs(i - scrollPosition) < 1 || i == pageIndex;
            if (node.Active) node.Offset = new((i - scrollPosition) * PageDistance, 0);
        }
        Scrolled?.Invoke();
    }

    protected override void OnResized() => PositionPages();
}
