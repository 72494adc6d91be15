using System.Diagnostics;

namespace Tumbletray.Services;

/// <summary>
/// The log, for people to read: one line for each request with what came of it and how long it took. Never what players
/// write, nor keys.
/// </summary>
static class Journal
{
    /// <summary>Without a reader only trouble is worth a line.</summary>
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

    /// <summary>A game that listens writes the time itself, and counts what comes again and again.</summary>
    static void Write(TextWriter to, string text) => to.WriteLine(TellsAll ? $"{DateTime.Now:HH:mm:ss.fff}  {text}" : text);
}
