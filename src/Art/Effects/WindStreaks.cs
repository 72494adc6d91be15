/*
 * Draws curved streaks that circle around the node's origin and fade in and out. The constructor
 * rolls the shape and speed of each streak once. After that only the time changes: OnUpdate
 * advances it and destroys the node at the end, and OnDraw derives all positions from it.
 */
namespace Tumbletray.Art;

/// <summary>White streaks of wind that run in a circle for some seconds.</summary>
public sealed class WindStreaks : RectNode
{
    const int StreakCount = 16, PieceCount = 14;

    /// <summary>Start and length are angles in radians, and the speed is in radians per second.</summary>
    readonly (float Radius, float Start, float Length, float Speed, float HalfWidth)[] streaks =
        new (float, float, float, float, float)[StreakCount];
    readonly float seconds;
    float time;

    public WindStreaks(float seconds)
    {
        this.seconds = seconds;
        var random = Host.Current.EffectsRandom;
        for (int i = 0; i < StreakCount; i++)
        {
            // Each streak gets its own band about 27 units wide, so they spread evenly: the first
            // lies at 110 to 137, the last at 513 to 540.
            float radius = 110 + 430f * (i + random.NextSingle()) / StreakCount, start = random.NextSingle() * MathF.Tau;
            float length = 0.7f + 0.9f * random.NextSingle(), speed = 5.5f + 3 * random.NextSingle();
            float halfWidth = 7 + 9 * random.NextSingle();
            streaks[i] = (radius, start, length, speed, halfWidth);
        }
    }

    protected override void OnUpdate()
    {
        time += Host.Current.Clock.Delta;
        if (time > seconds) Destroy();
    }

    protected override void OnDraw(Painter painter)
    {
        // Fades in over 0.2 seconds and out over the last third of a second. With 0.1 seconds
        // left, the opacity is 0.55 * 0.3 = 0.165.
        float opacity = 0.55f * MathF.Min(1, MathF.Min(time * 5, (seconds - time) * 3));
        foreach (var (radius, start, length, speed, halfWidth) in streaks)
        {
            Vector2 previous = default, previousSide = default;
            // Runs to PieceCount inclusive, since 14 pieces need 15 points. The first point only
            // sets the previous values.
            for (int piece = 0; piece <= PieceCount; piece++)
            {
                float along = (float)piece / PieceCount, angle = start + speed * time + length * along;
                var (sine, cosine) = MathF.SinCos(angle);
                var position = new Vector2(cosine * radius, sine * radius * 1.2f);
                // The sine makes the streak pointed at both ends and widest in the middle.
                var side = new Vector2(cosine, sine) * halfWidth * MathF.Sin(along * MathF.PI);
                if (piece > 0)
                {
                    // Speeds are positive, so the end with the larger angle leads, and it is the
                    // brightest.
                    painter.DrawQuadrangle(sprite: null, previous + previousSide, position + side, position - side, previous - previousSide,
                        part: new(Vector2.Zero, Vector2.One), Colour.White.Fade(opacity * along));
                }
                previous = position;
                previousSide = side;
            }
        }
    }
}
