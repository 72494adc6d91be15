namespace Tumbletray.Game;

/// <summary>The level's door to rewarded videos. While none is offered, no button for one is shown.</summary>
static class LevelVideos
{
    /// <summary>Places in a level at which a video can bring something.</summary>
    public const int ReviveAddTime = 14, ReviveClear = 15, Before = 17, Gift = 13, Start = 9, Booster = 22, Win = 11;

    public static bool IsOffered(int place) => false;

    /// <summary>The level waits meanwhile.</summary>
    /// <param name="rewarded">Called when it was seen to its end.</param>
    public static void Show(int place, Action rewarded) { }
}
