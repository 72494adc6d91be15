namespace Tumbletray.Game;

/// <summary>Idle copies of layouts by their address.</summary>
sealed class ObjectPool
{
    readonly Node home = Host.Current.World.Add(new Node("ObjectPools") { Active = false });
    readonly Dictionary<string, Stack<PooledCopy>> pools = [];

    public void Spawn(string path, Action<Node> call)
    {
        if (!pools.TryGetValue(path, out var idle)) pools.Add(path, idle = new());
        while (idle.TryPop(out var copy))
        {
            // Some end with the view they were left in.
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

/// <summary>Marks a node as a pool's own and remembers what it was like when it was new.</summary>
sealed class PooledCopy(Stack<PooledCopy> idle, Node home) : Component
{
    readonly record struct State(Node Node, bool Active, Vector3 Position, Vector3 Scale, Vector3 Angles, Vector2 Size, float Alpha);

    State[] states = [];

    public void Lend(Action<Node> call)
    {
        if (states.Length == 0) states = [.. Node.GetBelow<Node>().Select(Remember)];
        else foreach (var state in states) Restore(state);
        (Node is RectNode ? UIManager.Instance.CanvasOf(UILayer.Effect) : Host.Current.World).Add(Node);
        call(Node);
    }

    public void Return()
    {
        if (IsDestroyed || Node.Parent == home) return;
        foreach (var state in states) state.Node.StopTweens();
        home.Add(Node);
        idle.Push(this);
    }

    static State Remember(Node node) => node is RectNode rect
        ? new(node, node.Active, new(rect.Offset, 0), node.Scale, node.Angles, rect.Size, rect.Alpha)
        : new(node, node.Active, node.Position, node.Scale, node.Angles, default, 1);

    static void Restore(in State state)
    {
        (state.Node.Active, state.Node.Scale, state.Node.Angles) = (state.Active, state.Scale, state.Angles);
        if (state.Node is RectNode rect) (rect.Offset, rect.Size, rect.Alpha) = (new(state.Position.X, state.Position.Y), state.Size, state.Alpha);
        else state.Node.Position = state.Position;
    }
}
