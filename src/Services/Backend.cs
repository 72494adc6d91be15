using System.Threading;

namespace Tumbletray.Services;

/// <summary>
/// The state that all services share: players, teams, messages, one database and one clock. Requests, the message socket and the simulation
/// use it one at a time through <see cref="InTransaction"/>, so nothing in here needs its own lock.
/// </summary>
sealed class Backend : IDisposable
{
    /// <summary>
    /// The SQL that creates all tables. The table "facts" has single numbers: the seed and the start time ("birth") of the simulated players, the
    /// number of their teams created so far ("settled"), and the last ids given out.
    /// </summary>
    const string Tables = Players.Table + Teams.Table + Messages.Table + PlayerLeaderboards.Table + Rooms.Table + Friends.Table
        + TeamEvents.Table + TeamLeagues.Table + TeamLeaderboards.Table + Squads.Table + Contributions.Table + Tournament.Table + """
        CREATE TABLE IF NOT EXISTS facts (name TEXT PRIMARY KEY, value INTEGER NOT NULL) WITHOUT ROWID;
        """;

    /// <summary>Changes to databases of earlier versions, oldest first. New databases are created complete, with <see cref="Tables"/>.</summary>
    static readonly string[] migrations =
    [
        "ALTER TABLE rooms ADD COLUMN pace REAL NOT NULL DEFAULT 10;",
        """
        ALTER TABLE arena_scores RENAME TO scores_before;
        CREATE TABLE arena_scores (
            arena TEXT, team TEXT, uid TEXT, score INTEGER NOT NULL, kept INTEGER NOT NULL DEFAULT 0,
            PRIMARY KEY (arena, team, uid)) WITHOUT ROWID;
        INSERT INTO arena_scores (arena, team, uid, score)
            SELECT s.arena, p.team, s.uid, s.score FROM scores_before s JOIN players p ON p.uid = s.uid;
        DROP TABLE scores_before;
        """,
        "ALTER TABLE players ADD COLUMN brought INTEGER NOT NULL DEFAULT 0;",
        "ALTER TABLE players ADD COLUMN proof TEXT NOT NULL DEFAULT '';",
    ];

    readonly Lock gate = new();
    readonly List<Action> afterCommit = [];

    /// <summary>The numbers of the simulated players in <see cref="Bots"/>, by their uid.</summary>
    readonly Dictionary<string, int> botNumbers;

    public Backend(Settings settings)
    {
        Settings = settings;
        Clock = settings.Clock;
        Database = Database.Open(settings.DataFile, Tables, migrations);
        Players = new(this);
        Teams = new(this);
        Messages = new(this);
        Simulation = new(this);
        PlayerLeaderboards = new(this);
        Rooms = new(this);
        Friends = new(this);
        TeamEvents = new(this);
        TeamLeagues = new(this);
        TeamLeaderboards = new(this);
        BotJson = new(settings, uid => PlayerLeaderboards.MedalOf(uid));
        // The simulated players began three months ago, so the leaderboards have past winners to show.
        Bots = new(GetOrAddFact("seed", () => settings.Seed), GetOrAddFact("birth", () => Clock.MonthStart(monthsFromNow: -3)));
        botNumbers = Database.Query("SELECT uid, bot FROM players WHERE bot IS NOT NULL", row => (row.GetString(0), row.GetInt32(1))).ToDictionary();
        // Older databases, which lack this number, have the first 40 teams.
        bool isNewDatabase = botNumbers.Count == 0;
        int existingTeams = (int)GetOrAddFact("settled", () => isNewDatabase ? 0 : 40);
        if (existingTeams < BotTeams.TeamCount) InTransaction(() =>
        {
            BotTeams.CreateMissing(this, existingTeams);
            Database.Execute("UPDATE facts SET value = $1 WHERE name = 'settled'", BotTeams.TeamCount);
        });
    }

    public Settings Settings { get; }
    public ServiceClock Clock { get; }
    public Database Database { get; }
    public Bots Bots { get; }
    public Players Players { get; }
    public Teams Teams { get; }
    public Messages Messages { get; }
    public Simulation Simulation { get; }
    public PlayerLeaderboards PlayerLeaderboards { get; }
    public Rooms Rooms { get; }
    public Friends Friends { get; }
    public TeamEvents TeamEvents { get; }
    public TeamLeagues TeamLeagues { get; }
    public TeamLeaderboards TeamLeaderboards { get; }
    public BotJson BotJson { get; }

    /// <summary>The port of the message socket. 0 if the services use local sockets instead of ports.</summary>
    public int SocketPort { get; init; }

    public Connections Connections { get; } = new();

    /// <summary>Runs <paramref name="work"/> in a transaction. If it throws, none of its changes remain.</summary>
    public T InTransaction<T>(Func<T> work)
    {
        lock (gate)
        {
            afterCommit.Clear();
            var result = Database.InTransaction(work);
            foreach (var action in afterCommit) action();
            return result;
        }
    }

    public void InTransaction(Action work) => InTransaction(() =>
    {
        work();
        return true;
    });

    /// <summary>
    /// Calls <paramref name="action"/> when the current transaction is stored, for example to send a message. If the transaction fails, the
    /// call never comes.
    /// </summary>
    public void AfterCommit(Action action) => afterCommit.Add(action);

    /// <summary>Returns the simulated player with this id. Null for real and unknown players.</summary>
    public Bot? BotOf(string uid) => botNumbers.TryGetValue(uid, out int number) ? Bots[number] : null;

    /// <summary>The number of simulated players.</summary>
    public int BotCount => botNumbers.Count;

    /// <summary>Adds a simulated player to the database.</summary>
    public void AddBot(Bot bot)
    {
        Database.Execute("INSERT INTO players (uid, name, icon, geo, bot) VALUES ($1, $2, $3, $4, $5) ON CONFLICT DO NOTHING",
            bot.Uid, bot.Name, bot.Icon, bot.Geo, bot.Number);
        AfterCommit(() => botNumbers[bot.Uid] = bot.Number);
    }

    /// <summary>Returns the next free id, from 1001.</summary>
    /// <param name="kind">What the id is for, such as "team" or "room". Each kind has its own numbers.</param>
    public string NextId(string kind) =>
        $"{Database.QueryNumber("INSERT INTO facts VALUES ($1, 1001) ON CONFLICT (name) DO UPDATE SET value = value + 1 RETURNING value", kind)}";

    /// <summary>Returns a stored value. The first call decides it.</summary>
    long GetOrAddFact(string name, Func<long> createValue)
    {
        Database.Execute("INSERT INTO facts VALUES ($1, $2) ON CONFLICT DO NOTHING", name, createValue());
        return Database.QueryNumber("SELECT value FROM facts WHERE name = $1", name);
    }

    public void Dispose()
    {
        lock (gate)
        {
            Database.BackUp(isLast: true);
            Database.Dispose();
        }
    }
}
