/*
 * Lets Skia draw straight into the byte array that becomes a picture's pixels, and encodes such
 * pixels as PNG files. Both directions use premultiplied RGBA with four bytes per pixel and no
 * padding between rows.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tumbletray.Engine;

/// <summary>Draws flat pictures with Skia, in interface units with y down.</summary>
static class Pictures
{
    internal static Picture Draw(Vector2 size, float scale, Action<SKCanvas> draw)
    {
        int width = Math.Max(1, (int)MathF.Ceiling(size.X * scale)), height = Math.Max(1, (int)MathF.Ceiling(size.Y * scale));
        var pixels = new byte[width * height * 4];
        // Skia writes through a raw address, so the array mustn't move until the surface is
        // disposed, which happens before the finally block.
        var pin = GCHandle.Alloc(pixels, GCHandleType.Pinned);
        try
        {
            using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), pin.AddrOfPinnedObject(), width * 4);
            // Stretches the drawing to the rounded-up pixel size: a width of 10.5 at scale 1 gives
            // 11 pixels and a factor of 11 / 10.5.
            surface.Canvas.Scale(width / size.X, height / size.Y);
            draw(surface.Canvas);
            surface.Canvas.Flush();
        }
        finally
        {
            pin.Free();
        }
        return new(width, height, pixels);
    }

    internal static SKColor ToSkia(this Colour colour) => (SKColor)new SKColorF(colour.R, colour.G, colour.B, colour.A);

    internal static void Save(this Picture picture, string file)
    {
        using var image = SKImage.FromPixelCopy(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul), picture.Pixels);
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        // The full path gives even a bare file name a folder.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }
}
