/*
 * Checks the tasks, album, exchange, packs, leaderboard and prize of an event hub by way of the
 * fishing model. xUnit creates the class anew for each test case, so the constructor starts a
 * game, schedules fishing and begins a round, and Dispose fails the test if a problem was logged.
 * The tests write the state they need straight into Fishing.Data, call the hub, and compare its
 * answers with that data. Jumps in time go through Wait. Where a page or a pop-up takes part,
 * game.Driver runs the frames.
 */
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

/// <summary>Tests the code that fishing and the diving event share, using fishing.</summary>
public sealed class EventHubTests : IDisposable
{
    readonly TestGame game = new();

    public EventHubTests()
    {
        game.StartUp();
        TestGame.ScheduleEvent("fishing");
        Fishing.BeginRound();
    }

    public void Dispose()
    {
        // The game is disposed before the check, so that problems logged while it shuts down count
        // too.
        game.Dispose();
        Assert.Empty(game.LoggedProblems);
    }

    static FishModel Fishing => FishModel.Instance;

    static EventHub Hub => Fishing.Hub;

    /// <summary>
    /// Moving the clock alone informs nobody, so the time events are sent after it. They are sent
    /// once per call, however long the jump is.
    /// </summary>
    static void Wait(TimeSpan time)
    {
        GameTime.Move(time);
        TimeUpdateMgr.SendTimeEvents();
    }

    /// <summary>
    /// A lost level is a start without a reported win, because the models get no message about a
    /// loss here.
    /// </summary>
    static void PlayLevel(bool isWon)
    {
        ((ILevelObserver)Fishing).LevelStarted();
        if (isWon) PlayerActions.Report(PlayerAction.WonLevel);
    }

    /// <summary>
    /// A kind that hasn't counted yet has no entry and gives 0.
    /// </summary>
    static int ProgressOf(TaskKind kind) => Fishing.Data.TaskInCollect.GetValueOrDefault((int)kind);

    [Fact]
    public void TasksKeepCountingAcrossGoalsAndOnlyWinStreaksReset()
    {
        // Four of the five levels are won, so WinLevels is 4. The loss breaks the streak of three,
        // and the last win makes it 1.
        foreach (bool isWon in (bool[])[true, true, true, false, true]) PlayLevel(isWon);
        Assert.Equal(4, ProgressOf(EventTask.WinLevels));
        Assert.Equal(1, ProgressOf(EventTask.WinInARow));
        int bait = Fishing.Data.Bait;
        // The first goal is 3 wins. With 4 counted it can be claimed, but isn't yet.
        var task = Hub.Tasks.All.First(static task => task.Goal.TaskType == (int)EventTask.WinLevels);
        Assert.Equal(AwardStatus.InReceive, task.Status);
        Assert.Equal(3, task.Goal.TaskNum);

        // Claim takes the kind of task, not a goal. The same call therefore aims at the next goal
        // the second time, and 4 wins are too few for that.
        var reward = Hub.Tasks.Claim(task.Goal.TaskType);
        var rewardOfUnreachedGoal = Hub.Tasks.Claim(task.Goal.TaskType);    // The next goal is 15.
        Assert.NotNull(reward);
        Assert.Null(rewardOfUnreachedGoal);
        Assert.Equal(bait + task.Goal.RewardCount[0], Fishing.Data.Bait);
        var levelTasks = Hub.Tasks.All.Where(static task => task.Goal.TaskType == (int)EventTask.WinLevels);
        // The claimed goal stays in the list behind the new one. It shows 3, its own target, while
        // the new goal goes on from 4 rather than from 0.
        Assert.Equal(
            [(AwardStatus.UnderWay, 4), (AwardStatus.ReceiveOver, 3)], levelTasks.Select(static task => (task.Status, task.Progress)));

        // A visit counts once per day, even while the game stays open.
        Wait(TimeSpan.FromHours(13));
        Assert.Equal(1, ProgressOf(EventTask.OpenGame));
        // The day changes somewhere in these four hours. Time events are sent twice in them, but
        // together they add only one visit.
        Wait(TimeSpan.FromHours(2));
        Wait(TimeSpan.FromHours(2));
        Assert.Equal(2, ProgressOf(EventTask.OpenGame));

        // After the event has ended nothing counts, but starting a level still resets the win streak.
        Wait(TimeSpan.FromDays(3));
        PlayLevel(isWon: true);
        // The win is reported but not counted, so the total stays 4, and the streak falls from 1
        // to 0.
        Assert.Equal(4, ProgressOf(EventTask.WinLevels));
        Assert.Equal(0, ProgressOf(EventTask.WinInARow));
    }

