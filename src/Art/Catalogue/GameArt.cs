namespace Tumbletray.Art;

/// <summary>Tells a game's catalogue what the art side has, and where.</summary>
public static class GameArt
{
    const string Shapes = "Assets/Res/Prefab/3DModel/NewModel_1/", Start = "Assets/Res/Prefab/Start/", FirstHome = "Assets/Res/Prefab/HousePrefab/Area1/",
        Homes = "Assets/ResCDN/HousePrefab/Area1/", Makeovers = "Assets/HomeCloth/HousePrefab/Area1/";

    public static string ShapeOf(string thing) => $"{Shapes}{thing}.prefab";

    public static void Provide(Catalogue catalogue)
    {
        foreach (var (address, make) in Layouts.All) catalogue.Provide(address, make);
        foreach (var (address, pictures) in Atlases.All) catalogue.Provide(address, () => pictures);
        catalogue.ProvideAll(Shapes, static file => Things.Shape(Path.GetFileNameWithoutExtension(file)));
        catalogue.ProvideAll(Start, static file => file == "Welcome.prefab" ? new Welcome() : null);
        catalogue.ProvideAll(FirstHome, static file => file == "Area_1.prefab" ? new MapleHouse() : null);
        catalogue.ProvideAll(Makeovers, static file => file switch
        {
            "Home_20001.prefab" => new CatCafe(),
            "Home_20002.prefab" => new CatTerrace(),
            "Home_20011.prefab" => new HouseBoat(),
            "Home_20021.prefab" => new Cinema(),
            "Home_20022.prefab" => new Theatre(),
            _ => null,
        });
        catalogue.ProvideAll(Homes, static file => file switch
        {
            "Area_2.prefab" => new GrandmasKitchen(),
            "Area_3.prefab" => new AtticBedroom(),
            "Area_4.prefab" => new WildGarden(),
            "Area_5.prefab" => new BiscuitsBakery(),
            "Area_6.prefab" => new OldLighthouse(),
            _ => null,
        });
    }
}
