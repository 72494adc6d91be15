namespace Tumbletray.Game;

/// <summary>The saved state of the arena and its current duel.</summary>
public class ArenaData : IPaceRecord
{
    /// <summary>The same as <see cref="IsUnFirst"/>. Saved games have two flags for it.</summary>
    public bool IsUnLock { get; set; }
    /// <summary>Whether there is a duel that hasn't been closed yet.</summary>
    public bool IsStart { get; set; }
    /// <summary>The player's points in the duel. <see cref="OtherScore"/> are the opponent's.</summary>
    public int SelfScore { get; set; }
    /// <summary>The level that was played last. <see cref="EnterLevelTime"/> is the number of the attempt, from 0.</summary>
    public int EnterLevel { get; set; }
    public int EnterLevelTime { get; set; }
    /// <summary>The opponent's badge, name, name style, frame and picture.</summary>
    public int OtherBadgeNum { get; set; }
    public string? OtherName { get; set; }
    public int OtherFront { get; set; }
    public int OtherFarme { get; set; }
    public string? OtherIcon { get; set; }
    public int OtherScore { get; set; }
    /// <summary>The remaining seconds of the event when the opponent last scored.</summary>
    public long BeforeTime { get; set; }
    /// <summary>The seconds until the opponent scores next. <see cref="OtherAddScore"/> is the number of points.</summary>
    public int OtherTimeAdd { get; set; }
    public int OtherAddScore { get; set; }
    /// <summary>The row of the tables from which the opponent's next score was picked.</summary>
    public int SaveConfigId { get; set; }
    /// <summary>Players from a leaderboard. Opponents are picked from them.</summary>
    public List<RankData> RankListData { get; set; } = [];
    /// <summary>When this leaderboard was received, in Unix seconds.</summary>
    public long BeforeGetTime { get; set; }
    /// <summary>Whether the player takes part in a round that hasn't been settled yet.</summary>
    public bool IsUnFirst { get; set; }
    /// <summary>The remaining seconds of the event when the duel began.</summary>
    public long StartTimeLeft { get; set; }
    /// <summary>When the player won the last two levels, in Unix seconds. The opponent's pace follows from them.</summary>
    public long BeforeCrossTime1 { get; set; }
    public long BeforeCrossTime2 { get; set; }
    /// <summary>The planned result, chosen at random: 1 if the player is meant to win the duel, 2 to lose it.</summary>
    public int ResultStatus { get; set; }
    /// <summary>The results of the last duels, newest last: 1 won, 2 lost.</summary>
    public List<int> PassWeightList { get; set; } = [];

    long IPaceRecord.LastWinTime { get => BeforeCrossTime1; set => BeforeCrossTime1 = value; }
    long IPaceRecord.PreviousWinTime { get => BeforeCrossTime2; set => BeforeCrossTime2 = value; }
}

/// <summary>
/// What a won level has brought in a duel: both scores before the level, the points won, and the number of the attempt, from 0.
/// </summary>
public sealed record LevelWinInDuel(int ScoreBefore, int OpponentScoreBefore, int Points, int Attempt);

/// <summary>
/// The arena, with duels of a quarter of an hour. The fewer attempts a level takes, the more points it brings. The opponent is a player
/// from the leaderboard, simulated on this machine at the player's own pace. A gong ends the duel, and <see cref="SettleDuel"/> closes it
/// exactly once. Duels are timed by the remaining seconds of the event, so they go on while the game is closed and end with the event.
/// </summary>
public sealed partial class ArenaModel : LiveEvent<ArenaModel, ArenaData>, ILevelObserver
{
    /// <summary>The price of a duel and the prize for winning it, in coins, and its duration in seconds.</summary>
    public const int SpendGoldNum = 300, AwardGoldNum = 600, TimeOneActivity = 900;

    /// <summary>The values of <see cref="ArenaData.ResultStatus"/>.</summary>
    const int ToWin = 1, ToLose = 2;

    /// <summary>The values of <see cref="ArenaData.PassWeightList"/>.</summary>
    const int Won = 1, Lost = 2;

    /// <summary>The points for a won level, by attempt.</summary>
    static readonly int[] pointsByAttempt = [10, 5, 2];

    /// <summary>How much each of the last duels counts when the next result is planned, newest first.</summary>
    static readonly int[] resultWeights = [150, 120, 90, 60, 30];

