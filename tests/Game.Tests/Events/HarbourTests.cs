/*
 * Checks the event rules that fishing runs through its hub: tasks, album, exchange, packs,
 * leaderboard and the settlement of a round. The constructor starts a game and a round of fishing,
 * a test then changes `Fishing.Data` or moves the time with `Wait`, and the assertions read what
 * the hub and the models report. The models are shared static instances, so the game has to be
 * started before a test touches them. `Dispose` looks at the faults of the whole run, so a fault
 * fails even a test whose own assertions hold.
 */
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

/// <summary>Tests the code that fishing and the diving event share, using fishing.</summary>
public sealed class HarbourTests : IDisposable
{
    DateTimeOffset now = new(2031, 5, 5, 10, 0, 0, TimeSpan.Zero);
    readonly TestGame game;

    public HarbourTests()
    {
        game = new(clock: () => now);
        game.StartUp();
        TestGame.OnlyShipped("fishing");
        Fishing.BeginRound();
    }

    /// <summary>
    /// The faults are read after the game has shut down, so those reported during the shutdown
    /// count too.
    /// </summary>
    public void Dispose()
    {
        game.Dispose();
        Assert.Empty(game.Faults);
    }

    static FishModel Fishing => FishModel.Instance;

    static EventHub Harbour => Fishing.Hub;

    /// <summary>
    /// Moving the time tells nobody about it, so the time events are sent by hand. They are sent
    /// once per call, however long the span is.
    /// </summary>
    static void Wait(TimeSpan time)
    {
        GameTime.Move(time);
        TimeUpdateMgr.SendTimeEvents();
    }

    /// <summary>
    /// A loss has no message of its own here: it is a level that starts and is never reported as
    /// won. That is why the win streak has to be reset by the start of a level.
    /// </summary>
    static void Level(bool isWon)
    {
        ((ILevelObserver)Fishing).LevelStarted();
        if (isWon) PlayerActions.Report(PlayerAction.WonLevel);
    }

    /// <summary>
    /// A kind of task without progress has no entry in the dictionary and counts as 0.
    /// </summary>
    static int DoneOf(VaultType kind) => Fishing.Data.TaskInCollect.GetValueOrDefault((int)kind);

    [Fact]
    public void TasksKeepCountingAcrossGoalsAndOnlyWinStreaksReset()
    {
        // Four wins count in total, but the loss in fourth place leaves a streak of just the last
        // win.
        foreach (bool isWon in (bool[])[true, true, true, false, true]) Level(isWon);
        Assert.Equal((4, 1), (DoneOf(VaultType.CrossLevel), DoneOf(VaultType.WinStreak)));
        int bait = Fishing.Data.BaitNum;
        var first = Harbour.Tasks.Entries.First(static line => line.Goal.TaskType == (int)VaultType.CrossLevel);
        Assert.Equal((AwardStatus.InReceive, 3), (first.Status, first.Goal.TaskNum));
        Assert.NotNull(Harbour.Tasks.Claim(first.Goal.TaskType));
        Assert.Null(Harbour.Tasks.Claim(first.Goal.TaskType));    // the next goal is 15
        Assert.Equal(bait + first.Goal.RewardCount[0], Fishing.Data.BaitNum);
        // After the claim the task has two lines. The next goal comes first and keeps the full
        // count of 4, while the claimed one stays at its own goal of 3.
        Assert.Equal([(AwardStatus.UnderWay, 4), (AwardStatus.ReceiveOver, 3)],
            Harbour.Tasks.Entries.Where(static line => line.Goal.TaskType == (int)VaultType.CrossLevel).Select(static line => (line.Status, line.Progress)));

        // A visit counts once per day, even while the game stays open.
        Wait(TimeSpan.FromHours(13));
        Assert.Equal(1, DoneOf(VaultType.LoginGame));
        // The clock started at 10:00, so the first wait ended at 23:00 on the same day. This one
        // leads to 01:00, a new day, and the next to 03:00, which adds no visit.
        Wait(TimeSpan.FromHours(2));
        Wait(TimeSpan.FromHours(2));
        Assert.Equal(2, DoneOf(VaultType.LoginGame));

        // After the event has ended nothing counts, but starting a level still resets the win streak.
        Wait(TimeSpan.FromDays(3));
        Level(isWon: true);
        Assert.Equal((4, 0), (DoneOf(VaultType.CrossLevel), DoneOf(VaultType.WinStreak)));
    }

