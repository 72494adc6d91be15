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
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>The guild, ranking and friend services, which run on this machine and can't be reached from others.</summary>
public sealed class OnlineServices : IAsyncDisposable
{
    const int LongestBody = 1 << 20;
    const int MostConnections = 500;

    static readonly string[] prefixes = [Envelope.Guild, Envelope.Ranking, Envelope.Friend];

    readonly WebApplication server;
    readonly TaskCompletionSource opened = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly TaskCompletionSource ended = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly CancellationTokenSource end = new();
    Town town = null!;
    Routes routes = null!;
    Visitors visitors = null!;
    Task living = Task.CompletedTask;
    IDisposable? held;

    OnlineServices(Settings settings)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = LongestBody;
            kestrel.Limits.MaxConcurrentConnections = MostConnections;
            if (settings.Door is { } door)
            {
                kestrel.ListenUnixSocket(door.Desk);
                kestrel.ListenUnixSocket(door.Line, Talk);
            }
            else
            {
                kestrel.Listen(IPAddress.Loopback, settings.HttpPort);
                kestrel.Listen(IPAddress.Loopback, 0, Talk);
            }
        });
        server = builder.Build();
        server.Run(Serve);
        server.Lifetime.ApplicationStopping.Register(() => ended.TrySetResult());

        void Talk(ListenOptions socket) => socket.Run(async connection =>
        {
            await opened.Task;
            await new MessageSocket(town).OnConnectedAsync(connection);
        });
    }

    public Uri Address { get; private set; } = null!;

    /// <summary>
    /// Completes when the services have to end: no game has been connected for as long as the settings say, the database is damaged, or the
    /// system ends the program.
    /// </summary>
    public Task Ended => ended.Task;

    /// <summary>For tests.</summary>
    internal Town Town => town;

    /// <exception cref="IOException">Other services are running there already.</exception>
    public static async Task<OnlineServices> Start(Settings settings)
    {
        // Only the process that holds the door may open the database.
        var held = settings.Door?.Take();
        var services = new OnlineServices(settings) { held = held };
        try
        {
            await services.server.StartAsync();
            services.Open(settings);
        }
        catch
        {
            await services.DisposeAsync();
            throw;
        }
        return services;
    }

    void Open(Settings settings)
    {
        var listening = server.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!;
        Uri[] ports = settings.Door is null ? [.. listening.Addresses.Select(static address => new Uri(address))] : [];
        Address = ports.FirstOrDefault() ?? new("http://127.0.0.1");
        town = new(settings) { SocketPort = ports.LastOrDefault()?.Port ?? 0 };
        visitors = new(town);
        routes = new(town);
        GuildDesk.Open(routes, town);
        RankingDesk.Open(routes, town);
        Friends.Open(routes, town);
        opened.SetResult();
        living = Task.Run(Live);
    }

    async Task Live()
    {
        using var second = new PeriodicTimer(TimeSpan.FromSeconds(1));
        try
        {
            do
            {
                try
                {
                    town.Do(town.Life.Tick);
                }
                catch (Exception e)
                {
                    Journal.Warning($"A second of the town's life is lost: {e}");
                    EndIfDamaged(e);
                }
                if (visitors.AreGone) ended.TrySetResult();
            }
            while (await second.WaitForNextTickAsync(end.Token));
        }
        catch (OperationCanceledException)
        {
            // The services are ending.
        }
    }

    async Task Serve(HttpContext context)
    {
        await opened.Task;
        long start = Stopwatch.GetTimestamp();
        var response = context.Response;
        byte[] answer = Array.Empty<byte>();
        try
        {
            visitors.Seen();
            var (message, key, proof) = await Unseal(context.Request);
            string path = context.Request.Path.Value!;
            if (path == Visitors.Path)
            {
                await visitors.Welcome(context, message, proof, end.Token);
                return;
            }
            if (routes.Answer(path, message, key, proof) is { } reply) answer = SignTools.simple_xor(reply.ToByteArray(), key);
            response.ContentLength = answer.Length;
            await response.Body.WriteAsync(answer);
        }
        catch (Exception e) when (!response.HasStarted)
        {
            response.StatusCode = e switch
            {
                Refusal refusal => refusal.Code,
                InvalidProtocolBufferException or InvalidDataException => Refusal.BadRequest,
                BadHttpRequestException bad => bad.StatusCode,
                _ => 500,
            };
            if (response.StatusCode == 500) Journal.Warning($"{context.Request.Path} failed: {e}");
            EndIfDamaged(e);
        }
        catch (OperationCanceledException)
        {
            // The game that sent the request is gone.
        }
        Journal.Request(context.Request.Path, response.StatusCode, answer.Length, start);
    }

    /// <summary>
    /// Ends the services if the database is damaged. The game that needs them starts them again, and that start repairs the file.
    /// </summary>
    void EndIfDamaged(Exception e)
    {
        if (Database.IsDamage(e)) ended.TrySetResult();
    }

    /// <summary>
    /// Returns the content of a request. Refuses requests that don't come from a game on this machine or were changed on their way.
    /// </summary>
    async Task<(byte[] Message, string Key, string Proof)> Unseal(HttpRequest request)
    {
        // A web page in a browser could reach this machine through a host name. The game always uses the IP address.
        if (!IPAddress.TryParse(request.Host.Host, out var host) || !IPAddress.IsLoopback(host)) throw new Refusal(Refusal.NotAllowed);
        if (!HttpMethods.IsPost(request.Method)) throw new Refusal(Refusal.BadRequest);
        string service = Array.Find(prefixes, prefix => request.Headers.ContainsKey(prefix + Envelope.BidHeader)) ?? throw new Refusal(Refusal.NotAllowed);
        string Header(string name) => request.Headers[service + name].ToString();

        string key = Header(Envelope.BidHeader);
        if (!town.Settings.Keys.Contains(key)) throw new Refusal(Refusal.NotAllowed);
        using var body = new MemoryStream((int)Math.Min(request.ContentLength ?? 0, LongestBody));
        await request.Body.CopyToAsync(body);
        var envelope = new Envelope(body.ToArray(), Header(Envelope.NidHeader), Header(Envelope.SnHeader), request.Headers.ContentEncoding == "gzip");
        return (envelope.Open(key) ?? throw new Refusal(Refusal.NotAllowed), key, Header(Envelope.ProofHeader));
    }

    public async ValueTask DisposeAsync()
    {
        await end.CancelAsync();
        opened.TrySetCanceled();
        await living;
        await server.DisposeAsync();
        town?.Dispose();
        held?.Dispose();
    }
}
