/*
 * Plays the dives of the abyssal event on a complete TestGame, partly by calling the models and
 * partly by tapping on the pages. The constructor starts a game, begins a round and hands out
 * coins and tickets, so a test can dive at once. Dispose ends the game and fails the test if a
 * problem was logged. The store and the clock belong to the test rather than to a game, which lets
 * RestartGame act as a closed and reopened app. Since boxes are random, DiveUntilBox repeats dives
 * until the situation that a test needs has come up.
 */
namespace Tumbletray.Game.Tests;

public sealed class AbyssTests : IDisposable
{
    /// <summary>
    /// Handed to each game that a test starts, so a restarted game finds what the one before it has
    /// saved.
    /// </summary>
    readonly PreferenceStore store = new();
    /// <summary>
    /// The games read this field through a lambda, so a change moves the time even for a game that
    /// is already running.
    /// </summary>
    DateTimeOffset now = TestGame.Monday;
    TestGame game;

    /// <summary>
    /// Runs once per test and not on a restart. After RestartGame, the round, the coins and the
    /// tickets therefore have to come from the store. DiveUntilBox starts at most one dive in each
    /// of its 1000 attempts, so at one ticket a dive, 1000 tickets last for a whole search.
    /// </summary>
    public AbyssTests()
    {
        game = StartGame();
        Activity.BeginRound();
        UserModel.Instance.AddCurrency(1_000_000, ItemType.Coin, ChangeReason.GM);
        Dive.Data.SilverTickets = 1000;
        Dive.Data.GoldTickets = 1000;
    }

    /// <summary>
    /// Begins no round and grants nothing, because RestartGame uses it too and would otherwise
    /// overwrite the saved state that its callers check.
    /// </summary>
    TestGame StartGame()
    {
        var newGame = new TestGame(store, () => now);
        newGame.StartUp();
        TestGame.ScheduleEvent("abyssal");
        return newGame;
    }

    /// <summary>
    /// Goes through Dispose, so problems that the first game logged fail the test here, before the
    /// second game can hide them.
    /// </summary>
    void RestartGame()
    {
        Dispose();
        game = StartGame();
    }

    public void Dispose()
    {
        Assert.Empty(game.LoggedProblems);
        game.Dispose();
    }

    static AbyssalActivityModel Activity => AbyssalActivityModel.Instance;

    static DiveModel Dive => DiveModel.Instance;

    /// <summary>
    /// The ! assumes that the dive's page can be found, so a test has to open it before using this.
    /// </summary>
    static UIDiveView Page => UIManager.Instance.GetView<UIDiveView>()!;

    static bool IsOpen<T>() where T : UIPanel => UIManager.Instance.IsOpen<T>();

    /// <summary>
    /// Fails the test right here if the dive is refused, instead of later on a dive that never
    /// began.
    /// </summary>
    static void StartDive(int type)
    {
        bool hasStarted = Dive.StartDive(type);
        Assert.True(hasStarted);
    }

    /// <summary>Dives until the box opened on the given level is safe, or holds the octopus, as the test needs it.</summary>
    static void DiveUntilBox(int type, bool isSafe, int level = 1)
    {
        // One box is opened per attempt. For level 2, a safe box on level 1 leads on to level 2,
        // while an octopus on level 1 ends the dive and the next attempt starts a new one.
        for (int attempt = 0; attempt < 1000; attempt++)
        {
            if (!Dive.IsDiving) StartDive(type);
            // Read before the box is opened, because a safe box raises CurLevel.
            bool isAtLevel = Dive.Data.CurLevel == level;
            bool wasSafe = Dive.TryOpenBox(0);
            // The dive is still running on return: either one level further on, or held by an
            // octopus that hasn't been paid.
            if (isAtLevel && wasSafe == isSafe) return;
            // The box wasn't the wanted one. An octopus leaves only giving up, and after a safe
            // box on the wanted level the dive has gone past it, so both cases need a new dive.
            // Safe boxes on other levels keep the dive going.
            if (Dive.Data.IsFail) Dive.GiveUp();
            else if (isAtLevel) Dive.SwimHome();
        }
        Assert.Fail("No dive came to such a box.");
    }

