/*
 * Holds the ordered lists of what start-up runs and of what follows when a level starts, is lost,
 * is won or raises the player's level. The lists contain delegates, so nothing in them runs until
 * someone calls an entry. Who finds the models that implement an interface and remembers them, and
 * Ask gathers their answers. For levels, Tell and WinLevel go through InOrder, which sorts the
 * followers by a list of types. Such a list only ranks: a model takes part because it is in the
 * game's list of models and implements ILevelFollower, whether or not its type is named.
 */
namespace Tumbletray.Game;

/// <summary>What start-up brings to life. A new table or model adds its line here; what else it takes part in its model says itself.</summary>
static class Features
{
    /// <summary>All models that take part in something (see Participants.cs), in the order in which they began.</summary>
    public static IReadOnlyList<T> Who<T>() where T : class
    {
        // The answer is kept in a service of the current host, one for each type asked for, and
        // not in a static field, so it isn't carried over to another host.
        var found = Host.Current.Service<Found<T>>();
        // The first ask runs every entry of the game's model list and keeps the models that
        // implement T; asking for IDeeds, for example, leaves just those that count deeds. Later
        // asks return the same array, so a model that is added to the list afterwards isn't found.
        // Ask only when the list is complete.
        return found.Models ??= [.. GameController.Instance.Models.Select(static model => model()).OfType<T>()];
    }

    /// <summary>What all who take part have to say. Whoever fails says nothing, and holds nobody up.</summary>
    public static List<TAnswer> Ask<T, TAnswer>(string area, Func<T, IEnumerable<TAnswer>> question) where T : class
    {
        // Answers stand in the order of the models, and the list is empty, not null, when nobody
        // takes part.
        List<TAnswer> answers = [];
        // AddRange stands inside the guard on purpose. A model may answer with an iterator, whose
        // body runs only while it is being read, so guarding the call of the question alone would
        // let its exceptions out and end the loop for all models after it.
        foreach (var feature in Who<T>()) Guarded.Run(area, () => answers.AddRange(question(feature)));
        return answers;
    }

    /// <summary>
    /// Being generic, it gives each interface a cache of its own: the models found for IDeeds and
    /// those for ILevelFollower never share an array.
    /// </summary>
    sealed class Found<T>
    {
        /// <summary>
        /// Null means that nobody has asked yet. An empty array is an answer like any other and
        /// isn't looked for again.
        /// </summary>
        public T[]? Models;
    }

