/*
 * Sets up the treasure search's two pop-ups for pictures: one offers a freshly begun round, the
 * other a ranking passed in best first, because a row's position alone decides its place.
 */
namespace Tumbletray.Game;

public sealed partial class UIFindTreasureStart
{
    [PictureScene("treasure-search")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        Search.BeginRound();
        OnShow();
    }
}

public sealed partial class UIFindTreasure
{
    [PictureScene("treasure-ranks")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        Search.SetRankList(
        [
            new(Rank: 1, UserID: "a", "Aiko", DisplayHead: "3", CupNum: 14),
            new(2, "b", "Momo", "4", 9), new(3, "c", "Jonas", "5", 4), new(4, "d", "Valentina", "6", 2),
        ]);
        OnShow();
    }
}
