/*
 * Stages the seed page for pictures: each scene starts a game, begins a round, sets the shared
 * model and only then calls OnShow, because the page takes its news from that model.
 */
namespace Tumbletray.Game;

public sealed partial class UISeedView
{
    static void Show(Host host, int from, int to) => EventScenes.StartGame(host, ScheduleNode.ps_winStreak, () =>
    {
        Model.MarkAsIntroduced();
        Model.BeginRound();
        Model.Data.SeedLastLevel = from;
        // Counts to the higher end, so the fall from 7 to 0 marks steps 1 to 7, while counting to
        // the target would mark none.
        for (int step = 1; step <= Math.Max(from, to); step++) Model.Data.RewardSates[step] = true;
        Model.Data.SeedCurLevel = to;
        OnShow();
    });

    [PictureScene("seed-path")]
    static void Climbing(Host host) => Show(host, from: 6, to: 7);

    [PictureScene("seed-falls")]
    static void Falling(Host host) => Show(host, from: 7, to: 0);

    [PictureScene("seed-begins")]
    static void Beginning(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_winStreak, static () =>
    {
        Model.MarkAsIntroduced();
        Model.BeginRound();
        OnShow(isIntroduction: true);
    });

    [PictureScene("seed-help")]
    static void Helping(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_winStreak, static () =>
    {
        Model.MarkAsIntroduced();
        Model.BeginRound();
        OnShow();
        // Opens the help 0.3 seconds later, over the page shown just before.
        Host.Current.Screen.After(0.3f, ShowHelp);
    });

    [PictureScene("seed-top")]
    static void Arriving(Host host) => Show(host, from: 13, to: 14);
}
