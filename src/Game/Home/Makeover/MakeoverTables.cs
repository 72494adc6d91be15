namespace Tumbletray.Game;

/// <summary>The tables of the makeovers: their order, their homes and the parts of these homes.</summary>
public sealed class HomeClothContoller : BaseController<HomeClothContoller> // alias MakeoverTables
{
    List<HomeClothAcitityConfigDB> makeovers = [];
    List<HomeUnlockConfigDB> sequence = [];
    List<HomeConfigDB> homes = [];
    List<HomesDB> parts = [];

    public void LoadHomeCloth()
    {
        LoadTable<List<HomeUnlockConfigDB>>("HomeUnlockConfig.json", table => sequence = table);
        LoadTable<List<HomeClothAcitityConfigDB>>("HomeClothAcitityConfig.json", table => makeovers = table);
        // The permanent homes have files of the same names in another folder, which HomeLoader loads.
        LoadTable<List<HomeConfigDB>>("HomeConfig.json", table => homes = table);
        LoadTable<List<HomesDB>>("Homes.json", table => parts = table);
    }

    public HomeClothAcitityConfigDB? FindMakeover(string makeoverId) => makeovers.Find(makeover => makeover.AcitityId == makeoverId);

    /// <summary>The order in which the makeovers come, and how long each lasts.</summary>
    public IReadOnlyList<HomeUnlockConfigDB> Sequence => sequence;

    public HomeUnlockConfigDB? FindInSequence(string makeoverId) => sequence.Find(makeover => makeover.AcitityId == makeoverId);

    public HomeConfigDB? FindHome(int homeId) => homes.Find(home => home.ID == homeId);

    /// <summary>Returns a part by its position in the home.</summary>
    public HomesDB? FindPart(int homeId, int position) => parts.Find(part => part.HomeId == homeId && part.AreaIndex == position);

    /// <summary>Returns all parts of a home; null for an unknown home.</summary>
    public List<HomesDB>? PartsOf(int homeId)
    {
        if (FindHome(homeId) is not null) return parts.FindAll(part => part.HomeId == homeId);
        // The log says that the home doesn't exist.
        DebugLog.LogClolor("该家装不存在", LogColor.red);
        return null;
    }

    // Not used by the game itself

    public List<HomeClothAcitityConfigDB> GetHomeClothAcitityConfigDBs() => makeovers;

    /// <summary>Returns the parts of the group with the number <paramref name="sort"/>, which are offered together.</summary>
    public List<HomesDB>? GetHomesList(int homeId, int sort) => PartsOf(homeId)?.FindAll(part => part.Order == sort);

    /// <summary>Returns the sound of a part by its position in the home.</summary>
    public string? GetAreaDetailAudioByName(int id, int position) => FindPart(id, position)?.Audio;

    [Obsolete("Use FindMakeover")] public HomeClothAcitityConfigDB? GetHomeClothAcitityConfigDB(string makeoverId) => FindMakeover(makeoverId);
    [Obsolete("Use Sequence")] public List<HomeUnlockConfigDB> GetHomeUnlockConfigDBDBs() => sequence;
    [Obsolete("Use FindInSequence")] public HomeUnlockConfigDB? GetHomeUnlockConfigDB(string makeoverId) => FindInSequence(makeoverId);
    [Obsolete("Use FindHome")] public HomeConfigDB? GetHomeConfig(int homeId) => FindHome(homeId);
    [Obsolete("Use FindPart")] public HomesDB? GetHomeConfig(int homeId, int index) => FindPart(homeId, index);
    [Obsolete("Use PartsOf")] public List<HomesDB>? GetHomesList(int homeId) => PartsOf(homeId);
}
