namespace Tumbletray.Game;

/// <summary>The phases of a visit to the hall, in the order in which they are shown.</summary>
public enum HallPhase
{
    /// <summary>The rewards that won levels have earned in running events.</summary>
    Earned,

    /// <summary>The results and last rewards of events that are over.</summary>
    Ended,

    /// <summary>The introductions of events that have started.</summary>
    Opened,

    /// <summary>The player's standing in running events.</summary>
    Running,

    /// <summary>A tutorial, if the visit has shown nothing new.</summary>
    Lessons,

    /// <summary>One offer, if the visit has shown nothing else.</summary>
    Offers,

    /// <summary>A hint beside a button, after everything else.</summary>
    Last,
}

/// <summary>
/// Shows the player all news in the hall, one after another: the winning streak, the rewards of the last level that fly to their places,
/// results and introductions of events, and the pop-ups of the schedule. Features add their views as <see cref="IHallEvent"/>,
/// <see cref="IHallSteps"/> and <see cref="IHallPopUps"/>. When a view closes, the next one opens. The queue pauses while the player has
/// opened something else. If the player taps something while a view still waits for its pictures, that view is put aside and comes later,
/// on the next visit if necessary. Starting a level drops everything that is left.
/// <para>
/// A visit shows only some of the news (see <see cref="HallDose"/>), and the rest waits for the next one. Until then, an event that hasn't
/// been introduced has a button in the hall that starts its introduction.
/// </para>
/// </summary>
public sealed class HallQueue
{
    const float Rest = 0.15f;

    /// <summary>Events that have started but weren't introduced yet, with the steps that introduce them.</summary>
    readonly Dictionary<IHallEvent, IReadOnlyList<AsyncTaskCallback>> unmet = [];

    AsyncQueue? queue;
    double restsUntil;

    /// <summary>
    /// Whether pop-ups that were put aside on an earlier visit, because the player was about to tap something, are due now.
    /// </summary>
    bool isLate;

    /// <summary>Whether a view of the queue is open or still to come.</summary>
    public bool IsBusy => queue is { isStop: false };

    /// <summary>Called every frame. Opens the next view as soon as nothing else is open.</summary>
    /// <param name="isFree">Whether the player is on the home page and nothing else is open.</param>
    public void Go(bool isFree)
    {
        double now = Host.Current.Clock.RealNow;
        if (!isFree || Host.Current.Input.Touches.Count > 0) restsUntil = now + Rest;
        else if (now < restsUntil || queue is null) return;
        else if (!queue.isEnable) Bring(() => queue.isEnable = true);
        else if (!isLate && Host.Current.Arrivals.Aside.Count > 0) Bring(static () => Return());
    }

    /// <summary>
    /// Opens a view that the player hasn't asked for. Until the view is visible, a tap reaches what lies behind it, and the view is put
    /// aside. A step that opens its view later, for example after a request to a service, must do so through this method.
    /// </summary>
    internal static void Bring(Action step)
    {
        UIManager.Instance.Go(isUnasked: true, step);
        foreach (var view in UIManager.Instance.CanvasOf(UILayer.Dialog).Children.OfType<UIPanel>())
            if (view.IsAcitive()) Arrivals.MakeWay(view);
    }

    /// <summary>Opens the views again that were put aside for a tap.</summary>
    static void Return(Action? next = null)
    {
        UIPanel[] views = [.. Host.Current.Arrivals.Aside.OfType<UIPanel>()];
        foreach (var view in views) view.Return(view == views[0] ? next : null);
        if (views.Length == 0) next?.Invoke();
    }

