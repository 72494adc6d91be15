using System.Collections.Concurrent;
using System.Reflection;

namespace Tumbletray.Engine;

/// <summary>
/// The hooks shared by nodes and components. Override those that you need; the others cost nothing. Order: created (once), enabled, start
/// (once, before the first frame), then the calls of every frame until disabled. If a hook throws, the exception is logged and the other
/// hooks still run.
/// </summary>
public abstract class Lifecycle
{
    [Flags]
    internal enum Hooks { None = 0, Start = 1, Update = 2, LateUpdate = 4, FixedUpdate = 8 }

    static readonly ConcurrentDictionary<Type, Hooks> hooksByType = new();

    bool created, started;
    List<Subscription>? subscriptions;

    internal Hooks OverriddenHooks { get; }

    private protected Lifecycle() => OverriddenHooks = hooksByType.GetOrAdd(GetType(), FindHooks);

    /// <summary>
    /// Whether this is in the running tree and active, with all its ancestors active as well. It is already true in
    /// <see cref="OnEnabled"/>, and already false in <see cref="OnDisabled"/>.
    /// </summary>
    public bool IsLive { get; private set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>Called once, when this first becomes live. Siblings and children can be looked up here.</summary>
    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    /// <summary>Called once, at the beginning of the first whole frame in which this is live.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnUpdate() { }

    /// <summary>Called every frame, after all updates, tweens and routines.</summary>
    protected virtual void OnLateUpdate() { }

    /// <summary>Called before each physics step.</summary>
    protected virtual void OnFixedUpdate() { }

    protected virtual void OnDisabled() { }

    protected virtual void OnDestroyed() { }

    /// <summary>
    /// Starts a routine. Its first step runs after the updates of this frame or of the next one. The routine pauses while this isn't live
    /// and stops when this is destroyed.
    /// </summary>
    public Routine Run(IEnumerator<Wait> steps) => Host.Current.Routines.Start(this, steps);

    /// <summary>
    /// Calls <paramref name="action"/> after a delay in seconds of game time. The delay pauses while this isn't live. If this is destroyed
    /// first, the call never comes.
    /// </summary>
    public Routine After(float seconds, Action action)
    {
        return Run(Later());

        IEnumerator<Wait> Later()
        {
            yield return seconds;
            action();
        }
    }

    /// <summary>
    /// Calls <paramref name="begin"/> each time this becomes live (now, if it already is) and <paramref name="end"/> each time it stops
    /// being live. Use it for subscriptions.
    /// </summary>
    public void WhileLive(Action begin, Action end)
    {
        var subscription = new Subscription(begin, end);
        (subscriptions ??= []).Add(subscription);
        if (IsLive) Begin(subscription);
    }

    sealed record Subscription(Action Begin, Action End)
    {
        public bool HasBegun { get; set; }
    }

    void Begin(Subscription subscription)
    {
        if (subscription.HasBegun) return;
        subscription.HasBegun = true;
        RunHook(subscription.Begin);
    }

    void End(Subscription subscription)
    {
        if (!subscription.HasBegun) return;
        subscription.HasBegun = false;
        RunHook(subscription.End);
    }

    public void StopRoutines() => Host.Current.Routines.StopAll(this);

    /// <summary>Calls the hooks for becoming live.</summary>
    internal void BeginLive()
    {
        if (IsLive || IsDestroyed) return;
        IsLive = true;
        if (!created)
        {
            created = true;
            RunHook(OnCreated);
            // The hook may have deactivated or destroyed this.
            if (!IsLive) return;
        }
        Host.Current.Hooks.Add(this, started ? OverriddenHooks & ~Hooks.Start : OverriddenHooks);
        // A subscription may deactivate or destroy this, too.
        for (int i = 0; i < subscriptions?.Count && IsLive; i++) Begin(subscriptions[i]);
        if (IsLive) RunHook(OnEnabled);
    }

    /// <summary>Calls the hooks for no longer being live.</summary>
    internal void EndLive()
    {
        if (!IsLive) return;
        IsLive = false;
        Host.Current.Hooks.Remove(this, OverriddenHooks);
        for (int i = 0; i < subscriptions?.Count; i++) End(subscriptions[i]);
        RunHook(OnDisabled);
    }

    /// <summary>Destroys this alone, without the nodes and components that belong to it.</summary>
    internal void DestroyThis()
    {
        if (IsDestroyed) return;
        EndLive();
        IsDestroyed = true;
        if (created) RunHook(OnDestroyed);
    }

    internal void Call(Hooks hook)
    {
        // The start hook has to come first. An object that becomes live in the middle of a frame gets it at the beginning of the next.
        if (!started && hook != Hooks.Start && (OverriddenHooks & Hooks.Start) != 0) return;
        try
        {
            switch (hook)
            {
                case Hooks.Start: started = true; OnStart(); break;
                case Hooks.Update: OnUpdate(); break;
                case Hooks.LateUpdate: OnLateUpdate(); break;
                case Hooks.FixedUpdate: OnFixedUpdate(); break;
            }
        }
        catch (Exception e)
        {
            LogFailure(hook.ToString(), e);
        }
    }

    void RunHook(Action hook)
    {
        try
        {
            hook();
        }
        catch (Exception e)
        {
            LogFailure(hook.Method.Name, e);
        }
    }

    void LogFailure(string hook, Exception e) => Log.Error("tree", $"{this}: {hook} failed", e);

    static Hooks FindHooks(Type type)
    {
        var found = Hooks.None;
        foreach (var (name, hook) in new[]
                 {
                     (nameof(OnStart), Hooks.Start), (nameof(OnUpdate), Hooks.Update),
                     (nameof(OnLateUpdate), Hooks.LateUpdate), (nameof(OnFixedUpdate), Hooks.FixedUpdate),
                 })
        {
            var method = type.GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes);
            if (method!.DeclaringType != typeof(Lifecycle)) found |= hook;
        }
        return found;
    }
}
