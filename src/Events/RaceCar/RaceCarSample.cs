namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class RaceCarSample
{
    /// <summary>Which of the three is being driven, and how long it still takes.</summary>
    public const int Stage = 2;

    public const string TimeLeft = "12:40";

    /// <summary>From the first to the last: how far they are from the finish, and on which side of the track.</summary>
    public static readonly (string Name, int Stars, string Face, float Far, float Lane)[] Racers =
        [("Player", 7, "1", -0.3f, -0.2f), ("Momo", 6, "4", 5.2f, 0.85f), ("Aiko", 5, "8", 14, 0), ("Jonas", 3, "2", 21.5f, -0.2f), ("Valentina", 1, "12", 33, 0.2f)];
}
