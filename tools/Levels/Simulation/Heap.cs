using System.Runtime.InteropServices;

namespace Tumbletray.Levels;

/// <summary>
/// A heap of things as an eye from above sees it: each covers a disc of small cells, and what lies higher
/// hides what lies lower. Nothing falls; taking a thing away only uncovers the next.
/// </summary>
sealed class Heap
{
    // Some seven things side by side, nine rows of them: five cells to a thing.
    const int Wide = 34, Deep = 44, Highest = 24, Middle = Deep / 2 * Wide + Wide / 2;

    static readonly (int X, int Y)[] Disc =
    [
        .. from y in Enumerable.Range(-2, 5) from x in Enumerable.Range(-2, 5) where x * x + y * y < 7 select (x, y),
    ];

    readonly short[] stacks = new short[Wide * Deep * Highest];
    readonly byte[] heights = new byte[Wide * Deep];
    readonly List<Thing> things = [];

    public struct Thing
    {
        public short Kind;
        public short Cell;
        public byte CellsInSight;
        public bool Gone;

        /// <summary>Enough of it shows to put a finger on it.</summary>
        public readonly bool InSight => CellsInSight * 5 >= Disc.Length;
    }

    public ReadOnlySpan<Thing> Things => CollectionsMarshal.AsSpan(things);

    /// <summary>Lets a thing drop anywhere.</summary>
    public void Drop(int kind, ref Dice dice) => Drop(kind, Middle, Deep, ref dice);

    /// <summary>Lets a thing drop near a place; it comes to rest at the lowest of a few spots.</summary>
    public void Drop(int kind, int place, int reach, ref Dice dice)
    {
        int best = 0, lowest = int.MaxValue;
        for (int attempt = 0; attempt < 4; attempt++)
        {
            int spot = Near(place, reach, ref dice);
            int height = 0;
            foreach (var (x, y) in Disc) height += heights[spot + y * Wide + x];
            if (height < lowest) (best, lowest) = (spot, height);
        }
        Lay(kind, best);
    }

    public static int AnyPlace(ref Dice dice) => Near(Middle, Deep, ref dice);

    static int Near(int place, int reach, ref Dice dice)
    {
        int left = Math.Max(place % Wide - reach, 2), right = Math.Min(place % Wide + reach, Wide - 3);
        int top = Math.Max(place / Wide - reach, 2), bottom = Math.Min(place / Wide + reach, Deep - 3);
        return (top + dice.Below(bottom - top + 1)) * Wide + left + dice.Below(right - left + 1);
    }

    void Lay(int kind, int place)
    {
        short thing = (short)things.Count;
        things.Add(new Thing { Kind = (short)kind, Cell = (short)place });
        foreach (var (x, y) in Disc)
        {
            int cell = place + y * Wide + x;
            int height = heights[cell];
            if (height > 0) Look(stacks[cell * Highest + height - 1]).CellsInSight--;
            stacks[cell * Highest + height] = thing;
            heights[cell]++;
            Look(thing).CellsInSight++;
        }
    }

    public void Take(int thing)
    {
        ref var taken = ref Look(thing);
        taken.Gone = true;
        taken.CellsInSight = 0;
        foreach (var (x, y) in Disc)
        {
            int cell = taken.Cell + y * Wide + x;
            var stack = stacks.AsSpan(cell * Highest, heights[cell]);
            int at = stack.IndexOf((short)thing);
            if (at < 0) continue;
            bool wasOnTop = at == stack.Length - 1;
            stack[(at + 1)..].CopyTo(stack[at..]);
            if (--heights[cell] > 0 && wasOnTop) Look(stack[at - 1]).CellsInSight++;
        }
    }

    ref Thing Look(int thing) => ref CollectionsMarshal.AsSpan(things)[thing];
}
