using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>The state of the player's round. It is saved, but nothing reads it.</summary>
public enum RaceState { RaceState_NONE, RaceState_Unlock, RaceState_Racing, RaceState_End }

/// <summary>A racer in the car race.</summary>
public class RacingCarPlayerData : IRacer
{
    public string? UserID { get; set; }
    public string? PlayerName { get; set; }
    public string? TeamID { get; set; }
    public string? TeamName { get; set; }
    public string? Icon { get; set; }
    public int StarSroces { get; set; }
    /// <summary>The number of stars.</summary>
    [JsonIgnore] public int Stars { get => StarSroces; set => StarSroces = value; }
    /// <summary>The number of stars that is shown. In the first minutes of a stage, rivals show only a part of their stars.</summary>
    public int CurStarSorce { get; set; }
    /// <summary>Whether this racer is simulated.</summary>
    public bool IsFakeData { get; set; }
    /// <summary>Since when this racer has been simulated, in Unix seconds.</summary>
    public long StartTime { get; set; }
    /// <summary>1 if the racer has the golden season pass.</summary>
    public int PassVip { get; set; }
    /// <summary>The number of the frame around the picture; 0 for the plain one.</summary>
    public int HeadFram { get; set; }
    /// <summary>The number of the style in which the name is written; 0 for the plain one.</summary>
    public int Front { get; set; }

    string? IRacer.Id => UserID;

    int IRacer.Score { get => Stars; set => Stars = value; }

    /// <summary>Always 0: of racers with the same number of stars, the player comes first.</summary>
    long IRacer.ScoreTime { get => 0; set { } }

    void IRacer.CopyProfile(RoomPlayer player)
    {
        UserID = player.UserId;
        PlayerName = player.Name;
        TeamID = player.TeamID;
        TeamName = player.TeamName;
        Icon = player.Icon;
        PassVip = player.PassVip;
        HeadFram = player.Frame;
        Front = player.NameStyle;
    }
}

/// <summary>The saved state of the car race, in which each star moves a player's car forward.</summary>
public class RacingCarData : IRoomRecord
{
    /// <summary>Whether the player takes part in a round that hasn't been settled yet.</summary>
    public bool IsUnFirst { get; set; }
    public int Levelstage { get; set; }
    /// <summary>The current or next stage, from 1 to 3.</summary>
    [JsonIgnore] public int Stage { get => Levelstage; set => Levelstage = value; }
    /// <summary>All racers of the stage by their ids, including the player.</summary>
    public Dictionary<string, RacingCarPlayerData> RacingCarPlayers { get; set; } = [];
    /// <summary>The simulated racer of this stage; null until one has been chosen.</summary>
    public RacingCarPlayerData? FakeData { get; set; }
    /// <summary>The same as <see cref="IsUnFirst"/>. Saved games have two flags for it.</summary>
    public bool UnLock { get; set; }
    /// <summary>Whether the player is in a stage that hasn't been settled yet.</summary>
    public bool IsRacing { get; set; }
    /// <summary>When the round ends, in Unix seconds.</summary>
    public long EndTime { get; set; }
    /// <summary>When the stage ends, in Unix seconds.</summary>
    public long CurStageEndTime { get; set; }
    /// <summary>Whether the gift for the first start of the round is still available.</summary>
    public bool IsDaiyReward { get; set; }
    public int StarSroces { get; set; }
    /// <summary>The player's stars in this stage.</summary>
    [JsonIgnore] public int Stars { get => StarSroces; set => StarSroces = value; }
    /// <summary>Not used, but part of the saved format, like <see cref="IsWinAdd"/>.</summary>
    public float FakeSroces { get; set; }
    public bool IsWinAdd { get; set; }
    public RaceState RaceState { get; set; }
    public string? RoomId { get; set; }
}

