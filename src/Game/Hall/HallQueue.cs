namespace Tumbletray.Game;

/// <summary>What is shown one after another when the player comes to the hall, in this order.</summary>
public enum HallPhase
{
    /// <summary>What levels have earned in running events.</summary>
    Earned,

    /// <summary>Events that are over: results, last rewards.</summary>
    Ended,

    /// <summary>Events that have begun.</summary>
    Opened,

    /// <summary>How running events stand.</summary>
    Running,

    /// <summary>What the hall has to teach, when the visit has brought nothing new.</summary>
    Lessons,

    /// <summary>What is for sale: one thing, and only when there was nothing else.</summary>
    Offers,

    /// <summary>When offers and all else have been seen: a word beside a button.</summary>
    Last,
}

/// <summary>
/// What the hall has to show, one after another: the winning streak, what the last level brought and flies to its place, results and
/// introductions of events, then the pop-ups of the schedule. Features add theirs as <see cref="IHallEvent"/>, <see cref="IHallSteps"/>
/// and <see cref="IHallPopUps"/>. However a view ends the next one follows; starting a level drops the rest, and while the player has
/// opened something else or has a finger on its way to it they wait. So does a view that is still waiting for its pictures then, until the next
/// visit if need be.
/// <para>
/// It speaks in doses (<see cref="HallDose"/>): a little of what was earned or has ended, a little of what is new, and the rest at the next
/// visit. Until then an event that waits has a button that begins it.
/// </para>
/// </summary>
public sealed class HallQueue
{
    const float Rest = 0.15f;

    /// <summary>Events that have begun and weren't introduced yet, with the views that will do it.</summary>
    readonly Dictionary<IHallEvent, IReadOnlyList<AsyncTaskCallback>> unmet = [];

    AsyncQueue? queue;
    double restsUntil;

    /// <summary>What has made way for a finger did so on an earlier visit, and has its turn on this one.</summary>
    bool isLate;

    /// <summary>A view of it is open or on its way.</summary>
    public bool IsBusy => queue is { isStop: false };

    /// <summary>Called each frame: what comes next comes when nothing else is open.</summary>
    /// <param name="isFree">The player looks at the home, and nothing else is open.</param>
    public void Go(bool isFree)
    {
        double now = Host.Current.Clock.RealNow;
        if (!isFree || Host.Current.Input.Touches.Count > 0) restsUntil = now + Rest;
        else if (now < restsUntil || queue is null) return;
        else if (!queue.isEnable) Bring(() => queue.isEnable = true);
        else if (!isLate && Host.Current.Arrivals.Aside.Count > 0) Bring(static () => Return());
    }

    /// <summary>
    /// Nobody has asked for what comes now: a finger gets what lies behind until there is something to be seen. A step whose view has to wait,
    /// as for a service, opens it by this.
    /// </summary>
    internal static void Bring(Action step)
    {
        UIManager.Instance.Go(isUnasked: true, step);
        foreach (var view in UIManager.Instance.CanvasOf(UILayer.Dialog).Children.OfType<UIPanel>())
            if (view.IsAcitive()) Arrivals.MakeWay(view);
    }

    /// <summary>Brings back what has made way for a finger.</summary>
    static void Return(Action? next = null)
    {
        UIPanel[] views = [.. Host.Current.Arrivals.Aside.OfType<UIPanel>()];
        foreach (var view in views) view.Return(view == views[0] ? next : null);
        if (views.Length == 0) next?.Invoke();
    }

