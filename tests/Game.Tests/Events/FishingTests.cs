namespace Tumbletray.Game.Tests;

public sealed class FishingTests : IDisposable
{
    readonly TestGame game = new(clock: static () => new(2031, 5, 5, 10, 0, 0, TimeSpan.Zero));

    public void Dispose()
    {
        game.Dispose();
        Assert.Empty(game.Faults);
    }

    static FishModel Fishing => FishModel.Instance;

    static RodData Cast => Fishing.StartRodData;

    void Start(int bait = 10, bool isKnown = true)
    {
        game.StartUp();
        TestGame.OnlyShipped("fishing");
        Fishing.BeginRound();
        Fishing.Data.BaitNum = bait;
        Fishing.Data.IsShowGuide = isKnown;
    }

    /// <summary>Whether a careful player would hold the reel now.</summary>
    static bool Careful(bool isHeld) => Cast.MawStatus == 3 ? Cast.TensionPart < 0.25f : isHeld ? Cast.TensionPart < 0.75f : Cast.TensionPart < 0.35f;

    static (FightEnd End, float Seconds) Play(Func<bool, bool> hold)
    {
        Fishing.StartFight();
        bool isHeld = false;
        for (float time = 0; time < 300; time += Clock.Step)
            if (Fishing.StepFight(isHeld = hold(isHeld), Clock.Step) is not FightEnd.None and var end) return (end, time);
        return default;
    }

    [Fact]
    public void FishIsLandedByGivingSlackAndLostByAlwaysReelingIn()
    {
        Start(bait: 200);
        List<float> landed = [], snapped = [];
        for (int i = 0; i < 60; i++)
        {
            Assert.Null(Fishing.StartFinish());
            Fishing.ChangeRodStartType(1 + i % 3);
            var (end, seconds) = Play(i % 2 == 0 ? Careful : static _ => true);
            if (i % 2 == 0 && end == FightEnd.Landed) landed.Add(seconds);
            if (i % 2 == 1 && end == FightEnd.Snapped) snapped.Add(seconds);
            Fishing.GiveUp();
        }
        Assert.True(landed.Count >= 27, $"{landed.Count} of 30 were landed");
        Assert.True(snapped.Count >= 27, $"{snapped.Count} of 30 lines snapped");
        Assert.InRange(landed.Average(), 12, 40);
        Assert.InRange(snapped.Average(), 2, 6);
        Assert.Equal(FightEnd.Escaped, Escape());

        static FightEnd Escape()
        {
            Fishing.StartFinish();
            Fishing.ChangeRodStartType(1);
            return Play(static _ => false).End;
        }
    }

    [Fact]
    public void LostFishCanBeFoughtOnceMoreForCoins()
    {
        Start();
        Fishing.ChangeLureUsed(2);
        Assert.Null(Fishing.StartFinish());
        Fishing.ChangeLureUsed(0);    // too late: the bait is on the hook
        Fishing.ChangeRodStartType(3);
        Assert.Equal((5, 5, 5), (Cast.ListResultFishData.Count, Fishing.Data.BaitNum, Fishing.Data.TaskInCollect[(int)VaultType.UsedBait]));
        var fish = Cast.ListResultFishData.ToArray();

        Assert.Equal(FightEnd.Snapped, Play(static _ => true).End);
        UserModel.Instance.OnAddCurrency(10_000, RewardType.RewardType_Coin, ResChangeType.GM);
        long coins = UserModel.Instance.Coin;
        Assert.True(Fishing.TryRelive());
        Assert.False(Fishing.TryRelive());
        Assert.Equal((coins - Cast.ReliveGold, 0f, FishModel.StartDisNum, 1), (UserModel.Instance.Coin, Cast.TensionData, Cast.FishDis, Cast.MawStatus));
        Assert.Equal(fish, Cast.ListResultFishData);

        Fishing.StartFight();
        Cast.FishDis = 0.1f;
        Assert.Equal(FightEnd.Landed, Fishing.StepFight(isHeld: true, Clock.Step));
        Assert.Equal(FightEnd.None, Fishing.StepFight(isHeld: true, Clock.Step));
        Assert.Equal((MathF.Round(fish.Sum(static one => one.ResultWidget), 2), Cast.TotalScore), (Fishing.Data.TotalWidgh, Fishing.Data.PointScore));
        Assert.Equal(fish.Select(static one => one.FishConfigID).Distinct(), Fishing.Data.PropIdList);
        Assert.Equal(fish.Max(static one => one.ResultWidget), Fishing.Data.BestWeight);
        Assert.Equal(0, Fishing.GiveUp());
    }

