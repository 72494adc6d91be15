namespace Tumbletray.Game;

/// <summary>Rewarded videos for views in levels. While no video is offered, there is no button for one.</summary>
static class LevelVideos
{
    public static bool IsOffered(ScheduleNode node) => ADManager.Instance.HasVideo(node);

    /// <summary>
    /// Returns whether a video is available that hasn't been offered yet, and counts it as offered. The caller must then show the offer,
    /// although the player hasn't asked for it. After a refusal, this is false until the schedule makes the video available anew.
    /// </summary>
    public static bool TryOfferOnce(ScheduleNode node) =>
        ScheduleTable.Instance.FindOccurrence(Schedule.NameOf(node)) is { } video
        && video.IsFirstShow() && ADManager.Instance.OfferVideo(node);

    /// <summary>Plays a video while the level waits.</summary>
    /// <param name="onRewarded">Called when the player has watched the video to its end.</param>
    public static void Show(ScheduleNode node, Action onRewarded) => ADManager.Instance.ShowRewardVideoAD(node, () =>
    {
        // The saved game records that the player has watched a video in this level. Nothing reads it.
        PlayerHistory.Instance.HasWatchedVideo = true;
        onRewarded();
    }, countsAsSeen: true);
}
