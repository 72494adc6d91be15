/*
 * Plays reward videos, interstitials and banners in a simulated game and checks callbacks, open
 * views and the game clock. A test creates its TestGame first, since ADManager, UserModel and
 * UIManager are reached through static instances, and disposes it at the end. Time passes in two
 * ways: the driver runs frames, while GameTime.Move jumps ahead for limits that last hours or
 * days.
 */
namespace Tumbletray.Game.Tests;

public class AdTests
{
    const ScheduleNode Node = ScheduleNode.ps_v_lvTools;

    /// <summary>
    /// Running this many seconds shows that an open film is held, because it would have ended
    /// otherwise.
    /// </summary>
    const float LongerThanAnyFilm = 20;

    static ADManager Ads => ADManager.Instance;

    /// <summary>
    /// Level 30 is the base that the interstitial test counts from, so changing it also shifts the
    /// levels 32 and 33 there.
    /// </summary>
    static TestGame Start()
    {
        var game = new TestGame();
        game.StartUp();
        UserModel.Instance.SetLevel(30);
        return game;
    }

    /// <summary>
    /// Looked up anew at each read and null while no film is open, so conditions passed to RunUntil
    /// notice when it opens or closes.
    /// </summary>
    static UIFilmView? Film => UIManager.Instance.GetOpenView<UIFilmView>();

    [Fact]
    public void CompletedVideoPaysOnceAndPausesTheGameMeanwhile()
    {
        using var game = Start();
        var clock = game.Driver.Host.Clock;
        int paid = 0, failed = 0;
        Assert.True(Ads.OfferVideo(Node));
        Ads.ShowRewardVideoAD(Node, () => paid++, () => failed++);
        game.Driver.RunUntil(() => Film is not null);
        Assert.True(Ads.IsShowingVideo);
        double timeBefore = clock.Now;
        // Only one video plays at a time. A second request fails at once.
        Ads.ShowRewardVideoAD(Node, () => paid++, () => failed++);
        // The driver advances a second, yet the clock must still equal timeBefore. The one failure
        // by now belongs to the second request, not to the film that is playing.
        game.Driver.RunSeconds(1);
        Assert.Equal(0, paid);
        Assert.Equal(1, failed);
        Assert.Equal(timeBefore, clock.Now);
        Assert.True(game.Driver.RunUntil(() => Film is null));
        game.Driver.RunFrames(2);
        Assert.Equal(1, paid);
        Assert.Equal(1, failed);
        Assert.False(Ads.IsShowingVideo);
        Assert.True(clock.Now > timeBefore);
    }

    [Fact]
    public void VideoThatIsClosedEarlyPaysNothing()
    {
        using var game = Start();
        int paid = 0, failed = 0;
        Ads.OfferVideo(Node);
        Ads.ShowRewardVideoAD(Node, () => paid++, () => failed++);
        game.Driver.RunUntil(() => Film is not null);
        // This tap only brings up the question. The film stays open until LeaveButton is tapped,
        // and only then is the failure callback due.
        game.Driver.Tap(Film!.CloseBtn);
        game.Driver.RunSeconds(LongerThanAnyFilm);
        Assert.NotNull(Film);    // the film pauses while it asks for confirmation
        game.Driver.Tap(Film.LeaveButton);
        Assert.Null(Film);
        Assert.Equal(0, paid);
        Assert.Equal(1, failed);
        Assert.False(Ads.IsShowingVideo);
    }

