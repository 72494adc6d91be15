namespace Tumbletray.Game;

/// <summary>The surprise gift, a pack for players who have reached a certain level. Only testers can open it.</summary>
public sealed partial class UISurpriseGiftView() : UIGiftPackView(titleId: LittleSurprise, thing: "gift_open_purple")
{
    const string LittleSurprise = "ID499";

    static OfferModel Gifts => OfferModel.Instance;

    public static void OnShow(Action? onClosed = null)
    {
        if (Gifts.SurprisePack is null) onClosed?.Invoke();
        else UIManager.Instance.Show<UISurpriseGiftView>(onClosed: onClosed);
    }

    protected override void Refresh()
    {
        Gifts.MarkSurpriseAsSeen();
        if (Gifts.SurprisePack is { } pack) Show(OfferModel.ContentsOf(pack), pack.NewPrice);
    }

    protected override void Buy()
    {
        if (Gifts.TryBuy(ShopGift.Surprise) is { } rewards) UIRewardBoxView.OnShow(rewards, Close);
    }
}
