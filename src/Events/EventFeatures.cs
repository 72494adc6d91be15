namespace Tumbletray.Game;

/// <summary>
/// The list of all live events. To add an event, add a line for its table, one for its model, and its place wherever the order is part of
/// the rules. To delete an event, delete its folder and these lines. The game itself uses no event's classes, but it has lists with something
/// for each event, such as <see cref="ScheduleNode"/> and <see cref="ChangeReason"/>. docs/events.md explains them, and docs/names.md
/// translates the odd names.
/// </summary>
public sealed class EventFeatures : FeatureList
{
    public override IReadOnlyList<Action> Tables { get; } =
    [
        () => StarCupController.Instance.LoadStarUpConfigs(),
        () => CollectController.Instance.LoadCollectConfigDB(),
        () => RacingStarController.Instance.LoadRacingStarConfigs(),
        () => NaviResuController.Instance.LoadStarUpConfigs(),
        () => JewelChallengeController.Instance.LoadJewelChallengeConfigs(),
        () => FindTreasureController.Instance.LoadFindTreasureConfig(),
        () => TradeUnionWarfarController.Instance.LoadTradeUnionWarfarInConfigDB(),
        () => TradeUnionWarfarController.Instance.LoadTradeUnionWarfarOutConfigDB(),
        () => DogAdventureController.Instance.LoadCatAdventureConfigDB(),
        () => EggHuntController.Instance.LoadEggHuntConfigs(),
        () => SeedAdvController.Instance.LoadSeedAdventureConfigDB(),
        () => BalloonFestivalController.Instance.Load_balloonFestivalConfigDBs(),
        () => TreasureController.Instance.LoadTreasureHuntConfigDB(),
        () => LavaAdvController.Instance.LoadLavaAdvConfigDB(),
        () => TeamTreasureContoller.Instance.LoadTeamTreasureConfigs(),
        () => RacingCarContoller.Instance.LoadRacingCarConfigDBs(),
        () => GlacierQuestController.Instance.LoadGlacierConfig(),
        () => GlacierQuestController.Instance.LoadGlacierStageConfig(),
        () => AbyssalTreasureController.Instance.LoadabyssalTreasures(),
        () => ArenaController.Instance.LoadArenaConfigDB(),
        () => SkyRaceContoller.Instance.LoadSkyRaceRewardConfigDB(),
        () => HiddenTempltContoller.Instance.LoadHiddleConfig(),
        () => WeekRankController.Instance.LoadWeekRankConfigDBs(),
        () => VaultHeistController.Instance.LoadVaultConfigDB(),
        () => FishController.Instance.LoadFishConfigDB(),
    ];

    public override IReadOnlyList<Func<IModel>> Models { get; } =
    [
        () => AbyssalActivityModel.Instance,
        () => VaultHeistModel.Instance,
        () => FishModel.Instance,
        () => StarCupModel.Instance,
        () => NaviResuModel.Instance,
        () => TradeUnionWarfareModel.Instance,
        () => FindTreasureModel.Instance,
        () => CrownLadderModel.Instance,
        // A hall button without data. Listed here so that start-up creates it.
        () => DoubleCrownsButton.Instance,
        () => DogAdventureModel.Instance,
        () => EgghuntModel.Instance,
        () => LavaAdvModel.Instance,
        () => DogLavaModel.Instance,
        () => SeedModel.Instance,
        () => BalloonFestivalModel.Instance,
        () => TreasureHuntModel.Instance,
        () => TeamTreasureModel.Instance,
        () => RacingCarModel.Instance,
        () => TeamBattleModel.Instance,
        () => GlacierQuestModel.Instance,
        () => DiveModel.Instance,
        () => AblyssalGiftModel.Instance,
        () => ArenaModel.Instance,
        () => SkyRaceModel.Instance,
        () => HiddenTempleModel.Instance,
        () => WeekRankModel.Instance,
        () => AscendVaultModel.Instance,
        () => AscendVaultGoldModel.Instance,
        () => SuperRocketModel.Instance,
        () => JewelChallengeModel.Instance,
        () => RacingStarModel.Instance,
    ];

    // Models that aren't events, such as HomeModel, are listed where their turn comes between those of events.
    public override IReadOnlyDictionary<HallPhase, Type[]> HallOrder { get; } = new Dictionary<HallPhase, Type[]>
    {
        [HallPhase.Rewards] = [typeof(SeedModel), typeof(HomeModel), typeof(RacingCarModel)],
        [HallPhase.Results] =
        [
            typeof(SuperRocketModel), typeof(LavaAdvModel), typeof(GlacierQuestModel), typeof(BalloonFestivalModel), typeof(TreasureHuntModel),
            typeof(WeekRankModel), typeof(SeedModel), typeof(TeamTreasureModel), typeof(TeamBattleModel), typeof(RacingCarModel),
            typeof(AbyssalActivityModel), typeof(FishModel), typeof(TeamOfferModel), typeof(ArenaModel), typeof(SkyRaceModel),
            typeof(HiddenTempleModel), typeof(AscendVaultModel), typeof(AscendVaultGoldModel), typeof(VaultHeistModel),
        ],
        // A visit introduces two events at most, so those that run for the shortest time come first. The glacier quest is last because it
        // returns every two days.
        [HallPhase.Introductions] =
        [
            typeof(ArenaModel), typeof(SuperRocketModel), typeof(SkyRaceModel), typeof(VaultHeistModel), typeof(LavaAdvModel),
            typeof(RacingCarModel), typeof(BalloonFestivalModel), typeof(TreasureHuntModel), typeof(SeedModel), typeof(HiddenTempleModel),
            typeof(TeamTreasureModel), typeof(TeamBattleModel), typeof(WeekRankModel), typeof(AbyssalActivityModel), typeof(FishModel),
            typeof(TeamOfferModel), typeof(GlacierQuestModel),
        ],
        [HallPhase.Standings] = [typeof(BalloonFestivalModel), typeof(WeekRankModel), typeof(SkyRaceModel), typeof(MakeoverModel), typeof(TreasureHuntModel)],
    };

    // The events' cards come before those of the piggy bank, the makeover and others.
    public override Type[] WinCardOrder { get; } =
    [
        typeof(ArenaModel), typeof(TreasureHuntModel), typeof(TeamTreasureModel), typeof(TeamBattleModel), typeof(GlacierQuestModel), typeof(LavaAdvModel),
        typeof(HiddenTempleModel), typeof(AscendVaultModel), typeof(AscendVaultGoldModel), typeof(VaultHeistModel), typeof(SuperRocketModel),
        typeof(SeedModel), typeof(BalloonFestivalModel), typeof(SkyRaceModel), typeof(RacingCarModel), typeof(WeekRankModel),
    ];
}
