/*
 * Opens the pop-up for a picture with an offer built straight from a schedule entry and lasting
 * 3600 seconds from now.
 */
namespace Tumbletray.Game;

public sealed partial class UIRemoveAdView
{
    [PictureScene("no-ads-offer")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(60);
        var entry = ScheduleTable.Instance.FindEntry("noAdsDiscount")!;
        var offer = new ScheduleOccurrence(entry, start: GameTime.Seconds, end: GameTime.Seconds + 3600);
        OnShow(offer, ChangeReason.RemoveAdOffer, () => { });
    }
}
