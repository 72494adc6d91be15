/*
 * Sets up a gem challenge with 14 gems collected and the first chest already claimed, then opens
 * its page for a picture.
 */
namespace Tumbletray.Game;

public sealed partial class UIJewelChallengStart
{
    [PictureScene("jewels")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        // Begins without progress.
        Challenge.RecoverData();
        Challenge.SetJewelEndTime(GameTime.Seconds + 200_000);
        Challenge.Data.JewelCollectNum = 14;
        Challenge.Data.Rewardindex = 1;
        OnShow();
    }
}
