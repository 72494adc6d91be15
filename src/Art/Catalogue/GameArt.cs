namespace Tumbletray.Art;

/// <summary>Tells a game's catalogue what the art side has, and where.</summary>
public static class GameArt
{
    const string Shapes = "Assets/Res/Prefab/3DModel/NewModel_1/", Portraits = "Assets/Res/SpriteModel/";

    public static string ShapeOf(string thing) => $"{Shapes}{thing}.prefab";

    public static string PortraitOf(string thing) => $"{Portraits}{thing}.png";

    public static void Provide(Catalogue catalogue)
    {
        foreach (var (address, make) in Layouts.All) catalogue.Provide(address, make);
        catalogue.ProvideAll(Shapes, static file => Things.Shape(Path.GetFileNameWithoutExtension(file)), slow: true);
        catalogue.ProvideAll(Portraits, static file => Things.Portrait(Path.GetFileNameWithoutExtension(file)));
        foreach (string folder in (string[])[Atlases.Folder, Atlases.SecondFolder, Atlases.HomeFolder, Atlases.MakeoverFolder])
            catalogue.ProvideAll(folder, file => Atlases.All.GetValueOrDefault(folder + file));
    }
}
