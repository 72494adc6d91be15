/*
 * Each load swaps in the rows of one JSON table through LoadTable, and the lookups search those
 * rows in memory; until then the lists are empty. The list getters hand out the lists themselves,
 * so a change made by a caller shows in the lookups too.
 */
namespace Tumbletray.Game;

/// <summary>The tables of the season pass: the keys needed for each level, and the rewards of both tracks.</summary>
public sealed class PassController : BaseController<PassController>
{
    List<PassKeyNumDB> _passKeys = [];
    List<FreePassportDB> _freePassports = [];
    List<PayPassportDB> _payPassports = [];

    public void LoadPassKeyNumDB() => LoadTable<List<PassKeyNumDB>>("PassKeyNum.json", table => _passKeys = table);

    public void LoadFreePassportDB() => LoadTable<List<FreePassportDB>>("FreePassport.json", table => _freePassports = table);

    public void LoadPayPassportDB() => LoadTable<List<PayPassportDB>>("PayPassport.json", table => _payPassports = table);

    public List<PassKeyNumDB> GetPassKeyNumDBs() => _passKeys;

    public List<FreePassportDB> GetFreePassportDBs() => _freePassports;

    public List<PayPassportDB> GetPlayPayPassportDBs() => _payPassports;

    /// <summary>
    /// A null from FindOrLast becomes 0, so callers must expect 0 keys.
    /// </summary>
    public int GetCurLevelPassKeyNum(int level) => _passKeys.FindOrLast(row => row.Level == level)?.Key ?? 0;

    /// <summary>
    /// Only an exact level matches; otherwise the answer is null.
    /// </summary>
    public FreePassportDB? getFreePassportDB(int level) => _freePassports.Find(row => row.Level == level);

    public PayPassportDB? getPayPassportDB(int level) => _payPassports.Find(row => row.Level == level);
}
