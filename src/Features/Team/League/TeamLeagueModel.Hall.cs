using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

/// <summary>The part of the league that shows the result of a week, and the testers' commands.</summary>
public sealed partial class TeamLvModel : IHallSteps, ITesterCommands // alias TeamLeagueModel
{
    /// <summary>How many seconds the hall waits for a result.</summary>
    const int ResultTimeout = 2;

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase != HallPhase.Results || !TeamModel.Instance.IsJoinTeam() || !IsResultDue) return;
        // The team's page may have shown the result in the meantime.
        queue.Add(isDue: () => IsResultDue, next => GameController.Instance.Run(
            ShowResult(mayShow: static () => GameController.Instance.IsHallUncovered, openView: HallQueue.OpenAutomatically, next)));
    }

    /// <summary>Shows a result that is due right on the team's page, so that the player needn't return to the hall first.</summary>
    /// <param name="isPageOpen">Asked when the result is known: whether the player is still on the page.</param>
    /// <param name="onClosed">Called when the result was closed, or if it couldn't be shown.</param>
    public void ShowResultIfDue(Func<bool> isPageOpen, Action onClosed)
    {
        if (!IsResultDue) return;
        GameController.Instance.Run(
            ShowResult(mayShow: isPageOpen, openView: static open => UIManager.Instance.OpenViews(isAutomatic: true, open), next: onClosed));
    }

    /// <summary>
    /// Waits a moment for the result of the week and shows it. If the service doesn't answer, the result comes on the next visit.
    /// </summary>
    /// <param name="mayShow">Asked when the result is known: whether this is still a good moment.</param>
    /// <param name="openView">Receives the action that opens the view, and calls it as for any view that the player hasn't asked for.</param>
    /// <param name="next">Called when the view was closed, or if it wasn't opened.</param>
    IEnumerator<Wait> ShowResult(Func<bool> mayShow, Action<Action> openView, Action next)
    {
        bool isResultReady = IsResultReady;
        if (!isResultReady) UpdateWeek();
        double deadline = Host.Current.Clock.RealNow + ResultTimeout;
        yield return Wait.Until(() => IsResultReady || Host.Current.Clock.RealNow > deadline);
        // Players without points had no part in a bad result, because they were new or away. For them the next week starts without showing
        // it. The team's page shows the league.
        bool isDemoted = LatestLeague < Data.CurTeamLv;
        if (IsResultReady && isDemoted && Data.CurScore == 0) StartNextWeek();
        if (IsResultReady && mayShow() && Guild.IsGuildMember())
            openView(() => UITeamLeagueResultView.OnShow(LatestLeague, Data.CurTeamLv, next));
        else next();
    }

    // For pictures and testers

    /// <summary>For pictures: sets the league and the members' points.</summary>
    internal void FillWithSamples(int league, IReadOnlyList<PlayerActivity> players)
    {
        Data.CurTeamLv = league;
        Data.Endtime = NewWeekEnd;
        Data.CurScore = 50;
        rankList = players;
    }

    string ITesterCommands.TesterGroup => "Team League";

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands => !Guild.IsGuildMember() ? [] :
    [
        new("Own points this week", 50, score => SetScore(score)),
        new("End the week at level, 1 to 5", 3, league =>
        {
            LatestLeague = Math.Clamp(league, 1, HighestLeague);
            IsResultReady = true;
            UITesterPanel.ShowChangesInHall();
        }),
    ];
}
