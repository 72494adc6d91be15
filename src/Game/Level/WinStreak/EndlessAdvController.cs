namespace Tumbletray.Game;

/// <summary>Winning streaks: the reward of each stage, and the boosters on the way to it.</summary>
public sealed class EndlessAdvController : BaseController<EndlessAdvController>
{
    List<EndlessAdvConfigDB> endlessAdvConfigDBs = [];
    List<EndlessAdvStageConfigDB> _endlessAdvStageConfigs = [];

    public void LoadEndlessAdvConfigs() => LoadTable<List<EndlessAdvConfigDB>>("EndlessAdvConfig.json", table => endlessAdvConfigDBs = table);

    public void LoadEndlessAdvStageConfigs() =>
        LoadTable<List<EndlessAdvStageConfigDB>>("EndlessAdvStageConfig.json", table => _endlessAdvStageConfigs = table);

    public List<EndlessAdvConfigDB> GetendlessAdvDB() => endlessAdvConfigDBs;

    public int MaxStage() => endlessAdvConfigDBs.Count;

    /// <summary>After the last stage the first one comes again.</summary>
    public EndlessAdvConfigDB? GetStagetConfig(int stagelevel) =>
        endlessAdvConfigDBs.Find(stage => stage.StageLevel == (stagelevel - 1) % MaxStage() + 1);

    /// <summary>The boosters for a streak of so many wins.</summary>
    public EndlessAdvStageConfigDB? GetStagetEnddvConfig(int passTime) => _endlessAdvStageConfigs.Find(row => row.PassLevelNums == passTime);
}
