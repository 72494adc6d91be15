namespace Tumbletray.Art;

/// <summary>All models as interface icons.</summary>
static class PortraitSheet
{
    const int Columns = 6;

    [PictureScene("portraits")]
    static void Show(Host host)
    {
        var portraits = new Portraits(Path.Combine(UserFolders.Of("Tumbletray").Cache, "portraits"));
        host.Screen.Add(new Image(Skins.Panel) { Anchor = Anchor.Fill });
        int place = 0;
        foreach (var (name, clay) in ClayModels.All)
        {
            host.Screen.Add(new Image(portraits.Of(name, clay, 150))
            {
                Anchor = Anchor.TopLeft, Offset = new(100 + place % Columns * 176, -110 - place / Columns * 160), Size = new(150),
            });
            place++;
        }
    }
}
