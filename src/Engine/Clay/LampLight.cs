namespace Tumbletray.Engine;

/// <summary>A lamp in a <see cref="ClayVista"/>. Its light fades out over its range, and things cast soft shadows.</summary>
public readonly record struct ClayLamp(Vector3 Position, Vector3 Colour, float Range);

/// <summary>
/// The light of a place at night or indoors, with lamps of its own: <c>Light = new LampLight(lamps) { Sky = … }.Shade</c>. Paint brighter
/// than white glows by itself.
/// </summary>
public sealed class LampLight(params ClayLamp[] lamps)
{
    /// <summary>The light from above, which is added to that of the lamps. <see cref="Ground"/> is the light from below.</summary>
    public Vector3 Sky { get; init; } = ClayLight.SkyColour;

    public Vector3 Ground { get; init; } = ClayLight.GroundColour;

    /// <summary>The light of the moon or the sun.</summary>
    public Vector3 Sun { get; init; } = ClayLight.SunColour;

    public Vector3 Shade(VistaPoint p)
    {
        var paint = Vector3.Min(p.Paint, Vector3.One);
        // Light adds up in linear values. Squares and square roots are close enough to the screen's gamma curve.
        var albedo = paint * paint;
        var light = Vector3.Lerp(Ground, Sky, 0.5f + 0.5f * p.ViewNormal.Y) * p.SkyVisibility
            + Sun * (MathF.Max(Vector3.Dot(p.ViewNormal, ClayLight.SunDirection), 0) * p.SunVisibility);
        float gloss = 0;
        foreach (var lamp in lamps)
        {
            var offset = lamp.Position - p.Position;
            float distance = offset.Length(), proximity = 1 - distance / lamp.Range;
            if (proximity <= 0) continue;
            // The light reaches a little around to the side away from the lamp.
            float incidence = (Vector3.Dot(p.Normal, offset / distance) + 0.2f) / 1.2f;
            if (incidence <= 0) continue;
            float strength = proximity * proximity * p.LampVisibility(lamp.Position);
            light += lamp.Colour * (strength * incidence);
            // Highlights appear where the surface faces both the lamp and the viewer.
            gloss += strength * 0.3f * MathF.Pow(MathF.Max(incidence * p.ViewNormal.Z, 0), 20);
        }
        var sum = albedo * light + new Vector3(gloss) + Vector3.Max(p.Paint - Vector3.One, Vector3.Zero);
        // This curve approaches white slowly, so that bright places keep some of their colour and shading.
        return Vector3.SquareRoot(Vector3.One - new Vector3(MathF.Exp(-1.5f * sum.X), MathF.Exp(-1.5f * sum.Y), MathF.Exp(-1.5f * sum.Z)));
    }
}
