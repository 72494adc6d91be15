/*
 * Speaks the message socket's protocol as one player: each package is a two-byte length, high byte
 * first, followed by a protobuf Package. The constructor connects and sends the sign-in, which has
 * to come before other packages. Next and Hear take packages from the same stream through Read and
 * drop what doesn't match, so a test has to wait for packages in the order in which they arrive.
 */
using System.Net.Sockets;
using Com.Calvaro.Guild.P;
using Google.Protobuf;

namespace Tumbletray.Services.Tests;

/// <summary>A player's connection to the message socket.</summary>
sealed class TestLine : IDisposable
{
    readonly TcpClient client = new() { NoDelay = true, ReceiveTimeout = 10_000 };
    readonly string user, team;

    public TestLine(TestServices services, string user, string team, string key = TestServices.Key)
    {
        this.user = user;
        this.team = team;
        client.Connect("127.0.0.1", services.SocketPort);
        Write(1, new SignIn { AppKey = key, GroupId = team, UserId = user });
    }

    public void Write(uint type, IMessage? data = null)
    {
        byte[] package = new Package { Type = type, Data = data?.ToByteString() ?? ByteString.Empty }.ToByteArray();
        // A package of 300 bytes gets the head 1, 44, as 300 = 1 * 256 + 44. Two bytes allow for
        // at most 65,535.
        client.GetStream().Write([(byte)(package.Length >> 8), (byte)package.Length, .. package]);
    }

    /// <returns>The message's ID.</returns>
    public string Say(uint type, string content, string? to = null, string? id = null)
    {
        id ??= Guid.NewGuid().ToString();
        // Without a recipient the message goes out in package type 4 with the team as Tid,
        // otherwise in type 6 with the recipient.
        Write(to is null ? 4u : 6u, new Message
        {
            AppKey = TestServices.Key, Mid = id, Fid = user, Tid = to ?? team, GuildId = team, Type = type, Content = content,
        });
        return id;
    }

    /// <summary>Waits for the next package. Returns null if the service has closed the connection.</summary>
    public Package? Read()
    {
        try
        {
            byte[] head = new byte[2];
            client.GetStream().ReadExactly(head);
            byte[] body = new byte[head[0] << 8 | head[1]];
            client.GetStream().ReadExactly(body);
            return Package.Parser.ParseFrom(body);
        }
        catch (IOException e) when (e.InnerException is not SocketException { SocketErrorCode: SocketError.TimedOut or SocketError.WouldBlock })
        {
            // A closed connection ends up here, because the EndOfStreamException of ReadExactly is
            // an IOException. A timeout after 10 seconds of silence doesn't match the filter and
            // is thrown, so silence isn't taken for a closed connection.
            return null;
        }
    }

    /// <summary>Waits for the next package of this type and skips others.</summary>
    public Package Next(uint type)
    {
        while (true)
        {
            var package = Read();
            Assert.NotNull(package);
            if (package.Type == type) return package;
        }
    }

    /// <summary>Waits for the next message of this type and skips others.</summary>
    public Message Hear(uint type)
    {
        while (true)
        {
            var package = Read();
            Assert.NotNull(package);
            if (package.Type is not (4 or 6 or 100)) continue;
            if (Message.Parser.ParseFrom(package.Data) is var message && message.Type == type) return message;
        }
    }

    public void Dispose() => client.Dispose();
}
