namespace Tumbletray.Game;

/// <summary>What start-up brings to life. A new table or model adds its line here; all else follows from that.</summary>
static class Features
{
    /// <summary>Each starts loading tables and returns. All have ended before the first model begins.</summary>
    public static readonly IReadOnlyList<Action> Tables =
    [
        () => LanguageController.Instance.LoadLanguageConfigs(),
        () => ItemContoller.Instance.LoadItemConfigdb(),
        () => LevelController.Instance.LoadLevelWuxian(),
        () => LevelController.Instance.LoadLevelGroup(),
        () => LevelController.Instance.LoadEndlessLevel(),
        () => LevelController.Instance.LoadBoxLevelConfig(),
        () => LevelController.Instance.LoadLevelModeConfigDBs(),
        () => LevelController.Instance.LoadLeveLunckModeConfigDBs(),
        () => LevelController.Instance.LoadLeveDefaultModeConfigDBs(),
        () => LevelController.Instance.LoadLevelDiffGradeDBs(),
        () => LevelController.Instance.LoadCollectModelConfigDBs(),
        () => LevelController.Instance.LoadLevelChallengs(),
        () => LevelController.Instance.LoadElementCoeffs(),
        () => LevelItemController.Instance.LoadLevelItemcnfs(),
        () => LevelItemController.Instance.LoadLevelWuxianItemcnfs(),
    ];

    /// <summary>In this order; a model may rely on those before it.</summary>
    public static readonly IReadOnlyList<Func<IModel>> Models =
    [
        () => UserModel.Instance,
        () => SetModel.Instance,
        () => CommonModel.Instance,
        () => LevelItemModel.Instance,
        () => LevelModel.Instance,
    ];

    /// <summary>What starts when all models are there.</summary>
    public static readonly IReadOnlyList<Action> Services = [];

    /// <summary>What a won level moves on, in this order, when the player has come to the next one.</summary>
    public static readonly IReadOnlyList<Action> LevelWon = [];
}
