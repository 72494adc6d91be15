using System.Globalization;

namespace Tumbletray.Engine;

// The positions of characters, for text fields and for text that appears letter by letter.
public sealed partial class TextLayout
{
    /// <summary>For each character that has a glyph, the x coordinates where reading enters and leaves it.</summary>
    readonly Dictionary<int, (float Enter, float Leave)> edges = [];

    int[]? caretStops;
    Sprite?[]? lineSprites;

    /// <summary>The positions where a caret may stand. Characters that form one letter are never separated.</summary>
    int[] CaretStops => caretStops ??= [.. StringInfo.ParseCombiningCharacters(Text), Text.Length];

    void AddEdges(int character, bool rightToLeft, float left, float right)
    {
        // A character can have several glyphs, such as a letter and its accent.
        if (edges.TryGetValue(character, out var known))
        {
            left = MathF.Min(left, MathF.Min(known.Enter, known.Leave));
            right = MathF.Max(right, MathF.Max(known.Enter, known.Leave));
        }
        edges[character] = rightToLeft ? (right, left) : (left, right);
    }

    /// <summary>Returns the next caret position after (1) or before (-1) this one.</summary>
    public int NextCaret(int position, int direction) => direction > 0
        ? CaretStops.FirstOrDefault(stop => stop > position, Text.Length)
        : CaretStops.LastOrDefault(stop => stop < position, 0);

    /// <summary>
    /// Returns the next caret position to the right (1) or to the left (-1) of this one on the first line. Of two at the same place, which
    /// occur where the writing direction changes, it returns the one that is nearer in the text.
    /// </summary>
    public int CaretBeside(int position, int direction)
    {
        float start = XOf(position, lines[0]);
        return CaretStops.Where(stop => DistanceTo(stop) > 0).OrderBy(DistanceTo).ThenBy(stop => Math.Abs(stop - position)).FirstOrDefault(position);

        float DistanceTo(int stop) => (XOf(stop, lines[0]) - start) * direction;
    }

    /// <summary>Returns the caret before the given character, as an upright line without width.</summary>
    public Area CaretAt(int position)
    {
        var line = lines[Math.Max(lines.FindLastIndex(line => line.Start <= position), 0)];
        float x = XOf(position, line);
        return new(new(x, -line.Bottom), new(x, -line.Top));
    }

    /// <summary>Returns the caret position nearest to a point.</summary>
    public int PositionAt(Vector2 point)
    {
        int index = lines.FindIndex(line => -point.Y <= line.Bottom);
        var line = lines[index < 0 ? lines.Count - 1 : index];
        // If a line was broken without a space, its end belongs to the next line.
        int last = line.End == line.NextStart ? line.End - 1 : line.End;
        return CaretStops.Where(stop => stop >= line.Start && stop <= last).MinBy(stop => MathF.Abs(XOf(stop, line) - point.X));
    }

    /// <summary>
    /// Returns the areas that some characters take on the first line. There are several if the writing direction changes in between.
    /// </summary>
    public List<Area> AreasOf(int start, int end)
    {
        const float tolerance = 0.1f;
        var line = lines[0];
        List<Area> areas = [];
        for (int from = start, to; from < end; from = to)
        {
            to = NextCaret(from, 1);
            float enter = XOf(from, line), leave = XOf(to, line, isAfterCharacter: true);
            Area area = new(new(MathF.Min(enter, leave), -line.Bottom), new(MathF.Max(enter, leave), -line.Top));
            // Neighbours become one area, so that no gap between them can be seen.
            if (areas.Count > 0 && area.Min.X < areas[^1].Max.X + tolerance && area.Max.X > areas[^1].Min.X - tolerance)
                areas[^1] = new(Vector2.Min(areas[^1].Min, area.Min), Vector2.Max(areas[^1].Max, area.Max));
            else areas.Add(area);
        }
        return areas;
    }

    /// <param name="isAfterCharacter">
    /// Whether to return the end of the character before the position instead of the beginning of the one after it. They are at different
    /// places where the writing direction changes.
    /// </param>
    float XOf(int position, in Line line, bool isAfterCharacter = false)
    {
        if (line.End == line.Start) return line.Left;
        int glyphStart = Math.Min(isAfterCharacter ? position - 1 : position, line.End - 1), glyphEnd = glyphStart + 1;
        while (glyphStart > line.Start && !edges.ContainsKey(glyphStart)) glyphStart--;
        if (!edges.TryGetValue(glyphStart, out var edge)) return line.Left;
        while (glyphEnd < line.End && !edges.ContainsKey(glyphEnd)) glyphEnd++;
        // Letters that share a glyph get equal parts of it.
        return position >= glyphEnd ? edge.Leave : edge.Enter + (edge.Leave - edge.Enter) * (position - glyphStart) / (glyphEnd - glyphStart);
    }

    /// <summary>
    /// Draws the lines that are complete and the beginning of the one that is being written. Each line has a picture of its own.
    /// </summary>
    void DrawPartly(Painter painter, Vector2 corner, Colour tint, int visibleCharacters)
    {
        lineSprites ??= new Sprite?[lines.Count];
        for (int i = 0; i < lines.Count && lines[i].Start < visibleCharacters; i++)
        {
            var line = lines[i];
            var ink = ToArea(line.InkBounds);
            if (ink.IsEmpty) continue;
            var sprite = lineSprites[i] ??= new(Text, ink.Size, pixelsPerUnit =>
                TextRaster.Draw(this, ink, pixelsPerUnit, Groups.FindAll(g => g.Baseline == line.Baseline)));
            var bounds = new Area(ink.Min + corner, ink.Max + corner);
            if (visibleCharacters >= line.End)
            {
                painter.Draw(sprite, bounds, tint);
                continue;
            }
            float visibleWidth = 0;
            for (int c = line.Start; c < visibleCharacters; c++) visibleWidth += shaped.Widths[c] * scale;
            // Only the end that is being written is cut off. The other sides have a margin, because a picture is aligned with whole pixels
            // and isn't exactly in its place.
            Area whole = new(bounds.Min - new Vector2(LetterSize), bounds.Max + new Vector2(LetterSize));
            var shown = line.RightToLeft
                ? whole with { Min = new(corner.X + line.Left + line.Width - visibleWidth, whole.Min.Y) }
                : whole with { Max = new(corner.X + line.Left + visibleWidth, whole.Max.Y) };
            painter.Draw(sprite, bounds, tint, shown);
        }
    }
}
