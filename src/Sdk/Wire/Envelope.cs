using System.Net.Http;
using System.Security.Cryptography;
using System.Text;

namespace Tumbletray.Sdk;

/// <summary>
/// A request's message as it travels to any of the services: packed when it is long, then scrambled, then signed.
/// Replies are only scrambled, see <see cref="SignTools.simple_xor"/>.
/// </summary>
/// <param name="Nid">The request's own id.</param>
/// <param name="Sn">The sign.</param>
public sealed record Envelope(byte[] Body, string Nid, string Sn, bool IsPacked)
{
    /// <summary>What each service puts before the names of the three headers.</summary>
    public const string Guild = "x-guild-", Ranking = "x-ass-", Friend = "x-friend-";

    /// <summary>The headers' names after that: application key, request id, sign and the player's proof.</summary>
    public const string BidHeader = "bid", NidHeader = "nid", SnHeader = "sn", ProofHeader = "proof";

    /// <summary>No message is longer than this.</summary>
    const int LongestMessage = 1 << 20;

    /// <param name="message">Is scrambled in place and belongs to the envelope from now on.</param>
    public static Envelope Seal(byte[] message, string key)
    {
        bool packed = GZIP.hasGzip(message);
        byte[] body = SignTools.simple_xor(packed ? GZIP.CompressBytes(message) : message, key);
        string nid = Guid.NewGuid().ToString();
        return new(body, nid, SignTools.getMD5Byte(body, nid), packed);
    }

    /// <summary>What is written on it for a service, which is one of the prefixes above.</summary>
    /// <param name="proof">See <see cref="ServiceHttp.Proof"/>.</param>
    public (string Name, string Value)[] Headers(string service, string key, string proof)
    {
        (string, string)[] always = [(service + BidHeader, key), (service + NidHeader, Nid), (service + SnHeader, Sn)];
        return proof == "" ? always : [.. always, (service + ProofHeader, proof)];
    }

    /// <summary>The request that carries it, still without its headers.</summary>
    public HttpRequestMessage PostTo(string url)
    {
        var request = new HttpRequestMessage(HttpMethod.Post, url) { Content = new ByteArrayContent(Body) };
        if (IsPacked) request.Content.Headers.ContentEncoding.Add("gzip");
        return request;
    }

    /// <summary>The service's side: the message inside, or null when the sign is wrong. The body is unscrambled in place.</summary>
    /// <exception cref="InvalidDataException">It is signed, but can't be unpacked.</exception>
    public byte[]? Open(string key)
    {
        string expected = SignTools.getMD5Byte(Body, Nid);
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(Sn))) return null;
        SignTools.simple_xor(Body, key);
        return IsPacked ? GZIP.DecompressBytes(Body, LongestMessage) : Body;
    }
}
