namespace Tumbletray.Game;

/// <summary>What players see of the weekly cup in the hall, and before and after levels.</summary>
public sealed partial class WeekRankModel : IHallButton, ILevelSteps, ISummaryBeforeLevel, IStake
{
    /// <summary>The player's place before the wins that the player hasn't seen on the climbing page; 0 if there are none.</summary>
    int placeBeforeWins;

    /// <summary>Returns the name of the chest's picture for a place.</summary>
    internal static string ChestOf(int place) => place switch { 1 => "chest_red", 2 => "chest_purple", 3 => "chest", _ => "chest_blue" };

    // Before and after levels

    /// <summary>Shows on the way to the hall whom the player has overtaken.</summary>
    void ILevelSteps.AddSteps(LevelMoment moment, AsyncQueue queue)
    {
        if (moment != LevelMoment.Leaving) return;
        int from = placeBeforeWins, to = Place;
        placeBeforeWins = 0;
        if (IsOpen && HasRivals() && from > to) queue.Add(next => UIPassLvWeekRank.OnShow(from, to, next));
    }

    IEnumerable<Stake> IStake.CurrentStakes() => IsOpen && HasRivals() && streak.LengthBeforeLevel > 0
        ? [new(Trophies.Cups[Data.Stage], StreakLights.MultiplierOf(streak.LengthBeforeLevel))]
        : [];

    EventSummary? ISummaryBeforeLevel.Summary
    {
        get
        {
            if (!IsOpen || !HasRivals()) return null;
            return new(Trophies.Cups[Data.Stage], TextId.WeeklyCup, $"#{Place}")
            {
                SceneName = "shelf", CreatePanel = () => new StreakSummaryCard(Trophies.CupCharacters[Data.Stage], Place, Data.WinSteekTimes),
            };
        }
    }

    // In the hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 30, Trophies.Cups[0], OnHallButton)
    {
        IsShown = IsShownInHall,
        CurrentPicture = () => Trophies.CupCharacters[Data.Stage],
        SceneryToPreload = UIWeekRankView.SceneryOf(Data.Stage),
        SecondsLeft = () => RoundSecondsLeft,
        CallToAction = () => IsOpen && Data.Score == 0 ? I18N.GetText(TextId.Start) : null,
        Rank = () => IsOpen && HasRivals() ? Place : 0,
        NextWinValue = () => IsOpen ? StreakLights.MultiplierOf(Data.WinSteekTimes) : "",
        IsGlowing = () => Result.IsResultDue,
        FlightTargets = [HallPlace.WeekRank],
    };

    void OnHallButton()
    {
        if (Result.IsResultDue) UIWeekRankReult.OnShow();
        else if (!IsOpen) UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
        else if (HasRivals()) UIWeekRankView.OnShow();
        else UIWeekRankStartView.OnShow();
    }

    /// <summary>Starts the week without a view. The invitation opens when the player taps the event's button.</summary>
    public override void QueueIntroduction(AsyncQueue queue) => BeginRound();

    /// <summary>Whether the ranking has opened by itself this week. It does so once.</summary>
    bool HasRankingOpened => Data.IsFirstOpenView;

    public override void QueueStanding(AsyncQueue queue)
    {
        race.Refresh(static _ => { });
        if (HasRankingOpened || !HasRivals()) return;
        queue.Add(next =>
        {
            Data.IsFirstOpenView = true;
            SaveData();
            UIWeekRankView.OnShow(next);
        });
    }

    /// <summary>Ends the week. Players who weren't in a room keep their cup and see no result.</summary>
    public override void QueueResult(AsyncQueue queue)
    {
        if (Result.IsResultDue)
        {
            Result.QueueResult(queue, UIWeekRankReult.OnShow);
            return;
        }
        Statistics.WeekRankEndEvent(Data.Stage + 1, rank: -1, score: -1);
        EndRound();
    }
}
