/*
 * Opens the medal view in two states for pictures: with badge number 1, after a won month is
 * entered in the ranking data, and with number 0 and no entry made.
 */
namespace Tumbletray.Game;

public sealed partial class UIBadgeChangeView
{
    [PictureScene("medal")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        // The medal was won in December 2025, which ended at this time.
        HallRankModel.Instance.Data.dicplayMater = new() { [1767225600] = [] };
        OnShow(HasUsed: false, BadgeNum: 1, callFunc: null);
    }

    [PictureScene("medal-none")]
    static void EmptyPicture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow(HasUsed: false, BadgeNum: 0, callFunc: null);
    }
}
