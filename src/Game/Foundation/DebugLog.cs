namespace Tumbletray.Game;

public enum LogColor { white, green, red, yellow }

/// <summary>What the game tells its developers, in colour.</summary>
public static class DebugLog
{
    public const string LogColorkey = "LogColorkey";

    /// <summary>Without the flag the log of this game has nothing but what went wrong.</summary>
    public static void Init(bool isDebug) => Engine.Log.Book.Threshold = isDebug ? LogLevel.Info : LogLevel.Warning;

    public static void Log(object text) => LogClolor(text, Ccolor);

    public static void LogClolor(object text, LogColor color) => Engine.Log.Info("game", Painted(text, color));

    public static void LogEorr(object text) => Engine.Log.Error("game", Painted(text, Ccolor));

    public static string GetColor(LogColor color) => color switch
    {
        LogColor.green => "9DFF5D",
        LogColor.red => "FF0000",
        LogColor.yellow => "FFE000",
        _ => "FFFFFF",
    };

    static LogColor Ccolor => (LogColor)Host.Current.Store.GetInt(LogColorkey);

    static string Painted(object text, LogColor color) => $"<color=#{GetColor(color)}>{text}</color>";
}
