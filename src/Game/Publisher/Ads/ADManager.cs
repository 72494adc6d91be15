namespace Tumbletray.Game;

/// <summary>
/// Advertisements. There are no advertisers on this machine: the house shows short films of its own.
/// <code>
/// AdBtn.Active = ADManager.Instance.UICotrolAdUIShow(KXCOPSNode.ps_v_…);    // when the view is filled
/// ADManager.Instance.ShowRewardVideoAD(KXCOPSNode.ps_v_…, () => …);         // on the button; called when it was seen to its end
/// </code>
/// The whole game stands still meanwhile.
/// </summary>
public sealed class ADManager : Singleton<ADManager>
{
    /// <summary>Nobody means two taps that follow each other so fast.</summary>
    const float LeastGap = 1.5f;

    /// <summary>Offered until one has been seen.</summary>
    static readonly string[] specialUI = ["video_freeCoin", "video_turntable"];

    readonly Dictionary<KXCOPSNode, KXOPSItem?> Addictionary = [];
    double showTime = double.NegativeInfinity;

    /// <summary>The last of the player's days on which this running game has shown something between two levels.</summary>
    int shownOn;

    bool hasInterrupted;

    /// <summary>A video is being shown: what would pause the game for other reasons lets it be.</summary>
    public bool IsAding { get; private set; }

    static KXOPSItem? ItemOf(KXCOPSNode node) => KXOPSMgr.Instance.GetOPSItem(VanteoSdkManager.NameOf(node));

    // Videos that bring something

    /// <summary>Whether a view can offer a video now. Ask when it is filled and show the button if so.</summary>
    /// <param name="IsCallShow">The player sees the offer with it.</param>
    public bool UICotrolAdUIShow(KXCOPSNode ControlNode, bool IsCallShow = true)
    {
        var item = ItemOf(ControlNode);
        if (IsCallShow) item?.ActionShow();
        Addictionary[ControlNode] = item;
        if (item is not null) UIFilmView.Prepare();
        return item is not null;
    }

    /// <summary>What the schedule says of an offered video, such as an amount; empty for nothing.</summary>
    public string GetItemKeyStr(KXCOPSNode ControlNode, string keyStr) =>
        Addictionary.GetValueOrDefault(ControlNode)?.GetItems().GetValueOrDefault(keyStr) ?? "";

    /// <summary>Plays the video that <see cref="UICotrolAdUIShow"/> has offered.</summary>
    /// <param name="callBack">It was seen to its end: grant what it brings.</param>
    /// <param name="failCall">It was left early, or there is none.</param>
    /// <param name="IsCallShow">The player sees the offer only now.</param>
    public void ShowRewardVideoAD(KXCOPSNode ControlNode, Action callBack, Action? failCall = null, bool IsCallShow = false) =>
        CallShowAd(Addictionary.GetValueOrDefault(ControlNode), callBack, failCall, IsCallShow);

    /// <summary>Plays the video of an offer.</summary>
    public void CallShowAd(KXOPSItem? AdItem, Action callBack, Action? failCall = null, bool IsCallShow = false)
    {
        if (AdItem is null || IsAding)
        {
            failCall?.Invoke();
            return;
        }
        IsAding = true;
        if (IsCallShow) AdItem.ActionShow();
        AdItem.ActionClick(isComplete =>
        {
            IsAding = false;
            if (!isComplete)
            {
                failCall?.Invoke();
                return;
            }
            Deeds.Tell(Deed.WatchedVideo);
            callBack();
            if (IsCallShow && specialUI.Contains(AdItem.GetInfos().GetValueOrDefault("UI"))) AdItem.Staged_Close();
        });
    }

    /// <summary>Plays a video that belongs to no node, by its entry in the schedule.</summary>
    public void ShowRewardVideoAD(string entry, Action callBack)
    {
        double now = Host.Current.Clock.RealNow;
        if (now - showTime < LeastGap) return;
        showTime = now;
        CallShowAd(KXOPSMgr.Instance.GetOPSItem(entry), callBack);
    }

    /// <summary>The player has bought the season's golden pass, or otherwise has no advertisements now. Videos that bring something stay.</summary>
    internal static bool IsSilent => UserModel.Instance.IsFreeAd() || PassModel.Instance.Data.IsUnLockPay;

    // Between levels

    /// <summary>
    /// Something is to be shown between two levels: not to new players, once in a visit at most and not in visits that are only a few levels
    /// apart, never to those who are free of it. A visit ends with the game, or with the day when that stays open.
    /// </summary>
    public bool HasInterstitial(KXCOPSNode ControlNode) =>
        !IsSilent && shownOn != CommonModel.Instance.LoginDay && UserModel.Instance.IsCanShowInster() && ItemOf(ControlNode) is not null;

    /// <summary>Whether something has been shown between two levels since somebody last asked.</summary>
    internal bool HasInterrupted()
    {
        bool has = hasInterrupted;
        hasInterrupted = false;
        return has;
    }

    /// <summary>Shows it if there is something, then goes on in any case.</summary>
    public void ShowInterstitial(KXCOPSNode ControlNode, Action? action = null)
    {
        if (IsAding || !HasInterstitial(ControlNode))
        {
            action?.Invoke();
            return;
        }
        UserModel.Instance.ChangeShowInsterLevel();
        shownOn = CommonModel.Instance.LoginDay;
        hasInterrupted = true;
        var item = ItemOf(ControlNode)!;
        item.ActionShow();
        item.ActionClick(_ => action?.Invoke());
    }
}
