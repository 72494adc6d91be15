using ProtoBufData;

namespace Tumbletray.Levels;

/// <summary>Makes every level and the boxes that stand in them: the same ones each time.</summary>
sealed class LevelGenerator
{
    readonly Models models;
    readonly Progress progress;

    public IReadOnlyList<LevelBoxConfig> Boxes { get; }

    public LevelGenerator(Models models)
    {
        this.models = models;
        progress = new Progress(models);
        Boxes = BoxMaker.Make(models, progress);
    }

    public LevelCnf Make(int number)
    {
        var level = new LevelCnf { ID = number.ToString(), L = (uint)number };
        int grade = number <= FirstLevels.Count ? FirstLevels.Compose(level) : Compose(level);
        level.D = grade.ToString();

        // Who fails gets help: soon on an everyday level, later on one that is meant to bite.
        level.E = (uint)grade + 1;
        level.A = (uint)(100 - 10 * grade);
        (level.M1, level.M2, level.M3, level.M4) = (0.8f, 1, 1.1f, 1.2f);
        return level;
    }

    int Compose(LevelCnf level)
    {
        var dice = new Dice(level.L);
        var wish = Curve.At((int)level.L, ref dice);
        Compose(level, wish, ref dice);
        return wish.Grade;
    }

    /// <summary>Makes a wish come true and answers how hard that is.</summary>
    public Difficulty Compose(LevelCnf level, Curve.Wish wish, ref Dice dice)
    {
        int number = (int)level.L;
        level.V = wish.Mood.Name;

        int[] pool = [.. Enumerable.Range(0, progress.KindsMet(number))];
        dice.Shuffle<int>(pool);
        // A new kind comes as a target.
        var composition = new Composition(models, level, wish, [.. pool.OrderByDescending(kind => progress.LevelThatBrings(kind) == number)]);

        var boxes = Boxes.Where(box => box.L <= number).ToArray();
        dice.Shuffle<LevelBoxConfig>(boxes);
        foreach (var box in boxes.DistinctBy(box => box.Cm).Take(wish.Mood.Boxes)) composition.AddBox(box);
        if (wish.Mood.Surprise && progress.FamiliesMet(number) is { Length: > 0 } families)
            composition.AddFamily(families[dice.Below(families.Length)]);
        composition.AddTargets();
        composition.AddContents();
        return composition.SetSeconds();
    }
}
