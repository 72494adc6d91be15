/*
 * Sets up the picture scene "settings" for a player at level 12, with the hall shown by SetLevel's
 * callback.
 */
namespace Tumbletray.Game;

public sealed partial class UISetting
{
    [PictureScene("settings")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(12, () => UIHallView.OnShow());
        OnShow();
    }
}
