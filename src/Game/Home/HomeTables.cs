namespace Tumbletray.Game;

/// <summary>
/// The tables of the homes, which are furnished one after another. The first home has its own tables, which are always there. The tables of
/// the others are loaded later by <see cref="HomeLoader"/>; until then, lookups return null for them.
/// </summary>
public sealed class HomeContoller : BaseController<HomeContoller> // alias HomeTables
{
    public const int FirstHomeId = 10001;

    /// <summary>The first home and its building steps.</summary>
    HomeConfigDB? firstHome;
    List<HomesDB> firstHomeSteps = [];

    /// <summary>All homes, and their building steps by the id of the home. Empty until <see cref="HomeLoader"/> has loaded them.</summary>
    List<HomeConfigDB> homes = [];
    Dictionary<int, List<HomesDB>> stepsByHome = [];

    public void LoadHomesConfigs()
    {
        LoadTable<List<HomeConfigDB>>("HomeConfig1.json", table => firstHome = table.FirstOrDefault());
        LoadTable<List<HomesDB>>("Homes1.json", table => firstHomeSteps = table);
    }

    /// <summary>Reads the table of all homes. If it is damaged, this throws and changes nothing.</summary>
    public void ReadHomes(byte[] file) => homes = [.. ReadTable<List<HomeConfigDB>>(file).DistinctBy(home => home.ID)];

    /// <summary>Reads the building steps of all homes, in the same way.</summary>
    public void ReadSteps(byte[] file) =>
        stepsByHome = ReadTable<List<HomesDB>>(file).GroupBy(step => step.HomeId).ToDictionary(home => home.Key, home => home.ToList());

    /// <summary>Returns the ID of a permanent home.</summary>
    /// <param name="number">The home's number, from 1.</param>
    public static int IdOf(int number) => FirstHomeId + number - 1;

    public HomeConfigDB? FindHome(int id)
    {
        var home = id == FirstHomeId ? firstHome : homes.Find(row => row.ID == id);
        // The log says that the home doesn't exist.
        if (home is null) DebugLog.LogClolor("该家装不存在", LogColor.red);
        return home;
    }

    /// <param name="number">The home's number, from 1.</param>
    public HomeConfigDB? FindHomeByNumber(int number)
    {
        var home = number == 1 ? firstHome : homes.Find(row => row.Level == number);
        // The log says that there is no home for this level.
        if (home is null) DebugLog.LogClolor($"当前等级{number}家装不存在", LogColor.red);
        return home;
    }

    /// <summary>Returns the homes of the table that is loaded later; empty before that.</summary>
    public List<HomeConfigDB> GetAllAreasInfo() => homes;

    /// <summary>Returns the steps of a home in building order.</summary>
    public List<HomesDB>? GetSteps(int homeId) => homeId == FirstHomeId ? firstHomeSteps : stepsByHome.GetValueOrDefault(homeId);

    /// <summary>Returns the steps of a home that have the given <see cref="HomesDB.Order"/>.</summary>
    public List<HomesDB>? GetHomesList(int homeId, int sort) => GetSteps(homeId)?.FindAll(step => step.Order == sort);

    public string? GetAreaDetailAudioByName(int id, int position) => GetSteps(id)?.Find(step => step.AreaIndex == position)?.Audio;

    public string? GetAreaDetailAudioByName(int id, string name) => GetSteps(id)?.Find(step => step.Name == name)?.Audio;

    [Obsolete("Use ReadHomes")] public void LoadFishHomesConfigs(byte[] file) => ReadHomes(file);
    [Obsolete("Use ReadSteps")] public void LoadFishHomesConfigs1(byte[] file) => ReadSteps(file);
    [Obsolete("Use FindHome")] public HomeConfigDB? GetHomeConfigDBById(int id) => FindHome(id);
    [Obsolete("Use FindHomeByNumber")] public HomeConfigDB? GetHomeConfigDBByLevel(int level) => FindHomeByNumber(level);
    [Obsolete("Use GetSteps")] public List<HomesDB>? GetAreaDetailByKey(int key) => GetSteps(key);
}
