using System.Diagnostics;
using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>Runs beside a game that saves to a disk.</summary>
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
        for (int i = 0; i < 100; i++) EventGlobal.AddEvent(EventEnum.UpdateAcitityTime, _ => calls++);
    }

    public override void Run()
    {
        for (int i = 0; i < 1000; i++) EventGlobal.DispatchEvent(EventEnum.UpdateAcitityTime);
    }
}

/// <summary>A record as long as the longest in the game.</summary>
class BoardModel : BaseModel<BoardModel, List<BoardModel.Row>>
{
    public record Row(string Name, int Place, long Score, bool IsFriend, int[] Frames);

    public override void InitData() =>
        localData = [.. Enumerable.Range(0, 3600).Select(i => new Row($"Player {i}", i, i * 9973L, i % 3 == 0, [i, 0]))];
}

abstract class SaveBenchmark(string name, Action? draw) : GameBenchmark(name)
{
    public override void Run()
    {
        var rows = BoardModel.Instance.Data;
        rows[0] = rows[0] with { Score = rows[0].Score + 1 };
        BoardModel.Instance.SaveData();
        Host.Frame(0.016f, draw);
    }
}

class PlainSaveBenchmark() : SaveBenchmark("saving 300 kB", null);

class DrawnSaveBenchmark() : SaveBenchmark("saving 300 kB in a frame that takes 10.00 ms to draw", () =>
{
    for (long start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalMilliseconds < 10;) ;
});

/// <summary>The road to the hall without any picture: all tables are read, all records loaded.</summary>
class StartUpBenchmark : Benchmark
{
    readonly PreferenceStore store = new();

    public StartUpBenchmark() : base("start-up: tables and records of a returning player", 19) => DebugLog.Init(isDebug: false);

    public override void Run()
    {
        using var host = new Host(new() { Store = store });
        var game = GameController.Instance;
        game.StartUp();
        while (!game.loadingMgr._loadingDone) host.Frame(0.016f);
        game.InitCompelted();
    }
}

/// <summary>All files that start-up fetches, through their controllers, until the last one has arrived.</summary>
class TablesBenchmark : Benchmark
{
    public TablesBenchmark() : base("tables: load all", 49) => DebugLog.Init(isDebug: false);

    public override void Run()
    {
        using var host = new Host(new());
        var game = GameController.Instance;
        game.LoadConfigs();
        while (!game.loadingMgr.IsLoadConfig()) host.Frame(0.016f);
    }
}
