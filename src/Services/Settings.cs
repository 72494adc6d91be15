using System.Text.Json;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

public sealed record Settings
{
    /// <summary>The application keys that are accepted: one for players and one for testers.</summary>
    public required IReadOnlyList<string> Keys { get; init; }

    /// <summary>The key and the initialisation vector with which games encrypt the profiles that players exchange.</summary>
    public required string AesKey { get; init; }

    public required string AesIv { get; init; }

    /// <summary>The database. It is created if it doesn't exist.</summary>
    public required string DataFile { get; init; }

    /// <summary>The local sockets on which the services listen. If null, they use one port for requests and one for messages.</summary>
    public LocalSockets? LocalSockets { get; init; }

    /// <summary>The port for requests if there is no <see cref="LocalSockets"/>. 0 for any free one.</summary>
    public int HttpPort { get; init; }

    /// <summary>After this time without a connected game the services end. Null for never.</summary>
    public TimeSpan? IdleTimeout { get; init; }

    public ServiceClock Clock { get; init; } = new();

    /// <summary>The seed for the simulated players of a new database.</summary>
    public long Seed { get; init; } = 7;

    /// <summary>Reads the keys from the game's settings. The database and the sockets are in this data folder.</summary>
    public static Settings Load(string folder)
    {
        string file = FindContent("settings.json");
        var settings = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file))!;
        return new()
        {
            Keys = [settings["AppKey"], settings["TestAppKey"]],
            AesKey = settings["AesKey"], AesIv = settings["AesIv"],
            DataFile = Path.Combine(folder, "services.db"),
            LocalSockets = new(folder),
        };
    }

    /// <summary>Finds a file in the game's content folder, which is beside the program or in a folder above it.</summary>
    public static string FindContent(string name)
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            string file = Path.Combine(folder.FullName, "content", name);
            if (File.Exists(file)) return file;
        }
        throw new FileNotFoundException($"There is no content/{name} in {AppContext.BaseDirectory} or above it.");
    }
}
