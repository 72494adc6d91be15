namespace Tumbletray.Game.Tests;

public sealed class AbyssTests : IDisposable
{
    readonly PreferenceStore store = new();
    DateTimeOffset now = new(2031, 5, 5, 10, 0, 0, TimeSpan.Zero);
    TestGame game;

    public AbyssTests()
    {
        game = Enter();
        Activity.BeginRound();
        UserModel.Instance.OnAddCurrency(1_000_000, RewardType.RewardType_Coin, ResChangeType.GM);
        Dive.Data.NorTickets = 1000;
        Dive.Data.HighTickets = 1000;
    }

    TestGame Enter()
    {
        var entered = new TestGame(store, () => now);
        entered.StartUp();
        TestGame.OnlyShipped("abyssal");
        return entered;
    }

    void CloseAndOpenTheGame()
    {
        Dispose();
        game = Enter();
    }

    public void Dispose()
    {
        Assert.Empty(game.Faults);
        game.Dispose();
    }

    static AbyssalActivityModel Activity => AbyssalActivityModel.Instance;

    static AbyssaTreasureModel Dive => AbyssaTreasureModel.Instance;

    static UIAbyssalTreasureView Page => UIManager.Instance.GetUIPanle<UIAbyssalTreasureView>()!;

    static bool IsOpen<T>() where T : UIPanel => UIManager.Instance.GetActive<T>();

    /// <summary>Dives until the box opened on the given level is safe, or holds the octopus, as the test needs it.</summary>
    static void Start(int type, bool isSafe, int level = 1)
    {
        for (int tries = 0; tries < 1000; tries++)
        {
            if (!Dive.IsDiving) Assert.True(Dive.OnStartAcitity(type));
            bool isHere = Dive.Data.CurLevel == level;
            if (Dive.TryOpenBox(0) == isSafe && isHere) return;
            if (Dive.Data.IsFail) Dive.GiveUp();
            else if (isHere) Dive.GoHome();
        }
        Assert.Fail("Nobody is that unlucky.");
    }

    /// <summary>
    /// The octopus appears more often after a lot of luck on this dive or earlier ones. Coins paid to it count against what was won.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, 2, 0f, 0f, 0)]
    [InlineData(1, 0, 0, 3, 0f, 0.1f, 0)]
    [InlineData(2, 0, 0, 4, 0.2f, 0.3f, 0)]
    [InlineData(1, 500, 0, 0, 0f, 0f, 70)]
    [InlineData(2, 500, 0, 0, 0f, 0f, 0)]
    [InlineData(2, 4500, 0, 0, 0f, 0f, 40)]
    [InlineData(1, 500, 1, 0, 0f, 0f, 0)]
    public void RiskRisesAfterLuckyDives(int type, int won, int losses, int row, float before, float always, int richPercent)
    {
        Assert.True(Dive.OnStartAcitity(type));
        Dive.Data.CurSorce = won;
        Dive.Data.FailTime = losses;
        Dive.Data.RewardTime = row;
        Dive.Data.mudi2Gailv = before;
        float ground = AbyssalTreasureController.Instance.GetAbyssalTreasureConfigDBBylevel(type, 1)!.FailProbability / 10_000f + always;
        float[] risks = [.. Enumerable.Range(0, 2000).Select(static _ => Dive.DrawRisk())];
        Assert.InRange(risks.Count(risk => risk > ground + 0.01f) / 20f, richPercent - 5, richPercent + 5);
        Assert.Equal(ground, risks.Min(), 0.001f);

        Dive.Data.mudi2Gailv = 5;
        Dive.Data.CurSorce = 0;
        Assert.Equal(0.99f, Dive.DrawRisk());
        Dive.Data.mudi2Gailv = -5;
        Assert.Equal(0.01f, Dive.DrawRisk());
    }

