namespace Tumbletray.Game;

/// <summary>
/// The kinds of tasks in the task tables of all events, not only of the vault heist, with the numbers used there.
/// <see cref="EventTaskTypes.CountedBy"/> shows what each one counts.
/// </summary>
public enum VaultType // alias TaskKind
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
    /// <summary>Returns the kind of task that counts an action, or <see cref="TaskKind.None"/> if there is none.</summary>
    public static TaskKind CountedBy(PlayerAction action) => action switch
    {
        PlayerAction.WonLevel => TaskKind.CrossLevel,
        PlayerAction.ClaimedCrownReward => TaskKind.CollectAct,
        PlayerAction.WonHardLevel => TaskKind.CrossDiff,
        PlayerAction.FinishedGlacier => TaskKind.GlacierAct,
        PlayerAction.WonBalloonRace => TaskKind.BalloonAct,
        PlayerAction.WatchedVideo => TaskKind.VideoAct,
        PlayerAction.UsedBooster => TaskKind.PropUsed,
        PlayerAction.EarnedDailyPoints => TaskKind.DailyTask,
        PlayerAction.WonDuel => TaskKind.ArenaAct,
        PlayerAction.ScoredInWeekRank => TaskKind.WeekRankAct,
        PlayerAction.FoundCrowns => TaskKind.CollectKey,
        PlayerAction.ClearedBoard => TaskKind.ClearObj,
        PlayerAction.HelpedTeamMember => TaskKind.HelpSend,
        PlayerAction.StartedDive => TaskKind.AbyssalAct,
        PlayerAction.WonGreatWheelPrize => TaskKind.TurnTableBig,
        PlayerAction.ScoredInDuel => TaskKind.ArenaCollect,
        PlayerAction.ClearedObjects => TaskKind.ClearGoods,
        PlayerAction.AskedForLives => TaskKind.SendGetLive,
        PlayerAction.SpentCoins => TaskKind.UsedGold,
        PlayerAction.UsedBait => TaskKind.UsedBait,
        _ => TaskKind.None,
    };
}