    /// <summary>A missing picture would be reported in the log, which fails the test.</summary>
    [Fact]
    public void EveryKindOfTaskHasAPicture()
    {
        foreach (var kind in Enum.GetValues<VaultType>()) Assert.NotNull(Things.SpriteOf(ContestTasks.PictureOf((int)kind)));
    }

    [Fact]
    public void ACompleteSetOpensItsBoxOnce()
    {
        int[] fish = [.. Harbour.Album.Sets[1].Select(static fish => fish.ID)];
        // `Add` returns just the fish that are new to the album, so the second copy of the first
        // fish isn't in the result.
        Assert.Equal(fish[..^1], Harbour.Album.Add([.. fish[..^1], fish[0]]));
        Assert.Null(Harbour.Album.OpenBox(1));
        Assert.Equal([fish[^1]], Harbour.Album.Add(fish));
        Fishing.Data.CollectAwardStr = "11,";    // the box of another set was opened before
        // The text "11," contains "1,", so set 1 is claimable only if whole numbers are compared
        // and not parts of the text.
        Assert.Equal([1], Harbour.Album.ClaimableSets);
        long coins = UserModel.Instance.Coin;
        Assert.NotNull(Harbour.Album.OpenBox(1));
        Assert.Null(Harbour.Album.OpenBox(1));
        Assert.Equal(coins + Harbour.Album.RewardsOf(1)[0].PropNum, UserModel.Instance.Coin);
    }

    [Fact]
    public void ExchangeRefusesOffersThatAreOverTheLimitOwnedLockedOrExpired()
    {
        var shop = Harbour.Exchange;
        IExchangeOffer Of(int item) => shop.Offers.First(offer => offer.ItemId == item);
        var (bait, rod, late) = (Of(1025), Of(1026), shop.Offers.MaxBy(static offer => offer.Unlock)!);
        // Before any points or weight are granted, the bait and the offer with the highest unlock
        // value are refused for different reasons, each with its own text.
        Assert.Equal(("ID1342", "ID1441"), (shop.RefusalTextId(bait), shop.RefusalTextId(late)));
        // With this many points the purchase limit of the bait is what caps `MaxTimes`, not the
        // price.
        Fishing.Data.PointScore = 100_000;
        Fishing.Data.TotalWidgh = 60;
        Assert.Equal(bait.LimitCount, shop.MaxTimes(bait));
        Assert.NotNull(shop.Exchange(bait, bait.LimitCount - 1));
        // One purchase is left at this point. A request for two is refused as a whole instead of
        // being cut down to one, so the next line can still buy the last.
        Assert.Null(shop.Exchange(bait, 2));
        Assert.NotNull(shop.Exchange(bait, 1));
        Assert.Equal((bait.LimitCount * bait.ItemCount, "ID1343"), (Fishing.Data.BaitNum, shop.RefusalTextId(bait)));
        Assert.Equal(100_000 - bait.LimitCount * bait.ExchangePoint, Fishing.Data.PointScore);

        Assert.Equal(1, shop.MaxTimes(rod));
        // The rod is granted without the shop, so the refusal that follows comes from owning it
        // and not from a used-up limit.
        Fishing.Change(RewardType.RewardType_FishRod, 1);
        Assert.Equal(("ID1451", 0), (shop.RefusalTextId(rod), shop.MaxTimes(rod)));

        // The avatar frame is permanent, so it can't be bought again in the next round.
        var frame = Of(1027);
        // The weight is set to exactly the unlock value, which is already enough.
        Fishing.Data.TotalWidgh = frame.Unlock;
        Assert.Equal(1, shop.MaxTimes(frame));
        Fishing.Change(RewardType.RewardType_FishFrame, 1);
        Assert.Equal(("ID1451", 0), (shop.RefusalTextId(frame), shop.MaxTimes(frame)));

        // Once the time is over, the rod's text changes although the player still owns it, so
        // expiry is checked before ownership. Item 1000 can still be bought then.
        Wait(TimeSpan.FromDays(3));
        Assert.Equal(("ID1352", (string?)null), (shop.RefusalTextId(rod), shop.RefusalTextId(Of(1000))));
    }

