/*
 * Repeats one sequence: the finger moves in and shrinks for 0.28 s, then a ring spreads and fades
 * for 0.4 s while the finger withdraws, and a pause of 0.25 s follows.
 */
namespace Tumbletray.Game;

/// <summary>A finger that keeps tapping the point where it is placed. It catches no touches.</summary>
public sealed class TapHand : RectNode
{
    readonly Image hand, touchRing;

    public TapHand()
    {
        LetsTouchesThrough = true;
        Children =
        [
            touchRing = new Image(EffectSprites.Ring) { Size = new(170) },
            hand = new Image { Sprite = Things.SpriteOf("hand"), Size = new(230) },
        ];
        this.Repeat(_ => Tap());
    }

    Sequence Tap()
    {
        Vector2 away = new(100, -110), near = new(74, -80);
        return new Sequence()
            .Call(start: 0, () =>
            {
                // Each round starts from the same pose. Without this reset, the ring would keep
                // its full scale from the round before and no longer grow.
                hand.Offset = away;
                touchRing.Scale = Vector3.Zero;
                touchRing.Alpha = 0;
            })
            .Append(hand.OffsetTo(near, 0.28f, Ease.InQuad))
            .Join(hand.ScaleTo(0.92f, 0.28f, Ease.InQuad))
            .Append(touchRing.ScaleTo(1, 0.4f))
            .Join(touchRing.FadeTo(0, 0.4f, Ease.InQuad).From(1))
            .Join(hand.OffsetTo(away, 0.35f, Ease.InOutSine))
            .Join(hand.ScaleTo(1, 0.35f))
            .Wait(0.25f)
            .Unscaled();
    }
}
