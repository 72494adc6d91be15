namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class WeekRankSample
{
    /// <summary>Places: where the player was before the last win and is now, and the last from which one rises.</summary>
    public const int Before = 27, Now = 18, LastToRise = 20;

    /// <summary>In a row.</summary>
    public const int Wins = 3;

    /// <summary>What the next cup brings.</summary>
    public const int Coins = 200;

    public static RankData At(int place) => EventSample.Player(place - 1, Now - 1);
}
