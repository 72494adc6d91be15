namespace Tumbletray.Game;

/// <summary>The table of everything that a player can own, win or pay with.</summary>
public sealed class ItemContoller : BaseController<ItemContoller>
{
    List<ItemConfigDB> _itemConfigDbs = [];

    public void LoadItemConfigdb() => LoadTable<List<ItemConfigDB>>("ItemConfig.json", table => _itemConfigDbs = table);

    internal IReadOnlyList<ItemConfigDB> Items => _itemConfigDbs;

    public ItemConfigDB? ItemConfigDB(int propId) => _itemConfigDbs.Find(item => item.ID == propId);

    public RewardType GetRewardType(int propId) => (RewardType)(ItemConfigDB(propId)?.ItemType ?? 0);

    /// <summary>Returns the first item of a type. For a currency, that is the currency itself.</summary>
    public int GetPropId(RewardType type) => _itemConfigDbs.Find(item => item.ItemType == (int)type)?.ID ?? 0;
}
