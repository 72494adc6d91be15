using static Tumbletray.Game.Tests.TeamSteps;

namespace Tumbletray.Game.Tests;

/// <summary>Tests the weekly league of teams.</summary>
public class TeamLeagueTests
{
    /// <summary>A date in the next week of the league. Weeks begin on Monday.</summary>
    static readonly DateTimeOffset nextTuesday = Wednesday.AddDays(6);

    /// <summary>The player's score in this league week, as the service has counted it; null if the player isn't in the list.</summary>
    static long? OwnScore => TeamLeagueModel.Instance.rankList.FirstOrDefault(static row => row.Uid == PlayerData.Id)?.Score;

    /// <summary>Waits until the league's week has five seconds left. The service knows its result by then.</summary>
    static void WaitForLeagueResult(OnlineGame online) =>
        online.PassTime(TimeSpan.FromSeconds(TeamLeagueModel.Instance.Data.Endtime - GameTime.Seconds - 5));

    /// <summary>
    /// Opens the hall and closes all views that it shows before the league result. Returns whether the league result appears.
    /// </summary>
    static bool OpenHallUntilLeagueResult(OnlineGame online)
    {
        const int maxViews = 5;
        UIHallView.OnShow();
        for (int view = 0; view < maxViews; view++)
        {
            if (online.Driver.RunUntil(UIManager.Instance.IsOpen<UITeamLeagueResultView>, timeout: 4)) return true;
            UIManager.Instance.CloseAll(UILayer.Dialog);
        }
        return false;
    }

    [Fact]
    public void WonLevelsCountForTheLeagueUntilTheWeekIsOver()
    {
        using var online = Start();
        CreateTeam(online);
        var league = TeamLeagueModel.Instance;
        UserModel.Instance.WinLevel();
        UserModel.Instance.WinLevel();
        online.WaitUntil(() => OwnScore == 2);

        // Wins that the service has missed are sent again at the next start.
        online.StopServices();
        UserModel.Instance.WinLevel();
        online.Driver.RunSeconds(1);
        online.StartServices();
        league.UpdateWeek();
        online.WaitUntil(() => OwnScore == 3);

        // Weeks end on Sunday at midnight, the same moment for all players.
        long end = league.Data.Endtime;
        Assert.Equal(new DateTimeOffset(2027, 3, 22, 0, 0, 0, TimeSpan.Zero), DateTimeOffset.FromUnixTimeSeconds(end));
        online.PassTime(TimeSpan.FromSeconds(end - GameTime.Seconds));
        league.UpdateWeek();
        online.WaitUntil(() => league.IsResultReady);
        Assert.Equal(3, league.Data.CurScore);
        league.StartNextWeek();
        Assert.False(league.IsResultReady);
        Assert.Equal(0, league.Data.CurScore);
        Assert.Equal(end + 7 * 86_400, league.Data.Endtime);
    }

    [Fact]
    public void MemberWhoComesBackKeepsThePointsOfTheWeek()
    {
        const int weekTab = 1, wins = 150;
        using var online = Start();
        string team = LoadRecommendedTeams(online)[0].Id;
        Join(online, team);
        for (int win = 0; win < wins; win++) UserModel.Instance.WinLevel();
        online.WaitUntil(() => OwnScore == wins);
        online.Request(Guild.QuitGuild);
        Join(online, team);
        UITeamDetailsView.OnShow();
        var page = UIManager.Instance.GetView<UITeamDetailsView>()!;
        page.Descendants<PanelTabs>().Single().Choose(weekTab);
        online.Driver.FinishTransitions();
        var ownRow = page.Descendants<PlayerRow>().First(static row => row.IsLive);
        Assert.Contains(ownRow.Descendants<Label>(), static label => label.Text == $"{wins}");
    }

    [Fact]
    public void WonLevelsCountForTheLeagueBeforeTheServicesAnswer()
    {
        using var game = TestGame.AtLevel(120);
        var league = TeamLeagueModel.Instance.Data;
        league.Endtime = GameTime.Seconds + 3600;
        UserModel.Instance.WinLevel();
        Assert.Equal(0, league.CurScore);
        TeamModel.Instance.SetTeamData(new() { TeamID = "owls" });
        UserModel.Instance.WinLevel();
        Assert.Equal(1, league.CurScore);
    }

    [Fact]
    public void LeagueResultIsShownOnlyOnceAWeek()
    {
        using var online = Start();
        CreateTeam(online);
        var league = TeamLeagueModel.Instance;
        WaitForLeagueResult(online);
        bool isShown = OpenHallUntilLeagueResult(online);
        Assert.True(isShown);

        // The result must not be shown again when the week actually ends.
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UserModel.Instance.WinLevel();
        long end = league.Data.Endtime;
        online.PassTime(TimeSpan.FromSeconds(10));
        bool isShownAgain = OpenHallUntilLeagueResult(online);
        Assert.False(isShownAgain);
        Assert.Equal(end, league.Data.Endtime);
        Assert.Equal(1, league.Data.CurScore);
    }

