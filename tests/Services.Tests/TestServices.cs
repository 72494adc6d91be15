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

    /// <param name="isStill">Whether time passes only with <see cref="Pass"/>, so that a busy machine changes nothing.</param>
    public TestServices(DateTimeOffset? now = null, bool isStill = false)
    {
        if (isStill) Clock = new() { SystemTime = static () => DateTimeOffset.UnixEpoch };
        if (now is { } time) Clock.Offset = time - Clock.Now;
        services = Start();
    }

    public ServiceClock Clock { get; } = new();

    public Uri Address => services.Address;

    /// <summary>The inner state of the services.</summary>
    public Backend Town => services.Backend;

    public int SocketPort => Town.SocketPort;

    /// <summary>The proof of identity that requests are sent with.</summary>
    public string Proof { get; set; } = "";

    /// <summary>Moves the clock forward and simulates what happens in the meantime.</summary>
    public void Pass(TimeSpan time)
    {
        Clock.Offset += time;
        Town.InTransaction(Town.Simulation.Tick);
    }

    /// <summary>Registers a player.</summary>
    public async Task Player(string id, uint level = 100) => Assert.Equal(200, await Do("/v2/guild/user/sync",
        new GuildSyncUserInfoRequest { UserId = id, Level = level, Name = id.ToUpperInvariant(), Icon = "3", Geo = "DE" }));

    /// <summary>Registers players and creates a team, which the first of them founds and the others join.</summary>
    /// <returns>The team's ID.</returns>
    public async Task<string> Team(params string[] players)
    {
        foreach (string player in players) await Player(player);
        var founded = await Get<GuildCreateResponse>("/v2/guild/create",
            new GuildCreateRequest { UserId = players[0], Name = "The Nutcrackers", Type = 1, Level = 31, Geo = "DE" });
        foreach (string player in players[1..]) Assert.Equal(200, await Join(player, founded.GuildId));
        return founded.GuildId;
    }

    public Task<int> Join(string player, string team) => Do("/v2/guild/join", new GuildJoinRequest { UserId = player, GuildId = team });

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

    /// <summary>Sends a request as the game does.</summary>
    /// <returns>The HTTP status, and the reply if there was one.</returns>
    public async Task<(int Code, T? Reply)> Ask<T>(string path, IMessage message) where T : class, IMessage<T>, new()
    {
        var (code, body) = await Post(path, Envelope.Seal(Named(message), Key));
        return (code, body.Length > 0 && code == 200 ? new MessageParser<T>(() => new T()).ParseFrom(SignTools.simple_xor(body, Key)) : null);
    }

    /// <summary>Sends a request that must succeed, and returns the reply.</summary>
    public async Task<T> Get<T>(string path, IMessage message) where T : class, IMessage<T>, new()
    {
        var (code, reply) = await Ask<T>(path, message);
        Assert.Equal(200, code);
        return reply ?? new();
    }

    /// <summary>Sends a request and returns only the HTTP status.</summary>
    public async Task<int> Do(string path, IMessage message) => (await Post(path, Envelope.Seal(Named(message), Key))).Code;

    /// <summary>Adds the game's key, which each message has to contain.</summary>
    static byte[] Named(IMessage message)
    {
        var key = message.Descriptor.FindFieldByName("app_key") ?? message.Descriptor.FindFieldByName("bundle_id");
        key.Accessor.SetValue(message, Key);
        return message.ToByteArray();
    }

    public async Task<(int Code, byte[] Body)> Post(string path, Envelope envelope, string key = Key)
    {
        string service = path.StartsWith("/v1/r/") ? Envelope.Ranking : Envelope.Guild;
        using var request = envelope.PostTo($"{new Uri(Address, path)}");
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