    /// <summary>A missing picture would log an error, which fails the test.</summary>
    [Fact]
    public void LosingAFishBringsJunkWithAPictureInEveryWater()
    {
        Start();
        for (int water = 1; water <= FishModel.Areas; water++)
        {
            Fishing.ChangeAreaId(water);
            Assert.Null(Fishing.StartFinish());
            Fishing.ChangeRodStartType(1);
            Assert.Equal(FightEnd.Snapped, Play(static _ => true).End);
            UIFishFailedView.OnShow(isSnapped: true, Fishing.GiveUp());
            game.Driver.RunSeconds(1);
            UIManager.Instance.GetUIPanle<UIFishFailedView>()!.OnCloseClick();
            game.Driver.RunSeconds(1);
        }
    }

    [Fact]
    public void TotalWeightUnlocksWatersAndOnlyBetterRods()
    {
        Start();
        Assert.Null(Fishing.UnlockNext());
        Fishing.Data.TotalWidgh = 111;
        Fishing.Change(RewardType.RewardType_FishRod, 1);
        Assert.Equal([2, 3], [Fishing.UnlockNext()!.UnlockID, Fishing.UnlockNext()!.UnlockID]);
        Assert.Null(Fishing.UnlockNext());
        Assert.Equal((3, 3, 340), (Fishing.Data.RodType, Fishing.CurrentArea, Fishing.NextUnlock!.UnlockKG));
    }

    [Fact]
    public void CastingNeedsBaitAndIsClosedInTheLastMinutes()
    {
        Start(bait: 1);
        Fishing.ChangeLureUsed(1);
        Assert.Equal("ID1437", Fishing.StartFinish());
        Fishing.ChooseAffordableLure();
        Assert.Null(Fishing.StartFinish());
        Assert.Equal("ID1414", Fishing.StartFinish());
        Fishing.Data.BaitNum = 5;
        Fishing.Data.IsShowGuide = false;    // the tutorial then waits for the next round
        GameTime.Move(TimeSpan.FromSeconds(Fishing.RoundSecondsLeft - 600));
        Assert.Equal("ID1450", Fishing.StartFinish());
        Assert.Equal(5, Fishing.Data.BaitNum);
    }

    [Fact]
    public void ExchangedRodIsShownAndAnEndedRoundCanBeVisitedOnce()
    {
        Start();
        Fishing.Data.PointScore = 500;
        Fishing.Data.TotalWidgh = 31;
        Fishing.Data.UnLockTaskId = 3;
        UIFishView.OnShow();
        game.Driver.RunSeconds(1);
        UIContestExchange<FishModel>.OnShow(UIManager.Instance.GetUIPanle<UIFishView>()!.OnShopClosed);
        Assert.NotNull(Fishing.Hub.Exchange.Exchange(Fishing.Hub.Exchange.Offers.First(static offer => offer.ItemId == 1026), 1));
        UIManager.Instance.Hide<UIContestExchange<FishModel>>();
        Assert.True(game.Driver.RunUntil(UIManager.Instance.GetActive<UIFishRewardView>));
        UIManager.Instance.CloseAll(UILayer.Dialog);
        game.Driver.RunSeconds(1);

        // The round ends while the player is in the hall. The event button still opens the page.
        Fishing.Data.TotalWidgh = 0;
        GameTime.Move(TimeSpan.FromDays(3));
        Assert.True(Fishing.IsShowIcon());
        UIFishView.OnShow();
        game.Driver.RunSeconds(1);
        Assert.Equal((true, 50), (Fishing.IsOver, Fishing.Data.PointScore));
        UIManager.Instance.CloseAll(UILayer.Dialog);
        game.Driver.RunSeconds(1);
        Assert.Equal((false, false, 0), (Fishing.IsOver, Fishing.IsShowIcon(), Fishing.Data.PointScore));
    }

