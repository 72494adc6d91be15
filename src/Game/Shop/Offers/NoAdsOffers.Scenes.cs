/*
 * Pictures the no-ads page for a player at level 60, with the noAdsDiscount entry running for an
 * hour from now.
 */
namespace Tumbletray.Game;

public sealed partial class UIRemoveAdView
{
    [PictureScene("no-ads-offer")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(60);
        var entry = KXOPSMgr.Instance.FindEntry("noAdsDiscount")!;
        OnShow(new(entry, GameTime.Seconds, GameTime.Seconds + 3600), ResChangeType.RemoveAdOffer, () => { });
    }
}
