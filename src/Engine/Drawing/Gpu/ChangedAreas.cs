using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>
/// The areas of a window that have changed. There are several, so that two things moving at opposite ends don't redraw everything between
/// them.
/// </summary>
sealed class ChangedAreas
{
    const int MaxAreas = 8;

    /// <summary>This many unchanged pixels are drawn faster than one more area.</summary>
    const int NegligiblePixels = 8000;

    readonly List<PixelArea> areas = [];

    public ReadOnlySpan<PixelArea> Areas => CollectionsMarshal.AsSpan(areas);

    public bool Any => areas.Count > 0;

    public long PixelCount => areas.Sum(static area => area.PixelCount);

    public void Clear() => areas.Clear();

    /// <summary>Adds an area. Areas near it are merged with it if that adds few unchanged pixels, or if there would be too many areas.</summary>
    public void Add(PixelArea area)
    {
        if (area.IsEmpty) return;
        while (areas.Count > 0)
        {
            long leastWaste = long.MaxValue;
            int nearest = 0;
            for (int i = 0; i < areas.Count; i++)
            {
                long waste = areas[i].Union(area).PixelCount - areas[i].PixelCount - area.PixelCount;
                if (waste >= leastWaste) continue;
                leastWaste = waste;
                nearest = i;
            }
            if (leastWaste > NegligiblePixels && areas.Count < MaxAreas) break;
            area = area.Union(areas[nearest]);
            areas.RemoveAt(nearest);
        }
        areas.Add(area);
    }

    public void Add(ChangedAreas other)
    {
        foreach (var area in other.areas) Add(area);
    }
}
