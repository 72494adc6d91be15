namespace Tumbletray.Engine;

/// <summary>
/// Arranges its active children in a row, a column or a grid, in their order and centred. Along each axis without a size it takes the room
/// that they need. Places and sizes are recalculated when they are read, so they are always up to date.
/// </summary>
public class Stack : RectNode
{
    bool vertical;
    float gap;
    Inset padding;

    /// <summary>Creates a row that follows the reading direction even where its parent doesn't.</summary>
    public Stack() => MirrorsForRtl = true;

    public bool Vertical
    {
        get => vertical;
        set => Change(ref vertical, value);
    }

    /// <summary>
    /// The number of columns of a grid, in which each cell is as large as the largest child; 0 for a single row or column.
    /// </summary>
    public int Columns { get; init; }

    public float Gap
    {
        get => gap;
        set => Change(ref gap, value);
    }

    public Inset Padding
    {
        get => padding;
        set => Change(ref padding, value);
    }

    protected override Vector2 Measure(Vector2 given)
    {
        if (given is { X: > 0, Y: > 0 }) return given;
        var needed = MeasureContent() + new Vector2(padding.Left + padding.Right, padding.Top + padding.Bottom);
        return new(given.X > 0 ? given.X : needed.X, given.Y > 0 ? given.Y : needed.Y);
    }

    private protected override void UpdateLayout()
    {
        base.UpdateLayout();
        if (Columns > 0) ArrangeInGrid();
        else ArrangeInLine();
    }

    private protected override void OnChildrenChanged() => InvalidateSize();

    Vector2 MeasureContent()
    {
        Vector2 total = Vector2.Zero, largest = Vector2.Zero;
        int count = 0;
        for (int i = 0; i < Children.Count; i++)
        {
            if (Children[i] is not RectNode { Active: true } child) continue;
            var size = child.UnstretchedSize;
            total += size;
            largest = Vector2.Max(largest, size);
            count++;
        }
        if (count == 0) return Vector2.Zero;
        if (Columns > 0)
        {
            var cells = new Vector2(Math.Min(Columns, count), (count + Columns - 1) / Columns);
            return cells * largest + (cells - Vector2.One) * gap;
        }
        float gaps = gap * (count - 1);
        return Vertical ? new(largest.X, total.Y + gaps) : new(total.X + gaps, largest.Y);
    }

    void ArrangeInLine()
    {
        var contentSize = MeasureContent();
        var room = Area.Shrink(padding);
        float x = room.Min.X + (room.Width - contentSize.X) / 2, y = room.Max.Y - (room.Height - contentSize.Y) / 2;
        for (int i = 0; i < Children.Count; i++)
        {
            if (Children[i] is not RectNode { Active: true } child) continue;
            var size = child.UnstretchedSize;
            if (Vertical)
            {
                SetCorner(child, new(room.Min.X + (room.Width - size.X) / 2, y - size.Y), size);
                y -= size.Y + gap;
            }
            else
            {
                SetCorner(child, new(x, room.Min.Y + (room.Height - size.Y) / 2), size);
                x += size.X + gap;
            }
        }
    }

    void ArrangeInGrid()
    {
        var contentSize = MeasureContent();
        var room = Area.Shrink(padding);
        int count = Children.Count(child => child is RectNode { Active: true }), usedColumns = Math.Min(Columns, Math.Max(count, 1));
        int rows = Math.Max(1, (count + Columns - 1) / Columns);
        var cell = (contentSize - gap * new Vector2(usedColumns - 1, rows - 1)) / new Vector2(usedColumns, rows);
        Vector2 corner = new(room.Min.X + (room.Width - contentSize.X) / 2, room.Max.Y - (room.Height - contentSize.Y) / 2);
        int index = 0;
        foreach (var node in Children)
        {
            if (node is not RectNode { Active: true } child) continue;
            var size = child.UnstretchedSize;
            var centre = corner + new Vector2(0.5f, -0.5f) * cell + new Vector2(index % Columns, -(index / Columns)) * (cell + new Vector2(gap));
            SetCorner(child, centre - size / 2, size);
            index++;
        }
    }

    static void SetCorner(RectNode child, Vector2 lowerLeft, Vector2 size) =>
        child.Position = new(lowerLeft + child.Pivot * size, child.Position.Z);

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        InvalidateSize();
    }
}
