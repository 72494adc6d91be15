namespace Tumbletray.Game;

/// <summary>
/// Covers the screen while a level or the hall is being prepared. It shows the table on the way into a level, and the sky on the way to the
/// hall.
/// </summary>
public sealed class UILevelMaskView : UIPanel // alias UITransitionView
{
    const float FadeSeconds = 0.2f;

    readonly RectNode cover;
    readonly LevelBackground table;
    readonly Sky sky;
    Action? onCovered, onUncovered;
    bool isGoingToHall;

    public override UILayer UILayer => UILayer.Load;

    public static bool IsShown => UIManager.Instance.IsOpen<UITransitionView>();

    internal override bool HidesAll => IsOpen && cover.Alpha == 1;

    /// <param name="onCovered">Called when the screen is covered. As a rule it starts the level.</param>
    public static void OnShow(Action onCovered) => Show(onCovered: onCovered, isGoingToHall: false);

    static void Show(Action onCovered, bool isGoingToHall) =>
        UIManager.Instance.Show<UITransitionView>(view =>
        {
            view.onCovered = onCovered;
            view.isGoingToHall = isGoingToHall;
        });

    /// <summary>Uncovers the board and lets the objects fall.</summary>
    public static void UncoverBoard() => FadeOut(static () => RunningLevel.Instance.DropObjects());

    /// <summary>Leaves the level for the hall.</summary>
    /// <param name="onHallOpened">Called when the hall is open, but still covered.</param>
    public static void GoToHall(Action onHallOpened) => Show(() =>
    {
        RunningLevel.Instance.LeaveForHall();
        onHallOpened();
        FadeOut();
    }, isGoingToHall: true);

    public UILevelMaskView() => Children =
    [cover = new RectNode { Anchor = Anchor.Fill, Touchable = true, Children = [table = new LevelBackground(), sky = new Sky()] }];

    protected override void Refresh()
    {
        // The view may still be uncovering something. Cancel that.
        StopRoutines();
        onUncovered = null;
        table.Active = !isGoingToHall;
        sky.Active = isGoingToHall;
        if (!isGoingToHall) table.Tabletop = UILevel.CurrentTabletop;
        cover.Alpha = 0;
        cover.FadeTo(1, FadeSeconds).Unscaled().Then(() => onCovered?.Invoke());
    }

    static void FadeOut(Action? onUncovered = null)
    {
        var view = UIManager.Instance.GetView<UITransitionView>()!;
        // The view may already be uncovering the screen for another caller, so keep both callbacks. If it has just finished, call back at once.
        view.onUncovered += onUncovered;
        if (IsShown) view.Run(view.Uncover());
        else view.EndUncovering();
    }

    IEnumerator<Wait> Uncover()
    {
        // In this frame, the view behind reports the pictures that it still has to load.
        yield return Wait.Frame;
        yield return PendingViews.AllReady;
        cover.FadeTo(0, FadeSeconds).Unscaled().Then(EndUncovering);
    }

    void EndUncovering()
    {
        OnCloseClick();
        var callback = onUncovered;
        onUncovered = null;
        callback?.Invoke();
    }
}
