using System.Buffers;
using System.Threading;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf;
using Microsoft.AspNetCore.Connections;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>
/// The live connection of a player to the team. After signing in, the player receives what the other members write. Invalid data closes the
/// connection; the games connect again by themselves.
/// </summary>
sealed class MessageSocket(Backend backend) : ConnectionHandler
{
    // Package types

    const uint SignIn = SocketConfigs.PACKAGE_TYPE_SIGN_IN, Heartbeat = SocketConfigs.PACKAGE_TYPE_HEARTBEAT,
        Reply = SocketConfigs.PACKAGE_TYPE_MESSAGE_REPLY, ToPlayer = SocketConfigs.PACKAGE_TYPE_MESSAGE_ONE;

    public const uint ToTeam = SocketConfigs.PACKAGE_TYPE_MESSAGE, SystemNotice = SocketConfigs.PACKAGE_TYPE_SYSTEM_MESSAGE;

    /// <summary>The games send a heartbeat once a minute.</summary>
    static readonly TimeSpan silenceTimeout = TimeSpan.FromMinutes(3.5);

    static readonly TimeSpan signInTimeout = TimeSpan.FromSeconds(10);

    static readonly byte[] heartbeatFrame = PlayerConnection.CreateFrame(Heartbeat, ByteString.Empty);

    public override async Task OnConnectedAsync(ConnectionContext connection)
    {
        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(connection.ConnectionClosed);
        timeout.CancelAfter(signInTimeout);
        PlayerConnection? player = null;
        var sending = Task.CompletedTask;
        try
        {
            while (await ReadPackage(connection, timeout.Token) is { } package)
            {
                if (player is not null) Handle(player, package);
                else if (package.Type == SignIn && TrySignIn(package, connection) is { } signedIn)
                {
                    player = signedIn;
                    sending = SendAll(player, connection);
                    ServiceLog.Info($"{player.User} has connected to team {player.Team}");
                }
                else return;
                timeout.CancelAfter(silenceTimeout);
            }
        }
        catch (Exception e) when (e is OperationCanceledException or IOException or InvalidProtocolBufferException or RefusalException)
        {
            if (e is InvalidProtocolBufferException or RefusalException) ServiceLog.Info($"{player?.User ?? "An unknown player"} is disconnected: {e.Message}");
        }
        finally
        {
            if (player is not null) backend.Connections.Remove(player);
            connection.Abort();
            await sending;
        }
    }

    /// <returns>The next package, or null if the connection has ended.</returns>
    static async ValueTask<Package?> ReadPackage(ConnectionContext connection, CancellationToken timeout)
    {
        while (true)
        {
            var read = await connection.Transport.Input.ReadAsync(timeout);
            var bytes = read.Buffer;
            if (TakePackage(ref bytes) is { } package)
            {
                connection.Transport.Input.AdvanceTo(bytes.Start);
                return package;
            }
            connection.Transport.Input.AdvanceTo(bytes.Start, bytes.End);
            if (read.IsCompleted) return null;
        }
    }

    /// <summary>Removes the first package from the bytes and returns it; null if it isn't complete yet.</summary>
    static Package? TakePackage(ref ReadOnlySequence<byte> bytes)
    {
        var reader = new SequenceReader<byte>(bytes);
        if (!reader.TryReadBigEndian(out short signedLength)) return null;
        int length = (ushort)signedLength;
        if (reader.Remaining < length) return null;
        var frame = bytes.Slice(sizeof(ushort), length);
        bytes = bytes.Slice(frame.End);
        return Package.Parser.ParseFrom(frame);
    }

    PlayerConnection? TrySignIn(Package package, ConnectionContext connection)
    {
        var signIn = Com.Calvaro.Guild.P.SignIn.Parser.ParseFrom(package.Data);
        if (!backend.Settings.Keys.Contains(signIn.AppKey) || signIn.GroupId == "") return null;
        // All in one transaction. Otherwise a player who is removed at this moment would keep receiving messages.
        return backend.InTransaction(() =>
        {
            if (backend.Players.AcceptSignIn(signIn.UserId).GuildId != signIn.GroupId) return null;
            var player = new PlayerConnection(signIn.UserId, signIn.GroupId, connection.Abort);
            backend.AfterCommit(() => backend.Connections.Add(player));
            return player;
        });
    }

    void Handle(PlayerConnection player, Package package)
    {
        if (package.Type == Heartbeat) player.Send(heartbeatFrame);
        if (package.Type is not (ToTeam or ToPlayer)) return;
        var message = Routes.ParserOf<Message>().ParseFrom(package.Data);
        backend.InTransaction(() =>
        {
            bool isToTeam = package.Type == ToTeam;
            if (!MaySend(player, message, isToTeam)) throw new RefusalException(Refusal.NotAllowed);
            // A game that has received no reply sends its message again.
            bool isNew = backend.Messages.Store(message);
            if (isNew) backend.Simulation.OnChatMessage(message);
            backend.AfterCommit(() =>
            {
                var reply = new MessageReply { Mid = message.Mid, Ctime = message.Ctime, Type = message.Type };
                player.Send(PlayerConnection.CreateFrame(Reply, reply.ToByteString()));
                if (!isNew) return;
                if (isToTeam) backend.Connections.SendToTeam(player.Team, message, ToTeam, except: player.User);
                else backend.Connections.SendToPlayer(message.Tid, message, ToPlayer);
            });
        });
    }

    /// <summary>
    /// Whether the message is the player's own, and for the player's team or another member of it. Fid is the id of the sender, Tid that of the
    /// recipient.
    /// </summary>
    bool MaySend(PlayerConnection player, Message message, bool isToTeam)
    {
        bool isOwn = message.Fid == player.User && message.GuildId == player.Team && backend.Settings.Keys.Contains(message.AppKey);
        if (!isOwn || !Messages.MayUseSocket(message)) return false;
        // The player may have left the team since signing in.
        if (backend.Players.Get(player.User).GuildId != player.Team) return false;
        return isToTeam ? message.Tid == player.Team : backend.Players.Get(message.Tid).GuildId == player.Team;
    }

    static async Task SendAll(PlayerConnection player, ConnectionContext connection)
    {
        try
        {
            await foreach (byte[] frame in player.SendQueue.ReadAllAsync(connection.ConnectionClosed))
                await connection.Transport.Output.WriteAsync(frame);
        }
        catch (Exception e) when (e is OperationCanceledException or IOException or InvalidOperationException)
        {
            // The connection is closed, so there is nothing left to do.
        }
    }
}
