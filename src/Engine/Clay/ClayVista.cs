using System.Reflection;

namespace Tumbletray.Engine;

/// <summary>
/// A landscape of clay as an eye sees it: what is far away is small, and the sun throws shadows from one thing on the others. It takes
/// seconds, so it is drawn once and kept (<see cref="Portraits"/>). What moves in front of it asks <see cref="ToScreen"/> for its
/// place and <see cref="UnitsAt"/> for its size. x goes to the right, y up, z toward the viewer.
/// </summary>
public sealed partial class ClayVista
{
    /// <summary>Pixels on edges are the mean of so many; and the side of a square whose pixels see the same few things.</summary>
    const int EdgeSamples = 4, Tile = 16;

    /// <summary>What is farther away throws no shadow.</summary>
    const float SunReach = 9;

    readonly Vector3 eye, forward, right, up;
    readonly float lens;
    readonly bool isFlat;

    /// <param name="eye">From where one looks.</param>
    /// <param name="target">What is seen in the picture's middle.</param>
    /// <param name="lens">Interface units that a thing of size 1 takes at distance 1: large numbers are long lenses.</param>
    public ClayVista(Vector3 eye, Vector3 target, float lens)
    {
        (this.eye, this.lens, forward) = (eye, lens, Vector3.Normalize(target - eye));
        right = Vector3.Normalize(Vector3.Cross(forward, Vector3.UnitY));
        up = Vector3.Cross(right, forward);
    }

    /// <summary>Seen as icons are: whatever is far is as large as what is near. The world's middle is the picture's.</summary>
    /// <param name="above">By so many degrees one looks down.</param>
    /// <param name="unit">Interface units that a thing of size 1 takes.</param>
    public ClayVista(float above, float unit) : this(ToViewer(above) * 40, default, unit) => isFlat = true;

    static Vector3 ToViewer(float above)
    {
        var (sin, cos) = MathF.SinCos(above * MathF.PI / 180);
        return new(0, sin, cos);
    }

    /// <summary>Moves everything on the picture, in units.</summary>
    public Vector2 Shift { get; init; }

    /// <summary>What stands there; asked when the picture is drawn.</summary>
    public required Func<IEnumerable<VistaThing>> Things { get; init; }

    /// <summary>An endless piece of clay below everything else.</summary>
    public Clay? Ground { get; init; }

    /// <summary>What is seen where there is nothing, by the place on the picture in units from its middle. Without it the picture is clear there.</summary>
    public Func<Vector2, Colour>? Sky { get; init; }

    /// <summary>What light makes of a point. It is day unless something else is said here, such as a <see cref="LampLight"/>.</summary>
    public Func<VistaPoint, Vector3>? Light { get; init; }

    /// <summary>By day: the distance at which half of a thing's colour is the air's, and the air's colour.</summary>
    public float Clear { get; init; } = float.PositiveInfinity;

    public Colour Air { get; init; } = Colour.White;

    /// <summary>Light in the air in front of everything, such as a lamp's beam, by the place on the picture.</summary>
    public Func<Vector2, Colour>? Shine { get; init; }

    /// <summary>The same place for wide windows, where more beside it is seen; null when nothing is different there.</summary>
    public ClayVista? Wide { get; init; }

    /// <summary>Where a point appears, in units from the picture's middle.</summary>
    public Vector2 ToScreen(Vector3 point) => new Vector2(Vector3.Dot(point - eye, right), Vector3.Dot(point - eye, up)) * UnitsAt(point) + Shift;

    /// <summary>How many interface units a thing of size 1 takes there.</summary>
    public float UnitsAt(Vector3 point) => isFlat ? lens : lens / Vector3.Dot(point - eye, forward);

    /// <summary>In which direction a place on the picture lies.</summary>
    public Vector3 Toward(Vector2 point) => isFlat ? forward : Vector3.Normalize(Aside(point) + forward * lens);

    Vector3 From(Vector2 point) => isFlat ? eye + Aside(point) / lens : eye;

    Vector3 Aside(Vector2 point) => right * (point.X - Shift.X) + up * (point.Y - Shift.Y);

    /// <summary>The builds of the code that draws it and of that which says what stands there: as long as they are the same, so is the picture.</summary>
    internal string Build => BuildOf(Things.Method.Module);

    internal static string BuildOf(Module art) => $"{typeof(ClayVista).Module.ModuleVersionId:n}"[..8] + $"{art.ModuleVersionId:n}"[..8];

    /// <summary>The landscape in a rectangle of so many units around its middle.</summary>
    public Picture Draw(Vector2 size, float scale)
    {
        int width = (int)MathF.Ceiling(size.X * scale), height = (int)MathF.Ceiling(size.Y * scale);
        int across = (width + Tile - 1) / Tile, down = (height + Tile - 1) / Tile;
        using var view = new View(this, 1 / scale);
        byte[] centres = new byte[width * height * 4], pixels = new byte[centres.Length];
        SpareTime.For(across * down, tile =>
        {
            var look = LookAt(tile);
            ForEach(tile, (x, y) => Put(centres, y * width + x, look.At(Point(x + 0.5f, y + 0.5f))));
        });
        SpareTime.For(across * down, tile =>
        {
            View.Look? look = null;
            ForEach(tile, (x, y) =>
            {
                var colour = Centre(y * width + x);
                if (OnEdge(x, y))
                {
                    look ??= LookAt(tile);
                    colour = Vector4.Zero;
                    for (int i = 0; i < EdgeSamples; i++) colour += look.At(Point(x + (i + 0.5f) / EdgeSamples, y + ((i * 2 + 1) % 5 + 0.5f) / EdgeSamples));
                    colour /= EdgeSamples;
                }
                if (Shine?.Invoke(Point(x + 0.5f, y + 0.5f)) is { A: > 0 } shine) colour = Vector4.Lerp(colour, new(shine.R, shine.G, shine.B, 1), shine.A);
                Put(pixels, y * width + x, colour);
            });
        });
        return new(width, height, pixels);

        static void Put(byte[] into, int pixel, Vector4 colour)
        {
            for (int i = 0; i < 4; i++) into[pixel * 4 + i] = (byte)(Math.Clamp(colour[i], 0, 1) * 255 + 0.5f);
        }

        Vector4 Centre(int pixel) => new Vector4(centres[pixel * 4], centres[pixel * 4 + 1], centres[pixel * 4 + 2], centres[pixel * 4 + 3]) / 255;

        Vector2 Point(float x, float y) => new(x / scale - size.X / 2, size.Y / 2 - y / scale);

        View.Look LookAt(int tile) => view.Toward(Point((tile % across + 0.5f) * Tile, (tile / across + 0.5f) * Tile), Tile / scale);

        void ForEach(int tile, Action<int, int> pixel)
        {
            int left = tile % across * Tile, top = tile / across * Tile;
            for (int y = top; y < Math.Min(top + Tile, height); y++)
                for (int x = left; x < Math.Min(left + Tile, width); x++) pixel(x, y);
        }

        bool OnEdge(int x, int y)
        {
            const float visible = 0.04f;
            if (x == 0 || y == 0 || x == width - 1 || y == height - 1) return false;
            int i = y * width + x;
            bool Bends(int step) => (Centre(i - step) + Centre(i + step) - 2 * Centre(i)).LengthSquared() > visible * visible;
            return Bends(1) || Bends(width);
        }
    }
}
