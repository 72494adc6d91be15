using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>
/// The team leaderboards, which restart each month. A team's score is the sum of what players have won while they were members: the last
/// reported scores of real players, and the computed wins of simulated ones. The top three teams of each month are stored when it is over.
/// </summary>
sealed class TeamLeaderboards(Backend backend)
{
    /// <summary>
    /// "told" has the scores that games have reported, "left_behind" the wins of former members for their team. The column "season" has the end
    /// of the month, in Unix seconds, and "card" a description of the team that the game defines.
    /// </summary>
    public const string Table = """
        CREATE TABLE IF NOT EXISTS told (
            board TEXT, region TEXT, season INTEGER, uid TEXT, score INTEGER NOT NULL, card TEXT NOT NULL, time INTEGER NOT NULL,
            PRIMARY KEY (board, region, season, uid)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS left_behind (team TEXT, season INTEGER, score INTEGER NOT NULL, PRIMARY KEY (team, season)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS winners (
            board TEXT, region TEXT, season INTEGER, place INTEGER, id TEXT NOT NULL, name TEXT NOT NULL, badge TEXT NOT NULL,
            score INTEGER NOT NULL, card TEXT NOT NULL, PRIMARY KEY (board, region, season, place)) WITHOUT ROWID;
        """;

    public void Commit(GuildRankingCommitReq request)
    {
        if (backend.Players.GetSender(request.UserId).GuildId == "") throw new RefusalException(Refusal.NotAllowed);
        backend.Database.Execute("INSERT OR REPLACE INTO told VALUES ($1, $2, $3, $4, $5, $6, $7)",
            Refusal.CheckId(request.RankingId), Refusal.LimitLength(PlayerLeaderboards.RegionOf(request.RankingId, request.Geo), 20),
            backend.Clock.MonthStart(monthsFromNow: 1), request.UserId,
            Math.Clamp(request.Score, 0, int.MaxValue), Refusal.LimitLength(request.Extend, 4000), backend.Clock.Milliseconds);
    }

    public GuildRankingFetchResp FetchRows(GuildRankingFetchReq request) =>
        new() { List = { GetRows(request.RankingId, request.Geo, request.StartIndex, request.EndIndex) } };

    /// <summary>Returns the leaderboard with the full record of each team.</summary>
    public GuildRankingResp FetchTeams(GuildRankingReq request)
    {
        var response = new GuildRankingResp();
        foreach (var row in GetRows(request.RankingId, request.Geo, request.StartIndex, request.EndIndex))
        {
            var team = backend.Teams.Get(row.Id);
            team.Score = row.Score;
            response.List.Add(team);
        }
        return response;
    }

    IEnumerable<GuildRankInfo> GetRows(string board, string geo, long start, long end)
    {
        start = Math.Clamp(start, 0, 100_000);
        return Standings(board, PlayerLeaderboards.RegionOf(board, geo), Seasons.Current(Seasons.MonthlyBoard, backend.Clock))
            .Skip((int)start).Take((int)Math.Clamp(end - start + 1, 0, 200));
    }

    /// <param name="Bot">The number of a simulated player; null for real ones.</param>
    /// <param name="Joined">When the player joined the team, in Unix seconds.</param>
    /// <param name="WinsBeforeJoining">The wins from the beginning of the month until the player joined. They don't count for the team.</param>
    sealed record Member(string Team, string Uid, int? Bot, long Joined, long WinsBeforeJoining);

    /// <summary>The last score that a real player's game has sent.</summary>
    sealed record Report(string Uid, long Score, string Card, long Time);

    /// <summary>Returns all teams of a region, the best first.</summary>
    List<GuildRankInfo> Standings(string board, string region, Season season)
    {
        var scoresOfFormerMembers = backend.Database.Query("SELECT team, score FROM left_behind WHERE season = $1",
            row => (row.GetString(0), row.GetInt64(1)), season.End).ToDictionary();
        var reports = backend.Database.Query("SELECT uid, score, card, time FROM told WHERE board = $1 AND region = $2 AND season = $3",
            row => new Report(row.GetString(0), row.GetInt64(1), row.GetString(2), row.GetInt64(3)),
            board, region, season.End).ToDictionary(report => report.Uid);
        var members = backend.Database.Query("SELECT team, uid, bot, joined / 1000, brought FROM players WHERE team <> ''",
            row => new Member(row.GetString(0), row.GetString(1), row.IsDBNull(2) ? null : row.GetInt32(2), row.GetInt64(3), row.GetInt64(4)))
            .ToLookup(member => member.Team);
        var rows = new List<GuildRankInfo>();
        foreach (var team in backend.Teams.All())
        {
            long score = scoresOfFormerMembers.GetValueOrDefault(team.Id);
            Report? latest = null;
            foreach (var member in members[team.Id])
            {
                if (member.Bot is { } number) score += WinsOf(backend.Bots[number], member.Joined, season);
                else if (reports.TryGetValue(member.Uid, out var report))
                {
                    long earlierWins = member.Joined >= season.Start ? member.WinsBeforeJoining : 0;
                    score += Math.Max(0, report.Score - earlierWins);
                    if (latest is null || report.Time >= latest.Time) latest = report;
                }
            }
            // Only players from a region report scores to it. A team with such a member belongs to the region, too.
            bool isInRegion = region == "" || latest is not null || team.Geo.Equals(region, StringComparison.OrdinalIgnoreCase);
            if (!isInRegion) continue;
            string card = latest?.Card ?? "";
            if (card == "") card = CardOf(team);
            rows.Add(new() { Id = team.Id, Name = team.Name, Badge = team.Badge, Score = score, Extend = card });
        }
        // The highest score first. Teams with equal scores are sorted by id.
        rows.Sort((a, b) => (b.Score, a.Id).CompareTo((a.Score, b.Id)));
        return rows;
    }

