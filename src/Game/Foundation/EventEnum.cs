namespace Tumbletray.Game;

/// <summary>
/// The events that <see cref="EventGlobal"/> sends, by area. Some carry arguments, which are named here. The last group isn't sent at
/// present.
/// </summary>
public enum EventEnum
{
    // Once a second

    /// <summary>For everything that counts down. Also sent after a change of the language.</summary>
    UpdateAcitityTime,

    /// <summary>Sent together with <see cref="UpdateAcitityTime"/>. Nothing listens at present.</summary>
    UpdateShopFreeCdTime,

    /// <summary>The number of lives has changed. Also sent once a second, for the countdown to the next life.</summary>
    UpdatePowerNum,

    /// <summary>Sent after all other events of that second. Nothing listens at present.</summary>
    UpdateAcity,

    // What the player owns

    UpdateCoinNum, UpdateStarNum,

    /// <summary>The number of boosters of one kind has changed. Carries the kind, a <see cref="LevelItemType"/>.</summary>
    UpdateLevelItemNum,

    /// <summary>Advertisements have been switched off or on again.</summary>
    UpdateFreeAd,

    /// <summary>The lives that team members have sent have changed.</summary>
    TeamLifeChange,

    // The player's level. A change sends all four, but only the first has listeners

    /// <summary>The player's level has changed, or a chest for won levels has been opened.</summary>
    UIHomeEvent_LV,

    UpdateJewelChallenge, UpdateFindTreaAndStarCup, LockPass,

    // The player's profile

    UpdateUserIcon, UpdateUserFrame, UpdateUserName, UpdateUserBadge,

    /// <summary>The font and colours of the player's name have changed.</summary>
    UpdateUserNameFront,

    // Teams

    /// <summary>The player's team or its league has changed.</summary>
    TeamProfileChange,

    /// <summary>A member's entry on the team page may have changed, so the page loads again.</summary>
    UILaborTeamUpdate,

    /// <summary>Tells the team that the player has bought the golden pass.</summary>
    SendPassMessage,

    /// <summary>Tells the team that the player has bought an offer with gifts for all. Carries the offer's number, from 1 to 3.</summary>
    SendGiftOfferMessage,

    /// <summary>Tells the team that the player has finished all tasks of the vault heist.</summary>
    SendVaultHeistMessage,

    // Shop, season pass and tasks

    /// <summary>Something in the shop has been bought. Carries the id of the pack.</summary>
    BuyToUpdateShop,

    /// <summary>An offer with gifts for the team has been bought.</summary>
    ShopGiftOfferUpdate,

    /// <summary>The golden pass has been bought.</summary>
    PassGateBuySuc,

    /// <summary>The golden pass has been bought, or a new season has begun.</summary>
    UpdatePass,

    /// <summary>A reward of the season pass has been claimed. Nothing listens at present.</summary>
    GatePassAward,

    /// <summary>A daily task has made progress. Carries the task's id.</summary>
    UpdateTaskDailyInfo,

    /// <summary>A daily task is complete. Carries the task's id.</summary>
    UpdateTaskDailyInfolist,

    /// <summary>The chest for daily visits has counted today's visit. Nothing listens at present.</summary>
    UpdateSignShow,

    // Homes

    /// <summary>The number of stars or the progress of the home has changed.</summary>
    UpdateAreaLight,

    /// <summary>Stars are flying out of the top bar. Carries the seconds in which its number counts down.</summary>
    UpdateDisplayStar,

    /// <summary>The progress of the makeover has changed.</summary>
    UpdateHomeStar,

    // Levels

    /// <summary>A level has started. Nothing listens at present.</summary>
    StartGame, GatePassFlyEnd,

    /// <summary>The player has left a level and returned to the hall. Nothing listens at present.</summary>
    EnterLevel,

    /// <summary>A level has been won, or the mini-game has been left. Nothing listens at present.</summary>
    UpdateEarGame,

    /// <summary>The winning streak has grown. Nothing listens at present.</summary>
    UIHomeEvent_WinTimes,

