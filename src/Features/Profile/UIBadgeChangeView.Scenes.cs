/*
 * Opens the medal view in its two states for picture scenes: with a gold medal, whose month is
 * read from the ranking data, and without one. Toggle accepts the null callback.
 */
namespace Tumbletray.Game;

public sealed partial class UIBadgeChangeView
{
    [PictureScene("medal")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        // The medal was won in December 2025, which ended at this time.
        MonthlyRankingModel.Instance.Data.dicplayMater = new() { [1767225600] = [] };
        OnShow(isWorn: false, place: 1, onToggled: null);
    }

    [PictureScene("medal-none")]
    static void EmptyPicture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow(isWorn: false, place: 0, onToggled: null);
    }
}
