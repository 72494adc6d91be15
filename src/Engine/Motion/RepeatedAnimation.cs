namespace Tumbletray.Engine;

/// <summary>Repeats an animation for as long as its node is live; <see cref="Movement.Repeat"/> adds it.</summary>
sealed class RepeatedAnimation(Func<Sequence> createSequence) : Component
{
    Sequence? running;

    protected override void OnEnabled()
    {
        running = createSequence().Loop();
        if (Node.IsUnscaled) running.Unscaled();
    }

    protected override void OnDisabled() => running?.Undo();
}
