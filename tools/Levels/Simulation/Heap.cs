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
    const int Width = 24, Depth = 31, MaxLayers = 40, MiddleCell = Depth / 2 * Width + Width / 2;

    /// <summary>The chance that an object rolls down into a gap, for each layer of the edges' height.</summary>
    const float RollChance = 0.4f;

    static readonly (int X, int Y)[] Disc =
    [
        .. from y in Enumerable.Range(-2, 5) from x in Enumerable.Range(-2, 5) where x * x + y * y < 7 select (x, y),
    ];

    readonly short[] stacks = new short[Width * Depth * MaxLayers];
    readonly byte[] heights = new byte[Width * Depth];
    readonly List<HeapObject> objects = [];

    public struct HeapObject
    {
        public short Kind;
        public short Cell;
        public byte VisibleCells;
        public bool IsTaken;

        /// <summary>Whether enough of the object is visible to tap it.</summary>
        public readonly bool IsVisible => VisibleCells * 5 >= Disc.Length;
    }

    public ReadOnlySpan<HeapObject> Objects => CollectionsMarshal.AsSpan(objects);

    /// <summary>Drops an object anywhere on the board.</summary>
    public void Drop(int kind, ref Dice dice) => Drop(kind, MiddleCell, Depth, ref dice);

    /// <summary>Drops an object near a cell. It comes to rest at the lowest of a few random spots.</summary>
    public void Drop(int kind, int cell, int reach, ref Dice dice)
    {
        int best = 0;
        float lowest = float.MaxValue;
        for (int attempt = 0; attempt < 4; attempt++)
        {
            int candidate = RandomCellNear(cell, reach, ref dice);
            float height = Disc.Length * GroundHeightAt(candidate);
            foreach (var (x, y) in Disc) height += heights[candidate + y * Width + x];
            if (height < lowest)
            {
                best = candidate;
                lowest = height;
            }
        }
        objects.Add(new HeapObject { Kind = (short)kind });
        Place(objects.Count - 1, best);
    }

    public static int RandomCell(ref Dice dice) => RandomCellNear(MiddleCell, Depth, ref dice);

    static int RandomCellNear(int cell, int reach, ref Dice dice)
    {
        int left = Math.Max(cell % Width - reach, 2);
        int right = Math.Min(cell % Width + reach, Width - 3);
        int top = Math.Max(cell / Width - reach, 2);
        int bottom = Math.Min(cell / Width + reach, Depth - 3);
        return (top + dice.Below(bottom - top + 1)) * Width + left + dice.Below(right - left + 1);
    }

    float GroundHeightAt(int cell) => rise * MathF.Max(MathF.Abs(2f * (cell % Width) / Width - 1), MathF.Abs(2f * (cell / Width) / Depth - 1));

    void Place(int index, int middle)
    {
        StateOf(index).Cell = (short)middle;
        foreach (var (x, y) in Disc)
        {
            int cell = middle + y * Width + x;
            int height = heights[cell];
            if (height > 0) StateOf(stacks[cell * MaxLayers + height - 1]).VisibleCells--;
            stacks[cell * MaxLayers + height] = (short)index;
            heights[cell]++;
            StateOf(index).VisibleCells++;
        }
    }

    public void Take(int index, ref Dice dice)
    {
        Lift(index);
        StateOf(index).IsTaken = true;
        RollInto(Objects[index].Cell, ref dice);
    }

    /// <summary>Sometimes lets an uncovered object from higher up the slope roll down into a gap.</summary>
    void RollInto(int gap, ref Dice dice)
    {
        if (!dice.Chance(RollChance * rise)) return;
        for (int attempt = 0; attempt < 12; attempt++)
        {
            int other = dice.Below(objects.Count);
            if (Objects[other].IsTaken || Objects[other].VisibleCells < Disc.Length || GroundHeightAt(Objects[other].Cell) <= GroundHeightAt(gap)) continue;
            Lift(other);
            Place(other, gap);
            return;
        }
    }

    void Lift(int index)
    {
        ref var lifted = ref StateOf(index);
        lifted.VisibleCells = 0;
        foreach (var (x, y) in Disc)
        {
            int cell = lifted.Cell + y * Width + x;
            var stack = stacks.AsSpan(cell * MaxLayers, heights[cell]);
            int layer = stack.IndexOf((short)index);
            if (layer < 0) continue;
            bool wasOnTop = layer == stack.Length - 1;
            stack[(layer + 1)..].CopyTo(stack[layer..]);
            if (--heights[cell] > 0 && wasOnTop) StateOf(stack[layer - 1]).VisibleCells++;
        }
    }

    ref HeapObject StateOf(int index) => ref CollectionsMarshal.AsSpan(objects)[index];
}