    /// <param name="first">What the hall itself has to show first.</param>
    /// <param name="landed">What the last level brought has arrived.</param>
    public void Play(AsyncTaskCallback first, Action landed)
    {
        Clear();
        VanteoSdkManager.Instance.BackHomeAndInitData();
        CommonModel.Instance.RefreshDay();
        queue = new() { Pauses = true, isEnable = false };
        queue.push(first);
        queue.push(UIFlyRewardView.OnShow);
        queue.push(next =>
        {
            landed();
            next();
        });
        WelcomBackModel.Instance.UpdateActiveTime();
        HallDose dose = new(ADManager.Instance.HasInterrupted());
        unmet.Clear();
        isLate = Host.Current.Arrivals.Aside.Count > 0;
        if (!isLate)
        {
            AddNews(queue, dose);
            return;
        }
        dose.Add(queue, [ReturnLate], HallPhase.Earned);
        // The result of an event may be among the late views. It is settled when that closes, and isn't due again.
        var news = queue;
        queue.push(next =>
        {
            AddNews(news, dose);
            next();
        });
    }

    void AddNews(AsyncQueue queue, HallDose dose)
    {
        // How events stand is looked up once: what shows its end now begins anew at the next visit at the earliest.
        var schedule = VanteoSdkManager.Instance;
        var standing = Features.Who<IHallEvent>().ToDictionary(static one => one, one => schedule.CheckActivityStatus(one.Node, one.IsMet));
        foreach (var phase in Enum.GetValues<HallPhase>())
        {
            // What the schedule lets pop up comes before it: the day's gift right after a welcome, else before running events could take its
            // place, other gifts and reminders as the last of what is new, and offers as the first of what is for sale.
            if (phase == HallPhase.Ended && dose.IsWelcomed) AddPopUps(queue, dose, HallPhase.Running, static popUp => popUp.IsGreeting);
            else if (phase == HallPhase.Running && !dose.IsWelcomed) AddPopUps(queue, dose, HallPhase.Opened, static popUp => popUp.IsGreeting);
            else if (phase == HallPhase.Lessons) AddPopUps(queue, dose, HallPhase.Opened, static popUp => popUp is { IsOffer: false, IsGreeting: false });
            else if (phase == HallPhase.Offers) AddPopUps(queue, dose, phase, static popUp => popUp.IsOffer);
            foreach (var feature in InOrder(phase))
                Guarded.Run("hall", () =>
                {
                    // After an end that leaves nothing to see, whoever was away for long finds the next round running.
                    if (feature is IHallEvent one && !Add(one, standing[one], phase, queue, dose) && phase == HallPhase.Ended)
                        standing[one] = schedule.CheckActivityStatus(one.Node, one.IsMet);
                    if (feature is IHallSteps other) dose.Add(queue, StepsOf(steps => other.AddSteps(phase, steps)), phase);
                });
        }
    }

    void ReturnLate(Action next)
    {
        isLate = false;
        Return(next);
    }

    /// <summary>The button of an event. While its introduction waits for a later visit, it is what a touch brings.</summary>
    internal HallButton Invite(IHallEvent one, HallButton button)
    {
        return button with
        {
            IsNew = IsNew,
            IsShown = () => IsNew() || button.IsShown(),
            Clicked = () =>
            {
                if (IsUnmet(one) && unmet.Remove(one, out var introduction)) Play(introduction);
                else button.Clicked();
            },
        };

        // Where wins count already it shows how far that is.
        bool IsNew() => !one.IsMet && IsUnmet(one);

        static void Play(IReadOnlyList<AsyncTaskCallback> steps)
        {
            AsyncQueue now = new();
            foreach (var step in steps) now.push(step);
            now.callPlay();
        }
    }

    /// <summary>It is still there, too: the schedule hands out what there was when the player came home.</summary>
    bool IsUnmet(IHallEvent one)
    {
        var schedule = VanteoSdkManager.Instance;
        return unmet.ContainsKey(one) && one.HasTime && schedule.GetSeverEndTime(one.Node) > 0
            && schedule.CheckActivityStatus(one.Node, one.IsMet) == ActivityStatus.FirstOpen;
    }

    public void Clear()
    {
        queue?.clear();
        queue = null;
        UIFlyRewardView.OnClose();
    }

