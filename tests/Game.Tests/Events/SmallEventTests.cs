namespace Tumbletray.Game.Tests;

/// <summary>Events that only testers open.</summary>
public class SmallEventTests
{
    static readonly DateTimeOffset monday = new(2031, 5, 5, 10, 0, 0, TimeSpan.Zero);

    [Fact]
    public void AnEggIsPaidWhenTheVideoEndsAndTheNextOneWaits()
    {
        var now = monday;
        using var game = new TestGame(clock: () => now);
        game.StartUp();
        var hunt = EgghuntModel.Instance;
        long before = UserModel.Instance.Coin;
        Assert.Equal(1000, hunt.OpenEgg(2)!.PropID);    // the very first one has coins
        Assert.Equal(before + EggHuntController.Instance.GetEarGameDB()[0].ProNum, UserModel.Instance.Coin);
        Assert.Null(hunt.OpenEgg(2));
        Assert.False(hunt.IsEggOpenCdTime());
        now += TimeSpan.FromSeconds(121);
        game.Driver.Seconds(1);
        Assert.True(hunt.IsEggOpenCdTime());
        for (int egg = 0; egg < EgghuntModel.Eggs; egg++) hunt.OpenEgg(egg);
        Assert.Equal((0, EgghuntModel.Eggs), (hunt.CanOpenEggNum(), hunt.Data.EgghuntDatas.Values.DistinctBy(static egg => (egg.PropsClass!.PropID, egg.PropsClass.PropNum)).Count()));
        hunt.RefreshDay();
        Assert.Equal((EgghuntModel.Eggs, true), (hunt.CanOpenEggNum(), hunt.Data.FirstOpenCoin));
    }

    [Fact]
    public void GemsBeyondAGoalCountForTheNext()
    {
        using var game = new TestGame(clock: () => monday);
        game.StartUp();
        var challenge = JewelChallengeModel.Instance;
        Assert.False(challenge.IsOpenJewel());
        ((ITesterCommands)challenge).TesterCommands.First().Run();
        int need = JewelChallengeController.Instance.GetNeedCurLevelNum();
        challenge.AddChallengeTimes(need - 1);
        Assert.False(challenge.RecvieReward());
        challenge.AddChallengeTimes(4);
        Assert.True(challenge.RecvieReward());
        Assert.False(challenge.RecvieReward());
        Assert.Equal((3, 1), (challenge.Data.JewelCollectNum, challenge.Data.Rewardindex));
    }

    [Fact]
    public void OnlyTheFirstSearcherIsPaidAndOnlyOnce()
    {
        var now = monday;
        using var game = new TestGame(clock: () => now);
        game.StartUp();
        var search = FindTreasureModel.Instance;
        search.SetOpenStatusAndTime(true, GameTime.Seconds + 600);
        Assert.Equal((0, false), (search.GetActivityTime(false), search.IsShowIcon()));    // closed to players
        ((ITesterCommands)search).TesterCommands.First().Run();
        search.ChangeStartStatus();
        Assert.InRange(search.GetActivityTime(true), 1700, 1800);
        search.AddGlassNum(4);
        Assert.Equal(2, search.GetSelfRank());
        search.AddGlassNum(4);
        Assert.Equal((1, 3), (search.GetSelfRank(), search.Ranking.Count));
        long before = UserModel.Instance.Coin;
        search.OpenBox(static () => { });    // it still runs
        now += TimeSpan.FromDays(2);
        game.Driver.Seconds(1);
        Assert.False(search.AddGlassNum(1));
        search.OpenBox(static () => { });
        search.OpenBox(static () => { });
        Assert.Equal((before + 1000, true), (UserModel.Instance.Coin, search.Data.isSettlement));
    }
}
