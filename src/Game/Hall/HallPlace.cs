namespace Tumbletray.Game;

/// <summary>The places in the hall to which rewards can fly. Some places have two names. The numbers are fixed.</summary>
public enum PosType // alias HallPlace
{
    // The coins, the stars and the lives in the top bar
    gold_obj = 0, GoldConTrol = 26, star_obj = 1, StarJump = 18, powr_obj = 2, WXpowr_obj = 13,

    // The level button
    level_obj = 3, CollectOpenLevel = 27,

    // The buttons of the season pass, the makeover and the piggy bank
    PassGate = 10, HomeClothStarJump = 20, CoinReserve = 21,

    /// <summary>The button of the Crown Collection. Crowns fly to it.</summary>
    CollectObj = 4,

    /// <summary>The same button, for the item that doubles crowns.</summary>
    doubleColl = 11,

    /// <summary>The button of the Sunken Treasure.</summary>
    ATTicket = 19,

    /// <summary>The button of the Balloon Race.</summary>
    BF = 14,

    // The buttons of other events
    JewelObj = 5, SeedAdv = 9, treasure = 12, teamTreasure = 15, RaceCar = 16, teamBattle = 17, ArenaAward = 22,
    SkyRace = 23, Hidden = 24, WeekRank = 25, VaultHeist = 28, SuperRocket = 30,

    // Not used at present
    CollectRewardIcon = 6, MinGlassObj = 7, NaviResuObj = 8, AbyssalAct = 29,
}
