/*
 * Sets up two pictures of the welcome-back page, one of them with the missed prizes, from the same
 * prepared state.
 */
namespace Tumbletray.Game;

public sealed partial class UIWelcomBack
{
    [PictureScene("welcome-back")]
    static void Picture(Host host) => Show(host);

    [PictureScene("welcome-back-missed")]
    static void Missed(Host host)
    {
        Show(host);
        UIManager.Instance.GetUIPanle<UIWelcomBack>()?.ShowMissed(HomeClothModel.MissedWithPrizesId);
    }

    static void Show(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(20);
        GameTime.Move(TimeSpan.FromDays(6));
        // Six days away is more than the LongestBreak of 3, so this starts a welcome and resets
        // SucTime; the wins must be set after it.
        Welcome.UpdateActiveTime();
        // Two of three levels are won.
        Welcome.Data.SucTime = 2;
        OnShow(() => { });
    }
}
