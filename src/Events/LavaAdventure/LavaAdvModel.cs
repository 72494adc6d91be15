namespace Tumbletray.Game;

/// <summary>A racer's picture, as the lava path saves it.</summary>
public class LavaAdInfor : RaceFace;

/// <summary>The saved state of the lava path, a race in which some of a hundred racers drop out at each step.</summary>
public class LavaAdvData : IRaceRecord
{
    /// <summary>The number of racers who drop out at each step.</summary>
    public List<int> SubPlayer { get; set; } = [];
    /// <summary>The avatar numbers of all 99 rivals.</summary>
    public List<string> Player { get; set; } = [];
    /// <summary>The avatar numbers of the rivals who are left.</summary>
    public List<string> CurPlayer { get; set; } = [];
    /// <summary>The number of rivals who were left when the player last looked.</summary>
    public int LastCurPlayerCount { get; set; }
    /// <summary>The same as <see cref="IsNoFirst"/>. Saved games have two flags for it.</summary>
    public bool IsStart { get; set; }
    /// <summary>Whether the player is in the race. False during a level that counts, because that is saved as lost until it is won.</summary>
    public bool IsEntered { get; set; }
    /// <summary>The player's step.</summary>
    public int CurProcess { get; set; }
    /// <summary>The step up to which the player has watched the race on its page.</summary>
    public int LastProcess { get; set; }
    /// <summary>The seconds that the round had left when the player lost a level.</summary>
    public long FailEndTime { get; set; }
    /// <summary>Whether the player has to wait after a loss.</summary>
    public bool IsCd { get; set; }
    /// <summary>Whether the player knows of a round that hasn't been settled yet.</summary>
    public bool IsNoFirst { get; set; }
    /// <summary>Whether the prize has been paid. The player can't race again in this round.</summary>
    public bool IsRewardGet { get; set; }
    /// <summary>Whether the player has seen the tutorial.</summary>
    public bool HasShowGuide { get; set; }
    /// <summary>The pictures of some racers, for display only.</summary>
    public List<LavaAdInfor> InforList { get; set; } = [];

    // Not used, but part of the saved format

    public int CurLv { get; set; }
    public bool IsOpenStartView { get; set; }
    public bool IsUnLock { get; set; }
    public int CurAcitivePeopleCount { get; set; }
    public long EndTime { get; set; }
    public bool IsWinCd { get; set; }
    public long WinEndTime { get; set; }
    public bool IsFail { get; set; }

    // For the code that all races share

    bool IRaceRecord.IsTakingPart { get => IsNoFirst; set => IsNoFirst = IsStart = value; }
    bool IRaceRecord.IsRacing { get => IsEntered; set => IsEntered = value; }
    int IRaceRecord.Step { get => CurProcess; set => CurProcess = value; }
    int IRaceRecord.SeenStep { get => LastProcess; set => LastProcess = value; }
    bool IRaceRecord.IsWaiting { get => IsCd; set => IsCd = value; }
    long IRaceRecord.SecondsLeftAtLoss { get => FailEndTime; set => FailEndTime = value; }
    bool IRaceRecord.HasPrize { get => IsRewardGet; set => IsRewardGet = value; }
    List<int> IRaceRecord.DropoutCounts { get => SubPlayer; set => SubPlayer = value; }
    IReadOnlyList<RaceFace> IRaceRecord.Faces => InforList;

    void IRaceRecord.MakeFaces(int count) => InforList = [.. Enumerable.Range(0, count).Select(static i => new LavaAdInfor { soltNum = i })];
}

/// <summary>The lava path: a race of a hundred players across seven stones.</summary>
public sealed class LavaAdvModel : HundredRace<LavaAdvModel, LavaAdvData>
{
    /// <summary>The number of racers who reach the goal if the table is missing.</summary>
    const int DefaultWinnerCount = 10;

    /// <summary>The number of racers who drop out on the page in each step. <see cref="LavaAdvData.SubPlayer"/> has the real numbers.</summary>
    const int ShownDropouts = 3;

    /// <summary>The size of the crowd on the page near the goal, as long as more racers are left than there are pictures.</summary>
    const int SmallCrowd = 10;

