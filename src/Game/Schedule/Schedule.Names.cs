/*
 * Translates between the strings of the schedule and statistics and the game's item IDs and change
 * reasons, with fixed lookups that can be called in any order. ItemIdOf turns a schedule name and
 * an amount into an ID, and NameOfItem and NameOfPurchase turn IDs into statistics names.
 * NameOfUse and NameOfSource name the same kind of reason from two sides, spending and receiving,
 * and both fall back on NameOfOther for reasons they don't list. Input without a match gives -1 or
 * an empty string instead of an exception, so callers have to check for these. The obsolete
 * methods at the end forward to the current ones.
 */
namespace Tumbletray.Game;

// The names of items in the schedule and the statistics, and of reasons in the statistics
public sealed partial class VanteoSdkManager // alias Schedule
{
    /// <summary>From this amount on, some names in the schedule mean seconds of unlimited use, and below it single items.</summary>
    const int MinUnlimitedSeconds = 300;

    // Names in the schedule

    /// <summary>Returns the ID of the item for a name and an amount in the schedule, or -1 if there is none.</summary>
    public static int ItemIdOf(string name, int amount) => (name.ToLowerInvariant(), amount >= MinUnlimitedSeconds) switch
    {
        ("coin", _) => ItemId.Coin,
        ("lightning", false) => ItemId.Lightning,
        ("lightning", true) => ItemId.UnlimitedLightning,
        ("magnet", _) => ItemId.Magnet,
        ("undo", _) => ItemId.Undo,
        ("fan", _) => ItemId.Wind,
        ("life", false) => ItemId.Life,
        ("life", true) => ItemId.UnlimitedLives,
        ("multiple", _) => ItemId.DoubleCrowns,
        ("clock", false) => ItemId.Clock,
        ("clock", true) => ItemId.UnlimitedClock,
        ("freeze", _) => ItemId.Freeze,
        ("removeadstime", _) => ItemId.NoAdsForATime,
        ("ticketsilver", _) => ItemId.SilverTicket,
        ("ticketgold", _) => ItemId.GoldTicket,
        ("bait", _) => ItemId.Bait,
        ("epicrod", _) => ItemId.EpicRod,
        _ => -1,
    };

    // Names in the statistics. Items and reasons without a name aren't recorded.

    /// <summary>Returns the name of an item.</summary>
    public static string NameOfItem(int itemId) => itemId switch
    {
        ItemId.Coin => "coin",
        ItemId.Lightning or ItemId.UnlimitedLightning => "lightning",
        ItemId.Magnet => "magnet",
        ItemId.Undo => "undo",
        ItemId.Wind => "fan",
        ItemId.Life or ItemId.UnlimitedLives => "life",
        ItemId.DoubleCrowns => "multiple",
        ItemId.Clock or ItemId.UnlimitedClock => "clock",
        ItemId.Freeze => "freeze",
        ItemId.SilverTicket => "abyssalTreasureTicketSilver",
        ItemId.GoldTicket => "abyssalTreasureTicketGold",
        ItemId.Pearl => "abyssalTreasureLevel1Point",
        ItemId.Bait => "bait",
        _ => "",
    };

    /// <summary>Returns the name for buying a booster.</summary>
    public static string NameOfPurchase(int itemId) => itemId switch
    {
        ItemId.Lightning => "buyLightning",
        ItemId.Magnet => "buyMagnet",
        ItemId.Undo => "buyUndo",
        ItemId.Wind => "buyFan",
        ItemId.Clock => "buyClock",
        ItemId.Freeze => "buyFreeze",
        _ => "",
    };

    /// <summary>Returns the name for what something was spent on.</summary>
    public static string NameOfUse(ChangeReason reason) => reason switch
    {
        ChangeReason.BuyStamina => "buyLife",
        ChangeReason.CreatGuild => "creatGuild",
        ChangeReason.AgainGame or ChangeReason.LevelUseProps or ChangeReason.PlayGameCost => "levels",
        ChangeReason.AreaUnlocked => "areaUnlocked",
        ChangeReason.LevelFailBack => "failBack",
        ChangeReason.LevelFailReset => "failReset",
        ChangeReason.AbyAssalTreasure_Nor or ChangeReason.AbyAssalTreasure_High => "abyssalTreasureBegin",
        ChangeReason.ArenaStart => "beginOneOnOne",
        ChangeReason.AbyssalExchange => "abyssalTreasureExchangePoint",
        ChangeReason.FishAct or ChangeReason.FishRelive => "fishingEvent",
        _ => NameOfOther(reason),
    };

    /// <summary>Returns the name for where something came from.</summary>
    public static string NameOfSource(ChangeReason reason) => rewardSources.GetValueOrDefault(reason) ?? NameOfOther(reason);

    /// <summary>
    /// Returns the name of a reason that isn't listed here. Old reasons then have none, because the names are agreed. New ones are recorded
    /// by their names in the code.
    /// </summary>
    static string NameOfOther(ChangeReason reason) => reason > ChangeReason.AbyssalGiftRank ? $"{reason}" : "";

