using SkiaSharp;

namespace Tumbletray.Engine;

/// <summary>
/// Pictures of clay models for the interface, so that icons and board are one world. Each is drawn in the background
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
            // Another start of the game may look for it at any time, so it appears at once and whole.
            string draft = $"{file}.{Environment.ProcessId}";
            drawn.Save(draft);
            File.Move(draft, file, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("drawing", $"{file} can't be written; it is drawn again next time", e);
        }
        return drawn;
    }

    /// <summary>What recipe and light say at many points; a kept picture is good as long as they say the same.</summary>
    static ulong Fingerprint(Clay clay, Vector3 turn)
    {
        const int points = 3000;
        ulong sum = 14695981039346656037;
        Add(turn);
        for (int i = 0; i < points; i++)
        {
            // These steps fill a box evenly.
            var p = new Vector3(i * 0.8191725f % 1, i * 0.6710436f % 1, i * 0.5497005f % 1) * 2 - Vector3.One;
            var (distance, colour) = clay.At(p);
            Add(ClayLight.Shade(colour, Vector3.Normalize(p), 1, 1) + new Vector3(distance));
        }
        return sum;

        void Add(Vector3 value)
        {
            for (int i = 0; i < 3; i++) sum = (sum ^ BitConverter.SingleToUInt32Bits(value[i])) * 1099511628211;
        }
    }
}
