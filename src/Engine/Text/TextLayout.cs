using SkiaSharp;

namespace Tumbletray.Engine;

/// <summary>
/// A text laid out in its frame: the position of each glyph, the size of the text and the positions for a caret. It never changes, so it
/// can be kept and shared. Its picture is drawn once, when it is first seen. Coordinates are interface units from the frame's upper left
/// corner, with y pointing up, so the text has negative y coordinates.
/// </summary>
public sealed partial class TextLayout
{
    /// <summary>
    /// How far a line reaches above and below its baseline, in fractions of the letter size. Capitals and digits are exactly in its middle.
    /// </summary>
    const float Ascent = 0.95f, Descent = 0.24f;

    /// <summary>A factor for maximum sizes, so that rounding never makes a fitting text too large.</summary>
    const float Tolerance = 1.0001f;

    /// <summary>How often a search for the best size halves its range. It is then exact to less than a hundredth.</summary>
    const int Bisections = 7;

    readonly ShapedText shaped;
    readonly List<Line> lines = [];

    /// <summary>The scale of the letters, which shrink if the text wouldn't fit otherwise.</summary>
    float scale = 1;

    /// <summary>
    /// Whether lines are as long as possible instead of ending at the best place. This is for text that wouldn't fit otherwise.
    /// </summary>
    bool fillsLines;

    /// <summary>The number of lines that don't end at a good place.</summary>
    int poorEnds;

    Sprite? sprite;

    /// <param name="End">The end of the line's visible part. Spaces or a line break may follow before <paramref name="NextStart"/>.</param>
    record struct Line(int Start, int End, int NextStart, float Width, float LetterSize, bool RightToLeft)
    {
        public float Left, Baseline;
        public SKRect InkBounds;
        public readonly float Top => Baseline - Ascent * LetterSize;
        public readonly float Bottom => Baseline + Descent * LetterSize;
    }

    public TextLayout(string text, TextStyle style, TextFrame? frame = null)
    {
        Style = style;
        Frame = frame ?? TextFrame.Unlimited;
        var language = TextLanguage.FromTag(Frame.Language);
        shaped = new(Frame.IsPlainText ? MarkedText.Plain(text) : MarkedText.Parse(text), style, language, findsDirection: Frame.IsPlainText);
        Fits = FitLines();
        if (!Fits && Frame.Ellipsis)
        {
            shaped = new(AddEllipsis(), style, language, findsDirection: Frame.IsPlainText);
            BreakLines(scale, Frame.Width);
        }
        // Text that isn't centred is only balanced if its last line is short. In text that players have typed, a short last line is normal.
        else if (lines.Count > 1 && (Frame.Align == TextAlign.Centre || !Frame.IsPlainText && EndsWithShortLine())) Balance();
        Size = new(lines.Max(static line => line.Width), lines[^1].Bottom);
        PositionLines();
    }

    public TextStyle Style { get; }

    public TextFrame Frame { get; }

    /// <summary>The visible characters, without mark-up. All positions in a text refer to these.</summary>
    public string Text => shaped.Text;

    /// <summary>The size of all lines. In a frame without limits this is the natural size of the text.</summary>
    public Vector2 Size { get; }

    /// <summary>Whether the interface's language reads from right to left, so that <see cref="TextAlign.Start"/> means right.</summary>
    public bool IsLanguageRightToLeft => TextLanguage.FromTag(Frame.Language).IsRightToLeft;

    /// <summary>Whether all of the text fits into its frame without breaking a word.</summary>
    public bool Fits { get; }

    /// <summary>The letter size after shrinking.</summary>
    public float LetterSize => Style.Size * scale;

    /// <summary>The area that is drawn, with outline and shadow. It is empty if there is nothing to see.</summary>
    public Area InkBounds { get; private set; }

    /// <summary>
    /// Draws the text in a frame with the given upper left corner. <paramref name="visibleCharacters"/> is for text that appears
    /// letter by letter.
    /// </summary>
    public void Draw(Painter painter, Vector2 corner, Colour tint, int visibleCharacters = int.MaxValue)
    {
        if (InkBounds.IsEmpty) return;
        if (visibleCharacters < Text.Length) DrawPartly(painter, corner, tint, visibleCharacters);
        else painter.Draw(sprite ??= new(Text, InkBounds.Size, DrawPicture), new(InkBounds.Min + corner, InkBounds.Max + corner), tint);
    }

