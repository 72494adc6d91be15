using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>
/// Team events. In each run of an event a team has a room, which adds up the points of its members. In a battle the room contains rival
/// teams, too. Points belong to the team for which they were won: new members bring none along, and members who leave take none away.
/// </summary>
sealed class TeamEvents(Town town)
{
    public const string Table = """
        CREATE TABLE IF NOT EXISTS arenas (
            id TEXT PRIMARY KEY, activity TEXT NOT NULL, ends INTEGER NOT NULL, made INTEGER NOT NULL,
            treasure INTEGER NOT NULL DEFAULT 0) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS arenas_run ON arenas (activity, ends);
        CREATE TABLE IF NOT EXISTS arena_teams (arena TEXT, team TEXT, pace REAL NOT NULL, PRIMARY KEY (arena, team)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS arena_scores (
            arena TEXT, team TEXT, uid TEXT, score INTEGER NOT NULL, kept INTEGER NOT NULL DEFAULT 0,
            PRIMARY KEY (arena, team, uid)) WITHOUT ROWID;
        """;

    public const string Battle = "guild.team.battle", Treasure = "guild.team.treasure", Heist = "guild.team.heist";

    /// <summary>
    /// The seconds before a room opens from which the wins of simulated players already count, so that the scores don't all start at 0.
    /// </summary>
    const int HeadStart = 6 * 3600;

    /// <summary>Levels per day of a player who plays well every day.</summary>
    const double SteadyRate = 15;

    /// <summary>The fewest members that a team needs for a battle.</summary>
    public const int FewestFighters = 10;

    /// <summary>
    /// How far each rival of a battle is ahead of the simulated members of the player's team, in multiples of <see cref="SteadyRate"/>. So
    /// the player decides the battle, in a large team as in a small one: without points from the player the team finishes near the end,
    /// with many it wins.
    /// </summary>
    static readonly double[] rivals = [1.7, 0.9, 0.45, 0.1, -1];

    sealed record Arena(string Id, string Activity, long Ends, long Made, int Treasure);

    Arena? Find(string id) => town.Data.First("SELECT id, activity, ends, made, treasure FROM arenas WHERE id = $1",
        row => new Arena(row.GetString(0), row.GetString(1), row.GetInt64(2), row.GetInt64(3), row.GetInt32(4)), id);

    Arena Get(string id) => Find(id) ?? throw new Refusal(Refusal.Unknown);

    /// <summary>Returns the id of the team's room in this run, or an empty text.</summary>
    string RoomOf(string team, string activity, long ends) => town.Data.Text("""
        SELECT a.id FROM arenas a JOIN arena_teams t ON t.arena = a.id
        WHERE a.activity = $1 AND a.ends BETWEEN $2 - $3 AND $2 + $3 AND t.team = $4 ORDER BY a.made
        """, activity, ends, Rooms.SameEnd, team) ?? "";

    string TeamOf(string uid) =>
        town.People.Acting(uid).GuildId is var team and not "" ? team : throw new Refusal(Refusal.NotAllowed);

    public CheckGuildActivityResp Check(CheckGuildActivityReq wish) =>
        new() { RoomId = RoomOf(town.People.Acting(wish.UserId).GuildId, wish.ActivityId, wish.EndTime) };

    public JoinGuildActivityResp Join(JoinGuildActivityReq wish) =>
        new() { RoomId = Enter(TeamOf(wish.UserId), wish.ActivityId, wish.EndTime) };

    /// <summary>Returns the id of the team's room in this run, and opens one if there is none.</summary>
    public string Enter(string team, string activity, long ends)
    {
        if (RoomOf(team, activity, ends) is var room and not "") return room;
        long now = town.Clock.Seconds;
        string id = $"{town.Next("arena")}";
        double strength = Strength(team);
        town.Data.Run("INSERT INTO arenas VALUES ($1, $2, $3, $4, $5)",
            id, Refusal.UnlessId(activity), ends, now, TreasureLevel(strength, ends - now + HeadStart));
        town.Data.Run("INSERT INTO arena_teams VALUES ($1, $2, 1)", id, team);
        bool hasRivals = activity.StartsWith(Battle, StringComparison.Ordinal) || activity.StartsWith(Tournament.Prefix, StringComparison.Ordinal);
        if (hasRivals) Challenge(id, team, strength);
        return id;
    }

