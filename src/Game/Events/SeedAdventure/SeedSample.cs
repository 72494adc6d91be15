namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class SeedSample
{
    /// <summary>The leaf on which the seed stands, and the one with the chest.</summary>
    public const int Step = 7, Top = 14;

    /// <summary>What lies on the next leaf.</summary>
    public const string Prize = "30m";
}
