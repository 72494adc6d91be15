/*
 * Shows twelve small tables in two columns and six rows, each a clipped rectangle that holds the
 * repeated cloth and the table's sides.
 */
namespace Tumbletray.Art;

public sealed partial class Tabletop
{
    [PictureScene("tabletops")]
    static void Picture(Host host)
    {
        // Scaled, a table measures about 529 by 330, so it fits the grid's steps of 540 and 345
        // with a narrow gap.
        const float scale = 0.153f, width = 3456, height = 2160;
        for (int i = 0; i < 12; i++)
        {
            // All six homes in normal light, then three in evening and three in night light.
            var table = Of(home: i % 6 + 1, difficulty: i < 6 ? 1 : i % 2 + 2);
            // Eleven pieces of 360 span 3960 and so cover the width of 3456, where nine would
            // reach only 3240. The clipping cuts off the rest.
            var patterns = Enumerable.Range(-5, 11).Select(column => new Image(table.Sprite) { Offset = new(column * PatternWidth, 0) });
            host.Screen.Add(new RectNode
            {
                Anchor = Anchor.TopLeft, Offset = new(270 + i % 2 * 540, -175 - i / 2 * 345), Scale = new(scale), Size = new(width, height),
                ClipsContent = true, Children = [.. patterns, .. table.CreateSides()],
            });
        }
    }
}