    /// <summary>
    /// Returns the wins of a simulated member for the team this season, plus 1. Without the extra point, most teams would have a score of 0
    /// when a month begins.
    /// </summary>
    long WinsOf(Bot bot, long joined, Season season)
    {
        long from = Math.Max(season.Start, joined), until = Math.Min(backend.Clock.Seconds, season.End);
        return until < from ? 0 : 1 + backend.Bots.WinsUntil(bot, until) - backend.Bots.WinsUntil(bot, from);
    }

    /// <summary>
    /// Returns the wins of a real player this month so far. Games report them to all team leaderboards, and to the player leaderboards with
    /// ".player." in their name. They do so one after another, so the highest number is the latest. The column "scores" has several numbers as
    /// text; the first one counts.
    /// </summary>
    public long WinsThisMonth(string uid) => backend.Database.QueryNumber("""
        SELECT max(score) FROM (SELECT score FROM told WHERE uid = $1 AND season = $2
            UNION ALL SELECT CAST(scores AS INTEGER) FROM scores WHERE uid = $1 AND season = $2 AND board LIKE '%.player.%')
        """, uid, backend.Clock.MonthStart(monthsFromNow: 1));

    /// <summary>Stores what a member has won for the team, because those points stay there. Call this before the member leaves.</summary>
    public void KeepScoreOf(Player member)
    {
        var season = Seasons.Current(Seasons.MonthlyBoard, backend.Clock);
        long joined = (long)member.GuildTime / 1000;
        long score = backend.BotOf(member.UserId) is { } bot ? WinsOf(bot, joined, season) : ReportedWins(member.UserId, joined, season);
        if (score <= 0) return;
        backend.Database.Execute("INSERT INTO left_behind VALUES ($1, $2, $3) ON CONFLICT DO UPDATE SET score = score + $3",
            member.GuildId, season.End, score);
    }

    /// <summary>Returns the wins of a real member for the team this season. If the member joined this season, earlier wins don't count.</summary>
    long ReportedWins(string uid, long joined, Season season) => backend.Database.QueryNumber("""
        SELECT max(t.score) - iif($3 >= $4, max(p.brought), 0) FROM told t JOIN players p ON p.uid = t.uid
        WHERE t.uid = $1 AND t.season = $2
        """, uid, season.End, joined, season.Start);

    /// <summary>
    /// Creates the card of a team for which no game has sent one. It describes the president, with the keys that the game uses. Returns "" if
    /// the president is a real player.
    /// </summary>
    string CardOf(GuildInfo team)
    {
        if (backend.BotOf(team.OwnerId) is not { } president) return "";
        return Json.Object(
            ("geo", team.Geo), ("userIcon", president.Icon), ("teamName", team.Name), ("teamIcon", team.Badge), ("userName", president.Name),
            ("UsePassVip", president.HasPass ? 1 : 0), ("teamId", team.Id), ("HeadFrameIcon", president.Frame),
            ("FrontNameSolt", president.NameStyle), ("GuildPlayers", team.Count),
            ("PlayerLevers", backend.Bots.Level(president, backend.Clock.Seconds)), ("userId", president.Uid),
            ("TeamLvkey", Json.Number(team.ExtendedInfo, "TeamLvkey", 1)), ("UserBadge", 0));
    }

    public GuildRankHistoryResp FetchHistory(GuildRankHistoryReq request)
    {
        var response = new GuildRankHistoryResp();
        string region = PlayerLeaderboards.RegionOf(request.RankingId, request.Geo);
        foreach (var season in Seasons.Finished(Seasons.MonthlyBoard, backend.Clock, backend.Bots.StartTime))
        {
            var winners = GetOrStoreWinners(Refusal.CheckId(request.RankingId), region, season);
            response.List.Add(new HistoryRankInfo { EndTime = season.End, List = { winners } });
        }
        return response;
    }

    /// <summary>
    /// Returns the top three teams of a finished season. They are stored when first needed, because members who leave or join later would
    /// change the result.
    /// </summary>
    List<GuildRankInfo> GetOrStoreWinners(string board, string region, Season season)
    {
        var winners = backend.Database.Query(
            "SELECT id, name, badge, score, card FROM winners WHERE board = $1 AND region = $2 AND season = $3 ORDER BY place",
            row => new GuildRankInfo
            {
                Id = row.GetString(0), Name = row.GetString(1), Badge = row.GetString(2), Score = row.GetInt64(3), Extend = row.GetString(4),
            }, board, region, season.End);
        if (winners.Count > 0) return winners;
        winners = [.. Standings(board, region, season).Take(3)];
        foreach (var (place, team) in winners.Index())
            backend.Database.Execute("INSERT INTO winners VALUES ($1, $2, $3, $4, $5, $6, $7, $8, $9)",
                board, region, season.End, place, team.Id, team.Name, team.Badge, team.Score, team.Extend);
        return winners;
    }

    /// <summary>Stores last month's winners of every board to which somebody has reported a score.</summary>
    public void StoreLastWinners()
    {
        long end = backend.Clock.MonthStart();
        var boards = backend.Database.Query("SELECT DISTINCT board, region FROM told WHERE season = $1", row => (row.GetString(0), row.GetString(1)), end);
        foreach (var (board, region) in boards) GetOrStoreWinners(board, region, Seasons.EndedAt(Seasons.MonthlyBoard, end));
    }
}
