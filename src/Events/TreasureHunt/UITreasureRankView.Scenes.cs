namespace Tumbletray.Game;

public sealed partial class UITreasureRankView
{
    [PictureScene("treasure-hunt")]
    static void Picture(Host host) => Begin(host, place: 9, static () => OnShow());

    [PictureScene("treasure-hunt-water")]
    static void Water(Host host) => Begin(host, place: 31, static () =>
    {
        Hunt.WinsInARow = 4;
        OnShow();
    });

    [PictureScene("treasure-hunt-won")]
    static void Won(Host host) => Begin(host, place: 2, End);

    [PictureScene("treasure-hunt-over")]
    static void Over(Host host) => Begin(host, place: 23, End);

    [PictureScene("treasure-hunt-help")]
    static void Help(Host host) => Begin(host, place: 9, static () => UIPictureHelpView.OnShow(TreasureHuntModel.TreasureHunt, help));

    /// <summary>Shows what leaving a level does to the streak.</summary>
    [PictureScene("treasure-hunt-loss")]
    static void Loss(Host host)
    {
        Begin(host, place: 9, RunningLevel.StartAttempt);
        LevelScenes.WaitUntilPlayable(host);
        UILevelExitView.OnShow();
    }

    [PictureScene("treasure-hunt-summary")]
    static void Summary(Host host) => Begin(host, place: 9, UIBeforeLevel.OnShow);

    static void End()
    {
        Hunt.HuntEnd = GameTime.Seconds;
        Hunt.Result.PretendScoresAreFinal();
        OnShow(isRoundOver: true);
    }

    /// <summary>Opens a room of fifty players, with the player at the given place.</summary>
    internal static void Begin(Host host, int place, Action open) => EventScenes.StartGame(host, ScheduleNode.ps_treasureHunt, () =>
    {
        Hunt.QueueIntroduction(new());
        Hunt.HuntEnd = GameTime.Seconds + Hunt.ScheduledSecondsLeft;
        // The rivals are four points apart, so that the player's score takes the given place.
        Hunt.StartWith([.. Enumerable.Range(1, 49).Select(static i => SampleRivals.Create(i, 201 - i * 4))]);
        Hunt.SetScore(199 - (place - 1) * 4);
        Hunt.WinsInARow = 3;
        open();
    });
}
