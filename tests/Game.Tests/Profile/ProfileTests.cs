namespace Tumbletray.Game.Tests;

public sealed class ProfileTests : IDisposable
{
    readonly TestGame game = new(clock: static () => new(2031, 5, 5, 12, 0, 0, TimeSpan.Zero));

    public ProfileTests() => game.StartUp();

    public void Dispose() => game.Dispose();

    /// <summary>Taps the entry with this picture in the profile editor.</summary>
    void Choose(string picture) => game.Driver.Tap(UIManager.Instance.GetUIPanle<UIUserIconView>()!.GetBelow<FrameCom>()
        .First(face => face.GetBelow<Image>().Any(image => image.Sprite?.Name == picture)));

    [Fact]
    public void NewAvatarIsKeptOnlyWhenConfirmed()
    {
        var player = UserModel.Instance;
        UIUserIconView.OnShow();
        game.Driver.RunSeconds(1);
        Choose("avatar8");
        UIManager.Instance.GetUIPanle<UIUserIconView>()!.OnCloseClick();
        game.Driver.RunSeconds(1);
        Assert.True(UIManager.Instance.GetActive<UIQuestionView>());
        UIManager.Instance.Hide<UIQuestionView>();
        Assert.NotEqual("8", player.UserIcon);

        UIUserIconView.OnShow();
        game.Driver.RunSeconds(1);
        Choose("avatar8");
        game.Driver.Tap(UIManager.Instance.GetUIPanle<UIUserIconView>()!.GetBelow<TextButton>().Single());
        Assert.Equal("8", player.UserIcon);
        Assert.False(UIManager.Instance.GetActive<UIUserIconView>());
    }

    /// <summary>The frame and name plate of the golden pass are put on when it is bought, without asking whether to keep them.</summary>
    [Fact]
    public void LockedFrameLeadsToTheGoldenPass()
    {
        UserModel.Instance.SetLevel(20);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        PassModel.Instance.StartPass();
        UIUserIconView.OnShow();
        game.Driver.RunSeconds(1);
        UIManager.Instance.GetUIPanle<UIUserIconView>()!.Tabs.Choose(1);
        Choose("frame_festive");
        game.Driver.RunSeconds(1);
        UIManager.Instance.GetUIPanle<UIGatePassActive>()!.BuyBtn.Clicked();
        game.Driver.RunSeconds(1);
        UIManager.Instance.GetUIPanle<UIUserIconView>()!.OnCloseClick();
        Assert.False(UIManager.Instance.GetActive<UIQuestionView>());
        Assert.Equal((1, 1), (PlayerLook.Own.Frame, PlayerLook.Own.NameStyle));
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void MedalCanBePutOnAndTakenOff()
    {
        HallRankModel.Instance.Data.resultDataRank[QZRankManager.Instance.AdJustId] = new() { Score = 1 };
        foreach (int worn in (int[])[1, 0])
        {
            UIUserIconView.OnShow();
            game.Driver.RunSeconds(1);
            var view = UIManager.Instance.GetUIPanle<UIUserIconView>()!;
            game.Driver.Tap(view.GetBelow<Image>().Last(static image => image.IsLive && image.Sprite?.Name == "master_gold"));
            game.Driver.RunSeconds(1);
            game.Driver.Tap(UIManager.Instance.GetUIPanle<UIBadgeChangeView>()!.GetBelow<TextButton>().Single(static button => button.IsLive));
            game.Driver.RunSeconds(1);
            Assert.NotEqual(worn, UserModel.Instance.UserBadge);
            game.Driver.Tap(view.GetBelow<TextButton>().Single());
            game.Driver.RunSeconds(1);
            Assert.Equal(worn, UserModel.Instance.UserBadge);
        }
    }

    [Fact]
    public void FramesAndMedalsThatAreNoLongerOwnedAreTakenOff()
    {
        var player = UserModel.Instance;
        player.UserFarm = 1;
        player.UserFront = 2;
        player.UserBadge = 3;
        Wardrobe.RemoveUnownedLooks();
        Assert.Equal(new(player.UserIcon ?? "", 0, 0, 0), PlayerLook.Own);

        PassModel.Instance.Data.IsUnLockPay = true;
        FishModel.Instance.Data.IsGetFrame = true;
        HallRankModel.Instance.Data.resultDataRank[QZRankManager.Instance.AdJustId] = new() { Score = 2 };
        player.UserFarm = 2;
        player.UserFront = 2;
        player.UserBadge = 3;
        Wardrobe.RemoveUnownedLooks();
        Assert.Equal(new(player.UserIcon ?? "", 2, 1, 2), PlayerLook.Own);
    }

    /// <summary>Writes the player's card and reads it as another player's game does.</summary>
    [Fact]
    public void PlayerCardShowsStreaksAndWeeklyRankToOthers()
    {
        var streaks = NewDailyModel.Instance.Data;
        (streaks.curWinStreak, streaks.ProCollectInfor[TaskTypeEnum.WinStreak]) = (3, 10);
        var week = WeekRankModel.Instance.Data;
        week.IsUnFirst = true;
        week.Stage = 9;
        // With equal points, the player who reached them first ranks higher.
        for (int i = 0; i < 9; i++) week.WeekRankInfos[$"{i}"] = new() { UserId = $"{i}", AcititySorce = i < 2 ? 50 : 40, SendTime = i };
        string own = QZRankManager.Instance.AdJustId;
        week.WeekRankInfos[own] = new() { UserId = own, AcititySorce = 40, SendTime = 5 };
        week.WeekRankInfos.Remove("5");
        var card = new Newtonsoft.Json.Linq.JObject();
        ProfileFacts.Own.WriteTo(card);
        var player = new Com.Calvaro.Guild.P.Player { UserId = "ann", Level = 77, ExtendedInfo = $"{card}" };
        var facts = ProfileFacts.Of(new() { UID = "ann", Name = "Ann" }).With(player);
        Assert.Equal((77, 3, 10, 6, 5), (facts.Level, facts.WinStreak, facts.BestStreak, facts.WeekRank, facts.Stage));

        GameTime.Move(TimeSpan.FromDays(7));
        facts = facts.With(player);
        Assert.Equal((0, 0), (facts.WeekRank, facts.Stage));
        player.ExtendedInfo = "{\"WinStreakTime\": \"many\", \"CurWinStreak\": -4, \"WeekRankUpTime\": []}";
        Assert.Equal((0, 0), facts.With(player) is { } odd ? (odd.WinStreak, odd.BestStreak) : default);
    }
}
