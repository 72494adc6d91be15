using System.Threading.Tasks;
using Tumbletray.Services;

namespace Tumbletray.Sdk.Tests;

/// <summary>The real services at their own local sockets, and the players who use them.</summary>
sealed class TestTown : IDisposable
{
    public const string Key = "test.key";

    readonly string folder = Directory.CreateTempSubdirectory("town").FullName;
    readonly List<TestPlayer> players = [];
    readonly LocalSockets door;
    OnlineServices? services;

    public TestTown()
    {
        door = new(folder);
        Open();
    }

    public ServiceClock Clock { get; } = new();

    public Uri Address => services!.Address;

    /// <summary>The folder in which a player's game keeps its data.</summary>
    public string FolderOf(string name) => Path.Combine(folder, name);

    /// <summary>Registers a player at level 40 and logs them in.</summary>
    public TestPlayer Enter(string name)
    {
        var config = new QZGuildConfig(Key, false) { HOST_RELEASE = "http://127.0.0.1", DataFolder = FolderOf(name) };
        var player = new TestPlayer(name, config, door) { IsOnTheLine = () => services!.Backend.Connections.Any(line => line.User == name) };
        players.Add(player);
        player.Do(call => QZGuildAgent.syncPlayerInfo(40, "1", "DE", "", 0, call)).Ok();
        player.Do(QZGuildAgent.startGuildInit).Ok();
        return player;
    }

    /// <summary>Ends a player's game and starts it again.</summary>
    public TestPlayer Return(TestPlayer player)
    {
        player.Dispose();
        return Enter(player.Name);
    }

    public void Open() => services = Task.Run(() => OnlineServices.Start(new()
    {
        Keys = [Key], AesKey = new('k', 32), AesIv = new('v', 16), DataFile = Path.Combine(folder, "services.db"), Clock = Clock, LocalSockets = door,
    })).Result;

    public void Close()
    {
        if (services is { } running) Task.Run(async () => await running.DisposeAsync()).Wait();
        services = null;
    }

    public void Dispose()
    {
        foreach (var player in players) player.Dispose();
        Close();
        Directory.Delete(folder, recursive: true);
    }
}
