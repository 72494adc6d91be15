namespace Tumbletray.Game;

/// <summary>
/// Loads the homes for the hall. All but the first one need two tables, which are loaded before them. Anything that fails to load is tried
/// again.
/// </summary>
public sealed class AreaManger : Singleton<AreaManger> // alias HomeLoader
{
    /// <summary>
    /// The addresses of the homes, which are made by code and aren't files. Remote ones load in the background, as if from the internet.
    /// </summary>
    const string ShippedFolder = "Assets/Res/Prefab/HousePrefab/Area1/", RemoteFolder = "Assets/ResCDN/HousePrefab/Area1/";

    const string TableFolder = "Assets/ResCDN/Config/JsonCnf/";
    const float RetryDelay = 3;
    const int PreloadLevel = 12;

    /// <summary>The part of the progress that each of the two tables stands for.</summary>
    const float TableShare = 0.05f;

    readonly List<Action> tableCallbacks = [];
    AssetRequest? homesTable, stepsTable, requestedHome;
    bool hasTables;

    /// <summary>The number of the last home that was loaded in advance.</summary>
    int lastPreloaded;

    /// <summary>The progress of the home that was requested last, from 0 to 1. A failed part counts as 0 until it is tried again.</summary>
    public float Progress
    {
        get
        {
            float loadedTables = hasTables ? 2 : ProgressOf(homesTable) + ProgressOf(stepsTable);
            return TableShare * loadedTables + (1 - 2 * TableShare) * ProgressOf(requestedHome);
        }
    }

    static float ProgressOf(AssetRequest? request) => request is { HasFailed: false } ? request.Progress : 0;

    /// <summary>Loads a home by its number, 1 to 6. The caller owns it.</summary>
    public void Load(int number, Action<Home> onLoaded)
    {
        requestedHome = null;
        if (number == 1) LoadFrom(AddressOf(ShippedFolder, number), onLoaded);
        else LoadTables(() => LoadFrom(AddressOf(RemoteFolder, number), onLoaded));
    }

    /// <summary>Loads an older area by the name of its file, in the same way.</summary>
    public void LoadArea(string name, Action<Home> onLoaded)
    {
        requestedHome = null;
        LoadFrom($"{RemoteFolder}{name}.prefab", onLoaded);
    }

    /// <summary>Loads the building site, which is shown until a home is ready.</summary>
    public void LoadBuildingSite(Action<Home> onLoaded) => ResManager.Instance.Load(ShippedFolder + "Site.prefab", onLoaded);

    /// <summary>Loads the next home in advance, once the player has come far enough to need it soon.</summary>
    public void Preload(int number)
    {
        if (number > HomeModel.LastHome || number <= lastPreloaded || UserModel.Instance.CurLevel < PreloadLevel) return;
        lastPreloaded = number;
        // After a failure, the home counts as loaded in advance for a few more seconds. Then the next call tries again.
        LoadTables(() => ResManager.Instance.Load<Home>(
            AddressOf(RemoteFolder, number), static _ => { }, onFailed: () => RetryLater(() => lastPreloaded = number - 1)));
    }

    /// <summary>Loads the names, prices and rewards of all homes.</summary>
    public void LoadTables(Action onLoaded)
    {
        if (hasTables)
        {
            onLoaded();
            return;
        }
        tableCallbacks.Add(onLoaded);
        if (tableCallbacks.Count == 1) FetchTables();
    }

    void FetchTables()
    {
        // HomeConfig.json lists the homes, and Homes.json their building steps.
        homesTable = ResManager.Instance.LoadProcess<byte[]>(TableFolder + "HomeConfig.json", homesFile =>
            stepsTable = ResManager.Instance.LoadProcess<byte[]>(TableFolder + "Homes.json", stepsFile =>
            {
                if (!TryReadTables(homesFile, stepsFile))
                {
                    RetryTables();
                    return;
                }
                hasTables = true;
                GameController.Instance.RedDots.UpdateDot(RedDotType.Area);
                foreach (var callback in tableCallbacks) Guarded.Run("homes", callback);
                tableCallbacks.Clear();
            }, onFailed: RetryTables), onFailed: RetryTables);

        void RetryTables() => RetryLater(FetchTables);
    }

    /// <summary>Reads the two tables. Returns false if one of them is damaged.</summary>
    static bool TryReadTables(byte[] homes, byte[] steps)
    {
        try
        {
            HomeTables.Instance.ReadSteps(steps);
            HomeTables.Instance.ReadHomes(homes);
            return true;
        }
        catch (Exception e)
        {
            Log.Warning("homes", $"The tables of the homes can't be read: {e.Message}");
            return false;
        }
    }

    void LoadFrom(string address, Action<Home> onLoaded) =>
        requestedHome = ResManager.Instance.LoadProcess(address, onLoaded, onFailed: () => RetryLater(() => LoadFrom(address, onLoaded)));

    static string AddressOf(string folder, int number) => $"{folder}Area_{number}.prefab";

    internal static void RetryLater(Action retry) => GameController.Instance.Run(Retry(retry));

    static IEnumerator<Wait> Retry(Action retry)
    {
        yield return RetryDelay;
        yield return Wait.Until(static () => GameController.Instance.netWorkState != NetWorkState.ConnectionLost);
        retry();
    }
}
