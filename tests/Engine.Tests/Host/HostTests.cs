using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine.Tests;

public class HostTests
{
    sealed class Counter : IDisposable
    {
        public int Count;

        public void Dispose() => Count = -1;
    }

    [Fact]
    public void EveryGameHasServicesOfItsOwnAndEndsThem()
    {
        Counter first;
        using (var host = new Host(new()))
        {
            first = host.Service<Counter>();
            first.Count++;
            Assert.Same(first, host.Service<Counter>());
        }
        Assert.Equal(-1, first.Count);
        using var next = new Host(new());
        Assert.Equal(0, next.Service<Counter>().Count);
    }

    [Fact]
    public void GameTimeStandsStillWhileAnAnswerIsUnderWay()
    {
        using var host = new Host(new());
        string told = "";
        host.World.Run(Ask());
        new Driver(host).Frames(3);
        Assert.Equal("42 in frame 2", told);

        IEnumerator<Wait> Ask()
        {
            var answer = Task.Delay(50).ContinueWith(_ => 42);
            yield return Wait.For(answer);
            told = $"{answer.Result} in frame {host.Clock.FrameCount}";
        }
    }

    [Fact]
    public void WhatAFrameSavedIsWrittenWhileItIsDrawn()
    {
        using var host = new Host(new());
        using var written = new ManualResetEventSlim();
        int times = 0;
        for (int i = 0; i < 3; i++) host.Store.SetString("record", () =>
        {
            times++;
            written.Set();
            return $"{Host.Current.Clock.FrameCount}";
        });
        bool drawnMeanwhile = false;
        host.Frame(0.016f, () => drawnMeanwhile = written.Wait(TimeSpan.FromSeconds(10)));
        Assert.True(drawnMeanwhile);
        Assert.Equal("1", host.Store.GetString("record"));
        Assert.Equal(1, times);
    }
}
