/*
 * Checks how the player builds a home with stars, receives the chest of a complete home and moves
 * on to the next one, and how homes are downloaded. Tests set up progress by writing to Home.Data
 * and by earning stars, then call HomeModel directly or use the views through game.Driver. All
 * games of a test share one PreferenceStore, so after Restart a new game has only the progress
 * that the previous one saved. The last test looks only at the shapes of the furniture.
 */
namespace Tumbletray.Game.Tests;

public sealed class HomeTests : IDisposable
{
    /// <summary>
    /// The store outlives the single game. As a field initializer it exists before the constructor
    /// calls StartGame, which needs it.
    /// </summary>
    readonly PreferenceStore store = new();
    TestGame game;

    public HomeTests() => game = StartGame();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// This is read anew on each use instead of being kept in a field, because Restart replaces the
    /// game in the middle of a test.
    /// </summary>
    static HomeModel Home => HomeModel.Instance;

    static UserModel Player => UserModel.Instance;

    TestGame StartGame()
    {
        var started = new TestGame(store);
        started.StartUp();
        return started;
    }

    void Restart()
    {
        // Lets the running game finish one more frame after the last change, before it is
        // replaced.
        game.Driver.RunFrames(1);
        game.Dispose();
        game = StartGame();
    }

    static void Earn(int stars) => Player.AddCurrency(stars, ItemType.Star, ChangeReason.GM);

    [Fact]
    public void NothingIsBuiltOrPaidWithoutEnoughStars()
    {
        // The fifth step costs 2 stars and the player has 1, so the attempt must change neither
        // the steps nor the stars.
        Home.Data.BuiltSteps = 4;
        Earn(1);
        Assert.Equal(2, Home.NextPrice);
        bool isBuilt = Home.TryBuild();
        Assert.False(Home.CanBuild());
        Assert.False(isBuilt);
        Assert.Equal(4, Home.Data.BuiltSteps);
        Assert.Equal(1, Player.Star);
    }

    [Fact]
    public void ChestOfACompleteHomeSurvivesARestartAndIsPaidOnce()
    {
        // 20 stars pay for the whole first home, so the loop below never runs short.
        Earn(20);
        int steps = Home.HomeConfig!.StepCount;
        for (int step = 0; step < steps; step++)
        {
            bool isBuilt = Home.TryBuild();
            Assert.True(isBuilt);
        }
        // With all steps built there is nothing more to buy, and the unopened chest keeps the
        // player from moving on.
        bool isBuiltTwice = Home.TryBuild();
        bool skipsChest = Home.TryMoveToNextHome();
        Assert.False(isBuiltTwice);
        Assert.False(skipsChest);
        Restart();

        // The hall opens the chest before anything else, and the build button never skips it.
        long coins = Player.Coin;
        Player.SetLevel(3);
        game.Driver.RunFrames(2);
        UIHallView.OnShow();
        game.Driver.WaitFor<UIRewardBoxView>();
        Assert.Equal(coins + 500, Player.Coin);
        Restart();
        // The chest was already paid before the second restart, so opening it again must add
        // nothing to the 500 coins.
        Home.OpenChest();
        Assert.Equal(coins + 500, Player.Coin);

        bool hasMovedOn = Home.TryMoveToNextHome();
        Assert.True(hasMovedOn);
        Assert.Equal(10002, Home.Data.CurHomeId);
        Assert.Equal(2, Home.Data.HomeNumber);
        Assert.Equal(0, Home.Data.BuiltSteps);

        // The second home has no built steps yet, so it can't be left.
        bool skipsHome = Home.TryMoveToNextHome();
        Assert.False(skipsHome);
    }

    /// <summary>The rewards of later homes are in tables that have to be downloaded first.</summary>
    [Fact]
    public void ChestOfALaterHomeAlsoOpensAfterARestart()
    {
        Home.Data.HomeNumber = 3;
        Home.Data.CurHomeId = 10003;
        HomeLoader.Instance.LoadTables(static () => { });
        Assert.True(game.Driver.RunUntil(static () => Home.HomeConfig is not null));
        // HomeConfig is null until the tables are loaded, hence the wait above. One step is left,
        // so a single TryBuild completes the home.
        Home.Data.BuiltSteps = Home.HomeConfig!.StepCount - 1;
        Earn(20);
        bool isBuilt = Home.TryBuild();
        Assert.True(isBuilt);
        Restart();
        Player.SetLevel(3);
        game.Driver.RunFrames(2);
        UIHallView.OnShow();
        game.Driver.WaitFor<UIRewardBoxView>(timeout: 5);
    }

    [Fact]
    public void HomeTutorialBuildsTheFirstStep()
    {
        Earn(1);
        Player.SetLevel(2, static () => UIHallView.OnShow());
        HallHome.Instance!.ClearNews();
        UIHallView.Instance!.Scenery.Preload();
        Assert.True(game.Driver.RunUntil(static () => UIHallView.Instance.Scenery.Home is not null));
        HomeButton.Open();
        game.Driver.WaitFor<UIGuideView>();
        game.Driver.RunSeconds(0.5f);
        // The first step costs the only star, which leaves 0, and building it also closes the
        // guide.
        game.Driver.Tap(UIManager.Instance.GetView<UIBuildHomeView>()!.BuildButton);
        Assert.Equal(1, Home.Data.BuiltSteps);
        Assert.Equal(0, Player.Star);
        Assert.False(UIManager.Instance.IsOpen<UIGuideView>());
    }

