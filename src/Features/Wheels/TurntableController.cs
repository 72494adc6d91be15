namespace Tumbletray.Game;

/// <summary>The tables of the classic wheel and of the wheel of twelve, whose prizes are picked from pools.</summary>
public sealed class TurntableController : BaseController<TurntableController>
{
    const int FirstPool = 1;

    /// <summary>The fields of the classic wheel.</summary>
    List<TurnetableConfigDB> fields = [];

    /// <summary>The plans for when the wheel of twelve gives its great prizes.</summary>
    List<NewTurntablePerDB> plans = [];

    /// <summary>The prizes of each pool of the wheel of twelve.</summary>
    public Dictionary<int, List<NewTurntableConfigDB>> AwardItemConfig { get; private set; } = [];

    public void LoadTurntableConfig()
    {
        LoadTable<List<TurnetableConfigDB>>("TurnetableConfig.json", table => fields = table);
        LoadTable<List<NewTurntableConfigDB>>("NewTurntableConfig.json", table =>
            AwardItemConfig = table.GroupBy(prize => prize.PoolID).ToDictionary(pool => pool.Key, pool => pool.ToList()));
        LoadTable<List<NewTurntablePerDB>>("NewTurntablePer.json", table => plans = table);
    }

    public List<TurnetableConfigDB> GetTurntableConfigDB() => fields;

    /// <summary>Picks one of the plans for the wheel of twelve.</summary>
    public NewTurntablePerDB? PreItemRandom() => plans.PickRandom();

    /// <summary>
    /// Returns a prize by its position in a pool. A wrong position gives the first prize of the pool, a missing pool the first
    /// prize of pool 1.
    /// </summary>
    public NewTurntableConfigDB? GetCurAward(int poolId, int position)
    {
        if (!AwardItemConfig.TryGetValue(poolId, out var pool)) return AwardItemConfig.GetValueOrDefault(FirstPool)?[0];
        return pool.ElementAtOrDefault(position) ?? pool[0];
    }
}
