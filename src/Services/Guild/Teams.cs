using Com.Calvaro.Guild.P;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Services;

/// <summary>The teams, and who may do what in them.</summary>
sealed class Teams(Town town)
{
    public const string Table = """
        CREATE TABLE IF NOT EXISTS teams (
            id TEXT PRIMARY KEY, name TEXT NOT NULL, badge TEXT NOT NULL, owner TEXT NOT NULL, description TEXT NOT NULL,
            ctime INTEGER NOT NULL, type INTEGER NOT NULL, level INTEGER NOT NULL, geo TEXT NOT NULL, extension TEXT NOT NULL,
            recommend INTEGER NOT NULL DEFAULT 0, said INTEGER NOT NULL DEFAULT 0, joiners INTEGER NOT NULL DEFAULT 0, next INTEGER) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS teams_recommend ON teams (recommend);
        CREATE INDEX IF NOT EXISTS teams_next ON teams (next);
        """;

    public const uint Seats = 50;

    /// <summary>The condition for teams that anybody can join at once. Type 1 is recruiting, type 3 is not.</summary>
    const string Open = "type IN (1, 3)";

    const string Columns = """
        SELECT id, name, badge, owner, description, ctime, type, level, geo, extension, recommend,
            (SELECT COUNT(*) FROM players WHERE team = teams.id) AS members FROM teams
        """ + " ";

    public GuildInfo? Find(string id) => town.Data.First(Columns + "WHERE id = $1", Read, id);

    public GuildInfo Get(string id) => Find(id) ?? throw new Refusal(Refusal.NoSuchTeam);

    /// <summary>Returns the team if the player is a member with one of these roles. Refuses the request otherwise.</summary>
    GuildInfo Of(Player player, string id, params ReadOnlySpan<Role> rights)
    {
        var team = Get(id);
        return player.GuildId == id && rights.Contains((Role)player.Role) ? team : throw new Refusal(Refusal.NotAllowed);
    }

    static GuildInfo Read(SqliteDataReader row) => new()
    {
        Id = row.GetString(0), Name = row.GetString(1), Badge = row.GetString(2), OwnerId = row.GetString(3), Description = row.GetString(4),
        Ctime = (ulong)row.GetInt64(5), Type = (uint)row.GetInt64(6), Level = (uint)row.GetInt64(7), Geo = row.GetString(8),
        ExtendedInfo = row.GetString(9), RecommendIndex = (uint)row.GetInt64(10), Count = (uint)row.GetInt64(11), MaxCount = Seats,
    };

    /// <summary>Adds how much the members of each team have helped each other, for players who look for a team.</summary>
    List<GuildInfo> WithHelp(List<GuildInfo> teams)
    {
        foreach (var team in teams) team.Help = (uint)town.People.HelpIn(team.Id);
        return teams;
    }

    /// <summary>
    /// Returns recruiting teams with free seats. Teams that have enough members for a battle, or lack only one, come first, because many
    /// players join a team in order to take part in battles.
    /// </summary>
    public List<GuildInfo> Recommended(uint level, uint index, uint number) => WithHelp(town.Data.All(
        Columns + $"""
            WHERE type = 1 AND level <= $1 AND members BETWEEN 1 AND {Seats - 1}
            ORDER BY members >= {TeamEvents.FewestFighters - 1} DESC, recommend DESC, id LIMIT $2 OFFSET $3
            """,
        Read, level == 0 ? uint.MaxValue : level, Page.Size(number), Page.Skip(index)));

    public List<GuildInfo> Search(string text, uint index, uint number) => WithHelp(town.Data.All(
        Columns + $"WHERE {Open} AND has(name, $1) AND members BETWEEN 1 AND {Seats - 1} ORDER BY recommend DESC, id LIMIT $2 OFFSET $3",
        Read, text, Page.Size(number), Page.Skip(index)));

    /// <summary>The query for the ids of all teams without real players.</summary>
    public const string Simulated = "SELECT id FROM teams WHERE id NOT IN (SELECT team FROM players WHERE bot IS NULL)";

