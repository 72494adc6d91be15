namespace Tumbletray.Game;

public sealed partial class UIIsLandTresureView
{
    [PictureScene("island")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(40);
        ((ILevelObserver)Gifts).NextLevelUnlocked();
        while (!Gifts.IsIslandOpen)
        {
            GameTime.Move(TimeSpan.FromDays(1));
            Gifts.TryStartNextOffer();
        }
        Gifts.TryBuyIsland(0);
        OnShow();
    }
}
