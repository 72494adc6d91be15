namespace Tumbletray.Game;

/// <summary>Keeps fingers away while something is on its way; it goes by itself when that takes too long.</summary>
public sealed class UIWait : UIPanel
{
    const float Patience = 6, SpinnerDelay = 0.04f;

    readonly RectNode spinner;
    float waittime = Patience;
    Routine? timeOut;

    public override UILayer UILayer => UILayer.Load;

    public static void OnShow(float wt = Patience) => UIManager.Instance.Show<UIWait>(view => view.waittime = wt);

    public UIWait() => Children =
    [
        new Block(Colour.White.Fade(0.01f)) { Touchable = true },
        spinner = new RectNode("spinner")
        {
            Children = Enumerable.Range(0, 8).Select(i => new Image(Skins.Dot)
            {
                Size = new(34, 34), Offset = 80 * new Vector2(MathF.Sin(i * MathF.PI / 4), MathF.Cos(i * MathF.PI / 4)), Alpha = 1 - i * 0.11f,
            }).ToArray(),
        },
    ];

    protected override void Refresh()
    {
        timeOut?.Stop();
        timeOut = Run(TimeOut());
        // Short waits pass without a sign.
        spinner.Alpha = 0;
        spinner.FadeTo(1, 0.1f).Delay(SpinnerDelay).Unscaled();
        spinner.Angles = Vector3.Zero;
        spinner.TurnTo(-360, 2, Ease.Linear).Loop().Unscaled();
    }

    IEnumerator<Wait> TimeOut()
    {
        yield return Wait.Real(waittime);
        OnCloseClick();
    }
}
