namespace Tumbletray.Game;

/// <summary>
/// A tooltip that points at a chest or a reward and shows its contents: <c>RewardTooltip.OnShow(chest, rewards)</c>. It stands above or
/// below its target, wherever there is room, and closes with the next touch. A tooltip that the player hasn't asked for closes by itself.
/// At the screen's right edge, such a tooltip stands beside its target, so that it doesn't cover the buttons below.
/// </summary>
public sealed class RewardTipsShow : UIPanel // alias RewardTooltip
{
    const float ScreenMargin = 24, TopMargin = 120, Padding = 44, PointerHeight = 46, PointerOverlap = 10;

    /// <summary>How far the pointer is moved onto the bubble's rim, which is thicker at the bottom.</summary>
    const float RimShiftRight = 6, RimShiftBottom = 10, RimShiftTop = 2;

    /// <summary>A target that lies further to the right than this, from the middle of the screen, is at the right edge.</summary>
    const float EdgeStart = 380;

    readonly RectNode touchCatcher, tooltip;
    readonly Image bubble, pointer;
    readonly Stack content;
    RectNode? target;
    float seconds;

    public override UILayer UILayer => UILayer.Tips;

    protected override bool ReplaysEntrance => true;

    /// <param name="text">A sentence above the rewards. It may also stand alone.</param>
    /// <param name="seconds">For a tooltip that the player hasn't asked for: the seconds until it closes. Taps go through it. With 0, the
    /// tooltip stays until the next touch.</param>
    public static void OnShow(RectNode target, IEnumerable<ItemAmount> rewards, string text = "", float seconds = 0) =>
        UIManager.Instance.Show<RewardTooltip>(view =>
        {
            view.target = target;
            view.seconds = seconds;
            view.content.Children =
            [
                .. text == "" ? (Node[])[] : [new Label(text, TextStyles.OnPanel) { Size = new(640, 0) }],
                .. rewards.Any() ? (Node[])[new RewardMuplity(rewards)] : [],
            ];
        });

    public RewardTipsShow() => Children =
    [
        touchCatcher = new TouchCatcher(Close) { Anchor = Anchor.Fill, ReactsToEscape = true },
        tooltip = new RectNode("tooltip")
        {
            Children =
            [
                bubble = new Image(Skins.Bubble) { Children = [content = new Stack { Vertical = true, Gap = 24, Offset = new(0, 4) }] },
                pointer = new Image(Skins.Pointer),
            ],
        },
    ];

    protected override void Refresh()
    {
        if (target is null) return;
        StopRoutines();
        bool closesByItself = seconds > 0;
        touchCatcher.LetsTouchesThrough = closesByItself;
        if (closesByItself) After(seconds, Close);
        // Shrink the bubble around a single line of text. The spare 2 units keep rounding from wrapping its last word.
        if (content.Children is [Label line]) line.Size = new(line.Layout.Size.X + 2, 0);
        var size = bubble.Size = content.Area.Size + new Vector2(2 * Padding);
        Vector2 min = FromTarget(target.Area.Min), max = FromTarget(target.Area.Max), middle = (min + max) / 2;
        bool hasRoomBeside = min.X - PointerHeight - size.X - ScreenMargin > -Area.Width / 2;
        if (closesByItself && middle.X > EdgeStart && hasRoomBeside)
        {
            // The tooltip stands to the left of its target and points to the right.
            tooltip.Offset = new(min.X, middle.Y);
            bubble.Offset = new(PointerOverlap - PointerHeight - size.X / 2, 0);
            pointer.Offset = new(-PointerHeight / 2 - RimShiftRight, 0);
            pointer.Angles = new(0, 0, 90);
            return;
        }
        bool isAbove = max.Y + size.Y + PointerHeight + TopMargin < Area.Max.Y;
        float direction = isAbove ? 1 : -1, maxX = Area.Width / 2 - size.X / 2 - ScreenMargin;
        tooltip.Offset = new(middle.X, isAbove ? max.Y : min.Y);
        bubble.Offset = new(Math.Clamp(middle.X, -maxX, maxX) - middle.X, direction * (size.Y / 2 + PointerHeight - PointerOverlap));
        pointer.Angles = new(0, 0, isAbove ? 0 : 180);
        pointer.Offset = new(0, direction * (PointerHeight / 2 + (isAbove ? RimShiftBottom : RimShiftTop)));
    }

    /// <summary>Converts a point from the target's units to this view's.</summary>
    Vector2 FromTarget(Vector2 point) => FromWorld(target!.ToWorld(new(point, 0))).AsVector2();

    protected override void OnEnter()
    {
        base.OnEnter();
        // Most views of this layer appear at once. This one has pictures of rewards, so it stays hidden until they are ready.
        Host.Current.PendingViews.Add(tooltip);
        tooltip.ScaleTo(1, 0.25f, Ease.OutBack).From(0.2f).Unscaled();
    }

    /// <summary>Closes the tooltip when its target is gone.</summary>
    protected override void OnLateUpdate()
    {
        if (target is { IsLive: false }) Close();
    }

    /// <summary>Reacts as soon as the finger touches the screen, not when it is lifted.</summary>
    sealed class TouchCatcher(Action onTouched) : Button
    {
        public override void OnPress(Touch touch) => onTouched();

        public override void OnRelease(Touch touch, bool isTap) { }
    }
}
