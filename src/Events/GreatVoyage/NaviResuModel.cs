using System.Globalization;

namespace Tumbletray.Game;

/// <summary>The saved state of the great voyage.</summary>
public class NaviResuData
{
    /// <summary>Whether a tester has started a round. <see cref="overTime"/> says when it ends.</summary>
    public bool isOpen { get; set; }
    /// <summary>When the event ends, in Unix seconds.</summary>
    public long overTime { get; set; }
    /// <summary>The numbers of the opened chests, from 1, each between commas.</summary>
    public string? rewardGet { get; set; }
    /// <summary>The number of anchors that the whole team has found.</summary>
    public int curContri { get; set; }
    /// <summary>Whether the player has joined.</summary>
    public bool isClickStar { get; set; }
    /// <summary>The number of anchors that the player has found.</summary>
    public int selfContri { get; set; }
    /// <summary>Never true, but part of the saved format, like <see cref="isOpenShow"/>.</summary>
    public bool isOverEnter { get; set; }
    /// <summary>Whether the player has left the team since the start of the voyage.</summary>
    public bool isLeaveGuide { get; set; }
    public bool isOpenShow { get; set; }
    /// <summary>Whether the player has seen the result.</summary>
    public bool isSettlement { get; set; }
}

/// <summary>
/// The great voyage. The members of a team look for anchors in levels. The total opens three chests, for everyone who has found at least
/// one anchor.
/// </summary>
public sealed class NaviResuModel : TesterOnlyEvent<NaviResuModel, NaviResuData>, IHiddenObjectSource, ILevelObserver, ITeamEvent
{
    const int AnchorsPerLevel = 2;
    const string AnchorPicture = "anchor";

    protected override int RequiredLevel => 24;

    protected override TesterOnlyRound Round
    {
        get => new(Data.isOpen, Data.overTime, Data.isClickStar, Data.isSettlement);
        set
        {
            Data.isOpen = value.IsOpen;
            Data.overTime = value.End;
            Data.isClickStar = value.IsJoined;
            Data.isSettlement = value.IsSettled;
        }
    }

    protected override RedDotType RedDot => RedDotType.NaviRes;

    protected override ChangeReason Reason => ChangeReason.GreatVoyage;

    protected override string Picture => AnchorPicture;

    protected override int ButtonSortOrder => 150;

    static NaviResuController Tables => NaviResuController.Instance;

    protected override NaviResuData NewRecord() => new() { rewardGet = "" };

    protected override void ResetProgress()
    {
        Data.rewardGet = "";
        // The other members of the team have already found some anchors.
        Data.curContri = Ranking.Sum(static member => member.Score);
        Data.selfContri = 0;
        Data.isOverEnter = false;
        Data.isLeaveGuide = false;
        Data.isOpenShow = false;
    }

    /// <summary>Whether the player has opened this chest. Chests count from 1.</summary>
    public bool HasOpened(int chestNumber) => Data.rewardGet?.Contains($",{chestNumber},", StringComparison.Ordinal) == true;

    /// <summary>Whether the team has found enough anchors for this chest.</summary>
    public bool IsReached(int chestNumber) => Tables.GetRewardConfig(chestNumber - 1) is { } row && Data.curContri >= row.ModelNum;

    /// <summary>Whether the player can open this chest: the team has found enough anchors, and the player at least one.</summary>
    public bool CanOpen(int chestNumber) => IsReached(chestNumber) && !HasOpened(chestNumber) && Data.selfContri > 0;

    /// <summary>Opens a chest. Returns null if that isn't possible.</summary>
    public IReadOnlyList<RewardFlight>? OpenChest(int chestNumber)
    {
        if (!CanOpen(chestNumber)) return null;
        MarkAsOpened(chestNumber);
        SaveData();
        return RewardFlight.Grant(Tables.GetRewardConfig(chestNumber - 1)!.PropsClass, Reason);
    }

    void MarkAsOpened(int chestNumber)
    {
        string opened = Data.rewardGet ?? "";
        if (!opened.EndsWith(',')) opened += ",";
        Data.rewardGet = string.Create(CultureInfo.InvariantCulture, $"{opened}{chestNumber},");
    }

    /// <summary>The numbers of the chests that the player can open, from 1.</summary>
    IEnumerable<int> OpenableChestNumbers => Enumerable.Range(1, Tables.GetConfigData().Count).Where(CanOpen);

    public override IReadOnlyList<ItemAmount> DueRewards =>
        [.. OpenableChestNumbers.SelectMany(static chestNumber => Tables.GetRewardConfig(chestNumber - 1)!.PropsClass)];

    protected override void MarkAsReceived()
    {
        foreach (int chestNumber in OpenableChestNumbers.ToList()) MarkAsOpened(chestNumber);
    }

    // Levels

    /// <summary>Whether anchors count for the player's team.</summary>
    bool CountsAnchors => CountsProgress && !Data.isLeaveGuide;

    IEnumerable<HiddenObjectGroup> IHiddenObjectSource.HiddenObjects() =>
        CountsAnchors ? [new(ObjectKind.Anchor, AnchorPicture, AnchorsPerLevel)] : [];

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        int collected = RunningLevel.Instance.TapHandler.FoundCount(ObjectKind.Anchor);
        return AddNaviNum(collected) ? [new(AnchorPicture, $"+{collected}")] : [];
    }

    /// <summary>Adds anchors that the player has found. Returns false if they don't count.</summary>
    public bool AddNaviNum(int anchors)
    {
        if (anchors < 1 || !CountsAnchors) return false;
        Data.selfContri += anchors;
        Data.curContri += anchors;
        AddScore(anchors);
        SaveData();
        return true;
    }

    // The team

    bool ITeamEvent.HasProgressToLose => CountsAnchors;

    void ITeamEvent.OnTeamChanged(bool hasLeft)
    {
        if (!hasLeft || !CountsProgress) return;
        Data.isLeaveGuide = true;
        SaveData();
    }

    public override void Show()
    {
        // A player who has left the team can still settle the voyage.
        if (IsTakingPart && (IsOver || !Data.isLeaveGuide)) UINaviRank.OnShow();
        else UINaviResu.OnShow();
    }

    protected override TesterCommand ProgressCommand => new("Find anchors", defaultNumber: 120, anchors =>
    {
        AddNaviNum(anchors);
        Show();
    });

    [Obsolete("Use HasOpened")] public bool CheckIsGetAward(int chestNumber) => HasOpened(chestNumber);
    [Obsolete("Use OpenChest")] public IReadOnlyList<RewardFlight>? GetBoxAward(int chestNumber) => OpenChest(chestNumber);
}
