using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// A hall with broad stairs that lead up to a wall. The camera is in front of the stairs, higher than the last step, and looks straight
/// ahead. So vertical things stay vertical, and every step is visible: the farther away, the higher on the page.
/// </summary>
/// <param name="rise">The height of each step.</param>
sealed class Stairway(float rise)
{
    /// <summary>The z position of the wall.</summary>
    public const float WallZ = -18.5f;

    /// <summary>The z position of the first step, and the depth of each step.</summary>
    const float FirstStepZ = -6, StepDepth = 0.62f;

    const int StepCount = 16;

    /// <summary>The camera's height above the lower floor, the height of the horizon in the picture, and the focal length.</summary>
    const float CameraHeight = 6, HorizonY = 900, FocalLength = 2000;

    /// <param name="paint">Returns the colour of stairs and wall at a point.</param>
    /// <param name="relief">Returns how far the wall stands out at a point.</param>
    /// <param name="haze">The colour into which distant things fade.</param>
    public Sprite Draw(string name, Func<IEnumerable<VistaObject>> things, Func<Vector3, Vector3> paint, Func<Vector3, float> relief, Colour haze)
    {
        var stairsAndWall = Solid(0, p => MathF.Min(StairsDistance(p), (p.Z - WallZ - relief(p)) * 0.7f));
        return Things.SpriteOfVista(name, new(eye: new(0, CameraHeight, 0), target: new(0, CameraHeight, -1), FocalLength)
        {
            Shift = new(0, HorizonY), Objects = things, Ground = stairsAndWall.Paint((p, _) => paint(p)),
            Light = p => Shade(p, new(haze.R, haze.G, haze.B)),
        });
    }

    /// <summary>Returns the position of a point on the wall, from the page's middle.</summary>
    public static Vector2 ToScreen(float x, float y) => new Vector2(x, y - CameraHeight) * FocalLength / -WallZ + new Vector2(0, HorizonY);

    /// <summary>Returns a point on top of the step at this position.</summary>
    public Vector3 PointAt(float x, float z) => new(x, rise * Math.Clamp(MathF.Ceiling((FirstStepZ - z) / StepDepth), 0, StepCount), z);

    public static bool IsWall(Vector3 p) => p.Z < WallZ + 0.5f;

    /// <summary>
    /// Returns the paint for a surface that shines by itself in this colour. <see cref="Shade"/> recognises it because it is brighter than
    /// white.
    /// </summary>
    public static Vector3 Luminous(Vector3 colour) => Vector3.One + colour;

    /// <summary>Whether a point is on the front of a step, and not on its top.</summary>
    public bool IsRiser(Vector3 p) => GridDistance(p.Y, rise) > 0.012f;

    /// <summary>Returns how far a point on top of a step is from the step's front edge; 1 on the lower floor, which has no edge.</summary>
    public static float EdgeDistance(Vector3 p)
    {
        float steps = (FirstStepZ - p.Z) / StepDepth;
        return steps < 0 ? 1 : (steps - MathF.Floor(steps)) * StepDepth;
    }

    /// <summary>
    /// Returns the distance from the floor and the steps, scaled as by the distanceScale of <see cref="Solid"/>.
    /// </summary>
    float StairsDistance(Vector3 p)
    {
        float nearest = p.Y;
        int currentStep = (int)MathF.Floor((FirstStepZ - p.Z) / StepDepth);
        // Only the step below the point and the next three can be the nearest.
        for (int step = Math.Max(currentStep, 0); step < Math.Min(currentStep + 4, StepCount); step++)
            nearest = MathF.Min(nearest, StepDistance(p.Z - FirstStepZ + step * StepDepth, p.Y - (step + 1) * rise, 0.02f));
        if (currentStep >= StepCount) nearest = MathF.Min(nearest, p.Y - StepCount * rise);
        return nearest * 0.93f;
    }

    /// <summary>
    /// Returns the colour of a point in the hall's light, except for <see cref="Luminous"/> paint. Distant things fade into the haze,
    /// and colours are deep near the viewer, where buttons are.
    /// </summary>
    static Vector3 Shade(VistaPoint p, Vector3 haze)
    {
        bool isLuminous = p.Paint.X > 1;
        if (isLuminous) return p.Paint - Vector3.One;
        float farness = Math.Clamp((p.Distance - 7) / 16, 0, 1);
        float nearness = Math.Clamp((10.5f - p.Distance) / 5, 0, 1);
        return Vector3.Lerp(Vector3.Lerp(p.Daylight, p.Daylight * p.Daylight, 0.6f * nearness), haze, farness * farness * 0.75f);
    }
}
