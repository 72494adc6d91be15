using System.Buffers.Binary;
using System.Threading;
using System.Threading.Channels;
using Com.Calvaro.Guild.P;
using Google.Protobuf;

namespace Tumbletray.Services;

/// <summary>The connections to the message socket. Can be used from all threads.</summary>
sealed class Connections
{
    readonly Lock gate = new();
    readonly List<PlayerConnection> connections = [];

    public int Count
    {
        get
        {
            lock (gate) return connections.Count;
        }
    }

    public void Add(PlayerConnection connection)
    {
        lock (gate) connections.Add(connection);
    }

    public void Remove(PlayerConnection connection)
    {
        lock (gate) connections.Remove(connection);
    }

    /// <summary>Stops sending a team's messages to a player who has left it, even if the connection stays open.</summary>
    public void RemoveFromTeam(string user, string team)
    {
        lock (gate) connections.RemoveAll(connection => connection.User == user && connection.Team == team);
    }

    /// <summary>Returns the ids of all teams with a connected player.</summary>
    public List<string> ConnectedTeams()
    {
        lock (gate) return [.. connections.Select(connection => connection.Team).Distinct()];
    }

    public bool Any(Predicate<PlayerConnection> condition)
    {
        lock (gate) return connections.Exists(condition);
    }

    public void SendToTeam(string team, IMessage message, uint packageType, string? except = null) =>
        Send(connection => connection.Team == team && connection.User != except, message, packageType);

    public void SendToPlayer(string user, IMessage message, uint packageType) =>
        Send(connection => connection.User == user, message, packageType);

    void Send(Predicate<PlayerConnection> condition, IMessage message, uint packageType)
    {
        List<PlayerConnection> recipients;
        lock (gate) recipients = connections.FindAll(condition);
        if (recipients.Count == 0) return;
        byte[] frame = PlayerConnection.CreateFrame(packageType, message.ToByteString());
        foreach (var connection in recipients) connection.Send(frame);
    }
}

/// <summary>
/// One player's connection. If the player reads slowly, messages wait in a queue. If the queue is full, the connection is closed.
/// </summary>
sealed class PlayerConnection(string user, string team, Action close)
{
    readonly Channel<byte[]> sendQueue = Channel.CreateBounded<byte[]>(500);

    public string User => user;

    public string Team => team;

    public ChannelReader<byte[]> SendQueue => sendQueue.Reader;

    public void Send(byte[] frame)
    {
        if (!sendQueue.Writer.TryWrite(frame)) close();
    }

    /// <summary>Returns a package with its length in front: two bytes, high byte first.</summary>
    public static byte[] CreateFrame(uint type, ByteString data)
    {
        var package = new Package { Type = type, Data = data };
        int length = package.CalculateSize();
        byte[] frame = new byte[length + 2];
        BinaryPrimitives.WriteUInt16BigEndian(frame, (ushort)length);
        package.WriteTo(frame.AsSpan(2));
        return frame;
    }
}
