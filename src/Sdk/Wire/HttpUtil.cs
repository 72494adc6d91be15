using System.Net.Http;
using System.Threading.Tasks;

namespace Tumbletray.Sdk;

/// <summary>
/// HTTP requests that go on even if the object that sent them is destroyed. Call them on the main thread. The callback is called exactly
/// once, on a background thread. Any status from 200 to 299 counts as success.
/// </summary>
public static class HttpUtil
{
    /// <summary>The header in which callers pass the application key. The request is scrambled with that key.</summary>
    public const string AppKeyHeader = "X-AppKey";

    /// <param name="extraHeaders">The headers of the signature are added to it.</param>
    /// <param name="originalBytes">Scrambled in place. Don't use it afterwards.</param>
    public static void HttpPost(string url, Dictionary<string, string> extraHeaders, byte[]? originalBytes, Action<Reply>? callback) =>
        Send(url, callback, () => CreatePost(url, extraHeaders, originalBytes ?? []));

    static HttpRequestMessage CreatePost(string url, Dictionary<string, string> extraHeaders, byte[] body)
    {
        string key = extraHeaders.GetValueOrDefault(AppKeyHeader, ""), proof = Host.Current.Service<ServiceHttp>().Proof;
        var envelope = Envelope.Seal(body, key);
        foreach (var (name, value) in envelope.Headers(Envelope.GuildPrefix, key, proof)) extraHeaders[name] = value;
        var request = envelope.CreateRequest(url);
        foreach (var (name, value) in extraHeaders) request.Headers.TryAddWithoutValidation(name, value);
        return request;
    }

    public static void HttpGet(string url, Action<Reply>? callback) => Send(url, callback, () => new(HttpMethod.Get, url));

    static async void Send(string url, Action<Reply>? callback, Func<HttpRequestMessage> createRequest)
    {
        Reply reply;
        try
        {
            if (!ServiceHttp.IsSafe(url)) throw new HttpRequestException($"Requests to {url} aren't allowed");
            var http = Host.Current.Service<ServiceHttp>();
            // Replies are scrambled with the configured application key, even if the request has none.
            string key = GuildHandler.Instance.guildConfig?.Appkey ?? "";
            using var request = createRequest();
            reply = await Task.Run(() => http.Send(request, key, static status => (int)status is >= 200 and <= 299));
        }
        catch (Exception e)
        {
            reply = new(null, Reply.NoAnswer, e.Message);
        }
        if (callback is not null) Task.Run(() => Guarded.Run("online", callback, reply)).Forget();
    }
}
