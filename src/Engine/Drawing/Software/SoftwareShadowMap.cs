using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Tumbletray.Engine;

/// <summary>The shadow map in memory, with the same calculations as in <see cref="ClayShaders"/>.</summary>
sealed class SoftwareShadowMap
{
    /// <summary>The number of parts into which <see cref="Blur"/> is divided.</summary>
    public const int BlurParts = 32;

    /// <summary>The number of positions between two pixels for which there are <see cref="weights"/>.</summary>
    const int Fractions = 64;

    /// <summary>The stride of the <see cref="Canvas"/>, as a constant for the inner loop.</summary>
    const int Stride = ShadowProjection.Width + Canvas.Lanes;

    const int BlurredWidth = ShadowProjection.BlurredWidth, BlurredHeight = ShadowProjection.BlurredHeight;

    /// <summary>The weights of four pixels in a row, for each position between the middle two: a cubic B-spline.</summary>
    static readonly Vector128<float>[] weights = [.. Enumerable.Range(0, Fractions + 1).Select(i =>
    {
        float f = i / (float)Fractions, g = 1 - f;
        return Vector128.Create(g * g * g / 6, 2 / 3f - f * f * (2 - f) / 2, 2 / 3f - g * g * (2 - g) / 2, f * f * f / 6);
    })];

    /// <summary>The blurred shadow map: the mean of the depths (x), and the mean of their squares (y).</summary>
    readonly Vector2[] blurredDepths = new Vector2[BlurredWidth * BlurredHeight];
    float bias, minVariance;
    Vector2 blurRadius;

    /// <summary>Holds only depths.</summary>
    public Canvas Canvas { get; private set; } = new(0, 0);

    /// <summary>Frees the shadow map until the next one.</summary>
    public void TidyUp() => Canvas = new(0, 0);

    /// <summary>Sets the projection for the next shadow map.</summary>
    public void SetProjection(in Matrix4x4 toSun)
    {
        if (Canvas.Width == 0) Canvas = new(ShadowProjection.Width, ShadowProjection.Height);
        // The projection goes from -1 to 1, so it is 2 wide and 2 deep. Depths go from 0 to 1.
        float depthScale = toSun.M33 / 2;
        bias = ShadowProjection.DepthBias * depthScale;
        minVariance = ShadowProjection.MinVariance * depthScale * depthScale;
        blurRadius = new Vector2(toSun.M11 * ShadowProjection.Width, toSun.M22 * ShadowProjection.Height) * ShadowProjection.BlurRadius / 2;
    }

    /// <summary>Blurs a part of the finished shadow map.</summary>
    public void Blur(int part)
    {
        // Each result is the mean of this many samples across and up, evenly spread over the blurred square.
        const int samples = 8;
        for (int row = part * BlurredHeight / BlurParts; row < (part + 1) * BlurredHeight / BlurParts; row++)
            for (int column = 0; column < BlurredWidth; column++)
            {
                var sum = Vector2.Zero;
                for (int j = 0; j < samples; j++)
                {
                    float sampleY = (row + 0.5f) * (ShadowProjection.Height / BlurredHeight) + OffsetOf(j) * blurRadius.Y;
                    int y = Math.Clamp((int)sampleY, 0, ShadowProjection.Height - 1);
                    for (int i = 0; i < samples; i++)
                    {
                        float sampleX = (column + 0.5f) * (ShadowProjection.Width / BlurredWidth) + OffsetOf(i) * blurRadius.X;
                        int x = Math.Clamp((int)sampleX, 0, ShadowProjection.Width - 1);
                        float depth = Canvas.DepthAt(y * Stride + x);
                        sum += new Vector2(depth, depth * depth);
                    }
                }
                blurredDepths[row * BlurredWidth + column] = sum / (samples * samples);
            }

        // The position of a sample within the square, from -1 to 1.
        static float OffsetOf(int sample) => sample / ((samples - 1) / 2f) - 1;
    }

    /// <summary>
    /// Returns the ambient occlusion: the fraction of the sky that higher things nearby leave open. <paramref name="position"/> is in pixels
    /// of the shadow map.
    /// </summary>
    public float SkyVisibilityAt(Vector3 position) => SkyVisibilityAt(position, out _);

    /// <param name="isUncovered">Whether there is nothing at all nearby.</param>
    public float SkyVisibilityAt(Vector3 position, out bool isUncovered)
    {
        // The limit is slightly less than the last pixel, so that each place has neighbours to interpolate with.
        float x = Math.Clamp(position.X * BlurredWidth / ShadowProjection.Width - 0.5f, 0, BlurredWidth - 1.001f);
        float y = Math.Clamp(position.Y * BlurredHeight / ShadowProjection.Height - 0.5f, 0, BlurredHeight - 1.001f);
        int corner = (int)y * BlurredWidth + (int)x;
        x -= (int)x;
        y -= (int)y;
        var depths = Vector2.Lerp(
            Vector2.Lerp(blurredDepths[corner], blurredDepths[corner + 1], x),
            Vector2.Lerp(blurredDepths[corner + BlurredWidth], blurredDepths[corner + BlurredWidth + 1], x), y);
        isUncovered = depths.X > 0.99999f;
        float depthBelowMean = MathF.Max(MathF.Min(position.Z, 1) - bias - depths.X, 0);
        float variance = MathF.Max(depths.Y - depths.X * depths.X, minVariance);
        // Chebyshev's inequality: at most this fraction of the surroundings lies as deep as the place itself.
        return variance / (variance + depthBelowMean * depthBelowMean);
    }

    /// <summary>Returns the fraction of the sun's light that reaches a place.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float SunVisibilityAt(float x, float y, float depth)
    {
        x = Math.Clamp(x - 0.5f, 1, ShadowProjection.Width - 3);
        y = Math.Clamp(y - 0.5f, 1, ShadowProjection.Height - 3);
        int column = (int)x, row = (int)y;
        var columnWeights = weights[(int)((x - column) * Fractions + 0.5f)];
        var rowWeights = weights[(int)((y - row) * Fractions + 0.5f)];
        ref float corner = ref Canvas.DepthAt((row - 1) * Stride + column - 1);
        // Empty pixels have a depth of 1. They shade nothing, not even ground that lies deeper than the shadow map reaches.
        var limit = Vector128.Create(float.MinNative(depth - bias, 1));
        var lit = LitInRow(ref corner, 0) * rowWeights[0] + LitInRow(ref corner, 1) * rowWeights[1]
            + LitInRow(ref corner, 2) * rowWeights[2] + LitInRow(ref corner, 3) * rowWeights[3];
        return Vector128.Sum(lit * columnWeights);

        // Returns 0 for those of four pixels that shade the place, and 1 for the others.

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        Vector128<float> LitInRow(ref float corner, nuint row) =>
            Vector128.GreaterThanOrEqual(Vector128.LoadUnsafe(ref corner, row * Stride), limit) & Vector128<float>.One;
    }
}
