namespace Tumbletray.Levels;

/// <summary>
/// Defines how difficult each level after the hand-made ones is. Ten levels form a wave: after some easy ones comes a hard one in the
/// middle, then easy ones again and the hardest one at the end. Heaps get larger and deeper with the level number. The targets, look-alikes
/// and kinds are then adjusted until the chance to win is right.
/// </summary>
static class DifficultyCurve
{
    /// <summary>The theme of a level, such as a deep heap or many look-alikes.</summary>
    public sealed record Theme(string Name, float HeapSize = 1, int Kinds = 14, int LookAlikes = 2, int Boxes = 0, bool HasSurprise = false);

    /// <param name="Chance">The simulated player's chance to win at the first try.</param>
    /// <param name="ObjectCount">The number of all objects in the level, including those in boxes.</param>
    public readonly record struct LevelSpec(
        int Grade, float Chance, Theme Theme, int ObjectCount, int TargetCount, int TargetSets, int KindCount, int LookAlikeCount);

    static readonly Theme[] Themes =
    [
        new("deep", HeapSize: 1.2f, Kinds: 12),
        new("quick", HeapSize: 0.85f, Kinds: 12),
        new("colourful", Kinds: 18),
        new("alike", LookAlikes: 7),
        new("surprise", LookAlikes: 4, HasSurprise: true),
        new("box", Boxes: 1),
        new("boxes", HeapSize: 1.1f, Kinds: 12, Boxes: 2),
    ];

    static readonly (int Grade, float Chance)[] Wave =
    [
        (1, 0.92f), (1, 0.90f), (1, 0.88f), (1, 0.85f), (2, 0.78f),
        (1, 0.92f), (1, 0.88f), (1, 0.86f), (1, 0.83f), (3, 0.68f),
    ];

    /// <summary>
    /// The share of levels that are won in time when the tray doesn't fill up. Most levels are lost because of a full tray.
    /// </summary>
    const float InTimeShare = 0.98f;

    const int MinObjects = 81, MinKinds = 11;

    /// <summary>
    /// The progress of a level on a logarithmic scale, from 0 for the first generated level to 1 for the last. Level 1000 is about halfway.
    /// </summary>
    public static float ProgressAt(int level) => MathF.Log((float)level / FirstLevels.Count) / MathF.Log((float)LevelFiles.LastLevel / FirstLevels.Count);

    public static LevelSpec SpecFor(int level, ref Dice dice)
    {
        var (grade, chance) = Wave[(level - 1) % Wave.Length];
        float progress = ProgressAt(level);

        var theme = Themes[dice.Below(Themes.Length)];
        int targets = Math.Max(Math.Min(grade, 2) + 1 + dice.Below(2), theme.Boxes + 1);
        int targetSets = 2 * targets + dice.Below(3);
        // Easy levels also have fewer look-alikes.
        int lookAlikes = (int)((theme.LookAlikes + 3 * progress) * Math.Min(1, 6 * (1 - chance)));
        int kinds = theme.Kinds + grade + (int)(4 * progress) + dice.Below(3);
        int objects = (int)(theme.HeapSize * (99 + 15 * progress + 15 * (grade - 1)));

        // If the level is too hard, the heap is reduced last. If it is too easy, only the heap grows.
        float neededChance = chance / InTimeShare;
        while (TrayChance() < neededChance)
            if (targetSets > targets + 1) targetSets--;
            else if (lookAlikes > theme.LookAlikes / 2) lookAlikes--;
            else if (kinds > MinKinds) kinds--;
            else if (objects > MinObjects) objects -= 3;
            else break;
        while (objects < theme.HeapSize * 130 && TrayChance() > neededChance) objects += 3;
        return new LevelSpec(grade, chance, theme, objects, targets, targetSets, kinds, lookAlikes);

        // The chance that the tray doesn't fill up, with the numbers chosen so far.
        float TrayChance()
        {
            int lookAlikeSets = lookAlikes * (objects / 3 - targetSets) / (kinds - targets);
            return new Difficulty(objects, targetSets, lookAlikeSets, kinds, ReachedLevel.GroundRiseOf(level, grade), progress).TrayChance;
        }
    }
}
