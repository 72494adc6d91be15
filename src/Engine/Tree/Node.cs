namespace Tumbletray.Engine;

/// <summary>
/// A thing in the world: a name, a place, ordered children and components. What isn't active, or hangs below
/// something inactive, costs nothing. The world is left-handed: x to the right, y up, z away from the viewer.
/// </summary>
public class Node : Lifecycle
{
    readonly List<Node> children = [];
    readonly List<Component> components = [];
    Vector3 position, scale = Vector3.One, angles;
    Quaternion rotation = Quaternion.Identity;
    Matrix4x4 world;
    bool moved = true, active = true;

    public Node() => Name = GetType().Name;

    public Node(string name) => Name = name;

    public string Name { get; set; }

    /// <summary>What cameras and casts select by, 0 to 31.</summary>
    public int Layer { get; set; }

    public Node? Parent { get; private set; }

    /// <summary>Setting them replaces the old ones; in initialisers they are written as a list.</summary>
    public IReadOnlyList<Node> Children
    {
        get => children;
        set
        {
            DestroyChildren();
            foreach (var child in value) Add(child);
        }
    }

    public IReadOnlyList<Component> Components
    {
        get => components;
        set
        {
            foreach (var component in value) Add(component);
        }
    }

    /// <summary>Its own switch; <see cref="Lifecycle.IsLive"/> tells whether everything above is on too.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            Follow();
            Parent?.ChildrenChanged();
        }
    }

    /// <summary>Something else hides it and all below: it lives on, but nobody draws it, and its cameras rest.</summary>
    public bool Covered { get; set; }

    /// <summary>What moves here and below by itself runs on though the game's time stands still or is scaled.</summary>
    public bool Unscaled { get; set; }

    /// <summary>Seconds of this frame, as they pass here.</summary>
    internal float Delta => IsUnscaled ? Host.Current.Clock.RealDelta : Host.Current.Clock.Delta;

    internal bool IsUnscaled
    {
        get
        {
            Node? node = this;
            while (node is { Unscaled: false }) node = node.Parent;
            return node is not null;
        }
    }

    /// <summary>It is live and nothing covers it.</summary>
    public bool IsSeen
    {
        get
        {
            Node? node = this;
            while (node is { Covered: false }) node = node.Parent;
            return IsLive && node is null;
        }
    }

    // Place

    /// <summary>Relative to the parent.</summary>
    public virtual Vector3 Position
    {
        get => position;
        set
        {
            position = value;
            Moved();
        }
    }

    public Quaternion Rotation
    {
        get => rotation;
        set
        {
            rotation = value;
            angles = ToAngles(value);
            Moved();
        }
    }

    /// <summary>Rotation in degrees, turned around z, then x, then y; keeps what it was given, also beyond 360.</summary>
    public Vector3 Angles
    {
        get => angles;
        set
        {
            angles = value;
            rotation = FromAngles(value);
            Moved();
        }
    }

    public Vector3 Scale
    {
        get => scale;
        set
        {
            scale = value;
            Moved();
        }
    }

    public ref readonly Matrix4x4 World
    {
        get
        {
            if (moved)
            {
                moved = false;
                Settle();
                var local = Matrix4x4.CreateScale(TurnsRound ? scale with { X = -scale.X } : scale) * Matrix4x4.CreateFromQuaternion(rotation);
                local.Translation = Position;
                world = Parent is null ? local : local * Parent.World;
            }
            return ref world;
        }
    }

    public Vector3 WorldPosition
    {
        get => World.Translation;
        set => Position = Parent is null ? value : Parent.FromWorld(value);
    }

    public Quaternion WorldRotation
    {
        get => Parent is null ? rotation : Quaternion.Normalize(Parent.WorldRotation * rotation);
        set => Rotation = Parent is null ? value : Quaternion.Inverse(Parent.WorldRotation) * value;
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, World);

    public Vector3 FromWorld(Vector3 point) =>
        Matrix4x4.Invert(World, out var back) ? Vector3.Transform(point, back) : Vector3.Zero;

    public static Quaternion FromAngles(Vector3 degrees)
    {
        const float degree = MathF.PI / 180;
        return Quaternion.CreateFromYawPitchRoll(degrees.Y * degree, degrees.X * degree, degrees.Z * degree);
    }

    public static Vector3 ToAngles(Quaternion q)
    {
        const float degree = 180 / MathF.PI;
        float sine = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1);
        return degree * (MathF.Abs(sine) > 0.9999f
            ? new Vector3(MathF.Asin(sine), 2 * MathF.Atan2(q.Y, q.W), 0)
            : new Vector3(MathF.Asin(sine),
                MathF.Atan2(2 * (q.X * q.Z + q.W * q.Y), 1 - 2 * (q.X * q.X + q.Y * q.Y)),
                MathF.Atan2(2 * (q.X * q.Y + q.W * q.Z), 1 - 2 * (q.X * q.X + q.Z * q.Z))));
    }

    /// <summary>Marks this node and all below as moved; whoever asks for a place next works it out anew.</summary>
    private protected void Moved()
    {
        if (moved) return;
        moved = true;
        foreach (var child in children) child.Moved();
    }

    /// <summary>Called before the place in the world is worked out.</summary>
    private protected virtual void Settle() { }

    /// <summary>What is below lies as in a mirror; see <see cref="RectNode.Mirrors"/>. Things of the world never do.</summary>
    public bool IsMirrored { get; private protected set; }

    /// <summary>It lies otherwise than its parent.</summary>
    private protected bool TurnsRound => IsMirrored != Parent is { IsMirrored: true };

    // Children and components

    public T Add<T>(T child) where T : Node
    {
        Insert(children.Count, child);
        return child;
    }

    public void Insert(int index, Node child)
    {
        if (child.IsDestroyed) throw new InvalidOperationException($"{child} is destroyed.");
        for (var above = this; above is not null; above = above.Parent)
            if (above == child) throw new InvalidOperationException($"{child} can't be put below itself.");
        if (child.Parent is { } old)
        {
            int from = old.children.IndexOf(child);
            old.children.RemoveAt(from);
            if (old == this && from < index) index--;
            old.ChildrenChanged();
        }
        children.Insert(index, child);
        child.Parent = this;
        child.moved = false;
        child.Moved();
        child.Follow();
        ChildrenChanged();
    }

    /// <summary>Takes the node out of the tree; it can be added again.</summary>
    public void Detach()
    {
        if (Parent is not { } parent) return;
        parent.children.Remove(this);
        Parent = null;
        Moved();
        Follow();
        parent.ChildrenChanged();
    }

    /// <summary>A child came, went, was switched or wants another size; layouts arrange themselves anew.</summary>
    private protected virtual void ChildrenChanged() { }

    internal void ChildResized() => ChildrenChanged();

    /// <summary>Becomes the last of its siblings, which is drawn above the others.</summary>
    public void MoveToFront() => Parent?.Add(this);

    public T Add<T>(T component, bool enabled = true) where T : Component
    {
        component.Attach(this);
        components.Add(component);
        component.Enabled = enabled;
        return component;
    }

    public T? Get<T>() where T : class
    {
        if (this is T self) return self;
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>The first one on this node or above.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>All on this node and below, also inactive ones, in drawing order.</summary>
    public IEnumerable<T> GetBelow<T>() where T : class
    {
        if (this is T self) yield return self;
        foreach (var component in components)
            if (component is T found) yield return found;
        foreach (var child in children)
            foreach (var found in child.GetBelow<T>()) yield return found;
    }

    // End

    /// <summary>Ends this node and all below, at once or after some seconds of game time.</summary>
    public void Destroy(float delay = 0)
    {
        if (delay > 0)
        {
            Host.Current.Clock.After(delay, () => Destroy());
            return;
        }
        if (IsDestroyed) return;
        Detach();
        EndAll();
    }

    public void DestroyChildren()
    {
        while (children.Count > 0) children[^1].Destroy();
    }

    void EndAll()
    {
        foreach (var child in children.ToArray()) child.EndAll();
        foreach (var component in components) component.End();
        End();
    }

    /// <summary>Goes live or quiet with what is above; children may come and go while their neighbours wake up.</summary>
    internal void Follow(bool parentLive)
    {
        bool live = active && parentLive;
        if (live == IsLive) return;
        if (!live)
        {
            for (int i = children.Count - 1; i >= 0; i--)
                if (i < children.Count) children[i].Follow(false);
            for (int i = components.Count - 1; i >= 0; i--) components[i].Follow(false);
            GoQuiet();
            return;
        }
        GoLive();
        for (int i = 0; i < components.Count && IsLive; i++) components[i].Follow(true);
        for (int i = 0; i < children.Count && IsLive; i++)
        {
            var child = children[i];
            child.Follow(true);
            if (i >= children.Count || children[i] != child) i = -1;
        }
    }

    void Follow() => Follow(Parent is { IsLive: true });

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";
}
