namespace Tumbletray.Levels;

/// <summary>
/// Defines in which level players meet each kind for the first time. The first levels introduce kinds as planned. After that, new ones come
/// quickly at first and then more and more slowly, until all are known.
/// </summary>
sealed class KindUnlocks
{
    readonly ObjectCatalogue catalogue;
    readonly int[] firstLevels;

    public KindUnlocks(ObjectCatalogue catalogue)
    {
        this.catalogue = catalogue;
        firstLevels = new int[catalogue.OrdinaryCount];
        int plannedKinds = 0;
        for (; FirstLevels.LevelWith(catalogue.Names[plannedKinds]) is > 0 and int level; plannedKinds++) firstLevels[plannedKinds] = level;
        for (int kind = plannedKinds; kind < firstLevels.Length; kind++)
            firstLevels[kind] = FirstLevels.Count + (int)Math.Ceiling(Math.Pow(kind - plannedKinds + 1, 1.87));
    }

    public int FirstLevelWith(int kind) => firstLevels[kind];

    public int KindsMet(int level) => firstLevels.Count(firstLevel => firstLevel <= level);

    /// <summary>The families of look-alikes of which players have met every member.</summary>
    public string[] FamiliesMet(int level) =>
        [.. catalogue.Families.Where(family => family.Value.All(kind => firstLevels[kind] <= level)).Select(family => family.Key)];
}
