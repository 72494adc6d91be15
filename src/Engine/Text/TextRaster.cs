/*
 * Renders the glyph groups of a finished layout through a Skia canvas. Draw moves the canvas to
 * the requested area, then goes over the same groups up to three times, through DrawSilhouette for
 * shadow and outline and through DrawLetters for the fill. Both take their paint from CreatePaint
 * and end in DrawGlyphs, so the passes differ in thickness and colour but share the glyph
 * positions. Nothing is kept between calls.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tumbletray.Engine;

/// <summary>
/// Draws a layout: first the shadow of the whole text, then its outline, then the letters, so that no outline covers a neighbour.
/// </summary>
static class TextRaster
{
    /// <summary>Returns a picture of some or all glyphs. It covers <paramref name="area"/>, in the layout's coordinates.</summary>
    public static Picture Draw(TextLayout layout, Area area, float pixelsPerUnit, List<TextLayout.Group> groups) =>
        SkiaDrawing.Draw(area.Size, pixelsPerUnit, canvas =>
        {
            // The area's y points up, but glyph points have y down. With Min.X = -4 and Max.Y =
            // 30, the glyph point (0, 0) lands at (4, 30), below the top edge.
            canvas.Translate(-area.Min.X, area.Max.Y);
            var style = layout.Style;
            if (style.Shadow.A > 0)
            {
                canvas.Save();
                canvas.Translate(0, style.ShadowDrop * layout.LetterSize);
                DrawSilhouette(canvas, layout, groups, style.Shadow, style.ShadowBlur * layout.LetterSize);
                canvas.Restore();
            }
            if (style.VisibleOutlineWidth > 0) DrawSilhouette(canvas, layout, groups, style.Outline, blur: 0);
            foreach (var group in groups) DrawLetters(canvas, layout, group);
        });

    static void DrawLetters(SKCanvas canvas, TextLayout layout, in TextLayout.Group group)
    {
        var style = layout.Style;
        using var paint = CreatePaint(group, outlineWidth: 0, style, group.Colour ?? style.Fill);
        // A group with its own colour stays plain, even if the style has a gradient.
        if (group.Colour is null && style.FillBottom is { } bottom)
        {
            const float capitalHeight = 0.71f;
            // At size 100 and baseline 0 the gradient runs from y = -71 to 0. Clamping gives parts
            // below the baseline the bottom colour.
            SKPoint start = new(0, group.Baseline - capitalHeight * group.Size), end = new(0, group.Baseline);
            paint.Shader = SKShader.CreateLinearGradient(start, end, [style.Fill.ToSkia(), bottom.ToSkia()], SKShaderTileMode.Clamp);
        }
        DrawGlyphs(canvas, layout, group, paint);
    }

    /// <summary>Draws the whole text with its outline in one colour. Transparent letters don't get darker where they overlap.</summary>
    static void DrawSilhouette(SKCanvas canvas, TextLayout layout, List<TextLayout.Group> groups, Colour colour, float blur)
    {
        // Letters are drawn opaque into the layer; Restore then applies opacity and blur once to
        // the combined shape.
        bool needsLayer = colour.A < 1 || blur > 0;
        if (needsLayer)
        {
            using var layer = new SKPaint { Color = SKColors.White.WithAlpha((byte)(colour.A * 255)) };
            // The filter takes a standard deviation, which is about half the width of the blur.
            if (blur > 0) layer.ImageFilter = SKImageFilter.CreateBlur(blur / 2, blur / 2);
            canvas.SaveLayer(layer);
        }
        foreach (var group in groups)
        {
            // Fonts with colours of their own get neither shadow nor outline.
            if (group.Font.HasColours) continue;
            using var paint = CreatePaint(group, layout.Style.VisibleOutlineWidth, layout.Style, colour with { A = 1 });
            DrawGlyphs(canvas, layout, group, paint);
        }
        if (needsLayer) canvas.Restore();
    }

    static SKPaint CreatePaint(in TextLayout.Group group, float outlineWidth, TextStyle style, Colour colour)
    {
        // A stroke is centred on the glyph's edge, so only half of it lies outside, hence the
        // doubled width below. Size 50 with a total of 0.08 grows 4 units per side from a stroke
        // of 8.
        float expansion = (group.Font.ExpansionFor(style.Expansion) + outlineWidth) * group.Size;
        return new()
        {
            IsAntialias = true,
            Color = colour.ToSkia(),
            Style = expansion > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
            StrokeWidth = expansion * 2,
            StrokeJoin = SKStrokeJoin.Round,
        };
    }

    static void DrawGlyphs(SKCanvas canvas, TextLayout layout, in TextLayout.Group group, SKPaint paint)
    {
        using var font = new SKFont(group.Font.Typeface, group.Size)
        {
            Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true,
        };
        using var builder = new SKTextBlobBuilder();
        // A group is a range that indexes both lists alike. The spans view the lists' own storage,
        // so the lists mustn't grow or shrink before the run is added.
        var ids = CollectionsMarshal.AsSpan(layout.GlyphIds).Slice(group.FirstGlyph, group.GlyphCount);
        var points = CollectionsMarshal.AsSpan(layout.GlyphPoints).Slice(group.FirstGlyph, group.GlyphCount);
        builder.AddPositionedRun(ids, font, points);
        using var blob = builder.Build();
        canvas.DrawText(blob, 0, 0, paint);
    }
}
