namespace Tumbletray.Game;

public sealed partial class LevelGameContoller // alias RunningLevel
{
    /// <summary>
    /// The positions for boxes, as fractions of the board's width and depth from its middle. A single box takes the last position. Several
    /// boxes take the others first, in random order.
    /// </summary>
    static readonly Vector2[] boxPositions = [new(-0.28f, 0.16f), new(0.28f, 0.16f), new(-0.28f, -0.18f), new(0.28f, -0.18f), new(0, 0.1f)];

    readonly List<BoardBox> boxes = [];

    /// <summary>The boxes that haven't burst.</summary>
    internal IReadOnlyList<BoardBox> Boxes => boxes;

    public IEnumerable<string> NeededKeys => boxes.Where(static box => box.NeedsKeys).Select(static box => box.Plan.Key);

    /// <summary>Returns the kind of an object. Keys of boxes clear like everything else, but lightning never strikes them.</summary>
    CollectType KindOf(string name) =>
        plan.Boxes.Any(box => box.Key == name) ? ObjectKind.BoxKey : ObjectKind.Ordinary;

    /// <summary>Drops the boxes onto the board, before everything else. Returns the seconds until the other objects may fall.</summary>
    float PlaceBoxes()
    {
        const float gap = 0.16f, firstDelay = 0.3f;
        Vector2[] positions = boxes.Count == 1 ? [boxPositions[^1]] : [.. boxPositions];
        // The last position is cramped between the others, so it is used last.
        Host.Current.Random.Shuffle(positions.AsSpan(..^1));
        for (int i = 0; i < boxes.Count; i++) boxes[i].DropAt(Board.BoxPosition(positions[i % positions.Length]), gap * i);
        return boxes.Count == 0 ? 0 : firstDelay + gap * (boxes.Count - 1);
    }

    /// <summary>Throws out what a box holds, a few objects in each frame.</summary>
    internal void OpenBox(BoardBox box, IReadOnlyList<string> targets)
    {
        boxes.Remove(box);
        string[] names = box.Plan.ObjectsToSpill(plan, levelSeconds: TotalSeconds, secondsLeft: SecondsLeft, boardObjectCount: objects.Count, targets);
        var position = box.Node.WorldPosition;
        Run(Spill());

        IEnumerator<Wait> Spill()
        {
            const int perFrame = 4;
            for (int i = 0; i < names.Length; i++)
            {
                int index = i;
                CreateOrdinaryObject(names[i], boardObject => boardObject.FlyOutOfBox(position, index, names.Length));
                if (i % perFrame == perFrame - 1) yield return Wait.Frame;
            }
        }
    }
}
