using System.Net.Http;
using System.Security.Cryptography;
using System.Text;

namespace Tumbletray.Sdk;

/// <summary>
/// A request's message in the form in which it is sent to any of the services: compressed if it is long, then scrambled, then signed.
/// Replies are only scrambled, see <see cref="SignTools.simple_xor"/>.
/// </summary>
/// <param name="Nid">The unique id of the request.</param>
/// <param name="Sn">The signature.</param>
public sealed record Envelope(byte[] Body, string Nid, string Sn, bool IsCompressed)
{
    /// <summary>The prefix of the header names, for each service.</summary>
    public const string Guild = "x-guild-", Ranking = "x-ass-", Friend = "x-friend-";

    /// <summary>The header names after the prefix: application key, request id, signature and the player's proof.</summary>
    public const string BidHeader = "bid", NidHeader = "nid", SnHeader = "sn", ProofHeader = "proof";

    /// <summary>The maximum size of an unpacked message, in bytes.</summary>
    const int MaxMessageSize = 1 << 20;

    /// <param name="message">Scrambled in place. Don't use it afterwards.</param>
    public static Envelope Seal(byte[] message, string key)
    {
        bool isCompressed = GZIP.hasGzip(message);
        byte[] body = SignTools.simple_xor(isCompressed ? GZIP.CompressBytes(message) : message, key);
        string nid = Guid.NewGuid().ToString();
        return new(body, nid, SignTools.getMD5Byte(body, nid), isCompressed);
    }

    /// <summary>The headers of the request. <paramref name="service"/> is one of the prefixes above.</summary>
    /// <param name="proof">See <see cref="ServiceHttp.Proof"/>.</param>
    public (string Name, string Value)[] Headers(string service, string key, string proof)
    {
        (string, string)[] headers = [(service + BidHeader, key), (service + NidHeader, Nid), (service + SnHeader, Sn)];
        return proof == "" ? headers : [.. headers, (service + ProofHeader, proof)];
    }

    /// <summary>Creates the HTTP request, without the headers above.</summary>
    public HttpRequestMessage PostTo(string url)
    {
        var request = new HttpRequestMessage(HttpMethod.Post, url) { Content = new ByteArrayContent(Body) };
        if (IsCompressed) request.Content.Headers.ContentEncoding.Add("gzip");
        return request;
    }

    /// <summary>Used by the services: returns the message, or null if the signature is wrong. Unscrambles the body in place.</summary>
    /// <exception cref="InvalidDataException">The signature is right, but the body can't be unpacked.</exception>
    public byte[]? Open(string key)
    {
        string expected = SignTools.getMD5Byte(Body, Nid);
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(Sn))) return null;
        SignTools.simple_xor(Body, key);
        return IsCompressed ? GZIP.DecompressBytes(Body, MaxMessageSize) : Body;
    }
}
