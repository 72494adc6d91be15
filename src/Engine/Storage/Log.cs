using System.Threading;

namespace Tumbletray.Engine;

public enum LogLevel { Info, Warning, Error, Off }

/// <summary>
/// Writes to the log, from any thread: a short area name, then the text. The lines go to <see cref="Book"/>, which every running game sets
/// to its own. Tasks and threads started by that game inherit it.
/// </summary>
public static class Log
{
    static readonly AsyncLocal<LogBook?> current = new();
    static readonly LogBook fallback = new();

    public static LogBook Book
    {
        get => current.Value ?? fallback;
        set => current.Value = value;
    }

    public static void Info(string area, string text) => Book.Write(LogLevel.Info, area, text);

    public static void Warning(string area, string text, Exception? exception = null) =>
        Book.Write(LogLevel.Warning, area, text, exception);

    public static void Error(string area, string text, Exception? exception = null) =>
        Book.Write(LogLevel.Error, area, text, exception);
}
