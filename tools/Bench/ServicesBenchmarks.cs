/*
 * Times requests over HTTP without the game's own client. The benchmarks derived from
 * ServicesBenchmark share one server in this process and send everything through Send, which seals
 * a message, posts it and decodes the answer. ServicesStartBenchmark stands apart: each round
 * launches the services as a separate process and reaches them through a socket in a temporary
 * folder.
 */
using System.Diagnostics;
using System.Net.Http;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Com.Calvaro.Rankinglist.R;
using Google.Protobuf;
using Tumbletray.Sdk;
using Tumbletray.Services;

namespace Tumbletray.Tools;

/// <summary>Measures requests to services on this machine, signed and encoded in the same way as by the game.</summary>
abstract class ServicesBenchmark(string name, int rounds) : Benchmark($"services: {name}", rounds)
{
    const string Key = "bench";

    static readonly HttpClient client = new();

    /// <summary>
    /// Static, so players saved by one benchmark are still there for the next. A field initialiser
    /// can't await, so it blocks until the server runs.
    /// </summary>
    static readonly OnlineServices services = OnlineServices.Start(new()
    {
        Keys = [Key], AesKey = new('k', 32), AesIv = new('v', 16), DataFile = Path.Combine(Path.GetTempPath(), "tumbletray-bench", "services.db"),
    }).GetAwaiter().GetResult();

    protected static async Task<byte[]> Send(string path, IMessage message)
    {
        // The messages have different types, so the field is looked up by name; a message without
        // it is sent as it is. This has to come before the sealing, which works on the encoded
        // bytes.
        if (message.Descriptor.FindFieldByName("app_key") is { } key) key.Accessor.SetValue(message, Key);
        var envelope = Envelope.Seal(message.ToByteArray(), Key);
        using var request = envelope.CreateRequest(new Uri(services.Address, path).AbsoluteUri);
        foreach (var (name, value) in envelope.Headers(Envelope.GuildPrefix, Key, proof: "")) request.Headers.Add(name, value);
        using var response = await client.SendAsync(request);
        // Throws on an error status, so a refused request ends the run instead of passing for a
        // fast one.
        response.EnsureSuccessStatusCode();
        return SignTools.simple_xor(await response.Content.ReadAsByteArrayAsync(), Key);
    }

    protected static Task SyncPlayer(int player) =>
        Send("/v2/guild/user/sync", new GuildSyncUserInfoRequest { UserId = $"player {player}", Name = "Ann", Level = 40 });

    protected static Task<byte[]> GetPlayer(int player) => Send("/v2/guild/user/info", new GuildGetUserInfoRequest { UserId = $"player {player}" });
}

class WriteBenchmark() : ServicesBenchmark("save a player", 999)
{
    public override void Run() => SyncPlayer(1).Wait();
}

class ReadBenchmark() : ServicesBenchmark("read a player", 999)
{
    /// <summary>
    /// Makes sure that the player exists, and puts a write before each timed read.
    /// </summary>
    public override void Prepare() => SyncPlayer(1).Wait();

    public override void Run() => GetPlayer(1).Wait();
}

class MembersBenchmark() : ServicesBenchmark("a team of 18", 999)
{
    public override void Run() => Send("/v2/guild/members", new GuildGetMembersRequest { GuildId = "1001" }).Wait();
}

class LeaderboardBenchmark() : ServicesBenchmark("the world board", 199)
{
    public override void Run() => Send("/v1/r/fetch", new FetchRankingReq { BundleId = "bench", RankingId = "world.player.ranking.New", End = 1000 }).Wait();
}

/// <summary>Half of the requests write.</summary>
class CrowdBenchmark() : ServicesBenchmark("2000 requests from 8 players", 9)
{
    public override void Run()
    {
        // The eight tasks draw from this one counter, so a fast player takes more requests than a
        // slow one. The loop gets the numbers 1999 to 1, each once: the 999 even ones read, the
        // 1000 odd ones write.
        int remaining = 2000;
        Task.WaitAll(Enumerable.Range(0, 8).Select(player => Task.Run(async () =>
        {
            // Saves the player first, so that there is one to read.
            await SyncPlayer(player);
            while (Interlocked.Decrement(ref remaining) is > 0 and var number) await (number % 2 == 0 ? GetPlayer(player) : SyncPlayer(player));
        })));
    }
}

/// <summary>Measures how long the services take to start as a program of their own, as they do for a game.</summary>
class ServicesStartBenchmark : Benchmark
{
    readonly string folder = Directory.CreateTempSubdirectory("tumbletray-bench").FullName;
    readonly HttpClient client;

    public ServicesStartBenchmark() : base("services: from the program's start to the first answer")
    {
        var sockets = new LocalSockets(folder);
        // Connects to the local socket whatever the address says, so the host name in the request
        // is never looked up. The stream owns the socket and closes it.
        client = new(new SocketsHttpHandler { ConnectCallback = (_, _) => new(new NetworkStream(sockets.Connect(sockets.RequestSocket), ownsSocket: true)) });
    }

    public override void Run()
    {
        string services = Path.Combine(AppContext.BaseDirectory, "Tumbletray.Services");
        using var program = Process.Start(new ProcessStartInfo(services, [folder]) { RedirectStandardOutput = true })!;
        // Blocks until the program prints its first line, which serves as the sign that it can be
        // reached. This is why its output is redirected.
        program.StandardOutput.ReadLine();
        // The status isn't checked, since any answer shows that the services respond.
        client.PostAsync("http://services/", new ByteArrayContent([])).Wait();
        program.Kill();
        // Kill doesn't wait for the end of the process, and the next round uses the same folder.
        program.WaitForExit();
    }

    public override void Dispose()
    {
        client.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
