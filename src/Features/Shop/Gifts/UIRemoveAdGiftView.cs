namespace Tumbletray.Game;

/// <summary>Sells the removal of ads together with coins. It stays on offer until the player buys it.</summary>
public sealed partial class UIRemoveAdGiftView() : UIGiftPackView(TextId.NoMoreAds, thing: "noads")
{
    static OfferModel Offers => OfferModel.Instance;

    public static void OnShow() => UIManager.Instance.Show<UIRemoveAdGiftView>();

    protected override void Refresh()
    {
        Offers.MarkNoAdsPackAsSeen();
        if (Offers.NoAdsPack is { } pack) Show([.. pack.PropsClass.Where(static reward => !IsAdRemoval(reward))], pack.NewPrice);
    }

    /// <summary>Whether this is the removal of ads, which the large picture already shows.</summary>
    static bool IsAdRemoval(ItemAmount reward) => ItemTable.Instance.GetRewardType(reward.ItemId) == ItemType.NoAds;

    protected override void Buy()
    {
        if (Offers.TryBuy(ShopGift.NoAds) is { } rewards)
            UIRewardBoxView.OnShow(rewards, Close, chest: UIRewardBoxView.ChestNumberOf("chest_silver"));
    }
}
