using System.Globalization;

namespace Tumbletray.Game;

/// <summary>
/// Texts in the player's language. Each has an id such as "ID1214" and a row in LanguageConfig.json. What stays on the
/// screen is a <see cref="TextI18N"/>, which follows a change of the language by itself.
/// </summary>
public static class I18N
{
    /// <summary>What the engine calls the languages, in the order of <see cref="LanguageType"/>.</summary>
    static readonly string[] tags =
        ["", "zh-Hans", "zh-Hant", "en", "ko", "ja", "de", "ru", "fr", "fa", "th", "es", "id", "pt", "ar", "vi", "it", "nl", "tr", "pl"];

    static State Own => Host.Current.Service<State>();

    /// <summary>
    /// Until somebody chooses one, the language of this machine. English stands in for one that no font here can write.
    /// </summary>
    public static LanguageType Language
    {
        get
        {
            if (Own.Language == LanguageType.Unknown) Language = DeviceLanguage;
            return Own.Language;
        }
        set
        {
            if (!CanWrite(value)) value = LanguageType.En;
            if (Own.Language == value) return;
            Own.Language = value;
            Host.Current.Language = tags[(int)value];
            Translate();
        }
    }

    /// <summary>How the player's language writes dates.</summary>
    public static CultureInfo Culture => CultureInfo.GetCultureInfo(tags[(int)Language]);

    /// <summary>An amount as the player's language writes it, and as its texts do: 1,000, 1.000 or 1 000.</summary>
    public static string Amount(long number) => number.ToString("#,0", CultureInfo.InvariantCulture).Replace(",", Thousands);

    /// <summary>One with a part of a whole: 1.5 or 1,5.</summary>
    public static string Amount(float number, string format) =>
        number.ToString(format, CultureInfo.InvariantCulture).Replace(".", Thousands == "," ? "." : ",");

    static string Thousands => Language switch
    {
        LanguageType.Gm or LanguageType.Spanish or LanguageType.Bahasa or LanguageType.Ptg
            or LanguageType.Vtm or LanguageType.Itln or LanguageType.Duth or LanguageType.Tkh => ".",
        LanguageType.Rus or LanguageType.French or LanguageType.Plh => "\u00A0",
        _ => ",",
    };

    /// <summary>A font here has the letters of a language.</summary>
    public static bool CanWrite(LanguageType language) =>
        language > 0 && FontLibrary.CanWrite(CultureInfo.GetCultureInfo(tags[(int)language]).NativeName);

    /// <summary>The language that this machine is set to, or English when the game doesn't speak it.</summary>
    public static LanguageType DeviceLanguage
    {
        get
        {
            // From the most exact name to the widest: zh-TW, zh-Hant, zh.
            for (var culture = CultureInfo.CurrentUICulture; culture.Name != ""; culture = culture.Parent)
            {
                int found = Array.FindIndex(tags, tag => tag == culture.Name || tag.StartsWith(culture.Name + "-", StringComparison.Ordinal));
                if (found > 0) return (LanguageType)found;
            }
            return LanguageType.En;
        }
    }

    /// <summary>The text of an id in the player's language, or the default when the table has none.</summary>
    public static string GetText(string keyid, string defaulttxt = "") => GetText(keyid, Language, defaulttxt);

    public static string GetText(string keyid, LanguageType language, string defaulttxt = "") =>
        (LanguageController.Instance.GetLanguageById(keyid, language) is { Length: > 0 } text ? text : defaulttxt).Replace("\\n", "\n");

    /// <summary>The text of an id with values in its places {0}, {1} and so on.</summary>
    public static string Format(string keyid, params object[] args)
    {
        string text = GetText(keyid);
        try
        {
            return string.Format(CultureInfo.CurrentCulture, text, args);
        }
        catch (FormatException)
        {
            Log.Error("texts", $"{keyid} in {Language} asks for more than {args.Length} values: {text}");
            return text;
        }
    }

    /// <summary>Calls whenever the language has changed. The result is for <see cref="UnlistenLanguageChanged"/>.</summary>
    public static LinkedListNode<Action> ListenLanguageChanged(Action changed) => Own.Listeners.AddLast(changed);

    public static void UnlistenLanguageChanged(LinkedListNode<Action> listener) => Own.Listeners.Remove(listener);

    /// <summary>Tells everybody to read their texts anew.</summary>
    internal static void Translate()
    {
        foreach (var listener in Own.Listeners.ToArray()) Guarded.Run("texts", listener);
    }

    sealed class State
    {
        public LanguageType Language;
        public readonly LinkedList<Action> Listeners = new();
    }
}
