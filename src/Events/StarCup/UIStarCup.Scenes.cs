/*
 * Sets up the picture scenes for the star cup's invitation, its running ranking and its ended
 * round.
 */
namespace Tumbletray.Game;

public sealed partial class UIStarCupStart
{
    [PictureScene("starcup-start")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        Cup.BeginRound();
        OnShow();
    }
}

public sealed partial class UIStarCup
{
    [PictureScene("starcup")]
    static void Picture(Host host) => ShowRanking(host);

    [PictureScene("starcup-over")]
    static void Ended(Host host)
    {
        ShowRanking(host);
        Cup.EndRound();
        OnShow();
    }

    static void ShowRanking(Host host)
    {
        string[] names = ["Momo", "Aiko", "Jonas", "Valentina", "Felix", "Hanna", "Lily", "Zoé", "Ravi", "Sofia", "Noah", "Mina"];
        GameStart.StartWithoutLoadingScreen(host);
        Cup.BeginRound();
        // AddStarNum ignores stars unless progress counts, so the player joins before any are
        // added.
        Cup.ChangeStartStatus();
        // The twelve scores fall from 90 to 24 in steps of 6. The player's 71 stars lie between 72
        // and 66, which means fifth place.
        Cup.SetRankList(names.Select(static (name, i) => new TesterOnlyRankRow(UserID: $"{i}", name, Icon: $"{i + 1}", Score: 90 - i * 6)));
        Cup.AddStarNum(71);
        OnShow();
    }
}
