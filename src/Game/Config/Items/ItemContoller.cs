namespace Tumbletray.Game;

/// <summary>The catalogue of everything that a player can own, win or pay with.</summary>
public sealed class ItemContoller : BaseController<ItemContoller>
{
    // Those that are spoken of by name
    public const int Coin = 1000, Life = 1007, DoubleCollect = 1009, Star = 1012;

    List<ItemConfigDB> _itemConfigDbs = [];

    public void LoadItemConfigdb() => LoadTable<List<ItemConfigDB>>("ItemConfig.json", table => _itemConfigDbs = table);

    public ItemConfigDB? ItemConfigDB(int propId) => _itemConfigDbs.Find(item => item.ID == propId);

    public RewardType GetRewardType(int propId) => (RewardType)(ItemConfigDB(propId)?.ItemType ?? 0);
}