    /// <summary>
    /// Whether a level is being played. If so, <see cref="ArenaData.EnterLevelTime"/> is the current attempt, otherwise the last one.
    /// </summary>
    bool isInLevel;

    /// <summary>The scores when the current level began.</summary>
    (int Self, int Other) scoresBefore;

    bool isSubscribed;

    public override ScheduleNode Node => ScheduleNode.ps_oneOnOne;

    protected override bool IsTakingPart { get => Data.IsUnFirst; set => Data.IsUnFirst = Data.IsUnLock = value; }

    static ArenaController Tables => ArenaController.Instance;

    protected override ArenaData NewRecord() => new() { OtherName = "", OtherIcon = "" };

    public override void InitData()
    {
        base.InitData();
        if (isSubscribed) return;
        isSubscribed = true;
        // What the opponent scores during a level is added after it.
        EventGlobal.AddEvent(EventGlobal.EverySecond, _ =>
        {
            if (HasDuel && GameController.Instance.IsInHall) CheckAndAddScore();
        });
        RankingClient.Instance.LeaderboardReceived += SaveOpponents;
    }

    // State

    /// <summary>After the last duel, the round is over for the player, even if the schedule has a few minutes left.</summary>
    public override long RoundSecondsLeft => IsTakingPart ? base.RoundSecondsLeft : 0;

    /// <summary>Whether there is a duel that hasn't been closed yet.</summary>
    public bool HasDuel => Data.IsStart;

    public bool CanStartDuel() => !HasDuel && HasTimeForDuel;

    /// <summary>No duel starts in the last three minutes of the event. One that starts earlier may be cut short by the event's end.</summary>
    protected override long SecondsNeeded => 181;

    /// <summary>Whether the round has at least <see cref="SecondsNeeded"/> left.</summary>
    public bool HasTimeForDuel => IsOpen && HasTimeToWin;

    /// <summary>The remaining seconds of the event at which the gong sounds.</summary>
    long SecondsLeftAtDuelEnd => Math.Max(Data.StartTimeLeft - TimeOneActivity, 0);

    /// <summary>The seconds until the gong, or 0 if no duel is running.</summary>
    public long DuelSecondsLeft
    {
        get
        {
            // If more time is left than when the duel began, that time belongs to the next round.
            bool isDuelRunning = HasDuel && IsOpen && ScheduledSecondsLeft <= Data.StartTimeLeft;
            return isDuelRunning ? Math.Max(ScheduledSecondsLeft - SecondsLeftAtDuelEnd, 0) : 0;
        }
    }

    /// <summary>Whether the duel has ended but isn't closed yet.</summary>
    public bool IsDuelOver() => HasDuel && DuelSecondsLeft < 1;

    /// <summary>Whether the player has won the duel. A draw counts as a win.</summary>
    public bool CheckIsWin() => Data.SelfScore >= Data.OtherScore;

    /// <summary>The number of the current attempt at a level or, between levels, of the next one. Counts from 0.</summary>
    int AttemptOf(int level)
    {
        if (level != Data.EnterLevel) return 0;
        return isInLevel ? Data.EnterLevelTime : Data.EnterLevelTime + 1;
    }

    /// <summary>The points for winning this level now; 0 from the fourth attempt on.</summary>
    public int PassAddNum(int level) => pointsByAttempt.ElementAtOrDefault(AttemptOf(level));

    int PointsAtStake => DuelSecondsLeft > 0 ? PassAddNum(UserModel.Instance.CurLevel) : 0;

    // Rounds and duels

    public void BeginRound()
    {
        this.MarkAsIntroduced();
        RefreshData(isNewRound: true);
    }

    /// <summary>Clears the duel and plans the result of the next one.</summary>
    public void RefreshData(bool isNewRound)
    {
        Data.IsStart = false;
        Data.SelfScore = 0;
        Data.OtherScore = 0;
        Data.EnterLevel = 0;
        Data.EnterLevelTime = 0;
        Data.BeforeTime = 0;
        Data.SaveConfigId = 0;
        Data.OtherName = "";
        Data.OtherIcon = "";
        Data.OtherFarme = 0;
        Data.OtherFront = 0;
        Data.OtherBadgeNum = 0;
        if (isNewRound)
        {
            Data.BeforeCrossTime1 = 0;
            Data.BeforeCrossTime2 = 0;
            Data.PassWeightList = [];
        }
        var lastResults = Data.PassWeightList.AsEnumerable().Reverse().Select(static result => result == Won);
        var (win, lose) = Pace.Odds(lastResults, resultWeights);
        int winPercent = 100 * win / (win + lose);
        // An equal number counts as well, so the real chance is one percent higher.
        bool isMeantToWin = Host.Current.Random.Next(100) <= winPercent;
        Data.ResultStatus = isMeantToWin ? ToWin : ToLose;
        SaveData();
    }

