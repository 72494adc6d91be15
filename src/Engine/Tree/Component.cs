namespace Tumbletray.Engine;

/// <summary>
/// A behaviour attached to a node. Find it with <see cref="Node.Get{T}"/>; switch it on and off with <see cref="Enabled"/>.
/// </summary>
public abstract class Component : Lifecycle
{
    Node? node;
    bool enabled = true;

    public Node Node => node ?? throw new InvalidOperationException($"{GetType().Name} isn't attached to a node yet.");

    public bool IsAttached => node is not null;

    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            if (node is not null) UpdateLive(node.IsLive);
        }
    }

    public override string ToString() => node is null ? GetType().Name : $"{GetType().Name} on {node}";

    internal void Attach(Node to)
    {
        if (node is not null) throw new InvalidOperationException($"{this} has a node already.");
        node = to;
    }

    internal void UpdateLive(bool isNodeLive)
    {
        if (enabled && isNodeLive) BeginLive();
        else EndLive();
    }
}