    /// <summary>A missing picture would be reported in the log, which fails the test.</summary>
    [Fact]
    public void EveryKindOfTaskHasAPicture()
    {
        // Going through the enum itself means that a new kind of task is covered without a change
        // here.
        foreach (var kind in Enum.GetValues<TaskKind>()) Assert.NotNull(Things.SpriteOf(ContestTasks.PictureOf((int)kind)));
    }

    [Fact]
    public void CompleteAlbumSetOpensItsBoxOnce()
    {
        const int setNumber = 1;
        int[] fishIds = [.. Hub.Album.Sets[setNumber].Select(static fish => fish.ID)];
        // Adds all fish of the set but the last, and the first one twice. For the fish a, b and c
        // that is a, b, a, and the answer must be a, b.
        var newFish = Hub.Album.Add([.. fishIds[..^1], fishIds[0]]);
        var rewardsOfIncompleteSet = Hub.Album.OpenBox(setNumber);
        Assert.Equal(fishIds[..^1], newFish);
        Assert.Null(rewardsOfIncompleteSet);

        // Now the whole set is added, but only the missing fish is reported as new.
        newFish = Hub.Album.Add(fishIds);
        Assert.Equal([fishIds[^1]], newFish);
        // The text "11," contains "1,", so a plain text search would take the box of set 1 for
        // opened.
        Fishing.Data.CollectAwardStr = "11,";    // the box of another set was opened before
        Assert.Equal([setNumber], Hub.Album.SetsWithClaimableBox);

        // Read just before the box is opened. The difference afterwards must be one reward,
        // although OpenBox is called twice.
        long coins = UserModel.Instance.Coin;
        var rewards = Hub.Album.OpenBox(setNumber);
        var secondRewards = Hub.Album.OpenBox(setNumber);
        Assert.NotNull(rewards);
        Assert.Null(secondRewards);
        Assert.Equal(coins + Hub.Album.RewardsOf(setNumber)[0].Amount, UserModel.Instance.Coin);
    }

