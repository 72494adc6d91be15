namespace Tumbletray.Game;

/// <summary>
/// The tables and models that start-up loads: those of the core game, followed by those of each <see cref="FeaturePack"/>. Everything else
/// that a model takes part in is declared by the model, and <see cref="Participants"/> finds it.
/// </summary>
static class FeatureList
{
    /// <summary>
    /// Actions that start loading tables. All tables have been loaded or have failed before the first model is initialised.
    /// </summary>
    public static readonly IReadOnlyList<Action> Tables =
    [
        () => LanguageController.Instance.LoadLanguageConfigs(),
        () => KXOPSMgr.Instance.LoadSchedule(),
        () => GuideController.Instance.LoadGuideConfig(),
        () => GuideController.Instance.LoadGuideConfigActivite(),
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
        () => HomeContoller.Instance.LoadHomesConfigs(),
        () => ItemContoller.Instance.LoadItemConfigdb(),
        () => TeamController.Instance.LoadForbiddenWorConfigDB(),
        () => CommonController.Instance.LoadCommonConfigs(),
        () => EndlessAdvController.Instance.LoadEndlessAdvConfigs(),
        () => EndlessAdvController.Instance.LoadEndlessAdvStageConfigs(),
        () => UserController.Instance.LoadUserNameConfigDB(),
        () => RewardListContoller.Instance.LoadRewardListConfigDBs(),
        () => HomeClothContoller.Instance.LoadHomeCloth(),
        .. FeaturePack.All.SelectMany(static pack => pack.Tables),
    ];

    /// <summary>The models, in the order in which they are initialised. A model may rely on those before it.</summary>
    public static readonly IReadOnlyList<Func<IModel>> Models =
    [
        () => UserModel.Instance,
        () => ScheduleModel.Instance,
        () => SetModel.Instance,
        () => CommonModel.Instance,
        () => MailModel.Instance,
        () => HomeModel.Instance,
        () => LevelItemModel.Instance,
        () => GuideModel.Instance,
        () => LevelModel.Instance,
        () => EndlessAdvModel.Instance,
        () => HomeClothModel.Instance,
        .. FeaturePack.All.SelectMany(static pack => pack.Models),
    ];

    /// <summary>Preparations that run once all models are initialised.</summary>
    public static readonly IReadOnlyList<Action> WarmUps = [() => PhysicsWorld.WarmUp(), .. FeaturePack.All.SelectMany(static pack => pack.WarmUps)];
}
