using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>
/// A toy track that winds out of the hills towards the viewer and ends below a gate. <see cref="CarPosition"/> returns where cars are.
/// Distances are measured backwards from a point just before the finish line, where the leading car is.
/// </summary>
public static class ToyTrack
{
    const float FocalLength = 1500, CameraSlope = 0.42f, TrackHalfWidth = 2.5f, GateHalfWidth = 3.3f, GateHeight = 8.5f, GateZ = 2.7f;

    const uint Asphalt = 0x4A4F76, Sand = 0xFFB86A, Grass = 0x9CD65A, Red = 0xF5333F, White = 0xFFFFFF, Navy = 0x2A3568;

    static readonly Vector3 eye = new(0, 8.4f, 12.5f);

    static readonly ClayVista vista = new(eye, eye + new Vector3(0, -CameraSlope, -1), FocalLength)
    {
        Objects = static () => [.. Gate(), .. TyresAndFlags(), .. Crowd(), .. Hills()],
        Ground = Land(), Sky = static p => Sky(p.Y), HazeColour = 0xFFD9B0, HalfHazeDistance = 90,
    };

    public static readonly Sprite Landscape = Things.SpriteOfVista("toy track", vista);

    /// <summary>
    /// Returns the position of a car by its distance and its lane from -1 to 1, in units from the page's middle.
    /// </summary>
    public static Vector2 CarPosition(float distance, float lane) => vista.ToPicture(TrackPoint(distance, lane));

    /// <summary>Returns the size in units of a thing of size 1 at this distance.</summary>
    public static float ScaleAt(float distance) => vista.ScaleAt(TrackPoint(distance, 0));

    /// <summary>The middle of the gate's beam, in units from the page's middle.</summary>
    public static Vector2 GateBeam => vista.ToPicture(new(0, GateHeight, GateZ));

    /// <summary>Returns how many degrees cars point to the right at this distance.</summary>
    public static float CarAngleAt(float distance) => MathF.Atan(TrackX(-distance + 0.5f) - TrackX(-distance - 0.5f)) * 180 / MathF.PI;

    static Vector3 TrackPoint(float distance, float lane) => new(TrackX(-distance) + lane * TrackHalfWidth * 0.6f, 0, -distance);

    /// <summary>
    /// Returns the x position of the track's middle for a z position. The track is straight in front, and its bends get wider in the
    /// distance.
    /// </summary>
    static float TrackX(float z)
    {
        float distance = MathF.Max(-z - 1, 0);
        return 3.6f * MathF.Sin(distance * 0.19f) * MathF.Min(distance / 8, 1);
    }

    static Colour Sky(float y) => Mix(0xFFE0AE, 0xF4566A, MathF.Pow(Math.Clamp((y - FocalLength * CameraSlope) / 620, 0, 1), 0.8f));

    /// <summary>Grass, and on it the track between its kerbs.</summary>
    static Clay Land()
    {
        return new(static p =>
        {
            float offset = TrackOffset(p);
            float distance = MathF.Abs(offset);
            float kerbDistance = KerbDistance(p, offset);
            bool isOnTrack = distance < TrackHalfWidth + 0.2f;
            float ground = p.Y - (isOnTrack ? 0.04f : 0); // the track is a little higher than the grass
            if (kerbDistance < ground) return new(kerbDistance, Clay.Colour(MathF.Sin(p.Z * 2.6f) > 0 ? Red : White));
            if (isOnTrack)
            {
                bool isFinishLine = p.Z is > 2 and < 3.5f;
                if (isFinishLine)
                {
                    // Adding 10 keeps the remainder from being negative.
                    bool isDarkSquare = (MathF.Floor((offset + 10) / 0.5f) + MathF.Floor(p.Z / 0.5f)) % 2 == 0;
                    return new(ground, Clay.Colour(isDarkSquare ? Navy : White));
                }
                bool isDash = distance < 0.07f && p.Z < 2 && MathF.Sin(p.Z * 1.9f) > 0;
                return new(ground, Clay.Colour(isDash ? 0xFFFFFFu : Asphalt));
            }
            float patch = MathF.Sin(p.X * 0.8f + MathF.Sin(p.Z * 0.5f)) * MathF.Sin(p.Z * 0.6f + 1);
            uint meadow = patch > 0.2f ? 0xB2E06A : Grass;
            return new(ground, Clay.Colour(distance < TrackHalfWidth + 1.1f ? Sand : meadow));
        });

        // How far a point is to the right of the track's middle, at right angles to the track
        static float TrackOffset(Vector3 p)
        {
            float slope = (TrackX(p.Z + 0.05f) - TrackX(p.Z - 0.05f)) / 0.1f;
            return (p.X - TrackX(p.Z)) / MathF.Sqrt(1 + slope * slope);
        }

        static float KerbDistance(Vector3 p, float offset)
        {
            var d = Vector2.Abs(new(MathF.Abs(offset) - TrackHalfWidth - 0.2f, p.Y - 0.06f)) - new Vector2(0.13f, 0.05f);
            return (Parts.BoxDistance(d) - 0.07f) * 0.8f; // as by the distanceScale of Solid
        }
    }

