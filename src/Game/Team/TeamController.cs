namespace Tumbletray.Game;

public sealed class TeamController : BaseController<TeamController>
{
    List<ForbiddenWordConfigDB> _forbiddenWordConfigDBs = [];

    public void LoadForbiddenWorConfigDB() => LoadTable<List<ForbiddenWordConfigDB>>("ForbiddenWordConfig.json", table => _forbiddenWordConfigDBs = table);

    /// <summary>Whether nobody may take the text, letter for letter, as a name or say it to a team.</summary>
    public bool IsForbidenWord(string text) => _forbiddenWordConfigDBs.Exists(word => word.ID == text);
}
