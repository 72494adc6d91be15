using System.Globalization;

namespace Tumbletray.Game;

/// <summary>
/// Where the player buys. One purchase at a time: whatever is tapped while one is under way buys nothing, so fast fingers pay and
/// get only once.
/// <code>Checkout.Buy(offer, () => UIRewardBoxView.OnShow(offer.Rewards, ResChangeType.BigSale));</code>
/// Grant in the callback, before anything is shown.
/// </summary>
static class Checkout
{
    const float Rest = 0.6f;

    /// <summary>What the question before the first purchase shows.</summary>
    internal const string Place = "shop", Thing = "piggybank";

    sealed class Counter
    {
        public bool IsBusy;
        public double RestsUntil;
    }

    /// <summary>A price in money was tapped. Before the very first purchase the player is asked, and told that nobody pays.</summary>
    /// <param name="buy">The player means it.</param>
    public static void Ask(Action buy)
    {
        var counter = Host.Current.Service<Counter>();
        // A second tap on "Buy" falls on what lies behind the question.
        if (Host.Current.Clock.RealNow < counter.RestsUntil) return;
        if (UserModel.Instance.IsPurchased || PublisherModel.Instance.Owns(ScheduleConfigDB.PlayMoney)) buy();
        else
        {
            UIQuestionView.OnShow("ID30009", "ID30266", () =>
            {
                counter.RestsUntil = Host.Current.Clock.RealNow + Rest;
                PublisherModel.Instance.Keep(ScheduleConfigDB.PlayMoney);
                buy();
            }, Place, Thing, yesId: "ID30204");
        }
    }

    /// <summary>Does what an entry of the schedule asks for: sells it, shows its film or gives it away. Who comes too late hears so.</summary>
    /// <param name="done">It was paid, or seen to the end.</param>
    public static void Buy(KXOPSItem? offer, Action done)
    {
        var counter = Host.Current.Service<Counter>();
        if (offer is { IsOver: true }) UITipView.OnShow(I18N.GetText("ID524"));
        if (counter.IsBusy || offer is not { IsOffered: true }) return;
        counter.IsBusy = true;
        VanteoEventMark.ShowPurchase(offer.m_KXOPSItemModel.Id);
        offer.ActionClick(isComplete =>
        {
            counter.IsBusy = false;
            if (!isComplete) return;
            if (offer.Price != "" && float.TryParse(offer.m_KXOPSItemModel.PRICE, CultureInfo.InvariantCulture, out float price)) Sold(price);
            done();
        });
    }

    /// <summary>Something else was sold for so many dollars.</summary>
    public static void Sold(float price)
    {
        UserModel.Instance.Purchased(price);
        VanteoEventMark.PurchaseSuc();
    }

    /// <summary>As buttons write it.</summary>
    public static string Money(float price) => string.Create(CultureInfo.InvariantCulture, $"${price:0.00}");

    [PictureScene("first-purchase")]
    static void Picture(Host host)
    {
        HallScenes.Stand(host);
        Ask(static () => { });
    }
}
