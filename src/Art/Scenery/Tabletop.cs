using System.Collections.Concurrent;

namespace Tumbletray.Art;

/// <summary>
/// What a level is played on. Each home has a table of its own, and on hard and super hard levels it lies in an evening's or a night's light.
/// Whoever changes colours here hears from a test whether all things can still be found on them.
/// </summary>
public sealed class Tabletop
{
    /// <summary>One pattern: three of them lie side by side on the screen, more in a wide window.</summary>
    internal const float Wide = 360, High = 2520;

    /// <summary>Parlour cloth, a checked kitchen cloth, attic boards, leaves' shadows in the garden, a baker's marble, waves at the lighthouse.</summary>
    static readonly (Colour Light, Colour Dark, Func<Vector2, float> Pattern)[] homes =
    [
        (0x7C9CF8, 0x3C55C4, static p => Line(p.X + p.Y, 90) + Line(p.X - p.Y, 90)),
        (0x3E98D0, 0x1C609C, static p => Step(Wave(p.X, 120)) + Step(Wave(p.Y, 120)) - 1),
        (0xA08CF0, 0x5A46B4, static p => -2 * Line(p.Y, 140) + 0.7f * MathF.Sin(MathF.Floor(p.Y / 140 + 0.5f) * 4.3f)),
        (0x46A0B8, 0x1C6486, Leaves),
        (0xB094EC, 0x6A4CAC, static p => Line(p.X + 70 * MathF.Sin(p.Y * MathF.Tau / 700), 180) - Line(p.Y + 40 * MathF.Sin(p.X * MathF.Tau / Wide), 280)),
        (0x5A90E4, 0x1A4088, static p => Line(p.Y + 16 * MathF.Sin(p.X * MathF.Tau / 120), 80)),
    ];

    static readonly (Colour Light, Colour Dark) evening = (0x9A6CC8, 0x54246C), night = (0x6A58C8, 0x1E1450);

    static readonly ConcurrentDictionary<(int Home, int Grade), Tabletop> made = [];

    Tabletop(int home, int grade)
    {
        (var light, var dark, var pattern) = homes[home - 1];
        (Light, Dark) = grade switch { 1 => (light, dark), 2 => evening, _ => night };
        Sprite = Sprite.Painted($"table {home} {grade}", new(Wide, High), p => Shade(p.Y / High + 0.5f, pattern(p)));
    }

    /// <param name="home">Its number, 1 to 6.</param>
    /// <param name="grade">1 normal, 2 hard, 3 super hard.</param>
    public static Tabletop Of(int home, int grade) => made.GetOrAdd((Math.Clamp(home, 1, homes.Length), Math.Clamp(grade, 1, 3)), static it => new(it.Home, it.Grade));

    /// <summary>Where the lamp shines, and at the edges.</summary>
    public Colour Light { get; }

    public Colour Dark { get; }

    internal Sprite Sprite { get; }

    /// <summary>What things throw on it.</summary>
    public Colour Shadow => Colour.Mix(Dark, Colour.Black, 0.6f).Fade(0.5f);

    /// <summary>Light in the middle, darker behind the clock and the tray.</summary>
    Colour Shade(float height, float pattern)
    {
        float away = MathF.Abs(height - 0.52f) * 2;
        var colour = Colour.Mix(Light, Dark, away * away);
        return Colour.Mix(colour, pattern > 0 ? Colour.White : Dark, 0.07f * MathF.Abs(pattern));
    }

    [PictureScene("tabletops")]
    static void Picture(Host host)
    {
        for (int i = 0; i < 18; i++)
            host.Screen.Add(new RectNode
            {
                Anchor = Anchor.TopLeft, Offset = new((i % 6 + 0.5f) * Wide / 2, -(i / 6 + 0.5f) * 700), Scale = new(0.5f), Size = new(Wide, 1400), Clips = true,
                Children = [new Image(Of(i % 6 + 1, i / 6 + 1).Sprite)],
            });
    }

    /// <summary>1 on a thin line that comes again after some units, 0 elsewhere.</summary>
    static float Line(float at, float apart) => MathF.Max(1 - MathF.Abs(at / apart - MathF.Round(at / apart)) * apart / 3, 0);

    static float Wave(float at, float length) => MathF.Sin(at * MathF.Tau / length);

    static float Step(float wave) => Math.Clamp(20 * wave + 0.5f, 0, 1);

    static float Leaves(Vector2 p)
    {
        const float apart = 120;
        var cell = new Vector2(MathF.Floor(p.X / apart), MathF.Floor(p.Y / apart));
        float deepest = 0;
        for (int i = 0; i < 9; i++)
        {
            var near = cell + new Vector2(i % 3 - 1, i / 3 - 1);
            // The same leaf on the next pattern.
            float chance = MathF.Abs(MathF.Sin((near.X % 3 + 3) % 3 * 12.9f + near.Y * 78.2f)) * 43.7f % 1;
            var (sine, cosine) = MathF.SinCos(chance * MathF.Tau);
            var from = p - (near + new Vector2(0.5f + 0.3f * sine, 0.5f + 0.3f * cosine)) * apart;
            var leaf = new Vector2(from.X * cosine - from.Y * sine, from.X * sine + from.Y * cosine) / new Vector2(62, 30);
            deepest = MathF.Max(deepest, Math.Clamp(4 * (1 - leaf.Length()), 0, 1));
        }
        return -1.2f * deepest;
    }
}
