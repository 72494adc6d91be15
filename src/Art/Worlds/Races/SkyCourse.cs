using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>
/// Five lanes in the sky that lead out of the distance towards the viewer's right. The first is low and near, and each further one is higher.
/// All end at a checkered ribbon that hangs from a balloon. <see cref="PlanePosition"/> returns where planes are.
/// </summary>
public static class SkyCourse
{
    public const int LaneCount = 5;

    const int BuoysPerLane = 10;

    const float LaneLength = 8, FocalLength = 2000, CameraSlope = 0.125f, HorizonY = FocalLength * CameraSlope;

    static readonly Vector3 firstStart = new(-1.33f, -1.2f, -5.53f), laneOffset = new(0.3f, 2.35f, -1.6f), flightDirection = Vector3.Normalize(new(1, 0, 1));

    static readonly ClayVista vista = new(eye: new(0.9f, 7.2f, 17), target: new(0.9f, 7.2f - 17 * CameraSlope, 0), focalLength: FocalLength)
    {
        Objects = static () => [.. CloudSea(), .. Buoys(), .. Finish(), .. Background()],
        Sky = static p => Sky(p.Y), HazeColour = 0xFFF6E6, HalfHazeDistance = 66,
        // The finish is in the sun.
        Overlay = static p => new Colour(1, 0.93f, 0.7f).Fade(0.45f * MathF.Pow(Math.Clamp(1 - Vector2.Distance(p, new(250, 420)) / 520, 0, 1), 2)),
    };

    public static readonly Sprite Landscape = Things.SpriteOfVista("sky course", vista);

    /// <summary>The trail behind a plane that flies to the right. It is white, so that it can be tinted.</summary>
    public static readonly Sprite PlaneTrail = Sprite.Painted("trail", new(400, 40), static p =>
        White.Fade(MathF.Sqrt(p.X / 400 + 0.5f) * Math.Clamp((20 - MathF.Abs(p.Y)) / 12, 0, 1) * 0.95f));

    /// <summary>Returns the position of a plane's nose, in units from the page's middle.</summary>
    /// <param name="progress">The part of the way that the plane has flown: 0 at the start, 1 at the finish.</param>
    public static Vector2 PlanePosition(int lane, float progress) => vista.ToPicture(PlanePoint(lane, progress));

    /// <summary>Returns the size of things at that position. 1 is the size at the end of the first lane.</summary>
    public static float SizeAt(int lane, float progress) => vista.ScaleAt(PlanePoint(lane, progress)) / vista.ScaleAt(PlanePoint(0, 1));

    static Vector3 PlanePoint(int lane, float progress) => firstStart + laneOffset * lane + flightDirection * (LaneLength * progress);

    /// <summary>Warm at the horizon, deep blue above it and below.</summary>
    static Colour Sky(float y)
    {
        float height = (y - HorizonY) / 900;
        return height switch
        {
            < 0 => Mix(0xFFF4DC, 0x4FAEF6, MathF.Min(-height * 3.2f, 1)),
            < 0.32f => Mix(0xFFF2D4, 0x86CEFF, height / 0.32f),
            _ => Mix(0x86CEFF, 0x2C88EE, MathF.Min((height - 0.32f) / 0.6f, 1)),
        };
    }

    /// <summary>Banks of cloud up to the horizon; farther ones are larger.</summary>
    static IEnumerable<VistaObject> CloudSea()
    {
        Clay[] banks = [CloudBank(0), CloudBank(1), CloudBank(2)];
        for (int row = 0; row < 13; row++)
        {
            float distance = row * row * 0.75f + row * 1.4f;
            float size = 2.1f + distance * 0.07f;
            float spacing = size * 2.05f;
            int halfCount = (int)((8 + distance * 0.42f) / spacing) + 1; // the number of banks on each side of the middle
            for (int i = -halfCount; i <= halfCount; i++)
            {
                int variant = row * 7 + i * 5 + 100;
                bool isGap = variant % 4 == 0 && row < 9;
                bool isBehindButton = (row, i) == (3, 0); // only its edge would show beside the page's button
                if (isGap || isBehindButton) continue;
                var position = new Vector3((i + row % 2 * 0.5f) * spacing + variant % 4 * 0.3f, -5.2f + variant % 5 * 0.25f - distance * 0.02f, 6.5f - distance);
                yield return new(banks[variant % 3], position, size * (0.9f + variant % 3 * 0.12f), variant * 40);
            }
        }
    }

