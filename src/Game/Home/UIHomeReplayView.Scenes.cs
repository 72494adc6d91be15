/*
 * Stages the replay of home 1 for a picture, skipping the loading screen.
 */
namespace Tumbletray.Game;

public sealed partial class UIShowAreView // alias UIHomeReplayView
{
    [PictureScene("home-replay")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow(1);
    }
}
