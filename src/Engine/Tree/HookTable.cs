using static Tumbletray.Engine.Lifecycle;

namespace Tumbletray.Engine;

/// <summary>
/// The objects whose hooks are called once at the start, every frame or every physics step. Objects may be added and removed during the
/// calls.
/// </summary>
sealed class HookTable
{
    readonly Round start = new(Hooks.Start), update = new(Hooks.Update), late = new(Hooks.LateUpdate), step = new(Hooks.FixedUpdate);

    internal void Add(Lifecycle member, Hooks hooks)
    {
        foreach (var round in (ReadOnlySpan<Round>)[start, update, late, step])
            if ((hooks & round.Hook) != 0) round.Add(member);
    }

    internal void Remove(Lifecycle member, Hooks hooks)
    {
        foreach (var round in (ReadOnlySpan<Round>)[start, update, late, step])
            if ((hooks & round.Hook) != 0) round.Remove(member);
    }

    /// <summary>Objects that become live during the call are started as well.</summary>
    internal void Start() => start.Call(once: true);

    internal void Update() => update.Call();

    internal void LateUpdate() => late.Call();

    internal void FixedUpdate() => step.Call();

    sealed class Round(Hooks hook)
    {
        readonly List<Lifecycle?> members = [];
        readonly Dictionary<Lifecycle, int> places = [];
        int holes;
        bool running;

        internal Hooks Hook => hook;

        internal void Add(Lifecycle member)
        {
            if (places.TryAdd(member, members.Count)) members.Add(member);
        }

        internal void Remove(Lifecycle member)
        {
            if (!places.Remove(member, out int place)) return;
            members[place] = null;
            holes++;
        }

        internal void Call(bool once = false)
        {
            if (running) return;
            running = true;
            for (int i = 0, end = members.Count; i < (once ? members.Count : end); i++)
            {
                if (members[i] is not { } member) continue;
                if (once) Remove(member);
                member.Call(hook);
            }
            running = false;
            if (holes > 16 || holes == members.Count) Compact();
        }

        void Compact()
        {
            members.RemoveAll(member => member is null);
            holes = 0;
            for (int i = 0; i < members.Count; i++) places[members[i]!] = i;
        }
    }
}
