using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>
/// The team leaderboards, which restart each month. A team's score is the sum of what players have won while they were members: the last
/// reported scores of real players, and the computed wins of simulated ones. The top three teams of each month are stored when it is over.
/// </summary>
sealed class TeamBoards(Town town)
{
    public const string Table = """
        CREATE TABLE IF NOT EXISTS told (
            board TEXT, region TEXT, season INTEGER, uid TEXT, score INTEGER NOT NULL, card TEXT NOT NULL, time INTEGER NOT NULL,
            PRIMARY KEY (board, region, season, uid)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS left_behind (team TEXT, season INTEGER, score INTEGER NOT NULL, PRIMARY KEY (team, season)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS winners (
            board TEXT, region TEXT, season INTEGER, place INTEGER, id TEXT NOT NULL, name TEXT NOT NULL, badge TEXT NOT NULL,
            score INTEGER NOT NULL, card TEXT NOT NULL, PRIMARY KEY (board, region, season, place)) WITHOUT ROWID;
        """;

    public void Commit(GuildRankingCommitReq wish)
    {
        if (town.People.Acting(wish.UserId).GuildId == "") throw new Refusal(Refusal.NotAllowed);
        town.Data.Run("INSERT OR REPLACE INTO told VALUES ($1, $2, $3, $4, $5, $6, $7)",
            Refusal.UnlessId(wish.RankingId), Refusal.IfLonger(Boards.RegionOf(wish.RankingId, wish.Geo), 20),
            town.Clock.MonthStart(1), wish.UserId,
            Math.Clamp(wish.Score, 0, int.MaxValue), Refusal.IfLonger(wish.Extend, 4000), town.Clock.Milliseconds);
    }

    public GuildRankingFetchResp Fetch(GuildRankingFetchReq wish) =>
        new() { List = { Slice(wish.RankingId, wish.Geo, wish.StartIndex, wish.EndIndex) } };

    /// <summary>Returns the leaderboard with the full record of each team.</summary>
    public GuildRankingResp FetchInfos(GuildRankingReq wish)
    {
        var answer = new GuildRankingResp();
        foreach (var row in Slice(wish.RankingId, wish.Geo, wish.StartIndex, wish.EndIndex))
        {
            var team = town.Teams.Get(row.Id);
            team.Score = row.Score;
            answer.List.Add(team);
        }
        return answer;
    }

    IEnumerable<GuildRankInfo> Slice(string board, string geo, long start, long end)
    {
        start = Math.Clamp(start, 0, 100_000);
        return Standings(board, Boards.RegionOf(board, geo), Seasons.Now("", town.Clock))
            .Skip((int)start).Take((int)Math.Clamp(end - start + 1, 0, 200));
    }

    List<GuildRankInfo> Standings(string board, string region, Season season)
    {
        var left = town.Data.All("SELECT team, score FROM left_behind WHERE season = $1",
            row => (row.GetString(0), row.GetInt64(1)), season.End).ToDictionary();
        var told = town.Data.All("SELECT uid, score, card, time FROM told WHERE board = $1 AND region = $2 AND season = $3",
            row => (Uid: row.GetString(0), Score: row.GetInt64(1), Card: row.GetString(2), Time: row.GetInt64(3)),
            board, region, season.End).ToDictionary(row => row.Uid);
        var members = town.Data.All("SELECT team, uid, bot, joined / 1000, brought FROM players WHERE team <> ''", row =>
            (Team: row.GetString(0), Uid: row.GetString(1), Bot: row.IsDBNull(2) ? -1 : row.GetInt32(2),
                Joined: row.GetInt64(3), Brought: row.GetInt64(4))).ToLookup(member => member.Team);
        var rows = new List<GuildRankInfo>();
        foreach (var team in town.Teams.All())
        {
            long score = left.GetValueOrDefault(team.Id), latest = 0;
            string card = "";
            foreach (var (_, uid, bot, joined, brought) in members[team.Id])
            {
                if (bot >= 0) score += WonBy(town.Bots[bot], joined, season);
                else if (told.TryGetValue(uid, out var own))
                {
                    score += Math.Max(0, own.Score - (joined >= season.Start ? brought : 0));
                    if (own.Time >= latest) (latest, card) = (own.Time, own.Card);
                }
            }
            if (region != "" && latest == 0 && !team.Geo.Equals(region, StringComparison.OrdinalIgnoreCase)) continue;
            if (card == "") card = CardOf(team);
            rows.Add(new() { Id = team.Id, Name = team.Name, Badge = team.Badge, Score = score, Extend = card });
        }
        rows.Sort((a, b) => (b.Score, a.Id).CompareTo((a.Score, b.Id)));
        return rows;
    }