    [Fact]
    public void ExchangeRefusesOffersThatAreOverTheLimitOwnedLockedOrExpired()
    {
        var shop = Hub.Exchange;
        const int frameItem = 1027;
        var bait = OfferOf(ItemId.Bait);
        var rod = OfferOf(ItemId.EpicRod);
        var frame = OfferOf(frameItem);
        // The offer with the highest unlock weight is still locked at the start of a round.
        var lockedOffer = shop.Offers.MaxBy(static offer => offer.Unlock)!;
        Assert.Equal(ExchangeShop.TooFewPoints, shop.RefusalTextId(bait));
        Assert.Equal(ExchangeShop.StillLocked, shop.RefusalTextId(lockedOffer));

        // With this many points and this weight, only the limit of the offer restricts how often
        // bait can be bought.
        Fishing.Data.PointScore = 100_000;
        Fishing.Data.TotalWeight = 60;
        Assert.Equal(bait.LimitCount, shop.MaxTimes(bait));
        var firstBait = shop.Exchange(bait, bait.LimitCount - 1);
        // One exchange is left, so asking for two is refused as a whole instead of being cut down
        // to one. The next call shows that the last one is still available.
        var tooMuchBait = shop.Exchange(bait, 2);
        var lastBait = shop.Exchange(bait, 1);
        Assert.NotNull(firstBait);
        Assert.Null(tooMuchBait);
        Assert.NotNull(lastBait);
        Assert.Equal(bait.LimitCount * bait.ItemCount, Fishing.Data.Bait);
        Assert.Equal(TextId.AllGone, shop.RefusalTextId(bait));
        // The refused exchange has cost nothing: the points paid match the limit exactly.
        Assert.Equal(100_000 - bait.LimitCount * bait.ExchangePoint, Fishing.Data.PointScore);

        Assert.Equal(1, shop.MaxTimes(rod));
        // The rod is received without the shop. The offer must look at what the player owns, not
        // only at its own count of exchanges.
        Fishing.Change(ItemType.EpicRod, 1);
        Assert.Equal(ExchangeShop.AlreadyOwned, shop.RefusalTextId(rod));
        Assert.Equal(0, shop.MaxTimes(rod));

        // The avatar frame is permanent, so it can't be bought again in the next round.
        Fishing.Data.TotalWeight = frame.Unlock;
        // A weight equal to the unlock weight is enough.
        Assert.Equal(1, shop.MaxTimes(frame));
        Fishing.Change(ItemType.PictureFrame, 1);
        Assert.Equal(ExchangeShop.AlreadyOwned, shop.RefusalTextId(frame));
        Assert.Equal(0, shop.MaxTimes(frame));

        Wait(TimeSpan.FromDays(3));
        // The reason for the rod changes from owned to over. Coins can still be bought with the
        // points that are left.
        Assert.Equal(ExchangeShop.EventIsOver, shop.RefusalTextId(rod));
        Assert.Null(shop.RefusalTextId(OfferOf(ItemId.Coin)));

        IExchangeOffer OfferOf(int itemId) => shop.Offers.First(offer => offer.ItemId == itemId);
    }

    [Fact]
    public void DailyPacksReturnTheNextDayButRoundPacksDoNot()
    {
        var packs = Hub.Packs;
        (PackKind, int)[] kindsAndNumbers =
        [
            (PackKind.Free, 1), (PackKind.Video, 2), (PackKind.Paid, 3),
            (PackKind.Paid, 1), (PackKind.Paid, 2), (PackKind.Paid, 3), (PackKind.Paid, 0),
        ];
        Assert.Equal(kindsAndNumbers, packs.Packs.Select(static pack => (pack.Kind, pack.Number)));

        // Picked by position, because the kind and number don't identify a pack: Paid 3 is in the
        // list twice, once as a daily pack and once as a round pack.
        EventPack freePack = packs.Packs[0], dailyPack = packs.Packs[2], roundPack = packs.Packs[^1];
        int receivedPacks = 0;
        for (int i = 0; i < 5; i++)
        {
            Take(freePack);
            Take(dailyPack);
            Take(roundPack);
        }
        // The free pack once, the daily one twice and the last one once
        Assert.Equal(4, receivedPacks);
        Assert.Equal(3, Fishing.Data.RodType);

        Wait(TimeSpan.FromDays(1));
        // The packs taken before the day changed are asked again, so the new day must reset the
        // counts in these same objects.
        Assert.Equal([0, 0, 1], [freePack.UseCount, dailyPack.UseCount, roundPack.UseCount]);
        Take(dailyPack);
        Assert.Equal(5, receivedPacks);

        void Take(EventPack pack)
        {
            // Only packs that really arrive are counted, since a refused one doesn't call back.
            // The half second lets a delayed pack arrive before the next attempt.
            packs.Take(pack, _ => receivedPacks++);
            game.Driver.RunSeconds(0.5f);
        }
    }

