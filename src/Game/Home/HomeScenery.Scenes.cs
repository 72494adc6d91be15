namespace Tumbletray.Game;

public sealed partial class HomeScenery
{
    [PictureScene("hall-attic")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        var home = HomeModel.Instance.Data;
        home.HomeNumber = 3;
        home.CurHomeId = HomeTables.IdOf(3);
        home.BuiltSteps = 7;
        MakeoverModel.Instance.StartWithoutIntroduction();
        UserModel.Instance.SetLevel(12, static () => UIHallView.OnShow());
        HallHome.Instance!.ClearNews();
    }

    /// <summary>The hall while the home and the makeover are loading.</summary>
    [PictureScene("hall-coming")]
    static void ComingPicture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        // A file without contents counts as a failed download, so both homes keep loading.
        host.Assets.Register("Assets/ResCDN/HousePrefab/Area1/Area_2.prefab", static () => null);
        host.Assets.Register("Assets/HomeCloth/HousePrefab/Area1/Home_20001.prefab", static () => null);
        HomeModel.Instance.Data.HomeNumber = 2;
        HomeModel.Instance.Data.CurHomeId = HomeTables.IdOf(2);
        MakeoverModel.Instance.StartWithoutIntroduction();
        UserModel.Instance.SetLevel(12, static () => UIHallView.OnShow());
        HallHome.Instance!.ClearNews();
        MakeoverModel.Instance.Preload();
        UIHallView.Instance!.Scenery.Preload();
        new Driver(host).RunSeconds(2);
    }

    /// <summary>The hall after the player has completed a home and opened its chest, but hasn't moved on.</summary>
    [PictureScene("hall-next")]
    static void NextPicture(Host host)
    {
        Picture(host);
        const int stepsOfAttic = 11;
        HomeModel.Instance.Data.BuiltSteps = stepsOfAttic;
    }
}
