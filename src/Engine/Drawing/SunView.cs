namespace Tumbletray.Engine;

/// <summary>How the sun sees a scene: a picture whose pixels lie along its rays, however it is drawn.</summary>
static class SunView
{
    public const int Width = 512, Height = 1024;

    /// <summary>World units: how much deeper than its caster a shaded thing lies.</summary>
    public const float Distance = 0.06f;

    /// <summary>World units: how far around a place its surroundings reach.</summary>
    public const float Surroundings = 0.4f;

    /// <summary>
    /// World units that a pixel covers. Shadows' edges are as soft as four of them, on any screen; only scenes that wouldn't fit
    /// get coarser ones.
    /// </summary>
    const float Pixel = 0.021f;

    /// <summary>Below 1 shadows are shorter than the light on things suggests; long ones hide what lies beside.</summary>
    const float Length = 0.7f;

    /// <summary>From the camera's space to the sun's picture with all casters in it, from (-1, -1) to (1, 1).</summary>
    public static Matrix4x4 Of(ModelSorter scene)
    {
        // The sun is known as seen from the viewer's side, with z toward him.
        var slope = new Vector2(ClayLight.Sun.X, ClayLight.Sun.Y) / -ClayLight.Sun.Z * Length;
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (ref readonly var group in scene.Groups)
            foreach (ref readonly var copy in scene.Copies.Slice(group.First, group.Casters))
            {
                var centre = new Vector3(copy.X.W - slope.X * copy.Z.W, copy.Y.W - slope.Y * copy.Z.W, copy.Z.W);
                var radius = copy.Look.Z * new Vector3(1 + MathF.Abs(slope.X), 1 + MathF.Abs(slope.Y), 1);
                (low, high) = (Vector3.Min(low, centre - radius), Vector3.Max(high, centre + radius));
            }
        if (low.X > high.X) low = high = Vector3.Zero;

        // Whole pixels and steps keep shadows from trembling while things move.
        const float margin = 8, step = 0.5f;
        float pixel = Pixel;
        while (pixel < MathF.Max((high.X - low.X) / (Width - 2 * margin), (high.Y - low.Y) / (Height - 2 * margin))) pixel *= 1.25f;
        float left = MathF.Floor(low.X / pixel) - margin, bottom = MathF.Floor(low.Y / pixel) - margin;
        float near = MathF.Floor(low.Z / step - 0.1f) * step, far = MathF.Ceiling(high.Z / step + 0.1f) * step;
        var scale = new Vector3(2 / (Width * pixel), 2 / (Height * pixel), 2 / (far - near));
        return new(scale.X, 0, 0, 0, 0, scale.Y, 0, 0, -slope.X * scale.X, -slope.Y * scale.Y, scale.Z, 0,
            -2 * left / Width - 1, -2 * bottom / Height - 1, -(far + near) / (far - near), 1);
    }
}
