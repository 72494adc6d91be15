using Com.Calvaro.Guild.P;
using Microsoft.Data.Sqlite;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>The teams, and who may do what in them.</summary>
sealed class Teams(Backend backend)
{
    /// <summary>
    /// The column "type" has the <see cref="GuildJoinModle"/>, and "recommend" the number of levels that the members have won in the last seven
    /// days. "said" is the time of the team's last message. "joiners" is the number of simulated players who have joined a real player's team,
    /// and "next" is when the next one does, or null. Times are Unix milliseconds.
    /// </summary>
    public const string Table = """
        CREATE TABLE IF NOT EXISTS teams (
            id TEXT PRIMARY KEY, name TEXT NOT NULL, badge TEXT NOT NULL, owner TEXT NOT NULL, description TEXT NOT NULL,
            ctime INTEGER NOT NULL, type INTEGER NOT NULL, level INTEGER NOT NULL, geo TEXT NOT NULL, extension TEXT NOT NULL,
            recommend INTEGER NOT NULL DEFAULT 0, said INTEGER NOT NULL DEFAULT 0, joiners INTEGER NOT NULL DEFAULT 0, next INTEGER) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS teams_recommend ON teams (recommend);
        CREATE INDEX IF NOT EXISTS teams_next ON teams (next);
        """;

    public const uint MaxMembers = SharedRules.MaxTeamMembers;

    /// <summary>The condition for teams that anybody can join at once. Public ones (1) are recruiting, private ones (3) are not.</summary>
    const string OpenCondition = "type IN (1, 3)";

    /// <summary>Whether the team looks for new members.</summary>
    public static bool IsRecruiting(GuildInfo team) => (GuildJoinModle)team.Type == GuildJoinModle.Public;

    static bool IsOpen(GuildInfo team) => (GuildJoinModle)team.Type is GuildJoinModle.Public or GuildJoinModle.Private;

    const string SelectTeams = """
        SELECT id, name, badge, owner, description, ctime, type, level, geo, extension, recommend,
            (SELECT COUNT(*) FROM players WHERE team = teams.id) AS members FROM teams
        """;

    public GuildInfo? Find(string id) => backend.Database.QueryFirst($"{SelectTeams} WHERE id = $1", Read, id);

    public GuildInfo Get(string id) => Find(id) ?? throw new RefusalException(Refusal.NoSuchTeam);

    /// <summary>Refuses the request unless the player is a member of the team with one of these roles.</summary>
    void CheckRole(Player player, string id, params ReadOnlySpan<Role> allowedRoles)
    {
        if (Find(id) is null) throw new RefusalException(Refusal.NoSuchTeam);
        if (player.GuildId != id || !allowedRoles.Contains((Role)player.Role)) throw new RefusalException(Refusal.NotAllowed);
    }

    static GuildInfo Read(SqliteDataReader row) => new()
    {
        Id = row.GetString(0), Name = row.GetString(1), Badge = row.GetString(2), OwnerId = row.GetString(3), Description = row.GetString(4),
        Ctime = (ulong)row.GetInt64(5), Type = (uint)row.GetInt64(6), Level = (uint)row.GetInt64(7), Geo = row.GetString(8),
        ExtendedInfo = row.GetString(9), RecommendIndex = (uint)row.GetInt64(10), Count = (uint)row.GetInt64(11), MaxCount = MaxMembers,
    };

    /// <summary>Adds how much the members of each team have helped each other, for players who look for a team.</summary>
    List<GuildInfo> WithHelp(List<GuildInfo> teams)
    {
        foreach (var team in teams) team.Help = (uint)backend.Players.HelpGivenIn(team.Id);
        return teams;
    }

    /// <summary>
    /// Returns recruiting teams with free seats. Teams that have enough members for a battle, or lack only one, come first, because many
    /// players join a team in order to take part in battles.
    /// </summary>
    /// <param name="level">The level of the player who looks for a team, or 0 if it is unknown. Then all recruiting teams are suitable.</param>
    public List<GuildInfo> FindRecommended(uint level, uint index, uint number) => WithHelp(backend.Database.Query(
        $"""
            {SelectTeams}
            WHERE type = {(int)GuildJoinModle.Public} AND level <= $1 AND members BETWEEN 1 AND {MaxMembers - 1}
            ORDER BY members >= {SharedRules.MinBattleMembers - 1} DESC, recommend DESC, id LIMIT $2 OFFSET $3
            """,
        Read, level == 0 ? uint.MaxValue : level, Page.Size(number), Page.Skip(index)));

