namespace Tumbletray.Game;

/// <summary>Rewarded videos for views in levels. While no video is offered, there is no button for one.</summary>
static class LevelVideos
{
    public static bool IsOffered(KXCOPSNode node) => ADManager.Instance.HasVideo(node);

    /// <summary>
    /// Returns whether the caller must now offer a video that the player hasn't asked for. Whenever the schedule makes the video available,
    /// this is true only once, even if the player declines.
    /// </summary>
    public static bool TryOfferOnce(KXCOPSNode node) =>
        KXOPSMgr.Instance.GetOPSItem(VanteoSdkManager.NameOf(node)) is { } video && video.IsFirstShow() && ADManager.Instance.OfferVideo(node);

    /// <summary>Plays a video while the level waits.</summary>
    /// <param name="onRewarded">Called when the player has watched the video to its end.</param>
    public static void Show(KXCOPSNode node, Action onRewarded) => ADManager.Instance.ShowRewardVideoAD(node, () =>
    {
        // The saved game notes that the player has watched a video in this level. Nothing reads it.
        CommonModel.Instance.IsUserPropPlayGame = true;
        onRewarded();
    }, countsAsSeen: true);
}
