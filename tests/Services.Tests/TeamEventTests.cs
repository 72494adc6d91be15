using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf.Collections;
using Xunit.Abstractions;

namespace Tumbletray.Services.Tests;

public class TeamEventTests(ITestOutputHelper output)
{
    const string Battle = "guild.team.battle", Heist = "guild.team.heist", Level = "guild.team.tevel", World = "world.guild.ranking.New";

    /// <summary>A Wednesday in the middle of a month.</summary>
    static readonly DateTimeOffset someday = new(2026, 5, 20, 12, 0, 0, TimeSpan.Zero);

    static readonly DateTimeOffset firstOfMay = new(2026, 5, 1, 6, 0, 0, TimeSpan.Zero);

    /// <summary>Returns the room of a player's team, and creates one if there is none.</summary>
    static async Task<string> Room(TestServices services, string activity, string user, long end) =>
        (await services.Get<JoinGuildActivityResp>("/v2/a/guild/join",
            new JoinGuildActivityReq { ActivityId = activity, EndTime = end, UserId = user })).RoomId;

    /// <summary>Returns the room of a player's team, or an empty string if there is none.</summary>
    static async Task<string> RoomSoFar(TestServices services, string activity, string user, long end) =>
        (await services.Get<CheckGuildActivityResp>("/v2/a/guild/check",
            new CheckGuildActivityReq { ActivityId = activity, EndTime = end, UserId = user })).RoomId;

    static Task<int> Commit(TestServices services, string activity, string user, string room, long score) =>
        services.Do("/v2/a/guild/commit", new CommitGuildActivityReq { ActivityId = activity, UserId = user, RoomId = room, Score = score });

    static async Task<RepeatedField<GuildActivity>> TeamsIn(TestServices services, string room) =>
        (await services.Get<FetchGuildActivityResp>("/v2/a/guild/fetch", new FetchGuildActivityReq { RoomId = room })).List;

    static async Task<RepeatedField<PlayerActivity>> MembersOf(TestServices services, string activity, string room, string team) =>
        (await services.Get<FetchPlayerActivityResp>("/v2/a/member/fetch",
            new FetchPlayerActivityReq { ActivityId = activity, RoomId = room, Gid = team })).List;

    /// <summary>The leaderboard of all teams for this month.</summary>
    static async Task<RepeatedField<GuildRankInfo>> Board(TestServices services) =>
        (await services.Get<GuildRankingFetchResp>("/v2/r/guild/fetch",
            new GuildRankingFetchReq { RankingId = World, EndIndex = 99, Geo = "DE" })).List;

    /// <summary>Reports what a player has won this month.</summary>
    static Task<int> Tell(TestServices services, string user, long score) => services.Do("/v2/r/guild/commit",
        new GuildRankingCommitReq { RankingId = World, UserId = user, Score = score, Geo = "DE", Extend = $"{{\"userId\":\"{user}\"}}" });

    /// <summary>Lets Ann found a team or join the first one that is recommended to her, and returns its ID.</summary>
    static async Task<string> FoundOrJoin(TestServices services, bool isFounder, uint level)
    {
        if (isFounder) return await services.Team("ann");
        await services.Player("ann", level);
        var first = (await services.Get<GuildGetRecommondedGuildsResponse>("/v2/guild/list",
            new GuildGetRecommondedGuildsRequest { UserId = "ann", Level = level, Index = 1, Number = 50 })).GuildInfo[0];
        Assert.True(first.Count >= TeamEvents.MinBattleMembers - 1, "Whoever joins the first team of the list can't fight.");
        Assert.Equal(200, await services.Join("ann", first.Id));
        return first.Id;
    }

