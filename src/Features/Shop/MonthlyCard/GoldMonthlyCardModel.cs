namespace Tumbletray.Game;

/// <summary>The saved state of the coin card.</summary>
public class GoldMonthlyCardData
{
    /// <summary>The ID of the card that the player has or is offered.</summary>
    public string? commid { get; set; }
    /// <summary>Whether the player has this card.</summary>
    public bool isbuy { get; set; }
    /// <summary>When the next card is offered if this one isn't bought, in seconds since 1970.</summary>
    public long exchangetime { get; set; }
    /// <summary>When a bought card ends, in seconds since 1970.</summary>
    public long endtime { get; set; }
    /// <summary>Whether today's coins have been paid.</summary>
    public bool isRecive { get; set; }
    /// <summary>The number of coins that the current card has paid so far.</summary>
    public int hasRecive { get; set; }
}

/// <summary>
/// The coin card pays coins at once and then every day. Players who have never had one are offered a different card every few days.
/// </summary>
public sealed class GoldMonthlyCardModel : BaseModel<GoldMonthlyCardModel, GoldMonthlyCardData>, INewDay, IHallSteps, ITesterCommands
{
    /// <summary>The card's ID in the table of the shop.</summary>
    public const string ShopId = "GMC";

    const string FirstCard = "GMC01";
    const int OfferMinLevel = 10;

    /// <summary>Today's coins, which are granted already but haven't been shown yet.</summary>
    IReadOnlyList<RewardFlight> unshownCoins = [];

    protected override GoldMonthlyCardData NewRecord()
    {
        int offeredDays = GoldMonthlyCardController.Instance.GetGoldMonthlyCardConfigDBbyID(FirstCard)?.nextgoldnum ?? 0;
        return new() { commid = FirstCard, exchangetime = GameTime.Seconds + offeredDays * TimeSpan.SecondsPerDay };
    }

    /// <summary>The card that the player has or is offered.</summary>
    internal GoldMonthlyCardConfigDB? Card =>
        GoldMonthlyCardController.Instance.GetGoldMonthlyCardConfigDBbyID(CurShowData().commid ?? FirstCard);

    /// <summary>The total number of coins that the card pays.</summary>
    internal int Coins => Card is { } card ? card.normalgold + card.daygold * card.curgoldnum : 0;

    /// <summary>
    /// Returns the state of the current card. First ends a card whose days are over, and replaces one that was offered long enough.
    /// </summary>
    public GoldMonthlyCardData CurShowData()
    {
        long now = GameTime.Seconds;
        long end = Data.isbuy ? Data.endtime : Data.exchangetime;
        if (now < end) return Data;
        var cards = GoldMonthlyCardController.Instance;
        var card = cards.GetGoldMonthlyCardConfigDBbyID(Data.commid ?? FirstCard);
        bool hasNeverHadCard = !Data.isbuy && !ShopModel.Instance.IsShopHasBuy(ShopId);
        if (hasNeverHadCard && cards.GetGoldMonthlyCardConfigDBbyID(card?.ExChangeID ?? "") is { } nextCard) card = nextCard;
        int offeredDays = Math.Max(card?.nextgoldnum ?? 1, 1);
        localData = new() { commid = card?.CommID ?? FirstCard, exchangetime = now + offeredDays * TimeSpan.SecondsPerDay };
        SaveData();
        return Data;
    }

    public bool isBuy() => CurShowData().isbuy;

    /// <summary>Buys the card and grants its first coins.</summary>
    internal IReadOnlyList<RewardFlight> Buy(ChangeReason reason = ChangeReason.ShopGoldMonthlyCard)
    {
        if (isBuy() || Card is not { } card) return [];
        int first = card.normalgold + card.daygold;
        Data.isbuy = true;
        Data.isRecive = true;
        Data.endtime = GameTime.Seconds + card.curgoldnum * TimeSpan.SecondsPerDay;
        Data.hasRecive = first;
        SaveData();
        ShopModel.Instance.ShopBuySuccess(ShopId);
        Checkout.RecordPurchase(card.PriceInDollars);
        return RewardFlight.Grant([new(ItemId.Coin, first)], reason);
    }

    /// <summary>
    /// Grants today's coins if the card hasn't paid them yet. A card of 30 days ends on the 31st date, on which it has already paid everything.
    /// </summary>
    IReadOnlyList<RewardFlight> GrantTodaysCoins()
    {
        if (!isBuy() || Data.isRecive || Data.hasRecive >= Coins || Card is not { } card) return [];
        Data.isRecive = true;
        Data.hasRecive += card.daygold;
        SaveData();
        return RewardFlight.Grant([new(ItemId.Coin, card.daygold)], ChangeReason.HomeGoldMonthlyCard);
    }

    /// <summary>Returns the coins that haven't been shown yet, and marks them as shown.</summary>
    internal IReadOnlyList<RewardFlight> TakeUnshownCoins()
    {
        var coins = unshownCoins;
        unshownCoins = [];
        return coins;
    }

    public void RefreshDay()
    {
        Data.isRecive = false;
        SaveData();
    }

    /// <summary>
    /// Grants the day's coins when the player comes to the hall, even if the player leaves before they are shown. Players without a card
    /// are offered one once a day, unless they have already seen another offer.
    /// </summary>
    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase == HallPhase.Rewards)
        {
            if (GrantTodaysCoins() is { Count: > 0 } coins) unshownCoins = coins;
            if (unshownCoins.Count > 0) queue.Add(UIGoldMonthlyCardRewardView.OnShow);
        }
        bool hasSeenNoOffer = PlayerHistory.Instance is { HasSeenCoinCardToday: false, HasSeenOfferToday: false };
        if (phase == HallPhase.Offers && !isBuy() && hasSeenNoOffer && UserModel.Instance.CurLevel >= OfferMinLevel)
            queue.Add(UIGoldMonthlyCardView.OnShow);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Offer the card", static () => UIGoldMonthlyCardView.OnShow(static () => { })) { Picture = "calendar" },
        new("Offer the next card", () => Data.exchangetime = GameTime.Seconds - 1),
        new("End the card", () => Data.endtime = GameTime.Seconds - 1),
    ];

    [Obsolete("Use Buy")] public IReadOnlyList<RewardFlight> Buysuccess() => Buy();
}
