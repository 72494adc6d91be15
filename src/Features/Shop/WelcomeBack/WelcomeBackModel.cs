namespace Tumbletray.Game;

/// <summary>The saved state of the gift for players who come back.</summary>
public class WelcomBackData
{
    /// <summary>When the player was last here, in ticks.</summary>
    public long LastOpenTime { get; set; }
    /// <summary>When the player came back, in ticks; 0 if there is no gift to earn.</summary>
    public long StartTime { get; set; }
    /// <summary>The number of levels won since the player came back.</summary>
    public int SucTime { get; set; }
    /// <summary>The value of <see cref="SucTime"/> when the view was last open; -1 if it hasn't been open yet.</summary>
    public int BeforeOpenSuc { get; set; }
    /// <summary>Not used at present.</summary>
    public bool IsShowStar { get; set; }
}

/// <summary>Welcomes players who come back after more than three days. Three wins earn them a small gift.</summary>
public sealed class WelcomBackModel : BaseModel<WelcomBackModel, WelcomBackData>, ILevelObserver, IHallSteps, IWelcome // alias WelcomeBackModel
{
    /// <summary>The number of wins that earn the gift.</summary>
    public const int NeededWins = 3;

    const int UnlockLevel = 10;

    /// <summary>Players are welcomed back if they were away for more days than this.</summary>
    const int MaxDaysAway = 3;

    /// <summary>The number of days after the return in which the gift can be earned.</summary>
    const int DaysToEarnGift = 3;

    static readonly List<ItemAmount> gift = [new(ItemId.Lightning, 1), new(ItemId.Clock, 1)];

    protected override WelcomBackData NewRecord() => new() { LastOpenTime = GameTime.Now.Ticks };

    // The saved date is in the future if a tester has put the calendar back.
    static int DaysSince(long ticks) => Math.Abs((GameTime.Now.Date - new DateTime(ticks).Date).Days);

    /// <summary>Saves that the player is here today, and starts the welcome after more than three days away.</summary>
    public void UpdateLastVisit()
    {
        int daysAway = DaysSince(Data.LastOpenTime);
        if (daysAway == 0) return;
        Data.LastOpenTime = GameTime.Now.Ticks;
        if (daysAway > MaxDaysAway && UserModel.Instance.CurLevel >= UnlockLevel)
        {
            Data.StartTime = Data.LastOpenTime;
            Data.SucTime = 0;
            Data.BeforeOpenSuc = -1;
        }
        SaveData();
    }

    bool IWelcome.IsDue()
    {
        UpdateLastVisit();
        return IsWelcomeDue;
    }

    /// <summary>Whether the player can still earn the gift. That ends three days after the return.</summary>
    public bool CanEarnGift() =>
        UserModel.Instance.CurLevel >= UnlockLevel && Data.StartTime != 0 && DaysSince(Data.StartTime) <= DaysToEarnGift;

    /// <summary>Whether the player has come back but hasn't seen the welcome yet.</summary>
    internal bool IsWelcomeDue => CanEarnGift() && Data.BeforeOpenSuc < 0;

    /// <summary>Whether the gift is earned, or the number of wins has changed since the view was last open.</summary>
    public bool IsSucOrAwardShow() => IsGiftEarned || CanEarnGift() && Data.SucTime != Data.BeforeOpenSuc;

    bool IsGiftEarned => CanEarnGift() && Data.SucTime >= NeededWins;

    /// <summary>Saves that the player has seen the current number of wins.</summary>
    public void SaveOpenSuc()
    {
        Data.BeforeOpenSuc = Math.Min(Data.SucTime, NeededWins);
        SaveData();
    }

    /// <summary>Grants the gift. Returns an empty list if it isn't earned or was granted before.</summary>
    internal IReadOnlyList<RewardFlight> ClaimGift()
    {
        if (!IsGiftEarned) return [];
        Data.StartTime = 0;
        Data.SucTime = 0;
        Data.BeforeOpenSuc = 0;
        SaveData();
        return RewardFlight.Grant(gift, ChangeReason.WelcomeBack);
    }

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        UpdateLastVisit();
        if (CanEarnGift())
        {
            Data.SucTime++;
            SaveData();
        }
        return [];
    }

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase != HallPhase.Rewards) return;
        UpdateLastVisit();
        // Show the welcome when the player comes back and when the gift is earned, but not after each win.
        if (IsWelcomeDue || IsGiftEarned) queue.Add(UIWelcomBack.OnShow);
    }

    [Obsolete("Use UpdateLastVisit")] public void UpdateActiveTime() => UpdateLastVisit();
    [Obsolete("Use CanEarnGift")] public bool IsOpenShow() => CanEarnGift();
}
