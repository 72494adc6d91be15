namespace Tumbletray.Art;

public sealed partial class PopUpScene
{
    [PictureScene("stages")]
    static void Picture(Host host)
    {
        const int columns = 4;
        const float scale = 0.29f;
        int i = 0;
        foreach (string place in PopUpScenes.All.Keys)
        {
            host.Screen.Add(new Image(Skins.Panel)
            {
                Anchor = Anchor.TopLeft, Offset = new((i % columns + 0.5f) * 270, -(i / columns + 0.5f) * 270 - 20), Size = new(900, 860), Scale = new(scale),
                Children = [new PopUpScene(place, 560), new Label(place, TextStyles.OnPanel with { Size = 90 }) { Anchor = Anchor.Bottom, Offset = new(0, 90) }],
            });
            i++;
        }
    }
}
