namespace Tumbletray.Game;

public sealed partial class UIPassLvWeekRank
{
    [PictureScene("week-rank-climb")]
    static void Picture(Host host) => UIWeekRankView.Begin(host, 2, place: 18, static () => OnShow(27, League.GetLastRank(), static () => { }));
}
