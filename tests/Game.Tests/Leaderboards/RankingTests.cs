namespace Tumbletray.Game.Tests;

/// <summary>Tests the player's rankings against the real services.</summary>
public class RankingTests
{
    static readonly DateTimeOffset middleOfMarch = new(2027, 3, 15, 12, 0, 0, TimeSpan.Zero);

    /// <summary>The number of seconds after which the game asks the service for a leaderboard again.</summary>
    const float ReloadDelay = 21;

    static LeaderBoardService Boards => LeaderBoardService.Instance;

    /// <summary>Loads the best players of the world.</summary>
    static IReadOnlyList<RankData> LoadBoard(OnlineGame online)
    {
        online.Request(answer => Boards.ReqRankList(RankType.PlayerRank, RankScope.WorldRank, answer));
        return Boards.GetRankDatas(RankType.PlayerRank, RankScope.WorldRank);
    }

    static void LoadMasters(OnlineGame online) =>
        online.Request(answer => Boards.ReqRankList(RankType.PlayerRank, RankScope.Masters, answer));

    static void SetBoard(IEnumerable<RankData> rows) => Boards.SetRows(RankType.PlayerRank, RankScope.WorldRank, [.. rows]);

    /// <summary>The position of the player's row on the leaderboard, from 0; -1 if there is none.</summary>
    static int OwnIndex => Boards.GetSelfRankData(RankType.PlayerRank, RankScope.WorldRank);

    [Fact]
    public void MonthlyRankingCountsWonLevelsAndStartsAgainEachMonth()
    {
        using var online = new OnlineGame(middleOfMarch);
        var user = UserModel.Instance;
        user.SetLevel(40);
        MonthlyRankingModel.Instance.SetWinsThisMonth(0);
        var rows = LoadBoard(online);
        Assert.Equal(rows.Count - 1, OwnIndex);
        Assert.Equal(0, MonthlyRankingModel.Instance.SelfRankNum);

        // Nobody else has won that many levels this month.
        user.SetLevel(5000);
        online.PassTime(TimeSpan.FromMinutes(1));
        online.Driver.RunSeconds(ReloadDelay);
        var best = LoadBoard(online)[0];
        Assert.Equal(user.Name, best.Name);
        Assert.Equal(4960, best.Level);
        Assert.Equal(1, MonthlyRankingModel.Instance.SelfRankNum);

        // April has begun.
        online.PassTime(TimeSpan.FromDays(17));
        Assert.Equal(0, MonthlyRankingModel.Instance.GetWinsThisMonth());
        online.Driver.RunSeconds(ReloadDelay);
        var bestInApril = LoadBoard(online)[0];
        Assert.NotEqual(user.Name, bestInApril.Name);

        // The winner of March wears a medal during April, and keeps it in the profile afterwards.
        LoadMasters(online);
        Assert.Equal(1, user.UserBadge);
        online.PassTime(TimeSpan.FromDays(30));
        online.Driver.RunSeconds(ReloadDelay);
        LoadMasters(online);
        Assert.Equal(0, user.UserBadge);
        Assert.Equal([3], MonthlyRankingModel.Instance.Data.SelfMasterRankInfor!.Values);
        Assert.Empty(online.Game.LoggedProblems);
    }

    /// <summary>The services were down while the player won levels, and the player wins no more before the month is over.</summary>
    [Fact]
    public void WinsThatTheRankingMissedAreSentFromTheHall()
    {
        using var online = new OnlineGame(middleOfMarch);
        var user = UserModel.Instance;
        user.SetLevel(40);
        MonthlyRankingModel.Instance.SetWinsThisMonth(0);
        online.Driver.OpenHall();
        online.StopServices();
        user.SetLevel(5000);
        online.Driver.RunSeconds(2);
        online.StartServices();
        // The hall updates the leaderboards every three minutes.
        online.Driver.RunSeconds(200);
        online.PassTime(TimeSpan.FromDays(17));
        LoadMasters(online);
        Assert.Equal(1, user.UserBadge);
    }

