/*
 * Allocates and frees random rectangles in a ShelfPacker, with a list of those in use as the
 * reference for overlaps, and finally frees them all to see whether the space becomes whole again.
 */
namespace Tumbletray.Engine.Tests;

public class ShelfPackerTests
{
    [Fact]
    public void RectanglesNeverOverlapAndGiveBackAllTheirSpace()
    {
        // The fixed seed repeats the same sequence in each run on the same runtime.
        var random = new Random(3);
        var packer = new ShelfPacker(256, 256);
        var allocated = new List<(int X, int Y, int W, int H)>();
        int refused = 0;
        for (int i = 0; i < 5000; i++)
        {
            int w = random.Next(1, 60), h = random.Next(1, 60);
            if (random.Next(2) == 0 && allocated.Count > 0)
            {
                int freed = random.Next(allocated.Count);
                packer.Free(allocated[freed].X, allocated[freed].Y, allocated[freed].W);
                allocated.RemoveAt(freed);
            }
            else if (packer.TryAllocate(w, h, out int x, out int y))
            {
                Assert.True(x >= 0 && y >= 0 && x + w <= 256 && y + h <= 256);
                // Rectangles may touch: one that ends at x = 20 doesn't overlap one that starts
                // there.
                Assert.DoesNotContain(allocated, other => x < other.X + other.W && other.X < x + w && y < other.Y + other.H && other.Y < y + h);
                allocated.Add((x, y, w, h));
            }
            else refused++;
        }
        Assert.True(refused > 0, "the packer was never full: the test proves nothing");

        foreach (var (x, y, w, _) in allocated) packer.Free(x, y, w);
        // Succeeds only if no leftover shelf or gap still divides the area.
        Assert.True(packer.TryAllocate(256, 256, out _, out _));
    }
}
