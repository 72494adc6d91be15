namespace Tumbletray.Game;

/// <summary>A rival's face.</summary>
public class GlaclerInfor : RaceFace;

/// <summary>The saved state of the glacier quest.</summary>
public class GlacierQuestData : IRaceRecord
{
    /// <summary>
    /// How many racers drop out, group by group. <see cref="ShowPlayer"/> has the number of racers left before and after each group.
    /// </summary>
    public List<int> SubPlayer { get; set; } = [];
    public List<int> ShowPlayer { get; set; } = [];
    public bool IsStart { get; set; }
    public bool IsOpenStartView { get; set; }
    public bool IsUnLock { get; set; }
    public int CurProcess { get; set; }
    /// <summary>The step that the player has already seen.</summary>
    public int LastProcess { get; set; }
    public long FailStartTime { get; set; }
    public bool IsCd { get; set; }
    public bool IsNoFirst { get; set; }
    public bool IsRewardGet { get; set; }
    public bool HasShowGuide { get; set; }
    public List<GlaclerInfor> InforList { get; set; } = [];
    /// <summary>How many of the visible racers leave with each group. Saved so that the page can show the same again.</summary>
    public List<int> LastRunRand { get; set; } = [];
    /// <summary>The results of the last rounds, newest last: 1 for won, 0 for lost or missed.</summary>
    public List<int> BeforeWinList { get; set; } = [];
    public long BeforeOpenTime { get; set; }
    /// <summary>Whether the round has the short way with seven steps.</summary>
    public bool IsSevenConfig { get; set; }
    public bool HasShowGuideSeven { get; set; }

    bool IRaceRecord.IsMet { get => IsNoFirst; set => IsNoFirst = value; }
    bool IRaceRecord.IsOpen { get => IsUnLock; set => IsUnLock = value; }
    bool IRaceRecord.IsRacing { get => IsStart; set => IsStart = value; }
    long IRaceRecord.WaitsFrom { get => FailStartTime; set => FailStartTime = value; }
    IReadOnlyList<RaceFace> IRaceRecord.Faces => InforList;

    void IRaceRecord.MakeFaces(int count) => InforList = [.. Enumerable.Range(0, count).Select(static i => new GlaclerInfor { soltNum = i })];
}

/// <summary>
/// The glacier quest: a race across ice floes up to a glacier. The short way has 7 steps. Players who do well get the long way with 21
/// steps. After steps 7 and 14 they can take a boat home, with a smaller reward.
/// </summary>
public sealed class GlacierQuestModel : HundredRace<GlacierQuestModel, GlacierQuestData>, ILevelStrip
{
    const string Title = "ID1298", LongTitle = "ID1299";

    /// <summary>The number of steps on the long way, and from one boat to the next.</summary>
    const int LongWay = 21, ToABoat = 7;

    /// <summary>
    /// How many rounds are remembered. The way changes after <see cref="InARow"/> matching results in a row, or <see cref="InAll"/> in
    /// total.
    /// </summary>
    const int Remembered = 7, InARow = 3, InAll = 4;

    /// <summary>
    /// The maximum number of racers shown on a floe, including the player. During a hop, newcomers replace some of those who drop out.
    /// </summary>
    const int MostShown = 14;

    protected override GlacierQuestData NewRecord() => new() { IsSevenConfig = true };

    public override KXCOPSNode Node => KXCOPSNode.ps_glacierQuest;

    public override RaceLook Look => IsLong ? RaceLook.LongGlacier : RaceLook.Glacier;

    public bool IsLong => !Data.IsSevenConfig;

    public override int Steps => IsLong ? LongWay : 7;

    public override int Pot => IsLong ? Consts.GlacierCoinReward : Consts.GlacierCoinRewardSeven;

    private protected override ResChangeType Reason => ResChangeType.GlacierQuest3;

    private protected override ResChangeType ReasonOf(int step) => step <= ToABoat ? ResChangeType.GlacierQuest1 : ResChangeType.GlacierQuest2;

    /// <summary>The quest isn't shown while the daily tasks are.</summary>
    private protected override bool IsFree => !NewDailyModel.Instance.IsShowIcon();

    private protected override bool CountsLate => false;

    private protected override int Places => 17;

    static GlacierQuestController Tables => GlacierQuestController.Instance;

    // Rounds

    public override void BeginRound()
    {
        Data.IsSevenConfig = CheckIsBigConfig(Data.IsSevenConfig);
        Data.BeforeOpenTime = GameTime.Seconds;
        base.BeginRound();
        VanteoEventMark.GlacierStart(Steps);
    }

    /// <summary>
    /// Returns whether the next round has the short way. Rounds that the player has missed count as lost. Enough wins on the short way lead
    /// to the long one, and enough losses there lead back.
    /// </summary>
    /// <param name="isSeven">Whether the last round had the short way.</param>
    internal bool CheckIsBigConfig(bool isSeven)
    {
        var rounds = Data.BeforeWinList;
        for (int missed = CountMissed(); missed > 0; missed--) Remember(0);
        bool isDecided = rounds.Count(Speaks) >= InAll || rounds.Count >= InARow && rounds.TakeLast(InARow).All(Speaks);
        if (isDecided) rounds.Clear();
        Remember(0);
        return isDecided ? !isSeven : isSeven;

        void Remember(int round)
        {
            if (rounds.Count >= Remembered) rounds.RemoveAt(0);
            rounds.Add(round);
        }

        // On the short way only wins matter, on the long way only losses.
        bool Speaks(int round) => round == (isSeven ? 1 : 0);
    }

