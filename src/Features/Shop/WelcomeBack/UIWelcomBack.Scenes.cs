namespace Tumbletray.Game;

public sealed partial class UIWelcomBack
{
    [PictureScene("welcome-back")]
    static void Picture(Host host) => Show(host);

    /// <summary>With the news that a makeover wasn't finished in time.</summary>
    [PictureScene("welcome-back-missed")]
    static void MissedMakeover(Host host)
    {
        Show(host);
        UIManager.Instance.GetView<UIWelcomBack>()?.ShowMissedMakeover(textId: MakeoverModel.YouKeepYourRewards);
    }

    static void Show(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(20);
        GameTime.Move(TimeSpan.FromDays(6));
        Welcome.UpdateLastVisit();
        // Two of three levels are won.
        Welcome.Data.SucTime = 2;
        OnShow(() => { });
    }
}
