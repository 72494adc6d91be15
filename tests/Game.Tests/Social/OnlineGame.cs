using System.Threading.Tasks;
using Tumbletray.Services;

namespace Tumbletray.Game.Tests;

/// <summary>A game that reaches the real services, which have free ports and a state of their own.</summary>
sealed class OnlineGame : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("online").FullName;
    readonly OnlineServices services;

    /// <param name="date">When it is, for the game and for the services.</param>
    public OnlineGame(DateTimeOffset date, PreferenceStore? store = null)
    {
        Game = new(store, () => date);
        Clock = new() { Offset = date - DateTimeOffset.UtcNow };
        var settings = MVCManager.Instance;
        services = Task.Run(() => OnlineServices.Start(new()
        {
            Keys = [settings.Setting("AppKey")], AesKey = settings.AesKey, AesIv = settings.AesIv, DataFile = Path.Combine(folder, "services.db"), Clock = Clock,
        })).Result;
        settings.Set("GuildService", $"{services.Address}".TrimEnd('/'));
        settings.Set("RankingService", $"{services.Address}");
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
        Task.Run(async () => await services.DisposeAsync()).Wait();
        Directory.Delete(folder, recursive: true);
    }
}
