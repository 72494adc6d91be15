/*
 * Times physics frames over 300 bodies in a closed box. The base class builds and fills the host
 * when Host is first read, and Drop puts the objects back into the air. One benchmark drops them
 * again every 100 steps, while the other lets them come to rest.
 */
namespace Tumbletray.Tools;

/// <summary>300 objects on a board, dropped from heights of up to eight units.</summary>
abstract class HeapBenchmark(string name, int rounds) : Benchmark(name, rounds)
{
    readonly List<Node> things = [];
    Host? host;

    /// <summary>
    /// Made on first use, so a benchmark that is created only to read its name costs no host.
    /// </summary>
    protected Host Host => host ??= Fill(new(new()));

    public override void Dispose() => host?.Dispose();

    Host Fill(Host host)
    {
        host.World.Add(new ClosedBox(new(-2.5f, 0, -3.25f), new(2.5f, 15, 3.25f)));
        // AsOrdered keeps the order of the models despite the parallel baking, so object i gets
        // the same shape in each run.
        var solids = ClayModels.All.Values.Take(15).AsParallel().AsOrdered()
            .Select(clay => CollisionShape.ConvexHull(ClayMesher.Bake(clay).Hull).Scaled(0.42f)).ToArray();
        for (int i = 0; i < 300; i++) things.Add(host.World.Add(new Node { Components = [new Body(solids[i % solids.Length])] }));
        Drop();
        return host;
    }

    protected void Drop()
    {
        // The fixed seed gives the same places and angles at every drop.
        var random = new Random(5);
        for (int i = 0; i < things.Count; i++)
        {
            // i / 30 is an integer division, so 30 objects share a height. The last ones have 299
            // / 30 = 9 and start at 0.6 + 9 × 0.8 = 7.8.
            things[i].Position = new(random.NextSingle() * 4.2f - 2.1f, 0.6f + i / 30 * 0.8f, random.NextSingle() * 5.7f - 2.85f);
            things[i].Angles = new(random.Next(360), random.Next(360), random.Next(360));
        }
    }
}

class FallingHeapBenchmark() : HeapBenchmark("physics: a step of 300 things that fall and settle", 500)
{
    int step;

    public override void Run()
    {
        if (++step % 100 == 0) Drop();
        Host.RunFrame(Clock.Step, draw: static () => { });
    }
}

class SleepingHeapBenchmark() : HeapBenchmark("physics: a step of 300 things at rest", 500)
{
    public override void Run()
    {
        // The first call, during the warm-up, runs until the heap has settled. Later calls take
        // one frame each, as long as everything stays asleep.
        do Host.RunFrame(Clock.Step);
        while (!Host.Physics.AllAsleep);
    }
}
