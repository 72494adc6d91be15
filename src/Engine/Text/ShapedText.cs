using System.Globalization;
using System.Text;
using HarfBuzzSharp;

namespace Tumbletray.Engine;

/// <summary>A glyph with its position, in fractions of the letter size, with y pointing down.</summary>
/// <param name="CharacterIndex">The index in the text of the character, or of the first one, that the glyph shows.</param>
readonly record struct ShapedGlyph(ushort Id, int CharacterIndex, float Advance, float X, float Y);

/// <summary>
/// A part of a text with one font, size, colour and direction. Its glyphs are in the order in which they are seen, from left to right.
/// </summary>
readonly record struct TextRun(int Start, int End, byte Level, FontFace Font, float Size, Colour? Colour, int FirstGlyph, int GlyphCount);

/// <summary>A text turned into glyphs, regardless of the room that it will have.</summary>
sealed class ShapedText
{
    [ThreadStatic] static HarfBuzzSharp.Buffer? buffer;

    readonly TextStyle style;
    readonly TextLanguage language;

    /// <param name="findsDirection">Whether the first letter decides in which direction the text reads, instead of the language.</param>
    public ShapedText(MarkedText marked, TextStyle style, TextLanguage language, bool findsDirection)
    {
        Marked = marked;
        this.style = style;
        this.language = language;
        string text = marked.Text;
        Levels = new byte[text.Length];
        Breaks = new LineBreak[text.Length];
        Widths = new float[text.Length];
        // An empty text has one paragraph, and a line break at the end is followed by an empty one.
        for (int start = 0; start <= text.Length;)
        {
            int end = text.IndexOf('\n', start);
            if (end < 0) end = text.Length;
            var paragraph = text.AsSpan(start, end - start);
            bool isRightToLeft = findsDirection ? Bidi.StartsRightToLeft(paragraph) == true : language.IsRightToLeft && !IsNumber(paragraph);
            if (isRightToLeft || !Bidi.IsLeftToRight(paragraph)) Bidi.Resolve(paragraph, isRightToLeft, Levels.AsSpan(start, end - start));
            LineBreaks.Find(paragraph, language, Breaks.AsSpan(start, end - start));
            Paragraphs.Add((start, end, isRightToLeft));
            AddRuns(start, end);
            start = end + 1;
        }
    }

    /// <summary>
    /// Whether a paragraph has digits but no letters. It always reads from left to right, because +200 must not become 200+. Signs alone,
    /// such as ›, are mirrored.
    /// </summary>
    static bool IsNumber(ReadOnlySpan<char> paragraph) => paragraph.ContainsAnyInRange('0', '9') && Bidi.StartsRightToLeft(paragraph) is null;

    public MarkedText Marked { get; }

    public string Text => Marked.Text;

    /// <summary>The nesting level of each character's reading direction: odd from right to left, even from left to right.</summary>
    public byte[] Levels { get; }

    /// <summary>Whether a line may break before each character.</summary>
    public LineBreak[] Breaks { get; }

    /// <summary>
    /// The width of each character in interface units. If several characters share a glyph, the first one has all of its width.
    /// </summary>
    public float[] Widths { get; }

    public List<(int Start, int End, bool RightToLeft)> Paragraphs { get; } = [];

    /// <summary>All runs, in the order of the text.</summary>
    public List<TextRun> Runs { get; } = [];

    public List<ShapedGlyph> Glyphs { get; } = [];

    /// <summary>Divides a paragraph into runs.</summary>
    void AddRuns(int start, int end)
    {
        FontFace? runFont = null;
        int runStart = start;
        for (int i = start; i < end;)
        {
            Rune.DecodeFromUtf16(Text.AsSpan(i, end - i), out var character, out int length);
            var format = Marked.Formats[i];
            bool hasSameFormat = i == start || format == Marked.Formats[i - 1];
            var font = hasSameFormat ? runFont : null;
            if (font is null || !KeepsFont(font, character)) font = FontLibrary.FindFont(character.Value, WeightOf(format), language.Han, neighbour: font);
            if (i > start && (font != runFont || !hasSameFormat || Levels[i] != Levels[i - 1]))
            {
                Shape(runStart, i, runFont!);
                runStart = i;
            }
            runFont = font;
            i += length;
        }
        if (runFont is not null) Shape(runStart, end, runFont);
    }

    /// <summary>
    /// Whether a character keeps the font of the one before. Spaces, accents and invisible signs always do, except for spaces after emoji,
    /// which would be too wide.
    /// </summary>
    static bool KeepsFont(FontFace font, Rune character)
    {
        if (character.Value == ' ') return !font.HasColours;
        return character.Value >= 0xa0 && Rune.GetUnicodeCategory(character)
            is UnicodeCategory.SpaceSeparator or UnicodeCategory.Format or UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;
    }

    TextWeight WeightOf(CharacterFormat format)
    {
        if (!format.Bold) return style.Weight;
        return style.Weight == TextWeight.Medium ? TextWeight.Bold : TextWeight.Black;
    }

    /// <summary>Adds a run of characters with one font, format and direction, and its glyphs.</summary>
    void Shape(int start, int end, FontFace font)
    {
        buffer ??= new();
        buffer.ClearContents();
        buffer.AddUtf16(Text, start, end - start);
        buffer.Direction = (Levels[start] & 1) == 1 ? Direction.RightToLeft : Direction.LeftToRight;
        buffer.Language = language.ShapingLanguage;
        buffer.GuessSegmentProperties();
        bool lettersJoin = buffer.Script == Script.Arabic;
        font.Shape(buffer);

        var format = Marked.Formats[start];
        float size = format.Size > 0 ? format.Size : style.Size;
        int firstGlyph = Glyphs.Count;
        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        for (int i = 0; i < infos.Length; i++)
        {
            int characterIndex = (int)infos[i].Cluster;
            float advance = font.Scale(positions[i].XAdvance);
            // Two expanded neighbours narrow the gap between them by twice the expansion. Half of that is given back, so that they don't touch.
            if (advance > 0 && !lettersJoin) advance += style.LetterSpacing + style.Expansion;
            Glyphs.Add(new((ushort)infos[i].Codepoint, characterIndex, advance, font.Scale(positions[i].XOffset), -font.Scale(positions[i].YOffset)));
            Widths[characterIndex] += advance * size;
        }
        Runs.Add(new(start, end, Levels[start], font, size, format.Colour, firstGlyph, infos.Length));
    }
}
