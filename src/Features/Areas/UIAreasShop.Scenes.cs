/*
 * Stages the areas shop for pictures. The hall is prepared first through AreaPrefab.BeginScene,
 * then HomeButton opens the shop over it; the last-step picture also buys the offered step.
 */
namespace Tumbletray.Game;

public sealed partial class UIAreasShop
{
    [PictureScene("areas-shop")]
    static void Picture(Host host) => BeginScene(host, area: 1, built: 3);

    /// <summary>The last step is paid, and its stars are flying.</summary>
    [PictureScene("areas-shop-last")]
    static void LastPicture(Host host)
    {
        BeginScene(host, area: 6, built: 11).RunSeconds(1);
        UIManager.Instance.GetView<UIAreasShop>()!.OnBuyTapped();
    }

    static Driver BeginScene(Host host, int area, int built)
    {
        var driver = AreaPrefab.BeginScene(host, area, built);
        HomeButton.Open();
        return driver;
    }
}
