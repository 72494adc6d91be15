namespace Tumbletray.Game;

/// <summary>The card that pays coins every day.</summary>
public class GoldMonthlyCardData
{
    public string? commid { get; set; }
    public bool isbuy { get; set; }
    /// <summary>From then on the next card is offered.</summary>
    public long exchangetime { get; set; }
    public long endtime { get; set; }
    /// <summary>Today's coins were taken.</summary>
    public bool isRecive { get; set; }
    /// <summary>Coins that the present card has paid.</summary>
    public int hasRecive { get; set; }
}

/// <summary>A card pays coins at once and then each day. Who has never had one is offered another every few days.</summary>
public sealed class GoldMonthlyCardModel : BaseModel<GoldMonthlyCardModel, GoldMonthlyCardData>, INewDay, IHallSteps, ITesterCommands
{
    /// <summary>Its row in the shop's table.</summary>
    public const string ShopId = "GMC";

    const string FirstCard = "GMC01";
    const int Day = 24 * 3600, OfferedFrom = 10;

    /// <summary>Today's coins, until the player has seen them.</summary>
    IReadOnlyList<RewardFlight> unseen = [];

    protected override GoldMonthlyCardData NewRecord() => new()
    {
        commid = FirstCard,
        exchangetime = GameTime.Seconds + (GoldMonthlyCardController.Instance.GetGoldMonthlyCardConfigDBbyID(FirstCard)?.nextgoldnum ?? 0) * Day,
    };

    /// <summary>The card that runs or is offered.</summary>
    internal GoldMonthlyCardConfigDB? Card =>
        GoldMonthlyCardController.Instance.GetGoldMonthlyCardConfigDBbyID(CurShowData().commid ?? FirstCard);

    /// <summary>What the card pays in all.</summary>
    internal int Coins => Card is { } card ? card.normalgold + card.daygold * card.curgoldnum : 0;

    /// <summary>Ends a card whose days are over, and offers another when it is time.</summary>
    public GoldMonthlyCardData CurShowData()
    {
        long now = GameTime.Seconds;
        if (now < (Data.isbuy ? Data.endtime : Data.exchangetime)) return Data;
        var cards = GoldMonthlyCardController.Instance;
        var card = cards.GetGoldMonthlyCardConfigDBbyID(Data.commid ?? FirstCard);
        bool hasNeverHadOne = !Data.isbuy && !ShopModel.Instance.IsShopHasBuy(ShopId);
        if (hasNeverHadOne && cards.GetGoldMonthlyCardConfigDBbyID(card?.ExChangeID ?? "") is { } other) card = other;
        localData = new() { commid = card?.CommID ?? FirstCard, exchangetime = now + Math.Max(card?.nextgoldnum ?? 1, 1) * Day };
        SaveData();
        return Data;
    }

    public bool isBuy() => CurShowData().isbuy;

    /// <summary>Sells the card; its first coins are on their way.</summary>
    internal IReadOnlyList<RewardFlight> Buysuccess(ResChangeType reason = ResChangeType.ShopGoldMonthlyCard)
    {
        if (isBuy() || Card is not { } card) return [];
        int first = card.normalgold + card.daygold;
        (Data.isbuy, Data.isRecive, Data.endtime, Data.hasRecive) = (true, true, GameTime.Seconds + card.curgoldnum * Day, first);
        SaveData();
        ShopModel.Instance.ShopBuySuccess(ShopId);
        Checkout.Sold(card.CurPrice / 1000f);
        return RewardFlight.Grant([new(Prop.Coins, first)], reason);
    }

    /// <summary>Today's coins, once.</summary>
    IReadOnlyList<RewardFlight> ReciveRewards()
    {
        if (!isBuy() || Data.isRecive || Card is not { } card) return [];
        Data.isRecive = true;
        Data.hasRecive += card.daygold;
        SaveData();
        return RewardFlight.Grant([new(Prop.Coins, card.daygold)], ResChangeType.HomeGoldMonthlyCard);
    }

    /// <summary>What the page of the card has to show.</summary>
    internal IReadOnlyList<RewardFlight> TakeUnseen()
    {
        var coins = unseen;
        unseen = [];
        return coins;
    }

    public void RefreshDay()
    {
        Data.isRecive = false;
        SaveData();
    }

    /// <summary>
    /// Who comes home has the day's coins, also when he leaves before they were shown. Who has no card is told of it once a day, if nothing else
    /// was for sale.
    /// </summary>
    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        bool isQuietDay = CommonModel.Instance is { IsUIGoldMonthlyCardView: false, IsTodayOpenGifts: false };
        if (phase == HallPhase.Offers && !isBuy() && isQuietDay && UserModel.Instance.CurLevel >= OfferedFrom)
            queue.push(UIGoldMonthlyCardView.OnShow);
        if (phase != HallPhase.Earned) return;
        if (ReciveRewards() is { Count: > 0 } coins) unseen = coins;
        if (unseen.Count > 0) queue.push(UIGoldMonthlyCardRewardView.OnShow);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Offer the card", static () => UIGoldMonthlyCardView.OnShow(static () => { })) { Thing = "calendar" },
        new("Offer the next card", () => Data.exchangetime = GameTime.Seconds - 1),
        new("End the card", () => Data.endtime = GameTime.Seconds - 1),
    ];
}
