namespace Tumbletray.Game.Tests;

/// <summary>Tests the player's rankings against the real services.</summary>
public class RankingTests
{
    static readonly DateTimeOffset middleOfMarch = new(2027, 3, 15, 12, 0, 0, TimeSpan.Zero);

    static IReadOnlyList<RankData> Board(OnlineGame online, RankState state = RankState.WorldRank)
    {
        Assert.True(online.Ask<bool>(answer => LeaderBoardService.Instance.ReqRankList(RankType.PlayerRank, state, answer)));
        return LeaderBoardService.Instance.GetRankDatas(RankType.PlayerRank, state);
    }

    [Fact]
    public void MonthlyRankingCountsWonLevelsAndStartsAgainEachMonth()
    {
        using var online = new OnlineGame(middleOfMarch);
        var user = UserModel.Instance;
        user.SetLevel(40);
        HallRankModel.Instance.GMRunLevel(isSaveBefore: true, 0);
        var rows = Board(online);
        int own = LeaderBoardService.Instance.GetSelfRankData(RankType.PlayerRank, RankState.WorldRank);
        Assert.Equal((rows.Count - 1, 0), (own, HallRankModel.Instance.SelfRankNum));

        // Nobody else has won that many levels this month.
        user.SetLevel(5000);
        online.Wait(TimeSpan.FromMinutes(1));
        online.Driver.RunSeconds(21);
        Assert.Equal((user.username, 4960), Board(online)[0] is var first ? (first.Name, first.Level) : default);
        Assert.Equal(1, HallRankModel.Instance.SelfRankNum);

        online.Wait(TimeSpan.FromDays(17));
        Assert.Equal(0, HallRankModel.Instance.GetCurPlayLevel());
        online.Driver.RunSeconds(21);
        Assert.NotEqual(user.username, Board(online)[0].Name);
        // The winner of March wears a medal during April, and keeps it in the profile afterwards.
        Assert.True(online.Ask<bool>(answer => LeaderBoardService.Instance.ReqRankList(RankType.PlayerRank, RankState.Fetch, answer)));
        Assert.Equal(1, user.UserBadge);
        online.Wait(TimeSpan.FromDays(30));
        online.Driver.RunSeconds(21);
        Assert.True(online.Ask<bool>(answer => LeaderBoardService.Instance.ReqRankList(RankType.PlayerRank, RankState.Fetch, answer)));
        Assert.Equal(0, user.UserBadge);
        Assert.Equal([3], HallRankModel.Instance.Data.SelfMasterRankInfor!.Values);
        Assert.Empty(online.Game.Faults);
    }

    /// <summary>The services were down while the player won levels, and the player wins no more before the month is over.</summary>
    [Fact]
    public void WinsThatTheRankingMissedAreSentFromTheHall()
    {
        using var online = new OnlineGame(middleOfMarch);
        var user = UserModel.Instance;
        user.SetLevel(40);
        HallRankModel.Instance.GMRunLevel(isSaveBefore: true, 0);
        UIHallView.OnShow();
        online.Driver.RunSeconds(2);
        online.StopServices();
        user.SetLevel(5000);
        online.Driver.RunSeconds(2);
        online.StartServices();
        online.Driver.RunSeconds(200);
        online.Wait(TimeSpan.FromDays(17));
        Assert.True(online.Ask<bool>(answer => LeaderBoardService.Instance.ReqRankList(RankType.PlayerRank, RankState.Fetch, answer)));
        Assert.Equal(1, user.UserBadge);
    }