    [Fact]
    public void EachBoxIsSettledAtOnceAndTheOctopusGetsMoreExpensive()
    {
        List<int> paid = [];
        int caught = 0, opened = 0;
        for (int dive = 0; dive < 150; dive++)
        {
            paid.Clear();
            Assert.True(Dive.OnStartAcitity(AbyssaTreasureModel.Gold));
            Assert.False(Dive.OnStartAcitity(AbyssaTreasureModel.Gold));    // only one dive at a time
            while (!Dive.IsWin)
            {
                int level = Dive.Data.CurLevel, bag = Dive.Data.PropsLevel.Count;
                opened++;
                if (!Dive.TryOpenBox(3))
                {
                    caught++;
                    Assert.Equal((level, bag, false, false), (Dive.Data.CurLevel, Dive.Data.PropsLevel.Count, Dive.CanOpen(0), Dive.CanGoHome));
                    var others = Dive.Data.PropsCurinfos.ToDictionary();
                    paid.Add(Dive.Price);
                    Assert.True(Dive.OnResurgence());
                    Assert.False(Dive.OnResurgence());
                    Assert.Equal([true, true, true, false], Enumerable.Range(0, 4).Select(Dive.CanOpen));
                    Dive.SecordOpenBox(1);
                    Assert.Equal((others[1]!.PropID, others[1]!.PropNum), (Dive.Data.PropsLevel[^1].PropID, Dive.Data.PropsLevel[^1].PropNum));
                }
                Assert.Single(Dive.Data.PropsCurinfos.Values, static held => held is null);
                Assert.Equal((level + 1, bag + 1), (Dive.Data.CurLevel, Dive.Data.PropsLevel.Count));
            }
            Assert.Equal([.. new[] { 300, 600, 1000, 1800, 3000, 3000, 3000, 3000, 3000, 3000, 3000, 3000 }.Take(paid.Count)], paid);
            Assert.Equal(Dive.Data.PropsLevel.Sum(static won => won.PropNum), Dive.Data.Props.Values.Sum(static won => won.PropNum));
            Dive.GoHome();
        }
        Assert.InRange((float)caught / opened, 0.2f, 0.6f);
    }

    [Fact]
    public void FindsScoreOnTheLeaderboardUntilTheLastMinutes()
    {
        Assert.True(Dive.OnStartAcitity(AbyssaTreasureModel.Silver));
        (Dive.Data.CurLevel, Dive.Data.Props) = (4, new() { [1000] = new(1000, 130), [2008] = new(2008, 2), [2001] = new(2001, 3) });
        long coins = UserModel.Instance.Coin;
        Assert.Equal([(1000, 130), (1023, 166)], Dive.GoHome().Select(static flight => (flight.Reward.PropID, flight.Reward.PropNum)));
        Assert.Empty(Dive.GoHome());
        Assert.Equal((coins + 130, 166, 166), (UserModel.Instance.Coin, Dive.Data.PointScore, Activity.Score));
        Assert.Equal([2008, 2001], Activity.Data.PropIdList);

        GameTime.Move(TimeSpan.FromSeconds(Activity.Data.ActEndTime - GameTime.Seconds - 180));
        Activity.ResultAddScore(100);
        Assert.Equal(166, Activity.Score);
    }

