namespace Tumbletray.Game;

/// <summary>
/// Videos, offers and events that the schedule can switch on and off, by their names in the schedule. The beginning of a name tells the
/// kind: "ps_v_" is a video with a reward, any other "ps_" an event or offer, which docs/names.md translates. "ad_" and "n_" are
/// advertisements, and "pop_" is a view that opens by itself. Some names, such as "main_check", aren't used.
/// </summary>
public enum KXCOPSNode // alias ScheduleNode
{
    ad_banner, ad_native, ad_load, push_tomorrow, n_lvFailed, n_lvComplete, pop_n_lvComplete, main_check, pop_main, pop_lvStart,
    ps_v_freeCoin, ps_v_sucReward, ps_v_gridExtra, ps_v_lvGift, ps_v_reviveAddTime, ps_v_reviveClear, ps_v_getLife, ps_v_lvTools,
    ps_v_turntable, ps_v_turntable_12slot, ps_v_dailyLogin, ps_v_ladderCoin, ps_v_stageInItem, pop_closeBuyLife,
    ps_battlePass, ps_mainTop, ps_dailyTask, ps_turntable, ps_turntable_12slot, ps_treasureHunt, ps_balloonFestival, ps_winStreak,
    ps_100Race, ps_oneOnOne, ps_teamTreasure, ps_teamHeist, ps_teamBattle, ps_3stageTime, ps_glacierQuest, ps_4chests, ps_4chestsMain,
    ps_building, ps_buildingEvent, ps_hiddenTemple, ps_weeklyRanking, ps_removeads, ps_shopRemoveAds, ps_shopRemoveAdsCoin, ps_track,
    ps_removeadsCoin, pop_lvComplete, ps_popNgsRemoveads, ps_teamGift, ps_ascentVault, ps_goldVault, ps_life, ps_singleChoice,
    ps_splash, ps_piggyBank, ps_skyRush, ps_abyssalTreasure_giftPack, ps_superRocket, ps_fishingEvent, ps_fishingEvent_giftPack,
    ps_fishingEvent_giftPack_pod,
}
