namespace Tumbletray.Engine;

/// <summary>
/// Shows a part of a larger <see cref="Content"/>, which the player drags, flings or scrolls with a wheel or touchpad. When dragged, the
/// content can be pulled a little beyond its ends and springs back. A drag in a direction in which it doesn't scroll goes to the controls
/// around it.
/// </summary>
public class ScrollView : RectNode, IDraggable, IScrollable
{
    /// <summary>Rates per second: of the return from beyond an end, of the slowing down after a fling, and of following the wheel.</summary>
    const float SpringBack = 12, Friction = 2, WheelRate = 25;

    /// <summary>Speeds in units per second.</summary>
    const float StopSpeed = 4, MinGlideSpeed = 150;

    /// <summary>The distance, in units, by which a notch of the wheel scrolls.</summary>
    const float WheelStep = 300;

    RectNode? content;
    Vector2 scrollPosition, velocity;

    /// <summary>The distance, in units, that the content still has to scroll to catch up with the wheel.</summary>
    Vector2 wheelDistance;
    Touch? drag;
    Tween scrollTween;

    public ScrollView()
    {
        ClipsContent = true;
        Touchable = true;
        MirrorsForRtl = true;
        Content = new("content");
    }

    /// <summary>
    /// The node that is scrolled. It grows down and to the right from the upper left corner; a stack takes the room of its children.
    /// </summary>
    public RectNode Content
    {
        get => content!;
        init
        {
            content?.Destroy();
            content = Add(value);
            content.Anchor = (Vertical, Horizontal) switch
            {
                (true, true) => Anchor.TopLeft,
                (true, false) => Anchor.TopStretch,
                _ => Anchor.LeftStretch,
            };
            content.Pivot = new(Horizontal ? 0 : 0.5f, Vertical ? 1 : 0.5f);
        }
    }

    /// <summary>Whether it scrolls vertically. In an initialiser, the directions have to come before the content.</summary>
    public bool Vertical { get; init; } = true;

    public bool Horizontal { get; init; }

    /// <summary>The scroll position to the right and down, in units.</summary>
    public Vector2 Scroll
    {
        get => scrollPosition;
        set
        {
            if (scrollPosition == value) return;
            scrollPosition = value;
            Content.Offset = new(-value.X, value.Y);
            OnScrolled();
        }
    }

    /// <summary>The length, in units, over which the content fades out at an edge beyond which it continues.</summary>
    public float FadeLength { get; init; } = 48;

    /// <summary>
    /// The heights at the upper and lower end that are hidden behind something else, such as a fixed row. The content isn't drawn there.
    /// </summary>
    public (float Top, float Bottom) CoveredInsets { get; set; }

    /// <summary>
    /// The content fades at an edge as soon as it is scrolled away from there. Beside <see cref="CoveredInsets"/> it always fades.
    /// </summary>
    internal override SoftEdge? SoftEdge
    {
        get
        {
            if (FadeLength <= 0) return null;
            var before = Vector2.Clamp(scrollPosition, Vector2.Zero, new(FadeLength));
            var after = Vector2.Clamp(ScrollRange - scrollPosition, Vector2.Zero, new(FadeLength));
            var fading = new Inset(
                Left: Horizontal ? before.X : 0,
                Top: CoveredInsets.Top > 0 ? FadeLength : Vertical ? before.Y : 0,
                Right: Horizontal ? after.X : 0,
                Bottom: CoveredInsets.Bottom > 0 ? FadeLength : Vertical ? after.Y : 0);
            var visible = Area.Shrink(new(Left: 0, CoveredInsets.Top, Right: 0, CoveredInsets.Bottom));
            return new(Outer: visible, Inner: visible.Shrink(fading));
        }
    }

    public Vector2 ScrollRange => Vector2.Max(Content.Area.Size - Area.Size, Vector2.Zero);

    /// <summary>Scrolls to a position, as far as the content reaches. A touch stops it.</summary>
    public void ScrollTo(Vector2 target, float seconds = 0)
    {
        Stop();
        var start = scrollPosition;
        target = Vector2.Clamp(target, Vector2.Zero, ScrollRange);
        if (seconds <= 0) Scroll = target;
        else scrollTween = this.TweenNumber(0, 1, seconds, t => Scroll = Vector2.Lerp(start, target, t), Ease.InOutQuad);
    }

