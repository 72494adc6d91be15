/*
 * Draws a flickering bolt as two bands along the same jagged line, a wide tinted glow below a thin
 * white core. OnUpdate counts down the lifetime and rolls new corner offsets at intervals. OnDraw
 * asks for both end points each time, so the bolt follows them while its jags hold until the next
 * roll.
 */
namespace Tumbletray.Art;

/// <summary>
/// Lightning that crackles between two points for some seconds. The points are world positions in the interface and may move.
/// </summary>
public sealed class Thunder(Func<Vector3> from, Func<Vector3> to, float seconds) : RectNode
{
    const int CornerCount = 9;
    const float FlickerInterval = 0.045f, MaxOffset = 46;

    /// <summary>
    /// The first and last entries stay zero, so the bolt touches both points.
    /// </summary>
    readonly Vector2[] offsets = new Vector2[CornerCount];
    /// <summary>
    /// The flicker countdown starts at 0, so the first update rolls the corners at once.
    /// </summary>
    float remaining = seconds, untilFlicker;

    /// <summary>The colour of the glow. The core is white.</summary>
    public Colour Colour { get; init; } = 0x7FC4FF;

    protected override void OnUpdate()
    {
        float delta = Host.Current.Clock.Delta;
        remaining -= delta;
        untilFlicker -= delta;
        if (remaining <= 0)
        {
            Destroy();
            return;
        }
        if (untilFlicker > 0) return;
        // Starts afresh instead of adding up, so a long frame causes one roll, not several.
        untilFlicker = FlickerInterval;
        var random = Host.Current.EffectsRandom;
        for (int i = 1; i < CornerCount - 1; i++) offsets[i] = MaxOffset * new Vector2(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1);
    }

    protected override void OnDraw(Painter painter)
    {
        Vector2 start = ToLocal(from()), end = ToLocal(to());
        DrawBand(painter, start, end, width: 74, EffectSprites.Beam, Colour.Fade(0.9f));
        DrawBand(painter, start, end, width: 9, sprite: null, Colour.White);
    }

    void DrawBand(Painter painter, Vector2 start, Vector2 end, float width, Sprite? sprite, Colour tint)
    {
        var previous = start;
        for (int i = 1; i < CornerCount; i++)
        {
            // Dividing by 8 puts corner 4 halfway and corner 8 exactly on the end.
            var next = Vector2.Lerp(start, end, (float)i / (CornerCount - 1)) + offsets[i];
            var along = next - previous;
            // Skips tiny pieces, as normalizing a zero vector would give NaN.
            if (along.LengthSquared() > 1)
            {
                // Perpendicular to the piece: for one along (10, 0) and width 74, this is (0, 37).
                var side = Vector2.Normalize(new(-along.Y, along.X)) * width / 2;
                painter.DrawQuadrangle(sprite, previous - side, next - side, next + side, previous + side, part: new(Vector2.Zero, Vector2.One), tint);
            }
            previous = next;
        }
    }

    Vector2 ToLocal(Vector3 world) => FromScreen(new Vector2(world.X, world.Y) * UnitsPerWorld);
}
