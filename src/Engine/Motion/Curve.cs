namespace Tumbletray.Engine;

public static class Curve
{
    /// <summary>
    /// A quadratic Bézier curve from <paramref name="a"/> to <paramref name="c"/> with the control point <paramref name="b"/>.
    /// </summary>
    public static Vector3 QuadraticBezier(Vector3 a, Vector3 b, Vector3 c, float t) =>
        Vector3.Lerp(Vector3.Lerp(a, b, t), Vector3.Lerp(b, c, t), t);

    /// <summary>A Bézier curve from the first point to the last, with all others as control points.</summary>
    public static Vector3 Bezier(ReadOnlySpan<Vector3> points, float t)
    {
        // Each pass interpolates between neighbours, until one point is left.
        Span<Vector3> remaining = stackalloc Vector3[points.Length];
        points.CopyTo(remaining);
        for (; remaining.Length > 1; remaining = remaining[..^1])
            for (int i = 0; i + 1 < remaining.Length; i++) remaining[i] = Vector3.Lerp(remaining[i], remaining[i + 1], t);
        return remaining[0];
    }
}

/// <summary>A smooth curve through all of the points, at constant speed.</summary>
sealed class SplinePath
{
    const int StepsBetweenPoints = 10;

    readonly Vector3[] points;

    /// <summary>The length of the curve up to each step.</summary>
    readonly float[] lengths;

    public SplinePath(Vector3[] points)
    {
        this.points = points;
        lengths = new float[(points.Length - 1) * StepsBetweenPoints + 1];
        for (int i = 1; i < lengths.Length; i++) lengths[i] = lengths[i - 1] + Vector3.Distance(PointAtStep(i - 1), PointAtStep(i));
    }

    public Vector3 PointAt(float t)
    {
        float length = t * lengths[^1];
        int next = Array.BinarySearch(lengths, length);
        next = Math.Clamp(next < 0 ? ~next : next, 1, lengths.Length - 1);
        float stepLength = lengths[next] - lengths[next - 1], fraction = stepLength > 0 ? (length - lengths[next - 1]) / stepLength : 0;
        return PointAtStep(next - 1 + fraction);
    }

    Vector3 PointAtStep(float step)
    {
        int last = points.Length - 1, i = Math.Clamp((int)(step / StepsBetweenPoints), 0, last - 1);
        // A Catmull-Rom spline between the points b and c.
        float u = step / StepsBetweenPoints - i;
        Vector3 a = points[Math.Max(i - 1, 0)], b = points[i], c = points[i + 1], d = points[Math.Min(i + 2, last)];
        return 0.5f * (2 * b + (c - a) * u + (2 * a - 5 * b + 4 * c - d) * (u * u) + (3 * b - a - 3 * c + d) * (u * u * u));
    }
}
