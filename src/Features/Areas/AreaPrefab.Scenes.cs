namespace Tumbletray.Game;

public sealed partial class AreaPrefab
{
    [PictureScene("hall-area")]
    static void Picture(Host host) => BeginScene(host, area: 4, built: 5);

    [PictureScene("hall-area-night")]
    static void NightPicture(Host host) => BeginScene(host, area: 5, built: 10);

    /// <summary>A step while it is being built.</summary>
    [PictureScene("hall-area-step")]
    static void StepPicture(Host host)
    {
        BeginScene(host, area: 1, built: 4);
        Model.TryBuild();
        OnShow();
    }

    /// <summary>For pictures: the hall with an area and some stars to spend.</summary>
    internal static Driver BeginScene(Host host, int area, int built)
    {
        var driver = GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.AddCurrency(24, ItemType.Star, ChangeReason.GM);
        Model.Data.curArea = area;
        Model.Data.curProcess = built;
        Model.MarkStepsAsShown();
        // The hall also shows the button of a running makeover.
        MakeoverModel.Instance.StartWithoutIntroduction();
        TutorialModel.Instance.SkipAll();
        UserModel.Instance.SetLevel(12, static () => UIHallView.OnShow());
        HallHome.Instance!.ClearNews();
        Model.ShowAreas();
        driver.RunUntil(static () => Model.ReplacesPlayersHomes);
        Scenery.Preload();
        driver.RunUntil(static () => Scenery.Home is not null);
        driver.RunSeconds(1);
        return driver;
    }
}
