/*
 * Gives the caller a connected socket to own, or an exception with nothing left open.
 */
using System.Net;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Sdk;

static class SocketExtensions
{
    /// <summary>Connects a new socket. Disposes it if that fails.</summary>
    public static async ValueTask<Socket> ConnectOrDispose(this Socket socket, EndPoint endPoint, CancellationToken cancellation)
    {
        try
        {
            await socket.ConnectAsync(endPoint, cancellation);
            return socket;
        }
        catch
        {
            // ServiceHttp.Connect keeps no reference to the socket, so nobody else could close it
            // after a failure or cancellation.
            socket.Dispose();
            throw;
        }
    }
}
