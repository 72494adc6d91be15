namespace Tumbletray.Game;

/// <summary>The classic wheel, and the wheel of twelve, which draws its prizes from pools.</summary>
public sealed class TurntableController : BaseController<TurntableController>
{
    const int FirstPool = 1;

    List<TurnetableConfigDB> _DataDBList = [];
    List<NewTurntablePerDB> _TurntablePerList = [];

    /// <summary>The pools of the wheel of twelve.</summary>
    public Dictionary<int, List<NewTurntableConfigDB>> AwardItemConfig { get; private set; } = [];

    public void LoadTurntableConfig()
    {
        LoadTable<List<TurnetableConfigDB>>("TurnetableConfig.json", table => _DataDBList = table);
        LoadTable<List<NewTurntableConfigDB>>("NewTurntableConfig.json", table =>
            AwardItemConfig = table.GroupBy(prize => prize.PoolID).ToDictionary(pool => pool.Key, pool => pool.ToList()));
        LoadTable<List<NewTurntablePerDB>>("NewTurntablePer.json", table => _TurntablePerList = table);
    }

    public List<TurnetableConfigDB> GetTurntableConfigDB() => _DataDBList;

    /// <summary>Draws when the wheel of twelve will give its top prizes.</summary>
    public NewTurntablePerDB? PreItemRandom() => _TurntablePerList.Draw();

    /// <summary>A prize by its place in a pool; what isn't there is stood in for by the first one.</summary>
    public NewTurntableConfigDB? GetCurAward(int poolId, int slot)
    {
        if (!AwardItemConfig.TryGetValue(poolId, out var pool)) return AwardItemConfig.GetValueOrDefault(FirstPool)?[0];
        return pool.ElementAtOrDefault(slot) ?? pool[0];
    }
}