    /// <summary>Starts a duel with a random opponent. Check <see cref="CanStartDuel"/> before the player pays for it.</summary>
    public void StartDuel()
    {
        if (!CanStartDuel()) return;
        Data.StartTimeLeft = Data.BeforeTime = ScheduledSecondsLeft;
        Data.IsStart = true;
        Data.SelfScore = 0;
        Data.OtherScore = 0;
        Pace.Reset(Data);
        var candidates = Data.RankListData.Where(static player => player.UID != PlayerData.Id).ToList();
        var opponent = candidates.PickRandom() ?? InventOpponent();
        Data.OtherName = opponent.Name;
        Data.OtherIcon = opponent.Icon;
        Data.OtherFarme = opponent.Frame;
        Data.OtherFront = opponent.NameStyle;
        Data.OtherBadgeNum = opponent.UserBadge;
        PlanNextScore();
        SaveData();
        Statistics.ArenaActivity(isStart: true, score: 0);
    }

    /// <summary>Closes a duel that has ended, and pays the prize if the player has won. Returns null if there is no such duel.</summary>
    public IReadOnlyList<RewardFlight>? SettleDuel()
    {
        if (!IsDuelOver()) return null;
        CheckAndAddScore();
        bool isWon = CheckIsWin();
        Statistics.ArenaActivity(isStart: false, Data.SelfScore);
        if (isWon) PlayerActions.Report(PlayerAction.WonDuel);
        // The new duel's planned result depends on the last results.
        RememberResult(isWon);
        RefreshData(isNewRound: false);
        // If there is no time for another duel, the event is over for the player.
        if (!CanStartDuel()) EndRound();
        return isWon ? RewardFlight.Grant([new(ItemId.Coin, AwardGoldNum)], ChangeReason.ArenaAward) : [];
    }

    /// <summary>Adds to the last results, which affect the planned result of the next duel.</summary>
    void RememberResult(bool isWon) => Data.PassWeightList = [.. Data.PassWeightList.TakeLast(Pace.MaxResults - 1), isWon ? Won : Lost];

    // Levels

    void ILevelObserver.LevelStarted()
    {
        int level = UserModel.Instance.CurLevel;
        Data.EnterLevelTime = AttemptOf(level);
        Data.EnterLevel = level;
        isInLevel = true;
        scoresBefore = (Data.SelfScore, Data.OtherScore);
        SaveData();
    }

    void ILevelObserver.LevelGivenUp() => isInLevel = false;

    IEnumerable<WinCard> ILevelObserver.LevelWon() => CountWin() is > 0 and var pointsWon ? [new(Glove, $"+{pointsWon}")] : [];

    /// <summary>Counts a won level and returns the points that it has brought.</summary>
    internal int CountWin()
    {
        // Both would belong to the next attempt if isInLevel were already false.
        int attempt = AttemptOf(UserModel.Instance.CurLevel), pointsWon = PointsAtStake;
        isInLevel = false;
        if (!IsOpen) return 0;
        CheckAndAddScore();
        if (pointsWon > 0)
        {
            unseenWin = new(scoresBefore.Self, scoresBefore.Other, pointsWon, attempt);
            Data.SelfScore += pointsWon;
            AddFlight(Glove, Math.Min(pointsWon, MaxFlyingGloves), HallPlace.ArenaAward);
            PlayerActions.Report(PlayerAction.ScoredInDuel, pointsWon);
        }
        Pace.RecordWin(Data);
        SaveData();
        return pointsWon;
    }

    [Obsolete("Use CanStartDuel")] public bool IsCanOpenStart() => CanStartDuel();
    [Obsolete("Use DuelSecondsLeft")] public long GetLeftTime() => DuelSecondsLeft;
    [Obsolete("Use IsDuelOver")] public bool IsResultShow() => IsDuelOver();
    [Obsolete("Use StartDuel")] public void StartActivity() => StartDuel();
}
