namespace Tumbletray.Engine;

/// <summary>A property that a tween can animate, as up to four numbers. Controls define their own as static fields.</summary>
public sealed class Channel(Func<object, Vector4> get, Action<object, Vector4> set)
{
    public static readonly Channel
        Position = Create<Node>(node => new(node.Position, 0), (node, value) => node.Position = value.AsVector3()),
        Scale = Create<Node>(node => new(node.Scale, 0), (node, value) => node.Scale = value.AsVector3()),
        Angles = Create<Node>(node => new(node.Angles, 0), (node, value) => node.Angles = value.AsVector3()),
        WorldPosition = Create<Node>(node => new(node.WorldPosition, 0), (node, value) => node.WorldPosition = value.AsVector3()),
        Offset = Create<RectNode>(node => new(node.Offset, 0, 0), (node, value) => node.Offset = new(value.X, value.Y)),
        Size = Create<RectNode>(node => new(node.Size, 0, 0), (node, value) => node.Size = new(value.X, value.Y)),
        Alpha = Create<RectNode>(node => new(node.Alpha, 0, 0, 0), (node, value) => node.Alpha = value.X),
        Tint = Create<ITinted>(target => target.Tint.Vector, (target, value) => target.Tint = new(value));

    /// <summary>A progress from 0 to 1 that is passed to a callback.</summary>
    internal static readonly Channel Progress = new(_ => Vector4.Zero, (callback, value) => ((Action<float>)callback)(value.X));

    public static Channel Create<T>(Func<T, Vector4> get, Action<T, Vector4> set) where T : class =>
        new(target => get((T)target), (target, value) => set((T)target, value));

    internal Vector4 Get(object target) => get(target);

    internal void Set(object target, Vector4 value) => set(target, value);
}

/// <summary>
/// The numbers of a channel that a tween changes; other tweens can change the rest. Also the axes along which a body can't move.
/// </summary>
[Flags]
public enum Axes : byte { None = 0, X = 1, Y = 2, Z = 4, W = 8, All = 15 }
