namespace Tumbletray.Game;

// The names of items in the schedule and the statistics, and of reasons in the statistics
public sealed partial class VanteoSdkManager
{
    /// <summary>From this amount on, some names in the schedule mean seconds of unlimited use, and below it single items.</summary>
    const int MinUnlimitedSeconds = 300;

    // Names in the schedule

    /// <summary>Returns the item for a name and an amount in the schedule, or -1 if there is none.</summary>
    public static int StrToPropsId(string name, int amount) => (name.ToLowerInvariant(), amount >= MinUnlimitedSeconds) switch
    {
        ("coin", _) => Prop.Coins,
        ("lightning", false) => Prop.Lightning,
        ("lightning", true) => Prop.UnlimitedLightning,
        ("magnet", _) => Prop.Magnet,
        ("undo", _) => Prop.Undo,
        ("fan", _) => Prop.Wind,
        ("life", false) => Prop.Life,
        ("life", true) => Prop.UnlimitedLives,
        ("multiple", _) => Prop.DoubleCrowns,
        ("clock", false) => Prop.Clock,
        ("clock", true) => Prop.UnlimitedClock,
        ("freeze", _) => Prop.Freeze,
        ("removeadstime", _) => Prop.NoAdsForATime,
        ("ticketsilver", _) => Prop.SilverTicket,
        ("ticketgold", _) => Prop.GoldTicket,
        ("bait", _) => Prop.Bait,
        ("epicrod", _) => Prop.EpicRod,
        _ => -1,
    };

    // Names in the statistics. Items and reasons without a name aren't recorded.

    /// <summary>Returns the name of an item.</summary>
    public static string ResTypeConver(int itemId) => itemId switch
    {
        Prop.Coins => "coin",
        Prop.Lightning or Prop.UnlimitedLightning => "lightning",
        Prop.Magnet => "magnet",
        Prop.Undo => "undo",
        Prop.Wind => "fan",
        Prop.Life or Prop.UnlimitedLives => "life",
        Prop.DoubleCrowns => "multiple",
        Prop.Clock or Prop.UnlimitedClock => "clock",
        Prop.Freeze => "freeze",
        Prop.SilverTicket => "abyssalTreasureTicketSilver",
        Prop.GoldTicket => "abyssalTreasureTicketGold",
        Prop.Pearl => "abyssalTreasureLevel1Point",
        Prop.Bait => "bait",
        _ => "",
    };

    /// <summary>Returns the name for buying a booster.</summary>
    public static string ProIdToUserTo(int itemId) => itemId switch
    {
        Prop.Lightning => "buyLightning",
        Prop.Magnet => "buyMagnet",
        Prop.Undo => "buyUndo",
        Prop.Wind => "buyFan",
        Prop.Clock => "buyClock",
        Prop.Freeze => "buyFreeze",
        _ => "",
    };

    /// <summary>Returns the name for what something was spent on.</summary>
    public static string ToUserStrData(ResChangeType spent) => spent switch
    {
        ResChangeType.BuyStamina => "buyLife",
        ResChangeType.CreatGuild => "creatGuild",
        ResChangeType.AgainGame or ResChangeType.LevelUseProps or ResChangeType.PlayGameCost => "levels",
        ResChangeType.AreaUnlocked => "areaUnlocked",
        ResChangeType.LevelFailBack => "failBack",
        ResChangeType.LevelFailReset => "failReset",
        ResChangeType.AbyAssalTreasure_Nor or ResChangeType.AbyAssalTreasure_High => "abyssalTreasureBegin",
        ResChangeType.ArenaStart => "beginOneOnOne",
        ResChangeType.AbyssalExchange => "abyssalTreasureExchangePoint",
        ResChangeType.FishAct or ResChangeType.FishRelive => "fishingEvent",
        _ => "",
    };

    /// <summary>Returns the name for where something came from.</summary>
    public static string FromToString(ResChangeType gained) => rewardSources.GetValueOrDefault(gained, "");

