using System.Text.Json;

namespace Tumbletray.Services;

/// <summary>Reads the game's tables, for values that the game and the services have to share.</summary>
static class GameTables
{
    /// <typeparam name="T">A record with the needed columns, named as in the table.</typeparam>
    public static T[] Read<T>(string name) =>
        JsonSerializer.Deserialize<T[]>(File.ReadAllText(Settings.FindContent($"Assets/Res/Config/JsonCnf/{name}.json")))!;
}
