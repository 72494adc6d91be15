/*
 * Shows a climb of nine places, from 27 to the 18 that Begin's score gives.
 */
namespace Tumbletray.Game;

public sealed partial class UIPassLvWeekRank
{
    [PictureScene("week-rank-climb")]
    static void Picture(Host host) => UIWeekRankView.Begin(host, stage: 2, place: 18, static () => OnShow(from: 27, to: WeekRank.Place, next: static () => { }));
}
