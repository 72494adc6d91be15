using System.Collections.Concurrent;

namespace Tumbletray.Engine;

/// <summary>
/// Draws numbers that change all the time, such as clocks and counters. Each character is a small picture of its own, so a new number costs
/// no shaping and no drawing. All digits have the same width, so they don't move. It is meant for digits and the signs around them, not for
/// words.
/// </summary>
sealed class NumberSprites(TextStyle style)
{
    static readonly ConcurrentDictionary<TextStyle, NumberSprites> spritesByStyle = new();

    public static NumberSprites ForStyle(TextStyle style) => spritesByStyle.GetOrAdd(style, static style => new(style));

    /// <summary>A character's outline with its shadow, and its fill, which is drawn after all outlines.</summary>
    /// <param name="Size">The room that the character takes in a number.</param>
    /// <param name="Bounds">The larger area that its pictures cover, relative to the upper left corner of that room.</param>
    sealed record Glyph(Vector2 Size, Area Bounds, Sprite? Outline, Sprite? Fill);

    readonly ConcurrentDictionary<char, Glyph> glyphs = new();

    /// <summary>Draws a number, centred vertically in an area. It begins at the left unless it is centred or right-aligned.</summary>
    public void Draw(Painter painter, ReadOnlySpan<char> text, in Area area, TextAlign align, Colour tint)
    {
        float width = 0;
        foreach (char c in text) width += Get(c).Size.X;
        float left = area.Min.X + align switch { TextAlign.Centre => (area.Width - width) / 2, TextAlign.Right => area.Width - width, _ => 0 };
        var start = new Vector2(left, area.Centre.Y + Get('0').Size.Y / 2);
        foreach (bool isOutline in (ReadOnlySpan<bool>)[true, false])
        {
            var corner = start;
            foreach (char c in text)
            {
                var glyph = Get(c);
                var sprite = isOutline ? glyph.Outline : glyph.Fill;
                if (sprite is not null) painter.Draw(sprite, new(glyph.Bounds.Min + corner, glyph.Bounds.Max + corner), tint);
                corner.X += glyph.Size.X;
            }
        }
    }

    Glyph Get(char c) => glyphs.TryGetValue(c, out var glyph) ? glyph : glyphs.GetOrAdd(c, Create(c));

    Glyph Create(char c)
    {
        var frame = new TextFrame { IsPlainText = true };
        var fillLayout = new TextLayout(c.ToString(), style with { Outline = Colour.Clear, Shadow = Colour.Clear }, frame);
        if (fillLayout.InkBounds.IsEmpty) return new(fillLayout.Size, default, Outline: null, Fill: null);
        // All pictures begin at the same height, so that rounding to whole pixels moves all of them alike.
        float margin = (style.Expansion + style.VisibleOutlineWidth + style.ShadowBlur + style.ShadowDrop + 0.05f) * style.Size;
        var bounds = new Area(new(-margin, -fillLayout.Size.Y - margin), new(fillLayout.Size.X + margin, margin));
        // The outline's picture shows the whole glyph in the outline's colour, with its shadow.
        var outlineStyle = style with { Fill = style.VisibleOutlineWidth > 0 ? style.Outline : style.Fill, FillBottom = null };
        var outlineLayout = style.VisibleOutlineWidth > 0 || style.Shadow.A > 0 ? new TextLayout(c.ToString(), outlineStyle, frame) : null;
        return new(fillLayout.Size, bounds, outlineLayout is null ? null : CreateSprite(outlineLayout), CreateSprite(fillLayout));

        Sprite CreateSprite(TextLayout layout) => new($"{c}", bounds.Size, scale => TextRaster.Draw(layout, bounds, scale, layout.Groups));
    }
}