    [Fact]
    public void DailyPacksReturnTheNextDayButRoundPacksDoNot()
    {
        var packs = Harbour.Packs;
        (PackKind, int)[] numbered =
        [
            (PackKind.Free, 1), (PackKind.Video, 2), (PackKind.Paid, 3),
            (PackKind.Paid, 1), (PackKind.Paid, 2), (PackKind.Paid, 3), (PackKind.Paid, 0),
        ];
        // The order matters as well, because the rest of the test picks its packs by position.
        Assert.Equal(numbered, packs.Packs.Select(static pack => (pack.Kind, pack.Number)));
        int taken = 0;
        // The callback counts the packs that were really handed out; a refused one doesn't call
        // it. The half second lets a callback from a later frame arrive before the next attempt.
        void Take(EventPack pack)
        {
            packs.Take(pack, _ => taken++);
            game.Driver.RunSeconds(0.5f);
        }
        // Five attempts exceed the limit of each of the three packs.
        for (int i = 0; i < 5; i++)
        {
            Take(packs.Packs[0]);
            Take(packs.Packs[2]);
            Take(packs.Packs[^1]);
        }
        Assert.Equal((4, 3), (taken, Fishing.Data.RodType));    // the free pack once, the third one twice and the last one once
        Wait(TimeSpan.FromDays(1));
        Assert.Equal((0, 0, 1), (packs.Packs[0].UseCount, packs.Packs[2].UseCount, packs.Packs[^1].UseCount));
        Take(packs.Packs[2]);
        Assert.Equal(5, taken);
    }

    /// <summary>The data: the number of other players, the last one's score, the own score and the expected place.</summary>
    [Theory]
    [InlineData(3, 700, 0, 4)]
    [InlineData(3, 700, 701, 3)]
    [InlineData(1000, 700, 699, 1001)]
    [InlineData(1000, 700, 700, 1000)]
    [InlineData(0, 0, 5, 1)]
    public void PlayerIsRankedAmongTheOthersByScore(int others, int last, int own, int place)
    {
        // One unit of weight is worth 100 points of score, so an own score of 701 is stored as
        // 7.01.
        Fishing.Data.TotalWidgh = own / 100f;
        // The scores fall by one per row and end at `last`. With 3 and 700 they are 702, 701 and
        // 700, so an own 701 equals the second row and is expected in third place.
        Harbour.Leaderboard.SaveRows([.. Enumerable.Range(0, others).Select(i => new RankData { UID = $"{i}", Score = last + others - 1 - i })]);
        Assert.Equal((place, place - 1), (Fishing.Data.SelfRank, Harbour.Leaderboard.Rows.ToList().FindIndex(Harbour.Leaderboard.IsOwn)));
        Assert.Equal(own > 0 ? place > 1000 ? "1000+" : $"{place}" : "?", Harbour.Leaderboard.PlaceText);
        // The change of place is handed out once. A player without a score has no place to report,
        // so even the first call gives null.
        Assert.Equal(own > 0 ? true : null, Harbour.Leaderboard.TakePlaceChange());
        Assert.Null(Harbour.Leaderboard.TakePlaceChange());
    }

    /// <summary>This includes the start of a round, when hardly any player has a score.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 0)]
    [InlineData(2, 5)]
    [InlineData(40, 0)]
    public void OwnRowIsVisibleWhenTheLeaderboardOpens(int others, int weight)
    {
        Fishing.Data.TotalWidgh = weight;
        // The own score is at most 500 and the others have 961 or more, so the own row is the last
        // one and has to be scrolled into view when the list is long.
        Harbour.Leaderboard.SaveRows([.. Enumerable.Range(0, others).Select(static i => new RankData { UID = $"{i}", Score = 1000 - i })]);
        UIContestLeaderboard<FishModel>.OnShow();
        game.Driver.RunSeconds(1);
        var rows = Host.Current.Screen.GetBelow<PlayerRow>().Where(static row => row.IsVisible);
        Assert.Contains(UserModel.Instance.username, rows.SelectMany(static row => row.GetBelow<Label>()).Select(static label => label.Text));
    }

