/*
 * Checks tweens, sequences, shakes, repeated animations and routines on one node in a host's
 * world. Tests start motions, advance time with Play in frames of 0.05 seconds, and compare the
 * node with values worked out for that moment. Then callbacks stand for completion and Finally
 * callbacks for an end of whatever kind, so counting them shows how a motion ended. A
 * host.Tweens.Count of zero shows that nothing is left running.
 */
namespace Tumbletray.Engine.Tests;

public sealed class MotionTests : IDisposable
{
    readonly Host host = new(new());
    readonly Node node;

    public MotionTests() => node = host.World.Add(new Node());

    public void Dispose() => host.Dispose();

    void Play(float seconds)
    {
        // Rounding keeps an inexact quotient from dropping a frame, which would shift the values
        // the tests expect.
        for (int i = (int)MathF.Round(seconds / 0.05f); i > 0; i--) host.RunFrame(0.05f);
    }

    [Fact]
    public void NewMoveTweenReplacesTheOldOneButNotTheScaling()
    {
        bool isOldCompleted = false, hasOldEnded = false;
        node.MoveTo(new(10, 10, 0), 1, Ease.Linear).Then(() => isOldCompleted = true).Finally(() => hasOldEnded = true);
        node.ScaleTo(3, 1, Ease.Linear);
        Play(0.5f);
        Assert.Equal(5, node.Position.X, 0.01f);
        // This replaces the whole older move, its Y part too. Y therefore stays near 5 and doesn't
        // go on to 10, while the scaling reaches 3.
        node.MoveToX(0, 0.5f, Ease.Linear);
        Play(0.5f);
        Assert.Equal(0, node.Position.X, 0.01f);
        Assert.True(node.Position.Y < 6);
        Assert.Equal(3, node.Scale.X, 0.01f);
        Assert.True(hasOldEnded);
        Assert.False(isOldCompleted);
        Assert.Equal(0, host.Tweens.Count);

        // Of two tweens that start in the same frame, the later one wins too.
        node.MoveToX(100, 0.2f);
        node.MoveToX(7, 0.2f);
        Play(0.3f);
        Assert.Equal(7, node.Position.X, 0.01f);
    }

    [Fact]
    public void DelayedLoopingTweenCompletesExactlyOnce()
    {
        int completed = 0;
        // With pingPong each direction counts as one loop and the delay applies once: wait until
        // 0.2, reach 1 at 0.4, be back at 0 at 0.6.
        node.MoveToX(1, 0.2f, Ease.Linear).Delay(0.2f).Loop(2, pingPong: true).Then(() => completed++);
        Play(0.2f);
        Assert.Equal(0, node.Position.X, 0.01f);
        Play(0.2f);
        Assert.Equal(1, node.Position.X, 0.01f);
        Play(0.4f);
        Assert.Equal(0, node.Position.X, 0.01f);
        Assert.Equal(1, completed);
    }

    [Fact]
    public void DelayedTweenTakesItsStartValueAtOnce()
    {
        // From sets the value during the delay already, so the node doesn't show its old scale for
        // 0.2 seconds.
        node.ScaleTo(1, 0.2f, Ease.Linear).From(0).Delay(0.2f);
        node.MoveToX(1, 0.2f, Ease.Linear).Delay(0.2f);
        node.MoveToY(1, seconds: 0).From(3).Delay(0.2f);
        Play(0.05f);
        Assert.Equal(0, node.Scale.X);
        Assert.Equal(3, node.Position.Y);
        // The delayed move to 1 has no From and has not started. It must neither disturb this move
        // while it waits nor be cancelled by it, so X is 5 first and 1 at the end.
        node.MoveToX(5, 0);
        Play(0.15f);
        Assert.Equal(5, node.Position.X);
        Play(0.2f);
        Assert.Equal(1, node.Scale.X, 0.01f);
        Assert.Equal(1, node.Position.X, 0.01f);
        Assert.Equal(1, node.Position.Y);
    }

    [Fact]
    public void TweenEndsWhenItsTargetIsDestroyed()
    {
        int ended = 0;
        node.MoveToX(1, 1).Finally(() => ended++);
        // This tween changes no property of the node, but it still belongs to it and has to end
        // with it.
        node.TweenNumber(0, 5, 1, _ => { }).Finally(() => ended++);
        Play(0.1f);
        node.Destroy();
        Play(0.1f);
        Assert.Equal(2, ended);
        Assert.Equal(0, host.Tweens.Count);
    }

