namespace Tumbletray.Game;

#pragma warning disable CS0618 // Only this class uses the agreed names.

/// <summary>Plain names for the types of gifts in the shop: <c>OfferModel.Instance.TryBuy(ShopGift.Surprise)</c>.</summary>
public static class ShopGift
{
    public const GiftType BigSale = GiftType.GiftType_BigSale, IslandTreasure = GiftType.GiftType_IsLandTreasure;
    public const GiftType Surprise = GiftType.GiftType_SurpriseGift, NoAds = GiftType.GiftType_RemoveAd;
}
