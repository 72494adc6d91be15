namespace Tumbletray.Game;

/// <summary>Asks whether the player really wants to leave a level that is being played.</summary>
public abstract class LeaveView : UIPopUp
{
    readonly PopUpPanel panel;

    /// <summary>Whether leaving the level also closes the game.</summary>
    bool closesGame;

    internal Button LeaveButton { get; }

    internal Button StayButton { get; }

    /// <summary>Shows what leaving costs.</summary>
    private protected GiveUpPanel LossPage { get; } = new() { Anchor = Anchor.Top, Offset = new(0, -300), Size = new(740, 600) };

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
                    LossPage,
                    StayButton = new TextButton(TextId.PlayOn, OnCloseClick)
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 310), Size = new(600, 180),
                    },
                    LeaveButton = new TextButton(TextId.Leave, GiveUp)
                    {
                        Style = ButtonStyle.Red, IgnoresEarlyTaps = true, Anchor = Anchor.Bottom, Offset = new(0, 100),
                    },
                ],
            },
        ];
        this.PauseLevelWhileActive();
        // While the board was loading, events hadn't put anything at stake yet.
        this.Listen(EventEnum.LevelStarted, LossPage.ShowLosses);
    }

    /// <summary>
    /// The offer to go on after failing, which shows what giving up costs; null if there is none or something lies above it.
    /// </summary>
    static ReviveView? VisibleOffer
    {
        get
        {
            return Find<UITrayFullView>() ?? Find<UITimeUpView>();

            static ReviveView? Find<T>() where T : ReviveView => UIManager.Instance.GetOpenView<T>() is { IsBelowAnother: false } offer ? offer : null;
        }
    }

    /// <summary>
    /// Whether a level can still be won, and no other view shows what leaving costs. After failing, the offer to go on does so. A celebration
    /// may hide it, though: the player has just bought the golden pass, with which the level goes on.
    /// </summary>
    static bool NeedsQuestion => RunningLevel.Instance.IsEntering || RunningLevel.Instance.Phase switch
    {
        LevelPhase.Dealing or LevelPhase.Playing or LevelPhase.Resuming => true,
        LevelPhase.Failed => VisibleOffer is null,
        _ => false,
    };

    /// <summary>
    /// Called when the player closes the window. If a level is at stake, shows first what closing costs and returns true, which keeps the
    /// window open. Closing the window once more counts as a yes.
    /// </summary>
    internal static bool TryAskBeforeClosing()
    {
        // In the first levels, a life is the only loss that the view would show.
        bool risksOnlyLife = UserModel.Instance.CurLevel < Consts.FirstStarLevel;
        // With unlimited lives, the level hasn't cost one.
        bool hasStake = !risksOnlyLife || GameController.Instance.HasLevelCostLife;
        if (VisibleOffer is { } offer)
        {
            // The player wanted to close a level that was still being played, and hasn't read the offer yet.
            if (!ADManager.Instance.IsShowingVideo) return hasStake && !offer.HasAppeared;
            // The player is watching a video to go on. It hides the offer.
            ADManager.VideoPlayer?.Close();
            return true;
        }
        if (!NeedsQuestion || !hasStake) return false;
        // A video would hide the question.
        ADManager.VideoPlayer?.Close();
        return risksOnlyLife ? TryAsk<UILevelExitView>() : TryAsk<UIQuitLostView>();
    }

    static bool TryAsk<T>() where T : LeaveView, new()
    {
        // Until the player can read the question, closing the window again is no answer. It may be the second half of a double click.
        if (UIManager.Instance.IsOpen<T>()) return UITransitionView.IsShown || !UIManager.Instance.GetView<T>()!.HasAppeared;
        // A tutorial lies above all pop-ups.
        TutorialModel.Instance.HideStep();
        UIManager.Instance.Show<T>(
            setData: static view => view.closesGame = true,
            onClosed: static () =>
            {
                UIManager.Instance.GetView<T>()!.closesGame = false;
                TutorialModel.Instance.ShowHiddenStep();
            });
        return true;
    }

    protected override void Refresh()
    {
        panel.Title.Args = [UserModel.Instance.CurLevel];
        LossPage.ShowLosses();
    }

    /// <summary>
    /// Closes the question when objects that were already on their way have won the level or filled the tray. Then the offer to go on takes
    /// its place.
    /// </summary>
    protected override void OnUpdate()
    {
        if (!NeedsQuestion) OnCloseClick();
    }

    void GiveUp()
    {
        RunningLevel.Instance.GiveUp();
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
