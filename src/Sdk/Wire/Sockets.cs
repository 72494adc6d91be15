/*
 * Makes connecting all or nothing: the caller gets the socket connected, or gets the exception
 * with the socket already closed.
 */
using System.Net;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Sdk;

static class Sockets
{
    /// <summary>Connects a new socket. Disposes it if that fails.</summary>
    public static async ValueTask<Socket> LeadTo(this Socket line, EndPoint to, CancellationToken end)
    {
        try
        {
            await line.ConnectAsync(to, end);
            return line;
        }
        catch
        {
            // Cancellation through the token also ends up here.
            line.Dispose();
            throw;
        }
    }
}
