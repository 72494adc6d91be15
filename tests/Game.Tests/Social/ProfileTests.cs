/*
 * Checks how a player's look is chosen, tidied and shown to others. The chooser only changes
 * UserModel when its button is tapped, Wardrobe.Tidy corrects parts that aren't owned, and
 * ProfileFacts turns progress into a JSON card and reads it back from a guild player. The game is
 * started by the constructor and ended by Dispose, which xUnit runs around each test.
 */
namespace Tumbletray.Game.Tests;

public sealed class ProfileTests : IDisposable
{
    readonly TestGame game = new();

    public ProfileTests() => game.StartUp();

    public void Dispose() => game.Dispose();

    /// <summary>Taps the choice at a place of the n-th card of the chooser.</summary>
    void Choose(string picture) => game.Driver.Tap(UIManager.Instance.GetUIPanle<UIUserIconView>()!.GetBelow<FrameCom>().First(face => face.GetBelow<Image>().Any(image => image.Sprite?.Name == picture)));

    [Fact]
    public void ANewLookIsKeptWhenThePlayerSaysSo()
    {
        var player = UserModel.Instance;
        UIUserIconView.OnShow();
        game.Driver.Seconds(1);
        // Choose looks for the frame that holds this picture; "avatar8" belongs to the icon saved
        // as "8".
        Choose("avatar8");
        UIManager.Instance.GetUIPanle<UIUserIconView>()!.OnCloseClick();
        game.Driver.Seconds(1);
        // Closing with an unsaved choice asks first. Hiding the question is no consent, so the
        // icon stays as it was.
        Assert.True(UIManager.Instance.GetActive<UIQuestionView>());
        UIManager.Instance.Hide<UIQuestionView>();
        Assert.NotEqual("8", player.UserIcon);

        UIUserIconView.OnShow();
        game.Driver.Seconds(1);
        Choose("avatar8");
        game.Driver.Tap(UIManager.Instance.GetUIPanle<UIUserIconView>()!.GetBelow<TextButton>().Single());
        Assert.Equal("8", player.UserIcon);
        Assert.False(UIManager.Instance.GetActive<UIUserIconView>());
    }

    [Fact]
    public void WhatIsNoLongerOwnedIsTakenOff()
    {
        var player = UserModel.Instance;
        (player.UserFarm, player.UserFront, player.UserBadge) = (1, 2, 3);
        Wardrobe.Tidy();
        // Nothing is owned yet, so all three parts fall back to 0. The icon is compared with
        // itself because Tidy leaves it alone.
        Assert.Equal(new(player.UserIcon ?? "", 0, 0, 0), PlayerLook.Own);

        PassModel.Instance.Data.IsUnLockPay = true;
        FishModel.Instance.Data.IsGetFrame = true;
        HallRankModel.Instance.Data.resultDataRank[QZRankManager.Instance.AdJustId] = new() { Score = 2 };
        (player.UserFarm, player.UserFront, player.UserBadge) = (2, 2, 3);
        Wardrobe.Tidy();
        // Tidy doesn't always go back to 0: from 2, 2 and 3 it arrives at 2, 1 and 2, so a part
        // can be replaced by a lower one that is owned.
        Assert.Equal(new(player.UserIcon ?? "", 2, 1, 2), PlayerLook.Own);
    }

    /// <summary>What one game writes of its player, another one shows.</summary>
    [Fact]
    public void OthersSeeWhatThePlayerHasDone()
    {
        var streaks = NewDailyModel.Instance.Data;
        (streaks.curWinStreak, streaks.ProCollectInfor[TaskTypeEnum.WinStreak]) = (3, 10);
        (WeekRankModel.Instance.Data.IsUnFirst, WeekRankModel.Instance.Data.BeforeRank, WeekRankModel.Instance.Data.Stage) = (true, 7, 9);
        // The facts take the same way as between two players: written to JSON, sent as text in
        // ExtendedInfo, and read again.
        var card = new Newtonsoft.Json.Linq.JObject();
        ProfileFacts.Own.WriteTo(card);
        var player = new Com.Calvaro.Guild.P.Player { UserId = "ann", Level = 77, ExtendedInfo = $"{card}" };
        var facts = ProfileFacts.Of(new() { UID = "ann", Name = "Ann" }).With(player);
        // The level comes from the player message, the rest from the card. The stage was set to 9
        // but comes out as 5.
        Assert.Equal((77, 3, 10, 7, 5), (facts.Level, facts.WinStreak, facts.BestStreak, facts.WeekRank, facts.Stage));

        GameTime.Move(TimeSpan.FromDays(7));
        facts = facts.With(player);
        // The card is unchanged but a week old, so its weekly rank and stage no longer count.
        Assert.Equal((0, 0), (facts.WeekRank, facts.Stage));
        // Text instead of a time, a negative streak and a list instead of a number: the reader has
        // to give 0 and not throw.
        player.ExtendedInfo = "{\"WinStreakTime\": \"many\", \"CurWinStreak\": -4, \"WeekRankUpTime\": []}";
        Assert.Equal((0, 0), facts.With(player) is { } odd ? (odd.WinStreak, odd.BestStreak) : default);
    }
}