    /// <summary>A low bank of cloud, painted slightly blue.</summary>
    static Clay CloudBank(int variant)
    {
        var flat = Ellipsoid(0.78f, 0.2f, 0.5f, 0xFFFFFF).Move(0, -0.14f, 0);
        for (int i = 0; i < 11; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f + variant); // the golden angle spreads the balls evenly
            float distance = 0.62f * MathF.Sqrt((i + 0.5f) / 11);
            float radius = 0.34f - distance * 0.2f + (i + variant) % 3 * 0.03f;
            flat = flat.Blend(Ball(radius, 0xFFFFFF).Move(cos * distance, radius * 0.5f - 0.12f, sin * distance * 0.62f), 0.05f);
        }
        return flat.Scale(0.94f).Paint(static (_, _) => new(0.9f, 0.96f, 1.08f));
    }

    /// <summary>The golden buoys that mark the lanes.</summary>
    static IEnumerable<VistaObject> Buoys()
    {
        var buoy = Ball(0.9f, 0).Gold();
        for (int lane = 0; lane < LaneCount; lane++)
            for (int i = 0; i < BuoysPerLane; i++)
                yield return new(buoy, PlanePoint(lane, (float)i / BuoysPerLane) - new Vector3(0, 0.5f, 0), 0.15f) { CastsNoShadow = true };
    }

    /// <summary>Towers of cloud at the horizon, with a floating island and two balloons in front of them.</summary>
    static IEnumerable<VistaObject> Background()
    {
        var tower = SphereDirections(12).Select(static (direction, i) => Ball(0.26f + i % 3 * 0.07f, 0xFFFFFF)
                .Move(direction.X * 0.46f * (1 - direction.Y * 0.4f), direction.Y * 0.46f, direction.Z * 0.3f))
            .Aggregate(Ellipsoid(0.5f, 0.5f, 0.3f, 0xFFFFFF), static (a, b) => a.Blend(b, 0.1f))
            .Paint(static (_, _) => new(1.1f, 1.1f, 1.14f));
        yield return new(ClayIcons.All["island"], new(-12.6f, 7.6f, -34), 3.6f, 20);
        yield return new(ClayIcons.All["airbasket_yellow"], new(5.2f, 14.4f, -43), 1.7f, 20);
        yield return new(ClayIcons.All["airbasket_blue"], new(8.6f, 19.4f, -63), 1.6f, 50);
        (float X, float Y, float Size)[] towers = [(-36, -3, 12), (-24, -6, 9), (10, -6, 8), (24, -4, 12), (38, -5, 11), (-50, -4, 13)];
        foreach (var (x, y, size) in towers) yield return new(tower, new(x, y, -95), size, x * 9);
    }

    static IEnumerable<VistaObject> Finish()
    {
        const float size = 1.65f, halfWidth = 0.34f;
        Vector3 along = Vector3.Normalize(laneOffset);
        Vector3 normal = Vector3.Normalize(Vector3.Cross(along, flightDirection));
        Vector3 across = Vector3.Cross(normal, along);
        float halfLength = laneOffset.Length() / 2 / size;
        // A checkered cloth. Adding 10 and 2 keeps the remainder from being negative.
        var cloth = Box(halfWidth, 0.024f, halfLength + 0.008f, 0.008f, 0xFFFFFF)
            .Paint(0x2A3568, p => (MathF.Floor(p.X / halfWidth * 2 + 10) + MathF.Floor((p.Z / halfLength + 2) * 5)) % 2 == 0);
        // The cloth is built lying flat. Turned to these axes, it hangs along the ends of the lanes.
        Clay hangingCloth = new(p => cloth.Sample(new(Vector3.Dot(p, across), Vector3.Dot(p, normal), Vector3.Dot(p, along))));
        // One piece for each lane, and two below the first lane
        for (int lane = -2; lane < LaneCount; lane++) yield return new(hangingCloth, PlanePoint(lane, 1) + new Vector3(0, -0.4f, 0), size) { CastsNoShadow = true };
        yield return new(ClayIcons.All["airbasket_red"], PlanePoint(LaneCount, 1) + new Vector3(0, 0.1f, 0), 1.9f, 30);
    }
}
