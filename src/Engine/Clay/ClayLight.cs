namespace Tumbletray.Engine;

/// <summary>
/// How light falls on clay, wherever it is drawn. Everything is seen from the viewer: x to the right, y up,
/// z toward the viewer. Shaders mirror <see cref="Shade"/> line by line and take their constants from here.
/// </summary>
public static class ClayLight
{
    public static readonly Vector3 Sun = Vector3.Normalize(new(-0.45f, 0.75f, 0.62f));
    public static readonly Vector3 SunColour = new(1.12f, 1.02f, 0.86f);
    public static readonly Vector3 SkyColour = new(0.46f, 0.54f, 0.70f);
    public static readonly Vector3 GroundColour = new(0.34f, 0.25f, 0.24f);
    public static readonly Vector3 RimColour = new(0.42f, 0.48f, 0.60f);

    /// <summary>How far the sun reaches around the edge of its light.</summary>
    public const float Wrap = 0.35f;
    public const float Gloss = 0.22f, GlossPower = 38;

    /// <summary>
    /// The colour of a surface point. <paramref name="open"/> tells how much of the sky reaches it (0 to 1),
    /// <paramref name="sunlit"/> how much of the sun.
    /// </summary>
    public static Vector3 Shade(Vector3 paint, Vector3 normal, float open, float sunlit)
    {
        // Light adds up in linear values; squares and roots come close enough to the screen's curve.
        var clay = paint * paint;
        float facing = Math.Clamp((Vector3.Dot(normal, Sun) + Wrap) / (1 + Wrap), 0, 1);
        var light = SunColour * (facing * facing * sunlit)
            + Vector3.Lerp(GroundColour, SkyColour, 0.5f + 0.5f * normal.Y) * open;

        var half = Vector3.Normalize(Sun + Vector3.UnitZ);
        float gloss = Gloss * MathF.Pow(Math.Max(Vector3.Dot(normal, half), 0), GlossPower) * sunlit;
        float edge = 1 - Math.Max(normal.Z, 0);
        var rim = RimColour * (edge * edge * edge * open * (0.5f + 0.5f * normal.Y));

        return Vector3.SquareRoot(Vector3.Clamp(clay * (light + rim) + rim * 0.25f + new Vector3(gloss), Vector3.Zero, Vector3.One));
    }
}
