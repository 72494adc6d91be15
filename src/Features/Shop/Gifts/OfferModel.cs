namespace Tumbletray.Game;

/// <summary>The saved state of an offer.</summary>
public class GiftData
{
    public string? GiftId { get; set; }
    public GiftType Type { get; set; }
    /// <summary>When the offer ends, in seconds since 1970.</summary>
    public long EndTime { get; set; }
    /// <summary>When the player first saw the offer, in seconds since 1970; 0 if that hasn't happened yet.</summary>
    public long StartTime { get; set; }
    /// <summary>How often the player has bought a pack of the offer.</summary>
    public int BuyTime { get; set; }
    /// <summary>Whether the player's level has unlocked the offer.</summary>
    public bool IsUnLock { get; set; }
    /// <summary>Whether everything in the offer has been taken. Cleared when the offer starts again.</summary>
    public bool IsEnd { get; set; }
    /// <summary>Not used at present.</summary>
    public long NextTime { get; set; }
    /// <summary>The index of the pack that can be bought next. The player already has those before it.</summary>
    public int _curUnlockIndex { get; set; }
}

/// <summary>The saved state of all offers.</summary>
public class GiftsData
{
    public Dictionary<string, GiftData> GiftDatas { get; set; } = [];
    /// <summary>The offer whose turn it is at present.</summary>
    public GiftData? CurGiftData { get; set; }
    /// <summary>Whether the player has seen the running sale since last failing in a level or using a booster.</summary>
    public bool IsOpenBigSale { get; set; }
    /// <summary>Not used at present.</summary>
    public long FirstOpenSupriceGiftTime { get; set; }
    /// <summary>Not used at present.</summary>
    public long FirstPassLvOpenSupriceGiftTime { get; set; }
    /// <summary>When the player started the game for the first time, in seconds since 1970.</summary>
    public long StartGame { get; set; }
    /// <summary>Whether the second set of packs is on offer.</summary>
    public bool IsChange { get; set; }
}

