/*
 * Registers the picture scene that opens the pack shop.
 */
namespace Tumbletray.Game;

public sealed partial class UIAblyssalGiftView
{
    [PictureScene("abyss-store")]
    static void Picture(Host host) => AbyssScenes.Begin(host, static () => OnShow());
}
