/*
 * Checks leaderboards and race rooms through requests: the static helpers send a request to a
 * TestServices instance and unpack the reply, and the tests compare what they load before and
 * after the clock moves. These tests start their own services at the same fixed time, so scores
 * don't carry over between them. Within a test the order of calls matters, because a reply depends
 * on the clock and on the commits made so far. The last test needs no services and calculates the
 * rivals' final scores directly with Bots and Race.
 */
using System.Threading.Tasks;
using Com.Calvaro.Rankinglist.R;

namespace Tumbletray.Services.Tests;

/// <summary>Tests leaderboards of players and the rooms of races.</summary>
public class RankingTests
{
    const string World = "world.player.ranking.New", Area = "area.player.ranking.New", Fishing = "fishing.masters.ranking";

    /// <summary>Late in a month, and during a run of the fishing event.</summary>
    static readonly DateTimeOffset someday = new(2026, 5, 20, 12, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// The score is sent as the only entry of the list, so the tests read it back as the first
    /// element of Scores.
    /// </summary>
    static Task CommitScore(TestServices services, string board, string user, uint score, string country = "DE") =>
        services.Request("/v1/r/commit", new RankingScoreCommitReq
        {
            RankingId = board, UserId = user, UserGeo = country, Score = { score }, ExtendsInfo = $"{{\"userName\":\"{user}\"}}",
        });

    static async Task<List<RankInfo>> LoadBoard(TestServices services, string board, string country = "DE")
    {
        var request = new FetchRankingReq { RankingId = board, UserGeo = country, End = 1000 };
        return [.. (await services.Request<FetchRankingResp>("/v1/r/fetch", request)).UserInfos];
    }

    /// <param name="end">The end of the only month or event to load; null for all months.</param>
    static async Task<List<HistoryRankingInfoV2>> LoadHistory(TestServices services, string board, DateTimeOffset? end = null)
    {
        var request = new RankingHistoryTopReq { RankingId = board, Geo = "DE", EndTime = (ulong)(end?.ToUnixTimeSeconds() ?? 0) };
        return [.. (await services.Request<RankingHistoryTopResp>("/v1/r/fetchTopHistory", request)).List];
    }

    [Fact]
    public async Task BoardsStartAgainEachMonthAndKeepThreeWinners()
    {
        await using var services = new TestServices(someday);
        // Both players get the same score, so the order expected below, Ann before Ben, is also
        // the order in which they committed.
        await CommitScore(services, World, "ann", 100_000);
        await CommitScore(services, World, "ben", 100_000);
        await CommitScore(services, Area, "ann", 5, country: "FR");
        var world = await LoadBoard(services, World);
        var germany = await LoadBoard(services, Area);
        // Ann committed with "FR". Asking with small letters shows that the country's case makes
        // no difference.
        var france = await LoadBoard(services, Area, country: "fr");
        var worldScores = world.ConvertAll(row => row.Scores[0]);
        // The test itself commits for two players only, so the other rows have to come from the
        // services.
        Assert.True(world.Count > 300);
        Assert.Equal(["ann", "ben"], world.Take(2).Select(row => row.UserId));
        Assert.Equal(worldScores.OrderDescending(), worldScores);
        Assert.DoesNotContain(germany, row => row.UserId == "ann");
        Assert.Contains(france, row => row.UserId == "ann");

        // Twelve days after 20 May is 1 June at noon, so May's boards have ended and those of June
        // are running.
        services.MoveClockTo(someday.AddDays(12));
        var worldInJune = await LoadBoard(services, World);
        var months = await LoadHistory(services, World);
        // A month ends at midnight UTC on the first day of the next one. The history is expected
        // to begin with the month that ended last.
        long endOfMay = new DateTimeOffset(2026, 6, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        Assert.DoesNotContain(worldInJune, row => row.UserId == "ann");
        Assert.True(months.Count >= 3);
        Assert.All(months, month => Assert.Equal(3, month.PlayerList.Count));
        Assert.Equal((ulong)endOfMay, months[0].EndTime);
        Assert.Equal(["ann", "ben"], months[0].PlayerList.Take(2).Select(row => row.UserId));
    }

    [Fact]
    public async Task EndedEventKeepsItsCompleteRanking()
    {
        await using var services = new TestServices(someday);
        var season = Seasons.Current(Fishing, services.Clock);
        // Confirms that the fixed start time lies within a run of the event. Otherwise the score
        // below would not belong to the season whose end is used later.
        Assert.InRange(services.Clock.Seconds, season.Start, season.End);
        await CommitScore(services, Fishing, "ann", 777);
        var before = await LoadBoard(services, Fishing);
        var end = DateTimeOffset.FromUnixTimeSeconds(season.End);
        services.MoveClockTo(end.AddMinutes(1));

        var nextBoard = await LoadBoard(services, Fishing);
        // Passing the season's end limits the history to this one event, which is why a single
        // entry is expected.
        var history = await LoadHistory(services, Fishing, end);
        var final = Assert.Single(history).PlayerList;
        // ToDictionary throws on a repeated key, so this also proves that nobody is listed twice
        // in the final ranking.
        var finalScores = final.ToDictionary(row => row.UserId, row => row.Scores[0]);
        Assert.True(final.Count >= before.Count);
        Assert.Equal(777u, finalScores["ann"]);
        // The lookup throws if a player from the earlier board is missing. Rivals may still gain
        // points until the end, so scores may rise but not fall.
        Assert.All(before, row => Assert.True(finalScores[row.UserId] >= row.Scores[0]));
        Assert.DoesNotContain(nextBoard, row => row.UserId == "ann");
    }

    /// <returns>The ID of the room.</returns>
    static async Task<string> Join(TestServices services, string activity, string user, string room = "", string card = "card")
    {
        // The race ends five days after the join, which is 432,000 seconds.
        ulong end = (ulong)services.Clock.Seconds + 5 * 86400;
        var request = new JoinActivityReqV2 { ActivityId = activity, UserId = user, RoomId = room, ExtendsInfo = card, EndTime = end };
        return (await services.Request<JoinActivityResp>("/v2/a/join", request)).RoomId;
    }

    static async Task<List<ActivityRoomInfo>> LoadRoom(TestServices services, string activity, string room)
    {
        var request = new FetchActivityRoomReq { ActivityId = activity, RoomId = room };
        return [.. (await services.Request<FetchActivityRoomResp>("/v2/a/fetchRoom", request)).ActivityRoomInfo];
    }

    /// <param name="countAtFirst">The number of players after the first one has joined.</param>
    /// <param name="countAtLast">The number of players when the race is nearly over.</param>
    [Theory]
    [InlineData("all_weeklyRanking3", 93, 100)]
    [InlineData("all_weeklyRanking3_test", 93, 100)]
    [InlineData("all_treasure_hunt", 46, 50)]
    [InlineData("all_skyRace", 4, 5)]
    [InlineData("all_balloon2", 5, 6)]
    [InlineData("all_frog1", 6, 6)]
    public async Task RoomsFillUpWithRivalsAndKeepEverybody(string activity, int countAtFirst, int countAtLast)
    {
        await using var services = new TestServices(someday);
        string room = await Join(services, activity, "ann");
        var playersAtFirst = await LoadRoom(services, activity, room);
        Assert.Equal(countAtFirst, playersAtFirst.Count);
        Assert.Equal("ann", playersAtFirst[0].UserId);

        // Ben names no room and is expected in Ann's. When Ann herself names none, she must get a
        // different one, as she already plays in the first.
        string roomOfBen = await Join(services, activity, "ben");
        string sameRoom = await Join(services, activity, "ann", room, "new card");
        string anotherRoom = await Join(services, activity, "ann");
        var players = await LoadRoom(services, activity, room);
        Assert.Equal(room, roomOfBen);
        Assert.Equal(room, sameRoom);
        Assert.NotEqual(room, anotherRoom);
        Assert.Equal([("ann", "new card"), ("ben", "card")], players.Take(2).Select(player => (player.UserId, player.ExtendsInfo)));

        // This is still 0.1 days before the room's end. The restart shows that the room and its
        // players outlive the running services.
        services.MoveClockTo(someday.AddDays(4.9));
        await services.Restart();
        var playersAtLast = await LoadRoom(services, activity, room);
        var idsAtLast = playersAtLast.ConvertAll(player => player.UserId);
        Assert.Empty(players.Select(player => player.UserId).Except(idsAtLast));
        // Ben can lift the room above the planned number. If he joins a room of six that is
        // planned for six, there are seven players, and all seven have to stay.
        Assert.Equal(Math.Max(countAtLast, players.Count), playersAtLast.Count);
        Assert.Equal(idsAtLast.Distinct(), idsAtLast);
    }

    /// <summary>
    /// A player with the usual number of wins gets a prize, with half of them none, and with twice as many the first place. This holds at
    /// any pace.
    /// </summary>
    /// <param name="prizes">The number of places with a prize.</param>
    [Theory]
    [InlineData("all_weeklyRanking1", 7, 30)]
    [InlineData("all_weeklyRanking5", 7, 10)]
    [InlineData("all_treasure_hunt", 3, 10)]
    public void RivalsInLongRacesMatchThePlayersPace(string activity, int days, int prizes)
    {
        var bots = new Bots(7, someday.AddDays(-90).ToUnixTimeSeconds());
        var race = Race.ForActivity(activity);
        // The rivals are picked once, before the loop, so the same bots are measured at each pace
        // and only the room's pace changes.
        var rivals = Enumerable.Range(0, Bots.TeamPlayerCount).Select(number => bots[number])
            .Where(bot => bot.Rate > 2).Take(race.InitialRivals).ToList();
        foreach (int levelsPerDay in new[] { 5, 15, 60 })
        {
            long start = someday.ToUnixTimeSeconds();
            var room = new RaceRoom(start, start + days * 86400, race.PaceOf(levelsPerDay, lastScorePerDay: 0));
            var rivalScores = rivals.Select((bot, seat) => race.ScoreOf(bots, bot, seat, room, room.EndTime).Score).ToList();
            double usualScore = room.Pace * days;
            // The division is an integer one: with 30 prizes the place must be from 15 to 30, with
            // 10 from 5 to 10.
            Assert.InRange(PlaceWith(usualScore), prizes / 2, prizes);
            Assert.True(PlaceWith(usualScore / 2) > prizes);
            Assert.Equal(1, PlaceWith(usualScore * 2));

            // Only strictly higher scores count, so the player wins ties, and with no rival ahead
            // the place is 1.
            int PlaceWith(double score) => 1 + rivalScores.Count(rivalScore => rivalScore > score);
        }
    }
}