    [Fact]
    public void DiveContinuesAfterTheGameWasClosed()
    {
        Start(AbyssaTreasureModel.Silver, isSafe: true);
        string before = JsonUtil.ToJson(Dive.Data);
        CloseAndOpenTheGame();
        Assert.Equal(before, JsonUtil.ToJson(Dive.Data));
        ((IHallButton)Activity).HallButton.Clicked();
        game.Driver.RunSeconds(1);
        Assert.True(IsOpen<UIAbyssalTreasureView>());

        // The player has paid to go on, but hasn't opened the next box yet.
        while (Dive.TryOpenBox(2)) { }
        Dive.OnResurgence();
        CloseAndOpenTheGame();
        Assert.Equal((true, false, false), (Dive.CanOpen(1), Dive.CanOpen(2), Dive.CanGoHome));

        // After the last level, everything is taken home, and only once.
        Dive.Data.CurLevel = Dive.GetMaxLv();
        Dive.SecordOpenBox(0);
        CloseAndOpenTheGame();
        long coins = UserModel.Instance.Coin;
        int won = Dive.Data.Props.GetValueOrDefault(1000)?.PropNum ?? 0;
        for (int visit = 0; visit < 2; visit++)
        {
            UIAbyssalTreasureModelView.OnShow();
            game.Driver.RunSeconds(3);
            UIManager.Instance.CloseAll(UILayer.Dialog);
        }
        Assert.Equal((false, coins + won), (Dive.IsDiving, UserModel.Instance.Coin));

        // Closing the game while the octopus holds the player ends the dive.
        Start(AbyssaTreasureModel.Silver, isSafe: false);
        CloseAndOpenTheGame();
        Assert.False(Dive.IsDiving);
    }

    [Fact]
    public void FastTapsNeverSkipTheOfferToGoOn()
    {
        Start(AbyssaTreasureModel.Gold, isSafe: false, level: 2);
        UIAbyssalTreasureView.OnShow();
        game.Driver.RunSeconds(0.5f);
        Page.PlayOpening(Page.Boxes[0], Dive.Data.CurLevel, isSafe: false);
        for (int i = 0; i < 30; i++)
        {
            game.Driver.Tap(new Vector2(-320, 150 - 1080));    // the place of the button that gives up
            game.Driver.Tap(i % 2 == 0 ? Page.Boxes[2] : Page.CloseBtn);
            if (IsOpen<UIAbyssalTreasureFailView>()) break;
        }
        game.Driver.Tap(new Vector2(-320, 150 - 1080));
        Assert.True(IsOpen<UIAbyssalTreasureFailView>());
        Assert.True(Dive.Data.IsFail);

        // The offer comes back however it was closed.
        foreach (RectNode touched in (RectNode[])[Page.Boxes[1], Page.CloseBtn])
        {
            UIManager.Instance.GetUIPanle<UIAbyssalTreasureFailView>()!.Close();
            game.Driver.RunSeconds(1);
            Assert.False(IsOpen<UIAbyssalTreasureFailView>());
            game.Driver.Tap(touched);
            game.Driver.RunSeconds(1);
            Assert.True(IsOpen<UIAbyssalTreasureFailView>());
        }
        Assert.True(IsOpen<UIAbyssalTreasureView>());
    }

    /// <summary>Played by taps alone: dives, pays the octopus, returns with the finds and is back on the event's start page.</summary>
    [Fact]
    public void DivePlayedByTapsPaysTheOctopusAndReturnsWithFinds()
    {
        GuideModel.Instance.SkipGuide();
        int paid = 0, home = 0;
        UIAbyssalTreasureModelView.OnShow();
        for (int dive = 0; dive < 12; dive++)
        {
            int tickets = Dive.Data.NorTickets, goal = 3 + dive % 5;
            game.Driver.RunSeconds(1);
            var down = (RectNode)UIManager.Instance.Find("UIAbyssalTreasureModelView/SilverStart")!;
            game.Driver.Tap(down);
            game.Driver.Tap(down);
            game.Driver.RunSeconds(1);
            Assert.Equal((true, tickets - 1, false), (IsOpen<UIAbyssalTreasureView>(), Dive.Data.NorTickets, IsOpen<UIContestTasks<AbyssalActivityModel>>()));
            for (int touch = 0; touch < 300 && Dive.IsDiving; touch++)
            {
                if (IsOpen<UIAbyssalTreasureFailView>())
                {
                    bool pays = Dive.Data.FailTime < 3;
                    game.Driver.RunSeconds(0.8f);
                    long coins = UserModel.Instance.Coin, price = Dive.Price;
                    game.Driver.Tap(pays ? new(184, 150 - 1080) : new Vector2(-320, 150 - 1080));
                    game.Driver.RunSeconds(0.5f);
                    Assert.Equal((pays, coins - (pays ? price : 0)), (Dive.IsDiving, UserModel.Instance.Coin));
                    if (pays) paid++;
                }
                else if (Dive.CanGoHome && Dive.Data.CurLevel > goal && !Dive.IsWin)
                {
                    game.Driver.RunSeconds(4);
                    game.Driver.Tap(Page.GetBelow<TextButton>().First(static button => button.IsLive));
                    game.Driver.RunSeconds(1);
                    Assert.True(IsOpen<UIQuestionView>());
                    game.Driver.Tap(UIManager.Instance.GetUIPanle<UIQuestionView>()!.GetBelow<TextButton>().Last());
                    game.Driver.RunSeconds(0.3f);
                    if (!Dive.IsDiving) home++;
                }
                else game.Driver.Tap(Page.Boxes[touch % 4]);
                game.Driver.RunSeconds(0.4f);
            }
            Assert.False(Dive.IsDiving);
            for (int i = 0; i < 40 && IsOpen<UIAbyssalTreasureView>(); i++)
            {
                game.Driver.Tap(Vector2.Zero);
                game.Driver.RunSeconds(0.5f);
            }
            Assert.Equal((false, true), (IsOpen<UIAbyssalTreasureView>(), IsOpen<UIAbyssalTreasureModelView>()));
        }
        Assert.Equal(Dive.Data.PointScore, Activity.Score);
        Assert.True(paid > 0 && home > 0);
    }

