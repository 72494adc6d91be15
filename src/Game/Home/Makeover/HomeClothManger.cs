namespace Tumbletray.Game;

/// <summary>Fetches the homes of makeovers, which come over the network; what fails is tried again when there is a connection.</summary>
static class HomeClothManger
{
    const string Folder = "Assets/HomeCloth/HousePrefab/Area1/";

    public static void Load(int homeId, Action<Home> come)
    {
        if (HomeClothContoller.Instance.GetHomeConfig(homeId) is { } config)
            ResManager.Instance.Load($"{Folder}{config.FileName}.prefab", come, () => AreaManger.Later(() => Load(homeId, come)));
    }
}
