using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>The state of a stage's prize. It is saved, but nothing reads it.</summary>
public enum BalloonRewardState { BalloonReward_NONE, BalloonReward_Runing, BalloonReward_Reward, BalloonReward_Recived }

/// <summary>A racer with a balloon.</summary>
public class BalloonFestivalItemData : IRacer
{
    public string? UserID { get; set; }
    public string? PlayerName { get; set; }
    public int PassLvCount { get; set; }
    /// <summary>The balloon's height: the number of levels that the racer has won in a row.</summary>
    [JsonIgnore] public int Height { get => PassLvCount; set => PassLvCount = value; }
    /// <summary>The height that the player has already seen.</summary>
    public int LastPassLvCount { get; set; }
    /// <summary>Whether this machine simulates the racer. Scores from the room are ignored then.</summary>
    public bool IsActived { get; set; }
    /// <summary>The seconds that a simulated racer needs for its next level.</summary>
    public int UpdateDataTime { get; set; }
    /// <summary>When a simulated racer wins its next level, in Unix seconds.</summary>
    public long UpdateStartTime { get; set; }
    /// <summary>1 if the racer has the golden season pass.</summary>
    public int PassVip { get; set; }
    /// <summary>Not used, but part of the saved format.</summary>
    public int Rank { get; set; }
    /// <summary>The number of the style in which the name is written; 0 for the plain one.</summary>
    public int FrontSolt { get; set; }
    public string? Icon { get; set; }
    /// <summary>The number of the frame around the picture; 0 for the plain one.</summary>
    public int HeadFram { get; set; }
    /// <summary>The number of the medal for last month's masters; 0 for none.</summary>
    public int BadgeNum { get; set; }

    string? IRacer.Id => UserID;

    int IRacer.Score
    {
        get => Height;
        set => Height = value;
    }

    /// <summary>Always 0, so that the player is ahead of all racers with the same score.</summary>
    long IRacer.ScoreTime { get => 0; set { } }

    void IRacer.CopyProfile(RoomPlayer player)
    {
        UserID = player.UserId;
        PlayerName = player.Name;
        Icon = player.Icon;
        HeadFram = player.Frame;
        FrontSolt = player.NameStyle;
        BadgeNum = player.UserBadge;
        PassVip = player.PassVip;
    }
}

/// <summary>The saved state of a stage's prize.</summary>
public class BalloonRewardItemData
{
    public int Stage { get; set; }
    public BalloonRewardState BalloonRewardState { get; set; }
}

