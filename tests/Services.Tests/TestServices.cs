using System.Net.Http;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf;
using Tumbletray.Sdk;

namespace Tumbletray.Services.Tests;

/// <summary>The services on free ports with their own data, and methods to call them as a player does.</summary>
sealed class TestServices : IAsyncDisposable
{
    public const string Key = "test.key";

    static readonly HttpClient client = new();

    readonly string folder = Directory.CreateTempSubdirectory("services").FullName;
    OnlineServices services;

    /// <param name="isClockStopped">Whether time passes only with <see cref="PassTime"/>, so that a busy machine changes nothing.</param>
    public TestServices(DateTimeOffset? now = null, bool isClockStopped = false)
    {
        if (isClockStopped) Clock = new() { SystemTime = static () => DateTimeOffset.UnixEpoch };
        if (now is { } time) MoveClockTo(time);
        services = Start();
    }

    public ServiceClock Clock { get; } = new();

    public Uri Address => services.Address;

    /// <summary>The inner state of the services.</summary>
    public Backend Backend => services.Backend;

    public int SocketPort => Backend.SocketPort;

    /// <summary>The proof of identity that requests are sent with.</summary>
    public string Proof { get; set; } = "";

    /// <summary>Changes the time without simulating what happens in the meantime.</summary>
    public void MoveClockTo(DateTimeOffset time) => Clock.Offset += time - Clock.Now;

    /// <summary>Moves the clock forward and simulates what happens in the meantime.</summary>
    public void PassTime(TimeSpan time)
    {
        Clock.Offset += time;
        Backend.InTransaction(Backend.Simulation.Tick);
    }

    public Task RegisterPlayer(string id, uint level = 100) => Request("/v2/guild/user/sync",
        new GuildSyncUserInfoRequest { UserId = id, Level = level, Name = id.ToUpperInvariant(), Icon = "3", Geo = "DE" });

    /// <summary>Registers players and creates a team, which the first of them leads and the others join.</summary>
    /// <returns>The team's ID.</returns>
    public async Task<string> CreateTeam(params string[] players)
    {
        foreach (string player in players) await RegisterPlayer(player);
        var created = await Request<GuildCreateResponse>("/v2/guild/create",
            new GuildCreateRequest { UserId = players[0], Name = "The Nutcrackers", Type = 1, Level = 31, Geo = "DE" });
        foreach (string player in players[1..]) await JoinTeam(player, created.GuildId);
        return created.GuildId;
    }

    public Task JoinTeam(string player, string team) => Request("/v2/guild/join", new GuildJoinRequest { UserId = player, GuildId = team });

    OnlineServices Start() => OnlineServices.Start(new()
    {
        Keys = [Key], AesKey = new('k', 32), AesIv = new('v', 16), DataFile = Path.Combine(folder, "services.db"), Clock = Clock,
    }).GetAwaiter().GetResult();

    /// <param name="before">Called with the data files while the services are still running.</param>
    /// <param name="between">Called with the data files after the services have stopped.</param>
    public async Task Restart(Action<string[]>? before = null, Action<string[]>? between = null)
    {
        // A copy that is just being written, such as services.db.copy.1.2, may disappear at any moment, and so may its journal.
        string[] files = Directory.GetFiles(folder).Where(static file => !file.Contains(".copy.")).Order().ToArray();
        before?.Invoke(files);
        await services.DisposeAsync();
        between?.Invoke(files);
        services = Start();
    }

    /// <summary>Sends a request as the game does. It must succeed.</summary>
    public async Task Request(string path, IMessage message)
    {
        int code = await TryRequest(path, message);
        Assert.Equal(200, code);
    }

    /// <summary>Sends a request as the game does. It must succeed.</summary>
    /// <returns>The reply.</returns>
    public async Task<T> Request<T>(string path, IMessage message) where T : class, IMessage<T>, new()
    {
        var (code, body) = await Post(path, Envelope.Seal(WithAppKey(message), Key));
        Assert.Equal(200, code);
        return new MessageParser<T>(() => new T()).ParseFrom(SignTools.simple_xor(body, Key));
    }

    /// <summary>Sends a request that the services may refuse.</summary>
    /// <returns>The HTTP status.</returns>
    public async Task<int> TryRequest(string path, IMessage message)
    {
        var (code, _) = await Post(path, Envelope.Seal(WithAppKey(message), Key));
        return code;
    }

    /// <summary>Adds the game's key, which each message has to contain.</summary>
    static byte[] WithAppKey(IMessage message)
    {
        var key = message.Descriptor.FindFieldByName("app_key") ?? message.Descriptor.FindFieldByName("bundle_id");
        key.Accessor.SetValue(message, Key);
        return message.ToByteArray();
    }

    public async Task<(int Code, byte[] Body)> Post(string path, Envelope envelope, string key = Key)
    {
        string service = path.StartsWith("/v1/r/") ? Envelope.RankingPrefix : Envelope.GuildPrefix;
        using var request = envelope.CreateRequest($"{new Uri(Address, path)}");
        foreach (var (name, value) in envelope.Headers(service, key, Proof)) request.Headers.Add(name, value);
        using var response = await client.SendAsync(request);
        return ((int)response.StatusCode, await response.Content.ReadAsByteArrayAsync());
    }

    public async ValueTask DisposeAsync()
    {
        await services.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }
}
