namespace Tumbletray.Game;

/// <summary>
/// The player's actions and achievements that task lists count. Each action is reported once, by the code in which it happens.
/// </summary>
public enum PlayerAction
{
    WonLevel,

    /// <summary>Won a level of the highest difficulty.</summary>
    WonSuperHardLevel,

    /// <summary>Won a level with no object left on the board or in the tray. Objects hidden by events don't count.</summary>
    ClearedBoard,

    /// <summary>Cleared objects in a level that was won. The count is the number of objects.</summary>
    ClearedObjects,

    /// <summary>Ran out of room or time in a level. The player may still go on for a price.</summary>
    FailedLevel,

    UsedBooster,

    /// <summary>Watched a video to its end.</summary>
    WatchedVideo,

    /// <summary>Bought something for money, not for coins.</summary>
    BoughtForMoney,

    SpentCoins,
    BuiltHomeStep,
    CompletedMakeover,

    /// <summary>Completed a makeover that repairs the home in several stages.</summary>
    CompletedStagedMakeover,

    AskedForLives,
    HelpedTeamMember,

    /// <summary>Found crowns in a level that was won. The count is the number of crowns.</summary>
    FoundCrowns,

    ClaimedCrownReward,
    EarnedDailyPoints,

    /// <summary>The lucky wheel stopped at one of its great prizes.</summary>
    WonGreatWheelPrize,

    WonBalloonRace,

    /// <summary>Reached the last step of Icy Peak.</summary>
    FinishedGlacier,

    // The Arena, the Weekly Cup, the Sunken Treasure and fishing
    WonDuel, ScoredInDuel, ScoredInWeekRank, StartedDive, UsedBait,
}

/// <summary>A feature that counts what the player does, such as a task list. Each feature keeps its own counters.</summary>
public interface IPlayerActionCounter
{
    void CountAction(PlayerAction action, int count);
}

/// <summary>A feature that only sometimes lets the player do something that task lists count.</summary>
public interface IPlayerActionSource
{
    /// <summary>Whether the player can do this here at present. False for everything that belongs to other features.</summary>
    bool Offers(PlayerAction action);
}

public static class PlayerActions
{
    /// <summary>Whether an <see cref="IPlayerActionSource"/> offers this action at present.</summary>
    public static bool IsOffered(PlayerAction action) => Participants.All<IPlayerActionSource>().Any(source => source.Offers(action));

    public static void Report(PlayerAction action, int count = 1)
    {
        if (count < 1) return;
        foreach (var counter in Participants.All<IPlayerActionCounter>()) Guarded.Run("actions", () => counter.CountAction(action, count));
    }
}
