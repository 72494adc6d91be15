namespace Tumbletray.Game;

/// <summary>A step of a queue. It ends when <paramref name="next"/> is called, in this frame or any later one.</summary>
public delegate void AsyncTaskCallback(Action next);

/// <summary>
/// Runs steps one after another: <see cref="push"/> them, then <see cref="callPlay"/>. Every step must call its "next" in
/// the end; one that fails counts as ended.
/// </summary>
public sealed class AsyncQueue
{
    readonly Queue<AsyncTaskCallback[]> waiting = new();

    /// <summary>What runs now; the "next" of anything else is ignored.</summary>
    AsyncTaskCallback[]? running;

    AsyncTaskCallback[]? starting;

    /// <summary>Called whenever the queue finds nothing more to run.</summary>
    public Action? complete;

    /// <summary>After each step that took its time it waits to be enabled again.</summary>
    public bool Pauses { get; init; }

    /// <summary>False keeps the next step from starting.</summary>
    public bool isEnable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value && waiting.Count > 0) callPlay();
        }
    } = true;

    public bool isProcessing => running is not null;

    /// <summary>The steps that haven't begun.</summary>
    internal IReadOnlyList<AsyncTaskCallback> Waiting => [.. waiting.SelectMany(static parts => parts)];

    public bool isStop => running is null && waiting.Count == 0;

    public void push(AsyncTaskCallback callback) => pushMulti(callback);

    /// <summary>A step that is left out if it isn't due any more when its turn comes: the player may have seen it by a button meanwhile.</summary>
    public void push(Func<bool> isDue, AsyncTaskCallback callback) => push(next =>
    {
        if (isDue()) callback(next);
        else next();
    });

    /// <summary>One step of several parts that start together; it ends with the last of them.</summary>
    public void pushMulti(params AsyncTaskCallback[] parts) => waiting.Enqueue(parts);

    public void yieldTime(float time, Action? callback = null) => push(next => Timer.DelayCallBack(time, _ =>
    {
        try
        {
            callback?.Invoke();
        }
        finally
        {
            next();
        }
    }));

    /// <summary>Starts the next step unless one is running.</summary>
    public void callPlay()
    {
        if (running is not null || !isEnable) return;
        if (waiting.TryDequeue(out var parts))
        {
            Start(parts);
            return;
        }
        DebugLog.LogClolor("当前任务完成", LogColor.green);
        if (complete is not null) Guarded.Run("queue", complete);
    }

    /// <summary>Ends the running step, whatever it is waiting for.</summary>
    public void step()
    {
        if (running is not null) End(running);
    }

    public void clear()
    {
        waiting.Clear();
        running = null;
    }

    /// <summary>An action that calls <paramref name="next"/> when it is called for the last of so many times.</summary>
    public static Action excuteTimes(int count, Action? next) => () =>
    {
        if (count-- == 1) next?.Invoke();
    };

    void Start(AsyncTaskCallback[] parts)
    {
        starting = running = parts;
        if (parts.Length == 0) End(parts);
        var partEnded = excuteTimes(parts.Length, () => End(parts));
        foreach (var part in parts)
        {
            var next = excuteTimes(1, partEnded);
            try
            {
                part(next);
            }
            catch (Exception e)
            {
                Guarded.Failed("queue", part, e);
                next();
            }
        }
        if (starting == parts) starting = null;
    }

    void End(AsyncTaskCallback[] parts)
    {
        if (running != parts) return;
        running = null;
        if (Pauses && starting != parts) isEnable = false;
        callPlay();
    }
}
