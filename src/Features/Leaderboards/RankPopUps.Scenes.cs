/*
 * Sets up one picture scene per pop-up: each prepares the host first, then opens the view through
 * its own OnShow.
 */
namespace Tumbletray.Game;

public sealed partial class UIRankTipView
{
    [PictureScene("ranks-help")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        OnShow();
    }
}

public sealed partial class UIMastersResultView
{
    /// <summary>
    /// The sample scores fall from 363 to 326 and 289, so the list is already ordered best first.
    /// </summary>
    [PictureScene("masters")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        // The end of December 2025
        OnShow(end: 1767225600,
        [
            .. Enumerable.Range(1, 3).Select(static i =>
                new RankData { Name = EventScenes.PlayerName(i), Icon = $"{i * 3}", Frame = i % 3, Level = 400 - i * 37 }),
        ]);
    }
}
