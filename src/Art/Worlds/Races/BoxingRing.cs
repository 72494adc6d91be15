using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// A boxing ring under the lights of a hall, with a red and a blue side, and its crowd. <see cref="ToScreen"/> returns where boxers stand.
/// </summary>
public static class BoxingRing
{
    const float FocalLength = 1780, CameraSlope = 0.5f, RingHalfWidth = 3.5f;

    const uint Red = 0xF5333F, Blue = 0x2F7BF0, White = 0xFFFFFF, Yellow = 0xFFC92E, Canvas = 0xFFF0D8;

    static readonly Vector3 eye = new(0, 9.6f, 13.4f);

    static readonly ClayVista vista = new(eye, eye + new Vector3(0, -CameraSlope, -1), FocalLength)
    {
        Objects = static () => [.. Ring(), .. Crowd()], Ground = Solid(0x9A2C44, static p => p.Y + 1.5f),
        Sky = static _ => 0x8E1E34, HazeColour = 0x8E1E34, HalfHazeDistance = 28, Overlay = Lamps,
    };

    public static readonly Sprite Landscape = Things.SpriteOfVista("boxing ring", vista);

    /// <summary>Converts a position on the floor of the ring, from -1 to 1 in both directions, to units from the page's middle.</summary>
    public static Vector2 ToScreen(float x, float depth, float height = 0) => vista.ToPicture(new(x * RingHalfWidth, height, -depth * RingHalfWidth));

    /// <summary>Returns the size in units of a thing of size 1 at this depth.</summary>
    public static float ScaleAt(float depth) => vista.ScaleAt(new(0, 0, -depth * RingHalfWidth));

    /// <summary>The beams of two lamps in the upper corners, which shine through the dust of the hall.</summary>
    static Colour Lamps(Vector2 p)
    {
        float light = 0;
        foreach (float side in (float[])[-1, 1])
        {
            var (sin, cos) = MathF.SinCos(-side * 20 * MathF.PI / 180);
            var offset = p - new Vector2(side * 566, 1180);
            float down = (offset.X * sin - offset.Y * cos) / 1300;
            float aside = offset.X * cos + offset.Y * sin;
            if (down is < 0 or > 1) continue;
            light += 0.42f * (1 - down * 0.75f)
                * MathF.Pow(Math.Clamp(1 - MathF.Abs(aside) / (40 + 330 * down), 0, 1), 0.7f)
                * Math.Clamp((1 - down) * 4, 0, 1);
        }
        return new Colour(1, 0.93f, 0.78f).Fade(MathF.Min(light, 0.6f));
    }

    static IEnumerable<VistaObject> Ring()
    {
        const float size = 5.4f, halfWidth = 0.68f;
        var platform = Box(halfWidth, 0.13f, halfWidth, 0.02f, 0xB8283C)
            .Paint(Yellow, static p => p.Y < 0.1f && MathF.Abs(p.Y + 0.02f) > 0.075f)
            .Paint(static (p, old) =>
            {
                bool isOnTop = p.Y >= 0.115f;
                if (!isOnTop) return old;
                float radius = new Vector2(p.X, p.Z).Length();
                bool isCorner = MathF.Abs(p.X) + MathF.Abs(p.Z) > 1.02f;
                if (isCorner || radius is > 0.2f and < 0.235f) return Colour(p.X < 0 ? Red : Blue);
                return Colour(radius < 0.2f ? 0xFFE0A8 : Canvas);
            });
        yield return new(platform, new(0, -0.13f * size, 0), size);
        foreach (float x in (float[])[-1, 1])
            foreach (float z in (float[])[-1, 1])
            {
                uint sideColour = x < 0 ? Red : Blue;
                var post = Cylinder(0.13f, 0.84f, 0.06f, sideColour)
                    .Add(Ball(0.15f, Yellow).Move(0, 0.84f, 0))
                    .Add(Box(0.2f, 0.56f, 0.2f, 0.08f, sideColour).Move(-x * 0.08f, 0.06f, -z * 0.08f)); // padding
                yield return new(post, new(x * RingHalfWidth, 1.06f, z * RingHalfWidth), 1.3f);
            }
        for (int i = 0; i < 3; i++)
        {
            uint colour = i == 1 ? White : Yellow;
            var rope = Rod(new(-0.98f, 0, 0), new(0.98f, 0, 0), 0.019f, 0.019f, colour);
            float height = 0.62f + i * 0.6f;
            foreach (float side in (float[])[-1, 1])
            {
                yield return new(rope, new(0, height, side * RingHalfWidth), RingHalfWidth);
                yield return new(rope, new(side * RingHalfWidth, height, 0), RingHalfWidth, 90);
            }
        }
    }

    static IEnumerable<VistaObject> Crowd()
    {
        // Spectators behind and beside the ring are in the dark, so that they don't distract from the fight.
        Colour[] tintsBehind = [0xF0C0C0, 0xD09CA4, 0xB07C8C, 0x946878], tintsBeside = [0x90586C, 0x704456, 0x583646];
        var stand = Spectators.Stand(0x8C2438, 0xA83450);
        for (int row = 0; row < tintsBehind.Length; row++)
            for (int i = -7; i <= 7; i++)
                yield return new(stand, new((i + row % 2 * 0.5f) * 4.2f, 0.4f + row * 1.7f, -8.4f - row * 2.6f), 2.4f, -i * 5) { Tint = tintsBehind[row] };
        foreach (float side in (float[])[-1, 1])
            for (int row = 0; row < tintsBeside.Length; row++)
                for (int i = -1; i < 4; i++)
                    yield return new(stand, new(side * (7.6f + row * 2.7f), 0.2f + row * 1.5f, 4.4f - i * 3.9f), 2.3f, -side * 78) { Tint = tintsBeside[row] };
    }
}
