/*
 * Sets up the picture scenes of the race page and of the level pop-up during a race. Scenes with
 * scores go through PrepareRace, which begins a round, fills it with rivals and then runs the
 * given action. The scores reach the model in two steps, before and after MarkScoresAsSeen, so
 * that the page finds a difference to animate.
 */
namespace Tumbletray.Game;

public sealed partial class UISkyRaceView
{
    [PictureScene("sky-race")]
    static void Picture(Host host) => ShowRace(host, wins: 8, rivalWins: [7, 4, 6, 2]);

    [PictureScene("sky-won")]
    static void Won(Host host) => ShowRace(host, wins: 10, rivalWins: [10, 8, 6, 5]);

    /// <summary>
    /// Three rivals arrive first, so the player's seventh win is not counted and the plane stays at
    /// 6.
    /// </summary>
    [PictureScene("sky-lost")]
    static void Lost(Host host) => ShowRace(host, wins: 7, rivalWins: [10, 10, 10, 5]);

    [PictureScene("sky-search")]
    static void Searching(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_skyRush, static () =>
    {
        Race.BeginRound();
        Race.AcceptInvitation();
        OnShow();
    });

    [PictureScene("sky-before-level")]
    static void BeforeLevel(Host host) => PrepareRace(host, wins: 5, rivalWins: [7, 4, 6, 2], EventScenes.OpenLevelPopUp);

    /// <summary>
    /// Without rivals the setup block is skipped, so the round has begun but no race has started,
    /// and the wins are not used.
    /// </summary>
    [PictureScene("sky-invites")]
    static void Invites(Host host) => PrepareRace(host, wins: 0, rivalWins: [], EventScenes.OpenLevelPopUp);

    static void ShowRace(Host host, int wins, int[] rivalWins) => PrepareRace(host, wins, rivalWins, static () => OnShow());

    static void PrepareRace(Host host, int wins, int[] rivalWins, Action show) => EventScenes.StartGame(host, ScheduleNode.ps_skyRush, () =>
    {
        // There are four names, so at most four rival scores fit.
        string[] names = ["Momo", "Jonas", "Aiko", "Valentina"];
        Race.BeginRound();
        if (rivalWins.Length > 0)
        {
            // The page has already shown everybody one win earlier, so that all planes fly on now.
            Race.StartWith([.. rivalWins.Select((score, i) => new RoomPlayer
            {
                UserId = names[i], Name = names[i], Icon = $"{i + 4}", Score = score - 1,
            })]);
            Race.CountWins(wins - 1);
            // A plane starts at its seen score. With 8 wins, 7 are marked here and the plane then
            // flies to 8.
            Race.MarkScoresAsSeen();
            foreach (var rival in Race.Racers.Where(static racer => !Race.IsSelf(racer))) rival.Score++;
            int arrived = Race.Racers.Count(static racer => racer.Score >= SkyRaceModel.WinsToFinish);
            // If three rivals were faster, the race is over and the player's last win no longer counts.
            if (arrived >= SkyRaceModel.WinnerCount) Race.Data.RecivedStates = ResultState.ResultState_Other;
            else Race.CountWins(1);
        }
        show();
    });
}
