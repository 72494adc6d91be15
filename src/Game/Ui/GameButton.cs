namespace Tumbletray.Game;

/// <summary>The game's standard button: a <see cref="Button"/> with a click sound.</summary>
public class ButtonAnimation : Button // alias GameButton
{
    const float IgnoreTapsSeconds = 0.6f;

    double ignoresTapsUntil;

    public ButtonAnimation() { }

    public ButtonAnimation(Sprite skin, Action tapped) : base(skin, tapped) { }

    /// <summary>
    /// Whether the button ignores taps for a moment after it has appeared. Set this on buttons that pay or decide something. The tap may be
    /// the second half of a slow double tap on what was there before.
    /// </summary>
    public bool IgnoresEarlyTaps { get; init; }

    /// <summary>Whether a tap that ends now is ignored.</summary>
    protected bool IgnoresTaps => Host.Current.Clock.RealNow < ignoresTapsUntil;

    /// <summary>Ignores taps for at least some more seconds. Call this when a tap has changed what the next one does.</summary>
    public void IgnoreTapsForAMoment(float seconds = IgnoreTapsSeconds) =>
        ignoresTapsUntil = Math.Max(ignoresTapsUntil, Host.Current.Clock.RealNow + seconds);

    protected override void OnEnabled()
    {
        if (IgnoresEarlyTaps) IgnoreTapsForAMoment();
    }

    public override void OnRelease(Touch touch, bool isTap)
    {
        // The sound belongs to the bounce, which ends every press, even if it wasn't a tap.
        if (Interactable) SoundManager.Instance.PlaySound("click.mp3");
        base.OnRelease(touch, isTap && !IgnoresTaps);
    }
}
