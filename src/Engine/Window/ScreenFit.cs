namespace Tumbletray.Engine;

/// <summary>
/// Where the game's portrait screen lies in a window, in pixels. It is 1080 units wide and between 2 : 1 and 21 : 9 high;
/// what a window has beyond that lies beside it.
/// </summary>
public readonly record struct ScreenFit(int Left, int Bottom, int Width, int Height, int WindowWidth, int WindowHeight)
{
    public const float UnitsWide = 1080, LeastUnitsHigh = 2160, MostUnitsHigh = 2520;

    public static ScreenFit In(int windowWidth, int windowHeight)
    {
        int width = Math.Min(windowWidth, (int)MathF.Round(windowHeight * UnitsWide / LeastUnitsHigh));
        int height = Math.Min(windowHeight, (int)MathF.Round(width * MostUnitsHigh / UnitsWide));
        return new((windowWidth - width) / 2, (windowHeight - height) / 2, Math.Max(width, 1), Math.Max(height, 1), windowWidth, windowHeight);
    }

    public float PixelsPerUnit => Width / UnitsWide;

    public float UnitsHigh => Math.Clamp(Height / PixelsPerUnit, LeastUnitsHigh, MostUnitsHigh);

    /// <summary>With the screen in its middle; at the right there may be a pixel more than at the left.</summary>
    public float WindowUnitsWide => (Width + 2 * (WindowWidth - Left - Width)) / PixelsPerUnit;

    /// <summary>What cameras see: in a wide window a little more than the screen, for shadows that fall beyond it.</summary>
    internal PixelArea Seen
    {
        get
        {
            int aside = Math.Min(Left, Width / 4);
            return new(Left - aside, Bottom, Width + 2 * aside, Height);
        }
    }

    public Vector2 ToPixel(Vector2 point) => point * PixelsPerUnit + new Vector2(Left + Width / 2f, Bottom + Height / 2f);

    /// <summary>Interface units from the screen's centre, y up, for a window's pixel counted from its lower left.</summary>
    public Vector2 ToScreen(Vector2 pixel) => (pixel - new Vector2(Left + Width / 2f, Bottom + Height / 2f)) / PixelsPerUnit;
}
