/*
 * Draws a contact sheet of the sceneries in Names, eight to a row from the top left, each shrunk
 * to fit its cell and labelled with its name.
 */
namespace Tumbletray.Art;

public static partial class Sceneries
{
    [PictureScene("sceneries")]
    static void Picture(Host host)
    {
        const int columns = 8;
        const float width = 1080f / columns, scale = width / 1080;
        int index = 0;
        foreach (string name in Names)
        {
            // Index 9 lands in column 1 of row 1, so its centre is at x = 1.5 * 135 = 202.5 and y
            // = -1.5 * 288.9 = -433.35. At a scale of 0.125 the node covers 131.25 by 270 units,
            // which leaves a narrow gap between neighbours.
            host.Screen.Add(new RectNode
            {
                Anchor = Anchor.TopLeft, Offset = new((index % columns + 0.5f) * width, -(index / columns + 0.5f) * width * 2.14f),
                Size = new(1050, 2160), Scale = new(scale),
                Children = [Create(name), new Label(name, TextStyles.OnScene with { Size = 150 }) { Size = new(1000, 200), SmallestSize = 60 }],
            });
            index++;
        }
    }
}
