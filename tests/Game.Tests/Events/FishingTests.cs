/*
 * Tests fishing itself: casting, the fight, areas and rods, the end of a round and the tutorial.
 * Each test calls Start first, then usually ThrowLine and Fight, which work on the model alone in
 * steps of Clock.Step. Tests of the page open UIFishView and let game.Driver run frames, which
 * then move the fight on. Both ways share FishModel.Instance and its current cast, so a cast has
 * to be ended with GiveUp or by closing its result before the next one.
 */
namespace Tumbletray.Game.Tests;

public sealed class FishingTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose()
    {
        game.Dispose();
        Assert.Empty(game.LoggedProblems);
    }

    static FishModel Fishing => FishModel.Instance;

    static FishingCast Cast => Fishing.CurrentCast;

    /// <summary>
    /// Not part of the constructor, because the tests need different bait and tutorial states. Both
    /// are set after BeginRound, so that the new round can't overwrite them.
    /// </summary>
    void Start(int bait = 10, bool hasSeenTutorial = true)
    {
        game.StartUp();
        TestGame.ScheduleEvent("fishing");
        Fishing.BeginRound();
        Fishing.Data.Bait = bait;
        Fishing.Data.IsShowGuide = hasSeenTutorial;
    }

    /// <summary>
    /// Leaves a fish on the hook but doesn't start the fight. A refused cast fails here rather than
    /// later with a confusing result.
    /// </summary>
    static void ThrowLine(int quality)
    {
        string? refusalTextId = Fishing.StartCast();
        Assert.Null(refusalTextId);
        Fishing.EndThrow(quality);
    }

    /// <summary>Whether a careful player would hold the reel now. The player waits for a slack line before reeling in again.</summary>
    static bool HoldsCarefully(bool isHeld)
    {
        // A fierce fish is only pulled while the line is quite slack, whether or not the reel was
        // held before.
        if (Cast.Mood == FishModel.Fierce) return Cast.TensionPart < 0.25f;
        // Two limits keep the player from switching at each step. At a tension of 0.5, a held reel
        // stays held and a released one stays released until the tension is below 0.35.
        return Cast.TensionPart < (isHeld ? 0.75f : 0.35f);
    }

    static bool HoldsAlways(bool isHeld) => true;

    /// <summary>Fights with a fish until the end.</summary>
    /// <param name="holds">Returns whether the player holds the reel now. Takes whether the player has held it until now.</param>
    static (FightEnd End, float Seconds) Fight(Func<bool, bool> holds)
    {
        Fishing.StartFight();
        bool isHeld = false;
        // Counts simulated seconds, not real ones. The limit of 300 keeps a fight without an end
        // from hanging the test.
        for (float time = 0; time < 300; time += Clock.Step)
        {
            isHeld = holds(isHeld);
            var end = Fishing.StepFight(isHeld, Clock.Step);
            if (end != FightEnd.None) return (end, time);
        }
        return default;
    }

    [Fact]
    public void FishIsLandedByGivingSlackAndLostByAlwaysReelingIn()
    {
        Start(bait: 200);
        List<float> secondsToLand = [], secondsToSnap = [];
        for (int i = 0; i < 60; i++)
        {
            bool isCareful = i % 2 == 0;
            // Each way of playing gets each quality from 1 to 3 ten times, because i % 2 and i % 3
            // run through all six combinations.
            ThrowLine(quality: 1 + i % 3);
            var (end, seconds) = Fight(isCareful ? HoldsCarefully : HoldsAlways);
            if (isCareful && end == FightEnd.Landed) secondsToLand.Add(seconds);
            if (!isCareful && end == FightEnd.Snapped) secondsToSnap.Add(seconds);
            // Ends the cast after a landed fish as well, so that the next throw can start.
            Fishing.GiveUp();
        }
        // Fights vary, so 3 of 30 may end differently. The counts are checked before the averages,
        // which would throw on an empty list.
        Assert.True(secondsToLand.Count >= 27, $"{secondsToLand.Count} of 30 fish were landed");
        Assert.True(secondsToSnap.Count >= 27, $"{secondsToSnap.Count} of 30 lines snapped");
        Assert.InRange(secondsToLand.Average(), 12, 40);
        Assert.InRange(secondsToSnap.Average(), 2, 6);

        ThrowLine(quality: 1);
        // Without any reeling the line can't snap, and the fish gets away instead. This is the
        // third way a fight can end.
        var endWithoutReeling = Fight(static _ => false).End;
        Assert.Equal(FightEnd.Escaped, endWithoutReeling);
    }

    [Fact]
    public void LostFishCanBeFoughtOnceMoreForCoins()
    {
        Start();
        // This lure takes 5 of the 10 bait and brings five fish. The task counts the bait used,
        // not the casts.
        Fishing.ChangeLureUsed(2);
        string? refusalTextId = Fishing.StartCast();
        Assert.Null(refusalTextId);
        Fishing.ChangeLureUsed(0);    // too late: the bait is on the hook
        Fishing.EndThrow(3);
        Assert.Equal(5, Cast.ListResultFishData.Count);
        Assert.Equal(5, Fishing.Data.Bait);
        Assert.Equal(5, Fishing.Data.TaskInCollect[(int)EventTask.UseBait]);
        // A copy, so that it can show later that paying for another fight has kept the same fish.
        var hookedFish = Cast.ListResultFishData.ToArray();

        var firstEnd = Fight(HoldsAlways).End;
        Assert.Equal(FightEnd.Snapped, firstEnd);

        UserModel.Instance.AddCurrency(10_000, ItemType.Coin, ChangeReason.GM);
        long coins = UserModel.Instance.Coin;
        bool hasPaid = Fishing.TryContinueFight();
        // The second attempt is refused and must not cost anything, so the price is missing only
        // once below.
        bool hasPaidTwice = Fishing.TryContinueFight();
        Assert.True(hasPaid);
        Assert.False(hasPaidTwice);
        Assert.Equal(coins - Cast.ReliveGold, UserModel.Instance.Coin);
        // The new fight starts from the beginning: no tension, the full distance and a tired fish.
        Assert.Equal(0f, Cast.TensionData);
        Assert.Equal(FishModel.StartDisNum, Cast.Distance);
        Assert.Equal(FishModel.Tired, Cast.Mood);
        Assert.Equal(hookedFish, Cast.ListResultFishData);

        Fishing.StartFight();
        // So close that a single step lands the fish.
        Cast.Distance = 0.1f;
        var secondEnd = Fishing.StepFight(isReelingIn: true, Clock.Step);
        // A step after the end does nothing. If it landed the fish again, the weight and points
        // below would be doubled.
        var endAfterwards = Fishing.StepFight(isReelingIn: true, Clock.Step);
        Assert.Equal(FightEnd.Landed, secondEnd);
        Assert.Equal(FightEnd.None, endAfterwards);
        Assert.Equal(MathF.Round(hookedFish.Sum(static fish => fish.Weight), 2), Fishing.Data.TotalWeight);
        Assert.Equal(Cast.TotalScore, Fishing.Data.PointScore);
        // Each kind of fish is listed once, in the order of the catch, even if several were on the
        // hook.
        Assert.Equal(hookedFish.Select(static fish => fish.FishConfigID).Distinct(), Fishing.Data.PropIdList);
        Assert.Equal(hookedFish.Max(static fish => fish.Weight), Fishing.Data.BestWeight);
        int junkPoints = Fishing.GiveUp();
        Assert.Equal(0, junkPoints);
    }

    /// <summary>A missing picture would log an error, which fails the test.</summary>
    [Fact]
    public void LosingAFishBringsJunkWithAPictureInEveryArea()
    {
        Start();
        for (int area = 1; area <= FishModel.AreaCount; area++)
        {
            // Sets the area directly, so no weight is needed to reach it.
            Fishing.ChangeAreaId(area);
            ThrowLine(quality: 1);
            var end = Fight(HoldsAlways).End;
            Assert.Equal(FightEnd.Snapped, end);
            // GiveUp ends the cast and returns the junk points that the view shows.
            UIFishFailedView.OnShow(isSnapped: true, Fishing.GiveUp());
            game.Driver.FinishTransitions();
            UIManager.Instance.GetView<UIFishFailedView>()!.OnCloseClick();
            game.Driver.FinishTransitions();
        }
    }

    [Fact]
    public void TotalWeightUnlocksAreasAndOnlyBetterRods()
    {
        Start();
        var unlockWithoutWeight = Fishing.UnlockNext();
        Assert.Null(unlockWithoutWeight);

        // Enough for areas 2 and 3, but not for the next one at 340.
        Fishing.Data.TotalWeight = 111;
        // The player gets the epic rod before the areas are unlocked. The rods that come with
        // areas must not replace a better one.
        Fishing.Change(ItemType.EpicRod, 1);
        var firstUnlock = Fishing.UnlockNext();
        // Each call unlocks one area, so a weight that is enough for two needs two calls.
        var secondUnlock = Fishing.UnlockNext();
        var thirdUnlock = Fishing.UnlockNext();
        Assert.Equal(2, firstUnlock?.UnlockID);
        Assert.Equal(3, secondUnlock?.UnlockID);
        Assert.Null(thirdUnlock);
        Assert.Equal(3, Fishing.Data.RodType);
        Assert.Equal(3, Fishing.CurrentArea);
        Assert.Equal(340, Fishing.FindNextUnlock()!.UnlockKG);
    }

    [Fact]
    public void CastingNeedsBaitAndIsClosedInTheLastMinutes()
    {
        Start(bait: 1);
        // This lure needs more than the one bait there is. That is a different refusal from having
        // none at all, which follows after the last bait is used.
        Fishing.ChangeLureUsed(1);
        string? refusalWithTooLittleBait = Fishing.StartCast();
        Fishing.ChooseAffordableLure();
        string? refusalWithEnoughBait = Fishing.StartCast();
        string? refusalWithoutBait = Fishing.StartCast();
        Assert.Equal(FishModel.TooLittleBait, refusalWithTooLittleBait);
        Assert.Null(refusalWithEnoughBait);
        Assert.Equal(FishModel.NoBait, refusalWithoutBait);

        Fishing.Data.Bait = 5;
        Fishing.Data.IsShowGuide = false;    // the tutorial then waits for the next round
        // Leaves exactly 600 seconds of the round, and casting is already closed then.
        GameTime.Move(TimeSpan.FromSeconds(Fishing.RoundSecondsLeft - 600));
        string? refusalAtTheEnd = Fishing.StartCast();
        Assert.Equal(FishModel.NotNow, refusalAtTheEnd);
        Assert.Equal(5, Fishing.Data.Bait);
    }

    [Fact]
    public void ExchangedRodIsShownAndAnEndedRoundCanBeVisitedOnce()
    {
        Start();
        Fishing.Data.PointScore = 500;
        Fishing.Data.TotalWeight = 31;
        Fishing.Data.UnLockTaskId = 3;
        UIFishView.OnShow();
        game.Driver.FinishTransitions();
        // The page gets a callback for the closing of the shop. It is what leads to the view with
        // the new rod after Hide.
        UIContestExchange<FishModel>.OnShow(UIManager.Instance.GetView<UIFishView>()!.OnShopClosed);
        var rodOffer = Fishing.Hub.Exchange.Offers.First(static offer => offer.ItemId == ItemId.EpicRod);
        var rewards = Fishing.Hub.Exchange.Exchange(rodOffer, 1);
        Assert.NotNull(rewards);
        UIManager.Instance.Hide<UIContestExchange<FishModel>>();
        game.Driver.WaitFor<UIFishRewardView>();
        UIManager.Instance.CloseAll(UILayer.Dialog);
        game.Driver.FinishTransitions();

        // The round ends while the player is in the hall. The event button still opens the page.
        Fishing.Data.TotalWeight = 0;
        // The weight is 0 now, so no prize is pending and the round can be finished by this one
        // visit.
        GameTime.Move(TimeSpan.FromDays(3));
        Assert.True(Fishing.IsShownInHall());
        UIFishView.OnShow();
        game.Driver.FinishTransitions();
        Assert.True(Fishing.IsOver);
        // The rod has cost 450 of the 500 points. They stay until the page is closed, and only
        // then is the round cleared.
        Assert.Equal(50, Fishing.Data.PointScore);
        UIManager.Instance.CloseAll(UILayer.Dialog);
        game.Driver.FinishTransitions();
        Assert.False(Fishing.IsOver);
        Assert.False(Fishing.IsShownInHall());
        Assert.Equal(0, Fishing.Data.PointScore);
    }

    /// <summary>Runs the same fight with the same input at 20 and 144 frames per second.</summary>
    [Fact]
    public void FightDoesNotDependOnTheFrameRate()
    {
        Start();
        UIFishView.OnShow();
        game.Driver.FinishTransitions();
        ThrowLine(quality: 1);
        Cast.Mood = FishModel.Lively;
        // Longer than the fight below, so that no random change of mood makes the two runs differ.
        Cast.ChangeStatusTime = 1000;
        float slowDistance = DistanceAfterFight(1 / 20f);
        float fastDistance = DistanceAfterFight(1 / 144f);
        Assert.Equal(slowDistance, fastDistance, 0.2f);
        // Makes sure that the fish has moved by more than 5. If it stood still, the two distances
        // would agree at any frame rate.
        Assert.NotEqual(FishModel.StartDisNum, fastDistance, 5f);

        // The fish swims away for five seconds without changing its mood.
        float DistanceAfterFight(float frameSeconds)
        {
            Cast.Distance = FishModel.StartDisNum;
            Fishing.StartFight();
            // The limit is just below 5, because the sum of 100 frames of 0.05 could end slightly
            // under 5 and add another frame.
            for (float time = 0; time < 4.999f; time += frameSeconds) game.Driver.Host.RunFrame(frameSeconds);
            return Cast.Distance;
        }
    }

    [Fact]
    public void NextFishIsUprightAfterOneWasLanded()
    {
        Start();
        UIFishView.OnShow();
        game.Driver.FinishTransitions();
        var scene = UIManager.Instance.GetView<UIFishView>()!.Descendants<FishingScene>().Single();
        ThrowLine(quality: 1);
        // The scene is called directly, without a fight, to get from the bite to the landed fish
        // at once.
        scene.Bite(Cast);
        scene.ShowLanded();
        // Gives the animation time to turn the fish, so that the next bite has something to reset.
        game.Driver.RunSeconds(1);
        Fishing.GiveUp();

        ThrowLine(quality: 1);
        scene.Bite(Cast);
        var fish = scene.Descendants<RectNode>().First(static node => node.Name == "fish");
        Assert.Equal(Vector3.Zero, fish.Angles);
    }

    [Fact]
    public void FishingPausesWhileTheWindowIsNotFocused()
    {
        Start();
        UIFishView.OnShow();
        game.Driver.FinishTransitions();
        var pad = UIManager.Instance.GetView<UIFishView>()!.Descendants<CastPad>().Single();
        var input = game.Driver.Host.Input;
        game.Driver.Tap(pad);
        game.Driver.FinishTransitions();
        // The press is still held when the window loses focus. This must neither throw the line
        // nor let the throw go on, so the status stays WaitStart.
        input.Press(Driver.CentreOf(pad));
        game.Driver.RunSeconds(0.1f);
        input.SetWindowFocus(false);
        game.Driver.RunSeconds(1);
        Assert.Equal(FishStatusType.WaitStart, Cast.FishStatus);

        input.SetWindowFocus(true);
        game.Driver.RunSeconds(1);
        game.Driver.Tap(pad);
        Assert.True(game.Driver.RunUntil(static () => Cast.FishStatus == FishStatusType.Fighting));
        input.SetWindowFocus(false);
        // A short time for the pause to take effect before the distance is noted.
        game.Driver.RunSeconds(0.1f);
        float distance = Cast.Distance;
        game.Driver.RunSeconds(60);
        Assert.Equal(FishStatusType.Fighting, Cast.FishStatus);
        Assert.Equal(distance, Cast.Distance);
        input.SetWindowFocus(true);
        game.Driver.RunSeconds(1);
        // The fight goes on after the pause, which shows that the distance hadn't merely stopped
        // changing.
        Assert.NotEqual(distance, Cast.Distance);
    }

    /// <summary>The first visit of a player who follows the tutorial.</summary>
    [Fact]
    public void TutorialOfTheFirstVisitLeadsToACaughtFish()
    {
        Start(bait: 0, hasSeenTutorial: false);
        UIFishView.OnShow();
        var view = UIManager.Instance.GetView<UIFishView>()!;
        var pad = view.Descendants<CastPad>().Single();
        game.Driver.RunSeconds(1);
        // The player came without bait, so the tutorial has to supply the one for this cast.
        Assert.Equal(1, Fishing.Data.Bait);
        game.Driver.Tap(pad);
        Assert.Equal(FishStatusType.WaitStart, Cast.FishStatus);
        // Taps beside the pad to move the tutorial on, for at most 20 seconds.
        for (int i = 0; i < 40 && Fishing.NeedsTutorial; i++)
        {
            game.Driver.RunSeconds(0.5f);
            game.Driver.Tap(new Vector2(0, 300));
        }
        Assert.False(Fishing.NeedsTutorial);
        Assert.Equal(3, Cast.ThrowQuality);
        Assert.Equal(FishStatusType.Fighting, Cast.FishStatus);

        // From here on, the player reels in without help.
        bool isHeld = false;
        var padCentre = Driver.CentreOf(pad);
        // Stops after 120 seconds at the latest. WaitFor then fails if the fish hasn't been
        // landed.
        for (int i = 0; i < 6000 && Cast.FishStatus == FishStatusType.Fighting; i++)
        {
            // Touches the input only when the decision changes, so that each press is followed by
            // one release.
            if (HoldsCarefully(isHeld) != isHeld)
            {
                isHeld = !isHeld;
                if (isHeld) game.Driver.Host.Input.Press(padCentre);
                else game.Driver.Host.Input.Release();
            }
            game.Driver.RunSeconds(0.02f);
        }
        // The fight can end while the reel is held. The finger has to be lifted before the taps
        // that follow.
        if (isHeld) game.Driver.Host.Input.Release();
        game.Driver.WaitFor<UIFishPassView>();
        game.Driver.RunSeconds(1);
        UIManager.Instance.GetView<UIFishPassView>()!.OnCloseClick();
        game.Driver.FinishTransitions();
        Assert.Equal(FishStatusType.None, Cast.FishStatus);
        Assert.True(Fishing.Data.TotalWeight > 0);
        game.Driver.Tap(view.CloseBtn);
        game.Driver.FinishTransitions();
        Assert.False(view.IsOpen);
    }
}
