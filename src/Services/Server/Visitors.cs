using System.Diagnostics;
using System.Globalization;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Microsoft.AspNetCore.Http;

namespace Tumbletray.Services;

/// <summary>
/// The games that use the services. Each keeps one request open for as long as it runs, so that its end is noticed however it
/// comes, and tells in it what time it is there.
/// </summary>
sealed class Visitors(Town town)
{
    public const string Path = "/local/stay";

    /// <summary>The game's clock and this machine's never agree to the second.</summary>
    static readonly TimeSpan sameTime = TimeSpan.FromSeconds(2);

    int staying;
    long seen = Stopwatch.GetTimestamp();

    public void Seen() => Volatile.Write(ref seen, Stopwatch.GetTimestamp());

    public bool AreGone => town.Settings.Patience is { } patience && Volatile.Read(ref staying) == 0 && town.Lines.Count == 0
        && Stopwatch.GetElapsedTime(Volatile.Read(ref seen)) > patience;

    /// <param name="time">The game's time in Unix milliseconds, as text.</param>
    public async Task Welcome(HttpContext visitor, byte[] time, CancellationToken end)
    {
        if (!long.TryParse(Encoding.ASCII.GetString(time), NumberStyles.Integer, CultureInfo.InvariantCulture, out long milliseconds)
            || milliseconds is < 0 or > 4_000_000_000_000) throw new Refusal(Refusal.BadRequest);
        var apart = DateTimeOffset.FromUnixTimeMilliseconds(milliseconds) - town.Clock.Now;
        if (apart.Duration() > sameTime) town.Clock.Offset += apart;
        Interlocked.Increment(ref staying);
        try
        {
            Journal.Line($"A game has come; its time is {town.Clock.Now:u}");
            await visitor.Response.StartAsync(end);
            await Task.Delay(Timeout.Infinite, CancellationTokenSource.CreateLinkedTokenSource(visitor.RequestAborted, end).Token).ContinueWith(_ => { }, TaskScheduler.Default);
        }
        finally
        {
            Interlocked.Decrement(ref staying);
            Seen();
            Journal.Line("A game has gone");
        }
    }
}
