namespace Tumbletray.Game;

/// <summary>The surprise gift, a pack for players who have reached a certain level. Only testers can open it.</summary>
public sealed partial class UISurpriseGiftView() : UIGiftPackView(titleId: LittleSurprise, thing: "gift_open_purple")
{
    const string LittleSurprise = "ID499";

    static OfferModel Offers => OfferModel.Instance;

    public static void OnShow(Action? onClosed = null)
    {
        if (Offers.SurprisePack is null) onClosed?.Invoke();
        else UIManager.Instance.Show<UISurpriseGiftView>(onClosed: onClosed);
    }

    protected override void Refresh()
    {
        Offers.MarkSurpriseAsSeen();
        if (Offers.SurprisePack is { } pack) Show(OfferModel.ContentsOf(pack), pack.NewPrice);
    }

    protected override void Buy()
    {
        if (Offers.TryBuy(ShopGift.Surprise) is { } rewards) UIRewardBoxView.OnShow(rewards, Close);
    }
}
