using System.Threading.Tasks;
using Com.Calvaro.Rankinglist.R;

namespace Tumbletray.Services.Tests;

public class RankingTests
{
    const string World = "world.player.ranking.New", Area = "area.player.ranking.New";

    /// <summary>Late in a month, and during a round of the fishing event.</summary>
    static readonly DateTimeOffset someday = new(2026, 5, 20, 12, 0, 0, TimeSpan.Zero);

    static Task<int> Commit(TestServices services, string board, string user, uint score, string geo = "DE") =>
        services.Do("/v1/r/commit", new RankingScoreCommitReq
        {
            RankingId = board, UserId = user, UserGeo = geo, Score = { score }, ExtendsInfo = $"{{\"userName\":\"{user}\"}}",
        });

    static async Task<List<RankInfo>> Board(TestServices services, string board, string geo = "DE") =>
        [.. (await services.Get<FetchRankingResp>("/v1/r/fetch", new FetchRankingReq { RankingId = board, UserGeo = geo, End = 1000 })).UserInfos];

    static async Task<List<HistoryRankingInfoV2>> History(TestServices services, string board, DateTimeOffset? end = null) =>
        [.. (await services.Get<RankingHistoryTopResp>("/v1/r/fetchTopHistory",
            new RankingHistoryTopReq { RankingId = board, Geo = "DE", EndTime = (ulong)(end?.ToUnixTimeSeconds() ?? 0) })).List];

    [Fact]
    public async Task BoardsStartAgainEachMonthAndKeepThreeWinners()
    {
        await using var services = new TestServices(someday);
        Assert.Equal(200, await Commit(services, World, "ann", 100_000));
        Assert.Equal(200, await Commit(services, World, "ben", 100_000));
        Assert.Equal(200, await Commit(services, Area, "ann", 5, "FR"));
        var world = await Board(services, World);
        Assert.True(world.Count > 300);
        Assert.Equal(["ann", "ben"], world.Take(2).Select(row => row.UserId));
        Assert.Equal(world.Select(row => row.Scores[0]).OrderDescending(), world.Select(row => row.Scores[0]));
        Assert.DoesNotContain(await Board(services, Area), row => row.UserId == "ann");
        Assert.Contains(await Board(services, Area, "fr"), row => row.UserId == "ann");

        services.Clock.Offset += TimeSpan.FromDays(12);
        Assert.DoesNotContain(await Board(services, World), row => row.UserId == "ann");
        var history = await History(services, World);
        Assert.All(history, month => Assert.Equal(3, month.PlayerList.Count));
        Assert.True(history.Count >= 3);
        Assert.Equal((ulong)new DateTimeOffset(2026, 6, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds(), history[0].EndTime);
        Assert.Equal(["ann", "ben"], history[0].PlayerList.Take(2).Select(row => row.UserId));
    }

    [Fact]
    public async Task EndedEventKeepsItsCompleteRanking()
    {
        const string fishing = "fishing.masters.ranking";
        await using var services = new TestServices(someday);
        var season = Seasons.Current(fishing, services.Clock);
        Assert.InRange(services.Clock.Seconds, season.Start, season.End);
        await Commit(services, fishing, "ann", 777);
        var live = await Board(services, fishing);
        var end = DateTimeOffset.FromUnixTimeSeconds(season.End);
        services.Clock.Offset += end - services.Clock.Now + TimeSpan.FromMinutes(1);

        var final = Assert.Single(await History(services, fishing, end)).PlayerList;
        Assert.True(final.Count >= live.Count);
        Assert.Equal(777u, final.Single(row => row.UserId == "ann").Scores[0]);
        Assert.All(live, row => Assert.True(final.Single(other => other.UserId == row.UserId).Scores[0] >= row.Scores[0]));
        Assert.DoesNotContain(await Board(services, fishing), row => row.UserId == "ann");
    }

    static async Task<string> Join(TestServices services, string activity, string user, string room = "", string card = "card") =>
        (await services.Get<JoinActivityResp>("/v2/a/join", new JoinActivityReqV2
        {
            ActivityId = activity, UserId = user, RoomId = room, ExtendsInfo = card, EndTime = (ulong)services.Clock.Seconds + 5 * 86400,
        })).RoomId;

    static async Task<List<ActivityRoomInfo>> Room(TestServices services, string activity, string room) =>
        [.. (await services.Get<FetchActivityRoomResp>("/v2/a/fetchRoom",
            new FetchActivityRoomReq { ActivityId = activity, RoomId = room })).ActivityRoomInfo];

    [Theory]
    [InlineData("all_weeklyRanking3", 93, 100)]
    [InlineData("all_weeklyRanking3_test", 93, 100)]
    [InlineData("all_treasure_hunt", 46, 50)]
    [InlineData("all_skyRace", 4, 5)]
    [InlineData("all_balloon2", 5, 6)]
    [InlineData("all_frog1", 6, 6)]
    public async Task RoomsFillUpWithRivalsAndKeepEverybody(string activity, int first, int last)
    {
        await using var services = new TestServices(someday);
        string room = await Join(services, activity, "ann");
        var before = await Room(services, activity, room);
        Assert.Equal(first, before.Count);
        Assert.Equal("ann", before[0].UserId);

        Assert.Equal(room, await Join(services, activity, "ben"));
        Assert.Equal(room, await Join(services, activity, "ann", room, "news"));
        Assert.NotEqual(room, await Join(services, activity, "ann"));
        var both = await Room(services, activity, room);
        Assert.Equal([("ann", "news"), ("ben", "card")], both.Take(2).Select(guest => (guest.UserId, guest.ExtendsInfo)));

        services.Clock.Offset += TimeSpan.FromDays(4.9);
        await services.Restart();
        var after = await Room(services, activity, room);
        Assert.Empty(both.Select(guest => guest.UserId).Except(after.Select(guest => guest.UserId)));
        Assert.Equal(Math.Max(last, both.Count), after.Count);
        Assert.Equal(after.Count, after.DistinctBy(guest => guest.UserId).Count());
    }

    /// <summary>
    /// A player with the usual number of wins gets a prize, with half of them none, and with twice as many the first place. This holds at
    /// any pace.
    /// </summary>
    [Theory]
    [InlineData("all_weeklyRanking1", 7, 30)]
    [InlineData("all_weeklyRanking5", 7, 10)]
    [InlineData("all_treasure_hunt", 3, 10)]
    public void RivalsInLongRacesMatchThePlayersPace(string activity, int days, int winners)
    {
        var bots = new Bots(7, someday.AddDays(-90).ToUnixTimeSeconds());
        var race = Race.Of(activity);
        foreach (int levels in new[] { 5, 15, 60 })
        {
            long start = someday.ToUnixTimeSeconds();
            var room = new RaceRoom(start, start + days * 86400, race.PaceOf(levels, lastScorePerDay: 0));
            var rivals = Enumerable.Range(0, Bots.TeamPlayers).Select(number => bots[number]).Where(bot => bot.Rate > 2).Take(race.InitialRivals).ToList();
            int Place(double part) => 1 + rivals.Where((bot, seat) => race.ScoreOf(bots, bot, seat, room, room.EndTime).Score > part * room.Pace * days).Count();
            Assert.InRange(Place(1), winners / 2, winners);
            Assert.True(Place(0.5) > winners);
            Assert.Equal(1, Place(2));
        }
    }
}
