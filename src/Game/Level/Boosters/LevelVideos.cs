namespace Tumbletray.Game;

/// <summary>The level's door to rewarded videos. While none is offered, no button for one is shown.</summary>
static class LevelVideos
{
    public static bool IsOffered(KXCOPSNode place) => ADManager.Instance.UICotrolAdUIShow(place, IsCallShow: false);

    /// <summary>
    /// For a video that comes unasked: it may once each time that the schedule brings it, whether the player takes it or not. Whoever asks shows it.
    /// </summary>
    public static bool MayOfferItself(KXCOPSNode place) =>
        KXOPSMgr.Instance.GetOPSItem(VanteoSdkManager.NameOf(place)) is { } video && video.IsFirstShow() && ADManager.Instance.UICotrolAdUIShow(place);

    /// <summary>The level waits meanwhile.</summary>
    /// <param name="rewarded">Called when it was seen to its end.</param>
    public static void Show(KXCOPSNode place, Action rewarded) => ADManager.Instance.ShowRewardVideoAD(place, () =>
    {
        CommonModel.Instance.IsUserPropPlayGame = true;
        rewarded();
    }, IsCallShow: true);
}
