/*
 * Times queries to the Schedule singleton in a game that the base constructor starts and sets to
 * level 100. The constructor also queries all nodes once, so work done only on first use stays out
 * of the measurement. The derived classes repeat one query, go over all nodes, or refresh the
 * schedule first.
 */
using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>Measures queries to the schedule, which events and their buttons make all the time.</summary>
abstract class ScheduleBenchmark : Benchmark
{
    /// <summary>
    /// Kept in a field because Enum.GetValues makes a new array on each call.
    /// </summary>
    static readonly ScheduleNode[] nodes = Enum.GetValues<ScheduleNode>();

    readonly Host host = new(new());

    protected ScheduleBenchmark(string name) : base($"schedule: {name}", 99)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(100);
        QueryAllNodes();
    }

    protected static long QueryAllNodes()
    {
        var schedule = Schedule.Instance;
        long total = 0;
        foreach (var node in nodes)
            if (schedule.IsAvailable(node)) total += schedule.GetSecondsLeft(node);
        return total;
    }

    public override void Dispose() => host.Dispose();
}

class NodeQueryBenchmark() : ScheduleBenchmark("ask for a node, a million times")
{
    public override void Run()
    {
        var schedule = Schedule.Instance;
        // With a million queries, a median of 5 ms means 5 ns for each.
        for (int i = 0; i < 1_000_000; i++) schedule.GetOccurrence(ScheduleNode.ps_battlePass);
    }
}

class EveryNodeBenchmark() : ScheduleBenchmark("a thousand seconds' ticks over all nodes")
{
    public override void Run()
    {
        for (int i = 0; i < 1000; i++) QueryAllNodes();
    }
}

class HallReturnBenchmark() : ScheduleBenchmark("refresh everything when the player returns to the hall")
{
    public override void Run()
    {
        // The refresh comes first, so that the queries after it meet the refreshed schedule.
        Schedule.Instance.RefreshSchedule();
        QueryAllNodes();
        Schedule.Instance.FindDuePopUps();
    }
}
