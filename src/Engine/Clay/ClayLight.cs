namespace Tumbletray.Engine;

/// <summary>
/// The lighting of clay, the same wherever it is drawn. Directions are relative to the viewer: x to the right, y up, z toward the viewer.
/// Shaders repeat <see cref="Shade"/> line by line and take their constants from here.
/// </summary>
public static class ClayLight
{
    public static readonly Vector3 SunDirection = Vector3.Normalize(new(-0.45f, 0.75f, 0.62f));
    public static readonly Vector3 SunColour = new(1.06f, 0.96f, 0.80f);
    public static readonly Vector3 SkyColour = new(0.52f, 0.60f, 0.76f);
    public static readonly Vector3 GroundColour = new(0.46f, 0.36f, 0.38f);

    /// <summary>Warm light that is scattered inside the clay and comes out where the sunlight fades.</summary>
    public static readonly Vector3 ScatterColour = new(0.30f, 0.10f, 0.06f);

    /// <summary>The direction of a cool light from behind, which highlights the edge away from the sun.</summary>
    public static readonly Vector3 RimDirection = Vector3.Normalize(new(0.8f, 0.25f, -0.4f));
    public static readonly Vector3 RimColour = new(0.50f, 0.62f, 0.85f);

    /// <summary>The direction halfway between the sun and the viewer, for highlights.</summary>
    public static readonly Vector3 HalfVector = Vector3.Normalize(SunDirection + Vector3.UnitZ);

    /// <summary>How far sunlight reaches around to the side away from the sun.</summary>
    public const float Wrap = 0.35f;

    /// <summary>The strength of highlights, and their sharpness: a higher power makes them smaller.</summary>
    public const float Gloss = 0.30f, GlossPower = 56;

    /// <summary>
    /// Fills the span with directions around a normal and returns it. With the normal itself, they show how much of the sky is visible from
    /// a surface.
    /// </summary>
    internal static ReadOnlySpan<Vector3> DirectionsAround(Vector3 normal, Span<Vector3> directions)
    {
        var side = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.8f ? Vector3.UnitY : Vector3.UnitX));
        var otherSide = Vector3.Cross(normal, side);
        for (int i = 0; i < directions.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / directions.Length);
            directions[i] = normal * 0.6f + (side * cos + otherSide * sin) * 0.8f;
        }
        return directions;
    }

    /// <summary>
    /// Returns the colour of a surface point. <paramref name="skyVisibility"/> is how much of the sky reaches it,
    /// <paramref name="sunVisibility"/> how much of the sun, both from 0 to 1.
    /// </summary>
    public static Vector3 Shade(Vector3 paint, Vector3 normal, float skyVisibility, float sunVisibility)
    {
        // Light adds up in linear values. Squares and square roots are close enough to the screen's gamma curve.
        var albedo = paint * paint;
        float facing = Math.Clamp((Vector3.Dot(normal, SunDirection) + Wrap) / (1 + Wrap), 0, 1) * sunVisibility;
        var light = SunColour * (facing * facing)
            + ScatterColour * (4 * facing * (1 - facing) * skyVisibility)
            + Vector3.Lerp(GroundColour, SkyColour, 0.5f + 0.5f * normal.Y) * skyVisibility;

        float edge = 1 - Math.Max(normal.Z, 0);
        float rim = edge * edge * Math.Max(Vector3.Dot(normal, RimDirection), 0) * skyVisibility;
        float gloss = Gloss * sunVisibility * MathF.Pow(Math.Max(Vector3.Dot(normal, HalfVector), 0), GlossPower);

        var sum = albedo * light + RimColour * (rim * (albedo + new Vector3(0.15f))) + new Vector3(gloss);
        return Vector3.SquareRoot(Vector3.Clamp(sum, Vector3.Zero, Vector3.One));
    }
}