    /// <param name="rivals">The number of other players.</param>
    /// <param name="lowestScore">The score of the last of them. Each of the others has one point more than the next.</param>
    [Theory]
    // rivals, lowestScore, ownScore, place, placeText
    [InlineData(3, 700, 0, 4, "?")]
    [InlineData(3, 700, 701, 3, "3")]
    [InlineData(1000, 700, 699, 1001, "1000+")]
    [InlineData(1000, 700, 700, 1000, "1000")]
    [InlineData(0, 0, 5, 1, "1")]
    public void PlayerIsRankedAmongTheOthersByScore(int rivals, int lowestScore, int ownScore, int place, string placeText)
    {
        // Three rivals with 700 as the lowest score get 702, 701 and 700. Without rivals the value
        // is -1, but no row uses it.
        int highestScore = lowestScore + rivals - 1;
        // The score is the weight in hundredths, so 701 points are a weight of 7.01.
        Fishing.Data.TotalWeight = ownScore / 100f;
        Hub.Leaderboard.SaveRows([.. Enumerable.Range(0, rivals).Select(i => new RankData { UID = $"{i}", Score = highestScore - i })]);
        Assert.Equal(place, Fishing.Data.SelfRank);
        // The saved rows contain only rivals. The leaderboard itself has to put the player's row
        // in, at the index one below the place.
        Assert.Equal(place - 1, Hub.Leaderboard.Rows.ToList().FindIndex(Hub.Leaderboard.IsOwn));
        Assert.Equal(placeText, Hub.Leaderboard.PlaceText);

        // Taking the change also clears it, so the second call returns null. A player without a
        // score gets null at once.
        bool? hasRisen = Hub.Leaderboard.TakePlaceChange();
        bool? hasRisenAgain = Hub.Leaderboard.TakePlaceChange();
        Assert.Equal(ownScore > 0 ? true : null, hasRisen);
        Assert.Null(hasRisenAgain);
    }

    /// <summary>This includes the start of a round, when hardly any player has a score.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 0)]
    [InlineData(2, 5)]
    [InlineData(40, 0)]
    public void OwnRowIsVisibleWhenTheLeaderboardOpens(int rivals, int weight)
    {
        Fishing.Data.TotalWeight = weight;
        // A weight of 5 is 500 points, which is below both rivals. With 40 rivals the player is
        // last in a long list.
        Hub.Leaderboard.SaveRows([.. Enumerable.Range(0, rivals).Select(static i => new RankData { UID = $"{i}", Score = 1000 - i })]);
        UIContestLeaderboard<FishModel>.OnShow();
        game.Driver.FinishTransitions();
        // A row may exist without being shown, so hidden ones are left out before the name is
        // searched.
        var rows = Host.Current.Screen.Descendants<PlayerRow>().Where(static row => row.IsVisible);
        Assert.Contains(UserModel.Instance.Name, rows.SelectMany(static row => row.Descendants<Label>()).Select(static label => label.Text));
    }

    [Fact]
    public void TappingThePodiumOrTheOwnRowKeepsTheLeaderboardOpen()
    {
        UserModel.Instance.SetLevel(13, static () => UIHallView.OnShow());
        HallHome.Instance!.ClearNews();
        Fishing.Data.TotalWeight = 5;
        Hub.Leaderboard.SaveRows([]);
        UIContestLeaderboard<FishModel>.OnShow();
        game.Driver.FinishTransitions();
        var leaderboard = UIManager.Instance.GetView<UIContestLeaderboard<FishModel>>()!;
        RectNode podium = leaderboard.Descendants<Podium>().Single();
        // No rivals were saved, so the first visible row is the player's own.
        RectNode ownRow = leaderboard.Descendants<PlayerRow>().First(static row => row.IsVisible);
        foreach (var target in (RectNode[])[podium, ownRow])
        {
            game.Driver.Tap(target);
            // A view that closes may need a transition for it, so the check has to wait until that
            // has ended.
            game.Driver.FinishTransitions();
            Assert.True(UIManager.Instance.IsOpen<UIContestLeaderboard<FishModel>>());
        }
    }

