namespace Tumbletray.Engine;

/// <summary>
/// A flat picture with a size in interface units. Its pixels are drawn when it is first shown, in the screen's resolution, and again when
/// that changes, so it is always crisp. Headless play never draws any. The drawing function gets the number of pixels per unit and can be
/// called on any thread. Its picture covers the whole size, rounded up to whole pixels.
/// </summary>
public sealed class Sprite(string name, Vector2 size, Func<float, Picture> draw)
{
    /// <summary>
    /// Creates a sprite from a function that returns the colour of each point. Points are in units from the sprite's centre, with y
    /// pointing up.
    /// </summary>
    public static Sprite Painted(string name, Vector2 size, Func<Vector2, Colour> paint,
        Inset border = default, bool isSlowToDraw = false, bool isGlow = false, int maxPixelsPerSide = int.MaxValue) =>
        new(name, size, scale => Paint(size, scale, paint))
        {
            Border = border, IsSlowToDraw = isSlowToDraw, IsGlow = isGlow, MaxPixelsPerSide = maxPixelsPerSide,
        };

    /// <summary>
    /// Creates a sprite faster, if much of the calculation depends only on x. <paramref name="prepareColumn"/> does that part, once for each
    /// x coordinate, and returns up to two values. <paramref name="paint"/> gets them together with each y coordinate.
    /// </summary>
    public static Sprite Painted(string name, Vector2 size, Func<float, Vector2> prepareColumn, Func<Vector2, float, Colour> paint, Inset border = default) =>
        new(name, size, scale => Paint(size, scale, prepareColumn, paint)) { Border = border };

    public string Name => name;

    /// <summary>The natural size, in interface units.</summary>
    public Vector2 Size => size;

    /// <summary>The border for nine-slice scaling: the widths at the four sides that aren't stretched.</summary>
    public Inset Border { get; init; }

    /// <summary>How far shadow and glow reach beyond the shape. The picture covers the size plus this.</summary>
    public Inset Bleed { get; init; }

    /// <summary>A wider view of the same place, for windows in which this one is too narrow.</summary>
    public Sprite? WideVersion { private get; init; }

    /// <summary>
    /// Whether this is a glow. If the window is wider than the screen, glows aren't cut off at the sides of the screen.
    /// </summary>
    public bool IsGlow { get; init; }

    /// <summary>The highest number of pixels along each side, in any resolution. Soft light looks the same with only a few.</summary>
    public int MaxPixelsPerSide { get; init; } = int.MaxValue;

    /// <summary>Whether it points to one side, such as an arrow or a finger. It is then flipped in a mirrored interface.</summary>
    public bool IsPointer { get; init; }

    /// <summary>
    /// Whether the sprite takes long to draw. The game then doesn't wait for it, but shows it when it is ready. Large sprites appear as a
    /// sketch first.
    /// </summary>
    public bool IsSlowToDraw { get; init; }

    /// <summary>
    /// Whether a picture of it, or at least a sketch, is on the graphics card. It stays there for as long as the sprite is shown.
    /// </summary>
    public bool HasPicture { get; internal set; }

    /// <summary>Whether the finished picture is there, and not only a sketch.</summary>
    public bool HasFinalPicture { get; internal set; }

    /// <summary>The size that the picture covers, in units.</summary>
    internal Vector2 FullSize => size + new Vector2(Bleed.Left + Bleed.Right, Bleed.Top + Bleed.Bottom);

    /// <summary>Returns the view of this place that is wide enough for a window.</summary>
    public Sprite ForWindow(float windowWidth) => WideVersion is not null && size.X < windowWidth - 1 ? WideVersion.ForWindow(windowWidth) : this;

    /// <summary>Whether its picture is already stored in a folder, for a number of pixels per unit.</summary>
    internal Func<float, bool>? IsCached { private get; init; }

    /// <summary>
    /// Draws the picture on this thread, for a sprite whose pictures are stored in a folder. It then appears at once when it is needed.
    /// </summary>
    public void DrawToCache(float pixelsPerUnit)
    {
        if (IsCached?.Invoke(pixelsPerUnit) != true) Draw(pixelsPerUnit);
    }

    internal Picture Draw(float pixelsPerUnit)
    {
        try
        {
            return draw(pixelsPerUnit);
        }
        catch (Exception e)
        {
            Log.Error("drawing", $"sprite {name} can't be drawn", e);
            // A magenta area, which nobody can overlook.
            return new(1, 1, [255, 0, 255, 255]);
        }
    }

    public override string ToString() => name;

    static Picture Paint(Vector2 size, float scale, Func<Vector2, Colour> paint) =>
        Paint(size, scale, static x => new(x, 0), (column, y) => paint(new(column.X, y)));

    static Picture Paint(Vector2 size, float scale, Func<float, Vector2> prepareColumn, Func<Vector2, float, Colour> paint)
    {
        const int samples = 3;
        int width = Math.Max(1, (int)MathF.Ceiling(size.X * scale)), height = Math.Max(1, (int)MathF.Ceiling(size.Y * scale));
        byte[] pixels = new byte[width * height * 4];
        var columns = new Vector2[width * samples];
        for (int i = 0; i < columns.Length; i++) columns[i] = prepareColumn((Fraction(i, width) - 0.5f) * size.X);
        BackgroundWork.RunParallel(height, y =>
        {
            for (int x = 0; x < width; x++)
            {
                var sum = Vector4.Zero;
                for (int i = 0; i < samples * samples; i++)
                {
                    var colour = paint(columns[x * samples + i % samples], (0.5f - Fraction(y * samples + i / samples, height)) * size.Y);
                    sum += new Vector4(colour.R * colour.A, colour.G * colour.A, colour.B * colour.A, colour.A);
                }
                sum = Vector4.Clamp(sum / (samples * samples), Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
                for (int i = 0; i < 4; i++) pixels[(y * width + x) * 4 + i] = (byte)sum[i];
            }
        });
        return new(width, height, pixels);

        static float Fraction(int sample, int pixels) => (sample + 0.5f) / (samples * pixels);
    }
}
