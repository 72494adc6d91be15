namespace Tumbletray.Engine;

/// <summary>Finds the controls under a finger.</summary>
sealed class HitTester(RectNode screen)
{
    /// <summary>The rectangles that were hit, with their drawing order and their place among those of the same order.</summary>
    readonly List<(int Order, int Index, RectNode Node)> found = [];

    /// <summary>Finds all touchable rectangles under a screen point, nearest first.</summary>
    public void Find(Vector2 point, List<RectNode> results)
    {
        found.Clear();
        Visit(screen, point, order: 0);
        found.Sort(static (a, b) => a.Order != b.Order ? b.Order.CompareTo(a.Order) : b.Index.CompareTo(a.Index));
        results.Clear();
        foreach (var (_, _, node) in found) results.Add(node);
    }

    void Visit(Node node, Vector2 point, int order)
    {
        if (!node.IsLive) return;
        if (node is RectNode rect)
        {
            order = rect.Order ?? order;
            if (!TestRect(rect, point, order)) return;
        }
        var children = node.Children;
        for (int i = 0; i < children.Count; i++) Visit(children[i], point, order);
    }

    /// <summary>Adds a rectangle if it is hit, and returns whether its children can be hit as well.</summary>
    bool TestRect(RectNode rect, Vector2 point, int order)
    {
        if (rect.LetsTouchesThrough || rect.Scale is { X: 0 } or { Y: 0 }) return false;
        // A view that is still invisible, or has just opened by itself, absorbs touches: neither its children nor anything behind it gets
        // them.
        bool absorbsTouches = Host.Current.PendingViews.IsHidden(rect) || rect.AbsorbsTouches;
        // The bounds of a plain container don't matter.
        if (!absorbsTouches && !rect.Touchable && !rect.ClipsContent) return true;

        // A rectangle as wide as the screen also covers the rest of a wider window. The margin of one unit allows for rounding.
        var clamped = rect.Width >= screen.Width ? Vector2.Clamp(point, screen.Area.Min + Vector2.One, screen.Area.Max - Vector2.One) : point;
        bool isHit = rect.Area.Contains(rect.FromScreen(clamped));
        if (isHit && (absorbsTouches || rect.Touchable)) found.Add((order, found.Count, rect));
        return !absorbsTouches && (isHit || !rect.ClipsContent);
    }
}
