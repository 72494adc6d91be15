namespace Tumbletray.Game;

/// <summary>The table of everything that a player can own, win or pay with.</summary>
public sealed class ItemContoller : BaseController<ItemContoller> // alias ItemTable
{
    List<ItemConfigDB> items = [];

    public void LoadItemConfigdb() => LoadTable<List<ItemConfigDB>>("ItemConfig.json", table => items = table);

    internal IReadOnlyList<ItemConfigDB> Items => items;

    public ItemConfigDB? ItemConfigDB(int id) => items.Find(item => item.ID == id);

    public RewardType GetRewardType(int id) => (RewardType)(ItemConfigDB(id)?.ItemType ?? 0);

    /// <summary>Returns the first item of a type. For a currency, that is the currency itself.</summary>
    public int GetItemId(RewardType type) => items.Find(item => item.ItemType == (int)type)?.ID ?? 0;
}
