namespace Tumbletray.Engine;

// Stands in until the real log lands from src/Engine/Storage: whoever lands that deletes this file.
public static class Log
{
    public static void Error(string area, string text, Exception? failure = null) => Console.Error.WriteLine($"{area}: {text} {failure}");

    public static void Warning(string area, string text) => Console.Error.WriteLine($"{area}: {text}");

    public static void Info(string area, string text) => Console.WriteLine($"{area}: {text}");
}