    /// <summary>
    /// The octopus appears more often after a lot of luck on this dive or earlier ones. Coins paid to it count against what was won.
    /// </summary>
    /// <param name="octopuses">How often the player has met the octopus on this dive.</param>
    /// <param name="safeLevels">The number of levels in a row without the octopus.</param>
    /// <param name="riskFromEarlierDives">The additional risk that is saved from earlier dives.</param>
    /// <param name="addedRisk">The expected increase of each level's risk.</param>
    /// <param name="richPercent">The expected share of levels on which the risk is higher still, because the bag is worth so much.</param>
    [Theory]
    // type, bagValue, octopuses, safeLevels, riskFromEarlierDives, addedRisk, richPercent
    [InlineData(1, 0, 0, 2, 0f, 0f, 0)]
    [InlineData(1, 0, 0, 3, 0f, 0.1f, 0)]
    [InlineData(2, 0, 0, 4, 0.2f, 0.3f, 0)]
    [InlineData(1, 500, 0, 0, 0f, 0f, 70)]
    [InlineData(2, 500, 0, 0, 0f, 0f, 0)]
    [InlineData(2, 4500, 0, 0, 0f, 0f, 40)]
    [InlineData(1, 500, 1, 0, 0f, 0f, 0)]
    public void RiskRisesAfterLuckyDives(
        int type, int bagValue, int octopuses, int safeLevels, float riskFromEarlierDives, float addedRisk, int richPercent)
    {
        // CalculateRisk is random, so its share of higher results is measured. For a share of 70
        // percent, the standard deviation over 2000 tries is about one point, which makes the
        // tolerance of five points a wide one.
        const int tries = 2000;
        StartDive(type);
        Dive.Data.BagValue = bagValue;
        Dive.Data.FailTime = octopuses;
        Dive.Data.RewardTime = safeLevels;
        Dive.Data.mudi2Gailv = riskFromEarlierDives;
        // The table counts in ten-thousandths: an entry of 2500 would be a risk of 0.25. Level 1
        // is looked up because the dive has only just started.
        float tableRisk = AbyssalTreasureController.Instance.GetAbyssalTreasureConfigDBBylevel(type, 1)!.FailProbability / 10_000f;
        float lowestRisk = tableRisk + addedRisk;
        float[] risks = [.. Enumerable.Range(0, tries).Select(static _ => Dive.CalculateRisk())];
        // The margin of 0.01 keeps rounding errors from counting as a higher risk. If 1400 of the
        // 2000 results are above it, the share is 70.
        float higherPercent = risks.Count(risk => risk > lowestRisk + 0.01f) * 100f / tries;
        Assert.InRange(higherPercent, richPercent - 5, richPercent + 5);
        // Even with a valuable bag, some results must stay at the plain risk. At a share of 70
        // percent, about 600 of the 2000 do.
        Assert.Equal(lowestRisk, risks.Min(), 0.001f);

        // Values far outside the range show the limits: however the luck has been, the risk stays
        // between 0.01 and 0.99. The bag is emptied so that it has no part in this.
        Dive.Data.mudi2Gailv = 5;
        Dive.Data.BagValue = 0;
        Assert.Equal(0.99f, Dive.CalculateRisk());
        Dive.Data.mudi2Gailv = -5;
        Assert.Equal(0.01f, Dive.CalculateRisk());
    }

    [Fact]
    public void DiveWithoutATicketChangesNothing()
    {
        Dive.Data.GoldTickets = 0;
        // Saves the test's own change to the tickets and lets a frame pass. Otherwise it could be
        // among the unsaved records at the end and look like a change made by the refused dive.
        Dive.SaveData();
        game.Driver.RunFrames(1);
        bool hasStarted = Dive.StartDive(DiveModel.Gold);
        Assert.False(hasStarted);
        Assert.Empty(TestGame.UnsavedRecords());
    }

