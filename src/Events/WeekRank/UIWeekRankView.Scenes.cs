/*
 * Sets up sample rounds of the weekly cup for pictures. Begin fills the model for a stage and a
 * place, and only then runs the callback, which can adjust single values before it opens a view.
 */
namespace Tumbletray.Game;

public sealed partial class UIWeekRankView
{
    [PictureScene("week-rank")]
    static void Picture(Host host) => Begin(host, stage: 2, place: 18, static () => OnShow());

    [PictureScene("week-rank-first")]
    static void First(Host host) => Begin(host, stage: 0, place: 2, static () => OnShow());

    [PictureScene("week-rank-top")]
    static void Top(Host host) => Begin(host, stage: 5, place: 74, static () =>
    {
        // Better than place 74, so the badge shows a loss of 13 places instead of the gain of 9
        // that Begin sets up.
        WeekRank.Data.BeforeRank = 61;
        OnShow();
    });

    [PictureScene("week-rank-help")]
    static void Help(Host host) => Begin(host, stage: 2, place: 18, static () => UIPictureHelpView.OnShow(TextId.WeeklyCup, help));

    [PictureScene("week-rank-summary")]
    static void Summary(Host host) => Begin(host, stage: 3, place: 18, UIBeforeLevel.OnShow);

    [PictureScene("week-rank-hall")]
    static void Hall(Host host) => Begin(host, stage: 3, place: 18, static () =>
    {
        WeekRank.MarkAsIntroduced();
        WeekRank.Data.IsFirstOpenView = true;
        EventScenes.ShowHall();
    });

    /// <summary>Opens a room of a hundred players, with the player at the given place.</summary>
    internal static void Begin(Host host, int stage, int place, Action open) => EventScenes.StartGame(host, ScheduleNode.ps_weeklyRanking, () =>
    {
        WeekRank.Data.Stage = stage;
        WeekRank.BeginRound();
        WeekRank.Data.RoomId = "picture";
        // For place 18 this gives 258. The rivals with i from 0 to 16 have 308 down to 260, so 17
        // players are ahead.
        WeekRank.Data.Score = (uint)(312 - place * 3);
        // The rivals are three points apart, and the player's score is between two of them.
        WeekRank.StartWith([.. Enumerable.Range(0, 99).Select(static i => SampleRivals.Create(i, score: 308 - i * 3))]);
        WeekRank.Data.BeforeRank = place + 9;
        WeekRank.Data.WinSteekTimes = 3;
        WeekRank.Data.LastWinSteekTimes = 2;
        open();
    });
}
