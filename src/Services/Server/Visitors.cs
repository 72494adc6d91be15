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
sealed class Visitors(Town town)
{
    public const string Path = "/local/stay";

    /// <summary>Smaller differences between the game's clock and this machine's are ignored.</summary>
    static readonly TimeSpan sameTime = TimeSpan.FromSeconds(2);

    int staying;
    long seen = Stopwatch.GetTimestamp();

    public void Seen() => Volatile.Write(ref seen, Stopwatch.GetTimestamp());

    public bool AreGone => town.Settings.Patience is { } patience && Volatile.Read(ref staying) == 0 && town.Lines.Count == 0
        && Stopwatch.GetElapsedTime(Volatile.Read(ref seen)) > patience;

    /// <param name="message">The game's time in Unix milliseconds and the player's id, as text.</param>
    /// <param name="proof">The player's proof of identity. If the services listen on the player's own sockets, it replaces the stored one,
    /// because a damaged save can have lost that.</param>
    public async Task Welcome(HttpContext visitor, byte[] message, string proof, CancellationToken end)
    {
        string[] words = Encoding.ASCII.GetString(message).Split(' ');
        bool isNumber = long.TryParse(words[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out long milliseconds);
        if (!isNumber || milliseconds is < 0 or > ServiceClock.Latest * 1000) throw new Refusal(Refusal.BadRequest);
        if (town.Settings.Door is not null && words.Length > 1) town.Do(() => town.People.Trust(words[1], proof));
        var apart = DateTimeOffset.FromUnixTimeMilliseconds(milliseconds) - town.Clock.Now;
        if (apart.Duration() > sameTime) town.Clock.Offset += apart;
        Interlocked.Increment(ref staying);
        try
        {
            Journal.Line($"A game has come; its time is {town.Clock.Now:u}");
            await visitor.Response.StartAsync(end);
            // Without this the game would get no response while it is running.
            await visitor.Response.Body.FlushAsync(end);
            using var either = CancellationTokenSource.CreateLinkedTokenSource(visitor.RequestAborted, end);
            await Task.Delay(Timeout.Infinite, either.Token).ContinueWith(_ => { }, TaskScheduler.Default);
        }
        finally
        {
            Interlocked.Decrement(ref staying);
            Seen();
            Journal.Line("A game has gone");
        }
    }
}