    /// <summary>Returns a picture of the area <see cref="InkBounds"/>.</summary>
    public Picture DrawPicture(float pixelsPerUnit) => TextRaster.Draw(this, InkBounds, pixelsPerUnit, Groups);

    // Lines

    /// <summary>
    /// Breaks the text into lines. If they don't fit, first the lines become longer, then the letters smaller, and at last both. Returns
    /// whether the text fits then.
    /// </summary>
    bool FitLines()
    {
        if (BreakLines(scale, Frame.Width)) return true;
        // Lines can only become longer if there are fair places to break them, besides the good ones.
        bool canFill = shaped.Breaks.Contains(LineBreak.Fair);
        if (canFill)
        {
            fillsLines = true;
            if (BreakLines(scale, Frame.Width)) return true;
        }
        if (Frame.SmallestSize <= 0 || Frame.SmallestSize >= Style.Size) return false;
        // If the letters have to shrink anyway, lines can end at the best places.
        fillsLines = false;
        if (Shrink()) return true;
        fillsLines = canFill;
        return canFill && Shrink();
    }

    /// <summary>Fills the list of lines for a scale of the letters, and returns whether all of them fit.</summary>
    bool BreakLines(float letterScale, float width)
    {
        lines.Clear();
        poorEnds = 0;
        float maxWidth = Frame.Wrap ? width / letterScale * Tolerance : float.PositiveInfinity;
        bool keepsWordsWhole = true;
        foreach (var (start, end, rightToLeft) in shaped.Paragraphs)
        {
            int lineStart = start, goodBreak = start, fairBreak = start, anyBreak = start;
            float lineWidth = 0, widthToGoodBreak = 0;
            for (int i = start; i < end; i++)
            {
                var lineBreak = shaped.Breaks[i];
                if (lineBreak != LineBreak.Never) anyBreak = i;
                if (lineBreak >= LineBreak.Fair) fairBreak = i;
                if (lineBreak == LineBreak.Good)
                {
                    goodBreak = i;
                    widthToGoodBreak = lineWidth;
                }
                lineWidth += shaped.Widths[i];
                if (lineWidth <= maxWidth || IsSpace(Text[i]) || anyBreak <= lineStart) continue;

                // The line is too long now. It ends at the best place so far, and the next one begins there.
                keepsWordsWhole &= fairBreak > lineStart;
                int next = anyBreak;
                if (goodBreak > lineStart && !fillsLines && widthToGoodBreak > maxWidth / 4) next = goodBreak;
                else if (fairBreak > lineStart) next = fairBreak;
                if (shaped.Breaks[next] != LineBreak.Good) poorEnds++;
                AddLine(lineStart, end: next, nextStart: next, rightToLeft, letterScale);
                lineStart = goodBreak = fairBreak = anyBreak = next;
                i = next - 1;
                lineWidth = 0;
            }
            AddLine(lineStart, end, nextStart: end + 1, rightToLeft, letterScale);
        }
        return keepsWordsWhole && lines[^1].Bottom <= Frame.Height * Tolerance && lines.TrueForAll(line => line.Width <= width * Tolerance);
    }

    void AddLine(int start, int end, int nextStart, bool rightToLeft, float letterScale)
    {
        // Spaces at the end of a broken line don't count. Those at the end of a paragraph do, because somebody may be typing them.
        bool endsParagraph = nextStart > end;
        if (!endsParagraph) end = TrimSpaces(start, end);
        float size = 0;
        foreach (var run in shaped.Runs)
            if (run.Start < end && run.End > start) size = MathF.Max(size, run.Size);
        if (size == 0) size = Style.Size;
        size *= letterScale;
        float baseline = lines.Count == 0 ? Ascent * size : lines[^1].Baseline + (Ascent + Descent) * Style.LineSpacing * size;
        lines.Add(new(start, end, nextStart, WidthOf(start, end) * letterScale, size, rightToLeft) { Baseline = baseline });
    }

    int TrimSpaces(int start, int end)
    {
        while (end > start && IsSpace(Text[end - 1])) end--;
        return end;
    }

    float WidthOf(int start, int end)
    {
        float width = 0;
        for (int i = start; i < end; i++) width += shaped.Widths[i];
        return width;
    }

    static bool IsSpace(char c) => c is ' ' or '\u3000';

