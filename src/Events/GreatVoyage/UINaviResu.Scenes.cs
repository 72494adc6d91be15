/*
 * Prepares the voyage's invitation and its ranking page, the latter during a round and after its
 * end, by driving the shared model through its own methods.
 */
namespace Tumbletray.Game;

public sealed partial class UINaviResu
{
    [PictureScene("voyage-start")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        Voyage.BeginRound();
        OnShow();
    }
}

public sealed partial class UINaviRank
{
    [PictureScene("voyage")]
    static void Picture(Host host)
    {
        StartVoyage(host);
        OnShow();
    }

    [PictureScene("voyage-over")]
    static void Ended(Host host)
    {
        StartVoyage(host);
        Voyage.EndRound();
        OnShow();
    }

    /// <summary>Starts the game in the middle of a round that the player has joined, with one chest already opened.</summary>
    static void StartVoyage(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        Voyage.BeginRound();
        Voyage.ChangeStartStatus();
        Voyage.SetRankList(
        [
            new(UserID: "a", Name: "Aiko", Icon: "3", Score: 124), new("b", "Momo", "4", 96), new("c", "Jonas", "5", 30), new("d", "Valentina", "7", 0),
            new("e", "Felix", "8", 0),
        ]);
        // Matches the sum of the scores above: 124 + 96 + 30 = 250.
        Voyage.Data.curContri = 250;
        // Counts only once the player has joined. The team then has 340 anchors, and the player's
        // own 90 meet OpenChest's demand for at least one.
        Voyage.AddNaviNum(90);
        Voyage.OpenChest(1);
    }
}
