using System.Numerics;

namespace Tumbletray.Engine.Tests;

public sealed class MotionTests : IDisposable
{
    readonly Host host = new(new());
    readonly Node node;

    public MotionTests() => node = host.World.Add(new Node());

    public void Dispose() => host.Dispose();

    void Play(float seconds)
    {
        for (int i = (int)MathF.Round(seconds / 0.05f); i > 0; i--) host.Frame(0.05f);
    }

    [Fact]
    public void ANewTweenTakesOverAndOnlyItsOwnAxis()
    {
        bool oldDone = false, oldOver = false;
        node.MoveTo(new(10, 10, 0), 1, Ease.Linear).Then(() => oldDone = true).Finally(() => oldOver = true);
        node.ScaleTo(3, 1, Ease.Linear);
        Play(0.5f);
        Assert.Equal(5, node.Position.X, 0.01f);
        node.MoveToX(0, 0.5f, Ease.Linear);
        Play(0.5f);
        Assert.Equal(0, node.Position.X, 0.01f);
        Assert.True(node.Position.Y < 6);
        Assert.Equal(3, node.Scale.X, 0.01f);
        Assert.True(oldOver && !oldDone);
        Assert.Equal(0, host.Tweens.Count);
    }

    [Fact]
    public void TweensWaitLoopAndCompleteExactlyOnce()
    {
        int done = 0;
        node.MoveToX(1, 0.2f, Ease.Linear).Delay(0.2f).Loop(2, back: true).Then(() => done++);
        Play(0.2f);
        Assert.Equal(0, node.Position.X, 0.01f);
        Play(0.2f);
        Assert.Equal(1, node.Position.X, 0.01f);
        Play(0.4f);
        Assert.Equal(0, node.Position.X, 0.01f);
        Assert.Equal(1, done);
    }

    [Fact]
    public void ATweenEndsWithItsTarget()
    {
        int over = 0;
        node.MoveToX(1, 1).Finally(() => over++);
        node.Count(0, 5, 1, _ => { }).Finally(() => over++);
        Play(0.1f);
        node.Destroy();
        Play(0.1f);
        Assert.Equal((2, 0), (over, host.Tweens.Count));
    }

    [Fact]
    public void ASequencePlaysInOrderAndLoopsFromItsStart()
    {
        List<string> calls = [];
        var sequence = new Sequence()
            .Append(node.MoveToX(1, 0.2f, Ease.Linear)).Call(() => calls.Add("there"))
            .Append(node.MoveToX(0, 0.2f, Ease.Linear)).Join(node.MoveToY(2, 0.1f, Ease.Linear))
            .Loop(2).Then(() => calls.Add("done"));
        Play(0.3f);
        Assert.Equal(["there"], calls);
        Assert.Equal(0.5f, node.Position.X, 0.01f);
        Assert.Equal(2, node.Position.Y, 0.01f);
        Play(0.2f);
        Assert.Equal(0, node.Position.Y, 0.01f);
        Play(0.5f);
        Assert.Equal(["there", "there", "done"], calls);
        Assert.True(sequence.IsOver);
        Assert.Equal(0, host.Tweens.Count);
    }

    [Fact]
    public void RoutinesWaitAndRestWithTheirNode()
    {
        List<string> steps = [];
        IEnumerator<Wait> Inner()
        {
            yield return 0.2f;
            steps.Add("inner");
        }
        IEnumerator<Wait> Outer()
        {
            steps.Add("start");
            yield return Wait.For(Inner());
            steps.Add("outer");
            yield return Wait.Frame;
            throw new InvalidOperationException("on purpose");
        }
        var routine = node.Run(Outer());
        Play(0.1f);
        node.Active = false;
        Play(1);
        Assert.Equal(["start"], steps);
        node.Active = true;
        Play(0.3f);
        Assert.Equal(["start", "inner", "outer"], steps);
        Assert.True(routine.IsOver);
    }

    [Fact]
    public void RunningTweensMakeNoGarbage()
    {
        for (int i = 0; i < 300; i++) node.Add(new Node()).MoveTo(new(i, 0, 0), 1000, Ease.InOutSine).Loop(-1, back: true);
        Play(0.5f);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Play(5);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
