namespace Tumbletray.Game;

/// <summary>
/// The layer on which a view is drawn. <see cref="UIManager"/> knows the order of the layers, from <see cref="Are"/> at the back to
/// <see cref="Load"/> in front.
/// </summary>
public enum UILayer
{
    /// <summary>The hall.</summary>
    Main,

    /// <summary>The controls of a level.</summary>
    Level,

    /// <summary>Pop-ups and pages.</summary>
    Dialog,

    /// <summary>Flying rewards and tutorials.</summary>
    Effect,

    /// <summary>Short messages and tooltips.</summary>
    Tips,

    /// <summary>Everything that hides a change of scene, and the wait overlay.</summary>
    Load,

    // Not used at present
    EffectBg, OtherGame, Are,

    /// <summary>The makeover.</summary>
    Start,
}

[Obsolete("Use UIPanel.IsKept")] public enum PlaneType { SetActive, Destory }

/// <summary>
/// A screen, pop-up or message. The constructor builds the whole tree and keeps the parts that the rest of the class needs.
/// <see cref="Refresh"/> puts the data on the screen whenever the view is shown. A static OnShow opens the view, passes it the arguments
/// and may take a callback for when it closes:
/// <code>
/// public static void OnShow(int coins, Action? onClosed = null) =>
///     UIManager.Instance.Show&lt;UICoinView&gt;(view => view.coins = coins, onClosed);
/// </code>
/// That callback is called exactly once, however the view ends, so a view never calls it itself. Subscriptions
/// (<see cref="Subscriptions"/>) and delayed calls (<see cref="Lifecycle.After"/>) end with the view. Rewards are granted before a view
/// opens, which only shows them (<see cref="RewardFlight"/>). The view appears once all its pictures are ready
/// (<see cref="PendingViews"/>), and its animations begin then.
/// </summary>
public abstract class UIPanel : RectNode
{
    readonly List<Action> closedCallbacks = [];
    bool isNew = true, coversScreen;

    /// <summary>Whether the view has been opened and not closed since. It can still be invisible, because it was postponed.</summary>
    bool isRequested;

    /// <summary>Whether this pop-up has opened by itself, not because the player tapped something.</summary>
    bool isAutomatic;

    protected UIPanel()
    {
        Anchor = Anchor.Fill;
        Active = false;
    }

    public virtual UILayer UILayer => UILayer.Main;

    /// <summary>Whether the view is only hidden when it closes. Otherwise it is destroyed, and rebuilt the next time.</summary>
    protected virtual bool IsKept => true;

    /// <summary>Whether nothing behind this view can be seen at the moment, so that other views may close without their animation.</summary>
    internal virtual bool HidesAll => false;

    /// <summary>Whether the view's entrance plays again when it is shown while it is already open.</summary>
    protected virtual bool ReplaysEntrance => false;

    /// <summary>The part that pops in when the view opens.</summary>
    protected RectNode? PopUp { get; set; }

    /// <summary>
    /// Whether this view hides everything behind it, which then isn't drawn. Set it once the view has appeared. Closing the view resets it.
    /// </summary>
    protected internal bool CoversScreen
    {
        get => coversScreen;
        protected set
        {
            // A closing view covers nothing, even if its entrance was still under way.
            bool covers = value && isRequested;
            if (coversScreen == covers) return;
            coversScreen = covers;
            UIManager.Instance.UpdateCovered();
        }
    }

    public bool IsOpen => isRequested && IsLive;

    /// <summary>
    /// Whether the view is open, or postponed because the player was tapping something behind it. Either way, the data it has asked for is
    /// still needed.
    /// </summary>
    public bool IsOpenOrPostponed => IsOpen || IsPostponed;

    // Hooks. The first time the view is shown, OnLoadFinish comes before OnEnter. Later, OnEnter comes before OnRefreshView

    /// <summary>Puts the data on the screen.</summary>
    protected virtual void Refresh() { }

    /// <summary>Called the first time the view is shown, after it has received its data.</summary>
    protected virtual void OnLoadFinish() => Refresh();

    /// <summary>Called each later time the view is shown, also while it is already open.</summary>
    protected virtual void OnRefreshView() => Refresh();

    /// <summary>Called when the view appears.</summary>
    protected virtual void OnEnter() => Alpha = 1;

    /// <summary>Called when the view closes, for whatever reason.</summary>
    protected virtual void OnExit() { }

    /// <summary>Called before a view that isn't kept is destroyed.</summary>
    protected virtual void OnDestoryCall() { }

    public virtual void OnCloseClick() => Close();

    /// <summary>Removes the closed view from the screen. The default does so at once.</summary>
    private protected virtual void HideClosedView()
    {
        Active = false;
        DestroyUnlessKept();
    }

    /// <summary>
    /// Keeps the closed view on the screen until the next one has its pictures. Otherwise whatever lies behind both would flash up in
    /// between.
    /// </summary>
    private protected void StayUntilNextViewIsReady(Action hide)
    {
        LetsTouchesThrough = true;
        Run(Stay());

        IEnumerator<Wait> Stay()
        {
            // By then the next view has reported the pictures it is missing.
            yield return Wait.Frame;
            yield return PendingViews.AllReady;
            if (isRequested) yield break;
            hide();
            DestroyUnlessKept();
        }
    }

    void DestroyUnlessKept()
    {
        if (!IsKept) Destroy(delay: 1);
    }

    /// <summary>Whether the view will open later, because the player tapped something behind it before it could be seen.</summary>
    bool IsPostponed => Host.Current.PendingViews.HiddenByTouch.Contains(this);

