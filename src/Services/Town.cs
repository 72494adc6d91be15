using System.Threading;

namespace Tumbletray.Services;

/// <summary>
/// The state that all services share: one population, one database, one clock. Requests, the message socket and the simulation enter it one
/// at a time through <see cref="Do"/>, so nothing in here needs its own lock.
/// </summary>
sealed class Town : IDisposable
{
    const string Tables = People.Table + Teams.Table + Mail.Table + Boards.Table + Rooms.Table + Friends.Table
        + TeamEvents.Table + TeamLevels.Table + TeamBoards.Table + SmallTeams.Table + Contributions.Table + Tournament.Table + """
        CREATE TABLE IF NOT EXISTS facts (name TEXT PRIMARY KEY, value INTEGER NOT NULL) WITHOUT ROWID;
        """;

    static readonly string[] changes =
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
    readonly List<Action> after = [];
    readonly Dictionary<string, int> bots;

    public Town(Settings settings)
    {
        Settings = settings;
        Clock = settings.Clock;
        Data = Database.Open(settings.DataFile, Tables, changes);
        People = new(this);
        Teams = new(this);
        Mail = new(this);
        Life = new(this);
        Boards = new(this);
        Rooms = new(this);
        Friends = new(this);
        TeamEvents = new(this);
        TeamLevels = new(this);
        TeamBoards = new(this);
        Cards = new(settings, uid => Boards.MedalOf(uid));
        // The simulated players began three months ago, so the boards have past winners to show.
        Bots = new(Fact("seed", () => settings.Seed), Fact("birth", () => Clock.MonthStart(-3)));
        bots = Data.All("SELECT uid, bot FROM players WHERE bot IS NOT NULL", row => (row.GetString(0), row.GetInt32(1))).ToDictionary();
        const int teamsOfOldTowns = 40;
        int settled = (int)Fact("settled", () => bots.Count == 0 ? 0 : teamsOfOldTowns);
        if (settled < Settlers.Teams) Do(() =>
        {
            Settlers.Begin(this, settled);
            Data.Run("UPDATE facts SET value = $1 WHERE name = 'settled'", Settlers.Teams);
        });
    }

    public Settings Settings { get; }
    public ServiceClock Clock { get; }
    public Database Data { get; }
    public Bots Bots { get; }
    public People People { get; }
    public Teams Teams { get; }
    public Mail Mail { get; }
    public Life Life { get; }
    public Boards Boards { get; }
    public Rooms Rooms { get; }
    public Friends Friends { get; }
    public TeamEvents TeamEvents { get; }
    public TeamLevels TeamLevels { get; }
    public TeamBoards TeamBoards { get; }
    public Cards Cards { get; }

    /// <summary>The port of the message socket. 0 if the services use local sockets instead of ports.</summary>
    public int SocketPort { get; init; }

    public Lines Lines { get; } = new();

    /// <summary>Runs <paramref name="work"/> in a transaction. If it throws, none of its changes remain.</summary>
    public T Do<T>(Func<T> work)
    {
        lock (gate)
        {
            after.Clear();
            var result = Data.InOneStep(work);
            foreach (var action in after) action();
            return result;
        }
    }

    public void Do(Action work) => Do(() =>
    {
        work();
        return true;
    });

    /// <summary>
    /// Calls <paramref name="action"/> when the current transaction is stored, for example to send a message. If the transaction fails, the
    /// call never comes.
    /// </summary>
    public void AfterThis(Action action) => after.Add(action);

    /// <summary>Returns the simulated player with this id. Null for real and unknown players.</summary>
    public Bot? BotOf(string uid) => bots.TryGetValue(uid, out int number) ? Bots[number] : null;

    /// <summary>The number of simulated players.</summary>
    public int Population => bots.Count;

    /// <summary>Adds a simulated player to the database.</summary>
    public void Register(Bot bot)
    {
        Data.Run("INSERT INTO players (uid, name, icon, geo, bot) VALUES ($1, $2, $3, $4, $5) ON CONFLICT DO NOTHING",
            bot.Uid, bot.Name, bot.Icon, bot.Geo, bot.Number);
        AfterThis(() => bots[bot.Uid] = bot.Number);
    }

    /// <summary>Returns a number that was never returned before for this name.</summary>
    public long Next(string name) =>
        Data.Number("INSERT INTO facts VALUES ($1, 1001) ON CONFLICT (name) DO UPDATE SET value = value + 1 RETURNING value", name);

    /// <summary>Returns a stored value. The first call decides it.</summary>
    long Fact(string name, Func<long> decide)
    {
        Data.Run("INSERT INTO facts VALUES ($1, $2) ON CONFLICT DO NOTHING", name, decide());
        return Data.Number("SELECT value FROM facts WHERE name = $1", name);
    }

    public void Dispose()
    {
        lock (gate)
        {
            Data.Copy(isLast: true);
            Data.Dispose();
        }
    }
}
