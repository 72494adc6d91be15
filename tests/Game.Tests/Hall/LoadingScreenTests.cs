/*
 * Starts the game through GameStart and checks the way from the loading screen to the first level
 * or the hall, including what is loaded from and saved to disk. Each test has its own temporary
 * folder, where a PreferenceStore can outlive one TestGame and be read by the next. Most waiting
 * is done by the driver in simulated time; the test with slow pictures needs a real window and
 * real time instead.
 */
using System.Threading;

namespace Tumbletray.Game.Tests;

/// <summary>
/// xUnit doesn't run tests of one collection in parallel, which keeps the window opened here apart
/// from other tests in the collection.
/// </summary>
[Collection(nameof(Window))]
public sealed class LoadingScreenTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tumbletray-loading-").FullName;

    /// <summary>
    /// Runs after the test method has ended, so stores and games held by its using statements are
    /// already disposed.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);

    static Slider Bar(TestGame game) => game.Driver.Host.Screen.Descendants<UILoadView>().Single().Descendants<Slider>().Single();

    static void GoToHall(TestGame game)
    {
        GameStart.Start();
        game.Driver.WaitFor<UIHallView>(timeout: 3);
        // The hall may open while the loading screen still lies over it, so both conditions are
        // awaited in turn.
        Assert.True(game.Driver.RunUntil(() => !game.Driver.Host.Screen.Descendants<UILoadView>().Any(), timeout: 3));
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void ANewPlayerGoesStraightToTheFirstLevelWithAllLives()
    {
        using var game = new TestGame();
        GameStart.Start();
        Assert.True(game.Driver.RunUntil(() => RunningLevel.Instance.CanPickObjects, timeout: 6));
        Assert.False(UIManager.Instance.IsOpen<UIHallView>());
        Assert.Equal(1, UserModel.Instance.CurLevel);
        // The first level is entered without paying a life.
        Assert.Equal(UserModel.Instance.MaxLives, UserModel.Instance.Lives);
        Assert.False(GameController.Instance.HasLevelCostLife, "There is no life to lose or to get back.");
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void ProgressIsKeptWhenTheGameIsKilled()
    {
        string survived = Path.Combine(folder, "survived");
        // The game is declared after the store and so disposed before it, while the store can
        // still be used.
        using (var store = new PreferenceStore(Path.Combine(folder, "first")))
        using (var game = new TestGame(store))
        {
            game.StartUp();
            UserModel.Instance.WinLevel();
            UserModel.Instance.TryPay(300, ItemType.Coin, ChangeReason.GM);
            UserModel.Instance.TryPay(1, ItemType.Life, ChangeReason.PlayGameCost);
            // Gives the game two frames to write its changes. The copy is made while the game and
            // store are still open, so nothing that is saved on closing can help the test.
            game.Driver.RunFrames(2);
            // The files that are on disk now are all that a killed process leaves.
            Directory.CreateDirectory(survived);
            // The pattern also takes files whose names go on after ".db", because recent changes
            // may be in them rather than in the main file.
            foreach (string file in Directory.GetFiles(Path.Combine(folder, "first"), "*.db*")) File.Copy(file, Path.Combine(survived, Path.GetFileName(file)));
        }
        using (var store = new PreferenceStore(survived))
        using (var game = new TestGame(store))
        {
            GoToHall(game);
            var player = UserModel.Instance;
            Assert.Equal(2, player.CurLevel);
            // 1000 coins at the start less the 300 paid. The level is 2 after winning the first.
            Assert.Equal(700, player.Coin);
            Assert.Equal(player.MaxLives - 1, player.Lives);
            // The first start was saved too, so this one is the second.
            Assert.Equal(2, PlayerHistory.Instance.GameStartsToday);
        }
    }

    [Fact]
    public void PlayerIsToldWhenSavingFailsAndWhenItWorksAgain()
    {
        string blockedFolder = Path.Combine(folder, "blocked");
        // A file with the folder's name makes it impossible to create the folder, so saving fails
        // until the file is deleted.
        File.WriteAllText(blockedFolder, "This file keeps the folder from being created.");
        using var game = new TestGame(new PreferenceStore(blockedFolder));
        GameStart.Start();
        Assert.True(game.Driver.RunUntil(() => Tip() != "", timeout: 20));
        Assert.Equal(I18N.GetText("ID30391"), Tip());
        // Failing to save must not hold the player on the loading screen.
        Assert.Empty(game.Driver.Host.Screen.Descendants<UILoadView>());
        Assert.True(game.Driver.RunUntil(static () => Tip() == "", timeout: 10));
        UIManager.Instance.Hide<UILevel>();
        UIHallView.OnShow();
        // The warning has disappeared by itself, and going to the hall brings it back as long as
        // saving fails.
        Assert.True(game.Driver.RunUntil(() => Tip() == I18N.GetText("ID30391"), timeout: 3));

        File.Delete(blockedFolder);
        // With the path free again, the next save succeeds and the second message reports it.
        UserModel.Instance.SaveData();
        Assert.True(game.Driver.RunUntil(() => Tip() == I18N.GetText("ID30392"), timeout: 10));

        // Returns an empty text while no toast is open. Otherwise it takes the last live label on
        // the screen, which relies on the toast coming last in the tree.
        static string Tip() => UIManager.Instance.IsOpen<UIToast>() ? Host.Current.Screen.Descendants<Label>().Last(label => label.IsLive).Text : "";
    }

    class CoveringView : UIPanel
    {
        public static void OnShow() => UIManager.Instance.Show<CoveringView>();

        /// <summary>
        /// This is what makes the hall below count as covered.
        /// </summary>
        protected override void OnEnter() => CoversScreen = true;
    }

    /// <summary>A page may open by itself and cover the home before the home's pictures are ready.</summary>
    [Fact]
    public void LoadingScreenClosesEvenIfAPageCoversTheHome()
    {
        VirtualDisplay.StartIfNeeded();
        using var store = new PreferenceStore(folder);
        // The first game only stores level 2. Without it the second one would go straight to the
        // first level and never open the hall.
        using (var before = new TestGame(store))
        {
            before.StartUp();
            UserModel.Instance.SetLevel(2);
        }
        using var game = new TestGame(store);
        using var window = new Window(game.Driver.Host, "test", (270, 540));
        using var drawing = new ManualResetEventSlim();
        GameStart.Start();
        // Fetched now because it can't be found on the screen once it is closed.
        var loading = game.Driver.Host.Screen.Descendants<UILoadView>().Single();
        RunWindowUntil(static () => UIHallView.Instance is not null);
        // This picture stays unfinished until the event is set. The frames go on meanwhile, so it
        // must not be drawn on the thread that runs them, or the test would hang.
        UIHallView.Instance!.Add(new Image(new Sprite("slow", new(400), _ =>
        {
            drawing.Wait();
            return new(1, 1, [255, 255, 255, 255]);
        }) { IsSlowToDraw = true }));
        RunWindowUntil(UIManager.Instance.IsOpen<UIHallView>);
        CoveringView.OnShow();
        RunWindowUntil(static () => UIHallView.Instance!.IsCovered);
        // Set only after the hall is covered, so the picture becomes ready while the hall can't be
        // seen.
        drawing.Set();
        RunWindowUntil(() => loading.IsDestroyed);

        void RunWindowUntil(Func<bool> condition)
        {
            // The limit is 30 seconds of real time, since a real window is being run. The
            // condition is checked once more after the loop, so running out of time fails the
            // test.
            double deadline = game.Driver.Host.Clock.RealNow + 30;
            while (!condition() && game.Driver.Host.Clock.RealNow < deadline) window.RunFrame(1 / 60f);
            Assert.True(condition());
        }
    }

    [Fact]
    public void LoadingBarStopsBelowFullUntilTheLastStepIsDone()
    {
        using var game = new TestGame();
        var counter = () => GameController.Instance.loadingMgr;
        // Announces one more step that nothing completes until the test does so itself.
        GameController.Instance.WarmUps = [() => counter().AnnounceSteps(1)];
        // From level 2 on, the game starts in the hall.
        UserModel.Instance.Data.lv = 2;
        GameStart.Start();
        game.Driver.RunSeconds(8);
        // Even after eight seconds the bar must have moved but not filled up, as one step is still
        // open.
        Assert.InRange(Bar(game).Value, 0.3f, 0.77f);
        Assert.False(UIManager.Instance.IsOpen<UIHallView>());
        counter().LoadDoneOne();
        game.Driver.WaitFor<UIHallView>(timeout: 3);
    }
}
