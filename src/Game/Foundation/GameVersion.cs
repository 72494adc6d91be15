using System.Reflection;

namespace Tumbletray.Game;

/// <summary>Which version of the game this is.</summary>
public static class GameVersion
{
    public static string Text { get; } = Assembly.GetEntryAssembly()?.GetName().Version?.ToString(2) ?? "1.0";
}
