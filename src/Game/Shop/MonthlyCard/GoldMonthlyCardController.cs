namespace Tumbletray.Game;

/// <summary>The table of coin cards, which the player buys to get coins every day.</summary>
public sealed class GoldMonthlyCardController : BaseController<GoldMonthlyCardController>
{
    List<GoldMonthlyCardConfigDB> goldMonthlyCardConfigDBs = [];

    public void LoadGlodMonthlyCardConfig() =>
        LoadTable<List<GoldMonthlyCardConfigDB>>("GoldMonthlyCardConfig.json", table => goldMonthlyCardConfigDBs = table);

    public GoldMonthlyCardConfigDB? GetGoldMonthlyCardConfigDBbyID(string id) => goldMonthlyCardConfigDBs.Find(row => row.CommID == id);
}