    /// <summary>
    /// The explanation is for players who have no stars and can't win any yet. Owning one star, or
    /// having reached level 12, hides it.
    /// </summary>
    [Theory, InlineData(5, 0, true), InlineData(5, 1, false), InlineData(12, 0, false)]
    public void HomeSaysFromWhichLevelOnStarsAreWon(int level, int stars, bool isExplained)
    {
        Earn(stars);
        Player.SetLevel(level, static () => UIHallView.OnShow());
        HallHome.Instance!.ClearNews();
        UIHallView.Instance!.Scenery.Preload();
        Assert.True(game.Driver.RunUntil(static () => UIHallView.Instance.Scenery.Home is not null));
        TutorialModel.Instance.SkipAll();
        UIBuildHomeView.OnShow();
        game.Driver.FinishTransitions();
        string explanation = I18N.Format(TextId.UnlocksAtLevel, Consts.FirstStarLevel);
        var texts = UIManager.Instance.GetView<UIBuildHomeView>()!.Descendants<TextI18N>();
        Assert.Equal(isExplained, texts.Any(text => text.IsVisible && text.Text == explanation));
    }

    [Fact]
    public void LastStepOpensItsChestAndLeadsToTheNextHome()
    {
        // Only the last step is missing, so one press of the build button sets off the whole
        // sequence: chest, replay, closing of the view and offer of the next home.
        Home.Data.BuiltSteps = Home.HomeConfig!.StepCount - 1;
        Earn(3);
        Player.SetLevel(3, static () => UIHallView.OnShow());
        var scenery = UIHallView.Instance!.Scenery;
        scenery.Preload();
        Assert.True(game.Driver.RunUntil(() => scenery.Home is not null));
        TutorialModel.Instance.SkipAll();
        UIBuildHomeView.OnShow();
        game.Driver.Press<UIBuildHomeView>(view => view.BuildButton);
        game.Driver.OpenChest(timeout: 8);
        game.Driver.SkipReplay();
        game.Driver.WaitUntilClosed<UIBuildHomeView>(timeout: 3);
        game.Driver.WaitFor<UINextHomeView>();
        game.Driver.RunSeconds(1);
        game.Driver.Tap(UIManager.Instance.GetView<UINextHomeView>()!.UnlockButton);
        Assert.Equal(2, Home.Data.HomeNumber);
        // The hall's scenery has to be loaded again for the new home.
        scenery.Preload();
        Assert.True(game.Driver.RunUntil(() => scenery.Home is Art.GrandmasKitchen));
        Assert.Empty(game.LoggedProblems);
    }

    [Theory, InlineData(3, false), InlineData(12, true)]
    public void BuildingTaskCountsAsDoneWhenNothingIsLeftToBuild(int built, bool isDone)
    {
        Home.Data.HomeNumber = 6;
        Home.Data.CurHomeId = 10006;
        Home.Data.BuiltSteps = built;
        // The tasks are refreshed before the test waits for the home's table, so the state must
        // also be right if the table arrives later.
        TaskDailyModel.Instance.RefreshTask();
        Assert.True(game.Driver.RunUntil(static () => Home.HomeConfig is not null));
        Assert.Equal(isDone, TaskDailyModel.Instance.GetTaskDatas()[0].State == TaskDailyState.TaskDailyState_Finshed);
    }

    [Fact]
    public void FailedHomeDownloadIsRetried()
    {
        const string table = "Assets/ResCDN/Config/JsonCnf/Homes.json";
        const string kitchen = "Assets/ResCDN/HousePrefab/Area1/Area_2.prefab";
        var assets = Host.Current.Assets;
        byte[] completeTable = File.ReadAllBytes(assets.PathOf(table)!);
        // The table breaks off in the middle of its JSON and the home itself is missing, so both
        // downloads fail at first.
        assets.Register(table, static () => "[{\"HomeId\": 100"u8.ToArray());
        assets.Register(kitchen, static () => null);
        Art.Home? loaded = null;
        HomeLoader.Instance.Load(2, home => loaded = home);
        game.Driver.RunSeconds(5);
        Assert.Null(HomeTables.Instance.GetSteps(10002));
        Assert.InRange(HomeLoader.Instance.Progress, 0, 0.1f);

        // The table is complete now, but the home itself is still missing.
        assets.Register(table, () => completeTable);
        // Load isn't called again. The loader has to repeat the attempt by itself.
        game.Driver.RunSeconds(7);
        Assert.NotNull(HomeTables.Instance.GetSteps(10002));
        Assert.Null(loaded);
        // The table accounts for the first tenth of the progress and the home for the rest.
        Assert.Equal(0.1f, HomeLoader.Instance.Progress, 0.001f);

        // Without a connection there are no further attempts.
        GameController.Instance.netWorkState = NetWorkState.ConnectionLost;
        assets.Register(kitchen, static () => new Art.GrandmasKitchen());
        // The home could be loaded now, and 7 seconds were enough for the table above, so only the
        // lost connection holds it back.
        game.Driver.RunSeconds(7);
        Assert.Null(loaded);
        GameController.Instance.netWorkState = NetWorkState.ConnectionSuccess;
        Assert.True(game.Driver.RunUntil(() => loaded is not null, timeout: 5));
        Assert.Equal(1, HomeLoader.Instance.Progress, 0.001f);
    }

    [Fact]
    public void AllFurnitureFitsIntoTheUnitSphere()
    {
        var directions = Clay.SphereDirections(200);
        Assert.All(Art.Home.AllRecipes, furniture =>
        {
            // The distance is positive outside the furniture. Points at radius 1.05 are tested,
            // which leaves a tolerance of 5 percent, and the smallest of the 200 values decides.
            float smallestGap = directions.Min(direction => furniture.Recipe.Distance(direction * 1.05f));
            Assert.True(smallestGap > 0, $"{furniture.Name} is too large: it would be cut off");
        });
    }
}
