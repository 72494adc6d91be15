using System.Runtime.CompilerServices;
using System.Threading;
using System.Threading.Tasks;
using Tumbletray.Services;

namespace Tumbletray.Game.Tests;

/// <summary>A game connected to the real services, which use free ports and their own data.</summary>
sealed class OnlineGame : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("online").FullName;
    readonly Settings settings;
    OnlineServices? services;

    /// <param name="date">The date and time for the game and the services.</param>
    public OnlineGame(DateTimeOffset date, PreferenceStore? store = null)
    {
        Game = new(store, () => date);
        Clock = new() { Offset = date - DateTimeOffset.UtcNow };
        var game = AppSettings.Instance;
        settings = new()
        {
            Keys = [game.Setting("AppKey"), game.Setting("TestAppKey")], AesKey = game.AesKey, AesIv = game.AesIv,
            DataFile = Path.Combine(folder, "services.db"), Clock = Clock,
        };
        services = Task.Run(() => OnlineServices.Start(settings)).Result;
        settings = settings with { HttpPort = services.Address.Port };
        game.ReplaceSetting("GuildService", $"{services.Address}".TrimEnd('/'));
        game.ReplaceSetting("RankingService", $"{services.Address}");
        Game.StartUp();
        GuildClient.Instance.OnCreat(folder);
        RankingClient.Instance.OnCreat();
        Assert.True(Driver.RunUntil(() => GuildClient.Instance.IsInit));
        // The service doesn't know the player yet, which the game has logged.
        Game.LoggedProblems.Clear();
    }

    public TestGame Game { get; }

    public Driver Driver => Game.Driver;

    public ServiceClock Clock { get; }

    /// <summary>Moves the clocks of the game and the services forward.</summary>
    public void PassTime(TimeSpan time)
    {
        GameTime.Move(time);
        Clock.Offset += time;
        TimeUpdateMgr.SendTimeEvents();
    }

    public void StopServices()
    {
        if (services is { } running) Task.Run(async () => await running.DisposeAsync()).Wait();
        services = null;
    }

    /// <summary>Starts the services again at the same address.</summary>
    /// <param name="data">Another data file, with which the services start empty. By default they keep their data.</param>
    public void StartServices(string? data = null)
    {
        var newSettings = data is null ? settings : settings with { DataFile = Path.Combine(folder, data) };
        services = Task.Run(() => OnlineServices.Start(newSettings)).Result;
    }

    /// <summary>Starts an operation and returns its answer, which must come exactly once.</summary>
    public T GetAnswer<T>(Action<Action<T>> call)
    {
        List<T> answers = [];
        call(answers.Add);
        Driver.RunUntil(() => answers.Count > 0);
        return Assert.Single(answers);
    }

    /// <summary>Starts an operation that must succeed, and waits for its answer, which must come exactly once.</summary>
    public void Request(Action<Action<bool>> call)
    {
        bool isSuccess = GetAnswer(call);
        Assert.True(isSuccess);
    }

    /// <summary>Runs the game until a condition holds. Waits in real time, because answers and messages come over the network.</summary>
    public void WaitUntil(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string description = "")
    {
        bool isMet = Driver.RunUntil(() =>
        {
            Thread.Sleep(5);
            return condition();
        });
        Assert.True(isMet, $"This never happened: {description}");
    }

    public void Dispose()
    {
        Game.Dispose();
        StopServices();
        Directory.Delete(folder, recursive: true);
    }
}
