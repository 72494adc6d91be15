namespace Tumbletray.Game;

/// <summary>The places in the hall to which rewards can fly. Some places have two names.</summary>
public enum PosType
{
    // The coins, the stars and the lives in the top bar
    gold_obj, GoldConTrol,
    star_obj, StarJump,
    powr_obj, WXpowr_obj,

    // The level button
    level_obj, CollectOpenLevel,

    // The buttons of the season pass, the makeover and the piggy bank
    PassGate, HomeClothStarJump, CoinReserve,

    /// <summary>The button of the Crown Collection. Crowns fly to it.</summary>
    CollectObj,

    /// <summary>The same button, for the item that doubles crowns.</summary>
    doubleColl,

    /// <summary>The button of the Sunken Treasure.</summary>
    ATTicket,

    /// <summary>The button of the Balloon Festival.</summary>
    BF,

    // The buttons of other events
    JewelObj, SeedAdv, treasure, teamTreasure, RaceCar, teamBattle, ArenaAward, SkyRace, Hidden, WeekRank, VaultHeist, SuperRocket,

    // Not used at present
    CollectRewardIcon, MinGlassObj, NaviResuObj, AbyssalAct,
}
