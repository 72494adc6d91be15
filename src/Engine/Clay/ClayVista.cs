using System.Reflection;

namespace Tumbletray.Engine;

/// <summary>
/// A landscape of clay in perspective, in which objects cast shadows on each other. Drawing it takes seconds, so the picture is drawn once
/// and stored (<see cref="ClaySprites"/>). For objects that move in front of it, <see cref="ToPicture"/> returns the place and
/// <see cref="ScaleAt"/> the size. x points to the right, y up, z toward the viewer.
/// </summary>
public sealed partial class ClayVista
{
    /// <summary>
    /// The number of samples for a pixel on an edge, each in its own row and column of the pixel. Other pixels have only one.
    /// </summary>
    const int EdgeSamples = 4;

    /// <summary>The side, in pixels, of the squares for which the visible objects are listed together.</summary>
    const int TileSize = 16;

    /// <summary>Objects farther away than this cast no shadow.</summary>
    const float MaxShadowLength = 9;

    /// <summary>The viewer's distance in parallel projection, where it only has to be beyond all objects.</summary>
    const float ParallelViewDistance = 40;

    readonly Vector3 eye, forward, right, up;

    /// <summary>The size, in interface units, of an object of size 1 at a distance of 1; in parallel projection, at any distance.</summary>
    readonly float focalLength;

    readonly bool isParallel;

    /// <param name="eye">The position of the viewer.</param>
    /// <param name="target">The point in the middle of the picture.</param>
    /// <param name="focalLength">The size, in interface units, of an object of size 1 at a distance of 1.</param>
    public ClayVista(Vector3 eye, Vector3 target, float focalLength)
    {
        this.eye = eye;
        this.focalLength = focalLength;
        forward = Vector3.Normalize(target - eye);
        right = Vector3.Normalize(Vector3.Cross(forward, Vector3.UnitY));
        up = Vector3.Cross(right, forward);
    }

    /// <summary>
    /// Creates a landscape in parallel projection, as in icons: the distance doesn't change an object's size. The world's origin is in the
    /// middle of the picture.
    /// </summary>
    /// <param name="elevation">The angle, in degrees, by which the viewer looks down.</param>
    /// <param name="unitSize">The size, in interface units, of an object of size 1.</param>
    public ClayVista(float elevation, float unitSize) : this(ToViewer(elevation) * ParallelViewDistance, default, unitSize) => isParallel = true;

    /// <summary>Returns the direction toward a viewer who looks down by this angle, in degrees.</summary>
    static Vector3 ToViewer(float elevation)
    {
        var (sin, cos) = MathF.SinCos(elevation * MathF.PI / 180);
        return new(0, sin, cos);
    }

    /// <summary>Moves everything in the picture, in units.</summary>
    public Vector2 Shift { get; init; }

    /// <summary>The objects in the landscape. The function is called when the picture is drawn.</summary>
    public required Func<IEnumerable<VistaObject>> Objects { get; init; }

    /// <summary>An endless ground below everything else.</summary>
    public Clay? Ground { get; init; }

    /// <summary>
    /// The colour where there is nothing else, by the place on the picture in units from its middle. Null leaves the picture transparent
    /// there.
    /// </summary>
    public Func<Vector2, Colour>? Sky { get; init; }

    /// <summary>Returns the colour of a lit point; null for daylight. A <see cref="LampLight"/> is one such function.</summary>
    public Func<VistaPoint, Vector3>? Light { get; init; }

    /// <summary>In daylight, the distance at which half of an object's colour is that of the <see cref="HazeColour"/>.</summary>
    public float HalfHazeDistance { get; init; } = float.PositiveInfinity;

    public Colour HazeColour { get; init; } = Colour.White;

    /// <summary>Light in front of everything, such as a lamp's beam, by the place on the picture.</summary>
    public Func<Vector2, Colour>? Overlay { get; init; }

    /// <summary>The same place for wide windows, which show more at the sides; null if nothing is different there.</summary>
    public ClayVista? WideVersion { get; init; }

    /// <summary>Returns where a point appears, in units from the picture's middle.</summary>
    public Vector2 ToPicture(Vector3 point) => new Vector2(Vector3.Dot(point - eye, right), Vector3.Dot(point - eye, up)) * ScaleAt(point) + Shift;

    /// <summary>Returns the size, in interface units, of an object of size 1 at a point.</summary>
    public float ScaleAt(Vector3 point) => isParallel ? focalLength : focalLength / Vector3.Dot(point - eye, forward);

