namespace Tumbletray.Game;

sealed partial class ShopPage
{
    [PictureScene("shop")]
    static void Picture(Host host) => Show(host, packId: null);

    [PictureScene("shop-packs")]
    static void Packs(Host host) => Show(host, packId: "S005");

    [PictureScene("shop-coins")]
    static void Coins(Host host) => Show(host, GoldMonthlyCardModel.ShopId);

    /// <summary>A day on which many offers run at once.</summary>
    [PictureScene("hall-offers")]
    static void Offers(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(50);
        EventScenes.SkipDaysUntil(maxDays: 28, static () => BigSale.Offer is not null);
        // A piggy bank is also on offer.
        PiggyBankModel.Instance.StartNew();
        UIHallView.OnShow();
        new Driver(host).RunFrames(2);
        // Pop-ups would cover the offers.
        UIHallView.Instance?.HallHome.ClearNews();
    }

    /// <param name="packId">The ID of the pack to scroll to, or null to stay at the top.</param>
    static void Show(Host host, string? packId)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(20, onLoaded: () => UIHallView.OnShow());
        new Driver(host).RunFrames(2);
        if (UIHallView.Instance?.Jump(HallTab.Shop) is not ShopPage page) return;
        new Driver(host).RunSeconds(2);
        if (packId is not null) page.shop.ScrollToPack(packId);
    }
}
