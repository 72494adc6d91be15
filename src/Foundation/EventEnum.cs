namespace Tumbletray.Game;

/// <summary>
/// The events that <see cref="EventGlobal"/> sends, by topic. Those that carry an argument are sent and received through <c>EventKeys</c>,
/// which has its type. The last group isn't sent at present. The numbers are fixed.
/// </summary>
public enum EventEnum
{
    // Once a second

    [Obsolete("Use EventGlobal.EverySecond")] UpdateAcitityTime = 40,

    /// <summary>Sent together with <see cref="EventGlobal.EverySecond"/>. Nothing listens at present.</summary>
    UpdateShopFreeCdTime = 79,

    /// <summary>The number of lives has changed. Also sent once a second, for the countdown to the next life.</summary>
    LivesChanged = 1,

    /// <summary>Sent after all other events of that second. Nothing listens at present.</summary>
    UpdateAcity = 101,

    // What the player owns

    UpdateCoinNum = 0, UpdateStarNum = 2,

    /// <summary>The number of boosters of one kind has changed. Carries the kind, a <c>BoosterType</c>.</summary>
    UpdateLevelItemNum = 4,

    /// <summary>Advertisements have been switched off or on again.</summary>
    UpdateFreeAd = 52,

    /// <summary>The lives that team members have sent have changed.</summary>
    TeamLifeChange = 38,

    // The player's level. A change sends all four, but only the first has listeners

    /// <summary>The player's level has changed, or a chest for won levels has been opened.</summary>
    LevelChanged = 3,

    UpdateJewelChallenge = 37, UpdateFindTreaAndStarCup = 46, LockPass = 15,

    // The player's profile

    UpdateUserIcon = 58, UpdateUserFrame = 146, UpdateUserName = 59, UpdateUserBadge = 148,

    /// <summary>The font and colours of the player's name have changed.</summary>
    UpdateUserNameFront = 147,

    // Teams and leaderboards

    /// <summary>The player's team or its league has changed.</summary>
    TeamProfileChange = 138,

    /// <summary>Makes the monthly leaderboards load again. Only a benchmark sends this at present.</summary>
    HallRankUpdate = 157,

    /// <summary>A member's entry on the team page may have changed, so the page loads again.</summary>
    UILaborTeamUpdate = 102,

    // Shop, season pass and tasks

    /// <summary>Something in the shop has been bought. Carries the id of the pack.</summary>
    BuyToUpdateShop = 9,

    /// <summary>An offer with gifts for the team has been bought.</summary>
    ShopGiftOfferUpdate = 108,

    /// <summary>The golden pass has been bought.</summary>
    PassGateBuySuc = 150,

    /// <summary>The golden pass has been bought, or a new season has begun.</summary>
    UpdatePass = 10,

    /// <summary>A reward of the season pass has been claimed. Nothing listens at present.</summary>
    GatePassAward = 94,

    /// <summary>A daily task has made progress. Carries the task's id.</summary>
    UpdateTaskDailyInfo = 81,

    /// <summary>A daily task is complete. Carries the task's id.</summary>
    UpdateTaskDailyInfolist = 82,

    /// <summary>The chest for daily visits has counted today's visit. Nothing listens at present.</summary>
    UpdateSignShow = 55,

    // Homes

    /// <summary>The number of stars or the progress of the home has changed.</summary>
    UpdateAreaLight = 57,

    /// <summary>Stars are flying out of the top bar. Carries the seconds in which its number counts down.</summary>
    UpdateDisplayStar = 41,

    /// <summary>The progress of the makeover has changed.</summary>
    UpdateHomeStar = 42,

    // Levels

    /// <summary>A level has started, but features don't know of it yet. Nothing listens at present.</summary>
    StartGame = 92,

    /// <summary>A level has started, and all features know of it.</summary>
    LevelStarted = 100,

    /// <summary>The player has left a level for the hall. Nothing listens at present.</summary>
    LevelLeft = 51,

    /// <summary>A level has been won, or the mini-game has been left. Nothing listens at present.</summary>
    UpdateEarGame = 56,

    /// <summary>The winning streak has grown. Nothing listens at present.</summary>
    UIHomeEvent_WinTimes = 76,

    /// <summary>The player has found an object that an event has hidden. Carries the object.</summary>
    AddCollectNum = 27,

    /// <summary>The clock shows another time. Carries the remaining seconds.</summary>
    UpdateGameTime = 60,

    /// <summary>Sent each second of the last minute.</summary>
    ShowTimeAni_1fenzhong = 113,

    /// <summary>Sent each second before the last minute.</summary>
    ShowTimeAni_1fenzhongAfter = 114,

    /// <summary>Carries the colour of the clock's bar: 0 for green, 1 for yellow, 2 for red.</summary>
    ShowTimeprocessColor = 115,

