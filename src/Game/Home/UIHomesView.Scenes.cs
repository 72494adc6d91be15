/*
 * Stages the homes page with two homes complete and home 3 under construction, set before the page
 * reads them.
 */
namespace Tumbletray.Game;

public sealed partial class UIAreasShow // alias UIHomesView
{
    [PictureScene("homes")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        HomeModel.Instance.Data.HomeNumber = 3;
        HomeModel.Instance.Data.BuiltSteps = 5;
        OnShow();
    }
}
