namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class TreasureHuntSample
{
    static readonly string[] names = ["Valentina", "Player24866", "Jonas", "Aiko"];

    /// <summary>The places in sight, the player's own among them, and how often he has won in a row.</summary>
    public const int First = 8, Own = 9, Wins = 3;

    public static RankData At(int place) => new() { Name = names[place - First], Icon = $"{place - 5}", Score = 61 - (place - First) * 3 };
}
