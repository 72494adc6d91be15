/*
 * Starts in the hall, then opens the invitation without accepting it.
 */
namespace Tumbletray.Game;

public sealed partial class UIPuppyAdv
{
    [PictureScene("dog-invites")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        OnShow();
    }
}