    /// <summary>Who has something to show: those that the events' order names for this phase, then all others.</summary>
    static IEnumerable<IModel> InOrder(HallPhase phase)
    {
        var named = Features.Events?.Hall.GetValueOrDefault(phase) ?? [];
        return Features.Who<IModel>().Where(static model => model is IHallEvent or IHallSteps).OrderBy(PlaceOf);

        int PlaceOf(IModel model) => Array.IndexOf(named, model.GetType()) is >= 0 and var place ? place : int.MaxValue;
    }

    static IReadOnlyList<AsyncTaskCallback> StepsOf(Action<AsyncQueue> feature)
    {
        AsyncQueue steps = new() { isEnable = false };
        feature(steps);
        return steps.Waiting;
    }

    /// <returns>Whether it has something to show.</returns>
    bool Add(IHallEvent one, ActivityStatus status, HallPhase phase, AsyncQueue queue, HallDose dose)
    {
        Action<AsyncQueue>? feature = (phase, status) switch
        {
            (HallPhase.Earned, ActivityStatus.ActivityLive) => one.Earned,
            (HallPhase.Ended, ActivityStatus.ActivityResult) => one.Ended,
            (HallPhase.Opened, ActivityStatus.FirstOpen) => one.Opened,
            (HallPhase.Running, ActivityStatus.ActivityLive) => one.Running,
            _ => null,
        };
        if (feature is null || StepsOf(feature) is not { Count: > 0 } steps) return false;
        if (phase != HallPhase.Opened)
        {
            dose.Add(queue, steps, phase);
            return true;
        }
        unmet[one] = steps;
        // The player may have asked for it by its button meanwhile, or have left the machine asleep until it was over.
        dose.Add(queue, steps, phase, isDue: () => IsUnmet(one), shown: () => unmet.Remove(one));
        return true;
    }

    /// <summary>Those that the schedule wants to be seen now, if they have something to show. Each counts as seen when it has opened.</summary>
    static void AddPopUps(AsyncQueue queue, HallDose dose, HallPhase phase, Func<HallPopUp, bool> isMeant)
    {
        var schedule = VanteoSdkManager.Instance;
        var all = Features.Ask("hall", static (IHallPopUps feature) => feature.HallPopUps).ToLookup(static popUp => popUp.Name);
        foreach (var popUp in schedule.GetOpenShowList().SelectMany(name => all[name]))
            if (isMeant(popUp) && popUp.IsDue())
                dose.Add(queue, [popUp.Show], phase, isPopUp: true, isDue: popUp.IsDue, shown: () => schedule.MainOpenActionShow(popUp.Name));
    }
}

public static class HallEvents
{
    /// <summary>
    /// Wins count from now on, and there is a round to settle, however long the introduction waits for its turn:
    /// <see cref="IHallEvent.Opened"/> comes with each visit until the player is introduced. For events that he needn't start himself.
    /// </summary>
    /// <returns>Whether that is new, and so a round to prepare.</returns>
    public static bool Join(this IHallEvent one)
    {
        if (one.IsMet || VanteoSdkManager.Instance.GetPosItem(one.Node) is not { } round) return false;
        round.SaveExtraParams("begun");
        one.IsMet = true;
        return true;
    }

    /// <summary>The player is introduced to what runs now. Call it in the step that does so, and it happens once a round.</summary>
    public static void Meet(this IHallEvent one)
    {
        VanteoSdkManager.Instance.ChangeActivityStatus(one.Node);
        one.IsMet = true;
    }

    /// <summary>
    /// The player knows a round of the event that the schedule calls so, and it hasn't been settled. For events that keep out of each other's
    /// way.
    /// </summary>
    public static bool IsKnown(KXCOPSNode node) => Features.Who<IHallEvent>().Any(one => one.Node == node && one.IsMet);

    /// <summary>It runs, and the hall shows it.</summary>
    public static bool IsOn(KXCOPSNode node) => VanteoSdkManager.Instance.GetSeverEndTime(node) > 0
        && Features.Who<IHallEvent>().Any(one => one.Node == node && one is ILiveEvent live && live.IsShowIcon());
}
