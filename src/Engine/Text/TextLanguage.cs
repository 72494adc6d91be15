using System.Collections.Concurrent;
using HarfBuzzSharp;

namespace Tumbletray.Engine;

/// <summary>The properties of a language that matter for laying out text.</summary>
sealed class TextLanguage
{
    static readonly ConcurrentDictionary<string, TextLanguage> languages = new();

    TextLanguage(string tag)
    {
        ShapingLanguage = new(tag);
        string name = tag.Split('-', '_')[0];
        IsRightToLeft = name is "ar" or "fa" or "he" or "ur";
        Han = name switch
        {
            "ja" => HanStyle.Japanese,
            "ko" => HanStyle.Korean,
            "zh" when tag.Contains("Hant") || tag.EndsWith("TW") => HanStyle.Traditional,
            _ => HanStyle.Simplified,
        };
    }

    public static TextLanguage FromTag(string tag) => languages.GetOrAdd(tag, static tag => new(tag));

    public Language ShapingLanguage { get; }

    public bool IsRightToLeft { get; }

    public HanStyle Han { get; }
}

/// <summary>The regional forms of Chinese characters, in their order in font collections.</summary>
enum HanStyle { Japanese, Korean, Simplified, Traditional }