    /// <summary>The next round is already running, but the player still has a dive and tickets from the last one.</summary>
    [Fact]
    public void ReturningPlayerCanFinishTheOldRoundButNotBuyForIt()
    {
        GuideModel.Instance.SkipGuide();
        Assert.True(AblyssalGiftModel.Instance.IsCanBuy(0));
        Start(AbyssaTreasureModel.Silver, isSafe: true);
        now += TimeSpan.FromDays(14);
        CloseAndOpenTheGame();
        ((IHallButton)Activity).HallButton.Clicked();
        game.Driver.RunSeconds(1);
        Assert.Equal((true, true, true), (IsOpen<UIAbyssalTreasureView>(), Activity.IsOver, AblyssalGiftModel.RemainingSeconds > 0));
        Assert.False(AblyssalGiftModel.Instance.IsCanBuy(0));

        Dive.GoHome();
        Page.Close();
        game.Driver.RunSeconds(1);
        Assert.False(Dive.OnStartAcitity(AbyssaTreasureModel.Silver));
        UIManager.Instance.GetUIPanle<UIAbyssalTreasureModelView>()!.OnCloseClick();
        Assert.Equal((false, 0, 0), (IsOpen<UIAbyssalTreasureModelView>(), Activity.Score, Dive.Data.NorTickets));
        Assert.Equal(ActivityStatus.FirstOpen, VanteoSdkManager.Instance.CheckActivityStatus(Activity.Node, Dive.Data.IsNoFirst));
    }

    /// <summary>
    /// A player who has the event's page open when the round ends gets the prize by mail. With nothing left to spend, the page's button
    /// closes it.
    /// </summary>
    [Fact]
    public void PrizeIsMailedEvenWhileTheEventPageIsOpen()
    {
        Activity.Data.TotalScore = 500;
        UIAbyssalTreasureModelView.OnShow();
        game.Driver.RunSeconds(2);
        GameTime.Move(TimeSpan.FromDays(5));
        TimeUpdateMgr.SendTimeEvents();
        game.Driver.RunSeconds(2);
        Assert.Equal("ID1467", Assert.Single(MailModel.Instance.Data.InforList).StrTitle);
        game.Driver.Tap(UIManager.Instance.GetUIPanle<UIAbyssalTreasureModelView>()!.GetBelow<TextButton>().First(static button => button.IsLive));
        game.Driver.RunSeconds(1);
        Assert.False(IsOpen<UIAbyssalTreasureModelView>());
    }
}
