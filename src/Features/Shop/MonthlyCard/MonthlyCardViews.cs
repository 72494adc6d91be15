/*
 * Contains the two hall pop-ups of the coin card, one to sell it and one to show each day's
 * payment. Both read their numbers from GoldMonthlyCardModel in Refresh and keep no card state of
 * their own. The model grants and saves coins before a view animates them, so the flights only
 * show what the player already has. Each flight starts at the picture of the coins, and the view
 * closes 0.9 seconds later so that they can leave it.
 */
namespace Tumbletray.Game;

/// <summary>The text IDs of what the coin card is called and pays.</summary>
static class CoinCardText
{
    /// <summary>
    /// The three coin texts take one formatted number through Args, which the views set in Refresh
    /// and the shop's shelf in Init. Name is used without arguments.
    /// </summary>
    public const string Name = "ID20118", CoinsInAll = "ID839", CoinsAtOnce = "ID838", CoinsEveryDay = "ID837";
}

/// <summary>The pop-up in the hall that offers the coin card.</summary>
public sealed partial class UIGoldMonthlyCardView : UIPopUp
{
    /// <summary>
    /// Bought coins fly from this picture, which hides it, so Refresh makes it visible again.
    /// </summary>
    readonly Image coins;
    readonly TextI18N total, atOnce, daily;

    static GoldMonthlyCardModel CoinCard => GoldMonthlyCardModel.Instance;

    internal PriceButton BuyButton { get; }

    /// <summary>
    /// The model adds this method to the hall's queue as a step, so the signature must keep the
    /// single closing action.
    /// </summary>
    public static void OnShow(Action onClosed) => UIManager.Instance.Show<UIGoldMonthlyCardView>(onClosed: onClosed);

    public UIGoldMonthlyCardView() => Children =
    [
        DarkBackground(),
        new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
        PopUp = new PopUpPanel(CoinCardText.Name, OnCloseClick)
        {
            Scene = new("shop", groundDistance: 540), Size = new(900, 1260),
            Content =
            [
                new Image { Sprite = Things.LargeSpriteOf("calendar"), Size = new(400), Offset = new(-50, 300) }
                    .Repeat(Reactions.SlowPulse),
                coins = new Image { Sprite = Things.LargeSpriteOf("coins"), Size = new(270), Offset = new(150, 200) },
                total = new TextI18N(CoinCardText.CoinsInAll, TextStyles.OnPanel with { Size = 70, Weight = TextWeight.Black })
                {
                    Offset = new(0, -56), Size = new(780, 90), SmallestSize = 34,
                },
                atOnce = new TextI18N(CoinCardText.CoinsAtOnce, TextStyles.OnPanel with { Size = 50 })
                {
                    Offset = new(0, -146), Size = new(760, 70), SmallestSize = 30,
                },
                daily = new TextI18N(CoinCardText.CoinsEveryDay, TextStyles.OnPanel with { Size = 50 })
                {
                    Offset = new(0, -216), Size = new(760, 70), SmallestSize = 30,
                },
                BuyButton = new PriceButton(textId: null, OnBuyTapped)
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 92), Size = new(520, 176),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        // Marks this offer as seen today.
        PlayerHistory.Instance.HasSeenCoinCardToday = true;
        Statistics.ShopOpened(StatisticsSubject.storeNode_store);
        // Reading Card first ends or replaces a card whose time is over, so the values below
        // belong to the current offer. Without a card in the table, the texts and the price stay
        // as they were.
        if (CoinCard.Card is not { } card) return;
        // The total counts the payment at once plus all daily ones. With 1000 at once and 200 a
        // day for 30 days, it is 1000 + 200 * 30 = 7000.
        total.Args = [I18N.FormatNumber(CoinCard.Coins)];
        atOnce.Args = [I18N.FormatNumber(card.normalgold)];
        daily.Args = [I18N.FormatNumber(card.daygold)];
        // The table keeps thousandths of a dollar, so 4990 becomes 4.99 before it is formatted.
        BuyButton.MoneyPrice = Checkout.FormatPrice(card.PriceInDollars);
        // The picture disappears when bought coins fly from it.
        coins.Alpha = 1;
    }

    void OnBuyTapped()
    {
        // Passes its own reason because Buy otherwise records the purchase as one from the shop.
        var flights = CoinCard.Buy(ChangeReason.HomeShowGoldMonthlyCard);
        // Buy returns nothing if the player already has a card or the table has none. The view
        // then stays open.
        if (flights.Count == 0) return;
        foreach (var flight in flights) RewardAnimator.Instance.FlyFromPicture(flight, coins);
        // First let the coins leave their picture.
        After(0.9f, Close);
    }
}

/// <summary>Shows the coins that the card has paid today.</summary>
public sealed partial class UIGoldMonthlyCardRewardView : UIPopUp
{
    const string CoinsSoFar = "ID34000";