    [Fact]
    public async Task MembersShareARoomWithFiveRivalsAndAddUpTheirScores()
    {
        await using var services = new TestServices(someday);
        string team = await services.Team("ann", "ben");
        services.Pass(TimeSpan.FromDays(4));
        long end = services.Clock.Seconds + 3 * 86400;
        Assert.Equal("", await RoomSoFar(services, Battle, "ann", end));
        string room = await Room(services, Battle, "ann", end);
        // Each game calculates the end of the event itself, so their values differ by some seconds.
        Assert.Equal(room, await Room(services, Battle, "ben", end + 7));
        Assert.Equal(room, await RoomSoFar(services, Battle, "ben", end - 9));
        Assert.Equal("", await RoomSoFar(services, Battle, "ben", end + 600));

        var before = await TeamsIn(services, room);
        Assert.Equal(6, before.Count);
        foreach (long sum in new[] { 500, 1000 }) Assert.Equal(200, await Commit(services, Battle, "ann", room, sum));
        await services.Player("eve");
        Assert.Equal(403, await Commit(services, Battle, "eve", room, 9999));
        var after = await TeamsIn(services, room);
        Assert.Equal(before.Single(row => row.Gid == team).Score + 1000, after.Single(row => row.Gid == team).Score);
        var members = await MembersOf(services, Battle, room, team);
        Assert.True(members.Count >= 10);
        Assert.Equal((1000L, 0L), (members.Single(row => row.Uid == "ann").Score, members.Single(row => row.Uid == "ben").Score));
        Assert.Equal(after.Single(row => row.Gid == team).Score, members.Sum(row => row.Score));
    }

    [Fact]
    public async Task PointsAreAcceptedUntilAMinuteAfterTheEventHasEnded()
    {
        await using var services = new TestServices(someday, isStill: true);
        string team = await services.Team("ann");
        string room = await Room(services, Battle, "ann", services.Clock.Seconds + 86_400);
        services.Pass(TimeSpan.FromSeconds(86_400 + 50));
        Assert.Equal(200, await Commit(services, Battle, "ann", room, 500));
        services.Pass(TimeSpan.FromSeconds(20));
        Assert.Equal(409, await Commit(services, Battle, "ann", room, 900));
        Assert.Equal(500, (await MembersOf(services, Battle, room, team)).Single(static row => row.Uid == "ann").Score);
    }

    [Fact]
    public async Task PointsStayWithTheTeamTheyWereWonFor()
    {
        await using var services = new TestServices(someday);
        string team = await services.Team("ann", "ben");
        string room = await Room(services, Battle, "ann", services.Clock.Seconds + 3 * 86400);
        async Task<Dictionary<string, long>> Fight() => (await TeamsIn(services, room)).ToDictionary(row => row.Gid, row => row.Score);
        async Task<Dictionary<string, long>> Month() => (await Board(services)).ToDictionary(row => row.Id, row => row.Score);
        await Commit(services, Battle, "ann", room, 500);
        await Tell(services, "ann", 700);
        await services.Player("ann", level: 1000);
        var rivals = (await Fight()).Keys.Where(id => id != team).ToList();
        string rival = services.Town.InTransaction(() => rivals.Find(id => services.Town.Teams.Get(id).Count < 50))!;
        var before = (Fight: await Fight(), Month: await Month());

        foreach (string next in new[] { rival, team })
        {
            string own = next == rival ? team : rival;
            Assert.Equal(200, await services.Do("/v2/guild/quit", new GuildQuitRequest { UserId = "ann", GuildId = own }));
            Assert.Equal(200, await services.Join("ann", next));
            // The monthly total continues in the new team, the event's score starts again at zero.
            Assert.Equal(200, await Commit(services, Battle, "ann", room, 20));
            Assert.Equal(200, await Tell(services, "ann", next == rival ? 701 : 703));
        }
        var after = (Fight: await Fight(), Month: await Month());
        Assert.Equal((20, 20), (after.Fight[team] - before.Fight[team], after.Fight[rival] - before.Fight[rival]));
        Assert.Equal((2, 1), (after.Month[team] - before.Month[team], after.Month[rival] - before.Month[rival]));
    }