    [Fact]
    public void RankingRowOpensTheProfileAndThenTheTeam()
    {
        using var online = new OnlineGame(middleOfMarch);
        var (driver, views) = (online.Driver, UIManager.Instance);
        UserModel.Instance.SetLevel(40);
        var rows = Board(online);
        UIHallView.OnShow();
        var page = UIHallView.Instance!.Jump(OpenType.Rank)!;
        driver.RunSeconds(2);
        // The first three are on the podium, not in the list.
        int place = Enumerable.Range(3, 4).First(i => rows[i].TeamNew != "");
        driver.Tap(page.GetBelow<PlayerRow>().Single(row => row.IsLive && row.GetBelow<NameCom>().Single().Text == rows[place].Name));
        Assert.True(driver.RunUntil(() => views.GetActive<UIOtherProfileView>()));
        driver.RunSeconds(2);
        var profile = views.GetUIPanle<UIOtherProfileView>()!;
        Assert.Contains(profile.GetBelow<Label>(), label => label.IsLive && label.Text == $"{place + 1}");
        Assert.DoesNotContain(profile.GetBelow<Spinner>(), spinner => spinner.IsLive);
        // Opens the team, then a member, then the team again. The view opened last must be in front.
        for (int i = 0; i < 2; i++)
        {
            driver.Tap(profile.GetBelow<TeamCom>().Single(team => team.IsLive));
            driver.RunSeconds(2);
            var team = views.GetUIPanle<UITeamInfoView>()!;
            Assert.Same(team, team.Parent!.Children.OfType<UIPanel>().Last(view => view.IsAcitive()));
            Assert.Equal(1, team.Alpha);
            driver.Tap(team.GetBelow<LaborStarItem>().Where(static member => member.IsLive).MaxBy(static member => Driver.CentreOf(member).Y)!);
            driver.RunSeconds(2);
            Assert.Same(profile, team.Parent!.Children.OfType<UIPanel>().Last(view => view.IsAcitive()));
        }
        Assert.Empty(online.Game.Faults);
    }

    /// <summary>Players who have won a level in a month see its winners once, in the first days of the next month.</summary>
    [Theory]
    [InlineData(17, 1, true)]
    [InlineData(17, 6, false)]
    [InlineData(48, 3, false)]
    public void LastMonthsWinnersAreShownOnceToPlayersWhoTookPart(int days, int level, bool isShown)
    {
        using var game = new TestGame(clock: () => middleOfMarch);
        game.StartUp();
        UserModel.Instance.SetLevel(40);
        HallRankModel.Instance.LevelReached();
        Assert.False(HallRankModel.Instance.CheckShowMaster());
        GameTime.Move(TimeSpan.FromDays(days + level - 1));
        Assert.Equal(isShown, HallRankModel.Instance.CheckShowMaster());
        HallRankModel.Instance.ChangeTime(isBtn: false, isGuild: false);
        Assert.False(HallRankModel.Instance.CheckShowMaster());
    }

    [Fact]
    public void OpenRankingPageShowsTheWinnersWhenTheMonthEnds()
    {
        using var online = new OnlineGame(middleOfMarch);
        UserModel.Instance.SetLevel(40);
        HallRankModel.Instance.LevelReached();
        UIHallView.OnShow();
        var page = UIHallView.Instance!.Jump(OpenType.Rank)!;
        online.Driver.RunSeconds(3);
        Assert.False(UIManager.Instance.GetActive<UIMastersResultView>());
        online.Wait(TimeSpan.FromDays(17));
        Assert.True(online.Driver.RunUntil(static () => UIManager.Instance.GetActive<UIMastersResultView>(), timeout: 10));

        // Each ranking has its own dot on the tab of past winners, which disappears when they are seen.
        var (kinds, ranges) = (page.GetBelow<PanelTabs>().First(), page.GetBelow<PanelTabs>().Last());
        bool IsCalled() => ranges.GetBelow<UIReadDot>().Any(static dot => dot is { IsLive: true, Alpha: > 0 });
        foreach (int kind in new[] { 0, 1 })
        {
            ranges.Choose(0);
            kinds.Choose(kind);
            Assert.True(IsCalled());
            ranges.Choose(2);
            Assert.False(IsCalled());
        }
    }

    /// <summary>The service may return the winners in any order.</summary>
    [Fact]
    public void PastWinnersKeepTheirPlaceButShowTheirCurrentLook()
    {
        using var game = new TestGame(clock: static () => middleOfMarch);
        game.StartUp();
        const long end = 1803859200;
        var (ranking, board, own) = (HallRankModel.Instance, LeaderBoardService.Instance, QZRankManager.Instance.AdJustId);
        ranking.SetMasters(isGuild: false, new() { [end] = [Row("ben", 90), Row(own, 100), Row(own, 95), Row("ann", 120), Row("", 500)] });
        Assert.Equal([1, 2, 3], new[] { "ann", own, "ben" }.Select(player => ranking.CheckIsMaster(player, isGuild: false)));
        Assert.Equal((2, 2), (UserModel.Instance.UserBadge, ranking.Data.SelfMasterRankInfor![end]));

        board.SetRows(RankType.PlayerRank, RankState.WorldRank, [new() { UID = "ann", Name = "Anna", Icon = "9", Level = 7 }]);
        Assert.Equal(("Anna", "9", 120), board.WithCurrentLooks(ranking.Data.dicplayMater![end])[0] is var ann ? (ann.Name, ann.Icon, ann.Level) : default);
        UserModel.Instance.UserIcon = "4";
        Assert.Equal("4", PlayerLook.Of(ranking.Data.dicplayMater[end][1]).Icon);
        ranking.SetMasters(isGuild: false, new() { [end + 1] = [Row("ann", 120)] });
        Assert.Equal([end], ranking.Data.SelfMasterRankInfor.Keys);
        // A medal that a player hasn't won isn't shown.
        Assert.Equal(0, PlayerLook.Of(new() { UID = "thief", Icon = "1", UserBadge = 1 }).Badge);

        static RankData Row(string uid, int level) => new() { UID = uid, Name = uid, Icon = "1", Level = level };
    }

