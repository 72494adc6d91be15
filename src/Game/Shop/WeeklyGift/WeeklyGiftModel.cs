using System.Globalization;

namespace Tumbletray.Game;

public class WeeklyGiftData
{
    public int ShowId { get; set; }
    /// <summary>Start of the week, in ticks.</summary>
    public long StartTime { get; set; }
    /// <summary>The furthest step taken.</summary>
    public int HasPayId { get; set; }
    public bool IsShow { get; set; }
    /// <summary>Last first opening of a day, in ticks.</summary>
    public long BeforeOpen { get; set; }
    public int TypeId { get; set; }
}

/// <summary>
/// A track of gifts to take one after another; some are free, some are bought. The schedule says what is on it and keeps how far the
/// player is.
/// </summary>
public sealed class WeeklyGiftModel : BaseModel<WeeklyGiftModel, WeeklyGiftData>, IHallButton, IHallPopUps, ITesterCommands
{
    protected override WeeklyGiftData NewRecord() => new() { StartTime = GameTime.Now.Ticks, TypeId = 1 };

    static KXOPSItem? Track => VanteoSdkManager.Instance.GetPosItem(KXCOPSNode.ps_track);

    public static IReadOnlyList<KXOPSItem> Steps => Track?.GetKXOPSItemList() ?? [];

    public static long SecondsLeft => VanteoSdkManager.Instance.GetSeverEndTime(KXCOPSNode.ps_track);

    /// <summary>The step that comes next.</summary>
    public int GetShowId() => int.TryParse(Track?.GetExtraParams("0"), out int taken) ? taken : 0;

    /// <summary>What was taken counts for a week; who bought something then gets the other track of the table.</summary>
    void CheckInit()
    {
        if (Utility.GetStartOfWeek(new(Data.StartTime)) == Utility.GetStartOfWeek(GameTime.Now)) return;
        Data.TypeId = WeeklyGiftController.Instance.FistBuySolt() >= Data.ShowId ? 1 : 2;
        (Data.ShowId, Data.HasPayId, Data.BeforeOpen, Data.StartTime) = (0, 0, 0, GameTime.Now.Ticks);
        SaveData();
    }

    /// <summary>There are steps left.</summary>
    public bool CheckIsOpen() => GetShowId() < Steps.Count;

    /// <summary>Pays for a step and grants it, if it still is the next one then.</summary>
    /// <param name="taken">What is on its way to the counters.</param>
    internal void Take(int step, Action<IReadOnlyList<RewardFlight>> taken)
    {
        if (Track is not { } track || step != GetShowId() || step >= Steps.Count) return;
        var offer = Steps[step];
        Checkout.Buy(offer, () =>
        {
            if (step != GetShowId()) return;
            track.SaveExtraParams((step + 1).ToString(CultureInfo.InvariantCulture));
            Data.ShowId = step + 1;
            SaveData();
            taken(RewardFlight.Grant(offer.Rewards, ResChangeType.WeeklyGift));
        });
    }

    HallButton IHallButton.HallButton => new(HallSide.Left, 90, "gift_green", () => UIWeeklyGift.OnShow())
    {
        IsShown = () =>
        {
            CheckInit();
            return CheckIsOpen();
        },
        Opens = "giftstall", SecondsLeft = static () => SecondsLeft, Waiting = () => CheckIsOpen() && Steps[GetShowId()].Price == "" ? 1 : 0,
    };

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps => [new("track", UIWeeklyGift.OnShow) { IsDue = CheckIsOpen }];

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Put all gifts back", () =>
        {
            Track?.SaveExtraParams("0");
            localData = NewRecord();
            SaveData();
        }) { Thing = "gift_green" },
    ];
}