/// <summary>The saved state of the balloon race.</summary>
public class BalloonFestivalData : IRoomRecord, IPaceRecord
{
    /// <summary>The player's own key in <see cref="BalloonFestivalList"/>.</summary>
    public string? AdjstID { get; set; }
    /// <summary>All racers by their ids, including the player.</summary>
    public Dictionary<string, BalloonFestivalItemData> BalloonFestivalList { get; set; } = [];
    /// <summary>The states of the prizes by stage.</summary>
    public Dictionary<int, BalloonRewardItemData> BalloonRewardItemDatas { get; set; } = [];
    /// <summary>Whether the player takes part in a round that hasn't been settled yet.</summary>
    public bool IsNoFirst { get; set; }
    /// <summary>When the player last looked at the race, in Unix seconds.</summary>
    public long LastOpenTime { get; set; }
    public string? RoomId { get; set; }
    /// <summary>Not used, but part of the saved format.</summary>
    public string? CurPlayerFirst { get; set; }
    /// <summary>Whether the player has won the race.</summary>
    public bool IsWin { get; set; }
    /// <summary>Whether a racer has reached the top, which decides the race.</summary>
    public bool IsEndAddProcess { get; set; }
    /// <summary>
    /// Whether the balloon still has to be shown falling after a lost level. Set when the level starts, and cleared if it is won.
    /// </summary>
    public bool IsDropProcess { get; set; }
    /// <summary>The same as <see cref="IsNoFirst"/>. Saved games have three flags for it.</summary>
    public bool IsStart { get; set; }
    /// <summary>Whether the player is in a race and hasn't seen its result.</summary>
    public bool IsStartRace { get; set; }
    /// <summary>Whether the last won level has lifted the balloon and the player hasn't seen it rise.</summary>
    public bool IsWinAdd { get; set; }
    public int LevelStage { get; set; }
    /// <summary>The stage, from 1 to 3.</summary>
    [JsonIgnore] public int Stage { get => LevelStage; set => LevelStage = value; }
    public int PassLvCount { get; set; }
    /// <summary>The height of the player's balloon.</summary>
    [JsonIgnore] public int Height { get => PassLvCount; set => PassLvCount = value; }
    /// <summary>The height of the player's balloon before the last level.</summary>
    public int DropLvCount { get; set; }
    /// <summary>When the round ends, in Unix seconds.</summary>
    public long EndTime { get; set; }
    /// <summary>When the round started, in Unix seconds.</summary>
    public long StartTime { get; set; }
    /// <summary>Whether the player has received the gift for the first start of the round.</summary>
    public bool IsDaiyReward { get; set; }
    /// <inheritdoc cref="IsStart"/>
    public bool IsUnlock { get; set; }
    /// <summary>Whether the player has accepted the invitation to a race, even if no room has been found yet.</summary>
    public bool IsClickStart { get; set; }
    /// <summary>The results of the last races, newest first: 1 won, -1 lost.</summary>
    public List<int> WinList { get; set; } = [];
    /// <summary>Whether the player is meant to win this race.</summary>
    public bool IsResultStatus { get; set; }
    /// <summary>The ids of the simulated rivals.</summary>
    public List<string> AIListKey { get; set; } = [];
    /// <summary>
    /// When the player won the last two levels, in Unix seconds. The start of the race counts as a win. The rivals' pace follows from these
    /// times.
    /// </summary>
    public long BeforeCrossTime1 { get; set; }
    public long BeforeCrossTime2 { get; set; }
    /// <summary>The time until which simulated rivals can win levels, in Unix seconds; 0 after the end of the round.</summary>
    public long MaxLocalTime { get; set; }

    long IPaceRecord.LastWinTime { get => BeforeCrossTime1; set => BeforeCrossTime1 = value; }
    long IPaceRecord.PreviousWinTime { get => BeforeCrossTime2; set => BeforeCrossTime2 = value; }
}

/// <summary>
/// A balloon race in several stages. Each level that is won in a row lifts a balloon by one step, and a lost one drops it to the ground.
/// The first balloon at the top ends the race. The prize is paid as soon as the player arrives there, and <see cref="TakeResult"/> closes
/// a race exactly once. BalloonFestivalModel.Rivals.cs moves the rivals.
/// </summary>
public sealed partial class BalloonFestivalModel : LiveEvent<BalloonFestivalModel, BalloonFestivalData>, ILevelObserver
{
    const int StageCount = 3;

    /// <summary>Seconds of unlimited lives, for the first start in each round.</summary>
    const int GiftSeconds = 1800;

    /// <summary>
    /// Starting a level already drops the balloon, so closing the game to avoid a loss doesn't help. A win lifts it again, one step higher.
    /// </summary>
    readonly Streak streak = new(static () => Instance.Data.Height, static height => Instance.race.SetScore(height));

    readonly Race race = new();

    public override ScheduleNode Node => ScheduleNode.ps_balloonFestival;

    protected override bool IsTakingPart { get => Data.IsNoFirst; set => Data.IsNoFirst = Data.IsStart = Data.IsUnlock = value; }

    static BalloonFestivalController Tables => BalloonFestivalController.Instance;

    public BalloonFestivalConfigDB Stage => StageAt(Data.Stage);

    static BalloonFestivalConfigDB StageAt(int stage) => Tables.GetBalloonFestivalConfigDB(stage) ?? new() { PassLv = 3, PlayerCount = 5 };

    protected override long RoundEnd => Data.EndTime;

    /// <summary>A round that the player hasn't been introduced to starts with the first stage.</summary>
    protected override long SecondsNeeded => StageAt(IsTakingPart ? Data.Stage : 1).PassLv * SecondsToWinLevel;

    /// <summary>Whether the player is in a race and hasn't seen its result.</summary>
    bool IsRacing => Data.IsStartRace;

    bool CanStartRace => IsOpen && !IsRacing && HasTimeToWin;

