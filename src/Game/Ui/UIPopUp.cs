namespace Tumbletray.Game;

/// <summary>A pop-up: it darkens what lies behind it, pops in, and shrinks and fades when it closes.</summary>
public abstract class UIEffectPanel : UIPanel // alias UIPopUp
{
    const float VanishSeconds = 0.12f;

    internal static readonly Colour Shade = 0x0E1A56;

    public override UILayer UILayer => UILayer.Dialog;

    /// <summary>A dark blue veil behind the pop-up, through which the game stays visible. It blocks all touches.</summary>
    protected static ColourRect DarkBackground() => new(Shade.Fade(0.72f)) { Touchable = true };

    /// <summary>
    /// An opaque background instead, for celebrations and other pop-ups with their own scenery (<see cref="Sceneries"/>).
    /// </summary>
    protected static RectNode SceneryBackground(string sceneryName) => new(sceneryName)
    {
        Anchor = Anchor.Fill, Touchable = true, Children = [Sceneries.Create(sceneryName)],
    };

    /// <summary>Whether the pop-up has popped in. An earlier tap may be the second half of a double tap.</summary>
    protected internal bool HasAppeared { get; private set; }

    protected override void OnEnter()
    {
        HasAppeared = false;
        // The view may still be fading out.
        this.StopTweens();
        PopUp?.StopTweens();
        this.FadeTo(1, 0.12f).From(0).Unscaled();
        PlayEntrance(() =>
        {
            // The view may have been closed in the meantime.
            if (!IsOpen) return;
            HasAppeared = true;
            OnAniFinshed();
        });
    }

    /// <summary>Called when the pop-up has popped in.</summary>
    protected virtual void OnAniFinshed() { }

    private protected override void HideClosedView() => StayUntilNextViewIsReady(() =>
    {
        PopUp?.ScaleTo(0.94f, VanishSeconds, Ease.InQuad).Unscaled();
        this.FadeTo(0, VanishSeconds, Ease.InQuad).Unscaled().Then(() =>
        {
            // The pop-up may have been opened again in the meantime.
            if (!IsOpen) Active = false;
        });
    });

    [Obsolete("Use DarkBackground")] protected static ColourRect PopUpBk() => DarkBackground();
}
