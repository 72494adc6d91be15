using System.Net.Sockets;
using System.Threading;
using System.Threading.Channels;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf;
using Channel = System.Threading.Channels.Channel;

namespace Tumbletray.Sdk;

/// <summary>
/// A connection that sends and receives packages. Each package follows its length, which is two bytes in big-endian order.
/// </summary>
sealed class PackageLine(Socket socket) : IDisposable
{
    readonly Channel<byte[]> waiting = Channel.CreateUnbounded<byte[]>();

    /// <exception cref="Exception">The host is unknown, refuses the connection or doesn't answer in time.</exception>
    public static async Task<PackageLine> Open(ServiceHttp way, string host, int port, int milliseconds)
    {
        using var patience = new CancellationTokenSource(milliseconds);
        return new(await way.Connect(new(host, port), static door => door.Line, patience.Token));
    }

    /// <summary>
    /// Queues a package for sending and returns at once. Returns false if the package is too long or the connection is closed.
    /// </summary>
    public bool Send(Package package)
    {
        int length = package.CalculateSize();
        if (length > ushort.MaxValue) return false;
        byte[] frame = new byte[length + 2];
        (frame[0], frame[1]) = ((byte)(length >> 8), (byte)length);
        package.WriteTo(frame.AsSpan(2));
        return waiting.Writer.TryWrite(frame);
    }

    /// <summary>Sends and receives packages until either side closes the connection.</summary>
    /// <param name="hear">Called on a background thread for one package at a time.</param>
    public async Task Carry(Func<Package, Task> hear)
    {
        var writing = Write();
        try
        {
            await Read(hear);
        }
        finally
        {
            Dispose();
            await writing;
        }
    }

    public void Dispose()
    {
        waiting.Writer.TryComplete();
        socket.Dispose();
    }

    async Task Write()
    {
        try
        {
            await foreach (byte[] frame in waiting.Reader.ReadAllAsync())
                for (int sent = 0; sent < frame.Length;) sent += await socket.SendAsync(frame.AsMemory(sent));
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            Dispose();
        }
    }

    async Task Read(Func<Package, Task> hear)
    {
        using var stream = new BufferedStream(new NetworkStream(socket));
        byte[] head = new byte[2];
        while (true)
        {
            await stream.ReadExactlyAsync(head);
            byte[] frame = new byte[head[0] << 8 | head[1]];
            await stream.ReadExactlyAsync(frame);
            await hear(Parse(frame));
        }
    }

    /// <summary>Returns an empty package if the data can't be read. It still counts as a sign of life.</summary>
    static Package Parse(byte[] frame)
    {
        try
        {
            return Package.Parser.ParseFrom(frame);
        }
        catch (InvalidProtocolBufferException e)
        {
            Log.Warning("online", $"A package can't be read: {e.Message}");
            return new();
        }
    }
}
