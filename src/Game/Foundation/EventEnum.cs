namespace Tumbletray.Game;

/// <summary>What can happen to the player and the game: the keys of <see cref="EventGlobal"/>.</summary>
public enum EventEnum
{
    UpdateCoinNum,

    /// <summary>The number of lives changed; also once a second, for the time until the next one.</summary>
    UpdatePowerNum,

    UpdateStarNum, UIHomeEvent_LV, UpdateLevelItemNum, ShowTipAni, UIHomeEvent_Area, UIHomeEvent_PlayAreaStepAni,
    UIHomeEvent_PlayAreaNewStepAni, BuyToUpdateShop, UpdatePass, SendPassMessage, SendGiftOfferMessage,
    SendVaultHeistMessage, ShowTipGrateItem, LockPass, UpdateLevelGride, ShowCompleteArea, ShowCompleteAreaNew,
    HighLightStarObj, RecoverStarObj, UpdateLaborPanel, UpdateLaborData, InitTeamData, CloseMessage, UnlockNextArea,
    UnlockNextArea_New, AddCollectNum, UpdateCollectUI, UpdateCollectProgess, UpdateCollectNewProgess,
    ShowHideCollectRewardIcon, UpdateCollectView, ChangeLaborIcon, GMLastArea, GMNextArea, UpdateLaborOpenPanel,
    UpdateJewelChallenge, TeamLifeChange, TeamLifeChangeProgeress,

    /// <summary>Once a second: countdowns show the time that is left.</summary>
    UpdateAcitityTime,

    UpdateDisplayStar, UpdateHomeStar, PlayHomeClothPartAni, HidebuildItem, RacingStarComplete,
    UpdateFindTreaAndStarCup, UpdateNaviResu, UpdatePopActivity, CloseLevelSetBtn, UpdateAdPointTime,

    /// <summary>The player has left or ended a level.</summary>
    EnterLevel,

    UpdateFreeAd, UpdateEarGameTask, UpdateTouchProgress, UpdateSignShow, UpdateEarGame, UpdateAreaLight,
    UpdateUserIcon, UpdateUserName, UpdateGameTime, UpdateGameTimeColor, ShowXuehua, ShowLevelBanner, ShowTimeAni,
    ShowBigSale, ShowIsLand, UpdateEggHunt, UpdateEggHuntHomeData, ShowGrideAdBtn, ShowGrideRed, ShowGrideWhite,
    ShowGrideUpdateShadow, ShowGuideMask, ShowGuideMask1, ShowClearGrideAni, UIHomeEvent_WinTimes,
    ShowFlyTeamHelpCoin, UpdateSeedAdvLV,

    /// <summary>Once a second.</summary>
    UpdateShopFreeCdTime,

    UpdateLEVEMothCard, UpdateTaskDailyInfo, UpdateTaskDailyInfolist, UpdateTaskProcess, UpdateBFProcess,
    UpdateBFContent, UpdateBFBtn, UpdateBFRank, ShowBFWinEffect, ShowBFRewardPos, AddMessaAge, PassBackHallHome,
    StartGame, TreasureHunt, GatePassAward, GoldHierarchyChange, RocketShow, UILevelColckAnihow, TeamSendHelp,
    TeamPower, GatePassFlyEnd,

    /// <summary>Once a second, after everything else that happens then: the hall looks which events run.</summary>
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
