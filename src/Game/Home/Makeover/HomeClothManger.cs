namespace Tumbletray.Game;

/// <summary>Fetches the homes of makeovers, which come over the network; what fails is tried again when there is a connection.</summary>
public sealed class HomeClothManger : Singleton<HomeClothManger>
{
    const string Folder = "Assets/HomeCloth/HousePrefab/Area1/";

    readonly Dictionary<int, Loading> ahead = [];

    /// <summary>It is the caller's, and comes as soon as it can.</summary>
    public void Load(int homeId, Action<Home> come)
    {
        if (HomeClothContoller.Instance.GetHomeConfig(homeId) is { } config)
            ResManager.Instance.Load($"{Folder}{config.FileName}.prefab", come, () => AreaManger.Later(() => Load(homeId, come)));
    }

    /// <summary>Fetches a home that will soon be asked for, once. True when it is here.</summary>
    public bool LoadAhead(int homeId)
    {
        if (!ahead.ContainsKey(homeId)) Fetch(homeId);
        return ProgressOf(homeId) is null;
    }

    /// <summary>How much has come of one that is on its way ahead of time. Null when it is here, and when nobody has asked for it yet.</summary>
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
