namespace Tumbletray.Game;

/// <summary>A racer's picture, as the glacier quest saves it.</summary>
public class GlaclerInfor : RaceFace;

/// <summary>The saved state of the glacier quest.</summary>
public class GlacierQuestData : IRaceRecord
{
    /// <summary>
    /// How many racers drop out in each group. There is a group for each step and, on the long path, one for each boat.
    /// </summary>
    public List<int> SubPlayer { get; set; } = [];
    /// <summary>The number of racers at the start, followed by the number left after each group.</summary>
    public List<int> ShowPlayer { get; set; } = [];
    /// <summary>Whether the player is in the race. False during a level that counts, because that is saved as lost until it is won.</summary>
    public bool IsStart { get; set; }
    /// <summary>Not used, but part of the saved format.</summary>
    public bool IsOpenStartView { get; set; }
    /// <summary>The same as <see cref="IsNoFirst"/>. Saved games have two flags for it.</summary>
    public bool IsUnLock { get; set; }
    /// <summary>The steps that the player has made.</summary>
    public int CurProcess { get; set; }
    /// <summary>The steps that the player has seen on the page.</summary>
    public int LastProcess { get; set; }
    /// <summary>The seconds that the round had left when the player lost a level.</summary>
    public long FailStartTime { get; set; }
    /// <summary>Whether the player has to wait after a loss.</summary>
    public bool IsCd { get; set; }
    /// <summary>Whether the player knows of a round that hasn't been settled yet.</summary>
    public bool IsNoFirst { get; set; }
    /// <summary>Whether the prize has been paid. The player can't race again in this round.</summary>
    public bool IsRewardGet { get; set; }
    /// <summary>Whether the player has seen the tutorial for the long path. <see cref="HasShowGuideSeven"/> is for the short one.</summary>
    public bool HasShowGuide { get; set; }
    /// <summary>The pictures of some racers, for display only.</summary>
    public List<GlaclerInfor> InforList { get; set; } = [];
    /// <summary>How many of the visible racers leave with each group. Saved so that the page can show the same again.</summary>
    public List<int> LastRunRand { get; set; } = [];
    /// <summary>The results of the last rounds, newest last: 1 for won, 0 for lost, missed or still running.</summary>
    public List<int> BeforeWinList { get; set; } = [];
    /// <summary>When the player was introduced to the last round, in Unix seconds.</summary>
    public long BeforeOpenTime { get; set; }
    /// <summary>Whether the round has the short path with seven steps.</summary>
    public bool IsSevenConfig { get; set; }
    public bool HasShowGuideSeven { get; set; }

    bool IRaceRecord.IsTakingPart { get => IsNoFirst; set => IsNoFirst = IsUnLock = value; }
    bool IRaceRecord.IsRacing { get => IsStart; set => IsStart = value; }
    int IRaceRecord.Step { get => CurProcess; set => CurProcess = value; }
    int IRaceRecord.SeenStep { get => LastProcess; set => LastProcess = value; }
    bool IRaceRecord.IsWaiting { get => IsCd; set => IsCd = value; }
    long IRaceRecord.SecondsLeftAtLoss { get => FailStartTime; set => FailStartTime = value; }
    bool IRaceRecord.HasPrize { get => IsRewardGet; set => IsRewardGet = value; }
    List<int> IRaceRecord.DropoutCounts { get => SubPlayer; set => SubPlayer = value; }
    IReadOnlyList<RaceFace> IRaceRecord.Faces => InforList;

    void IRaceRecord.MakeFaces(int count) => InforList = [.. Enumerable.Range(0, count).Select(static i => new GlaclerInfor { soltNum = i })];
}

/// <summary>
/// The glacier quest: a race across ice floes up to a glacier. The short path has 7 steps. Players who do well get the long path with 21
/// steps. After steps 7 and 14 they can take a boat home, with a smaller reward.
/// </summary>
public sealed partial class GlacierQuestModel : HundredRace<GlacierQuestModel, GlacierQuestData>
{
    /// <summary>The number of steps from one boat to the next.</summary>
    const int StepsToBoat = RacePlan.SectionSteps;

    /// <summary>The number of steps of the short path and of the long one.</summary>
    const int ShortSteps = RacePlan.SectionSteps, LongSteps = 3 * RacePlan.SectionSteps;

    /// <summary>The number of boats on the long path.</summary>
    const int BoatCount = 2;

    /// <summary>The values in <see cref="GlacierQuestData.BeforeWinList"/>.</summary>
    const int Won = 1, NotWon = 0;

