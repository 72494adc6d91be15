using System.Buffers.Binary;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Channels;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf;
using Channel = System.Threading.Channels.Channel; // The engine has a class of this name, too.

namespace Tumbletray.Sdk;

/// <summary>
/// A connection that sends and receives packages. Each package follows its length, which is two bytes in big-endian order.
/// </summary>
sealed class PackageConnection(Socket socket) : IDisposable
{
    readonly Channel<byte[]> sendQueue = Channel.CreateUnbounded<byte[]>();

    /// <exception cref="Exception">The host is unknown, refuses the connection or doesn't answer in time.</exception>
    public static async Task<PackageConnection> Open(ServiceHttp http, string host, int port, int timeoutMilliseconds)
    {
        using var timeout = new CancellationTokenSource(timeoutMilliseconds);
        // Services on this machine have one socket for requests and one for messages.
        return new(await http.Connect(new(host, port), selectLocalSocket: static local => local.MessageSocket, timeout.Token));
    }

    /// <summary>
    /// Queues a package for sending and returns at once. Returns false if the package is too long or the connection is closed.
    /// </summary>
    public bool Send(Package package)
    {
        int length = package.CalculateSize();
        if (length > ushort.MaxValue) return false;
        byte[] frame = new byte[length + 2];
        BinaryPrimitives.WriteUInt16BigEndian(frame, (ushort)length);
        package.WriteTo(frame.AsSpan(2));
        return sendQueue.Writer.TryWrite(frame);
    }

    /// <summary>Sends and receives packages until either side closes the connection.</summary>
    /// <param name="onPackage">Called on a background thread for one package at a time.</param>
    public async Task SendAndReceive(Func<Package, Task> onPackage)
    {
        var sending = SendAll();
        try
        {
            await ReceiveAll(onPackage);
        }
        finally
        {
            Dispose();
            await sending;
        }
    }

    public void Dispose()
    {
        sendQueue.Writer.TryComplete();
        socket.Dispose();
    }

    async Task SendAll()
    {
        try
        {
            await foreach (byte[] frame in sendQueue.Reader.ReadAllAsync())
                for (int sent = 0; sent < frame.Length;) sent += await socket.SendAsync(frame.AsMemory(sent));
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            Dispose();
        }
    }

    async Task ReceiveAll(Func<Package, Task> onPackage)
    {
        using var stream = new BufferedStream(new NetworkStream(socket));
        byte[] header = new byte[2];
        while (true)
        {
            await stream.ReadExactlyAsync(header);
            byte[] frame = new byte[BinaryPrimitives.ReadUInt16BigEndian(header)];
            await stream.ReadExactlyAsync(frame);
            await onPackage(Parse(frame));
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
