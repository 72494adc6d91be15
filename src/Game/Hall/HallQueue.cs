namespace Tumbletray.Game;

/// <summary>The phases of a visit to the hall, in the order in which they are shown.</summary>
public enum HallPhase
{
    /// <summary>The rewards that won levels have earned in running events.</summary>
    Rewards,

    /// <summary>The results and last rewards of events that are over.</summary>
    Results,

    /// <summary>The introductions of events that have started.</summary>
    Introductions,

    /// <summary>The player's standing in running events.</summary>
    Standings,

    /// <summary>A tutorial, if the visit has shown nothing new.</summary>
    Tutorials,

    /// <summary>One offer, if the visit has shown nothing else.</summary>
    Offers,

    /// <summary>A hint beside a button, after everything else.</summary>
    Hints,
}

/// <summary>
/// Shows the player all news in the hall, one after another: the winning streak, the rewards of the last level that fly to their places,
/// results and introductions of events, and the pop-ups of the schedule. Features add their views as <see cref="IHallEvent"/>,
/// <see cref="IHallSteps"/> and <see cref="IHallPopUps"/>. When a view closes, the next one opens. The queue pauses while the player has
/// opened something else. If the player taps something while a view still waits for its pictures, that view is put aside and comes later,
/// on the next visit if necessary. Starting a level drops everything that is left.
/// <para>
/// A visit shows only some of the news (see <see cref="VisitBudget"/>), and the rest waits for the next one. Until then, an event that
/// hasn't been introduced has a button in the hall that starts its introduction.
/// </para>
/// </summary>
public sealed class HallQueue
{
    /// <summary>Seconds between the moment when nothing else is open and the next view.</summary>
    const float Pause = 0.15f;

    /// <summary>When the pop-ups of the schedule open. They come before the features' own views of a phase.</summary>
    static readonly PopUpRule[] popUpRules =
    [
        // After a long absence, the daily gift follows right after the welcome. It counts as a standing then, because such a visit has no
        // room for introductions. On other visits it comes before the views of running events, which could take its place.
        new(PopUpKind.VisitGift, Before: HallPhase.Results, CountsAs: HallPhase.Standings, AfterAbsence: true),
        new(PopUpKind.VisitGift, Before: HallPhase.Standings, CountsAs: HallPhase.Introductions, AfterAbsence: false),
        new(PopUpKind.Reminder, Before: HallPhase.Tutorials, CountsAs: HallPhase.Introductions),
        new(PopUpKind.Offer, Before: HallPhase.Offers, CountsAs: HallPhase.Offers),
    ];

    /// <param name="Before">The phase before which these pop-ups open.</param>
    /// <param name="CountsAs">The phase whose limit in the <see cref="VisitBudget"/> applies to them.</param>
    /// <param name="AfterAbsence">
    /// Whether the rule is only for players who return after a long absence (true) or only for all others (false). Null is for both.
    /// </param>
    sealed record PopUpRule(PopUpKind Kind, HallPhase Before, HallPhase CountsAs, bool? AfterAbsence = null)
    {
        public bool AppliesTo(HallPhase phase, bool isAfterAbsence) => phase == Before && (AfterAbsence is null || AfterAbsence == isAfterAbsence);
    }

    /// <summary>Events that have started but weren't introduced yet, with the steps that introduce them.</summary>
    readonly Dictionary<IHallEvent, IReadOnlyList<AsyncTaskCallback>> pendingIntroductions = [];

    AsyncQueue? queue;
    double pausedUntil;

    /// <summary>
    /// Whether pop-ups that were put aside on an earlier visit, because the player was about to tap something, are due now.
    /// </summary>
    bool hasPostponedViews;

    /// <summary>Whether a view of the queue is open or still to come.</summary>
    public bool IsBusy => queue is { IsIdle: false };

    /// <summary>Called every frame. Opens the next view as soon as nothing else is open.</summary>
    /// <param name="isHomeUncovered">Whether the player is on the home page and nothing else is open.</param>
    public void Update(bool isHomeUncovered)
    {
        double now = Host.Current.Clock.RealNow;
        if (!isHomeUncovered || Host.Current.Input.Touches.Count > 0)
        {
            pausedUntil = now + Pause;
            return;
        }
        if (now < pausedUntil || queue is null) return;
        // The queue has paused after its last step. This starts the next one, which may open a view.
        if (!queue.IsEnabled) OpenAutomatically(() => queue.IsEnabled = true);
        else if (!hasPostponedViews && Host.Current.PendingViews.HiddenByTouch.Count > 0)
        {
            // These views were put aside on this visit. For those from an earlier visit, the queue has a step.
            OpenAutomatically(static () => ReopenPostponed());
        }
    }