    /// <summary>Each starts loading tables and returns. All have ended before the first model begins.</summary>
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
        () => StarCupController.Instance.LoadStarUpConfigs(),
        () => ShopController.Instance.LoadShopConfig(),
        () => ShopController.Instance.LoadShopPurchaseConfig(),
        () => PassController.Instance.LoadPassKeyNumDB(),
        () => PassController.Instance.LoadFreePassportDB(),
        () => PassController.Instance.LoadPayPassportDB(),
        () => ItemContoller.Instance.LoadItemConfigdb(),
        () => CollectController.Instance.LoadCollectConfigDB(),
        () => RacingStarController.Instance.LoadRacingStarConfigs(),
        () => NaviResuController.Instance.LoadStarUpConfigs(),
        () => TeamController.Instance.LoadForbiddenWorConfigDB(),
        () => JewelChallengeController.Instance.LoadJewelChallengeConfigs(),
        () => FindTreasureController.Instance.LoadFindTreasureConfig(),
        () => TradeUnionWarfarController.Instance.LoadTradeUnionWarfarInConfigDB(),
        () => TradeUnionWarfarController.Instance.LoadTradeUnionWarfarOutConfigDB(),
        () => EarGameController.Instance.LoadAreasConfigs(),
        () => CommonController.Instance.LoadCommonConfigs(),
        () => DogAdventureController.Instance.LoadCatAdventureConfigDB(),
        () => SignChestController.Instance.LoadSignConfigs(),
        () => EndlessAdvController.Instance.LoadEndlessAdvConfigs(),
        () => EndlessAdvController.Instance.LoadEndlessAdvStageConfigs(),
        () => SignController.Instance.LoadSignConfign(),
        () => GiftController.Instance.LoadGiftConfigDB(),
        () => GiftController.Instance.LoadGiftAllConfigDBs(),
        () => EggHuntController.Instance.LoadEggHuntConfigs(),
        () => SeedAdvController.Instance.LoadSeedAdventureConfigDB(),
        () => TurntableController.Instance.LoadTurntableConfig(),
        () => WeeklyGiftController.Instance.LoadWeeklyConfig(),
        () => GoldMonthlyCardController.Instance.LoadGlodMonthlyCardConfig(),
        () => TaskDailyContoller.Instance.LoadTaskDayliyConfigDB(),
        () => BalloonFestivalController.Instance.Load_balloonFestivalConfigDBs(),
        () => UserController.Instance.LoadUserNameConfigDB(),
        () => TreasureController.Instance.LoadTreasureHuntConfigDB(),
        () => LavaAdvController.Instance.LoadLavaAdvConfigDB(),
        () => TeamTreasureContoller.Instance.LoadTeamTreasureConfigs(),
        () => RacingCarContoller.Instance.LoadRacingCarConfigDBs(),
        () => GlacierQuestController.Instance.LoadGlacierConfig(),
        () => GlacierQuestController.Instance.LoadGlacierStageConfig(),
        () => AbyssalTreasureController.Instance.LoadabyssalTreasures(),
        () => RewardListContoller.Instance.LoadRewardListConfigDBs(),
        () => HomeClothContoller.Instance.LoadHomeCloth(),
        () => ArenaController.Instance.LoadArenaConfigDB(),
        () => NewDailyController.Instance.LoadDailyConfigs(),
        () => SkyRaceContoller.Instance.LoadSkyRaceRewardConfigDB(),
        () => HiddenTempltContoller.Instance.LoadHiddleConfig(),
        () => WeekRankController.Instance.LoadWeekRankConfigDBs(),
        () => VaultHeistController.Instance.LoadVaultConfigDB(),
        () => FishController.Instance.LoadFishConfigDB(),
    ];

    /// <summary>In this order; a model may rely on those before it.</summary>
    public static readonly IReadOnlyList<Func<IModel>> Models =
    [
        () => UserModel.Instance,
        () => PublisherModel.Instance,
        () => SetModel.Instance,
        () => CommonModel.Instance,
        () => MailModel.Instance,
        () => AbyssalActivityModel.Instance,
        () => VaultHeistModel.Instance,
        () => AreaModel.Instance,
        () => FishModel.Instance,
        () => HomeModel.Instance,
        () => StarCupModel.Instance,
        () => TaskDailyModel.Instance,
        () => ShopModel.Instance,
        () => NaviResuModel.Instance,
        () => TradeUnionWarfareModel.Instance,
        () => FindTreasureModel.Instance,
        () => SignChestModel.Instance,
        () => PassModel.Instance,
        () => LevelItemModel.Instance,
        () => GuideModel.Instance,
        () => LevelModel.Instance,
        () => CollectModel.Instance,
        () => EarGameModel.Instance,
        () => DogAdventureModel.Instance,
        () => EndlessAdvModel.Instance,
        () => SignModel.Instance,
        () => GiftModel.Instance,
        () => EgghuntModel.Instance,
        () => LavaAdvModel.Instance,
        () => DogLavaModel.Instance,
        () => SeedModel.Instance,
        () => VideoMeterModel.Instance,
        () => WeeklyGiftModel.Instance,
        () => WelcomBackModel.Instance,
        () => WeekendBagModel.Instance,
        () => GoldMonthlyCardModel.Instance,
        () => BalloonFestivalModel.Instance,
        () => TreasureHuntModel.Instance,
        () => HallRankModel.Instance,
        () => TeamTreasureModel.Instance,
        () => RacingCarModel.Instance,
        () => TeamBattleModel.Instance,
        () => GlacierQuestModel.Instance,
        () => GiftOfferModel.Instance,
        () => BigSale.Instance,
        () => NoAdsOffers.Instance,
        () => RemoveAdGift.Instance,
        () => AbyssaTreasureModel.Instance,
        () => AblyssalGiftModel.Instance,
        () => HomeClothModel.Instance,
        () => CoinReserveModel.Instance,
        () => ArenaModel.Instance,
        () => NewDailyModel.Instance,
        () => SkyRaceModel.Instance,
        () => HiddenTempleModel.Instance,
        () => WeekRankModel.Instance,
        () => TeamLvModel.Instance,
        () => TurnTableNewModel.Instance,
        () => AscendVaultModel.Instance,
        () => AscendVaultGoldModel.Instance,
        () => SuperRocketModel.Instance,
        () => TeamDailyReward.Instance,
        () => JewelChallengeModel.Instance,
        () => RacingStarModel.Instance,
        () => TeamModel.Instance,
    ];

    /// <summary>What is readied when all models are there.</summary>
    public static readonly IReadOnlyList<Action> WarmUps = [() => PhysicsWorld.WarmUp(), BannerSetManger.Start];

    /// <summary>What begins with a level, in this order, when its board stands.</summary>
    public static readonly IReadOnlyList<Action> LevelStarted =
    [
        () => LevelModel.Instance.Start(),
        () => CommonModel.Instance.TodayGameTimes++,
        () => VanteoEventMark.EventLevelStart(UserModel.Instance.CurLevel),
        () => EventGlobal.DispatchEvent(EventEnum.StartGame),
        Tell(static follower => follower.LevelStarted(),
            typeof(EndlessAdvModel), typeof(TreasureHuntModel), typeof(LavaAdvModel), typeof(PassModel), typeof(TeamTreasureModel), typeof(TeamBattleModel), typeof(HiddenTempleModel),
            typeof(GlacierQuestModel), typeof(ArenaModel), typeof(NewDailyModel), typeof(VaultHeistModel), typeof(AbyssalActivityModel), typeof(SuperRocketModel),
            typeof(FishModel), typeof(BalloonFestivalModel)),
        () => EventGlobal.DispatchEvent(EventEnum.GatePassFlyEnd),
    ];

    /// <summary>What a level sets back, in this order, that the player gives up.</summary>
    public static readonly IReadOnlyList<Action> LevelLost =
    [
        () => CommonModel.Instance.TodayGameTimes++,
        VanteoEventMark.EventLevelLost,
        Tell(static follower => follower.LevelLost(), typeof(TreasureHuntModel), typeof(LavaAdvModel), typeof(GlacierQuestModel)),
    ];

    /// <summary>Who counts a won level first. Whoever isn't here comes after them.</summary>
    static readonly Type[] winners =
    [
        typeof(ArenaModel), typeof(TreasureHuntModel), typeof(TeamTreasureModel), typeof(TeamBattleModel), typeof(GlacierQuestModel), typeof(LavaAdvModel),
        typeof(HiddenTempleModel), typeof(AscendVaultModel), typeof(AscendVaultGoldModel), typeof(VaultHeistModel), typeof(SuperRocketModel),
        typeof(DogAdventureModel), typeof(DogLavaModel), typeof(SeedModel), typeof(BalloonFestivalModel), typeof(SkyRaceModel), typeof(RacingCarModel),
        typeof(TeamLvModel), typeof(WeekRankModel),
    ];

    /// <summary>All count a won level, in order. Answers what the win screen shows of it.</summary>
    public static IReadOnlyList<PrizeCard> WinLevel()
    {
        // Cards are added as the followers run, so they stand in the order of counting. If a
        // follower fails, the cards of the others are still returned.
        List<PrizeCard> cards = [];
        // All followers are called, those in winners first, as some go by what others have just
        // counted. ArenaModel has index 0 and WeekRankModel 18, so they run first and last of the
        // named ones. A new follower that depends on another's count must be named after it in
        // winners.
        foreach (var follower in InOrder(winners)) Guarded.Run("level", () => cards.AddRange(follower.LevelWon()));
        // Deeds are told after the followers have run, so whoever counts them sees the level
        // already counted there. They add no cards.
        Deeds.Tell(Deed.WonLevel);
        // A win of the hardest grade is told as two deeds, so it also counts for tasks that ask
        // for any won level.
        if (LevelModel.Instance.GetDiffGrade() == LevelModel.Hardest) Deeds.Tell(Deed.WonHardLevel);
        var level = LevelGameContoller.Instance;
        // An empty board isn't enough: something must have been matched as well. With no things
        // left and a total of 0 the deed isn't told; with no things left and a total of 1 or more
        // it is.
        if (level is { Items.Count: 0 } && level.TotalClearMatchModel() > 0) Deeds.Tell(Deed.ClearedBoard);
        // The number goes out as one deed with a count: 45 cleared things make one call with 45,
        // not 45 calls. With 0 nobody is told, since Deeds.Tell drops counts below 1.
        Deeds.Tell(Deed.ClearedThings, level.TakeCleared());
        return cards;
    }

    /// <summary>What goes by the player's level when it has risen with a win.</summary>
    public static readonly IReadOnlyList<Action> LevelReached =
    [
        () => VanteoEventMark.EventLevelPass(LevelGameContoller.Instance.TotalClearMatchModel()),
        Tell(static follower => follower.LevelReached(), typeof(EndlessAdvModel)),
    ];

    /// <summary>
    /// Returns an action for the lists above and calls nobody itself. That matters because the
    /// lists are built when this class is first used, which may be before the models are there. The
    /// followers are looked up only when the action runs.
    /// </summary>
    static Action Tell(Action<ILevelFollower> what, params Type[] order) => () =>
    {
        // InOrder sorts by the position of a follower's type in the given order. For LevelLost,
        // TreasureHuntModel gets 0, LavaAdvModel 1 and GlacierQuestModel 2. A type that isn't
        // named gets -1, which as a uint is 4294967295 and so comes last; several of these keep
        // the order of the models, as OrderBy is stable. The exact type is compared, so a subclass
        // of a named model counts as not named. Each follower has its own guard, so one that fails
        // doesn't keep the rest from hearing.
        foreach (var follower in InOrder(order)) Guarded.Run("level", what, follower);
    };

    /// <param name="first">Who hears of it first, as some go by what others have just counted. Whoever isn't here comes after them.</param>
    static IEnumerable<ILevelFollower> InOrder(Type[] first) => Who<ILevelFollower>().OrderBy(follower => (uint)Array.IndexOf(first, follower.GetType()));
}
