using static Tumbletray.Engine.Lifecycle;

namespace Tumbletray.Engine;

/// <summary>
/// The objects whose hooks are called once at the start, every frame or every physics step. Objects may be added and removed during the
/// calls.
/// </summary>
sealed class HookTable
{
    readonly HookList start = new(Hooks.Start, callsOnce: true), update = new(Hooks.Update), lateUpdate = new(Hooks.LateUpdate),
        fixedUpdate = new(Hooks.FixedUpdate);

    internal void Add(Lifecycle member, Hooks hooks)
    {
        foreach (var list in (ReadOnlySpan<HookList>)[start, update, lateUpdate, fixedUpdate])
            if ((hooks & list.Hook) != 0) list.Add(member);
    }

    internal void Remove(Lifecycle member, Hooks hooks)
    {
        foreach (var list in (ReadOnlySpan<HookList>)[start, update, lateUpdate, fixedUpdate])
            if ((hooks & list.Hook) != 0) list.Remove(member);
    }

    /// <summary>Objects that become live during the call are started as well.</summary>
    internal void Start() => start.Call();

    internal void Update() => update.Call();

    internal void LateUpdate() => lateUpdate.Call();

    internal void FixedUpdate() => fixedUpdate.Call();

    /// <param name="callsOnce">Whether each object is removed when it is called. Objects added during the calls are then called as well.</param>
    sealed class HookList(Hooks hook, bool callsOnce = false)
    {
        /// <summary>The objects in the order of their calls. Null takes the place of those that have been removed.</summary>
        readonly List<Lifecycle?> members = [];

        readonly Dictionary<Lifecycle, int> indices = [];
        int removedCount;
        bool isCalling;

        internal Hooks Hook => hook;

        internal void Add(Lifecycle member)
        {
            if (indices.TryAdd(member, members.Count)) members.Add(member);
        }

        internal void Remove(Lifecycle member)
        {
            if (!indices.Remove(member, out int index)) return;
            members[index] = null;
            removedCount++;
        }

        internal void Call()
        {
            // A hook may itself run a frame of the game. The inner frame skips this list.
            if (isCalling) return;
            isCalling = true;
            for (int i = 0, end = members.Count; i < (callsOnce ? members.Count : end); i++)
            {
                if (members[i] is not { } member) continue;
                if (callsOnce) Remove(member);
                member.Call(hook);
            }
            isCalling = false;
            // A few gaps cost less than closing them, which changes all indices.
            if (removedCount > 16 || removedCount == members.Count) Compact();
        }

        void Compact()
        {
            members.RemoveAll(member => member is null);
            removedCount = 0;
            for (int i = 0; i < members.Count; i++) indices[members[i]!] = i;
        }
    }
}