    /// <summary>Things that were paid for count under the means of payment: "coin", "video" or "iap", which is money.</summary>
    static readonly Dictionary<ChangeReason, string> rewardSources = new()
    {
        [ChangeReason.LevelWin] = "level", [ChangeReason.PassLevel] = "level", [ChangeReason.LevelLose] = "levelLose",
        [ChangeReason.CollectionActivities] = "keyChallengeRewards", [ChangeReason.Gem] = "gem", [ChangeReason.SignIn] = "signRewards",
        [ChangeReason.EnjoyGifts] = "enjoyGifts", [ChangeReason.BigSale] = "singleChoiceRewards", [ChangeReason.IslandTreasure] = "islandTreasure",
        [ChangeReason.MiniGame] = "miniGame", [ChangeReason.WinMiniGameFirstLevel] = "miniGame", [ChangeReason.GuildHelp] = "guildHelp",
        [ChangeReason.AreaFullBox] = "areaFullBox", [ChangeReason.Lives] = "lives", [ChangeReason.IncreaseStamina] = "coin",
        [ChangeReason.LevelBuyProps] = "coin", [ChangeReason.RecoverStamina] = "recoverStamina", [ChangeReason.LvBox] = "boxLevelRewards",
        [ChangeReason.LavaAdvQuest] = "lavaQuestRewards", [ChangeReason.SeedAdv] = "winStreakRewards", [ChangeReason.Turntable] = "turntableRewards",
        [ChangeReason._ShopFreecoins] = "shopFreeCoins", [ChangeReason.WatchAdGift] = "video", [ChangeReason.IncreaseStaminaAd] = "video",
        [ChangeReason.TurntableAd] = "video", [ChangeReason.FishGiftVideo] = "video", [ChangeReason.WeeklyGift] = "weeklyGift",
        [ChangeReason.WeeklyGiftPay] = "weeklyGift", [ChangeReason.WelcomeBack] = "welcomeBack", [ChangeReason.UpdateVersion] = "updateVersion",
        [ChangeReason.HomeGoldMonthlyCard] = "homeGoldMonthlyCard", [ChangeReason.TaskDaily] = "taskDaily",
        [ChangeReason.BallonFestive] = "balloonFestivalRewards", [ChangeReason.TreasureHunt] = "treasureHuntRewards",
        [ChangeReason.TeamTreasure] = "teamTreasureRewards", [ChangeReason.TeamBattle] = "teamBattleRewards",
        [ChangeReason.WendlePassFree] = "freePassRewards", [ChangeReason.WendlePassPay] = "iapPassRewards", [ChangeReason.RaceCaring] = "starRaceRewards",
        [ChangeReason.GlacierQuest1] = "glacierQuestStage1Rewards", [ChangeReason.GlacierQuest2] = "glacierQuestStage2Rewards",
        [ChangeReason.GlacierQuest3] = "glacierQuestStage3Rewards", [ChangeReason.AbyAssalTreasure_Nor] = "abyssalTreasureSilverRewards",
        [ChangeReason.AbyAssalTreasure_High] = "abyssalTreasureGoldRewards", [ChangeReason.ResultAdInster] = "popAdsRewards",
        [ChangeReason.TeamOffer] = "teamGiftRewards", [ChangeReason.TeamOfferInTeam] = "teamGiftMemberRewards",
        [ChangeReason.HomeClothAcitity1] = "buildingStage1Rewards", [ChangeReason.HomeClothAcitity2] = "buildingStage2Rewards",
        [ChangeReason.HomeClothAcitity3] = "buildingStage3Rewards", [ChangeReason.GuildDailyReward1] = "teamDailyTop1Rewards",
        [ChangeReason.GuildDailyReward2] = "teamDailyTop2Rewards", [ChangeReason.GuildDailyReward3] = "teamDailyTop3Rewards",
        [ChangeReason.CoinReserve] = "piggyBankRewards", [ChangeReason.ArenaAward] = "oneOnOneRewards",
        [ChangeReason.AbyAssalTreasure_Gift] = "fourChestsTicketsRewards", [ChangeReason.SkyRaceRank1] = "skyRaceRewards",
        [ChangeReason.SkyRaceRank2] = "skyRaceRewards", [ChangeReason.SkyRaceRank3] = "skyRaceRewards", [ChangeReason.TaskDaily1] = "missionStage1Rewards",
        [ChangeReason.TaskDaily2] = "missionStage2Rewards", [ChangeReason.TaskDaily3] = "missionStage3Rewards",
        [ChangeReason.HiddenAward1] = "hiddenVaultStage1Rewards", [ChangeReason.HiddenAward2] = "hiddenVaultStage2Rewards",
        [ChangeReason.HiddenAward3] = "hiddenVaultStage3Rewards", [ChangeReason.HiddenAward4] = "hiddenVaultStage4Rewards",
        [ChangeReason.HiddenAward5] = "hiddenVaultStage5Rewards", [ChangeReason.WeekRank] = "weeklyRankingRewards",
        [ChangeReason.TurnTableNew] = "turntable12slotRewards", [ChangeReason.VaultHeistAward1] = "teamHeistStage1Rewards",
        [ChangeReason.VaultHeistAward2] = "teamHeistStage2Rewards", [ChangeReason.VaultHeistAward3] = "teamHeistStage3Rewards",
        [ChangeReason.VaultHeistRank] = "teamHeistRewards", [ChangeReason.AbyssalGiftFree] = "abyssalTreasureFreePackage",
        [ChangeReason.AbyssalExchange] = "abyssalTreasureShop", [ChangeReason.AbyssalCollect] = "abyssalTreasureAreaRewards",
        [ChangeReason.AbyssalTaskAward] = "abyssalTreasureTaskRewards", [ChangeReason.FishTaskAward] = "fishingEventTaskRewards",
        [ChangeReason.FishExchange] = "fishingEventExchange", [ChangeReason.FishCollect] = "fishingEventAreaRewards",
        [ChangeReason.FishGiftFree] = "fishingEventFreePackage",

        // Bought
        [ChangeReason.BeginnerPack] = "iap", [ChangeReason.ExtraordinaryPack] = "iap", [ChangeReason.PremiumPack] = "iap",
        [ChangeReason.LuxuryPack] = "iap", [ChangeReason.UltimatePack] = "iap", [ChangeReason.SupremePack] = "iap",
        [ChangeReason._1000coins] = "iap", [ChangeReason._5000coins] = "iap", [ChangeReason._10000coins] = "iap",
        [ChangeReason._25000coins] = "iap", [ChangeReason._50000coins] = "iap", [ChangeReason._100000coins] = "iap",
        [ChangeReason.NoAdGift] = "iap", [ChangeReason.RemoveAdGift] = "iap", [ChangeReason.LevelMall] = "iap",
        [ChangeReason.WeekendGiftBig] = "iap", [ChangeReason.WeekendGiftSmall] = "iap", [ChangeReason.FishGiftBuy] = "iap",
        [ChangeReason.ShopGoldMonthlyCard] = "iap", [ChangeReason.FailGoldMonthlyCard] = "iap", [ChangeReason.HomeShowGoldMonthlyCard] = "iap",
    };

