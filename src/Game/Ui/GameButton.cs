namespace Tumbletray.Game;

/// <summary>The game's standard button: a <see cref="Button"/> with a click sound.</summary>
public class ButtonAnimation : Button // alias GameButton
{
    const float IgnoreTapsTime = 0.6f;

    /// <summary>
    /// Each ignored tap makes the button ignore taps for at least this many more seconds, because a player who keeps tapping hasn't noticed
    /// the button yet.
    /// </summary>
    const float IgnoreTapsAgainTime = 0.35f;

    double ignoresTapsUntil;

    public ButtonAnimation() { }

    public ButtonAnimation(Sprite skin, Action clicked) : base(skin, clicked) { }

    /// <summary>
    /// Whether the button ignores taps for a moment after it has appeared. Set this on buttons that pay or decide something. The tap may be
    /// the second half of a slow double tap on what was there before.
    /// </summary>
    public bool IgnoresEarlyTaps { get; init; }

    /// <summary>Ignores taps for a moment. Call this when a tap has changed what the next one does.</summary>
    public void IgnoreTapsForAMoment() => ignoresTapsUntil = Host.Current.Clock.RealNow + IgnoreTapsTime;

    protected override void OnEnabled()
    {
        if (IgnoresEarlyTaps) IgnoreTapsForAMoment();
    }

    public override void OnRelease(Touch touch, bool isClick)
    {
        // The sound belongs to the bounce, which ends every press, even if it wasn't a click.
        if (Interactable) SoundManager.Instance.PlaySound("click.mp3");
        base.OnRelease(touch, isClick && !IsTooEarly());
    }

    /// <summary>Returns whether a tap that ends now has to be ignored.</summary>
    protected bool IsTooEarly()
    {
        double now = Host.Current.Clock.RealNow;
        if (now >= ignoresTapsUntil) return false;
        ignoresTapsUntil = Math.Max(ignoresTapsUntil, now + IgnoreTapsAgainTime);
        return true;
    }
}
