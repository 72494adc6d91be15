/*
 * Reads the version from the entry assembly once and keeps it as text.
 */
using System.Reflection;

namespace Tumbletray.Game;

public static class GameVersion
{
    public static string Text { get; } = Assembly.GetEntryAssembly()?.GetName().Version?.ToString(2) ?? "1.0";
}
