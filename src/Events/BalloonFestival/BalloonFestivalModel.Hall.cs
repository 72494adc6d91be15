namespace Tumbletray.Game;

/// <summary>What players see of the balloon race in the hall, and before and after levels.</summary>
public sealed partial class BalloonFestivalModel : IHallSteps, IHallButton, ISummaryBeforeLevel, IStake
{
    internal const string BalloonRace = "ID1085";

    const string BalloonPicture = "airbasket_red";

    protected override RedDotType? RedDot => RedDotType.BallonFestival;

    /// <summary>1 if a race can be started, which shows the red dot.</summary>
    protected override int PendingCount => CanStartRace ? 1 : 0;

    // Before and after levels

    IEnumerable<Stake> IStake.CurrentStakes() =>
        IsCompeting && streak.LengthBeforeLevel > 0 ? [new(BalloonPicture, $"-{streak.LengthBeforeLevel}")] : [];

    EventSummary? ISummaryBeforeLevel.Summary
    {
        get
        {
            if (!IsOpen || IsDecided) return null;
            if (IsRacing) return new(BalloonPicture, BalloonRace, $"#{GetRank()}") { SceneName = "clouds", CreatePanel = CreateStandings };
            if (!CanStartRace) return null;
            return new(BalloonPicture, BalloonRace, I18N.FormatNumber(PrizeCoins))
            {
                IsStartPending = true, SceneName = "clouds", CreatePanel = CreateInvitation,
            };
        }
    }

    StandingsSummaryCard CreateStandings() =>
        new(BalloonPicture, static onClosed => UIBalloonFestivalView.OnShow(onClosed), [.. race.Standings.Select(StandingOf)]);

    (string Name, PlayerLook Look, string Score, bool IsOwn) StandingOf(BalloonFestivalItemData racer)
    {
        bool isOwn = race.IsSelf(racer);
        string name = isOwn ? UserModel.Instance.Name : racer.PlayerName ?? "";
        return (name, LookOf(racer), $"{racer.Height}", isOwn);
    }

    /// <summary>Returns the look of a racer: for the player the current one, for all others the one that their room has sent.</summary>
    internal PlayerLook LookOf(BalloonFestivalItemData racer) =>
        race.IsSelf(racer) ? PlayerLook.Own : new(racer.Icon ?? "", racer.HeadFram, racer.FrontSolt, racer.BadgeNum);

    /// <summary>The card before a level while no race is running.</summary>
    SummaryCard CreateInvitation()
    {
        var prize = SummaryCard.PictureWithAmount("coins", I18N.FormatNumber(PrizeCoins));
        const string nameWithStage = "ID944";
        return SummaryCard.CreateInvitation(BalloonPicture, prize, AcceptInvitation, nameWithStage, Data.Stage).AddStartGift(Gift);
    }

    void AcceptInvitation(Action onClosed)
    {
        if (!OnClickStart(() => UIBalloonFestivalView.OnShow(onClosed))) onClosed();
    }

    // In the hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 10, BalloonPicture, OnHallButton)
    {
        IsShown = IsShownInHall,
        SceneryToPreload = "balloonrace",
        SecondsLeft = () => RoundSecondsLeft,
        CallToAction = () => CanStartRace ? I18N.GetText(TextId.Start) : null,
        Progress = () => (Data.Height, Stage.PassLv),
        Rank = () => IsRacing ? GetRank() : 0,
        RedDot = RedDotType.BallonFestival,
        IsGlowing = () => IsDecided,
        FlightTargets = [HallPlace.BF],
    };

    void OnHallButton()
    {
        if (!IsOpen && IsRacing) ShowEnd();
        else if (!IsOpen) EndRoundWithNotice();
        else if (IsRacing || HasAcceptedInvitation) UIBalloonFestivalView.OnShow();
        else UIBalloonRaceStartView.OnShow();
    }

    public override void QueueIntroduction(AsyncQueue queue) => queue.Add(next =>
    {
        BeginRound();
        UIBalloonRaceStartView.OnShow(next);
    });

    public override void QueueStanding(AsyncQueue queue)
    {
        race.Update();
        if (IsRacing && (IsDecided || HasUnseenFall)) queue.Add(next => UIBalloonFestivalView.OnShow(next));
    }

    /// <summary>
    /// Shows the end of a running race. If the player starts a level before that, the next visit to the hall shows it.
    /// </summary>
    public override void QueueResult(AsyncQueue queue)
    {
        // Before this step's turn comes, the race's page may have ended the round.
        if (IsRacing) queue.Add(isDue: () => IsTakingPart, ShowEnd);
        else EndRound();
    }

    void ShowEnd(Action? next = null)
    {
        EndRoundDuringRace();
        UIBalloonFestivalView.OnShow(next, isRoundOver: true);
    }

    /// <summary>The number of wins that the player still needs to reach the top, or 0 if no race is running.</summary>
    int WinsToGo => IsTakingPart && IsRacing && !IsDecided ? Stage.PassLv - Data.Height : 0;

    /// <summary>Shows a hint beside the hall button when the player needs at most three more wins.</summary>
    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        const float hintSeconds = 3;
        if (phase != HallPhase.Hints || WinsToGo is < 1 or > 3) return;
        queue.Add(next =>
        {
            var button = UIHallView.Instance?.FlightTargetOf(HallPlace.BF)?.AncestorOrSelf<EventButton>();
            if (button is not null) RewardTooltip.OnShow(button, [], I18N.Format(TextId.WinsToFinishLine, WinsToGo), hintSeconds);
            next();
        });
    }
}
