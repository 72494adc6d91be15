/*
 * Sets up a picture scene for each of two dialogs, the news of a newer version and the thanks for
 * updating.
 */
namespace Tumbletray.Game;

public sealed partial class UIVersionUpdateView
{
    [PictureScene("new-version")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }
}

public sealed partial class UIUpdateNoticeRewardView
{
    [PictureScene("after-update")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        // This also grants the gift, and opens nothing if there is none.
        OnShow();
    }
}
