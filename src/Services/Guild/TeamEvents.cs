using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>
/// Team events. In each run of an event a team has a room, which adds up the points of its members. In a battle the room contains rival
/// teams, too. Points belong to the team for which they were won: new members bring none along, and members who leave take none away.
/// </summary>
sealed class TeamEvents(Backend backend)
{
    /// <summary>
    /// The rooms are called arenas here: the column "arena" has the id of a room. "made" and "ends" are when it was opened and when it closes, in
    /// Unix seconds. "treasure" is the level of the team's treasure, from 1 to 5. "pace" is the factor by which the points of a team's simulated
    /// members are multiplied. "kept" has the points that a member won before leaving the team.
    /// </summary>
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
    /// Wins of simulated players count from this many seconds before a room opens, so that the scores don't all start at 0.
    /// </summary>
    const int HeadStart = 6 * 3600;

    /// <summary>Levels per day of a player who plays well every day.</summary>
    const double SteadyRate = 15;

    /// <summary>
    /// How far each rival of a battle is ahead of the simulated members of the player's team, in multiples of <see cref="SteadyRate"/>. This
    /// lets the player decide the battle, however large the team is. Without points from the player, the team finishes near the end; with many,
    /// it wins.
    /// </summary>
    static readonly double[] rivalLeads = [1.7, 0.9, 0.45, 0.1, -1];

    sealed record EventRoom(string Id, string Activity, long EndTime, long OpenedAt, int Treasure);

    EventRoom? Find(string id) => backend.Database.QueryFirst("SELECT id, activity, ends, made, treasure FROM arenas WHERE id = $1",
        row => new EventRoom(row.GetString(0), row.GetString(1), row.GetInt64(2), row.GetInt64(3), row.GetInt32(4)), id);

    EventRoom Get(string id) => Find(id) ?? throw new RefusalException(Refusal.NotFound);

    /// <summary>Returns the id of the team's room in this run, or an empty text.</summary>
    string RoomIdOf(string team, string activity, long endTime) => backend.Database.QueryText("""
        SELECT a.id FROM arenas a JOIN arena_teams t ON t.arena = a.id
        WHERE a.activity = $1 AND a.ends BETWEEN $2 - $3 AND $2 + $3 AND t.team = $4 ORDER BY a.made
        """, activity, endTime, Rooms.EndTimeTolerance, team) ?? "";

    /// <summary>Returns the team of the player who sends a request. Refuses players without a team.</summary>
    string TeamOf(string uid)
    {
        string team = backend.Players.GetSender(uid).GuildId;
        return team != "" ? team : throw new RefusalException(Refusal.NotAllowed);
    }

    public CheckGuildActivityResp FindRoom(CheckGuildActivityReq request) =>
        new() { RoomId = RoomIdOf(backend.Players.GetSender(request.UserId).GuildId, request.ActivityId, request.EndTime) };

    public JoinGuildActivityResp Join(JoinGuildActivityReq request) =>
        new() { RoomId = GetOrOpenRoom(TeamOf(request.UserId), request.ActivityId, request.EndTime) };

    /// <summary>Returns the id of the team's room in this run, and opens one if there is none.</summary>
    public string GetOrOpenRoom(string team, string activity, long endTime)
    {
        string existing = RoomIdOf(team, activity, endTime);
        if (existing != "") return existing;
        long now = backend.Clock.Seconds;
        string id = backend.NextId("arena");
        double strength = Strength(team);
        backend.Database.Execute("INSERT INTO arenas VALUES ($1, $2, $3, $4, $5)",
            id, Refusal.CheckId(activity), endTime, now, TreasureLevel(strength, endTime - now + HeadStart));
        const int ownPace = 1;
        backend.Database.Execute("INSERT INTO arena_teams VALUES ($1, $2, $3)", id, team, ownPace);
        bool hasRivals = activity.StartsWith(Battle, StringComparison.Ordinal) || activity.StartsWith(Tournament.Prefix, StringComparison.Ordinal);
        if (hasRivals) AddRivals(id, team, strength);
        return id;
    }