    /// <summary>
    /// Simulates the battles of two months. A team neither always wins nor always loses, and an active player ranks high within the team.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task TeamBattleIsBalancedAndThePlayersPartIsVisible(bool isFounder)
    {
        const int pointsAWin = 2;
        List<double> averages = [];
        foreach (int winsADay in (int[])[0, 8, 30])
        {
            await using var services = new TestServices(firstOfMay, isStill: true);
            string team = await FoundOrJoin(services, isFounder, level: 60);
            List<(int Team, int Own)> places = [];
            for (int round = 0; round < 5; round++)
            {
                services.Pass(TimeSpan.FromDays(10));
                string room = await Room(services, Battle, "ann", services.Clock.Seconds + 4 * 86_400);
                for (int day = 1; day <= 4; day++)
                {
                    services.Pass(TimeSpan.FromHours(23.9));
                    if (winsADay > 0) await Commit(services, Battle, "ann", room, pointsAWin * winsADay * day);
                }
                services.Pass(TimeSpan.FromHours(1));
                var teams = (await TeamsIn(services, room)).OrderByDescending(static row => row.Score).ToList();
                var members = (await MembersOf(services, Battle, room, team)).OrderByDescending(static row => row.Score).ToList();
                places.Add((1 + teams.FindIndex(row => row.Gid == team), 1 + members.FindIndex(static row => row.Uid == "ann")));
            }
            string story = string.Join(", ", places.Select(static place => $"team {place.Team}, own {place.Own}"));
            output.WriteLine($"{(isFounder ? "founder" : "joiner")}, {winsADay} wins a day: {story}");
            averages.Add(places.Average(static place => place.Team));
            if (winsADay == 30) Assert.True(places.Average(static place => place.Own) < 6, story);
        }
        string all = string.Join(" ", averages);
        Assert.True(averages[0] > 3 && averages[1] is > 1.5 and < 4.5 && averages[2] < 2, all);
    }

    sealed record Vault(int TeamLevel, int[] TaskKeyNum);

    /// <summary>With ten levels and two tasks a day for three days, every team opens at least two boxes, and many open the third.</summary>
    [Fact]
    public async Task HeistBoxesCanBeOpenedInEveryLeague()
    {
        const int days = 3, keysADay = 45;
        await using var services = new TestServices(someday, isStill: true);
        var town = services.Town;
        long now = services.Clock.Seconds;
        var teams = town.InTransaction(() => town.Database.QueryTexts(Teams.SimulatedTeamsQuery).ConvertAll(id =>
            (Id: id, League: town.TeamLevels.LevelOf(town.Teams.Get(id), Level, now), Room: town.TeamEvents.GetOrOpenRoom(id, Heist, now + days * 86_400))));
        var vaults = Tables.Read<Vault>("VaultHeistReward").ToDictionary(static vault => vault.TeamLevel, static vault => vault.TaskKeyNum);
        services.Pass(TimeSpan.FromDays(days));
        List<(int League, int Boxes)> opened = [];
        foreach (var team in teams)
        {
            var friends = await MembersOf(services, Heist, team.Room, team.Id);
            long keys = days * keysADay + friends.Sum(static friend => friend.Score);
            opened.Add((team.League, vaults[team.League].Count(limit => keys >= limit)));
        }
        Assert.Equal(vaults.Keys.Order(), opened.Select(static team => team.League).Distinct().Order());
        foreach (var group in opened.GroupBy(static team => team.League))
        {
            string all = $"league {group.Key}: {string.Join(' ', group.Select(static team => team.Boxes))}";
            Assert.True(group.Min(static team => team.Boxes) >= 2 && group.Average(static team => team.Boxes) is > 2.3 and < 3, all);
        }
    }

    /// <summary>Simulates fifteen levels a day for two months. A good place takes weeks, and the first one more than a month.</summary>
    [Theory]
    [InlineData(true, 20, 20, 12)]
    [InlineData(false, 8, 14, 8)]
    public async Task TeamOfAnActivePlayerClimbsForWeeks(bool isFounder, int atMostAtFirst, int afterAMonth, int afterTwo)
    {
        await using var services = new TestServices(firstOfMay, isStill: true);
        string team = await FoundOrJoin(services, isFounder, level: 40);
        List<int> places = [];
        for (int day = 1; day <= 60; day++)
        {
            services.Pass(TimeSpan.FromHours(day == 1 ? 17 : 24));
            await Tell(services, "ann", 15 * services.Clock.Now.Day);
            places.Add(1 + (await Board(services)).ToList().FindIndex(row => row.Id == team));
        }
        string all = string.Join(' ', places);
        output.WriteLine(all);
        Assert.True(places[0] >= atMostAtFirst && places[30] <= afterAMonth && places[59] <= afterTwo && places.Take(30).Min() > 2, all);
    }

