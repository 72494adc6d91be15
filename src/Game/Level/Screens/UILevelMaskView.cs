namespace Tumbletray.Game;

/// <summary>Darkness that hides how one level or the hall turns into the next level.</summary>
public sealed class UILevelMaskView : UIPanel
{
    /// <summary>Also behind a won level, so that nothing flashes on the way to the next.</summary>
    public static readonly Colour Night = 0x101A4C;

    const float FadeTime = 0.2f;

    readonly Block mask;
    Action? finshCallback;
    bool isAni;

    public override UILayer UILayer => UILayer.Load;

    public static bool IsUp => UIManager.Instance.GetActive<UILevelMaskView>();

    /// <param name="finshCallback">Called when nothing can be seen any more; as a rule it starts the level.</param>
    /// <param name="isAni">Fades in; otherwise it is there at once.</param>
    public static void OnShow(Action finshCallback, bool isAni) =>
        UIManager.Instance.Show<UILevelMaskView>(view => (view.finshCallback, view.isAni) = (finshCallback, isAni));

    /// <summary>Clears the view of the board and lets the things fall.</summary>
    public static void Drop() => FadeOut(LevelGameContoller.Instance.DorpModel);

    /// <summary>Leaves the level for the hall.</summary>
    /// <param name="inHall">Called when the hall is there, but can't be seen yet.</param>
    public static void GoHome(Action inHall) => OnShow(() =>
    {
        LevelGameContoller.Instance.ExitLevelGame();
        inHall();
        FadeOut();
    }, isAni: true);

    public UILevelMaskView() => Children =
    [mask = new Block(Night) { Touchable = true }];

    protected override void Refresh()
    {
        mask.Alpha = 0;
        mask.FadeTo(1, isAni ? FadeTime : 0).Unscaled().Then(() => finshCallback?.Invoke());
    }

    static void FadeOut(Action? then = null)
    {
        var view = UIManager.Instance.GetUIPanle<UILevelMaskView>()!;
        view.mask.FadeTo(0, FadeTime).Unscaled().Then(() =>
        {
            view.OnCloseClick();
            then?.Invoke();
        });
    }
}
