using SkiaSharp;

namespace Tumbletray.Engine;

/// <summary>
/// Combines images that never move into one picture. However many things stand in a landscape, a frame then draws only one sprite.
/// <code>new Image(Collage.Combine("meadow", new(1080, 400), new Image(hill), new Image(tree) { Offset = new(120, 60) }))</code>
/// The images are drawn from back to front, with their offset, size, tint and alpha. A negative vertical scale flips them.
/// </summary>
public static class Collage
{
    record struct Part(Sprite Sprite, Area Area, bool IsUpsideDown, Colour Tint);

    public static Sprite Combine(string name, Vector2 size, params IEnumerable<Image> images)
    {
        Part[] parts = [.. images.Where(static image => image.Sprite is not null).Select(CreatePart)];
        return new(name, size, scale => SkiaDrawing.Draw(size, scale, canvas =>
        {
            canvas.Translate(size.X / 2, size.Y / 2);
            foreach (var part in parts) Draw(canvas, part, scale);
        })) { IsSlowToDraw = true };
    }

    static Part CreatePart(Image image)
    {
        var size = image.UnstretchedSize * Vector3.Abs(image.Scale).AsVector2();
        return new(image.Sprite!, Area.Around(image.Offset, size), IsUpsideDown: image.Scale.Y < 0, image.Tint.Fade(image.Alpha));
    }

    static void Draw(SKCanvas canvas, in Part part, float scale)
    {
        var sprite = part.Sprite;
        var area = part.Area;
        var bleed = sprite.Bleed;
        var picture = sprite.Draw(scale * MathF.Max(area.Width / sprite.Size.X, area.Height / sprite.Size.Y));
        using var image = picture.ToSkia();
        using var tint = SKColorFilter.CreateBlendMode(part.Tint.ToSkia(), SKBlendMode.Modulate);
        using var paint = new SKPaint { ColorFilter = tint };
        canvas.Save();
        canvas.Translate(area.Centre.X, -area.Centre.Y);
        if (part.IsUpsideDown) canvas.Scale(1, -1);
        var bounds = new SKRect(-area.Width / 2 - bleed.Left, -area.Height / 2 - bleed.Top, area.Width / 2 + bleed.Right, area.Height / 2 + bleed.Bottom);
        canvas.DrawImage(image, bounds, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
        canvas.Restore();
    }
}
