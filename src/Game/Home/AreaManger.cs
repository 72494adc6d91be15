namespace Tumbletray.Game;

/// <summary>
/// Brings homes to the hall. The first one ships with the game, the others come over the network together with their tables;
/// what fails is tried again when there is a connection.
/// </summary>
public sealed class AreaManger : Singleton<AreaManger>
{
    const string Shipped = "Assets/Res/Prefab/HousePrefab/Area1/", Remote = "Assets/ResCDN/HousePrefab/Area1/";
    const string Tables = "Assets/ResCDN/Config/JsonCnf/";
    const float RetryDelay = 3;
    const int AheadLevel = 12;

    /// <summary>Parts of the way that the two tables take.</summary>
    const float TableShare = 0.05f;

    readonly List<Action> waiting = [];
    Loading? homes, steps, home;
    bool hasTables;

    /// <summary>The last home that was fetched before its time.</summary>
    int ahead;

    /// <summary>How much has come of the home that was asked for last. What failed counts as nothing until it is tried again.</summary>
    public float Progress => TableShare * (hasTables ? 2 : ShareOf(homes) + ShareOf(steps)) + (1 - 2 * TableShare) * ShareOf(home);

    static float ShareOf(Loading? part) => part is { Failed: false } ? part.Progress : 0;

    /// <summary>Fetches a home by its number, 1 to 6. It is the caller's, and comes as soon as it can.</summary>
    public void Load(int number, Action<Home> come)
    {
        home = null;
        if (number == 1) Fetch(AddressOf(Shipped, number), come);
        else LoadTables(() => Fetch(AddressOf(Remote, number), come));
    }

    /// <summary>Fetches an older area by the name of its file, in the same way.</summary>
    public void LoadArea(string name, Action<Home> come)
    {
        home = null;
        Fetch($"{Remote}{name}.prefab", come);
    }

    /// <summary>What stands where a home will be, until it comes.</summary>
    public void LoadSite(Action<Home> come) => ResManager.Instance.Load(Shipped + "Site.prefab", come);

    /// <summary>Fetches the home that will be next while nobody waits for it, once the player is far enough to need it soon.</summary>
    public void LoadAhead(int number)
    {
        if (number <= ahead || UserModel.Instance.CurLevel < AheadLevel) return;
        ahead = number;
        LoadTables(() =>
        {
            if (number > HomeModel.LastHome) return;
            ResManager.Instance.Load<Home>(AddressOf(Remote, number), static _ => { }, () => Later(() => ahead = number - 1));
        });
    }

    /// <summary>What all homes are called, cost and bring.</summary>
    public void LoadTables(Action ready)
    {
        if (hasTables)
        {
            ready();
            return;
        }
        waiting.Add(ready);
        if (waiting.Count == 1) FetchTables();
    }

    void FetchTables()
    {
        homes = ResManager.Instance.LoadProcess<byte[]>(Tables + "HomeConfig.json", first =>
            steps = ResManager.Instance.LoadProcess<byte[]>(Tables + "Homes.json", second =>
            {
                if (!TakeTables(first, second))
                {
                    Again();
                    return;
                }
                hasTables = true;
                GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.Area);
                foreach (var ready in waiting) Guarded.Run("homes", ready);
                waiting.Clear();
            }, Again), Again);

        void Again() => Later(FetchTables);
    }

    /// <summary>False when one of them arrived damaged.</summary>
    static bool TakeTables(byte[] homes, byte[] steps)
    {
        try
        {
            HomeContoller.Instance.LoadFishHomesConfigs1(steps);
            HomeContoller.Instance.LoadFishHomesConfigs(homes);
            return true;
        }
        catch (Exception e)
        {
            Log.Warning("homes", $"Their tables can't be read: {e.Message}");
            return false;
        }
    }

    void Fetch(string address, Action<Home> come) =>
        home = ResManager.Instance.LoadProcess(address, come, () => Later(() => Fetch(address, come)));

    static string AddressOf(string folder, int number) => $"{folder}Area_{number}.prefab";

    internal static void Later(Action again) => GameController.Instance.Run(Retry(again));

    static IEnumerator<Wait> Retry(Action again)
    {
        yield return RetryDelay;
        yield return Wait.Until(static () => GameController.Instance.netWorkState != NetWorkState.ConnectionLost);
        again();
    }
}
