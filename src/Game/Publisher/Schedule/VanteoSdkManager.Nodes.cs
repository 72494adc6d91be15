namespace Tumbletray.Game;

/// <summary>How an event stands for a player who may have met it before.</summary>
public enum ActivityStatus
{
    /// <summary>It has begun and wasn't introduced yet.</summary>
    FirstOpen,
    ActivityLive,

    /// <summary>A time in which the player took part is over: its result is due.</summary>
    ActivityResult,
    ActivityNone,
}

public enum TimeType { STARTTIME, ENDTIME }

/// <summary>
/// The game's one door to the publisher: which events and offers are there (<see cref="GetPosItem"/>), for how long
/// (<see cref="GetSeverEndTime"/>), and whether the player has met them (<see cref="CheckActivityStatus"/>). What was handed out
/// stays the same until the player comes home, so asking each frame costs nothing.
/// </summary>
public sealed partial class VanteoSdkManager : Singleton<VanteoSdkManager>
{
    /// <summary>Kept with what the player takes part in.</summary>
    internal const string Met = "show";

    static readonly string[] names = Enum.GetNames<KXCOPSNode>();

    /// <summary>What the schedule calls it.</summary>
    internal static string NameOf(KXCOPSNode node) => names[(int)node];

    readonly Cached[] cache = new Cached[names.Length];
    readonly OrderedDictionary<string, KXOPSItem> _firstOpenItem = [];

    struct Cached
    {
        public KXOPSItem? Item;
        public bool IsFresh;
    }

    /// <summary>Asks the schedule when the player has come home since and there was nothing, or that is over or used up.</summary>
    public void CheckGetActivityData(KXCOPSNode node)
    {
        ref var cached = ref cache[(int)node];
        if (cached.IsFresh) return;
        if (cached.Item is not { IsOffered: true }) GetSdkActivityData(node);
        else cached.IsFresh = true;
    }

    /// <summary>Asks the schedule in any case.</summary>
    public void GetSdkActivityData(KXCOPSNode node) => cache[(int)node] = new() { Item = KXOPSMgr.Instance.GetOPSItem(NameOf(node)), IsFresh = true };

    /// <summary>There is something of this node.</summary>
    public bool IsExsitGet(KXCOPSNode node, bool isNeedGet = true) => GetPosItem(node, isNeedGet) is not null;

    public KXOPSItem? GetPosItem(KXCOPSNode node, bool isNeedGet = true)
    {
        if (isNeedGet) CheckGetActivityData(node);
        return cache[(int)node].Item;
    }

    /// <summary>The same, but nothing as soon as it is over, used up or bought.</summary>
    internal KXOPSItem? GetOffer(KXCOPSNode node) => GetPosItem(node) is { IsOffered: true } offer ? offer : null;

    /// <summary>Seconds until it ends; 0 when it is over or isn't there.</summary>
    public long GetSeverEndTime(KXCOPSNode node, out bool isSuc, bool isNeedGet = true)
    {
        long left = GetPosItem(node, isNeedGet)?.GetEndTime() ?? 0;
        isSuc = left >= 1;
        return isSuc ? left : 0;
    }

    public long GetSeverEndTime(KXCOPSNode node) => GetSeverEndTime(node, out _);

    /// <summary>When it began or ends; now when it isn't there.</summary>
    public DateTime GetActivityTime(KXCOPSNode node, out bool isSuc, TimeType timeType)
    {
        var item = GetPosItem(node);
        isSuc = item is not null && (timeType == TimeType.STARTTIME || item.GetEndTime() >= 1);
        if (!isSuc) return GetNowDateTime();
        return timeType == TimeType.STARTTIME ? NumToTime(item!.GetStartTime()) : GetNowDateTime().AddSeconds(item!.GetEndTime());
    }

    /// <param name="isShowAgain">The player has met the event before, as its model remembers.</param>
    public ActivityStatus CheckActivityStatus(KXCOPSNode node, bool isShowAgain)
    {
        if (GetPosItem(node) is not { } item)
            return isShowAgain && KXOPSMgr.Instance.GetOPSLegitimate(NameOf(node)) ? ActivityStatus.ActivityResult : ActivityStatus.ActivityNone;
        // Met, but not in this time: it is an earlier one that hasn't ended for the player.
        if (isShowAgain && string.IsNullOrEmpty(item.GetExtraParams(null))) return ActivityStatus.ActivityResult;
        return item.IsFirstShow() && item.GetExtraParams(null) != Met ? ActivityStatus.FirstOpen : ActivityStatus.ActivityLive;
    }

    /// <summary>The player takes part in what is there now; false when nothing is. That isn't a show: what pops up for it is still to come.</summary>
    public bool ChangeActivityStatus(KXCOPSNode node)
    {
        if (GetPosItem(node) is not { } item) return false;
        item.SaveExtraParams(Met);
        return true;
    }

    public void OpenActivity(KXCOPSNode node) => GetPosItem(node)?.ActionShow();

    /// <summary>Forgets what a node had, so that the schedule is asked again.</summary>
    public void ClearCurNodeItem(KXCOPSNode node) => cache[(int)node] = default;

    /// <summary>The player comes home: what has ended meanwhile is looked up anew.</summary>
    public void BackHomeAndInitData()
    {
        foreach (ref var cached in cache.AsSpan()) cached.IsFresh = false;
    }

    // Pop-ups of the hall

    /// <summary>The names of the views that are due in the hall, in order. <see cref="MainOpenActionShow"/> each that opens.</summary>
    public List<string> GetOpenShowList()
    {
        _firstOpenItem.Clear();
        foreach (var item in KXOPSMgr.Instance.PopMainList())
            if (item.GetInfos().GetValueOrDefault("UI") is { Length: > 0 } name) _firstOpenItem.TryAdd(name, item);
        return [.. _firstOpenItem.Keys];
    }

    /// <summary>What made a view pop up.</summary>
    public KXOPSItem? GetFirstOpenItem(string UIName) => _firstOpenItem.GetValueOrDefault(UIName);

    public void MainOpenActionShow(string viewName) => GetFirstOpenItem(viewName)?.ActionShow();
}
