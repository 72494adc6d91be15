using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>
/// The boards of teams, new each month. A team has the sum of what its members have: real ones as they told last, simulated
/// ones as they are. The three winners of a month are written down when it is over.
/// </summary>
sealed class TeamBoards(Town town)
{
    public const string Table = """
        CREATE TABLE IF NOT EXISTS told (
            board TEXT, region TEXT, season INTEGER, uid TEXT, score INTEGER NOT NULL, card TEXT NOT NULL, time INTEGER NOT NULL,
            PRIMARY KEY (board, region, season, uid)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS winners (
            board TEXT, region TEXT, season INTEGER, place INTEGER, id TEXT NOT NULL, name TEXT NOT NULL, badge TEXT NOT NULL, score INTEGER NOT NULL, card TEXT NOT NULL,
            PRIMARY KEY (board, region, season, place)) WITHOUT ROWID;
        """;

    public void Commit(GuildRankingCommitReq wish)
    {
        if (town.People.Acting(wish.UserId).GuildId == "") throw new Refusal(Refusal.NotAllowed);
        town.Data.Run("INSERT OR REPLACE INTO told VALUES ($1, $2, $3, $4, $5, $6, $7)",
            Refusal.UnlessId(wish.RankingId), Refusal.IfLonger(Boards.RegionOf(wish.RankingId, wish.Geo), 20), town.Clock.MonthStart(1), wish.UserId,
            Math.Clamp(wish.Score, 0, int.MaxValue), Refusal.IfLonger(wish.Extend, 4000), town.Clock.Milliseconds);
    }

    public GuildRankingFetchResp Fetch(GuildRankingFetchReq wish) => new() { List = { Slice(wish.RankingId, wish.Geo, wish.StartIndex, wish.EndIndex) } };

    /// <summary>The same board with all that is known of each team.</summary>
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
        return Standings(board, Boards.RegionOf(board, geo), Seasons.Now("", town.Clock)).Skip((int)start).Take((int)Math.Clamp(end - start + 1, 0, 200));
    }

    List<GuildRankInfo> Standings(string board, string region, Season season)
    {
        long until = Math.Min(town.Clock.Seconds, season.End);
        var told = town.Data.All("SELECT uid, score, card, time FROM told WHERE board = $1 AND region = $2 AND season = $3",
            row => (Uid: row.GetString(0), Score: row.GetInt64(1), Card: row.GetString(2), Time: row.GetInt64(3)), board, region, season.End).ToDictionary(row => row.Uid);
        var members = town.Data.All("SELECT team, uid, bot FROM players WHERE team <> ''", row => (Team: row.GetString(0), Uid: row.GetString(1), Bot: row.IsDBNull(2) ? -1 : row.GetInt32(2))).ToLookup(member => member.Team);
        var rows = new List<GuildRankInfo>();
        foreach (var team in town.Teams.All())
        {
            long score = 0, latest = 0;
            string card = "";
            foreach (var (_, uid, bot) in members[team.Id])
            {
                if (bot >= 0) score += 1 + town.Bots.Wins(town.Bots[bot], until) - town.Bots.Wins(town.Bots[bot], season.Start);
                else if (told.TryGetValue(uid, out var own))
                {
                    score += own.Score;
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

    /// <summary>For teams in which nobody has told anything: the president's words.</summary>
    string CardOf(GuildInfo team) => town.BotOf(team.OwnerId) is { } president
        ? Json.Object(
            ("geo", team.Geo), ("userIcon", president.Icon), ("teamName", team.Name), ("teamIcon", team.Badge), ("userName", president.Name), ("UsePassVip", president.HasPass ? 1 : 0),
            ("teamId", team.Id), ("HeadFrameIcon", president.Frame), ("FrontNameSolt", president.NameStyle), ("GuildPlayers", team.Count),
            ("PlayerLevers", town.Bots.Level(president, town.Clock.Seconds)), ("userId", president.Uid), ("TeamLvkey", Json.Number(team.ExtendedInfo, "TeamLvkey", 1)), ("UserBadge", 0))
        : "";

    public GuildRankHistoryResp History(GuildRankHistoryReq wish)
    {
        var answer = new GuildRankHistoryResp();
        string region = Boards.RegionOf(wish.RankingId, wish.Geo);
        foreach (var season in Seasons.Over("", town.Clock, town.Bots.Birth))
            answer.List.Add(new HistoryRankInfo { EndTime = season.End, List = { Winners(Refusal.UnlessId(wish.RankingId), region, season) } });
        return answer;
    }

    /// <summary>Teams change their members, but not who has won.</summary>
    List<GuildRankInfo> Winners(string board, string region, Season season)
    {
        var winners = town.Data.All("SELECT id, name, badge, score, card FROM winners WHERE board = $1 AND region = $2 AND season = $3 ORDER BY place",
            row => new GuildRankInfo { Id = row.GetString(0), Name = row.GetString(1), Badge = row.GetString(2), Score = row.GetInt64(3), Extend = row.GetString(4) }, board, region, season.End);
        if (winners.Count > 0) return winners;
        winners = [.. Standings(board, region, season).Take(3)];
        for (int i = 0; i < winners.Count; i++)
            town.Data.Run("INSERT INTO winners VALUES ($1, $2, $3, $4, $5, $6, $7, $8, $9)", board, region, season.End, i, winners[i].Id, winners[i].Name, winners[i].Badge, winners[i].Score, winners[i].Extend);
        return winners;
    }

    /// <summary>Writes down last month's winners of every board that somebody has played for.</summary>
    public void Close()
    {
        long end = town.Clock.MonthStart();
        foreach (var (board, region) in town.Data.All("SELECT DISTINCT board, region FROM told WHERE season = $1", row => (row.GetString(0), row.GetString(1)), end))
            Winners(board, region, Seasons.EndedAt("", end));
    }
}