/// <summary>
/// A race against the clock in three stages, each with other rivals. Each won level brings one star, which counts only in the race. To win
/// the chest and reach the next stage, the player needs the most stars when the time is up, and at least one. A lost stage can be repeated,
/// and the last one even after a win. <see cref="Settle"/> closes and pays each stage exactly once.
/// </summary>
public sealed partial class RacingCarModel : LiveEvent<RacingCarModel, RacingCarData>, ILevelObserver
{
    public const int Stages = 3;

    /// <summary>The gift for the first start of a round: unlimited lives for this number of seconds.</summary>
    const int GiftSeconds = 900;

    const int Minute = 60;

    /// <summary>The values of <see cref="Result"/>.</summary>
    internal const int Won = 1, FirstWithoutStars = 0, Lost = -1;

    readonly Race race = new();
    readonly StageSettlement stageSettlement = new();

    public override ScheduleNode Node => ScheduleNode.ps_3stageTime;

    protected override bool IsTakingPart { get => Data.IsUnFirst; set => Data.IsUnFirst = Data.UnLock = value; }

    protected override RacingCarData NewRecord() => new() { Stage = 1 };

    // State

    public RacingCarConfigDB CurrentStage => StageAt(Data.Stage);

    public static RacingCarConfigDB StageAt(int stage) => RacingCarContoller.Instance.GetRacingCarConfigDB(stage) ?? new() { ID = stage, Time = 1800 };

    public static IReadOnlyList<ItemAmount> Prize(int stage) => ItemAmount.Pair(StageAt(stage).PropID, StageAt(stage).PropNum);

    protected override long RoundEnd => Data.EndTime;

    /// <summary>Whether the player is in a stage that hasn't been settled yet.</summary>
    internal bool IsRacing => Data.IsRacing;

    /// <summary>Seconds left in the current stage; 0 if none is running.</summary>
    public long StageSecondsLeft => IsRacing ? Math.Max(Data.CurStageEndTime - GameTime.Seconds, 0) : 0;

    /// <summary>Returns whether the stage's time is up and its result hasn't been settled.</summary>
    public bool IsStageOver() => IsRacing && StageSecondsLeft < 1;

    bool IsCompeting => IsTakingPart && StageSecondsLeft > 0;

    /// <summary>The duration of the next stage, which has to fit into the time left. A new round begins with the first stage.</summary>
    protected override long SecondsNeeded => StageAt(IsTakingPart ? Data.Stage : 1).Time;

    public bool CanStartRace => IsOpen && !IsRacing && HasTimeToWin;

    /// <summary>All racers by the stars that are shown, the best first.</summary>
    public IReadOnlyList<RacingCarPlayerData> SortPlayerData =>
        [.. Data.RacingCarPlayers.Values.OrderByDescending(static racer => racer.CurStarSorce).ThenBy(racer => !race.IsSelf(racer))];

    public bool IsSelf(RacingCarPlayerData racer) => race.IsSelf(racer);

    /// <summary>The player's place, from 1, by the stars that are shown. The result of the stage counts all stars.</summary>
    public int GetSelfRank() => Math.Max(SortPlayerData.ToList().FindIndex(IsSelf) + 1, 1);

    /// <inheritdoc cref="RoomRace{T}.FollowChanges"/>
    internal void FollowChanges(Lifecycle owner, Action onChanged) => race.FollowChanges(owner, onChanged);

    // Rounds and stages

    /// <summary>Starts a new round with the first stage.</summary>
    public void BeginRound()
    {
        this.MarkAsIntroduced();
        // RoundSecondsLeft would still depend on the end of the last round.
        Data.EndTime = GameTime.Seconds + ScheduledSecondsLeft;
        Data.Stage = 1;
        Data.IsDaiyReward = true;
        Data.RaceState = RaceState.RaceState_Unlock;
        ClearRace();
    }

    void ClearRace()
    {
        Data.IsRacing = false;
        Data.FakeData = null;
        race.Clear();
    }

