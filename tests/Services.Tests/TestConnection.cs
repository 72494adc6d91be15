using System.Net.Sockets;
using Com.Calvaro.Guild.P;
using Google.Protobuf;
using Tumbletray.Sdk;

namespace Tumbletray.Services.Tests;

/// <summary>A player's connection to the message socket.</summary>
sealed class TestConnection : IDisposable
{
    readonly TcpClient client = new() { NoDelay = true, ReceiveTimeout = 10_000 };
    readonly string user, team;

    public TestConnection(TestServices services, string user, string team)
    {
        this.user = user;
        this.team = team;
        client.Connect("127.0.0.1", services.SocketPort);
        SendPackage(SocketConfigs.PACKAGE_TYPE_SIGN_IN, new SignIn { AppKey = TestServices.Key, GroupId = team, UserId = user });
    }

    void SendPackage(uint type, IMessage? data = null)
    {
        byte[] package = new Package { Type = type, Data = data?.ToByteString() ?? ByteString.Empty }.ToByteArray();
        client.GetStream().Write([(byte)(package.Length >> 8), (byte)package.Length, .. package]);
    }

    /// <summary>Sends a heartbeat, which the service answers with another one.</summary>
    public void SendHeartbeat() => SendPackage(SocketConfigs.PACKAGE_TYPE_HEARTBEAT);

    /// <summary>Waits until the service has signed the player in. Only after that it passes on the messages of others.</summary>
    public void WaitUntilSignedIn()
    {
        SendHeartbeat();
        NextPackage(SocketConfigs.PACKAGE_TYPE_HEARTBEAT);
    }

    /// <summary>Sends a message to the team.</summary>
    /// <param name="type">The type of the message, such as <see cref="Messages.ChatText"/>.</param>
    /// <returns>The message's ID.</returns>
    public string Send(uint type, string content, string? id = null)
    {
        id ??= Guid.NewGuid().ToString();
        SendPackage(SocketConfigs.PACKAGE_TYPE_MESSAGE, new Message
        {
            AppKey = TestServices.Key, Mid = id, Fid = user, Tid = team, GuildId = team, Type = type, Content = content,
        });
        return id;
    }

    /// <summary>Waits for the next package. Returns null if the service has closed the connection.</summary>
    public Package? ReadPackage()
    {
        try
        {
            byte[] length = new byte[2];
            client.GetStream().ReadExactly(length);
            byte[] bytes = new byte[length[0] << 8 | length[1]];
            client.GetStream().ReadExactly(bytes);
            return Package.Parser.ParseFrom(bytes);
        }
        catch (IOException e) when (e.InnerException is not SocketException { SocketErrorCode: SocketError.TimedOut or SocketError.WouldBlock })
        {
            return null;
        }
    }

    /// <summary>Waits for the next package of one of these types and skips others.</summary>
    Package NextPackage(params uint[] types)
    {
        while (true)
        {
            var package = ReadPackage();
            Assert.NotNull(package);
            if (types.Contains(package.Type)) return package;
        }
    }

    /// <summary>Waits for the next confirmation that the service has received a message.</summary>
    public MessageReply NextReply() => MessageReply.Parser.ParseFrom(NextPackage(SocketConfigs.PACKAGE_TYPE_MESSAGE_REPLY).Data);

    /// <summary>Waits for the next message of this type and skips others.</summary>
    public Message NextMessage(uint type)
    {
        while (true)
        {
            var package = NextPackage(
                SocketConfigs.PACKAGE_TYPE_MESSAGE, SocketConfigs.PACKAGE_TYPE_MESSAGE_ONE, SocketConfigs.PACKAGE_TYPE_SYSTEM_MESSAGE);
            var message = Message.Parser.ParseFrom(package.Data);
            if (message.Type == type) return message;
        }
    }

    public void Dispose() => client.Dispose();
}
