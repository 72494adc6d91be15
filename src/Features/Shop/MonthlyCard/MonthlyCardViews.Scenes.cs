/*
 * Sets up picture scenes for the two pop-ups of the coin card. Both start the game without its
 * loading screen and pass an empty closing action.
 */
namespace Tumbletray.Game;

public sealed partial class UIGoldMonthlyCardView
{
    [PictureScene("coin-card-offer")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow(() => { });
    }
}

public sealed partial class UIGoldMonthlyCardRewardView
{
    [PictureScene("coin-card")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        GoldMonthlyCardModel.Instance.Buy();
        // Clears the mark for today's payment that Buy has just set.
        GoldMonthlyCardModel.Instance.RefreshDay();
        OnShow(() => { });
    }
}
