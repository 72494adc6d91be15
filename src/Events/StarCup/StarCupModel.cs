namespace Tumbletray.Game;

/// <summary>The saved state of the star cup.</summary>
public class StarCupData
{
    /// <summary>Whether there is a round.</summary>
    public bool isOpen { get; set; }
    /// <summary>The end of the round, in seconds since 1970.</summary>
    public long overTime { get; set; }
    /// <summary>Whether the player has joined the round.</summary>
    public bool clickStart { get; set; }
    /// <summary>Whether the player has received the rewards. Set together with <see cref="isSettlement"/>.</summary>
    public bool rewardGet { get; set; }
    /// <summary>Never true, but part of the saved format, like <see cref="isOpenShow"/>.</summary>
    public bool isOverEnter { get; set; }
    public bool isOpenShow { get; set; }
    /// <summary>Whether the round has been settled for the player.</summary>
    public bool isSettlement { get; set; }
}

/// <summary>A ranking by stars, with rewards for the best places.</summary>
public sealed class StarCupModel : TesterOnlyEvent<StarCupModel, StarCupData>, ICurrencyObserver
{
    /// <summary>The highest number of stars that count at once. Only testers get as many.</summary>
    const int MaxStarsAtOnce = 1000;

    /// <summary>No player ever reaches this level, so only testers see the event.</summary>
    protected override int RequiredLevel => 1_111_111_116;

    protected override TesterOnlyRound Round
    {
        get => new(Data.isOpen, Data.overTime, Data.clickStart, Data.isSettlement);
        set
        {
            Data.isOpen = value.IsOpen;
            Data.overTime = value.End;
            Data.clickStart = value.IsJoined;
            Data.isSettlement = value.IsSettled;
        }
    }

    protected override RedDotType RedDot => RedDotType.StarCup;

    protected override ChangeReason Reason => ChangeReason.StarCup;

    protected override string Picture => "cup_silver";

    protected override int ButtonSortOrder => 160;

    protected override StarCupData NewRecord() => new() { isOpen = true };

    protected override void ResetProgress()
    {
        Data.rewardGet = false;
        Data.isOverEnter = false;
        Data.isOpenShow = false;
    }

    /// <summary>Returns the rewards for a rank, from 1.</summary>
    public static IReadOnlyList<ItemAmount> RewardsOf(int rank) => StarCupController.Instance.GetStartUpConfig(rank - 1) ?? [];

    public override IReadOnlyList<ItemAmount> DueRewards => Data.rewardGet ? [] : RewardsOf(GetSelfRank());

    protected override void MarkAsReceived() => Data.rewardGet = true;

    void ICurrencyObserver.Changed(RewardType type, long change)
    {
        if (type == ItemType.Star) AddStarNum((int)Math.Min(change, MaxStarsAtOnce));
    }

    /// <summary>Adds stars to the player's score. Ignores stars that the player has spent.</summary>
    /// <param name="stars">The change of the player's stars; negative for spent ones.</param>
    public void AddStarNum(int stars)
    {
        if (stars > 0 && CountsProgress) AddScore(stars);
    }

    public override void Show()
    {
        if (IsTakingPart) UIStarCup.OnShow();
        else UIStarCupStart.OnShow();
    }

    protected override TesterCommand ProgressCommand => new("Earn stars", defaultNumber: 5, stars =>
    {
        AddStarNum(stars);
        Show();
    });
}