    /// <summary>
    /// How many rounds are remembered. The path changes after <see cref="ResultsInARow"/> matching results in a row, or
    /// <see cref="ResultsInTotal"/> in total.
    /// </summary>
    const int RememberedRounds = 7, ResultsInARow = 3, ResultsInTotal = 4;

    /// <summary>The maximum number of racers shown on a floe, including the player.</summary>
    const int MaxShown = 14;

    /// <summary>The maximum number of newcomers who replace dropouts during a hop, so that the floe stays full.</summary>
    const int MaxNewcomers = 3;

    /// <summary>The coins that all who reach the goal of a long or a short race share.</summary>
    public const int GlacierCoinReward = 20_000, GlacierCoinRewardSeven = 10_000;

    protected override GlacierQuestData NewRecord() => new() { IsSevenConfig = true };

    public override ScheduleNode Node => ScheduleNode.ps_glacierQuest;

    public bool IsLong => !Data.IsSevenConfig;

    public override int StepCount => IsLong ? LongSteps : ShortSteps;

    public override int Pot => IsLong ? GlacierCoinReward : GlacierCoinRewardSeven;

    private protected override ChangeReason Reason => ChangeReason.GlacierQuest3;

    private protected override ChangeReason ReasonOf(int step) => step <= StepsToBoat ? ChangeReason.GlacierQuest1 : ChangeReason.GlacierQuest2;

    /// <summary>The quest isn't shown while the daily tasks are.</summary>
    private protected override bool MayRun => !PlayerActions.IsOffered(PlayerAction.EarnedDailyPoints);

    private protected override bool CountsLateWins => false;

    /// <summary>The racers on a floe, and the newcomers who replace dropouts.</summary>
    private protected override int SavedFaceCount => MaxShown + MaxNewcomers;

    static GlacierQuestController Tables => GlacierQuestController.Instance;

    // Rounds

    public override void BeginRound()
    {
        Data.IsSevenConfig = DecideWhetherPathIsShort(wasShort: !IsLong);
        Data.BeforeOpenTime = GameTime.Seconds;
        base.BeginRound();
        Statistics.GlacierStart(StepCount);
    }

    /// <summary>
    /// Adds the new round to the remembered ones, and returns whether it has the short path. Rounds that the player has missed count as lost.
    /// Enough wins on the short path lead to the long one, and enough losses there lead back.
    /// </summary>
    /// <param name="wasShort">Whether the last round had the short path.</param>
    internal bool DecideWhetherPathIsShort(bool wasShort)
    {
        var results = Data.BeforeWinList;
        for (int missed = CountMissedRounds(); missed > 0; missed--) Remember(NotWon);
        bool isInARow = results.Count >= ResultsInARow && results.TakeLast(ResultsInARow).All(CountsForChange);
        bool changesPath = isInARow || results.Count(CountsForChange) >= ResultsInTotal;
        if (changesPath) results.Clear();
        // The new round counts as lost until the player wins it.
        Remember(NotWon);
        return changesPath ? !wasShort : wasShort;

        void Remember(int result)
        {
            if (results.Count >= RememberedRounds) results.RemoveAt(0);
            results.Add(result);
        }

        // On the short path only wins count, on the long path only losses.
        bool CountsForChange(int result) => result == (wasShort ? Won : NotWon);
    }

    /// <summary>
    /// Returns how many rounds the player has missed since the last one. They start at local time, where a day can have an hour more or
    /// less, so they are counted one by one.
    /// </summary>
    int CountMissedRounds()
    {
        if (Data.BeforeOpenTime == 0 || Schedule.Instance.GetOccurrence(Node) is not { } occurrence) return 0;
        int missed = 0;
        long? start = NextStart(Data.BeforeOpenTime);
        while (start < occurrence.GetStartTime() && missed < RememberedRounds)
        {
            missed++;
            start = NextStart(start.Value);
        }
        return missed;

        long? NextStart(long after) => occurrence.Entry.NextStart(after);
    }

    private protected override void PayPot()
    {
        if (!HasPrize)
        {
            PlayerActions.Report(PlayerAction.FinishedGlacier);
            // The list is empty if a tester has begun the first round.
            if (Data.BeforeWinList.Count == 0) Data.BeforeWinList.Add(Won);
            else Data.BeforeWinList[^1] = Won;
        }
        base.PayPot();
    }

    private protected override void ReportStep(int step)
    {
        if (step == StepCount || BoatRewardsAt(step).Count > 0) Statistics.GlacierProcess(step, StepCount);
    }

    private protected override void ReportEnd(int step) => Statistics.GlacierEnd(step, StepCount);

