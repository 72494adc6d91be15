namespace Tumbletray.Game;

/// <summary>The shop as a page that can be opened from anywhere, even in a level. Closing it leads back to where the player was.</summary>
public sealed partial class UIShopview : UIPage
{
    internal static readonly Colour Red = 0xF2495C;

    StatisticsSubject openedFrom;

    internal HallShop Shop { get; }

    /// <param name="onClosed">Called when the shop closes.</param>
    /// <param name="openedFrom">Where the player came from, for the statistics.</param>
    public static void OnShow(StatisticsSubject openedFrom = StatisticsSubject.storeNode_store, Action? onClosed = null) =>
        UIManager.Instance.Show<UIShopview>(view => view.openedFrom = openedFrom, onClosed);

    public UIShopview() : base("shelves", Red, TextId.Shop, hasCounters: true)
    {
        Content = [Shop = new HallShop()];
        this.PauseLevelWhileActive();
    }

    protected override void Refresh()
    {
        Statistics.ShopOpened(openedFrom);
        Shop.Init();
    }
}
