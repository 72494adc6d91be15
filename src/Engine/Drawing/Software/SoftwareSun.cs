using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Tumbletray.Engine;

/// <summary>The shadow map in memory, with the same calculations as in <see cref="ClayShaders"/>.</summary>
sealed class SoftwareSun
{
    /// <summary>The number of parts into which <see cref="Smear"/> is divided.</summary>
    public const int Parts = 32;

    const int Wide = 64, High = 128, Fractions = 64;

    /// <summary>The weights of four pixels in a row, for each position between the middle two.</summary>
    static readonly Vector128<float>[] weights = [.. Enumerable.Range(0, Fractions + 1).Select(i =>
    {
        float f = i / (float)Fractions, g = 1 - f;
        return Vector128.Create(g * g * g / 6, 2 / 3f - f * f * (2 - f) / 2, 2 / 3f - g * g * (2 - g) / 2, f * f * f / 6);
    })];

    readonly Vector2[] surroundings = new Vector2[Wide * High];
    float bias, leastSpread;
    Vector2 reach;

    /// <summary>Holds only depths.</summary>
    public Canvas Picture { get; private set; } = new(0, 0);

    /// <summary>Frees the shadow map until the next one.</summary>
    public void TidyUp() => Picture = new(0, 0);

    /// <summary>Sets the view for the next shadow map.</summary>
    public void Turn(in Matrix4x4 toSun)
    {
        if (Picture.Width == 0) Picture = new(SunView.Width, SunView.Height);
        float deep = toSun.M33 / 2;
        (bias, leastSpread) = (SunView.Distance * deep, 0.02f * deep * deep);
        reach = new Vector2(toSun.M11 * SunView.Width, toSun.M22 * SunView.Height) * SunView.Surroundings / 2;
    }

    /// <summary>Blurs a part of the finished shadow map.</summary>
    public void Smear(int part)
    {
        for (int row = part * High / Parts; row < (part + 1) * High / Parts; row++)
            for (int column = 0; column < Wide; column++)
            {
                var sum = Vector2.Zero;
                for (int j = 0; j < 8; j++)
                {
                    int y = Math.Clamp((int)((row + 0.5f) * (SunView.Height / High) + (j / 3.5f - 1) * reach.Y), 0, SunView.Height - 1);
                    for (int i = 0; i < 8; i++)
                    {
                        int x = Math.Clamp((int)((column + 0.5f) * (SunView.Width / Wide) + (i / 3.5f - 1) * reach.X), 0, SunView.Width - 1);
                        float depth = Picture.DepthAt(y * Picture.Stride + x);
                        sum += new Vector2(depth, depth * depth);
                    }
                }
                surroundings[row * Wide + column] = sum / 64;
            }
    }

    /// <summary>
    /// The fraction of the sky that higher things nearby leave open. <paramref name="at"/> is in pixels of the shadow map.
    /// </summary>
    public float Unburied(Vector3 at) => Unburied(at, out _);

    /// <param name="alone">Whether there is nothing at all nearby.</param>
    public float Unburied(Vector3 at, out bool alone)
    {
        float x = Math.Clamp(at.X * Wide / SunView.Width - 0.5f, 0, Wide - 1.001f), y = Math.Clamp(at.Y * High / SunView.Height - 0.5f, 0, High - 1.001f);
        int corner = (int)y * Wide + (int)x;
        (x, y) = (x - (int)x, y - (int)y);
        var depths = Vector2.Lerp(
            Vector2.Lerp(surroundings[corner], surroundings[corner + 1], x),
            Vector2.Lerp(surroundings[corner + Wide], surroundings[corner + Wide + 1], x), y);
        alone = depths.X > 0.99999f;
        float deeper = MathF.Max(MathF.Min(at.Z, 1) - bias - depths.X, 0), spread = MathF.Max(depths.Y - depths.X * depths.X, leastSpread);
        return spread / (spread + deeper * deeper);
    }

    /// <summary>The fraction of the sun's light that reaches a place.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float Sunlit(float x, float y, float depth)
    {
        x = Math.Clamp(x - 0.5f, 1, SunView.Width - 3);
        y = Math.Clamp(y - 0.5f, 1, SunView.Height - 3);
        int column = (int)x, row = (int)y;
        var across = weights[(int)((x - column) * Fractions + 0.5f)];
        var up = weights[(int)((y - row) * Fractions + 0.5f)];
        ref float corner = ref Picture.DepthAt((row - 1) * Picture.Stride + column - 1);
        // The ground may be farther away than everything that casts shadows, and so than the range of the shadow map.
        var limit = Vector128.Create(float.MinNative(depth - bias, 1));
        var lit = Row(ref corner, 0) * up[0] + Row(ref corner, 1) * up[1] + Row(ref corner, 2) * up[2] + Row(ref corner, 3) * up[3];
        return Vector128.Sum(lit * across);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        Vector128<float> Row(ref float corner, nuint row) =>
            Vector128.GreaterThanOrEqual(Vector128.LoadUnsafe(ref corner, row * (SunView.Width + Canvas.Lanes)), limit) & Vector128<float>.One;
    }
}
