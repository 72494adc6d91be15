namespace Tumbletray.Game;

/// <summary>What players see of the arena in the hall, and before and after levels.</summary>
public sealed partial class ArenaModel : IHallButton, ILevelNotice, ILevelSteps, ISummaryBeforeLevel, IStake
{
    internal const string Arena = "ID30310";

    const string WinADuel = "ID20809";

    const string Glove = "glove";

    /// <summary>The highest number of gloves that fly to the event's button after a win.</summary>
    const int MaxFlyingGloves = 8;

    /// <summary>The result of the last won level, until it has been shown.</summary>
    LevelWinInDuel? unseenWin;

    // Before and after levels

    void ILevelSteps.AddSteps(LevelMoment moment, AsyncQueue queue)
    {
        if (moment != LevelMoment.Won || unseenWin is not { } win) return;
        unseenWin = null;
        queue.Add(next => UIArenaPassView.OnShow(win, next));
    }

    EventSummary? ILevelNotice.Notice
    {
        get
        {
            // There is a text for each attempt.
            const int firstTextId = 1126;
            int pointsAtStake = PointsAtStake;
            return pointsAtStake > 0 ? new(Glove, $"ID{firstTextId + AttemptOf(UserModel.Instance.CurLevel)}", $"+{pointsAtStake}") : null;
        }
    }

    IEnumerable<Stake> IStake.CurrentStakes() => PointsAtStake is > 0 and var pointsAtStake ? [new(Glove, $"{pointsAtStake}")] : [];

    EventSummary? ISummaryBeforeLevel.Summary
    {
        get
        {
            const string scene = "ring";
            if (DuelSecondsLeft > 0)
                return new(Glove, Arena, $"{Data.SelfScore}:{Data.OtherScore}") { SceneName = scene, CreatePanel = static () => new DuelSummaryCard() };
            if (!CanStartDuel()) return null;
            return new(Glove, Arena, I18N.FormatNumber(AwardGoldNum)) { IsStartPending = true, SceneName = scene, CreatePanel = Invitation };
        }
    }

    /// <summary>The card before a level while no duel is running.</summary>
    static SummaryCard Invitation() =>
        SummaryCard.CreateInvitation("boxer_red", SummaryCard.PictureWithAmount("coins", I18N.FormatNumber(AwardGoldNum)), UIArenaView.OnShow, WinADuel);

    // In the hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 90, "boxer_red", OpenFromHall)
    {
        IsShown = IsShownInHall,
        SceneryToPreload = "arena",
        SecondsLeft = () => HasDuel ? DuelSecondsLeft : ScheduledSecondsLeft,
        CallToAction = CallToAction,
        // The player's lead.
        Badge = () => HasDuel ? $"{Data.SelfScore - Data.OtherScore:+0;-0;0}" : null,
        IsGlowing = IsDuelOver,
        FlightTargets = [HallPlace.ArenaAward],
    };

    string? CallToAction()
    {
        if (CanStartDuel()) return I18N.GetText(TextId.Start);
        return IsDuelOver() ? I18N.GetText(CheckIsWin() ? TextId.Claim : TextId.Continue) : null;
    }

    /// <summary>Opens the arena. After the round's end this is only possible if a duel is still to be closed.</summary>
    void OpenFromHall()
    {
        if (HasDuel || IsOpen) UIArenaView.OnShow();
        else EndRoundWithNotice();
    }

    public override void QueueIntroduction(AsyncQueue queue) => queue.Add(next =>
    {
        BeginRound();
        UIArenaView.OnShow(next);
    });

    /// <summary>Opens the arena if a duel has ended in the meantime.</summary>
    public override void QueueRewards(AsyncQueue queue)
    {
        // The queue checks again when the step's turn comes, because the player may have closed the duel by then.
        if (IsDuelOver()) queue.Add(isDue: IsDuelOver, UIArenaView.OnShow);
    }

    public override void QueueResult(AsyncQueue queue)
    {
        if (HasDuel) QueueRewards(queue);
        else EndRound();
    }
}