    /// <summary>The gift for the first start of the round; null if the player has already received it.</summary>
    public ItemAmount? Gift => Data.IsDaiyReward ? new(ItemId.UnlimitedLives, GiftSeconds) : null;

    /// <summary>Prepares the start of a stage. The first start of a round brings unlimited lives.</summary>
    /// <param name="next">Called after the player has seen the gift, or at once if there is none. Not called if this returns false.</param>
    /// <returns>False if there isn't enough time left. The player sees a message then.</returns>
    public bool TryStartStage(Action next)
    {
        if (!CanStartRace)
        {
            UIToast.OnShow(I18N.GetText(NotEnoughTime));
            return false;
        }
        ClearRace();
        if (Gift is { } gift)
        {
            Data.IsDaiyReward = false;
            SaveData();
            UIRewardsView.OnShow([gift], ChangeReason.RaceCaring, next, AwardType.Gift);
        }
        else next();
        return true;
    }

    /// <summary>Brings the player into the stage. If the player is already in it, gets the latest scores.</summary>
    /// <param name="onAnswered">Called with true if there are rivals to show.</param>
    public void JionAcitity(Action<bool> onAnswered)
    {
        if (IsCompeting || CanStartRace) race.Join(_ => onAnswered(Data.RacingCarPlayers.Count > 1));
        // After the end, the rivals stay until the player has seen the result.
        else onAnswered(IsRacing);
    }

    /// <summary>
    /// Returns <see cref="Won"/>, <see cref="Lost"/> or, if the player is first without a star, <see cref="FirstWithoutStars"/>.
    /// </summary>
    public int Result()
    {
        if (race.Place != 1) return Lost;
        return Data.Stars > 0 ? Won : FirstWithoutStars;
    }

    internal void RequestResult(Action<RoomStatus> onAnswered) => race.Refresh(onAnswered, isUrgent: true);

    /// <summary>For the page: waits until the final stars of all racers are known.</summary>
    internal void AwaitResult(UIPanel page, Action onKnown) => stageSettlement.Await(page, onKnown);

    /// <summary>
    /// Closes a stage whose time is up and grants the prize if the player has won. Returns the prize, which is empty after a loss; null if
    /// there is no such stage.
    /// </summary>
    public IReadOnlyList<RewardFlight>? Settle() => stageSettlement.Settle();

    void WinStage()
    {
        Statistics.StarRaceProcess(Data.Stage);
        Data.IsRacing = false;
        Data.Stage = Math.Min(Data.Stage + 1, Stages);
        SaveData();
    }

    void LoseStage()
    {
        Data.IsRacing = false;
        SaveData();
    }

    public override void EndRound()
    {
        Statistics.StarRaceEnd(Data.Stage);
        Data.IsRacing = false;
        Data.RaceState = RaceState.RaceState_End;
        base.EndRound();
    }

    sealed class StageSettlement : Settlement
    {
        static RacingCarModel Event => Instance;

        public override bool IsResultDue => Event.IsStageOver();

        protected override long EndTime => Event.Data.CurStageEndTime;

        protected override ChangeReason Reason => ChangeReason.RaceCaring;

        protected override void RequestScores(Action<RoomStatus> onAnswered) => Event.RequestResult(onAnswered);

        protected override IReadOnlyList<ItemAmount> EndRound()
        {
            var prize = Event.Result() == Won ? Prize(Event.Data.Stage) : [];
            if (prize.Count > 0) Event.WinStage();
            else Event.LoseStage();
            if (Event.IsOver) Event.EndRound();
            return prize;
        }
    }

    // Levels

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        if (!IsCompeting) return [];
        race.WinStars(1);
        SaveData();
        AddFlight(CarPicture, count: 1, HallPlace.RaceCar);
        return [new(CarPicture, $"#{GetSelfRank()}")];
    }

    [Obsolete("Use IsStageOver")] public bool IsEndCurStageAcitity() => IsStageOver();
    [Obsolete("Use BeginRound")] public void RefreshData() => BeginRound();
}
