namespace Tumbletray.Game;

/// <summary>
/// The tables for the pace of the arena's simulated opponents. The newer one, whose rows depend on the score, is normally used; the older one
/// serves duels that were saved by an old version.
/// </summary>
public sealed class ArenaController : BaseController<ArenaController>
{
    List<ArenaConfigDB> olderPaces = [];
    List<ArenaAdvancedConfigDB> paces = [];

    public void LoadArenaConfigDB()
    {
        LoadTable<List<ArenaConfigDB>>("ArenaConfig.json", table => olderPaces = table);
        LoadTable<List<ArenaAdvancedConfigDB>>("ArenaAdvancedConfig.json", table => paces = table);
    }

    /// <summary>Picks a row of the older table by its weight.</summary>
    public ArenaConfigDB? GetRandList() => olderPaces.PickRandom(pace => pace.MatchWeight) ?? olderPaces.FirstOrDefault();

    /// <summary>Returns the row of the older table with this id. If there is none, picks one at random.</summary>
    public ArenaConfigDB? GetRandListById(int id) => olderPaces.Find(pace => pace.Id == id) ?? GetRandList();

    /// <summary>Returns the opponent's pace in this situation.</summary>
    /// <param name="scoreType">1 if the player is meant to win the duel, 2 to lose it.</param>
    /// <param name="scoreCompare">1 while the player is behind, 2 if the scores are equal, 3 while the player is ahead.</param>
    public ArenaAdvancedConfigDB? GetConfigDBNew(int scoreType, int scoreCompare) =>
        paces.Find(pace => pace.ScoreType == scoreType && pace.ScoreCompare == scoreCompare);

    public ArenaAdvancedConfigDB? GetConfigDBNewById(int id) => paces.Find(pace => pace.ID == id);
}
