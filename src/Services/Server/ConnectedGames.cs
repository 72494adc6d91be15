using System.Diagnostics;
using System.Globalization;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Microsoft.AspNetCore.Http;

namespace Tumbletray.Services;

/// <summary>
/// The games that use the services. Each game keeps one request open while it runs, so its end is noticed in any case. The request says
/// what time it is in the game, and who plays.
/// </summary>
sealed class ConnectedGames(Backend backend)
{
    public const string Path = "/local/stay";

    /// <summary>Smaller differences between the game's clock and this machine's are ignored.</summary>
    static readonly TimeSpan clockTolerance = TimeSpan.FromSeconds(2);

    int gameCount;
    long lastRequest = Stopwatch.GetTimestamp();

    public void RestartIdleTimer() => Volatile.Write(ref lastRequest, Stopwatch.GetTimestamp());

    /// <summary>Whether no game has been connected for so long that the services can end.</summary>
    public bool IsIdleTooLong
    {
        get
        {
            // The backend's connections are those to the message socket.
            bool isIdle = Volatile.Read(ref gameCount) == 0 && backend.Connections.Count == 0;
            return isIdle && Stopwatch.GetElapsedTime(Volatile.Read(ref lastRequest)) > backend.Settings.IdleTimeout;
        }
    }

    /// <param name="message">The game's time in Unix milliseconds and the player's id, as text.</param>
    /// <param name="proof">
    /// The player's proof of identity. It replaces the stored one if the services listen on local sockets, which only the player's own games
    /// can open. The game may have lost the old proof with a damaged save.
    /// </param>
    public async Task KeepConnection(HttpContext context, byte[] message, string proof, CancellationToken cancellation)
    {
        string[] parts = Encoding.ASCII.GetString(message).Split(' ');
        bool isNumber = long.TryParse(parts[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out long milliseconds);
        if (!isNumber || milliseconds is < 0 or > ServiceClock.MaxSeconds * 1000) throw new RefusalException(Refusal.BadRequest);
        if (backend.Settings.LocalSockets is not null && parts is [_, var uid, ..]) backend.InTransaction(() => backend.Players.ReplaceProof(uid, proof));
        var difference = DateTimeOffset.FromUnixTimeMilliseconds(milliseconds) - backend.Clock.Now;
        if (difference.Duration() > clockTolerance) backend.Clock.Offset += difference;
        Interlocked.Increment(ref gameCount);
        try
        {
            ServiceLog.Info($"A game has connected; its time is {backend.Clock.Now:u}");
            await context.Response.StartAsync(cancellation);
            // Without this the game would get no response while it is running.
            await context.Response.Body.FlushAsync(cancellation);
            using var disconnected = CancellationTokenSource.CreateLinkedTokenSource(context.RequestAborted, cancellation);
            // Wait until the game disconnects. That cancels the delay, and the empty continuation keeps it from throwing.
            await Task.Delay(Timeout.Infinite, disconnected.Token).ContinueWith(_ => { }, TaskScheduler.Default);
        }
        finally
        {
            Interlocked.Decrement(ref gameCount);
            RestartIdleTimer();
            ServiceLog.Info("A game has disconnected");
        }
    }
}
