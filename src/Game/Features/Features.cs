namespace Tumbletray.Game;

/// <summary>
/// The tables and models that start-up loads. A new table or model adds its line here, or in its project's <see cref="FeaturePack"/> if it
/// belongs to a live event. Everything else that a feature takes part in is declared by its model.
/// </summary>
static class Features
{
    /// <summary>The live events, or null in a game without them.</summary>
    public static readonly FeaturePack? Events = FeaturePack.Find("Tumbletray.Events");

    /// <summary>Returns all models that implement an interface from Participants.cs, in the order in which they were initialised.</summary>
    public static IReadOnlyList<T> Participants<T>() where T : class
    {
        var cache = Host.Current.Service<ParticipantCache<T>>();
        return cache.Models ??= [.. GameController.Instance.Models.Select(static model => model()).OfType<T>()];
    }

    /// <summary>
    /// Collects items from all models that implement an interface. If a model throws, only its own items are missing, and the error is
    /// logged under <paramref name="area"/>.
    /// </summary>
    public static List<TItem> Collect<T, TItem>(string area, Func<T, IEnumerable<TItem>> getItems) where T : class
    {
        List<TItem> items = [];
        foreach (var feature in Participants<T>()) Guarded.Run(area, () => items.AddRange(getItems(feature)));
        return items;
    }

    sealed class ParticipantCache<T>
    {
        public T[]? Models;
    }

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
        .. Events?.Tables ?? [],
    ];

    /// <summary>The models, in the order in which they are initialised. A model may rely on those before it.</summary>
    public static readonly IReadOnlyList<Func<IModel>> Models =
    [
        () => UserModel.Instance,
        () => PublisherModel.Instance,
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
        .. Events?.Models ?? [],
    ];

    /// <summary>Preparations that run once all models are initialised.</summary>
    public static readonly IReadOnlyList<Action> WarmUps = [() => PhysicsWorld.WarmUp(), BannerSetManger.Start];

    /// <summary>Called in this order when a level starts, once its board is complete.</summary>
    public static readonly IReadOnlyList<Action> LevelStarted =
    [
        () => LevelModel.Instance.CountAttempt(),
        // TodayGameTimes counts starts and ends, so each level counts twice.
        () => CommonModel.Instance.TodayGameTimes++,
        () => VanteoEventMark.EventLevelStart(UserModel.Instance.CurLevel),
        () => EventGlobal.DispatchEvent(EventEnum.StartGame),
        NotifyAll(static observer => observer.LevelStarted()),
        // Despite its name, this event says that a level has started.
        () => EventGlobal.DispatchEvent(EventEnum.GatePassFlyEnd),
    ];

    /// <summary>Called in this order when the player gives up a level.</summary>
    public static readonly IReadOnlyList<Action> LevelLost =
    [
        () => CommonModel.Instance.TodayGameTimes++,
        VanteoEventMark.EventLevelLost,
        NotifyAll(static observer => observer.LevelLost()),
    ];

    /// <summary>Lets all features count a won level, in order, and returns what the win screen shows.</summary>
    public static IReadOnlyList<WinCard> WinLevel()
    {
        List<WinCard> cards = [];
        foreach (var observer in Participants<ILevelObserver>().InOrder(Events?.WinCardOrder)) Guarded.Run("level", () => cards.AddRange(observer.LevelWon()));
        PlayerActions.Report(PlayerAction.WonLevel);
        if (LevelModel.Instance.GetDiffGrade() == LevelModel.HardestGrade) PlayerActions.Report(PlayerAction.WonHardLevel);
        var level = LevelGameContoller.Instance;
        int clearedPercent = level.TotalClearMatchModel();
        if (clearedPercent == 100) PlayerActions.Report(PlayerAction.ClearedBoard);
        PlayerActions.Report(PlayerAction.ClearedObjects, level.TakeClearedCount());
        return cards;
    }

    /// <summary>Called in this order when a win has raised the player's level.</summary>
    public static readonly IReadOnlyList<Action> LevelReached =
    [
        () => VanteoEventMark.EventLevelPass(LevelGameContoller.Instance.TotalClearMatchModel()),
        NotifyAll(static observer => observer.LevelReached(), firstTypes: typeof(EndlessAdvModel)),
    ];

    /// <param name="firstTypes">The models that come first, because others depend on what they count.</param>
    static Action NotifyAll(Action<ILevelObserver> notify, params Type[] firstTypes) => () =>
    {
        foreach (var observer in Participants<ILevelObserver>().InOrder(firstTypes)) Guarded.Run("level", notify, observer);
    };

    /// <summary>Sorts models: first those of the given types, in that order, then all others.</summary>
    public static IEnumerable<T> InOrder<T>(this IEnumerable<T> models, Type[]? firstTypes) where T : class
    {
        return models.OrderBy(PositionOf);

        int PositionOf(T model)
        {
            int index = Array.IndexOf(firstTypes ?? [], model.GetType());
            return index < 0 ? int.MaxValue : index;
        }
    }
}
