/*
 * Opens the chooser with a sample name for picture scenes, one for each tab. The view must be open
 * before its tab can be chosen by index, from 0 to 2.
 */
namespace Tumbletray.Game;

public sealed partial class UIUserIconView
{
    [PictureScene("chooser")]
    static void Picture(Host host) => Show(host, page: 0);

    [PictureScene("chooser-frames")]
    static void FramesPicture(Host host) => Show(host, page: 1);

    [PictureScene("chooser-names")]
    static void NamesPicture(Host host) => Show(host, page: 2);

    static void Show(Host host, int page)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.Name = "Captain Beans";
        OnShow();
        UIManager.Instance.GetView<UIUserIconView>()!.Tabs.Choose(page);
    }
}