    /// <summary>Whether the player has accepted the invitation to a race, even if no room has been found yet.</summary>
    bool HasAcceptedInvitation => Data.IsClickStart;

    /// <summary>Whether the player hasn't seen yet that the balloon has fallen after a lost level.</summary>
    internal bool HasUnseenFall => Data.IsDropProcess;

    /// <summary>Whether a racer has reached the top.</summary>
    internal bool IsDecided => Data.IsEndAddProcess;

    /// <summary>Whether the player has won the race and hasn't seen the result.</summary>
    internal bool HasWon => Data.IsWin;

    /// <summary>Whether a won level lifts the balloon now.</summary>
    bool IsCompeting => IsOpen && IsRacing && !IsDecided;

    /// <summary>The player, followed by the others in the order in which they joined.</summary>
    public IReadOnlyList<BalloonFestivalItemData> Racers => [.. Data.BalloonFestivalList.Values.OrderBy(racer => !race.IsSelf(racer))];

    public bool IsSelf(BalloonFestivalItemData racer) => race.IsSelf(racer);

    public int GetRank() => Math.Max(race.Place, 1);

    /// <inheritdoc cref="RoomRace{T}.FollowChanges"/>
    internal void FollowChanges(Lifecycle owner, Action onChanged) => race.FollowChanges(owner, onChanged);

    /// <summary>Whether the player hasn't looked at the race yet today.</summary>
    public bool IsReshPos => Data.LastOpenTime / TimeSpan.SecondsPerDay != GameTime.Seconds / TimeSpan.SecondsPerDay;

    /// <summary>The key in saved games, which is older than the name of this class.</summary>
    public override string GetLocalDataKey() => "RaceThroughModel";

    protected override BalloonFestivalData NewRecord() => new() { Stage = 1, BalloonRewardItemDatas = NewRewards() };

    static Dictionary<int, BalloonRewardItemData> NewRewards() => Tables.GetBalloonFestivalConfigDBs().ToDictionary(
        static row => row.ID,
        static row => new BalloonRewardItemData { Stage = row.ID, BalloonRewardState = BalloonRewardState.BalloonReward_Runing });

    // Rounds

    /// <summary>Starts a new round with the first stage.</summary>
    public void BeginRound()
    {
        long now = GameTime.Seconds;
        this.MarkAsIntroduced();
        Data.IsDaiyReward = false;
        Data.Stage = 1;
        Data.StartTime = Schedule.Instance.GetOccurrence(Node)?.GetStartTime() ?? now;
        Data.EndTime = Data.MaxLocalTime = now + ScheduledSecondsLeft;
        Data.WinList = [];
        Data.BalloonRewardItemDatas = NewRewards();
        // This clears the race of the last round.
        ClearRace();
        Statistics.BalloonStar();
    }

    /// <summary>Ends the round. A race that was running can still be shown.</summary>
    public override void EndRound()
    {
        Statistics.BalloonEnd(Data.Stage, rank: IsRacing ? GetRank() : -1);
        Data.MaxLocalTime = 0;
        base.EndRound();
    }

    /// <summary>Whether the round has run out of time before anyone has won the race.</summary>
    internal bool HasEndedUndecided => IsOver && IsRacing && !IsDecided;

    /// <summary>Moves the rivals to where they are by now, then ends the round. The race can be shown until <see cref="ClearRace"/>.</summary>
    internal void EndRoundDuringRace()
    {
        race.Update();
        EndRound();
    }

    /// <summary>The reward for the first start in a round. Null if the player has already had it.</summary>
    public ItemAmount? Gift => Data.IsDaiyReward ? null : new(ItemId.UnlimitedLives, GiftSeconds);

    /// <summary>
    /// Accepts the invitation to a race. The first time in a round, this also pays <see cref="Gift"/>. Returns false if the event is over;
    /// <paramref name="next"/> isn't called then.
    /// </summary>
    public bool OnClickStart(Action next)
    {
        if (!IsShownInHall() || ScheduledSecondsLeft < 1) return false;
        Data.IsClickStart = true;
        if (Gift is { } gift)
        {
            Data.IsDaiyReward = true;
            UIRewardsView.OnShow([gift], ChangeReason.BallonFestive, next, AwardType.Gift);
        }
        else next();
        SaveData();
        return true;
    }

