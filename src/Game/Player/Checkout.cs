using System.Globalization;

namespace Tumbletray.Game;

/// <summary>
/// Purchases for money. Offers of the schedule go through <see cref="Buy"/>. Everything else, such as the packs of the shop, is sold by its
/// own model, which then calls <see cref="RecordPurchase"/>.
/// </summary>
static partial class Checkout
{
    const float TapCooldown = 0.6f;

    /// <summary>The scene and the picture in it, for the question before the first purchase.</summary>
    internal const string SceneName = "shop", PictureName = "piggybank";

    sealed class State
    {
        public bool IsBusy;
        public double IgnoresTapsUntil;
    }

    /// <summary>
    /// Called when the player taps a price in money. Before the very first purchase a question explains that this is play money.
    /// </summary>
    /// <param name="buy">Called if the player really wants to buy.</param>
    public static void ConfirmFirstPurchase(Action buy)
    {
        var state = Host.Current.Service<State>();
        // The second tap of a double tap on "Buy" would hit the price button behind the closed question.
        if (Host.Current.Clock.RealNow < state.IgnoresTapsUntil) return;
        bool knowsPlayMoney = UserModel.Instance.IsPurchased || ScheduleModel.Instance.HasPermanentFlag(ScheduleConfigDB.PlayMoney);
        if (knowsPlayMoney) buy();
        else
        {
            const string onlyPlayMoney = "ID30266";
            UIQuestionView.OnShow(TextId.Shop, onlyPlayMoney, () =>
            {
                state.IgnoresTapsUntil = Host.Current.Clock.RealNow + TapCooldown;
                ScheduleModel.Instance.SetPermanentFlag(ScheduleConfigDB.PlayMoney);
                buy();
            }, SceneName, PictureName, yesId: TextId.Buy);
        }
    }

    /// <summary>
    /// Does what a schedule entry asks for: sells its pack, plays its video or gives it away. If the offer has ended, the player is told
    /// so. Only one purchase runs at a time. Calls in the meantime are ignored, so that a double tap buys only once.
    /// <code>Checkout.Buy(offer, () => UIRewardBoxView.OnShow(offer.Rewards, ChangeReason.BigSale));</code>
    /// </summary>
    /// <param name="done">
    /// Called once the offer is paid for or its video was watched to the end. Grant the contents there, before showing anything.
    /// </param>
    public static void Buy(ScheduleOccurrence? offer, Action done)
    {
        var state = Host.Current.Service<State>();
        if (offer is { IsOver: true })
        {
            UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
            return;
        }
        if (state.IsBusy || offer is not { IsOffered: true }) return;
        state.IsBusy = true;
        Statistics.PurchaseBegun(offer.Entry.Id);
        offer.Use(isComplete =>
        {
            state.IsBusy = false;
            if (!isComplete) return;
            // "Price" is the button's text, which is empty unless the offer costs money. "PRICE" is the number of dollars.
            bool costsMoney = offer.Price != "";
            if (costsMoney && float.TryParse(offer.Entry.PRICE, CultureInfo.InvariantCulture, out float price)) RecordPurchase(price);
            done();
        });
    }

    /// <summary>Records a purchase. The price is in dollars.</summary>
    public static void RecordPurchase(float price)
    {
        UserModel.Instance.Purchased(price);
        Statistics.PurchaseSuc();
    }

    /// <summary>Returns a price as buttons show it: "$4.99" in English, "$4,99" in German.</summary>
    public static string FormatPrice(float price) => $"${I18N.FormatNumber(price, "0.00")}";

    /// <param name="price">The number of dollars as the schedule has it, for example "4.99".</param>
    public static string FormatPrice(string price) => FormatPrice(float.Parse(price, CultureInfo.InvariantCulture));
}
