namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class SkyRaceSample
{
    /// <summary>By lane; the player has the first.</summary>
    public static readonly (string Name, int Wins, string Face)[] Racers = [("Player", 8, "1"), ("Momo", 7, "4"), ("Jonas", 4, "5"), ("Aiko", 6, "6"), ("Valentina", 2, "7")];
}
