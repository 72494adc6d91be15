namespace Tumbletray.Game;

/// <summary>Where a view lies, from the scenery at the back to the loading screen at the front.</summary>
public enum UILayer { Main, Level, Dialog, Effect, Tips, Load, EffectBg, OtherGame, Are, Start }

/// <summary>What closing does to a view: it is hidden and shown again as it is, or it ends and is built anew.</summary>
public enum PlaneType { SetActive, Destory }

/// <summary>
/// A screen, pop-up or toast. Its constructor writes the whole tree in one place and keeps the parts that the rest of the
/// class needs; <see cref="Refresh"/> puts the data on the screen, the first time and every other time. A static OnShow opens
/// it, hands its arguments over and may pass on what comes next:
/// <code>public static void OnShow(int coins, Action? closed = null) => UIManager.Instance.Show&lt;UICoinView&gt;(view => view.coins = coins, closed);</code>
/// What comes next is called exactly once, however the view ends, so a view never does that itself. What it listens to
/// (<see cref="Listening"/>) and does later (<see cref="Lifecycle.After"/>) ends with it. Rewards are granted before a view
/// opens, never by it. It appears once all its pictures are there (<see cref="Arrivals"/>), and its movements begin then.
/// </summary>
public abstract class UIPanel : RectNode
{
    readonly List<Action> closed = [];
    bool isNew = true, isOpen, covers, isUnasked;

    protected UIPanel()
    {
        Anchor = Anchor.Fill;
        Active = false;
    }

    public virtual UILayer UILayer => UILayer.Main;

    public virtual PlaneType PlaneType => PlaneType.SetActive;

    /// <summary>Showing it while it is open makes it appear once more.</summary>
    protected virtual bool EntersAgain => false;

    /// <summary>The part that pops in.</summary>
    protected RectNode? PopUp { get; set; }

    /// <summary>It hides everything behind it, which isn't drawn meanwhile. Set it once the view has appeared; it ends with the view.</summary>
    protected internal bool CoversScreen
    {
        get => covers;
        protected set
        {
            // A view that is sinking away covers nothing, whatever it had begun.
            if (covers == (value && isOpen)) return;
            covers = value;
            UIManager.Instance.CoverHidden();
        }
    }

    /// <summary>It has been opened and can be seen.</summary>
    public bool IsAcitive() => isOpen && IsLive;

    /// <summary>So it is, or it has made way for a finger and will be back: what it has asked for still has to arrive.</summary>
    public bool IsAwaited => IsAcitive() || IsAside;

    // Hooks, in the order in which they are called

    /// <summary>Puts the data on the screen.</summary>
    protected virtual void Refresh() { }

    /// <summary>The first time, when its data have been handed over.</summary>
    protected virtual void OnLoadFinish() => Refresh();

    /// <summary>Every later time that it is shown, also while it is open.</summary>
    protected virtual void OnRefreshView() => Refresh();

    /// <summary>When it appears.</summary>
    protected virtual void OnEnter() => Alpha = 1;

    /// <summary>When it goes, whoever closes it.</summary>
    protected virtual void OnExit() { }

    /// <summary>Before a view that doesn't stay ends.</summary>
    protected virtual void OnDestoryCall() { }

    /// <summary>What the close button does.</summary>
    public virtual void OnCloseClick() => Close();

    /// <summary>It has been closed; the base hides it at once.</summary>
    private protected virtual void Vanish()
    {
        Active = false;
        End();
    }

    /// <summary>Stays until what comes next has its pictures, or what lies behind both would light up between them.</summary>
    private protected void GiveWay(Action sink)
    {
        TouchThrough = true;
        Run(Stay());

        IEnumerator<Wait> Stay()
        {
            // The next view has been looked at by then.
            yield return Wait.Frame;
            yield return Arrivals.AllThere;
            if (isOpen) yield break;
            sink();
            End();
        }
    }

    void End()
    {
        if (PlaneType == PlaneType.Destory) Destroy(delay: 1);
    }

    /// <summary>It was open when a finger wanted what lies behind, and nobody had seen it yet.</summary>
    bool IsAside => Host.Current.Arrivals.Aside.Contains(this);

    /// <summary>Another view has opened above it since.</summary>
    bool IsBelowAnother => Parent!.Children.SkipWhile(view => view != this).Skip(1).Any(static view => view is UIPanel { isOpen: true });

    /// <summary>Here it is again, for somebody who was too quick to see it.</summary>
    /// <param name="next">Called when it has ended.</param>
    internal void Return(Action? next = null)
    {
        if (next is not null) closed.Add(next);
        MoveToFront();
        Active = true;
        Host.Current.Arrivals.Expect(this, isAsked: false);
    }

