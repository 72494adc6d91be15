namespace Tumbletray.Engine;

/// <summary>
/// A column of any number of rows of which only the visible ones exist. Rows are made once, filled when they come into
/// view and used again: <c>new ListView&lt;RankRow&gt;(_ => new RankRow(), (row, i) => row.Show(ranks[i])) { RowHeight = 194 }</c>.
/// Lists of mixed rows answer the kind and height of each row.
/// </summary>
public sealed class ListView<TRow>(Func<int, TRow> make, Action<TRow, int> fill) : ScrollView where TRow : RectNode
{
    readonly Dictionary<int, Stack<TRow>> spare = [];
    readonly Dictionary<int, (TRow Row, int Kind)> shown = [];
    readonly List<int> leaving = [];
    float[] tops = [0];
    int count;
    Vector2 seen;

    public float RowHeight { get; init; } = 100;

    public float Gap { get; init; }

    /// <summary>Room above the first and below the last row.</summary>
    public float Margin { get; init; }

    public Func<int, float>? HeightOf { get; init; }

    /// <summary>Rows of one kind are used again for each other; the kind is given to the function that makes them.</summary>
    public Func<int, int>? KindOf { get; init; }

    /// <summary>How many rows there are. The list stays where it is.</summary>
    public int Count
    {
        get => count;
        set
        {
            count = value;
            Refresh();
        }
    }

    /// <summary>Fills all visible rows anew, after the data has changed.</summary>
    public void Refresh()
    {
        if (tops.Length < count + 1) tops = new float[Math.Max(count + 1, tops.Length * 2)];
        tops[0] = Margin;
        for (int i = 0; i < count; i++) tops[i + 1] = tops[i] + (HeightOf?.Invoke(i) ?? RowHeight) + Gap;
        Content.Size = new(0, tops[count] - (count > 0 ? Gap : 0) + Margin);
        foreach (int index in shown.Keys.ToArray()) PutAway(index);
        ShowRows();
    }

    /// <summary>Fills one row anew if it is visible.</summary>
    public void Refresh(int index)
    {
        if (shown.TryGetValue(index, out var entry)) fill(entry.Row, index);
    }

    public TRow? RowAt(int index) => shown.TryGetValue(index, out var entry) ? entry.Row : null;

    /// <summary>Brings a row to a place of the view: 0 is its top, 0.5 its middle, 1 its bottom.</summary>
    public void ScrollTo(int index, float seconds = 0, float place = 0.5f)
    {
        index = Math.Clamp(index, 0, Math.Max(count - 1, 0));
        float height = tops[Math.Min(index + 1, count)] - tops[index] - Gap, room = Area.Height;
        ScrollTo(new Vector2(0, tops[index] - (room - height) * place), seconds);
    }

    protected override void OnScrolled() => ShowRows();

    protected override void OnLateUpdate()
    {
        if (seen != Area.Size) ShowRows();
    }

    void ShowRows()
    {
        seen = Area.Size;
        int first = FirstBelow(Scroll.Y), end = first;
        while (end < count && tops[end] < Scroll.Y + seen.Y) end++;
        leaving.Clear();
        foreach (int index in shown.Keys)
            if (index < first || index >= end) leaving.Add(index);
        foreach (int index in leaving) PutAway(index);
        for (int i = first; i < end; i++)
            if (!shown.ContainsKey(i)) Bring(i);
    }

    /// <summary>The first row whose lower edge lies below a height.</summary>
    int FirstBelow(float top)
    {
        int from = 0, to = count;
        while (from < to)
        {
            int middle = (from + to) / 2;
            if (tops[middle + 1] - Gap <= top) from = middle + 1;
            else to = middle;
        }
        return from;
    }

    void Bring(int index)
    {
        int kind = KindOf?.Invoke(index) ?? 0;
        if (!spare.TryGetValue(kind, out var rows)) spare[kind] = rows = new();
        if (!rows.TryPop(out var row))
        {
            row = Content.Add(make(kind));
            row.Anchor = Anchor.TopStretch;
            row.Pivot = new(0.5f, 1);
        }
        row.Size = new(row.Size.X, tops[index + 1] - tops[index] - Gap);
        row.Offset = new(row.Offset.X, -tops[index]);
        row.Active = true;
        shown[index] = (row, kind);
        fill(row, index);
    }

    void PutAway(int index)
    {
        shown.Remove(index, out var entry);
        entry.Row.Active = false;
        spare[entry.Kind].Push(entry.Row);
    }
}
