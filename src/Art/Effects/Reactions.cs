namespace Tumbletray.Art;

/// <summary>Little movements of what has got something or wants to be noticed: <c>counter.Pulse()</c></summary>
public static class Reactions
{
    /// <summary>Jumps for joy, as often as something arrives. Large things do it with dignity.</summary>
    public static void Pulse(this RectNode node)
    {
        node.StopTweens();
        node.Scale = Vector3.One;
        new Sequence().Append(node.ScaleTo(1 + MathF.Min(0.2f, 28 / MathF.Max(node.Area.Width, 1)), 0.1f)).Append(node.ScaleTo(1, 0.15f, Ease.InOutSine));
    }

    /// <summary>Round and round, for light behind something precious.</summary>
    public static Sequence Turn(this RectNode light) => new Sequence().Append(light.TurnTo(360, 40, Ease.Linear).From(0));

    /// <summary>Two beats of a heart and a rest.</summary>
    public static Sequence Beat(this RectNode node) => new Sequence()
        .Append(node.ScaleTo(1.2f, 0.15f, Ease.InOutQuad)).Append(node.ScaleTo(1, 0.15f, Ease.InOutQuad))
        .Append(node.ScaleTo(1.1f, 0.15f, Ease.InOutQuad)).Append(node.ScaleTo(1, 0.15f, Ease.InOutQuad))
        .Wait(0.75f);
}
