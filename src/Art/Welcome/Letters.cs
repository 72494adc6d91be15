using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Clay letters for the game's name, and for the crossed-out "AD" in an icon.</summary>
static class Letters
{
    const float StrokeRadius = 0.27f;

    /// <summary>
    /// The strokes of each letter, as lines through these points. Letters reach from -0.7 at the bottom to 0.7 at the top.
    /// </summary>
    static readonly Dictionary<char, Vector2[][]> strokes = new()
    {
        ['T'] = [[new(-0.52f, 0.68f), new(0.52f, 0.68f)], [new(0, 0.6f), new(0, -0.68f)]],
        ['U'] = [[new(-0.46f, 0.68f), new(-0.46f, -0.2f), .. Arc(x: 0, y: -0.2f, radius: 0.46f, from: 180, to: 360), new(0.46f, 0.68f)]],
        ['M'] = [[new(-0.62f, -0.68f), new(-0.5f, 0.66f), new(0, -0.12f), new(0.5f, 0.66f), new(0.62f, -0.68f)]],
        ['B'] =
        [
            [new(-0.4f, -0.68f), new(-0.4f, 0.68f), .. Arc(0.02f, 0.37f, 0.31f, 90, -90), new(-0.4f, 0.06f)],
            [new(-0.1f, 0.06f), .. Arc(0.08f, -0.31f, 0.37f, 90, -90), new(-0.4f, -0.68f)],
        ],
        ['L'] = [[new(-0.36f, 0.68f), new(-0.36f, -0.68f), new(0.42f, -0.68f)]],
        ['E'] = [[new(0.42f, 0.68f), new(-0.38f, 0.68f), new(-0.38f, -0.68f), new(0.42f, -0.68f)], [new(-0.3f, 0), new(0.3f, 0)]],
        ['R'] = [[new(-0.4f, -0.68f), new(-0.4f, 0.68f), .. Arc(0.04f, 0.34f, 0.34f, 90, -90), new(-0.4f, 0)], [new(0, 0), new(0.42f, -0.68f)]],
        ['A'] = [[new(-0.54f, -0.68f), new(0, 0.68f), new(0.54f, -0.68f)], [new(-0.3f, -0.24f), new(0.3f, -0.24f)]],
        ['D'] = [[new(-0.4f, 0.68f), new(-0.4f, -0.68f), new(-0.2f, -0.68f), .. Arc(-0.2f, 0, 0.68f, -90, 90), new(-0.4f, 0.68f)]],
        ['Y'] = [[new(-0.5f, 0.68f), new(0, 0), new(0.5f, 0.68f)], [new(0, 0), new(0, -0.68f)]],
    };

    public static Clay Create(char letter, uint colour)
    {
        var tubes = strokes[letter].Select(stroke => Tube(colour, StrokeRadius, Array.ConvertAll(stroke, p => new Vector3(p, 0))));
        var shape = tubes.Aggregate((a, b) => a.Blend(b, 0.08f));
        // Lighter at the top, so that it looks as juicy as a sweet.
        return shape.Paint((p, old) => Vector3.Lerp(old, Vector3.One, Math.Clamp(p.Y * 0.3f, 0, 0.25f)));
    }

    /// <summary>Returns points along an arc between two angles in degrees.</summary>
    static IEnumerable<Vector2> Arc(float x, float y, float radius, float from, float to) =>
        Enumerable.Range(0, 9).Select(i => (from + (to - from) * i / 8) * MathF.PI / 180)
            .Select(angle => new Vector2(x + radius * MathF.Cos(angle), y + radius * MathF.Sin(angle)));
}
