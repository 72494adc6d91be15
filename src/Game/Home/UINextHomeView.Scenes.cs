/*
 * Stages the next home's page for two pictures, the second building on the first and then calling
 * the button's handler directly instead of simulating a tap.
 */
namespace Tumbletray.Game;

public sealed partial class UIAreaUnlockView // alias UINextHomeView
{
    [PictureScene("home-next")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }

    /// <summary>The player moves in after two seconds.</summary>
    [PictureScene("home-next-moving")]
    static void MovingPicture(Host host)
    {
        Picture(host);
        var view = UIManager.Instance.GetView<UINextHomeView>()!;
        view.After(2, view.OnUnlockTapped);
    }
}
