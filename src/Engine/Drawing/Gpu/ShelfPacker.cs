namespace Tumbletray.Engine;

/// <summary>
/// Allocates space for small rectangles in a large one. The large one is divided into shelves of different heights. An empty shelf merges
/// with its empty neighbours and can then be divided again.
/// </summary>
sealed class ShelfPacker(int width, int height)
{
    readonly record struct Gap(int From, int To);

    sealed class Shelf(int top, int height, int width)
    {
        public int Top { get; } = top;
        public int Height { get; set; } = height;
        public List<Gap> Gaps { get; } = [new(0, width)];
        public bool IsEmpty => Gaps is [{ From: 0 } only] && only.To == width;
    }

    readonly List<Shelf> shelves = [new(top: 0, height, width)];

    /// <summary>Finds space for a rectangle. Returns false if there is none.</summary>
    public bool TryAllocate(int w, int h, out int x, out int y)
    {
        // A shelf in use is suitable if at most about a third of its height stays free. If there is none, the empty shelf with the smallest
        // height is divided.
        int best = -1;
        for (int i = 0; i < shelves.Count; i++)
            if (IsSuitable(shelves[i]) && (best < 0 || Cost(shelves[i]) < Cost(shelves[best]))) best = i;
        x = y = 0;
        if (best < 0) return false;

        var chosen = shelves[best];
        if (chosen.IsEmpty && chosen.Height > h)
        {
            shelves.Insert(best + 1, new(chosen.Top + h, chosen.Height - h, width));
            chosen.Height = h;
        }
        int gapIndex = chosen.Gaps.FindIndex(gap => gap.To - gap.From >= w);
        var gap = chosen.Gaps[gapIndex];
        x = gap.From;
        y = chosen.Top;
        if (gap.To == x + w) chosen.Gaps.RemoveAt(gapIndex);
        else chosen.Gaps[gapIndex] = new(x + w, gap.To);
        return true;

        bool IsSuitable(Shelf shelf) => shelf.Height >= h && (shelf.IsEmpty || shelf.Height <= h * 3 / 2 + 2)
            && shelf.Gaps.Exists(gap => gap.To - gap.From >= w);

        // Every empty shelf costs more than any shelf in use.
        int Cost(Shelf shelf) => shelf.Height + (shelf.IsEmpty ? height : 0);
    }

    /// <summary>Frees the space of a rectangle, given by its corner and its width.</summary>
    public void Free(int x, int y, int w)
    {
        int index = shelves.FindIndex(shelf => shelf.Top == y);
        var gaps = shelves[index].Gaps;
        int next = gaps.FindIndex(gap => gap.From >= x + w);
        if (next < 0) next = gaps.Count;
        var freed = new Gap(x, x + w);
        if (next < gaps.Count && gaps[next].From == freed.To)
        {
            freed = freed with { To = gaps[next].To };
            gaps.RemoveAt(next);
        }
        if (next > 0 && gaps[next - 1].To == freed.From)
        {
            freed = freed with { From = gaps[next - 1].From };
            gaps.RemoveAt(--next);
        }
        gaps.Insert(next, freed);

        if (!shelves[index].IsEmpty) return;
        if (index + 1 < shelves.Count && shelves[index + 1].IsEmpty) MergeWithNext(index);
        if (index > 0 && shelves[index - 1].IsEmpty) MergeWithNext(index - 1);
    }

    void MergeWithNext(int upper)
    {
        shelves[upper].Height += shelves[upper + 1].Height;
        shelves.RemoveAt(upper + 1);
    }
}