    /// <summary>Runs the same fight with the same input at 20 and 144 frames per second.</summary>
    [Fact]
    public void FightDoesNotDependOnTheFrameRate()
    {
        Start();
        List<(float, float)> ends = [];
        foreach (float frame in (float[])[1 / 20f, 1 / 144f])
        {
            UIFishView.OnShow();
            game.Driver.RunSeconds(1);
            Fishing.Data.BaitNum = 5;
            Assert.Null(Fishing.StartFinish());
            Fishing.ChangeRodStartType(1);
            Cast.MawStatus = 2;
            Cast.ChangeStatusTime = 1000;
            Fishing.StartFight();
            for (float time = 0; time < 4.999f; time += frame) game.Driver.Host.RunFrame(frame);
            ends.Add((Cast.FishDis, Cast.TensionData));
            UIManager.Instance.Hide<UIFishView>();
            game.Driver.RunSeconds(1);
        }
        Assert.Equal(ends[0].Item1, ends[1].Item1, 0.2f);
        Assert.Equal(FishModel.StartDisNum + 5 * 4, ends[1].Item1, 0.2f);
    }

    [Fact]
    public void FishingPausesWhileTheWindowIsNotFocused()
    {
        Start();
        UIFishView.OnShow();
        game.Driver.RunSeconds(1);
        var pad = UIManager.Instance.GetUIPanle<UIFishView>()!.GetBelow<CastPad>().Single();
        var input = game.Driver.Host.Input;
        game.Driver.Tap(pad);
        game.Driver.RunSeconds(1);
        input.Press(Driver.CentreOf(pad));
        game.Driver.RunSeconds(0.1f);
        input.SetWindowFocus(false);
        game.Driver.RunSeconds(1);
        Assert.Equal(FishStatusType.WaitStart, Cast.FishStatus);

        input.SetWindowFocus(true);
        game.Driver.RunSeconds(1);
        game.Driver.Tap(pad);
        Assert.True(game.Driver.RunUntil(static () => Cast.FishStatus == FishStatusType.StarFish));
        input.SetWindowFocus(false);
        game.Driver.RunSeconds(0.1f);
        float distance = Cast.FishDis;
        game.Driver.RunSeconds(60);
        Assert.Equal((FishStatusType.StarFish, distance), (Cast.FishStatus, Cast.FishDis));
        input.SetWindowFocus(true);
        game.Driver.RunSeconds(1);
        Assert.NotEqual(distance, Cast.FishDis);
    }

    /// <summary>The first visit of a player who follows the tutorial.</summary>
    [Fact]
    public void TutorialOfTheFirstVisitLeadsToACaughtFish()
    {
        Start(bait: 0, isKnown: false);
        UIFishView.OnShow();
        var view = UIManager.Instance.GetUIPanle<UIFishView>()!;
        var pad = view.GetBelow<CastPad>().Single();
        game.Driver.RunSeconds(1);
        Assert.Equal(1, Fishing.Data.BaitNum);
        game.Driver.Tap(pad);
        Assert.Equal(FishStatusType.WaitStart, Cast.FishStatus);
        for (int i = 0; i < 40 && Fishing.NeedsTutorial; i++)
        {
            game.Driver.RunSeconds(0.5f);
            game.Driver.Tap(new Vector2(0, 300));
        }
        Assert.Equal((false, 3, FishStatusType.StarFish), (Fishing.NeedsTutorial, Cast.StartType, Cast.FishStatus));

        // From here on, the player reels in without help.
        bool isHeld = false;
        var at = Driver.CentreOf(pad);
        for (int i = 0; i < 6000 && Cast.FishStatus == FishStatusType.StarFish; i++)
        {
            if (Careful(isHeld) != isHeld)
            {
                isHeld = !isHeld;
                if (isHeld) game.Driver.Host.Input.Press(at);
                else game.Driver.Host.Input.Release();
            }
            game.Driver.RunSeconds(0.02f);
        }
        if (isHeld) game.Driver.Host.Input.Release();
        Assert.True(game.Driver.RunUntil(UIManager.Instance.GetActive<UIFishPassView>));
        game.Driver.RunSeconds(1);
        UIManager.Instance.GetUIPanle<UIFishPassView>()!.OnCloseClick();
        game.Driver.RunSeconds(1);
        Assert.Equal(FishStatusType.None, Cast.FishStatus);
        Assert.True(Fishing.Data.TotalWidgh > 0);
        game.Driver.Tap(view.CloseBtn);
        game.Driver.RunSeconds(1);
        Assert.False(view.IsAcitive());
    }
}
