/*
 * Wraps a HallShop in scenery, a ribbon and the top bar, so that the hall can show it as a tab;
 * the shelves themselves are the work of HallShop.
 */
namespace Tumbletray.Game;

/// <summary>The shop as a page of the hall.</summary>
sealed partial class ShopPage : HallPage
{
    readonly HallShop shop;

    public ShopPage() : base("shelves") => Children =
    [
        Sceneries.Create("shelves"),
        shop = new HallShop(),
        new Image(Accent.Of(UIShopview.Red).Ribbon)
        {
            Anchor = Anchor.Top, Size = new(720, 140), Offset = new(0, -236),
            Children = [new TextI18N(TextId.Shop, Accent.Of(UIShopview.Red).TextStyle with { Size = 72 }) { Inset = new(44, 8, 44, 26), Wrap = false }],
        },
        new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset, IsInShop = true },
    ];

    /// <summary>
    /// Records the visit and refills the shelves, so that they match the current state at each
    /// opening.
    /// </summary>
    public override void OnOpened()
    {
        Statistics.ShopOpened(StatisticsSubject.storeNode_store);
        shop.Init();
    }
}
