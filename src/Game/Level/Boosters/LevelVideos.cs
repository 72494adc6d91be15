namespace Tumbletray.Game;

/// <summary>The level's door to rewarded videos. While none is offered, no button for one is shown.</summary>
static class LevelVideos
{
    public static bool IsOffered(KXCOPSNode place) => ADManager.Instance.UICotrolAdUIShow(place, IsCallShow: false);

    /// <summary>The level waits meanwhile.</summary>
    /// <param name="rewarded">Called when it was seen to its end.</param>
    public static void Show(KXCOPSNode place, Action rewarded) => ADManager.Instance.ShowRewardVideoAD(place, () =>
    {
        CommonModel.Instance.IsUserPropPlayGame = true;
        rewarded();
    }, IsCallShow: true);
}
