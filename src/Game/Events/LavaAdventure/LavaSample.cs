namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class LavaSample
{
    /// <summary>The step from which the player leaps, and how many of the hundred are left.</summary>
    public const int Step = 3, Left = 61;
}
