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
/// Offers that take turns, each for some days, beginning with the first that the player's level brings. The island is one of them: packs
/// that are bought one after another, and a chest for who has them all.
/// </summary>
public sealed partial class GiftModel : BaseModel<GiftModel, GiftsData>, ILevelFollower, IHallSteps, IHallButton
{
    const int Day = 24 * 3600;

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

    void ILevelFollower.LevelWon() => UnLockGift();

    /// <summary>The first of them begins when the player has come far enough.</summary>
    void UnLockGift()
    {
        if (Current is not null) return;
        var first = Data.GiftDatas.Values.FirstOrDefault(static gift =>
            gift.Type == GiftType.GiftType_BigSale && RowOf(gift) is { } row && row.UnlcokLevel <= UserModel.Instance.CurLevel);
        if (first is not null) Begin(first);
    }

    /// <summary>When its time is over the next one's begins.</summary>
    public bool TryOpenNextGift()
    {
        if (Current is not { } over || over.EndTime > GameTime.Seconds) return false;
        // What was earned and not taken comes along.
        if (EndIsLandGift() is { } chest) UIFlyRewardView.Bring(chest);
        if (RowOf(over) is not { } row || !Data.GiftDatas.TryGetValue(row.NextGiftId, out var next)) next = over;
        Begin(next);
        return true;
    }

    void Begin(GiftData gift)
    {
        int days = Math.Max(RowOf(gift)?.Time ?? 1, 1);
        (gift.IsUnLock, gift.IsEnd, gift._curUnlockIndex, gift.StartTime) = (true, false, 0, 0);
        (gift.EndTime, gift.NextTime) = (Midnight + days * Day, Midnight + 2 * days * Day);
        Data.CurGiftData = gift;
        SaveData();
    }

    // The island

    public bool IsIslandOpen => Current is { Type: GiftType.GiftType_IsLandTreasure, IsUnLock: true, IsEnd: false } island && island.EndTime > GameTime.Seconds;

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
        if (Current is not { Type: GiftType.GiftType_IsLandTreasure, IsEnd: false } island || IslandStep < IslandPacks.Length || IslandPacks.Length == 0) return null;
        island.IsEnd = true;
        SaveData();
        EventGlobal.DispatchEvent(EventEnum.ShowIsLand, false);
        return RewardFlight.Grant([new(1000, Consts.IsLandGiftRewardCoins)], ResChangeType.IslandTreasure)[0];
    }

    // Hall

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase == HallPhase.Earned)
        {
            UnLockGift();
            TryOpenNextGift();
        }
        if (phase != HallPhase.Last || !IsIslandOpen || CommonModel.Instance.IsTodayOpenGifts) return;
        queue.push(next =>
        {
            CommonModel.Instance.IsTodayOpenGifts = true;
            UIIsLandTresureView.OnShow(next);
        });
    }

    HallButton IHallButton.HallButton => new(HallSide.Left, 100, "island", () => UIIsLandTresureView.OnShow()) { IsShown = () => IsIslandOpen, SecondsLeft = () => IslandSecondsLeft };
}
