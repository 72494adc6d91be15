using System.Security.Cryptography;
using System.Text;
using Com.Calvaro.Guild.P;
using Microsoft.Data.Sqlite;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>A player's role in a team, with the numbers that messages use.</summary>
enum Role : uint
{
    None = (uint)PlayerRole.NO_GUILD, President = (uint)PlayerRole.GUILD_PRESIDENT, Manager = (uint)PlayerRole.GUILD_MANAGER,
    Member = (uint)PlayerRole.GUILD_MEMBER,
}

/// <summary>
/// All players. Real ones are stored as their game last described them, simulated ones are computed for the current time.
/// </summary>
sealed class Players(Backend backend)
{
    /// <summary>
    /// The column "team" is empty without a team. "joined" and "seen" are Unix milliseconds. "bot" is the number of a simulated player, or null
    /// for a real one. "brought" has the player's wins from the beginning of the month until joining the team. "activity" is the number of levels
    /// won in the last seven days, and "proof" the hash of a real player's proof of identity.
    /// </summary>
    public const string Table = """
        CREATE TABLE IF NOT EXISTS players (
            id INTEGER PRIMARY KEY, uid TEXT UNIQUE NOT NULL, name TEXT NOT NULL, icon TEXT NOT NULL, geo TEXT NOT NULL,
            level INTEGER NOT NULL DEFAULT 0, extension TEXT NOT NULL DEFAULT '', activity INTEGER NOT NULL DEFAULT 0,
            score INTEGER NOT NULL DEFAULT 0, help INTEGER NOT NULL DEFAULT 0, likes INTEGER NOT NULL DEFAULT 0,
            team TEXT NOT NULL DEFAULT '', role INTEGER NOT NULL DEFAULT 1, joined INTEGER NOT NULL DEFAULT 0,
            seen INTEGER NOT NULL DEFAULT 0, bot INTEGER, brought INTEGER NOT NULL DEFAULT 0, proof TEXT NOT NULL DEFAULT '');
        CREATE TABLE IF NOT EXISTS likes (fan TEXT, uid TEXT, day INTEGER, PRIMARY KEY (fan, uid, day)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS players_team ON players (team, joined);
        CREATE INDEX IF NOT EXISTS players_bot ON players (bot);
        """;

    const string SelectPlayers = """
        SELECT p.id, p.uid, p.name, p.icon, p.geo, p.level, p.extension, p.activity, p.score, p.help, p.likes,
            p.team, p.role, p.joined, p.seen, p.bot, t.name, t.badge FROM players p LEFT JOIN teams t ON t.id = p.team
        """;

    /// <summary>Whether a player is the president or a manager of this team.</summary>
    public static bool IsLeader(Player player, string team) =>
        team != "" && player.GuildId == team && (Role)player.Role is Role.President or Role.Manager;

    public Player? Find(string uid) => backend.Database.QueryFirst($"{SelectPlayers} WHERE p.uid = $1", Read, uid);

    public Player Get(string uid) => Find(uid) ?? throw new RefusalException(Refusal.NotFound);

    /// <summary>In milliseconds.</summary>
    const int SignInTimeout = 60_000;

    /// <summary>The tick counts until which players may sign in on the message socket, by user id.</summary>
    readonly Dictionary<string, long> signInDeadlines = [];

    /// <summary>The player's proof of identity that came with the current request.</summary>
    public string Proof { private get; set; } = "";

    /// <summary>
    /// Returns the player who sends a request. Refuses it for simulated players, and for real ones who have shown another proof before.
    /// </summary>
    public Player GetSender(string uid)
    {
        var player = Get(uid);
        return IsSender(uid) ? player : throw new RefusalException(Refusal.NotAllowed);
    }

    /// <summary>Refuses a request that may not speak for this player. The player needn't be registered yet.</summary>
    public void CheckSender(string uid)
    {
        if (!IsSender(Refusal.CheckId(uid))) throw new RefusalException(Refusal.NotAllowed);
    }

    /// <summary>Like <see cref="CheckSender"/>, but refuses players who aren't registered, too.</summary>
    public void CheckRegisteredSender(string uid) => GetSender(uid);

    bool IsSender(string uid)
    {
        if (backend.BotOf(uid) is not null) return false;
        string storedHash = StoredProofHash(uid);
        return storedHash == "" || storedHash == HashOf(Proof);
    }

