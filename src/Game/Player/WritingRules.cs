using System.Globalization;

namespace Tumbletray.Game;

/// <summary>A table row with a word that names of players and teams must not contain.</summary>
public class ForbiddenWordConfigDB
{
    /// <summary>The word itself.</summary>
    public string ID { get; set; } = "";
}

/// <summary>The rules for what players write: names, descriptions of teams, and messages.</summary>
public sealed class TeamController : BaseController<TeamController> // alias WritingRules
{
    /// <summary>Words that are forbidden even inside a longer word.</summary>
    static readonly string[] rudeWords = ["fuck", "shit", "bitch", "cunt", "asshole", "arsehole", "bastard", "nigger", "faggot", "whore", "hitler", "porn"];

    List<ForbiddenWordConfigDB> forbiddenWords = [];

    public void LoadForbiddenWorConfigDB() => LoadTable<List<ForbiddenWordConfigDB>>("ForbiddenWordConfig.json", table => forbiddenWords = table);

    /// <summary>
    /// Whether a character may be used in chat messages and in a team's description. All scripts and signs are allowed, except for slashes,
    /// line breaks, and invisible characters that can reverse the text around them. Two invisible ones are allowed, because they join or
    /// separate letters and emoji.
    /// </summary>
    public static bool IsAllowedInText(char character)
    {
        if (character is '\u200C' or '\u200D') return true;
        if (character is '/' or '\\') return false;
        return char.GetUnicodeCategory(character)
            is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);
    }

    /// <summary>Whether a character may be used in names: letters of all scripts with their marks, and digits.</summary>
    public static bool IsAllowedInName(char character) =>
        char.IsLetterOrDigit(character) || char.GetUnicodeCategory(character) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;

    /// <summary>Whether the text contains a forbidden word, in capitals or not, or a rude one inside a longer word.</summary>
    public bool HasForbiddenWord(string text)
    {
        if (IsForbidden(text)) return true;
        if (rudeWords.Any(rudeWord => text.Contains(rudeWord, StringComparison.OrdinalIgnoreCase))) return true;
        return text.Split(' ').Any(word => forbiddenWords.Exists(forbidden => forbidden.ID.Equals(word, StringComparison.OrdinalIgnoreCase)));
    }

    /// <summary>Whether the whole text is forbidden as a name or a message, exactly as it is written.</summary>
    public bool IsForbidden(string text) => forbiddenWords.Exists(word => word.ID == text);

    [Obsolete("Use IsForbidden")] public bool IsForbidenWord(string text) => IsForbidden(text);
}
