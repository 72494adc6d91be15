/*
 * Opens the logo pop-up for a picture, with logo 6 as the current one and a callback that ignores
 * the choice.
 */
namespace Tumbletray.Game;

public sealed partial class UILaborIconReplace
{
    [PictureScene("team-icons")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow("ui_gh_gicon_6", league: 2, static _ => { });
    }
}
