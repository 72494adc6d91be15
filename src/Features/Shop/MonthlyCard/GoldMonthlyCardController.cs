namespace Tumbletray.Game;

/// <summary>The table of coin cards, which the player buys to get coins every day.</summary>
public sealed class GoldMonthlyCardController : BaseController<GoldMonthlyCardController>
{
    List<GoldMonthlyCardConfigDB> cards = [];

    public void LoadGlodMonthlyCardConfig() =>
        LoadTable<List<GoldMonthlyCardConfigDB>>("GoldMonthlyCardConfig.json", table => cards = table);

    public GoldMonthlyCardConfigDB? GetGoldMonthlyCardConfigDBbyID(string id) => cards.Find(row => row.CommID == id);
}
