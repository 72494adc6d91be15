namespace Tumbletray.Art;

/// <summary>All things of clay as the interface shows them.</summary>
static class PortraitSheet
{
    [PictureScene("portraits")]
    static void Models(Host host) => Show(host, ClayModels.All);

    [PictureScene("icons")]
    static void Icons(Host host) => Show(host, ClayIcons.All);

    static void Show(Host host, IReadOnlyDictionary<string, Clay> things)
    {
        const int columns = 8;
        const float width = 1080f / columns, size = width * 0.9f;
        var portraits = new Portraits(Path.Combine(UserFolders.Of("Tumbletray").Cache, "portraits"));
        host.Screen.Add(new Image(Skins.Panel) { Anchor = Anchor.Fill });
        int place = 0;
        foreach (var (name, clay) in things)
        {
            host.Screen.Add(new Image(portraits.Of(name, clay, size))
            {
                Anchor = Anchor.TopLeft, Offset = new((place % columns + 0.5f) * width, -(place / columns + 0.5f) * width), Size = new(size),
            });
            place++;
        }
    }
}
