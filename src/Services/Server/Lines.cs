using System.Threading;
using System.Threading.Channels;
using Com.Calvaro.Guild.P;
using Google.Protobuf;

namespace Tumbletray.Services;

/// <summary>The connections to the message socket. Can be used from all threads.</summary>
sealed class Lines
{
    readonly Lock gate = new();
    readonly List<Line> all = [];

    public int Count
    {
        get
        {
            lock (gate) return all.Count;
        }
    }

    public void Open(Line line)
    {
        lock (gate) all.Add(line);
    }

    public void Close(Line line)
    {
        lock (gate) all.Remove(line);
    }

    /// <summary>Stops sending a team's messages to a player who has left it, even if the connection stays open.</summary>
    public void Leave(string user, string team)
    {
        lock (gate) all.RemoveAll(line => line.User == user && line.Team == team);
    }

    /// <summary>Returns the ids of all teams with a connected player.</summary>
    public List<string> Teams()
    {
        lock (gate) return [.. all.Select(line => line.Team).Distinct()];
    }

    /// <summary>Whether any connection matches.</summary>
    public bool Has(Predicate<Line> whom)
    {
        lock (gate) return all.Exists(whom);
    }

    public void Tell(string team, IMessage message, uint package, string? except = null) =>
        Tell(line => line.Team == team && line.User != except, message, package);

    public void TellOne(string user, IMessage message, uint package) => Tell(line => line.User == user, message, package);

    void Tell(Predicate<Line> whom, IMessage message, uint package)
    {
        List<Line> lines;
        lock (gate) lines = all.FindAll(whom);
        if (lines.Count == 0) return;
        byte[] frame = Line.Frame(package, message.ToByteString());
        foreach (var line in lines) line.Send(frame);
    }
}

/// <summary>
/// One player's connection. If the player reads slowly, messages wait in a queue. If the queue is full, the connection is closed.
/// </summary>
sealed class Line(string user, string team, Action hangUp)
{
    readonly Channel<byte[]> waiting = Channel.CreateBounded<byte[]>(500);

    public string User => user;

    public string Team => team;

    public ChannelReader<byte[]> Waiting => waiting.Reader;

    public void Send(byte[] frame)
    {
        if (!waiting.Writer.TryWrite(frame)) hangUp();
    }

    /// <summary>Returns a package with its length in front: two bytes, high byte first.</summary>
    public static byte[] Frame(uint type, ByteString data)
    {
        var package = new Package { Type = type, Data = data };
        int length = package.CalculateSize();
        byte[] frame = new byte[length + 2];
        (frame[0], frame[1]) = ((byte)(length >> 8), (byte)length);
        package.WriteTo(frame.AsSpan(2));
        return frame;
    }
}
