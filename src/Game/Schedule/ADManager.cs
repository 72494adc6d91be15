namespace Tumbletray.Game;

/// <summary>
/// Shows advertisements. There are no advertisers on this machine, so these are short films of the game's own.
/// <code>
/// AdButton.Active = ADManager.Instance.OfferVideo(ScheduleNode.ps_v_…);     // when the view is refreshed
/// ADManager.Instance.ShowRewardVideoAD(ScheduleNode.ps_v_…, () => …);    // when the button is tapped; the callback grants the reward
/// </code>
/// The whole game pauses during a film.
/// </summary>
public sealed class ADManager : Singleton<ADManager>
{
    /// <summary>The time in seconds after a request by node name in which another one is ignored as a double tap.</summary>
    const float MinTapInterval = 1.5f;

    /// <summary>The offers, by their names in the schedule, that end after a single video. Their views must pass "countsAsSeen".</summary>
    static readonly string[] singleVideoOffers = ["video_freeCoin", "video_turntable"];

    /// <summary>The offer of each node when a view last asked for it; null if there was none.</summary>
    readonly Dictionary<ScheduleNode, ScheduleOccurrence?> offers = [];

    /// <summary>The real time of the last request by node name.</summary>
    double lastRequestTime = double.NegativeInfinity;

    /// <summary>
    /// The player's day, as counted by <see cref="PlayerHistory.DaysPlayed"/>, on which this session last showed an advertisement between
    /// two levels.
    /// </summary>
    int lastShownDay;

    bool hasShownInterstitial;

    /// <summary>Whether a video with a reward is being shown. The game is paused meanwhile.</summary>
    public bool IsShowingVideo { get; private set; }

    static ScheduleOccurrence? OccurrenceOf(ScheduleNode node) =>
        VideoPlayer is null ? null : ScheduleTable.Instance.FindOccurrence(Schedule.NameOf(node));

    internal static IVideoPlayer? VideoPlayer => Participants.Find<IVideoPlayer>();

    // Videos with a reward

    /// <summary>Returns whether a view can offer a video now, and counts the offer as seen.</summary>
    internal bool OfferVideo(ScheduleNode node) => TryFindOffer(node, countsAsSeen: true);

    /// <summary>
    /// Returns whether a view can offer a video now, without counting the offer as seen. For views that call this often.
    /// </summary>
    internal bool HasVideo(ScheduleNode node) => TryFindOffer(node, countsAsSeen: false);

    bool TryFindOffer(ScheduleNode node, bool countsAsSeen)
    {
        var occurrence = OccurrenceOf(node);
        if (countsAsSeen) occurrence?.CountAsSeen();
        offers[node] = occurrence;
        if (occurrence is not null) VideoPlayer?.Prepare();
        return occurrence is not null;
    }

    /// <summary>Returns a value that the schedule has for an offered video, such as an amount, or an empty string.</summary>
    public string ValueOf(ScheduleNode node, string key) => offers.GetValueOrDefault(node)?.GetItems().GetValueOrDefault(key) ?? "";

    /// <summary>Plays the video that <see cref="OfferVideo"/> or <see cref="HasVideo"/> has found.</summary>
    /// <param name="callBack">Called when the video was watched to its end. Grant the reward here.</param>
    /// <param name="failCall">Called when the video was closed early or doesn't exist.</param>
    /// <param name="countsAsSeen">Whether the offer counts as seen only now, because the view has called <see cref="HasVideo"/>.</param>
    public void ShowRewardVideoAD(ScheduleNode node, Action callBack, Action? failCall = null, bool countsAsSeen = false) =>
        CallShowAd(offers.GetValueOrDefault(node), callBack, failCall, countsAsSeen);

    /// <summary>
    /// Plays the video of an offer. See <see cref="ShowRewardVideoAD(ScheduleNode, Action, Action, bool)"/> for the parameters.
    /// </summary>
    public void CallShowAd(ScheduleOccurrence? offer, Action callBack, Action? failCall = null, bool countsAsSeen = false)
    {
        if (offer is null || IsShowingVideo)
        {
            failCall?.Invoke();
            return;
        }
        IsShowingVideo = true;
        if (countsAsSeen) offer.CountAsSeen();
        offer.Use(isComplete =>
        {
            IsShowingVideo = false;
            if (!isComplete)
            {
                failCall?.Invoke();
                return;
            }
            PlayerActions.Report(PlayerAction.WatchedVideo);
            callBack();
            bool endsAfterOneVideo = countsAsSeen && singleVideoOffers.Contains(offer.GetInfos().GetValueOrDefault("UI"));
            if (endsAfterOneVideo) offer.Close();
        });
    }

    /// <summary>Plays a video whose node isn't in <see cref="ScheduleNode"/>, by the node's name in the schedule.</summary>
    public void ShowRewardVideoAD(string nodeName, Action callBack)
    {
        double now = Host.Current.Clock.RealNow;
        if (now - lastRequestTime < MinTapInterval) return;
        lastRequestTime = now;
        CallShowAd(ScheduleTable.Instance.FindOccurrence(nodeName), callBack);
    }

    /// <summary>
    /// Whether advertisements are switched off, by a purchase or by the season's golden pass. Videos with a reward are still offered.
    /// </summary>
    internal static bool AreAdsRemoved => UserModel.Instance.IsFreeAd() || UserModel.Instance.HasGoldenPass;

    // Between levels

    /// <summary>
    /// Whether an advertisement is due between two levels. There is none for new players and for those who have switched advertisements
    /// off. Others see one per session at most, or one a day if the game stays open. Several levels must be won before the next one.
    /// </summary>
    public bool HasInterstitial(ScheduleNode node) =>
        !AreAdsRemoved && lastShownDay != PlayerHistory.Instance.DaysPlayed && UserModel.Instance.AllowsInterstitial && OccurrenceOf(node) is not null;

    /// <summary>Returns whether an advertisement was shown between two levels since the last call.</summary>
    internal bool TakeShownInterstitial()
    {
        bool wasShown = hasShownInterstitial;
        hasShownInterstitial = false;
        return wasShown;
    }

    /// <summary>Shows an advertisement if one is due. In any case, <paramref name="action"/> is called afterwards.</summary>
    public void ShowInterstitial(ScheduleNode node, Action? action = null)
    {
        if (IsShowingVideo || !HasInterstitial(node))
        {
            action?.Invoke();
            return;
        }
        // Saves the level from which the next advertisement is allowed.
        UserModel.Instance.DelayNextInterstitial();
        lastShownDay = PlayerHistory.Instance.DaysPlayed;
        hasShownInterstitial = true;
        var occurrence = OccurrenceOf(node)!;
        occurrence.CountAsSeen();
        occurrence.Use(_ => action?.Invoke());
    }

    [Obsolete("Use ValueOf")] public string GetItemKeyStr(ScheduleNode node, string key) => ValueOf(node, key);
    [Obsolete("Use IsShowingVideo")] public bool IsAding => IsShowingVideo;
    [Obsolete("Use OfferVideo or HasVideo")] public bool UICotrolAdUIShow(ScheduleNode node, bool IsCallShow = true) =>
        TryFindOffer(node, countsAsSeen: IsCallShow);
}
