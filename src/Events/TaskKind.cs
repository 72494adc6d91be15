/*
 * Translates what a player does into the kind of task that counts it. A caller passes an action to
 * ForAction, whose switch keeps no state and returns one kind. The switch uses the EventTask
 * names, to which the obsolete attributes on the enum's members point. An action without a case
 * gives None, so a new action needs its own case before tasks can count it.
 */
namespace Tumbletray.Game;

/// <summary>
/// The kinds of tasks in the task tables of all events, not only of the vault heist, with the numbers used there.
/// <see cref="TaskKinds.ForAction"/> shows what each one counts.
/// </summary>
public enum VaultType // alias TaskKind
{
    /// <summary>
    /// Also the enum's default, so a field that was never set reads as no task.
    /// </summary>
    None = 0,
    /// <summary>
    /// The task tables refer to these numbers, so changing one would make existing rows count
    /// something else.
    /// </summary>
    [Obsolete("Use EventTask.WinLevels")] CrossLevel = 1,
    /// <summary>
    /// ForAction has no case that returns WinInARow: a won level gives only WinLevels.
    /// </summary>
    [Obsolete("Use EventTask.WinInARow")] WinStreak = 2,
    [Obsolete("Use EventTask.ClaimCrownRewards")] CollectAct = 3,
    /// <summary>
    /// Separate from WinLevels: the action for a super hard win gives this kind alone.
    /// </summary>
    [Obsolete("Use EventTask.WinSuperHardLevels")] CrossDiff = 4,
    [Obsolete("Use EventTask.FinishGlacier")] GlacierAct = 5,
    [Obsolete("Use EventTask.WinBalloonRaces")] BalloonAct = 6,
    [Obsolete("Use EventTask.WatchVideos")] VideoAct = 7,
    [Obsolete("Use EventTask.UseBoosters")] PropUsed = 8,
    [Obsolete("Use EventTask.EarnDailyPoints")] DailyTask = 9,
    [Obsolete("Use EventTask.WinDuels")] ArenaAct = 10,
    [Obsolete("Use EventTask.ScoreInWeekRank")] WeekRankAct = 11,
    /// <summary>
    /// Counts found crowns, despite its name.
    /// </summary>
    [Obsolete("Use EventTask.FindCrowns")] CollectKey = 12,
    /// <summary>
    /// Counts whole boards, whereas ClearGoods counts objects.
    /// </summary>
    [Obsolete("Use EventTask.ClearBoards")] ClearObj = 13,
    [Obsolete("Use EventTask.HelpTeam")] HelpSend = 14,
    [Obsolete("Use EventTask.StartDives")] AbyssalAct = 15,
    [Obsolete("Use EventTask.WinGreatWheelPrizes")] TurnTableBig = 16,
    [Obsolete("Use EventTask.ScoreInDuels")] ArenaCollect = 17,
    /// <summary>
    /// ForAction has no case for OpenGame either.
    /// </summary>
    [Obsolete("Use EventTask.OpenGame")] LoginGame = 18,
    [Obsolete("Use EventTask.ClearObjects")] ClearGoods = 19,
    [Obsolete("Use EventTask.AskForLives")] SendGetLive = 20,
    [Obsolete("Use EventTask.SpendCoins")] UsedGold = 21,
    [Obsolete("Use EventTask.UseBait")] UsedBait = 22,
}

public static class TaskKinds
{
    /// <summary>Returns the kind of task that counts an action, or <see cref="TaskKind.None"/> if there is none.</summary>
    public static TaskKind ForAction(PlayerAction action) => action switch
    {
        PlayerAction.WonLevel => EventTask.WinLevels,
        PlayerAction.ClaimedCrownReward => EventTask.ClaimCrownRewards,
        PlayerAction.WonSuperHardLevel => EventTask.WinSuperHardLevels,
        PlayerAction.FinishedGlacier => EventTask.FinishGlacier,
        PlayerAction.WonBalloonRace => EventTask.WinBalloonRaces,
        PlayerAction.WatchedVideo => EventTask.WatchVideos,
        PlayerAction.UsedBooster => EventTask.UseBoosters,
        PlayerAction.EarnedDailyPoints => EventTask.EarnDailyPoints,
        PlayerAction.WonDuel => EventTask.WinDuels,
        PlayerAction.ScoredInWeekRank => EventTask.ScoreInWeekRank,
        PlayerAction.FoundCrowns => EventTask.FindCrowns,
        PlayerAction.ClearedBoard => EventTask.ClearBoards,
        PlayerAction.HelpedTeamMember => EventTask.HelpTeam,
        PlayerAction.StartedDive => EventTask.StartDives,
        PlayerAction.WonGreatWheelPrize => EventTask.WinGreatWheelPrizes,
        PlayerAction.ScoredInDuel => EventTask.ScoreInDuels,
        PlayerAction.ClearedObjects => EventTask.ClearObjects,
        PlayerAction.AskedForLives => EventTask.AskForLives,
        PlayerAction.SpentCoins => EventTask.SpendCoins,
        PlayerAction.UsedBait => EventTask.UseBait,
        _ => TaskKind.None,
    };
}