    [Fact]
    public void InterstitialsAreRareAndNeverShownToAdFreePlayers()
    {
        using var game = Start();
        var player = UserModel.Instance;
        int timesContinued = 0;
        Assert.True(Ads.HasInterstitial(ScheduleNode.n_lvComplete));
        Ads.ShowInterstitial(ScheduleNode.n_lvComplete, () => timesContinued++);
        game.Driver.RunUntil(() => Film is not null);
        // Unlike a reward video, an interstitial closes at the first tap, and closing it is what
        // lets the game continue.
        game.Driver.Tap(Film!.CloseBtn);
        Assert.Null(Film);
        Assert.Equal(1, timesContinued);

        // There is at most one interstitial a day, and the next one comes after three more levels at the earliest.
        player.SetLevel(33);
        // Level 33 is three levels after 30, so the level rule is met and only the daily limit can
        // refuse here.
        Assert.False(Ads.HasInterstitial(ScheduleNode.n_lvComplete));
        GameTime.Move(TimeSpan.FromDays(1));
        PlayerHistory.Instance.RefreshDay();
        Assert.True(Ads.HasInterstitial(ScheduleNode.n_lvComplete));
        // Now the day is new but 32 is just two levels after 30, so the level rule alone refuses.
        player.SetLevel(32);
        Assert.False(Ads.HasInterstitial(ScheduleNode.n_lvComplete));
        player.SetLevel(33);
        player.AddFreeAdTime(60);
        // The callback must run even when no film is shown, or the game would stop here. That is
        // why the count rises to 2.
        Ads.ShowInterstitial(ScheduleNode.n_lvComplete, () => timesContinued++);
        Assert.Null(Film);
        Assert.Equal(2, timesContinued);
        // 61 seconds outlast the 60 granted above, so interstitials are possible again until
        // HasRemovedAds rules them out.
        GameTime.Move(TimeSpan.FromSeconds(61));
        Assert.True(Ads.HasInterstitial(ScheduleNode.n_lvComplete));
        player.HasRemovedAds = true;
        Assert.False(Ads.HasInterstitial(ScheduleNode.n_lvComplete));
        // Videos that pay a reward are still offered.
        Assert.True(Ads.OfferVideo(Node));
    }

    /// <summary>Uses the shipped schedule, at a time when it offers a gift before a level.</summary>
    [Fact]
    public void GiftBeforeALevelIsHourlyAndGivingUpShowsNoInterstitial()
    {
        // The time is fixed because the shipped schedule decides by date and hour whether there is
        // a gift.
        var now = new DateTimeOffset(2031, 5, 5, 10, 11, 0, TimeSpan.Zero);
        using var game = TestGame.AtLevel(30, at: now);
        int starts = 0;
        bool isOfferedAtFirst = StartLevel();
        bool isOfferedAtOnceAgain = StartLevel();
        GameTime.Move(TimeSpan.FromHours(1));
        bool isOfferedAfterAnHour = StartLevel();
        GameTime.Move(TimeSpan.FromMinutes(1));
        bool isOfferedAMinuteLater = StartLevel();
        Assert.True(isOfferedAtFirst);
        Assert.False(isOfferedAtOnceAgain);
        Assert.True(isOfferedAfterAnHour);
        Assert.False(isOfferedAMinuteLater);
        // All four calls start the level once, whether or not a gift was offered.
        Assert.Equal(4, starts);

        // An interstitial is due at this point, so its absence below comes from giving up and not
        // from a limit.
        Assert.True(Ads.HasInterstitial(ScheduleNode.n_lvComplete));
        UIAgainView.ShowAfterGivingUp();
        game.Driver.RunSeconds(1);
        Assert.Null(Film);
        Assert.True(UIManager.Instance.IsOpen<UIAgainView>());
        Assert.Empty(game.LoggedProblems);

        // Returns whether a gift was offered. Declining the gift simply starts the level.
        bool StartLevel()
        {
            UIBoosterForVideoView.OnShow(() => starts++);
            bool isOffered = UIManager.Instance.IsOpen<UIBoosterForVideoView>();
            UIManager.Instance.Hide<UIBoosterForVideoView>();
            return isOffered;
        }
    }

    [Fact]
    public void BannerIsShownOnlyInATallWindow()
    {
        using var game = Start();
        var dialogs = UIManager.Instance.CanvasOf(UILayer.Dialog);
        game.Driver.RunSeconds(2);
        Assert.Equal(2160, dialogs.Height);
        game.Driver.Host.Screen.Size = new(1080, 2400);
        // The taller window leaves room for a banner of 135, so dialogs shrink to 2265.
        Assert.True(game.Driver.RunUntil(() => dialogs.Height == 2400 - 135, timeout: 2));
        UserModel.Instance.AddFreeAdTime(60);
        // No frame runs in between: free ad time must give the height back at once.
        Assert.Equal(2400, dialogs.Height);
    }
}
