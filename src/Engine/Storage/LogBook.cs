using System.Globalization;
using System.Text.RegularExpressions;
using System.Threading;

namespace Tumbletray.Engine;

public readonly record struct LogLine(
    DateTimeOffset Time, LogLevel Level, string Area, string Text, Exception? Exception);

/// <summary>
/// The log of one running game. It writes to the console and to a rolling file, where a line that is repeated within a few seconds is only
/// counted. Listeners get every line, in order and one at a time. A terminal shows <c>&lt;color=#9DFF5D&gt;marked parts&lt;/color&gt;</c>
/// in their colour.
/// </summary>
public sealed partial class LogBook : IDisposable
{
    const int MaxOlderFiles = 4;
    const long MaxFileBytes = 2 << 20;
    static readonly TimeSpan repeatInterval = TimeSpan.FromSeconds(5);

    readonly Lock gate = new();
    readonly Func<DateTimeOffset> clock;
    readonly string? folder;
    readonly Dictionary<(LogLevel, string, string), RecentLine> recentLines = [];

    /// <summary>The same lines, with the oldest first.</summary>
    readonly Queue<RecentLine> recentByAge = [];
    StreamWriter? file;
    bool usesConsole;

    /// <summary>Whether the next line begins the log file.</summary>
    bool isFileDue;

    /// <param name="folder">The folder for the log files; null writes none. A new file begins with the first line. So a game that logs
    /// nothing, such as a second instance that finds the first one open, leaves the last file alone.</param>
    public LogBook(string? folder = null, bool usesConsole = true, Func<DateTimeOffset>? clock = null)
    {
        this.folder = folder;
        this.usesConsole = usesConsole;
        this.clock = clock ?? (() => DateTimeOffset.Now);
        isFileDue = folder is not null;
    }

    /// <summary>Lines below this level are dropped.</summary>
    public LogLevel Threshold { get; set; }

    /// <summary>The file that is being written; null without a folder.</summary>
    public string? FilePath => folder is null ? null : PathOf(0);

    public event Action<LogLine>? LineWritten;

    public void Write(LogLevel level, string area, string text, Exception? exception = null)
    {
        if (level < Threshold) return;
        lock (gate)
        {
            var line = new LogLine(clock(), level, area, text, exception);
            LineWritten?.Invoke(line);
            if (!usesConsole && file is null && !isFileDue) return;

            ReportRepeats(line.Time);
            if (recentLines.TryGetValue((level, area, text), out var recent))
            {
                recent.Repeats++;
                recent.LastTime = line.Time;
                return;
            }
            recent = new RecentLine(line);
            recentLines.Add((level, area, text), recent);
            recentByAge.Enqueue(recent);
            // The console shows the details of an exception only if there is no file for them.
            if (exception is null) Print(line);
            else Print(line, ending: Environment.NewLine + exception, consoleEnding: folder is null ? null : $" ({exception.Message})");
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            // Reports all repeats, however recent they are.
            ReportRepeats(now: DateTimeOffset.MaxValue);
            file?.Dispose();
            file = null;
            isFileDue = false;
        }
    }

    void ReportRepeats(DateTimeOffset now)
    {
        // The absolute difference, because the clock may be set back.
        while (recentByAge.TryPeek(out var recent) && (now - recent.Line.Time).Duration() >= repeatInterval)
        {
            recentByAge.Dequeue();
            recentLines.Remove((recent.Line.Level, recent.Line.Area, recent.Line.Text));
            if (recent.Repeats > 0) Print(recent.Line with { Time = recent.LastTime }, $" (repeated {recent.Repeats} times)");
        }
    }

    /// <param name="consoleEnding">A shorter ending for players who read the terminal; null for the same as in the file.</param>
    void Print(LogLine line, string ending = "", string? consoleEnding = null)
    {
        string time = line.Time.ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture);
        string text = $"{time} {line.Level,-7} {line.Area}: {line.Text}", consoleText = text + (consoleEnding ?? ending);
        if (usesConsole) PrintToConsole(Console.IsErrorRedirected ? RemoveColours(consoleText) : ToTerminalColours(consoleText));
        if (isFileDue)
        {
            isFileDue = false;
            DropFileOnError(StartFile);
        }
        if (file is not null)
            DropFileOnError(() =>
            {
                if (file.BaseStream.Length > MaxFileBytes) StartFile();
                file.WriteLine(RemoveColours(text + ending));
            });
    }

    void PrintToConsole(string text)
    {
        try
        {
            Console.Error.WriteLine(text);
        }
        catch (IOException)
        {
            // The terminal from which the game was started has been closed.
            usesConsole = false;
        }
    }

    static string RemoveColours(string text) => ColourMark().Replace(text, "${text}");

    static string ToTerminalColours(string text) => ColourMark().Replace(text, mark =>
        $"\e[38;2;{ColourPart(mark, 1)};{ColourPart(mark, 2)};{ColourPart(mark, 3)}m{mark.Groups["text"]}\e[0m");

    static byte ColourPart(Match mark, int part) => byte.Parse(mark.Groups[part].ValueSpan, NumberStyles.HexNumber);

    [GeneratedRegex("<color=#([0-9A-F]{2})([0-9A-F]{2})([0-9A-F]{2})>(?<text>.*?)</color>", RegexOptions.Singleline)]
    private static partial Regex ColourMark();

    /// <summary>Starts a new game.log. The previous one becomes game.1.log, and so on.</summary>
    void StartFile()
    {
        file?.Dispose();
        Directory.CreateDirectory(folder!);
        for (int age = MaxOlderFiles; age > 0; age--)
            if (File.Exists(PathOf(age - 1))) File.Move(PathOf(age - 1), PathOf(age), overwrite: true);
        // Sharing allows a second game in the same folder to rename this file. Without a buffer, closing the file after an error doesn't try
        // to write again.
        file = new StreamWriter(new FileStream(
            PathOf(0), FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0)) { AutoFlush = true };
    }

    string PathOf(int age) => Path.Combine(folder!, age == 0 ? "game.log" : $"game.{age}.log");

    void DropFileOnError(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            file?.Dispose();
            file = null;
            if (usesConsole) PrintToConsole($"The log goes on without its file in {folder}: {e.Message}");
        }
    }

    /// <summary>A line that isn't written again for some seconds, how often it would have been, and when for the last time.</summary>
    sealed class RecentLine(LogLine line)
    {
        public readonly LogLine Line = line;
        public int Repeats;
        public DateTimeOffset LastTime;
    }
}
