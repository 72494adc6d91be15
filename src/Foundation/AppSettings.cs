using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>
/// The game's settings file: the addresses of the online services, and the encryption keys for saved records and shared player cards. All
/// players who share data need the same keys. Never log them.
/// </summary>
public sealed class MVCManager : Singleton<MVCManager> // alias AppSettings
{
    const string SettingsFile = "settings.json";

    Dictionary<string, string> settings = [];

    public string AesKey { get; private set; } = "";
    public string AesIv { get; private set; } = "";

    // Not used at present, but every settings file must have them
    public string GsId { get; private set; } = "";
    public string GsKey { get; private set; } = "";

    /// <summary>
    /// The cloud store for copies of the records of a <see cref="BaseService{TModel, TData}"/>. So far there is none, and this is null.
    /// </summary>
    public CloudDao? cloudDao { get; set; }

    /// <summary>Returns a required setting, such as the address of a service.</summary>
    public string Setting(string name) => settings.GetValueOrDefault(name) ?? throw new StartException($"{SettingsFile} must have {name}.");

    /// <summary>Lets tests use their own services.</summary>
    internal void ReplaceSetting(string name, string value) => settings[name] = value;

    /// <summary>Returns an optional setting, or null if the file doesn't have it.</summary>
    public string? OptionalSetting(string name) => settings.GetValueOrDefault(name);

    private protected override void OnFirstUse()
    {
        string file = Host.Current.Assets.PathOf(SettingsFile)!;
        try
        {
            settings = JsonUtil.FormatJson<Dictionary<string, string>>(File.ReadAllText(file));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            throw new StartException($"The game's settings are missing or damaged: {file}");
        }
        AesKey = SettingOfLength("AesKey", 32);
        AesIv = SettingOfLength("AesIv", 16);
        GsId = SettingOfLength("GsId", 16);
        GsKey = SettingOfLength("GsKey", 32);

        string SettingOfLength(string name, int length) => settings.GetValueOrDefault(name) is { } text && text.Length == length
            ? text
            : throw new StartException($"{file} must have {name} with {length} characters.");
    }
}
