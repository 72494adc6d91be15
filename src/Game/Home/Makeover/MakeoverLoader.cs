namespace Tumbletray.Game;

/// <summary>Loads the homes of makeovers. A home that fails to load is tried again.</summary>
public sealed class HomeClothManger : Singleton<HomeClothManger> // alias MakeoverLoader
{
    const string Folder = "Assets/HomeCloth/HousePrefab/Area1/";

    readonly Dictionary<int, AssetRequest> requests = [];

    /// <summary>Loads a home. The caller owns it.</summary>
    public void Load(int homeId, Action<Home> onLoaded)
    {
        if (MakeoverTables.Instance.FindHome(homeId) is { } config)
            ResManager.Instance.Load($"{Folder}{config.FileName}.prefab", onLoaded, onFailed: () => HomeLoader.RetryLater(() => Load(homeId, onLoaded)));
    }

    /// <summary>Loads a home that will soon be needed, unless this has been done before. Returns whether it is ready.</summary>
    public bool Preload(int homeId)
    {
        if (!requests.ContainsKey(homeId)) Request(homeId);
        return ProgressOf(homeId) is null;
    }

    /// <summary>
    /// Returns the progress of a home that is loaded in advance, from 0 to 1. Null means that it is ready or hasn't been requested.
    /// </summary>
    public float? ProgressOf(int homeId) => requests.GetValueOrDefault(homeId) switch
    {
        null or { IsDone: true, HasFailed: false } => null,
        { HasFailed: true } => 0,
        var loading => loading.Progress,
    };

    void Request(int homeId)
    {
        if (MakeoverTables.Instance.FindHome(homeId) is not { } config) return;
        string address = $"{Folder}{config.FileName}.prefab";
        // The home itself isn't needed yet, but loading it leaves its meshes in the cache.
        requests[homeId] = ResManager.Instance.LoadProcess<Home>(address, static _ => { }, onFailed: () => HomeLoader.RetryLater(() => Request(homeId)));
    }
}
