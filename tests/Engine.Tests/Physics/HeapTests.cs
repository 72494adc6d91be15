namespace Tumbletray.Engine.Tests;

public sealed class HeapTests
{
    static readonly Vector3 min = new(-2.5f, 0, -3), max = new(2.5f, 12, 3);

    [Fact]
    public void HeapSettlesTheSameWayEachTimeAndThenAllocatesNoMemory()
    {
        var positions = Settle();
        // A stone's origin is at its corner, so it can lie up to one stone's size outside the walls.
        Assert.All(positions, position => Assert.Equal(position, Vector3.Clamp(position, min - new Vector3(1), max + new Vector3(1))));
        Assert.InRange(positions.Max(position => position.Y), 1, 4);
        Assert.Equal(positions, Settle(draw: static () => { }));
    }

    /// <summary>Lets a heap of stones fall in a new game and returns where each one came to rest.</summary>
    /// <param name="draw">Called to draw each frame. A game that is drawn moves the stones on several threads.</param>
    static Vector3[] Settle(Action? draw = null)
    {
        using var host = new Host(new());
        host.World.Add(new ClosedBox(min, max));
        var random = new Random(3);
        var shapes = Enumerable.Range(0, 8).Select(_ => Stone(random)).ToArray();
        var stones = Enumerable.Range(0, 100).Select(i => host.World.Add(new Node
        {
            Position = new(i % 4 - 2, i / 16 * 0.8f + 0.1f, i / 4 % 4 * 1.3f - 2.7f),
            Angles = new(random.Next(360), random.Next(360), random.Next(360)),
            Components = [new Body(shapes[i % 8])],
        })).ToArray();
        for (int i = 0; i < 360 && !host.Physics.AllAsleep; i++) host.RunFrame(1 / 60f, draw);
        Assert.True(host.Physics.AllAsleep);

        // The first steps may still enlarge a buffer.
        Step(20);
        long allocatedBefore = GC.GetAllocatedBytesForCurrentThread();
        Step(80);
        Assert.Equal(allocatedBefore, GC.GetAllocatedBytesForCurrentThread());
        return Array.ConvertAll(stones, stone => stone.WorldPosition);

        void Step(int count)
        {
            for (int i = 0; i < count; i++)
            {
                host.Physics.Step();
                host.Physics.MoveNodes(0.5f);
            }
        }
    }

    static CollisionShape Stone(Random random)
    {
        var points = new Vector3[60];
        for (int i = 0; i < points.Length; i++) points[i] = new(random.NextSingle(), random.NextSingle(), random.NextSingle());
        return CollisionShape.ConvexHull(points).Scaled(0.8f);
    }
}
