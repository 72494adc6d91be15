namespace Tumbletray.Game;

/// <summary>The saved state of the weekend bag.</summary>
public class WeekendBagData
{
    /// <summary>When the player opened the pop-up in which the last bag was bought, in ticks; 0 if none was bought.</summary>
    public long BeforeBuy { get; set; }
    /// <summary>Not used at present.</summary>
    public bool IsShow { get; set; }
    /// <summary>Whether the player gets the larger bag.</summary>
    public bool IsBig { get; set; }
    /// <summary>When the size of the bag was last decided, in ticks. That happens when the pop-up is first opened in a week.</summary>
    public long WeekFirst { get; set; }
}

/// <summary>A bag of items that can be bought once each weekend. Players who have paid before get a larger one.</summary>
public sealed class WeekendBagModel : BaseModel<WeekendBagModel, WeekendBagData>, IHallButton, ITesterCommands
{
    /// <summary>No player reaches this level: the weekend bag is switched off.</summary>
    const int UnlockLevel = 999_999_999;

    const string SmallBagId = "WeekendG01", BigBagId = "WeekendG02";

    /// <summary>When the player last opened the bag's pop-up. A purchase counts for that week, even if the next one has begun.</summary>
    DateTime lastOpened = GameTime.Now;

    /// <summary>Whether a tester has opened the bag's pop-up. The bag is then available on all days.</summary>
    bool ignoresWeekday;

    static bool IsInThisWeek(long ticks) => IsInWeekOf(GameTime.Now, ticks);

    /// <param name="ticks">A time in ticks; 0 belongs to no week.</param>
    static bool IsInWeekOf(DateTime day, long ticks) => ticks != 0 && Utility.GetStartOfWeek(new(ticks)) == Utility.GetStartOfWeek(day);

    public bool CheckShow() => UserModel.Instance.CurLevel >= UnlockLevel && IsOnSale();

    /// <summary>Whether it is the weekend and this week's bag hasn't been bought.</summary>
    public bool IsOnSale()
    {
        if (!ignoresWeekday && GameTime.Now.DayOfWeek is not (DayOfWeek.Friday or DayOfWeek.Saturday or DayOfWeek.Sunday)) return false;
        return !IsInThisWeek(Data.BeforeBuy);
    }

    /// <summary>The number of seconds until the week ends.</summary>
    public static long SecondsLeft => Utility.ToSeconds(Utility.GetEndOfWeek(Utility.GetStartOfWeek(GameTime.Now))) - GameTime.Seconds;

    internal GiftConfigDB? Bag => GiftController.Instance.GetGiftConfig(Data.IsBig ? BigBagId : SmallBagId);

    /// <summary>
    /// Called when the player opens the bag's pop-up. The first time in a week decides which of the two bags is sold. Once that is the
    /// large one, it stays so.
    /// </summary>
    public void ViewOpenTime()
    {
        lastOpened = GameTime.Now;
        if (Data.IsBig || IsInThisWeek(Data.WeekFirst)) return;
        Data.IsBig = UserModel.Instance.IsPurchased;
        Data.WeekFirst = lastOpened.Ticks;
        SaveData();
    }

    /// <summary>Buys the bag and grants its contents. Returns null if this week's bag was bought before.</summary>
    internal IReadOnlyList<RewardFlight>? Buy()
    {
        if (Bag is not { } bag || IsInWeekOf(lastOpened, Data.BeforeBuy)) return null;
        var reason = Data.IsBig ? ChangeReason.WeekendGiftBig : ChangeReason.WeekendGiftSmall;
        Data.BeforeBuy = lastOpened.Ticks;
        // Players who have paid get the large bag from now on.
        Data.IsBig = true;
        SaveData();
        Checkout.RecordPurchase(bag.NewPrice);
        return RewardFlight.Grant(bag.PropsClass, reason);
    }

    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 120, "picnicbasket", () => UIWeekendBagView.OnShow())
    {
        IsShown = CheckShow, SecondsLeft = static () => SecondsLeft,
    };

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Open the weekend's bag", () =>
        {
            ignoresWeekday = true;
            Data.BeforeBuy = 0;
            UIWeekendBagView.OnShow();
        }) { Picture = "picnicbasket" },
    ];

    [Obsolete("Use IsOnSale")] public bool IsDateInActite() => IsOnSale();
}