    /// <summary>Things that were paid for count under the means of payment: "coin", "video" or "iap", which is money.</summary>
    static readonly Dictionary<ResChangeType, string> rewardSources = new()
    {
        [ResChangeType.LevelWin] = "level", [ResChangeType.PassLevel] = "level", [ResChangeType.LevelLose] = "levelLose",
        [ResChangeType.CollectionActivities] = "keyChallengeRewards", [ResChangeType.Gem] = "gem", [ResChangeType.SignIn] = "signRewards",
        [ResChangeType.EnjoyGifts] = "enjoyGifts", [ResChangeType.BigSale] = "singleChoiceRewards", [ResChangeType.IslandTreasure] = "islandTreasure",
        [ResChangeType.MiniGame] = "miniGame", [ResChangeType.WinMiniGameFirstLevel] = "miniGame", [ResChangeType.GuildHelp] = "guildHelp",
        [ResChangeType.AreaFullBox] = "areaFullBox", [ResChangeType.Lives] = "lives", [ResChangeType.IncreaseStamina] = "coin",
        [ResChangeType.LevelBuyProps] = "coin", [ResChangeType.RecoverStamina] = "recoverStamina", [ResChangeType.LvBox] = "boxLevelRewards",
        [ResChangeType.LavaAdvQuest] = "lavaQuestRewards", [ResChangeType.SeedAdv] = "winStreakRewards", [ResChangeType.Turntable] = "turntableRewards",
        [ResChangeType._ShopFreecoins] = "shopFreeCoins", [ResChangeType.WatchAdGift] = "video", [ResChangeType.IncreaseStaminaAd] = "video",
        [ResChangeType.TurntableAd] = "video", [ResChangeType.FishGiftVideo] = "video", [ResChangeType.WeeklyGift] = "weeklyGift",
        [ResChangeType.WeeklyGiftPay] = "weeklyGift", [ResChangeType.WelcomeBack] = "welcomeBack", [ResChangeType.UpdateVersion] = "updateVersion",
        [ResChangeType.HomeGoldMonthlyCard] = "homeGoldMonthlyCard", [ResChangeType.TaskDaily] = "taskDaily",
        [ResChangeType.BallonFestive] = "balloonFestivalRewards", [ResChangeType.TreasureHunt] = "treasureHuntRewards",
        [ResChangeType.TeamTreasure] = "teamTreasureRewards", [ResChangeType.TeamBattle] = "teamBattleRewards",
        [ResChangeType.WendlePassFree] = "freePassRewards", [ResChangeType.WendlePassPay] = "iapPassRewards", [ResChangeType.RaceCaring] = "starRaceRewards",
        [ResChangeType.GlacierQuest1] = "glacierQuestStage1Rewards", [ResChangeType.GlacierQuest2] = "glacierQuestStage2Rewards",
        [ResChangeType.GlacierQuest3] = "glacierQuestStage3Rewards", [ResChangeType.AbyAssalTreasure_Nor] = "abyssalTreasureSilverRewards",
        [ResChangeType.AbyAssalTreasure_High] = "abyssalTreasureGoldRewards", [ResChangeType.ResultAdInster] = "popAdsRewards",
        [ResChangeType.TeamOffer] = "teamGiftRewards", [ResChangeType.TeamOfferInTeam] = "teamGiftMemberRewards",
        [ResChangeType.HomeClothAcitity1] = "buildingStage1Rewards", [ResChangeType.HomeClothAcitity2] = "buildingStage2Rewards",
        [ResChangeType.HomeClothAcitity3] = "buildingStage3Rewards", [ResChangeType.GuildDailyReward1] = "teamDailyTop1Rewards",
        [ResChangeType.GuildDailyReward2] = "teamDailyTop2Rewards", [ResChangeType.GuildDailyReward3] = "teamDailyTop3Rewards",
        [ResChangeType.CoinReserve] = "piggyBankRewards", [ResChangeType.ArenaAward] = "oneOnOneRewards",
        [ResChangeType.AbyAssalTreasure_Gift] = "fourChestsTicketsRewards", [ResChangeType.SkyRaceRank1] = "skyRaceRewards",
        [ResChangeType.SkyRaceRank2] = "skyRaceRewards", [ResChangeType.SkyRaceRank3] = "skyRaceRewards", [ResChangeType.TaskDaily1] = "missionStage1Rewards",
        [ResChangeType.TaskDaily2] = "missionStage2Rewards", [ResChangeType.TaskDaily3] = "missionStage3Rewards",
        [ResChangeType.HiddenAward1] = "hiddenVaultStage1Rewards", [ResChangeType.HiddenAward2] = "hiddenVaultStage2Rewards",
        [ResChangeType.HiddenAward3] = "hiddenVaultStage3Rewards", [ResChangeType.HiddenAward4] = "hiddenVaultStage4Rewards",
        [ResChangeType.HiddenAward5] = "hiddenVaultStage5Rewards", [ResChangeType.WeekRank] = "weeklyRankingRewards",
        [ResChangeType.TurnTableNew] = "turntable12slotRewards", [ResChangeType.VaultHeistAward1] = "teamHeistStage1Rewards",
        [ResChangeType.VaultHeistAward2] = "teamHeistStage2Rewards", [ResChangeType.VaultHeistAward3] = "teamHeistStage3Rewards",
        [ResChangeType.VaultHeistRank] = "teamHeistRewards", [ResChangeType.AbyssalGiftFree] = "abyssalTreasureFreePackage",
        [ResChangeType.AbyssalExchange] = "abyssalTreasureShop", [ResChangeType.AbyssalCollect] = "abyssalTreasureAreaRewards",
        [ResChangeType.AbyssalTaskAward] = "abyssalTreasureTaskRewards", [ResChangeType.FishTaskAward] = "fishingEventTaskRewards",
        [ResChangeType.FishExchange] = "fishingEventExchange", [ResChangeType.FishCollect] = "fishingEventAreaRewards",
        [ResChangeType.FishGiftFree] = "fishingEventFreePackage",

        // Bought
        [ResChangeType.BeginnerPack] = "iap", [ResChangeType.ExtraordinaryPack] = "iap", [ResChangeType.PremiumPack] = "iap",
        [ResChangeType.LuxuryPack] = "iap", [ResChangeType.UltimatePack] = "iap", [ResChangeType.SupremePack] = "iap",
        [ResChangeType._1000coins] = "iap", [ResChangeType._5000coins] = "iap", [ResChangeType._10000coins] = "iap",
        [ResChangeType._25000coins] = "iap", [ResChangeType._50000coins] = "iap", [ResChangeType._100000coins] = "iap",
        [ResChangeType.NoAdGift] = "iap", [ResChangeType.RemoveAdGift] = "iap", [ResChangeType.LevelMall] = "iap",
        [ResChangeType.WeekendGiftBig] = "iap", [ResChangeType.WeekendGiftSmall] = "iap", [ResChangeType.FishGiftBuy] = "iap",
        [ResChangeType.ShopGoldMonthlyCard] = "iap", [ResChangeType.FailGoldMonthlyCard] = "iap", [ResChangeType.HomeShowGoldMonthlyCard] = "iap",
    };
}
