using System.Runtime.InteropServices;

namespace Tumbletray.Levels;

/// <summary>
/// A simplified heap, seen from above. Each object covers a disc of small cells and hides what lies below it. The board is a bowl: objects
/// come to rest where it is low, and when one is taken, another may roll down into the gap.
/// </summary>
/// <param name="rise">The height of the board's edges, in layers of objects.</param>
sealed class Heap(float rise)
{
    // The size of the board in cells. An object is five cells wide, so as many fit side by side as on the game's real board.
    const int Wide = 24, Deep = 31, Highest = 40, Middle = Deep / 2 * Wide + Wide / 2;

    /// <summary>The chance that an object rolls down into a gap, for each layer of the edges' height.</summary>
    const float Roll = 0.4f;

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

        /// <summary>Whether enough of the object is visible to tap it.</summary>
        public readonly bool InSight => CellsInSight * 5 >= Disc.Length;
    }

    public ReadOnlySpan<Thing> Things => CollectionsMarshal.AsSpan(things);

    /// <summary>Drops an object anywhere on the board.</summary>
    public void Drop(int kind, ref Dice dice) => Drop(kind, Middle, Deep, ref dice);

    /// <summary>Drops an object near a place. It comes to rest at the lowest of a few random spots.</summary>
    public void Drop(int kind, int place, int reach, ref Dice dice)
    {
        int best = 0;
        float lowest = float.MaxValue;
        for (int attempt = 0; attempt < 4; attempt++)
        {
            int spot = Near(place, reach, ref dice);
            float height = Disc.Length * GroundAt(spot);
            foreach (var (x, y) in Disc) height += heights[spot + y * Wide + x];
            if (height < lowest)
            {
                best = spot;
                lowest = height;
            }
        }
        things.Add(new Thing { Kind = (short)kind });
        Lay(things.Count - 1, best);
    }

    public static int AnyPlace(ref Dice dice) => Near(Middle, Deep, ref dice);

    static int Near(int place, int reach, ref Dice dice)
    {
        int left = Math.Max(place % Wide - reach, 2), right = Math.Min(place % Wide + reach, Wide - 3);
        int top = Math.Max(place / Wide - reach, 2), bottom = Math.Min(place / Wide + reach, Deep - 3);
        return (top + dice.Below(bottom - top + 1)) * Wide + left + dice.Below(right - left + 1);
    }

    float GroundAt(int cell) => rise * MathF.Max(MathF.Abs(2f * (cell % Wide) / Wide - 1), MathF.Abs(2f * (cell / Wide) / Deep - 1));

    void Lay(int thing, int place)
    {
        Look(thing).Cell = (short)place;
        foreach (var (x, y) in Disc)
        {
            int cell = place + y * Wide + x;
            int height = heights[cell];
            if (height > 0) Look(stacks[cell * Highest + height - 1]).CellsInSight--;
            stacks[cell * Highest + height] = (short)thing;
            heights[cell]++;
            Look(thing).CellsInSight++;
        }
    }

    public void Take(int thing, ref Dice dice)
    {
        Lift(thing);
        Look(thing).Gone = true;
        RollInto(Things[thing].Cell, ref dice);
    }

    /// <summary>Sometimes lets an uncovered object from higher up the slope roll down into a gap.</summary>
    void RollInto(int gap, ref Dice dice)
    {
        if (!dice.Chance(Roll * rise)) return;
        for (int attempt = 0; attempt < 12; attempt++)
        {
            int other = dice.Below(things.Count);
            if (Things[other].Gone || Things[other].CellsInSight < Disc.Length || GroundAt(Things[other].Cell) <= GroundAt(gap)) continue;
            Lift(other);
            Lay(other, gap);
            return;
        }
    }

    void Lift(int thing)
    {
        ref var taken = ref Look(thing);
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
