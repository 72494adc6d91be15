/*
 * Plays through the older areas of the hall in a running game: buying steps, opening the chest of
 * a finished area and moving on. Nearly every test begins with Visit, which writes the wanted
 * progress into the player's data and waits until the hall shows the area. Buy or the home button
 * then acts as the player would, and the results are read from the game's singletons. Showing a
 * purchase takes many frames, so checks either come directly after the tap or wait with the
 * driver.
 */
namespace Tumbletray.Game.Tests;

public sealed class AreaTests : IDisposable
{
    /// <summary>
    /// The store outlives the game: a second TestGame made from it finds what the first one saved.
    /// </summary>
    readonly PreferenceStore store = new();
    TestGame game;

    public AreaTests() => game = StartGame();

    public void Dispose()
    {
        // The log is read after disposal, so a problem logged while shutting down fails the test
        // too.
        game.Dispose();
        Assert.Empty(game.LoggedProblems);
    }

    static AreaModel Areas => AreaModel.Instance;

    static UserModel Player => UserModel.Instance;

    static HomeScenery Scenery => UIHallView.Instance!.Scenery;

    static UIAreasShop Shop => UIManager.Instance.GetView<UIAreasShop>()!;

    TestGame StartGame()
    {
        var started = new TestGame(store, isTester: true);
        started.StartUp();
        return started;
    }

    /// <summary>Shows the older areas in the hall, as a tester can.</summary>
    void Visit(int stars, int area = 1, int built = 0)
    {
        // Stars are added to those the player has, not set. After a restart, Visit with 0 stars
        // therefore keeps the saved ones.
        Player.AddCurrency(stars, ItemType.Star, ChangeReason.GM);
        Areas.Data.curArea = area;
        Areas.Data.curProcess = built;
        // Takes no arguments, so the area and its progress must be set before this call.
        Areas.MarkStepsAsShown();
        TutorialModel.Instance.SkipAll();
        MakeoverModel.Instance.StartWithoutIntroduction();
        Player.SetLevel(12, static () => UIHallView.OnShow());
        HallHome.Instance!.ClearNews();
        RunCommand("Show the older areas in the hall");
        // The command and the loading of the scenery both need frames to take effect. Tests that
        // went on without these waits would find no home in the scenery.
        Assert.True(game.Driver.RunUntil(static () => Areas.ReplacesPlayersHomes));
        Scenery.Preload();
        Assert.True(game.Driver.RunUntil(static () => Scenery.Home is not null));
    }

    /// <summary>
    /// Single throws if the name is missing or used twice, so renaming a command breaks these tests
    /// at once.
    /// </summary>
    static void RunCommand(string command) => Areas.TesterCommands.Single(candidate => candidate.Name == command).Run();

    void Buy()
    {
        // Shop can only be read once the view is open, and the tap has to wait for the transition.
        // Nothing is awaited after the tap, so callers see the state directly after it.
        HomeButton.Open();
        game.Driver.FinishTransitions();
        game.Driver.Tap(Shop.BuyButton);
    }

    static int VisibleSteps => Scenery.Home!.Steps.Count(static step => step.Active);

    [Fact]
    public void ABoughtStepIsBuiltInTheHallAndTheShopOffersTheNextOne()
    {
        Visit(stars: 3);
        Buy();
        // The step is bought before its star has landed, but can't be seen yet.
        Assert.Equal(1, Areas.Data.curProcess);
        Assert.Equal(2, Player.Star);
        Assert.Equal(0, VisibleSteps);
        game.Driver.WaitFor<AreaPrefab>(timeout: 3);
        game.Driver.WaitFor<UIAreasShop>(timeout: 8);
        game.Driver.RunSeconds(1);
        Assert.Equal(1, VisibleSteps);
        Assert.Equal(1, Areas.displayProcess);
        // Steps are indexed from 0: with one step built, the shop offers index 1.
        Assert.Equal(Areas.AreaSteps[1].Cost, (int)Shop.BuyButton.Price);

        // The player's own home hasn't changed and can be shown again.
        Shop.Close();
        RunCommand("Back to the player's home");
        Scenery.Preload();
        Assert.True(game.Driver.RunUntil(static () => Scenery.Home is Art.MapleHouse));
        Assert.Equal(0, HomeModel.Instance.Data.BuiltSteps);
        Assert.Equal(0, VisibleSteps);
    }