    [Fact]
    public void RankingRowOpensTheProfileAndThenTheTeam()
    {
        using var online = new OnlineGame(middleOfMarch);
        var driver = online.Driver;
        var views = UIManager.Instance;
        UserModel.Instance.SetLevel(40);
        var rows = LoadBoard(online);
        UIHallView.OnShow();
        var page = UIHallView.Instance!.Jump(HallTab.Rank)!;
        driver.FinishTransitions();
        // The first three are on the podium, not in the list.
        int index = Enumerable.Range(3, 4).First(i => rows[i].TeamNew != "");
        driver.Tap(page.Descendants<PlayerRow>().Single(row => row.IsLive && row.Descendants<NameLabel>().Single().Text == rows[index].Name));
        online.WaitUntil(views.IsOpen<UIOtherProfileView>);
        var profile = views.GetView<UIOtherProfileView>()!;
        driver.FinishTransitions();
        online.WaitUntil(() => !profile.Descendants<Spinner>().Any(spinner => spinner.IsLive));
        Assert.Contains(profile.Descendants<Label>(), label => label.IsLive && label.Text == $"{index + 1}");

        // Opens the team, then a member, then the team again. The view opened last must be in front.
        for (int i = 0; i < 2; i++)
        {
            driver.Tap(profile.Descendants<TeamLogo>().Single(team => team.IsLive));
            var team = driver.WaitFor<UITeamInfoView>(timeout: 2);
            driver.FinishTransitions();
            Assert.Same(team, FrontView());
            Assert.Equal(1, team.Alpha);
            var topMember = team.Descendants<TeamMemberCard>().Where(static member => member.IsLive).MaxBy(static member => Driver.CentreOf(member).Y)!;
            driver.Tap(topMember);
            Assert.True(driver.RunUntil(() => FrontView() == profile, timeout: 2));
            driver.FinishTransitions();
        }
        Assert.Empty(online.Game.LoggedProblems);

        UIPanel FrontView() => profile.Parent!.Children.OfType<UIPanel>().Last(view => view.IsOpen);
    }

    /// <summary>Players who have won a level in a month see its masters once, in the first days of the next month.</summary>
    /// <param name="daysLater">The number of days after the win on 15 March. The rows are 1 April, 6 April and 4 May.</param>
    [Theory]
    [InlineData(17, true)]
    [InlineData(22, false)]
    [InlineData(50, false)]
    public void LastMonthsMastersAreShownOnceToPlayersWhoTookPart(int daysLater, bool isShown)
    {
        using var game = new TestGame(clock: () => middleOfMarch);
        game.StartUp();
        UserModel.Instance.SetLevel(40);
        MonthlyRankingModel.Instance.NextLevelUnlocked();
        Assert.False(MonthlyRankingModel.Instance.AreMastersDue(isTeam: false));
        GameTime.Move(TimeSpan.FromDays(daysLater));
        Assert.Equal(isShown, MonthlyRankingModel.Instance.AreMastersDue(isTeam: false));
        MonthlyRankingModel.Instance.MarkMastersAsShown(isTeam: false);
        Assert.False(MonthlyRankingModel.Instance.AreMastersDue(isTeam: false));
    }

    [Fact]
    public void OpenRankingPageShowsTheMastersWhenTheMonthEnds()
    {
        using var online = new OnlineGame(middleOfMarch);
        UserModel.Instance.SetLevel(40);
        MonthlyRankingModel.Instance.NextLevelUnlocked();
        UIHallView.OnShow();
        var page = UIHallView.Instance!.Jump(HallTab.Rank)!;
        online.Driver.RunSeconds(3);
        Assert.False(UIManager.Instance.IsOpen<UIMastersResultView>());
        online.PassTime(TimeSpan.FromDays(17));
        bool isShown = online.Driver.RunUntil(UIManager.Instance.IsOpen<UIMastersResultView>, timeout: 10);
        Assert.True(isShown);

        // Each ranking has its own dot on the tab of the masters, which disappears when they are seen.
        const int players = 0, teams = 1, world = 0, masters = 2;
        var typeTabs = page.Descendants<PanelTabs>().First();
        var scopeTabs = page.Descendants<PanelTabs>().Last();
        foreach (int type in new[] { players, teams })
        {
            scopeTabs.Choose(world);
            typeTabs.Choose(type);
            Assert.True(HasDot());
            scopeTabs.Choose(masters);
            Assert.False(HasDot());
        }

        bool HasDot() => scopeTabs.Descendants<RedDot>().Any(static dot => dot is { IsLive: true, Alpha: > 0 });
    }