    protected virtual void OnScrolled() { }

    /// <summary>Whether it is moving by itself, fast enough to be noticed.</summary>
    public bool IsGliding => scrollTween.IsRunning || (velocity + wheelDistance * WheelRate).Length() > MinGlideSpeed;

    bool IDraggable.TryStopGliding()
    {
        if (!IsGliding) return false;
        Stop();
        return true;
    }

    bool IDraggable.OnDragStart(Touch touch)
    {
        if (!AcceptsDrag(touch)) return false;
        Stop();
        drag = touch;
        return true;
    }

    void Stop()
    {
        scrollTween.Stop();
        velocity = wheelDistance = Vector2.Zero;
    }

    /// <summary>Whether a drag is meant for this view. The first movement decides.</summary>
    protected virtual bool AcceptsDrag(Touch touch)
    {
        var moved = Vector2.Abs(touch.Position - touch.Start);
        bool isVerticalDrag = moved.Y >= moved.X;
        return Vertical && Horizontal || Vertical == isVerticalDrag;
    }

    // OnUpdate follows the finger, because the speed also has to fall while the finger rests.
    void IDraggable.OnDrag(Touch touch) { }

    void IDraggable.OnDragEnd(Touch touch) => drag = null;

    void IScrollable.OnWheel(Vector2 notches)
    {
        float right = IsMirrored ? -notches.X : notches.X;
        // Most mice have only a vertical wheel, which has to scroll horizontal lists, too.
        if (!Vertical && MathF.Abs(notches.Y) > MathF.Abs(notches.X)) right = -notches.Y;
        var distance = new Vector2(Horizontal ? right : 0, Vertical ? -notches.Y : 0) * WheelStep;
        // Fingers on a touchpad also move a little sideways, which mustn't stop a vertical list.
        if (drag is not null || distance == Vector2.Zero) return;
        scrollTween.Stop();
        velocity = Vector2.Zero;
        wheelDistance += distance;
    }

    protected override void OnUpdate()
    {
        float delta = Host.Current.Clock.RealDelta;
        if (delta <= 0) return;
        Vector2 range = ScrollRange, overscroll = scrollPosition - Vector2.Clamp(scrollPosition, Vector2.Zero, range);
        if (drag is not null)
        {
            var fingerMovement = MovementOf(drag);
            var scrolled = new Vector2(Horizontal ? -fingerMovement.X : 0, Vertical ? fingerMovement.Y : 0);
            // The further the content is pulled beyond its end, the harder it gets.
            scrolled /= Vector2.One + Vector2.Abs(overscroll) * 0.01f;
            // The speed is smoothed, because fingers don't move evenly.
            velocity = Vector2.Lerp(velocity, scrolled / delta, 0.4f);
            Scroll = scrollPosition + scrolled;
            return;
        }
        if (wheelDistance != Vector2.Zero)
        {
            FollowWheel(range, delta);
            return;
        }
        if (velocity == Vector2.Zero && overscroll == Vector2.Zero) return;
        velocity *= MathF.Exp(-Friction * delta);
        if (overscroll.X != 0) velocity.X = -overscroll.X * SpringBack;
        if (overscroll.Y != 0) velocity.Y = -overscroll.Y * SpringBack;
        if (velocity.Length() < StopSpeed)
        {
            velocity = Vector2.Zero;
            Scroll = Vector2.Clamp(scrollPosition, Vector2.Zero, range);
        }
        else Scroll = scrollPosition + velocity * delta;
    }

    void FollowWheel(Vector2 range, float delta)
    {
        wheelDistance = Vector2.Clamp(scrollPosition + wheelDistance, Vector2.Zero, range) - scrollPosition;
        var step = wheelDistance.Length() < 1 ? wheelDistance : wheelDistance * (1 - MathF.Exp(-WheelRate * delta));
        wheelDistance -= step;
        Scroll = scrollPosition + step;
    }

    protected override void OnDisabled()
    {
        drag = null;
        velocity = wheelDistance = Vector2.Zero;
    }
}
