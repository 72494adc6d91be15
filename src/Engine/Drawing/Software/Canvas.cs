using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Tumbletray.Engine;

/// <summary>A corner of a triangle in pixels, with a depth from 0 to 1 and all values that are interpolated over the triangle.</summary>
record struct Corner(Vector3 Place, Vector3 Facing, Vector3 Paint, float Open);

/// <summary>Draws the pixels that a triangle covers, eight at a time.</summary>
interface IInk
{
    /// <summary>Returns which of eight pixels in a row are drawn. <paramref name="inside"/> are those inside the triangle.</summary>
    Vector256<float> Test(Canvas canvas, int at, Vector256<float> inside, Vector256<float> depth);

    /// <param name="b">The weight of the second corner; <paramref name="c"/> is that of the third.</param>
    void Lay(Canvas canvas, int at, Vector256<float> shown, Vector256<float> x, float y, Vector256<float> depth, Vector256<float> b, Vector256<float> c);
}

/// <summary>Pixels and their depths in memory, row by row from the bottom. Different rows can be drawn at the same time.</summary>
sealed class Canvas(int width, int height)
{
    /// <summary>The number of pixels drawn at a time. Each row has this much extra room at its end.</summary>
    public const int Lanes = 8;

    public static readonly Vector256<float> Places = Vector256.Create(0.5f, 1.5f, 2.5f, 3.5f, 4.5f, 5.5f, 6.5f, 7.5f);

    public int Width => width;

    public int Height => height;

    public int Stride { get; } = width + Lanes;

    public float[] Depths { get; } = new float[(width + Lanes) * height + Lanes];

    /// <summary>Red, green, blue and alpha. The colours are premultiplied by alpha.</summary>
    public uint[] Colours { get; init; } = [];

    public ref float DepthAt(int at) => ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(Depths), at);

    public ref uint ColourAt(int at) => ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(Colours), at);

    /// <summary>Draws the part of a triangle that lies between two rows. Its corners run counter-clockwise.</summary>
    public void Fill<T>(Vector3 a, Vector3 b, Vector3 c, int firstRow, int endRow, ref T ink) where T : struct, IInk
    {
        // Neighbouring triangles overlap very slightly, so that no pixel between them stays empty.
        const float hair = 0.0004f;
        Vector3 low = Vector3.Min(a, Vector3.Min(b, c)), high = Vector3.Max(a, Vector3.Max(b, c));
        int top = Math.Min((int)MathF.Floor(high.Y - 0.5f) + 1, endRow), row = Math.Max((int)MathF.Ceiling(low.Y - 0.5f), firstRow);
        // This starts at an even pixel, because pairs of neighbours share a look-up in the shadow map.
        int left = Math.Max((int)MathF.Ceiling(low.X - 0.5f) & ~1, 0), right = Math.Min((int)MathF.Floor(high.X - 0.5f) + 1, width);
        if (row >= top || left >= right) return;

        Vector3 ab = b - a, ac = c - a;
        float size = 1 / (ab.X * ac.Y - ab.Y * ac.X);
        float bAcross = ac.Y * size, bUp = -ac.X * size, cAcross = -ab.Y * size, cUp = ab.X * size, up = row + 0.5f - a.Y;
        var least = Vector256.Create(-hair);
        Vector256<float> stepA = Vector256.Create(-bUp - cUp), stepB = Vector256.Create(bUp), stepC = Vector256.Create(cUp);
        var stepDepth = Vector256.Create(bUp * ab.Z + cUp * ac.Z);
        // Most triangles are narrower than eight pixels, so columns form the outer loop: there is little to calculate from one row to the
        // next.
        for (int from = left; from < right; from += Lanes)
        {
            var x = Places + Vector256.Create((float)from);
            var along = x - Vector256.Create(a.X);
            Vector256<float> shareB = along * bAcross + Vector256.Create(up * bUp), shareC = along * cAcross + Vector256.Create(up * cUp);
            var shareA = Vector256<float>.One - shareB - shareC;
            if (from + Lanes > width)
            {
                var isInRow = Vector256.LessThan(x, Vector256.Create((float)width));
                shareA = Vector256.ConditionalSelect(isInRow, shareA, Vector256.Create(float.MinValue));
            }
            var depth = shareB * ab.Z + shareC * ac.Z + Vector256.Create(a.Z);
            int at = row * Stride + from;
            for (int y = row; y < top; y++)
            {
                var inside = Vector256.GreaterThanOrEqual(Vector256.MinNative(Vector256.MinNative(shareA, shareB), shareC), least);
                if (Vector256.ExtractMostSignificantBits(inside) != 0)
                {
                    var shown = ink.Test(this, at, inside, depth);
                    if (Vector256.ExtractMostSignificantBits(shown) != 0) ink.Lay(this, at, shown, x, y + 0.5f, depth, shareB, shareC);
                }
                shareA += stepA;
                shareB += stepB;
                shareC += stepC;
                depth += stepDepth;
                at += Stride;
            }
        }
    }
}
