/*
 * Opens the pop-up with the larger bag, chosen before OnShow so that Refresh reads it.
 */
namespace Tumbletray.Game;

public sealed partial class UIWeekendBagView
{
    [PictureScene("weekend-bag")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        WeekendBagModel.Instance.Data.IsBig = true;
        OnShow();
    }
}