    /// <param name="hand">Gives it its data.</param>
    internal void Open(Action hand, Action? next)
    {
        if (next is not null) closed.Add(next);
        bool opens = !isOpen || IsAside;
        isOpen = true;
        // What counts down in it looks at its data as soon as it lives.
        Guarded.Run("view", hand);
        if (opens)
        {
            // What it still had to do when it was closed doesn't come now.
            if (!isNew) StopRoutines();
            MoveToFront();
            TouchThrough = false;
            Active = true;
            isUnasked = UILayer == UILayer.Dialog && UIManager.Instance.IsUnasked;
            // What only passes by is seen at once.
            if (UILayer is not (UILayer.Effect or UILayer.Tips or UILayer.Load)) Host.Current.Arrivals.Expect(this, isAsked: !isUnasked);
            UIManager.Instance.CoverHidden();
        }
        else if (UILayer == UILayer.Dialog && IsBelowAnother)
        {
            // The shop leads to lives and these to the shop.
            MoveToFront();
            UIManager.Instance.CoverHidden();
        }
        if (isNew)
        {
            isNew = false;
            Guarded.Run("view", OnLoadFinish);
            Guarded.Run("view", OnEnter);
            return;
        }
        if (opens || EntersAgain) Guarded.Run("view", OnEnter);
        Guarded.Run("view", OnRefreshView);
    }

    /// <summary>Ends this showing, however often it is called.</summary>
    public void Close()
    {
        if (!isOpen) return;
        isOpen = false;
        Host.Current.Arrivals.Forget(this);
        Guarded.Run("view", OnExit);
        covers = false;
        UIManager.Instance.CoverHidden();
        if (PlaneType == PlaneType.Destory)
        {
            UIManager.Instance.Forget(this);
            Guarded.Run("view", OnDestoryCall);
        }
        // What nobody has seen yet needn't sink away. Nor what the sky hides on the way home: it would still be there when that opens.
        if (UILevelMaskView.HidesAll || Host.Current.Arrivals.Expects(this))
        {
            Active = false;
            End();
        }
        else Vanish();
        HandOn()();
    }

    /// <summary>Takes over what comes next, for a view that leads on to another one: that calls it in the end.</summary>
    protected Action HandOn()
    {
        Action[] next = [.. closed];
        closed.Clear();
        // Whoever closes what nobody has asked for doesn't ask for what follows it either.
        bool wasUnasked = isUnasked;
        return () => UIManager.Instance.Go(isUnasked: wasUnasked, () =>
        {
            foreach (var call in next) Guarded.Run("view", call);
        });
    }

    /// <summary>A small swell and back.</summary>
    protected void PlayAni(Action? finished = null)
    {
        if (PopUp is null) return;
        PopUp.Scale = new(1.0523f);
        new Sequence().Append(PopUp.ScaleTo(0.99209f, 0.166f)).Append(PopUp.ScaleTo(1, 0.15f)).Unscaled().Then(() => finished?.Invoke());
    }
}

/// <summary>A pop-up: dusk falls on what lies behind it; it pops in and sinks away.</summary>
public abstract class UIEffectPanel : UIPanel
{
    const float VanishTime = 0.12f;

    internal static readonly Colour Dusk = 0x0E1A56;

    public override UILayer UILayer => UILayer.Dialog;

    /// <summary>Blue dusk behind the pop-up, in which the game stays in sight. It also catches all touches.</summary>
    protected static Block PopUpBk() => new(Dusk.Fade(0.72f)) { Touchable = true };

    /// <summary>The same for what has a place of its own (<see cref="Moods"/>), such as a celebration.</summary>
    protected static RectNode Place(string mood) => new(mood) { Anchor = Anchor.Fill, Touchable = true, Children = [Moods.Of(mood)] };

    protected override void OnEnter()
    {
        // It may still be sinking away.
        this.StopTweens();
        PopUp?.StopTweens();
        this.FadeTo(1, 0.12f).From(0).Unscaled();
        PlayAni(() =>
        {
            // It may have been closed meanwhile.
            if (IsAcitive()) OnAniFinshed();
        });
    }

    /// <summary>It has popped in.</summary>
    protected virtual void OnAniFinshed() { }

    private protected override void Vanish() => GiveWay(() =>
    {
        PopUp?.ScaleTo(0.94f, VanishTime, Ease.InQuad).Unscaled();
        this.FadeTo(0, VanishTime, Ease.InQuad).Unscaled().Then(() =>
        {
            if (!IsAcitive()) Active = false;
        });
    });
}
