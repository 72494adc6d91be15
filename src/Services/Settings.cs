using System.Text.Json;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>What the services are started with.</summary>
public sealed record Settings
{
    /// <summary>The application keys that are served: the game's own and the one of its debug builds.</summary>
    public required IReadOnlyList<string> Keys { get; init; }

    /// <summary>The game's key and vector for the profiles that players exchange.</summary>
    public required string AesKey { get; init; }

    public required string AesIv { get; init; }

    /// <summary>The state. It is made when it isn't there.</summary>
    public required string DataFile { get; init; }

    /// <summary>Where they listen. Without one they take a port for requests and another for the live line.</summary>
    public LocalDoor? Door { get; init; }

    /// <summary>0 takes any free one.</summary>
    public int HttpPort { get; init; }

    /// <summary>Ends by itself when nobody has been there for so long.</summary>
    public TimeSpan? Patience { get; init; }

    public ServiceClock Clock { get; init; } = new();

    /// <summary>Decides who the simulated players of a new state are.</summary>
    public long Seed { get; init; } = 7;

    /// <summary>As the game's own settings say, for the player who has this folder.</summary>
    public static Settings Load(string folder)
    {
        string file = FindContent("settings.json");
        var settings = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file))!;
        return new()
        {
            Keys = [settings["AppKey"], settings["TestAppKey"]],
            AesKey = settings["AesKey"], AesIv = settings["AesIv"],
            DataFile = Path.Combine(folder, "services.db"),
            Door = new(folder),
        };
    }

    /// <summary>A file of the game's content, which lies beside the program or above it.</summary>
    public static string FindContent(string name)
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Path.Combine(folder.FullName, "content", name) is var file && File.Exists(file)) return file;
        throw new FileNotFoundException($"There is no content/{name} in {AppContext.BaseDirectory} or above it.");
    }
}
