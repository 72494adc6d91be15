namespace Tumbletray.Engine;

public static class Curve
{
    /// <summary>A quadratic curve that starts at a, leans toward b and ends at c.</summary>
    public static Vector3 Bow(Vector3 a, Vector3 b, Vector3 c, float t) =>
        Vector3.Lerp(Vector3.Lerp(a, b, t), Vector3.Lerp(b, c, t), t);

    /// <summary>A curve from the first point to the last that leans toward all between them.</summary>
    public static Vector3 Bezier(ReadOnlySpan<Vector3> points, float t)
    {
        Span<Vector3> left = points.ToArray();
        for (; left.Length > 1; left = left[..^1])
            for (int i = 0; i + 1 < left.Length; i++) left[i] = Vector3.Lerp(left[i], left[i + 1], t);
        return left[0];
    }

    /// <summary>A smooth curve through all points, at even speed from point to point.</summary>
    public static Vector3 Through(ReadOnlySpan<Vector3> points, float t)
    {
        if (points.Length == 0) return Vector3.Zero;
        int last = points.Length - 1;
        float at = t * last;
        int i = Math.Clamp((int)at, 0, Math.Max(last - 1, 0));
        Vector3 a = points[Math.Max(i - 1, 0)], b = points[i], c = points[Math.Min(i + 1, last)], d = points[Math.Min(i + 2, last)];
        float u = at - i;
        return 0.5f * (2 * b + (c - a) * u + (2 * a - 5 * b + 4 * c - d) * (u * u) + (3 * b - a - 3 * c + d) * (u * u * u));
    }
}
