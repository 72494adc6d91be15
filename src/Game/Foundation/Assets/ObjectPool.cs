/*
 * Keeps used layout copies under a hidden node and lends them again instead of loading new ones.
 * Spawn takes the copy given back last, or loads one and ties it to the stack of its address
 * through a PooledCopy. That component records the layout's state at its first Lend, restores it
 * at every later one, and puts itself back on the stack in Return.
 */
namespace Tumbletray.Game;

/// <summary>Pools of idle copies of layouts, by address.</summary>
sealed class ObjectPool
{
    readonly Node home = Host.Current.World.Add(new Node("ObjectPools") { Active = false });
    readonly Dictionary<string, Stack<PooledCopy>> pools = [];

    public void Spawn(string path, Action<Node> call)
    {
        if (!pools.TryGetValue(path, out var idle)) pools.Add(path, idle = new());
        while (idle.TryPop(out var copy))
        {
            // A copy is destroyed together with the view that it was left in.
            if (copy.IsDestroyed) continue;
            copy.Lend(call);
            return;
        }
        ResManager.Instance.Load<Node>(path, Lend, () => Lend(StandIns.Layout()));

        void Lend(Node layout)
        {
            layout.Name = Path.GetFileNameWithoutExtension(path);
            var copy = layout.Add(new PooledCopy(idle, home));
            if (layout is Effect effect) effect.Ended += copy.Return;
            copy.Lend(call);
        }
    }
}

/// <summary>Marks a node as belonging to a pool and stores its initial state, which is restored for each new use.</summary>
sealed class PooledCopy(Stack<PooledCopy> idle, Node home) : Component
{
    readonly record struct State(Node Node, bool Active, Vector3 Position, Vector3 Scale, Vector3 Angles);

    readonly record struct RectState(RectNode Node, Anchor Anchor, Vector2 Pivot, Vector2 Offset, Vector2 Size, int? Order, float Alpha);

    State[] states = [];
    RectState[] rectStates = [];

    public void Lend(Action<Node> call)
    {
        // The state has to be taken before the caller gets the node, or the caller's changes would
        // become the state that later uses start from.
        if (states.Length == 0) Remember();
        else Restore();
        (Node is RectNode ? UIManager.Instance.CanvasOf(UILayer.Effect) : Host.Current.World).Add(Node);
        call(Node);
    }

    public void Return()
    {
        // A second Return is ignored: pushed twice, one copy could be lent to two callers at once.
        if (IsDestroyed || Node.Parent == home) return;
        foreach (var state in states) state.Node.StopTweens();
        home.Add(Node);
        idle.Push(this);
    }

    void Remember()
    {
        states = [.. Node.GetBelow<Node>().Select(node => new State(node, node.Active, node.Position, node.Scale, node.Angles))];
        rectStates =
        [
            .. Node.GetBelow<RectNode>()
                .Select(node => new RectState(node, node.Anchor, node.Pivot, node.Offset, node.Size, node.Order, node.Alpha)),
        ];
    }

    void Restore()
    {
        foreach (var (node, active, position, scale, angles) in states)
            (node.Active, node.Position, node.Scale, node.Angles) = (active, position, scale, angles);
        foreach (var (node, anchor, pivot, offset, size, order, alpha) in rectStates)
            (node.Anchor, node.Pivot, node.Offset, node.Size, node.Order, node.Alpha) = (anchor, pivot, offset, size, order, alpha);
    }
}
