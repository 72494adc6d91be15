namespace Tumbletray.Engine;

public static class Curve
{
    /// <summary>
    /// A quadratic Bézier curve from <paramref name="a"/> to <paramref name="c"/> with the control point <paramref name="b"/>.
    /// </summary>
    public static Vector3 Bow(Vector3 a, Vector3 b, Vector3 c, float t) =>
        Vector3.Lerp(Vector3.Lerp(a, b, t), Vector3.Lerp(b, c, t), t);

    /// <summary>A Bézier curve from the first point to the last, with all others as control points.</summary>
    public static Vector3 Bezier(ReadOnlySpan<Vector3> points, float t)
    {
        Span<Vector3> left = stackalloc Vector3[points.Length];
        points.CopyTo(left);
        for (; left.Length > 1; left = left[..^1])
            for (int i = 0; i + 1 < left.Length; i++) left[i] = Vector3.Lerp(left[i], left[i + 1], t);
        return left[0];
    }
}

/// <summary>A smooth curve through all of the points, at constant speed.</summary>
sealed class Route
{
    const int StepsBetweenPoints = 10;

    readonly Vector3[] points;

    /// <summary>The length of the curve up to each step.</summary>
    readonly float[] ways;

    public Route(Vector3[] points)
    {
        this.points = points;
        ways = new float[(points.Length - 1) * StepsBetweenPoints + 1];
        for (int i = 1; i < ways.Length; i++) ways[i] = ways[i - 1] + Vector3.Distance(AtStep(i - 1), AtStep(i));
    }

    public Vector3 At(float t)
    {
        float way = t * ways[^1];
        int next = Array.BinarySearch(ways, way);
        next = Math.Clamp(next < 0 ? ~next : next, 1, ways.Length - 1);
        float step = ways[next] - ways[next - 1];
        return AtStep(next - 1 + (step > 0 ? (way - ways[next - 1]) / step : 0));
    }

    Vector3 AtStep(float step)
    {
        int last = points.Length - 1, i = Math.Clamp((int)(step / StepsBetweenPoints), 0, last - 1);
        float u = step / StepsBetweenPoints - i;
        Vector3 a = points[Math.Max(i - 1, 0)], b = points[i], c = points[i + 1], d = points[Math.Min(i + 2, last)];
        return 0.5f * (2 * b + (c - a) * u + (2 * a - 5 * b + 4 * c - d) * (u * u) + (3 * b - a - 3 * c + d) * (u * u * u));
    }
}