    void AddRivals(string roomId, string team, double strength)
    {
        var candidates = backend.Database.QueryTexts($"""
            SELECT team FROM players WHERE team <> $1 AND team IN ({Teams.SimulatedTeamsQuery})
            GROUP BY team HAVING count(*) >= {SharedRules.MinBattleMembers} ORDER BY team
            """, team);
        // The team's strength without the player, who counts with the steady rate.
        double teammatesRate = Math.Max(strength - SteadyRate, SteadyRate);
        for (int i = 0; i < Math.Min(rivalLeads.Length, candidates.Count); i++)
        {
            // Neighbours in the list, beginning at a place that the time decides.
            string rival = candidates[(int)((backend.Clock.Seconds + i) % candidates.Count)];
            double rivalRate = Math.Max(teammatesRate + rivalLeads[i] * SteadyRate, teammatesRate / 2);
            double pace = rivalRate / Strength(rival);
            backend.Database.Execute("INSERT INTO arena_teams VALUES ($1, $2, $3)", roomId, rival, pace);
        }
    }

    /// <summary>Whether the team is playing a vault heist.</summary>
    public bool HasHeist(string team) => backend.Database.QueryNumber("""
        SELECT count(*) FROM arena_teams JOIN arenas ON id = arena WHERE team = $1 AND activity GLOB $2 AND ends > $3
        """, team, Heist + "*", backend.Clock.Seconds) > 0;

    /// <summary>Returns the levels per day that a team can be expected to win.</summary>
    double Strength(string team) => backend.Players.MembersOf(team).Sum(member => backend.BotOf(member.UserId)?.Rate ?? SteadyRate);

    /// <summary>A box in the game's table, with the columns needed here.</summary>
    sealed record TreasureBox(int Level, int Score);

    /// <summary>The points for the last box of each treasure level.</summary>
    static readonly int[] lastBoxScores =
        [.. GameTables.Read<TreasureBox>("TeamTreasureRewars").GroupBy(static box => box.Level).Select(static boxes => boxes.Max(static box => box.Score))];

    /// <summary>Returns the highest treasure level whose last box a team of this strength reaches in time.</summary>
    static int TreasureLevel(double strength, long seconds)
    {
        // The last box may need 10 % more than the team usually wins.
        const double pointsPerLevel = 1.6, extraEffort = 1.1;
        double points = strength * seconds / ServiceClock.Day * pointsPerLevel * extraEffort;
        return Math.Max(1, lastBoxScores.Count(score => score <= points));
    }

    /// <summary>Returns the level of the team's treasure, from 1 to 5.</summary>
    public int TreasureOf(string team, string activity, long endTime) =>
        Find(RoomIdOf(team, activity, endTime))?.Treasure ?? TreasureLevel(Strength(team), endTime - backend.Clock.Seconds);

    /// <summary>Stores a player's score. The request contains the total of this run, not the increase.</summary>
    public void Commit(CommitGuildActivityReq request)
    {
        string team = TeamOf(request.UserId);
        var room = Get(request.RoomId);
        bool isOver = backend.Clock.Seconds > room.EndTime + SharedRules.ScoreGracePeriod;
        if (room.Activity != request.ActivityId || isOver) throw new RefusalException(Refusal.Conflict);
        if (!TeamsIn(room.Id).Exists(entry => entry.Team == team)) throw new RefusalException(Refusal.NotAllowed);
        backend.Database.Execute("INSERT INTO arena_scores (arena, team, uid, score) VALUES ($1, $2, $3, $4) ON CONFLICT DO UPDATE SET score = $4",
            room.Id, team, request.UserId, Math.Clamp(request.Score, 0, int.MaxValue));
    }

    /// <summary>
    /// Keeps a member's points for the team. Call this before the member leaves. If the player comes back, the new score starts at 0 and is
    /// added to the kept points.
    /// </summary>
    public void KeepPointsOf(Player member)
    {
        backend.Database.Execute("UPDATE arena_scores SET kept = kept + score, score = 0 WHERE team = $1 AND uid = $2", member.GuildId, member.UserId);
        if (backend.BotOf(member.UserId) is null) return;
        var rooms = backend.Database.Query(
            "SELECT arena, pace FROM arena_teams WHERE team = $1", row => (row.GetString(0), row.GetDouble(1)), member.GuildId);
        foreach (var (id, pace) in rooms)
            backend.Database.Execute("""
                INSERT INTO arena_scores (arena, team, uid, score, kept) VALUES ($1, $2, $3, 0, $4)
                ON CONFLICT DO UPDATE SET kept = kept + $4
                """, id, member.GuildId, member.UserId, SimulatedPoints(Get(id), member, pace));
    }

    List<(string Team, double Pace)> TeamsIn(string roomId) =>
        backend.Database.Query("SELECT team, pace FROM arena_teams WHERE arena = $1", row => (row.GetString(0), row.GetDouble(1)), roomId);

