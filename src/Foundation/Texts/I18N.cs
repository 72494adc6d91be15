using System.Globalization;

namespace Tumbletray.Game;

/// <summary>
/// Texts in the player's language. Each text has an id such as "ID1214" and a row in LanguageConfig.json. For text that stays on the screen
/// use a <see cref="TextI18N"/>, which updates itself when the language changes.
/// </summary>
public static class I18N
{
    /// <summary>The engine's language tags, in the order of <see cref="LanguageType"/>.</summary>
    static readonly string[] tags =
        ["", "zh-Hans", "zh-Hant", "en", "ko", "ja", "de", "ru", "fr", "fa", "th", "es", "id", "pt", "ar", "vi", "it", "nl", "tr", "pl"];

    static State Current => Host.Current.Service<State>();

    /// <summary>
    /// The player's language, or the machine's language until the player chooses one. English replaces a language that no installed font
    /// can display.
    /// </summary>
    public static LanguageType Language
    {
        get
        {
            if (Current.Language == LanguageType.Unknown) Language = DeviceLanguage;
            return Current.Language;
        }
        set
        {
            if (!CanDisplay(value)) value = LanguageType.En;
            if (Current.Language == value) return;
            Current.Language = value;
            Host.Current.Language = tags[(int)value];
            NotifyListeners();
        }
    }

    /// <summary>The culture for dates in the player's language.</summary>
    public static CultureInfo Culture => CultureInfo.GetCultureInfo(tags[(int)Language]);

    /// <summary>Formats a whole number with the thousands separator of the player's language: 1,000, 1.000 or 1 000.</summary>
    public static string FormatNumber(long number) => number.ToString("#,0", CultureInfo.InvariantCulture).Replace(",", ThousandsSeparator);

    /// <summary>Formats a number with the decimal separator of the player's language: 1.5 or 1,5.</summary>
    public static string FormatNumber(float number, string format) =>
        number.ToString(format, CultureInfo.InvariantCulture).Replace(".", ThousandsSeparator == "," ? "." : ",");

    // A list of its own, because the separators in Culture depend on the version of the ICU library on the machine.
    static string ThousandsSeparator => Language switch
    {
        LanguageType.Gm or LanguageType.Spanish or LanguageType.Bahasa or LanguageType.Ptg
            or LanguageType.Vtm or LanguageType.Itln or LanguageType.Duth or LanguageType.Tkh => ".",
        LanguageType.Rus or LanguageType.French or LanguageType.Plh => "\u00A0",
        _ => ",",
    };

    /// <summary>Whether an installed font has the letters of a language.</summary>
    public static bool CanDisplay(LanguageType language) =>
        language > LanguageType.Unknown && FontLibrary.CanWrite(CultureInfo.GetCultureInfo(tags[(int)language]).NativeName);

    /// <summary>The language of this machine, or English if the game isn't translated into it.</summary>
    public static LanguageType DeviceLanguage
    {
        get
        {
            // From the most specific culture to the most general: zh-TW, zh-Hant, zh.
            for (var culture = CultureInfo.CurrentUICulture; culture.Name != ""; culture = culture.Parent)
            {
                int found = Array.FindIndex(tags, tag => tag == culture.Name || tag.StartsWith(culture.Name + "-", StringComparison.Ordinal));
                if (found > 0) return (LanguageType)found;
            }
            return LanguageType.En;
        }
    }

    /// <summary>Returns a text in the player's language, or the default if the table has none.</summary>
    public static string GetText(string textId, string defaultText = "") => GetText(textId, Language, defaultText);

    public static string GetText(string textId, LanguageType language, string defaultText = "") =>
        (LanguageController.Instance.GetLanguageById(textId, language) is { Length: > 0 } text ? text : defaultText).Replace("\\n", "\n");

    /// <summary>
    /// Returns a text in the player's language, with values in place of {0}, {1} and so on. Format long numbers with
    /// <see cref="FormatNumber(long)"/> first.
    /// </summary>
    public static string Format(string textId, params object[] args)
    {
        string text = GetText(textId);
        try
        {
            // The culture would only matter for fractions and dates, which callers pass as text.
            return string.Format(CultureInfo.CurrentCulture, text, args);
        }
        catch (FormatException)
        {
            Log.Error("texts", $"{textId} in {Language} asks for more than {args.Length} values: {text}");
            return text;
        }
    }

    /// <summary>
    /// Calls <paramref name="changed"/> whenever the language has changed. To stop, pass the result to
    /// <see cref="UnlistenLanguageChanged"/>.
    /// </summary>
    public static LinkedListNode<Action> ListenLanguageChanged(Action changed) => Current.Listeners.AddLast(changed);

    public static void UnlistenLanguageChanged(LinkedListNode<Action> listener) => Current.Listeners.Remove(listener);

    /// <summary>Makes all listeners read their texts again.</summary>
    internal static void NotifyListeners()
    {
        foreach (var listener in Current.Listeners.ToArray()) Guarded.Run("texts", listener);
    }

    sealed class State
    {
        public LanguageType Language;
        public readonly LinkedList<Action> Listeners = new();
    }
}
