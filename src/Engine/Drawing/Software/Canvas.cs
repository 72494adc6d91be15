using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Tumbletray.Engine;

/// <summary>A corner of a triangle in pixels, with a depth from 0 to 1 and all values that are interpolated over the triangle.</summary>
record struct RasterVertex(Vector3 Position, Vector3 Normal, Vector3 Colour, float SkyVisibility);

/// <summary>Draws the pixels that a triangle covers, eight at a time.</summary>
interface IPixelShader
{
    /// <summary>
    /// Returns a mask of those of eight pixels in a row that are drawn, and usually writes their depths. <paramref name="inside"/> is the
    /// mask of those inside the triangle.
    /// </summary>
    Vector256<float> Test(Canvas canvas, int index, Vector256<float> inside, Vector256<float> depth);

    /// <summary>Draws those of eight pixels that are in <paramref name="mask"/>.</summary>
    /// <param name="index">The index of the first pixel on the canvas.</param>
    /// <param name="weightB">The weight of the triangle's second corner; <paramref name="weightC"/> is that of the third.</param>
    void Write(
        Canvas canvas, int index, Vector256<float> mask, Vector256<float> x, float y, Vector256<float> depth,
        Vector256<float> weightB, Vector256<float> weightC);
}

/// <summary>Pixels and their depths in memory, row by row from the bottom. Different rows can be drawn at the same time.</summary>
sealed class Canvas(int width, int height, bool hasColours = false)
{
    /// <summary>The number of pixels drawn at a time. Each row has as many extra pixels, because the last group can go beyond its end.</summary>
    public const int Lanes = 8;

    public static readonly Vector256<float> PixelCentres = Vector256.Create(0.5f, 1.5f, 2.5f, 3.5f, 4.5f, 5.5f, 6.5f, 7.5f);

    public int Width => width;

    public int Height => height;

    public int Stride { get; } = width + Lanes;

    public float[] Depths { get; } = new float[(width + Lanes) * height];

    /// <summary>Red, green, blue and alpha. The colours are premultiplied by alpha. Empty if the canvas holds only depths.</summary>
    public uint[] Colours { get; } = hasColours ? new uint[(width + Lanes) * height] : [];

    public ref float DepthAt(int index) => ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(Depths), index);

    public ref uint ColourAt(int index) => ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(Colours), index);

    /// <summary>Draws the part of a triangle that lies between two rows. Its corners run counter-clockwise.</summary>
    public void FillTriangle<T>(Vector3 a, Vector3 b, Vector3 c, int firstRow, int endRow, ref T shader) where T : struct, IPixelShader
    {
        // Neighbouring triangles overlap very slightly, so that no pixel between them stays empty.
        const float tolerance = 0.0004f;
        Vector3 low = Vector3.Min(a, Vector3.Min(b, c)), high = Vector3.Max(a, Vector3.Max(b, c));
        int bottom = Math.Max((int)MathF.Ceiling(low.Y - 0.5f), firstRow), top = Math.Min((int)MathF.Floor(high.Y - 0.5f) + 1, endRow);
        // This starts at an even pixel, because pairs of neighbours share a look-up in the shadow map.
        int left = Math.Max((int)MathF.Ceiling(low.X - 0.5f) & ~1, 0), right = Math.Min((int)MathF.Floor(high.X - 0.5f) + 1, width);
        if (bottom >= top || left >= right) return;

        // Each corner has a weight at each pixel. It is 1 at the corner itself and falls evenly to 0 at the opposite side. The weights of
        // the second and the third corner change by these amounts from one pixel to the next, across and up.
        Vector3 ab = b - a, ac = c - a;
        float inverseArea = 1 / (ab.X * ac.Y - ab.Y * ac.X);
        float bAcross = ac.Y * inverseArea, bUp = -ac.X * inverseArea, cAcross = -ab.Y * inverseArea, cUp = ab.X * inverseArea;
        float up = bottom + 0.5f - a.Y;
        var minWeight = Vector256.Create(-tolerance);
        Vector256<float> weightAPerRow = Vector256.Create(-bUp - cUp), weightBPerRow = Vector256.Create(bUp), weightCPerRow = Vector256.Create(cUp);
        var depthPerRow = Vector256.Create(bUp * ab.Z + cUp * ac.Z);
        // Most triangles are narrower than eight pixels, so columns form the outer loop: there is little to calculate from one row to the
        // next.
        for (int from = left; from < right; from += Lanes)
        {
            var x = PixelCentres + Vector256.Create((float)from);
            var across = x - Vector256.Create(a.X);
            Vector256<float> weightB = across * bAcross + Vector256.Create(up * bUp), weightC = across * cAcross + Vector256.Create(up * cUp);
            var weightA = Vector256<float>.One - weightB - weightC;
            if (from + Lanes > width)
            {
                // Pixels beyond the end of the row are never inside the triangle.
                var isInRow = Vector256.LessThan(x, Vector256.Create((float)width));
                weightA = Vector256.ConditionalSelect(isInRow, weightA, Vector256.Create(float.MinValue));
            }
            var depth = weightB * ab.Z + weightC * ac.Z + Vector256.Create(a.Z);
            int index = bottom * Stride + from;
            for (int y = bottom; y < top; y++)
            {
                var inside = Vector256.GreaterThanOrEqual(Vector256.MinNative(Vector256.MinNative(weightA, weightB), weightC), minWeight);
                if (Vector256.ExtractMostSignificantBits(inside) != 0)
                {
                    var mask = shader.Test(this, index, inside, depth);
                    if (Vector256.ExtractMostSignificantBits(mask) != 0) shader.Write(this, index, mask, x, y + 0.5f, depth, weightB, weightC);
                }
                weightA += weightAPerRow;
                weightB += weightBPerRow;
                weightC += weightCPerRow;
                depth += depthPerRow;
                index += Stride;
            }
        }
    }
}
