using System.Net.Http;
using System.Security.Cryptography;
using System.Text;

namespace Tumbletray.Sdk;

/// <summary>
/// A request's message in the form in which it is sent to any of the services: compressed if it is long, then scrambled, then signed.
/// Replies are only scrambled, see <see cref="SignTools.simple_xor"/>.
/// </summary>
/// <param name="RequestId">A random id. The signature includes it, so two equal messages have different signatures.</param>
/// <param name="Signature">See <see cref="SignTools.getMD5Byte"/>.</param>
public sealed record Envelope(byte[] Body, string RequestId, string Signature, bool IsCompressed)
{
    /// <summary>The prefix of the header names for each service, spelt as the protocol demands.</summary>
    public const string GuildPrefix = "x-guild-", RankingPrefix = "x-ass-", FriendPrefix = "x-friend-";

    /// <summary>The header names after the prefix: application key, request id, signature and the player's proof of identity.</summary>
    public const string AppKeyHeader = "bid", RequestIdHeader = "nid", SignatureHeader = "sn", ProofHeader = "proof";

    /// <summary>The maximum size of an unpacked message, in bytes.</summary>
    const int MaxMessageSize = 1 << 20;

    /// <param name="message">Scrambled in place. Don't use it afterwards.</param>
    /// <param name="key">The application key.</param>
    public static Envelope Seal(byte[] message, string key)
    {
        bool shouldCompress = GZIP.hasGzip(message);
        byte[] body = SignTools.simple_xor(shouldCompress ? GZIP.CompressBytes(message) : message, key);
        string requestId = Guid.NewGuid().ToString();
        return new(body, requestId, SignTools.getMD5Byte(body, requestId), IsCompressed: shouldCompress);
    }

    /// <summary>The headers of the request. <paramref name="headerPrefix"/> is that of the service.</summary>
    /// <param name="proof">See <see cref="ServiceHttp.Proof"/>.</param>
    public (string Name, string Value)[] Headers(string headerPrefix, string key, string proof)
    {
        (string, string)[] headers =
        [
            (headerPrefix + AppKeyHeader, key), (headerPrefix + RequestIdHeader, RequestId), (headerPrefix + SignatureHeader, Signature),
        ];
        return proof == "" ? headers : [.. headers, (headerPrefix + ProofHeader, proof)];
    }

    /// <summary>Creates the HTTP request. The caller adds the <see cref="Headers"/>.</summary>
    public HttpRequestMessage CreateRequest(string url)
    {
        var request = new HttpRequestMessage(HttpMethod.Post, url) { Content = new ByteArrayContent(Body) };
        if (IsCompressed) request.Content.Headers.ContentEncoding.Add("gzip");
        return request;
    }

    /// <summary>Used by the services: returns the message, or null if the signature is wrong. Unscrambles the body in place.</summary>
    /// <exception cref="InvalidDataException">The signature is right, but the body can't be unpacked.</exception>
    public byte[]? Open(string key)
    {
        string expected = SignTools.getMD5Byte(Body, RequestId);
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(Signature))) return null;
        SignTools.simple_xor(Body, key);
        return IsCompressed ? GZIP.DecompressBytes(Body, MaxMessageSize) : Body;
    }
}
