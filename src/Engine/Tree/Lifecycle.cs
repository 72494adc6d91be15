using System.Collections.Concurrent;
using System.Reflection;

namespace Tumbletray.Engine;

/// <summary>
/// The hooks that nodes and components share. Override what you need; what isn't overridden costs nothing.
/// Order: created once, enabled, start before the first frame, then a call every frame until disabled.
/// A hook that throws is logged and the others go on.
/// </summary>
public abstract class Lifecycle
{
    [Flags]
    internal enum Hooks { None = 0, Start = 1, Update = 2, LateUpdate = 4, FixedUpdate = 8 }

    static readonly ConcurrentDictionary<Type, Hooks> hooksByType = new();

    bool created, started;
    List<(Action Begin, Action End)>? whileLive;

    internal Hooks Overridden { get; }

    private protected Lifecycle() => Overridden = hooksByType.GetOrAdd(GetType(), FindHooks);

    /// <summary>True between enabled and disabled: in the running tree, with everything above it active.</summary>
    public bool IsLive { get; private set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>The first time it becomes live; the place to look at neighbours and children.</summary>
    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    /// <summary>Once, before its first frame.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnUpdate() { }

    /// <summary>Every frame after all updates, tweens and routines.</summary>
    protected virtual void OnLateUpdate() { }

    /// <summary>Before each physics step.</summary>
    protected virtual void OnFixedUpdate() { }

    protected virtual void OnDisabled() { }

    protected virtual void OnDestroyed() { }

    /// <summary>Starts a routine on the next frame; it rests while this isn't live and ends with it.</summary>
    public Routine Run(IEnumerator<Wait> steps) => Host.Current.Routines.Start(this, steps);

    /// <summary>Does something some seconds of game time later; it rests while this isn't live and never comes when this has ended.</summary>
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
    /// Begins something now or when this becomes live, ends it whenever it no longer is, and so on: what listens to others lets
    /// go of them by itself.
    /// </summary>
    public void WhileLive(Action begin, Action end)
    {
        (whileLive ??= []).Add((begin, end));
        if (IsLive) Guard(begin);
    }

    public void StopRoutines() => Host.Current.Routines.StopAll(this);

    internal void GoLive()
    {
        if (IsLive || IsDestroyed) return;
        IsLive = true;
        if (!created)
        {
            created = true;
            Guard(OnCreated);
            if (!IsLive) return;
        }
        Host.Current.Loop.Add(this, Overridden & ~(started ? Hooks.Start : Hooks.None));
        for (int i = 0; i < whileLive?.Count; i++) Guard(whileLive[i].Begin);
        Guard(OnEnabled);
    }

    internal void GoQuiet()
    {
        if (!IsLive) return;
        IsLive = false;
        Host.Current.Loop.Remove(this, Overridden);
        for (int i = 0; i < whileLive?.Count; i++) Guard(whileLive[i].End);
        Guard(OnDisabled);
    }

    internal void End()
    {
        if (IsDestroyed) return;
        GoQuiet();
        IsDestroyed = true;
        if (created) Guard(OnDestroyed);
    }

    internal void Call(Hooks hook)
    {
        // What comes to life in the middle of a frame has its first one next.
        if (!started && hook != Hooks.Start && (Overridden & Hooks.Start) != 0) return;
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
            Failed(hook.ToString(), e);
        }
    }

    void Guard(Action hook)
    {
        try
        {
            hook();
        }
        catch (Exception e)
        {
            Failed(hook.Method.Name, e);
        }
    }

    void Failed(string hook, Exception e) => Log.Error("tree", $"{this}: {hook} failed", e);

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