    [Fact]
    public void RaceRoomHasRivalsAndShowsThePlayersCurrentScoreAndAvatar()
    {
        using var online = new OnlineGame(middleOfMarch);
        var race = QZAcititySkyRaceMgr.Instance;
        long end = GameTime.Seconds + 86400;
        (RoomStatus News, IReadOnlyList<AcictyInfo> Rows) Room() =>
            online.Ask<(RoomStatus, IReadOnlyList<AcictyInfo>)>(answer => race.FetchActivityRoom((news, rows) => answer((news, rows))));
        Assert.Equal(RoomStatus.NoAnswer, Room().News);
        race.CommitActivity(3, end);
        Assert.False(race.IsInRoom);
        Assert.True(online.Ask<bool>(answer => race.JoinActivity(end, answer)));
        string room = SkyRaceModel.Instance.Data.RoomId!;
        Assert.True(online.Ask<bool>(answer => race.JoinActivity(end, answer)));
        Assert.Equal(room, SkyRaceModel.Instance.Data.RoomId);

        bool arrived = false;
        race.CommitActivity(4, end, onSent: () => arrived = true);
        Assert.True(online.Driver.RunUntil(() => arrived));
        UserModel.Instance.UserIcon = "7";
        var (news, rows) = Room();
        Assert.Equal(RoomStatus.Success, news);
        Assert.Equal((4, "7"), rows.Single(row => row.UserId == race.UserId) is var own ? (own.AcititySorce, own.Icon) : default);
        Assert.True(rows.Count > 1);
        Assert.Empty(online.Game.Faults);
        SkyRaceModel.Instance.Data.RoomId = "another";
        Assert.Equal(RoomStatus.RoomGone, Room().News);
        online.StopServices();
        Assert.Equal(RoomStatus.NoAnswer, Room().News);
    }

    /// <summary>With equal scores the player comes last. The player's row is always included, even if the board is full.</summary>
    [Theory]
    [InlineData(1500, 0, 1000, 999, 0)]
    [InlineData(1500, 900, 1000, 601, 602)]
    [InlineData(3, 0, 3, 2, 0)]
    [InlineData(3, 2, 3, 1, 2)]
    [InlineData(0, 5, 1, 0, 1)]
    public void OwnRowIsAlwaysOnTheBoard(int others, int won, int rows, int own, int place)
    {
        using var game = new TestGame();
        game.StartUp();
        HallRankModel.Instance.GMRunLevel(isSaveBefore: true, won);
        var board = LeaderBoardService.Instance;
        // The scores go down from the number of players to one. The service's row of the player is out of date, and one player has won
        // nothing.
        string Id(int i) => i == others / 2 ? QZRankManager.Instance.AdJustId : $"{i}";
        board.SetRows(RankType.PlayerRank, RankState.WorldRank,
            [.. Enumerable.Range(0, others).Select(i => new RankData { UID = Id(i), Level = others - i }), new() { UID = "idle" }]);
        Assert.Equal(rows, board.GetRankDatas(RankType.PlayerRank, RankState.WorldRank).Count);
        Assert.Equal((own, place), (board.GetSelfRankData(RankType.PlayerRank, RankState.WorldRank), HallRankModel.Instance.SelfRankNum));
    }

