namespace Tumbletray.Game;

public sealed partial class UIWeekRankView
{
    [PictureScene("week-rank")]
    static void Picture(Host host) => Begin(host, 2, place: 18, static () => OnShow());

    [PictureScene("week-rank-first")]
    static void First(Host host) => Begin(host, 0, place: 2, static () => OnShow());

    [PictureScene("week-rank-top")]
    static void Top(Host host) => Begin(host, 5, place: 74, static () =>
    {
        League.Data.BeforeRank = 61;
        OnShow();
    });

    [PictureScene("week-rank-help")]
    static void Help(Host host) => Begin(host, 2, place: 18, static () => UIPictureHelpView.OnShow("ID30311", help));

    [PictureScene("week-rank-strip")]
    static void Strip(Host host) => Begin(host, 3, place: 18, UILevelEnterPro.OnShow);

    [PictureScene("week-rank-hall")]
    static void Hall(Host host) => Begin(host, 3, place: 18, static () =>
    {
        League.MarkAsIntroduced();
        League.Data.IsFirstOpenView = true;
        EventScenes.ShowHall();
    });
}
