namespace Tumbletray.Game;

public class StarCupData
{
    public bool isOpen { get; set; }
    /// <summary>The end of the round, in seconds since 1970.</summary>
    public long overTime { get; set; }
    public bool clickStart { get; set; }
    public bool rewardGet { get; set; }
    public bool isOverEnter { get; set; }
    public bool isOpenShow { get; set; }
    public bool isSettlement { get; set; }
}

/// <summary>
/// A ranking by stars, with rewards for the best places. No player ever reaches its unlock level, so only testers see it.
/// </summary>
public sealed class StarCupModel : ClosedEvent<StarCupModel, StarCupData>, ICurrencyWatcher
{
    protected override int OpenLimit => 1_111_111_116;

    protected override ClosedRound Round
    {
        get => new(Data.isOpen, Data.overTime, Data.clickStart, Data.isSettlement);
        set => (Data.isOpen, Data.overTime, Data.clickStart, Data.isSettlement) = (value.IsOpen, value.End, value.IsJoined, value.IsSettled);
    }

    protected override RedDotType Dot => RedDotType.StarCup;

    protected override ResChangeType Reason => ResChangeType.StarCup;

    protected override string Thing => "cup_silver";

    protected override int Place => 160;

    protected override StarCupData NewRecord() => new() { isOpen = true };

    protected override void Reset() => (Data.rewardGet, Data.isOverEnter, Data.isOpenShow) = (false, false, false);

    /// <summary>Returns the rewards for a place, from 1.</summary>
    public static IReadOnlyList<PropsClass> Prize(int place) => StarCupController.Instance.GetStartUpConfig(place - 1) ?? [];

    public override IReadOnlyList<PropsClass> Won => Data.rewardGet ? [] : Prize(GetSelfRank());

    protected override void MarkTaken() => Data.rewardGet = true;

    void ICurrencyWatcher.Changed(RewardType type, long by)
    {
        if (type == RewardType.RewardType_Star) AddStarNum((int)Math.Min(by, 1000));
    }

    public void AddStarNum(int stars)
    {
        if (stars > 0 && Counts) Score(stars);
    }

    public override void Show()
    {
        if (IsIn) UIStarCup.OnShow();
        else UIStarCupStart.OnShow();
    }

    protected override TesterCommand Help => new("Earn stars", 5, stars =>
    {
        AddStarNum(stars);
        Show();
    });
}
