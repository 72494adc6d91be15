/*
 * Derives sizes, tests and new rectangles from two corners that are kept as given, so Min can
 * exceed Max after Shrink or Intersect.
 */
namespace Tumbletray.Engine;

/// <summary>A rectangle with y pointing up: <see cref="Min"/> is the lower left corner.</summary>
public readonly record struct Area(Vector2 Min, Vector2 Max)
{
    public Vector2 Size => Max - Min;
    public Vector2 Centre => (Min + Max) / 2;
    public float Width => Max.X - Min.X;
    public float Height => Max.Y - Min.Y;
    public bool IsEmpty => Max.X <= Min.X || Max.Y <= Min.Y;

    public static Area Around(Vector2 centre, Vector2 size) => new(centre - size / 2, centre + size / 2);

    public bool Contains(Vector2 p) => p.X >= Min.X && p.X <= Max.X && p.Y >= Min.Y && p.Y <= Max.Y;

    /// <summary>
    /// Rectangles that only share an edge don't overlap, although Contains accepts the points on
    /// that edge for both.
    /// </summary>
    public bool Overlaps(in Area other) =>
        Min.X < other.Max.X && other.Min.X < Max.X && Min.Y < other.Max.Y && other.Min.Y < Max.Y;

    public Area Shrink(in Inset by) => new(Min + new Vector2(by.Left, by.Bottom), Max - new Vector2(by.Right, by.Top));

    /// <summary>
    /// Without a common part the corners cross: x from 0 to 2 and from 5 to 8 gives Min.X 5 and
    /// Max.X 2, which IsEmpty reports.
    /// </summary>
    public Area Intersect(in Area other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));
}
