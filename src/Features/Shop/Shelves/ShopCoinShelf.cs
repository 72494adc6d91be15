namespace Tumbletray.Game;

/// <summary>A shelf with up to three packs of coins.</summary>
sealed class ShopCoinShelf : ShopShelf
{
    readonly ShopItemC[] items;

    public ShopCoinShelf() => Children =
    [
        CreateShopCounter(ShopItemC.ShopCounterHeight),
        new Stack { Anchor = Anchor.Fill, Gap = 12, Children = items = [new(), new(), new()] },
    ];

    internal ShopItemC? FindItem(string packId) => Array.Find(items, item => item.Pack.PackID == packId);

    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        for (int i = 0; i < items.Length; i++)
        {
            items[i].Active = i < packs.Count;
            if (items[i].Active) items[i].Init(packs[i]);
        }
    }
}
