namespace Tumbletray.Game;

public sealed class TeamController : BaseController<TeamController>
{
    /// <summary>Not even inside a longer word.</summary>
    static readonly string[] rude = ["fuck", "shit", "bitch", "cunt", "asshole", "arsehole", "bastard", "nigger", "faggot", "whore", "hitler", "porn"];

    List<ForbiddenWordConfigDB> _forbiddenWordConfigDBs = [];

    public void LoadForbiddenWorConfigDB() => LoadTable<List<ForbiddenWordConfigDB>>("ForbiddenWordConfig.json", table => _forbiddenWordConfigDBs = table);

    /// <summary>What every game can show: no letters beyond ASCII, and none that paths are made of.</summary>
    public static bool IsAllowed(char sign) => sign is >= ' ' and <= '}' and not '/' and not '\\';

    /// <summary>Whether one of its words is forbidden, however it is written, or something rude is in it.</summary>
    public bool HasForbidenWord(string text) =>
        rude.Any(word => text.Contains(word, StringComparison.OrdinalIgnoreCase)) || IsForbidenWord(text) ||
        text.Split(' ').Any(word => _forbiddenWordConfigDBs.Exists(forbidden => forbidden.ID.Equals(word, StringComparison.OrdinalIgnoreCase)));

    /// <summary>Whether nobody may take the text, letter for letter, as a name or say it to a team.</summary>
    public bool IsForbidenWord(string text) => _forbiddenWordConfigDBs.Exists(word => word.ID == text);
}