    /// <summary>Two posts and a checkered beam, through which the player looks at the approaching cars.</summary>
    static IEnumerable<VistaObject> Gate()
    {
        const float postScale = 4.9f, beamScale = 3.7f;
        var post = Cylinder(0.062f, 0.98f, 0.02f, White).Paint(Red, static p => MathF.Sin(p.Y * 20) > 0);
        foreach (float side in (float[])[-1, 1]) yield return new(post, new(side * GateHalfWidth, GateHeight + 0.1f - 0.98f * postScale, GateZ), postScale);
        // The beam has three rows of squares. Adding 40 keeps the remainder from being negative, and the half centres the rows.
        const float squareSize = 0.0817f;
        var beam = Box(0.98f, 0.125f, 0.03f, 0.02f, White)
            .Paint(Navy, static p => (MathF.Floor(p.X / squareSize + 40) + MathF.Floor(p.Y / squareSize + 40.5f)) % 2 == 0);
        yield return new(beam, new(0, GateHeight, GateZ + 0.2f), beamScale);
    }

    static IEnumerable<VistaObject> TyresAndFlags()
    {
        var stack = Tyre(0x34364C).Move(0, -0.5f, 0).Add(Tyre(White)).Add(Tyre(Red).Move(0, 0.5f, 0)).Scale(0.8f);
        for (int i = 0; i < 26; i++)
        {
            float z = -i * 1.25f - 1, slope = TrackX(z + 0.5f) - TrackX(z - 0.5f);
            // Stacks of tyres stand where cars would leave the track in a bend.
            float bend = TrackX(z + 2) + TrackX(z - 2) - 2 * TrackX(z);
            if (MathF.Abs(bend) < 0.12f) continue;
            yield return new(stack, new(TrackX(z) - MathF.Sign(bend) * (TrackHalfWidth + 1.1f) * MathF.Sqrt(1 + slope * slope), 0.42f, z), 0.52f);
        }
        // The middle flag stands on the left, the others on the right.
        var flag = ClayIcons.All["flag_race"];
        foreach (float z in (float[])[-4, -11, -19])
            yield return new(flag, new(TrackX(z) + (z == -11 ? -1 : 1) * (TrackHalfWidth + 2.1f), 1.1f, z), 1.2f);

        static Clay Tyre(uint colour) => Ring(0.62f, 0.34f, colour).Stretch(1, 0.7f, 1);
    }

    static IEnumerable<VistaObject> Crowd()
    {
        var stand = Spectators.Stand(0xF5333F);
        foreach (var (distance, side, turn) in ((float, float, float)[])[(6.5f, -1, 40), (15, 1, -36), (25, -1, 24)])
            yield return new(stand, new(TrackX(-distance) + side * (TrackHalfWidth + 4.2f), 1.3f, -distance), 2.1f, turn);
    }

    static IEnumerable<VistaObject> Hills()
    {
        var hill = Ball(0.98f, 0x8CCB5C);
        (float X, float Z, float Size)[] hills =
        [
            (-26, -62, 15), (4, -74, 18), (30, -66, 14), (-52, -80, 22), (56, -84, 22),
            (-96, -90, 26), (104, -92, 28), (150, -94, 24), (-146, -94, 24),
        ];
        foreach (var (x, z, size) in hills) yield return new(hill, new(x, -size * 0.62f, z), size);
        var tree = Ball(0.62f, 0x58B84A)
            .Add(Ball(0.45f, 0x6CCB55).Move(0.3f, 0.3f, 0.2f))
            .Add(Ball(0.4f, 0x4CA844).Move(-0.36f, 0.1f, 0.24f))
            .Add(Rod(new(0, -0.5f, 0), new(0, -0.95f, 0), 0.12f, 0.14f, 0x9C6A44));
        (float X, float Z)[] trees =
        [
            (-12, -9), (-9.5f, -16), (12.5f, -17), (11, -23), (-12, -26), (-9, -33), (13, -34), (7.6f, -5), (-15, -40), (17, -42), (-19, -14),
            (21, -12), (-27, -24), (28, -27), (-16, -3), (17, -1), (-36, -38), (38, -40), (-24, -45), (46, -52), (-50, -55),
        ];
        foreach (var (x, z) in trees) yield return new(tree, new(x, 1.4f, z), 1.6f, x * 40);
    }
}
