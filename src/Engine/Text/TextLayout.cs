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
    const float Above = 0.95f, Below = 0.24f;

    readonly ShapedText shaped;
    readonly List<Line> lines = [];
    readonly float scale = 1;

    /// <summary>
    /// Whether lines are as long as possible instead of ending at the best place. This is for text that wouldn't fit otherwise.
    /// </summary>
    readonly bool fillsLines;

    /// <summary>The number of lines that don't end at a good place.</summary>
    int fairEnds;

    Sprite? sprite;

    record struct Line(int Start, int End, int Next, float Width, float LetterSize, bool RightToLeft)
    {
        public float Left, Baseline;
        public SKRect Ink;
        public readonly float Top => Baseline - Above * LetterSize;
        public readonly float Bottom => Baseline + Below * LetterSize;
    }

    public TextLayout(string text, TextStyle style, TextFrame? frame = null)
    {
        (Style, Frame) = (style, frame ?? TextFrame.Free);
        var tongue = Tongue.Of(Frame.Language);
        shaped = new(Frame.Plain ? MarkedText.Plain(text) : MarkedText.Parse(text), style, tongue, Frame.Plain);
        bool fits = Break(1, Frame.Width), canFill = shaped.Breaks.Contains(LineBreak.Fair);
        if (!fits && canFill)
        {
            fillsLines = true;
            fits = Break(1, Frame.Width);
        }
        if (!fits && Frame.SmallestSize > 0 && Frame.SmallestSize < style.Size)
        {
            // If the letters have to shrink anyway, lines can end at the best places.
            fillsLines = false;
            (scale, fits) = Shrink();
            if (!fits && canFill)
            {
                fillsLines = true;
                (scale, fits) = Shrink();
            }
        }
        if (!fits && Frame.Ellipsis)
        {
            shaped = new(Shorten(), style, tongue, Frame.Plain);
            Break(scale, Frame.Width);
        }
        else if (lines.Count > 1 && (Frame.Align == TextAlign.Centre || !Frame.Plain && EndsAlone())) Balance();
        Fits = fits;
        Size = new(lines.Max(l => l.Width), lines[^1].Bottom);
        Place();
    }

    public TextStyle Style { get; }

    public TextFrame Frame { get; }

    /// <summary>The visible characters, without mark-up. All positions in a text refer to these.</summary>
    public string Text => shaped.Text;

    /// <summary>The size of all lines. In a frame without limits this is the natural size of the text.</summary>
    public Vector2 Size { get; }

    /// <summary>Whether the interface's language reads from right to left, so that <see cref="TextAlign.Start"/> means right.</summary>
    public bool IsRightToLeft => Tongue.Of(Frame.Language).RightToLeft;

    /// <summary>Whether all of the text fits into its frame without breaking a word.</summary>
    public bool Fits { get; }

    /// <summary>The letter size after shrinking.</summary>
    public float LetterSize => Style.Size * scale;

    /// <summary>The area that is drawn, with outline and shadow. It is empty if there is nothing to see.</summary>
    public Area Ink { get; private set; }

    /// <summary>
    /// Draws the text in a frame with the given upper left corner. <paramref name="characters"/> limits the visible part, for text that
    /// appears letter by letter.
    /// </summary>
    public void Draw(Painter painter, Vector2 corner, Colour tint, int characters = int.MaxValue)
    {
        if (Ink.IsEmpty) return;
        if (characters < Text.Length) DrawWritten(painter, corner, tint, characters);
        else painter.Draw(sprite ??= new(Text, Ink.Size, Paint), new(Ink.Min + corner, Ink.Max + corner), tint);
    }

    /// <summary>Returns a picture of the area <see cref="Ink"/>.</summary>
    public Picture Paint(float pixelsPerUnit) => TextRaster.Draw(this, Ink, pixelsPerUnit, Groups);

    // Lines

    /// <summary>Fills the list of lines for a scale of the letters, and returns whether all of them fit.</summary>
    bool Break(float scale, float width)
    {
        lines.Clear();
        fairEnds = 0;
        float room = Frame.Wrap ? width / scale * 1.0001f : float.PositiveInfinity;
        bool wordsWhole = true;
        foreach (var (start, end, rightToLeft) in shaped.Paragraphs)
        {
            int first = start, good = start, fair = start, possible = start;
            float written = 0, writtenToGood = 0;
            for (int i = start; i < end; i++)
            {
                var here = shaped.Breaks[i];
                if (here != LineBreak.Never) possible = i;
                if (here >= LineBreak.Fair) fair = i;
                if (here == LineBreak.Good) (good, writtenToGood) = (i, written);
                written += shaped.Widths[i];
                if (written <= room || IsSpace(Text[i]) || possible <= first) continue;
                wordsWhole &= fair > first;
                int next = good > first && !fillsLines && writtenToGood > room / 4 ? good : fair > first ? fair : possible;
                if (shaped.Breaks[next] != LineBreak.Good) fairEnds++;
                AddLine(first, next, next, rightToLeft, scale);
                first = good = fair = possible = next;
                i = next - 1;
                written = 0;
            }
            AddLine(first, end, end + 1, rightToLeft, scale);
        }
        return wordsWhole && lines[^1].Bottom <= Frame.Height * 1.0001f && lines.All(l => l.Width <= width * 1.0001f);
    }

    void AddLine(int start, int end, int next, bool rightToLeft, float scale)
    {
        // Spaces at the end of a broken line don't count. Those at the end of a paragraph do, because somebody may be typing them.
        if (end == next) end = BeforeSpaces(start, end);
        float size = 0;
        foreach (var run in shaped.Runs)
            if (run.Start < end && run.End > start) size = MathF.Max(size, run.Size);
        if (size == 0) size = Style.Size;
        size *= scale;
        float baseline = lines.Count == 0 ? Above * size : lines[^1].Baseline + (Above + Below) * Style.LineSpacing * size;
        lines.Add(new(start, end, next, WidthOf(start, end) * scale, size, rightToLeft) { Baseline = baseline });
    }

    int BeforeSpaces(int start, int end)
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

    (float Scale, bool Fits) Shrink()
    {
        float low = Frame.SmallestSize / Style.Size, high = 1;
        if (!Break(low, Frame.Width)) return (low, false);
        for (int i = 0; i < 7; i++)
        {
            float middle = (low + high) / 2;
            if (Break(middle, Frame.Width)) low = middle;
            else high = middle;
        }
        return (low, Break(low, Frame.Width));
    }

    /// <summary>
    /// Whether the last line is a single word below a line of several, or less than a quarter as long as the longest line. It doesn't count
    /// if it begins after a line break in the text.
    /// </summary>
    bool EndsAlone() => Text[lines[^1].Start - 1] != '\n'
        && (lines[^1].Width < lines.Max(static line => line.Width) / 4 || IsWord(lines[^1]) && !IsWord(lines[^2]));

    bool IsWord(Line line) => !shaped.Breaks.AsSpan(line.Start + 1, Math.Max(line.End - line.Start - 1, 0)).Contains(LineBreak.Good);

    /// <summary>Makes the lines equally long instead of leaving one word alone at the end.</summary>
    void Balance()
    {
        int count = lines.Count, fair = fairEnds;
        float low = 0, high = Frame.Width;
        for (int i = 0; i < 7; i++)
        {
            float middle = (low + high) / 2;
            if (Break(scale, middle) && lines.Count == count && fairEnds <= fair) high = middle;
            else low = middle;
        }
        Break(scale, high);
        HandDown(high);
    }

    /// <summary>
    /// Moves words from a longer line to the shorter one below it. Lines that are filled from the top leave too little for the last one.
    /// </summary>
    void HandDown(float widest)
    {
        for (int i = lines.Count - 1; i > 0; i--)
        {
            while (lines[i - 1] is var upper && lines[i] is var lower && upper.LetterSize == lower.LetterSize && Text[lower.Start - 1] != '\n')
            {
                int cut = lower.Start - 1;
                while (cut > upper.Start && shaped.Breaks[cut] != LineBreak.Good) cut--;
                int end = BeforeSpaces(upper.Start, cut);
                float left = WidthOf(upper.Start, end) * scale, longer = WidthOf(cut, lower.End) * scale;
                if (cut == upper.Start || longer > widest * 1.0001f || MathF.Abs(left - longer) >= MathF.Abs(upper.Width - lower.Width)) break;
                lines[i - 1] = upper with { End = end, Next = cut, Width = left };
                lines[i] = lower with { Start = cut, Width = longer };
            }
        }
    }

    /// <summary>Returns the text with three dots in place of everything that doesn't fit.</summary>
    MarkedText Shorten()
    {
        const string dots = "…";
        var marked = shaped.Marked;
        float dotsWidth = new ShapedText(MarkedText.Plain(dots), Style, Tongue.Of(Frame.Language), false).Widths[0];
        int shown = Math.Max(lines.FindLastIndex(l => l.Bottom <= Frame.Height) + 1, 1);
        for (int i = shown - 1; i >= 0; i--)
        {
            var line = lines[i];
            bool endsHere = i == shown - 1 && lines.Count > shown;
            if (!endsHere && line.Width <= Frame.Width) continue;
            int cut = line.Start;
            float width = dotsWidth;
            for (int c = line.Start; c < line.End; c++)
            {
                if (shaped.Breaks[c] != LineBreak.Never) cut = c;
                width += shaped.Widths[c];
                if (width * scale > Frame.Width) break;
                if (c == line.End - 1) cut = line.End;
            }
            while (cut > line.Start && IsSpace(Text[cut - 1])) cut--;
            marked = marked.Replace(cut, endsHere ? Text.Length : line.End, dots);
        }
        return marked;
    }

    // Glyphs

    /// <summary>Neighbouring glyphs that are drawn alike. Distances are in interface units, with y pointing down.</summary>
    internal readonly record struct Group(FontFace Face, float Size, Colour? Colour, float Baseline, int First, int Count);

    internal List<Group> Groups { get; } = [];

    internal List<ushort> GlyphIds { get; } = [];

    internal List<SKPoint> GlyphPoints { get; } = [];

    void Place()
    {
        float width = float.IsFinite(Frame.Width) ? Frame.Width : Size.X, height = float.IsFinite(Frame.Height) ? Frame.Height : Size.Y;
        float top = Frame.Place switch { TextPlace.Top => 0, TextPlace.Middle => (height - Size.Y) / 2, _ => height - Size.Y };
        bool fromRight = Frame.Align == TextAlign.Right || Frame.Align == TextAlign.Start && IsRightToLeft;
        var ink = SKRect.Empty;
        for (int i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            line.Left = Frame.Align == TextAlign.Centre ? (width - line.Width) / 2 : fromRight ? width - line.Width : 0;
            line.Baseline += top;
            PlaceGlyphs(ref line);
            lines[i] = line;
            ink = Join(ink, line.Ink);
        }
        Ink = ToArea(ink);
    }

    static Area ToArea(SKRect ink) => new(new(ink.Left, -ink.Bottom), new(ink.Right, -ink.Top));

    static SKRect Join(SKRect a, SKRect b) => a.IsEmpty ? b : b.IsEmpty ? a : SKRect.Union(a, b);

    void PlaceGlyphs(ref Line line)
    {
        float x = line.Left;
        foreach (var run in InSeenOrder(line))
        {
            float size = run.Size * scale, spread = (run.Face.Swollen(Style.Swelling) + Style.Rim) * size;
            int first = GlyphIds.Count;
            for (int g = run.FirstGlyph; g < run.FirstGlyph + run.GlyphCount; g++)
            {
                var glyph = shaped.Glyphs[g];
                if (glyph.Character < line.Start || glyph.Character >= line.End) continue;
                var place = new SKPoint(x + glyph.X * size, line.Baseline + glyph.Y * size);
                GlyphIds.Add(glyph.Id);
                GlyphPoints.Add(place);
                MarkEdges(glyph.Character, (run.Level & 1) == 1, x, x += glyph.Advance * size);

                var shape = run.Face.Ink(glyph.Id);
                if (shape.IsEmpty) continue;
                shape = new(
                    place.X + shape.Left * size - spread, place.Y + shape.Top * size - spread,
                    place.X + shape.Right * size + spread, place.Y + shape.Bottom * size + spread);
                if (Style.Shadow.A > 0)
                {
                    float blur = Style.ShadowBlur * LetterSize, drop = Style.ShadowDrop * LetterSize;
                    shape = SKRect.Union(shape, SKRect.Inflate(new(shape.Left, shape.Top + drop, shape.Right, shape.Bottom + drop), blur, blur));
                }
                line.Ink = Join(line.Ink, shape);
            }
            if (GlyphIds.Count > first) Groups.Add(new(run.Face, size, run.Colour, line.Baseline, first, GlyphIds.Count - first));
        }
    }

    /// <summary>
    /// Returns the runs of a line in the order in which they are seen, from left to right. From the highest level down, it reverses all
    /// sequences of runs that read from right to left.
    /// </summary>
    List<TextRun> InSeenOrder(Line line)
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