    /// <summary>The step from which the page shows the winners and those who will still drop out.</summary>
    const int FirstOfLastSteps = 5;

    /// <summary>The coins that all who reach the goal share.</summary>
    public const int LavaCoinReward = 10_000;

    public override ScheduleNode Node => ScheduleNode.ps_100Race;

    public override RaceTheme Theme => RaceTheme.Lava;

    public override int StepCount => RacePlan.SectionSteps;

    public override int Pot => LavaCoinReward;

    protected override RedDotType? RedDot => RedDotType.LavaAdvJoin;

    protected override int PendingCount => ShouldInvite ? 1 : 0;

    private protected override ChangeReason Reason => ChangeReason.LavaAdvQuest;

    private protected override int SavedFaceCount => 13;

    private protected override List<int> PickDropoutCounts(Random random)
    {
        Data.Player = [.. Enumerable.Range(1, RacePlan.RacerCount - 1).Select(_ => $"{random.Next(1, Utility.HeadIconCount + 1)}")];
        Data.CurPlayer = [.. Data.Player];
        int winnerCount = LavaAdvController.Instance.GetResultLeftNum()?.WinPlayer ?? DefaultWinnerCount;
        // The second, fourth and seventh step get what the others leave.
        return RacePlan.ForSevenSteps(
            winnerCount, firstShare: random.Next(20, 40), thirdShare: random.Next(15, 25),
            fifthShare: random.Next(10, 15), sixthShare: random.Next(5, 10));
    }

    /// <summary>
    /// Removes rivals from <see cref="LavaAdvData.CurPlayer"/> until their number matches the plan, which also counts the player.
    /// </summary>
    protected override void BeforeSave()
    {
        base.BeforeSave();
        if (Data.SubPlayer.Count == 0) return;
        var random = Host.Current.EffectsRandom;
        while (Data.CurPlayer.Count >= RacersLeftAt(Data.CurProcess)) Data.CurPlayer.RemoveAt(random.Next(Data.CurPlayer.Count));
        Data.LastCurPlayerCount = RacersLeftAt(Data.LastProcess) - 1;
    }

    /// <summary>Returns how many racers are shown. Near the goal, these are fewer than are left.</summary>
    public override int RacersShownAt(int step, bool isPastBoat = false)
    {
        int left = RacersLeftAt(step, isPastBoat);
        // In the last steps, the page shows the winners and only as many others as will still drop out on it, so that exactly the winners
        // reach the goal. With too many winners, there aren't enough pictures for that.
        int winnersAndShownDropouts = RacersLeftAt(StepCount) + ShownDropoutsAt(step) * (StepCount - step);
        if (step >= FirstOfLastSteps && winnersAndShownDropouts < SavedFaceCount) return Math.Min(winnersAndShownDropouts, left);
        if (left < SavedFaceCount) return left;
        // More racers are left than there are pictures. Near the goal, the crowd is a little smaller.
        return step >= FirstOfLastSteps - 1 ? SmallCrowd : SavedFaceCount;
    }

    public override int ShownDropoutsAt(int step) => ShownDropouts;

    private protected override void ReportJoined() => Statistics.LavaAdvStart();

    private protected override void ReportEnd(int step) => Statistics.LavaAdvEnd(step);

    /// <summary>Restarts the wait, so that it lasts from the loss and not from the start of the level.</summary>
    private protected override void OnLevelGivenUp(int step)
    {
        if (ScheduledSecondsLeft > 0) Data.FailEndTime = ScheduledSecondsLeft;
        ReportEnd(step);
    }

    public override string? PendingTutorial => Data.HasShowGuide ? null : "LavaAdvModel";

    public override void MarkTutorialAsSeen()
    {
        Data.HasShowGuide = true;
        SaveData();
    }

    internal override void ShowPath(Action? next = null, bool isRoundOver = false, bool offersNextLevel = false) =>
        UILavaAdvView.OnShow(next, isRoundOver, offersNextLevel);

    protected override void ShowInvitation(Action? next = null) => UILavaStartView.OnShow(next);
}
