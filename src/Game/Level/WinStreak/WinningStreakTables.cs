namespace Tumbletray.Game;

/// <summary>The tables of winning streaks: the contents of each chest, and the boosters on the way to it.</summary>
public sealed class EndlessAdvController : BaseController<EndlessAdvController> // alias WinningStreakTables
{
    /// <summary>The contents of each chest.</summary>
    List<EndlessAdvConfigDB> chests = [];

    /// <summary>The boosters for each length of a streak.</summary>
    List<EndlessAdvStageConfigDB> streakBoosters = [];

    public void LoadEndlessAdvConfigs() => LoadTable<List<EndlessAdvConfigDB>>("EndlessAdvConfig.json", table => chests = table);

    public void LoadEndlessAdvStageConfigs() =>
        LoadTable<List<EndlessAdvStageConfigDB>>("EndlessAdvStageConfig.json", table => streakBoosters = table);

    public List<EndlessAdvConfigDB> GetendlessAdvDB() => chests;

    public int MaxStage() => chests.Count;

    /// <summary>Returns the row of a chest by its number. After the last chest, the first one follows.</summary>
    public EndlessAdvConfigDB? FindChest(int chestNumber) =>
        chests.Find(chest => chest.StageLevel == (chestNumber - 1) % MaxStage() + 1);

    /// <summary>Returns the boosters for a streak of the given number of wins.</summary>
    public EndlessAdvStageConfigDB? FindBoosters(int wins) => streakBoosters.Find(row => row.PassLevelNums == wins);

    [Obsolete("Use FindChest")] public EndlessAdvConfigDB? GetStagetConfig(int chestNumber) => FindChest(chestNumber);
    [Obsolete("Use FindBoosters")] public EndlessAdvStageConfigDB? GetStagetEnddvConfig(int wins) => FindBoosters(wins);
}
