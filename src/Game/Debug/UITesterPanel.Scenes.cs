/*
 * Stages the testers' panel over the hall at level 12.
 */
namespace Tumbletray.Game;

public sealed partial class UIGMView // alias UITesterPanel
{
    [PictureScene("testers")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(12);
        UIHallView.OnShow();
        AddOpenButton();
        // Must come before the panel is shown, because its Refresh reads the selected group from
        // the store.
        host.Store.SetString(SelectedGroupKey, "Items");
        UIManager.Instance.Show<UITesterPanel>();
    }
}