    /// <summary>
    /// Finds the largest scale of the letters at which the text fits. Returns false if it doesn't fit even at the smallest.
    /// </summary>
    bool Shrink()
    {
        float low = Frame.SmallestSize / Style.Size, high = 1;
        scale = low;
        if (!BreakLines(low, Frame.Width)) return false;
        for (int i = 0; i < Bisections; i++)
        {
            float middle = (low + high) / 2;
            if (BreakLines(middle, Frame.Width)) low = middle;
            else high = middle;
        }
        scale = low;
        return BreakLines(low, Frame.Width);
    }

    /// <summary>
    /// Whether the last line is a single word below a line of several, or less than a quarter as long as the longest line. It doesn't count
    /// if it begins after a line break in the text.
    /// </summary>
    bool EndsWithShortLine() => Text[lines[^1].Start - 1] != '\n'
        && (lines[^1].Width < lines.Max(static line => line.Width) / 4 || IsSingleWord(lines[^1]) && !IsSingleWord(lines[^2]));

    bool IsSingleWord(Line line) => !shaped.Breaks.AsSpan(line.Start + 1, Math.Max(line.End - line.Start - 1, 0)).Contains(LineBreak.Good);

    /// <summary>Makes the lines equally long instead of leaving one word alone at the end.</summary>
    void Balance()
    {
        int initialCount = lines.Count, initialPoorEnds = poorEnds;
        float low = 0, high = Frame.Width;
        for (int i = 0; i < Bisections; i++)
        {
            float middle = (low + high) / 2;
            if (BreakLines(scale, middle) && lines.Count == initialCount && poorEnds <= initialPoorEnds) high = middle;
            else low = middle;
        }
        BreakLines(scale, high);
        MoveWordsDown(high);
    }

    /// <summary>
    /// Moves words from a longer line to the shorter one below it. Lines that are filled from the top leave too little for the last one.
    /// </summary>
    void MoveWordsDown(float maxWidth)
    {
        for (int i = lines.Count - 1; i > 0; i--)
        {
            while (true)
            {
                Line upper = lines[i - 1], lower = lines[i];
                if (upper.LetterSize != lower.LetterSize || Text[lower.Start - 1] == '\n') break;
                int cut = lower.Start - 1;
                while (cut > upper.Start && shaped.Breaks[cut] != LineBreak.Good) cut--;
                int end = TrimSpaces(upper.Start, cut);
                float upperWidth = WidthOf(upper.Start, end) * scale, lowerWidth = WidthOf(cut, lower.End) * scale;
                bool isMoreEven = MathF.Abs(upperWidth - lowerWidth) < MathF.Abs(upper.Width - lower.Width);
                if (cut == upper.Start || lowerWidth > maxWidth * Tolerance || !isMoreEven) break;
                lines[i - 1] = upper with { End = end, NextStart = cut, Width = upperWidth };
                lines[i] = lower with { Start = cut, Width = lowerWidth };
            }
        }
    }

    /// <summary>Returns the text with three dots in place of everything that doesn't fit.</summary>
    MarkedText AddEllipsis()
    {
        const string dots = "…";
        var marked = shaped.Marked;
        float dotsWidth = new ShapedText(MarkedText.Plain(dots), Style, TextLanguage.FromTag(Frame.Language), findsDirection: false).Widths[0];
        int visibleLines = Math.Max(lines.FindLastIndex(line => line.Bottom <= Frame.Height) + 1, 1);
        // From the last line up, so that the positions in the lines above stay valid.
        for (int i = visibleLines - 1; i >= 0; i--)
        {
            var line = lines[i];
            bool hidesLinesBelow = i == visibleLines - 1 && lines.Count > visibleLines;
            if (!hidesLinesBelow && line.Width <= Frame.Width) continue;
            int cut = line.Start;
            float width = dotsWidth;
            for (int c = line.Start; c < line.End; c++)
            {
                if (shaped.Breaks[c] != LineBreak.Never) cut = c;
                width += shaped.Widths[c];
                if (width * scale > Frame.Width) break;
                if (c == line.End - 1) cut = line.End;
            }
            marked = marked.Replace(TrimSpaces(line.Start, cut), hidesLinesBelow ? Text.Length : line.End, dots);
        }
        return marked;
    }

    // Glyphs

