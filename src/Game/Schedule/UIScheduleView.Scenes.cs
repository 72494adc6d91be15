/*
 * Shows the schedule over the hall for a level 20 player, without the tester check in OnShow.
 */
namespace Tumbletray.Game;

public sealed partial class UIScheduleView
{
    [PictureScene("schedule")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(20);
        UIHallView.OnShow();
        UIManager.Instance.Show<UIScheduleView>();
    }
}
