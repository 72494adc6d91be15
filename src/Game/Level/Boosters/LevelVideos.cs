namespace Tumbletray.Game;

/// <summary>The level's door to rewarded videos. While none is offered, no button for one is shown.</summary>
static class LevelVideos
{
    public static bool IsOffered(KXCOPSNode place) => false;

    /// <summary>The level waits meanwhile.</summary>
    /// <param name="rewarded">Called when it was seen to its end.</param>
    public static void Show(KXCOPSNode place, Action rewarded) { }
}
