using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tumbletray.Engine;

/// <summary>
/// Paints a layout: first the shadow of the whole text, then its outline, then the letters, so that no outline covers a
/// neighbour. The picture covers just <see cref="TextLayout.Ink"/>.
/// </summary>
public static class TextRaster
{
    const int LargestSide = 8192;

    public static Picture Draw(TextLayout layout, float pixelsPerUnit)
    {
        int width = Pixels(layout.Ink.Width), height = Pixels(layout.Ink.Height);
        var pixels = new byte[width * height * 4];
        var pin = GCHandle.Alloc(pixels, GCHandleType.Pinned);
        try
        {
            // Skia is ten times faster in this order of bytes than in the one of the picture: Paint swaps red and blue.
            using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul), pin.AddrOfPinnedObject(), width * 4);
            var canvas = surface.Canvas;
            canvas.Scale(width / MathF.Max(layout.Ink.Width, 1e-3f), height / MathF.Max(layout.Ink.Height, 1e-3f));
            canvas.Translate(-layout.Ink.Min.X, layout.Ink.Max.Y);
            Paint(canvas, layout);
        }
        finally
        {
            pin.Free();
        }
        return new(width, height, pixels);

        int Pixels(float units) => Math.Clamp((int)MathF.Ceiling(units * pixelsPerUnit), 1, LargestSide);
    }

    static void Paint(SKCanvas canvas, TextLayout layout)
    {
        var style = layout.Style;
        float rim = style.Outline.A > 0 ? style.OutlineWidth : 0;
        if (style.Shadow.A > 0)
        {
            canvas.Save();
            canvas.Translate(0, style.ShadowDrop * layout.LetterSize);
            Silhouette(canvas, layout, style.Shadow, rim, style.ShadowBlur * layout.LetterSize);
            canvas.Restore();
        }
        if (rim > 0) Silhouette(canvas, layout, style.Outline, rim, 0);
        foreach (var group in layout.Groups)
        {
            using var paint = Brush(group, style.Swelling, group.Colour ?? style.Fill);
            if (group.Colour is null && style.FillBelow is { } below)
            {
                const float capitals = 0.71f;
                paint.Shader = SKShader.CreateLinearGradient(new(0, group.Baseline - capitals * group.Size), new(0, group.Baseline), [Swapped(style.Fill), Swapped(below)], SKShaderTileMode.Clamp);
            }
            DrawGlyphs(canvas, layout, group, paint);
        }
    }

    /// <summary>The whole text in one colour; where see-through letters overlap they do not add up.</summary>
    static void Silhouette(SKCanvas canvas, TextLayout layout, Colour colour, float rim, float blur)
    {
        bool apart = colour.A < 1 || blur > 0;
        if (apart)
        {
            using var layer = new SKPaint { Color = SKColors.White.WithAlpha((byte)(colour.A * 255)) };
            if (blur > 0) layer.ImageFilter = SKImageFilter.CreateBlur(blur / 2, blur / 2);
            canvas.SaveLayer(layer);
        }
        foreach (var group in layout.Groups)
        {
            using var paint = Brush(group, layout.Style.Swelling + rim, colour with { A = 1 });
            DrawGlyphs(canvas, layout, group, paint);
        }
        if (apart) canvas.Restore();
    }

    static SKPaint Brush(in TextLayout.Group group, float swelling, Colour colour)
    {
        float grow = (swelling + group.Face.Swelling) * group.Size;
        return new()
        {
            IsAntialias = true,
            Color = Swapped(colour),
            Style = grow > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
            StrokeWidth = grow * 2,
            StrokeJoin = SKStrokeJoin.Round,
        };
    }

    static void DrawGlyphs(SKCanvas canvas, TextLayout layout, in TextLayout.Group group, SKPaint paint)
    {
        using var font = new SKFont(group.Face.Typeface, group.Size) { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(CollectionsMarshal.AsSpan(layout.GlyphIds).Slice(group.First, group.Count), font, CollectionsMarshal.AsSpan(layout.GlyphPoints).Slice(group.First, group.Count));
        using var blob = builder.Build();
        canvas.DrawText(blob, 0, 0, paint);
    }

    /// <summary>Packed colours begin with red, Skia's with blue.</summary>
    static SKColor Swapped(Colour colour) => colour.Packed;
}
