using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>A rectangle of whole pixels on a target, counted from its lower left.</summary>
readonly record struct PixelArea(int Left, int Bottom, int Width, int Height)
{
    /// <summary>Returns the area of all pixels that lie in a rectangle, at least in part.</summary>
    public static PixelArea Enclosing(in Area area) => Enclosing(area.Min, area.Max);

    /// <inheritdoc cref="Enclosing(in Area)"/>
    public static PixelArea Enclosing(Vector2 low, Vector2 high)
    {
        var (left, bottom) = ((int)MathF.Floor(low.X), (int)MathF.Floor(low.Y));
        return new(left, bottom, (int)MathF.Ceiling(high.X) - left, (int)MathF.Ceiling(high.Y) - bottom);
    }

    public int Right => Left + Width;

    public int Top => Bottom + Height;

    public bool IsEmpty => Width <= 0 || Height <= 0;

    public long PixelCount => IsEmpty ? 0 : (long)Width * Height;

    public PixelArea Intersect(in PixelArea other)
    {
        var (left, bottom) = (Math.Max(Left, other.Left), Math.Max(Bottom, other.Bottom));
        return new(left, bottom, Math.Min(Right, other.Right) - left, Math.Min(Top, other.Top) - bottom);
    }

    /// <summary>Returns the smallest area that contains both.</summary>
    public PixelArea Union(in PixelArea other)
    {
        if (IsEmpty) return other;
        if (other.IsEmpty) return this;
        var (left, bottom) = (Math.Min(Left, other.Left), Math.Min(Bottom, other.Bottom));
        return new(left, bottom, Math.Max(Right, other.Right) - left, Math.Max(Top, other.Top) - bottom);
    }

    /// <summary>Returns one of several horizontal strips, counted from the top.</summary>
    public PixelArea Strip(int index, int count)
    {
        int top = Height * (count - index) / count, bottom = Height * (count - index - 1) / count;
        return this with { Bottom = Bottom + bottom, Height = top - bottom };
    }

    /// <summary>Limits drawing to this area until the scissor test is disabled.</summary>
    public void ApplyScissor()
    {
        Gl.Enable(ScissorTest);
        Gl.Scissor(Left, Bottom, (uint)Math.Max(Width, 0), (uint)Math.Max(Height, 0));
    }
}
