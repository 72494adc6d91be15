/*
 * Keeps used layout nodes for reuse, with one stack of idle copies per address. Spawn pops a copy
 * or loads a new layout, and attaches a PooledCopy that holds the same stack. StartUse saves or
 * restores the node's state, places the node and hands it to the caller. ReturnToPool pushes the
 * copy back, ready for the next Spawn of that address.
 */
namespace Tumbletray.Game;

/// <summary>Pools of idle copies of layouts, by address.</summary>
sealed class ObjectPool
{
    readonly Node idleParent = Host.Current.World.Add(new Node("ObjectPools") { Active = false });
    readonly Dictionary<string, Stack<PooledCopy>> pools = [];

    public void Spawn(string address, Action<Node> onReady)
    {
        if (!pools.TryGetValue(address, out var idle)) pools.Add(address, idle = new());
        while (idle.TryPop(out var copy))
        {
            // A copy is destroyed together with the view that it was left in.
            if (copy.IsDestroyed) continue;
            copy.StartUse(onReady);
            return;
        }
        // If loading fails, the placeholder becomes a pooled copy under this address too, so once
        // returned it is handed out again without another load.
        ResManager.Instance.Load<Node>(address, UseNewCopy, onFailed: () => UseNewCopy(Placeholders.Layout()));

        void UseNewCopy(Node layout)
        {
            layout.Name = Path.GetFileNameWithoutExtension(address);
            var copy = layout.Add(new PooledCopy(idle, idleParent));
            // Subscribed here because this runs once per copy. In StartUse, each reuse would add
            // another handler.
            if (layout is Effect effect) effect.Ended += copy.ReturnToPool;
            copy.StartUse(onReady);
        }
    }
}

/// <summary>Marks a node as belonging to a pool and stores its initial state, which is restored for each new use.</summary>
sealed class PooledCopy(Stack<PooledCopy> idle, Node idleParent) : Component
{
    readonly record struct State(Node Node, bool Active, Vector3 Position, Vector3 Scale, Vector3 Angles);

    readonly record struct RectState(RectNode Node, Anchor Anchor, Vector2 Pivot, Vector2 Offset, Vector2 Size, int? Order, float Alpha);

    State[] states = [];
    RectState[] rectStates = [];

    public void StartUse(Action<Node> onReady)
    {
        bool isFirstUse = states.Length == 0;
        if (isFirstUse) SaveState();
        else RestoreState();
        (Node is RectNode ? UIManager.Instance.CanvasOf(UILayer.Effect) : Host.Current.World).Add(Node);
        // Comes last, so that the caller's changes are neither saved as initial state nor
        // overwritten by the restore.
        onReady(Node);
    }

    public void ReturnToPool()
    {
        // A second return does nothing. Otherwise the copy would be on the stack twice, and two
        // callers could get the same node.
        if (IsDestroyed || Node.Parent == idleParent) return;
        // A tween that kept running could change values after RestoreState has reset them.
        foreach (var state in states) state.Node.StopTweens();
        idleParent.Add(Node);
        idle.Push(this);
    }

    void SaveState()
    {
        states = [.. Node.Descendants<Node>().Select(node => new State(node, node.Active, node.Position, node.Scale, node.Angles))];
        rectStates =
        [
            .. Node.Descendants<RectNode>()
                .Select(node => new RectState(node, node.Anchor, node.Pivot, node.Offset, node.Size, node.Order, node.Alpha)),
        ];
    }

    void RestoreState()
    {
        foreach (var (node, active, position, scale, angles) in states)
        {
            node.Active = active;
            node.Position = position;
            node.Scale = scale;
            node.Angles = angles;
        }
        foreach (var (node, anchor, pivot, offset, size, order, alpha) in rectStates)
        {
            node.Anchor = anchor;
            node.Pivot = pivot;
            node.Offset = offset;
            node.Size = size;
            node.Order = order;
            node.Alpha = alpha;
        }
    }
}
