using ProtoBufData;

namespace Tumbletray.Levels;

/// <summary>Generates every level and the boxes in them, with the same result each time.</summary>
sealed class LevelGenerator
{
    readonly ObjectCatalogue catalogue;
    readonly KindUnlocks unlocks;

    public IReadOnlyList<LevelBoxConfig> Boxes { get; }

    public LevelGenerator(ObjectCatalogue catalogue)
    {
        this.catalogue = catalogue;
        unlocks = new KindUnlocks(catalogue);
        Boxes = BoxMaker.Make(catalogue, unlocks);
    }

    public LevelCnf Make(int number)
    {
        var level = new LevelCnf { ID = number.ToString(), L = (uint)number };
        int grade = number <= FirstLevels.Count ? FirstLevels.Compose(level) : Compose(level);
        level.D = grade.ToString();

        // Players who fail get an easier board: soon in a normal level, later in a hard one.
        level.E = (uint)grade + 1;
        level.A = (uint)(100 - 10 * grade);
        level.M1 = 0.8f;
        level.M2 = 1;
        level.M3 = 1.1f;
        level.M4 = 1.2f;
        return level;
    }

    int Compose(LevelCnf level)
    {
        var dice = new Dice(level.L);
        var spec = DifficultyCurve.SpecFor((int)level.L, ref dice);
        Compose(level, spec, ref dice);
        return spec.Grade;
    }

    /// <summary>Fills a level so that it matches a wish, and returns its difficulty.</summary>
    public Difficulty Compose(LevelCnf level, DifficultyCurve.LevelSpec spec, ref Dice dice)
    {
        int number = (int)level.L;
        level.V = spec.Theme.Name;

        int[] kinds = [.. Enumerable.Range(0, unlocks.KindsMet(number))];
        dice.Shuffle<int>(kinds);
        // A kind that is new in this level becomes a target.
        int[] availableKinds = kinds.OrderByDescending(kind => unlocks.FirstLevelWith(kind) == number).ToArray();
        var composition = new Composition(catalogue, level, spec, availableKinds);

        var boxes = Boxes.Where(box => box.L <= number).ToArray();
        dice.Shuffle<LevelBoxConfig>(boxes);
        foreach (var box in boxes.DistinctBy(box => box.Cm).Take(spec.Theme.Boxes)) composition.AddBox(box);
        if (spec.Theme.HasSurprise && unlocks.FamiliesMet(number) is { Length: > 0 } families)
            composition.AddFamily(families[dice.Below(families.Length)]);
        composition.AddTargets();
        composition.AddContents();
        return composition.SetSeconds();
    }
}