    /// <summary>The service may return the masters in any order.</summary>
    [Fact]
    public void MastersKeepTheirPlaceButShowTheirCurrentLook()
    {
        using var game = new TestGame(clock: static () => middleOfMarch);
        game.StartUp();
        const long end = 1803859200;
        var ranking = MonthlyRankingModel.Instance;
        string own = PlayerData.Id;
        ranking.SetMasters(isTeam: false, new()
        {
            [end] = [CreateRow("ben", 90), CreateRow(own, 100), CreateRow(own, 95), CreateRow("ann", 120), CreateRow("", 500)],
        });
        Assert.Equal(1, ranking.GetPlaceLastMonth("ann", isTeam: false));
        Assert.Equal(2, ranking.GetPlaceLastMonth(own, isTeam: false));
        Assert.Equal(3, ranking.GetPlaceLastMonth("ben", isTeam: false));
        Assert.Equal(2, UserModel.Instance.UserBadge);
        Assert.Equal(2, ranking.Data.SelfMasterRankInfor![end]);

        // Ann and the player have changed their looks.
        SetBoard([new() { UID = "ann", Name = "Anna", Icon = "9", Level = 7 }]);
        UserModel.Instance.UserIcon = "4";
        var masters = Boards.WithCurrentLooks(ranking.Data.dicplayMater![end]);
        Assert.Equal("Anna", masters[0].Name);
        Assert.Equal("9", masters[0].Icon);
        Assert.Equal(120, masters[0].Level);
        Assert.Equal("4", PlayerLook.Of(masters[1]).Icon);

        // The player keeps the medal even if the service doesn't list that month any more.
        ranking.SetMasters(isTeam: false, new() { [end + 1] = [CreateRow("ann", 120)] });
        Assert.Equal([end], ranking.Data.SelfMasterRankInfor.Keys);

        static RankData CreateRow(string uid, int level) => new() { UID = uid, Name = uid, Icon = "1", Level = level };
    }

    [Fact]
    public void MedalThatAPlayerHasNotWonIsNotShown()
    {
        using var game = new TestGame();
        game.StartUp();
        MonthlyRankingModel.Instance.Data.resultDataRank["ann"] = new() { UID = "ann", Score = 1 };
        var look = PlayerLook.Of(new() { UID = "thief", Icon = "1", UserBadge = 1 });
        Assert.Equal(0, look.Badge);
    }

    [Fact]
    public void RaceRoomHasRivalsAndShowsThePlayersCurrentScoreAndAvatar()
    {
        using var online = new OnlineGame(middleOfMarch);
        var race = QZAcititySkyRaceMgr.Instance;
        long end = GameTime.Seconds + 86400;
        // Outside a room, nothing is sent.
        var withoutRoom = LoadRoom();
        race.CommitActivity(3, end);
        Assert.Equal(RoomStatus.NoAnswer, withoutRoom.Status);
        Assert.False(race.IsInRoom);

        online.Request(answer => race.JoinActivity(end, answer));
        string room = SkyRaceModel.Instance.Data.RoomId!;
        online.Request(answer => race.JoinActivity(end, answer));
        Assert.Equal(room, SkyRaceModel.Instance.Data.RoomId);

        bool isSent = false;
        race.CommitActivity(4, end, onSent: () => isSent = true);
        online.WaitUntil(() => isSent);
        UserModel.Instance.UserIcon = "7";
        var (status, players) = LoadRoom();
        var own = players.Single(player => player.UserId == race.UserId);
        Assert.Equal(RoomStatus.Success, status);
        Assert.Equal(4, own.Score);
        Assert.Equal("7", own.Icon);
        Assert.True(players.Count > 1);
        Assert.Empty(online.Game.LoggedProblems);

        SkyRaceModel.Instance.Data.RoomId = "another";
        var unknownRoom = LoadRoom();
        online.StopServices();
        var withoutServices = LoadRoom();
        Assert.Equal(RoomStatus.RoomGone, unknownRoom.Status);
        Assert.Equal(RoomStatus.NoAnswer, withoutServices.Status);

        (RoomStatus Status, IReadOnlyList<RoomPlayer> Players) LoadRoom() =>
            online.GetAnswer<(RoomStatus, IReadOnlyList<RoomPlayer>)>(answer => race.FetchActivityRoom((status, players) => answer((status, players))));
    }

    /// <summary>With equal scores the player comes last. The player's row is always included, even if the board is full.</summary>
    /// <param name="playerCount">How many players the service has sent. Their scores go down from this number to one.</param>
    /// <param name="place">The player's place in the world; 0 without a win.</param>
    [Theory]
    [InlineData(1500, 0, 1000, 999, 0)]
    [InlineData(1500, 900, 1000, 601, 602)]
    [InlineData(3, 0, 3, 2, 0)]
    [InlineData(3, 2, 3, 1, 2)]
    [InlineData(0, 5, 1, 0, 1)]
    public void OwnRowIsAlwaysOnTheBoard(int playerCount, int ownWins, int rowCount, int ownIndex, int place)
    {
        using var game = new TestGame();
        game.StartUp();
        MonthlyRankingModel.Instance.SetWinsThisMonth(ownWins);
        var rows = Enumerable.Range(0, playerCount).Select(i => new RankData { UID = $"{i}", Level = playerCount - i }).ToList();
        // The service's row of the player is out of date.
        if (playerCount > 0) rows[playerCount / 2].UID = PlayerData.Id;
        rows.Add(new() { UID = "player without wins" });
        SetBoard(rows);
        Assert.Equal(rowCount, Boards.GetRankDatas(RankType.PlayerRank, RankScope.WorldRank).Count);
        Assert.Equal(ownIndex, OwnIndex);
        Assert.Equal(place, MonthlyRankingModel.Instance.SelfRankNum);
    }

