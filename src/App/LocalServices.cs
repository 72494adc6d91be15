using System.Diagnostics;
using System.Globalization;
using System.Net.Http;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Tumbletray.Game;
using Tumbletray.Sdk;

namespace Tumbletray.App;

/// <summary>
/// Starts the online services of this machine and keeps them running while the game runs, if the settings point to this machine. The
/// services use the game's data folder. All of this happens in the background. If they can't be started,
/// <see cref="GameController.netWorkState"/> says so, and further attempts become less and less frequent.
/// </summary>
sealed class LocalServices(string dataFolder) : Node("LocalServices")
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(5), longestPause = TimeSpan.FromMinutes(5);

    /// <summary>After more failed attempts in a row than this, the game reports that the connection is lost.</summary>
    const int EnoughTries = 2;

    readonly LocalDoor door = new(dataFolder);
    readonly CancellationTokenSource end = new();
    CancellationTokenSource moved = new();
    readonly Host game = Host.Current;
    HttpClient? client;
    string player = "", proof = "";
    TimeSpan ahead;
    Process? services;

    static TimeSpan Ahead => Host.Current.Calendar.Now - DateTimeOffset.UtcNow;

    protected override void OnStart()
    {
        var address = new Uri(MVCManager.Instance.Setting("GuildService"));
        string key = MVCManager.Instance.Setting("AppKey");
        ahead = Ahead;
        if (!address.IsLoopback) return;
        var way = Host.Current.Service<ServiceHttp>();
        (player, proof) = (PlayerData.GetADID(), PlayerData.GetOnlineKey());
        (way.Door, way.Proof) = (door, proof);
        client = new(new SocketsHttpHandler
        {
            UseProxy = false, ConnectCallback = (_, _) => new(new NetworkStream(door.Open(door.Desk), ownsSocket: true)),
        }) { Timeout = Timeout.InfiniteTimeSpan };
        Task.Run(() => Keep(new Uri(address, "/local/stay"), key));
    }

    /// <summary>Reconnects when a tester moves the game's clock, because the services use the game's time.</summary>
    protected override void OnUpdate()
    {
        if ((Ahead - ahead).Duration() < patience) return;
        ahead = Ahead;
        Interlocked.Exchange(ref moved, new()).Cancel();
    }

    protected override void OnDestroyed()
    {
        end.Cancel();
        client?.Dispose();
        services?.Dispose();
    }

    async Task Keep(Uri address, string key)
    {
        var (started, pause, tries) = (0L, TimeSpan.Zero, 0);
        while (!end.IsCancellationRequested)
        {
            using var until = CancellationTokenSource.CreateLinkedTokenSource(end.Token, moved.Token);
            long asked = Stopwatch.GetTimestamp();
            try
            {
                await Stay(address, key, until.Token);
            }
            catch (Exception) when (until.IsCancellationRequested)
            {
                // The game ends, or its time has changed and has to be sent again.
            }
            catch (Exception e)
            {
                // Catch every exception, so that this loop goes on. Otherwise teams and rankings would be missing until the game starts
                // again. Services that have worked for a while are restarted at once.
                if (Stopwatch.GetElapsedTime(asked) > patience) (pause, tries) = (TimeSpan.Zero, 0);
                var waited = started == 0 ? TimeSpan.MaxValue : Stopwatch.GetElapsedTime(started);
                if (waited > pause)
                {
                    // These two exceptions only mean that the services aren't running.
                    if (e is not (HttpRequestException or IOException)) Log.Error("online", "The services can't be reached for an unexpected reason", e);
                    if (++tries > EnoughTries) game.MainThread.Post(static () => GameController.Instance.netWorkState = NetWorkState.ConnectionLost);
                    pause = pause == TimeSpan.Zero ? patience : pause * 2 < longestPause ? pause * 2 : longestPause;
                    (started, waited) = (Stopwatch.GetTimestamp(), TimeSpan.Zero);
                    Start();
                }
                // Keeps trying to connect meanwhile, because the services may also be started by hand.
                await Task.Delay(waited < patience ? 100 : 1000);
            }
        }
    }

    /// <summary>Sends one request that stays open until either side ends.</summary>
    async Task Stay(Uri address, string key, CancellationToken until)
    {
        string time = (DateTimeOffset.UtcNow + ahead).ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture);
        var envelope = Envelope.Seal(Encoding.ASCII.GetBytes($"{time} {player}"), key);
        using var request = envelope.PostTo(address.AbsoluteUri);
        foreach (var (name, value) in envelope.Headers(Envelope.Guild, key, proof)) request.Headers.Add(name, value);
        using var response = await client!.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, until);
        response.EnsureSuccessStatusCode();
        game.MainThread.Post(() =>
        {
            GameController.Instance.netWorkState = NetWorkState.ConnectionSuccess;
            QZGuildAgentMgr.Instance.Greet();
        });
        await response.Content.CopyToAsync(Stream.Null, until);
    }

    void Start()
    {
        string program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Tumbletray.Services.exe" : "Tumbletray.Services");
        try
        {
            // The services get streams of their own. Otherwise a program that reads the game's output would wait until the services end,
            // too.
            services = Process.Start(new ProcessStartInfo(program, [dataFolder, "--while-needed"])
            {
                CreateNoWindow = true, RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true,
                Environment = { ["DOTNET_ROOT"] = Path.GetFullPath(Path.Combine(RuntimeEnvironment.GetRuntimeDirectory(), "../../..")) },
            })!;
            services.ErrorDataReceived += (_, line) =>
            {
                if (line.Data is { } text) Log.Warning("services", text);
            };
            services.BeginErrorReadLine();
            services.BeginOutputReadLine();
            Log.Info("online", "The services of this machine are starting");
        }
        catch (Exception e)
        {
            Log.Warning("online", $"{program} can't be started; teams and rankings will be missing", e);
        }
    }
}
