using System.Globalization;

namespace Tumbletray.Game;

/// <summary>The state of an event for the player.</summary>
public enum ActivityStatus
{
    /// <summary>The event has started, but the player hasn't been introduced to it.</summary>
    FirstOpen,
    ActivityLive,

    /// <summary>A round in which the player took part is over, and its result is due.</summary>
    ActivityResult,
    ActivityNone,
}

public enum TimeType { STARTTIME, ENDTIME }

/// <summary>
/// The game's interface to the schedule: which events and offers are available (<see cref="GetOccurrence"/>), for how long
/// (<see cref="GetSecondsLeft"/>), and whether the player has met them (<see cref="CheckActivityStatus"/>). The schedule is only read
/// again after the player has returned to the hall, so calls in every frame cost nothing.
/// </summary>
public sealed partial class VanteoSdkManager : Singleton<VanteoSdkManager> // alias Schedule
{
    /// <summary>The text that is saved with the current round of an event once it was introduced to the player.</summary>
    internal const string IntroducedMark = "show";

    internal const string HelpWhenStuck = "ID31610";

    static readonly string[] nodeNames = Enum.GetNames<ScheduleNode>();

    internal static string NameOf(ScheduleNode node) => nodeNames[(int)node];

    readonly CachedOccurrence[] cache = new CachedOccurrence[nodeNames.Length];

    /// <summary>The occurrences that make views pop up in the hall, by the names of these views.</summary>
    readonly OrderedDictionary<string, ScheduleOccurrence> popUpOccurrences = [];

    struct CachedOccurrence
    {
        public ScheduleOccurrence? Occurrence;
        public bool IsFresh;
    }

    /// <summary>
    /// Reads the schedule again if the player has returned to the hall in the meantime and the node's occurrence is missing, over or used
    /// up.
    /// </summary>
    public void ReloadIfDue(ScheduleNode node)
    {
        ref var cached = ref cache[(int)node];
        if (cached.IsFresh) return;
        if (cached.Occurrence is not { IsOffered: true }) Reload(node);
        else cached.IsFresh = true;
    }

    /// <summary>Reads the schedule again in any case.</summary>
    public void Reload(ScheduleNode node) => cache[(int)node] = new() { Occurrence = ScheduleTable.Instance.FindOccurrence(NameOf(node)), IsFresh = true };

    public bool IsAvailable(ScheduleNode node) => GetOccurrence(node) is not null;

    /// <summary>Returns what is available for a node, or null.</summary>
    public ScheduleOccurrence? GetOccurrence(ScheduleNode node)
    {
        ReloadIfDue(node);
        return cache[(int)node].Occurrence;
    }

    /// <summary>Returns a node's occurrence like <see cref="GetOccurrence"/>, but null as soon as it is over, used up or bought.</summary>
    internal ScheduleOccurrence? GetOffer(ScheduleNode node) => GetOccurrence(node) is { IsOffered: true } offer ? offer : null;

    /// <summary>Returns the seconds until a node's occurrence ends, or 0 if there is none.</summary>
    public long GetSecondsLeft(ScheduleNode node) => Math.Max(GetOccurrence(node)?.SecondsLeft ?? 0, 0);

    /// <summary>Returns when a node's occurrence started or ends, or the current time if there is none.</summary>
    public DateTime GetActivityTime(ScheduleNode node, out bool isAvailable, TimeType timeType)
    {
        var occurrence = GetOccurrence(node);
        isAvailable = occurrence is not null && (timeType == TimeType.STARTTIME || occurrence.SecondsLeft >= 1);
        if (!isAvailable) return GetNowDateTime();
        return timeType == TimeType.STARTTIME
            ? NumToTime(occurrence!.GetStartTime())
            : GetNowDateTime().AddSeconds(occurrence!.SecondsLeft);
    }

    /// <summary>Returns what an event offers the player now: an introduction, a running round, a result or nothing.</summary>
    /// <param name="isTakingPart">Whether the player takes part in a round that hasn't been settled yet, maybe an earlier one.</param>
    public ActivityStatus CheckActivityStatus(ScheduleNode node, bool isTakingPart)
    {
        if (GetOccurrence(node) is not { } occurrence)
        {
            // The event isn't running. If the player has taken part, that round is over, unless the schedule no longer knows the event.
            bool isRoundOver = isTakingPart && ScheduleTable.Instance.HasEntries(NameOf(node));
            return isRoundOver ? ActivityStatus.ActivityResult : ActivityStatus.ActivityNone;
        }
        string? mark = occurrence.GetExtraParams(defaultValue: null);
        // The player hasn't been introduced to this round, so it is an earlier one that still has to be settled.
        if (isTakingPart && string.IsNullOrEmpty(mark)) return ActivityStatus.ActivityResult;
        return occurrence.IsFirstShow() && mark != IntroducedMark ? ActivityStatus.FirstOpen : ActivityStatus.ActivityLive;
    }

    /// <summary>
    /// Marks the current round as introduced to the player. Returns false if there is none. This doesn't count as seeing the entry,
    /// so its pop-up still comes.
    /// </summary>
    public bool MarkAsIntroduced(ScheduleNode node)
    {
        if (GetOccurrence(node) is not { } occurrence) return false;
        occurrence.SaveExtraParams(IntroducedMark);
        return true;
    }

    /// <summary>Counts a node's entry as seen once more, as if it had popped up.</summary>
    public void CountAsSeen(ScheduleNode node) => GetOccurrence(node)?.CountAsSeen();

