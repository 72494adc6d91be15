namespace Tumbletray.Engine;

/// <summary>Methods that animate a node, each in one line: <c>card.ScaleTo(1, 0.3f, Ease.OutBack)</c>.</summary>
public static class Movement
{
    static Tweens Tweens => Host.Current.Tweens;

    public static Tween MoveTo(this Node node, Vector3 position, float seconds, Ease ease = default) =>
        Tweens.Start(node, Channel.Position, new(position, 0), seconds, ease);

    public static Tween MoveToWorld(this Node node, Vector3 position, float seconds, Ease ease = default) =>
        Tweens.Start(node, Channel.WorldPosition, new(position, 0), seconds, ease);

    public static Tween MoveToX(this Node node, float x, float seconds, Ease ease = default) =>
        Tweens.Start(node, Channel.Position, new(x), seconds, ease, Axes.X);

    public static Tween MoveToY(this Node node, float y, float seconds, Ease ease = default) =>
        Tweens.Start(node, Channel.Position, new(y), seconds, ease, Axes.Y);

    public static Tween ScaleTo(this Node node, float scale, float seconds, Ease ease = default) =>
        node.ScaleTo(new Vector3(scale), seconds, ease);

    public static Tween ScaleTo(this Node node, Vector3 scale, float seconds, Ease ease = default) =>
        Tweens.Start(node, Channel.Scale, new(scale, 0), seconds, ease);

    /// <summary>Rotates the shortest way.</summary>
    public static Tween TurnTo(this Node node, Quaternion rotation, float seconds, Ease ease = Ease.Linear)
    {
        // Read when the tween begins, which may be after a delay. The methods below do the same.
        Quaternion? start = null;
        return node.Progress(seconds, t => node.Rotation = Quaternion.Slerp(start ??= node.Rotation, rotation, t), ease);
    }

    /// <summary>
    /// Rotates around the z axis to an angle in degrees. Positive angles are counter-clockwise on the screen, and angles above 360 make
    /// full turns.
    /// </summary>
    public static Tween TurnTo(this Node node, float angle, float seconds, Ease ease = default) =>
        Tweens.Start(node, Channel.Angles, new(angle), seconds, ease, Axes.Z);

    /// <summary>Moves a rectangle relative to its anchor.</summary>
    public static Tween OffsetTo(this RectNode node, Vector2 offset, float seconds, Ease ease = default) =>
        Tweens.Start(node, Channel.Offset, new(offset, 0, 0), seconds, ease);

    public static Tween OffsetToX(this RectNode node, float x, float seconds, Ease ease = default) =>
        Tweens.Start(node, Channel.Offset, new(x), seconds, ease, Axes.X);

    public static Tween OffsetToY(this RectNode node, float y, float seconds, Ease ease = default) =>
        Tweens.Start(node, Channel.Offset, new(y), seconds, ease, Axes.Y);

    public static Tween SizeTo(this RectNode node, Vector2 size, float seconds, Ease ease = default) =>
        Tweens.Start(node, Channel.Size, new(size, 0, 0), seconds, ease);

    public static Tween FadeTo(this RectNode node, float alpha, float seconds, Ease ease = default) =>
        Tweens.Start(node, Channel.Alpha, new(alpha), seconds, ease, Axes.X);

    public static Tween TintTo(this ITinted target, Colour tint, float seconds, Ease ease = default) =>
        Tweens.Start(target, Channel.Tint, tint.Vector, seconds, ease);

    /// <summary>Animates any channel of an object.</summary>
    public static Tween TweenTo(this object target, Channel channel, Vector4 value, float seconds, Ease ease = default, Axes axes = Axes.All) =>
        Tweens.Start(target, channel, value, seconds, ease, axes);

    /// <summary>Passes numbers from one value to another to a callback. It stops when the node is destroyed.</summary>
    public static Tween TweenNumber(this Node owner, float from, float to, float seconds, Action<float> set, Ease ease = Ease.Linear) =>
        owner.Progress(seconds, t => set(from + (to - from) * t), ease);

    /// <summary>Moves the node from where it is along a smooth curve through points in world space, to the last of them.</summary>
    public static Tween MoveAlong(this Node node, Vector3[] points, float seconds, Ease ease = Ease.Linear)
    {
        SplinePath? path = null;
        return node.Progress(seconds, t =>
        {
            path ??= new([node.WorldPosition, .. points]);
            node.WorldPosition = path.PointAt(t);
        }, ease);
    }

    /// <summary>
    /// Moves the node from where it is to <paramref name="end"/>, on a curve with the control point <paramref name="control"/>. Both are in
    /// world space.
    /// </summary>
    public static Tween MoveOnCurve(this Node node, Vector3 control, Vector3 end, float seconds, Ease ease = Ease.Linear)
    {
        Vector3? start = null;
        return node.Progress(seconds, t => node.WorldPosition = Curve.QuadraticBezier(start ??= node.WorldPosition, control, end, t), ease);
    }

    /// <summary>Hops to a position relative to the parent.</summary>
    public static Tween JumpTo(this Node node, Vector3 position, float height, float seconds, int hops = 1, Ease ease = Ease.Linear)
    {
        Vector3? start = null;
        return node.Progress(seconds, t =>
        {
            // Beyond 1, where some easings overshoot, no new hop begins.
            float hop = t * hops % 1, currentHeight = t >= 1 ? 0 : 4 * height * hop * (1 - hop);
            node.Position = Vector3.Lerp(start ??= node.Position, position, t) + new Vector3(0, currentHeight, 0);
        }, ease);
    }

    /// <summary>Shakes the node, which then returns to rest. A swing goes to one side and back to the middle.</summary>
    public static Tween ShakePosition(this Node node, Vector3 strength, float seconds, float swingsPerSecond = 10, bool fade = true) =>
        node.Shake(Channel.Position, strength, seconds, swingsPerSecond, fade);

    public static Tween ShakeAngles(this Node node, Vector3 strength, float seconds, float swingsPerSecond = 10, bool fade = true) =>
        node.Shake(Channel.Angles, strength, seconds, swingsPerSecond, fade);

    static Tween Shake(this Node node, Channel channel, Vector3 strength, float seconds, float swingsPerSecond, bool fade)
    {
        var offset = Vector3.Zero;
        return node.Progress(seconds, t =>
        {
            float phase = t * seconds * swingsPerSecond * MathF.PI, remaining = fade ? 1 - t : 1;
            if (t >= 1) remaining = 0;
            SetOffset(strength * remaining * new Vector3(MathF.Sin(phase), -MathF.Sin(phase * 1.3f), MathF.Sin(phase * 0.8f)));
        }, Ease.Linear).Finally(() => SetOffset(Vector3.Zero));

        // Each shake adds and removes only its own offset, so that overlapping shakes still end at the original position.
        void SetOffset(Vector3 next)
        {
            channel.Set(node, channel.Get(node) + new Vector4(next - offset, 0));
            offset = next;
        }
    }

    /// <summary>Repeats an animation for as long as the node is live: <c>new Image(heart).Repeat(Reactions.Beat)</c></summary>
    public static T Repeat<T>(this T node, Func<T, Sequence> createSequence) where T : Node
    {
        node.Add(new RepeatedAnimation(() => createSequence(node)));
        return node;
    }

    static Tween Progress(this Node owner, float seconds, Action<float> set, Ease ease)
    {
        var tween = Tweens.Start(set, Channel.Progress, Vector4.One, seconds, ease);
        tween.State.Owner = owner;
        return tween;
    }

    public static void StopTweens(this Node node) => Tweens.StopAll(node);
}
