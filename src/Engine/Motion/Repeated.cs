namespace Tumbletray.Engine;

/// <summary>Repeats an animation for as long as its node is live; <see cref="Movement.Repeat"/> adds it.</summary>
sealed class Repeated(Func<Sequence> movement) : Component
{
    Sequence? running;

    protected override void OnEnabled()
    {
        running = movement().Loop();
        if (Node.IsUnscaled) running.Unscaled();
    }

    protected override void OnDisabled() => running?.Undo();
}
