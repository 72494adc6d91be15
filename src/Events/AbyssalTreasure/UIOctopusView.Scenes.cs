/*
 * Registers a picture scene that opens the octopus popup on level 7 of a golden dive.
 */
namespace Tumbletray.Game;

public sealed partial class UIAbyssalTreasureFailView // alias UIOctopusView
{
    [PictureScene("abyss-octopus")]
    static void Picture(Host host) => AbyssScenes.DiveTo(host, DiveModel.Gold, level: 7, static () =>
    {
        AbyssScenes.MeetOctopus(box: 2);
        OnShow();
    });
}
