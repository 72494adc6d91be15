using System.Text.Json;

namespace Tumbletray.Services;

/// <summary>The game's tables, for what both sides have to agree on.</summary>
static class Tables
{
    /// <typeparam name="T">The columns that are needed, called as they are there.</typeparam>
    public static T[] Read<T>(string name) =>
        JsonSerializer.Deserialize<T[]>(File.ReadAllText(Settings.FindContent($"Assets/Res/Config/JsonCnf/{name}.json")))!;
}
