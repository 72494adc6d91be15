using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>
/// Groups of four friends who play an event together. A group gets a room once it is complete. No screen of the game uses this yet.
/// </summary>
sealed class SmallTeams(Town town)
{
    public const string Table = """
        CREATE TABLE IF NOT EXISTS squads (
            id TEXT PRIMARY KEY, activity TEXT NOT NULL, ends INTEGER NOT NULL, room TEXT NOT NULL DEFAULT '') WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS squad_players (squad TEXT, uid TEXT, score INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (squad, uid)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS squad_players_uid ON squad_players (uid);
        """;

    const int Seats = 4;
    const int SquadsInRoom = 5;

    public CreateTeamResp Create(CreateTeamReq wish)
    {
        string id = $"{town.Next("squad")}";
        town.Data.Run("INSERT INTO squads (id, activity, ends) VALUES ($1, $2, $3)", id, Refusal.UnlessId(wish.ActivityId), wish.EndTime);
        Seat(wish.UserId, id, wish.ActivityId, wish.EndTime);
        return new() { TeamId = id };
    }

    /// <summary>Adds a player to a group. A player can be in only one group in each run of an event.</summary>
    void Seat(string uid, string squad, string activity, long ends)
    {
        town.People.Acting(uid);
        if (IsSeated(uid, activity, ends)) throw new Refusal(Refusal.Conflict);
        town.Data.Run("INSERT INTO squad_players (squad, uid) VALUES ($1, $2)", squad, uid);
    }

    bool IsSeated(string uid, string activity, long ends) => town.Data.Number("""
        SELECT count(*) FROM squad_players p JOIN squads s ON s.id = p.squad
        WHERE p.uid = $1 AND s.activity = $2 AND s.ends BETWEEN $3 - $4 AND $3 + $4
        """, uid, activity, ends, Rooms.SameEnd) > 0;

    public void Join(JoinTeamActivityReq wish)
    {
        var (ends, room) = town.Data.First("SELECT ends, room FROM squads WHERE id = $1 AND activity = $2",
            row => (row.GetInt64(0), row.GetString(1)), wish.TeamId, wish.ActivityId);
        if (room != "" || ends < town.Clock.Seconds) throw new Refusal(Refusal.InvitationIsOver);
        Seat(wish.UserId, wish.TeamId, wish.ActivityId, ends);
        if (Players(wish.TeamId).Count < Seats) return;
        room = town.Data.Text("""
            SELECT room FROM squads WHERE activity = $1 AND ends BETWEEN $2 - $3 AND $2 + $3 AND room <> ''
            GROUP BY room HAVING count(*) < $4
            """, wish.ActivityId, ends, Rooms.SameEnd, SquadsInRoom) ?? $"{town.Next("room")}";
        town.Data.Run("UPDATE squads SET room = $2 WHERE id = $1", wish.TeamId, room);
    }

    public void Commit(CommitTeamActivityReq wish)
    {
        town.People.Acting(wish.UserId);
        int changed = town.Data.Run("UPDATE squad_players SET score = $3 WHERE squad = $1 AND uid = $2",
            wish.TeamId, wish.UserId, Math.Clamp(wish.Score, 0, int.MaxValue));
        if (changed == 0) throw new Refusal(Refusal.NotAllowed);
    }

    List<PlayerActivity> Players(string squad) =>
        town.Data.All("SELECT uid, score FROM squad_players WHERE squad = $1 ORDER BY score DESC, uid",
            row => (Uid: row.GetString(0), Score: row.GetInt64(1)), squad)
            .ConvertAll(seat => TeamEvents.Row(town.People.Get(seat.Uid), seat.Score));

    /// <summary>Returns the groups in a room, each with its players.</summary>
    public FetchTeamListActivityResp Fetch(FetchTeamListActivityReq wish) => new()
    {
        List =
        {
            SquadsIn(wish.RoomId, wish.ActivityId)
                .Select(squad => new FetchTeamListActivityResp.Types.Team { TeamPlayerList = { Players(squad) } }),
        },
    };

    List<string> SquadsIn(string room, string activity) =>
        room == "" ? [] : town.Data.Texts("SELECT id FROM squads WHERE activity = $1 AND room = $2 ORDER BY id", activity, room);

    /// <summary>Returns the players of one group. The room id is empty until the group is complete.</summary>
    public FetchTeamPlayerListResp FetchOne(FetchTeamPlayerListReq wish)
    {
        string room = town.Data.Text("SELECT room FROM squads WHERE id = $1", wish.TeamId) ?? throw new Refusal(Refusal.Unknown);
        return new() { List = { Players(wish.TeamId) }, RoomId = room };
    }

    /// <summary>Returns the players who can still be invited: members of a team, or the given friends.</summary>
    public NotInTeamPlayerListResp Free(NotInTeamPlayerListReq wish) => new()
    {
        List =
        {
            (wish.Gid != "" ? town.People.In(wish.Gid) : wish.FriendUidList.Take(200).Select(town.People.Find).OfType<Player>())
                .Where(player => !IsSeated(player.UserId, wish.ActivityId, wish.EndTime)).Select(player => TeamEvents.Row(player, 0)),
        },
    };
}
