/*
 * Checks text layout from fitting and wrapping to carets and drawing. Most tests first lay out
 * text without a frame, measure it, and derive the frame from that size, so they do not depend on
 * the exact widths of a font. Vertical positions grow upwards, so an earlier line has the larger
 * Y.
 */
namespace Tumbletray.Engine.Tests;

public class TextLayoutTests
{
    static readonly TextStyle style = new() { Size = 40, Outline = Colour.Black, Shadow = Colour.Black, ShadowBlur = 0.1f, Expansion = 0.02f };

    [Fact]
    public void LargeTextShrinksBeforeItIsCut()
    {
        const string text = "Three alike clear the tray";
        var free = new TextLayout(text, style);
        // At 0.8 of the free width, letters of about 40 * 0.8 = 32 are enough, which is above the
        // smallest size of 30, so the text stays whole. Half the width would need 20, so the
        // second layout stops at 30 and cuts the rest.
        var frame = new TextFrame { Width = free.Size.X * 0.8f, Height = free.Size.Y, Wrap = false, SmallestSize = 30, Ellipsis = true };

        var shrunk = new TextLayout(text, style, frame);
        Assert.Equal(text, shrunk.Text);
        Assert.InRange(shrunk.Size.X, frame.Width * 0.97f, frame.Width * 1.001f);

        var cut = new TextLayout(text, style, frame with { Width = free.Size.X / 2 });
        Assert.Equal(30, cut.LetterSize);
        Assert.StartsWith("Three", cut.Text);
        Assert.EndsWith("…", cut.Text);
        Assert.InRange(cut.Size.X, free.Size.X / 3, free.Size.X / 2);
    }

    [Fact]
    public void WrappedTextFillsItsLinesAndIsCutAtTheMaximumHeight()
    {
        const string text = "one two three four five six seven eight";
        // The width of "one two three " also holds "four five six", which leaves "seven eight" for
        // a third line. With the height of two lines, the ellipsis therefore follows "six".
        float line = new TextLayout("one two three ", style).Size.X, height = new TextLayout("x", style).Size.Y;
        var frame = new TextFrame { Width = line };

        Assert.Equal(height * 3, new TextLayout(text, style, frame).Size.Y, 0.1f);
        Assert.Equal("one two three four five six…", new TextLayout(text, style, frame with { Height = height * 2, Ellipsis = true }).Text);
        // A long word is shown in smaller letters rather than broken.
        var word = new TextLayout("Weihnachtsüberraschung", style, new() { Width = 300, SmallestSize = 10 });
        // The height of one line shrinks in proportion to its letters, so a second line would make
        // the word too tall for this.
        Assert.Equal(word.LetterSize * height / style.Size, word.Size.Y, 0.1f);
    }

    /// <summary>The lines above get shorter instead, but no line is added. Text that a player types is left as it is.</summary>
    [Theory]
    [InlineData("en", "Collect 24 crowns in a", "Collect 24 crowns in a row")]
    [InlineData("zh-Hans", "潜水寻找沉船宝", "潜水寻找沉船宝藏")]
    public void ShortLastWordIsNotLeftAloneOnItsLine(string language, string line, string text)
    {
        // One unit more than the first part is too narrow for the whole text, so simple filling
        // leaves just "row" or the last character on the second line.
        var frame = new TextFrame { Width = new TextLayout(line, style).Size.X + 1, Align = TextAlign.Start, Language = language };
        TextLayout typed = new(text, style, frame with { IsPlainText = true }), even = new(text, style, frame);
        Assert.Equal(typed.Size.Y, even.Size.Y);
        Assert.InRange(even.Size.X, 1, typed.Size.X * 0.8f);
    }

    /// <summary>The narrowest width for four lines would leave the last word alone.</summary>
    [Fact]
    public void LastLineGetsWordsFromTheLineAbove()
    {
        const string text = "All gems found? The gate opens, and a chest is yours!";
        var layout = new TextLayout(text, style, new() { Width = new TextLayout("All gems found? ", style).Size.X, Align = TextAlign.Centre });
        // The caret is taken one character into the word, because the place before a word may also
        // count as the end of the previous line.
        float LineAt(string word) => layout.CaretAt(text.IndexOf(word, StringComparison.Ordinal) + 1).Centre.Y;

        Assert.Equal(LineAt("yours"), LineAt("is"));
        Assert.Equal(LineAt("and"), LineAt("chest"));
        Assert.True(LineAt("chest") > LineAt("is") && LineAt("gate") > LineAt("and"));
    }

