namespace Tumbletray.Game;

/// <summary>The tables of the makeovers: their order, their homes and the parts of these homes.</summary>
public sealed class HomeClothContoller : BaseController<HomeClothContoller>
{
    List<HomeClothAcitityConfigDB> makeovers = [];
    List<HomeUnlockConfigDB> unlocks = [];
    List<HomeConfigDB> homes = [];
    List<HomesDB> parts = [];

    public void LoadHomeCloth()
    {
        LoadTable<List<HomeUnlockConfigDB>>("HomeUnlockConfig.json", table => unlocks = table);
        LoadTable<List<HomeClothAcitityConfigDB>>("HomeClothAcitityConfig.json", table => makeovers = table);
        // The permanent homes have files of the same names in another folder, which AreaManger loads.
        LoadTable<List<HomeConfigDB>>("HomeConfig.json", table => homes = table);
        LoadTable<List<HomesDB>>("Homes.json", table => parts = table);
    }

    public List<HomeClothAcitityConfigDB> GetHomeClothAcitityConfigDBs() => makeovers;

    public HomeClothAcitityConfigDB? GetHomeClothAcitityConfigDB(string makeoverId) => makeovers.Find(makeover => makeover.AcitityId == makeoverId);

    public List<HomeUnlockConfigDB> GetHomeUnlockConfigDBDBs() => unlocks;

    public HomeUnlockConfigDB? GetHomeUnlockConfigDB(string makeoverId) => unlocks.Find(makeover => makeover.AcitityId == makeoverId);

    public HomeConfigDB? GetHomeConfig(int homeId) => homes.Find(home => home.ID == homeId);

    /// <summary>Returns a part by its position in the home.</summary>
    public HomesDB? GetHomeConfig(int homeId, int index) => parts.Find(part => part.HomeId == homeId && part.AreaIndex == index);

    /// <summary>Returns all parts of a home; null for an unknown home.</summary>
    public List<HomesDB>? GetHomesList(int homeId)
    {
        if (GetHomeConfig(homeId) is not null) return parts.FindAll(part => part.HomeId == homeId);
        // The log says that the home doesn't exist.
        DebugLog.LogClolor("该家装不存在", LogColor.red);
        return null;
    }

    /// <summary>Returns the parts of the group with the number <paramref name="sort"/>, which are offered together.</summary>
    public List<HomesDB>? GetHomesList(int homeId, int sort) => GetHomesList(homeId)?.FindAll(part => part.Order == sort);

    /// <summary>Returns the sound of a part by its position in the home.</summary>
    public string? GetAreaDetailAudioByName(int id, int partIndex) => GetHomeConfig(id, partIndex)?.Audio;
}
