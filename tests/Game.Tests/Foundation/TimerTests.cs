/*
 * Checks timers and the step queue in simulated time, which passes only when the driver runs
 * frames. Callbacks write words into a shared list, whose order is then compared. Callbacks that
 * throw are part of the tests: the failure has to stay within its own timer or step, and the
 * others must still run.
 */
namespace Tumbletray.Game.Tests;

public sealed class TimerTests : IDisposable
{
    readonly TestGame game = new();
    readonly List<string> heard = [];

    public void Dispose() => game.Dispose();

    TimerCallBack Say(string text) => _ => heard.Add(text);

    [Fact]
    public void TimersFireInOrderEvenIfOneFailsOrRemovesOthers()
    {
        Timer.DelayCallBack(0.1f, Say("one"));
        Timer.DelayCallBack(0.1f, _ => throw new InvalidOperationException("broken"));
        // This removes two timers of the same name that are due in the same frame and would come
        // right after it.
        Timer.DelayCallBack(0.1f, _ => Timer.DestroyTimer("ShowAni"));
        Timer.DelayCallBack(0.1f, Say("destroyed"), "ShowAni");
        Timer.DelayCallBack(0.1f, Say("destroyed"), "ShowAni");
        Timer.DelayCallBack(0.1f, Say("two"));
        Timer.CallBackOfIntervalTimer(0.05f, Say("again"), count: 3);
        game.Driver.RunSeconds(1);
        // The interval fires first at 0.05 seconds. Its second turn falls together with the delays
        // of 0.1 but comes after them, because it was created last.
        Assert.Equal(["again", "one", "two", "again", "again"], heard);
        Assert.Single(game.LoggedProblems);
    }

    [Fact]
    public void ResetTimerStartsItsDelayAgain()
    {
        Timer.DelayCallBack(2, Say("fired"), "delay");
        game.Driver.RunSeconds(1.5f);
        Timer.ResetTimer("delay");
        game.Driver.RunSeconds(1.9f);
        // After 3.4 seconds in all the delay of 2 would long be over, but only 1.9 have passed
        // since the reset.
        Assert.True(Timer.GetIsExistTimer("delay"));
        game.Driver.RunSeconds(0.2f);
        Assert.Equal(["fired"], heard);
    }

    [Fact]
    public void TimerThatRestartsItselfDoesNotBlockTheFrame()
    {
        int calls = 0;
        Again();
        game.Driver.RunFrames(2);
        // If a timer started by a callback could fire within the same frame, a delay of zero would
        // loop forever.
        Assert.InRange(calls, 2, 10_000);
        Timer.DestroyAllTimer(callsBack: true);
        int before = calls;
        game.Driver.RunFrames(2);
        Assert.Equal(before, calls);

        void Again() => Timer.DelayCallBack(0, _ =>
        {
            calls++;
            Again();
        });
    }

    [Fact]
    public void QueueContinuesAfterFailingAndEmptySteps()
    {
        var queue = new AsyncQueue { complete = () => heard.Add("complete") };
        Action stale = null!;
        queue.Add(next =>
        {
            heard.Add("waiting");
            stale = next;
            Timer.DelayCallBack(0.5f, _ => next());
        });
        queue.Add(_ => throw new InvalidOperationException("broken"));
        queue.AddParallel();
        // The step ends when its three parts have ended: one at once, one after 0.1 seconds and
        // one by throwing.
        queue.AddParallel(next => next(), next => Timer.DelayCallBack(0.1f, _ => next()), _ => throw new InvalidOperationException("broken"));
        queue.AddDelay(0.1f, () => heard.Add("yielded"));
        queue.Add(_ => heard.Add("last"));
        queue.Start();
        game.Driver.RunSeconds(0.4f);
        Assert.Equal(["waiting"], heard);
        game.Driver.RunSeconds(1);
        // The first step is over by now, so calling its continuation again must not end the step
        // that is current. That one never calls its own continuation and waits for EndStep.
        stale();
        Assert.Equal(["waiting", "yielded", "last"], heard);
        queue.EndStep();
        Assert.Equal("complete", heard[^1]);
        Assert.True(queue.IsIdle);
    }
}
