/*
 * Checks text that mixes left-to-right and right-to-left writing. The first test resolves a level
 * for each character and does the visual reordering itself, so that the result can be compared
 * with a readable string. The others look at carets and selected areas of a finished layout.
 */
namespace Tumbletray.Engine.Tests;

public class ReadingOrderTests
{
    /// <summary>Capitals stand for Arabic letters here. The last argument is what a reader sees from left to right.</summary>
    [Theory]
    [InlineData(false, "anna has ABC 12!", "anna has 12 CBA!")]
    [InlineData(true, "ABC 3:42 DE anna (FGH)!", "!(HGF) anna ED 3:42 CBA")]
    [InlineData(true, "ABC 2024/05/12, +5% -7", "7- %5+ ,2024/05/12 CBA")]
    [InlineData(false, "top (ABC) and [ABC def]", "top (CBA) and [CBA def]")]
    [InlineData(true, "ABC anna! DEF", "FED !anna CBA")]
    [InlineData(true, "ABC \u2068anna!\u2069 DEF", "FED anna! CBA")]
    [InlineData(true, "ABC a\u0301b DEF", "FED a\u0301b CBA")]
    [InlineData(true, "ABC 1\u00a0240", "1\u00a0240 CBA")]
    public void MixedWritingDirectionsAreOrderedForDisplay(bool rightToLeft, string text, string seen)
    {
        const char firstArabic = '\u0627';
        // A becomes U+0627, B the letter after it and so on, so the indices in the real text and
        // the readable one stay the same.
        string real = string.Concat(text.Select(c => char.IsAsciiLetterUpper(c) ? (char)(firstArabic + c - 'A') : c));
        byte[] levels = new byte[text.Length];
        Bidi.Resolve(real, rightToLeft, levels);

        var order = Enumerable.Range(0, text.Length).ToList();
        for (int level = levels.Max(); level > 0; level--)
            for (int i = 0, start; i < text.Length; i++)
            {
                for (start = i; i < text.Length && levels[order[i]] >= level;) i++;
                order.Reverse(start, i - start);
            }
        // Partners are neighbours here, so at ^ 1 swaps them: 0 with 1 and 2 with 3. Only odd
        // levels, which run right to left, are mirrored.
        const string mirrored = "()[]";
        var characters = order.Where(i => text[i] is not ('\u2068' or '\u2069'))
            .Select(i => (levels[i] & 1) == 1 && mirrored.IndexOf(text[i]) is >= 0 and var at ? mirrored[at ^ 1] : text[i]);
        Assert.Equal(seen, string.Concat(characters));
    }

    [Fact]
    public void TypedTextKeepsItsOwnDirectionInAnArabicInterface()
    {
        var frame = new TextFrame { Width = 1000, Language = "ar" };
        static float First(TextLayout layout) => layout.CaretAt(0).Min.X;
        static float Last(TextLayout layout) => layout.CaretAt(layout.Text.Length).Min.X;

        var typed = new TextLayout("Hello!", new(), frame with { IsPlainText = true });
        var own = new TextLayout("Hello!", new(), frame);

        Assert.Equal(1000, Last(typed), 0.1f); // the exclamation mark ends the line at the right edge …
        Assert.True(Last(own) < First(own)); // … while in an Arabic sentence it ends at the left one
    }

    [Fact]
    public void SelectionCoversExactlyItsCharactersInMixedText()
    {
        var layout = new TextLayout("Anna مرحبا 12", new(), new() { Width = 1000, Wrap = false, IsPlainText = true });
        float WidthOf(int start, int end) => layout.AreasOf(start, end).Sum(static area => area.Width);

        Assert.Equal(layout.Size.X, WidthOf(0, layout.Text.Length), 0.1f);
        // Two Arabic letters are selected, which are at the far end of their word.
        Assert.Equal(2, layout.AreasOf(0, 7).Count);
        // Both parts together must be as wide as the line, so the split inside the Arabic word
        // neither loses nor repeats any width.
        Assert.Equal(layout.Size.X, WidthOf(0, 7) + WidthOf(7, layout.Text.Length), 0.1f);
    }
}
