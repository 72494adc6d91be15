/*
 * Sets up two picture scenes of the name dialog, for a new player and for one with a name.
 */
namespace Tumbletray.Game;

public sealed partial class UISettingName
{
    [PictureScene("name")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }

    [PictureScene("name-known")]
    static void RenamePicture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        // Comes before OnShow, because the dialog reads the name when it refreshes.
        SettingsModel.Instance.ChangePlayerName("Marmalade");
        OnShow();
    }
}
