/*
 * Draws eight dots in a ring, each fainter than the one before, and turns them half a circle per
 * second.
 */
namespace Tumbletray.Game;

public sealed class Spinner : RectNode
{
    public Spinner() => Children =
    [
        .. Enumerable.Range(0, 8).Select(static i => new Image(Skins.WhitePill)
        {
            Size = new(34, 34), Offset = 80 * new Vector2(MathF.Sin(i * MathF.PI / 4), MathF.Cos(i * MathF.PI / 4)), Alpha = 1 - i * 0.11f,
        }),
    ];

    /// <summary>
    /// Taking the remainder before the cast keeps the float small, so the turn stays smooth however
    /// long the clock runs.
    /// </summary>
    protected override void OnUpdate() => Angles = new(0, 0, (float)(-180 * Host.Current.Clock.RealNow % 360));
}
