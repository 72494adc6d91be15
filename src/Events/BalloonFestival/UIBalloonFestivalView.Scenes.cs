/*
 * Sets up the balloon race in fixed states for pictures. Most scenes go through ShowRace, which
 * starts the game, begins a round, adds rivals and plays the wins before it opens the page. Two of
 * them then call LeaveFor, which swaps the page for another view. The scenes without rivals begin
 * the round themselves.
 */
namespace Tumbletray.Game;

public sealed partial class UIBalloonFestivalView
{
    [PictureScene("balloon-summary")]
    static void Summary(Host host)
    {
        ShowRace(host, wins: 2, rivalWins: [1, 0, 2, 1]);
        LeaveFor(EventScenes.OpenLevelPopUp);
    }

    /// <summary>The hall with the hint that one more win is needed.</summary>
    [PictureScene("balloon-hall")]
    static void Hall(Host host)
    {
        ShowRace(host, wins: 2, rivalWins: [1, 0, 2, 1]);
        Race.MarkAsIntroduced();
        LeaveFor(() => UIHallView.OnShow());
        // This delay and the one in LeaveFor start together, so the hall has been open for about
        // 0.7 seconds when its hints are queued.
        GameController.Instance.After(1, static () =>
        {
            // Nothing else that the hall shows may cover the hint.
            HallHome.Instance!.ClearNews();
            UIManager.Instance.CloseAll(UILayer.Dialog);
            AsyncQueue queue = new();
            ((IHallSteps)Race).AddSteps(HallPhase.Hints, queue);
            queue.Start();
        });
    }

    [PictureScene("balloon-start-summary")]
    static void StartSummary(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_balloonFestival, static () =>
    {
        Race.BeginRound();
        UIBeforeLevel.OnShow();
    });

    static void LeaveFor(Action next) => GameController.Instance.After(0.3f, () =>
    {
        UIManager.Instance.Hide<UIBalloonFestivalView>();
        next();
    });

    [PictureScene("balloons")]
    static void Picture(Host host) => ShowRace(host, wins: 2, rivalWins: [1, 0, 2, 1]);

    [PictureScene("balloons-won")]
    static void Won(Host host) => ShowRace(host, wins: 3, rivalWins: [1, 0, 2, 1]);

    [PictureScene("balloons-sink")]
    static void Sinking(Host host) => ShowRace(host, wins: 2, rivalWins: [1, 0, 2, 1], isLost: true);

    [PictureScene("balloons-search")]
    static void Searching(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_balloonFestival, static () =>
    {
        // StartWith isn't called here, so the page finds no rivals and shows its search.
        Race.BeginRound();
        OnShow();
    });

    static void ShowRace(Host host, int wins, int[] rivalWins, bool isLost = false) => EventScenes.StartGame(host, ScheduleNode.ps_balloonFestival, () =>
    {
        string[] names = ["Momo", "Jonas", "Aiko", "Valentina"];
        Race.BeginRound();
        // Each score takes a name by its index, so rivalWins can have at most four entries. With 2
        // wins against [1, 0, 2, 1], the player is level with Aiko, and the page lets the player
        // lead.
        Race.StartWith([.. rivalWins.Select((score, i) => new RoomPlayer { UserId = names[i], Name = names[i], Icon = $"{i + 3}", Score = score })]);
        for (int i = 0; i < wins; i++)
        {
            ((ILevelObserver)Race).LevelStarted();
            Race.Win();
        }
        // The balloon drops when a level starts, and only a win lifts it again.
        if (isLost) ((ILevelObserver)Race).LevelStarted();
        OnShow();
    });
}
