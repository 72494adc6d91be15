namespace Tumbletray.Engine;

/// <summary>
/// Plays a movement again and again for as long as its node is seen:
/// <c>Components = [new Repeated(() => new Sequence().Append(…).Wait(1))]</c>
/// </summary>
public sealed class Repeated(Func<Sequence> movement) : Component
{
    Sequence? running;

    protected override void OnEnabled() => running = movement().Loop();

    protected override void OnDisabled() => running?.Stop();
}