    void Challenge(string arena, string team, double strength)
    {
        var others = town.Data.Texts($"""
            SELECT team FROM players WHERE team <> $1 AND team IN ({Teams.Simulated})
            GROUP BY team HAVING count(*) >= {FewestFighters} ORDER BY team
            """, team);
        double friends = Math.Max(strength - SteadyRate, SteadyRate);
        for (int i = 0; i < Math.Min(rivals.Length, others.Count); i++)
        {
            string other = others[(int)((town.Clock.Seconds + i) % others.Count)];
            double wanted = Math.Max(friends + rivals[i] * SteadyRate, friends / 2);
            town.Data.Run("INSERT INTO arena_teams VALUES ($1, $2, $3)", arena, other, wanted / Strength(other));
        }
    }

    /// <summary>Whether the team is playing a vault heist.</summary>
    public bool HasHeist(string team) => town.Data.Number("""
        SELECT count(*) FROM arena_teams JOIN arenas ON id = arena WHERE team = $1 AND activity GLOB $2 AND ends > $3
        """, team, Heist + "*", town.Clock.Seconds) > 0;

    /// <summary>Returns the levels per day that a team can be expected to win.</summary>
    double Strength(string team) => town.People.In(team).Sum(member => town.BotOf(member.UserId)?.Rate ?? SteadyRate);

    /// <summary>
    /// Returns the highest treasure level whose last box a team of this strength reaches in time. Matches the game's table of boxes.
    /// </summary>
    static int TreasureLevel(double strength, long seconds)
    {
        double points = strength * seconds / 86400 * 1.6 * 1.1;
        return points switch { < 600 => 1, < 1200 => 2, < 2400 => 3, < 4800 => 4, _ => 5 };
    }

    public int TreasureOf(string team, string activity, long ends) =>
        Find(RoomOf(team, activity, ends))?.Treasure ?? TreasureLevel(Strength(team), ends - town.Clock.Seconds);

    /// <summary>Stores a player's score. The request contains the total of this run, not the increase.</summary>
    public void Commit(CommitGuildActivityReq wish)
    {
        string team = TeamOf(wish.UserId);
        var arena = Get(wish.RoomId);
        if (arena.Activity != wish.ActivityId || town.Clock.Seconds > arena.Ends + 60) throw new Refusal(Refusal.Conflict);
        if (!TeamsIn(arena.Id).Exists(other => other.Team == team)) throw new Refusal(Refusal.NotAllowed);
        town.Data.Run("INSERT INTO arena_scores (arena, team, uid, score) VALUES ($1, $2, $3, $4) ON CONFLICT DO UPDATE SET score = $4",
            arena.Id, team, wish.UserId, Math.Clamp(wish.Score, 0, int.MaxValue));
    }

    /// <summary>
    /// Keeps a member's points for the team. Call this before the member leaves. If the player comes back, the new score starts at 0 and is
    /// added to the kept points.
    /// </summary>
    public void Keep(Player member)
    {
        town.Data.Run("UPDATE arena_scores SET kept = kept + score, score = 0 WHERE team = $1 AND uid = $2", member.GuildId, member.UserId);
        if (town.BotOf(member.UserId) is null) return;
        foreach (var (id, pace) in town.Data.All("SELECT arena, pace FROM arena_teams WHERE team = $1",
            row => (row.GetString(0), row.GetDouble(1)), member.GuildId))
            town.Data.Run("""
                INSERT INTO arena_scores (arena, team, uid, score, kept) VALUES ($1, $2, $3, 0, $4)
                ON CONFLICT DO UPDATE SET kept = kept + $4
                """, id, member.GuildId, member.UserId, Simulated(Get(id), member, pace));
    }

