/*
 * Opens the notice of removal over the hall for a picture.
 */
namespace Tumbletray.Game;

public sealed partial class UIKickOutTipView
{
    [PictureScene("team-removed")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        OnShow();
    }
}