    [Fact]
    public void OpenShopClosesWhenTheHallShowsAnotherHome()
    {
        Visit(stars: 3);
        Buy();
        // The home changes directly after the tap, while the purchase is still being shown.
        RunCommand("Back to the player's home");
        Scenery.Preload();
        Assert.True(game.Driver.RunUntil(static () => Scenery.Home is Art.MapleHouse));
        Assert.True(game.Driver.RunUntil(static () => !UIManager.Instance.HasOpenView(UILayer.Dialog), timeout: 2));

        HomeButton.Open();
        game.Driver.FinishTransitions();
        Assert.True(UIManager.Instance.IsOpen<UIBuildHomeView>());
        RunCommand("Show the older areas in the hall");
        Assert.True(game.Driver.RunUntil(static () => Areas.ReplacesPlayersHomes));
        Assert.False(UIManager.Instance.HasOpenView(UILayer.Dialog));
    }

    [Fact]
    public void AreaShopExplainsItselfOnce()
    {
        const int tutorial = 1000009;
        Visit(stars: 3);
        // Visit has skipped all tutorials, so this one has to be made pending again after it and
        // before the shop opens.
        TutorialModel.Instance.Data.GuideList.Remove(tutorial);
        Buy();
        // The first tap went to the tutorial and bought nothing; only the second tap below buys
        // the step.
        Assert.Equal(0, Areas.Data.curProcess);
        Assert.True(TutorialModel.Instance.IsDone(tutorial));
        game.Driver.RunSeconds(0.5f);
        game.Driver.Tap(Shop.BuyButton);
        Assert.Equal(1, Areas.Data.curProcess);
    }

    [Fact]
    public void TooFewStarsBuyNothingAndLeadToTheNextLevel()
    {
        Visit(stars: 1, built: 1);
        Buy();
        Assert.Equal(1, Areas.Data.curProcess);
        Assert.Equal(1, Player.Star);
        Assert.True(game.Driver.RunUntil(static () => UIManager.Instance.IsOpen<UIBeforeLevel>() && !UIManager.Instance.IsOpen<UIAreasShop>()));
        Assert.False(Scenery.IsBuilding);
    }

    [Fact]
    public void LastStepOpensItsChestAndLeadsToTheNextArea()
    {
        // Area 4 has eight steps, so this purchase completes it. The step costs 7 of the 9 stars.
        Visit(stars: 9, area: 4, built: 7);
        long coins = Player.Coin;
        Buy();
        game.Driver.WaitFor<UIRewardBoxView>(timeout: 12);
        // The coins are already credited when the chest appears, before it is opened.
        Assert.Equal(coins + 800, Player.Coin);
        game.Driver.OpenChest();
        game.Driver.SkipReplay();
        game.Driver.WaitFor<UINextHomeView>(timeout: 5);
        game.Driver.RunSeconds(1);
        game.Driver.Tap(UIManager.Instance.GetView<UINextHomeView>()!.UnlockButton);
        Assert.Equal(5, Areas.Data.curArea);
        Assert.Equal(0, Areas.Data.curProcess);
        // Moving to area 5 leaves the number of the player's own home at 1.
        Assert.Equal(1, HomeModel.Instance.Data.HomeNumber);
        Scenery.Preload();
        Assert.True(game.Driver.RunUntil(static () => Scenery.Home is Art.MapleHouseByNight));
    }

    [Fact]
    public void PaidStepAndItsChestSurviveAKilledGame()
    {
        Visit(stars: 9, area: 4, built: 7);
        Buy();
        // A single frame is all that the game gets to save the purchase before it is stopped.
        game.Driver.RunFrames(1);
        game.Dispose();
        game = StartGame();

        // Checked before Visit, which overwrites the progress and would hide a lost save.
        Assert.Equal(8, Areas.Data.curProcess);
        Assert.Equal(2, Player.Star);
        Visit(stars: 0, area: 4, built: 8);
        Assert.Equal(8, VisibleSteps);
        long coins = Player.Coin;
        HomeButton.Open();
        game.Driver.WaitFor<UIRewardBoxView>();
        Assert.Equal(coins + 800, Player.Coin);
        Assert.False(Areas.HasUnopenedChest);
    }

    [Fact]
    public void EveryAreaContainsTheStepsThatItsShopSells()
    {
        // The tables of areas stay empty in an ordinary start, and the loop would check nothing
        // over an empty table.
        Visit(stars: 0);
        foreach (var area in AreasController.Instance.GetAllAreasInfo())
        {
            Art.Home? home = null;
            Areas.Load(area.Key, loaded => home = loaded);
            Assert.True(game.Driver.RunUntil(() => home is not null));
            var soldSteps = AreasDetailController.Instance.GetAreaDetailByKey(area.Key)!;
            // Compares the order as well as the names, because progress is a count of steps built
            // from the first one on.
            Assert.Equal(soldSteps.Select(static step => step.Name), home!.Steps.Select(static step => step.Name));
        }
    }
}
