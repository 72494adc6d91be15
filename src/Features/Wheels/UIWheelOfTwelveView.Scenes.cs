/*
 * Opens the wheel of twelve with three turns played, with all played, or with its spin button just
 * tapped.
 */
namespace Tumbletray.Game;

public sealed partial class UITurntableNewView // alias UIWheelOfTwelveView
{
    [PictureScene("wheel-twelve")]
    static void Picture(Host host) => Show(host, turns: 3);

    [PictureScene("wheel-twelve-empty")]
    static void Empty(Host host) => Show(host, turns: WheelOfTwelveModel.SlotCount);

    static void Show(Host host, int turns)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(40);
        // IsShownInHall also sets up a new wheel when its event comes up; without one, PlayTurn
        // returns null.
        EventScenes.SkipDaysUntil(maxDays: 7, Wheel.IsShownInHall);
        // Plays on the model alone, so no coins are paid.
        for (int i = 0; i < turns; i++) Wheel.PlayTurn()?.Prize.ShowAllInCounter();
        OnShow();
    }

    [PictureScene("wheel-twelve-turning")]
    static void Turning(Host host)
    {
        Picture(host);
        new Driver(host).RunSeconds(0.5f);
        UIManager.Instance.GetView<UIWheelOfTwelveView>()?.SpinButton.Tapped();
    }
}
