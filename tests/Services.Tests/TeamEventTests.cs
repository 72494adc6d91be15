/*
 * Plays through team competitions, leagues, monthly team boards and squads with requests to a
 * TestServices instance that belongs to one test or one simulated run. A typical test creates a
 * team, joins a room for an event that is identified by its activity and end time, commits totals
 * while moving the clock, and then loads teams, members or the leaderboard. The static helpers
 * wrap single requests, while PlayBattles and CreateOrJoinTeam combine several of them for the
 * longer simulations. Those simulations stop the clock, so time advances only where the test says
 * so, and print the places they found. The room's ID has to be fetched before points can be
 * committed to it.
 */
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf.Collections;
using Tumbletray.Sdk;
using Xunit.Abstractions;

namespace Tumbletray.Services.Tests;

/// <summary>Tests competitions between teams and their leaderboard.</summary>
public class TeamEventTests(ITestOutputHelper output)
{
    const string Battle = "guild.team.battle", Heist = "guild.team.heist", League = "guild.team.tevel", World = "world.guild.ranking.New";

    /// <summary>
    /// The length of a day in seconds, the unit in which events give their end.
    /// </summary>
    const int Day = 86_400;

    /// <summary>A Wednesday in the middle of a month.</summary>
    static readonly DateTimeOffset someday = new(2026, 5, 20, 12, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// The hour matters for the simulation of sixty days: 17 hours after six o'clock it is 23:00,
    /// and steps of 24 hours then stay at that time.
    /// </summary>
    static readonly DateTimeOffset firstOfMay = new(2026, 5, 1, 6, 0, 0, TimeSpan.Zero);

    /// <summary>Returns the room of a player's team, and creates one if there is none.</summary>
    static async Task<string> JoinRoom(TestServices services, string activity, string user, long end)
    {
        var request = new JoinGuildActivityReq { ActivityId = activity, EndTime = end, UserId = user };
        return (await services.Request<JoinGuildActivityResp>("/v2/a/guild/join", request)).RoomId;
    }

    /// <summary>Returns the room of a player's team, or an empty string if there is none.</summary>
    static async Task<string> FindRoom(TestServices services, string activity, string user, long end)
    {
        // Unlike joining, this request opens no room, so it can be used to prove that none exists
        // yet.
        var request = new CheckGuildActivityReq { ActivityId = activity, EndTime = end, UserId = user };
        return (await services.Request<CheckGuildActivityResp>("/v2/a/guild/check", request)).RoomId;
    }

    /// <summary>Reports a player's total in an event.</summary>
    /// <returns>The HTTP status.</returns>
    static Task<int> CommitScore(TestServices services, string activity, string user, string room, long score) =>
        services.TryRequest("/v2/a/guild/commit", new CommitGuildActivityReq { ActivityId = activity, UserId = user, RoomId = room, Score = score });

    static async Task<RepeatedField<GuildActivity>> LoadTeams(TestServices services, string room) =>
        (await services.Request<FetchGuildActivityResp>("/v2/a/guild/fetch", new FetchGuildActivityReq { RoomId = room })).List;

    static async Task<RepeatedField<PlayerActivity>> LoadMembers(TestServices services, string activity, string room, string team)
    {
        var request = new FetchPlayerActivityReq { ActivityId = activity, RoomId = room, Gid = team };
        return (await services.Request<FetchPlayerActivityResp>("/v2/a/member/fetch", request)).List;
    }

    /// <summary>Loads the leaderboard of all teams for this month.</summary>
    static async Task<RepeatedField<GuildRankInfo>> LoadLeaderboard(TestServices services)
    {
        // The range is wide enough for the 53 rows that one of the tests expects.
        var request = new GuildRankingFetchReq { RankingId = World, EndIndex = 99, Geo = "DE" };
        return (await services.Request<GuildRankingFetchResp>("/v2/r/guild/fetch", request)).List;
    }

    /// <summary>Reports how many levels a player has won this month.</summary>
    static Task CommitMonth(TestServices services, string user, long wins) => services.Request("/v2/r/guild/commit",
        new GuildRankingCommitReq { RankingId = World, UserId = user, Score = wins, Geo = "DE", Extend = $"{{\"userId\":\"{user}\"}}" });

    /// <summary>Lets Ann create a team or join the first one that is recommended to her, and returns its ID.</summary>
    static async Task<string> CreateOrJoinTeam(TestServices services, bool createsTeam, uint level)
    {
        // The level is used only for joining. A team that Ann creates doesn't depend on it.
        if (createsTeam) return await services.CreateTeam("ann");
        await services.RegisterPlayer("ann", level);
        var recommended = await services.Request<GuildGetRecommondedGuildsResponse>("/v2/guild/list",
            new GuildGetRecommondedGuildsRequest { UserId = "ann", Level = level, Index = 1, Number = 50 });
        var first = recommended.GuildInfo[0];
        // Ann adds one member herself, so the team may be one short of the minimum before she
        // joins.
        Assert.True(first.Count >= SharedRules.MinBattleMembers - 1, "Whoever joins the first team of the list can't fight.");
        await services.JoinTeam("ann", first.Id);
        return first.Id;
    }

    [Fact]
    public async Task MembersShareARoomWithFiveRivalsAndAddUpTheirScores()
    {
        await using var services = new TestServices(someday);
        string team = await services.CreateTeam("ann", "ben");
        // At least ten members are expected at the end, though only two are named here. The days
        // that pass give the team time to grow.
        services.PassTime(TimeSpan.FromDays(4));
        long end = services.Clock.Seconds + 3 * Day;
        // This has to come before the first join, which opens the room.
        string roomBefore = await FindRoom(services, Battle, "ann", end);
        string room = await JoinRoom(services, Battle, "ann", end);
        // Each game calculates the end of the event itself, so their values differ by some seconds.
        string roomOfBen = await JoinRoom(services, Battle, "ben", end + 7);
        // Ends that differ by 7 or 9 seconds mean the same battle, while one that is 600 seconds
        // later means another, for which the team has no room.
        string foundRoom = await FindRoom(services, Battle, "ben", end - 9);
        string roomOfOtherBattle = await FindRoom(services, Battle, "ben", end + 600);
        Assert.Equal("", roomBefore);
        Assert.Equal(room, roomOfBen);
        Assert.Equal(room, foundRoom);
        Assert.Equal("", roomOfOtherBattle);

        // Other members may already have points, so the team's own score is remembered and only
        // the difference is checked.
        var teamsBefore = await LoadTeams(services, room);
        int first = await CommitScore(services, Battle, "ann", room, 500);
        // The commits are totals, not additions: after 500 and 1000 the team has gained 1000, not
        // 1500.
        int second = await CommitScore(services, Battle, "ann", room, 1000);
        // Eve is registered but belongs to no team, so her refusal with 403 is about membership
        // and not about an unknown player.
        await services.RegisterPlayer("eve");
        int fromStranger = await CommitScore(services, Battle, "eve", room, 9999);
        var teams = await LoadTeams(services, room);
        var members = await LoadMembers(services, Battle, room, team);
        Assert.Equal(200, first);
        Assert.Equal(200, second);
        Assert.Equal(403, fromStranger);
        // The player's own team and its five rivals share the room.
        Assert.Equal(6, teamsBefore.Count);
        long teamScore = teams.Single(row => row.Gid == team).Score;
        Assert.Equal(teamsBefore.Single(row => row.Gid == team).Score + 1000, teamScore);
        Assert.True(members.Count >= 10);
        Assert.Equal(1000, members.Single(row => row.Uid == "ann").Score);
        Assert.Equal(0, members.Single(row => row.Uid == "ben").Score);
        // The score of a team is the sum of its members' scores, including those who have played
        // nothing and are listed with 0.
        Assert.Equal(teamScore, members.Sum(row => row.Score));
    }

    [Fact]
    public async Task PointsAreAcceptedUntilAMinuteAfterTheEventHasEnded()
    {
        // The clock stands still between the steps because the limit is tested to within seconds.
        // A running one could blur the result.
        await using var services = new TestServices(someday, isClockStopped: true);
        string team = await services.CreateTeam("ann");
        string room = await JoinRoom(services, Battle, "ann", services.Clock.Seconds + Day);
        // The first commit comes 50 seconds after the end and is accepted. Another 20 seconds make
        // it 70, which is past the minute, so the second gets 409 and the 500 points remain.
        services.PassTime(TimeSpan.FromSeconds(Day + 50));
        int beforeTheMinute = await CommitScore(services, Battle, "ann", room, 500);
        services.PassTime(TimeSpan.FromSeconds(20));
        int afterTheMinute = await CommitScore(services, Battle, "ann", room, 900);
        var members = await LoadMembers(services, Battle, room, team);
        Assert.Equal(200, beforeTheMinute);
        Assert.Equal(409, afterTheMinute);
        Assert.Equal(500, members.Single(static row => row.Uid == "ann").Score);
    }

    [Fact]
    public async Task PointsStayWithTheTeamTheyWereWonFor()
    {
        await using var services = new TestServices(someday);
        string team = await services.CreateTeam("ann", "ben");
        string room = await JoinRoom(services, Battle, "ann", services.Clock.Seconds + 3 * Day);
        await CommitScore(services, Battle, "ann", room, 500);
        // The monthly total of 700 is credited to the old team before any change. The later totals
        // of 701 and 703 are measured against it.
        await CommitMonth(services, "ann", 700);
        await services.RegisterPlayer("ann", level: 1000);
        var rivals = (await LoadTeams(services, room)).Select(row => row.Gid).Where(id => id != team).ToList();
        // Ann needs a rival with a free place. The teams are read directly from the backend, hence
        // within a transaction.
        string rival = services.Backend.InTransaction(() => rivals.Find(id => services.Backend.Teams.Get(id).Count < 50))!;
        // Both baselines are taken after the first commits, so the differences below contain only
        // what Ann wins after she begins to change teams.
        var battleBefore = await LoadBattleScores();
        var monthBefore = await LoadMonthScores();

        // Ann changes to the rival, back, and to the rival again. The monthly total continues in the new team, the event's score starts again
        // at zero.
        await ChangeTeam(from: team, to: rival);
        int inRivalTeam = await CommitScore(services, Battle, "ann", room, 20);
        await CommitMonth(services, "ann", 701);
        await ChangeTeam(from: rival, to: team);
        int inOldTeam = await CommitScore(services, Battle, "ann", room, 20);
        await CommitMonth(services, "ann", 703);
        // The last change comes after the final commits, to show that the points remain with the
        // old team when she leaves again.
        await ChangeTeam(from: team, to: rival);

        var battle = await LoadBattleScores();
        var month = await LoadMonthScores();
        Assert.Equal(200, inRivalTeam);
        Assert.Equal(200, inOldTeam);
        // Ann's 20 points after her return come on top of the 500 she had won there before. They
        // neither replace them nor are compared with them.
        Assert.Equal(20, battle[team] - battleBefore[team]);
        Assert.Equal(20, battle[rival] - battleBefore[rival]);
        // The month continues across teams: 701 - 700 gives the rival 1, and 703 - 701 gives the
        // old team 2.
        Assert.Equal(2, month[team] - monthBefore[team]);
        Assert.Equal(1, month[rival] - monthBefore[rival]);

        async Task<Dictionary<string, long>> LoadBattleScores() => (await LoadTeams(services, room)).ToDictionary(row => row.Gid, row => row.Score);

        async Task<Dictionary<string, long>> LoadMonthScores() => (await LoadLeaderboard(services)).ToDictionary(row => row.Id, row => row.Score);

        async Task ChangeTeam(string from, string to)
        {
            // Quitting comes first, so that Ann is in one team at a time.
            await services.Request("/v2/guild/quit", new GuildQuitRequest { UserId = "ann", GuildId = from });
            await services.JoinTeam("ann", to);
        }
    }

    /// <summary>
    /// Simulates the battles of two months. A team neither always wins nor always loses, and an active player ranks high within the team.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task TeamBattleIsBalancedAndThePlayersPartIsVisible(bool createsTeam)
    {
        // Each call starts services of its own, so the three levels of activity don't influence
        // each other. Without wins, Ann's own place says nothing and is dropped.
        var (passiveTeamPlace, _) = await PlayBattles(createsTeam, winsPerDay: 0);
        var (usualTeamPlace, _) = await PlayBattles(createsTeam, winsPerDay: 8);
        var (activeTeamPlace, activeOwnPlace) = await PlayBattles(createsTeam, winsPerDay: 30);
        Assert.True(passiveTeamPlace > 3, $"{passiveTeamPlace}");
        // Place 1 is the best of six, and the values are averages of five battles. An average
        // below 2, as the active team needs, allows a sum of at most 9, for example 2, 2, 2, 2 and
        // 1.
        Assert.InRange(usualTeamPlace, 1.5, 4.5);
        Assert.True(activeTeamPlace < 2, $"{activeTeamPlace}");
        Assert.True(activeOwnPlace < 6, $"{activeOwnPlace}");
    }

    /// <returns>The average place of the team in its room, and that of the player in the team.</returns>
    async Task<(double Team, double Own)> PlayBattles(bool createsTeam, int winsPerDay)
    {
        const int battles = 5, daysPerBattle = 4, pointsPerWin = 2;
        await using var services = new TestServices(firstOfMay, isClockStopped: true);
        string team = await CreateOrJoinTeam(services, createsTeam, level: 60);
        List<int> teamPlaces = [], ownPlaces = [];
        for (int battle = 0; battle < battles; battle++)
        {
            services.PassTime(TimeSpan.FromDays(10));
            // The room ends exactly 96 hours from now. The steps below are fitted to that.
            string room = await JoinRoom(services, Battle, "ann", services.Clock.Seconds + daysPerBattle * Day);
            for (int day = 1; day <= daysPerBattle; day++)
            {
                // Four steps of 23.9 hours make 95.6, so the last commit still comes 24 minutes
                // before the end.
                services.PassTime(TimeSpan.FromHours(23.9));
                // The commit is the total so far: with 8 wins a day it is 16, 32, 48 and 64. A
                // player without wins sends nothing.
                if (winsPerDay > 0) await CommitScore(services, Battle, "ann", room, pointsPerWin * winsPerDay * day);
            }
            // This brings the time to 96.6 hours, 36 minutes after the end, when the accepted
            // minute is over too and the places are final.
            services.PassTime(TimeSpan.FromHours(1));
            // The places are taken from lists sorted here, so they don't depend on the order of
            // the reply.
            var teams = (await LoadTeams(services, room)).OrderByDescending(static row => row.Score).ToList();
            var members = (await LoadMembers(services, Battle, room, team)).OrderByDescending(static row => row.Score).ToList();
            teamPlaces.Add(1 + teams.FindIndex(row => row.Gid == team));
            ownPlaces.Add(1 + members.FindIndex(static row => row.Uid == "ann"));
        }
        // The single places are printed because the averages hide how much they vary.
        output.WriteLine($"{winsPerDay} wins a day: places of the team {string.Join(' ', teamPlaces)}, of the player {string.Join(' ', ownPlaces)}");
        return (teamPlaces.Average(), ownPlaces.Average());
    }

    /// <summary>A league's row of the table with the boxes, and the number of keys that each box costs.</summary>
    sealed record Vault(int TeamLevel, int[] TaskKeyNum);

    /// <summary>With ten levels and two tasks a day for three days, every team opens at least two boxes, and many open the third.</summary>
    [Fact]
    public async Task HeistBoxesCanBeOpenedInEveryLeague()
    {
        const int days = 3, keysPerDay = 45;
        await using var services = new TestServices(someday, isClockStopped: true);
        var backend = services.Backend;
        long now = services.Clock.Seconds, end = now + days * Day;
        // Leagues and rooms are fixed at the start of the event. The rooms have to be open before
        // time passes, so that their members have the three days to collect keys.
        var teams = backend.InTransaction(() => backend.Database.QueryTexts(Teams.SimulatedTeamsQuery).ConvertAll(id => (
            Id: id,
            League: backend.TeamLeagues.LeagueOf(backend.Teams.Get(id), League, now),
            Room: backend.TeamEvents.GetOrOpenRoom(id, Heist, end))));
        services.PassTime(TimeSpan.FromDays(days));

        var boxPrices = GameTables.Read<Vault>("VaultHeistReward").ToDictionary(static vault => vault.TeamLevel, static vault => vault.TaskKeyNum);
        // A league for which no team is found keeps an empty list, and Min throws on that below.
        // So the test also requires a team in each league of the table.
        var openBoxes = boxPrices.Keys.ToDictionary(static league => league, static _ => new List<int>());
        foreach (var team in teams)
        {
            var members = await LoadMembers(services, Heist, team.Room, team.Id);
            // An additional player's 3 * 45 = 135 keys are added to what the members have
            // collected.
            long keys = days * keysPerDay + members.Sum(static member => member.Score);
            // The number of prices that the keys reach is the number of open boxes. A price that
            // is met exactly counts.
            openBoxes[team.League].Add(boxPrices[team.League].Count(price => keys >= price));
        }
        foreach (var (league, counts) in openBoxes)
        {
            string description = $"league {league}: {string.Join(' ', counts)}";
            Assert.True(counts.Min() >= 2, description);
            // With two or three boxes per team, six twos and four threes average 2.4 and pass,
            // while seven twos and three threes give 2.3 and fail. An average of 3 would mean that
            // the third box is no challenge.
            Assert.True(counts.Average() is > 2.3 and < 3, description);
        }
    }

    /// <summary>Simulates fifteen levels a day for two months. A good place takes weeks, and the first one more than a month.</summary>
    /// <param name="bestOnFirstDay">The best place allowed after the first day. The others are the worst ones allowed after one month and two.</param>
    [Theory]
    [InlineData(true, 20, 20, 12)]
    [InlineData(false, 8, 14, 8)]
    public async Task TeamOfAnActivePlayerClimbsForWeeks(bool createsTeam, int bestOnFirstDay, int worstAfterMonth, int worstAfterTwoMonths)
    {
        const int winsPerDay = 15;
        await using var services = new TestServices(firstOfMay, isClockStopped: true);
        string team = await CreateOrJoinTeam(services, createsTeam, level: 40);
        List<int> places = [];
        for (int day = 1; day <= 60; day++)
        {
            // The first day begins in the morning. From then on, it is always one hour before midnight.
            services.PassTime(TimeSpan.FromHours(day == 1 ? 17 : 24));
            // The total follows the day of the month, so it restarts with the board: 15 * 31 = 465
            // on 31 May, then 15 on 1 June.
            await CommitMonth(services, "ann", winsPerDay * services.Clock.Now.Day);
            var leaderboard = await LoadLeaderboard(services);
            places.Add(1 + leaderboard.ToList().FindIndex(row => row.Id == team));
        }
        string description = string.Join(' ', places);
        output.WriteLine(description);
        Assert.True(places[0] >= bestOnFirstDay, description);
        // During the first thirty days the team must not reach place 1 or 2 even once.
        Assert.True(places.Take(30).Min() > 2, description);
        // Index 30 is the 31st day, 31 May, when the board is about to end. Index 59 is 29 June,
        // near the end of the second board.
        Assert.True(places[30] <= worstAfterMonth, description);
        Assert.True(places[59] <= worstAfterTwoMonths, description);
    }

    [Fact]
    public async Task GoodWeekPromotesTheTeamTwelveSecondsBeforeItEnds()
    {
        await using var services = new TestServices(someday);
        string team = await services.CreateTeam("ann");
        // Nobody else joins a team that doesn't recruit, so only Ann's wins count.
        await services.Request("/v2/guild/update", new GuildModifyRequest { UserId = "ann", GuildId = team, Name = "Just me", Type = 3 });

        // The first days don't count: the team's first week begins on its first Monday.
        var monday = new DateTimeOffset(2026, 5, 25, 0, 0, 0, TimeSpan.Zero);
        var nextMonday = monday.AddDays(7);
        services.MoveClockTo(monday.AddHours(1));
        int leagueOnMonday = await LoadLeague();
        // The end of the room is midnight between Sunday and Monday, when the league's week is
        // over.
        string room = await JoinRoom(services, League, "ann", nextMonday.ToUnixTimeSeconds());
        int committed = await CommitScore(services, League, "ann", room, 5000);
        // The two readings, 60 and 10 seconds before midnight, enclose the moment at which the
        // league changes.
        services.MoveClockTo(nextMonday.AddSeconds(-60));
        int leagueAMinuteBeforeTheEnd = await LoadLeague();
        services.MoveClockTo(nextMonday.AddSeconds(-10));
        int leagueTenSecondsBeforeTheEnd = await LoadLeague();
        // One week later nothing new has been committed, so the team falls back from league 2 to
        // 1, again before midnight.
        services.MoveClockTo(nextMonday.AddDays(7).AddSeconds(-10));
        int leagueAfterAWeekWithoutWins = await LoadLeague();
        Assert.Equal(200, committed);
        Assert.Equal(1, leagueOnMonday);
        Assert.Equal(1, leagueAMinuteBeforeTheEnd);
        Assert.Equal(2, leagueTenSecondsBeforeTheEnd);
        Assert.Equal(1, leagueAfterAWeekWithoutWins);

        async Task<int> LoadLeague()
        {
            // The current time is sent as the end, so the result depends on where the clock was
            // moved before the call. The reply carries the league's number in Treasure.
            var request = new GetCurrentTreasureReq { ActivityId = League, Gid = team, EndTime = services.Clock.Seconds };
            return (await services.Request<GetCurrentTreasureResp>("/v2/a/treasure", request)).Treasure;
        }
    }

    [Fact]
    public async Task EachLeagueHasPointsToStayAndMoreToMoveUp()
    {
        await using var services = new TestServices();
        var leagues = (await services.Request<GetTreasureRuleResp>("/v2/a/treasure/rule", new GetTreasureRuleReq { ActivityId = League })).List;
        Assert.Equal(5, leagues.Count);
        // The strict comparisons rule out a league in which a team stays without any points, or
        // moves up with as many as it needs to stay.
        Assert.All(leagues, league => Assert.True(0 < league.MiddleScore && league.MiddleScore < league.TopScore));
    }

    [Fact]
    public async Task TeamBoardAddsUpMembersAndKeepsLastMonthsWinners()
    {
        await using var services = new TestServices(someday);
        string team = await services.CreateTeam("ann", "ben");
        await CommitMonth(services, "ann", 1);
        // The second total replaces the first, so the team has 70,000 + 60,000 = 130,000 points
        // and not one more.
        await CommitMonth(services, "ann", 70_000);
        await CommitMonth(services, "ben", 60_000);
        var rows = await LoadLeaderboard(services);
        Assert.Equal(53, rows.Count);
        Assert.Equal(team, rows[0].Id);
        Assert.Equal(130_000, rows[0].Score);
        // The row carries the text of the last member who committed, Ben, although Ann has more
        // wins.
        Assert.Equal("{\"userId\":\"ben\"}", rows[0].Extend);

        // The winners are still known, although their team doesn't exist any more.
        services.PassTime(TimeSpan.FromDays(12));
        // The team is dismissed in June, before the history is loaded. Its name must therefore be
        // available without the team itself.
        await services.Request("/v2/guild/dismiss", new GuildDismissRequest { UserId = "ann", GuildId = team });
        var months = (await services.Request<GuildRankHistoryResp>(
            "/v2/r/guild/history", new GuildRankHistoryReq { RankingId = World, Geo = "DE" })).List;
        long endOfMay = new DateTimeOffset(2026, 6, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        Assert.True(months.Count >= 3);
        Assert.All(months, month => Assert.Equal(3, month.List.Count));
        Assert.Equal(endOfMay, months[0].EndTime);
        Assert.Equal("The Nutcrackers", months[0].List[0].Name);
    }

    [Fact]
    public async Task SquadIsCompleteWithFourPlayers()
    {
        const string activity = "trip";
        await using var services = new TestServices(someday);
        // One member more than a squad can hold, so that somebody is left over.
        string team = await services.CreateTeam("ann", "ben", "cat", "dan", "eve");
        long end = services.Clock.Seconds + 3600;
        // Ann belongs to the squad by creating it, so three others complete it.
        string squad = (await services.Request<CreateTeamResp>(
            "/v2/a/t/create", new CreateTeamReq { ActivityId = activity, EndTime = end, UserId = "ann" })).TeamId;
        int ben = await Join("ben");
        int cat = await Join("cat");
        // The repeated join must be refused without taking a place. The room is checked right
        // after it, because a second Ben would otherwise make four.
        int benAgain = await Join("ben");
        string roomOfThree = await LoadRoomId();
        int dan = await Join("dan");
        int eve = await Join("eve");
        string roomOfFour = await LoadRoomId();
        // The whole team is searched for members without a squad. Only Eve is left, since her join
        // was refused with 858 once the squad was full.
        var free = await services.Request<NotInTeamPlayerListResp>(
            "/v2/a/t/notInTeam", new NotInTeamPlayerListReq { ActivityId = activity, Gid = team, EndTime = end });
        Assert.Equal(200, ben);
        Assert.Equal(200, cat);
        Assert.Equal(409, benAgain);
        Assert.Equal("", roomOfThree);
        Assert.Equal(200, dan);
        Assert.Equal(858, eve);
        Assert.NotEqual("", roomOfFour);
        Assert.Equal("eve", Assert.Single(free.List).Uid);

        Task<int> Join(string user) => services.TryRequest(
            "/v2/a/t/join", new JoinTeamActivityReq { ActivityId = activity, EndTime = end, TeamId = squad, UserId = user });

        // The room's ID stays empty until the fourth player has joined, so this shows whether the
        // squad is complete.
        async Task<string> LoadRoomId() => (await services.Request<FetchTeamPlayerListResp>(
            "/v2/a/t/team/player/list", new FetchTeamPlayerListReq { ActivityId = activity, TeamId = squad })).RoomId;
    }
}
