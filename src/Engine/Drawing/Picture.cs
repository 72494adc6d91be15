using SkiaSharp;

namespace Tumbletray.Engine;

/// <summary>Pixels, row by row from the top, as red, green, blue and alpha. The colours are premultiplied by alpha.</summary>
public sealed record Picture(int Width, int Height, byte[] Pixels)
{
    /// <summary>Writes a PNG file.</summary>
    public void Save(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllBytes(file, ToPng());
    }

    public byte[] ToPng()
    {
        using var image = ToSkia();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    internal SKImage ToSkia() => SKImage.FromPixelCopy(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul), Pixels);

    /// <summary>Returns a part of the picture, with coordinates from the upper left.</summary>
    public Picture Crop(int left, int top, int width, int height)
    {
        byte[] pixels = new byte[width * height * 4];
        for (int y = 0; y < height; y++) Pixels.AsSpan(((top + y) * Width + left) * 4, width * 4).CopyTo(pixels.AsSpan(y * width * 4));
        return new(width, height, pixels);
    }

    public Picture Scale(int width, int height)
    {
        if ((width, height) == (Width, Height)) return this;
        // The Catmull-Rom filter is sharp, but uses only the nearest pixels. So a picture that shrinks a lot is halved first.
        return Width >= 2 * width && Height >= 2 * height
            ? Scale((Width + 1) / 2, (Height + 1) / 2, new(SKFilterMode.Linear)).Scale(width, height)
            : Scale(width, height, new(SKCubicResampler.CatmullRom));
    }

    unsafe Picture Scale(int width, int height, SKSamplingOptions sampling)
    {
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var image = SKImage.FromPixelCopy(info.WithSize(Width, Height), Pixels);
        byte[] pixels = new byte[width * height * 4];
        fixed (byte* data = pixels)
        {
            using var into = new SKPixmap(info, (nint)data);
            image.ScalePixels(into, sampling);
        }
        return new(width, height, pixels);
    }

    /// <summary>Reads a picture file; null if there is none or it is damaged.</summary>
    public static Picture? Load(string file)
    {
        using var codec = File.Exists(file) ? SKCodec.Create(file) : null;
        if (codec is null) return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        return codec.GetPixels(info, out byte[] pixels) == SKCodecResult.Success ? new(info.Width, info.Height, pixels) : null;
    }
}