    /// <summary>Only the best hundred rows are saved, and the services may be unavailable after the next start.</summary>
    [Fact]
    public void OwnPlaceIsStillCorrectAfterARestart()
    {
        using var game = new TestGame();
        game.StartUp();
        var ranking = MonthlyRankingModel.Instance;
        ranking.SetWinsThisMonth(200);
        SetBoard(Enumerable.Range(1, 500).Select(static i => new RankData { UID = $"{i}", Level = 501 - i }));
        Assert.Equal(301, OwnIndex);
        Assert.Equal(302, ranking.SelfRankNum);

        Boards.Clear();
        Assert.Equal(-1, OwnIndex);
        Assert.Equal(302, ranking.SelfRankNum);
    }

    [Fact]
    public void ProfileShowsThePlaceAfterTheLatestWin()
    {
        using var game = new TestGame();
        game.StartUp();
        MonthlyRankingModel.Instance.SetWinsThisMonth(1);
        SetBoard([new() { UID = "ann", Level = 3 }, new() { UID = "bob", Level = 1 }]);
        Assert.Equal(3, ProfileFacts.Own.PlayRank);
        UserModel.Instance.SetLevel(UserModel.Instance.CurLevel + 1);
        UIHallView.OnShow();
        UIHallView.Instance!.Jump(HallTab.Profile);
        Assert.Equal(2, ProfileFacts.Own.PlayRank);
    }

    [Fact]
    public void PlayerCardsOfOthersAreValidated()
    {
        using var game = new TestGame();
        var cardOfAnother = PlayerCard.ReadRoomPlayer("thief", """{"userId": "ann", "AcityBFProcessKey": 9}""");
        var noPlayer = PlayerCard.ReadRoomPlayer("ann", "no card");
        var noRow = PlayerCard.ReadRow("ann", "no card");
        var invalidValues = PlayerCard.ReadRoomPlayer("ann", """{"userId": "ann", "AcityBFProcessKey": -9, "userIcon": [1], "UserBadge": "x"}""")!;
        var treasureHunter = PlayerCard.ReadRoomPlayer("ann", """{"userId": "ann", "Content": 7}""")!;
        var oldFormat = PlayerCard.ReadRow("ann", "Ann/DE")!;
        Assert.Null(cardOfAnother);
        Assert.Null(noPlayer);
        Assert.Null(noRow);
        Assert.Equal(0, invalidValues.Score);
        Assert.Equal("", invalidValues.Icon);
        Assert.Equal(7, treasureHunter.Score);
        Assert.Equal("Ann", oldFormat.Name);
        Assert.Equal("DE", oldFormat.Region);
    }

    [Fact]
    public void EventLeaderboardIsSortedByScore()
    {
        using var online = new OnlineGame(new(2027, 2, 1, 12, 0, 0, TimeSpan.Zero));
        var board = ContestRankingClient.Instance;
        board.UpdatePlayerWidget(70, board.GetFishId());
        online.Driver.RunSeconds(1);
        var rows = online.GetAnswer<List<RankData>?>(answer => board.GetRankData(board.GetFishId(), 9_999_999, answer))!;
        Assert.Equal(PlayerData.Id, rows[0].UID);
        Assert.Equal(9_999_999, rows[0].Score);
        Assert.Equal(rows.OrderByDescending(row => row.Score), rows);
    }

    /// <summary>A score is sent with the team's league, which isn't known yet when a week begins.</summary>
    [Fact]
    public void EventScoreIsSentOnceTheTeamsLeagueIsKnown()
    {
        using var online = new OnlineGame(new(2027, 3, 19, 10, 0, 0, TimeSpan.Zero));
        var ranking = MonthlyRankingModel.Instance;
        var board = ContestRankingClient.Instance;
        UserModel.Instance.SetLevel(70);
        online.Driver.RunSeconds(1);
        TeamSteps.Join(online, TeamSteps.LoadRecommendedTeams(online).First(static team => team.Count < 50).Id);
        online.Driver.RunSeconds(5);
        // The league is only valid for the week in which it was reported.
        ranking.Data.BeforeDown = 1;
        board.UpdatePlayerWidget(70, board.GetFishId());
        Assert.False(ranking.TryGetLeague(out _));
        online.WaitUntil(() => ranking.TryGetLeague(out _));
        online.Driver.RunSeconds(1);
        var rows = online.GetAnswer<List<RankData>?>(answer => board.GetRankData(board.GetFishId(), 70, answer))!;
        Assert.Contains(rows, static row => row.UID == PlayerData.Id);
    }
}
