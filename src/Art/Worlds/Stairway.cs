using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// A hall whose broad stairs climb to a wall. One looks straight ahead from above the last step, so what is upright stays upright, and
/// prizes that follow one another up the page stand on treads.
/// </summary>
/// <param name="rise">Of each step.</param>
sealed class Stairway(float rise)
{
    /// <summary>Where the wall stands.</summary>
    public const float Wall = -18.5f;

    /// <summary>Where the first step is, and how deep each.</summary>
    const float Foot = -6, Deep = 0.62f;

    const int Steps = 16;

    /// <summary>Of the eye, in a hall whose lower floor is at 0; where the picture shows that height; and the lens.</summary>
    const float Eye = 6, Horizon = 900, Lens = 2000;

    /// <param name="ground">The colour of stairs and wall at a place.</param>
    /// <param name="relief">How far the wall stands out at a place.</param>
    public Sprite Hall(string name, Func<IEnumerable<VistaThing>> things, Func<Vector3, Vector3> ground, Func<Vector3, float> relief, Colour air)
    {
        var stairsAndWall = Solid(0, p => MathF.Min(AboveSteps(p), (p.Z - Wall - relief(p)) * 0.7f));
        return Things.Landscape(name, new(new(0, Eye, 0), new(0, Eye, -1), Lens)
        {
            Shift = new(0, Horizon), Things = things, Ground = stairsAndWall.Paint((p, _) => ground(p)),
            Light = p => Lit(p, new(air.R, air.G, air.B)),
        });
    }

    /// <summary>Where a place on the wall is, from the page's middle.</summary>
    public static Vector2 ToScreen(float x, float y) => new Vector2(x, y - Eye) * Lens / -Wall + new Vector2(0, Horizon);

    /// <summary>On the step there.</summary>
    public Vector3 At(float x, float z) => new(x, rise * Math.Clamp(MathF.Ceiling((Foot - z) / Deep), 0, Steps), z);

    public static bool IsWall(Vector3 p) => p.Z < Wall + 0.5f;

    /// <summary>Its face, not its tread.</summary>
    public bool IsRiser(Vector3 p) => FromLine(p.Y, rise) > 0.012f;

    /// <summary>How far a place on a tread is from its front edge.</summary>
    public static float FromEdge(Vector3 p) => (Foot - p.Z) / Deep is var way && way < 0 ? 1 : (way - MathF.Floor(way)) * Deep;

    float AboveSteps(Vector3 p)
    {
        float nearest = p.Y;
        int here = (int)MathF.Floor((Foot - p.Z) / Deep);
        for (int step = Math.Max(here, 0); step < Math.Min(here + 4, Steps); step++)
            nearest = MathF.Min(nearest, FromStep(p.Z - Foot + step * Deep, p.Y - (step + 1) * rise, 0.02f));
        if (here >= Steps) nearest = MathF.Min(nearest, p.Y - Steps * rise);
        return nearest * 0.93f;
    }

    /// <summary>Paint brighter than white shines by itself. The hall's air lies over what is far, and colours are deep where buttons are.</summary>
    static Vector3 Lit(VistaPoint p, Vector3 air)
    {
        if (p.Paint.X > 1) return p.Paint - Vector3.One;
        float far = Math.Clamp((p.Away - 7) / 16, 0, 1), near = Math.Clamp((10.5f - p.Away) / 5, 0, 1);
        return Vector3.Lerp(Vector3.Lerp(p.Daylight, p.Daylight * p.Daylight, 0.6f * near), air, far * far * 0.75f);
    }
}
