namespace Tumbletray.Game;

/// <summary>The events that <see cref="EventGlobal"/> sends.</summary>
public enum EventEnum
{
    UpdateCoinNum,

    /// <summary>The number of lives has changed. Also sent once a second, for the countdown to the next life.</summary>
    UpdatePowerNum,

    UpdateStarNum, UIHomeEvent_LV, UpdateLevelItemNum, ShowTipAni, UIHomeEvent_Area, UIHomeEvent_PlayAreaStepAni,
    UIHomeEvent_PlayAreaNewStepAni, BuyToUpdateShop, UpdatePass, SendPassMessage, SendGiftOfferMessage,
    SendVaultHeistMessage, ShowTipGrateItem, LockPass, UpdateLevelGride, ShowCompleteArea, ShowCompleteAreaNew,
    HighLightStarObj, RecoverStarObj, UpdateLaborPanel, UpdateLaborData, InitTeamData, CloseMessage, UnlockNextArea,
    UnlockNextArea_New, AddCollectNum, UpdateCollectUI, UpdateCollectProgess, UpdateCollectNewProgess,
    ShowHideCollectRewardIcon, UpdateCollectView, ChangeLaborIcon, GMLastArea, GMNextArea, UpdateLaborOpenPanel,
    UpdateJewelChallenge, TeamLifeChange, TeamLifeChangeProgeress,

    /// <summary>Sent once a second, and after a change of the language, for everything that counts down.</summary>
    UpdateAcitityTime,

    UpdateDisplayStar, UpdateHomeStar, PlayHomeClothPartAni, HidebuildItem, RacingStarComplete,
    UpdateFindTreaAndStarCup, UpdateNaviResu, UpdatePopActivity, CloseLevelSetBtn, UpdateAdPointTime,

    /// <summary>The player has left a level and returned to the hall.</summary>
    EnterLevel,

    UpdateFreeAd, UpdateEarGameTask, UpdateTouchProgress, UpdateSignShow, UpdateEarGame, UpdateAreaLight,
    UpdateUserIcon, UpdateUserName, UpdateGameTime, UpdateGameTimeColor, ShowXuehua, ShowLevelBanner, ShowTimeAni,
    ShowBigSale, ShowIsLand, UpdateEggHunt, UpdateEggHuntHomeData, ShowGrideAdBtn, ShowGrideRed, ShowGrideWhite,
    ShowGrideUpdateShadow, ShowGuideMask, ShowGuideMask1, ShowClearGrideAni, UIHomeEvent_WinTimes,
    ShowFlyTeamHelpCoin, UpdateSeedAdvLV,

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
    CoinReserveCoinAni, ShowTimeAni_1fenzhong, ShowTimeAni_1fenzhongAfter, ShowTimeprocessColor, showTopBarLive,
    ShowLevelItemTip, HideLevelItemTip, DailyShowUpdate, ShowWinSteak, UpdateWinSteak, RocketDestory, ShowTop3,
    ShowPostion, ShowTop3PassLv, AscendAwardTip, AscendAwardGet, UpdateWeekRankLV, UpdateWeekRankMup,
    UpdateVaultKeyNum, VaultHeistlBoxShow, ValueHeistAddScore, UpdateTicketsNum, AscendAwardGoldTip,
    AscendAwardGoldGet, TeamBattleItemLeave, ProfileMesTip, TeamProfileChange, AbyssalCollectBoxAward,
    AbyssalTaskOverCreate, AbyssalExchangePoint, ProfileMesOtherTip, ShowRanRunBtn, WeeklyPlayLock, weeklyGetOver,
    UpdateUserFrame, UpdateUserNameFront, UpdateUserBadge, IconViewTips, PassGateBuySuc, FishCollectBoxAward,
    FishExchangePoint, FishTaskOverCreate, FishRankRun, SendNor, FishRankUpdate, HallRankUpdate, AbyssalRankRun,
    AbussalRankUpdate, AbyssalUpdateTicket,
}
