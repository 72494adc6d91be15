using System.Net;
using System.Net.Sockets;
using Com.Calvaro.Guild.P;
using Google.Protobuf;

namespace Tumbletray.Sdk.Tests;

/// <summary>A fake message server that does what the test says, and a player whose team "t" chats there.</summary>
sealed class FakeMessageServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    NetworkStream stream = null!;

    /// <param name="service">The address of the HTTP service, if the test needs one.</param>
    public FakeMessageServer(string service = "")
    {
        listener.Start();
        Player = new("me", new("key", false) { HOST_RELEASE = service });
        Player.Run(() =>
        {
            QZGuildAgent.setSociketIP("localhost");
            QZGuildAgent.setSociketPORT(((IPEndPoint)listener.LocalEndpoint).Port);
            QZGuildAgent.setMyGuild(new() { Id = "t" });
            QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_MEMBER);
        });
    }

    public TestPlayer Player { get; }

    /// <summary>Creates a server to which the player is connected.</summary>
    public static FakeMessageServer StartWithPlayer(string service = "")
    {
        var server = new FakeMessageServer(service);
        server.ConnectPlayer();
        return server;
    }

    public void ConnectPlayer()
    {
        var accepted = listener.AcceptTcpClientAsync();
        Player.Connect();
        stream = accepted.GetAwaiter().GetResult().GetStream();
        stream.ReadTimeout = 120_000;
        var signIn = SignIn.Parser.ParseFrom(ReadPackage(SocketConfigs.PACKAGE_TYPE_SIGN_IN));
        Assert.Equal(new SignIn { AppKey = "key", Platform = 2, GroupId = "t", UserId = "me" }, signIn);
    }

    /// <summary>Reads packages until one has this type, and returns its data.</summary>
    public ByteString ReadPackage(uint type)
    {
        while (true)
        {
            byte[] length = new byte[2];
            stream.ReadExactly(length);
            byte[] bytes = new byte[length[0] << 8 | length[1]];
            stream.ReadExactly(bytes);
            var package = Package.Parser.ParseFrom(bytes);
            if (package.Type == type) return package.Data;
        }
    }

    public Message ReadMessage() => Message.Parser.ParseFrom(ReadPackage(SocketConfigs.PACKAGE_TYPE_MESSAGE));

    /// <summary>Puts the length in front of a package, as it is sent.</summary>
    public static byte[] AddLength(byte[] package) => [(byte)(package.Length >> 8), (byte)package.Length, .. package];

    public static byte[] CreatePackage(uint type, IMessage data) => new Package { Type = type, Data = data.ToByteString() }.ToByteArray();

    /// <summary>Returns the bytes with which a text message from Ann arrives.</summary>
    public static byte[] TextFromAnn(string text) => AddLength(CreatePackage(
        SocketConfigs.PACKAGE_TYPE_MESSAGE, new Message { Type = 1, Mid = text, Fid = "ann", Tid = "t", Content = text, Ctime = 1000 }));

    public void Write(params byte[] bytes) => stream.Write(bytes);

    public void SendPackage(uint type, IMessage data) => Write(AddLength(CreatePackage(type, data)));

    public void Acknowledge(Message message) => SendPackage(
        SocketConfigs.PACKAGE_TYPE_MESSAGE_REPLY, new MessageReply { Mid = message.Mid, Ctime = 2000, Type = message.Type });

    public void Disconnect() => stream.Close();

    public void StopListening() => listener.Stop();

    public void Dispose()
    {
        Player.Dispose();
        listener.Dispose();
    }
}