    public override IReadOnlyList<ItemAmount> BoatRewardsAt(int step) => IsLong && step is StepsToBoat or 2 * StepsToBoat ? Tables.GetResutlAward(step) : [];

    // Dropouts

    /// <summary>Racers who take a boat are an extra group. It counts from the first step after the boat.</summary>
    private protected override int DropoutGroupsUntil(int step) => step + (IsLong ? Math.Min((step - 1) / StepsToBoat, BoatCount) : 0);

    private protected override List<int> PickDropoutCounts(Random random)
    {
        int winnerCount = Tables.GetRandLeftPlayer(!IsLong);
        var dropouts = IsLong
            ? PickLongDropouts(winnerCount, random)
            : RacePlan.ForSevenSteps(
                winnerCount, firstShare: random.Next(15, 30), thirdShare: random.Next(15, 20),
                fifthShare: random.Next(5, 15), sixthShare: random.Next(5, 10));
        Data.ShowPlayer = [.. Enumerable.Range(0, dropouts.Count + 1).Select(groups => RacePlan.RacersLeftAfter(dropouts, groups))];
        Data.LastRunRand = [.. dropouts.Select((count, i) => PickVisibleDropouts(count, Data.ShowPlayer[i], Data.ShowPlayer[i + 1], random))];
        return dropouts;
    }

    /// <summary>
    /// Picks the dropouts of the long path. About half of them drop out up to the first boat, and most of the others up to the second one.
    /// </summary>
    static List<int> PickLongDropouts(int winnerCount, Random random)
    {
        int loserCount = RacePlan.CountLosers(winnerCount);
        int losersInFirstSection = (int)(random.Next(45, 56) * loserCount / 100f);
        int losersInSecondSection = (int)(random.Next(40, 46) * loserCount / 100f);
        int losersInLastSection = loserCount - losersInFirstSection - losersInSecondSection;
        int largePair = (int)(losersInLastSection * 0.4f), smallPair = (int)(losersInLastSection * 0.15f);
        return
        [
            .. SplitSection(losersInFirstSection, minPercent: 1), .. SplitSection(losersInSecondSection, minPercent: 0),
            // The last section has seven groups, because it ends at the goal and not at a boat.
            losersInLastSection - largePair - 2 * smallPair, .. SplitInTwo(largePair, random.Next(101)),
            .. SplitInTwo(smallPair, random.Next(101)), .. SplitInTwo(smallPair, random.Next(101)),
        ];

        // The section up to a boat has eight groups: one for each step, and one for the boat. They are picked in four pairs. In the last two,
        // at least minPercent drop out in the first group.
        IEnumerable<int> SplitSection(int all, int minPercent)
        {
            int[] parts = [(int)(all * 0.45f), (int)(all * 0.25f), (int)(all * 0.15f)];
            return
            [
                .. SplitInTwo(parts[0], random.Next(45, 75)), .. SplitInTwo(parts[1], random.Next(50, 85)),
                .. SplitInTwo(parts[2], random.Next(minPercent, 101)), .. SplitInTwo(all - parts.Sum(), random.Next(minPercent, 101)),
            ];
        }

        // The first group gets the given percentage, the second one the rest.
        static IEnumerable<int> SplitInTwo(int part, int percent) => [percent * part / 100, part - percent * part / 100];
    }

    /// <summary>
    /// Returns how many of the visible racers leave with a group. As long as many racers are left, it is only a few, for show.
    /// </summary>
    /// <param name="before">The number of racers before the group leaves, and <paramref name="after"/> afterwards.</param>
    static int PickVisibleDropouts(int dropouts, int before, int after, Random random)
    {
        if (after > MaxShown) return dropouts > 1 ? random.Next(1, Math.Min(dropouts, MaxNewcomers) + 1) : dropouts;
        // The floe stays full, because newcomers replace the few who leave.
        if (after == MaxShown) return random.Next(1, MaxNewcomers + 1);
        return Math.Min(before, MaxShown) - after;
    }

    public override int RacersShownAt(int step, bool isPastBoat = false) => Math.Min(RacersLeftAt(step, isPastBoat), MaxShown);

    public override int ShownDropoutsAt(int step) => Data.LastRunRand.ElementAtOrDefault(DropoutGroupsUntil(step) - 1);

    // Tutorial

    public override string? PendingTutorial
    {
        get
        {
            if (IsLong) return Data.HasShowGuide ? null : "GlacierModel";
            return Data.HasShowGuideSeven ? null : "GlacierModel1";
        }
    }

    public override void MarkTutorialAsSeen()
    {
        if (IsLong) Data.HasShowGuide = true;
        else Data.HasShowGuideSeven = true;
        SaveData();
    }
}
