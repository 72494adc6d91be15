namespace Tumbletray.Game;

/// <summary>Rewarded videos for views in levels. While no video is offered, there is no button for one.</summary>
static class LevelVideos
{
    public static bool IsOffered(KXCOPSNode node) => ADManager.Instance.HasVideo(node);

    /// <summary>
    /// Begins an offer of a video that the player hasn't asked for. Returns true once each time the schedule brings the video, even if the
    /// player declines. The caller must then show the offer.
    /// </summary>
    public static bool TryOfferUnasked(KXCOPSNode node) =>
        KXOPSMgr.Instance.GetOPSItem(VanteoSdkManager.NameOf(node)) is { } video && video.IsFirstShow() && ADManager.Instance.OfferVideo(node);

    /// <summary>Plays a video while the level waits.</summary>
    /// <param name="onRewarded">Called when the player has watched the video to its end.</param>
    public static void Show(KXCOPSNode node, Action onRewarded) => ADManager.Instance.ShowRewardVideoAD(node, () =>
    {
        // The player has watched a video in this level.
        CommonModel.Instance.IsUserPropPlayGame = true;
        onRewarded();
    }, countsAsSeen: true);
}
