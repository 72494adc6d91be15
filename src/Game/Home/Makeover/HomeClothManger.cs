namespace Tumbletray.Game;

/// <summary>Loads the homes of makeovers. A home that fails to load is tried again.</summary>
public sealed class HomeClothManger : Singleton<HomeClothManger>
{
    const string Folder = "Assets/HomeCloth/HousePrefab/Area1/";

    readonly Dictionary<int, Loading> ahead = [];

    /// <summary>Loads a home. The caller owns it.</summary>
    public void Load(int homeId, Action<Home> come)
    {
        if (HomeClothContoller.Instance.GetHomeConfig(homeId) is { } config)
            ResManager.Instance.Load($"{Folder}{config.FileName}.prefab", come, () => AreaManger.Later(() => Load(homeId, come)));
    }

    /// <summary>Loads a home that will soon be needed, unless this has been done before. Returns whether it is ready.</summary>
    public bool LoadAhead(int homeId)
    {
        if (!ahead.ContainsKey(homeId)) Fetch(homeId);
        return ProgressOf(homeId) is null;
    }

    /// <summary>
    /// Returns the progress of a home that is loaded in advance, from 0 to 1. Null means that it is ready or hasn't been requested.
    /// </summary>
    public float? ProgressOf(int homeId) => ahead.GetValueOrDefault(homeId) switch
    {
        null or { IsDone: true, Failed: false } => null,
        { Failed: true } => 0,
        var loading => loading.Progress,
    };

    void Fetch(int homeId)
    {
        if (HomeClothContoller.Instance.GetHomeConfig(homeId) is not { } config) return;
        string address = $"{Folder}{config.FileName}.prefab";
        ahead[homeId] = ResManager.Instance.LoadProcess<Home>(address, static _ => { }, () => AreaManger.Later(() => Fetch(homeId)));
    }
}
