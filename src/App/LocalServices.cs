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
    /// <summary>The time in which the services normally start.</summary>
    static readonly TimeSpan startupDuration = TimeSpan.FromSeconds(5);

    static readonly TimeSpan maxStartDelay = TimeSpan.FromMinutes(5), clockTolerance = TimeSpan.FromSeconds(5);

    /// <summary>After starting the services more often than this in a row, the game reports that the connection is lost.</summary>
    const int MaxSilentStarts = 2;

    readonly LocalSockets sockets = new(dataFolder);
    readonly CancellationTokenSource shutdown = new();
    CancellationTokenSource clockChanged = new();
    readonly Host host = Host.Current;
    HttpClient? client;
    string playerId = "";

    /// <summary>The secret that proves to the services who the player is.</summary>
    string proof = "";

    TimeSpan sentClockOffset;
    Process? process;

    /// <summary>The time of the last start of the services, as a timestamp; 0 if there was none.</summary>
    long lastStart;

    /// <summary>The time that has to pass after one start of the services before the next. It grows with each.</summary>
    TimeSpan startDelay;

    int startsInARow;

    /// <summary>Completes in the first frame. No services are started before that, because they would delay the window.</summary>
    readonly TaskCompletionSource firstFrame = new(TaskCreationOptions.RunContinuationsAsynchronously);

    static TimeSpan ClockOffset => Host.Current.Calendar.Now - DateTimeOffset.UtcNow;

    /// <summary>
    /// Connects to the services and keeps them running from now on. Call this before the window opens. That can take seconds, in which services
    /// that still run for the last game would end.
    /// </summary>
    public void Connect()
    {
        var address = new Uri(AppSettings.Instance.Setting("GuildService"));
        string appKey = AppSettings.Instance.Setting("AppKey");
        sentClockOffset = ClockOffset;
        if (!address.IsLoopback) return;
        var http = Host.Current.Service<ServiceHttp>();
        playerId = PlayerData.Id;
        proof = PlayerData.GetOnlineKey();
        http.LocalSockets = sockets;
        http.Proof = proof;
        client = new(new SocketsHttpHandler
        {
            UseProxy = false, ConnectCallback = (_, _) => new(new NetworkStream(sockets.Connect(sockets.RequestSocket), ownsSocket: true)),
        }) { Timeout = Timeout.InfiniteTimeSpan };
        Task.Run(() => StayConnected(new Uri(address, "/local/stay"), appKey));
    }

    protected override void OnStart() => firstFrame.SetResult();

    /// <summary>Reconnects when a tester moves the game's clock, because the services use the game's time.</summary>
    protected override void OnUpdate()
    {
        if ((ClockOffset - sentClockOffset).Duration() < clockTolerance) return;
        sentClockOffset = ClockOffset;
        // Ends the current connection. The next one sends the new time.
        Interlocked.Exchange(ref clockChanged, new()).Cancel();
    }

    protected override void OnDestroyed()
    {
        shutdown.Cancel();
        client?.Dispose();
        process?.Dispose();
    }

    async Task StayConnected(Uri address, string appKey)
    {
        while (!shutdown.IsCancellationRequested)
        {
            using var stop = CancellationTokenSource.CreateLinkedTokenSource(shutdown.Token, clockChanged.Token);
            long requestTime = Stopwatch.GetTimestamp();
            try
            {
                await HoldConnection(address, appKey, stop.Token);
            }
            catch (Exception) when (stop.IsCancellationRequested)
            {
                // The game ends, or its time has changed and has to be sent again.
            }
            catch (Exception e)
            {
                // Catch every exception, so that this loop goes on. Otherwise teams and rankings would be missing until the game starts
                // again. Services that have worked for a while are restarted at once.
                if (Stopwatch.GetElapsedTime(requestTime) > startupDuration)
                {
                    startDelay = TimeSpan.Zero;
                    startsInARow = 0;
                }
                await firstFrame.Task;
                if (SinceLastStart > startDelay)
                {
                    // These two exceptions only mean that the services aren't running.
                    if (e is not (HttpRequestException or IOException)) Log.Error("online", "The services can't be reached for an unexpected reason", e);
                    AttemptStart();
                }
                // Keeps trying to connect meanwhile, because the services may also be started by hand.
                await Task.Delay(SinceLastStart < startupDuration ? 100 : 1000);
            }
        }
    }

    TimeSpan SinceLastStart => lastStart == 0 ? TimeSpan.MaxValue : Stopwatch.GetElapsedTime(lastStart);

    /// <summary>Starts the services and doubles the time until the next attempt.</summary>
    void AttemptStart()
    {
        startsInARow++;
        if (startsInARow > MaxSilentStarts) host.MainThread.Post(static () => GameController.Instance.netWorkState = NetWorkState.ConnectionLost);
        startDelay = startDelay == TimeSpan.Zero ? startupDuration : startDelay * 2;
        if (startDelay > maxStartDelay) startDelay = maxStartDelay;
        lastStart = Stopwatch.GetTimestamp();
        StartProcess();
    }

    /// <summary>Sends one request that stays open until either side ends. The services end when no game holds such a connection.</summary>
    async Task HoldConnection(Uri address, string appKey, CancellationToken stop)
    {
        string gameTime = (DateTimeOffset.UtcNow + sentClockOffset).ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture);
        var envelope = Envelope.Seal(Encoding.ASCII.GetBytes($"{gameTime} {playerId}"), appKey);
        using var request = envelope.CreateRequest(address.AbsoluteUri);
        foreach (var (name, value) in envelope.Headers(Envelope.GuildPrefix, appKey, proof)) request.Headers.Add(name, value);
        using var response = await client!.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stop);
        response.EnsureSuccessStatusCode();
        host.MainThread.Post(() =>
        {
            GameController.Instance.netWorkState = NetWorkState.ConnectionSuccess;
            GuildClient.Instance.ResendPlayerInfo();
        });
        await response.Content.CopyToAsync(Stream.Null, stop);
    }

    void StartProcess()
    {
        string program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Tumbletray.Services.exe" : "Tumbletray.Services");
        try
        {
            // The services get streams of their own. Otherwise a program that reads the game's output would wait until the services end,
            // too.
            process = Process.Start(new ProcessStartInfo(program, [dataFolder, "--while-needed"])
            {
                CreateNoWindow = true, RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true,
                // The .NET that runs the game may be installed where the services' program wouldn't look for it.
                Environment = { ["DOTNET_ROOT"] = Path.GetFullPath(Path.Combine(RuntimeEnvironment.GetRuntimeDirectory(), "../../..")) },
            })!;
            process.ErrorDataReceived += (_, line) =>
            {
                if (line.Data is { } text) Log.Warning("services", text);
            };
            process.BeginErrorReadLine();
            process.BeginOutputReadLine();
            Log.Info("online", "The services of this machine are starting");
        }
        catch (Exception e)
        {
            Log.Warning("online", $"{program} can't be started; teams and rankings will be missing", e);
        }
    }
}
