namespace Tumbletray.Game;

/// <summary>Blocks touches while something is loading. Closes itself if that takes too long.</summary>
public sealed class UIWait : UIPanel
{
    /// <summary>The usual timeout, in seconds.</summary>
    public const float DefaultTimeout = 6;

    const float SpinnerDelay = 0.04f;

    readonly Spinner spinner;
    /// <summary>The timeout of this wait, in seconds.</summary>
    float timeout = DefaultTimeout;
    Routine? closing;

    public override UILayer UILayer => UILayer.Load;

    /// <param name="timeout">The timeout in seconds.</param>
    public static void OnShow(float timeout = DefaultTimeout) => UIManager.Instance.Show<UIWait>(view => view.timeout = timeout);

    public UIWait() => Children =
    [
        // Almost transparent, since it is only there to catch touches.
        new ColourRect(Colour.White.Fade(0.01f)) { Touchable = true },
        spinner = new Spinner(),
    ];

    protected override void Refresh()
    {
        closing?.Stop();
        closing = Run(CloseAfterTimeout());
        // Short waits show no spinner.
        spinner.Alpha = 0;
        spinner.FadeTo(1, 0.1f).Delay(SpinnerDelay).Unscaled();
    }

    IEnumerator<Wait> CloseAfterTimeout()
    {
        yield return Wait.Real(timeout);
        OnCloseClick();
    }
}
