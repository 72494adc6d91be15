namespace Tumbletray.Game;

/// <summary>The events that <see cref="EventGlobal"/> sends. Some are no longer in use, but their numbers stay.</summary>
public enum EventEnum
{
    UpdateCoinNum,

    /// <summary>The number of lives has changed. Also sent once a second, for the countdown to the next life.</summary>
    UpdatePowerNum,

    UpdateStarNum,

    /// <summary>The player's level has changed, or the chest that it leads to.</summary>
    UIHomeEvent_LV,

    UpdateLevelItemNum, ShowTipAni, UIHomeEvent_Area, UIHomeEvent_PlayAreaStepAni, UIHomeEvent_PlayAreaNewStepAni,

    /// <summary>An offer of the shop has changed. Sent with its ID.</summary>
    BuyToUpdateShop,

    UpdatePass, SendPassMessage, SendGiftOfferMessage, SendVaultHeistMessage, ShowTipGrateItem, LockPass,
    UpdateLevelGride, ShowCompleteArea, ShowCompleteAreaNew, HighLightStarObj, RecoverStarObj, UpdateLaborPanel,
    UpdateLaborData, InitTeamData, CloseMessage, UnlockNextArea, UnlockNextArea_New,

    /// <summary>The player has found something for an event on the board. Sent with the <see cref="MatchModel"/>.</summary>
    AddCollectNum,

    UpdateCollectUI, UpdateCollectProgess, UpdateCollectNewProgess, ShowHideCollectRewardIcon, UpdateCollectView,
    ChangeLaborIcon, GMLastArea, GMNextArea, UpdateLaborOpenPanel, UpdateJewelChallenge, TeamLifeChange,
    TeamLifeChangeProgeress,

    /// <summary>Sent once a second, and after a change of the language, for everything that counts down.</summary>
    UpdateAcitityTime,

    /// <summary>The star counter moves to the new number. Sent with the seconds that this takes.</summary>
    UpdateDisplayStar,

    /// <summary>The number of stars for the makeover has changed.</summary>
    UpdateHomeStar,

    PlayHomeClothPartAni, HidebuildItem, RacingStarComplete, UpdateFindTreaAndStarCup, UpdateNaviResu,
    UpdatePopActivity, CloseLevelSetBtn, UpdateAdPointTime,

    /// <summary>The player has left a level and returned to the hall.</summary>
    EnterLevel,

    UpdateFreeAd, UpdateEarGameTask, UpdateTouchProgress, UpdateSignShow, UpdateEarGame,

    /// <summary>The player's stars or the home have changed.</summary>
    UpdateAreaLight,

    UpdateUserIcon, UpdateUserName, UpdateGameTime, UpdateGameTimeColor,

    /// <summary>The clock of the level stops, for the booster that freezes it (true), or goes on (false).</summary>
    ShowXuehua,

    ShowLevelBanner, ShowTimeAni, ShowBigSale, ShowIsLand, UpdateEggHunt, UpdateEggHuntHomeData, ShowGrideAdBtn,
    ShowGrideRed, ShowGrideWhite, ShowGrideUpdateShadow, ShowGuideMask, ShowGuideMask1, ShowClearGrideAni,
    UIHomeEvent_WinTimes, ShowFlyTeamHelpCoin, UpdateSeedAdvLV,

    /// <summary>Sent together with <see cref="UpdateAcitityTime"/>.</summary>
    UpdateShopFreeCdTime,

    UpdateLEVEMothCard, UpdateTaskDailyInfo, UpdateTaskDailyInfolist, UpdateTaskProcess, UpdateBFProcess,
    UpdateBFContent, UpdateBFBtn, UpdateBFRank, ShowBFWinEffect, ShowBFRewardPos, AddMessaAge, PassBackHallHome,
    StartGame, TreasureHunt, GatePassAward, GoldHierarchyChange, RocketShow, UILevelColckAnihow, TeamSendHelp,
    TeamPower, GatePassFlyEnd,

    /// <summary>Sent once a second, after all other events of that second.</summary>
    UpdateAcity,

    UILaborTeamUpdate, UpdateRaceCarRank, FlyResultAdAni, OpenAbyssalTreasureBox, CloseAbyssalTreasureClaimBtn,
    HideShopGiftOfferHelp, ShopGiftOfferUpdate, GiftOfferClose, CoinReserveCheck, UpdateHomeStarsNUm,
    CoinReserveCoinAni,

    /// <summary>The level has a minute left, or less. Sent with each change of the time.</summary>
    ShowTimeAni_1fenzhong,

    /// <summary>The level has more than a minute left. Sent with each change of the time.</summary>
    ShowTimeAni_1fenzhongAfter,

    /// <summary>The colour of the level's clock, as for <see cref="LevelClock.ShowColour"/>.</summary>
    ShowTimeprocessColor,

    showTopBarLive, ShowLevelItemTip, HideLevelItemTip, DailyShowUpdate, ShowWinSteak, UpdateWinSteak, RocketDestory,
    ShowTop3, ShowPostion, ShowTop3PassLv, AscendAwardTip, AscendAwardGet, UpdateWeekRankLV, UpdateWeekRankMup,
    UpdateVaultKeyNum, VaultHeistlBoxShow, ValueHeistAddScore, UpdateTicketsNum, AscendAwardGoldTip,
    AscendAwardGoldGet, TeamBattleItemLeave, ProfileMesTip, TeamProfileChange, AbyssalCollectBoxAward,
    AbyssalTaskOverCreate, AbyssalExchangePoint, ProfileMesOtherTip, ShowRanRunBtn, WeeklyPlayLock, weeklyGetOver,
    UpdateUserFrame, UpdateUserNameFront, UpdateUserBadge, IconViewTips, PassGateBuySuc, FishCollectBoxAward,
    FishExchangePoint, FishTaskOverCreate, FishRankRun, SendNor, FishRankUpdate, HallRankUpdate, AbyssalRankRun,
    AbussalRankUpdate, AbyssalUpdateTicket,
}