    /// <summary>
    /// Called when a player asks for the address of a team's message socket. Lets this player sign in there within a minute, because signing in
    /// can't include a proof.
    /// </summary>
    public void AllowSignIn(string team)
    {
        // The request names only the team. The proof shows which member has sent it.
        foreach (string uid in RealMembersOf(team).Where(IsSender)) signInDeadlines[uid] = Environment.TickCount64 + SignInTimeout;
    }

    /// <summary>
    /// Returns the player who signs in on the message socket. Refuses simulated players, and players with a stored proof who haven't just asked for
    /// the address of the socket.
    /// </summary>
    public Player AcceptSignIn(string uid)
    {
        var player = Get(uid);
        bool isExpected = signInDeadlines.Remove(uid, out long deadline) && deadline > Environment.TickCount64;
        bool maySignIn = backend.BotOf(uid) is null && (isExpected || StoredProofHash(uid) == "");
        return maySignIn ? player : throw new RefusalException(Refusal.NotAllowed);
    }

    /// <summary>Returns the stored hash of the player's proof. Empty if the player has never shown one.</summary>
    string StoredProofHash(string uid) => backend.Database.QueryText("SELECT proof FROM players WHERE uid = $1", uid) ?? "";

    /// <summary>Stores a new proof for a real player. It replaces the old one.</summary>
    public void ReplaceProof(string uid, string proof) =>
        backend.Database.Execute("UPDATE players SET proof = $2 WHERE uid = $1 AND bot IS NULL", uid, HashOf(proof));

    static string HashOf(string proof) => proof == "" ? "" : Convert.ToBase64String(SHA256.HashData(Encoding.UTF8.GetBytes(proof)));

    /// <summary>Refuses the request unless it comes from the player with this id, or from a member of the team with this id.</summary>
    /// <param name="id">The id of a player or a team.</param>
    public void CheckReader(string id)
    {
        bool isTeam = backend.Teams.Find(id) is not null;
        bool mayRead = isTeam ? RealMembersOf(id).Exists(IsSender) : IsSender(id);
        if (!mayRead) throw new RefusalException(Refusal.NotAllowed);
    }

    List<string> RealMembersOf(string team) => backend.Database.QueryTexts("SELECT uid FROM players WHERE team = $1 AND bot IS NULL", team);

    public List<Player> MembersOf(string team) =>
        team == "" ? [] : backend.Database.Query($"{SelectPlayers} WHERE p.team = $1 ORDER BY p.joined, p.id", Read, team);

    /// <summary>Returns the help that all members of a team have given so far. Much cheaper than loading the members.</summary>
    public long HelpGivenIn(string team) => backend.Database.Query("SELECT help, bot FROM players WHERE team = $1",
        row => row.GetInt64(0) + (row.IsDBNull(1) ? 0 : HelpOf(backend.Bots[row.GetInt32(1)])), team).Sum();

    /// <summary>Returns the number of lives that a simulated player has given: one for every fourth win.</summary>
    long HelpOf(Bot bot) => backend.Bots.WinsUntil(bot, backend.Clock.Seconds) / 4;

    /// <summary>
    /// Returns players whose name contains the text. The SQL function "has" is defined in <see cref="Database"/> and ignores case.
    /// </summary>
    public List<Player> Search(string text, uint index, uint number) =>
        backend.Database.Query($"{SelectPlayers} WHERE has(p.name, $1) ORDER BY p.seen DESC, p.id LIMIT $2 OFFSET $3",
            Read, text, Page.Size(number), Page.Skip(index));

    /// <summary>
    /// Returns players without a team who have at least this level. The database can't compare the levels of simulated players, because they
    /// are computed in <see cref="Read"/>.
    /// </summary>
    public List<Player> FindWithoutTeam(uint lowestLevel, uint index, uint number) => [..
        backend.Database.Query($"{SelectPlayers} WHERE p.team = '' ORDER BY p.seen DESC, p.id LIMIT 500", Read)
            .Where(player => player.Level >= lowestLevel).Skip(Page.Skip(index)).Take(Page.Size(number))];

    public Player? FindById(long id) => backend.Database.QueryFirst($"{SelectPlayers} WHERE p.id = $1", Read, id);