    /// <summary>
    /// The prize is postponed for a day after the end, in which the service could still answer. Players without a score get no prize.
    /// </summary>
    [Theory]
    [InlineData(300, FishModel.PrizeMailTitle)]
    [InlineData(0, null)]
    public void LastKnownPlaceIsPaidOnceIfTheServiceIsUnavailable(int weight, string? mailTitle)
    {
        IHallEvent hallEvent = Fishing;
        Fishing.Data.TotalWeight = weight;
        // The rivals have 100,000 down to 61,000 points. A weight of 300 gives 30,000, which is
        // place 41 and still earns a prize.
        Hub.Leaderboard.SaveRows([.. Enumerable.Range(0, 40).Select(static i => new RankData { UID = $"{i}", Score = 100_000 - i * 1000 })]);
        // Kept now, because the round's data is cleared by the time the mail is compared.
        int place = Hub.Leaderboard.Place;
        Visit();
        Assert.True(hallEvent.IsTakingPart);    // it still runs
        Wait(TimeSpan.FromDays(3));
        Visit();
        // A player with a score still takes part, since the prize is pending. Without a score the
        // result is settled on this visit.
        Assert.Equal(weight > 0, hallEvent.IsTakingPart);
        Assert.Equal(weight == 0, Fishing.Data.IsRankResult);
        Wait(TimeSpan.FromDays(2));
        Visit();
        // The second visit in a row must not send a second mail.
        Visit();
        Assert.False(hallEvent.IsTakingPart);
        var mails = MailModel.Instance.Data.Mails;
        Assert.Equal(mailTitle is null ? [] : [mailTitle], mails.Select(static mail => mail.TitleId));
        if (mailTitle is not null) Assert.Equal(Hub.RoundSettlement.PrizeOf(place)!.Rewards[0].Amount, mails[0].Rewards![0].Amount);
        Assert.Equal(0, Fishing.Data.Bait);
        Assert.False(Fishing.IsShownInHall());

        void Visit()
        {
            // Does what a visit to the hall does: the status depends on the refreshed schedule,
            // and only an event that waits for its result queues something. Dialogs are closed at
            // the end so that the next visit starts without them.
            Schedule.Instance.RefreshSchedule();
            var status = Schedule.Instance.CheckActivityStatus(Fishing.Node, hallEvent.IsTakingPart);
            if (status != ActivityStatus.ActivityResult) return;
            AsyncQueue queue = new();
            hallEvent.QueueResult(queue);
            queue.Start();
            game.Driver.RunSeconds(1);
            UIManager.Instance.CloseAll(UILayer.Dialog);
        }
    }

    /// <summary>The prize doesn't wait for the next visit, and that visit doesn't pay it again.</summary>
    [Fact]
    public void PrizeIsMailedOnceIfTheEventPageIsOpenAtTheEnd()
    {
        // Without any weight there would be no prize to wait for.
        Fishing.Data.TotalWeight = 5;
        UIFishView.OnShow();
        game.Driver.FinishTransitions();
        Wait(TimeSpan.FromDays(5));
        // The hall isn't visited before this point, so the mail can only come from the open page.
        Assert.True(game.Driver.RunUntil(static () => MailModel.Instance.Data.InforList.Count > 0, timeout: 2));
        Assert.Equal(FishModel.PrizeMailTitle, Assert.Single(MailModel.Instance.Data.Mails).TitleId);
        UIManager.Instance.GetView<UIFishView>()!.Close();
        game.Driver.FinishTransitions();
        TestGame.VisitHall(Fishing);
        game.Driver.FinishTransitions();
        Assert.Single(MailModel.Instance.Data.Mails);
        Assert.False(((IHallEvent)Fishing).IsTakingPart);
        Assert.False(UIManager.Instance.IsOpen<UIFishView>());
    }
}
