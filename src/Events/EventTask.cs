namespace Tumbletray.Game;

#pragma warning disable CS0618 // Only this class uses the agreed names.

/// <summary>
/// Plain names for what the tasks of events count: <c>tasks.AddProgress(EventTask.WinLevels, 1)</c>. <see cref="TaskKinds.ForAction"/>
/// shows which action of the player counts.
/// </summary>
public static class EventTask
{
    public const TaskKind WinLevels = TaskKind.CrossLevel, WinSuperHardLevels = TaskKind.CrossDiff;

    /// <summary>Levels won in a row. Counted along with <see cref="WinLevels"/>.</summary>
    public const TaskKind WinInARow = TaskKind.WinStreak;

    /// <summary>Levels won with an empty board and tray.</summary>
    public const TaskKind ClearBoards = TaskKind.ClearObj;

    /// <summary>Objects cleared in won levels.</summary>
    public const TaskKind ClearObjects = TaskKind.ClearGoods;

    public const TaskKind UseBoosters = TaskKind.PropUsed, WatchVideos = TaskKind.VideoAct, SpendCoins = TaskKind.UsedGold;

    /// <summary>Days on which the player has opened the game.</summary>
    public const TaskKind OpenGame = TaskKind.LoginGame;

    public const TaskKind AskForLives = TaskKind.SendGetLive, HelpTeam = TaskKind.HelpSend;
    public const TaskKind EarnDailyPoints = TaskKind.DailyTask, WinGreatWheelPrizes = TaskKind.TurnTableBig;

    // Taking part in other events
    public const TaskKind FindCrowns = TaskKind.CollectKey, ClaimCrownRewards = TaskKind.CollectAct;
    public const TaskKind WinDuels = TaskKind.ArenaAct, ScoreInDuels = TaskKind.ArenaCollect, ScoreInWeekRank = TaskKind.WeekRankAct;
    public const TaskKind FinishGlacier = TaskKind.GlacierAct, WinBalloonRaces = TaskKind.BalloonAct;
    public const TaskKind StartDives = TaskKind.AbyssalAct, UseBait = TaskKind.UsedBait;
}
