namespace Tumbletray.Game;

/// <summary>The saved state of the seed's path, on which a seed climbs with a win streak.</summary>
public class SeedAdvData
{
    /// <summary>The stage, from 1. Each stage has a longer path.</summary>
    public int CurSatge { get; set; } = 1;
    /// <summary>Whether the player has seen the end of the round.</summary>
    public bool IsResult { get; set; }
    /// <summary>Whether the player takes part in a round that hasn't been settled yet.</summary>
    public bool IsNoFirst { get; set; }
    /// <summary>Whether the player has ever had a round.</summary>
    public bool IsUnLock { get; set; }
    /// <summary>Whether the seed can still climb in this round.</summary>
    public bool IsStart { get; set; }
    /// <summary>When the round started, in Unix seconds.</summary>
    public long StartTime { get; set; }
    /// <summary>When the round ends, in Unix seconds.</summary>
    public long EndTime { get; set; }
    /// <summary>The number of levels won in a row.</summary>
    public int SeedCurLevel { get; set; }
    /// <summary>The step from which the page moves the seed next.</summary>
    public int SeedLastLevel { get; set; }
    /// <summary>Whether the player has opened the page in this round.</summary>
    public bool IsFirstOpened { get; set; }
    /// <summary>The steps whose rewards the player has received. The values are always true.</summary>
    public Dictionary<int, bool> RewardSates { get; set; } = [];
    /// <summary>Not used, but part of the saved format.</summary>
    public Dictionary<int, bool> NoRewardSates { get; set; } = [];
}

/// <summary>
/// An event in which each level won in a row lifts a seed by one leaf, and a lost level drops it to the ground. The rewards on a leaf are
/// granted as soon as the seed reaches it. Players who reach the top get a longer path in the next round, and players who end low get a
/// shorter one.
/// </summary>
public sealed partial class SeedModel : LiveEvent<SeedModel, SeedAdvData>, ILevelObserver
{
    const int StageCount = 3;

    /// <summary>Players who get fewer rewards in a round go back a stage.</summary>
    const int MinRewards = 5;

    readonly Streak streak = new(load: static () => Instance.Data.SeedCurLevel, save: static step => Instance.Data.SeedCurLevel = step);

    /// <summary>Rewards that have been granted but not shown yet.</summary>
    readonly List<RewardFlight> unseenRewards = [];

    /// <summary>Whether the current level counts, because the event was running when the level started.</summary>
    bool isLevelCounted;

    static SeedAdvController Tables => SeedAdvController.Instance;

    public override ScheduleNode Node => ScheduleNode.ps_winStreak;

    protected override bool IsTakingPart { get => Data.IsNoFirst; set => Data.IsNoFirst = value; }

    /// <summary>The stage, from 1 to 3.</summary>
    public int Stage
    {
        get => Math.Clamp(Data.CurSatge, 1, StageCount);
        private set => Data.CurSatge = Math.Clamp(value, 1, StageCount);
    }

    /// <summary>The last step, where the chest stands. Step 0 is the ground.</summary>
    public int TopStep => Math.Max(Tables.GetSeedAdventureConfigDBs(Stage).Count - 1, 0);

    public override bool IsShownInHall() => IsOpen && !HasSeenEnd;

    /// <summary>Whether the player has seen the end of the round.</summary>
    bool HasSeenEnd => Data.IsResult;

    /// <summary>Whether the seed can still climb in this round.</summary>
    internal bool CanClimb => Data.IsStart;

    /// <summary>The step on which the seed is: the number of levels won in a row.</summary>
    internal int Step => Data.SeedCurLevel;

    bool IsPlaying => IsShownInHall() && CanClimb;

    public IReadOnlyList<ItemAmount> RewardsAt(int step) =>
        Tables.GetSeedAdventureConfigDB(step, Stage) is { } row ? ItemAmount.Pair(row.ProId, row.ProNum) : [];

    public bool IsRewarded(int step) => Data.RewardSates.ContainsKey(step);

    // Rounds

    /// <summary>Starts a new round. Its stage depends on where the seed stood at the end of the last round.</summary>
    public void BeginRound()
    {
        long start = Schedule.Instance.GetOccurrence(Node)?.GetStartTime() ?? GameTime.Seconds;
        bool hasLastRound = Data.StartTime > 0 && Data.StartTime != start;
        if (hasLastRound)
        {
            bool hasReachedTop = Tables.IsFished(Step, Stage);
            int rewardCount = Tables.GetCurStageLv(Step, Stage);
            if (hasReachedTop) Stage++;
            else if (rewardCount < MinRewards) Stage--;
        }
        Data.StartTime = start;
        Data.EndTime = GameTime.Seconds + ScheduledSecondsLeft;
        Data.IsResult = false;
        Data.IsUnLock = true;
        Data.IsStart = true;
        Data.IsFirstOpened = false;
        Data.SeedLastLevel = 0;
        Data.RewardSates = [];
        stepOnLastVisit = 0;
        unseenRewards.Clear();
        streak.Reset();
        SaveData();
    }

    /// <summary>Ends the climb, because the seed is at the top or the time is up.</summary>
    void EndClimb()
    {
        if (!CanClimb) return;
        Statistics.SeedAdvEnd(Step);
        Data.IsStart = false;
        SaveData();
    }

    /// <summary>Closes the round after the player has seen its end.</summary>
    public override void EndRound()
    {
        EndClimb();
        Data.IsResult = true;
        base.EndRound();
    }

    // Levels

    void ILevelObserver.LevelStarted()
    {
        isLevelCounted = IsPlaying;
        streak.Start(isLevelCounted);
        if (isLevelCounted) SaveData();
    }

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        if (!isLevelCounted) return [];
        isLevelCounted = false;
        Climb(streak.Win());
        return [new(SeedPicture, $"{Step}/{TopStep}")];
    }

    void ILevelObserver.LevelGivenUp()
    {
        if (isLevelCounted) Statistics.Level_Fail_limted(streak.LengthBeforeLevel);
        isLevelCounted = false;
    }

    /// <summary>Lifts the seed to a step and grants the rewards up to it.</summary>
    void Climb(int step)
    {
        int top = TopStep;
        Data.SeedCurLevel = Math.Min(step, top);
        for (int leaf = 1; leaf <= Step; leaf++)
        {
            if (Data.RewardSates.TryAdd(leaf, true)) unseenRewards.AddRange(RewardFlight.Grant(RewardsAt(leaf), ChangeReason.SeedAdv));
        }
        AddFlight(SeedPicture, count: 1, HallPlace.SeedAdv);
        // At the top, the climb ends.
        if (Step >= top) EndClimb();
        SaveData();
    }

    // News

    /// <summary>Returns the step that the player saw last, the current step and the rewards found in between. Marks them as seen.</summary>
    public (int From, int To, IReadOnlyList<RewardFlight> Rewards) TakeNews()
    {
        int from = Data.SeedLastLevel, to = Step;
        RewardFlight[] rewards = [.. unseenRewards];
        unseenRewards.Clear();
        Data.SeedLastLevel = to;
        Data.IsFirstOpened = true;
        SaveData();
        return (from, to, rewards);
    }

    [Obsolete("Use Stage")] public int CurSatge => Stage;
    [Obsolete("Use TopStep")] public int GetCurStageMaxLv() => TopStep;
    [Obsolete("Use BeginRound")] public void RefreshData() => BeginRound();
}
