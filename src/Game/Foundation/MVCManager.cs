using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>
/// What the game's settings file says: where the online services are, and what saved records and exchanged player cards are
/// encrypted with. Everyone who shares data has the same; the keys must never be logged.
/// </summary>
public sealed class MVCManager : Singleton<MVCManager>
{
    const string SettingsFile = "settings.json";

    Dictionary<string, string> settings = [];

    public string AesKey { get; private set; } = "";
    public string AesIv { get; private set; } = "";
    public string GsId { get; private set; } = "";
    public string GsKey { get; private set; } = "";

    /// <summary>Where services keep a copy of their records; there is none so far.</summary>
    public CloudDao? cloudDao { get; set; }

    /// <summary>Any other setting by its name, such as a service's address.</summary>
    public string Setting(string name) => settings.GetValueOrDefault(name) ?? throw new StartException($"{SettingsFile} must have {name}.");

    /// <summary>For tests, which have services of their own.</summary>
    internal void Set(string name, string value) => settings[name] = value;

    /// <summary>One that the file may leave out.</summary>
    public string? Optional(string name) => settings.GetValueOrDefault(name);

    private protected override void Begin()
    {
        string file = Host.Current.Catalogue.PathOf(SettingsFile)!;
        try
        {
            settings = JsonUtil.FormatJson<Dictionary<string, string>>(File.ReadAllText(file));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            throw new StartException($"The game's settings are missing or damaged: {file}");
        }
        AesKey = Text("AesKey", 32);
        AesIv = Text("AesIv", 16);
        GsId = Text("GsId", 16);
        GsKey = Text("GsKey", 32);

        string Text(string name, int length) => settings.GetValueOrDefault(name) is { } text && text.Length == length
            ? text
            : throw new StartException($"{file} must have {name} with {length} characters.");
    }
}
