namespace Tumbletray.Game;

/// <summary>What players see of the car race in the hall, and before and after levels.</summary>
public sealed partial class RacingCarModel : IHallButton, ISummaryBeforeLevel
{
    /// <summary>The texts "Car Race" and "Stage {0}".</summary>
    internal const string CarRace = "ID30309", StageText = "ID32664";

    const string CarPicture = "toyracer_red", NotEnoughTime = "ID996";

    protected override RedDotType? RedDot => RedDotType.RaceCar;

    /// <summary>1 while a stage can be started.</summary>
    protected override int PendingCount => CanStartRace ? 1 : 0;

    /// <summary>Returns the name of the picture of a stage's chest.</summary>
    public static string ChestPictureOf(int stage) => stage switch { 1 => "chest", 2 => "chest_purple", _ => "chest_red" };

    // Before and after levels

    EventSummary? ISummaryBeforeLevel.Summary
    {
        get
        {
            if (IsCompeting) return new(CarPicture, CarRace, $"#{GetSelfRank()}") { SceneName = "track", CreatePanel = CreateStandings };
            if (!CanStartRace) return null;
            return new(CarPicture, CarRace, I18N.GetText(TextId.Start))
            {
                IsStartPending = true, SceneName = "track", CreatePanel = CreateInvitation,
            };
        }
    }

    StandingsSummaryCard CreateStandings()
    {
        var racers = SortPlayerData.Select(racer => (racer.PlayerName ?? "", LookOf(racer), $"{racer.CurStarSorce}", IsSelf(racer)));
        return new("star", UIRaceCarView.OnShow, [.. racers]);
    }

    SummaryCard CreateInvitation()
    {
        var chest = new Image { Sprite = Things.LargeSpriteOf(ChestPictureOf(Data.Stage)), Size = new(160) };
        return SummaryCard.CreateInvitation(CarPicture, chest, Start, StageText, Data.Stage).AddStartGift(Gift);

        void Start(Action onClosed)
        {
            if (!TryStartStage(() => UIRaceCarView.OnShow(onClosed))) onClosed();
        }
    }

    internal static PlayerLook LookOf(RacingCarPlayerData racer) => new(racer.Icon ?? "", racer.HeadFram, racer.Front, Badge: 0);

    // In the hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 80, CarPicture, Open)
    {
        IsShown = IsShownInHall,
        SceneryToPreload = "racecar",
        SecondsLeft = () => IsRacing ? StageSecondsLeft : RoundSecondsLeft,
        CallToAction = () => CanStartRace ? I18N.GetText(TextId.Start) : null,
        // "?" means that the player has no place yet, or that the final one isn't known.
        Badge = () => IsRacing && !IsStageOver() ? $"#{GetSelfRank()}" : "?",
        RedDot = RedDotType.RaceCar,
        IsGlowing = IsStageOver,
        FlightTargets = [HallPlace.RaceCar],
    };

    void Open()
    {
        if (IsRacing) UIRaceCarView.OnShow();
        else if (CanStartRace) UIRaceCarStartView.OnShow();
        else if (IsOpen) UIToast.OnShow(I18N.GetText(NotEnoughTime));
        else EndRoundWithNotice();
    }

    public override void QueueIntroduction(AsyncQueue queue) => queue.Add(next =>
    {
        Statistics.StarRaceStart();
        BeginRound();
        UIRaceCarStartView.OnShow(next);
    });

    public override void QueueRewards(AsyncQueue queue)
    {
        if (IsStageOver()) stageSettlement.QueueResult(queue, static next => UIRaceCarView.OnShow(next));
    }

    public override void QueueStanding(AsyncQueue queue)
    {
        // The event's button shows the player's place, so no view has to open.
        if (IsCompeting) race.Update();
    }

    public override void QueueResult(AsyncQueue queue)
    {
        // A stage never lasts longer than the round, so its result is due now.
        if (IsRacing) QueueRewards(queue);
        else EndRound();
    }
}
