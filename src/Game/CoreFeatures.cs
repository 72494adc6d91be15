namespace Tumbletray.Game;

/// <summary>The list of what belongs to the core game itself.</summary>
sealed class CoreFeatures : FeatureList
{
    public override IReadOnlyList<Action> Tables { get; } =
    [
        () => LanguageController.Instance.LoadLanguageConfigs(),
        () => ScheduleTable.Instance.LoadSchedule(),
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
    ];

    public override IReadOnlyList<Func<IModel>> Models { get; } =
    [
        () => UserModel.Instance,
        () => ScheduleModel.Instance,
        () => SetModel.Instance,
        () => CommonModel.Instance,
        () => MailModel.Instance,
        () => HomeModel.Instance,
        () => BoosterModel.Instance,
        () => GuideModel.Instance,
        () => LevelModel.Instance,
        () => WinningStreakModel.Instance,
        () => MakeoverModel.Instance,
    ];

    public override IReadOnlyList<Action> WarmUps { get; } = [() => PhysicsWorld.WarmUp()];
}