    /// <summary>The freeze booster has begun to work or has ended. Carries true or false.</summary>
    ShowXuehua = 62,

    /// <summary>Recommends a booster. Carries a <c>BoosterHint</c>.</summary>
    ShowLevelItemTip = 117,

    HideLevelItemTip = 118,

    // Not sent at present. A feature that needs one of these events again uses its old name

    ShowTipAni = 5, UIHomeEvent_Area = 6, UIHomeEvent_PlayAreaStepAni = 7, UIHomeEvent_PlayAreaNewStepAni = 8,
    SendPassMessage = 11, SendGiftOfferMessage = 12, SendVaultHeistMessage = 13,
    ShowTipGrateItem = 14, UpdateLevelGride = 16, ShowCompleteArea = 17, ShowCompleteAreaNew = 18,
    HighLightStarObj = 19, RecoverStarObj = 20, UpdateLaborPanel = 21, UpdateLaborData = 22, InitTeamData = 23,
    CloseMessage = 24, UnlockNextArea = 25, UnlockNextArea_New = 26, UpdateCollectUI = 28, UpdateCollectProgess = 29,
    UpdateCollectNewProgess = 30, ShowHideCollectRewardIcon = 31, UpdateCollectView = 32, ChangeLaborIcon = 33,
    GMLastArea = 34, GMNextArea = 35, UpdateLaborOpenPanel = 36, TeamLifeChangeProgeress = 39,
    PlayHomeClothPartAni = 43, HidebuildItem = 44, RacingStarComplete = 45, UpdateNaviResu = 47, UpdatePopActivity = 48,
    CloseLevelSetBtn = 49, UpdateAdPointTime = 50, UpdateEarGameTask = 53, UpdateTouchProgress = 54,
    UpdateGameTimeColor = 61, ShowLevelBanner = 63, ShowTimeAni = 64, ShowBigSale = 65, ShowIsLand = 66,
    UpdateEggHunt = 67, UpdateEggHuntHomeData = 68, ShowGrideAdBtn = 69, ShowGrideRed = 70, ShowGrideWhite = 71,
    ShowGrideUpdateShadow = 72, ShowGuideMask = 73, ShowGuideMask1 = 74, ShowClearGrideAni = 75,
    ShowFlyTeamHelpCoin = 77, UpdateSeedAdvLV = 78, UpdateLEVEMothCard = 80, UpdateTaskProcess = 83,
    UpdateBFProcess = 84, UpdateBFContent = 85, UpdateBFBtn = 86, UpdateBFRank = 87, ShowBFWinEffect = 88,
    ShowBFRewardPos = 89, AddMessaAge = 90, PassBackHallHome = 91, TreasureHunt = 93, GoldHierarchyChange = 95,
    RocketShow = 96, UILevelColckAnihow = 97, TeamSendHelp = 98, TeamPower = 99, UpdateRaceCarRank = 103,
    FlyResultAdAni = 104, OpenAbyssalTreasureBox = 105, CloseAbyssalTreasureClaimBtn = 106, HideShopGiftOfferHelp = 107,
    GiftOfferClose = 109, CoinReserveCheck = 110, UpdateHomeStarsNUm = 111, CoinReserveCoinAni = 112,
    showTopBarLive = 116, DailyShowUpdate = 119, ShowWinSteak = 120, UpdateWinSteak = 121, RocketDestory = 122,
    ShowTop3 = 123, ShowPostion = 124, ShowTop3PassLv = 125, AscendAwardTip = 126, AscendAwardGet = 127,
    UpdateWeekRankLV = 128, UpdateWeekRankMup = 129, UpdateVaultKeyNum = 130, VaultHeistlBoxShow = 131,
    ValueHeistAddScore = 132, UpdateTicketsNum = 133, AscendAwardGoldTip = 134, AscendAwardGoldGet = 135,
    TeamBattleItemLeave = 136, ProfileMesTip = 137, AbyssalCollectBoxAward = 139, AbyssalTaskOverCreate = 140,
    AbyssalExchangePoint = 141, ProfileMesOtherTip = 142, ShowRanRunBtn = 143, WeeklyPlayLock = 144,
    weeklyGetOver = 145, IconViewTips = 149, FishCollectBoxAward = 151, FishExchangePoint = 152,
    FishTaskOverCreate = 153, FishRankRun = 154, SendNor = 155, FishRankUpdate = 156,
    AbyssalRankRun = 158, AbussalRankUpdate = 159, AbyssalUpdateTicket = 160,

    [Obsolete("Use LevelStarted")] GatePassFlyEnd = LevelStarted,
    [Obsolete("Use LivesChanged")] UpdatePowerNum = LivesChanged,
    [Obsolete("Use LevelChanged")] UIHomeEvent_LV = LevelChanged,
    [Obsolete("Use LevelLeft")] EnterLevel = LevelLeft,
}