    /// <summary>
    /// The name is compared in lower case, so "Life" and "life" are the same, but a null name
    /// throws and extra spaces lead to -1. The amount matters for lightning, life and clock: "life"
    /// with 299 gives ItemId.Life, with 300 ItemId.UnlimitedLives, while "coin" stays ItemId.Coin
    /// at 1000. The amount isn't returned or converted, so a caller that gets an unlimited item
    /// must itself treat the amount as seconds. Check for -1 before using the result as an ID.
    /// </summary>
    [Obsolete("Use ItemIdOf")] public static int StrToPropsId(string name, int amount) => ItemIdOf(name, amount);
    /// <summary>
    /// The result can't be turned back into an ID with ItemIdOf. Single and unlimited items share a
    /// name, as ItemId.Life and ItemId.UnlimitedLives both give "life", and the tickets are named
    /// differently in the two places: ItemId.SilverTicket gives "abyssalTreasureTicketSilver",
    /// whereas the schedule says "ticketsilver". ItemId.NoAdsForATime and ItemId.EpicRod can come
    /// from the schedule but give an empty string here, which keeps them out of the statistics.
    /// </summary>
    [Obsolete("Use NameOfItem")] public static string ResTypeConver(int itemId) => NameOfItem(itemId);
    /// <summary>
    /// This takes the ID of the single booster. ItemId.UnlimitedLightning and ItemId.UnlimitedClock
    /// give an empty string, although NameOfItem has names for them. Lives aren't covered either:
    /// their purchase is named by its reason, as NameOfUse turns ChangeReason.BuyStamina into
    /// "buyLife". A new booster needs its own case here as well as in NameOfItem, or buying it has
    /// no name.
    /// </summary>
    [Obsolete("Use NameOfPurchase")] public static string ProIdToUserTo(int itemId) => NameOfPurchase(itemId);
    /// <summary>
    /// The listed reasons are matched first, and several can share a name: AgainGame, LevelUseProps
    /// and PlayGameCost all give "levels". The rest go to NameOfOther, which compares numeric
    /// values: a reason above ChangeReason.AbyssalGiftRank gives the name of its enum member, and
    /// one equal to it or below gives an empty string. Renaming a member above that limit therefore
    /// changes what is recorded, and renumbering members can move a reason across the limit.
    /// </summary>
    [Obsolete("Use NameOfUse")] public static string ToUserStrData(ChangeReason reason) => NameOfUse(reason);
    /// <summary>
    /// The table is asked first, and a reason missing there yields null, which leads on to
    /// NameOfOther. An entry thus wins over the numeric limit, and adding one for a newer reason
    /// replaces the enum name recorded so far. Don't swap this with NameOfUse, because one reason
    /// can occur on both sides: AbyAssalTreasure_Nor is "abyssalTreasureBegin" when something is
    /// spent and "abyssalTreasureSilverRewards" when something is received. The table is filled by
    /// index, so if a reason were entered twice, the later entry would silently win.
    /// </summary>
    [Obsolete("Use NameOfSource")] public static string FromToString(ChangeReason reason) => NameOfSource(reason);
}