    [Fact]
    public void SequencePlaysInOrderAndLoopsFromItsStart()
    {
        List<string> calls = [];
        // One round takes 0.4 seconds. The joined move starts together with the way back, at 0.2,
        // and is over at 0.3, when X is halfway at 0.5.
        var sequence = new Sequence()
            .Append(node.MoveToX(1, 0.2f, Ease.Linear)).Call(() => calls.Add("there"))
            .Append(node.MoveToX(0, 0.2f, Ease.Linear)).Join(node.MoveToY(2, 0.1f, Ease.Linear))
            .Loop(2).Then(() => calls.Add("completed"));
        Play(0.3f);
        Assert.Equal(["there"], calls);
        Assert.Equal(0.5f, node.Position.X, 0.01f);
        Assert.Equal(2, node.Position.Y, 0.01f);
        Play(0.2f);
        // The second round is 0.1 seconds old, so Y must be back at its start value although no
        // tween moves it there.
        Assert.Equal(0, node.Position.Y, 0.01f);
        Play(0.5f);
        Assert.Equal(["there", "there", "completed"], calls);
        Assert.True(sequence.HasEnded);
        Assert.Equal(0, host.Tweens.Count);
    }

    [Fact]
    public void SequencesCanPlayBackwardsAndHaveTheirOwnEasing()
    {
        int calls = 0;
        // Forwards takes until 0.4 and backwards until 0.8. At 0.5 seconds the sequence is at its
        // position 0.3, where X is 2. The call sits at the turning point and must happen once, not
        // once per direction.
        new Sequence().Append(node.MoveToX(1, 0.2f, Ease.Linear)).Append(node.MoveToX(3, 0.2f, Ease.Linear)).Call(() => calls++).Loop(2, pingPong: true);
        var other = node.Add(new Node());
        new Sequence().Append(other.MoveToX(1, 0.2f, Ease.Linear)).Append(other.MoveToX(3, 0.2f, Ease.Linear)).Eased(Ease.InQuad);
        Play(0.2f);
        Assert.Equal(1, node.Position.X, 0.01f);
        // InQuad bends the time of the whole sequence: halfway through, 0.5 * 0.5 = 0.25 of 0.4
        // seconds is 0.1, the middle of the first move.
        Assert.Equal(0.5f, other.Position.X, 0.01f);
        Play(0.3f);
        Assert.Equal(2, node.Position.X, 0.01f);
        Assert.Equal(3, other.Position.X, 0.01f);
        Play(0.2f);
        Assert.Equal(0.5f, node.Position.X, 0.01f);
        Play(0.1f);
        Assert.Equal(0, node.Position.X, 0.01f);
        Assert.Equal(1, calls);
        Assert.Equal(0, host.Tweens.Count);
    }

    [Fact]
    public void FailingTweenDoesNotAffectOthers()
    {
        int ended = 0;
        // The exception ends the sequence, but its Finally callback still has to run and gives the
        // first of the two counts.
        new Sequence().Append(node.TweenNumber(0, 1, 1, _ => throw new InvalidOperationException("on purpose"))).Finally(() => ended++);
        var other = node.Add(new Node());
        Tween newer = default;
        // The callback reads newer when it runs, not now. It runs when the second move replaces
        // this one, and then stops the very tween that replaced it.
        other.MoveToX(1, 1).Finally(() => newer.Stop());
        Play(0.1f);
        newer = other.MoveToX(2, 1).Finally(() => ended++);
        // The replacement happens in this frame, after newer was assigned, so Stop finds the new
        // tween and ended becomes 2.
        Play(0.1f);
        Assert.Equal(2, ended);
        Assert.Equal(0, host.Tweens.Count);
        node.MoveToX(5, 0.1f);
        node.MoveToY(6, 0.1f);
        Play(0.1f);
        // Moves of X and Y don't replace each other, and both still work after the failure above.
        Assert.Equal(new(5, 6, 0), node.Position);
    }

