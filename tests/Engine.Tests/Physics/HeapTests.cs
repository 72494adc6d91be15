namespace Tumbletray.Engine.Tests;

public sealed class HeapTests
{
    static readonly Vector3 low = new(-2.5f, 0, -3), high = new(2.5f, 12, 3);

    [Fact]
    public void HeapSettlesTheSameWayEachTimeAndThenAllocatesNoMemory()
    {
        var places = Settle();
        // A stone's origin is at its corner, so it can lie up to one stone's size outside the walls.
        Assert.All(places, place => Assert.Equal(place, Vector3.Clamp(place, low - new Vector3(1), high + new Vector3(1))));
        Assert.InRange(places.Max(place => place.Y), 1, 4);
        Assert.Equal(places, Settle(draw: static () => { }));
    }

    /// <summary>Lets a heap of stones fall in a new game and returns where each one came to rest.</summary>
    /// <param name="draw">Called to draw each frame. A game that is drawn moves the stones on several threads.</param>
    static Vector3[] Settle(Action? draw = null)
    {
        using var host = new Host(new());
        host.World.Add(new ClosedBox(low, high));
        var random = new Random(3);
        var solids = Enumerable.Range(0, 8).Select(_ => Stone(random)).ToArray();
        var stones = Enumerable.Range(0, 100).Select(i => host.World.Add(new Node
        {
            Position = new(i % 4 - 2, i / 16 * 0.8f + 0.1f, i / 4 % 4 * 1.3f - 2.7f),
            Angles = new(random.Next(360), random.Next(360), random.Next(360)),
            Components = [new Body(solids[i % 8])],
        })).ToArray();
        for (int i = 0; i < 360 && !host.Physics.AllAsleep; i++) host.RunFrame(1 / 60f, draw);
        Assert.True(host.Physics.AllAsleep);

        long memory = 0;
        for (int i = 0; i < 100; i++)
        {
            if (i == 20) memory = GC.GetAllocatedBytesForCurrentThread();
            host.Physics.Step();
            host.Physics.MoveNodes(0.5f);
        }
        Assert.Equal(memory, GC.GetAllocatedBytesForCurrentThread());
        return Array.ConvertAll(stones, stone => stone.WorldPosition);
    }

    static CollisionShape Stone(Random random)
    {
        var points = new Vector3[60];
        for (int i = 0; i < points.Length; i++) points[i] = new(random.NextSingle(), random.NextSingle(), random.NextSingle());
        return CollisionShape.ConvexHull(points).Scaled(0.8f);
    }
}
