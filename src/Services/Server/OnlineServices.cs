using System.Diagnostics;
using System.Net;
using System.Threading;
using System.Threading.Tasks;
using Google.Protobuf;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using ListenOptions = Microsoft.AspNetCore.Server.Kestrel.Core.ListenOptions;
using Microsoft.Extensions.DependencyInjection;
using Tumbletray.Engine;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>The guild, ranking and friend services, which run on this machine and can't be reached from others.</summary>
public sealed class OnlineServices : IAsyncDisposable
{
    const int MaxBodySize = 1 << 20;
    const int MaxConnections = 500;

    static readonly string[] headerPrefixes = [Envelope.GuildPrefix, Envelope.RankingPrefix, Envelope.FriendPrefix];

    readonly WebApplication server;

    /// <summary>Completes when the database is open and requests can be answered.</summary>
    readonly TaskCompletionSource opened = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly TaskCompletionSource ended = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly CancellationTokenSource cancellation = new();
    Backend backend = null!;
    Routes routes = null!;
    ConnectedGames connectedGames = null!;
    Task simulation = Task.CompletedTask;
    IDisposable? folderLock;

    OnlineServices(Settings settings)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = MaxBodySize;
            kestrel.Limits.MaxConcurrentConnections = MaxConnections;
            if (settings.LocalSockets is { } sockets)
            {
                kestrel.ListenUnixSocket(sockets.RequestSocket);
                kestrel.ListenUnixSocket(sockets.MessageSocket, HandleMessages);
            }
            else
            {
                kestrel.Listen(IPAddress.Loopback, settings.HttpPort);
                kestrel.Listen(IPAddress.Loopback, port: 0, HandleMessages);
            }
        });
        server = builder.Build();
        server.Run(AnswerRequest);
        server.Lifetime.ApplicationStopping.Register(() => ended.TrySetResult());

        void HandleMessages(ListenOptions socket) => socket.Run(async connection =>
        {
            await opened.Task;
            await new MessageSocket(backend).OnConnectedAsync(connection);
        });
    }

    /// <summary>The address for requests. Not used with local sockets.</summary>
    public Uri Address { get; private set; } = new("http://127.0.0.1");

    /// <summary>
    /// Completes when the services have to end: no game has been connected for as long as the settings say, the database is damaged, or the
    /// system ends the program.
    /// </summary>
    public Task Ended => ended.Task;

    /// <summary>For tests.</summary>
    internal Backend Backend => backend;

    /// <exception cref="IOException">Other services already use the same data folder or port.</exception>
    public static async Task<OnlineServices> Start(Settings settings)
    {
        // Only the process that holds the lock may open the database.
        var folderLock = settings.LocalSockets?.LockFolder();
        var services = new OnlineServices(settings) { folderLock = folderLock };
        try
        {
            await services.server.StartAsync();
            services.Initialise(settings);
        }
        catch
        {
            await services.DisposeAsync();
            throw;
        }
        return services;
    }

    void Initialise(Settings settings)
    {
        int messagePort = 0;
        if (settings.LocalSockets is null)
        {
            // The constructor listens for requests first, then for messages.
            var addresses = server.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses;
            Address = new(addresses.First());
            messagePort = new Uri(addresses.Last()).Port;
        }
        backend = new(settings) { SocketPort = messagePort };
        connectedGames = new(backend);
        routes = new(backend);
        GuildRoutes.AddRoutes(routes, backend);
        RankingRoutes.AddRoutes(routes, backend);
        Friends.AddRoutes(routes, backend);
        opened.SetResult();
        simulation = Task.Run(RunSimulation);
    }

    async Task RunSimulation()
    {
        using var timer = new PeriodicTimer(TimeSpan.FromSeconds(1));
        try
        {
            do
            {
                try
                {
                    backend.InTransaction(backend.Simulation.Tick);
                }
                catch (Exception e)
                {
                    ServiceLog.Warning($"The simulation has missed a second: {e}");
                    EndIfDamaged(e);
                }
                if (connectedGames.IsIdleTooLong) ended.TrySetResult();
            }
            while (await timer.WaitForNextTickAsync(cancellation.Token));
        }
        catch (OperationCanceledException)
        {
            // The services are ending.
        }
    }

    async Task AnswerRequest(HttpContext context)
    {
        await opened.Task;
        long start = Stopwatch.GetTimestamp();
        var response = context.Response;
        byte[] body = [];
        try
        {
            connectedGames.RestartIdleTimer();
            var (message, key, proof) = await ReadRequest(context.Request);
            string path = context.Request.Path.Value!;
            if (path == ConnectedGames.Path)
            {
                await connectedGames.KeepConnection(context, message, proof, cancellation.Token);
                return;
            }
            if (routes.Handle(path, message, key, proof) is { } reply) body = SignTools.simple_xor(reply.ToByteArray(), key);
            response.ContentLength = body.Length;
            await response.Body.WriteAsync(body);
        }
        catch (Exception e) when (!response.HasStarted)
        {
            response.StatusCode = e switch
            {
                RefusalException refusal => refusal.Code,
                InvalidProtocolBufferException or InvalidDataException => Refusal.BadRequest,
                BadHttpRequestException bad => bad.StatusCode,
                _ => 500,
            };
            if (response.StatusCode == 500) ServiceLog.Warning($"{context.Request.Path} failed: {e}");
            EndIfDamaged(e);
        }
        catch (OperationCanceledException)
        {
            // The game that sent the request is gone.
        }
        ServiceLog.Request(context.Request.Path, response.StatusCode, body.Length, start);
    }

    /// <summary>
    /// Ends the services if the database is damaged. The game that needs them starts them again, and that start repairs the file.
    /// </summary>
    void EndIfDamaged(Exception e)
    {
        if (SqliteRepair.IsDamage(e)) ended.TrySetResult();
    }

    /// <summary>
    /// Returns the content of a request. Refuses requests that don't come from a game on this machine or were changed on their way.
    /// </summary>
    async Task<(byte[] Message, string Key, string Proof)> ReadRequest(HttpRequest request)
    {
        // A web page in a browser could reach this machine through a host name. The game always uses the IP address.
        if (!IPAddress.TryParse(request.Host.Host, out var host) || !IPAddress.IsLoopback(host)) throw new RefusalException(Refusal.NotAllowed);
        if (!HttpMethods.IsPost(request.Method)) throw new RefusalException(Refusal.BadRequest);
        string headerPrefix = Array.Find(headerPrefixes, prefix => request.Headers.ContainsKey(prefix + Envelope.AppKeyHeader))
            ?? throw new RefusalException(Refusal.NotAllowed);
        string key = Header(Envelope.AppKeyHeader);
        if (!backend.Settings.Keys.Contains(key)) throw new RefusalException(Refusal.NotAllowed);
        using var body = new MemoryStream((int)Math.Min(request.ContentLength ?? 0, MaxBodySize));
        await request.Body.CopyToAsync(body);
        var envelope = new Envelope(
            body.ToArray(), Header(Envelope.RequestIdHeader), Header(Envelope.SignatureHeader), IsCompressed: request.Headers.ContentEncoding == "gzip");
        byte[] message = envelope.Open(key) ?? throw new RefusalException(Refusal.NotAllowed);
        return (message, key, Header(Envelope.ProofHeader));

        string Header(string name) => request.Headers[headerPrefix + name].ToString();
    }

    public async ValueTask DisposeAsync()
    {
        await cancellation.CancelAsync();
        opened.TrySetCanceled();
        await simulation;
        await server.DisposeAsync();
        backend?.Dispose();
        folderLock?.Dispose();
    }
}
