namespace Tumbletray.Game;

/// <summary>A timed offer.</summary>
public class GiftData
{
    public string? GiftId { get; set; }
    public GiftType Type { get; set; }
    /// <summary>When its time is over, in seconds since 1970.</summary>
    public long EndTime { get; set; }
    /// <summary>When the player saw it first.</summary>
    public long StartTime { get; set; }
    public int BuyTime { get; set; }
    public bool IsUnLock { get; set; }
    /// <summary>There is nothing more in it; it may come again.</summary>
    public bool IsEnd { get; set; }
    public long NextTime { get; set; }
    /// <summary>The pack that can be bought next; those before it are the player's.</summary>
    public int _curUnlockIndex { get; set; }
}

public class GiftsData
{
    public Dictionary<string, GiftData> GiftDatas { get; set; } = [];
    /// <summary>The offer whose turn it is.</summary>
    public GiftData? CurGiftData { get; set; }
    public bool IsOpenBigSale { get; set; }
    public long FirstOpenSupriceGiftTime { get; set; }
    public long FirstPassLvOpenSupriceGiftTime { get; set; }
    public long StartGame { get; set; }
    /// <summary>The other set of packs is on offer.</summary>
    public bool IsChange { get; set; }
}

/// <summary>
/// Offers that take turns, each for some days, beginning with the first that the player's level brings. The island is one of them:
/// packs that are bought one after another, and a chest for who has them all.
/// </summary>
public sealed partial class GiftModel : BaseModel<GiftModel, GiftsData>, ILevelFollower, IDeeds, IHallSteps, IHallButton
{
    const int Day = 24 * 3600;

    /// <summary>An offer has been looked at since the game was started.</summary>
    bool isFirst;

    protected override GiftsData NewRecord() => new() { StartGame = GameTime.Seconds };

    static GiftController Tables => GiftController.Instance;

    static long Midnight => Utility.ConvertDateTimeInt(GameTime.Now.Date);

    GiftData? Current => Data.CurGiftData;

    static GiftAllConfigDB? RowOf(GiftData? gift) => gift?.GiftId is { } id ? Tables.GetGiftAllConfigDBg(id) : null;

    public override void InitData()
    {
        base.InitData();
        foreach (var row in Tables.GiftAllConfigDbs())
            Data.GiftDatas.TryAdd(row.ID, new() { GiftId = row.ID, Type = (GiftType)row.GiftType });
        // Both were saved; what the current one says holds.
        if (Current?.GiftId is { } id) Data.GiftDatas[id] = Current;
    }

    // Taking turns

    void ILevelFollower.LevelReached() => UnLockGift();

    /// <summary>The player's level may have brought a gift. A sale begins at once, at most one at a time.</summary>
    internal void UnLockGift()
    {
        // Whoever is on the way to the chest isn't called away, and a chest that was earned in time is handed over first.
        bool isBusy = Current is { Type: GiftType.GiftType_IsLandTreasure, IsEnd: false } && IslandStep > 0;
        foreach (var gift in Data.GiftDatas.Values.ToList())
        {
            if (gift.IsUnLock || RowOf(gift) is not { } row || row.UnlcokLevel > UserModel.Instance.CurLevel) continue;
            if (gift.Type == GiftType.GiftType_SurpriseGift) (gift.IsUnLock, gift.EndTime) = (true, row.Time < 0 ? row.Time : gift.EndTime);
            if (gift.Type != GiftType.GiftType_BigSale || isBusy) continue;
            Begin(gift);
            break;
        }
        if (!isBusy) SetUnlockSate();
        SaveData();
    }

    /// <summary>Of those that run the first has its turn.</summary>
    void SetUnlockSate()
    {
        var first = Data.GiftDatas.Values.FirstOrDefault(static gift => IsRunning(gift) && RowOf(gift)?.UnlcokLevel <= UserModel.Instance.CurLevel);
        if (first is not null) Data.CurGiftData = first;
    }

    static bool IsRunning(GiftData? gift) => gift is { IsUnLock: true } && gift.EndTime > GameTime.Seconds;

    /// <summary>When its time is over the next one's begins.</summary>
    public bool TryOpenNextGift()
    {
        if (Current is not { } over || over.EndTime > GameTime.Seconds) return false;
        SetNextGift();
        return true;
    }

