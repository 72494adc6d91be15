/*
 * Ties each address to a function that makes or finds its art, so that the catalogues are reached
 * by address alone. Layouts and atlases are registered one by one under their full addresses.
 * Models, the welcome screen and homes are registered by folder, with a function that picks the
 * art from the file name and returns null for a name it doesn't know.
 */
namespace Tumbletray.Art;

/// <summary>
/// Registers all art with a game's <see cref="AssetManager"/>, by address. Addresses look like file paths, but no such files exist.
/// </summary>
public static class GameArt
{
    /// <summary>
    /// No folder here is the start of another, so an address fits at most one of them. Keep the
    /// final slash, because the functions below compare bare file names.
    /// </summary>
    const string ModelFolder = "Assets/Res/Prefab/3DModel/NewModel_1/", StartFolder = "Assets/Res/Prefab/Start/",
        FirstHomeFolder = "Assets/Res/Prefab/HousePrefab/Area1/", HomeFolder = "Assets/ResCDN/HousePrefab/Area1/",
        MakeoverFolder = "Assets/HomeCloth/HousePrefab/Area1/";

    /// <summary>
    /// The rule for ModelFolder in Provide reverses this: "duck" becomes
    /// ".../NewModel_1/duck.prefab", and the name without its extension is "duck" again.
    /// </summary>
    public static string ModelAddress(string thing) => $"{ModelFolder}{thing}.prefab";

    public static void Provide(AssetManager assets)
    {
        foreach (var (address, create) in Layouts.All) assets.Register(address, create);
        // Unlike a layout's function, this one returns the same atlas at each call.
        foreach (var (address, atlas) in Atlases.All) assets.Register(address, () => atlas);
        // The first call for a thing waits until its model is loaded or generated.
        assets.RegisterPrefix(ModelFolder, static file => Things.ModelOf(Path.GetFileNameWithoutExtension(file)));
        assets.RegisterPrefix(StartFolder, static file => file == "Welcome.prefab" ? new Welcome() : null);
        assets.RegisterPrefix(FirstHomeFolder, static file => file switch
        {
            "Area_1.prefab" => Home.Create<MapleHouse>(ParlourFurniture.All),
            "Site.prefab" => Home.Create<BuildingSite>(BuildingSiteFurniture.All),
            _ => null,
        });
        assets.RegisterPrefix(MakeoverFolder, static file => file switch
        {
            "Home_20001.prefab" => Home.Create<CatCafe>(CatCafeFurniture.All),
            "Home_20002.prefab" => Home.Create<CatTerrace>(CatTerraceFurniture.All),
            "Home_20011.prefab" => Home.Create<HouseBoat>(HouseBoatFurniture.All),
            "Home_20021.prefab" => Home.Create<Cinema>(CinemaFurniture.All),
            "Home_20022.prefab" => Home.Create<Theatre>(TheatreFurniture.All),
            _ => null,
        });
        // Areas can share a furniture list: a change to ParlourFurniture affects Parlour.prefab
        // here and Area_1.prefab above.
        assets.RegisterPrefix(HomeFolder, static file => file switch
        {
            "Area_2.prefab" => Home.Create<GrandmasKitchen>(KitchenFurniture.All),
            "Area_3.prefab" => Home.Create<AtticBedroom>(AtticFurniture.All),
            "Area_4.prefab" => Home.Create<WildGarden>(GardenFurniture.All),
            "Area_5.prefab" => Home.Create<BiscuitsBakery>(BakeryFurniture.All),
            "Area_6.prefab" => Home.Create<OldLighthouse>(LighthouseFurniture.All),
            // These areas, which only testers can visit, look like a makeover or like a home at night.
            "Cafe.prefab" => Home.Create<CatCafe>(CatCafeFurniture.All),
            "Terrace.prefab" => Home.Create<CatTerrace>(CatTerraceFurniture.All),
            "Cinema.prefab" => Home.Create<Cinema>(CinemaFurniture.All),
            "Theatre.prefab" => Home.Create<Theatre>(TheatreFurniture.All),
            "Parlour.prefab" => Home.Create<MapleHouseByNight>(ParlourFurniture.All),
            "Lighthouse.prefab" => Home.Create<LighthouseByNight>(LighthouseFurniture.All),
            _ => null,
        });
    }
}
