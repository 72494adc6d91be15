namespace Tumbletray.Engine;

/// <summary>
/// A scrolling list in which only the visible rows exist. Rows are created once, filled when they come into view and then reused: <c>new
/// ListView&lt;RankRow&gt;(_ => new RankRow(), (row, i) => row.Show(ranks[i])) { RowHeight = 194 }</c>. For mixed rows, set
/// <see cref="KindOf"/> and <see cref="HeightOf"/>. With <see cref="Columns"/> it is a grid; with <see cref="IsSideways"/> it scrolls
/// horizontally.
/// </summary>
public sealed class ListView<TRow>(Func<int, TRow> createRow, Action<TRow, int> fillRow) : ScrollView where TRow : RectNode
{
    /// <summary>The distance, in units, by which a row may be hidden and still count as visible.</summary>
    const float Tolerance = 1;

    /// <summary>The rows that can be reused, by kind.</summary>
    readonly Dictionary<int, Stack<TRow>> spareRows = [];

    readonly Dictionary<int, (TRow Row, int Kind)> visibleRows = [];

    /// <summary>Used only by <see cref="ShowRows"/>, which runs in every frame of scrolling and shouldn't create a new list.</summary>
    readonly List<int> outOfView = [];

    /// <summary>
    /// The position at which each line begins, with one more entry for the end. A line is a single row or, in a grid, the rows side by side.
    /// </summary>
    float[] lineStarts = [0];
    int count;

    /// <summary>The size of the view when its rows were last shown.</summary>
    Vector2 lastViewSize;

    /// <summary>The height of a row, or its width in a sideways list.</summary>
    public float RowHeight { get; init; } = 100;

    public float Gap { get; init; }

    /// <summary>The space before the first row and after the last.</summary>
    public float Margin { get; init; }

    /// <summary>The number of rows side by side, which share the width.</summary>
    public int Columns { get; init; } = 1;

    /// <summary>Whether the rows go from left to right and scroll horizontally.</summary>
    public bool IsSideways
    {
        get => Horizontal;
        init
        {
            Vertical = !value;
            Horizontal = value;
            // The content is anchored by the direction, so it has to be replaced.
            Content = new("content");
        }
    }

    /// <summary>
    /// The height of each line, if they differ; replaces <see cref="RowHeight"/>. In a grid, this gets the index of the line, not of a row.
    /// </summary>
    public Func<int, float>? HeightOf { get; init; }

    /// <summary>
    /// The kind of each row. A row is reused only for others of its kind, and the function that creates rows gets the kind.
    /// </summary>
    public Func<int, int>? KindOf { get; init; }

    /// <summary>
    /// The number of rows. Changing it keeps the scroll position. An empty list that gets rows appears once their pictures are ready.
    /// </summary>
    public int Count
    {
        get => count;
        set
        {
            if (count == 0 && value > 0) Host.Current.PendingViews.Add(this);
            count = value;
            Refresh();
        }
    }

    /// <summary>Fills all visible rows again, after the data has changed. A touch on one of them continues.</summary>
    public void Refresh()
    {
        int lines = LineCount;
        if (lineStarts.Length < lines + 1) lineStarts = new float[Math.Max(lines + 1, lineStarts.Length * 2)];
        lineStarts[0] = Margin;
        for (int i = 0; i < lines; i++) lineStarts[i + 1] = lineStarts[i] + (HeightOf?.Invoke(i) ?? RowHeight) + Gap;
        float length = lineStarts[lines] - (lines > 0 ? Gap : 0) + Margin;
        Content.Size = IsSideways ? new(length, 0) : new(0, length);
        foreach (var (index, (row, kind)) in visibleRows.ToArray())
        {
            if (index >= count || (KindOf?.Invoke(index) ?? 0) != kind)
            {
                HideRow(index);
                continue;
            }
            PositionRow(row, index);
            fillRow(row, index);
        }
        ShowRows();
    }

    public TRow? VisibleRowAt(int index) => visibleRows.TryGetValue(index, out var entry) ? entry.Row : null;

    /// <summary>
    /// Scrolls to a row. <paramref name="alignment"/> is where in the view the row ends up: 0 at the top, 0.5 in the middle, 1 at the
    /// bottom.
    /// </summary>
    public void ScrollTo(int index, float seconds = 0, float alignment = 0.5f)
    {
        int line = Math.Clamp(index, 0, Math.Max(count - 1, 0)) / Columns;
        float length = lineStarts[Math.Min(line + 1, LineCount)] - lineStarts[line] - Gap;
        float position = lineStarts[line] - (ViewLength - length) * alignment;
        ScrollTo(IsSideways ? new Vector2(position, 0) : new(0, position), seconds);
    }

