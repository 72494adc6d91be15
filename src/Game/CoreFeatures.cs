/*
 * Names the core game's table loaders, models and warm-up steps in three lists that override those
 * of the base class. Building the lists runs none of this work: each entry is a lambda, so a
 * singleton's Instance is read only when the entry is called. A new core table or model needs an
 * entry here to be reached through these lists.
 */
namespace Tumbletray.Game;

/// <summary>The list of what belongs to the core game itself.</summary>
sealed class CoreFeatures : FeatureList
{
    /// <summary>
    /// One entry for each load method, not for each class: BoosterTables stands here twice because
    /// it has two tables to load, and naming only one would leave the other out.
    /// </summary>
    public override IReadOnlyList<Action> Tables { get; } =
    [
        () => LanguageController.Instance.LoadLanguageConfigs(),
        () => ScheduleTable.Instance.LoadSchedule(),
        () => TutorialTables.Instance.LoadGuideConfig(),
        () => TutorialTables.Instance.LoadGuideConfigActivite(),
        () => LevelTables.Instance.LoadLevelWuxian(),
        () => LevelTables.Instance.LoadLevelGroup(),
        () => LevelTables.Instance.LoadEndlessLevel(),
        () => LevelTables.Instance.LoadBoxes(),
        () => LevelTables.Instance.LoadLevelModeConfigDBs(),
        () => LevelTables.Instance.LoadLeveLunckModeConfigDBs(),
        () => LevelTables.Instance.LoadLeveDefaultModeConfigDBs(),
        () => LevelTables.Instance.LoadLevelDiffGradeDBs(),
        () => LevelTables.Instance.LoadCollectModelConfigDBs(),
        () => LevelTables.Instance.LoadLevelChallengs(),
        () => LevelTables.Instance.LoadElementCoeffs(),
        () => BoosterTables.Instance.LoadLevelItemcnfs(),
        () => BoosterTables.Instance.LoadLevelWuxianItemcnfs(),
        () => HomeTables.Instance.LoadHomesConfigs(),
        () => ItemTable.Instance.LoadItemConfigdb(),
        () => WritingRules.Instance.LoadForbiddenWorConfigDB(),
        () => ObjectSizes.Instance.LoadCommonConfigs(),
        () => WinningStreakTables.Instance.LoadEndlessAdvConfigs(),
        () => WinningStreakTables.Instance.LoadEndlessAdvStageConfigs(),
        () => OpponentNames.Instance.LoadUserNameConfigDB(),
        () => RewardListContoller.Instance.LoadRewardListConfigDBs(),
        () => MakeoverTables.Instance.LoadHomeCloth(),
    ];

    /// <summary>
    /// Unlike the loaders, these entries return something: the caller gets each model as an IModel
    /// to work with.
    /// </summary>
    public override IReadOnlyList<Func<IModel>> Models { get; } =
    [
        () => UserModel.Instance,
        () => ScheduleModel.Instance,
        () => SettingsModel.Instance,
        () => PlayerHistory.Instance,
        () => MailModel.Instance,
        () => HomeModel.Instance,
        () => BoosterModel.Instance,
        () => TutorialModel.Instance,
        () => ReachedLevel.Instance,
        () => WinningStreakModel.Instance,
        () => MakeoverModel.Instance,
    ];

    /// <summary>
    /// Wrapped in a lambda so that creating this object doesn't already start the physics warm-up.
    /// </summary>
    public override IReadOnlyList<Action> WarmUps { get; } = [() => PhysicsWorld.WarmUp()];
}
