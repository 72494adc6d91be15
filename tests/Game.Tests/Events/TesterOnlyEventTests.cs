/*
 * Checks limited-time events from their start to their payout, with a driver that taps buttons and
 * lets game time pass. The first test plays two games over the same saved preferences, so what the
 * first game stored is what the second one pays. The second test calls the voyage model directly,
 * and uses the page just for the last chest.
 */
namespace Tumbletray.Game.Tests;

/// <summary>Tests the events that are a <see cref="TesterOnlyEvent{TModel, TData}"/>.</summary>
public class TesterOnlyEventTests
{
    /// <summary>A tester starts the event, joins it and closes the game. Later the event ends while its page is open, and pays once.</summary>
    [Theory]
    [InlineData(typeof(NaviResuModel), 700, typeof(UINaviRank))]
    [InlineData(typeof(StarCupModel), 20, typeof(UIStarCup))]
    [InlineData(typeof(RacingStarModel), 8, typeof(UIRacingStarAward))]
    public void EventIsHiddenUntilATesterStartsItAndPaysOnce(Type modelType, int progress, Type pageType)
    {
        // Both games read this variable through the clock lambda in Start, so adding a day to it
        // moves time in a game that is already running.
        var now = TestGame.Monday;
        var store = new PreferenceStore();
        using (var game = Start())
        {
            UserModel.Instance.SetLevel(64_000);
            var model = Model();
            Assert.False(((IHallButton)model).HallButton.IsShown());
            // The order of the commands matters: the first starts the event, and the second takes
            // the progress as a number.
            TesterCommand[] commands = [.. ((ITesterCommands)model).TesterCommands];
            commands[0].Run();    // starts the event
            game.Driver.RunSeconds(0.5f);
            Assert.True(((IHallButton)model).HallButton.IsShown());
            UIManager.Instance.CloseAll(UILayer.Dialog);
            ((dynamic)model).ChangeStartStatus();
            commands[1].RunWithNumber!(progress);
            game.Driver.RunSeconds(0.5f);
            Assert.Equal(I18N.GetText(modelType == typeof(NaviResuModel) ? TextId.Claim : TextId.Play), MainButton().Text.Text);
            // While the event still runs, settling must bring nothing, even for the model whose
            // button already offers a claim.
            var rewards = model.Settle();
            Assert.Empty(rewards);
            Assert.Empty(game.LoggedProblems);
        }

        using var lastGame = Start();
        ((dynamic)Model()).Show();
        lastGame.Driver.FinishTransitions();
        // The day passes after the page was opened, so the open page itself has to notice the end
        // and change its button to a claim.
        now += TimeSpan.FromDays(1);
        lastGame.Driver.WaitForCountdowns();
        long coinsBefore = UserModel.Instance.Coin;
        Assert.Equal(I18N.GetText(TextId.Claim), MainButton().Text.Text);
        lastGame.Driver.Tap(MainButton());
        Assert.True(UserModel.Instance.Coin > coinsBefore);
        // The tap has already paid, so settling again must find nothing left.
        var unpaidRewards = Model().Settle();
        Assert.Empty(unpaidRewards);
        Assert.False(((IHallButton)Model()).HallButton.IsShown());
        Assert.Empty(lastGame.LoggedProblems);

        ITesterOnlyEvent Model() => (ITesterOnlyEvent)Participants.All<IHallButton>().Single(model => model.GetType() == modelType);

        // Single also checks the page: the lookup throws unless one such page is open and it has
        // exactly one text button.
        TextButton MainButton() => Host.Current.Screen.Descendants<TesterOnlyPage>()
            .Single(view => view.GetType() == pageType && view.IsOpen).Descendants<TextButton>().Single();

        TestGame Start()
        {
            var game = new TestGame(store, () => now, isTester: true);
            game.StartUp();
            TestGame.SetSchedule();
            return game;
        }
    }

    /// <summary>Only players who have contributed get the contents of a chest, and each chest opens once.</summary>
    [Fact]
    public void VoyageChestsOpenOnlyForPlayersWhoContributed()
    {
        using var game = new TestGame();
        game.StartUp();
        var voyage = NaviResuModel.Instance;
        UserModel.Instance.SetLevel(30);
        voyage.SetOpenStatusAndTime(true, GameTime.Seconds + 3600);
        voyage.ChangeStartStatus();
        // Set directly, this total doesn't count as a contribution by the player. Chest 2
        // therefore stays shut until AddNaviNum has run.
        voyage.Data.curContri = 320;
        var awardBeforeContributing = voyage.OpenChest(2);
        bool isCounted = voyage.AddNaviNum(1);
        var award = voyage.OpenChest(2);
        Assert.Null(awardBeforeContributing);
        Assert.True(isCounted);
        Assert.NotNull(award);
        var awardOfOpenedChest = voyage.OpenChest(2);
        var awardOfUnreachedChest = voyage.OpenChest(3);
        Assert.Null(awardOfOpenedChest);
        Assert.Null(awardOfUnreachedChest);
        // The number of an opened chest is stored with a comma on both sides. The two refused
        // attempts left no trace here.
        Assert.Equal(",2,", voyage.Data.rewardGet);
        UINaviRank.OnShow();
        game.Driver.RunSeconds(0.5f);
        // Chest 2 is already open and chest 3 isn't reached, so this tap opens chest 1.
        game.Driver.Tap(UIManager.Instance.GetView<UINaviRank>()!.Descendants<TextButton>().Single());    // claims the remaining chest
        Assert.True(voyage.HasOpened(1));
        Assert.True(voyage.HasOpened(2));
        Assert.False(voyage.HasOpened(3));
    }
}
