/*
 * Sets up the page of two makeovers, with one scene that goes on to build a part.
 */
namespace Tumbletray.Game;

public sealed partial class UIHomeClothView
{
    [PictureScene("makeover")]
    static void Picture(Host host) => Show(host, "act_001", 3);

    [PictureScene("makeover-step")]
    static void Step(Host host)
    {
        Show(host, "act_001", 3);
        // IsBusy stays true until the home has loaded, so the build has to wait for it.
        new Driver(host).RunUntil(static () => UIManager.Instance.GetUIPanle<UIHomeClothView>() is { IsBusy: false });
        UIManager.Instance.GetUIPanle<UIHomeClothView>()!.OnBuildBtn(5);
    }

    [PictureScene("makeover-boat")]
    static void Boat(Host host) => Show(host, "act_002", 8);

    [PictureScene("makeover-boat-new")]
    static void OldBoat(Host host) => Show(host, "act_002", 0);
}