    /// <summary>
    /// The octopus is paid whenever it appears, so each dive goes through all levels up to the win,
    /// whatever the boxes hold.
    /// </summary>
    [Fact]
    public void EachBoxFillsTheBagAndTheOctopusGetsMoreExpensive()
    {
        List<int> paidPrices = [];
        int octopuses = 0, openedBoxes = 0;
        for (int dive = 0; dive < 150; dive++)
        {
            paidPrices.Clear();
            StartDive(DiveModel.Gold);
            // There are plenty of gold tickets left, so only the running dive can be the reason
            // for the refusal.
            bool canStartSecondDive = Dive.StartDive(DiveModel.Gold);
            Assert.False(canStartSecondDive);
            while (!Dive.IsWin)
            {
                int level = Dive.Data.CurLevel;
                int bagSize = Dive.Data.PropsLevel.Count;
                bool isSafe = Dive.TryOpenBox(3);
                openedBoxes++;
                if (!isSafe)
                {
                    octopuses++;
                    // The octopus costs neither the level nor the bag, but until it is paid the
                    // player can neither open another box nor swim home.
                    Assert.Equal(level, Dive.Data.CurLevel);
                    Assert.Equal(bagSize, Dive.Data.PropsLevel.Count);
                    Assert.False(Dive.CanOpen(0));
                    Assert.False(Dive.CanSwimHome);

                    // Remembered before paying, to show that the box opened afterwards gives what
                    // it already held and isn't filled anew.
                    var content = Dive.Data.PropsCurinfos[1]!;
                    paidPrices.Add(Dive.Price);
                    bool hasPaid = Dive.PayOctopus();
                    // A second payment for the same meeting must be refused, or a double tap would
                    // cost the price twice.
                    bool hasPaidTwice = Dive.PayOctopus();
                    Assert.True(hasPaid);
                    Assert.False(hasPaidTwice);
                    // Box 3 held the octopus and stays shut. The payment opens the way to the
                    // other three.
                    Assert.Equal([true, true, true, false], Enumerable.Range(0, 4).Select(Dive.CanOpen));

                    Dive.SecordOpenBox(1);
                    Assert.Equal(content.ItemId, Dive.Data.PropsLevel[^1].ItemId);
                    Assert.Equal(content.Amount, Dive.Data.PropsLevel[^1].Amount);
                }
                // Exactly one box of a level has no content, whether or not the player came across
                // the octopus.
                Assert.Single(Dive.Data.PropsCurinfos.Values, static content => content is null);
                // From here on a paid octopus and a safe box are alike: one level further and one
                // more entry in the bag's list.
                Assert.Equal(level + 1, Dive.Data.CurLevel);
                Assert.Equal(bagSize + 1, Dive.Data.PropsLevel.Count);
            }
            // The price rises with each meeting on the same dive and starts over on the next one.
            // Three meetings must have cost 300, 600 and 1000, and from the fifth on it stays at
            // 3000.
            int[] risingPrices = [300, 600, 1000, 1800, 3000, 3000, 3000, 3000, 3000, 3000, 3000, 3000];
            Assert.Equal(risingPrices.Take(paidPrices.Count), paidPrices);
            // PropsLevel has one entry per opened box, while Bag adds up equal items: finds of 100
            // and 50 coins are two entries there, but one of 150 here.
            Assert.Equal(Dive.Data.PropsLevel.Sum(static item => item.Amount), Dive.Data.Bag.Values.Sum(static item => item.Amount));
            Dive.SwimHome();
        }
        // The cast comes before the division, since whole numbers would give 0. The range is wide
        // because the boxes are random.
        Assert.InRange((float)octopuses / openedBoxes, 0.2f, 0.6f);
    }

