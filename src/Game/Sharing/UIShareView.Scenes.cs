namespace Tumbletray.Game;

public sealed partial class UIShareView
{
    [PictureScene("share")]
    static void Picture(Host host)
    {
        ProfileView.ProudPicture(host);
        host.Clock.After(1.5f, () => OnShow(((ProfileView)UIHallView.Instance!.Jump(OpenType.Power)!).ShareBtn));
    }
}
