namespace Tumbletray.Levels;

/// <summary>
/// Defines in which level players meet each kind for the first time. The first levels introduce kinds as planned. After that, new ones come
/// quickly at first and then more and more slowly, until all are known.
/// </summary>
sealed class Progress
{
    readonly Models models;
    readonly int[] broughtAt;

    public Progress(Models models)
    {
        this.models = models;
        broughtAt = new int[models.Ordinary];
        int early = 0;
        for (; FirstLevels.LevelWith(models.Names[early]) is > 0 and int level; early++) broughtAt[early] = level;
        for (int kind = early; kind < broughtAt.Length; kind++)
            broughtAt[kind] = FirstLevels.Count + (int)Math.Ceiling(Math.Pow(kind - early + 1, 1.87));
    }

    public int LevelThatBrings(int kind) => broughtAt[kind];

    public int KindsMet(int level) => broughtAt.Count(brought => brought <= level);

    /// <summary>The groups of look-alikes of which players have met every member.</summary>
    public string[] FamiliesMet(int level) =>
        [.. models.Groups.Where(group => group.Value.All(kind => broughtAt[kind] <= level)).Select(group => group.Key)];
}