    /// <summary>The player has found an object that an event has hidden. Carries the object.</summary>
    AddCollectNum,

    /// <summary>The clock shows another time. Carries the remaining seconds.</summary>
    UpdateGameTime,

    /// <summary>Sent each second of the last minute.</summary>
    ShowTimeAni_1fenzhong,

    /// <summary>Sent each second before the last minute.</summary>
    ShowTimeAni_1fenzhongAfter,

    /// <summary>Carries the colour of the clock's bar: 0 for green, 1 for yellow, 2 for red.</summary>
    ShowTimeprocessColor,

    /// <summary>The freeze booster has begun to work or has ended. Carries true or false.</summary>
    ShowXuehua,

    /// <summary>Recommends a booster. Carries its <see cref="LevelItemType"/>, the id of the text and whether it is urgent.</summary>
    ShowLevelItemTip,

    HideLevelItemTip,

    // Not sent at present. A feature that needs one of these events again uses its old name

    ShowTipAni, UIHomeEvent_Area, UIHomeEvent_PlayAreaStepAni, UIHomeEvent_PlayAreaNewStepAni, ShowTipGrateItem,
    UpdateLevelGride, ShowCompleteArea, ShowCompleteAreaNew, HighLightStarObj, RecoverStarObj, UpdateLaborPanel,
    UpdateLaborData, InitTeamData, CloseMessage, UnlockNextArea, UnlockNextArea_New, UpdateCollectUI,
    UpdateCollectProgess, UpdateCollectNewProgess, ShowHideCollectRewardIcon, UpdateCollectView, ChangeLaborIcon,
    GMLastArea, GMNextArea, UpdateLaborOpenPanel, TeamLifeChangeProgeress, PlayHomeClothPartAni, HidebuildItem,
    RacingStarComplete, UpdateNaviResu, UpdatePopActivity, CloseLevelSetBtn, UpdateAdPointTime, UpdateEarGameTask,
    UpdateTouchProgress, UpdateGameTimeColor, ShowLevelBanner, ShowTimeAni, ShowBigSale, ShowIsLand, UpdateEggHunt,
    UpdateEggHuntHomeData, ShowGrideAdBtn, ShowGrideRed, ShowGrideWhite, ShowGrideUpdateShadow, ShowGuideMask,
    ShowGuideMask1, ShowClearGrideAni, ShowFlyTeamHelpCoin, UpdateSeedAdvLV, UpdateLEVEMothCard, UpdateTaskProcess,
    UpdateBFProcess, UpdateBFContent, UpdateBFBtn, UpdateBFRank, ShowBFWinEffect, ShowBFRewardPos, AddMessaAge,
    PassBackHallHome, TreasureHunt, GoldHierarchyChange, RocketShow, UILevelColckAnihow, TeamSendHelp, TeamPower,
    UpdateRaceCarRank, FlyResultAdAni, OpenAbyssalTreasureBox, CloseAbyssalTreasureClaimBtn, HideShopGiftOfferHelp,
    GiftOfferClose, CoinReserveCheck, UpdateHomeStarsNUm, CoinReserveCoinAni, showTopBarLive, DailyShowUpdate,
    ShowWinSteak, UpdateWinSteak, RocketDestory, ShowTop3, ShowPostion, ShowTop3PassLv, AscendAwardTip,
    AscendAwardGet, UpdateWeekRankLV, UpdateWeekRankMup, UpdateVaultKeyNum, VaultHeistlBoxShow, ValueHeistAddScore,
    UpdateTicketsNum, AscendAwardGoldTip, AscendAwardGoldGet, TeamBattleItemLeave, ProfileMesTip,
    AbyssalCollectBoxAward, AbyssalTaskOverCreate, AbyssalExchangePoint, ProfileMesOtherTip, ShowRanRunBtn,
    WeeklyPlayLock, weeklyGetOver, IconViewTips, FishCollectBoxAward, FishExchangePoint, FishTaskOverCreate,
    FishRankRun, SendNor, FishRankUpdate, HallRankUpdate, AbyssalRankRun, AbussalRankUpdate, AbyssalUpdateTicket,
}
