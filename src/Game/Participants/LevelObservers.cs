namespace Tumbletray.Game;

/// <summary>What happens when levels start and end, above all calls of the models that implement <see cref="ILevelObserver"/>.</summary>
static class LevelObservers
{
    /// <summary>Called in this order when a level starts, once its board is complete.</summary>
    public static readonly IReadOnlyList<Action> Started =
    [
        () => LevelModel.Instance.CountAttempt(),
        // TodayGameTimes counts starts and ends, so each level counts twice.
        () => CommonModel.Instance.TodayGameTimes++,
        () => VanteoEventMark.LevelStarted(UserModel.Instance.CurLevel),
        () => EventGlobal.DispatchEvent(EventEnum.StartGame),
        NotifyAll(static observer => observer.LevelStarted()),
        // Despite its name, this event says that a level has started.
        () => EventGlobal.DispatchEvent(EventEnum.GatePassFlyEnd),
    ];

    /// <summary>Called in this order when the player gives up a level.</summary>
    public static readonly IReadOnlyList<Action> Lost =
    [
        () => CommonModel.Instance.TodayGameTimes++,
        VanteoEventMark.LevelGivenUp,
        NotifyAll(static observer => observer.LevelLost()),
    ];

    /// <summary>Lets all features count a won level, in order, and returns what the win screen shows.</summary>
    public static IReadOnlyList<WinCard> CountWin()
    {
        List<WinCard> cards = [];
        foreach (var observer in Participants.All<ILevelObserver>().InOrder([.. FeatureList.All.SelectMany(static list => list.WinCardOrder)]))
            Guarded.Run("level", () => cards.AddRange(observer.LevelWon()));
        PlayerActions.Report(PlayerAction.WonLevel);
        if (LevelModel.Instance.DifficultyGrade == LevelModel.HardestGrade) PlayerActions.Report(PlayerAction.WonHardLevel);
        var level = LevelGameContoller.Instance;
        int clearedPercent = level.TotalClearMatchModel();
        if (clearedPercent == 100) PlayerActions.Report(PlayerAction.ClearedBoard);
        PlayerActions.Report(PlayerAction.ClearedObjects, level.TakeClearedCount());
        return cards;
    }

    /// <summary>Called in this order when a win has raised the player's level.</summary>
    public static readonly IReadOnlyList<Action> Reached =
    [
        () => VanteoEventMark.LevelPassed(LevelGameContoller.Instance.TotalClearMatchModel()),
        NotifyAll(static observer => observer.LevelReached(), firstTypes: typeof(EndlessAdvModel)),
    ];

    /// <param name="firstTypes">The models that come first, because others depend on what they count.</param>
    static Action NotifyAll(Action<ILevelObserver> notify, params Type[] firstTypes) => () =>
    {
        foreach (var observer in Participants.All<ILevelObserver>().InOrder(firstTypes)) Guarded.Run("level", notify, observer);
    };
}
