using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>
/// Squads of four friends who play an event together. The protocol calls them teams. A squad gets a room once it is complete. No screen of
/// the game uses this yet.
/// </summary>
sealed class Squads(Backend backend)
{
    /// <summary>The column "ends" has the end of the event, in Unix seconds. "room" is empty until the squad is complete.</summary>
    public const string Table = """
        CREATE TABLE IF NOT EXISTS squads (
            id TEXT PRIMARY KEY, activity TEXT NOT NULL, ends INTEGER NOT NULL, room TEXT NOT NULL DEFAULT '') WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS squad_players (squad TEXT, uid TEXT, score INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (squad, uid)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS squad_players_uid ON squad_players (uid);
        """;

    const int PlayersInSquad = 4;
    const int SquadsInRoom = 5;

    public CreateTeamResp Create(CreateTeamReq request)
    {
        string id = backend.NextId("squad");
        backend.Database.Execute("INSERT INTO squads (id, activity, ends) VALUES ($1, $2, $3)", id, Refusal.CheckId(request.ActivityId), request.EndTime);
        AddPlayer(request.UserId, id, request.ActivityId, request.EndTime);
        return new() { TeamId = id };
    }

    /// <summary>Adds a player to a squad. A player can be in only one squad in each run of an event.</summary>
    void AddPlayer(string uid, string squad, string activity, long endTime)
    {
        backend.Players.CheckRegisteredSender(uid);
        if (IsInSquad(uid, activity, endTime)) throw new RefusalException(Refusal.Conflict);
        backend.Database.Execute("INSERT INTO squad_players (squad, uid) VALUES ($1, $2)", squad, uid);
    }

    // Each game computes the end of an event itself, so the ends of the same run can differ a little.
    bool IsInSquad(string uid, string activity, long endTime) => backend.Database.QueryNumber("""
        SELECT count(*) FROM squad_players p JOIN squads s ON s.id = p.squad
        WHERE p.uid = $1 AND s.activity = $2 AND s.ends BETWEEN $3 - $4 AND $3 + $4
        """, uid, activity, endTime, Rooms.EndTimeTolerance) > 0;

    public void Join(JoinTeamActivityReq request)
    {
        var (endTime, room) = backend.Database.QueryFirst("SELECT ends, room FROM squads WHERE id = $1 AND activity = $2",
            row => (row.GetInt64(0), row.GetString(1)), request.TeamId, request.ActivityId);
        // The room is null if there is no such squad.
        bool canJoin = room == "" && endTime >= backend.Clock.Seconds;
        if (!canJoin) throw new RefusalException(Refusal.InvitationIsOver);
        AddPlayer(request.UserId, request.TeamId, request.ActivityId, endTime);
        if (PlayersOf(request.TeamId).Count < PlayersInSquad) return;
        string newRoom = FindFreeRoom(request.ActivityId, endTime) ?? backend.NextId("room");
        backend.Database.Execute("UPDATE squads SET room = $2 WHERE id = $1", request.TeamId, newRoom);
    }

    string? FindFreeRoom(string activity, long endTime) => backend.Database.QueryText("""
        SELECT room FROM squads WHERE activity = $1 AND ends BETWEEN $2 - $3 AND $2 + $3 AND room <> ''
        GROUP BY room HAVING count(*) < $4
        """, activity, endTime, Rooms.EndTimeTolerance, SquadsInRoom);

    public void Commit(CommitTeamActivityReq request)
    {
        backend.Players.CheckRegisteredSender(request.UserId);
        int changed = backend.Database.Execute("UPDATE squad_players SET score = $3 WHERE squad = $1 AND uid = $2",
            request.TeamId, request.UserId, Math.Clamp(request.Score, 0, int.MaxValue));
        if (changed == 0) throw new RefusalException(Refusal.NotAllowed);
    }

    List<PlayerActivity> PlayersOf(string squad) =>
        backend.Database.Query("SELECT uid, score FROM squad_players WHERE squad = $1 ORDER BY score DESC, uid",
            row => (Uid: row.GetString(0), Score: row.GetInt64(1)), squad)
            .ConvertAll(player => TeamEvents.ToPlayerActivity(backend.Players.Get(player.Uid), player.Score));

    /// <summary>Returns the squads in a room, each with its players.</summary>
    public FetchTeamListActivityResp FetchRoom(FetchTeamListActivityReq request) => new()
    {
        List =
        {
            SquadsIn(request.RoomId, request.ActivityId)
                .Select(squad => new FetchTeamListActivityResp.Types.Team { TeamPlayerList = { PlayersOf(squad) } }),
        },
    };

    List<string> SquadsIn(string room, string activity) =>
        room == "" ? [] : backend.Database.QueryTexts("SELECT id FROM squads WHERE activity = $1 AND room = $2 ORDER BY id", activity, room);

    /// <summary>Returns the players of one squad. The room id is empty until the squad is complete.</summary>
    public FetchTeamPlayerListResp FetchPlayers(FetchTeamPlayerListReq request)
    {
        string room = backend.Database.QueryText("SELECT room FROM squads WHERE id = $1", request.TeamId) ?? throw new RefusalException(Refusal.NotFound);
        return new() { List = { PlayersOf(request.TeamId) }, RoomId = room };
    }

    /// <summary>Returns the players who can still be invited: members of a team, or the given friends.</summary>
    public NotInTeamPlayerListResp FetchAvailable(NotInTeamPlayerListReq request)
    {
        var candidates = request.Gid != "" ? backend.Players.MembersOf(request.Gid)
            : request.FriendUidList.Take(200).Select(backend.Players.Find).OfType<Player>();
        var available = candidates.Where(player => !IsInSquad(player.UserId, request.ActivityId, request.EndTime));
        return new() { List = { available.Select(player => TeamEvents.ToPlayerActivity(player, score: 0)) } };
    }
}
