namespace Tumbletray.Art;

/// <summary>Short animations for a node that has received something or needs attention, such as <c>counter.Pulse()</c>.</summary>
public static class Reactions
{
    /// <summary>Lets the node grow and shrink once. Call this for each thing that arrives. Large nodes grow less.</summary>
    public static void Pulse(this RectNode node)
    {
        node.StopTweens();
        node.Scale = Vector3.One;
        float growth = MathF.Min(0.2f, 28 / MathF.Max(node.Area.Width, 1));
        new Sequence().Append(node.ScaleTo(1 + growth, 0.1f)).Append(node.ScaleTo(1, 0.15f, Ease.InOutSine));
    }

    /// <summary>One slow turn. Repeat it for light behind something precious.</summary>
    public static Sequence Turn(this RectNode light) => new Sequence().Append(light.TurnTo(360, 40, Ease.Linear).From(0));

    /// <summary>
    /// Lets the node grow a little and shrink again, slowly. Repeat it for characters, and for buttons and hints that players should notice.
    /// </summary>
    public static Sequence SlowPulse(this RectNode node) =>
        new Sequence().Append(node.ScaleTo(1.06f, 0.8f, Ease.InOutSine).Loop(2, pingPong: true));

    /// <summary>Two heartbeats and a pause.</summary>
    public static Sequence Beat(this RectNode node) => new Sequence()
        .Append(node.ScaleTo(1.2f, 0.15f, Ease.InOutQuad)).Append(node.ScaleTo(1, 0.15f, Ease.InOutQuad))
        .Append(node.ScaleTo(1.1f, 0.15f, Ease.InOutQuad)).Append(node.ScaleTo(1, 0.15f, Ease.InOutQuad))
        .Wait(0.75f);
}