    [Fact]
    public void TreasuresScoreOnTheLeaderboardUntilTheLastMinutes()
    {
        StartDive(DiveModel.Silver);
        Dive.Data.CurLevel = 4;
        const int blackPearl = 2008, seaGlass = 2001;
        // A bag filled by hand makes the result exact. The coins are paid out as they are, and the
        // treasures become points: two black pearls at 80 and three pieces of sea glass at 2 make
        // 166.
        Dive.Data.Bag = new() { [ItemId.Coin] = new(ItemId.Coin, 130), [blackPearl] = new(blackPearl, 2), [seaGlass] = new(seaGlass, 3) };
        long coins = UserModel.Instance.Coin;
        var rewards = Dive.SwimHome();
        // The first call has ended the dive, so a repeated one must bring nothing.
        var secondRewards = Dive.SwimHome();
        Assert.Equal([(ItemId.Coin, 130), (ItemId.Pearl, 166)], rewards.Select(static flight => (flight.Reward.ItemId, flight.Reward.Amount)));
        Assert.Empty(secondRewards);
        Assert.Equal(coins + 130, UserModel.Instance.Coin);
        Assert.Equal(166, Dive.Data.PointScore);
        Assert.Equal(166, Activity.Score);
        Assert.Equal([blackPearl, seaGlass], Activity.Data.PropIdList);

        // Moves to 180 seconds before the end of the event. With 10,000 seconds left, that is a
        // move of 9820. Points that arrive so late no longer change the score.
        GameTime.Move(TimeSpan.FromSeconds(Activity.Data.ActEndTime - GameTime.Seconds - 180));
        Activity.ResultAddScore(100);
        Assert.Equal(166, Activity.Score);
    }

    [Fact]
    public void DiveContinuesAfterTheGameWasClosed()
    {
        DiveUntilBox(DiveModel.Silver, isSafe: true);
        string savedDive = JsonUtil.ToJson(Dive.Data);
        RestartGame();
        // Comparing the whole data as JSON also catches a field that isn't saved.
        Assert.Equal(savedDive, JsonUtil.ToJson(Dive.Data));
        ((IHallButton)Activity).HallButton.Tapped();
        game.Driver.FinishTransitions();
        Assert.True(IsOpen<UIDiveView>());

        // The player has paid to go on, but hasn't opened the next box yet.
        while (Dive.TryOpenBox(2)) { }
        // The loop has stopped at the octopus in box 2. The payment has to survive the restart, or
        // the player would have lost the coins and the dive.
        Dive.PayOctopus();
        RestartGame();
        Assert.True(Dive.CanOpen(1));
        Assert.False(Dive.CanOpen(2));
        Assert.False(Dive.CanSwimHome);

        // After the last level, everything is taken home, and only once.
        Dive.Data.CurLevel = Dive.GetMaxLv();
        // This box wins the dive. The restart follows before anything is taken home, so the full
        // bag must come back from the store.
        Dive.SecordOpenBox(0);
        RestartGame();
        long coins = UserModel.Instance.Coin;
        // The bag may hold no coins at all, and then the balance must stay as it is.
        int coinsInBag = Dive.Data.Bag.GetValueOrDefault(ItemId.Coin)?.Amount ?? 0;
        // The first visit pays out the bag. The second would show a double payment: a bag of 200
        // coins must add 200, not 400.
        for (int visit = 0; visit < 2; visit++)
        {
            UIAbyssView.OnShow();
            game.Driver.FinishTransitions();
            UIManager.Instance.CloseAll(UILayer.Dialog);
        }
        Assert.False(Dive.IsDiving);
        Assert.Equal(coins + coinsInBag, UserModel.Instance.Coin);

        // Closing the game while the octopus holds the player ends the dive.
        DiveUntilBox(DiveModel.Silver, isSafe: false);
        RestartGame();
        Assert.False(Dive.IsDiving);
    }

