using System.Reflection;
using SkiaSharp;

namespace Tumbletray.Engine;

/// <summary>
/// Pictures of clay models for the interface, so that icons look like the things in the game. Each is drawn in the background when it is
/// first needed, and stored in a folder for the next starts.
/// </summary>
public sealed class Portraits(string folder)
{
    /// <summary>The usual angles of an icon: seen a little from above and from the side.</summary>
    public static readonly Vector3 ThreeQuarter = new(16, -26, 0);

    const float Shadow = 0.1f;

    /// <summary>The number of pixels per unit in a sketch.</summary>
    const float Sketch = 0.125f;

    /// <summary>
    /// The widths of landscapes, as multiples of the screen's: for narrow windows, for most monitors, and for very wide ones.
    /// </summary>
    static readonly float[] widths = [1, 3.6f, 5];

    readonly KeptPictures kept = new(folder);

    /// <summary>
    /// Returns a square sprite of a model, with a soft shadow below. Every model fits into a sphere of radius 1, which fills the sprite.
    /// </summary>
    public Sprite Of(string name, Clay clay, float size = 200, Vector3? turn = null, bool isPointer = false)
    {
        var angles = turn ?? ThreeQuarter;
        float bleed = size * Shadow;
        return new(name, new(size), scale => Draw(clay, angles, size, bleed, scale))
        {
            Bleed = new(bleed), Slow = true, IsPointer = isPointer, IsKept = scale => kept.Has(KeyOf(clay, angles, size, scale)),
        };
    }

    /// <summary>Returns the sprite of a landscape. Wide windows show more of it.</summary>
    public Sprite Of(string name, ClayVista vista, Vector2 size) => Of(name, vista, size, 0)!;

    Sprite? Of(string name, ClayVista vista, Vector2 size, int width)
    {
        if (width == widths.Length) return null;
        var wide = size with { X = size.X * widths[width] };
        string key = width == 0 ? name : $"{name}-wide{width}";
        var seen = width == 0 ? vista : vista.Wide ?? vista;
        return new(name, wide, scale => Find(key, wide, scale, seen.Build, detail => seen.Draw(wide, detail)))
        {
            Slow = true, Wide = Of(name, vista, size, width + 1),
        };
    }

    /// <summary>
    /// Returns the same sprite with its picture stored in the folder, for one that takes long to draw. <paramref name="code"/> is the
    /// module whose code draws it.
    /// </summary>
    public Sprite Kept(Sprite sprite, Module code, Sprite? wide = null) =>
        new(sprite.Name, sprite.Size, scale => Find(sprite.Name, sprite.Size, scale, ClayVista.BuildOf(code), sprite.Draw)) { Slow = true, Wide = wide };

    /// <summary>
    /// Returns a picture that takes seconds to draw. It is drawn once for windows of about the same size. A new build of the game only
    /// draws a sketch: if that hasn't changed, the stored picture is still valid.
    /// </summary>
    Picture Find(string name, Vector2 size, float scale, string build, Func<float, Picture> draw)
    {
        const int steps = 8;
        var sketch = kept.Find($"{name}-{build}", () => draw(Sketch));
        if (scale <= Sketch) return sketch;
        float detail = MathF.Min(MathF.Ceiling(scale * steps) / steps, 1);
        var picture = kept.Find($"{name}-{Checksum.Of(sketch.Pixels):x8}-{detail * steps}", () => draw(detail));
        int width = (int)MathF.Ceiling(size.X * scale), height = (int)MathF.Ceiling(size.Y * scale);
        return width < picture.Width ? picture.Scale(width, height) : picture;
    }

    /// <summary>Returns a sprite that a place fills completely, seen straight from the front and without a shadow.</summary>
    public Sprite OfPlace(string name, Clay clay, float size) => new(name, new(size), scale => Find(clay, Vector3.Zero, size, scale)) { Slow = true };

    Picture Draw(Clay clay, Vector3 turn, float size, float bleed, float scale)
    {
        var model = Find(clay, turn, size, scale);
        return Pictures.Draw(new(size + 2 * bleed), scale, canvas =>
        {
            using var image = model.ToSkia();
            using var shadow = SKImageFilter.CreateDropShadow(0, bleed * 0.35f, bleed * 0.25f, bleed * 0.25f, new SKColor(20, 20, 70, 90));
            using var paint = new SKPaint { ImageFilter = shadow };
            canvas.DrawImage(image, SKRect.Create(bleed, bleed, size, size), new SKSamplingOptions(SKFilterMode.Linear), paint);
        });
    }

    /// <summary>Pictures are drawn in a few sizes and scaled to all others, so that another window needs no new ones.</summary>
    Picture Find(Clay clay, Vector3 turn, float size, float scale)
    {
        int pixels = (int)MathF.Ceiling(size * scale);
        return kept.Find(KeyOf(clay, turn, size, scale), () => ClayPortrait.Draw(clay, PixelsOf(size, scale), turn)).Scale(pixels, pixels);
    }

    static int PixelsOf(float size, float scale) => (int)MathF.Ceiling(size * MathF.Ceiling(scale * 2) / 2);

    static string KeyOf(Clay clay, Vector3 turn, float size, float scale) => $"{Fingerprint(clay, turn):x16}-{PixelsOf(size, scale)}";

    /// <summary>The fingerprint of recipe, rotation and light. A stored picture is valid as long as it stays the same.</summary>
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
