namespace Tumbletray.Levels;

/// <summary>
/// How hard each level after the first ones is meant to be. Ten levels make a wave: relief after the last peak,
/// a climb to a hard level in the middle, a breath, a second climb and the peak. Heaps grow and get
/// deeper as the player goes on; how much is asked of him makes up for what the heap leaves to the wanted chance.
/// </summary>
static class Curve
{
    /// <summary>What makes a level special.</summary>
    public sealed record Mood(string Name, float Heap = 1, int Kinds = 14, int LookAlikes = 2, int Boxes = 0, bool Surprise = false);

    /// <param name="Chance">To win at the first try, for the simulated player.</param>
    /// <param name="Things">All that has to lie on the board at some time.</param>
    public readonly record struct Wish(int Grade, float Chance, Mood Mood, int Things, int Targets, int TargetSets, int Kinds, int LookAlikes);

    static readonly Mood[] Moods =
    [
        new("deep", Heap: 1.2f, Kinds: 12),
        new("quick", Heap: 0.85f, Kinds: 12),
        new("colourful", Kinds: 18),
        new("alike", LookAlikes: 7),
        new("surprise", LookAlikes: 4, Surprise: true),
        new("box", Boxes: 1),
        new("boxes", Heap: 1.1f, Kinds: 12, Boxes: 2),
    ];

    static readonly (int Grade, float Chance)[] Wave =
    [
        (1, 0.92f), (1, 0.90f), (1, 0.88f), (1, 0.85f), (2, 0.78f),
        (1, 0.92f), (1, 0.88f), (1, 0.86f), (1, 0.83f), (3, 0.68f),
    ];

    /// <summary>Of the levels that the tray leaves to the player: what he loses, he mostly loses to the tray.</summary>
    const float InTime = 0.98f;

    const int FewestThings = 81, FewestKinds = 11;

    /// <summary>0 for the first of these levels, 1 for the last; half of the way is done after a thousand.</summary>
    public static float WayTo(int level) => MathF.Log((float)level / FirstLevels.Count) / MathF.Log((float)LevelFiles.LastLevel / FirstLevels.Count);

    public static Wish At(int level, ref Dice dice)
    {
        var (grade, chance) = Wave[(level - 1) % Wave.Length];
        float way = WayTo(level);

        var mood = Moods[dice.Below(Moods.Length)];
        int targets = Math.Max(Math.Min(grade, 2) + 1 + dice.Below(2), mood.Boxes + 1);
        int targetSets = 2 * targets + dice.Below(3);
        // Relief is also for the eyes.
        int lookAlikes = (int)((mood.LookAlikes + 3 * way) * Math.Min(1, 6 * (1 - chance)));
        int kinds = mood.Kinds + grade + (int)(4 * way) + dice.Below(3);
        int things = (int)(mood.Heap * (99 + 15 * way + 15 * (grade - 1)));

        // The heap is the last to give way to what the player can bear, and the first to grow.
        while (TrayChance() < chance / InTime)
            if (targetSets > targets + 1) targetSets--;
            else if (lookAlikes > mood.LookAlikes / 2) lookAlikes--;
            else if (kinds > FewestKinds) kinds--;
            else if (things > FewestThings) things -= 3;
            else break;
        while (things < mood.Heap * 130 && TrayChance() > chance / InTime) things += 3;
        return new Wish(grade, chance, mood, things, targets, targetSets, kinds, lookAlikes);

        float TrayChance()
        {
            int lookAlikeSets = lookAlikes * (things / 3 - targetSets) / (kinds - targets);
            return new Difficulty(things, targetSets, lookAlikeSets, kinds, LevelModel.RiseOf(level, grade), way).TrayChance;
        }
    }
}
