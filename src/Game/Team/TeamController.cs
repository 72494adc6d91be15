using System.Globalization;

namespace Tumbletray.Game;

public sealed class TeamController : BaseController<TeamController>
{
    /// <summary>Not even inside a longer word.</summary>
    static readonly string[] rude = ["fuck", "shit", "bitch", "cunt", "asshole", "arsehole", "bastard", "nigger", "faggot", "whore", "hitler", "porn"];

    List<ForbiddenWordConfigDB> _forbiddenWordConfigDBs = [];

    public void LoadForbiddenWorConfigDB() => LoadTable<List<ForbiddenWordConfigDB>>("ForbiddenWordConfig.json", table => _forbiddenWordConfigDBs = table);

    /// <summary>
    /// What a line to the team and about it is made of: all scripts and signs, but no slashes, which part the words of notices, no line
    /// breaks, and nothing invisible that turns what others write. Two invisible signs join or part letters and faces.
    /// </summary>
    public static bool IsAllowed(char sign) => sign is '\u200C' or '\u200D' || sign is not ('/' or '\\') && char.GetUnicodeCategory(sign)
        is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);

    /// <summary>What names are made of: the letters of all scripts with the marks that belong to them, and digits.</summary>
    public static bool IsInName(char sign) =>
        char.IsLetterOrDigit(sign) || char.GetUnicodeCategory(sign) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;

    /// <summary>Whether one of its words is forbidden, however it is written, or something rude is in it.</summary>
    public bool HasForbidenWord(string text) => rude.Any(word => text.Contains(word, StringComparison.OrdinalIgnoreCase))
        || IsForbidenWord(text)
        || text.Split(' ').Any(word => _forbiddenWordConfigDBs.Exists(forbidden => forbidden.ID.Equals(word, StringComparison.OrdinalIgnoreCase)));

    /// <summary>Whether nobody may take the text, letter for letter, as a name or say it to a team.</summary>
    public bool IsForbidenWord(string text) => _forbiddenWordConfigDBs.Exists(word => word.ID == text);
}
