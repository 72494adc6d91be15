using System.Globalization;
using System.Threading;
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

/// <summary>
/// A game without a window. Its saved state can be passed on to the next game. <see cref="LoggedProblems"/> has the warnings and errors that it
/// logged.
/// </summary>
sealed class TestGame : IDisposable
{
    /// <summary>The random seed of all games. <c>SEED=2 ./test</c> runs the tests with another one.</summary>
    public static readonly int Seed = int.TryParse(Environment.GetEnvironmentVariable("SEED"), out int number) ? number : 1;

    /// <summary>The date and time at which games start unless a test passes its own clock: Monday, 5 May 2031, at ten in the morning.</summary>
    public static readonly DateTimeOffset Monday = new(2031, 5, 5, 10, 0, 0, TimeSpan.Zero);

    readonly Host host;

    static TestGame()
    {
        // Games that run in parallel need worker threads, which must not have to wait for the games themselves.
        ThreadPool.SetMinThreads(4 * Environment.ProcessorCount, 4);
        // Tests expect English texts, whatever the machine's language is.
        CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.GetCultureInfo("en-US");
    }

    /// <param name="clock">Returns the machine's date and time. The game reads it in each frame, and its own time never goes back.</param>
    /// <param name="isTester">Whether this is the testers' variant of the game, with their panel, instead of the players'.</param>
    public TestGame(
        PreferenceStore? store = null, Func<DateTimeOffset>? clock = null, TimeZoneInfo? zone = null, UserFolders? folders = null, bool isTester = false)
    {
        Log.Target = new(usesConsole: false);
        Log.Target.LineWritten += line =>
        {
            if (line.Level != LogLevel.Info) LoggedProblems.Add(line.Exception is { } cause ? $"{line.Text}: {cause.Message}" : line.Text);
        };
        var settings = new HostSettings
        {
            Seed = Seed, Store = store, Folders = folders, Zone = zone ?? TimeZoneInfo.Utc, Audio = new(GameSounds.All), IsTester = isTester,
            WallClock = clock ?? (static () => Monday), Uptime = static () => TimeSpan.Zero,
        };
        host = new(settings);
        Driver = new(host);
    }

    public Driver Driver { get; }

    public List<string> LoggedProblems { get; } = [];

    /// <summary>Loads everything up to the hall, as the loading screen does.</summary>
    public void StartUp()
    {
        var game = GameController.Instance;
        game.StartUp();
        Assert.True(Driver.RunUntil(() => game.loadingMgr._loadingDone), "Start-up stopped on its way.");
        game.InitCompelted();
        // Marks the daily offer as seen, so that it doesn't cover what a test is about.
        PlayerHistory.Instance.HasSeenCoinCardToday = true;
    }

    /// <summary>Starts a game with the player at the given level and with an up-to-date schedule.</summary>
    public static TestGame AtLevel(
        int level, PreferenceStore? store = null, DateTimeOffset? at = null, TimeZoneInfo? zone = null, bool isTester = false)
    {
        var game = new TestGame(store, at is { } now ? () => now : null, zone, isTester: isTester);
        game.StartUp();
        UserModel.Instance.SetLevel(level);
        Schedule.Instance.RefreshSchedule();
        return game;
    }

    /// <summary>Replaces the schedule with the given entries, and marks all tutorials and the daily offer as seen.</summary>
    public static void SetSchedule(params IEnumerable<ScheduleConfigDB> schedule)
    {
        ScheduleTable.Instance.SetEntries([.. schedule]);
        TutorialModel.Instance.SkipAll();
        PlayerHistory.Instance.HasSeenCoinCardToday = true;
    }

    /// <summary>Replaces the schedule with a single event that has no offers.</summary>
    public static void SetSchedule(ScheduleNode node, string from, string every, string lasts) =>
        SetSchedule(new ScheduleConfigDB { Id = $"{node}", Node = $"{node}", From = from, Every = every, Lasts = lasts });

    /// <summary>
    /// Replaces the schedule with an event and all its offers, as they are shipped. It starts on 5 May 2031 and every two weeks after that,
    /// and lasts three days.
    /// </summary>
    /// <param name="id">The event's ID in the schedule. The IDs of its offers begin with it, too.</param>
    public static void ScheduleEvent(string id)
    {
        var entries = ScheduleTable.Instance.Entries.Where(entry => entry.Id.StartsWith(id, StringComparison.Ordinal)).ToArray();
        foreach (var entry in entries.Where(static entry => entry.Node != ""))
        {
            entry.From = "2031-05-05 08:00";
            entry.Every = "14d";
            entry.Lasts = "3d";
            entry.Level = 0;
        }
        SetSchedule(entries);
        Schedule.Instance.RefreshSchedule();
    }

    /// <summary>Simulates a visit to the hall in which only this event has something to show.</summary>
    public static void VisitHall(IHallEvent hallEvent)
    {
        Schedule.Instance.RefreshSchedule();
        AsyncQueue queue = new();
        var status = HallQueue.StatusOf(hallEvent);
        foreach (var phase in Enum.GetValues<HallPhase>())
            foreach (var step in HallQueue.StepsOf(hallEvent, phase, ref status)) queue.Add(step);
        queue.Start();
    }

    /// <summary>Starts the team heist with the given tasks and returns the progress of each.</summary>
    public static List<int> StartHeist(params int[] taskIds)
    {
        ScheduleTable.Instance.SetEntries([.. ScheduleTable.Instance.Entries, new() { Id = "heist", Node = nameof(ScheduleNode.ps_teamHeist) }]);
        Schedule.Instance.RefreshSchedule();
        var heist = VaultHeistModel.Instance.Data;
        heist.TaskListId = [.. taskIds];
        heist.TaskProgress = [.. taskIds.Select(static _ => 0)];
        heist.ActEndTime = GameTime.Seconds + 86_400;
        return heist.TaskProgress;
    }

    /// <summary>
    /// Returns the keys of all records that were changed without <see cref="BaseModel{T,D}.SaveData"/>. A restart would lose the change.
    /// </summary>
    public static IEnumerable<string> UnsavedRecords()
    {
        foreach (var model in GameController.Instance.Models.Select(static getModel => getModel()))
        {
            var type = model.GetType();
            // Some models have no record of their own.
            if (type.GetProperty("Data")?.GetValue(model) is not { } record) continue;
            string key = (string)type.GetMethod("GetLocalDataKey")!.Invoke(model, null)!;
            if (Host.Current.Store.Has(key) && Host.Current.Store.GetString(key) != SavedText.Serialize(record)) yield return key;
        }
    }

    public void Dispose() => host.Dispose();
}