    public FetchGuildActivityResp FetchTeams(FetchGuildActivityReq request)
    {
        var room = Get(request.RoomId);
        var response = new FetchGuildActivityResp();
        foreach (var (id, pace) in TeamsIn(room.Id))
        {
            if (backend.Teams.Find(id) is not { } team) continue;
            long score = MemberScores(room, id, pace).Sum(member => member.Score);
            response.List.Add(new GuildActivity { Gid = id, Name = team.Name, Icon = team.Badge, ExtendedInfo = team.ExtendedInfo, Score = score });
        }
        return response;
    }

    public FetchPlayerActivityResp FetchMembers(FetchPlayerActivityReq request)
    {
        var room = Get(request.RoomId);
        var (team, pace) = TeamsIn(room.Id).Find(entry => entry.Team == request.Gid);
        if (team is null) throw new RefusalException(Refusal.NotFound);
        return new() { List = { MemberScores(room, team, pace) } };
    }

    /// <summary>Returns all current members with their points in this run, and former members who have left points behind.</summary>
    List<PlayerActivity> MemberScores(EventRoom room, string team, double pace)
    {
        var scores = backend.Database.Query("SELECT uid, score + kept FROM arena_scores WHERE arena = $1 AND team = $2",
            row => (row.GetString(0), row.GetInt64(1)), room.Id, team).ToDictionary();
        var rows = backend.Players.MembersOf(team).ConvertAll(member =>
        {
            scores.Remove(member.UserId, out long score);
            return ToPlayerActivity(member, score + SimulatedPoints(room, member, pace));
        });
        // The scores that remain belong to former members.
        foreach (var (uid, score) in scores)
            if (score > 0 && backend.Players.Find(uid) is { } formerMember) rows.Add(ToPlayerActivity(formerMember, score));
        return rows;
    }

    /// <summary>Returns the message that tells games a player's score in an event.</summary>
    public static PlayerActivity ToPlayerActivity(Player player, long score) => new()
    {
        Uid = player.UserId, Name = player.UserName, Icon = player.UserIcon, Extents = player.ExtendedInfo, Level = player.Level, Score = score,
    };

    /// <summary>Returns the points that a simulated member has won for the team since joining. 0 for a real one.</summary>
    /// <param name="pace">See <see cref="Table"/>.</param>
    long SimulatedPoints(EventRoom room, Player member, double pace)
    {
        if (backend.BotOf(member.UserId) is not { } bot) return 0;
        long start = TeamLeagues.IsLeague(room.Activity) ? TeamLeagues.StartOf(room.Activity, room.EndTime) : room.OpenedAt - HeadStart;
        long joined = (long)member.GuildTime / 1000, now = backend.Clock.Seconds;
        return (long)(pace * PointsBetween(room.Activity, bot, Math.Max(start, joined), Math.Min(now, room.EndTime)));
    }

    /// <summary>
    /// Returns the points that a simulated player wins in a time: one for each level in the league, two in a heist, and otherwise more for hard
    /// levels.
    /// </summary>
    public long PointsBetween(string activity, Bot bot, long start, long until)
    {
        long before = backend.Bots.WinsUntil(bot, start), after = Math.Max(before, backend.Bots.WinsUntil(bot, until));
        if (TeamLeagues.IsLeague(activity)) return after - before;
        if (activity.StartsWith(Heist, StringComparison.Ordinal)) return 2 * (after - before);
        return Bots.LevelPoints(after) - Bots.LevelPoints(before);
    }

    /// <summary>Returns the points of real and former members in a run, which may be over.</summary>
    public long ReportedPoints(string team, string activity, long endTime) =>
        backend.Database.QueryNumber("SELECT sum(score + kept) FROM arena_scores WHERE arena = $1 AND team = $2",
            RoomIdOf(team, activity, endTime), team);

    /// <summary>Deletes runs that ended more than 30 days ago.</summary>
    public void DeleteOld()
    {
        long limit = backend.Clock.Seconds - 30 * ServiceClock.Day;
        backend.Database.Execute("DELETE FROM arena_scores WHERE arena IN (SELECT id FROM arenas WHERE ends < $1)", limit);
        backend.Database.Execute("DELETE FROM arena_teams WHERE arena IN (SELECT id FROM arenas WHERE ends < $1)", limit);
        backend.Database.Execute("DELETE FROM arenas WHERE ends < $1", limit);
    }
}
