/*
 * Draws one sprite at two sizes, turned and clipped, through small private nodes that call the
 * painter directly.
 */
using System.Threading;
namespace Tumbletray.Art;

static class DrawingPictures
{
    [PictureScene("drawing")]
    static void Drawing(Host host)
    {
        var icon = new Sprite("apple", new(400, 400), ppu =>
        {
            // Rounds up to whole pixels: a ppu of 0.501 gives 200.4 and thus 201. The portrait
            // must be drawn at the same size as the picture that holds it.
            int size = (int)MathF.Ceiling(400 * ppu);
            return new(size, size, ClayPortrait.Draw(ClayModels.All["apple"], size));
        });
        // The last icon reaches 350 + 200 = 550 sideways even before its turn, past the square's
        // edge at 400, so it shows the clipping.
        host.Screen.Children =
        [
            new Plain { Anchor = Anchor.Fill, Colour = 0x4B68D8 },
            new Plain { Size = new(800, 800), Colour = 0xFFE0A0, Clips = true, Children = [
                new Show(icon) { Size = new(400, 400) },
                new Show(icon) { Size = new(200, 200), Offset = new(-300, 0) },
                new Show(icon) { Size = new(400, 400), Offset = new(350, 300), Angles = new(0, 0, 30) },
            ] },
        ];
    }

    sealed class Plain : RectNode
    {
        public Colour Colour { get; init; }
        protected override void OnDraw(Painter painter) => painter.Fill(Area, Colour);
    }

    sealed class Show(Sprite sprite) : RectNode
    {
        protected override void OnDraw(Painter painter) => painter.Draw(sprite, Area, Colour.White);
    }
}
