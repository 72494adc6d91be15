/*
 * Moves a Particles component through simulated time with a Driver, to check when its Ended event
 * is raised, and measures the memory that emitting and painting allocate on the test's thread.
 */
namespace Tumbletray.Engine.Tests;

public sealed class ParticlesTests : IDisposable
{
    static readonly ParticleSettings settings = new()
    {
        Sprites = [Sprite.Painted("dot", new(10), _ => Colour.White)], Burst = 5, Rate = 100, Duration = 0.5f, Lifetime = (0.2f, 0.4f), Speed = (10, 20),
    };

    readonly Host host = new(new());

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData(false, 0.85f, 1)] // emits for 0.5 s, and the last particle lives up to 0.4 s longer
    [InlineData(true, 3, 0)]
    public void EndedIsRaisedOnceWhenTheLastParticleIsGone(bool loops, float seconds, int expectedEnds)
    {
        int ended = 0;
        var particles = host.Screen.Add(new RectNode()).Add(new Particles(settings) { Loops = loops });
        particles.Ended += () => ended++;
        var driver = new Driver(host);
        // Stops just before the Duration of 0.5 s, so both cases must still emit.
        driver.RunSeconds(0.45f);
        Assert.True(particles.IsEmitting);
        Assert.Equal(0, ended);
        // Without loops, 0.45 + 0.85 = 1.3 s is well past the latest possible end at 0.5 + 0.4 =
        // 0.9 s. With loops, 3 s cover several durations without an end.
        driver.RunSeconds(seconds);
        Assert.Equal(expectedEnds, ended);
        Assert.Equal(loops, particles.IsPlaying);

        particles.Stop();
        // Longer than the longest lifetime of 0.4 s. The looping effect ends here for the first
        // time, while the other must not raise Ended again.
        driver.RunSeconds(0.5f);
        Assert.Equal(1, ended);

        // A pooled effect plays again when it is reactivated.
        particles.Node.Active = false;
        particles.Node.Active = true;
        Assert.True(particles.IsPlaying);
    }

    [Fact]
    public void EmittingParticlesAllocatesNoMemory()
    {
        host.Screen.Add(new RectNode { Components = [new Particles(settings) { Loops = true }] });
        var painter = new FramePainter();
        var driver = new Driver(host);
        // Warms up first, so that one-time allocations are over before the counter is read.
        for (int i = 0; i < 5; i++) RunFrames();
        long memory = GC.GetAllocatedBytesForCurrentThread();
        RunFrames();
        Assert.Equal(memory, GC.GetAllocatedBytesForCurrentThread());

        void RunFrames()
        {
            for (int i = 0; i < 200; i++)
            {
                driver.RunFrames(1);
                painter.Collect(host.Screen);
            }
        }
    }
}
