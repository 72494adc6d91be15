using System.Reflection;
using SkiaSharp;

namespace Tumbletray.Engine;

/// <summary>
/// Pictures of clay models for the interface, so that icons look like the things in the game. Each is drawn in the background when it is
/// first needed, and stored in a folder for the next starts.
/// </summary>
public sealed class ClaySprites(string folder)
{
    /// <summary>The usual angles of an icon: seen a little from above and from the side.</summary>
    public static readonly Vector3 ThreeQuarter = new(16, -26, 0);

    /// <summary>The room for the shadow on each side, as a fraction of the sprite's size.</summary>
    const float ShadowSize = 0.1f;

    /// <summary>The number of pixels per unit in a sketch.</summary>
    const float SketchScale = 0.125f;

    /// <summary>
    /// The widths of landscapes, as multiples of the screen's: for narrow windows, for most monitors, and for very wide ones.
    /// </summary>
    static readonly float[] landscapeWidths = [1, 3.6f, 5];

    readonly PictureCache cache = new(folder);

    /// <summary>
    /// Returns a square sprite of a model, with a soft shadow below. Every model fits into a sphere of radius 1, which fills the sprite.
    /// </summary>
    public Sprite Create(string name, Clay clay, float size = 200, Vector3? rotation = null, bool isPointer = false)
    {
        var angles = rotation ?? ThreeQuarter;
        float bleed = size * ShadowSize;
        return new(name, new(size), scale => Draw(clay, angles, size, bleed, scale))
        {
            Bleed = new(bleed), IsSlowToDraw = true, IsPointer = isPointer, IsCached = scale => cache.Contains(KeyOf(clay, angles, size, scale)),
        };
    }

    /// <summary>Returns the sprite of a landscape. Wide windows show more of it.</summary>
    public Sprite Create(string name, ClayVista vista, Vector2 size) => Create(name, vista, size, widthIndex: 0)!;

    /// <returns>The sprite for one of the <see cref="landscapeWidths"/>, linked to the wider ones; null after the widest.</returns>
    Sprite? Create(string name, ClayVista vista, Vector2 size, int widthIndex)
    {
        if (widthIndex == landscapeWidths.Length) return null;
        var fullSize = size with { X = size.X * landscapeWidths[widthIndex] };
        string key = widthIndex == 0 ? name : $"{name}-wide{widthIndex}";
        var view = widthIndex == 0 ? vista : vista.WideVersion ?? vista;
        return new(name, fullSize, scale => GetPicture(key, fullSize, scale, view.CodeVersion, detail => view.Draw(fullSize, detail)))
        {
            IsSlowToDraw = true, WideVersion = Create(name, vista, size, widthIndex + 1),
        };
    }

    /// <summary>
    /// Returns the same sprite with its picture stored in the folder, for one that takes long to draw. <paramref name="module"/> is the
    /// module whose code draws it. After a new build of it, the stored picture is checked.
    /// </summary>
    public Sprite Cached(Sprite sprite, Module module, Sprite? wideVersion = null)
    {
        return new(sprite.Name, sprite.Size, Draw) { IsSlowToDraw = true, WideVersion = wideVersion };

        Picture Draw(float scale) => GetPicture(sprite.Name, sprite.Size, scale, ClayVista.CodeVersionOf(module), sprite.Draw);
    }

    /// <summary>
    /// Returns a picture that takes seconds to draw. It is drawn once for windows of about the same size. A new build of the game only
    /// draws a sketch: if that hasn't changed, the stored picture is still valid.
    /// </summary>
    Picture GetPicture(string name, Vector2 size, float scale, string codeVersion, Func<float, Picture> draw)
    {
        const int detailSteps = 8;
        var sketch = cache.GetOrDraw($"{name}-{codeVersion}", () => draw(SketchScale));
        if (scale <= SketchScale) return sketch;
        // The number of pixels per unit, rounded up to eighths, but at most 1: larger windows stretch the picture.
        float detail = MathF.Min(MathF.Ceiling(scale * detailSteps) / detailSteps, 1);
        var picture = cache.GetOrDraw($"{name}-{Checksum.Compute(sketch.Pixels):x8}-{detail * detailSteps}", () => draw(detail));
        int width = (int)MathF.Ceiling(size.X * scale), height = (int)MathF.Ceiling(size.Y * scale);
        return width < picture.Width ? picture.Scale(width, height) : picture;
    }

    /// <summary>Returns a square sprite that a model fills completely, seen straight from the front and without a shadow.</summary>
    public Sprite CreateFrontView(string name, Clay clay, float size) =>
        new(name, new(size), scale => GetModelPicture(clay, Vector3.Zero, size, scale)) { IsSlowToDraw = true };

    Picture Draw(Clay clay, Vector3 rotation, float size, float bleed, float scale)
    {
        var model = GetModelPicture(clay, rotation, size, scale);
        return SkiaDrawing.Draw(new(size + 2 * bleed), scale, canvas =>
        {
            using var image = model.ToSkia();
            using var shadow = SKImageFilter.CreateDropShadow(0, bleed * 0.35f, bleed * 0.25f, bleed * 0.25f, new SKColor(20, 20, 70, 90));
            using var paint = new SKPaint { ImageFilter = shadow };
            canvas.DrawImage(image, SKRect.Create(bleed, bleed, size, size), new SKSamplingOptions(SKFilterMode.Linear), paint);
        });
    }

    /// <summary>
    /// Returns the picture of a model. It is drawn in a few sizes and scaled to all others, so that another window needs no new one.
    /// </summary>
    Picture GetModelPicture(Clay clay, Vector3 rotation, float size, float scale)
    {
        int side = (int)MathF.Ceiling(size * scale);
        return cache.GetOrDraw(KeyOf(clay, rotation, size, scale), () => ClayRenderer.Draw(clay, StoredSideOf(size, scale), rotation)).Scale(side, side);
    }

    /// <summary>Returns the side, in pixels, of the stored picture. Its number of pixels per unit is rounded up to halves.</summary>
    static int StoredSideOf(float size, float scale) => (int)MathF.Ceiling(size * MathF.Ceiling(scale * 2) / 2);

    static string KeyOf(Clay clay, Vector3 rotation, float size, float scale) => $"{Fingerprint(clay, rotation):x16}-{StoredSideOf(size, scale)}";

    /// <summary>The fingerprint of recipe, rotation and light. A stored picture is valid as long as it stays the same.</summary>
    static ulong Fingerprint(Clay clay, Vector3 rotation)
    {
        var fingerprint = new ClayFingerprint();
        fingerprint.Add(clay);
        fingerprint.Add(rotation);
        // The light on grey surfaces that face in all directions. With 1 instead of 0.9, one of the normals would be zero.
        for (int i = 0; i < 27; i++)
        {
            var normal = Vector3.Normalize(new(i % 3 - 1, i / 3 % 3 - 1, i / 9 - 0.9f));
            fingerprint.Add(ClayLight.Shade(new(0.5f), normal, skyVisibility: 1, sunVisibility: 1));
        }
        return fingerprint.Value;
    }
}