    /// <summary>Brings the player into a race or, if one is running, updates it.</summary>
    /// <param name="onAnswered">Called with whether there are rivals to show.</param>
    public void Join(Action<bool> onAnswered)
    {
        bool canEnter = IsOpen && !IsRacing;
        if (IsCompeting || canEnter) race.Join(_ => onAnswered(Data.BalloonFestivalList.Count > 1));
        // After the end, the rivals stay until the player has seen the result.
        else onAnswered(IsRacing);
    }

    /// <summary>Saves that the player has seen the balloon fall or rise.</summary>
    internal void MarkAsSeen()
    {
        Data.IsDropProcess = false;
        Data.IsWinAdd = false;
        Data.LastOpenTime = GameTime.Seconds;
        SaveData();
    }

    /// <summary>Closes a finished race. Returns whether the player has won it, or null if no race has finished.</summary>
    public bool? TakeResult()
    {
        if (!IsDecided) return null;
        bool isWin = HasWon;
        const int won = 1, lost = -1;
        Data.WinList = [isWin ? won : lost, .. Data.WinList.Take(Pace.MaxResults - 1)];
        if (isWin && Data.Stage < StageCount)
        {
            Data.Stage++;
            // The odds in a stage only depend on the races in that stage.
            Data.WinList = [];
        }
        if (isWin) PlayerActions.Report(PlayerAction.WonBalloonRace);
        ClearRace();
        return isWin;
    }

    public void ClearRace()
    {
        Data.IsStartRace = false;
        Data.IsClickStart = false;
        Data.IsWin = false;
        Data.IsEndAddProcess = false;
        Data.IsDropProcess = false;
        Data.IsWinAdd = false;
        Data.AIListKey = [];
        race.Clear();
        streak.Reset();
    }

    // Levels

    void ILevelObserver.LevelStarted()
    {
        bool isCounted = IsRacing && !IsDecided;
        if (isCounted)
        {
            Data.IsDropProcess = Data.Height > 0;
            Data.DropLvCount = Data.Height;
        }
        streak.Start(isCounted);
    }

    IEnumerable<WinCard> ILevelObserver.LevelWon() => Win() ? [new(BalloonPicture, $"{Data.Height}/{Stage.PassLv}")] : [];

    /// <summary>Counts a won level. Returns whether the balloon has risen.</summary>
    internal bool Win()
    {
        if (!IsTakingPart) return false;
        Pace.RecordWin(Data);
        Data.IsDropProcess = false;
        bool isLifted = IsCompeting;
        Data.IsWinAdd = isLifted;
        if (!isLifted)
        {
            // If the round or the race has ended during the level, the balloon returns to its old height.
            if (streak.LengthBeforeLevel > 0) race.SetScore(streak.LengthBeforeLevel);
            SaveData();
            return false;
        }
        race.CountWin(Math.Min(streak.Win(), Stage.PassLv));
        AddFlight(BalloonPicture, count: 1, HallPlace.BF);
        if (Data.Height < Stage.PassLv) return true;
        Data.IsWin = true;
        Data.IsEndAddProcess = true;
        race.GrantPrize([new(ItemId.Coin, PrizeCoins)], ChangeReason.BallonFestive);
        if (Data.BalloonRewardItemDatas.TryGetValue(Data.Stage, out var reward)) reward.BalloonRewardState = BalloonRewardState.BalloonReward_Recived;
        Statistics.BalloonProcess(Data.Stage);
        SaveData();
        return true;
    }

    /// <summary>The prize for the first racer at the top.</summary>
    public int PrizeCoins => Stage.PropNum.FirstOrDefault();

    /// <inheritdoc cref="RoomRace{T}.TakePrize"/>
    /// <param name="coins">The prize of the race that was won. <see cref="PrizeCoins"/> is already the prize of the next stage.</param>
    internal IReadOnlyList<RewardFlight> TakePrize(int coins) => race.TakePrize([new(ItemId.Coin, coins)]);

    [Obsolete("Use BeginRound")] public void StartAcivity() => BeginRound();
    [Obsolete("Use ClearRace")] public void EndStace() => ClearRace();
}
