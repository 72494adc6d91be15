/*
 * Pictures the pass shelf by starting a season, then jumping to the shop tab.
 */
namespace Tumbletray.Game;

sealed partial class ShopPassPack
{
    [PictureScene("shop-pass")]
    static void Picture(Host host)
    {
        UISeasonPassView.StartSeasonInHall(host);
        UIHallView.Instance!.Jump(HallTab.Shop);
    }
}
