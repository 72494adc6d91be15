namespace Tumbletray.Game;

public delegate void TimerCallBack(params object[] arguments);

/// <summary>A pending call. To cancel it, pass it to <see cref="Timer.DestroyTimer(TimerEvent, bool)"/>.</summary>
public sealed class TimerEvent
{
    internal TimerEvent(float interval, bool ignoresTimeScale, int count, string? name, TimerCallBack callBack, object[] arguments)
    {
        Interval = interval;
        IgnoresTimeScale = ignoresTimeScale;
        Name = name;
        CallBack = callBack;
        Arguments = arguments;
        Count = RemainingCalls = count;
    }

    internal float Interval { get; }
    internal bool IgnoresTimeScale { get; }
    internal string? Name { get; }
    internal TimerCallBack CallBack { get; }
    internal object[] Arguments { get; }

    /// <summary>The number of calls; below 0 it repeats without end.</summary>
    internal int Count { get; }

    internal int RemainingCalls { get; set; }
    internal float Elapsed { get; set; }
    internal bool IsLive { get; set; } = true;
}

/// <summary>
/// Calls back after some seconds of game time, once or repeatedly. A pending call outlives the view that requested it, so give it a name
/// and destroy it when the view closes. Nodes and views use <see cref="Lifecycle.After"/> instead, which ends with them.
/// </summary>
public static class Timer
{
    public static TimerEvent DelayCallBack(float delay, TimerCallBack callBack, string? timerName = null, params object[] arguments) =>
        AddTimer(delay, ignoresTimeScale: false, count: 1, timerName, callBack, arguments);

    public static TimerEvent DelayCallBack(float delay, bool ignoresTimeScale, TimerCallBack callBack, params object[] arguments) =>
        AddTimer(delay, ignoresTimeScale, count: 1, name: null, callBack, arguments);

    /// <summary>Calls back repeatedly, at most once a frame.</summary>
    /// <param name="interval">The seconds between two calls.</param>
    /// <param name="count">The number of calls. Below 0, they repeat until the timer is destroyed.</param>
    public static TimerEvent CallBackOfIntervalTimer(float interval, TimerCallBack callBack, bool ignoresTimeScale = false,
        int count = -1, string? timerName = null, params object[] arguments) =>
        AddTimer(interval, ignoresTimeScale, count, timerName, callBack, arguments);

    public static bool GetIsExistTimer(string timerName) => Timers.FindByName(timerName).Any();

    /// <param name="callsBack">Whether the timer calls back once more, at once.</param>
    public static void DestroyTimer(TimerEvent timer, bool callsBack = false) => Timers.Destroy(timer, callsBack);

    public static void DestroyTimer(string timerName, bool callsBack = false)
    {
        foreach (var timer in Timers.FindByName(timerName).ToArray()) Timers.Destroy(timer, callsBack);
    }

    public static void DestroyAllTimer(bool callsBack = false) => Timers.DestroyAll(callsBack);

    /// <summary>Restarts a timer with its full delay and number of calls.</summary>
    public static void ResetTimer(TimerEvent timer)
    {
        timer.Elapsed = 0;
        timer.RemainingCalls = timer.Count;
    }

    public static void ResetTimer(string timerName)
    {
        foreach (var timer in Timers.FindByName(timerName)) ResetTimer(timer);
    }

    static TimerList Timers => Host.Current.Service<TimerList>(static timers =>
        Host.Current.World.Add(new Node("Timers") { Components = [timers] }));

    static TimerEvent AddTimer(float interval, bool ignoresTimeScale, int count, string? name, TimerCallBack callBack, object[] arguments)
    {
        var timer = new TimerEvent(interval, ignoresTimeScale, count, name, callBack, arguments);
        Timers.Add(timer);
        return timer;
    }
}

/// <summary>The pending calls of a game.</summary>
sealed class TimerList : Component
{
    /// <summary>
    /// The highest number of timers that can be added during a frame and still run in it. Running them at once keeps chains of short steps
    /// from lagging. The limit keeps an endless chain from blocking the frame.
    /// </summary>
    const int MaxAddedPerFrame = 1000;

    readonly Clock clock = Host.Current.Clock;
    readonly List<TimerEvent> timers = [];

    public void Add(TimerEvent timer) => timers.Add(timer);

    public IEnumerable<TimerEvent> FindByName(string name) => timers.Where(timer => timer.IsLive && timer.Name == name);

    protected override void OnUpdate()
    {
        // While a video is shown, everything pauses.
        if (clock.Scale == 0) return;
        for (int i = 0, end = EndIndex; i < timers.Count && i < end; i++)
            if (timers[i].IsLive) Advance(timers[i]);
        timers.RemoveAll(static timer => !timer.IsLive);
    }

    public void Destroy(TimerEvent timer, bool callsBack)
    {
        if (!timer.IsLive) return;
        timer.IsLive = false;
        if (callsBack) Call(timer);
    }

    public void DestroyAll(bool callsBack)
    {
        for (int i = 0, end = EndIndex; i < timers.Count && i < end; i++) Destroy(timers[i], callsBack);
        // Callbacks may have added more timers than the limit allows.
        foreach (var timer in timers) timer.IsLive = false;
    }

    /// <summary>The index from which on timers wait for the next frame.</summary>
    int EndIndex => timers.Count + MaxAddedPerFrame;

    void Advance(TimerEvent timer)
    {
        timer.Elapsed += timer.IgnoresTimeScale ? clock.RealDelta : clock.Delta;
        if (timer.Elapsed < timer.Interval) return;
        timer.Elapsed = 0;
        if (timer.RemainingCalls > 0) timer.RemainingCalls--;
        bool isLast = timer.RemainingCalls == 0;
        Call(timer);
        if (isLast) timer.IsLive = false;
    }

    static void Call(TimerEvent timer)
    {
        try
        {
            timer.CallBack(timer.Arguments);
        }
        catch (Exception e)
        {
            Guarded.LogFailure("timer", timer.CallBack, e);
        }
    }
}