/// <summary>
/// Timed offers that take turns for some days each, starting with the first one that the player's level unlocks. One of them is the
/// treasure island: its packs are bought one after another, and buying them all earns a chest. The sales between the islands have no page.
/// The one that players see, <see cref="BigSale"/>, comes from the schedule.
/// </summary>
public sealed partial class GiftModel : BaseModel<GiftModel, GiftsData>, // alias OfferModel
    ILevelObserver, IPlayerActionCounter, IHallSteps, IHallButton
{
    /// <summary>Whether the player has already opened an offer since the game was started.</summary>
    bool hasOpenedOffer;

    protected override GiftsData NewRecord() => new() { StartGame = GameTime.Seconds };

    static GiftController Tables => GiftController.Instance;

    GiftData? CurrentOffer => Data.CurGiftData;

    static GiftAllConfigDB? RowOf(GiftData? offer) => offer?.GiftId is { } id ? Tables.GetGiftAllConfigDBg(id) : null;

    public override void InitData()
    {
        base.InitData();
        foreach (var row in Tables.GiftAllConfigDbs())
            Data.GiftDatas.TryAdd(row.ID, new() { GiftId = row.ID, Type = (GiftType)row.GiftType });
        // The current offer is saved twice. The copy in CurGiftData is the valid one.
        if (CurrentOffer?.GiftId is { } id) Data.GiftDatas[id] = CurrentOffer;
    }

    // Rotation of the offers

    void ILevelObserver.NextLevelUnlocked() => UnlockOffers();

    /// <summary>
    /// Unlocks the surprise gift and starts a sale if the player's level has reached them. Only one sale starts at a time.
    /// </summary>
    internal void UnlockOffers()
    {
        // Once the player has bought a pack of the island, no other offer interrupts it until its chest is claimed.
        bool isIslandBegun = CurrentOffer is { Type: ShopGift.IslandTreasure, IsEnd: false } && IslandStep > 0;
        foreach (var offer in Data.GiftDatas.Values.ToList())
        {
            if (offer.IsUnLock || RowOf(offer) is not { } row || row.UnlcokLevel > UserModel.Instance.CurLevel) continue;
            if (offer.Type == ShopGift.Surprise)
            {
                offer.IsUnLock = true;
                // -1 is saved for an offer without end.
                if (row.Time < 0) offer.EndTime = row.Time;
            }
            else if (offer.Type == ShopGift.BigSale && !isIslandBegun)
            {
                StartOffer(offer);
                break;
            }
        }
        // Makes the first running offer the current one.
        if (!isIslandBegun) ChooseCurrentOffer();
        SaveData();
    }

    void ChooseCurrentOffer()
    {
        var first = Data.GiftDatas.Values.FirstOrDefault(static offer => IsRunning(offer) && RowOf(offer)?.UnlcokLevel <= UserModel.Instance.CurLevel);
        if (first is not null) Data.CurGiftData = first;
    }

    static bool IsRunning(GiftData? offer) => offer is { IsUnLock: true } && offer.EndTime > GameTime.Seconds;

    /// <summary>Starts the next offer if the current one has ended.</summary>
    public bool TryStartNextOffer()
    {
        if (CurrentOffer is not { } current || current.EndTime > GameTime.Seconds) return false;
        StartNextOffer();
        return true;
    }

    void StartNextOffer()
    {
        if (CurrentOffer is not { } current) return;
        // A chest that was earned but not claimed is granted now.
        if (GrantIslandChest() is { } chest) UIFlyRewardView.AddReward(chest);
        var next = Data.GiftDatas.GetValueOrDefault(RowOf(current)?.NextGiftId ?? "");
        // An offer without a successor starts again.
        StartOffer(next ?? current);
    }

    void StartOffer(GiftData offer)
    {
        int days = Math.Max(RowOf(offer)?.Time ?? 1, 1);
        offer.IsUnLock = true;
        offer.IsEnd = false;
        offer._curUnlockIndex = 0;
        offer.StartTime = 0;
        offer.EndTime = Utility.ToSeconds(GameTime.Now.Date.AddDays(days));
        offer.NextTime = Utility.ToSeconds(GameTime.Now.Date.AddDays(2 * days));
        Data.CurGiftData = offer;
        SaveData();
    }

    // When offers are shown

    /// <summary>
    /// Whether the current offer may open by itself: the first time on a day, and again after every fifth start or end of a level.
    /// </summary>
    public bool IsOfferDue() => IsRunning(CurrentOffer) && !CurrentOffer!.IsEnd
        && (!PlayerHistory.Instance.HasSeenOfferToday || IsRepeatDue(interval: 5));

    /// <summary>Whether the number of times that a level has started or ended today is a multiple of <paramref name="interval"/>.</summary>
    static bool IsRepeatDue(int interval)
    {
        int count = PlayerHistory.Instance.LevelStartsAndEndsToday;
        return count > 0 && count % interval == 0;
    }

    /// <summary>
    /// Whether the current offer may be shown. The big sale always may; any other only until the player has opened an offer since the game
    /// was started.
    /// </summary>
    public bool MayShowOffer() => IsBigSaleRunning() || !hasOpenedOffer && IsRunning(CurrentOffer) && !CurrentOffer!.IsEnd;

    public bool IsBigSaleRunning() => CurrentOffer is { Type: ShopGift.BigSale, IsEnd: false } && IsRunning(CurrentOffer);

    /// <summary>Called when the player opens an offer.</summary>
    internal void MarkOfferAsOpened()
    {
        if (CurrentOffer is not { } offer) return;
        hasOpenedOffer = true;
        if (offer.StartTime == 0) offer.StartTime = GameTime.Seconds;
        if (offer.Type == ShopGift.BigSale) Data.IsOpenBigSale = true;
        PlayerHistory.Instance.HasSeenOfferToday = true;
        SaveData();
    }

    /// <summary>Saves whether the player has seen the running sale. Failing in a level or using a booster resets this.</summary>
    public void SetBigSaleSeen(bool hasSeenSale)
    {
        if (CurrentOffer is not { Type: ShopGift.BigSale, IsUnLock: true } || Data.IsOpenBigSale == hasSeenSale) return;
        Data.IsOpenBigSale = hasSeenSale;
        SaveData();
    }

    void IPlayerActionCounter.CountAction(PlayerAction action, int count)
    {
        if (action is PlayerAction.UsedBooster or PlayerAction.FailedLevel) SetBigSaleSeen(false);
    }

    // The treasure island

    public bool IsIslandOpen => CurrentOffer is { Type: ShopGift.IslandTreasure, IsEnd: false } && IsRunning(CurrentOffer);

    public long IslandSecondsLeft => IsIslandOpen ? CurrentOffer!.EndTime - GameTime.Seconds : 0;

    internal GiftConfigDB[] IslandPacks => [.. RowOf(CurrentOffer)?.GiftIds.Select(Tables.GetGiftConfig).OfType<GiftConfigDB>() ?? []];

    /// <summary>The number of island packs that the player has bought, which is also the index of the next one.</summary>
    internal int IslandStep => CurrentOffer?._curUnlockIndex ?? 0;

    /// <summary>Buys an island pack and grants its contents. Returns null if it isn't next in line.</summary>
    internal IReadOnlyList<RewardFlight>? TryBuyIsland(int index)
    {
        if (!IsIslandOpen || index != IslandStep || index >= IslandPacks.Length) return null;
        CurrentOffer!._curUnlockIndex++;
        CurrentOffer.BuyTime++;
        SaveData();
        Checkout.RecordPurchase(IslandPacks[index].NewPrice);
        return RewardFlight.Grant(IslandPacks[index].PropsClass, ChangeReason.IslandTreasure);
    }

    /// <summary>
    /// Grants the island's chest if all packs have been bought. Returns null otherwise, or if the chest was granted before.
    /// </summary>
    internal RewardFlight? GrantIslandChest()
    {
        if (CurrentOffer is not { Type: ShopGift.IslandTreasure, IsEnd: false } island) return null;
        if (IslandPacks.Length == 0 || IslandStep < IslandPacks.Length) return null;
        island.IsEnd = true;
        SaveData();
        return RewardFlight.Grant([new(ItemId.Coin, Consts.IsLandGiftRewardCoins)], ChangeReason.IslandTreasure)[0];
    }

    // The hall

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase == HallPhase.Rewards)
        {
            UnlockOffers();
            TryStartNextOffer();
        }
        if (phase == HallPhase.Offers && IsIslandOpen)
            queue.Add(() => IsOfferDue() && MayShowOffer(), UIIsLandTresureView.OnShow);
    }

    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 100, "island", () => UIIsLandTresureView.OnShow())
    {
        IsShown = () => IsIslandOpen, SceneryToPreload = "island", SecondsLeft = () => IslandSecondsLeft,
    };

    [Obsolete("Use TryStartNextOffer")] public bool TryOpenNextGift() => TryStartNextOffer();
    [Obsolete("Use IsOfferDue")] public bool IsCanOpenGift() => IsOfferDue();
    [Obsolete("Use MayShowOffer")] public bool IsCanShowGift() => MayShowOffer();
    [Obsolete("Use IsBigSaleRunning")] public bool IsCanOpenBigGift() => IsBigSaleRunning();
    [Obsolete("Use SetBigSaleSeen")] public void SetIsOpenBigSale(bool hasSeenSale) => SetBigSaleSeen(hasSeenSale);
}
