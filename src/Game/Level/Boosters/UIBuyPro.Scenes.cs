/*
 * Shows the view for the wind booster over level 12.
 */
namespace Tumbletray.Game;

public sealed partial class UIBuyPro
{
    [PictureScene("buy-booster")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, level: 12, () => OnShow(Booster.Wind));
}