    void SetNextGift()
    {
        if (Current is not { } over) return;
        // What was earned and not taken comes along.
        if (EndIsLandGift() is { } chest) UIFlyRewardView.Bring(chest);
        Begin(RowOf(over) is { } row && Data.GiftDatas.TryGetValue(row.NextGiftId, out var next) ? next : over);
    }

    void Begin(GiftData gift)
    {
        int days = Math.Max(RowOf(gift)?.Time ?? 1, 1);
        (gift.IsUnLock, gift.IsEnd, gift._curUnlockIndex, gift.StartTime) = (true, false, 0, 0);
        (gift.EndTime, gift.NextTime) = (Midnight + days * Day, Midnight + 2 * days * Day);
        Data.CurGiftData = gift;
        SaveData();
    }

    // What the player sees of it

    /// <summary>It may open by itself: the first time on a day, and again after every fifth level.</summary>
    public bool IsCanOpenGift() => IsRunning(Current) && !Current!.IsEnd
        && (!CommonModel.Instance.IsTodayOpenGifts || CommonModel.Instance.TodayGameTimes is > 0 and var levels && levels % 5 == 0);

    /// <summary>Nobody is shown an island twice in one sitting.</summary>
    public bool IsCanShowGift() => IsCanOpenBigGift() || !isFirst && IsRunning(Current) && !Current!.IsEnd;

    public bool IsCanOpenBigGift() => Current is { Type: GiftType.GiftType_BigSale, IsEnd: false } && IsRunning(Current);

    /// <summary>The player looks at an offer of this kind.</summary>
    internal void OpenGift()
    {
        if (Current is not { } gift) return;
        isFirst = true;
        if (gift.StartTime == 0) gift.StartTime = GameTime.Seconds;
        if (gift.Type == GiftType.GiftType_BigSale) Data.IsOpenBigSale = true;
        CommonModel.Instance.IsTodayOpenGifts = true;
        SaveData();
    }

    /// <summary>The player has looked at a sale that still runs. A level that is lost or a booster that is used ends that.</summary>
    public void SetIsOpenBigSale(bool value)
    {
        if (Current is not { Type: GiftType.GiftType_BigSale, IsUnLock: true } || Data.IsOpenBigSale == value) return;
        Data.IsOpenBigSale = value;
        SaveData();
    }

    void IDeeds.Did(Deed deed, int count)
    {
        if (deed == Deed.UsedBooster) SetIsOpenBigSale(false);
    }

    // The island

    public bool IsIslandOpen => Current is { Type: GiftType.GiftType_IsLandTreasure, IsEnd: false } && IsRunning(Current);

    public long IslandSecondsLeft => IsIslandOpen ? Current!.EndTime - GameTime.Seconds : 0;

    internal GiftConfigDB[] IslandPacks => [.. RowOf(Current)?.GiftIds.Select(Tables.GetGiftConfig).OfType<GiftConfigDB>() ?? []];

    internal int IslandStep => Current?._curUnlockIndex ?? 0;

    /// <summary>Sells the pack whose turn it is; the caller grants it in the same frame.</summary>
    internal bool TryBuyIsland(int place)
    {
        if (!IsIslandOpen || place != IslandStep || place >= IslandPacks.Length) return false;
        Current!._curUnlockIndex++;
        Current.BuyTime++;
        SaveData();
        Checkout.Sold(IslandPacks[place].NewPrice);
        return true;
    }

    /// <summary>All packs are the player's, and so is the chest now: once.</summary>
    internal RewardFlight? EndIsLandGift()
    {
        if (Current is not { Type: GiftType.GiftType_IsLandTreasure, IsEnd: false } island) return null;
        if (IslandPacks.Length == 0 || IslandStep < IslandPacks.Length) return null;
        island.IsEnd = true;
        SaveData();
        return RewardFlight.Grant([new(Prop.Coins, Consts.IsLandGiftRewardCoins)], ResChangeType.IslandTreasure)[0];
    }

    // Hall

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase == HallPhase.Earned)
        {
            UnLockGift();
            TryOpenNextGift();
        }
        if (phase == HallPhase.Offers && IsIslandOpen)
            queue.push(() => IsCanOpenGift() && IsCanShowGift(), UIIsLandTresureView.OnShow);
    }

    HallButton IHallButton.HallButton => new(HallSide.Left, 100, "island", () => UIIsLandTresureView.OnShow())
    {
        IsShown = () => IsIslandOpen, Opens = "island", SecondsLeft = () => IslandSecondsLeft,
    };
}
