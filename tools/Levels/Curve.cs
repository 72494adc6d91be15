namespace Tumbletray.Levels;

/// <summary>
/// Defines how difficult each level after the hand-made ones is. Ten levels form a wave: after some easy ones comes a hard one in the
/// middle, then easy ones again and the hardest one at the end. Heaps get larger and deeper with the level number. The targets, look-alikes
/// and kinds are then adjusted until the chance to win is right.
/// </summary>
static class Curve
{
    /// <summary>The theme of a level, such as a deep heap or many look-alikes.</summary>
    public sealed record Mood(string Name, float Heap = 1, int Kinds = 14, int LookAlikes = 2, int Boxes = 0, bool Surprise = false);

    /// <param name="Chance">The simulated player's chance to win at the first try.</param>
    /// <param name="Things">The number of all objects in the level, including those in boxes.</param>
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

    /// <summary>
    /// The share of levels that are won in time when the tray doesn't fill up. Most levels are lost because of a full tray.
    /// </summary>
    const float InTime = 0.98f;

    const int FewestThings = 81, FewestKinds = 11;

    /// <summary>
    /// The progress of a level on a logarithmic scale, from 0 for the first generated level to 1 for the last. Level 1000 is about halfway.
    /// </summary>
    public static float WayTo(int level) => MathF.Log((float)level / FirstLevels.Count) / MathF.Log((float)LevelFiles.LastLevel / FirstLevels.Count);

    public static Wish At(int level, ref Dice dice)
    {
        var (grade, chance) = Wave[(level - 1) % Wave.Length];
        float way = WayTo(level);

        var mood = Moods[dice.Below(Moods.Length)];
        int targets = Math.Max(Math.Min(grade, 2) + 1 + dice.Below(2), mood.Boxes + 1);
        int targetSets = 2 * targets + dice.Below(3);
        // Easy levels also have fewer look-alikes.
        int lookAlikes = (int)((mood.LookAlikes + 3 * way) * Math.Min(1, 6 * (1 - chance)));
        int kinds = mood.Kinds + grade + (int)(4 * way) + dice.Below(3);
        int things = (int)(mood.Heap * (99 + 15 * way + 15 * (grade - 1)));

        // If the level is too hard, the heap is reduced last. If it is too easy, only the heap grows.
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
            return new Difficulty(things, targetSets, lookAlikeSets, kinds, LevelModel.GroundRiseOf(level, grade), way).TrayChance;
        }
    }
}
