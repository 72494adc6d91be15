using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>
/// The areas of a window that have changed. There are several, so that two things moving at opposite ends don't redraw everything between
/// them.
/// </summary>
sealed class Changes
{
    const int Most = 8;

    /// <summary>This many unchanged pixels are drawn faster than one more area.</summary>
    const int Trifle = 8000;

    readonly List<PixelArea> areas = [];

    public ReadOnlySpan<PixelArea> Areas => CollectionsMarshal.AsSpan(areas);

    public bool Any => areas.Count > 0;

    public long Pixels => areas.Sum(static area => area.Count);

    public void Clear() => areas.Clear();

    public void Add(PixelArea area)
    {
        if (area.IsEmpty) return;
        while (areas.Count > 0)
        {
            var (lost, nearest) = (long.MaxValue, 0);
            for (int i = 0; i < areas.Count; i++)
                if (areas[i].With(area).Count - areas[i].Count - area.Count is var more && more < lost) (lost, nearest) = (more, i);
            if (lost > Trifle && areas.Count < Most) break;
            area = area.With(areas[nearest]);
            areas.RemoveAt(nearest);
        }
        areas.Add(area);
    }

    public void Add(Changes others)
    {
        foreach (var area in others.areas) Add(area);
    }
}