    Player Read(SqliteDataReader row)
    {
        var player = new Player
        {
            Id = row.GetInt64(0), UserId = row.GetString(1), UserName = row.GetString(2), UserIcon = row.GetString(3), CountryCode = row.GetString(4),
            Level = (uint)row.GetInt64(5), ExtendedInfo = row.GetString(6), ActiveIndex = (uint)row.GetInt64(7), Score = (ulong)row.GetInt64(8),
            Help = (uint)row.GetInt64(9), Likes = (uint)row.GetInt64(10), GuildId = row.GetString(11), Role = (uint)row.GetInt64(12),
            GuildTime = (ulong)row.GetInt64(13), LoginTime = (ulong)row.GetInt64(14),
            GuildName = row.IsDBNull(16) ? "" : row.GetString(16), GuildBadge = row.IsDBNull(17) ? "" : row.GetString(17),
        };
        if (!row.IsDBNull(15)) AddCurrentState(player, backend.Bots[row.GetInt32(15)]);
        return player;
    }

    /// <summary>Fills in what a simulated player has reached by now.</summary>
    void AddCurrentState(Player player, Bot bot)
    {
        long now = backend.Clock.Seconds;
        player.Level = (uint)backend.Bots.Level(bot, now);
        player.Score = player.Level;
        player.ExtendedInfo = backend.Bots.Profile(bot, now, backend.PlayerLeaderboards.MedalOf(bot.Uid));
        player.ActiveIndex = (uint)backend.Bots.WinsInLastWeek(bot, now);
        player.LoginTime = (ulong)backend.Bots.TimeOfWin(bot, backend.Bots.WinsUntil(bot, now)) * 1000;
        player.Help += (uint)HelpOf(bot);
    }

    /// <summary>Creates or updates a real player. Empty texts and zeros leave the stored values as they are.</summary>
    /// <param name="extension">The player's profile, written by the game.</param>
    /// <param name="winsInLastWeek">The number of levels won in the last seven days.</param>
    public void Save(string uid, uint level, string name, string icon, string geo, string extension, uint winsInLastWeek, long score = 0)
    {
        CheckSender(uid);
        backend.Database.Execute("""
            INSERT INTO players (uid, name, icon, geo, level, extension, activity, seen, proof) VALUES ($1, $2, $3, $4, $5, $6, $7, $8, $10)
            ON CONFLICT (uid) DO UPDATE SET level = iif($5 = 0, level, $5), seen = $8, proof = iif(proof = '', $10, proof),
                name = iif($2 = '', name, $2), icon = iif($3 = '', icon, $3), geo = iif($4 = '', geo, $4),
                extension = iif($6 = '', extension, $6), activity = iif($7 = 0, activity, $7), score = iif($9 < 1, score, $9)
            """, uid, Refusal.LimitLength(name, 100), Refusal.LimitLength(icon, 100), Refusal.LimitLength(geo, 20), level,
            Refusal.LimitLength(extension, 8000), winsInLastWeek, backend.Clock.Milliseconds, score, HashOf(Proof));
        // The leaderboards of the player's country need simulated players, too.
        BotTeams.AddLocalPlayers(backend, geo.ToUpperInvariant());
    }

    /// <summary>Adds a player to a team. From now on the player's wins count for the team.</summary>
    /// <param name="joinedAt">When a simulated player joined, in Unix milliseconds. The default and all later times mean now.</param>
    public void Join(string uid, string team, Role role, long joinedAt = long.MaxValue) =>
        backend.Database.Execute("UPDATE players SET team = $2, role = $3, joined = $4, brought = $5 WHERE uid = $1",
            uid, team, (uint)role, Math.Min(backend.Clock.Milliseconds, joinedAt), backend.TeamLeaderboards.WinsThisMonth(uid));

    public void Leave(string uid)
    {
        var member = Get(uid);
        // What the member has won stays with the team.
        backend.TeamEvents.KeepPointsOf(member);
        backend.TeamLeaderboards.KeepScoreOf(member);
        backend.Database.Execute("UPDATE players SET team = '', role = $2, joined = 0 WHERE uid = $1", uid, (uint)Role.None);
    }

    public void SetRole(string uid, Role role) => backend.Database.Execute("UPDATE players SET role = $2 WHERE uid = $1", uid, (uint)role);

    /// <summary>Adds a like. A player can like another one once a day.</summary>
    public void Like(Player fan, Player player)
    {
        if (fan.UserId == player.UserId) return;
        long today = backend.Clock.Seconds / ServiceClock.Day;
        int added = backend.Database.Execute("INSERT INTO likes VALUES ($1, $2, $3) ON CONFLICT DO NOTHING", fan.UserId, player.UserId, today);
        if (added > 0) backend.Database.Execute("UPDATE players SET likes = likes + 1 WHERE uid = $1", player.UserId);
    }

    public void AddHelp(string uid, long count) => backend.Database.Execute("UPDATE players SET help = help + $2 WHERE uid = $1", uid, count);
}
