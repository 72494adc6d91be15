/*
 * Checks helper functions for reward texts, icon names, the network state, curves and the fading
 * of a collected reward. Most need only their arguments, but reward texts need a started game, and
 * the network and reward tests look at views and run frames to see side effects.
 */
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

public sealed class UtilityTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Unlimited lives and double crowns take their amount in seconds, so 7200 becomes 2h and 1800
    /// becomes 30m. An unknown item gives an empty text instead of failing.
    /// </summary>
    [Theory]
    [InlineData(ItemId.Coin, 50, "50")]
    [InlineData(ItemId.Undo, 3, "x3")]
    [InlineData(ItemId.UnlimitedLives, 7200, "2h")]
    [InlineData(ItemId.DoubleCrowns, 1800, "30m")]
    [InlineData(99, 3, "")]
    public void RewardAmountsAreFormattedByItemType(int item, int amount, string text)
    {
        game.StartUp();
        Assert.Equal(text, Utility.GetAwardStr(item, amount));
    }

    /// <summary>
    /// The rows lie on both sides of the limits: avatar 12 and team icon 69 are the last valid
    /// ones, while -1 and icon 0 lie below the range.
    /// </summary>
    [Theory]
    [InlineData("12", true, false)]
    [InlineData("13", false, false)]
    [InlineData("-1", false, false)]
    [InlineData("ui_gh_gicon_69", false, true)]
    [InlineData("ui_gh_gicon_70", false, false)]
    [InlineData("ui_gh_gicon_0", false, false)]
    [InlineData("", false, false)]
    public void AvatarAndTeamIconNamesAreValidated(string name, bool isAvatar, bool isTeamIcon)
    {
        Assert.Equal(isAvatar, Utility.CheckHeadIconValidity(name));
        Assert.Equal(isTeamIcon, Utility.CheckTeamIconValidity(name));
    }

    [Fact]
    public void LostConnectionClosesTheWaitingIndicator()
    {
        UIWait.OnShow();
        Assert.True(Utility.IsNetworkReachability());
        Assert.True(UIManager.Instance.IsOpen<UIWait>());
        // The query has a side effect: once the connection is lost, asking for it also closes the
        // waiting indicator.
        GameController.Instance.netWorkState = NetWorkState.ConnectionLost;
        Assert.False(Utility.IsNetworkReachability());
        Assert.False(UIManager.Instance.IsOpen<UIWait>());
    }

    [Fact]
    public void CurvesBeginAndEndAtTheirPoints()
    {
        Vector3 a = new(0, 0, 0), b = new(1, 2, 0), c = new(2, 0, 4);
        // Two segments give three points. The middle one is a/4 + b/2 + c/4, which is (1, 1, 1)
        // here.
        Assert.Equal([a, new(1, 1, 1), c], Utility.GetBesierPoint([a, b, c], 2));
        Assert.Equal([a], Utility.GetBesierPoint([a, b, c], 0));
        Assert.Equal(new(1.5f, -2, 0), Utility.Parse("(1.5, -2,0)"));
    }

    [Fact]
    public void CollectedRewardFadesOutAndThenCallsBackOnce()
    {
        FlyingReward reward = null!;
        AssetLoader.Instance.LoadFlyingReward(copy => reward = copy);
        // The reward arrives through a callback, so frames have to run before it can be used.
        game.Driver.RunFrames(2);
        int calls = 0;
        Utility.FlyAloneAni(reward, () => calls++);
        game.Driver.RunSeconds(0.55f);
        Assert.Equal(0.8f, reward.Scale.X, 0.001f);
        game.Driver.RunSeconds(0.95f);
        Assert.Equal(0, reward.Alpha, 0.001f);
        // After 1.5 seconds the reward is invisible but still exists. It is released and the
        // callback runs shortly after.
        Assert.True(reward.IsLive);
        Assert.Equal(0, calls);
        game.Driver.RunSeconds(0.1f);
        Assert.False(reward.IsLive);
        Assert.Equal(1, calls);
    }
}
