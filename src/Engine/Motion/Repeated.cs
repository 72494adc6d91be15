namespace Tumbletray.Engine;

/// <summary>Plays a movement again and again for as long as its node is seen; <see cref="Movement.Repeat"/> adds it.</summary>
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
