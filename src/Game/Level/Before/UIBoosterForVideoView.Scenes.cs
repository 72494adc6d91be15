/*
 * Shows the view straight from the hall, without OnShow's check whether to offer it.
 */
namespace Tumbletray.Game;

public sealed partial class UILevelAdProView // alias UIBoosterForVideoView
{
    [PictureScene("start-gift")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        UIManager.Instance.Show<UIBoosterForVideoView>();
    }
}
