namespace Tumbletray.Game;

/// <summary>What a player does and reaches, for task lists of all kinds. Told once, by whoever sees it happen.</summary>
public enum Deed
{
    WonLevel,

    /// <summary>One of the hardest grade.</summary>
    WonHardLevel,

    /// <summary>Won a level with nothing left on the board.</summary>
    ClearedBoard,

    /// <summary>So many things in a level that was won.</summary>
    ClearedThings,

    UsedBooster,

    /// <summary>To its end.</summary>
    WatchedVideo,

    /// <summary>For money.</summary>
    Bought,

    SpentCoins,
    BuiltHome,
    MadeOver,
    MadeOverInStages,
    AskedForLives,
    HelpedMate,

    /// <summary>So many crowns, with a won level.</summary>
    GotCrowns,

    TookCrownPrize,
    EarnedDailyPoints,

    /// <summary>The lucky wheel stopped at one of its large prizes.</summary>
    WonBigOnWheel,

    WonBalloonRace,

    /// <summary>To its last stage.</summary>
    FinishedGlacier,

    WonDuel,
    ScoredInDuel,
    ScoredInWeekRank,
    StartedDive,
    UsedBait,
}

/// <summary>It counts what the player does, for tasks and the like: each in numbers of its own.</summary>
public interface IDeeds
{
    void Did(Deed deed, int count);
}

public static class Deeds
{
    public static void Tell(Deed deed, int count = 1)
    {
        if (count < 1) return;
        foreach (var one in Features.Who<IDeeds>()) Guarded.Run("deeds", () => one.Did(deed, count));
    }
}
