using System.Threading;

namespace Tumbletray.Engine;

public enum LogLevel { Info, Warning, Error, Off }

/// <summary>
/// Writes to the log, from any thread: a short area name, then the text. The lines go to <see cref="Target"/>, which every running game
/// sets to a log book of its own. Tasks and threads started by that game inherit it.
/// </summary>
public static class Log
{
    static readonly AsyncLocal<LogBook?> current = new();
    static readonly LogBook fallback = new();

    public static LogBook Target
    {
        get => current.Value ?? fallback;
        set => current.Value = value;
    }

    public static void Info(string area, string text) => Target.Write(LogLevel.Info, area, text);

    public static void Warning(string area, string text, Exception? exception = null) =>
        Target.Write(LogLevel.Warning, area, text, exception);

    public static void Error(string area, string text, Exception? exception = null) =>
        Target.Write(LogLevel.Error, area, text, exception);
}
