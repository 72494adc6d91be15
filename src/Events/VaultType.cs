namespace Tumbletray.Game;

/// <summary>
/// The kinds of tasks in the task tables of all events, not only of the vault heist, with the numbers used there.
/// <see cref="EventTaskTypes.CountedBy"/> shows what each one counts.
/// </summary>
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

    /// <summary>Crowns found in levels, despite the name.</summary>
    CollectKey = 12,

    /// <summary>Levels won with an empty board and tray.</summary>
    ClearObj = 13,
    HelpSend = 14,
    AbyssalAct = 15,
    TurnTableBig = 16,
    ArenaCollect = 17,

    /// <summary>Days on which the player has opened the game.</summary>
    LoginGame = 18,

    /// <summary>Objects cleared in won levels.</summary>
    ClearGoods = 19,
    SendGetLive = 20,
    UsedGold = 21,
    UsedBait = 22,
}

public static class EventTaskTypes
{
    /// <summary>Returns the kind of task that counts an action, or <see cref="VaultType.None"/> if there is none.</summary>
    public static VaultType CountedBy(PlayerAction action) => action switch
    {
        PlayerAction.WonLevel => VaultType.CrossLevel,
        PlayerAction.ClaimedCrownReward => VaultType.CollectAct,
        PlayerAction.WonHardLevel => VaultType.CrossDiff,
        PlayerAction.FinishedGlacier => VaultType.GlacierAct,
        PlayerAction.WonBalloonRace => VaultType.BalloonAct,
        PlayerAction.WatchedVideo => VaultType.VideoAct,
        PlayerAction.UsedBooster => VaultType.PropUsed,
        PlayerAction.EarnedDailyPoints => VaultType.DailyTask,
        PlayerAction.WonDuel => VaultType.ArenaAct,
        PlayerAction.ScoredInWeekRank => VaultType.WeekRankAct,
        PlayerAction.FoundCrowns => VaultType.CollectKey,
        PlayerAction.ClearedBoard => VaultType.ClearObj,
        PlayerAction.HelpedTeamMember => VaultType.HelpSend,
        PlayerAction.StartedDive => VaultType.AbyssalAct,
        PlayerAction.WonGreatWheelPrize => VaultType.TurnTableBig,
        PlayerAction.ScoredInDuel => VaultType.ArenaCollect,
        PlayerAction.ClearedObjects => VaultType.ClearGoods,
        PlayerAction.AskedForLives => VaultType.SendGetLive,
        PlayerAction.SpentCoins => VaultType.UsedGold,
        PlayerAction.UsedBait => VaultType.UsedBait,
        _ => VaultType.None,
    };
}
