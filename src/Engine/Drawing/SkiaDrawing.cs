using SkiaSharp;

namespace Tumbletray.Engine;

/// <summary>Draws flat pictures with Skia, in interface units with y pointing down.</summary>
static class SkiaDrawing
{
    internal static Picture Draw(Vector2 size, float scale, Action<SKCanvas> draw)
    {
        int width = Math.Max(1, (int)MathF.Ceiling(size.X * scale)), height = Math.Max(1, (int)MathF.Ceiling(size.Y * scale));
        // Skia draws ten times faster in its own byte order than in the picture's.
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        surface.Canvas.Scale(width / size.X, height / size.Y);
        draw(surface.Canvas);
        byte[] pixels = new byte[width * height * 4];
        unsafe
        {
            fixed (byte* target = pixels)
                surface.ReadPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)target, width * 4, 0, 0);
        }
        return new(width, height, pixels);
    }

    internal static SKColor ToSkia(this Colour colour) => (SKColor)new SKColorF(colour.R, colour.G, colour.B, colour.A);
}