    [Fact]
    public void FastTapsNeverSkipTheOfferToGoOn()
    {
        // A fixed place is tapped instead of a button, because the taps begin before the offer is
        // there and hit whatever is shown at that moment.
        var giveUpButton = new Vector2(-320, 150 - 1080);
        DiveUntilBox(DiveModel.Gold, isSafe: false, level: 2);
        UIDiveView.OnShow();
        game.Driver.RunSeconds(0.5f);
        // DiveUntilBox opened the box through the model alone, so the page still has to play the
        // opening that leads to the offer.
        Page.PlayOpening(Page.Boxes[0], Dive.Data.CurLevel, isSafe: false);
        for (int i = 0; i < 30; i++)
        {
            game.Driver.Tap(giveUpButton);
            // Takes turns between another box and the close button, as either could cut the
            // opening short. If the offer never comes, the assertion after the loop fails.
            game.Driver.Tap(i % 2 == 0 ? Page.Boxes[2] : Page.CloseBtn);
            if (IsOpen<UIOctopusView>()) break;
        }
        // A tap that lands just as the offer appears must not give up the dive. AnswerOctopus
        // waits 0.8 seconds before the same tap, and there it counts.
        game.Driver.Tap(giveUpButton);
        Assert.True(IsOpen<UIOctopusView>());
        Assert.True(Dive.Data.IsFail);

        // The offer comes back however it was closed.
        foreach (RectNode button in (RectNode[])[Page.Boxes[1], Page.CloseBtn])
        {
            UIManager.Instance.GetView<UIOctopusView>()!.Close();
            game.Driver.FinishTransitions();
            Assert.False(IsOpen<UIOctopusView>());
            game.Driver.Tap(button);
            game.Driver.FinishTransitions();
            Assert.True(IsOpen<UIOctopusView>());
        }
        Assert.True(IsOpen<UIDiveView>());
    }

    /// <summary>Played by taps alone: dives, pays the octopus, returns with the treasures and is back on the event's start page.</summary>
    [Fact]
    public void DivePlayedByTapsPaysTheOctopusAndReturnsWithTreasures()
    {
        TutorialModel.Instance.SkipAll();
        // Counted by the local functions below. As the boxes are random, the final assertions make
        // sure that both a paid octopus and a return really occurred.
        int rescues = 0, returns = 0;
        UIAbyssView.OnShow();
        for (int dive = 0; dive < 12; dive++)
        {
            // Runs through the levels 3 to 7 and then starts over: dive 4 gets 7 and dive 5 gets 3
            // again.
            int lastLevel = 3 + dive % 5;
            TapStart();
            for (int tap = 0; tap < 300 && Dive.IsDiving; tap++)
            {
                // The offer is checked first because the dive can't go on until it is answered.
                // Without it the player returns once deep enough, or else taps the boxes in turn.
                if (IsOpen<UIOctopusView>()) AnswerOctopus();
                else if (Dive.CanSwimHome && Dive.Data.CurLevel > lastLevel && !Dive.IsWin) TapReturn();
                else game.Driver.Tap(Page.Boxes[tap % 4]);
                game.Driver.RunSeconds(0.4f);
            }
            Assert.False(Dive.IsDiving);
            // Taps away whatever is shown after the dive. The limit of 40 turns a page that never
            // closes into a failed assertion instead of an endless test.
            for (int i = 0; i < 40 && IsOpen<UIDiveView>(); i++)
            {
                game.Driver.Tap(Vector2.Zero);
                game.Driver.RunSeconds(0.5f);
            }
            Assert.False(IsOpen<UIDiveView>());
            Assert.True(IsOpen<UIAbyssView>());
        }
        Assert.Equal(Dive.Data.PointScore, Activity.Score);
        Assert.True(rescues > 0);
        Assert.True(returns > 0);

        // Two quick taps must cost only one ticket and open only the dive.
        void TapStart()
        {
            int tickets = Dive.Data.SilverTickets;
            game.Driver.RunSeconds(1);
            var startButton = (RectNode)UIManager.Instance.Find("UIAbyssalTreasureModelView/SilverStart")!;
            game.Driver.Tap(startButton);
            game.Driver.Tap(startButton);
            game.Driver.FinishTransitions();
            Assert.True(IsOpen<UIDiveView>());
            Assert.Equal(tickets - 1, Dive.Data.SilverTickets);
            Assert.False(IsOpen<UIContestTasks<AbyssalActivityModel>>());
        }

        // The player pays the octopus twice and then gives up.
        void AnswerOctopus()
        {
            // FailTime already includes this meeting, so the values 1 and 2 pay and 3 gives up.
            bool pays = Dive.Data.FailTime < 3;
            game.Driver.RunSeconds(0.8f);
            long coins = UserModel.Instance.Coin;
            // Read before the tap, while it is still the price of this meeting. Giving up costs 0,
            // so the same assertion on the coins fits both answers.
            int price = pays ? Dive.Price : 0;
            Vector2 payButton = new(184, 150 - 1080), giveUpButton = new(-320, 150 - 1080);
            game.Driver.Tap(pays ? payButton : giveUpButton);
            game.Driver.RunSeconds(0.5f);
            Assert.Equal(pays, Dive.IsDiving);
            Assert.Equal(coins - price, UserModel.Instance.Coin);
            if (pays) rescues++;
        }

        void TapReturn()
        {
            game.Driver.Press<UIDiveView>(static page => page.MainButton());
            // The return has to be confirmed, and the question's last button does that.
            game.Driver.Press<UIQuestionView>(static question => question.Descendants<TextButton>().Last());
            game.Driver.RunSeconds(0.3f);
            if (!Dive.IsDiving) returns++;
        }
    }

