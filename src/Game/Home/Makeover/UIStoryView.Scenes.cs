/*
 * Stages one picture of the story view: the makeover scene first, then a single line from a happy
 * speaker.
 */
namespace Tumbletray.Game;

public sealed partial class UIHomeClothDialogView // alias UIStoryView
{
    [PictureScene("makeover-story")]
    static void Picture(Host host)
    {
        const string makeItShine = "ID1137";
        UIMakeoverView.BeginScene(host, "act_001", built: 3);
        OnShow([makeItShine], "homeowner", isHappy: true);
    }
}
