namespace Tumbletray.Engine;

/// <summary>
/// A scrolling list in which only the visible rows exist. Rows are created once, filled when they come into view and then reused: <c>new
/// ListView&lt;RankRow&gt;(_ => new RankRow(), (row, i) => row.Show(ranks[i])) { RowHeight = 194 }</c>. For mixed rows, set
/// <see cref="KindOf"/> and <see cref="HeightOf"/>. With <see cref="Columns"/> it is a grid; with <see cref="IsSideways"/> it scrolls
/// horizontally.
/// </summary>
public sealed class ListView<TRow>(Func<int, TRow> make, Action<TRow, int> fill) : ScrollView where TRow : RectNode
{
    readonly Dictionary<int, Stack<TRow>> spare = [];
    readonly Dictionary<int, (TRow Row, int Kind)> shown = [];
    readonly List<int> leaving = [];
    float[] tops = [0];
    int count;
    Vector2 seen;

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
            (Vertical, Horizontal) = (!value, value);
            Content = new("content");
        }
    }

    public Func<int, float>? HeightOf { get; init; }

    /// <summary>
    /// The kind of each row. A row is reused only for others of its kind, and the function that creates rows gets the kind.
    /// </summary>
    public Func<int, int>? KindOf { get; init; }

    /// <summary>The number of rows. Changing it keeps the scroll position.</summary>
    public int Count
    {
        get => count;
        set
        {
            count = value;
            Refresh();
        }
    }

    /// <summary>Fills all visible rows again, after the data has changed. A touch on one of them continues.</summary>
    public void Refresh()
    {
        int lines = Lines;
        if (tops.Length < lines + 1) tops = new float[Math.Max(lines + 1, tops.Length * 2)];
        tops[0] = Margin;
        for (int i = 0; i < lines; i++) tops[i + 1] = tops[i] + (HeightOf?.Invoke(i) ?? RowHeight) + Gap;
        float length = tops[lines] - (lines > 0 ? Gap : 0) + Margin;
        Content.Size = IsSideways ? new(length, 0) : new(0, length);
        foreach (var (index, (row, kind)) in shown.ToArray())
        {
            if (index >= count || (KindOf?.Invoke(index) ?? 0) != kind)
            {
                PutAway(index);
                continue;
            }
            Place(row, index);
            fill(row, index);
        }
        ShowRows();
    }

    public TRow? RowAt(int index) => shown.TryGetValue(index, out var entry) ? entry.Row : null;

    /// <summary>
    /// Scrolls to a row. <paramref name="place"/> is where in the view the row ends up: 0 at the top, 0.5 in the middle, 1 at the bottom.
    /// </summary>
    public void ScrollTo(int index, float seconds = 0, float place = 0.5f)
    {
        int line = Math.Clamp(index, 0, Math.Max(count - 1, 0)) / Columns;
        float height = tops[Math.Min(line + 1, Lines)] - tops[line] - Gap, at = tops[line] - (Room - height) * place;
        ScrollTo(IsSideways ? new Vector2(at, 0) : new(0, at), seconds);
    }

    /// <summary>Whether a row is completely visible and doesn't fade at an edge.</summary>
    public bool IsInSight(int index)
    {
        float beyond = (IsSideways ? Range.X : Range.Y) - Scrolled;
        return !IsBefore(index) && tops[index / Columns + 1] - Gap <= Scrolled + Room - Soft(beyond) + 1;
    }

    /// <summary>Whether a row begins before the part of the list that is clearly visible.</summary>
    public bool IsBefore(int index) => tops[index / Columns] < Scrolled + Soft(Scrolled) - 1;

    float Soft(float beyond) => Math.Clamp(beyond, 0, Softness);

    /// <summary>
    /// The distance from the upper edge of the view to the beginning of a row, for things that scroll with it. It is negative above the
    /// edge.
    /// </summary>
    public float StartOf(int index) => tops[Math.Min(index / Columns, Lines)] - Scrolled;

    int Lines => (count + Columns - 1) / Columns;

    /// <summary>The length of the view in the direction in which it scrolls.</summary>
    float Room => IsSideways ? Area.Width : Area.Height;

    float Scrolled => IsSideways ? Scroll.X : Scroll.Y;

    protected override void OnScrolled() => ShowRows();

    protected override void OnLateUpdate()
    {
        if (seen != Area.Size) ShowRows();
    }

    void ShowRows()
    {
        seen = Area.Size;
        int line = FirstBelow(Scrolled), first = line * Columns;
        while (line < Lines && tops[line] < Scrolled + Room) line++;
        int end = Math.Min(line * Columns, count);
        leaving.Clear();
        foreach (int index in shown.Keys)
            if (index < first || index >= end) leaving.Add(index);
        foreach (int index in leaving) PutAway(index);
        for (int i = first; i < end; i++)
            if (!shown.ContainsKey(i)) Bring(i);
    }

    /// <summary>Returns the first line that ends after a position.</summary>
    int FirstBelow(float place)
    {
        int from = 0, to = Lines;
        while (from < to)
        {
            int middle = (from + to) / 2;
            if (tops[middle + 1] - Gap <= place) from = middle + 1;
            else to = middle;
        }
        return from;
    }

    void Bring(int index)
    {
        int kind = KindOf?.Invoke(index) ?? 0;
        if (!spare.TryGetValue(kind, out var rows)) spare[kind] = rows = new();
        if (!rows.TryPop(out var row)) row = Content.Add(make(kind));
        Place(row, index);
        row.Active = true;
        shown[index] = (row, kind);
        fill(row, index);
    }

    void Place(TRow row, int index)
    {
        float at = tops[index / Columns], length = tops[index / Columns + 1] - at - Gap;
        var (from, to) = ((float)(index % Columns) / Columns, (index % Columns + 1f) / Columns);
        // Rows with a width of their own keep it. Others take the available width, less their own margin or the gap of a grid.
        float side = IsSideways ? row.Size.Y : row.Size.X, middle = (from + to) / 2;
        if (side > 0) from = to = middle;
        else if (Columns > 1) side = -Gap;
        (row.Anchor, row.Pivot, row.Size) = IsSideways
            ? (Anchor.Stretch(0, 1 - to, 0, 1 - from), new(0, 0.5f), new(length, side))
            : (Anchor.Stretch(from, 1, to, 1), new Vector2(0.5f, 1), new Vector2(side, length));
        row.Offset = IsSideways ? new(at, row.Offset.Y) : new(row.Offset.X, -at);
    }

    void PutAway(int index)
    {
        shown.Remove(index, out var entry);
        entry.Row.Active = false;
        spare[entry.Kind].Push(entry.Row);
    }
}