    [Fact]
    public void TappingTheOwnRowKeepsTheLeaderboardOpen()
    {
        UserModel.Instance.SetLevel(13, static () => UIHallView.OnShow());
        HallHome.Instance!.ClearAsyncQueue();
        Fishing.Data.TotalWidgh = 5;
        // With nobody else on the leaderboard, both the podium and the first visible row belong to
        // the player.
        Harbour.Leaderboard.SaveRows([]);
        UIContestLeaderboard<FishModel>.OnShow();
        game.Driver.RunSeconds(1);
        var board = UIManager.Instance.GetUIPanle<UIContestLeaderboard<FishModel>>()!;
        foreach (var own in (RectNode[])[board.GetBelow<Podium>().Single(), board.GetBelow<PlayerRow>().First(static row => row.IsVisible)])
        {
            game.Driver.Tap(own);
            game.Driver.RunSeconds(1);
            Assert.True(UIManager.Instance.GetActive<UIContestLeaderboard<FishModel>>());
        }
    }

    /// <summary>While the service is unavailable, the prize is postponed. Later it is paid once, by the last known leaderboard.</summary>
    [Theory]
    [InlineData(300, "ID1444")]
    [InlineData(0, null)]
    public void RoundStaysOpenUntilItsPrizeIsPaid(int weight, string? mail)
    {
        IHallEvent inHall = Fishing;
        Fishing.Data.TotalWidgh = weight;
        // The others have 100,000 down to 61,000 points. A weight of 300 makes 30,000, which is
        // place 41.
        Harbour.Leaderboard.SaveRows([.. Enumerable.Range(0, 40).Select(static i => new RankData { UID = $"{i}", Score = 100_000 - i * 1000 })]);
        // The place is read while the round runs, because the prize has to follow this leaderboard
        // even when it is paid days later.
        int place = Harbour.Leaderboard.Place;
        Visit();
        Assert.True(inHall.IsTakingPart);    // it still runs
        Wait(TimeSpan.FromDays(3));
        Visit();
        // Without a score there is nothing to pay, so the round is settled on the first visit
        // after its end. With a score it stays open.
        Assert.Equal((weight > 0, weight == 0), (inHall.IsTakingPart, Fishing.Data.IsRankResult));
        Wait(TimeSpan.FromDays(2));
        Visit();
        Visit();
        Assert.False(inHall.IsTakingPart);
        var mails = MailModel.Instance.Data.InforList;
        Assert.Equal(mail is null ? [] : [mail], mails.Select(static one => one.StrTitle));
        if (mail is not null) Assert.Equal(Harbour.RoundSettlement.PrizeOf(place)!.Rewards[0].PropNum, mails[0].ListItem![0].PropNum);
        Assert.Equal((0, false), (Fishing.Data.BaitNum, Fishing.IsShowIcon()));

        // Does what a return to the hall does: it asks for the event's status, queues the result
        // if there is one and plays the queue. Dialogs are closed at the end so that they can't
        // block the next visit.
        void Visit()
        {
            VanteoSdkManager.Instance.BackHomeAndInitData();
            if (VanteoSdkManager.Instance.CheckActivityStatus(Fishing.Node, inHall.IsTakingPart) != ActivityStatus.ActivityResult) return;
            AsyncQueue queue = new();
            inHall.QueueResult(queue);
            queue.callPlay();
            game.Driver.RunSeconds(1);
            UIManager.Instance.CloseAll(UILayer.Dialog);
        }
    }

    /// <summary>
    /// A player who has the event's page open when the round ends sees the final place and gets the prize. No further visit is needed.
    /// </summary>
    [Fact]
    public void OpenContestPageShowsTheResultWhenTheRoundEnds()
    {
        Fishing.Data.TotalWidgh = 5;
        UIFishView.OnShow();
        game.Driver.RunSeconds(2);
        // Five days lie beyond both the end of the round and the time for which the prize can be
        // postponed.
        Wait(TimeSpan.FromDays(5));
        game.Driver.RunSeconds(2);
        Assert.Equal("ID1444", Assert.Single(MailModel.Instance.Data.InforList).StrTitle);
        UIManager.Instance.GetUIPanle<UIFishView>()!.Close();
        game.Driver.RunSeconds(1);
        // A later visit to the hall must not send a second mail.
        TestGame.Visit(Fishing);
        game.Driver.RunSeconds(1);
        Assert.Single(MailModel.Instance.Data.InforList);
        Assert.Equal((false, false), (((IHallEvent)Fishing).IsTakingPart, UIManager.Instance.GetActive<UIFishView>()));
    }
}
