/*
 * Opens the view from the hall with no callback for its closing.
 */
namespace Tumbletray.Game;

public sealed partial class UILevelAdProView
{
    [PictureScene("start-gift")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        UIManager.Instance.Show<UILevelAdProView>();
    }
}
