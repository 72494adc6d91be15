namespace Tumbletray.Game;

/// <summary>Asks whether the player really wants to leave a level that is being played.</summary>
public abstract class LeaveView : UIEffectPanel
{
    readonly PopUpPanel panel;

    /// <summary>Whether leaving the level also closes the game.</summary>
    bool closesGame;

    internal Button LeaveBtn { get; }

    internal Button StayBtn { get; }

    /// <summary>Shows what leaving costs.</summary>
    private protected LevelFailedOut FailedTips { get; } = new() { Anchor = Anchor.Top, Offset = new(0, -300), Size = new(740, 600) };

    protected LeaveView()
    {
        Children =
        [
            DarkBackground(),
            PopUp = panel = new PopUpPanel(TextId.Level, OnCloseClick)
            {
                Scene = new("bare table", groundDistance: 455), Size = new(880, 1220),
                Content =
                [
                    FailedTips,
                    StayBtn = new TextButton(Skins.GreenButton, TextStyles.OnGreen, TextId.PlayOn, OnCloseClick)
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 310), Size = new(600, 180),
                    },
                    LeaveBtn = new TextButton(Skins.RedButton, TextStyles.OnRed, TextId.Leave, GiveUp)
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 100),
                    },
                ],
            },
        ];
        this.PauseLevelWhileActive();
        // While the board was loading, events hadn't put anything at stake yet.
        this.Listen(EventEnum.GatePassFlyEnd, FailedTips.ShowLosses);
    }

    /// <summary>
    /// Called when the player closes the window during a level. If that costs something, shows first what it is and returns true, which
    /// keeps the window open. Closing the window once more counts as a yes. During a tutorial or a video, the window closes at once.
    /// </summary>
    internal static bool TryAskBeforeClosing()
    {
        // In the first levels, a life is the only loss that the view would show.
        bool risksOnlyLife = UserModel.Instance.CurLevel < Consts.ContinueLevel;
        // With unlimited lives, the level hasn't cost one.
        bool hasStake = LevelGameContoller.Instance.Phase is LevelPhase.Dealing or LevelPhase.Playing
            && (!risksOnlyLife || GameController.Instance.HasLevelCostLife);
        bool isInTutorialOrVideo = GuideModel.Instance.CurrentStep is not null || ADManager.Instance.IsShowingVideo;
        return hasStake && !isInTutorialOrVideo && (risksOnlyLife ? TryAsk<UILevelExitView>() : TryAsk<UIQuitLostView>());
    }

    static bool TryAsk<T>() where T : LeaveView, new()
    {
        if (UIManager.Instance.IsOpen<T>()) return false;
        UIManager.Instance.Show<T>(
            setData: static view => view.closesGame = true,
            onClosed: static () => UIManager.Instance.GetView<T>()!.closesGame = false);
        return true;
    }

    protected override void Refresh()
    {
        panel.Title.Args = [UserModel.Instance.CurLevel];
        FailedTips.ShowLosses();
    }

    /// <summary>Closes the question when lightning that was already on its way wins the level.</summary>
    protected override void OnUpdate()
    {
        if (LevelGameContoller.Instance.IsWin) OnCloseClick();
    }

    void GiveUp()
    {
        LevelGameContoller.Instance.GiveUp();
        if (closesGame)
        {
            Host.Current.ShouldClose = true;
            return;
        }
        OnCloseClick();
        UIAgainView.ShowAfterGivingUp(hasLeftDuringPlay: true);
    }
}

/// <summary>The question in the first levels, where only a life is at stake.</summary>
public sealed partial class UILevelExitView : LeaveView
{
    public static void OnShow() => UIManager.Instance.Show<UILevelExitView>();
}

/// <summary>The question in later levels, where more is at stake.</summary>
public sealed partial class UIQuitLostView : LeaveView
{
    public static void OnShow() => UIManager.Instance.Show<UIQuitLostView>();
}