    /// <summary>Returns the direction of the ray through a place on the picture.</summary>
    public Vector3 RayDirection(Vector2 point) => isParallel ? forward : Vector3.Normalize(OffsetFromAxis(point) + forward * focalLength);

    Vector3 RayOrigin(Vector2 point) => isParallel ? eye + OffsetFromAxis(point) / focalLength : eye;

    Vector3 OffsetFromAxis(Vector2 point) => right * (point.X - Shift.X) + up * (point.Y - Shift.Y);

    /// <summary>The builds of the engine and of the code that lists the objects. As long as they are the same, so is the picture.</summary>
    internal string CodeVersion => CodeVersionOf(Objects.Method.Module);

    internal static string CodeVersionOf(Module module) => $"{typeof(ClayVista).Module.ModuleVersionId:n}"[..8] + $"{module.ModuleVersionId:n}"[..8];

    /// <summary>
    /// Draws the landscape in a rectangle of this size around its middle. <paramref name="scale"/> is the number of pixels per unit.
    /// </summary>
    public Picture Draw(Vector2 size, float scale)
    {
        int width = (int)MathF.Ceiling(size.X * scale), height = (int)MathF.Ceiling(size.Y * scale);
        int columns = (width + TileSize - 1) / TileSize, rows = (height + TileSize - 1) / TileSize;
        using var renderer = new Renderer(this, 1 / scale);
        byte[] centres = new byte[width * height * 4], pixels = new byte[centres.Length];
        // First, each pixel gets one sample at its centre. Where these show an edge, the second pass takes more.
        BackgroundWork.RunParallel(columns * rows, tile =>
        {
            var tileRenderer = PrepareTile(tile);
            ForEachPixel(tile, (x, y) => Write(centres, y * width + x, tileRenderer.Render(PointAt(x + 0.5f, y + 0.5f))));
        });
        BackgroundWork.RunParallel(columns * rows, tile =>
        {
            Renderer.TileRenderer? tileRenderer = null;
            ForEachPixel(tile, (x, y) =>
            {
                var colour = ReadCentre(y * width + x);
                if (IsOnEdge(x, y))
                {
                    tileRenderer ??= PrepareTile(tile);
                    colour = Vector4.Zero;
                    for (int i = 0; i < EdgeSamples; i++)
                    {
                        int row = (i * 2 + 1) % 5; // 1, 3, 0, 2
                        colour += tileRenderer.Render(PointAt(x + (i + 0.5f) / EdgeSamples, y + (row + 0.5f) / EdgeSamples));
                    }
                    colour /= EdgeSamples;
                }
                if (Overlay?.Invoke(PointAt(x + 0.5f, y + 0.5f)) is { A: > 0 } overlay)
                    colour = Vector4.Lerp(colour, new(overlay.R, overlay.G, overlay.B, 1), overlay.A);
                Write(pixels, y * width + x, colour);
            });
        });
        return new(width, height, pixels);

        static void Write(byte[] target, int pixel, Vector4 colour)
        {
            for (int i = 0; i < 4; i++) target[pixel * 4 + i] = (byte)(Math.Clamp(colour[i], 0, 1) * 255 + 0.5f);
        }

        Vector4 ReadCentre(int pixel) => new Vector4(centres[pixel * 4], centres[pixel * 4 + 1], centres[pixel * 4 + 2], centres[pixel * 4 + 3]) / 255;

        Vector2 PointAt(float x, float y) => new(x / scale - size.X / 2, size.Y / 2 - y / scale);

        Renderer.TileRenderer PrepareTile(int tile)
        {
            var middle = PointAt((tile % columns + 0.5f) * TileSize, (tile / columns + 0.5f) * TileSize);
            return renderer.PrepareTile(middle, TileSize / scale);
        }

        void ForEachPixel(int tile, Action<int, int> action)
        {
            int left = tile % columns * TileSize, top = tile / columns * TileSize;
            for (int y = top; y < Math.Min(top + TileSize, height); y++)
                for (int x = left; x < Math.Min(left + TileSize, width); x++) action(x, y);
        }

        // On smooth surfaces the colour changes evenly from pixel to pixel.
        bool IsOnEdge(int x, int y)
        {
            const float threshold = 0.04f;
            if (x == 0 || y == 0 || x == width - 1 || y == height - 1) return false;
            int i = y * width + x;
            bool ChangesUnevenly(int step) =>
                (ReadCentre(i - step) + ReadCentre(i + step) - 2 * ReadCentre(i)).LengthSquared() > threshold * threshold;
            return ChangesUnevenly(1) || ChangesUnevenly(width);
        }
    }
}
