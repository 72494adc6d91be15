namespace Tumbletray.Game;

public enum LogColor { white, green, red, yellow }

/// <summary>What the game tells its developers: lines in colour, all of them switched by the debug flag.</summary>
public static class DebugLog
{
    public const string LogColorkey = "LogColorkey";

    /// <summary>Off silences the whole log of this game.</summary>
    public static void Init(bool isDebug) => Engine.Log.Book.Threshold = isDebug ? LogLevel.Info : LogLevel.Off;

    public static bool isShowLog => Engine.Log.Book.Threshold < LogLevel.Off;

    public static void Log(object text) => LogClolor(text, Ccolor);

    public static void LogClolor(object text, LogColor color)
    {
        if (isShowLog) Engine.Log.Info("game", Painted(text, color));
    }

    public static void LogEorr(object text)
    {
        if (isShowLog) Engine.Log.Error("game", Painted(text, Ccolor));
    }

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
