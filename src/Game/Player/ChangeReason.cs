namespace Tumbletray.Game;

/// <summary>
/// The reasons why the player got or spent something. Mails save these values, and play statistics use the names of new ones. Keep numbered
/// names together: the code adds a place or a stage to the first of them.
/// </summary>
public enum ResChangeType // alias ChangeReason
{
    None = 0,
    /// <summary>A tester's command.</summary>
    GM = 1,
    /// <summary>Paying for boosters.</summary>
    BuyProps = 2,
    /// <summary>Paying for lives.</summary>
    BuyStamina = 3,
    CreatGuild = 4,
    /// <summary>Starting a lost level again.</summary>
    AgainGame = 6,
    /// <summary>Building a step of a home.</summary>
    AreaUnlocked = 7,
    LevelUseProps = 8,
    /// <summary>Continuing after the tray was full. Also the life that comes back if a level has no board.</summary>
    LevelFailBack = 9,
    /// <summary>Continuing after the time ran out.</summary>
    LevelFailReset = 10,
    /// <summary>Starting a level.</summary>
    PlayGameCost = 11,
    TurntableCost = 12,
    /// <summary>Not used at present. The same goes for <see cref="LevelLose"/>.</summary>
    LevelWin = 13,
    LevelLose = 14,
    CollectionActivities = 15,
    StarCup = 16,
    /// <summary>A reward of the jewel challenge.</summary>
    Gem = 17,
    PuppyAdventure = 18,
    SignIn = 19,
    /// <summary>The surprise gift.</summary>
    EnjoyGifts = 20,
    BigSale = 22,
    IslandTreasure = 23,
    WendlePass = 24,
    MiniGame = 25,
    BeginnerPack = 26,
    ExtraordinaryPack = 27,
    PremiumPack = 28,
    LuxuryPack = 29,
    UltimatePack = 30,
    SupremePack = 31,
    _1000coins = 32,
    _5000coins = 33,
    _10000coins = 34,
    _25000coins = 35,
    _50000coins = 36,
    _100000coins = 37,
    GuildHelp = 38,
    WinMiniGameFirstLevel = 39,
    /// <summary>The chest of a complete home.</summary>
    AreaFullBox = 40,
    RacingStar = 41,
    /// <summary>The removal of advertisements, in an offer with coins or after a level.</summary>
    NoAdGift = 42,
    /// <summary>Lives from other members of the team.</summary>
    Lives = 43,
    /// <summary>Not used at present.</summary>
    LevelMall = 44,
    /// <summary>Getting the lives that <see cref="BuyStamina"/> paid for.</summary>
    IncreaseStamina = 45,
    /// <summary>Lives that return after some time.</summary>
    RecoverStamina = 46,
    /// <summary>Getting the boosters that <see cref="BuyProps"/> paid for.</summary>
    LevelBuyProps = 47,
    /// <summary>The star and the life for a win, and the coins for a video after it.</summary>
    PassLevel = 48,
    /// <summary>The reward for a series of wins, before a level.</summary>
    PlayGameGet = 49,
    GreatVoyage = 50,
    EggHuntGift = 51,
    /// <summary>The chest that comes after some levels.</summary>
    LvBox = 52,
    /// <summary>The removal of advertisements, in any other offer.</summary>
    RemoveAdGift = 53,
    LavaAdvQuest = 54,
    SeedAdv = 55,
    Turntable = 56,
    _ShopFreecoins = 57,
    WatchAdGift = 58,
    WeeklyGift = 59,
    /// <summary>Not used at present.</summary>
    WeeklyGiftPay = 60,
    WelcomeBack = 61,
    UpdateVersion = 62,
    WeekendGiftBig = 63,
    WeekendGiftSmall = 64,
    /// <summary>Buying the monthly card in the shop.</summary>
    ShopGoldMonthlyCard = 65,
    /// <summary>The daily coins of the monthly card.</summary>
    HomeGoldMonthlyCard = 66,
    /// <summary>Not used at present.</summary>
    FailGoldMonthlyCard = 67,
    IncreaseStaminaAd = 69,
    TurntableAd = 70,
    TaskDaily = 71,
    /// <summary>Buying the monthly card from its pop-up.</summary>
    HomeShowGoldMonthlyCard = 72,
    BallonFestive = 73,
    TreasureHunt = 74,
    Shop = 76,
    TeamTreasure = 77,
    /// <summary>A gift from another member of the team who has bought the season pass.</summary>
    PassAcitiveGuide = 78,
    WendlePassFree = 79,
    WendlePassPay = 80,
    RaceCaring = 81,
    TeamBattle = 82,
    GlacierQuest1 = 83,
    GlacierQuest2 = 84,
    GlacierQuest3 = 85,
    /// <summary>A dive with a silver ticket.</summary>
    AbyAssalTreasure_Nor = 86,
    /// <summary>A dive with a gold ticket.</summary>
    AbyAssalTreasure_High = 87,
    /// <summary>Coins for an advertisement after a level.</summary>
    ResultAdInster = 88,
    TeamOffer = 89,
    /// <summary>A gift from another member of the team who has bought a team pack.</summary>
    TeamOfferInTeam = 90,
    HomeClothAcitity1 = 91,
    HomeClothAcitity2 = 92,
    HomeClothAcitity3 = 93,
    GuildDailyReward1 = 94,
    GuildDailyReward2 = 95,
    GuildDailyReward3 = 96,
    CoinReserve = 97,
    ArenaStart = 98,
    ArenaAward = 99,
    AbyAssalTreasure_Gift = 100,
    SkyRaceRank1 = 101,
    SkyRaceRank2 = 102,
    SkyRaceRank3 = 103,
    TaskDaily1 = 104,
    TaskDaily2 = 105,
    TaskDaily3 = 106,
    /// <summary>A booster for a video, during a level.</summary>
    IevelAdItem = 107,
    /// <summary>The rewards for the boards of the hidden temple.</summary>
    HiddenAward1 = 108,
    HiddenAward2 = 109,
    HiddenAward3 = 110,
    HiddenAward4 = 111,
    HiddenAward5 = 112,
    WeekRank = 113,
    /// <summary>A prize of the wheel of twelve.</summary>
    TurnTableNew = 114,
    AsctendVault = 115,
    /// <summary>Replacing a task of the vault heist.</summary>
    VaultChangeSpend = 116,
    VaultHeistAward1 = 117,
    VaultHeistAward2 = 118,
    VaultHeistAward3 = 119,
    VaultHeistRank = 120,
    BuyLifeOffer = 121,
    AsctendVaultGold = 122,
    /// <summary>The removal of advertisements, in the discount that opens by itself.</summary>
    RemoveAdOffer = 123,
    AbyssalGiftFree = 124,
    AbyssalGiftBuy = 125,
    AbyssalExchange = 126,
    AbyssalCollect = 127,
    AbyssalTaskAward = 128,
    MailAward = 129,
    /// <summary>Casting the line in the fishing contest.</summary>
    FishAct = 130,
    FishTaskAward = 131,
    FishExchange = 132,
    FishCollect = 133,
    FishGiftFree = 134,
    FishGiftBuy = 135,
    FishGiftVideo = 136,
    FishGiftRank = 137,
    FishRelive = 138,
    AbyssalGiftRank = 139,
}