    [Theory]
    [InlineData("en", "Hi 👩‍👩‍👧 e\u0301!")]
    [InlineData("en", "two lines of text, broken")]
    [InlineData("ja", "同じものを3つ")]
    [InlineData("ar", "السلام عليكم")]
    [InlineData("th", "ต่อสู้ที่นี่")]
    public void EveryCaretPositionIsFoundFromItsPointOnTheScreen(string language, string text)
    {
        var layout = new TextLayout(text, style, new() { Width = 300, Language = language, IsPlainText = true });
        int steps = 0;
        // Each caret position must survive the way to the screen and back, and a step forwards
        // must be undone by one backwards. Steps are counted in text elements, not in chars: the
        // family emoji and the e with its accent are one step each, so the first text takes seven.
        // The end has no next position and is checked after the loop.
        for (int at = 0, next; at < text.Length; at = next, steps++)
        {
            Assert.Equal(at, layout.PositionAt(layout.CaretAt(at).Centre));
            next = layout.NextCaret(at, 1);
            Assert.Equal(at, layout.NextCaret(next, -1));
        }
        Assert.Equal(text.Length, layout.PositionAt(layout.CaretAt(text.Length).Centre));
        Assert.Equal(new System.Globalization.StringInfo(text).LengthInTextElements, steps);
    }

    [Fact]
    public void EveryLanguageHasItsGlyphsAndIsDrawnCompletely()
    {
        string[][] texts =
        [
            ["de", "Übung Äß"], ["pl", "ŻÓŁĆ źrebię"], ["tr", "İğne Şıç"], ["vi", "Ế Ộ Ữ Ằ"], ["ru", "Ёжик Щука"],
            ["fr", "Œuf À Ça"], ["es", "¿Ñandú?"], ["pt", "Ação Ônibus"],
            ["zh-Hans", "关卡完成，龙"], ["zh-Hant", "關卡完成，龍"], ["ja", "レベルクリア、残り"], ["ko", "레벨 완료"],
            ["th", "สู้ที่นี่ ฐู ป้ำ"], ["ar", "المستوى ١٢، لأ"], ["fa", "مرحله ۱۲ پچگژ"],
        ];
        foreach (string[] text in texts)
        {
            var layout = new TextLayout(text[1], style, new() { Language = text[0] });
            // Glyph 0 is what a font shows for a character it does not have.
            Assert.False(layout.GlyphIds.Contains(0), $"{text[0]} shows boxes: its font is not installed");

            const int margin = 20;
            var wide = new Area(layout.InkBounds.Min - new Vector2(margin), layout.InkBounds.Max + new Vector2(margin));
            var picture = TextRaster.Draw(layout, wide, 1, layout.Groups);
            for (int i = 0; i < picture.Width * picture.Height; i++)
            {
                int x = i % picture.Width, y = i / picture.Width;
                // The picture is 20 pixels larger than the ink on each side. One pixel beyond the
                // ink is tolerated for soft edges, and so are values up to 8 in a pixel's fourth
                // byte.
                bool inside = x >= margin - 1 && y >= margin - 1 && x <= picture.Width - margin && y <= picture.Height - margin;
                if (!inside && picture.Pixels[i * 4 + 3] > 8)
                    Assert.Fail($"{text[0]} is painted beyond its ink at {x}, {y} of {picture.Width}, {picture.Height}");
            }
        }
    }

    [Fact]
    public void CharactersMissingInAllFontsAreShownAsBoxes()
    {
        // An unassigned code point, half a surrogate pair, a tab and a null character must all
        // pass through the layout without an exception.
        var layout = new TextLayout("a\U000E1234\ud800\t\0b", style, new() { IsPlainText = true });
        Assert.Contains((ushort)0, layout.GlyphIds);
        Assert.False(layout.InkBounds.IsEmpty);
        Assert.True(new TextLayout("", style).InkBounds.IsEmpty);
    }
}
