/*
 * Takes closed events from their start to their payout, using singleton models inside a fresh
 * TestGame per test. The first test sends three models through one cycle, driven by their tester
 * commands, and compares the hall icon and the player's coins before and after each stage. The
 * second opens the voyage by hand and claims its boxes, first on the model and then by a tap on
 * its page.
 */
namespace Tumbletray.Game.Tests;

public class ClosedEventTests
{
    /// <summary>Nobody who plays meets one of them; testers begin, join, end and settle it, and it pays once.</summary>
    [Theory]
    [InlineData(typeof(NaviResuModel), 700, typeof(UINaviRank))]
    [InlineData(typeof(StarCupModel), 20, typeof(UIStarCup))]
    [InlineData(typeof(RacingStarModel), 8, typeof(UIRacingStarAward))]
    public void OnlyTestersCanPlayAClosedEventWhichPaysOnce(Type type, int help, Type page)
    {
        var now = new DateTimeOffset(2031, 5, 5, 10, 0, 0, TimeSpan.Zero);
        using var game = new TestGame(clock: () => now);
        game.StartUp();
        TestGame.OnlyOn();
        UserModel.Instance.SetLevel(64_000);
        var model = Features.Who<IHallButton>().Single(one => one.GetType() == type);
        // Commands are picked by position: 0 begins the event, 1 takes the number from the test
        // data and 2 ends it. A model that lists them in another order breaks this test.
        var commands = ((ITesterCommands)model).TesterCommands.ToList();
        Assert.False(((ILiveEvent)model).IsShowIcon());

        commands[0].Run();    // begins it
        game.Driver.Seconds(0.5f);
        Assert.True(((ILiveEvent)model).IsShowIcon());
        UIManager.Instance.CloseAll(UILayer.Dialog);
        ((dynamic)model).ChangeStartStatus();
        commands[1].RunWith!(help);
        game.Driver.Seconds(0.5f);
        Assert.Contains(Host.Current.Screen.GetBelow<UIPanel>(), view => view.GetType() == page && view.IsAcitive());
        UIManager.Instance.CloseAll(UILayer.Dialog);
        // Settling a running event must yield nothing. After the end, the first call pays and the
        // next one is empty again.
        Assert.Empty(((dynamic)model).Settle());
        commands[2].Run();    // ends it
        long coins = UserModel.Instance.Coin;
        Assert.NotEmpty(((dynamic)model).Settle());
        Assert.True(UserModel.Instance.Coin > coins);
        Assert.Empty(((dynamic)model).Settle());
        Assert.False(((ILiveEvent)model).IsShowIcon());
        Assert.Empty(game.Faults);
    }

    /// <summary>Only who has found something shares in a box, and each opens once.</summary>
    [Fact]
    public void ABoxOfTheVoyageIsForThoseWhoHelped()
    {
        using var game = new TestGame();
        game.StartUp();
        var voyage = NaviResuModel.Instance;
        UserModel.Instance.SetLevel(30);
        voyage.SetOpenStatusAndTime(true, GameTime.Seconds + 3600);
        voyage.ChangeStartStatus();
        // The total of 320 alone opens nothing; one find of the player's own is needed as well.
        // Then box 2 opens once, box 3 stays shut, and rewardGet notes the claim as ",2,".
        voyage.Data.curContri = 320;
        Assert.Null(voyage.GetBoxAward(2));
        Assert.True(voyage.AddNaviNum(1));
        Assert.NotNull(voyage.GetBoxAward(2));
        Assert.Equal((null, null, ",2,"), (voyage.GetBoxAward(2), voyage.GetBoxAward(3), voyage.Data.rewardGet));
        UINaviRank.OnShow();
        game.Driver.Seconds(0.5f);
        // Box 1 is still unclaimed here, so the tap has something to pay.
        game.Driver.Tap(UIManager.Instance.GetUIPanle<UINaviRank>()!.GetBelow<TextButton>().Single());    // claims what waits
        Assert.Equal((true, true, false), (voyage.CheckIsGetAward(1), voyage.CheckIsGetAward(2), voyage.CheckIsGetAward(3)));
    }
}
