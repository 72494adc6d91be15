using System.Diagnostics;

namespace Tumbletray.Services;

/// <summary>The log of the services: one line per request with its result and duration. Never contains texts of players, or keys.</summary>
static class Journal
{
    /// <summary>Whether everything is logged, or only warnings. Services that a game has started have no reader for the rest.</summary>
    public static bool TellsAll { get; set; }

    public static void Request(string path, int code, long bytes, long start)
    {
        if (TellsAll) Write(Console.Out, $"{path,-32} {code} {bytes,7} bytes {Stopwatch.GetElapsedTime(start).TotalMilliseconds,7:0.00} ms");
    }

    public static void Line(string text)
    {
        if (TellsAll) Write(Console.Out, text);
    }

    public static void Warning(string text) => Write(Console.Error, text);

    /// <summary>Writes the time only if no game reads this. A game's own log adds the time and counts repeated lines.</summary>
    static void Write(TextWriter to, string text) => to.WriteLine(TellsAll ? $"{DateTime.Now:HH:mm:ss.fff}  {text}" : text);
}
