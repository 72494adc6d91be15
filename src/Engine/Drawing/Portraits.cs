using SkiaSharp;

namespace Tumbletray.Engine;

/// <summary>
/// Pictures of clay models for the interface, so that icons and things are one world. Each is drawn in the background
/// when it is first seen and kept in a folder for later starts.
/// </summary>
public sealed class Portraits(string folder)
{
    /// <summary>How an icon looks at the viewer: a little from above and from the side.</summary>
    public static readonly Vector3 ThreeQuarter = new(16, -26, 0);

    const float Shadow = 0.1f;

    /// <summary>A square sprite. The ball of radius 1 that holds every model fills it; a soft shadow lies below.</summary>
    public Sprite Of(string name, Clay clay, float size = 200, Vector3? turn = null)
    {
        var angles = turn ?? ThreeQuarter;
        float bleed = size * Shadow;
        return new(name, new(size), scale => Draw(clay, angles, size, bleed, scale)) { Bleed = new(bleed), Slow = true };
    }

    Picture Draw(Clay clay, Vector3 turn, float size, float bleed, float scale)
    {
        var model = Find(clay, turn, (int)MathF.Ceiling(size * scale));
        return Pictures.Draw(new(size + 2 * bleed), scale, canvas =>
        {
            using var image = SKImage.FromPixelCopy(new SKImageInfo(model.Width, model.Height, SKColorType.Rgba8888, SKAlphaType.Premul), model.Pixels);
            using var shadow = SKImageFilter.CreateDropShadow(0, bleed * 0.35f, bleed * 0.25f, bleed * 0.25f, new SKColor(20, 20, 70, 90));
            using var paint = new SKPaint { ImageFilter = shadow };
            canvas.DrawImage(image, SKRect.Create(bleed, bleed, size, size), new SKSamplingOptions(SKFilterMode.Linear), paint);
        });
    }

    Picture Find(Clay clay, Vector3 turn, int pixels)
    {
        string file = Path.Combine(folder, $"{Fingerprint(clay, turn):x16}-{pixels}.png");
        if (Picture.Load(file) is { } kept) return kept;
        var drawn = ClayPortrait.Draw(clay, pixels, turn);
        try
        {
            WholeFile.Write(file, drawn.Save);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("drawing", $"{file} can't be written; it is drawn again next time", e);
        }
        return drawn;
    }

    /// <summary>A kept picture is good as long as recipe, turn and light stay the same.</summary>
    static ulong Fingerprint(Clay clay, Vector3 turn)
    {
        var fingerprint = new ClayFingerprint();
        fingerprint.Add(clay);
        fingerprint.Add(turn);
        for (int i = 0; i < 27; i++)
            fingerprint.Add(ClayLight.Shade(new(0.5f), Vector3.Normalize(new(i % 3 - 1, i / 3 % 3 - 1, i / 9 - 0.9f)), 1, 1));
        return fingerprint.Value;
    }
}
