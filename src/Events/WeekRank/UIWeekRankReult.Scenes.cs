/*
 * Stages the end of a week for a player near the top, in the middle and near the bottom of a full
 * room.
 */
namespace Tumbletray.Game;

public sealed partial class UIWeekRankReult
{
    [PictureScene("week-rank-risen")]
    static void Risen(Host host) => End(host, stage: 2, place: 3);

    [PictureScene("week-rank-stays")]
    static void Stays(Host host) => End(host, stage: 1, place: 40);

    [PictureScene("week-rank-fallen")]
    static void Fallen(Host host) => End(host, stage: 4, place: 95);

    static void End(Host host, int stage, int place) => UIWeekRankView.Begin(host, stage, place, static () =>
    {
        WeekRank.MarkAsIntroduced();
        // Ends the round at once, with the scores from Begin already in place.
        WeekRank.Data.EndTime = GameTime.Seconds;
        WeekRank.Result.PretendScoresAreFinal();
        OnShow();
    });
}
