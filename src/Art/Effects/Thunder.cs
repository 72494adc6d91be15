namespace Tumbletray.Art;

/// <summary>
/// Lightning that crackles between two points for some seconds. The points are world positions in the interface and may move.
/// </summary>
public sealed class Thunder(Func<Vector3> from, Func<Vector3> to, float seconds) : RectNode
{
    const int Corners = 9;
    const float Flicker = 0.045f, Reach = 46;

    readonly Vector2[] aside = new Vector2[Corners];
    float left = seconds, still;

    /// <summary>The colour of the glow. The core is white.</summary>
    public Colour Colour { get; init; } = 0x7FC4FF;

    protected override void OnUpdate()
    {
        float passed = Host.Current.Clock.Delta;
        if ((left -= passed) <= 0)
        {
            Destroy();
            return;
        }
        if ((still -= passed) > 0) return;
        still = Flicker;
        var random = Host.Current.LooksRandom;
        for (int i = 1; i < Corners - 1; i++) aside[i] = Reach * new Vector2(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1);
    }

    protected override void OnDraw(Painter painter)
    {
        Vector2 start = Here(from()), end = Here(to());
        Band(painter, start, end, 74, Bits.Beam, Colour.Fade(0.9f));
        Band(painter, start, end, 9, null, Colour.White);
    }

    void Band(Painter painter, Vector2 start, Vector2 end, float width, Sprite? sprite, Colour tint)
    {
        var last = start;
        for (int i = 1; i < Corners; i++)
        {
            var next = Vector2.Lerp(start, end, (float)i / (Corners - 1)) + aside[i];
            var along = next - last;
            if (along.LengthSquared() > 1)
            {
                var side = Vector2.Normalize(new(-along.Y, along.X)) * width / 2;
                painter.Quadrangle(sprite, last - side, next - side, next + side, last + side, new(Vector2.Zero, Vector2.One), tint);
            }
            last = next;
        }
    }

    Vector2 Here(Vector3 world) => FromScreen(new Vector2(world.X, world.Y) * UnitsPerWorld);
}
