namespace Tumbletray.Art;

public sealed partial class Tabletop
{
    [PictureScene("tabletops")]
    static void Picture(Host host)
    {
        const float small = 0.153f, wide = 3456, high = 2160;
        for (int i = 0; i < 12; i++)
        {
            var table = Of(i % 6 + 1, i < 6 ? 1 : i % 2 + 2);
            host.Screen.Add(new RectNode
            {
                Anchor = Anchor.TopLeft, Offset = new(270 + i % 2 * 540, -175 - i / 2 * 345), Scale = new(small), Size = new(wide, high), ClipsContent = true,
                Children = [.. Enumerable.Range(-5, 11).Select(at => new Image(table.Sprite) { Offset = new(at * PatternWidth, 0) }), .. table.CreateSides()],
            });
        }
    }
}
