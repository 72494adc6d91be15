namespace Tumbletray.Art;

/// <summary>Small endless animations. They move around the position that the node has when they begin.</summary>
public static class IdleAnimations
{
    /// <summary>Moves the node back and forth. It goes this far to both sides of its position.</summary>
    /// <param name="seconds">The duration of the way from one side to the other.</param>
    public static T Wander<T>(this T node, float x, float y, float seconds) where T : RectNode
    {
        Vector2 rest = node.Offset, offset = new(x, y);
        return node.Repeat(target => new Sequence()
            .Append(target.OffsetTo(rest + offset, seconds, Ease.InOutSine).From(rest - offset).Loop(2, pingPong: true)));
    }

    /// <summary>Tilts the node back and forth by this many degrees.</summary>
    /// <param name="seconds">The duration of the way from one side to the other.</param>
    public static T Sway<T>(this T node, float degrees, float seconds) where T : RectNode
    {
        float rest = node.Angles.Z;
        return node.Repeat(target => new Sequence()
            .Append(target.TurnTo(rest + degrees, seconds, Ease.InOutSine).From(rest - degrees).Loop(2, pingPong: true)));
    }

    /// <summary>Lets the node jump, land softly and rest.</summary>
    /// <param name="riseSeconds">The duration of the way up. The way down takes as long.</param>
    public static T Hop<T>(this T node, float height, float riseSeconds, float pause) where T : RectNode
    {
        float rest = node.Offset.Y;
        return node.Repeat(target => new Sequence()
            .Append(target.OffsetToY(rest + height, riseSeconds, Ease.OutQuad)).Append(target.OffsetToY(rest, riseSeconds, Ease.InQuad))
            .Append(target.ScaleTo(new Vector3(1.06f, 0.94f, 1), 0.07f)).Append(target.ScaleTo(1, 0.2f, Ease.OutBack)).Wait(pause));
    }

    /// <summary>Lets a character that is waiting stretch now and then. Set the pivot to its feet.</summary>
    public static T Stretch<T>(this T node, float pause) where T : RectNode => node.Repeat(target => new Sequence().Wait(pause)
        .Append(target.ScaleTo(new Vector3(1.05f, 0.92f, 1), 0.16f)).Append(target.ScaleTo(new Vector3(0.97f, 1.05f, 1), 0.2f))
        .Append(target.ScaleTo(1, 0.2f)));

    /// <summary>Scrolls a repeating picture without end. The seconds are for one period, and below 0 the picture moves to the left.</summary>
    internal static Image ScrollSideways(this Image node, float seconds)
    {
        float distance = seconds < 0 ? -Silhouettes.Period : Silhouettes.Period;
        return node.Repeat(target => new Sequence().Append(target.OffsetToX(distance / 2, MathF.Abs(seconds), Ease.Linear).From(-distance / 2)));
    }

    /// <summary>Turns the node once in this many seconds, clockwise if they are below 0.</summary>
    public static Image Spin(this Image node, float seconds) =>
        node.Repeat(target => new Sequence().Append(target.TurnTo(seconds < 0 ? -360 : 360, MathF.Abs(seconds), Ease.Linear).From(0)));
}
