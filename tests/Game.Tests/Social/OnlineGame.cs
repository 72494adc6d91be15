using System.Threading.Tasks;
using Tumbletray.Services;

namespace Tumbletray.Game.Tests;

/// <summary>A game that reaches the real services, which have free ports and a state of their own.</summary>
sealed class OnlineGame : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("online").FullName;
    readonly Settings settings;
    OnlineServices? services;

    /// <param name="date">When it is, for the game and for the services.</param>
    public OnlineGame(DateTimeOffset date, PreferenceStore? store = null)
    {
        Game = new(store, () => date);
        Clock = new() { Offset = date - DateTimeOffset.UtcNow };
        var own = MVCManager.Instance;
        settings = new()
        {
            Keys = [own.Setting("AppKey"), own.Setting("TestAppKey")], AesKey = own.AesKey, AesIv = own.AesIv,
            DataFile = Path.Combine(folder, "services.db"), Clock = Clock,
        };
        services = Task.Run(() => OnlineServices.Start(settings)).Result;
        settings = settings with { HttpPort = services.Address.Port };
        own.Set("GuildService", $"{services.Address}".TrimEnd('/'));
        own.Set("RankingService", $"{services.Address}");
        Game.StartUp();
        QZGuildAgentMgr.Instance.OnCreat(folder);
        QZRankManager.Instance.OnCreat();
        Assert.True(Driver.Until(() => QZGuildAgentMgr.Instance.IsInit));
        // The service didn't know the player.
        Game.Faults.Clear();
    }

    public TestGame Game { get; }

    public Driver Driver => Game.Driver;

    public ServiceClock Clock { get; }

    /// <summary>Time passes for the game and the services.</summary>
    public void Wait(TimeSpan time)
    {
        GameTime.Move(time);
        Clock.Offset += time;
        TimeUpdateMgr.TellTime();
    }

    public void StopServices()
    {
        if (services is { } running) Task.Run(async () => await running.DisposeAsync()).Wait();
        services = null;
    }

    /// <summary>They are where they were, and remember everything.</summary>
    /// <param name="data">Another file: they know nobody.</param>
    public void StartServices(string? data = null) =>
        services = Task.Run(() => OnlineServices.Start(data is null ? settings : settings with { DataFile = Path.Combine(folder, data) })).Result;

    /// <summary>What an operation answers, which must come once.</summary>
    public T Ask<T>(Action<Action<T>> call)
    {
        List<T> answers = [];
        call(answers.Add);
        Driver.Until(() => answers.Count > 0);
        return Assert.Single(answers);
    }

    public void Dispose()
    {
        Game.Dispose();
        StopServices();
        Directory.Delete(folder, recursive: true);
    }
}
