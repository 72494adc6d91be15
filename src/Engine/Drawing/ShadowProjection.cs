namespace Tumbletray.Engine;

/// <summary>
/// The projection with which all shadow maps are drawn, along the sun's rays. Each pixel of a shadow map belongs to one ray.
/// </summary>
static class ShadowProjection
{
    public const int Width = 512, Height = 1024;

    /// <summary>The size of the blurred copy, from which ambient occlusion is calculated.</summary>
    public const int BlurredWidth = 64, BlurredHeight = 128;

    /// <summary>The distance, in world units, by which a surface has to lie behind another to be in its shadow.</summary>
    public const float DepthBias = 0.06f;

    /// <summary>The radius of ambient occlusion, in world units.</summary>
    public const float BlurRadius = 0.4f;

    /// <summary>
    /// The lower limit for the variance of the depths around a place, in squared world units. It keeps flat ground from shading itself.
    /// </summary>
    public const float MinVariance = 0.02f;

    /// <summary>
    /// The size of a pixel in world units. Soft edges are as wide as four pixels, on any screen. Only scenes that wouldn't fit get larger
    /// pixels.
    /// </summary>
    const float PixelSize = 0.021f;

    /// <summary>
    /// A factor for the length of shadows. They are shorter than the light on things suggests, because long ones would hide their
    /// neighbours.
    /// </summary>
    const float LengthFactor = 0.7f;

    /// <summary>Returns the transform from camera space to the shadow map with all casters in it, from (-1, -1) to (1, 1).</summary>
    public static Matrix4x4 TransformFor(ModelSorter scene)
    {
        // The sun's direction is given with z toward the viewer.
        var slope = new Vector2(ClayLight.SunDirection.X, ClayLight.SunDirection.Y) / -ClayLight.SunDirection.Z * LengthFactor;
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (ref readonly var group in scene.Groups)
            foreach (ref readonly var caster in scene.Instances.Slice(group.First, group.ShadowCasters))
            {
                var centre = caster.Centre - caster.Centre.Z * new Vector3(slope, 0);
                var radius = caster.Radius * new Vector3(1 + MathF.Abs(slope.X), 1 + MathF.Abs(slope.Y), 1);
                low = Vector3.Min(low, centre - radius);
                high = Vector3.Max(high, centre + radius);
            }
        bool hasNoCasters = low.X > high.X;
        if (hasNoCasters) low = high = Vector3.Zero;

        // Whole pixels and depth steps keep shadows from flickering while things move. The depths are extended by at least a tenth of a step,
        // so that near and far always differ.
        const float margin = 8, depthStep = 0.5f;
        float pixel = PixelSize;
        while (pixel < MathF.Max((high.X - low.X) / (Width - 2 * margin), (high.Y - low.Y) / (Height - 2 * margin))) pixel *= 1.25f;
        float left = MathF.Floor(low.X / pixel) - margin, bottom = MathF.Floor(low.Y / pixel) - margin;
        float near = MathF.Floor(low.Z / depthStep - 0.1f) * depthStep, far = MathF.Ceiling(high.Z / depthStep + 0.1f) * depthStep;
        var scale = new Vector3(2 / (Width * pixel), 2 / (Height * pixel), 2 / (far - near));
        // A parallel projection along the sun's slanting rays: the third row shifts things sideways by their depth.
        return new(
            scale.X, 0, 0, 0,
            0, scale.Y, 0, 0,
            -slope.X * scale.X, -slope.Y * scale.Y, scale.Z, 0,
            -2 * left / Width - 1, -2 * bottom / Height - 1, -(far + near) / (far - near), 1);
    }
}
