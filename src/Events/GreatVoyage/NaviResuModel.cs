using System.Globalization;

namespace Tumbletray.Game;

/// <summary>The great voyage: a crew gathers finds together.</summary>
public class NaviResuData
{
    public bool isOpen { get; set; }
    /// <summary>The moment in which it ends.</summary>
    public long overTime { get; set; }
    /// <summary>Boxes taken, from 1, each between commas.</summary>
    public string? rewardGet { get; set; }
    /// <summary>The crew's finds.</summary>
    public int curContri { get; set; }
    public bool isClickStar { get; set; }
    /// <summary>The player's own.</summary>
    public int selfContri { get; set; }
    public bool isOverEnter { get; set; }
    /// <summary>The player has left the team with which he set out.</summary>
    public bool isLeaveGuide { get; set; }
    public bool isOpenShow { get; set; }
    public bool isSettlement { get; set; }
}

/// <summary>A team looks for anchors in levels. Together they open three boxes, for everybody who has found one.</summary>
public sealed class NaviResuModel : ClosedEvent<NaviResuModel, NaviResuData>, ILevelFinds, ILevelFollower, ITeamEvent
{
    const int InLevel = 2;
    const string Anchor = "anchor";

    protected override int OpenLimit => 24;

    protected override ClosedRound Round
    {
        get => new(Data.isOpen, Data.overTime, Data.isClickStar, Data.isSettlement);
        set => (Data.isOpen, Data.overTime, Data.isClickStar, Data.isSettlement) = (value.IsOpen, value.End, value.IsJoined, value.IsSettled);
    }

    protected override RedDotType Dot => RedDotType.NaviRes;

    protected override ResChangeType Reason => ResChangeType.GreatVoyage;

    protected override string Thing => Anchor;

    protected override int Place => 150;

    static NaviResuController Tables => NaviResuController.Instance;

    protected override NaviResuData NewRecord() => new() { rewardGet = "" };

    protected override void Reset()
    {
        (Data.rewardGet, Data.curContri, Data.selfContri) = ("", Standing.Sum(static mate => mate.Score), 0);
        (Data.isOverEnter, Data.isLeaveGuide, Data.isOpenShow) = (false, false, false);
    }

    /// <summary>Boxes count from 1.</summary>
    public bool CheckIsGetAward(int box) => Data.rewardGet?.Contains($",{box},", StringComparison.Ordinal) == true;

    public bool IsReached(int box) => Tables.GetRewardConfig(box - 1) is { } row && Data.curContri >= row.ModelNum;

    /// <summary>The crew has reached it, and the player has found something too.</summary>
    public bool CanOpen(int box) => IsReached(box) && !CheckIsGetAward(box) && Data.selfContri > 0;

    /// <summary>Opens a box. Null when it can't be opened.</summary>
    public IReadOnlyList<RewardFlight>? GetBoxAward(int box)
    {
        if (!CanOpen(box)) return null;
        Mark(box);
        SaveData();
        return RewardFlight.Grant(Tables.GetRewardConfig(box - 1)!.PropsClass, Reason);
    }

    void Mark(int box)
    {
        string taken = Data.rewardGet ?? "";
        Data.rewardGet = string.Create(CultureInfo.InvariantCulture, $"{taken}{(taken.EndsWith(',') ? "" : ",")}{box},");
    }

    IEnumerable<int> Waiting => Enumerable.Range(1, Tables.GetConfigData().Count).Where(CanOpen);

    public override IReadOnlyList<PropsClass> Won => [.. Waiting.SelectMany(static box => Tables.GetRewardConfig(box - 1)!.PropsClass)];

    protected override void MarkTaken()
    {
        foreach (int box in Waiting.ToList()) Mark(box);
    }

    // Around levels

    IEnumerable<LevelFind> ILevelFinds.Finds() => Counts && !Data.isLeaveGuide ? [new(CollectType.CollectType_GreatNavigation, Anchor, InLevel)] : [];

    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        int found = LevelGameContoller.Instance.CollectMgr.CollectItemNum(CollectType.CollectType_GreatNavigation);
        return AddNaviNum(found) ? [new(Anchor, $"+{found}")] : [];
    }

    public bool AddNaviNum(int found)
    {
        if (found < 1 || !Counts || Data.isLeaveGuide) return false;
        Data.selfContri += found;
        Data.curContri += found;
        Score(found);
        SaveData();
        return true;
    }

    // The team

    bool ITeamEvent.IsAtStake => Counts && !Data.isLeaveGuide;

    void ITeamEvent.LeaveTeamChange(bool isLeave)
    {
        if (!isLeave || !Counts) return;
        Data.isLeaveGuide = true;
        SaveData();
    }

    public override void Show()
    {
        // Whoever has left the team still settles what he was part of.
        if (IsIn && (IsOver || !Data.isLeaveGuide)) UINaviRank.OnShow();
        else UINaviResu.OnShow();
    }

    protected override TesterCommand Help => new("Find anchors", 120, found =>
    {
        AddNaviNum(found);
        Show();
    });
}