    /// <summary>The hall shows only a few things per visit, and the player may start a level before the league's turn.</summary>
    /// <param name="daysLater">How many days after the wins the result is shown.</param>
    /// <param name="countedWins">How many of the two wins count for the week that begins then.</param>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(7, 0)]
    public void WinsBeforeTheLeagueResultIsShownCountForTheirOwnWeek(int daysLater, int countedWins)
    {
        using var online = Start();
        CreateTeam(online);
        var league = TeamLeagueModel.Instance;
        online.PassTime(nextTuesday - Wednesday);
        for (int i = 0; i < 2; i++) UserModel.Instance.WinLevel();
        online.PassTime(TimeSpan.FromDays(daysLater));
        bool isShown = OpenHallUntilLeagueResult(online);
        Assert.True(isShown);
        Assert.Equal(countedWins, league.Data.CurScore);
        UserModel.Instance.WinLevel();
        online.WaitUntil(() => OwnScore == countedWins + 1);
        Assert.Empty(online.Game.LoggedProblems);
    }

    [Fact]
    public void LeagueResultDoesNotWaitForResultsOfEvents()
    {
        using var online = Start();
        CreateTeam(online);
        TestGame.SetSchedule(((ScheduleNode[])[ScheduleNode.ps_100Race, ScheduleNode.ps_glacierQuest]).Select(static node =>
            new ScheduleConfigDB { Id = $"{node}", Node = $"{node}", From = "2027-03-16 08:00", Every = "28d", Lasts = "2d" }));
        Schedule.Instance.RefreshSchedule();
        EventScenes.JoinAllEvents();
        online.PassTime(nextTuesday - Wednesday);
        bool isShown = OpenHallUntilLeagueResult(online);
        UserModel.Instance.WinLevel();
        Assert.True(isShown);
        Assert.Equal(1, TeamLeagueModel.Instance.Data.CurScore);
    }

    [Fact]
    public void TeamPageShowsTheLeagueResultIfTheGameStayedOpen()
    {
        using var online = Start();
        CreateTeam(online);
        var league = TeamLeagueModel.Instance;
        UserModel.Instance.WinLevel();
        online.Driver.OpenHall();
        UIManager.Instance.CloseAll(UILayer.Dialog);
        online.PassTime(nextTuesday - Wednesday);
        UITeamDetailsView.OnShow();
        online.WaitUntil(UIManager.Instance.IsOpen<UITeamLeagueResultView>);
        UIManager.Instance.GetView<UITeamLeagueResultView>()!.OnCloseClick();
        UserModel.Instance.WinLevel();
        Assert.True(league.Data.Endtime > GameTime.Seconds);
        Assert.Equal(1, league.Data.CurScore);
        online.WaitUntil(() => OwnScore == 1);
        UITeamDetailsView.OnShow();
        online.Driver.RunSeconds(3);
        Assert.False(UIManager.Instance.IsOpen<UITeamLeagueResultView>());
        Assert.Empty(online.Game.LoggedProblems);
    }

    /// <summary>The hall was about to show the result as well. It must skip it and continue at once.</summary>
    [Fact]
    public void HallStillShowsOtherNewsAfterTheTeamPageShowedTheLeagueResult()
    {
        using var online = Start();
        CreateTeam(online);
        TestGame.SetSchedule(ScheduleNode.ps_100Race, "2027-03-16 08:00", every: "28d", lasts: "2d");
        Schedule.Instance.RefreshSchedule();
        EventScenes.JoinAllEvents();
        online.PassTime(nextTuesday - Wednesday);
        UIHallView.OnShow();
        UITeamDetailsView.OnShow();
        online.WaitUntil(UIManager.Instance.IsOpen<UITeamLeagueResultView>);
        // A tap that was meant for the page must not close the result.
        online.Driver.Tap(Driver.CentreOf(UIManager.Instance.GetView<UITeamLeagueResultView>()!.Descendants<TextButton>().Single()));
        Assert.True(UIManager.Instance.IsOpen<UITeamLeagueResultView>());
        UIManager.Instance.CloseAll(UILayer.Dialog);
        bool isNextViewOpen = online.Driver.RunUntil(static () => UIManager.Instance.HasOpenView(UILayer.Dialog), timeout: 1);
        Assert.True(isNextViewOpen);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void RelegationIsShownOnlyToMembersWhoWonALevel(int wins, bool isShown)
    {
        using var online = Start();
        CreateTeam(online);
        var league = TeamLeagueModel.Instance;
        for (int i = 0; i < wins; i++) UserModel.Instance.WinLevel();
        WaitForLeagueResult(online);
        league.Data.CurTeamLv = 3;
        bool isActuallyShown = OpenHallUntilLeagueResult(online);
        string reportedLeague =
            StatisticsLog.Instance.Latest.Last(static report => report.StartsWith("player teamLv", StringComparison.Ordinal));
        Assert.Equal(isShown, isActuallyShown);
        Assert.Equal(1, league.Data.CurTeamLv);
        Assert.Equal(0, league.Data.CurScore);
        Assert.Equal("player teamLv=1", reportedLeague);
    }

    [Theory]
    [InlineData(3, 0, 0)]
    [InlineData(3, 150, 1 / 6f)]
    [InlineData(3, 300, 1 / 3f)]
    [InlineData(3, 600, 2 / 3f)]
    [InlineData(3, 5000, 1)]
    [InlineData(1, 450, 0.5f)]
    [InlineData(5, 150, 0.5f)]
    public void LeagueBarFillsUpToStayingAndThenToPromotion(int league, long score, float fill)
    {
        float actualFill = UITeamLv.FillAt(league, score, keep: 300, up: 900);
        Assert.Equal(fill, actualFill, 3);
    }
}
