namespace Tumbletray.Engine;

/// <summary>
/// A node of the scene tree: a name, a transform, ordered children and components. Inactive nodes, and all nodes below them, cost nothing.
/// World space is left-handed: x points right, y up and z away from the viewer.
/// </summary>
public class Node : Lifecycle
{
    readonly List<Node> children = [];
    readonly List<Component> components = [];
    Vector3 position, scale = Vector3.One, angles;
    Quaternion rotation = Quaternion.Identity;
    Matrix4x4 world;
    bool isTransformOutdated = true, active = true;

    public Node() => Name = GetType().Name;

    public Node(string name) => Name = name;

    public string Name { get; set; }

    /// <summary>The layer, from 0 to 31, by which cameras and ray casts select nodes.</summary>
    public int Layer { get; set; }

    public Node? Parent { get; private set; }

    /// <summary>Setting this destroys the previous children.</summary>
    public IReadOnlyList<Node> Children
    {
        get => children;
        set
        {
            DestroyChildren();
            foreach (var child in value) Add(child);
        }
    }

    /// <summary>Setting this adds to the previous components.</summary>
    public IReadOnlyList<Component> Components
    {
        get => components;
        set
        {
            foreach (var component in value) Add(component);
        }
    }

    /// <summary>Whether this node itself is switched on. <see cref="Lifecycle.IsLive"/> also takes its ancestors into account.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            UpdateLive();
            Parent?.OnChildrenChanged();
        }
    }

    /// <summary>Whether something hides this subtree completely. It keeps updating, but isn't drawn, and its cameras pause.</summary>
    public bool IsCovered { get; set; }

    /// <summary>
    /// Whether particles, clips and repeated animations in this subtree use real time, so that they continue while the game is paused or
    /// slowed down. For a single tween there is <see cref="Tween.Unscaled"/>.
    /// </summary>
    public bool Unscaled { get; set; }

    /// <summary>The length of this frame in seconds, scaled or not depending on <see cref="Unscaled"/>.</summary>
    internal float Delta => IsUnscaled ? Host.Current.Clock.RealDelta : Host.Current.Clock.Delta;

    /// <summary>Whether this or an ancestor is <see cref="Unscaled"/>.</summary>
    internal bool IsUnscaled
    {
        get
        {
            Node? node = this;
            while (node is { Unscaled: false }) node = node.Parent;
            return node is not null;
        }
    }

    /// <summary>Whether this is live, and neither this nor an ancestor is <see cref="IsCovered"/>.</summary>
    public bool IsVisible
    {
        get
        {
            Node? node = this;
            while (node is { IsCovered: false }) node = node.Parent;
            return IsLive && node is null;
        }
    }

    // Transform

    /// <summary>The position relative to the parent.</summary>
    public virtual Vector3 Position
    {
        get => position;
        set
        {
            position = value;
            InvalidateTransform();
        }
    }

    public Quaternion Rotation
    {
        get => rotation;
        set
        {
            rotation = value;
            angles = ToAngles(value);
            InvalidateTransform();
        }
    }

    /// <summary>The rotation in degrees, applied around z, then x, then y. Values beyond 360 are kept as they were set.</summary>
    public Vector3 Angles
    {
        get => angles;
        set
        {
            angles = value;
            rotation = FromAngles(value);
            InvalidateTransform();
        }
    }

    public Vector3 Scale
    {
        get => scale;
        set
        {
            scale = value;
            InvalidateTransform();
        }
    }

    public ref readonly Matrix4x4 WorldTransform
    {
        get
        {
            if (isTransformOutdated)
            {
                isTransformOutdated = false;
                UpdateLayout();
                // Where the layout direction changes, the x axis is reversed.
                var flippedScale = FlipsDirection ? scale with { X = -scale.X } : scale;
                var local = Matrix4x4.CreateScale(flippedScale) * Matrix4x4.CreateFromQuaternion(rotation);
                local.Translation = Position;
                world = Parent is null ? local : local * Parent.WorldTransform;
            }
            return ref world;
        }
    }

    public Vector3 WorldPosition
    {
        get => WorldTransform.Translation;
        set => Position = Parent is null ? value : Parent.FromWorld(value);
    }

    public Quaternion WorldRotation
    {
        get => Parent is null ? rotation : Quaternion.Normalize(Parent.WorldRotation * rotation);
        set => Rotation = Parent is null ? value : Quaternion.Inverse(Parent.WorldRotation) * value;
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, WorldTransform);

    /// <summary>Converts a point from world space. The result is zero if a scale of 0 makes that impossible.</summary>
    public Vector3 FromWorld(Vector3 point) =>
        Matrix4x4.Invert(WorldTransform, out var toLocal) ? Vector3.Transform(point, toLocal) : Vector3.Zero;

    public static Quaternion FromAngles(Vector3 degrees)
    {
        const float radiansPerDegree = MathF.PI / 180;
        return Quaternion.CreateFromYawPitchRoll(degrees.Y * radiansPerDegree, degrees.X * radiansPerDegree, degrees.Z * radiansPerDegree);
    }

    public static Vector3 ToAngles(Quaternion q)
    {
        const float degreesPerRadian = 180 / MathF.PI;
        float sine = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1), x = MathF.Asin(sine);
        // Straight up or down, rotations around y and z are the same.
        if (MathF.Abs(sine) > 0.9999f) return degreesPerRadian * new Vector3(x, 2 * MathF.Atan2(q.Y, q.W), 0);
        float y = MathF.Atan2(2 * (q.X * q.Z + q.W * q.Y), 1 - 2 * (q.X * q.X + q.Y * q.Y));
        float z = MathF.Atan2(2 * (q.X * q.Y + q.W * q.Z), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        return degreesPerRadian * new Vector3(x, y, z);
    }

    /// <summary>Marks the world transforms of this subtree as outdated. They are recomputed when next read.</summary>
    private protected void InvalidateTransform()
    {
        if (isTransformOutdated) return;
        isTransformOutdated = true;
        foreach (var child in children) child.InvalidateTransform();
    }

    /// <summary>Called before the world transform is recomputed.</summary>
    private protected virtual void UpdateLayout() { }

    /// <summary>
    /// Whether this subtree is laid out from right to left; see <see cref="RectNode.MirrorsForRtl"/>. Never true outside the interface.
    /// </summary>
    public bool IsMirrored { get; private protected set; }

    /// <summary>Whether the layout direction differs from that of the parent.</summary>
    private protected bool FlipsDirection => IsMirrored != (Parent is { IsMirrored: true });

    // Children and components

    public T Add<T>(T child) where T : Node
    {
        Insert(children.Count, child);
        return child;
    }

    public void Insert(int index, Node child)
    {
        if (child.IsDestroyed) throw new InvalidOperationException($"{child} is destroyed.");
        for (var ancestor = this; ancestor is not null; ancestor = ancestor.Parent)
            if (ancestor == child) throw new InvalidOperationException($"{child} can't be put below itself.");
        if (child.Parent is { } oldParent)
        {
            int oldIndex = oldParent.children.IndexOf(child);
            oldParent.children.RemoveAt(oldIndex);
            if (oldParent == this && oldIndex < index) index--;
            oldParent.OnChildrenChanged();
        }
        children.Insert(index, child);
        child.Parent = this;
        // InvalidateTransform skips a node that is outdated already, with all below it. This makes sure that it reaches the whole subtree.
        child.isTransformOutdated = false;
        child.InvalidateTransform();
        child.UpdateLive();
        OnChildrenChanged();
    }

    /// <summary>Removes the node from its parent without destroying it; it can be added again.</summary>
    public void Detach()
    {
        if (Parent is not { } parent) return;
        parent.children.Remove(this);
        Parent = null;
        InvalidateTransform();
        UpdateLive();
        parent.OnChildrenChanged();
    }

    /// <summary>
    /// Called when a child was added, removed, switched on or off, or resized. Layout nodes rearrange their children here.
    /// </summary>
    private protected virtual void OnChildrenChanged() { }

    /// <summary>Called by a child, which can't call the protected method itself.</summary>
    internal void ChildResized() => OnChildrenChanged();

    /// <summary>Makes this the last of its siblings, which is drawn on top.</summary>
    public void MoveToFront() => Parent?.Add(this);

    public T Add<T>(T component, bool enabled = true) where T : Component
    {
        component.Attach(this);
        components.Add(component);
        component.Enabled = enabled;
        return component;
    }

    /// <summary>Returns this node or its first component of this type; null if there is none.</summary>
    public T? Get<T>() where T : class
    {
        if (this is T self) return self;
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>Returns the nearest node or component of this type, on this node or its ancestors; null if there is none.</summary>
    public T? AncestorOrSelf<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>
    /// Returns all nodes and components of this type in this subtree, in drawing order. This node itself and inactive ones are included.
    /// </summary>
    public IEnumerable<T> Descendants<T>() where T : class
    {
        if (this is T self) yield return self;
        foreach (var component in components)
            if (component is T found) yield return found;
        foreach (var child in children)
            foreach (var found in child.Descendants<T>()) yield return found;
    }

    // Destruction

    /// <summary>Destroys this subtree, now or after a delay in seconds of game time.</summary>
    public void Destroy(float delay = 0)
    {
        if (delay > 0)
        {
            Host.Current.Clock.After(delay, () => Destroy());
            return;
        }
        if (IsDestroyed) return;
        Detach();
        DestroySubtree();
    }

    public void DestroyChildren()
    {
        while (children.Count > 0) children[^1].Destroy();
    }

    void DestroySubtree()
    {
        foreach (var child in children.ToArray()) child.DestroySubtree();
        foreach (var component in components) component.DestroyThis();
        DestroyThis();
    }

    /// <summary>Updates <see cref="Lifecycle.IsLive"/> for this subtree. Hooks called on the way may add or remove children.</summary>
    internal void UpdateLive(bool isParentLive)
    {
        bool live = active && isParentLive;
        if (live == IsLive) return;
        if (!live)
        {
            for (int i = children.Count - 1; i >= 0; i--)
                if (i < children.Count) children[i].UpdateLive(isParentLive: false);
            for (int i = components.Count - 1; i >= 0; i--) components[i].UpdateLive(isNodeLive: false);
            EndLive();
            return;
        }
        BeginLive();
        for (int i = 0; i < components.Count && IsLive; i++) components[i].UpdateLive(isNodeLive: true);
        for (int i = 0; i < children.Count && IsLive; i++)
        {
            var child = children[i];
            child.UpdateLive(isParentLive: true);
            // If a hook has changed the list, the loop begins again. Children that are live already aren't affected.
            if (i >= children.Count || children[i] != child) i = -1;
        }
    }

    void UpdateLive() => UpdateLive(Parent is { IsLive: true });

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";
}