    /// <param name="first">The step that comes first, which the hall itself adds.</param>
    /// <param name="landed">Called when the rewards of the last level have landed.</param>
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
        // Read the state of the events only after the late views have closed. One of them may be the result of an event, which is settled
        // by then and isn't shown again.
        var news = queue;
        queue.push(next =>
        {
            AddNews(news, dose);
            next();
        });
    }

    void AddNews(AsyncQueue queue, HallDose dose)
    {
        // The state of each event is read only once. An event that shows its result now can therefore start its next round on the next
        // visit at the earliest.
        var schedule = VanteoSdkManager.Instance;
        var standing = Features.Who<IHallEvent>().ToDictionary(static one => one, one => schedule.CheckActivityStatus(one.Node, one.IsMet));
        foreach (var phase in Enum.GetValues<HallPhase>())
        {
            // Scheduled pop-ups come before the phase's own steps. The daily gift comes right after a welcome, or otherwise before running
            // events can take its place. Other gifts and reminders are the last of the new things, and offers come first among what is for
            // sale.
            if (phase == HallPhase.Ended && dose.IsWelcomed) AddPopUps(queue, dose, HallPhase.Running, static popUp => popUp.IsGreeting);
            else if (phase == HallPhase.Running && !dose.IsWelcomed) AddPopUps(queue, dose, HallPhase.Opened, static popUp => popUp.IsGreeting);
            else if (phase == HallPhase.Lessons) AddPopUps(queue, dose, HallPhase.Opened, static popUp => popUp is { IsOffer: false, IsGreeting: false });
            else if (phase == HallPhase.Offers) AddPopUps(queue, dose, phase, static popUp => popUp.IsOffer);
            foreach (var feature in InOrder(phase))
                Guarded.Run("hall", () =>
                {
                    // If the end of a round has nothing to show, for example after a long absence, the next round can start on this visit.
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

    /// <summary>
    /// Returns the event's button. As long as the event waits for its introduction, a click starts that instead of the usual action.
    /// </summary>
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

        // If wins count before the introduction, the button shows the progress instead.
        bool IsNew() => !one.IsMet && IsUnmet(one);

        static void Play(IReadOnlyList<AsyncTaskCallback> steps)
        {
            AsyncQueue now = new();
            foreach (var step in steps) now.push(step);
            now.callPlay();
        }
    }

    /// <summary>
    /// Whether an event still waits for its introduction. This also checks the time, because the schedule is only read when the player
    /// comes to the hall.
    /// </summary>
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

    /// <summary>
    /// Returns the models that can show something: first those that <see cref="FeaturePack.Hall"/> lists for the phase, then all others.
    /// </summary>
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

    /// <returns>Whether the event has something to show.</returns>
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
        // In the meantime, the player may have started the introduction with the event's button, or the event may have ended while the
        // machine was asleep.
        dose.Add(queue, steps, phase, isDue: () => IsUnmet(one), shown: () => unmet.Remove(one));
        return true;
    }

    /// <summary>
    /// Adds the pop-ups that the schedule wants to show now, if they have something to show. Each counts as seen when it has opened.
    /// </summary>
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
    /// Lets wins count before the event has been introduced, and makes sure that the round is settled. <see cref="IHallEvent.Opened"/> is
    /// still called on each visit until the introduction. For events that the player needn't start.
    /// </summary>
    /// <returns>Whether the player has joined just now, so that the round must be prepared.</returns>
    public static bool Join(this IHallEvent one)
    {
        if (one.IsMet || VanteoSdkManager.Instance.GetPosItem(one.Node) is not { } round) return false;
        round.SaveExtraParams("begun");
        one.IsMet = true;
        return true;
    }

    /// <summary>
    /// Marks the current round as introduced. Call this in the step that shows the introduction, which then comes once a round.
    /// </summary>
    public static void Meet(this IHallEvent one)
    {
        VanteoSdkManager.Instance.ChangeActivityStatus(one.Node);
        one.IsMet = true;
    }

    /// <summary>
    /// Whether the player takes part in a round of this event that hasn't been settled yet. For events that must not run side by side.
    /// </summary>
    public static bool IsKnown(KXCOPSNode node) => Features.Who<IHallEvent>().Any(one => one.Node == node && one.IsMet);

    /// <summary>Whether the event is running and the hall shows it.</summary>
    public static bool IsOn(KXCOPSNode node) => VanteoSdkManager.Instance.GetSeverEndTime(node) > 0
        && Features.Who<IHallEvent>().Any(one => one.Node == node && one is ILiveEvent live && live.IsShowIcon());
}
