using System.Buffers;
using System.Threading;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf;
using Microsoft.AspNetCore.Connections;

namespace Tumbletray.Services;

/// <summary>
/// The live connection of a player to the team. After signing in, the player receives what the other members write. Invalid data closes the
/// connection; the games connect again by themselves.
/// </summary>
sealed class MessageSocket(Town town) : ConnectionHandler
{
    // Package types

    const uint SignIn = 1, Heartbeat = 3, Reply = 5, ToOne = 6;

    public const uint ToTeam = 4, Notice = 100;

    /// <summary>The games send a heartbeat once a minute.</summary>
    static readonly TimeSpan longestSilence = TimeSpan.FromMinutes(3.5);

    static readonly TimeSpan timeToSignIn = TimeSpan.FromSeconds(10);

    static readonly byte[] beat = Line.Frame(Heartbeat, ByteString.Empty);

    public override async Task OnConnectedAsync(ConnectionContext connection)
    {
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(connection.ConnectionClosed);
        silence.CancelAfter(timeToSignIn);
        Line? line = null;
        var sending = Task.CompletedTask;
        try
        {
            while (await Next(connection, silence.Token) is { } package)
            {
                if (line is not null) Hear(line, package);
                else if (package.Type == SignIn && Welcome(package, connection) is { } welcome)
                {
                    line = welcome;
                    sending = SendAll(line, connection);
                    Journal.Line($"{line.User} is on the line, team {line.Team}");
                }
                else return;
                silence.CancelAfter(longestSilence);
            }
        }
        catch (Exception e) when (e is OperationCanceledException or IOException or InvalidProtocolBufferException or Refusal)
        {
            if (e is InvalidProtocolBufferException or Refusal) Journal.Line($"{line?.User ?? "Somebody"} is cut off: {e.Message}");
        }
        finally
        {
            if (line is not null) town.Lines.Close(line);
            connection.Abort();
            await sending;
        }
    }

    /// <returns>The next package, or null if the connection has ended.</returns>
    static async ValueTask<Package?> Next(ConnectionContext connection, CancellationToken silence)
    {
        while (true)
        {
            var read = await connection.Transport.Input.ReadAsync(silence);
            var bytes = read.Buffer;
            if (Cut(ref bytes) is { } package)
            {
                connection.Transport.Input.AdvanceTo(bytes.Start);
                return package;
            }
            connection.Transport.Input.AdvanceTo(bytes.Start, bytes.End);
            if (read.IsCompleted) return null;
        }
    }

    static Package? Cut(ref ReadOnlySequence<byte> bytes)
    {
        var reader = new SequenceReader<byte>(bytes);
        if (!reader.TryRead(out byte high) || !reader.TryRead(out byte low) || reader.Remaining < (high << 8 | low)) return null;
        var frame = bytes.Slice(2, high << 8 | low);
        bytes = bytes.Slice(frame.End);
        return Package.Parser.ParseFrom(frame);
    }

    Line? Welcome(Package package, ConnectionContext connection)
    {
        var who = Com.Calvaro.Guild.P.SignIn.Parser.ParseFrom(package.Data);
        if (!town.Settings.Keys.Contains(who.AppKey) || who.GroupId == "") return null;
        // All in one transaction. Otherwise a player who is removed at this moment would keep receiving messages.
        return town.Do(() =>
        {
            if (town.People.SigningIn(who.UserId).GuildId != who.GroupId) return null;
            var line = new Line(who.UserId, who.GroupId, connection.Abort);
            town.AfterThis(() => town.Lines.Open(line));
            return line;
        });
    }

    void Hear(Line line, Package package)
    {
        if (package.Type == Heartbeat) line.Send(beat);
        if (package.Type is not (ToTeam or ToOne)) return;
        var message = Routes.Clean<Message>().ParseFrom(package.Data);
        town.Do(() =>
        {
            if (message.Fid != line.User || message.GuildId != line.Team || town.People.Get(line.User).GuildId != line.Team
                || !town.Settings.Keys.Contains(message.AppKey) || !Mail.IsTalk(message)
                || (package.Type == ToTeam ? message.Tid != line.Team : town.People.Get(message.Tid).GuildId != line.Team))
                throw new Refusal(Refusal.NotAllowed);
            bool isNew = town.Mail.Store(message);
            if (isNew) town.Life.Heard(message);
            town.AfterThis(() =>
            {
                line.Send(Line.Frame(Reply, new MessageReply { Mid = message.Mid, Ctime = message.Ctime, Type = message.Type }.ToByteString()));
                if (!isNew) return;
                if (package.Type == ToTeam) town.Lines.Tell(line.Team, message, ToTeam, except: line.User);
                else town.Lines.TellOne(message.Tid, message, ToOne);
            });
        });
    }

    static async Task SendAll(Line line, ConnectionContext connection)
    {
        try
        {
            await foreach (byte[] frame in line.Waiting.ReadAllAsync(connection.ConnectionClosed))
                await connection.Transport.Output.WriteAsync(frame);
        }
        catch (Exception e) when (e is OperationCanceledException or IOException or InvalidOperationException)
        {
            // The connection is closed, so there is nothing left to do.
        }
    }
}