    /// <summary>
    /// Returns open teams with free seats whose name contains the text. The SQL function "has" is defined in <see cref="Database"/> and ignores case.
    /// </summary>
    public List<GuildInfo> Search(string text, uint index, uint number) => WithHelp(backend.Database.Query(
        $"{SelectTeams} WHERE {OpenCondition} AND has(name, $1) AND members BETWEEN 1 AND {MaxMembers - 1} ORDER BY recommend DESC, id LIMIT $2 OFFSET $3",
        Read, text, Page.Size(number), Page.Skip(index)));

    /// <summary>The query for the ids of all teams without real players.</summary>
    public const string SimulatedTeamsQuery = "SELECT id FROM teams WHERE id NOT IN (SELECT team FROM players WHERE bot IS NULL)";

    public List<GuildInfo> All() => backend.Database.Query(SelectTeams, Read);

    public GuildCreateResponse Create(GuildCreateRequest request)
    {
        var creator = backend.Players.GetSender(request.UserId);
        if (creator.GuildId != "") throw new RefusalException(Refusal.Conflict);
        CheckSettings(request.Name, request.Type);
        long now = backend.Clock.Milliseconds;
        string id = backend.NextId("team");
        Add(id, request.Name, request.Badge, creator.UserId, request.Description, now, request.Type, request.Level, request.Geo, request.ExtendedInfo,
            Simulation.JoinTime(now, joiners: 0));
        backend.Players.Join(creator.UserId, id, Role.President);
        return new() { GuildId = id, Ctime = (ulong)now };
    }

    static void CheckSettings(string name, uint type)
    {
        if (name.Trim() == "" || !Enum.IsDefined((GuildJoinModle)type)) throw new RefusalException(Refusal.BadRequest);
    }

    /// <param name="createdAt">When the team was created, in Unix milliseconds.</param>
    /// <param name="firstJoinTime">When the first simulated player joins, in Unix milliseconds. If null, none joins until a real player
    /// does.</param>
    public void Add(
        string id, string name, string badge, string owner, string description, long createdAt, uint type, uint level, string geo, string extension,
        long? firstJoinTime = null) =>
        backend.Database.Execute("""
            INSERT INTO teams (id, name, badge, owner, description, ctime, type, level, geo, extension, next)
            VALUES ($1, $2, $3, $4, $5, $6, $7, $8, $9, $10, $11)
            """, id, Refusal.LimitLength(name, 100), Refusal.LimitLength(badge, 100), owner, Refusal.LimitLength(description, 1000), createdAt, type, level,
            Refusal.LimitLength(geo, 20), Refusal.LimitLength(extension, 8000), firstJoinTime ?? (object)DBNull.Value);

    /// <summary>Changes all settings of a team. Only the president and managers may do that.</summary>
    public void Update(GuildModifyRequest request)
    {
        CheckRole(backend.Players.GetSender(request.UserId), request.GuildId, Role.President, Role.Manager);
        CheckSettings(request.Name, request.Type);
        backend.Database.Execute(
            "UPDATE teams SET name = $2, badge = $3, description = $4, type = $5, level = $6, geo = $7, extension = $8 WHERE id = $1",
            request.GuildId, Refusal.LimitLength(request.Name, 100), Refusal.LimitLength(request.Badge, 100), Refusal.LimitLength(request.Description, 1000),
            request.Type, request.Level, Refusal.LimitLength(request.Geo, 20), Refusal.LimitLength(request.ExtendedInfo, 8000));
        backend.Messages.NotifyTeam(request.GuildId, Messages.TeamChanged, request.UserId);
    }

    /// <summary>Stores how active the team is. More active teams are recommended first.</summary>
    public void SetRecommendIndex(GuildModifyRequest request)
    {
        CheckRole(backend.Players.GetSender(request.UserId), request.GuildId, Role.President, Role.Manager, Role.Member);
        backend.Database.Execute("UPDATE teams SET recommend = $2 WHERE id = $1", request.GuildId, request.RecommendIndex);
    }

    /// <summary>Stores the text about the team that the game defines, and how active the team is.</summary>
    public void UpdateExtension(GuildOrdinaryModifyRequest request)
    {
        CheckRole(backend.Players.GetSender(request.UserId), request.GuildId, Role.President, Role.Manager, Role.Member);
        backend.Database.Execute("UPDATE teams SET extension = $2, recommend = iif($3 = 0, recommend, $3) WHERE id = $1",
            request.GuildId, Refusal.LimitLength(request.ExtendedInfo, 8000), request.RecommendIndex);
    }

    /// <summary>Adds a player to an open team. Members of another team have to leave it first.</summary>
    public void Join(string uid, string id)
    {
        var player = backend.Players.GetSender(uid);
        if (player.GuildId != "") throw new RefusalException(Refusal.Conflict);
        AddMember(player, id, isInvited: false);
    }

