namespace Tumbletray.Engine;

/// <summary>
/// Pages side by side, each as large as the view. A quick swipe, or a drag by more than <see cref="TurnAt"/> of a page, glides to the next
/// one. Pages outside the view are inactive.
/// </summary>
public sealed class PageView : RectNode, IDraggable
{
    /// <summary>The lowest gliding speed in pages per second, so that the rest of the old page doesn't linger at the edge.</summary>
    const float Slowest = 0.25f;

    const float Swipe = 1000, Glide = 10, GivesWay = 0.08f;

    readonly RectNode strip;
    Touch? finger;
    float at, speed;
    int page;
    bool isNew;

    public PageView()
    {
        Clips = Touchable = true;
        strip = Add(new RectNode("strip") { Anchor = Anchor.Fill });
    }

    public IReadOnlyList<Node> Pages
    {
        get => strip.Children;
        init
        {
            foreach (var node in value) strip.Add((RectNode)node).Anchor = Anchor.Fill;
            Place();
        }
    }

    public float TurnAt { get; init; } = 1 / 3f;

    /// <summary>
    /// Whether the pages fill the whole window. For pages as wide as the screen: in a wider window they are then a window's width apart.
    /// </summary>
    public bool FillsWindow
    {
        get;
        init
        {
            field = value;
            foreach (var page in Pages) ((RectNode)page).MovesScreen = value;
        }
    }

    public bool CanDrag { get; set; } = true;

    /// <summary>A factor for the gliding speed.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether the player can swipe to a page.</summary>
    public Func<int, bool> Opens { get; init; } = _ => true;

    /// <summary>The index of the page on which it rests or to which it glides.</summary>
    public int Page
    {
        get => page;
        set
        {
            value = Math.Clamp(value, 0, Pages.Count - 1);
            if (page == value) return;
            page = value;
            isNew = true;
            PageChanged?.Invoke(value);
        }
    }

    /// <summary>The distance from one page to the next.</summary>
    float Way => FillsWindow ? MathF.Max(Width, Host.Current.WindowWidth) : Width;

    /// <summary>The scroll position in pages, with fractions between two of them.</summary>
    public float At => at;

    public event Action<int>? PageChanged;

    /// <summary>Raised in every frame in which the pages have moved.</summary>
    public event Action? Slid;

    /// <summary>Shows a page at once, without gliding.</summary>
    public void Jump(int to)
    {
        Page = to;
        at = page;
        Place();
    }

    bool IDraggable.OnDragStart(Touch touch)
    {
        var moved = Vector2.Abs(touch.Position - touch.Start);
        if (!CanDrag || moved.X <= moved.Y) return false;
        (finger, speed) = (touch, 0);
        return true;
    }

    void IDraggable.OnDrag(Touch touch) { }

    void IDraggable.OnDragEnd(Touch touch)
    {
        finger = null;
        float pulled = (at - page) * Way / Width;
        int next = page + (MathF.Abs(speed) > Swipe ? MathF.Sign(speed) : MathF.Abs(pulled) > TurnAt ? MathF.Sign(pulled) : 0);
        if (IsOpen(next)) Page = next;
    }

    bool IsOpen(int index) => index >= 0 && index < Pages.Count && Opens(index);

    protected override void OnUpdate()
    {
        float delta = Host.Current.Clock.RealDelta;
        if (delta <= 0 || Width <= 0) return;
        if (finger is not null)
        {
            float way = WayOf(finger).X;
            speed = speed * 0.6f - way / delta * 0.4f;
            float left = IsOpen(page - 1) ? 1 : GivesWay, right = IsOpen(page + 1) ? 1 : GivesWay;
            at = Math.Clamp(at - way / Way, page - left, page + right);
        }
        else if (at == page) return;
        else if (isNew || Host.Current.Arrivals.Expects((RectNode)Pages[page]))
        {
            // The new page waits beside the screen until all of its pictures are ready.
            isNew = false;
            speed = 0;
        }
        else
        {
            float left = page - at, step = MathF.Max(MathF.Abs(left) * Glide, Slowest) * Speed * delta;
            at = MathF.Abs(left) <= step ? page : at + MathF.CopySign(step, left);
        }
        Place();
    }

    void Place()
    {
        for (int i = 0; i < Pages.Count; i++)
        {
            var node = (RectNode)Pages[i];
            node.Active = MathF.Abs(i - at) < 1 || i == page;
            if (node.Active) node.Offset = new((i - at) * Way, 0);
        }
        Slid?.Invoke();
    }

    protected override void OnResized() => Place();
}
