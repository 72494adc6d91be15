namespace Tumbletray.Game;

/// <summary>The kinds of tasks in the task tables of events, with the numbers used there.</summary>
public enum VaultType
{
    None = 0,
    CrossLevel = 1,

    /// <summary>Levels won in a row. Counted along with <see cref="CrossLevel"/>.</summary>
    WinStreak = 2,
    CollectAct = 3,
    CrossDiff = 4,
    GlacierAct = 5,
    BalloonAct = 6,
    VideoAct = 7,
    PropUsed = 8,
    DailyTask = 9,
    ArenaAct = 10,
    WeekRankAct = 11,
    CollectKey = 12,
    ClearObj = 13,
    HelpSend = 14,
    AbyssalAct = 15,
    TurnTableBig = 16,
    ArenaCollect = 17,

    /// <summary>Days on which the player has opened the game.</summary>
    LoginGame = 18,
    ClearGoods = 19,
    SendGetLive = 20,
    UsedGold = 21,
    UsedBait = 22,
}

public static class VaultTypes
{
    /// <summary>Returns the kind of task that counts a deed, or <see cref="VaultType.None"/> if there is none.</summary>
    public static VaultType Of(Deed deed) => deed switch
    {
        Deed.WonLevel => VaultType.CrossLevel,
        Deed.TookCrownPrize => VaultType.CollectAct,
        Deed.WonHardLevel => VaultType.CrossDiff,
        Deed.FinishedGlacier => VaultType.GlacierAct,
        Deed.WonBalloonRace => VaultType.BalloonAct,
        Deed.WatchedVideo => VaultType.VideoAct,
        Deed.UsedBooster => VaultType.PropUsed,
        Deed.EarnedDailyPoints => VaultType.DailyTask,
        Deed.WonDuel => VaultType.ArenaAct,
        Deed.ScoredInWeekRank => VaultType.WeekRankAct,
        Deed.GotCrowns => VaultType.CollectKey,
        Deed.ClearedBoard => VaultType.ClearObj,
        Deed.HelpedMate => VaultType.HelpSend,
        Deed.StartedDive => VaultType.AbyssalAct,
        Deed.WonBigOnWheel => VaultType.TurnTableBig,
        Deed.ScoredInDuel => VaultType.ArenaCollect,
        Deed.ClearedThings => VaultType.ClearGoods,
        Deed.AskedForLives => VaultType.SendGetLive,
        Deed.SpentCoins => VaultType.UsedGold,
        Deed.UsedBait => VaultType.UsedBait,
        _ => VaultType.None,
    };
}
