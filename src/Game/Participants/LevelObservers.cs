namespace Tumbletray.Game;

/// <summary>
/// Calls all models that implement <see cref="ILevelObserver"/>, and counts what the core game itself counts when levels start and end. If one
/// of them fails, the others and the level go on.
/// </summary>
static class LevelObservers
{
    /// <summary>Called when a level starts, once its board is complete.</summary>
    public static void LevelStarted() => RunAll(
        () => ReachedLevel.Instance.CountAttempt(),
        () => PlayerHistory.Instance.LevelStartsAndEndsToday++,
        () => Statistics.LevelStarted(UserModel.Instance.CurLevel),
        () => EventGlobal.DispatchEvent(EventEnum.StartGame),
        () => CallAll(static observer => observer.LevelStarted()),
        () => EventGlobal.DispatchEvent(EventEnum.LevelStarted));

    /// <summary>Called when the player gives up a level.</summary>
    public static void LevelGivenUp() => RunAll(
        () => PlayerHistory.Instance.LevelStartsAndEndsToday++,
        Statistics.LevelGivenUp,
        () => CallAll(static observer => observer.LevelGivenUp()));

    /// <summary>Lets all features count a won level, in order, and returns what the win screen shows.</summary>
    public static IReadOnlyList<WinCard> LevelWon()
    {
        List<WinCard> cards = [];
        foreach (var observer in Participants.All<ILevelObserver>().InOrder([.. FeatureList.All.SelectMany(static list => list.WinCardOrder)]))
            Guarded.Run("level", () => cards.AddRange(observer.LevelWon()));
        PlayerActions.Report(PlayerAction.WonLevel);
        if (ReachedLevel.Instance.DifficultyGrade == ReachedLevel.HardestGrade) PlayerActions.Report(PlayerAction.WonSuperHardLevel);
        var level = RunningLevel.Instance;
        if (level.ClearedPercent == 100) PlayerActions.Report(PlayerAction.ClearedBoard);
        PlayerActions.Report(PlayerAction.ClearedObjects, level.TakeClearedCount());
        return cards;
    }

    /// <summary>Called when a win has raised the player's level.</summary>
    public static void NextLevelUnlocked() => RunAll(
        () => Statistics.LevelPassed(RunningLevel.Instance.ClearedPercent),
        () => CallAll(static observer => observer.NextLevelUnlocked(), firstTypes: typeof(WinningStreakModel)));

    static void RunAll(params ReadOnlySpan<Action> steps)
    {
        foreach (var step in steps) Guarded.Run("level", step);
    }

    /// <param name="firstTypes">The models that come first, because others depend on what they count.</param>
    static void CallAll(Action<ILevelObserver> call, params Type[] firstTypes)
    {
        foreach (var observer in Participants.All<ILevelObserver>().InOrder(firstTypes)) Guarded.Run("level", call, observer);
    }
}
