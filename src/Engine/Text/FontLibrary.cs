using System.Collections.Concurrent;
using HarfBuzzSharp;
using SkiaSharp;

namespace Tumbletray.Engine;

/// <summary>
/// Finds a font for every character. Latin and Cyrillic letters come from the font that ships with the game, other scripts from the system.
/// The system's font files are listed once, when the first such character appears, and only those needed are opened. Text in a script that
/// no font has shows boxes, and the log names the script.
/// </summary>
public static class FontLibrary
{
    /// <summary>The font families by script, best first. They are found by file name, which is fast.</summary>
    static readonly (Script[] Scripts, string[] Names)[] families =
    [
        ([Script.Han, Script.Hiragana, Script.Katakana, Script.Hangul, Script.Bopomofo], ["NotoSansCJK"]),
        ([Script.Thai], ["NotoSansThai"]),
        ([Script.Arabic], ["NotoSansArabic"]),
        ([Script.Common], ["NotoSansSymbols", "NotoSansSymbols2", "NotoSansMath", "DejaVuSans"]),
    ];

    static readonly Dictionary<TextWeight, Lazy<FontFace>> gameFonts =
        Enum.GetValues<TextWeight>().ToDictionary(weight => weight, weight => new Lazy<FontFace>(() => OpenGameFont(weight)));

    static readonly ConcurrentDictionary<(int Character, TextWeight Weight, HanStyle Han), FontFace?> fontByCharacter = new();
    static readonly ConcurrentDictionary<(string File, int Index, TextWeight Weight), Lazy<FontFace?>> openedFonts = new();
    static readonly Lazy<Dictionary<string, string>> files = new(ListFiles);
    static readonly ConcurrentDictionary<Script, bool> reportedScripts = new();

    internal static FontFace GameFont(TextWeight weight) => gameFonts[weight].Value;

    /// <summary>
    /// Returns the font for a character: the game's own one, then that of the character before, then one of the system's.
    /// </summary>
    internal static FontFace FindFont(int character, TextWeight weight, HanStyle han, FontFace? neighbour)
    {
        var gameFont = GameFont(weight);
        // Latin letters and common signs, which come before U+0250, are always drawn in the game's font.
        if (character < 0x250 || gameFont.Has(character)) return gameFont;
        if (!IsEmoji(character) && neighbour is not null && neighbour.Has(character)) return neighbour;
        return fontByCharacter.GetOrAdd((character, weight, han), static key => Search(key.Character, key.Weight, key.Han)) ?? gameFont;
    }

    /// <summary>Whether this machine has a font for every letter of a text.</summary>
    public static bool CanWrite(string text) =>
        text.EnumerateRunes().All(letter => FindFont(letter.Value, TextWeight.Black, HanStyle.Simplified, neighbour: null).Has(letter.Value));

    static bool IsEmoji(int character) => character is >= 0x1f000 and < 0x20000;

    static FontFace? Search(int character, TextWeight weight, HanStyle han)
    {
        if (IsEmoji(character) && OpenFamily("NotoColorEmoji", weight, han) is { } emoji && emoji.Has(character)) return emoji;
        var script = UnicodeFunctions.Default.GetScript(character);
        // First the families for this script, then all others.
        foreach (var (_, names) in families.OrderByDescending(family => family.Scripts.Contains(script)))
            foreach (string name in names)
                if (OpenFamily(name, weight, han) is { } font && font.Has(character)) return font;
        var wanted = new SKFontStyle((int)weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        if (SKFontManager.Default.MatchCharacter(null, wanted, null, character) is { } match)
        {
            var font = new FontFace(match, weight);
            if (font.Has(character)) return font;
        }
        // As a last resort, any bold sans-serif font will do.
        foreach (string file in files.Value.Keys.Where(static file => file.Contains("Sans") && file.Contains("-Bold.")))
            if (Open(file, index: 0, weight) is { } font && font.Has(character)) return font;
        if (reportedScripts.TryAdd(script, true))
            Log.Warning("text", $"No font has U+{character:X4} ({script}): such text shows boxes. Install a font for it, for example a Noto Sans.");
        return null;
    }

    static FontFace? OpenFamily(string name, TextWeight weight, HanStyle han)
    {
        string[] weightSuffixes = weight == TextWeight.Medium ? ["-Medium", "-Regular", "-Bold", ""] : ["-Black", "-Bold", "-Regular", ""];
        foreach (string suffix in weightSuffixes)
            foreach (string ending in (ReadOnlySpan<string>)[".ttf", ".otf", ".ttc"])
            {
                string file = name + suffix + ending;
                // A font collection has one font for each regional form.
                int index = ending == ".ttc" ? (int)han : 0;
                if (files.Value.ContainsKey(file)) return Open(file, index, weight);
            }
        return null;
    }

    static FontFace? Open(string file, int index, TextWeight weight) => openedFonts.GetOrAdd((file, index, weight), static key => new(() =>
    {
        if (SKTypeface.FromFile(files.Value[key.File], key.Index) is { } typeface) return new(typeface, key.Weight);
        Log.Warning("text", $"The font {key.File} cannot be read.");
        return null;
    })).Value;

    static FontFace OpenGameFont(TextWeight weight)
    {
        string name = $"Roboto-{weight}.ttf";
        using var stream = typeof(FontLibrary).Assembly.GetManifestResourceStream(name)
            ?? throw new InvalidOperationException($"{name} is missing in the program.");
        return new(SKTypeface.FromStream(stream), weight);
    }

    static Dictionary<string, string> ListFiles()
    {
        var all = new Dictionary<string, string>();
        string dataFolder = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData);
        // A folder that can't be read must not hide all others.
        var everywhere = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true, AttributesToSkip = FileAttributes.None };
        foreach (string folder in (ReadOnlySpan<string>)[Path.Combine(dataFolder, "fonts"), "/usr/local/share/fonts", "/usr/share/fonts"])
            if (Directory.Exists(folder))
                foreach (string file in Directory.EnumerateFiles(folder, "*.?t?", everywhere)) // .ttf, .otf and .ttc
                    all.TryAdd(Path.GetFileName(file), file);
        return all;
    }
}
