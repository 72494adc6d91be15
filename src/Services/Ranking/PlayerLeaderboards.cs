using System.Globalization;
using Com.Calvaro.Rankinglist.R;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>
/// The player leaderboards. Real players are ranked by the score that they sent last, simulated ones by their wins since the season began.
/// Leaderboards whose ids begin with "area." contain the players of one country.
/// </summary>
sealed class PlayerLeaderboards(Backend backend)
{
    /// <summary>
    /// The column "scores" has numbers separated by spaces, of which the first decides the rank. "card" is a text about the player that the game
    /// defines, "region" the country code or "", and "season" the end of the season in Unix seconds. "time" is when the score was sent, in Unix
    /// milliseconds.
    /// </summary>
    public const string Table = """
        CREATE TABLE IF NOT EXISTS scores (
            board TEXT, region TEXT, season INTEGER, uid TEXT, scores TEXT NOT NULL, card TEXT NOT NULL, time INTEGER NOT NULL,
            PRIMARY KEY (board, region, season, uid)) WITHOUT ROWID;
        """;

    const int MedalCount = 3;

    /// <summary>Games count from 0 and ask for one row more than they show.</summary>
    const int MaxRows = SharedRules.LeaderboardRows + 1;

    const string WorldRanking = "world.player.ranking.New";

    /// <summary>The ids of last month's top three. <see cref="medalMonth"/> says for which month they were computed.</summary>
    string[] medalWinners = [];
    long medalMonth;

    /// <summary>One row of a leaderboard. The higher score comes first, and of equal scores the earlier one.</summary>
    /// <param name="Card">Creates the player's card. Called only for rows that are sent.</param>
    sealed record Standing(string Uid, uint[] Scores, long Time, Func<string> Card)
    {
        public uint Score => Scores.Length > 0 ? Scores[0] : 0;

        public RankInfo Info => new() { UserId = Uid, Scores = { Scores }, ExtendsInfo = Card() };
    }

    /// <summary>Returns the country whose players a leaderboard contains, or "" for the whole world.</summary>
    public static string RegionOf(string board, string geo) => board.StartsWith("area.", StringComparison.Ordinal) ? geo.ToUpperInvariant() : "";

    public void Commit(RankingScoreCommitReq request)
    {
        backend.Players.CheckSender(request.UserId);
        if (request.Score.Count is < 1 or > 10) throw new RefusalException(Refusal.BadRequest);
        backend.Database.Execute("INSERT OR REPLACE INTO scores VALUES ($1, $2, $3, $4, $5, $6, $7)",
            Refusal.CheckId(request.RankingId), Refusal.LimitLength(RegionOf(request.RankingId, request.UserGeo), 20),
            Seasons.Current(request.RankingId, backend.Clock).End, request.UserId,
            string.Join(' ', request.Score), Refusal.LimitLength(request.ExtendsInfo, 4000), backend.Clock.Milliseconds);
        // The leaderboards of the player's country need simulated players, too.
        BotTeams.AddLocalPlayers(backend, request.UserGeo.ToUpperInvariant());
    }

    public void Remove(RankingRemoveReq request)
    {
        backend.Players.CheckSender(request.UserId);
        backend.Database.Execute("DELETE FROM scores WHERE board = $1 AND region = $2 AND season = $3 AND uid = $4",
            request.RankingId, RegionOf(request.RankingId, request.UserGeo), Seasons.Current(request.RankingId, backend.Clock).End, request.UserId);
    }

    /// <summary>Returns the rows between two positions, both included and counted from 0.</summary>
    public FetchRankingResp Fetch(FetchRankingReq request)
    {
        BotTeams.AddLocalPlayers(backend, request.UserGeo.ToUpperInvariant());
        var rows = Standings(request.RankingId, request.UserGeo, Seasons.Current(request.RankingId, backend.Clock));
        int start = (int)Math.Min(request.Start, rows.Count), count = (int)Math.Clamp(request.End - (long)request.Start + 1, 0, MaxRows);
        return new() { UserInfos = { rows.Skip(start).Take(count).Select(row => row.Info) } };
    }

    public UserRankResp FetchRank(UserRankReq request)
    {
        var response = new UserRankResp();
        foreach (string board in request.RankingId.Take(20))
        {
            var rows = Standings(board, request.UserGeo, Seasons.Current(board, backend.Clock));
            int index = rows.FindIndex(row => row.Uid == request.UserId);
            var rank = new UserRankInfo { RankingId = board };
            if (index >= 0)
            {
                rank.Rank = (uint)index + 1;
                rank.Scores.Add(rows[index].Scores);
                rank.ExtendsInfo = rows[index].Card();
            }
            response.List.Add(rank);
        }
        return response;
    }

