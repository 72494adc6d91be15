/*
 * Lays out all recipes for a look, each on a panel with its sprite, three to a row: index 4 lands
 * in the second column of the second row, at (540, -630).
 */
namespace Tumbletray.Art;

static partial class TableThings
{
    [PictureScene("table-things")]
    static void Picture(Host host)
    {
        int index = 0;
        foreach (string name in recipes.Keys)
        {
            host.Screen.Add(new RectNode
            {
                Anchor = Anchor.TopLeft, Offset = new(190 + index % 3 * 350, -230 - index / 3 * 400),
                Children =
                [
                    new Image(Skins.Panel) { Size = new(340, 390) },
                    new Image(Things.SpriteOf(name, CreateRecipe, 330, Things.AnglesFrom(side: 0, above: 64))),
                ],
            });
            index++;
        }
    }
}