    /// <summary>
    /// Returns how many rounds the player has missed since the last one. They start at local time, where a day can have an hour more or
    /// less, so they are counted one by one.
    /// </summary>
    int CountMissed()
    {
        if (Data.BeforeOpenTime == 0 || VanteoSdkManager.Instance.GetPosItem(Node) is not { } present) return 0;
        int missed = 0;
        long? start = Next(Data.BeforeOpenTime);
        for (; start < present.GetStartTime() && missed < Remembered; start = Next(start.Value)) missed++;
        return missed;

        long? Next(long after) => present.m_KXOPSItemModel.NextStart(after);
    }

    private protected override void Win()
    {
        if (!Data.IsRewardGet)
        {
            Deeds.Tell(Deed.FinishedGlacier);
            if (Data.BeforeWinList.Count == 0) Data.BeforeWinList.Add(1);
            else Data.BeforeWinList[^1] = 1;
        }
        base.Win();
    }

    private protected override void MarkStep(int step)
    {
        if (step == Steps || ShareAt(step).Count > 0) VanteoEventMark.GlacierProcess(step, Steps);
    }

    private protected override void MarkEnd(int step) => VanteoEventMark.GlacierEnd(step, Steps);

    public override IReadOnlyList<PropsClass> ShareAt(int step) => IsLong && step is ToABoat or 2 * ToABoat ? Tables.GetResutlAward(step) : [];

    // Who drops out

    /// <summary>Racers who take a boat are an extra group. It counts from the first step after the boat.</summary>
    private protected override int DropsUntil(int step) => step + (IsLong ? Math.Min((step - 1) / ToABoat, 2) : 0);

    private protected override List<int> DrawDrops(Random random)
    {
        int winners = Tables.GetRandLeftPlayer(Data.IsSevenConfig);
        var drops = IsLong
            ? OfLongWay(winners, random)
            : RacePlan.OfSeven(winners, random.Next(15, 30), random.Next(15, 20), random.Next(5, 15), random.Next(5, 10));
        Data.ShowPlayer = [.. Enumerable.Range(0, drops.Count + 1).Select(steps => RacePlan.LeftAfter(drops, steps))];
        Data.LastRunRand = [.. drops.Select((drop, i) => Leaving(drop, Data.ShowPlayer[i], Data.ShowPlayer[i + 1], random))];
        return drops;
    }

    /// <summary>About half of those who drop out do so up to the first boat, and most of the others up to the second one.</summary>
    static List<int> OfLongWay(int winners, Random random)
    {
        int losers = RacePlan.LosersOf(winners);
        int first = (int)(random.Next(45, 56) * losers / 100f);
        int second = (int)(random.Next(40, 46) * losers / 100f);
        int third = losers - first - second;
        int most = (int)(third * 0.4f), some = (int)(third * 0.15f);
        return
        [
            .. Parted(first, least: 1), .. Parted(second, least: 0),
            third - most - 2 * some, .. Halves(most, random.Next(101)), .. Halves(some, random.Next(101)), .. Halves(some, random.Next(101)),
        ];

        IEnumerable<int> Parted(int all, int least)
        {
            int[] parts = [(int)(all * 0.45f), (int)(all * 0.25f), (int)(all * 0.15f)];
            return
            [
                .. Halves(parts[0], random.Next(45, 75)), .. Halves(parts[1], random.Next(50, 85)),
                .. Halves(parts[2], random.Next(least, 101)), .. Halves(all - parts.Sum(), random.Next(least, 101)),
            ];
        }

        static IEnumerable<int> Halves(int part, int percent) => [percent * part / 100, part - percent * part / 100];
    }

    /// <summary>
    /// Returns how many of the visible racers leave with a group. As long as many racers are left, it is only a few, for show.
    /// </summary>
    static int Leaving(int drop, int before, int after, Random random)
    {
        if (after > MostShown) return drop > 1 ? random.Next(1, Math.Min(drop, 3) + 1) : drop;
        int fewer = Math.Min(before, MostShown) - after;
        return fewer > 0 ? fewer : after == MostShown ? random.Next(1, 4) : 0;
    }

    public override int ShownAt(int step) => Math.Min(LeftAt(step), MostShown);

    public override int FallersAt(int step) => Data.LastRunRand.ElementAtOrDefault(DropsUntil(step) - 1);

    // Tutorial and levels

    public override string? Lesson => IsLong ? Data.HasShowGuide ? null : "GlacierModel" : Data.HasShowGuideSeven ? null : "GlacierModel1";

    public override void LearnLesson()
    {
        if (IsLong) Data.HasShowGuide = true;
        else Data.HasShowGuideSeven = true;
        SaveData();
    }

    LevelStrip? ILevelStrip.Strip => Lesson is not null || !IsShowIcon() || IsOutForGood || CanJoin && !HasTime ? null
        : new(Look.Emblem, IsLong ? LongTitle : Title, $"{Data.CurProcess}/{Steps}")
        {
            IsWaiting = CanJoin, Stage = Look.Stage,
            Panel = () => new RaceStrip(this, static back => UIGlacierQuestView.OnShow(back)),
        };

    internal override void ShowPath(Action? next = null, bool isEnd = false, bool isVisit = false) => UIGlacierQuestView.OnShow(next, isEnd, isVisit);

    protected override void Invite(Action? next = null) => UIGlacierStartView.OnShow(next);

    public override IEnumerable<TesterCommand> TesterCommands =>
    [
        .. base.TesterCommands,
        new("Change between the short and the long journey", () =>
        {
            Data.IsSevenConfig ^= true;
            base.BeginRound();
            Invite();
        }),
    ];
}
