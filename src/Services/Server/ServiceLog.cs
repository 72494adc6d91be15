using System.Diagnostics;

namespace Tumbletray.Services;

/// <summary>The log of the services: one line per request with its result and duration. Never contains texts of players, or keys.</summary>
static class ServiceLog
{
    /// <summary>Whether everything is logged, or only warnings. Services that a game has started have no reader for the rest.</summary>
    public static bool IsVerbose { get; set; }

    /// <param name="startTimestamp">The start of the request, from <see cref="Stopwatch.GetTimestamp"/>.</param>
    public static void Request(string path, int code, long bytes, long startTimestamp)
    {
        if (IsVerbose) Write(Console.Out, $"{path,-32} {code} {bytes,7} bytes {Stopwatch.GetElapsedTime(startTimestamp).TotalMilliseconds,7:0.00} ms");
    }

    public static void Info(string text)
    {
        if (IsVerbose) Write(Console.Out, text);
    }

    public static void Warning(string text) => Write(Console.Error, text);

    /// <summary>Writes the time only if no game reads this. A game's own log adds the time and counts repeated lines.</summary>
    static void Write(TextWriter writer, string text) => writer.WriteLine(IsVerbose ? $"{DateTime.Now:HH:mm:ss.fff}  {text}" : text);
}
