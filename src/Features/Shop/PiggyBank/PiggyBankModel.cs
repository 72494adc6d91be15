namespace Tumbletray.Game;

/// <summary>The saved state of the piggy bank.</summary>
public class CoinReserveData
{
    /// <summary>The number of coins in the piggy bank.</summary>
    public int CollectGold { get; set; }
    /// <summary>Saved with <see cref="IsUnLock"/>, but never read at present.</summary>
    public bool isUnFirst { get; set; }
    /// <summary>Whether the player has a piggy bank at present.</summary>
    public bool IsUnLock { get; set; }
    /// <summary>True for each piggy bank, but never read at present.</summary>
    public bool IsSart { get; set; }
    /// <summary>The number of coins that fill the piggy bank; 0 until it is read from the schedule.</summary>
    public int MaxCollect { get; set; }
    /// <summary>Whether the piggy bank is full and the countdown for opening it has started.</summary>
    public bool IsSetSdkStart { get; set; }
    /// <summary>The number of coins that each won level adds.</summary>
    public int PassAdd { get; set; }
}

/// <summary>
/// The piggy bank. The schedule brings one, each won level adds coins, and the player can buy it once it is full. If nobody buys it in
/// time, it leaves with its coins.
/// </summary>
public sealed class CoinReserveModel : BaseModel<CoinReserveModel, CoinReserveData>, // alias PiggyBankModel
    ILevelObserver, IHallFlight, IHallButton, IHallPopUps, ITesterCommands
{
    /// <summary>Coins from won levels that haven't flown to the hall button yet.</summary>
    int coinsToFly;

    /// <summary>
    /// The current occurrence of the piggy bank in the schedule. When one ends, next week's replaces it immediately, because the player may be
    /// looking at the page.
    /// </summary>
    internal static ScheduleOccurrence? Offer
    {
        get
        {
            const ScheduleNode node = ScheduleNode.ps_piggyBank;
            var schedule = Schedule.Instance;
            // The countdown doesn't matter here, because the next occurrence only starts at the scheduled end.
            if (schedule.GetOccurrence(node)?.ScheduledEnd <= GameTime.Seconds) schedule.Reload(node);
            return schedule.GetOccurrence(node);
        }
    }

    static int ReadInfo(string name) => int.TryParse(Offer?.GetInfos().GetValueOrDefault(name), out int number) ? number : 0;

    /// <summary>Starts a new, empty piggy bank.</summary>
    public void StartNew()
    {
        localData = new() { IsUnLock = true, IsSart = true, isUnFirst = true };
        coinsToFly = 0;
        SaveData();
        ReadSize();
    }

    /// <summary>Reads the size of the piggy bank and the coins for each win from the schedule, unless they are known already.</summary>
    void ReadSize()
    {
        if ((Data.MaxCollect >= 1 && Data.PassAdd >= 1) || Offer is null) return;
        Data.MaxCollect = ReadInfo("coin_max");
        Data.PassAdd = ReadInfo("coin_add");
        SaveData();
    }

    /// <summary>Whether the piggy bank is full. The first call that finds it full starts the countdown.</summary>
    public bool IsFull()
    {
        if (!Data.IsUnLock) return false;
        ReadSize();
        if (!HasAllCoins) return false;
        StartCountdown();
        return true;
    }

    /// <summary>Whether the coins fill the piggy bank. Unlike <see cref="IsFull"/>, this never starts the countdown.</summary>
    bool HasAllCoins => Data.MaxCollect >= 1 && Data.PassAdd >= 1 && Data.CollectGold >= Data.MaxCollect;

    /// <summary>Starts the countdown for opening the full piggy bank, unless it is already running.</summary>
    void StartCountdown()
    {
        if (Offer is not { } offer) return;
        // Each week's occurrence has a countdown of its own, so a full piggy bank left over from last week gets a new one.
        offer.StartCountdown();
        if (Data.IsSetSdkStart) return;
        Data.IsSetSdkStart = true;
        SaveData();
    }

    /// <summary>
    /// Whether the hall shows the piggy bank. Each week, the first call gives a new one to players who have none, so that wins fill it even
    /// before its pop-up appears.
    /// </summary>
    public bool IsShownInHall()
    {
        if (Offer is not { } offer) return false;
        if (offer.GetExtraParams(defaultValue: null) is null)
        {
            // Any text marks this week's occurrence as seen.
            offer.SaveExtraParams("here");
            if (!Data.IsUnLock) StartNew();
        }
        return Data.IsUnLock;
    }

    /// <summary>The seconds until the occurrence or its countdown ends, whichever is first; null if there is none.</summary>
    static long? OfferSecondsLeft => Offer?.SecondsLeft;

    /// <summary>Whether the player has a full piggy bank, for which the countdown has started.</summary>
    bool HasCountdown => Data is { IsUnLock: true, IsSetSdkStart: true };

    /// <summary>The time left to open the full piggy bank, in seconds; 0 while it is being filled.</summary>
    public long SecondsLeft => HasCountdown ? Math.Max(OfferSecondsLeft ?? 0, 0) : 0;

    /// <summary>Whether the countdown of a full piggy bank has run out.</summary>
    public bool IsCountdownOver() => HasCountdown && OfferSecondsLeft < 1;

    /// <summary>Adds the coins for a won level and returns their number.</summary>
    public int AddCoinsForWin()
    {
        if (!IsShownInHall() || IsFull() || Data.PassAdd < 1) return 0;
        int added = Math.Min(Data.PassAdd, Data.MaxCollect - Data.CollectGold);
        Data.CollectGold += added;
        SaveData();
        if (HasAllCoins) StartCountdown();
        return added;
    }

    /// <summary>Called after the purchase. Removes the piggy bank and grants its coins.</summary>
    internal IReadOnlyList<RewardFlight> Open()
    {
        if (!IsFull()) return [];
        Data.IsUnLock = Data.isUnFirst = false;
        SaveData();
        return RewardFlight.Grant([new(ItemId.Coin, Data.MaxCollect)], ChangeReason.CoinReserve);
    }

    /// <summary>Removes the piggy bank and the coins in it.</summary>
    public void Discard()
    {
        Offer?.Close();
        Data.IsUnLock = Data.isUnFirst = false;
        SaveData();
    }

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        coinsToFly += AddCoinsForWin();
        return [];
    }

    HallFlight? IHallFlight.TakePendingFlight()
    {
        int coins = coinsToFly;
        coinsToFly = 0;
        return coins > 0 && IsShownInHall() ? new("coin", coins, HallPlace.CoinReserve) : null;
    }

    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 40, "piggybank", () => UIPiggyBankView.OnShow())
    {
        IsShown = IsShownInHall, SceneryToPreload = "piggybank", FlightTargets = [HallPlace.CoinReserve],
        Progress = () => (Data.CollectGold, Math.Max(Data.MaxCollect, 1)), IsGlowing = IsFull, FullText = static () => I18N.GetText(TextId.Full),
    };

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Bring a new pig", StartNew) { Picture = "piggybank" },
        new("Fill it up to the last coin but one", () => Data.CollectGold = Math.Max(Data.MaxCollect - 1, 0)),
    ];

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        new("piggy", UIPiggyBankView.OnShow) { IsDue = IsShownInHall, Kind = PopUpKind.Offer },
    ];

    [Obsolete("Use StartNew")] public void RestartData() => StartNew();
    [Obsolete("Use IsCountdownOver")] public bool CheckIsFinish() => IsCountdownOver();
    [Obsolete("Use Discard")] public void CallTimeOverFinish() => Discard();
    [Obsolete("Use IsShownInHall")] public bool IsShowIcon() => IsShownInHall();
    [Obsolete("Use AddCoinsForWin")] public int PassAddGold() => AddCoinsForWin();
}
