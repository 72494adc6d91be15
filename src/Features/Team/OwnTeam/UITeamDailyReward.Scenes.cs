/*
 * Shows the daily prize pop-up as a scene, without the loading screen.
 */
namespace Tumbletray.Game;

public sealed partial class UITeamDailyRewardTipView
{
    [PictureScene("team-daily")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }
}
