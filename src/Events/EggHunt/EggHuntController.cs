namespace Tumbletray.Game;

/// <summary>The table of what eggs can contain.</summary>
public sealed class EggHuntController : BaseController<EggHuntController>
{
    /// <summary>The whole table.</summary>
    public List<EggHuntConfigDB> Rows { get; private set; } = [];

    public void LoadEggHuntConfigs() => LoadTable<List<EggHuntConfigDB>>("EggHuntConfig.json", table => Rows = table);

    /// <summary>
    /// Picks the content of an egg, if possible one that no other egg had today. A player's very first egg always contains the first row of
    /// the table.
    /// </summary>
    public ItemAmount? RandReward()
    {
        var eggs = EgghuntModel.Instance;
        var rewards = Rows.ConvertAll(row => new ItemAmount(row.ProId, row.ProNum, row.ProidName));
        bool hasOpenedFirstEgg = eggs.Data.FirstOpenCoin;
        if (hasOpenedFirstEgg) return rewards.FindAll(reward => !eggs.HasOpenReward(reward)).PickRandom() ?? rewards.PickRandom();
        eggs.SaveOpenFirstOpen();
        return rewards.FirstOrDefault();
    }

    [Obsolete("Use Rows")] public List<EggHuntConfigDB> GetEarGameDB() => Rows;
}
