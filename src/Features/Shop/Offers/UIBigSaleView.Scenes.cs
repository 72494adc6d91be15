/*
 * Opens the sale page for a picture, first skipping to a day with the offer OnShow needs.
 */
namespace Tumbletray.Game;

public sealed partial class UIBigSaleView
{
    [PictureScene("big-sale")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(40);
        EventScenes.SkipDaysUntil(maxDays: 15, static () => BigSale.Offer is not null);
        OnShow();
    }
}
