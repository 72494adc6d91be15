namespace Tumbletray.Game;

/// <summary>A racer's picture, as the lava path saves it.</summary>
public class LavaAdInfor : RaceFace;

/// <summary>The saved state of the lava path, a race in which some of a hundred racers drop out at each step.</summary>
public class LavaAdvData : IRaceRecord
{
    /// <summary>The number of racers who drop out at each step.</summary>
    public List<int> SubPlayer { get; set; } = [];
    /// <summary>The avatar numbers of all rivals and, below, of those who are left.</summary>
    public List<string> Player { get; set; } = [];
    public List<string> CurPlayer { get; set; } = [];
    /// <summary>The number of rivals who were left when the player last looked.</summary>
    public int LastCurPlayerCount { get; set; }
    public bool IsStart { get; set; }
    public bool IsEntered { get; set; }
    public int CurProcess { get; set; }
    public int LastProcess { get; set; }
    public long FailEndTime { get; set; }
    public bool IsCd { get; set; }
    public bool IsNoFirst { get; set; }
    public bool IsRewardGet { get; set; }
    /// <summary>Whether the player has seen the tutorial.</summary>
    public bool HasShowGuide { get; set; }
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

    bool IRaceRecord.IsTakingPart { get => IsNoFirst; set => IsNoFirst = value; }
    bool IRaceRecord.IsOpen { get => IsStart; set => IsStart = value; }
    bool IRaceRecord.IsRacing { get => IsEntered; set => IsEntered = value; }
    long IRaceRecord.RemainingSecondsAtLoss { get => FailEndTime; set => FailEndTime = value; }
    IReadOnlyList<RaceFace> IRaceRecord.Faces => InforList;

    void IRaceRecord.MakeFaces(int count) => InforList = [.. Enumerable.Range(0, count).Select(static i => new LavaAdInfor { soltNum = i })];
}

/// <summary>The lava path: a race of a hundred players across seven stones.</summary>
public sealed class LavaAdvModel : HundredRace<LavaAdvModel, LavaAdvData>
{
    public override KXCOPSNode Node => KXCOPSNode.ps_100Race;

    public override RaceTheme Theme => RaceTheme.Lava;

    public override int Steps => 7;

    public override int Pot => Consts.LavaCoinReward;

    protected override RedDotType? RedDot => RedDotType.LavaAdvJoin;

    protected override int PendingCount => ShouldInvite ? 1 : 0;

    private protected override ResChangeType Reason => ResChangeType.LavaAdvQuest;

    private protected override int SavedFaceCount => 13;

    private protected override List<int> DrawDropouts(Random random)
    {
        Data.Player = [.. Enumerable.Range(1, RacePlan.RacerCount - 1).Select(_ => $"{random.Next(1, Utility.HeadIconCount + 1)}")];
        Data.CurPlayer = [.. Data.Player];
        int winners = LavaAdvController.Instance.GetResultLeftNum()?.WinPlayer ?? 10;
        return RacePlan.ForSevenSteps(winners, random.Next(20, 40), random.Next(15, 25), random.Next(10, 15), random.Next(5, 10));
    }

    /// <summary>Removes rivals from <see cref="LavaAdvData.CurPlayer"/> until their number matches the plan.</summary>
    protected override void BeforeSave()
    {
        base.BeforeSave();
        if (Data.SubPlayer.Count == 0) return;
        var random = Host.Current.EffectsRandom;
        while (Data.CurPlayer.Count >= RacersLeftAt(Data.CurProcess)) Data.CurPlayer.RemoveAt(random.Next(Data.CurPlayer.Count));
        Data.LastCurPlayerCount = RacersLeftAt(Data.LastProcess) - 1;
    }

    /// <summary>Returns how many racers are shown. Toward the goal these are fewer, even if more would be left.</summary>
    public override int RacersShownAt(int step)
    {
        int shown = RacersLeftAt(step);
        if (step >= 5)
        {
            // In the last steps, if they are few enough, only the winners and those who still drop out are shown.
            int winnersAndDropouts = RacersLeftAt(Steps) + DropoutsAt(step) * (Steps - step);
            if (winnersAndDropouts < 14) shown = Math.Min(winnersAndDropouts, shown);
        }
        if (shown < SavedFaceCount) return shown;
        return step >= 4 ? 10 : SavedFaceCount;
    }

    public override int DropoutsAt(int step) => 3;

    private protected override void ReportJoined() => VanteoEventMark.LavaAdvStart();

    private protected override void ReportEnd(int step) => VanteoEventMark.LavaAdvEnd(step);

    /// <summary>Restarts the wait, so that it lasts from the loss and not from the start of the level.</summary>
    private protected override void OnLevelGivenUp(int step)
    {
        if (SecondsLeft > 0) Data.FailEndTime = SecondsLeft;
        ReportEnd(step);
    }

    public override string? PendingTutorial => Data.HasShowGuide ? null : "LavaAdvModel";

    public override void MarkTutorialSeen()
    {
        Data.HasShowGuide = true;
        SaveData();
    }

    internal override void ShowPath(Action? next = null, bool isEnd = false, bool offersNextLevel = false) =>
        UILavaAdvView.OnShow(next, isEnd, offersNextLevel);

    protected override void ShowInvitation(Action? next = null) => UILavaStartView.OnShow(next);
}
