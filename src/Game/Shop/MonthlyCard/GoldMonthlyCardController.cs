namespace Tumbletray.Game;

/// <summary>The table of coin cards.</summary>
public sealed class GoldMonthlyCardController : BaseController<GoldMonthlyCardController>
{
    List<GoldMonthlyCardConfigDB> goldMonthlyCardConfigDBs = [];

    public void LoadGlodMonthlyCardConfig() =>
        LoadTable<List<GoldMonthlyCardConfigDB>>("GoldMonthlyCardConfig.json", table => goldMonthlyCardConfigDBs = table);

    public GoldMonthlyCardConfigDB? GetGoldMonthlyCardConfigDBbyID(string id) => goldMonthlyCardConfigDBs.Find(row => row.CommID == id);
}