    [Fact]
    public void OverlappingShakesReturnToTheRestPosition()
    {
        node.Position = new(3, 0, 0);
        node.ShakePosition(new(10, 0, 0), 0.4f);
        Play(0.15f);
        Assert.NotEqual(3, node.Position.X, 0.5f);
        // The node is displaced when this shake starts. Taking that position for the rest position
        // would leave it off by the displacement at the end.
        node.ShakePosition(new(10, 0, 0), 0.4f);
        Play(0.2f);
        node.ShakePosition(new(10, 0, 0), 5);
        Play(0.5f);
        // The last shake has about 4.5 seconds left, so stopping it has to bring the node back to
        // 3.
        node.StopTweens();
        Assert.Equal(3, node.Position.X, 0.001f);
    }

    [Fact]
    public void RepeatedAnimationRestartsFromRestWhenItsNodeIsReactivated()
    {
        // The function builds a new sequence for the node it is given. A round takes 0.4 seconds,
        // up to 2 and back to 1.
        node.Repeat(static node => new Sequence().Append(node.ScaleTo(2, 0.2f, Ease.Linear)).Append(node.ScaleTo(1, 0.2f, Ease.Linear)));
        Play(0.3f);
        Assert.Equal(1.5f, node.Scale.X, 0.01f);
        node.Active = false;
        node.Active = true;
        // Starting afresh, 0.5 seconds are one round and 0.1 more, which gives 1.5. Going on from
        // 0.3 would end at 0.8 with a scale of 1.
        Play(0.5f);
        Assert.Equal(1.5f, node.Scale.X, 0.01f);
        node.Active = false;
        Assert.Equal(Vector3.One, node.Scale);
        Assert.Equal(0, host.Tweens.Count);
    }

    [Fact]
    public void MoveAlongPassesItsPointsAtConstantSpeed()
    {
        Vector3 corner = new(2, 0, 0), end = new(2, 8, 0);
        node.WorldPosition = new(1, 0, 0);
        // The two parts are 1 and 8 units long. Equal time for both would make the steps of the
        // second eight times as long.
        node.MoveAlong([corner, end], 1);
        List<float> steps = [];
        float distanceToCorner = float.MaxValue;
        for (int i = 0; i < 20; i++)
        {
            var previous = node.Position;
            Play(0.05f);
            steps.Add(Vector3.Distance(previous, node.Position));
            distanceToCorner = MathF.Min(distanceToCorner, Vector3.Distance(node.Position, corner));
        }
        Assert.True(steps.Max() < steps.Min() * 1.2f, $"steps from {steps.Min()} to {steps.Max()}");
        // The path of about 9 units takes 20 frames, so a step is about 0.45 and some frame must
        // come within half of that of the corner.
        Assert.True(distanceToCorner < 0.25f);
        Assert.Equal(end, node.Position);
    }

    [Fact]
    public void RoutinesPauseWhileTheirNodeIsInactive()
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
            // The outer routine goes on only after the inner one has ended, so "inner" is logged
            // before "outer".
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
        // 0.1 of the 0.2 seconds had passed before the node was inactive, and the second in
        // between doesn't count. The exception that follows ends the routine.
        Play(0.3f);
        Assert.Equal(["start", "inner", "outer"], steps);
        Assert.True(routine.HasEnded);
        routine = node.Run(Outer());
        Play(0.1f);
        // Stopping must also end the inner routine that is being waited for, or "inner" would
        // still be added to the steps.
        node.StopRoutines();
        Play(0.3f);
        Assert.Equal("start", steps[^1]);
        Assert.True(routine.HasEnded);
    }

    [Fact]
    public void RunningTweensAllocateNoMemory()
    {
        // The tweens last 1000 seconds, so none ends or starts a new loop during the measurement.
        for (int i = 0; i < 300; i++) node.Add(new Node()).MoveTo(new(i, 0, 0), 1000, Ease.InOutSine).Loop(-1, pingPong: true);
        // These frames come before the measurement so that memory needed once, at the start, isn't
        // counted.
        Play(0.5f);
        long before = GC.GetAllocatedBytesForCurrentThread();
        // This makes 100 frames with 300 tweens, or 30,000 updates, so even one byte for each
        // would exceed the limit.
        Play(5);
        // The runtime itself allocates a little now and then. One object per tween and frame would be megabytes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000);
    }
}
