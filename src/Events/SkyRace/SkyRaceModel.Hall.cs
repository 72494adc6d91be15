namespace Tumbletray.Game;

/// <summary>What players see of the sky race in the hall, and before and after levels.</summary>
public sealed partial class SkyRaceModel : IHallButton, ISummaryBeforeLevel
{
    internal const string PlanePicture = "skyracer_red", SkyRace = "ID30308";

    protected override RedDotType? RedDot => RedDotType.SkyRace;

    /// <summary>1 while a new race can be started.</summary>
    protected override int PendingCount => CanStartRace ? 1 : 0;

    // Before and after levels

    EventSummary? ISummaryBeforeLevel.Summary
    {
        get
        {
            if (IsCompeting) return new(PlanePicture, SkyRace, $"#{Rank}") { SceneName = "clouds", CreatePanel = CreateStandings };
            if (!CanStartRace) return null;
            return new(PlanePicture, SkyRace, I18N.GetText(TextId.Start))
            {
                IsStartPending = true, SceneName = "clouds", CreatePanel = CreateInvitation,
            };
        }
    }

    SummaryCard CreateInvitation() =>
        SummaryCard.CreateInvitation(
            PlanePicture, new Image { Sprite = Things.LargeSpriteOf("chest_gold"), Size = new(190) }, OpenPage, TextId.Wins, WinsToFinish);

    StandingsSummaryCard CreateStandings() =>
        new(PlanePicture, OpenPage, [.. Standings.Select(racer => (racer.Name, racer.Look, $"{racer.Score}", IsSelf(racer)))]);

    // In the hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 60, PlanePicture, () => OpenPage())
    {
        IsShown = IsShownInHall,
        SceneryToPreload = "skyrace",
        SecondsLeft = () => RoundSecondsLeft,
        CallToAction = () => CanStartRace ? I18N.GetText(TextId.Start) : null,
        // "?" means that the player isn't in a race.
        Badge = () => IsRacing ? $"#{Rank}" : "?",
        RedDot = RedDotType.SkyRace,
        IsGlowing = () => HasResult,
        FlightTargets = [HallPlace.SkyRace],
    };

    /// <summary>Opens the race or the invitation to one.</summary>
    void OpenPage(Action? onClosed = null)
    {
        if (HasResult || IsOpen && (IsRacing || HasAcceptedInvitation)) UISkyRaceView.OnShow(onClosed);
        else if (IsOpen) UISkyRaceStartView.OnShow(onClosed);
        else if (IsRacing) EndUndecided(onClosed);
        else
        {
            EndRoundWithNotice();
            onClosed?.Invoke();
        }
    }

    /// <summary>Closes a race that wasn't decided before the end of the round, and tells the player about it.</summary>
    internal void EndUndecided(Action? next = null)
    {
        EndRound();
        UIEventEnd.OnShow(new(SkyRace, "clouds", PlanePicture, TextId.RaceIsOver) { IsFlying = true, IsTimeUp = true }, next);
    }

    public override void QueueIntroduction(AsyncQueue queue) => queue.Add(next =>
    {
        BeginRound();
        UISkyRaceStartView.OnShow(next);
    });

    public override void QueueStanding(AsyncQueue queue)
    {
        if (IsCompeting) race.Update();
        QueueDecidedRace(queue);
    }

    /// <summary>
    /// Ends the round, with or without a decided race. If the race is still undecided, tells the player, unless the next round has already
    /// begun and leaves enough time for another race.
    /// </summary>
    public override void QueueResult(AsyncQueue queue)
    {
        if (HasResult) QueueDecidedRace(queue);
        else if (HasEndedUndecided && !HasTimeToWin) queue.Add(() => HasEndedUndecided, EndUndecided);
        else EndRound();
    }

    void QueueDecidedRace(AsyncQueue queue)
    {
        if (HasResult) queue.Add(() => HasResult, UISkyRaceView.OnShow);
    }
}
