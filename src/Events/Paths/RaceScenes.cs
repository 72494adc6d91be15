namespace Tumbletray.Game;

/// <summary>Sample races for picture scenes.</summary>
static class RaceScenes
{
    /// <summary>Starts a game with a new round of the race, which the player hasn't joined yet.</summary>
    public static void Begin<TModel, TData>(Host host, HundredRace<TModel, TData> race, Action then)
        where TModel : HundredRace<TModel, TData>, new() where TData : class, IRaceRecord, new() =>
        EventScenes.StartGame(host, race.Node, () =>
        {
            race.BeginRound();
            then();
        });

    /// <summary>Shows the path right after the player has won or lost the level of a step.</summary>
    /// <param name="prepare">Called before the player joins the race.</param>
    public static void Show<TModel, TData>(Host host, HundredRace<TModel, TData> race, int step, bool isLost = false, Action? prepare = null)
        where TModel : HundredRace<TModel, TData>, new() where TData : class, IRaceRecord, new() =>
        Begin(host, race, () =>
        {
            prepare?.Invoke();
            race.MarkTutorialAsSeen();
            race.Join();
            race.Data.Step = step - 1;
            race.Data.SeenStep = step - 1;
            race.PlayLevel(isWon: !isLost);
            race.ShowPath();
        });
}
