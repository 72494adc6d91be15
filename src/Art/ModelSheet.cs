namespace Tumbletray.Art;

/// <summary>Picture scenes with the sprites of all clay things, as the interface shows them.</summary>
static class ModelSheet
{
    [PictureScene("portraits")]
    static void Models(Host host) => Show(host, [.. ClayModels.All.Keys]);

    [PictureScene("icons")]
    static void Icons(Host host) => Show(host, [.. ClayIcons.All.Keys]);

    static void Show(Host host, ICollection<string> things)
    {
        // The screen is twice as high as it is wide.
        int columns = (int)MathF.Ceiling(MathF.Sqrt(things.Count / 2f)), index = 0;
        float width = 1080f / columns, height = width * 1.13f;
        host.Screen.Add(new Image(Skins.Panel) { Anchor = Anchor.Fill });
        foreach (string name in things)
        {
            Vector2 middle = new((index % columns + 0.5f) * width, -(index / columns + 0.45f) * height);
            host.Screen.Add(new Image(Things.SpriteOf(name)) { Anchor = Anchor.TopLeft, Offset = middle, Size = new(width * 0.84f) });
            host.Screen.Add(new Label(name, TextStyles.OnPanel with { Size = 16 })
            {
                Anchor = Anchor.TopLeft, Offset = middle - new Vector2(0, width * 0.52f), Size = new(width - 4, 18), Wrap = false, SmallestSize = 8,
            });
            index++;
        }
    }
}
