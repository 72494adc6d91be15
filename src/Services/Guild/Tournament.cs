using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>A tournament in which teams attack each other and lose health. No screen of the game uses it yet.</summary>
sealed class Tournament(Backend backend)
{
    /// <summary>
    /// "blows" has the damage that each player has done to each team, "purses" the players' gold. The column "arena" has the id of a room.
    /// </summary>
    public const string Table = """
        CREATE TABLE IF NOT EXISTS blows (arena TEXT, uid TEXT, team TEXT, damage INTEGER NOT NULL, PRIMARY KEY (arena, uid, team)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS purses (arena TEXT, uid TEXT, gold INTEGER NOT NULL, PRIMARY KEY (arena, uid)) WITHOUT ROWID;
        """;

    /// <summary>Put before the activity ids of tournaments, because their rooms are stored among those of the team events.</summary>
    public const string Prefix = "tournament:";

    /// <summary>The health of each team at the start of a round.</summary>
    const long InitialHealth = 10_000;

    const uint Running = 1, Over = 2;

    public GuildTournamentJoinResp Join(GuildTournamentJoinReq request)
    {
        string team = backend.Players.GetSender(request.UserId).GuildId;
        if (team == "") throw new RefusalException(Refusal.NotAllowed);
        return new() { RoomId = backend.TeamEvents.GetOrOpenRoom(team, Prefix + request.ActivityId, request.EndTime) };
    }

    public GuildTournamentFetchResp FetchTeams(GuildTournamentFetchReq request)
    {
        var response = new GuildTournamentFetchResp();
        foreach (string id in TeamsIn(request.RoomId))
        {
            if (backend.Teams.Find(id) is not { } team) continue;
            response.GuildList.Add(new TournamentGuildInfo
            {
                Gid = id, Name = team.Name, Icon = team.Badge, GuildExtends = team.ExtendedInfo, Health = HealthOf(request.RoomId, id),
                PlayerList =
                {
                    backend.Players.MembersOf(id).Select(member => new TournamentPlayerInfo
                    {
                        Uid = member.UserId, Name = member.UserName, Icon = member.UserIcon, UserExtends = member.ExtendedInfo,
                        Damage = backend.Database.QueryNumber("SELECT sum(damage) FROM blows WHERE arena = $1 AND uid = $2", request.RoomId, member.UserId),
                        Gold = backend.Database.QueryNumber("SELECT gold FROM purses WHERE arena = $1 AND uid = $2", request.RoomId, member.UserId),
                    }),
                },
            });
        }
        return response;
    }

    List<string> TeamsIn(string room)
    {
        var teams = backend.Database.QueryTexts("SELECT team FROM arena_teams WHERE arena = $1", room);
        return teams.Count > 0 ? teams : throw new RefusalException(Refusal.NotFound);
    }

    long HealthOf(string room, string team) =>
        Math.Max(0, InitialHealth - backend.Database.QueryNumber("SELECT sum(damage) FROM blows WHERE arena = $1 AND team = $2", room, team));

    /// <summary>Adds the damage that a player does to another team.</summary>
    public void Attack(GuildTournamentAttackReq request)
    {
        // AttackUid is the player who attacks, but AttackGid the team that is attacked.
        string ownTeam = CheckTeamInRoom(request.AttackUid, request.RoomId);
        if (request.AttackGid == ownTeam || !TeamsIn(request.RoomId).Contains(request.AttackGid)) throw new RefusalException(Refusal.NotAllowed);
        backend.Database.Execute("INSERT INTO blows VALUES ($1, $2, $3, $4) ON CONFLICT DO UPDATE SET damage = damage + $4",
            request.RoomId, request.AttackUid, request.AttackGid, request.AttackDamage);
    }

    public void SetGold(GuildTournamentGoldUpdateReq request)
    {
        CheckTeamInRoom(request.UserId, request.RoomId);
        backend.Database.Execute("INSERT OR REPLACE INTO purses VALUES ($1, $2, $3)", request.RoomId, request.UserId, Math.Max(0, request.Gold));
    }

    /// <summary>Returns the player's team. Refuses players whose team isn't in the room.</summary>
    string CheckTeamInRoom(string uid, string room)
    {
        string team = backend.Players.GetSender(uid).GuildId;
        return TeamsIn(room).Contains(team) ? team : throw new RefusalException(Refusal.NotAllowed);
    }

    /// <summary>
    /// Returns the rounds of a tournament in which the team has taken part. Each round has its own room. The team with the most health at the end
    /// wins the round.
    /// </summary>
    public GuildTournamentDetailResp FetchRounds(GuildTournamentDetailReq request)
    {
        var response = new GuildTournamentDetailResp();
        var rounds = backend.Database.Query(
            "SELECT a.id, a.ends FROM arenas a JOIN arena_teams t ON t.arena = a.id WHERE a.activity = $1 AND t.team = $2 ORDER BY a.ends",
            row => (row.GetString(0), row.GetInt64(1)), Prefix + request.ActivityId, request.Gid);
        foreach (var (room, endTime) in rounds)
        {
            bool isOver = endTime <= backend.Clock.Seconds;
            response.List.Add(new GuildTournamentDetailInfo { Round = (uint)response.List.Count + 1, RoundStatus = isOver ? Over : Running, RoomId = room });
            if (isOver && TeamsIn(room).MaxBy(team => HealthOf(room, team)) == request.Gid) response.WinCount++;
        }
        return response;
    }
}