    /// <summary>Only the best hundred rows are saved, and the services may be unavailable after the next start.</summary>
    [Fact]
    public void OwnPlaceIsStillCorrectAfterARestart()
    {
        using var game = new TestGame();
        game.StartUp();
        var (board, ranking) = (LeaderBoardService.Instance, HallRankModel.Instance);
        ranking.GMRunLevel(isSaveBefore: true, 200);
        board.SetRows(RankType.PlayerRank, RankState.WorldRank,
            [.. Enumerable.Range(1, 500).Select(static i => new RankData { UID = $"{i}", Level = 501 - i })]);
        Assert.Equal((301, 302), (board.GetSelfRankData(RankType.PlayerRank, RankState.WorldRank), ranking.SelfRankNum));
        board.Clear();
        Assert.Equal((-1, 302), (board.GetSelfRankData(RankType.PlayerRank, RankState.WorldRank), ranking.SelfRankNum));
    }

    [Fact]
    public void ProfileShowsThePlaceAfterTheLatestWin()
    {
        using var game = new TestGame();
        game.StartUp();
        HallRankModel.Instance.GMRunLevel(isSaveBefore: true, 1);
        LeaderBoardService.Instance.SetRows(RankType.PlayerRank, RankState.WorldRank, [new() { UID = "ann", Level = 3 }, new() { UID = "bob", Level = 1 }]);
        Assert.Equal(3, ProfileFacts.Own.PlayRank);
        UserModel.Instance.SetLevel(UserModel.Instance.CurLevel + 1);
        UIHallView.OnShow();
        UIHallView.Instance!.Jump(OpenType.Power);
        Assert.Equal(2, ProfileFacts.Own.PlayRank);
    }

    [Fact]
    public void PlayerCardsOfOthersAreValidated()
    {
        using var game = new TestGame();
        Assert.Null(PlayerCard.ReadMember("thief", """{"userId": "ann", "AcityBFProcessKey": 9}"""));
        Assert.Null(PlayerCard.ReadMember("ann", "no card"));
        Assert.Null(PlayerCard.ReadRow("ann", "no card"));
        var odd = PlayerCard.ReadMember("ann", """{"userId": "ann", "AcityBFProcessKey": -9, "userIcon": [1], "UserBadge": "x"}""")!;
        Assert.Equal((0, ""), (odd.AcititySorce, odd.Icon));
        Assert.Equal(("Ann", "DE"), PlayerCard.ReadRow("ann", "Ann/DE") is { } row ? (row.Name, row.Region) : default);
    }

    [Fact]
    public void EventLeaderboardIsSortedByScore()
    {
        using var online = new OnlineGame(new(2027, 2, 1, 12, 0, 0, TimeSpan.Zero));
        var board = QZActivityFishMgr.Instance;
        board.UpdatePlayerWidget(70, board.GetFishId());
        online.Driver.RunSeconds(1);
        var rows = online.Ask<List<RankData>?>(answer => board.GetRankData(board.GetFishId(), 9_999_999, answer))!;
        Assert.Equal((QZRankManager.Instance.AdJustId, 9_999_999), (rows[0].UID, rows[0].Score));
        Assert.Equal(rows.OrderByDescending(row => row.Score).Select(row => row.UID), rows.Select(row => row.UID));
    }

    /// <summary>A score is sent with the team's league, which isn't known yet when a week begins.</summary>
    [Fact]
    public void EventScoreIsSentOnceTheTeamsLeagueIsKnown()
    {
        using var online = new OnlineGame(new(2027, 3, 19, 10, 0, 0, TimeSpan.Zero));
        var (guild, ranking, board) = (QZGuildAgentMgr.Instance, HallRankModel.Instance, QZActivityFishMgr.Instance);
        UserModel.Instance.SetLevel(70);
        online.Driver.RunSeconds(1);
        string team = online.Ask<List<Com.Calvaro.Guild.P.GuildInfo>?>(answer => guild.GetRecommondedGuilds(answer))!.First(static one => one.Count < 50).Id;
        Assert.True(online.Ask<bool>(answer => guild.Apply2JoinGuild(team, (isIn, _) => answer(isIn))));
        online.Driver.RunSeconds(5);
        ranking.Data.BeforeDown = 1;
        board.UpdatePlayerWidget(70, board.GetFishId());
        Assert.False(ranking.GetRankSeverLv(out _));
        Assert.True(online.Driver.RunUntil(() => ranking.GetRankSeverLv(out _)));
        online.Driver.RunSeconds(1);
        var rows = online.Ask<List<RankData>?>(answer => board.GetRankData(board.GetFishId(), 70, answer))!;
        Assert.Contains(rows, static row => row.UID == QZRankManager.Instance.AdJustId);
    }
}
