namespace Tumbletray.Game;

/// <summary>The hall button that sells the removal of ads. It is hidden while a discounted offer runs.</summary>
public sealed class RemoveAdGift : Singleton<RemoveAdGift>, IModel, IHallButton
{
    public void Init() { }

    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 130, "noads", UIRemoveAdGiftView.OnShow)
    {
        IsShown = static () => NoAdsOffers.Offer is null && OfferModel.Instance.IsNoAdsPackForSale(),
    };
}
