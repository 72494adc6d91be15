namespace Tumbletray.Levels;

/// <summary>
/// How hard each level after the first ones is meant to be. Ten levels make a wave: relief after the last peak,
/// a climb to a hard level in the middle, a breath, a second climb and the peak. Heaps grow and look-alikes gather
/// as the player goes on; the seconds make up for what the heap leaves to the wanted chance.
/// </summary>
static class Curve
{
    /// <summary>What makes a level special.</summary>
    public sealed record Mood(string Name, float Heap = 1, int Kinds = 16, int LookAlikes = 2, int Boxes = 0, bool Surprise = false);

    /// <param name="Chance">To win at the first try, for the simulated player.</param>
    /// <param name="Things">All that has to lie on the board at some time.</param>
    public readonly record struct Wish(int Grade, float Chance, Mood Mood, int Things, int Targets, int TargetSets, int Kinds, int LookAlikes);

    static readonly Mood[] Moods =
    [
        new("deep", Heap: 1.2f, Kinds: 14),
        new("quick", Heap: 0.85f, Kinds: 13),
        new("colourful", Kinds: 19),
        new("alike", LookAlikes: 7),
        new("surprise", LookAlikes: 4, Surprise: true),
        new("box", Boxes: 1),
        new("boxes", Heap: 1.1f, Kinds: 14, Boxes: 2),
    ];

    static readonly (int Grade, float Chance)[] Wave =
    [
        (1, 0.92f), (1, 0.90f), (1, 0.88f), (1, 0.85f), (2, 0.78f),
        (1, 0.92f), (1, 0.88f), (1, 0.86f), (1, 0.83f), (3, 0.66f),
    ];

    // Fewer things leave holes on the board.
    const int FullBoard = 87;

    public static Wish At(int level, ref Dice dice)
    {
        var (grade, chance) = Wave[(level - 1) % Wave.Length];
        // 0 for the first of these levels, 1 for the last; half of the way is done after a thousand.
        float way = MathF.Log((float)level / FirstLevels.Count) / MathF.Log((float)LevelFiles.LastLevel / FirstLevels.Count);

        var mood = Moods[dice.Below(Moods.Length)];
        int targets = Math.Max(Math.Min(grade, 2) + 1 + dice.Below(2), mood.Boxes + 1);
        // A deep heap hides enough: the hardest levels ask for no more than hard ones.
        int more = Math.Min(grade, 2) - 1;
        int targetSets = 2 * targets + more + dice.Below(3);
        // Relief is also for the eyes.
        int lookAlikes = (int)((mood.LookAlikes + 5 * way) * Math.Min(1, 6 * (1 - chance)));
        // The tray may have most of the trouble, never all of it.
        int bearable = new Difficulty(0, targetSets, 2 * lookAlikes).RoomFor(1 - 0.75f * (1 - chance));
        int things = (int)(mood.Heap * (100 + 35 * way + 12 * more));
        return new Wish(grade, chance, mood, Math.Clamp(bearable, FullBoard, Math.Max(things, FullBoard)), targets, targetSets,
            Kinds: mood.Kinds + grade + (int)(6 * way) + dice.Below(3), lookAlikes);
    }
}