    /// <summary>Neighbouring glyphs that are drawn alike. Distances are in interface units, with y pointing down.</summary>
    internal readonly record struct Group(FontFace Font, float Size, Colour? Colour, float Baseline, int FirstGlyph, int GlyphCount);

    internal List<Group> Groups { get; } = [];

    internal List<ushort> GlyphIds { get; } = [];

    internal List<SKPoint> GlyphPoints { get; } = [];

    void PositionLines()
    {
        float width = float.IsFinite(Frame.Width) ? Frame.Width : Size.X, height = float.IsFinite(Frame.Height) ? Frame.Height : Size.Y;
        float top = Frame.VerticalAlign switch { VerticalAlign.Top => 0, VerticalAlign.Middle => (height - Size.Y) / 2, _ => height - Size.Y };
        var align = Frame.Align;
        if (align == TextAlign.Start) align = IsLanguageRightToLeft ? TextAlign.Right : TextAlign.Left;
        var ink = SKRect.Empty;
        for (int i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            line.Left = align switch { TextAlign.Centre => (width - line.Width) / 2, TextAlign.Right => width - line.Width, _ => 0 };
            line.Baseline += top;
            PositionGlyphs(ref line);
            lines[i] = line;
            ink = Join(ink, line.InkBounds);
        }
        InkBounds = ToArea(ink);
    }

    static Area ToArea(SKRect ink) => new(new(ink.Left, -ink.Bottom), new(ink.Right, -ink.Top));

    static SKRect Join(SKRect a, SKRect b)
    {
        if (a.IsEmpty) return b;
        return b.IsEmpty ? a : SKRect.Union(a, b);
    }

    void PositionGlyphs(ref Line line)
    {
        float x = line.Left;
        foreach (var run in InVisualOrder(line))
        {
            float size = run.Size * scale;
            int firstGlyph = GlyphIds.Count;
            for (int g = run.FirstGlyph; g < run.FirstGlyph + run.GlyphCount; g++)
            {
                var glyph = shaped.Glyphs[g];
                if (glyph.CharacterIndex < line.Start || glyph.CharacterIndex >= line.End) continue;
                var position = new SKPoint(x + glyph.X * size, line.Baseline + glyph.Y * size);
                GlyphIds.Add(glyph.Id);
                GlyphPoints.Add(position);
                float end = x + glyph.Advance * size;
                AddEdges(glyph.CharacterIndex, rightToLeft: (run.Level & 1) == 1, x, end);
                x = end;
                line.InkBounds = Join(line.InkBounds, InkBoundsOf(glyph.Id, run.Font, size, position));
            }
            if (GlyphIds.Count > firstGlyph) Groups.Add(new(run.Font, size, run.Colour, line.Baseline, firstGlyph, GlyphIds.Count - firstGlyph));
        }
    }

    /// <summary>Returns the area that a glyph covers with its outline and shadow.</summary>
    SKRect InkBoundsOf(ushort glyph, FontFace font, float size, SKPoint position)
    {
        var ink = font.InkBounds(glyph);
        if (ink.IsEmpty) return ink;
        float margin = (font.ExpansionFor(Style.Expansion) + Style.VisibleOutlineWidth) * size;
        ink = new(
            position.X + ink.Left * size - margin, position.Y + ink.Top * size - margin,
            position.X + ink.Right * size + margin, position.Y + ink.Bottom * size + margin);
        if (Style.Shadow.A <= 0) return ink;
        float blur = Style.ShadowBlur * LetterSize, drop = Style.ShadowDrop * LetterSize;
        return SKRect.Union(ink, SKRect.Inflate(new(ink.Left, ink.Top + drop, ink.Right, ink.Bottom + drop), blur, blur));
    }

    /// <summary>
    /// Returns the runs of a line in the order in which they are seen, from left to right. From the highest level down, it reverses all
    /// sequences of runs that read from right to left.
    /// </summary>
    List<TextRun> InVisualOrder(Line line)
    {
        var runs = shaped.Runs.FindAll(r => r.Start < line.End && r.End > line.Start);
        for (int level = runs.Count == 0 ? 0 : runs.Max(r => r.Level); level > 0; level--)
            for (int i = 0; i < runs.Count; i++)
            {
                int count = 0;
                while (i + count < runs.Count && runs[i + count].Level >= level) count++;
                runs.Reverse(i, count);
                i += count;
            }
        return runs;
    }
}
