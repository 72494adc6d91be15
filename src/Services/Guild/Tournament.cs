using Com.Calvaro.Guild.P;

namespace Tumbletray.Services;

/// <summary>A tournament in which teams attack each other and lose health. No screen of the game uses it yet.</summary>
sealed class Tournament(Town town)
{
    public const string Table = """
        CREATE TABLE IF NOT EXISTS blows (arena TEXT, uid TEXT, team TEXT, damage INTEGER NOT NULL, PRIMARY KEY (arena, uid, team)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS purses (arena TEXT, uid TEXT, gold INTEGER NOT NULL, PRIMARY KEY (arena, uid)) WITHOUT ROWID;
        """;

    /// <summary>Marks the rooms of tournaments, which are stored among those of the team events.</summary>
    public const string Prefix = "tournament:";

    const long Health = 10_000;

    const uint Running = 1, Over = 2;

    public GuildTournamentJoinResp Join(GuildTournamentJoinReq wish)
    {
        string team = town.People.Acting(wish.UserId).GuildId;
        if (team == "") throw new Refusal(Refusal.NotAllowed);
        return new() { RoomId = town.TeamEvents.Enter(team, Prefix + wish.ActivityId, wish.EndTime) };
    }

    public GuildTournamentFetchResp Fetch(GuildTournamentFetchReq wish)
    {
        var answer = new GuildTournamentFetchResp();
        foreach (string id in TeamsIn(wish.RoomId))
        {
            if (town.Teams.Find(id) is not { } team) continue;
            answer.GuildList.Add(new TournamentGuildInfo
            {
                Gid = id, Name = team.Name, Icon = team.Badge, GuildExtends = team.ExtendedInfo, Health = HealthOf(wish.RoomId, id),
                PlayerList =
                {
                    town.People.In(id).Select(member => new TournamentPlayerInfo
                    {
                        Uid = member.UserId, Name = member.UserName, Icon = member.UserIcon, UserExtends = member.ExtendedInfo,
                        Damage = town.Data.Number("SELECT sum(damage) FROM blows WHERE arena = $1 AND uid = $2", wish.RoomId, member.UserId),
                        Gold = town.Data.Number("SELECT gold FROM purses WHERE arena = $1 AND uid = $2", wish.RoomId, member.UserId),
                    }),
                },
            });
        }
        return answer;
    }

    List<string> TeamsIn(string room)
    {
        var teams = town.Data.Texts("SELECT team FROM arena_teams WHERE arena = $1", room);
        return teams.Count > 0 ? teams : throw new Refusal(Refusal.Unknown);
    }

    long HealthOf(string room, string team) =>
        Math.Max(0, Health - town.Data.Number("SELECT sum(damage) FROM blows WHERE arena = $1 AND team = $2", room, team));

    /// <summary>Adds the damage that a player does to another team.</summary>
    public void Attack(GuildTournamentAttackReq wish)
    {
        string own = OwnTeam(wish.AttackUid, wish.RoomId);
        if (wish.AttackGid == own || !TeamsIn(wish.RoomId).Contains(wish.AttackGid)) throw new Refusal(Refusal.NotAllowed);
        town.Data.Run("INSERT INTO blows VALUES ($1, $2, $3, $4) ON CONFLICT DO UPDATE SET damage = damage + $4",
            wish.RoomId, wish.AttackUid, wish.AttackGid, wish.AttackDamage);
    }

    public void SetGold(GuildTournamentGoldUpdateReq wish)
    {
        OwnTeam(wish.UserId, wish.RoomId);
        town.Data.Run("INSERT OR REPLACE INTO purses VALUES ($1, $2, $3)", wish.RoomId, wish.UserId, Math.Max(0, wish.Gold));
    }

    string OwnTeam(string uid, string room) =>
        town.People.Acting(uid).GuildId is var team && TeamsIn(room).Contains(team) ? team : throw new Refusal(Refusal.NotAllowed);

    /// <summary>Returns the team's rounds, one for each run. The team with the most health at the end wins the round.</summary>
    public GuildTournamentDetailResp Detail(GuildTournamentDetailReq wish)
    {
        var answer = new GuildTournamentDetailResp();
        foreach (var (room, ends) in town.Data.All(
            "SELECT a.id, a.ends FROM arenas a JOIN arena_teams t ON t.arena = a.id WHERE a.activity = $1 AND t.team = $2 ORDER BY a.ends",
            row => (row.GetString(0), row.GetInt64(1)), Prefix + wish.ActivityId, wish.Gid))
        {
            bool isOver = ends <= town.Clock.Seconds;
            answer.List.Add(new GuildTournamentDetailInfo { Round = (uint)answer.List.Count + 1, RoundStatus = isOver ? Over : Running, RoomId = room });
            if (isOver && TeamsIn(room).MaxBy(team => HealthOf(room, team)) == wish.Gid) answer.WinCount++;
        }
        return answer;
    }
}
