using System.Threading.Tasks;
using Tumbletray.Services;

namespace Tumbletray.Sdk.Tests;

/// <summary>The real services at their own local sockets, and the players who use them.</summary>
sealed class TestBackend : IDisposable
{
    public const string Key = "test.key";

    readonly string folder = Directory.CreateTempSubdirectory("backend").FullName;
    readonly List<TestPlayer> players = [];
    readonly LocalSockets sockets;
    OnlineServices? services;

    /// <param name="now">The date and time for the services; null for the real ones.</param>
    public TestBackend(DateTimeOffset? now = null)
    {
        if (now is { } time) Clock.Offset = time - Clock.Now;
        sockets = new(folder);
        Start();
    }

    public ServiceClock Clock { get; } = new();

    public Uri Address => services!.Address;

    /// <summary>Moves the clock of the services forward.</summary>
    public void PassTime(TimeSpan time) => Clock.Offset += time;

    /// <summary>The folder in which a player's game keeps its data.</summary>
    public string FolderOf(string name) => Path.Combine(folder, name);

    /// <summary>Registers a player and logs them in.</summary>
    public TestPlayer SignIn(string name, int level = 40)
    {
        var config = new QZGuildConfig(Key, false) { HOST_RELEASE = "http://127.0.0.1", DataFolder = FolderOf(name) };
        var player = new TestPlayer(name, config, sockets)
        {
            IsSignedIn = () => services!.Backend.Connections.Any(connection => connection.User == name),
        };
        players.Add(player);
        player.Request(done => QZGuildAgent.syncPlayerInfo(level, "1", "DE", "", 0, done));
        player.Request(QZGuildAgent.startGuildInit);
        return player;
    }

    /// <summary>Signs in Ann, who leads a team, and Ben, who is a member. Both are connected to its chat.</summary>
    public (TestPlayer Ann, TestPlayer Ben) SignInTeammates()
    {
        var ann = SignIn("ann");
        var ben = SignIn("ben");
        ben.JoinTeam(ann.CreateTeam("Maple Menders"));
        ann.Connect();
        ben.Connect();
        return (ann, ben);
    }

    /// <summary>Ends a player's game and starts it again.</summary>
    public TestPlayer RestartGame(TestPlayer player)
    {
        player.Dispose();
        return SignIn(player.Name);
    }

    public void Start() => services = Task.Run(() => OnlineServices.Start(new()
    {
        Keys = [Key], AesKey = new('k', 32), AesIv = new('v', 16), DataFile = Path.Combine(folder, "services.db"), Clock = Clock, LocalSockets = sockets,
    })).Result;

    public void Stop()
    {
        if (services is { } running) Task.Run(async () => await running.DisposeAsync()).Wait();
        services = null;
    }

    public void Dispose()
    {
        foreach (var player in players) player.Dispose();
        Stop();
        Directory.Delete(folder, recursive: true);
    }
}
