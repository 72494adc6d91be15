/*
 * Tests the HTTP side of the SDK from the inside out: first the sealing, compression and signing
 * of data, then whole requests through ServiceHttp. For those, a thread with a plain TcpListener
 * sends raw answers, including ones that a proper HTTP server would not produce. Replies are
 * delivered while the Host runs a frame, so the tests run frames by hand before they look at them.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading;

namespace Tumbletray.Sdk.Tests;

public class HttpTests
{
    const string Key = "key";

    [Theory]
    [InlineData(0, false)]
    [InlineData(1024, false)]
    [InlineData(1025, true)]
    public void EnvelopeRestoresItsMessageAndCompressesOnlyLongOnes(int length, bool isCompressed)
    {
        byte[] message = new byte[length];
        new Random(1).NextBytes(message);
        // Seals a copy, so that the comparison at the end holds even if Seal changes its input. Up
        // to 1024 bytes stay uncompressed; an empty message gets an empty signature and can still
        // be opened.
        var envelope = Envelope.Seal((byte[])message.Clone(), Key);
        Assert.Equal(isCompressed, envelope.IsCompressed);
        Assert.Equal(length == 0, envelope.Signature == "");
        Assert.Equal(message, envelope.Open(Key));
    }

    [Fact]
    public void ModifiedEnvelopeCannotBeOpened()
    {
        var envelope = Envelope.Seal([1, 2, 3], Key);
        var otherId = envelope with { RequestId = Guid.NewGuid().ToString() };
        var noSignature = envelope with { Signature = "" };
        Assert.Null(otherId.Open(Key));
        Assert.Null(noSignature.Open(Key));
        // Changing the body comes last because it happens in place, and the copies made by "with"
        // are shallow and could share it.
        envelope.Body[0]++;
        Assert.Null(envelope.Open(Key));
    }

    [Fact]
    public void CompressionBombsAndDamagedDataAreRefused()
    {
        // 64 MiB of zeros shrink to a small file, so only the limit of 1 MiB for the unpacked data
        // can stop them.
        byte[] bomb = GZIP.CompressBytes(new byte[64 << 20]);
        Assert.Throws<InvalidDataException>(() => GZIP.DecompressBytes(bomb, 1 << 20));
        byte[] good = GZIP.CompressBytes(new byte[5000]);
        // In turn: the end is missing, there is no data, there is too little for a header, and two
        // bytes within the compressed data are overwritten.
        byte[][] damaged = [good[..^9], [], [1, 2, 3], [.. good[..12], 255, 255, .. good[14..]]];
        Assert.All(damaged, data => Assert.Throws<InvalidDataException>(() => GZIP.DecompressBytes(data, 1 << 20)));
    }

    [Fact]
    public void SignatureCoversTheEncodedBytesAndTheId()
    {
        // This is the MD5 of "abcd", so the id is appended to the bytes before hashing.
        Assert.Equal("e2fc714c4727ee9395f324cd2e7f331f", SignTools.getMD5Byte("ab"u8.ToArray(), "cd"));
        // XOR with zeros yields the key itself, which starts again when it is used up: k, e, k.
        Assert.Equal("kek"u8.ToArray(), SignTools.simple_xor(new byte[3], "ke"));
    }

    /// <summary>
    /// Bodies are decoded with the key: 0x08 ^ 'k' is 'c' and 0x0e ^ 'e' is 'k', hence "ck". A
    /// status other than 200 reaches the caller as the code without a body, and a redirect isn't
    /// followed. Answers that are cut off, too long or not HTTP become NoAnswer.
    /// </summary>
    [Theory]
    [InlineData("HTTP/1.1 200 OK\r\ncontent-length: 2\r\n\r\n\x08\x0e", Reply.Success, "ck")]
    [InlineData("HTTP/1.1 200 OK\r\ncontent-length: 0\r\n\r\n", Reply.NoData, "")]
    [InlineData("HTTP/1.1 721 Gone\r\ncontent-length: 2\r\n\r\nxx", 721, null)]
    [InlineData("HTTP/1.1 204 Nothing\r\n\r\n", 204, null)]
    [InlineData("HTTP/1.1 302 There\r\nlocation: /\r\ncontent-length: 0\r\n\r\n", 302, null)]
    [InlineData("HTTP/1.1 200 OK\r\ncontent-length: 20\r\n\r\ncut", Reply.NoAnswer, null)]
    [InlineData("HTTP/1.1 200 OK\r\ncontent-length: 99999999\r\n\r\n", Reply.NoAnswer, null)]
    [InlineData("nonsense", Reply.NoAnswer, null)]
    [InlineData("", Reply.NoAnswer, null)]
    public void EveryAnswerReachesTheCallerOnce(string answer, int code, string? body)
    {
        using var host = new Host(new());
        using var service = new TcpListener(IPAddress.Loopback, 0);
        service.Start();
        string request = "";
        var serviceThread = new Thread(() =>
        {
            using var client = service.AcceptTcpClient();
            byte[] buffer = new byte[4096];
            // The request has no body, so it is complete at the blank line after the headers.
            while (!request.Contains("\r\n\r\n"))
            {
                int length = client.GetStream().Read(buffer);
                request += Encoding.Latin1.GetString(buffer, 0, length);
            }
            client.GetStream().Write(Encoding.Latin1.GetBytes(answer));
        });
        serviceThread.Start();
        var replies = new List<Reply>();
        host.Service<ServiceHttp>().Post(host.World, Envelope.GuildPrefix, $"http://{service.LocalEndpoint}/v2/x", Key, [], replies.Add);
        // Post itself must not call back; the reply comes in a later frame.
        Assert.Empty(replies);
        WaitFor(host, () => replies.Count > 0);
        // Once the thread has ended, its text in "request" can be read here.
        serviceThread.Join();
        // Leaves time for a second reply, which must not come.
        Thread.Sleep(20);
        host.RunFrame(0.01f);
        var reply = Assert.Single(replies);
        Assert.Equal(code, reply.Code);
        Assert.Equal(body, reply.Body is null ? null : Encoding.Latin1.GetString(reply.Body));
        Assert.Contains("POST /v2/x", request);
        Assert.Contains("x-guild-bid: key", request);
        // The signature of an empty body is empty, and the space after the colon may be missing.
        Assert.Matches("x-guild-sn: ?\r\n", request);
    }

    [Fact]
    public void InvalidRequestsAreRefusedWithAnAnswer()
    {
        using var host = new Host(new());
        var destroyed = host.World.Add(new Node("destroyed"));
        destroyed.Destroy();
        var codes = new List<int>();
        Post(null, "https://localhost/", Key);
        Post(destroyed, "https://localhost/", Key);
        Post(host.World, "https://localhost/", "");
        Post(host.World, "http://example.org/", Key);
        Post(host.World, "no address", Key);
        // One frame delivers all five refusals, in the order of the calls. Plain HTTP is refused
        // here for another host, although the test above uses it with the loopback address.
        host.RunFrame(0.01f);
        Assert.Equal([Reply.OwnerDestroyed, Reply.OwnerDestroyed, Reply.NoAnswer, Reply.NoAnswer, Reply.NoAnswer], codes);

        void Post(Node? runner, string url, string key) =>
            host.Service<ServiceHttp>().Post(runner, Envelope.GuildPrefix, url, key, [], reply => codes.Add(reply.Code));
    }

    /// <summary>
    /// Gives up after a minute without failing, so the caller must check the result itself.
    /// </summary>
    static void WaitFor(Host host, Func<bool> condition)
    {
        var end = DateTime.Now.AddMinutes(1);
        while (!condition() && DateTime.Now < end)
        {
            host.RunFrame(0.01f);
            Thread.Sleep(1);
        }
    }
}
