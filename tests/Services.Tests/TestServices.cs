using System.Net.Http;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf;
using Tumbletray.Sdk;

namespace Tumbletray.Services.Tests;

/// <summary>The services on free ports with a state of their own, and a player's way to ask them.</summary>
sealed class TestServices : IAsyncDisposable
{
    public const string Key = "test.key";

    static readonly HttpClient client = new();

    readonly string folder = Directory.CreateTempSubdirectory("services").FullName;
    OnlineServices services;

    /// <param name="isStill">Time passes only with <see cref="Pass"/>, so a busy machine changes nothing.</param>
    public TestServices(DateTimeOffset? now = null, bool isStill = false)
    {
        if (isStill) Clock = new() { Machine = static () => DateTimeOffset.UnixEpoch };
        if (now is { } time) Clock.Offset = time - Clock.Now;
        services = Start();
    }

    public ServiceClock Clock { get; } = new();

    public Uri Address => services.Address;

    /// <summary>What is behind the services' doors.</summary>
    public Town Town => services.Town;

    public int SocketPort => Town.SocketPort;

    /// <summary>What whoever asks shows.</summary>
    public string Proof { get; set; } = "";

    /// <summary>Lets time pass at once, together with what falls due meanwhile.</summary>
    public void Pass(TimeSpan time)
    {
        Clock.Offset += time;
        Town.Do(Town.Life.Tick);
    }

    /// <summary>A player the service knows.</summary>
    public async Task Player(string id, uint level = 100) => Assert.Equal(200, await Do("/v2/guild/user/sync",
        new GuildSyncUserInfoRequest { UserId = id, Level = level, Name = id.ToUpperInvariant(), Icon = "3", Geo = "DE" }));

    /// <summary>A team that the first of these players founds and the others join.</summary>
    /// <returns>Its id.</returns>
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

    /// <param name="before">Gets the files of the state while the services still run.</param>
    /// <param name="between">Gets them when the services have ended.</param>
    public async Task Restart(Action<string[]>? before = null, Action<string[]>? between = null)
    {
        // A copy that is being written, services.db.copy.1.2, may be gone in a moment, and so may its journal.
        string[] files = Directory.GetFiles(folder).Where(static file => !file.Contains(".copy.")).Order().ToArray();
        before?.Invoke(files);
        await services.DisposeAsync();
        between?.Invoke(files);
        services = Start();
    }

    /// <summary>Asks as the game does.</summary>
    /// <returns>The HTTP status, and the reply when there was one.</returns>
    public async Task<(int Code, T? Reply)> Ask<T>(string path, IMessage message) where T : class, IMessage<T>, new()
    {
        var (code, body) = await Post(path, Envelope.Seal(Named(message), Key));
        return (code, body.Length > 0 && code == 200 ? new MessageParser<T>(() => new T()).ParseFrom(SignTools.simple_xor(body, Key)) : null);
    }

    /// <summary>Expects success.</summary>
    public async Task<T> Get<T>(string path, IMessage message) where T : class, IMessage<T>, new()
    {
        var (code, reply) = await Ask<T>(path, message);
        Assert.Equal(200, code);
        return reply ?? new();
    }

    /// <summary>Only the code counts.</summary>
    public async Task<int> Do(string path, IMessage message) => (await Post(path, Envelope.Seal(Named(message), Key))).Code;

    /// <summary>Each message says which game sends it.</summary>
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
