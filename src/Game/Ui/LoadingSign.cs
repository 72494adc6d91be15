namespace Tumbletray.Game;

/// <summary>
/// The loading sign: three clay balls that hop on a cloud while a view waits for its pictures, or a level or the hall is being prepared
/// behind a cover. It appears only if that takes longer than usual.
/// </summary>
sealed class LoadingSign : RectNode
{
    /// <summary>
    /// The places in the global drawing order: above all views that may wait for pictures but below the loading screen, and above the cover
    /// between hall and level.
    /// </summary>
    const int OrderAboveViews = 650, OrderAboveCover = 701;

    /// <summary>The seconds of waiting after which the sign appears.</summary>
    const float ShowDelay = 0.3f, ShowDelayOnCover = 1;

    const float FadeSeconds = 0.15f, HopHeight = 62, HopSeconds = 1, GroundHeight = 4;

    static readonly Colour[] colours = [0xFF6B6B, 0xFFC94D, 0x4FC3F7];

    static readonly Colour outlineColour = new Colour(0.1f, 0.2f, 0.5f).Fade(0.3f);

    readonly RectNode[] balls;
    int lastShownCount;

    /// <summary>The number of seconds for which the cover has hidden everything; 0 without it.</summary>
    float coveredSeconds;

    public LoadingSign()
    {
        Alpha = 0;
        LetsTouchesThrough = true;
        Children =
        [
            // The cloud needs an outline on white backgrounds.
            new Image(Sky.Cloud) { Offset = new(0, -50), Scale = new(1.05f), Tint = outlineColour },
            new Image(Sky.Cloud) { Offset = new(0, -40) },
            .. balls = [.. colours.Select(CreateBall)],
        ];
    }

    static Image CreateBall(Colour colour, int i) =>
        new(EffectSprites.Disc) { Tint = colour, Size = new(64), Offset = new((i - 1) * 84, GroundHeight) };

    protected override void OnUpdate()
    {
        var pendingViews = Host.Current.PendingViews;
        float step = Host.Current.Clock.RealDelta / FadeSeconds;
        bool isCovered = UIManager.Instance.IsAllHidden;
        coveredSeconds = isCovered ? coveredSeconds + Host.Current.Clock.RealDelta : 0;
        Order = isCovered ? OrderAboveCover : OrderAboveViews;
        bool isShown = isCovered ? coveredSeconds > ShowDelayOnCover : pendingViews.WaitingSeconds > ShowDelay;
        // A view covers those behind it only once it has its pictures and appears.
        if (pendingViews.ShownCount != lastShownCount)
        {
            lastShownCount = pendingViews.ShownCount;
            UIManager.Instance.UpdateCovered();
            // Don't let the sign fade out on top of that view.
            if (!isShown && !isCovered) Alpha = 0;
        }
        Alpha = Math.Clamp(Alpha + (isShown ? step : -step), 0, 1);
        if (Alpha == 0) return;
        for (int i = 0; i < balls.Length; i++)
        {
            float phase = (float)(Host.Current.Clock.RealNow / HopSeconds - i * 0.16) % 1;
            balls[i].Offset = new((i - 1) * 84, GroundHeight + HopHeight * MathF.Max(MathF.Sin(phase * MathF.Tau), 0));
        }
    }
}