    /// <summary>Forgets a node's occurrence, so that the schedule is read again.</summary>
    public void Forget(ScheduleNode node) => cache[(int)node] = default;

    /// <summary>Lets the schedule start the next events. Those that have ended are looked up again.</summary>
    public void RefreshSchedule()
    {
        foreach (ref var cached in cache.AsSpan()) cached.IsFresh = false;
    }

    // Pop-ups of the hall

    /// <summary>
    /// Returns the names of the views that should pop up in the hall now, in order. Call <see cref="CountPopUpAsSeen"/> for each that
    /// opens.
    /// </summary>
    public List<string> FindDuePopUps()
    {
        popUpOccurrences.Clear();
        foreach (var occurrence in ScheduleTable.Instance.DuePopUps())
            if (occurrence.GetInfos().GetValueOrDefault("UI") is { Length: > 0 } name) popUpOccurrences.TryAdd(name, occurrence);
        return [.. popUpOccurrences.Keys];
    }

    /// <summary>Returns the occurrence that made a view pop up.</summary>
    public ScheduleOccurrence? OccurrenceOfPopUp(string viewName) => popUpOccurrences.GetValueOrDefault(viewName);

    /// <summary>Called when a view has popped up in the hall.</summary>
    public void CountPopUpAsSeen(string viewName) => OccurrenceOfPopUp(viewName)?.CountAsSeen();

    // About the player, the machine and the time

    public static DateTime NumToTime(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    public DateTime GetNowDateTime() => NumToTime(GameTime.Seconds);

    /// <summary>Returns the player's country, such as "DE", or an empty string if this machine's settings have none.</summary>
    public string GetGeoStr() => CultureInfo.CurrentUICulture is { IsNeutralCulture: false, Name: not "" } culture
        ? new RegionInfo(culture.Name).TwoLetterISORegionName
        : "";

    /// <summary>Returns the variant of a level for this player. At present, there is only one.</summary>
    public int GetLvModel(int level) => 1;

    // Replies to a rating

    /// <summary>Tells players who are stuck or have a problem what they can do.</summary>
    public void ShowHelp(Action? onClosed = null) =>
        UINoteView.OnShow(titleId: TextId.Help, textId: HelpWhenStuck, picture: "questionmark", onClosed);

    /// <summary>Thanks a player who likes the game, and makes sure that the question isn't asked again.</summary>
    public void ThankForRating(Action? onClosed = null)
    {
        const string thankYou = "ID31609";
        ScheduleModel.Instance.SetPermanentFlag(ScheduleConfigDB.Rated);
        UINoteView.OnShow(titleId: TextId.DoYouLikeTheGame, textId: thankYou, picture: "heart", onClosed);
    }

    [Obsolete("Use Reload")] public void GetSdkActivityData(ScheduleNode node) => Reload(node);
    [Obsolete("Use ReloadIfDue")] public void CheckGetActivityData(ScheduleNode node) => ReloadIfDue(node);
    [Obsolete("Use Forget")] public void ClearCurNodeItem(ScheduleNode node) => Forget(node);
    [Obsolete("Use FindDuePopUps")] public List<string> GetOpenShowList() => FindDuePopUps();
    [Obsolete("Use OccurrenceOfPopUp")] public ScheduleOccurrence? GetFirstOpenItem(string viewName) => OccurrenceOfPopUp(viewName);
    [Obsolete("Use CountPopUpAsSeen")] public void MainOpenActionShow(string viewName) => CountPopUpAsSeen(viewName);
    [Obsolete("Use ShowHelp")] public void OpenHelpRpa(Action? onClosed = null) => ShowHelp(onClosed);
    [Obsolete("Use ThankForRating")] public void OpenGateView(Action? onClosed = null) => ThankForRating(onClosed);
    [Obsolete("Use GetOccurrence")] public ScheduleOccurrence? GetItem(ScheduleNode node) => GetOccurrence(node);
    // With "mayReload: false", the occurrence that was found last is used instead of reading the schedule again.
    [Obsolete("Use IsAvailable")] public bool IsExsitGet(ScheduleNode node, bool mayReload = true) => GetPosItem(node, mayReload) is not null;
    [Obsolete("Use GetOccurrence")] public ScheduleOccurrence? GetPosItem(ScheduleNode node, bool mayReload = true) => mayReload ? GetOccurrence(node) : cache[(int)node].Occurrence;
    [Obsolete("Use GetSecondsLeft")] public long GetSeverEndTime(ScheduleNode node) => GetSecondsLeft(node);
    [Obsolete("Use MarkAsIntroduced")] public bool ChangeActivityStatus(ScheduleNode node) => MarkAsIntroduced(node);
    [Obsolete("Use CountAsSeen")] public void OpenActivity(ScheduleNode node) => CountAsSeen(node);
    [Obsolete("Use RefreshSchedule")] public void BackHomeAndInitData() => RefreshSchedule();
    [Obsolete("Use GameTime.Seconds")] public long GetCurTime() => GameTime.Seconds;
    [Obsolete("Use Host.Current.IsTester")] public bool IsDebug() => Host.Current.IsTester;
    [Obsolete("Use PlayerData.Id")] public string GetUserAdJustId() => PlayerData.Id;

    [Obsolete("Use GetSecondsLeft")] public long GetSeverEndTime(ScheduleNode node, out bool isAvailable, bool mayReload = true)
    {
        long secondsLeft = Math.Max(GetPosItem(node, mayReload)?.SecondsLeft ?? 0, 0);
        isAvailable = secondsLeft > 0;
        return secondsLeft;
    }
}
