using System.Globalization;

namespace Tumbletray.Game;

/// <summary>The table of texts. Views ask <see cref="I18N"/>.</summary>
public sealed class LanguageController : BaseController<LanguageController>
{
    readonly Dictionary<string, LanguageConfigDB> _languageConfig = [], _languageZhCnConfig = [];

    public void LoadLanguageConfigs() => LoadTable<List<LanguageConfigDB>>("LanguageConfig.json", table =>
    {
        foreach (var row in table)
        {
            if (!_languageConfig.TryAdd(row.KeyString, row)) Log.Error("texts", $"\"{row.KeyString}\" stands twice in the table");
            _languageZhCnConfig.TryAdd(row.ZhChs, row);
        }
        I18N.Translate();
    });

    /// <summary>A text in the player's language, found by its id or by its Simplified Chinese text; empty when there is none.</summary>
    public string GetLanguageById(string id) => GetLanguageById(id, I18N.Language);

    public string GetLanguageById(string id, LanguageType language) =>
        _languageConfig.TryGetValue(id, out var row) || _languageZhCnConfig.TryGetValue(id, out row) ? row[language] : "";

    /// <summary>The country that this machine is set to, such as "DE".</summary>
    public string GetRegion() => CultureInfo.CurrentUICulture.Name.Split('-') is [_, .., { Length: 2 } country] ? country : "city";
}
