/*
 * Starts a round before opening the invitation, whose countdown and prizes read the model.
 */
namespace Tumbletray.Game;

public sealed partial class UIWeekRankStartView
{
    [PictureScene("week-rank-start")]
    static void Picture(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_weeklyRanking, static () =>
    {
        WeekRank.BeginRound();
        OnShow();
    });
}