    public List<GuildInfo> All() => town.Data.All(Columns, Read);

    public GuildCreateResponse Create(GuildCreateRequest wish)
    {
        var founder = town.People.Acting(wish.UserId);
        if (founder.GuildId != "") throw new Refusal(Refusal.Conflict);
        if (wish.Name.Trim() == "" || wish.Type is < 1 or > 4) throw new Refusal(Refusal.BadRequest);
        long now = town.Clock.Milliseconds;
        string id = $"{town.Next("team")}";
        Add(id, wish.Name, wish.Badge, founder.UserId, wish.Description, now, wish.Type, wish.Level, wish.Geo, wish.ExtendedInfo, Life.JoinTime(now, 0));
        town.People.Join(founder.UserId, id, Role.President);
        return new() { GuildId = id, Ctime = (ulong)now };
    }

    /// <param name="next">When the first simulated player joins, in Unix milliseconds. If null, none joins until a real player
    /// does.</param>
    public void Add(
        string id, string name, string badge, string owner, string description, long now, uint type, uint level, string geo, string extension,
        long? next = null) =>
        town.Data.Run("""
            INSERT INTO teams (id, name, badge, owner, description, ctime, type, level, geo, extension, next)
            VALUES ($1, $2, $3, $4, $5, $6, $7, $8, $9, $10, $11)
            """, id, Refusal.IfLonger(name, 100), Refusal.IfLonger(badge, 100), owner, Refusal.IfLonger(description, 1000), now, type, level,
            Refusal.IfLonger(geo, 20), Refusal.IfLonger(extension, 8000), next ?? (object)DBNull.Value);

    /// <summary>Changes all settings of a team. Only the president and managers may do that.</summary>
    public void Update(GuildModifyRequest wish)
    {
        Of(town.People.Acting(wish.UserId), wish.GuildId, Role.President, Role.Manager);
        if (wish.Name.Trim() == "" || wish.Type is < 1 or > 4) throw new Refusal(Refusal.BadRequest);
        town.Data.Run(
            "UPDATE teams SET name = $2, badge = $3, description = $4, type = $5, level = $6, geo = $7, extension = $8 WHERE id = $1",
            wish.GuildId, Refusal.IfLonger(wish.Name, 100), Refusal.IfLonger(wish.Badge, 100), Refusal.IfLonger(wish.Description, 1000),
            wish.Type, wish.Level, Refusal.IfLonger(wish.Geo, 20), Refusal.IfLonger(wish.ExtendedInfo, 8000));
        town.Mail.Notice(wish.GuildId, Mail.TeamChanged, wish.UserId);
    }

    public void Recommend(GuildModifyRequest wish)
    {
        Of(town.People.Acting(wish.UserId), wish.GuildId, Role.President, Role.Manager, Role.Member);
        town.Data.Run("UPDATE teams SET recommend = $2 WHERE id = $1", wish.GuildId, wish.RecommendIndex);
    }

    public void UpdateExtension(GuildOrdinaryModifyRequest wish)
    {
        Of(town.People.Acting(wish.UserId), wish.GuildId, Role.President, Role.Manager, Role.Member);
        town.Data.Run("UPDATE teams SET extension = $2, recommend = iif($3 = 0, recommend, $3) WHERE id = $1",
            wish.GuildId, Refusal.IfLonger(wish.ExtendedInfo, 8000), wish.RecommendIndex);
    }

    /// <summary>Adds a player to an open team. Members of another team have to leave it first.</summary>
    public void Join(string uid, string id)
    {
        var player = town.People.Acting(uid);
        if (player.GuildId != "") throw new Refusal(Refusal.Conflict);
        Enter(player, id, invited: false);
    }