    /// <summary>
    /// Opens a view that the player hasn't asked for. Until the view is visible, a tap reaches what lies behind it, and the view is put
    /// aside. A step that opens its view later, for example after a request to a service, must do so through this method.
    /// </summary>
    internal static void OpenAutomatically(Action action)
    {
        UIManager.Instance.OpenViews(isAutomatic: true, action);
        foreach (var view in UIManager.Instance.CanvasOf(UILayer.Dialog).Children.OfType<UIPanel>())
            if (view.IsOpen) PendingViews.HideOnTouch(view);
    }

    /// <summary>Opens the views again that were put aside for a tap.</summary>
    static void ReopenPostponed(Action? next = null)
    {
        UIPanel[] views = [.. Host.Current.PendingViews.HiddenByTouch.OfType<UIPanel>()];
        if (views.Length == 0) next?.Invoke();
        // The first view is at the back, so it is the last to close.
        for (int i = 0; i < views.Length; i++) views[i].Reopen(i == 0 ? next : null);
    }

    /// <summary>Collects all news and begins to show them. Whatever is left from before is dropped.</summary>
    /// <param name="firstStep">The step that comes first, which the hall itself adds.</param>
    /// <param name="onRewardsLanded">Called when the rewards of the last level have landed.</param>
    public void Start(AsyncTaskCallback firstStep, Action onRewardsLanded)
    {
        Clear();
        Schedule.Instance.RefreshSchedule();
        PlayerHistory.Instance.RefreshDay();
        queue = new() { PausesAfterEachStep = true, IsEnabled = false };
        queue.Add(firstStep);
        queue.Add(UIFlyRewardView.OnShow);
        queue.Add(next =>
        {
            onRewardsLanded();
            next();
        });
        // The budget depends on whether the player is welcomed back.
        bool isWelcomed = Participants.Find<IWelcome>()?.IsDue() == true;
        VisitBudget budget = new(queue, isWelcomed, hasSeenAd: ADManager.Instance.TakeShownInterstitial());
        pendingIntroductions.Clear();
        hasPostponedViews = Host.Current.PendingViews.HiddenByTouch.Count > 0;
        if (!hasPostponedViews && !UIManager.Instance.HasOpenView(UILayer.Dialog))
        {
            AddNews(budget);
            return;
        }
        if (hasPostponedViews) budget.Add([ReopenFromLastVisit], HallPhase.Rewards);
        // Read the state of the events only after these views have closed. One of them may be the page or the result of an event, which is
        // settled by then and isn't shown again.
        queue.Add(next =>
        {
            AddNews(budget);
            next();
        });
    }

    /// <summary>Adds the views of all phases, in order.</summary>
    void AddNews(VisitBudget budget)
    {
        // The state of each event is read only once. An event that shows its result now can therefore start its next round on the next
        // visit at the earliest. An event whose state can't be read shows nothing.
        Dictionary<IHallEvent, ActivityStatus> statuses = [];
        foreach (var hallEvent in Participants.All<IHallEvent>()) Guarded.Run("hall", () => statuses[hallEvent] = StatusOf(hallEvent));
        foreach (var phase in Enum.GetValues<HallPhase>())
        {
            foreach (var rule in popUpRules)
                if (rule.AppliesTo(phase, budget.IsWelcomed)) AddPopUps(rule, budget);
            foreach (var feature in FeaturesInOrder(phase)) Guarded.Run("hall", () => AddFeature(feature, phase, statuses, budget));
        }
    }

    void AddFeature(IModel feature, HallPhase phase, Dictionary<IHallEvent, ActivityStatus> statuses, VisitBudget budget)
    {
        if (feature is IHallEvent hallEvent && statuses.TryGetValue(hallEvent, out var status))
        {
            var eventSteps = StepsOf(hallEvent, phase, ref status);
            statuses[hallEvent] = status;
            if (eventSteps.Count > 0) AddEvent(hallEvent, eventSteps, phase, budget);
        }
        if (feature is IHallSteps steps) budget.Add(StepsOf(queue => steps.AddSteps(phase, queue)), phase);
    }

    internal static ActivityStatus StatusOf(IHallEvent hallEvent) =>
        Schedule.Instance.CheckActivityStatus(hallEvent.Node, hallEvent.IsTakingPart);

    void ReopenFromLastVisit(Action next)
    {
        hasPostponedViews = false;
        ReopenPostponed(next);
    }

