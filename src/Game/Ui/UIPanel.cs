namespace Tumbletray.Game;

/// <summary>Where a view lies, from the scenery at the back to the loading screen at the front.</summary>
public enum UILayer { Main, Level, Dialog, Effect, Tips, Load, EffectBg, OtherGame, Are, Start }

/// <summary>What closing does to a view: it is hidden and shown again as it is, or it ends and is built anew.</summary>
public enum PlaneType { SetActive, Destory }

/// <summary>
/// A screen, pop-up or toast. <see cref="Build"/> writes its whole tree in one place and keeps the parts that the rest of
/// the class needs. It is opened by a static OnShow of its own, which hands its arguments over and never builds anything:
/// <code>public static void OnShow(int coins) => UIManager.Instance.Show&lt;UICoinView&gt;(view => view.coins = coins);</code>
/// The manager then calls <see cref="OnLoadFinish"/> the first time and <see cref="OnRefreshView"/> every other time; both
/// put the data on the screen. Rewards are granted before a view opens, never by it.
/// </summary>
public abstract class UIPanel : Component
{
    public virtual UILayer Layer => UILayer.Main;

    public virtual PlaneType PlaneType => PlaneType.SetActive;

    public RectNode Root => (RectNode)Node;

    /// <summary>It has been built but never shown.</summary>
    internal bool IsNew { get; set; } = true;

    /// <summary>Showing it while it is open makes it appear once more.</summary>
    protected internal virtual bool EntersAgain => false;

    /// <summary>The part that pops in.</summary>
    protected RectNode? PopUp { get; set; }

    protected internal abstract IReadOnlyList<Node> Build();

    /// <summary>Once, when the view has been built and its data handed over.</summary>
    protected internal virtual void OnLoadFinish() { }

    /// <summary>Every later time that it is shown, also while it is open.</summary>
    protected internal virtual void OnRefreshView() { }

    /// <summary>When it appears.</summary>
    protected internal virtual void OnEnter() => Root.Alpha = 1;

    /// <summary>Hides the view, whoever closes it.</summary>
    protected internal virtual void OnExit()
    {
        Root.Active = false;
        UIManager.Instance.OnExitView(this);
    }

    /// <summary>Before a view that doesn't stay ends.</summary>
    protected internal virtual void OnDestoryCall() { }

    /// <summary>What the close button does.</summary>
    public virtual void OnCloseClick() => OnExit();

    public bool IsAcitive() => IsLive;

    /// <summary>A small swell and back.</summary>
    protected void PlayAni(Action? finished = null)
    {
        if (PopUp is null) return;
        PopUp.Scale = new(1.0523f);
        new Sequence().Append(PopUp.ScaleTo(0.99209f, 0.166f)).Append(PopUp.ScaleTo(1, 0.15f)).Unscaled().Then(() => finished?.Invoke());
    }
}

/// <summary>A pop-up: it darkens what lies behind it and pops in.</summary>
public abstract class UIEffectPanel : UIPanel
{
    public override UILayer Layer => UILayer.Dialog;

    /// <summary>The darkness behind the pop-up, which also catches all touches.</summary>
    protected static Block PopUpBk() => new(Colour.Black.Fade(0.82f)) { Touchable = true };

    protected internal override void OnEnter()
    {
        Root.FadeTo(1, 0.12f).From(0).Unscaled();
        PlayAni(OnAniFinshed);
    }

    /// <summary>It has popped in.</summary>
    protected virtual void OnAniFinshed() { }
}
