using System.Globalization;
using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>Loads the table of texts. Views use <see cref="I18N"/> instead.</summary>
public sealed class LanguageController : BaseController<LanguageController>
{
    const string TableFile = "LanguageConfig.json";

    /// <summary>The rows of the table by the text's id, and by its Simplified Chinese text, which is accepted as an id as well.</summary>
    readonly Dictionary<string, LanguageConfigDB> rowsById = [], rowsByChinese = [];

    internal IEnumerable<LanguageConfigDB> Rows => rowsById.Values;

    public void LoadLanguageConfigs() => LoadTable<List<LanguageConfigDB>>(TableFile, table =>
    {
        foreach (var row in table)
        {
            if (!rowsById.TryAdd(row.KeyString, row)) Log.Error("texts", $"\"{row.KeyString}\" is in the table twice");
            rowsByChinese.TryAdd(row.ZhChs, row);
        }
        I18N.NotifyListeners();
    });

    /// <summary>
    /// Returns a text in the player's language, found by its id or by its Simplified Chinese text. Returns an empty string if there is
    /// none.
    /// </summary>
    public string GetLanguageById(string id) => GetLanguageById(id, I18N.Language);

    public string GetLanguageById(string id, LanguageType language) =>
        rowsById.TryGetValue(id, out var row) || rowsByChinese.TryGetValue(id, out row) ? row[language] : "";

    /// <summary>
    /// Reads a single text in the machine's language while no game is running. Returns null if the table can't be read or lacks the text.
    /// </summary>
    internal static string? ReadText(string id)
    {
        try
        {
            string file = Path.Combine(new HostSettings().ContentFolder, TableFolder, TableFile);
            var row = ReadTable<List<LanguageConfigDB>>(File.ReadAllBytes(file)).Find(row => row.KeyString == id);
            var language = I18N.CanDisplay(I18N.DeviceLanguage) ? I18N.DeviceLanguage : LanguageType.En;
            return row?[language] is { Length: > 0 } text ? text : null;
        }
        catch (Exception e) when (e is StartException or IOException or UnauthorizedAccessException or JsonException)
        {
            return null;
        }
    }

    /// <summary>
    /// Returns the country code in this machine's settings, such as "DE". Players and teams without a known country are saved with "city".
    /// </summary>
    public string GetRegion() => CultureInfo.CurrentUICulture.Name.Split('-') is [_, .., { Length: 2 } country] ? country : "city";
}
