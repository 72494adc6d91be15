/*
 * Stages the build view for pictures: at rest, while a step is built, without stars, during the
 * lesson and at an early level. All of them set up a player and the hall through BeginScene; two
 * then press the build button from code.
 */
namespace Tumbletray.Game;

public sealed partial class UIAreUpLvView // alias UIBuildHomeView
{
    [PictureScene("build")]
    static void Picture(Host host) => BeginScene(host, built: 4);

    [PictureScene("build-step")]
    static void StepPicture(Host host)
    {
        var driver = BeginScene(host, built: 4);
        driver.RunSeconds(2);
        UIManager.Instance.GetView<UIBuildHomeView>()!.Build();
    }

    [PictureScene("build-without-stars")]
    static void NoStarsPicture(Host host)
    {
        var driver = BeginScene(host, built: 4, stars: 0);
        // OfferStep runs only after the slide delay, and it sets the price and the marker that
        // Build uses.
        driver.RunSeconds(2);
        UIManager.Instance.GetView<UIBuildHomeView>()!.Build();
    }

    [PictureScene("build-lesson")]
    static void LessonPicture(Host host) => BeginScene(host, built: 0, level: 2, isNew: true);

    [PictureScene("build-early")]
    static void EarlyPicture(Host host) => BeginScene(host, built: 0, level: 5, stars: 0);

    static Driver BeginScene(Host host, int built, int level = 12, int stars = 9, bool isNew = false)
    {
        var driver = GameStart.StartWithoutLoadingScreen(host);
        var player = UserModel.Instance;
        player.AddCurrency(stars, ItemType.Star, ChangeReason.GM);
        HomeModel.Instance.Data.BuiltSteps = built;
        MakeoverModel.Instance.StartWithoutIntroduction();
        if (!isNew) TutorialModel.Instance.SkipAll();
        player.SetLevel(level, () => UIHallView.OnShow());
        HallHome.Instance!.ClearNews();
        UIHallView.Instance!.Scenery.Preload();
        // The build view works on the hall's scenery and needs its home, so the home must be there
        // before OnShow.
        driver.RunUntil(() => UIHallView.Instance.Scenery.Home is not null);
        driver.RunSeconds(1);
        OnShow();
        return driver;
    }
}