    /// <summary>
    /// Returns the top three of each of the last twelve finished seasons. If the request names the end of a season, returns up to 1000
    /// players of that season instead.
    /// </summary>
    public RankingHistoryTopResp FetchHistory(RankingHistoryTopReq request)
    {
        var response = new RankingHistoryTopResp();
        if (request.EndTime != 0)
        {
            long end = (long)Math.Min(request.EndTime, ServiceClock.MaxSeconds);
            // The game's clock may be some minutes ahead.
            if (end > backend.Clock.Seconds + 300) throw new RefusalException(Refusal.NotFound);
            Add(Seasons.EndedAt(request.RankingId, end), maxPlayers: SharedRules.LeaderboardRows);
        }
        else
        {
            foreach (var season in Seasons.Finished(request.RankingId, backend.Clock, backend.Bots.StartTime)) Add(season, MedalCount);
        }
        return response;

        void Add(Season season, int maxPlayers)
        {
            var rows = Standings(request.RankingId, request.Geo, season).Take(maxPlayers).Select(row => row.Info);
            response.List.Add(new HistoryRankingInfoV2 { EndTime = (ulong)season.End, PlayerList = { rows } });
        }
    }

    /// <summary>Returns the player's rank among last month's top three, from 1 to 3. 0 for all others.</summary>
    public int MedalOf(string uid)
    {
        long month = backend.Clock.MonthStart();
        if (medalMonth != month)
        {
            medalWinners = [.. Standings(WorldRanking, geo: "", Seasons.EndedAt(WorldRanking, month)).Take(MedalCount).Select(row => row.Uid)];
            medalMonth = month;
        }
        return Array.IndexOf(medalWinners, uid) + 1;
    }

    /// <summary>Deletes scores of seasons that ended more than 14 months ago.</summary>
    public void DeleteOld() => backend.Database.Execute("DELETE FROM scores WHERE season < $1", backend.Clock.MonthStart(monthsFromNow: -14));

    List<Standing> Standings(string board, string geo, Season season)
    {
        string region = RegionOf(board, geo);
        // A player can have several rows if the schedule has changed during a season. With max(time), SQLite takes all values from the latest one.
        var standings = backend.Database.Query("""
            SELECT uid, scores, card, max(time) FROM scores
            WHERE board = $1 AND region = $2 AND time BETWEEN $3 * 1000 AND $4 * 1000 - 1 GROUP BY uid LIMIT 5000
            """, row => new Standing(row.GetString(0), Scores(row.GetString(1)), row.GetInt64(3), StoredCard(row.GetString(2))),
            board, region, season.Start, season.End);
        if (PointsFormulaOf(board) is { } pointsFormula) standings.AddRange(SimulatedStandings(pointsFormula, region, season));
        return [.. standings.OrderByDescending(row => row.Score).ThenBy(row => row.Time).ThenBy(row => row.Uid)];

        static uint[] Scores(string text) => [.. text.Split(' ').Select(score => uint.Parse(score, CultureInfo.InvariantCulture))];
        static Func<string> StoredCard(string card) => () => card;
    }

    IEnumerable<Standing> SimulatedStandings(Func<Bot, long, uint> pointsFormula, string region, Season season)
    {
        long until = Math.Min(backend.Clock.Seconds, season.End);
        return backend.Database.Query("""
            SELECT p.bot, t.id, t.name, t.badge, t.extension FROM players p LEFT JOIN teams t ON t.id = p.team
            WHERE p.bot IS NOT NULL AND ($1 = '' OR p.geo = $1)
            """, row =>
            {
                var bot = backend.Bots[row.GetInt32(0)];
                var team = row.IsDBNull(1) ? default : (row.GetString(1), row.GetString(2), row.GetString(3), row.GetString(4));
                long winsBefore = backend.Bots.WinsUntil(bot, season.Start), winsNow = backend.Bots.WinsUntil(bot, until);
                uint score = pointsFormula(bot, Math.Max(0, winsNow - winsBefore));
                return new Standing(bot.Uid, [score], backend.Bots.TimeOfWin(bot, winsNow) * 1000, () => backend.BotJson.ForLeaderboard(bot, team));
            }, region).Where(row => row.Score > 0);
    }

    /// <summary>
    /// Returns how a leaderboard converts the wins of a simulated player into points. Null if simulated players don't take part.
    /// </summary>
    static Func<Bot, long, uint>? PointsFormulaOf(string board)
    {
        // The extra point prevents an empty leaderboard on the first day of a month.
        if (board.Contains(".player.")) return (_, wins) => (uint)wins + 1;
        // Each win lands a fish of 2.5 to 8 kg. Points are hundredths of a kilogram.
        if (board.StartsWith("fishing.", StringComparison.Ordinal)) return (bot, wins) => (uint)(wins * (250 + bot.Number * 37 % 550));
        // Each win brings 20 to 44 points.
        if (board.StartsWith("abyssal.", StringComparison.Ordinal)) return (bot, wins) => (uint)(wins * (20 + bot.Number * 7 % 25));
        return null;
    }
}
