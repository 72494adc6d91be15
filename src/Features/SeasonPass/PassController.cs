/*
 * Keeps the season pass tables, each empty until its load callback swaps in the new list.
 * PassModel.InitData adds a record for each key row, so that table must be loaded first.
 */
namespace Tumbletray.Game;

/// <summary>The tables of the season pass: the keys needed for each level, and the rewards of both tracks.</summary>
public sealed class PassController : BaseController<PassController>
{
    List<PassKeyNumDB> levels = [];
    List<FreePassportDB> freeRewards = [];
    List<PayPassportDB> goldenRewards = [];

    public void LoadPassKeyNumDB() => LoadTable<List<PassKeyNumDB>>("PassKeyNum.json", table => levels = table);

    public void LoadFreePassportDB() => LoadTable<List<FreePassportDB>>("FreePassport.json", table => freeRewards = table);

    public void LoadPayPassportDB() => LoadTable<List<PayPassportDB>>("PayPassport.json", table => goldenRewards = table);

    public List<PassKeyNumDB> GetPassKeyNumDBs() => levels;

    public List<FreePassportDB> GetFreePassportDBs() => freeRewards;

    public List<PayPassportDB> GetPlayPayPassportDBs() => goldenRewards;

    /// <summary>
    /// With no rows this gives 0, and PassModel.AddKey would then climb straight to the last level.
    /// </summary>
    public int GetCurLevelPassKeyNum(int level) => levels.FindOrLast(row => row.Level == level)?.Key ?? 0;

    /// <summary>
    /// Null if no row matches; PassModel.RewardsOf turns that into an empty list.
    /// </summary>
    public FreePassportDB? getFreePassportDB(int level) => freeRewards.Find(row => row.Level == level);

    public PayPassportDB? getPayPassportDB(int level) => goldenRewards.Find(row => row.Level == level);
}