    /// <summary>Whether a row is completely visible and doesn't fade at an edge.</summary>
    public bool IsFullyVisible(int index)
    {
        float rowEnd = lineStarts[index / Columns + 1] - Gap;
        float hiddenAfterView = (IsSideways ? ScrollRange.X : ScrollRange.Y) - ScrollOffset;
        return !BeginsBeforeView(index) && rowEnd <= ScrollOffset + ViewLength - FadeLengthFor(hiddenAfterView) + Tolerance;
    }

    /// <summary>Whether a row begins before the part of the list that is clearly visible.</summary>
    public bool BeginsBeforeView(int index) => lineStarts[index / Columns] < ScrollOffset + FadeLengthFor(ScrollOffset) - Tolerance;

    /// <summary>The length over which rows fade at an edge, if this much of the list is hidden beyond it.</summary>
    float FadeLengthFor(float hidden) => Math.Clamp(hidden, 0, FadeLength);

    /// <summary>
    /// The distance from the upper edge of the view to the beginning of a row, for things that scroll with it. It is negative above the
    /// edge.
    /// </summary>
    public float StartInView(int index) => lineStarts[Math.Min(index / Columns, LineCount)] - ScrollOffset;

    int LineCount => (count + Columns - 1) / Columns;

    /// <summary>The length of the view in the direction in which it scrolls.</summary>
    float ViewLength => IsSideways ? Area.Width : Area.Height;

    float ScrollOffset => IsSideways ? Scroll.X : Scroll.Y;

    protected override void OnScrolled() => ShowRows();

    protected override void OnLateUpdate()
    {
        if (lastViewSize != Area.Size) ShowRows();
    }

    void ShowRows()
    {
        lastViewSize = Area.Size;
        int line = FirstLineEndingAfter(ScrollOffset), first = line * Columns;
        while (line < LineCount && lineStarts[line] < ScrollOffset + ViewLength) line++;
        int end = Math.Min(line * Columns, count);
        outOfView.Clear();
        foreach (int index in visibleRows.Keys)
            if (index < first || index >= end) outOfView.Add(index);
        foreach (int index in outOfView) HideRow(index);
        for (int i = first; i < end; i++)
            if (!visibleRows.ContainsKey(i)) ShowRow(i);
    }

    /// <summary>Returns the first line that ends after a position.</summary>
    int FirstLineEndingAfter(float position)
    {
        int from = 0, to = LineCount;
        while (from < to)
        {
            int middle = (from + to) / 2;
            if (lineStarts[middle + 1] - Gap <= position) from = middle + 1;
            else to = middle;
        }
        return from;
    }

    void ShowRow(int index)
    {
        int kind = KindOf?.Invoke(index) ?? 0;
        if (!spareRows.TryGetValue(kind, out var rows)) spareRows[kind] = rows = new();
        if (!rows.TryPop(out var row)) row = Content.Add(createRow(kind));
        PositionRow(row, index);
        row.Active = true;
        visibleRows[index] = (row, kind);
        fillRow(row, index);
    }

    void PositionRow(TRow row, int index)
    {
        float start = lineStarts[index / Columns], length = lineStarts[index / Columns + 1] - start - Gap;
        // The sides of the row's column, as fractions of the list's width, or of its height in a sideways list.
        float from = (float)(index % Columns) / Columns, to = (index % Columns + 1f) / Columns;
        float breadth = IsSideways ? row.Size.Y : row.Size.X;
        // A row with a positive breadth is centred in its column. Any other row fills the column, except for the space that a negative breadth
        // stands for.
        if (breadth > 0) from = to = (from + to) / 2;
        else if (Columns > 1) breadth = -Gap;
        if (IsSideways)
        {
            row.Anchor = Anchor.Stretch(0, 1 - to, 0, 1 - from);
            row.Pivot = new(0, 0.5f);
            row.Size = new(length, breadth);
            row.Offset = new(start, row.Offset.Y);
        }
        else
        {
            row.Anchor = Anchor.Stretch(from, 1, to, 1);
            row.Pivot = new(0.5f, 1);
            row.Size = new(breadth, length);
            row.Offset = new(row.Offset.X, -start);
        }
    }

    void HideRow(int index)
    {
        visibleRows.Remove(index, out var entry);
        entry.Row.Active = false;
        spareRows[entry.Kind].Push(entry.Row);
    }
}
