namespace Tumbletray.Game;

/// <summary>
/// The list of the features around the core game. To add a feature, add a line for its table and one for its model. To delete one, delete its
/// folder and these lines. Other features only use the shared folders that docs/architecture.md lists. docs/names.md translates the odd names.
/// </summary>
public sealed class GameFeatures : FeatureList
{
    public override IReadOnlyList<Action> Tables { get; } =
    [
        () => ShopController.Instance.LoadShopConfig(),
        () => ShopController.Instance.LoadShopPurchaseConfig(),
        () => PassController.Instance.LoadPassKeyNumDB(),
        () => PassController.Instance.LoadFreePassportDB(),
        () => PassController.Instance.LoadPayPassportDB(),
        () => PatientTable.Instance.LoadPatients(),
        () => SignChestController.Instance.LoadSignConfigs(),
        () => SignController.Instance.LoadSignConfign(),
        () => GiftController.Instance.LoadGiftConfigDB(),
        () => GiftController.Instance.LoadGiftAllConfigDBs(),
        () => TurntableController.Instance.LoadTurntableConfig(),
        () => WeeklyGiftController.Instance.LoadWeeklyConfig(),
        () => GoldMonthlyCardController.Instance.LoadGlodMonthlyCardConfig(),
        () => TaskDailyContoller.Instance.LoadTaskDayliyConfigDB(),
        () => NewDailyController.Instance.LoadDailyConfigs(),
    ];

    public override IReadOnlyList<Func<IModel>> Models { get; } =
    [
        () => AreaModel.Instance,
        () => TaskDailyModel.Instance,
        () => ShopModel.Instance,
        () => SignChestModel.Instance,
        () => PassModel.Instance,
        () => ClinicModel.Instance,
        () => SignModel.Instance,
        () => OfferModel.Instance,
        () => CoinLadderModel.Instance,
        () => WeeklyGiftModel.Instance,
        () => WelcomeBackModel.Instance,
        () => WeekendBagModel.Instance,
        () => GoldMonthlyCardModel.Instance,
        () => MonthlyRankingModel.Instance,
        () => TeamOfferModel.Instance,
        () => BigSale.Instance,
        () => NoAdsOffers.Instance,
        () => RemoveAdGift.Instance,
        () => PiggyBankModel.Instance,
        () => DailyEventModel.Instance,
        () => TeamLeagueModel.Instance,
        () => WheelOfTwelveModel.Instance,
        () => TeamDailyReward.Instance,
        () => TeamModel.Instance,
        () => FilmPlayer.Instance,
        () => LifeShop.Instance,
        () => ProfileFeature.Instance,
        () => RatingRequests.Instance,
    ];

    public override IReadOnlyList<Action> WarmUps { get; } = [BannerSetManger.Start];

    public override IReadOnlyDictionary<HallPhase, Type[]> HallOrder { get; } = new Dictionary<HallPhase, Type[]>
    {
        [HallPhase.Rewards] = [typeof(WelcomeBackModel)],
        // Wins since the end of their last round don't count until that round is settled.
        [HallPhase.Results] = [typeof(PassModel), typeof(TeamLeagueModel)],
        // The season pass is early because it counts every win, and the makeover because it comes only once.
        [HallPhase.Introductions] = [typeof(TutorialModel), typeof(PassModel), typeof(MakeoverModel)],
    };

    // The key stands beside the star with which it comes.
    public override Type[] WinCardOrder { get; } = [typeof(PassModel)];
}
