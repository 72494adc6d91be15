/*
 * Fills the screen with a panel and sets portraits on it in rows of nine, with Show doing the work
 * for both scenes.
 */
namespace Tumbletray.Art;

/// <summary>All things of clay as the interface shows them.</summary>
static class PortraitSheet
{
    [PictureScene("portraits")]
    static void Models(Host host) => Show(host, ClayModels.All.Keys);

    [PictureScene("icons")]
    static void Icons(Host host) => Show(host, ClayIcons.All.Keys);

    static void Show(Host host, IEnumerable<string> things)
    {
        const int columns = 9;
        const float width = 1080f / columns, size = width * 0.9f;
        host.Screen.Add(new Image(Skins.Panel) { Anchor = Anchor.Fill });
        int place = 0;
        foreach (string name in things)
        {
            // Whole-number division gives the row, and the 0.5 leads to the middle of a cell.
            // Place 10 is in column 1 of row 1: 180 to the right and 180 down.
            host.Screen.Add(new Image(Things.Portrait(name)!)
            {
                Anchor = Anchor.TopLeft, Offset = new((place % columns + 0.5f) * width, -(place / columns + 0.5f) * width), Size = new(size),
            });
            place++;
        }
    }
}
