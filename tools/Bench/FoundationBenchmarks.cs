using System.Diagnostics;
using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>A benchmark with a running game that saves to disk.</summary>
abstract class GameBenchmark : Benchmark
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tumbletray-bench-");

    protected GameBenchmark(string name, int rounds = 99) : base(name, rounds) => Host = new(new() { Store = new(folder.FullName) });

    protected Host Host { get; }

    public override void Dispose()
    {
        Host.Dispose();
        folder.Delete(recursive: true);
    }
}

class DispatchBenchmark : GameBenchmark
{
    int calls;

    public DispatchBenchmark() : base("events: 1000 times to 100 handlers")
    {
        for (int i = 0; i < 100; i++) EventGlobal.AddEvent(EventGlobal.EverySecond, _ => calls++);
    }

    public override void Run()
    {
        for (int i = 0; i < 1000; i++) EventGlobal.DispatchEvent(EventGlobal.EverySecond);
    }
}

/// <summary>A record as large as the largest one in the game.</summary>
class LargeRecordModel : BaseModel<LargeRecordModel, List<LargeRecordModel.Row>>
{
    public record Row(string Name, int Place, long Score, bool IsFriend, int[] Frames);

    public override void InitData() =>
        localData = [.. Enumerable.Range(0, 3600).Select(i => new Row($"Player {i}", i, i * 9973L, i % 3 == 0, [i, 0]))];
}

abstract class SaveBenchmark(string name, Action? draw) : GameBenchmark(name)
{
    public override void Run()
    {
        var rows = LargeRecordModel.Instance.Data;
        rows[0] = rows[0] with { Score = rows[0].Score + 1 };
        LargeRecordModel.Instance.SaveData();
        Host.RunFrame(0.016f, draw);
    }
}

class PlainSaveBenchmark() : SaveBenchmark("saving 300 kB", null);

class DrawnSaveBenchmark() : SaveBenchmark("saving 300 kB in a frame that takes 10.00 ms to draw", () =>
{
    for (long start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalMilliseconds < 10;) ;
});

/// <summary>Measures start-up without drawing: reading all tables and loading all records.</summary>
class StartUpBenchmark() : Benchmark("start-up: tables and records of a returning player", 19)
{
    readonly PreferenceStore store = new();

    public override void Run()
    {
        using var host = new Host(new() { Store = store });
        GameStart.StartWithoutLoadingScreen(host);
    }
}

/// <summary>
/// Measures everything from the start of the process to the hall in its window. Each frame counts as a tenth of a second, so that pauses
/// that are made for the player's eyes hardly take any time.
/// </summary>
class HallArrivalBenchmark() : Benchmark("start-up: from the program's start to the hall")
{
    public const string ChildArgument = "go-to-the-hall";

    public override void Run()
    {
        using var game = Process.Start(Environment.ProcessPath!, [ChildArgument]);
        game.WaitForExit();
        if (game.ExitCode != 0) throw new InvalidOperationException("The game didn't reach the hall.");
    }

    public static void GoToHall()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new() { Audio = new(GameSounds.All) });
        using var window = new Window(host, "Bench", (540, 1080));
        UserModel.Instance.Data.lv = 12;
        GameStart.Start();
        while (!UIManager.Instance.IsOpen<UIHallView>()) window.RunFrame(0.1f);
    }
}

/// <summary>Measures loading all tables through their controllers, as at start-up.</summary>
class TablesBenchmark() : Benchmark("tables: load all", 49)
{
    public override void Run()
    {
        using var host = new Host(new());
        var game = GameController.Instance;
        game.LoadConfigs();
        while (!game.loadingMgr.IsLoadConfig()) host.RunFrame(0.016f);
    }
}
