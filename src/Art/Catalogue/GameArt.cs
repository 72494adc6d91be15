namespace Tumbletray.Art;

/// <summary>Registers all art in a game's catalogue, by address.</summary>
public static class GameArt
{
    const string Shapes = "Assets/Res/Prefab/3DModel/NewModel_1/", Start = "Assets/Res/Prefab/Start/",
        FirstHome = "Assets/Res/Prefab/HousePrefab/Area1/", Homes = "Assets/ResCDN/HousePrefab/Area1/",
        Makeovers = "Assets/HomeCloth/HousePrefab/Area1/";

    public static string ShapeOf(string thing) => $"{Shapes}{thing}.prefab";

    public static void Provide(Catalogue catalogue)
    {
        foreach (var (address, make) in Layouts.All) catalogue.Provide(address, make);
        foreach (var (address, pictures) in Atlases.All) catalogue.Provide(address, () => pictures);
        catalogue.ProvideAll(Shapes, static file => Things.Shape(Path.GetFileNameWithoutExtension(file)));
        catalogue.ProvideAll(Start, static file => file == "Welcome.prefab" ? new Welcome() : null);
        catalogue.ProvideAll(FirstHome, static file => file switch
        {
            "Area_1.prefab" => Home.Make<MapleHouse>(Parlour.Things),
            "Site.prefab" => Home.Make<BuildingSite>(Builders.Things),
            _ => null,
        });
        catalogue.ProvideAll(Makeovers, static file => file switch
        {
            "Home_20001.prefab" => Home.Make<CatCafe>(CatCafeThings.Things),
            "Home_20002.prefab" => Home.Make<CatTerrace>(CatTerraceThings.Things),
            "Home_20011.prefab" => Home.Make<HouseBoat>(HouseBoatThings.Things),
            "Home_20021.prefab" => Home.Make<Cinema>(CinemaThings.Things),
            "Home_20022.prefab" => Home.Make<Theatre>(TheatreThings.Things),
            _ => null,
        });
        catalogue.ProvideAll(Homes, static file => file switch
        {
            "Area_2.prefab" => Home.Make<GrandmasKitchen>(Kitchen.Things),
            "Area_3.prefab" => Home.Make<AtticBedroom>(Attic.Things),
            "Area_4.prefab" => Home.Make<WildGarden>(Garden.Things),
            "Area_5.prefab" => Home.Make<BiscuitsBakery>(Bakery.Things),
            "Area_6.prefab" => Home.Make<OldLighthouse>(Lighthouse.Things),
            "Cafe.prefab" => Home.Make<CatCafe>(CatCafeThings.Things),
            "Terrace.prefab" => Home.Make<CatTerrace>(CatTerraceThings.Things),
            "Cinema.prefab" => Home.Make<Cinema>(CinemaThings.Things),
            "Theatre.prefab" => Home.Make<Theatre>(TheatreThings.Things),
            "Parlour.prefab" => Home.Make<MapleHouseByNight>(Parlour.Things),
            "Lighthouse.prefab" => Home.Make<LighthouseByNight>(Lighthouse.Things),
            _ => null,
        });
    }
}
