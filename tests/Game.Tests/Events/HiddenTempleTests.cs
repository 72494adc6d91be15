namespace Tumbletray.Game.Tests;

public class HiddenTempleTests
{
    static readonly DateTimeOffset tuesday = new(2031, 5, 6, 10, 0, 0, TimeSpan.Zero);

    static HiddenTempleModel Temple => HiddenTempleModel.Instance;

    /// <summary>Starts the game with an event that runs for two days each week.</summary>
    static void Start(TestGame game)
    {
        game.StartUp();
        TestGame.OnlyOn(KXCOPSNode.ps_hiddenTemple, "2031-05-05 08:00", every: "7d", lasts: "2d");
        if (UserModel.Instance.CurLevel < 30) UserModel.Instance.SetLevel(30);
    }

    static void ComeHome(TestGame game)
    {
        UIHallView.OnShow();
        game.Driver.RunSeconds(3);
    }

    static UIHiddenTempltView Open(TestGame game)
    {
        UIHiddenTempltView.OnShow();
        game.Driver.RunSeconds(1);
        return UIManager.Instance.GetUIPanle<UIHiddenTempltView>()!;
    }

    static void Win()
    {
        foreach (var feature in Features.Participants<ILevelObserver>()) feature.LevelStarted();
        _ = ((ILevelObserver)Temple).LevelWon().Count();
    }