    List<(string Team, double Pace)> TeamsIn(string arena) =>
        town.Data.All("SELECT team, pace FROM arena_teams WHERE arena = $1", row => (row.GetString(0), row.GetDouble(1)), arena);

    public FetchGuildActivityResp FetchTeams(FetchGuildActivityReq wish)
    {
        var arena = Get(wish.RoomId);
        var answer = new FetchGuildActivityResp();
        foreach (var (id, pace) in TeamsIn(arena.Id))
        {
            if (town.Teams.Find(id) is not { } team) continue;
            long score = Members(arena, id, pace).Sum(member => member.Score);
            answer.List.Add(new GuildActivity { Gid = id, Name = team.Name, Icon = team.Badge, ExtendedInfo = team.ExtendedInfo, Score = score });
        }
        return answer;
    }

    public FetchPlayerActivityResp FetchMembers(FetchPlayerActivityReq wish)
    {
        var arena = Get(wish.RoomId);
        return TeamsIn(arena.Id).Find(team => team.Team == wish.Gid) is { Team: not null } found
            ? new() { List = { Members(arena, found.Team, found.Pace) } }
            : throw new Refusal(Refusal.Unknown);
    }

    /// <summary>Returns all current members with their points in this run, and former members who have left points behind.</summary>
    List<PlayerActivity> Members(Arena arena, string team, double pace)
    {
        var scores = town.Data.All("SELECT uid, score + kept FROM arena_scores WHERE arena = $1 AND team = $2",
            row => (row.GetString(0), row.GetInt64(1)), arena.Id, team).ToDictionary();
        var rows = town.People.In(team).ConvertAll(member =>
        {
            scores.Remove(member.UserId, out long score);
            return Row(member, score + Simulated(arena, member, pace));
        });
        foreach (var (uid, score) in scores)
            if (score > 0 && town.People.Find(uid) is { } gone) rows.Add(Row(gone, score));
        return rows;
    }

    public static PlayerActivity Row(Player player, long score) => new()
    {
        Uid = player.UserId, Name = player.UserName, Icon = player.UserIcon, Extents = player.ExtendedInfo, Level = player.Level, Score = score,
    };

    /// <summary>Returns the points that a simulated member has won for the team since joining. 0 for a real one.</summary>
    long Simulated(Arena arena, Player member, double pace)
    {
        if (town.BotOf(member.UserId) is not { } bot) return 0;
        long start = TeamLevels.IsLevel(arena.Activity) ? TeamLevels.StartOf(arena.Activity, arena.Ends) : arena.Made - HeadStart;
        long from = Math.Max(start, (long)member.GuildTime / 1000), until = Math.Min(town.Clock.Seconds, arena.Ends);
        return (long)(pace * Points(arena.Activity, bot, from, until));
    }

    public long Points(string activity, Bot bot, long start, long until)
    {
        long before = town.Bots.Wins(bot, start), wins = Math.Max(before, town.Bots.Wins(bot, until));
        return TeamLevels.IsLevel(activity) ? wins - before
            : activity.StartsWith(Heist, StringComparison.Ordinal) ? 2 * (wins - before)
            : Bots.LevelPoints(wins) - Bots.LevelPoints(before);
    }

    /// <summary>Returns the points of real and former members in a run, which may be over.</summary>
    public long Told(string team, string activity, long ends) =>
        town.Data.Number("SELECT sum(score + kept) FROM arena_scores WHERE arena = $1 AND team = $2", RoomOf(team, activity, ends), team);

    /// <summary>Deletes runs that ended more than 30 days ago.</summary>
    public void Tidy()
    {
        long old = town.Clock.Seconds - 30 * 86400;
        town.Data.Run("DELETE FROM arena_scores WHERE arena IN (SELECT id FROM arenas WHERE ends < $1)", old);
        town.Data.Run("DELETE FROM arena_teams WHERE arena IN (SELECT id FROM arenas WHERE ends < $1)", old);
        town.Data.Run("DELETE FROM arenas WHERE ends < $1", old);
    }
}