    readonly Image coins;
    readonly TextI18N dailyText;
    readonly Label dailyCoinsText;

    /// <summary>Shows how many coins the card has paid before today.</summary>
    readonly TextI18N receivedText;

    /// <summary>
    /// Today's coins between Refresh, which takes them from the model, and the moment they are
    /// shown. Whoever shows them must empty this list, or they would be shown twice.
    /// </summary>
    IReadOnlyList<RewardFlight> flights = [];

    static GoldMonthlyCardModel CoinCard => GoldMonthlyCardModel.Instance;

    public static void OnShow(Action onClosed) => UIManager.Instance.Show<UIGoldMonthlyCardRewardView>(onClosed: onClosed);

    public UIGoldMonthlyCardRewardView() => Children =
    [
        DarkBackground(),
        new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
        PopUp = new PopUpPanel(CoinCardText.Name)
        {
            Scene = new("shop", groundDistance: 500), Size = new(820, 1100),
            Content =
            [
                coins = new Image { Sprite = Things.LargeSpriteOf("coins"), Size = new(380), Offset = new(0, 236) },
                dailyCoinsText = new Label("", TextStyles.OnOrange with { Size = 100 }) { Offset = new(0, 92) },
                dailyText = new TextI18N(CoinCardText.CoinsEveryDay, TextStyles.OnPanel with { Size = 48 })
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 346), Size = new(680, 64), SmallestSize = 28,
                },
                receivedText = new TextI18N(CoinsSoFar, TextStyles.OnPanel with { Size = 48 })
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 278), Size = new(680, 64), SmallestSize = 28,
                },
                new TextButton(TextId.Claim, OnCloseClick)
                {
                    ReactsToEscape = true, Anchor = Anchor.Bottom, Offset = new(0, 100), Size = new(520, 176),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        // Taking the coins also empties the model's list, so a second Refresh without a new
        // payment would find none.
        flights = CoinCard.TakeUnshownCoins();
        // The saved sum already includes today's coins, so they are subtracted again. A card that
        // paid 1200 on the first day and 200 today has saved 1400, and 1400 - 200 = 1200 is shown.
        int paidBefore = CoinCard.Data.hasRecive - flights.Sum(static coins => coins.Reward.Amount);
        receivedText.Args = [I18N.FormatNumber(paidBefore)];
        // Comes from the card and not from the flights, so the amount is right even when no coins
        // are waiting. Without a card it is 0.
        int daily = CoinCard.Card?.daygold ?? 0;
        // The picture disappears when the coins fly from it.
        coins.Alpha = 1;
        dailyCoinsText.Text = $"+{I18N.FormatNumber(daily)}";
        dailyText.Args = [I18N.FormatNumber(daily)];
    }

    public override void OnCloseClick()
    {
        foreach (var flight in flights) RewardAnimator.Instance.FlyFromPicture(flight, coins);
        // Emptied at once, so that a second tap during the delay starts no more flights and OnExit
        // doesn't count these coins again.
        flights = [];
        // First let the coins leave their picture.
        After(0.9f, Close);
    }

    /// <summary>
    /// After a tap on the claim button the list is already empty and this does nothing.
    /// </summary>
    protected override void OnExit()
    {
        // If the view ends without a tap, the coins are counted without flying.
        foreach (var flight in flights) flight.ShowAllInCounter();
        flights = [];
    }
}