    [Fact]
    public void TempleTutorialUsesTwoPickaxesAndFindsAGem()
    {
        using var game = new TestGame(clock: () => tuesday);
        Start(game);
        ComeHome(game);
        Assert.Equal((2, true), (Temple.Data.HarmNum, Temple.IsShowIcon()));
        game.Driver.Tap(UIHallView.Instance!.GetPosGameObjet(PosType.Hidden)!);
        var board = UIManager.Instance.GetUIPanle<UIHiddenTempltView>()!.Board!;
        game.Driver.RunSeconds(1.5f);
        game.Driver.Tap(board.StoneAt(0));    // the tutorial asks for another stone
        Assert.Equal(2, Temple.Data.HarmNum);
        game.Driver.Tap(board.StoneAt(4));
        Assert.Empty(Temple.Data.CollectGem);
        game.Driver.RunSeconds(1);
        game.Driver.Tap(board.StoneAt(8));
        Assert.Equal((0, 1), (Temple.Data.HarmNum, Temple.Data.CollectGem.Count));
        game.Driver.RunSeconds(3);
        game.Driver.Tap(board.StoneAt(0));    // continues the tutorial, wherever the tap lands
        game.Driver.RunSeconds(1);
        Win();
        game.Driver.Tap(board.StoneAt(0));
        Assert.True(Temple.CheckCellOpen(0));
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void CompletedBoardPaysAtOnceAndOnlyOnce()
    {
        var store = new PreferenceStore();
        long before, reward = 0;
        using (var game = new TestGame(store, () => tuesday))
        {
            Start(game);
            ComeHome(game);
            Temple.SaveGuidData();
            Temple.Data.HarmNum = 100;
            before = UserModel.Instance.Coin;
            reward = HiddenTempltContoller.Instance.GetHiddenAward(1).First(static prop => prop.PropID == 1000).PropNum;
            var view = Open(game);
            for (int tile = 0; tile < 16; tile++) game.Driver.Tap(view.Board!.StoneAt(tile));
            Assert.Equal(1, Temple.Data.OpenLevel);
            // Taps that came after the board was complete have cost nothing.
            Assert.Equal((100 - Temple.Data.OpenItem.Count, 0), (Temple.Data.HarmNum, Temple.Data.LevelOpenNum));
            Open(game);    // again, while the gems fly
            Assert.Empty(game.Faults);
        }
        using (var game = new TestGame(store, () => tuesday))
        {
            Start(game);
            Assert.Equal((1, before + reward), (Temple.Data.OpenLevel, UserModel.Instance.Coin));
            var view = Open(game);
            game.Driver.RunSeconds(3);
            Assert.Equal(before + reward, UserModel.Instance.Coin);
            game.Driver.Tap(view.Board!.StoneAt(24));
            Assert.Equal(1, Temple.Data.LevelOpenNum);
        }
    }

    [Fact]
    public void OneButtonClearsAllBoardsIfThereAreEnoughPickaxes()
    {
        using var game = new TestGame(clock: () => tuesday);
        Start(game);
        ComeHome(game);
        Temple.SaveGuidData();
        Temple.Data.HarmNum = 189;
        Assert.False(Temple.IsShowMax());
        Temple.Data.HarmNum = 190;
        long before = UserModel.Instance.Coin;
        var view = Open(game);
        game.Driver.Tap(view.GetAllBtn);
        game.Driver.Tap(view.GetAllBtn);
        var rewards = Enumerable.Range(1, 5).SelectMany(HiddenTempltContoller.Instance.GetHiddenAward);
        long all = rewards.Where(static prop => prop.PropID == 1000).Sum(static prop => prop.PropNum);
        Assert.Equal((5, before + all), (Temple.Data.OpenLevel, UserModel.Instance.Coin));
        game.Driver.RunSeconds(30);
        view.OnCloseClick();
        game.Driver.RunSeconds(1);
        Assert.False(UIManager.Instance.GetActive<UIHiddenTempltView>());
        Assert.False(Temple.IsShowIcon());
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void EndedTempleDoesNotOpenForPlayersWhoNeverDug()
    {
        var now = tuesday;
        using var game = new TestGame(clock: () => now);
        Start(game);
        ComeHome(game);
        now += TimeSpan.FromDays(3);
        game.Driver.RunSeconds(1);
        ComeHome(game);
        Assert.False(UIManager.Instance.GetActive<UIHiddenTempltView>());
        Assert.False(Temple.Data.IsUnFirst);
    }

    [Fact]
    public void PickaxeWonInALaterRoundCanBeUsedAfterTheEnd()
    {
        var now = tuesday;
        using var game = new TestGame(clock: () => now);
        Start(game);
        Temple.SaveGuidData();
        UserModel.Instance.SetLevel(31);
        ComeHome(game);
        Win();
        Assert.Equal(2, Temple.Data.HarmNum);
        now += TimeSpan.FromDays(2);
        game.Driver.RunSeconds(1);
        ComeHome(game);
        Assert.True(UIManager.Instance.GetActive<UIHiddenTempltView>());
    }

    [Fact]
    public void ReturningPlayerWinsPickaxesFromTheFirstLevelOfANewRound()
    {
        var now = tuesday;
        using var game = new TestGame(clock: () => now);
        Start(game);
        ComeHome(game);
        now += TimeSpan.FromDays(7);
        game.Driver.RunSeconds(1);
        ComeHome(game);
        Win();
        Assert.Equal(2 + Temple.GetAddHarmNum(), Temple.Data.HarmNum);
    }

    [Theory]
    [InlineData("1", 1)]
    [InlineData("2", 3)]
    [InlineData("3", 5)]
    public void HarderLevelsGiveMorePickaxes(string grade, int pickaxes)
    {
        using var game = new TestGame(clock: () => tuesday);
        Start(game);
        ComeHome(game);
        int before = Temple.Data.HarmNum;
        LevelController.Instance.LoadLeveCnf(UserModel.Instance.CurLevel)!.D = grade;
        Win();
        Assert.Equal(before + pickaxes, Temple.Data.HarmNum);
    }

    [Fact]
    public void LeftoverPickaxesCanBeUsedAfterTheEnd()
    {
        var now = tuesday;
        using var game = new TestGame(clock: () => now);
        Start(game);
        ComeHome(game);
        Win();
        int pickaxes = 2 + Temple.GetAddHarmNum();
        Assert.Equal(pickaxes, Temple.Data.HarmNum);
        now += TimeSpan.FromDays(2);
        game.Driver.RunSeconds(1);
        Win();    // no longer gives pickaxes
        ComeHome(game);
        Assert.Equal(pickaxes, Temple.Data.HarmNum);
        Assert.True(UIManager.Instance.GetActive<UIHiddenTempltView>());
        Temple.SaveGuidData();
        UIManager.Instance.GetUIPanle<UIHiddenTempltView>()!.OnCloseClick();
        Assert.True(UIManager.Instance.GetActive<UIQuestionView>());
        UIManager.Instance.Hide<UIQuestionView>();
        Assert.True(UIManager.Instance.GetActive<UIHiddenTempltView>());
        while (Temple.Data.HarmNum > 0) Temple.Dig(Temple.Data.LevelOpenNum);
        UIManager.Instance.GetUIPanle<UIHiddenTempltView>()!.OnCloseClick();
        game.Driver.RunSeconds(1);
        Assert.False(UIManager.Instance.GetActive<UIHiddenTempltView>());
        ComeHome(game);
        Assert.False(UIManager.Instance.GetActive<UIHiddenTempltView>());

        // The next round starts from the beginning.
        now += TimeSpan.FromDays(5);
        game.Driver.RunSeconds(1);
        ComeHome(game);
        Assert.Equal((1, 0, 0), (Temple.Data.HarmNum, Temple.Data.OpenLevel, Temple.Data.OpenItem.Count));
        Assert.Empty(game.Faults);
    }
}
