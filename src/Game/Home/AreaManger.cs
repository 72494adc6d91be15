namespace Tumbletray.Game;

/// <summary>
/// Loads the homes for the hall. All but the first one need two tables, which are loaded before them. Anything that fails to load is tried
/// again.
/// </summary>
public sealed class AreaManger : Singleton<AreaManger>
{
    const string Shipped = "Assets/Res/Prefab/HousePrefab/Area1/", Remote = "Assets/ResCDN/HousePrefab/Area1/";
    const string Tables = "Assets/ResCDN/Config/JsonCnf/";
    const float RetryDelay = 3;
    const int AheadLevel = 12;

    /// <summary>The part of the progress that each of the two tables stands for.</summary>
    const float TableShare = 0.05f;

    readonly List<Action> waiting = [];
    Loading? homes, steps, home;
    bool hasTables;

    /// <summary>The number of the last home that was loaded in advance.</summary>
    int ahead;

    /// <summary>The progress of the home that was requested last, from 0 to 1. A failed part counts as 0 until it is tried again.</summary>
    public float Progress => TableShare * (hasTables ? 2 : ShareOf(homes) + ShareOf(steps)) + (1 - 2 * TableShare) * ShareOf(home);

    static float ShareOf(Loading? part) => part is { Failed: false } ? part.Progress : 0;

    /// <summary>Loads a home by its number, 1 to 6. The caller owns it.</summary>
    public void Load(int number, Action<Home> come)
    {
        home = null;
        if (number == 1) Fetch(AddressOf(Shipped, number), come);
        else LoadTables(() => Fetch(AddressOf(Remote, number), come));
    }

    /// <summary>Loads an older area by the name of its file, in the same way.</summary>
    public void LoadArea(string name, Action<Home> come)
    {
        home = null;
        Fetch($"{Remote}{name}.prefab", come);
    }

    /// <summary>Loads the building site, which is shown until a home is ready.</summary>
    public void LoadSite(Action<Home> come) => ResManager.Instance.Load(Shipped + "Site.prefab", come);

    /// <summary>Loads the next home in advance, once the player has come far enough to need it soon.</summary>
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

    /// <summary>Loads the names, prices and rewards of all homes.</summary>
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

    /// <summary>Reads the two tables. Returns false if one of them is damaged.</summary>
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
