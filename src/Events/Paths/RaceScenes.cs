namespace Tumbletray.Game;

/// <summary>Sample races for picture scenes.</summary>
static class RaceScenes
{
    public static void Begin<T, D>(Host host, HundredRace<T, D> race, Action then)
        where T : HundredRace<T, D>, new() where D : class, IRaceRecord, new() =>
        EventScenes.StartGame(host, race.Node, () =>
        {
            race.MarkAsIntroduced();
            race.BeginRound();
            then();
        });

    /// <summary>Shows the path right after the player has won or lost the level of a step.</summary>
    public static void Show<T, D>(Host host, HundredRace<T, D> race, int step, bool isLost = false, Action? prepare = null)
        where T : HundredRace<T, D>, new() where D : class, IRaceRecord, new() =>
        Begin(host, race, () =>
        {
            prepare?.Invoke();
            race.MarkTutorialSeen();
            race.Join();
            race.Data.CurProcess = step - 1;
            race.Data.LastProcess = step - 1;
            race.PlayLevel(!isLost);
            race.ShowPath();
        });
}
