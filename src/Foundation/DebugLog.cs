namespace Tumbletray.Game;

public enum LogColor { white, green, red, yellow }

/// <summary>
/// Older log messages, with colours. Some are in Chinese. There, a comment says what they mean. New code calls <see cref="Engine.Log"/>.
/// </summary>
public static class DebugLog
{
    /// <summary>The key under which the default colour is saved.</summary>
    public const string LogColorkey = "LogColorkey";

    /// <summary>Sets the log level. With the flag everything is logged, without it only warnings and errors.</summary>
    public static void Init(bool isDebug) => Engine.Log.Target.Threshold = isDebug ? LogLevel.Info : LogLevel.Warning;

    public static void Log(object text) => LogClolor(text, DefaultColour);

    public static void LogClolor(object text, LogColor color) => Engine.Log.Info("game", WithColour(text, color));

    public static void LogEorr(object text) => Engine.Log.Error("game", WithColour(text, DefaultColour));

    public static string GetColor(LogColor color) => color switch
    {
        LogColor.green => "9DFF5D",
        LogColor.red => "FF0000",
        LogColor.yellow => "FFE000",
        _ => "FFFFFF",
    };

    /// <summary>The default colour, for messages without a colour of their own.</summary>
    static LogColor DefaultColour => (LogColor)Host.Current.Store.GetInt(LogColorkey);

    static string WithColour(object text, LogColor color) => $"<color=#{GetColor(color)}>{text}</color>";
}
