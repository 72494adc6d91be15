namespace Tumbletray.Game;

public sealed partial class UIShareView
{
    [PictureScene("share")]
    static void Picture(Host host)
    {
        ProfileView.ProudPicture(host);
        // The player's profile is the hall page with the name "Power".
        host.Clock.After(1.5f, () => OnShow(((ProfileView)UIHallView.Instance!.Jump(OpenType.Power)!).ShareBtn));
    }
}