    /// <summary>The next round is already running, but the player still has a dive and tickets from the last one.</summary>
    [Fact]
    public void ReturningPlayerCanFinishTheOldRoundButNotBuyForIt()
    {
        TutorialModel.Instance.SkipAll();
        // Shows that the gift is on sale during the round, so the refusal further down comes from
        // the round's end.
        Assert.True(AblyssalGiftModel.Instance.IsCanBuy(0));
        DiveUntilBox(DiveModel.Silver, isSafe: true);
        now += TimeSpan.FromDays(14);
        RestartGame();
        ((IHallButton)Activity).HallButton.Tapped();
        game.Driver.FinishTransitions();
        Assert.True(IsOpen<UIDiveView>());
        Assert.True(Activity.IsOver);
        // The sale of the new round has time left, yet nothing can be bought while the player is
        // still in the old one.
        Assert.True(AblyssalGiftModel.SecondsLeft > 0);
        Assert.False(AblyssalGiftModel.Instance.IsCanBuy(0));

        Dive.SwimHome();
        Page.Close();
        game.Driver.FinishTransitions();
        // Silver tickets are left over, so the refusal is due to the round that has ended.
        bool canDiveAgain = Dive.StartDive(DiveModel.Silver);
        Assert.False(canDiveAgain);
        // Leaving the page finishes the old round: score and tickets are cleared, and the new
        // round counts as not yet joined.
        UIManager.Instance.GetView<UIAbyssView>()!.OnCloseClick();
        Assert.False(IsOpen<UIAbyssView>());
        Assert.Equal(0, Activity.Score);
        Assert.Equal(0, Dive.Data.SilverTickets);
        Assert.Equal(ActivityStatus.FirstOpen, Schedule.Instance.CheckActivityStatus(Activity.Node, HallEvents.IsTakingPart(Activity.Node)));
    }

    /// <summary>
    /// A player who has the event's page open when the round ends gets the prize by mail. With nothing left to spend, the page's button
    /// closes it.
    /// </summary>
    [Fact]
    public void PrizeIsMailedEvenWhileTheEventPageIsOpen()
    {
        Activity.Data.TotalScore = 500;
        UIAbyssView.OnShow();
        game.Driver.FinishTransitions();
        // Goes past the end of the round with the page still open, so the mail can't depend on
        // closing the page or on another visit.
        GameTime.Move(TimeSpan.FromDays(5));
        TimeUpdateMgr.SendTimeEvents();
        Assert.True(game.Driver.RunUntil(static () => MailModel.Instance.Data.InforList.Count > 0, timeout: 2));
        Assert.Equal(AbyssalActivityModel.PrizeMailTitle, Assert.Single(MailModel.Instance.Data.Mails).TitleId);
        game.Driver.Press<UIAbyssView>(static page => page.MainButton());
        game.Driver.FinishTransitions();
        Assert.False(IsOpen<UIAbyssView>());
    }
}
