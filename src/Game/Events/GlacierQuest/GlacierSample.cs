namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class GlacierSample
{
    /// <summary>The floe from which the player hops, the one where the boat lies, and how many of the hundred are left.</summary>
    public const int Step = 4, Harbour = 7, Left = 61;

    /// <summary>What the boat would take home.</summary>
    public static readonly PropsClass[] Share = [new(1000, 600), new(1002, 1), new(1008, 1800)];
}