    /// <param name="invited">Whether a leader of the team has invited or accepted the player, who can then join a closed team, too.</param>
    public void Enter(Player player, string id, bool invited)
    {
        var team = Get(id);
        if (team.Count >= Seats || !invited && team.Type is not (1 or 3)) throw new Refusal(Refusal.FullOrClosed);
        if (player.Level < team.Level) throw new Refusal(Refusal.LevelTooLow);
        town.Life.Recall(id);
        town.People.Join(player.UserId, id, Role.Member);
        town.Mail.Notice(id, Mail.MemberJoined, player.UserId);
        town.Life.Greet(id, player.UserName);
        town.Life.Wake(id);
    }

    public void Quit(string uid, string id)
    {
        Of(town.People.Acting(uid), id, Role.President, Role.Manager, Role.Member);
        Part(uid, id);
    }

    /// <summary>Removes a member. A team without members is deleted, and one without a president gets a new one.</summary>
    void Part(string uid, string id)
    {
        town.People.Leave(uid);
        var left = town.People.In(id);
        if (left.Count == 0) Remove(id);
        else
        {
            if (Get(id).OwnerId == uid) Crown(id, left.MinBy(member => (member.Role, member.GuildTime))!.UserId);
            town.Mail.Notice(id, Mail.MemberLeft, uid);
        }
    }

    void Crown(string id, string uid)
    {
        town.People.SetRole(uid, Role.President);
        town.Data.Run("UPDATE teams SET owner = $2 WHERE id = $1", id, uid);
    }

    /// <summary>Moves a player into an open team, directly from the current one if there is one.</summary>
    public void Migrate(GuildMigrateReq wish)
    {
        var player = town.People.Acting(wish.Uid);
        if (player.GuildId == wish.TargetGid) throw new Refusal(Refusal.Conflict);
        if (player.GuildId != "") Part(player.UserId, player.GuildId);
        Enter(player, wish.TargetGid, invited: false);
    }

    public void Transfer(GuildTransferRequest wish)
    {
        Of(town.People.Acting(wish.From), wish.GuildId, Role.President);
        MemberOf(wish.GuildId, wish.To, except: wish.From);
        town.People.SetRole(wish.From, Role.Member);
        Crown(wish.GuildId, wish.To);
        town.Mail.Notice(wish.GuildId, Mail.PresidentChanged, wish.To);
    }

    public void Dismiss(GuildDismissRequest wish)
    {
        Of(town.People.Acting(wish.UserId), wish.GuildId, Role.President);
        town.Mail.Notice(wish.GuildId, Mail.TeamGone, wish.UserId);
        foreach (var member in town.People.In(wish.GuildId)) town.People.Leave(member.UserId);
        Remove(wish.GuildId);
    }

    /// <summary>Removes a member against their will. Nobody can remove the president, and only the president can remove managers.</summary>
    public void KickOut(GuildKickoutRequest wish)
    {
        var by = town.People.Acting(wish.FromId);
        Of(by, wish.GuildId, Role.President, Role.Manager);
        var member = MemberOf(wish.GuildId, wish.ToId, except: wish.FromId);
        if (member.Role <= by.Role) throw new Refusal(Refusal.NotAllowed);
        town.People.Leave(wish.ToId);
        town.Mail.Notice(wish.GuildId, Mail.MemberRemoved, wish.ToId);
    }

    public void SetRole(GuildModifyUserRoleRequest wish)
    {
        Of(town.People.Acting(wish.FromId), wish.GuildId, Role.President);
        MemberOf(wish.GuildId, wish.ToId, except: wish.FromId);
        if ((Role)wish.Role is not (Role.Manager or Role.Member)) throw new Refusal(Refusal.BadRequest);
        town.People.SetRole(wish.ToId, (Role)wish.Role);
        town.Mail.Notice(wish.GuildId, (Role)wish.Role == Role.Manager ? Mail.ManagerNamed : Mail.ManagerNoMore, wish.ToId);
    }

    Player MemberOf(string id, string uid, string except)
    {
        var member = town.People.Get(uid);
        return member.GuildId == id && uid != except ? member : throw new Refusal(Refusal.Unknown);
    }

    void Remove(string id)
    {
        town.Data.Run("DELETE FROM teams WHERE id = $1", id);
        town.Mail.Forget(id);
    }
}
