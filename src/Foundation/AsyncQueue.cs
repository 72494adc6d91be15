namespace Tumbletray.Game;

/// <summary>
/// A step of an <see cref="AsyncQueue"/>. The step ends when <paramref name="next"/> is called, in the same frame or later.
/// </summary>
public delegate void AsyncTaskCallback(Action next);

/// <summary>
/// Runs steps one after another, once <see cref="Start"/> is called. Every step must call its "next" eventually. A step that throws counts
/// as ended.
/// </summary>
public sealed class AsyncQueue
{
    readonly Queue<AsyncTaskCallback[]> pending = new();

    /// <summary>The parts of the running step. A call of "next" from any other step is ignored.</summary>
    AsyncTaskCallback[]? running;

    /// <summary>
    /// The step whose parts are being started right now. If it ends already, it had nothing to show, and the queue doesn't pause after it.
    /// </summary>
    AsyncTaskCallback[]? starting;

    /// <summary>Called whenever the queue has run out of steps.</summary>
    public Action? complete;

    /// <summary>
    /// Whether the queue disables itself after each step, except after steps that end at once. It goes on when <see cref="IsEnabled"/> is
    /// set again.
    /// </summary>
    public bool PausesAfterEachStep { get; init; }

    /// <summary>Whether the next step may start. Setting this to true continues the queue.</summary>
    public bool IsEnabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value && pending.Count > 0) Start();
        }
    } = true;

    /// <summary>The steps that haven't begun. A step of several parts is listed as several steps.</summary>
    internal IReadOnlyList<AsyncTaskCallback> PendingSteps => [.. pending.SelectMany(static parts => parts)];

    /// <summary>Whether no step is running or still to come.</summary>
    public bool IsIdle => running is null && pending.Count == 0;

    public void Add(AsyncTaskCallback step) => AddParallel(step);

    /// <summary>
    /// Adds a step that is skipped if <paramref name="isDue"/> returns false when its turn comes, for example because the player has opened
    /// the same view with a button.
    /// </summary>
    public void Add(Func<bool> isDue, AsyncTaskCallback step) => Add(next =>
    {
        if (isDue()) step(next);
        else next();
    });

    /// <summary>Adds a step of several parts that start together. The step ends when all parts have ended.</summary>
    public void AddParallel(params AsyncTaskCallback[] parts) => pending.Enqueue(parts);

    /// <summary>Adds a step that only waits.</summary>
    /// <param name="seconds">The seconds of game time.</param>
    /// <param name="onEnd">Called at the end of that time.</param>
    public void AddDelay(float seconds, Action? onEnd = null) => Add(next => Timer.DelayCallBack(seconds, _ =>
    {
        try
        {
            onEnd?.Invoke();
        }
        finally
        {
            next();
        }
    }));

    /// <summary>Starts the next step unless one is running.</summary>
    public void Start()
    {
        if (running is not null || !IsEnabled) return;
        if (pending.TryDequeue(out var parts))
        {
            StartStep(parts);
            return;
        }
        // The log says that all steps have ended.
        DebugLog.LogClolor("当前任务完成", LogColor.green);
        if (complete is not null) Guarded.Run("queue", complete);
    }

    /// <summary>Ends the running step early, whatever it is waiting for.</summary>
    public void EndStep()
    {
        if (running is not null) EndStep(running);
    }

    /// <summary>Drops all steps. When the running step ends, nothing follows.</summary>
    public void Clear()
    {
        pending.Clear();
        running = null;
    }

    /// <summary>
    /// Returns an action that counts its calls. The call with the number <paramref name="calls"/> calls <paramref name="onLastCall"/>. Later
    /// calls do nothing.
    /// </summary>
    public static Action CreateCallCounter(int calls, Action? onLastCall) => () =>
    {
        calls--;
        if (calls == 0) onLastCall?.Invoke();
    };

    void StartStep(AsyncTaskCallback[] parts)
    {
        running = parts;
        starting = parts;
        var partEnded = CreateCallCounter(calls: parts.Length, onLastCall: () => EndStep(parts));
        foreach (var part in parts)
        {
            // Only the first call of "next" counts.
            var next = CreateCallCounter(calls: 1, onLastCall: partEnded);
            try
            {
                part(next);
            }
            catch (Exception e)
            {
                Guarded.LogFailure("queue", part, e);
                next();
            }
        }
        // A step without parts has nothing that could call "next".
        if (parts.Length == 0) EndStep(parts);
        starting = null;
    }

    void EndStep(AsyncTaskCallback[] parts)
    {
        if (running != parts) return;
        running = null;
        if (PausesAfterEachStep && starting != parts) IsEnabled = false;
        Start();
    }

    [Obsolete("Use Add")] public void push(AsyncTaskCallback callback) => Add(callback);
    [Obsolete("Use AddParallel")] public void pushMulti(params AsyncTaskCallback[] parts) => AddParallel(parts);
    [Obsolete("Use AddDelay")] public void yieldTime(float time, Action? callback = null) => AddDelay(time, callback);
    [Obsolete("Use Start")] public void callPlay() => Start();
    [Obsolete("Use EndStep")] public void step() => EndStep();
    [Obsolete("Use Clear")] public void clear() => Clear();
    [Obsolete("Use IsEnabled")] public bool isEnable { get => IsEnabled; set => IsEnabled = value; }
    [Obsolete("Use IsIdle")] public bool isProcessing => running is not null;
    [Obsolete("Use IsIdle")] public bool isStop => IsIdle;
    [Obsolete("Use CreateCallCounter")] public static Action excuteTimes(int count, Action? next) => CreateCallCounter(count, next);
}