    /// <param name="isInvited">Whether a leader of the team has invited or accepted the player, who can then join a closed team, too.</param>
    public void AddMember(Player player, string id, bool isInvited)
    {
        var team = Get(id);
        if (team.Count >= MaxMembers || !isInvited && !IsOpen(team)) throw new RefusalException(Refusal.FullOrClosed);
        if (player.Level < team.Level) throw new RefusalException(Refusal.LevelTooLow);
        backend.Simulation.CreateEarlierChat(id);
        backend.Players.Join(player.UserId, id, Role.Member);
        backend.Messages.NotifyTeam(id, Messages.MemberJoined, player.UserId);
        backend.Simulation.WelcomeMember(id, player.UserName);
        backend.Simulation.LetBotsJoin(id);
    }

    public void Quit(string uid, string id)
    {
        CheckRole(backend.Players.GetSender(uid), id, Role.President, Role.Manager, Role.Member);
        RemoveMember(uid, id);
    }

    /// <summary>Removes a member. A team without members is deleted, and one without a president gets a new one.</summary>
    void RemoveMember(string uid, string id)
    {
        backend.Players.Leave(uid);
        var remaining = backend.Players.MembersOf(id);
        if (remaining.Count == 0)
        {
            Delete(id);
            return;
        }
        // Managers come before other members, and those who have been in the team longest come first.
        if (Get(id).OwnerId == uid) SetPresident(id, remaining.MinBy(member => (member.Role, member.GuildTime))!.UserId);
        backend.Messages.NotifyTeam(id, Messages.MemberLeft, uid);
    }

    void SetPresident(string id, string uid)
    {
        backend.Players.SetRole(uid, Role.President);
        backend.Database.Execute("UPDATE teams SET owner = $2 WHERE id = $1", id, uid);
    }

    /// <summary>Moves a player into an open team, directly from the current one if there is one.</summary>
    public void Migrate(GuildMigrateReq request)
    {
        var player = backend.Players.GetSender(request.Uid);
        if (player.GuildId == request.TargetGid) throw new RefusalException(Refusal.Conflict);
        if (player.GuildId != "") RemoveMember(player.UserId, player.GuildId);
        AddMember(player, request.TargetGid, isInvited: false);
    }

    public void Transfer(GuildTransferRequest request)
    {
        CheckRole(backend.Players.GetSender(request.From), request.GuildId, Role.President);
        CheckOtherMember(request.GuildId, request.To, except: request.From);
        backend.Players.SetRole(request.From, Role.Member);
        SetPresident(request.GuildId, request.To);
        backend.Messages.NotifyTeam(request.GuildId, Messages.PresidentChanged, request.To);
    }

    public void Dismiss(GuildDismissRequest request)
    {
        CheckRole(backend.Players.GetSender(request.UserId), request.GuildId, Role.President);
        backend.Messages.NotifyTeam(request.GuildId, Messages.TeamDismissed, request.UserId);
        foreach (var member in backend.Players.MembersOf(request.GuildId)) backend.Players.Leave(member.UserId);
        Delete(request.GuildId);
    }

    /// <summary>Removes a member against their will. Nobody can remove the president, and only the president can remove managers.</summary>
    public void KickOut(GuildKickoutRequest request)
    {
        var manager = backend.Players.GetSender(request.FromId);
        CheckRole(manager, request.GuildId, Role.President, Role.Manager);
        var member = CheckOtherMember(request.GuildId, request.ToId, except: request.FromId);
        // Higher roles have lower numbers.
        if (member.Role <= manager.Role) throw new RefusalException(Refusal.NotAllowed);
        backend.Players.Leave(request.ToId);
        backend.Messages.NotifyTeam(request.GuildId, Messages.MemberRemoved, request.ToId);
    }

    public void SetRole(GuildModifyUserRoleRequest request)
    {
        CheckRole(backend.Players.GetSender(request.FromId), request.GuildId, Role.President);
        CheckOtherMember(request.GuildId, request.ToId, except: request.FromId);
        var role = (Role)request.Role;
        if (role is not (Role.Manager or Role.Member)) throw new RefusalException(Refusal.BadRequest);
        backend.Players.SetRole(request.ToId, role);
        backend.Messages.NotifyTeam(request.GuildId, role == Role.Manager ? Messages.ManagerAppointed : Messages.ManagerDemoted, request.ToId);
    }

    /// <summary>Returns a member of the team. Refuses the request if it names somebody else or the player who sends it.</summary>
    Player CheckOtherMember(string id, string uid, string except)
    {
        var member = backend.Players.Get(uid);
        return member.GuildId == id && uid != except ? member : throw new RefusalException(Refusal.NotFound);
    }

    void Delete(string id)
    {
        backend.Database.Execute("DELETE FROM teams WHERE id = $1", id);
        backend.Messages.DeleteMessagesOf(id);
    }
}
