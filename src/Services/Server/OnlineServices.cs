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
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>The guild, ranking and friend services, running on this machine and reachable from nowhere else.</summary>
public sealed class OnlineServices : IAsyncDisposable
{
    const int LongestBody = 1 << 20;

    static readonly string[] prefixes = [Envelope.Guild, Envelope.Ranking, Envelope.Friend];

    readonly Town town;
    readonly Routes routes;
    readonly WebApplication server;

    OnlineServices(Settings settings)
    {
        town = new(settings);
        routes = new(town);
        GuildDesk.Open(routes, town);
        RankingDesk.Open(routes, town);
        Friends.Open(routes, town);

        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = LongestBody;
            kestrel.Limits.MaxConcurrentConnections = 500;
            kestrel.Listen(IPAddress.Loopback, settings.HttpPort);
            kestrel.Listen(IPAddress.Loopback, settings.SocketPort, socket => socket.Run(new MessageSocket(town).OnConnectedAsync));
        });
        server = builder.Build();
        server.Run(Serve);
    }

    readonly CancellationTokenSource end = new();
    Task living = Task.CompletedTask;

    /// <summary>For tests that look inside.</summary>
    internal Town Town => town;

    public Uri Address { get; private set; } = null!;

    /// <exception cref="IOException">The ports are taken: somebody serves already.</exception>
    public static async Task<OnlineServices> Start(Settings settings)
    {
        var services = new OnlineServices(settings);
        try
        {
            await services.server.StartAsync();
        }
        catch
        {
            await services.DisposeAsync();
            throw;
        }
        var addresses = services.server.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.Select(address => new Uri(address)).ToArray();
        services.Address = addresses[0];
        services.town.SocketPort = addresses[1].Port;
        services.living = services.Live();
        return services;
    }

    public Task Ended() => ((IHost)server).WaitForShutdownAsync();

    async Task Live()
    {
        using var second = new PeriodicTimer(TimeSpan.FromSeconds(1));
        while (!end.IsCancellationRequested)
        {
            try
            {
                town.Do(town.Life.Tick);
                await second.WaitForNextTickAsync(end.Token);
            }
            catch (Exception e) when (!end.IsCancellationRequested)
            {
                Journal.Warning($"A second of the town's life is lost: {e}");
            }
            catch (OperationCanceledException)
            {
                // It is over.
            }
        }
    }

    async Task Serve(HttpContext context)
    {
        long start = Stopwatch.GetTimestamp();
        var response = context.Response;
        var answer = Array.Empty<byte>();
        try
        {
            answer = await Answer(context.Request);
            response.ContentLength = answer.Length;
            await response.Body.WriteAsync(answer);
        }
        catch (Exception e)
        {
            response.StatusCode = e switch
            {
                Refusal refusal => refusal.Code,
                InvalidProtocolBufferException or InvalidDataException => Refusal.BadRequest,
                BadHttpRequestException bad => bad.StatusCode,
                _ => 500,
            };
            if (response.StatusCode == 500) Journal.Warning($"{context.Request.Path} failed: {e}");
        }
        Journal.Request(context.Request.Path, response.StatusCode, answer.Length, start);
    }

    async Task<byte[]> Answer(HttpRequest request)
    {
        // Pages in a browser may call this machine by another name; the game doesn't.
        if (!IPAddress.TryParse(request.Host.Host, out var host) || !IPAddress.IsLoopback(host)) throw new Refusal(Refusal.NotAllowed);
        if (!HttpMethods.IsPost(request.Method)) throw new Refusal(Refusal.BadRequest);
        string service = Array.Find(prefixes, prefix => request.Headers.ContainsKey(prefix + Envelope.BidHeader)) ?? throw new Refusal(Refusal.NotAllowed);
        string Header(string name) => request.Headers[service + name].ToString();

        string key = Header(Envelope.BidHeader);
        if (!town.Settings.Keys.Contains(key)) throw new Refusal(Refusal.NotAllowed);
        using var body = new MemoryStream((int)Math.Min(request.ContentLength ?? 0, LongestBody));
        await request.Body.CopyToAsync(body);
        var envelope = new Envelope(body.ToArray(), Header(Envelope.NidHeader), Header(Envelope.SnHeader), request.Headers.ContentEncoding == "gzip");
        var message = envelope.Open(key) ?? throw new Refusal(Refusal.NotAllowed);
        return routes.Answer(request.Path.Value!, message, key) is { } answer ? SignTools.simple_xor(answer.ToByteArray(), key) : [];
    }

    public async ValueTask DisposeAsync()
    {
        await end.CancelAsync();
        await living;
        await server.DisposeAsync();
        town.Dispose();
    }
}
