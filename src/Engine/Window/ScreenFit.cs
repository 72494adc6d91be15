namespace Tumbletray.Engine;

/// <summary>
/// The position of the game's portrait screen in a window, in pixels. The screen is 1080 units wide and from 2160 to 2520 units high. The
/// rest of the window surrounds it.
/// </summary>
public readonly record struct ScreenFit(int Left, int Bottom, int Width, int Height, int WindowWidth, int WindowHeight)
{
    public const float UnitsWide = 1080, MinUnitsHigh = 2160, MaxUnitsHigh = 2520;

    public static ScreenFit ForWindow(int windowWidth, int windowHeight)
    {
        int width = Math.Min(windowWidth, (int)MathF.Round(windowHeight * UnitsWide / MinUnitsHigh));
        int height = Math.Min(windowHeight, (int)MathF.Round(width * MaxUnitsHigh / UnitsWide));
        return new((windowWidth - width) / 2, (windowHeight - height) / 2, Math.Max(width, 1), Math.Max(height, 1), windowWidth, windowHeight);
    }

    public float PixelsPerUnit => Width / UnitsWide;

    // Rounding to whole pixels can miss the limits a little.
    public float UnitsHigh => Math.Clamp(Height / PixelsPerUnit, MinUnitsHigh, MaxUnitsHigh);

    /// <summary>The width, in units, at which an image in the middle of the screen fills the window.</summary>
    public float WindowUnitsWide
    {
        get
        {
            // If the margins differ, the right one is a pixel wider.
            int rightMargin = WindowWidth - Left - Width;
            return (Width + 2 * rightMargin) / PixelsPerUnit;
        }
    }

    /// <summary>
    /// The part of the window that cameras draw. In a wide window it is a little wider than the screen, for shadows that fall outside.
    /// </summary>
    internal PixelArea CameraArea
    {
        get
        {
            int margin = Math.Min(Left, Width / 4);
            return new(Left - margin, Bottom, Width + 2 * margin, Height);
        }
    }

    /// <summary>The inverse of <see cref="ToScreen"/>.</summary>
    public Vector2 ToPixel(Vector2 point) => point * PixelsPerUnit + new Vector2(Left + Width / 2f, Bottom + Height / 2f);

    /// <summary>
    /// Converts a pixel of the window, counted from its lower left, to interface units from the screen's centre, with y pointing up.
    /// </summary>
    public Vector2 ToScreen(Vector2 pixel) => (pixel - new Vector2(Left + Width / 2f, Bottom + Height / 2f)) / PixelsPerUnit;
}