    /// <summary>
    /// Returns the event's button. As long as the event waits for its introduction, a tap starts that instead of the usual action.
    /// </summary>
    internal HallButtonInfo WithIntroduction(IHallEvent hallEvent, HallButtonInfo button)
    {
        return button with
        {
            IsNew = IsNew,
            IsShown = () => IsNew() || button.IsShown(),
            Tapped = () =>
            {
                if (IsIntroductionPending(hallEvent) && pendingIntroductions.Remove(hallEvent, out var introduction)) Show(introduction);
                else button.Tapped();
            },
        };

        // If wins count before the introduction, the button shows the progress instead.
        bool IsNew() => !hallEvent.IsTakingPart && IsIntroductionPending(hallEvent);

        static void Show(IReadOnlyList<AsyncTaskCallback> introduction)
        {
            AsyncQueue queue = new();
            foreach (var step in introduction) queue.Add(step);
            queue.Start();
        }
    }

    /// <summary>
    /// Whether an event still waits for its introduction. This also checks the time, because the schedule is only read when the player
    /// comes to the hall.
    /// </summary>
    bool IsIntroductionPending(IHallEvent hallEvent) =>
        pendingIntroductions.ContainsKey(hallEvent) && hallEvent.HasTimeToWin
            && Schedule.Instance.GetSecondsLeft(hallEvent.Node) > 0 && StatusOf(hallEvent) == ActivityStatus.FirstOpen;

    /// <summary>Drops all steps. Rewards that haven't landed yet are counted at once.</summary>
    public void Clear()
    {
        queue?.Clear();
        queue = null;
        UIFlyRewardView.OnClose();
    }

    /// <summary>
    /// Returns the models that can show something: first those that <see cref="FeatureList.HallOrder"/> lists for the phase, then the rest.
    /// </summary>
    static IEnumerable<IModel> FeaturesInOrder(HallPhase phase) =>
        Participants.All<IModel>().Where(static model => model is IHallEvent or IHallSteps)
            .InOrder([.. FeatureList.All.SelectMany(list => list.HallOrder.GetValueOrDefault(phase) ?? [])]);

    /// <summary>Returns the steps that a feature adds to a queue, without running them.</summary>
    static IReadOnlyList<AsyncTaskCallback> StepsOf(Action<AsyncQueue> addSteps)
    {
        AsyncQueue queue = new() { IsEnabled = false };
        addSteps(queue);
        return queue.PendingSteps;
    }

    /// <summary>Returns the steps that an event adds to a phase, without running them.</summary>
    /// <param name="status">The event's state on this visit. It can change when the results are due.</param>
    internal static IReadOnlyList<AsyncTaskCallback> StepsOf(IHallEvent hallEvent, HallPhase phase, ref ActivityStatus status)
    {
        Action<AsyncQueue>? addSteps = (phase, status) switch
        {
            (HallPhase.Rewards, ActivityStatus.ActivityLive) => hallEvent.QueueRewards,
            (HallPhase.Results, ActivityStatus.ActivityResult) => hallEvent.QueueResult,
            (HallPhase.Introductions, ActivityStatus.FirstOpen) => hallEvent.QueueIntroduction,
            (HallPhase.Standings, ActivityStatus.ActivityLive) => hallEvent.QueueStanding,
            _ => null,
        };
        var steps = addSteps is null ? [] : StepsOf(addSteps);
        // If the end of a round has nothing to show, for example after a long absence, the next round can start on this visit.
        if (phase == HallPhase.Results && steps.Count == 0) status = StatusOf(hallEvent);
        return steps;
    }

    void AddEvent(IHallEvent hallEvent, IReadOnlyList<AsyncTaskCallback> steps, HallPhase phase, VisitBudget budget)
    {
        if (phase != HallPhase.Introductions)
        {
            budget.Add(steps, phase);
            return;
        }
        pendingIntroductions[hallEvent] = steps;
        // In the meantime, the player may have started the introduction with the event's button, or the event may have ended while the
        // machine was asleep.
        budget.Add(steps, phase, isDue: () => IsIntroductionPending(hallEvent), onShown: () => pendingIntroductions.Remove(hallEvent));
    }

    /// <summary>
    /// Adds the pop-ups that the schedule wants to show now, if they have something to show. Each counts as seen when it has opened.
    /// </summary>
    static void AddPopUps(PopUpRule rule, VisitBudget budget)
    {
        var schedule = Schedule.Instance;
        var popUps = Participants.Collect("hall", static (IHallPopUps feature) => feature.HallPopUps).ToLookup(static popUp => popUp.Name);
        foreach (var popUp in schedule.FindDuePopUps().SelectMany(name => popUps[name]).Where(popUp => popUp.Kind == rule.Kind))
            Guarded.Run("hall", () =>
            {
                if (popUp.IsDue())
                    budget.Add([popUp.Show], rule.CountsAs, isPopUp: true, isDue: popUp.IsDue, onShown: () => schedule.CountPopUpAsSeen(popUp.Name));
            });
    }
}
