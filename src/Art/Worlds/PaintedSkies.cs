namespace Tumbletray.Art;

/// <summary>Painted skies behind landscapes. Each returns the colour at a point of the picture.</summary>
static class PaintedSkies
{
    /// <summary>A sky in two colours, with a soft sun and its rays.</summary>
    /// <param name="sunY">The height of the sun above the middle of the picture.</param>
    /// <param name="rays">The strength of the rays, from 0 to 1.</param>
    public static Func<Vector2, Colour> WithSun(Colour top, Colour bottom, Colour sun, float sunY, float rays = 0.3f) => p =>
    {
        var fromSun = p - new Vector2(0, sunY);
        float distance = fromSun.Length() / 900;
        float glow = MathF.Exp(-distance * distance * 2.6f);
        float ray = Math.Clamp(MathF.Sin(MathF.Atan2(fromSun.Y, fromSun.X) * 12 + 0.4f) * distance * 9 + 0.5f, 0, 1);
        var air = Colour.Mix(bottom, top, Math.Clamp(p.Y / 2160 + 0.5f, 0, 1));
        return Colour.Mix(Colour.Mix(air, sun, ray * rays * MathF.Exp(-distance * 0.9f)), sun, glow * 0.9f);
    };
}