    /// <summary>Whether another open view of the same layer lies above this one.</summary>
    internal bool IsBelowAnother => Parent!.Children.SkipWhile(view => view != this).Skip(1).Any(static view => view is UIPanel { isRequested: true });

    /// <summary>
    /// Returns whether this view's panel is hidden by another pop-up above it, which has faded in and isn't fading out. Returns false until this
    /// view has appeared itself, because it wouldn't wait for the pictures of a hidden panel.
    /// </summary>
    /// <param name="isHidden">Whether the panel is hidden now. It then stays hidden while the next pop-up replaces the one above.</param>
    internal bool IsPanelHidden(bool isHidden)
    {
        var pendingViews = Host.Current.PendingViews;
        if (pendingViews.Contains(this)) return false;
        var views = Parent!.Children;
        for (int i = views.Count - 1; views[i] != this; i--)
        {
            if (views[i] is not UIPanel { IsLive: true, PopUp: PopUpPanel } above || pendingViews.Contains(above)) continue;
            if (above.Alpha == 1 || isHidden && above.IsOpen) return true;
        }
        return false;
    }

    /// <summary>Shows a postponed view again.</summary>
    /// <param name="onClosed">Called when the view has closed.</param>
    internal void Reopen(Action? onClosed = null)
    {
        if (onClosed is not null) closedCallbacks.Add(onClosed);
        MoveToFront();
        Active = true;
        Host.Current.PendingViews.Add(this, isOpenedByPlayer: false);
    }

    /// <param name="setData">Passes the view its data.</param>
    internal void Open(Action setData, Action? onClosed)
    {
        if (onClosed is not null) closedCallbacks.Add(onClosed);
        bool isOpening = !isRequested || IsPostponed;
        isRequested = true;
        // The data comes first, since countdowns in the view read it as soon as they are active.
        Guarded.Run("view", setData);
        if (isOpening)
        {
            // Drop what was still planned when the view was closed.
            if (!isNew) StopRoutines();
            MoveToFront();
            LetsTouchesThrough = false;
            Active = true;
            isAutomatic = UILayer == UILayer.Dialog && UIManager.Instance.IsOpeningAutomatically;
            // Effects, messages and loading screens don't wait for their pictures.
            if (UILayer is not (UILayer.Effect or UILayer.Tips or UILayer.Load)) Host.Current.PendingViews.Add(this, isOpenedByPlayer: !isAutomatic);
            UIManager.Instance.UpdateCovered();
        }
        else if (UILayer == UILayer.Dialog && IsBelowAnother)
        {
            // This happens when two views can open each other, such as the shop and the pop-up for lives.
            MoveToFront();
            UIManager.Instance.UpdateCovered();
        }
        if (isNew)
        {
            isNew = false;
            Guarded.Run("view", OnLoadFinish);
            Guarded.Run("view", OnEnter);
            return;
        }
        if (isOpening || ReplaysEntrance) Guarded.Run("view", OnEnter);
        Guarded.Run("view", OnRefreshView);
    }

    /// <summary>Closes the view. Does nothing if it is already closed.</summary>
    public void Close()
    {
        if (!isRequested) return;
        isRequested = false;
        // A postponed view must not reopen any more.
        Host.Current.PendingViews.RemoveHidden(this);
        Guarded.Run("view", OnExit);
        coversScreen = false;
        UIManager.Instance.UpdateCovered();
        if (!IsKept)
        {
            UIManager.Instance.Remove(this);
            Guarded.Run("view", OnDestoryCall);
        }
        // A view that hasn't been seen yet needs no closing animation. Neither does one behind the sky that covers the way from a level to
        // the hall: it would still be visible when the sky opens.
        if (UIManager.Instance.IsAllHidden || Host.Current.PendingViews.Contains(this))
        {
            Active = false;
            DestroyUnlessKept();
        }
        else HideClosedView();
        var callClosedCallbacks = TakeClosedCallbacks();
        callClosedCallbacks();
    }

    /// <summary>
    /// Closes this view for another one that takes its place. Returns the callbacks for when this view closes as one action. Pass it to the
    /// next view, so that they are called when that one closes.
    /// </summary>
    protected Action CloseForNextView()
    {
        var callClosedCallbacks = TakeClosedCallbacks();
        Close();
        return callClosedCallbacks;
    }

    Action TakeClosedCallbacks()
    {
        Action[] callbacks = [.. closedCallbacks];
        closedCallbacks.Clear();
        // What follows a view that opened by itself also opens by itself.
        bool wasAutomatic = isAutomatic;
        return () => UIManager.Instance.OpenViews(isAutomatic: wasAutomatic, () =>
        {
            foreach (var callback in callbacks) Guarded.Run("view", callback);
        });
    }

    /// <summary>Plays the entrance of <see cref="PopUp"/>: it starts slightly too large, shrinks and settles.</summary>
    protected void PlayEntrance(Action? onFinished = null)
    {
        if (PopUp is null) return;
        PopUp.Scale = new(1.0523f);
        new Sequence().Append(PopUp.ScaleTo(0.99209f, 0.166f)).Append(PopUp.ScaleTo(1, 0.15f)).Unscaled().Then(() => onFinished?.Invoke());
    }

    [Obsolete("Use IsOpen")] public bool IsAcitive() => IsOpen;
    [Obsolete("Use PlayEntrance")] protected void PlayAni(Action? onFinished = null) => PlayEntrance(onFinished);
    [Obsolete("Use IsKept")] public PlaneType PlaneType => IsKept ? PlaneType.SetActive : PlaneType.Destory;
}
