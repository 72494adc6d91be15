using System.Globalization;

namespace Tumbletray.Game;

/// <summary>
/// Helpers for picture scenes. They start a game in which one or more events began yesterday and last two more days. No other events are
/// running.
/// </summary>
static class EventScenes
{
    static readonly string[] playerNames =
    [
        "Momo", "Valentina", "Jonas", "Aiko", "Captain Bean", "Noor", "Felix", "Ingrid", "Tomás", "Lily",
        "Grandpa Joe", "Yuki", "Amara", "Otis", "Sofia", "Ravi", "Hanna", "Pip", "Leon", "Zoé",
    ];

    /// <param name="eventNode">The event's name in the schedule.</param>
    public static void StartGame(Host host, ScheduleNode eventNode, Action then) => StartGame(host, [eventNode], then);

    /// <summary>Starts a game with one event and opens the hall behind the scene's pop-up.</summary>
    public static void StartInHall(Host host, ScheduleNode eventNode, Action then) => StartGame(host, eventNode, () =>
    {
        OpenHallWithPartlyBuiltHome();
        then();
    });

    public static void OpenHallWithPartlyBuiltHome()
    {
        HomeModel.Instance.Data.BuiltSteps = HallScenes.BuiltSteps;
        UIHallView.OnShow();
    }

    /// <summary>
    /// Opens the hall for a picture of the hall itself, and closes everything that pops up in it. Unlike
    /// <see cref="HallScenes.OpenQuietHall"/>, this keeps the player's level.
    /// </summary>
    public static void ShowHall()
    {
        UIHallView.OnShow();
        GameController.Instance.After(1, static () =>
        {
            HallHome.Instance!.ClearNews();
            UIManager.Instance.CloseAll(UILayer.Dialog);
        });
    }

    /// <summary>Opens the hall with the pop-up that comes before a level.</summary>
    public static void OpenLevelPopUp()
    {
        OpenHallWithPartlyBuiltHome();
        UIBeforeLevel.OnShow();
    }

    public static void StartGame(Host host, ScheduleNode[] eventNodes, Action then)
    {
        GameStart.StartWithoutLoadingScreen(host);
        TutorialModel.Instance.SkipAll();
        // Entries of the schedule without a node aren't events, so they stay.
        string[] remainingNodes = ["", .. eventNodes.Select(static node => node.ToString())];
        List<ScheduleConfigDB> entries = [.. ScheduleTable.Instance.Entries.Where(entry => remainingNodes.Contains(entry.Node))];
        foreach (var entry in entries.Where(static entry => entry.Node != ""))
        {
            entry.Every = "14d";
            entry.Lasts = "3d";
            entry.Level = 0;
            entry.From = Schedule.Instance.GetNowDateTime().AddDays(-1).ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        }
        ScheduleTable.Instance.SetEntries(entries);
        Schedule.Instance.RefreshSchedule();
        const int typicalLevel = 40;
        UserModel.Instance.SetLevel(typicalLevel, then);
    }

    /// <summary>Puts the player in the middle of all running events.</summary>
    public static void JoinAllEvents()
    {
        foreach (var hallEvent in Participants.All<IHallEvent>().Where(static hallEvent => Schedule.Instance.IsAvailable(hallEvent.Node)))
        {
            hallEvent.MarkAsIntroduced();
            hallEvent.FillWithSampleProgress();
        }
    }

    public static string PlayerName(int number) => playerNames[number * 7 % playerNames.Length];

    /// <summary>Lets days pass until a condition is met, for example until the schedule starts an event.</summary>
    public static void SkipDaysUntil(int maxDays, Func<bool> condition)
    {
        for (int day = 0; day < maxDays && !condition(); day++)
        {
            GameTime.Move(TimeSpan.FromDays(1));
            Schedule.Instance.RefreshSchedule();
        }
    }
}
