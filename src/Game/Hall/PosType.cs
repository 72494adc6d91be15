namespace Tumbletray.Game;

/// <summary>The places in the hall to which rewards can fly.</summary>
public enum PosType
{
    gold_obj, star_obj, powr_obj, level_obj, CollectObj, JewelObj, CollectRewardIcon, MinGlassObj, NaviResuObj, SeedAdv, PassGate,
    doubleColl, treasure, WXpowr_obj, BF, teamTreasure, RaceCar, teamBattle, StarJump, ATTicket, HomeClothStarJump, CoinReserve,
    ArenaAward, SkyRace, Hidden, WeekRank, GoldConTrol, CollectOpenLevel, VaultHeist, AbyssalAct, SuperRocket,
}
