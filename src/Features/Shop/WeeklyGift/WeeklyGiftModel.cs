using System.Globalization;

namespace Tumbletray.Game;

/// <summary>The saved state of the weekly gifts.</summary>
public class WeeklyGiftData
{
    /// <summary>The number of gifts taken this week.</summary>
    public int ShowId { get; set; }
    /// <summary>When the current week's progress began, in ticks.</summary>
    public long StartTime { get; set; }
    /// <summary>The index of the last gift that was paid for. It isn't updated at present.</summary>
    public int HasPayId { get; set; }
    /// <summary>Not used at present.</summary>
    public bool IsShow { get; set; }
    /// <summary>Reset each week, but not used at present.</summary>
    public long BeforeOpen { get; set; }
    /// <summary>The number of this week's track in the table of <see cref="WeeklyGiftController"/>, from 1. It no longer affects the gifts.</summary>
    public int TypeId { get; set; }
}

/// <summary>
/// A track of gifts that are taken one after another; some are free, others cost money. The schedule has the list of gifts and keeps the
/// player's progress.
/// </summary>
public sealed class WeeklyGiftModel : BaseModel<WeeklyGiftModel, WeeklyGiftData>, IHallButton, IHallPopUps, ITesterCommands
{
    protected override WeeklyGiftData NewRecord() => new() { StartTime = GameTime.Now.Ticks, TypeId = 1 };

    static ScheduleOccurrence? Track => Schedule.Instance.GetOccurrence(ScheduleNode.ps_track);

    public static IReadOnlyList<ScheduleOccurrence> Gifts => Track?.Parts ?? [];

    public static long SecondsLeft => Schedule.Instance.GetSecondsLeft(ScheduleNode.ps_track);

    /// <summary>The index of the gift that can be taken next.</summary>
    internal int NextIndex => int.TryParse(Track?.GetExtraParams(defaultValue: "0"), out int taken) ? taken : 0;

    /// <summary>Resets the saved record each week, but not the player's progress, which the schedule keeps.</summary>
    void BeginWeekIfDue()
    {
        if (Utility.GetStartOfWeek(new(Data.StartTime)) == Utility.GetStartOfWeek(GameTime.Now)) return;
        // Choose a track of the table in WeeklyGiftController. It isn't used while the gifts come from the schedule.
        bool hasBoughtGift = Data.ShowId > WeeklyGiftController.Instance.FistBuySolt();
        Data.TypeId = hasBoughtGift ? 2 : 1;
        Data.ShowId = 0;
        Data.HasPayId = 0;
        Data.BeforeOpen = 0;
        Data.StartTime = GameTime.Now.Ticks;
        SaveData();
    }

    public bool HasGiftsLeft() => NextIndex < Gifts.Count;

    bool IsNextGiftFree => HasGiftsLeft() && Gifts[NextIndex].Price == "";

    /// <summary>Pays for a gift and grants it, unless it was taken while the payment ran.</summary>
    /// <param name="onTaken">Called with the rewards, which are to fly to their counters.</param>
    internal void Take(int index, Action<IReadOnlyList<RewardFlight>> onTaken)
    {
        if (Track is not { } track || index != NextIndex || index >= Gifts.Count) return;
        var offer = Gifts[index];
        Checkout.Buy(offer, () =>
        {
            if (index != NextIndex) return;
            track.SaveExtraParams((index + 1).ToString(CultureInfo.InvariantCulture));
            Data.ShowId = index + 1;
            SaveData();
            onTaken(RewardFlight.Grant(offer.Rewards, ChangeReason.WeeklyGift));
        });
    }

    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 90, "gift_green", () => UIWeeklyGift.OnShow())
    {
        IsShown = () =>
        {
            // A new week can begin while the game is running, so this is checked whenever the hall updates the button.
            BeginWeekIfDue();
            return HasGiftsLeft();
        },
        SceneryToPreload = "giftstall", SecondsLeft = static () => SecondsLeft, PendingCount = () => IsNextGiftFree ? 1 : 0,
    };

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps => [new("track", UIWeeklyGift.OnShow) { IsDue = HasGiftsLeft }];

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Put all gifts back", () =>
        {
            Track?.SaveExtraParams("0");
            localData = NewRecord();
            SaveData();
        }) { Picture = "gift_green" },
    ];

    [Obsolete("Use NextIndex")] public int GetShowId() => NextIndex;
    [Obsolete("Use HasGiftsLeft")] public bool CheckIsOpen() => HasGiftsLeft();
}
