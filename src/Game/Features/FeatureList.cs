namespace Tumbletray.Game;

/// <summary>
/// The tables and models that start-up loads. A new table or model adds its line here, or in its project's <see cref="FeaturePack"/> if it
/// belongs to a live event. Everything else that a feature takes part in is declared by its model, and <see cref="Features"/> finds it.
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
        () => ShopController.Instance.LoadShopConfig(),
        () => ShopController.Instance.LoadShopPurchaseConfig(),
        () => PassController.Instance.LoadPassKeyNumDB(),
        () => PassController.Instance.LoadFreePassportDB(),
        () => PassController.Instance.LoadPayPassportDB(),
        () => ItemContoller.Instance.LoadItemConfigdb(),
        () => TeamController.Instance.LoadForbiddenWorConfigDB(),
        () => EarGameController.Instance.LoadAreasConfigs(),
        () => CommonController.Instance.LoadCommonConfigs(),
        () => SignChestController.Instance.LoadSignConfigs(),
        () => EndlessAdvController.Instance.LoadEndlessAdvConfigs(),
        () => EndlessAdvController.Instance.LoadEndlessAdvStageConfigs(),
        () => SignController.Instance.LoadSignConfign(),
        () => GiftController.Instance.LoadGiftConfigDB(),
        () => GiftController.Instance.LoadGiftAllConfigDBs(),
        () => TurntableController.Instance.LoadTurntableConfig(),
        () => WeeklyGiftController.Instance.LoadWeeklyConfig(),
        () => GoldMonthlyCardController.Instance.LoadGlodMonthlyCardConfig(),
        () => TaskDailyContoller.Instance.LoadTaskDayliyConfigDB(),
        () => UserController.Instance.LoadUserNameConfigDB(),
        () => RewardListContoller.Instance.LoadRewardListConfigDBs(),
        () => HomeClothContoller.Instance.LoadHomeCloth(),
        () => NewDailyController.Instance.LoadDailyConfigs(),
        .. FeaturePack.Events?.Tables ?? [],
    ];

    /// <summary>The models, in the order in which they are initialised. A model may rely on those before it.</summary>
    public static readonly IReadOnlyList<Func<IModel>> Models =
    [
        () => UserModel.Instance,
        () => ScheduleModel.Instance,
        () => SetModel.Instance,
        () => CommonModel.Instance,
        () => MailModel.Instance,
        () => AreaModel.Instance,
        () => HomeModel.Instance,
        () => TaskDailyModel.Instance,
        () => ShopModel.Instance,
        () => SignChestModel.Instance,
        () => PassModel.Instance,
        () => LevelItemModel.Instance,
        () => GuideModel.Instance,
        () => LevelModel.Instance,
        () => EarGameModel.Instance,
        () => EndlessAdvModel.Instance,
        () => SignModel.Instance,
        () => GiftModel.Instance,
        () => VideoMeterModel.Instance,
        () => WeeklyGiftModel.Instance,
        () => WelcomBackModel.Instance,
        () => WeekendBagModel.Instance,
        () => GoldMonthlyCardModel.Instance,
        () => HallRankModel.Instance,
        () => GiftOfferModel.Instance,
        () => BigSale.Instance,
        () => NoAdsOffers.Instance,
        () => RemoveAdGift.Instance,
        () => HomeClothModel.Instance,
        () => CoinReserveModel.Instance,
        () => NewDailyModel.Instance,
        () => TeamLvModel.Instance,
        () => TurnTableNewModel.Instance,
        () => TeamDailyReward.Instance,
        () => TeamModel.Instance,
        .. FeaturePack.Events?.Models ?? [],
    ];

    /// <summary>Preparations that run once all models are initialised.</summary>
    public static readonly IReadOnlyList<Action> WarmUps = [() => PhysicsWorld.WarmUp(), BannerSetManger.Start];
}
