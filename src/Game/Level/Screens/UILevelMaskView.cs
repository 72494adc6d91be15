namespace Tumbletray.Game;

/// <summary>The next level's table, laid over everything while its things are made. Home one comes through the sky above it.</summary>
public sealed class UILevelMaskView : UIPanel
{
    const float FadeTime = 0.2f;

    readonly RectNode mask;
    readonly Backdrop table;
    readonly Sky sky;
    Action? finshCallback, opened;
    bool isHome;

    public override UILayer UILayer => UILayer.Load;

    public static bool IsUp => UIManager.Instance.GetActive<UILevelMaskView>();

    /// <summary>Nothing behind it can be seen.</summary>
    internal static bool HidesAll => IsUp && UIManager.Instance.GetUIPanle<UILevelMaskView>()!.mask.Alpha == 1;

    /// <param name="finshCallback">Called when nothing can be seen any more; as a rule it starts the level.</param>
    public static void OnShow(Action finshCallback) => Show(finshCallback, isHome: false);

    static void Show(Action finshCallback, bool isHome) =>
        UIManager.Instance.Show<UILevelMaskView>(view => (view.finshCallback, view.isHome) = (finshCallback, isHome));

    /// <summary>Clears the view of the board and lets the things fall.</summary>
    public static void Drop() => FadeOut(LevelGameContoller.Instance.DorpModel);

    /// <summary>Leaves the level for the hall.</summary>
    /// <param name="inHall">Called when the hall is there, but can't be seen yet.</param>
    public static void GoHome(Action inHall) => Show(() =>
    {
        LevelGameContoller.Instance.ExitLevelGame();
        inHall();
        FadeOut();
    }, isHome: true);

    public UILevelMaskView() => Children =
    [mask = new RectNode { Anchor = Anchor.Fill, Touchable = true, Children = [table = new Backdrop(), sky = new Sky()] }];

    protected override void Refresh()
    {
        // Who goes on while it still opens finds it closed.
        StopRoutines();
        opened = null;
        (table.Active, sky.Active) = (!isHome, isHome);
        if (!isHome) table.Table = UILevel.Table;
        mask.Alpha = 0;
        mask.FadeTo(1, FadeTime).Unscaled().Then(() => finshCallback?.Invoke());
    }

    static void FadeOut(Action? then = null)
    {
        var view = UIManager.Instance.GetUIPanle<UILevelMaskView>()!;
        // It may be opening for another reason already, and is gone soon.
        view.opened += then;
        if (IsUp) view.Run(view.Open());
        else view.Finish();
    }

    IEnumerator<Wait> Open()
    {
        // What lies behind it has been looked at by then.
        yield return Wait.Frame;
        yield return Arrivals.AllThere;
        mask.FadeTo(0, FadeTime).Unscaled().Then(Finish);
    }

    void Finish()
    {
        OnCloseClick();
        var then = opened;
        opened = null;
        then?.Invoke();
    }
}
