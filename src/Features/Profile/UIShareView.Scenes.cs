namespace Tumbletray.Game;

public sealed partial class UIShareView
{
    [PictureScene("share")]
    static void Picture(Host host)
    {
        // Opens a profile with medals and a badge.
        ProfileView.ProudPicture(host);
        host.Clock.After(1.5f, () => OnShow(((ProfileView)UIHallView.Instance!.Jump(HallTab.Profile)!).ShareButton));
    }
}
