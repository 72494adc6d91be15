/*
 * Shows a shelf's packs in three cells, which are created once and filled again by each Init.
 */
namespace Tumbletray.Game;

/// <summary>A shelf with up to three packs of coins.</summary>
sealed class ShopCoinShelf : ShopShelf
{
    readonly ShopItemC[] coinPacks;

    public ShopCoinShelf() => Children =
    [
        CreateShopCounter(ShopItemC.ShopCounterHeight),
        new Stack { Anchor = Anchor.Fill, Gap = 12, Children = coinPacks = [new(), new(), new()] },
    ];

    internal ShopItemC? FindPack(string packId) => Array.Find(coinPacks, pack => pack.Pack.PackID == packId);

    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        for (int i = 0; i < coinPacks.Length; i++)
        {
            // With two packs, the third cell is hidden and its Init skipped, because packs[2]
            // doesn't exist.
            coinPacks[i].Active = i < packs.Count;
            if (coinPacks[i].Active) coinPacks[i].Init(packs[i]);
        }
    }
}
