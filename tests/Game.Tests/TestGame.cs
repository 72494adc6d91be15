using System.Globalization;
using System.Threading;
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

/// <summary>A game without a window, on a saved state that outlives it. What it logged as wrong is in <see cref="Faults"/>.</summary>
sealed class TestGame : IDisposable
{
    /// <summary>The chance of all games. <c>SEED=2 ./test</c> tries other draws.</summary>
    public static readonly int Seed = int.TryParse(Environment.GetEnvironmentVariable("SEED"), out int number) ? number : 1;

    readonly Host host;

    static TestGame()
    {
        // Games that run side by side need workers; these must not wait for the games.
        ThreadPool.SetMinThreads(4 * Environment.ProcessorCount, 4);
        // Tests read English words, whatever this machine speaks.
        CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.GetCultureInfo("en-US");
    }

    /// <param name="clock">The machine's date. The game sees it in its next frame, and never sees it go back.</param>
    /// <param name="isTester">Whether this is the testers' variant of the game, with their panel, instead of the players'.</param>
    public TestGame(
        PreferenceStore? store = null, Func<DateTimeOffset>? clock = null, TimeZoneInfo? zone = null, UserFolders? folders = null, bool isTester = false)
    {
        Log.Book = new(console: false);
        Log.Book.Heard += line =>
        {
            if (line.Level != LogLevel.Info) Faults.Add(line.Text);
        };
        var settings = new HostSettings
        {
            Seed = Seed, Store = store, Folders = folders, Zone = zone ?? TimeZoneInfo.Utc, Audio = new(GameSounds.All), IsTester = isTester,
        };
        host = new(clock is null ? settings : settings with { WallClock = clock, Uptime = () => TimeSpan.Zero });
        Driver = new(host);
    }

    public Driver Driver { get; }

    public List<string> Faults { get; } = [];

    /// <summary>Goes the road to the hall as the loading view does.</summary>
    public void StartUp()
    {
        var game = GameController.Instance;
        game.StartUp();
        Assert.True(Driver.Until(() => game.loadingMgr._loadingDone), "Start-up stopped on its way.");
        game.InitCompelted();
        // Today's offer has been seen, so it doesn't lie over what a test is about.
        CommonModel.Instance.IsUIGoldMonthlyCardView = true;
    }

    /// <summary>A game in which the player has come home at a level, with all that is on there.</summary>
    public static TestGame AtLevel(
        int level, PreferenceStore? store = null, DateTimeOffset? at = null, TimeZoneInfo? zone = null, bool isTester = false)
    {
        var game = new TestGame(store, at is { } now ? () => now : null, zone, isTester: isTester);
        game.StartUp();
        UserModel.Instance.SetLevel(level);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        return game;
    }

    /// <summary>Nothing is on but this. The player knows everything, and nobody offers anything.</summary>
    public static void OnlyOn(params IEnumerable<ScheduleConfigDB> schedule)
    {
        KXOPSMgr.Instance.Use([.. schedule]);
        GuideModel.Instance.SkipGuide();
        CommonModel.Instance.IsUIGoldMonthlyCardView = true;
    }

    /// <summary>The same for an event without offers.</summary>
    public static void OnlyOn(KXCOPSNode node, string from, string every, string lasts) =>
        OnlyOn(new ScheduleConfigDB { Id = $"{node}", Node = $"{node}", From = from, Every = every, Lasts = lasts });

    /// <summary>The same for an event with all its offers, as the shipped schedule has them: for three days from the 5th of May 2031 on.</summary>
    public static void OnlyShipped(string name)
    {
        var entries = KXOPSMgr.Instance.Entries.Where(entry => entry.Id.StartsWith(name, StringComparison.Ordinal)).ToArray();
        foreach (var entry in entries.Where(static entry => entry.Node != ""))
            (entry.From, entry.Every, entry.Lasts, entry.Level) = ("2031-05-05 08:00", "14d", "3d", 0);
        OnlyOn(entries);
        VanteoSdkManager.Instance.BackHomeAndInitData();
    }

    /// <summary>The player comes home, where only this event has something to say.</summary>
    public static void Visit(IHallEvent one)
    {
        VanteoSdkManager.Instance.BackHomeAndInitData();
        AsyncQueue queue = new();
        switch (VanteoSdkManager.Instance.CheckActivityStatus(one.Node, one.IsMet))
        {
            case ActivityStatus.FirstOpen: one.Opened(queue); break;
            case ActivityStatus.ActivityLive: one.Running(queue); break;
            case ActivityStatus.ActivityResult:
                one.Ended(queue);
                bool isNextOn = VanteoSdkManager.Instance.CheckActivityStatus(one.Node, one.IsMet) == ActivityStatus.FirstOpen;
                if (queue.isStop && isNextOn) one.Opened(queue);
                break;
        }
        queue.callPlay();
    }

    /// <summary>The team's heist runs, and the player has these tasks. Answers how far each is.</summary>
    public static List<int> StartHeist(params int[] tasks)
    {
        KXOPSMgr.Instance.Use([.. KXOPSMgr.Instance.Entries, new() { Id = "heist", Node = nameof(KXCOPSNode.ps_teamHeist) }]);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        var heist = VaultHeistModel.Instance.Data;
        (heist.TaskListId, heist.CollectActNum, heist.ActEndTime) = ([.. tasks], [.. tasks.Select(static _ => 0)], GameTime.Seconds + 86_400);
        return heist.CollectActNum;
    }

    public void Dispose() => host.Dispose();
}
