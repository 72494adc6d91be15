/*
 * Opens the classic wheel at level 40 for two pictures: at rest, and just after a tap on its coin
 * button half a second later.
 */
namespace Tumbletray.Game;

public sealed partial class UITurntableView // alias UIClassicWheelView
{
    [PictureScene("wheel")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(40);
        Schedule.Instance.RefreshSchedule();
        OnShow();
    }

    [PictureScene("wheel-turning")]
    static void Turning(Host host)
    {
        Picture(host);
        new Driver(host).RunSeconds(0.5f);
        UIManager.Instance.GetView<UIClassicWheelView>()?.CoinButton.Tapped();
    }
}
