/*
 * Lays out one small panel for each entry of PopUpScenes.All in rows of four, with the scene and
 * its name.
 */
namespace Tumbletray.Art;

public sealed partial class PopUpScene
{
    [PictureScene("popup-scenes")]
    static void Picture(Host host)
    {
        const int columns = 4;
        const float scale = 0.29f;
        int index = 0;
        foreach (string name in PopUpScenes.All.Keys)
        {
            // Index 5 is in column 1 and row 1, so its offset is (405, -425).
            var offset = new Vector2((index % columns + 0.5f) * 270, -(index / columns + 0.5f) * 270 - 20);
            host.Screen.Add(new Image(Skins.Panel)
            {
                Anchor = Anchor.TopLeft, Offset = offset, Size = new(900, 860), Scale = new(scale),
                Children = [new PopUpScene(name, 560), new Label(name, TextStyles.OnPanel with { Size = 90 }) { Anchor = Anchor.Bottom, Offset = new(0, 90) }],
            });
            index++;
        }
    }
}
