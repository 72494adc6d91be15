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
    static void Picture(Host host) => Begin(host);

    [PictureScene("voyage-over")]
    static void Ended(Host host)
    {
        Begin(host);
        Voyage.EndRound();
        OnShow();
    }

    static void Begin(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        Voyage.BeginRound();
        Voyage.ChangeStartStatus();
        Voyage.SetRankList(
        [
            new(UserID: "a", Name: "Aiko", Icon: "3", Score: 124), new("b", "Momo", "4", 96), new("c", "Jonas", "5", 30), new("d", "Valentina", "7", 0),
            new("e", "Felix", "8", 0),
        ]);
        Voyage.Data.curContri = 250;
        Voyage.AddNaviNum(90);
        Voyage.GetBoxAward(1);
        OnShow();
    }
}
