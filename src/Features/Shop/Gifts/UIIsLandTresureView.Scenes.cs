/*
 * Sets up a picture of the island page by moving the clock on in days until the island's turn
 * comes, then taking its first pack.
 */
namespace Tumbletray.Game;

public sealed partial class UIIsLandTresureView
{
    [PictureScene("island")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(40);
        ((ILevelObserver)Offers).NextLevelUnlocked();
        while (!Offers.IsIslandOpen)
        {
            GameTime.Move(TimeSpan.FromDays(1));
            Offers.TryStartNextOffer();
        }
        Offers.TryBuyIsland(0);
        OnShow();
    }
}