    /// <summary>
    /// Returns the wins of a simulated member for the team this season, plus 1. Without the extra point, most teams would have a score of 0
    /// when a month begins.
    /// </summary>
    long WonBy(Bot bot, long joined, Season season)
    {
        long from = Math.Max(season.Start, joined), until = Math.Min(town.Clock.Seconds, season.End);
        return until < from ? 0 : 1 + town.Bots.Wins(bot, until) - town.Bots.Wins(bot, from);
    }

    /// <summary>Returns the wins of a real player this month so far, according to the leaderboards.</summary>
    public long WonBefore(string uid) => town.Data.Number("""
        SELECT max(score) FROM (SELECT score FROM told WHERE uid = $1 AND season = $2
            UNION ALL SELECT CAST(scores AS INTEGER) FROM scores WHERE uid = $1 AND season = $2 AND board LIKE '%.player.%')
        """, uid, town.Clock.MonthStart(1));

    /// <summary>Stores what a member has won for the team, because those points stay there. Call this before the member leaves.</summary>
    public void Keep(Player member)
    {
        var season = Seasons.Now("", town.Clock);
        long joined = (long)member.GuildTime / 1000;
        long score = town.BotOf(member.UserId) is { } bot ? WonBy(bot, joined, season) : town.Data.Number("""
            SELECT max(t.score) - iif($3 >= $4, max(p.brought), 0) FROM told t JOIN players p ON p.uid = t.uid
            WHERE t.uid = $1 AND t.season = $2
            """, member.UserId, season.End, joined, season.Start);
        if (score <= 0) return;
        town.Data.Run("INSERT INTO left_behind VALUES ($1, $2, $3) ON CONFLICT DO UPDATE SET score = score + $3",
            member.GuildId, season.End, score);
    }

    /// <summary>Returns the team's card if no real member has reported a score. It describes the president.</summary>
    string CardOf(GuildInfo team) => town.BotOf(team.OwnerId) is not { } president ? "" : Json.Object(
        ("geo", team.Geo), ("userIcon", president.Icon), ("teamName", team.Name), ("teamIcon", team.Badge), ("userName", president.Name),
        ("UsePassVip", president.HasPass ? 1 : 0), ("teamId", team.Id), ("HeadFrameIcon", president.Frame),
        ("FrontNameSolt", president.NameStyle), ("GuildPlayers", team.Count),
        ("PlayerLevers", town.Bots.Level(president, town.Clock.Seconds)), ("userId", president.Uid),
        ("TeamLvkey", Json.Number(team.ExtendedInfo, "TeamLvkey", 1)), ("UserBadge", 0));

    public GuildRankHistoryResp History(GuildRankHistoryReq wish)
    {
        var answer = new GuildRankHistoryResp();
        string region = Boards.RegionOf(wish.RankingId, wish.Geo);
        foreach (var season in Seasons.Over("", town.Clock, town.Bots.Birth))
            answer.List.Add(new HistoryRankInfo { EndTime = season.End, List = { Winners(Refusal.UnlessId(wish.RankingId), region, season) } });
        return answer;
    }

    /// <summary>
    /// Returns the top three teams of a finished season. They are stored when first needed, because members who leave or join later would
    /// change the result.
    /// </summary>
    List<GuildRankInfo> Winners(string board, string region, Season season)
    {
        var winners = town.Data.All(
            "SELECT id, name, badge, score, card FROM winners WHERE board = $1 AND region = $2 AND season = $3 ORDER BY place",
            row => new GuildRankInfo
            {
                Id = row.GetString(0), Name = row.GetString(1), Badge = row.GetString(2), Score = row.GetInt64(3), Extend = row.GetString(4),
            }, board, region, season.End);
        if (winners.Count > 0) return winners;
        winners = [.. Standings(board, region, season).Take(3)];
        foreach (var (place, team) in winners.Index())
            town.Data.Run("INSERT INTO winners VALUES ($1, $2, $3, $4, $5, $6, $7, $8, $9)",
                board, region, season.End, place, team.Id, team.Name, team.Badge, team.Score, team.Extend);
        return winners;
    }

    /// <summary>Stores last month's winners of every board to which somebody has reported a score.</summary>
    public void Close()
    {
        long end = town.Clock.MonthStart();
        foreach (var (board, region) in town.Data.All("SELECT DISTINCT board, region FROM told WHERE season = $1",
            row => (row.GetString(0), row.GetString(1)), end))
            Winners(board, region, Seasons.EndedAt("", end));
    }
}