    [Fact]
    public async Task GoodWeekPromotesTheTeamTwelveSecondsBeforeItEnds()
    {
        await using var services = new TestServices(someday);
        string team = await services.Team("ann");
        // Nobody else joins a team that doesn't recruit, so only Ann's wins count.
        Assert.Equal(200, await services.Do("/v2/guild/update", new GuildModifyRequest { UserId = "ann", GuildId = team, Name = "Just me", Type = 3 }));
        var monday = new DateTimeOffset(2026, 5, 25, 0, 0, 0, TimeSpan.Zero);
        async Task<int> Reached() => (await services.Get<GetCurrentTreasureResp>("/v2/a/treasure",
            new GetCurrentTreasureReq { ActivityId = Level, Gid = team, EndTime = services.Clock.Seconds })).Treasure;

        // The first days don't count: the team's first week begins on its first Monday.
        services.Clock.Offset += monday - services.Clock.Now + TimeSpan.FromHours(1);
        Assert.Equal(1, await Reached());
        var next = monday.AddDays(7);
        string room = await Room(services, Level, "ann", next.ToUnixTimeSeconds());
        Assert.Equal(200, await Commit(services, Level, "ann", room, 5000));
        services.Clock.Offset += next - services.Clock.Now - TimeSpan.FromSeconds(60);
        Assert.Equal(1, await Reached());
        services.Clock.Offset += TimeSpan.FromSeconds(50);
        Assert.Equal(2, await Reached());
        services.Clock.Offset += TimeSpan.FromDays(7);
        Assert.Equal(1, await Reached());

        var rules = (await services.Get<GetTreasureRuleResp>("/v2/a/treasure/rule", new GetTreasureRuleReq { ActivityId = Level })).List;
        Assert.Equal(5, rules.Count);
        Assert.All(rules, rule => Assert.True(0 < rule.MiddleScore && rule.MiddleScore < rule.TopScore));
    }

    [Fact]
    public async Task TeamBoardAddsUpMembersAndKeepsLastMonthsWinners()
    {
        await using var services = new TestServices(someday);
        string team = await services.Team("ann", "ben");
        foreach (var (user, score) in new[] { ("ann", 1), ("ann", 70_000), ("ben", 60_000) }) Assert.Equal(200, await Tell(services, user, score));
        var rows = await Board(services);
        Assert.Equal(53, rows.Count);
        Assert.Equal((team, 130_000L, "{\"userId\":\"ben\"}"), (rows[0].Id, rows[0].Score, rows[0].Extend));

        services.Pass(TimeSpan.FromDays(12));
        Assert.Equal(200, await services.Do("/v2/guild/dismiss", new GuildDismissRequest { UserId = "ann", GuildId = team }));
        var history = (await services.Get<GuildRankHistoryResp>("/v2/r/guild/history", new GuildRankHistoryReq { RankingId = World, Geo = "DE" })).List;
        Assert.True(history.Count >= 3);
        Assert.All(history, month => Assert.Equal(3, month.List.Count));
        long june = new DateTimeOffset(2026, 6, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        Assert.Equal(("The Nutcrackers", june), (history[0].List[0].Name, history[0].EndTime));
    }

    [Fact]
    public async Task SmallTeamIsCompleteWithFourPlayers()
    {
        const string trip = "trip";
        await using var services = new TestServices(someday);
        string team = await services.Team("ann", "ben", "cat", "dan", "eve");
        long end = services.Clock.Seconds + 3600;
        string squad = (await services.Get<CreateTeamResp>("/v2/a/t/create",
            new CreateTeamReq { ActivityId = trip, EndTime = end, UserId = "ann" })).TeamId;
        Task<int> Join(string user) => services.Do("/v2/a/t/join",
            new JoinTeamActivityReq { ActivityId = trip, EndTime = end, TeamId = squad, UserId = user });
        async Task<string> RoomId() => (await services.Get<FetchTeamPlayerListResp>("/v2/a/t/team/player/list",
            new FetchTeamPlayerListReq { ActivityId = trip, TeamId = squad })).RoomId;
        Assert.Equal((200, 200, 409), (await Join("ben"), await Join("cat"), await Join("ben")));
        Assert.Equal("", await RoomId());
        Assert.Equal((200, 858), (await Join("dan"), await Join("eve")));
        Assert.NotEqual("", await RoomId());
        var free = await services.Get<NotInTeamPlayerListResp>("/v2/a/t/notInTeam",
            new NotInTeamPlayerListReq { ActivityId = trip, Gid = team, EndTime = end });
        Assert.Equal("eve", Assert.Single(free.List).Uid);
    }
}
