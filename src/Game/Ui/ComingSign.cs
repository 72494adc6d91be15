namespace Tumbletray.Game;

/// <summary>
/// The loading sign: three clay balls that hop on a cloud while a view waits for its pictures. It appears only if that takes longer than a
/// moment.
/// </summary>
sealed class ComingSign : RectNode
{
    const float Moment = 0.3f, FadeTime = 0.15f, Hop = 62, Round = 1, Foot = 4;

    static readonly Colour[] colours = [0xFF6B6B, 0xFFC94D, 0x4FC3F7];

    static readonly Colour shade = new Colour(0.1f, 0.2f, 0.5f).Fade(0.3f);

    readonly RectNode[] balls;
    int arrived;

    public ComingSign()
    {
        (Alpha, TouchThrough) = (0, true);
        Children =
        [
            // The cloud needs an outline on white backgrounds.
            new Image(Sky.Cloud) { Offset = new(0, -50), Scale = new(1.05f), Tint = shade },
            new Image(Sky.Cloud) { Offset = new(0, -40) },
            .. balls = [.. colours.Select(static (colour, i) => new Image(Bits.Disc) { Tint = colour, Size = new(64), Offset = new((i - 1) * 84, Foot) })],
        ];
    }

    protected override void OnUpdate()
    {
        var arrivals = Host.Current.Arrivals;
        if (arrivals.Count != arrived)
        {
            arrived = arrivals.Count;
            UIManager.Instance.CoverHidden();
        }
        float step = Host.Current.Clock.RealDelta / FadeTime;
        Alpha = Math.Clamp(Alpha + (arrivals.Waited > Moment ? step : -step), 0, 1);
        if (Alpha == 0) return;
        for (int i = 0; i < balls.Length; i++)
        {
            float part = (float)(Host.Current.Clock.RealNow / Round - i * 0.16) % 1;
            balls[i].Offset = new((i - 1) * 84, Foot + Hop * MathF.Max(MathF.Sin(part * MathF.Tau), 0));
        }
    }
}
