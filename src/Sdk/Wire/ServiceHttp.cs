using System.Net;
using System.Net.Http;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Sdk;

/// <summary>
/// Sends signed requests to the online services. Each request calls its callback exactly once, on the main thread in a later frame, after
/// at most 8 seconds. Get it with <see cref="Host.Service{T}"/>.
/// </summary>
public sealed class ServiceHttp : IDisposable
{
    const int MaxReplySize = 8 << 20;

    readonly HttpClient client;

    public ServiceHttp() => client = new(new SocketsHttpHandler
    {
        AllowAutoRedirect = false,
        UseCookies = false,
        Proxy = new LocalBypassProxy(HttpClient.DefaultProxy),
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        ConnectCallback = async (context, cancellation) =>
        {
            var socket = await Connect(context.DnsEndPoint, selectLocalSocket: static local => local.RequestSocket, cancellation);
            return new NetworkStream(socket, ownsSocket: true);
        },
    })
    {
        Timeout = TimeSpan.FromSeconds(8),
        MaxResponseContentBufferSize = MaxReplySize,
    };

    /// <summary>The sockets of the services on this machine. Used for local addresses without a port.</summary>
    public LocalSockets? LocalSockets { get; set; }

    /// <summary>
    /// A secret that proves who the player is. The services remember the first proof they get for a player and refuse requests with a
    /// different one.
    /// </summary>
    public string Proof { get; set; } = "";

    /// <summary>The time limit for a request, for tests on a busy machine. Set it before the first request.</summary>
    internal TimeSpan Timeout
    {
        set => client.Timeout = value;
    }

    /// <param name="owner">The owner of the request. If it is destroyed, the request ends with <see cref="Reply.OwnerDestroyed"/>.</param>
    /// <param name="headerPrefix">One of the header prefixes of <see cref="Envelope"/>.</param>
    /// <param name="key">The application key. It is sent with the request and scrambles both the request and the reply.</param>
    /// <param name="message">The encoded request. It is scrambled in place, so don't use it afterwards.</param>
    public void Post(Lifecycle? owner, string headerPrefix, string url, string key, byte[] message, Action<Reply> callback)
    {
        var host = Host.Current;
        if (owner is null or { IsDestroyed: true }) Finish(new(null, Reply.OwnerDestroyed, "The request has no owner"));
        else if (key == "") Finish(new(null, Reply.NoAnswer, "Nothing is sent without an application key"));
        else if (!IsSafe(url)) Finish(new(null, Reply.NoAnswer, $"Requests to {url} aren't allowed"));
        else host.TrackWork(Task.Run(async () => Finish(await Post(headerPrefix, url, key, message))));

        void Finish(Reply reply) => host.MainThread.Post(() =>
        {
            if (owner is { IsDestroyed: true }) reply = new(null, Reply.OwnerDestroyed, "The owner of the request was destroyed");
            if (reply.Body is not null) Log.Info("online", $"{PathOf(url)} ended with {reply.Code} and {reply.Body.Length} bytes");
            // This is normal for a new player, whom the services don't know yet.
            else if (reply.Code == Reply.NotFound) Log.Info("online", $"{PathOf(url)} has found nothing");
            else Log.Warning("online", $"{PathOf(url)} ended with {reply.Code}: {reply.Error}");
            callback(reply);
        });
    }

    /// <inheritdoc cref="Post(Lifecycle?, string, string, string, byte[], Action{Reply})"/>
    public Task<Reply> Post(Lifecycle? owner, string headerPrefix, string url, string key, byte[] message)
    {
        var reply = new TaskCompletionSource<Reply>();
        Post(owner, headerPrefix, url, key, message, reply.SetResult);
        return reply.Task;
    }

    async Task<Reply> Post(string headerPrefix, string url, string key, byte[] message)
    {
        try
        {
            var envelope = Envelope.Seal(message, key);
            using var request = envelope.CreateRequest(url);
            foreach (var (name, value) in envelope.Headers(headerPrefix, key, Proof)) request.Headers.TryAddWithoutValidation(name, value);
            return await Send(request, key, static status => status == HttpStatusCode.OK);
        }
        catch (Exception e)
        {
            return new(null, Reply.NoAnswer, e.Message);
        }
    }

    /// <exception cref="Exception">There was no reply, or it can't be read.</exception>
    internal async Task<Reply> Send(HttpRequestMessage request, string key, Predicate<HttpStatusCode> isSuccess)
    {
        using var response = await client.SendAsync(request);
        if (!isSuccess(response.StatusCode)) return new(null, (int)response.StatusCode, response.ReasonPhrase ?? "");
        byte[] body = await response.Content.ReadAsByteArrayAsync();
        return new(SignTools.simple_xor(body, key), body.Length == 0 ? Reply.NoData : Reply.Success);
    }

    /// <param name="selectLocalSocket">Selects the socket if the address leads to <see cref="LocalSockets"/>.</param>
    internal ValueTask<Socket> Connect(DnsEndPoint endPoint, Func<LocalSockets, string> selectLocalSocket, CancellationToken cancellation)
    {
        // For an address without a port, the end point has port 80 for requests and 0 for the message socket.
        bool hasPort = endPoint.Port is not (0 or 80);
        bool isLocalService = !hasPort && IPAddress.TryParse(endPoint.Host, out var address) && IPAddress.IsLoopback(address);
        if (isLocalService && LocalSockets is { } sockets) return new(sockets.Connect(selectLocalSocket(sockets)));
        return new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true }.ConnectOrDispose(endPoint, cancellation);
    }

    /// <summary>Cancels running requests. Their callbacks aren't called, because the game has ended.</summary>
    public void Dispose() => client.Dispose();

    /// <summary>Whether requests may be sent to this address. Unencrypted HTTP is only allowed to services on this machine.</summary>
    internal static bool IsSafe(string url) => Uri.TryCreate(url, UriKind.Absolute, out var address)
        && (address.Scheme == Uri.UriSchemeHttps || address.Scheme == Uri.UriSchemeHttp && address.IsLoopback);

    static string PathOf(string url) => Uri.TryCreate(url, UriKind.Absolute, out var address) ? address.AbsolutePath : url;

    sealed class LocalBypassProxy(IWebProxy systemProxy) : IWebProxy
    {
        public ICredentials? Credentials { get => systemProxy.Credentials; set => systemProxy.Credentials = value; }

        public Uri? GetProxy(Uri destination) => systemProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || systemProxy.IsBypassed(host);
    }
}
