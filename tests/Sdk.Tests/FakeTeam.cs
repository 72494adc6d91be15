/*
 * Listens on a free loopback port and gives that port to the SDK of a TestPlayer, so that a test
 * can play the server byte by byte. Connected must run before a test reads or writes, because it
 * sets the stream that those methods share. Pack builds a package, Frame puts its length in front
 * and Write sends the bytes, so a test can send a spoiled or split package on purpose.
 */
using System.Net;
using System.Net.Sockets;
using Com.Calvaro.Guild.P;
using Google.Protobuf;

namespace Tumbletray.Sdk.Tests;

/// <summary>A fake message server that does what the test says, and a player whose team "t" chats there.</summary>
sealed class FakeTeam : IDisposable
{
    readonly TcpListener server = new(IPAddress.Loopback, 0);
    NetworkStream line = null!;

    /// <param name="service">The address of the HTTP service, if the test needs one.</param>
    public FakeTeam(string service = "")
    {
        server.Start();
        Player = new("me", new("key", false) { HOST_RELEASE = service });
        Player.Run(() =>
        {
            QZGuildAgent.setSociketIP("localhost");
            QZGuildAgent.setSociketPORT(((IPEndPoint)server.LocalEndpoint).Port);
            QZGuildAgent.setMyGuild(new() { Id = "t" });
            QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_MEMBER);
        });
    }

    public TestPlayer Player { get; }

    public FakeTeam Connected()
    {
        // Accepting begins before the player connects and is waited for only afterwards, so one
        // thread can play both sides.
        var accepted = server.AcceptTcpClientAsync();
        Player.Connect();
        line = accepted.GetAwaiter().GetResult().GetStream();
        // A package that never comes ends the test with an exception instead of blocking it
        // forever.
        line.ReadTimeout = 120_000;
        var signIn = SignIn.Parser.ParseFrom(Read(SocketConfigs.PACKAGE_TYPE_SIGN_IN));
        Assert.Equal(("key", 2u, "t", "me"), (signIn.AppKey, signIn.Platform, signIn.GroupId, signIn.UserId));
        return this;
    }

    /// <summary>Reads packages until one has this type, and returns its data.</summary>
    public ByteString Read(uint type)
    {
        while (true)
        {
            byte[] head = new byte[2];
            line.ReadExactly(head);
            // The length comes with its high byte first: 1 and 44 give 1 << 8 | 44 = 300.
            byte[] frame = new byte[head[0] << 8 | head[1]];
            line.ReadExactly(frame);
            if (Package.Parser.ParseFrom(frame) is var package && package.Type == type) return package.Data;
        }
    }

    public Message ReadMessage() => Message.Parser.ParseFrom(Read(SocketConfigs.PACKAGE_TYPE_MESSAGE));

    /// <summary>
    /// The inverse of what Read does: 300 becomes 1 and 44. Two bytes can express at most 65,535.
    /// </summary>
    public static byte[] Frame(byte[] package) => [(byte)(package.Length >> 8), (byte)package.Length, .. package];

    public static byte[] Pack(uint type, IMessage data) => new Package { Type = type, Data = data.ToByteString() }.ToByteArray();

    public static byte[] Text(string text) =>
        Pack(SocketConfigs.PACKAGE_TYPE_MESSAGE, new Message { Type = 1, Mid = text, Fid = "ann", Tid = "t", Content = text, Ctime = 1000 });

    public void Write(params byte[] bytes) => line.Write(bytes);

    public void Acknowledge(Message message) => Write(Frame(Pack(
        SocketConfigs.PACKAGE_TYPE_MESSAGE_REPLY, new MessageReply { Mid = message.Mid, Ctime = 2000, Type = message.Type })));

    public void HangUp() => line.Close();

    public void Close() => server.Stop();

    public void Dispose()
    {
        Player.Dispose();
        server.Dispose();
    }
}
