/*
 * Checks how players change their picture, frame, name style and medal, and what others see of
 * them. The constructor starts a new game for each test, and Dispose ends it. The editor tests act
 * as a player would: open the page, tap a choice, let the movement finish, then confirm or close
 * and compare the look in use. The others call Wardrobe directly, or write the profile to JSON and
 * read it back.
 */
namespace Tumbletray.Game.Tests;

public sealed class ProfileTests : IDisposable
{
    readonly TestGame game = new();

    public ProfileTests() => game.StartUp();

    public void Dispose() => game.Dispose();

    /// <summary>The page on which the player chooses a picture, a frame and a style for the name.</summary>
    static UIUserIconView Editor => UIManager.Instance.GetView<UIUserIconView>()!;

    /// <summary>
    /// Waits for the page to come to rest, because the taps that follow need its buttons in place.
    /// </summary>
    void OpenEditor()
    {
        UIUserIconView.OnShow();
        game.Driver.FinishTransitions();
    }

    /// <summary>Taps the choice with this picture in the profile editor.</summary>
    void Choose(string picture)
    {
        // A choice is known only by its sprite, and it may contain several images, so one match
        // among them is enough. First throws if there is none, which fails the test.
        var choice = Editor.Descendants<PlayerPicture>().First(face => face.Descendants<Image>().Any(image => image.Sprite?.Name == picture));
        game.Driver.Tap(choice);
    }

    [Fact]
    public void NewAvatarIsKeptOnlyWhenConfirmed()
    {
        var player = UserModel.Instance;
        OpenEditor();
        Choose("avatar8");
        // Closing with an unsaved choice brings up a question. Hiding that question without an
        // answer must not save the picture.
        Editor.OnCloseClick();
        game.Driver.FinishTransitions();
        Assert.True(UIManager.Instance.IsOpen<UIQuestionView>());
        UIManager.Instance.Hide<UIQuestionView>();
        Assert.NotEqual("8", player.UserIcon);

        OpenEditor();
        Choose("avatar8");
        // The page has one text button, which saves. Single fails as soon as a second one is
        // added.
        game.Driver.Tap(Editor.Descendants<TextButton>().Single());
        Assert.Equal("8", player.UserIcon);
        Assert.False(UIManager.Instance.IsOpen<UIUserIconView>());
    }

    /// <summary>The frame and name plate of the golden pass are put on when it is bought, without asking whether to keep them.</summary>
    [Fact]
    public void LockedFrameLeadsToTheGoldenPass()
    {
        UserModel.Instance.SetLevel(20);
        // Has to follow SetLevel, because schedule entries ask for a minimum level, and to come
        // before StartPass.
        Schedule.Instance.RefreshSchedule();
        PassModel.Instance.StartPass();
        OpenEditor();
        Editor.Tabs.Choose(1);
        // The frame isn't owned yet, so the tap opens the offer of the golden pass instead of
        // choosing it.
        Choose("frame_festive");
        game.Driver.RunSeconds(1);
        UIManager.Instance.GetView<UIGoldenPassView>()!.BuyButton.Tapped();
        game.Driver.FinishTransitions();
        Editor.OnCloseClick();
        // The purchase has already saved the new look, so closing finds no open change to ask
        // about.
        Assert.False(UIManager.Instance.IsOpen<UIQuestionView>());
        Assert.Equal(1, PlayerLook.Own.Frame);
        Assert.Equal(1, PlayerLook.Own.NameStyle);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void MedalCanBePutOnAndTakenOff()
    {
        // The medal comes from the player's own result in the monthly ranking. Without this entry
        // there would be none to put on.
        MonthlyRankingModel.Instance.Data.resultDataRank[PlayerData.Id] = new() { Score = 1 };
        ChangeMedal(expectedBadge: 1);
        ChangeMedal(expectedBadge: 0);

        // Both calls tap the same buttons, so the first puts the medal on and the second takes it
        // off. They depend on this order.
        void ChangeMedal(int expectedBadge)
        {
            OpenEditor();
            game.Driver.Tap(Editor.Descendants<Image>().Last(static image => image.IsLive && image.Sprite?.Name == "master_gold"));
            game.Driver.FinishTransitions();
            game.Driver.Tap(UIManager.Instance.GetView<UIBadgeChangeView>()!.Descendants<TextButton>().Single(static button => button.IsLive));
            game.Driver.FinishTransitions();
            // The choice alone changes nothing yet: the player still wears what was worn before.
            Assert.NotEqual(expectedBadge, UserModel.Instance.UserBadge);

            // The change is only kept when it is saved.
            game.Driver.Tap(Editor.Descendants<TextButton>().Single());
            game.Driver.FinishTransitions();
            Assert.Equal(expectedBadge, UserModel.Instance.UserBadge);
        }
    }

    [Fact]
    public void FramesAndMedalsThatAreNoLongerOwnedAreTakenOff()
    {
        var player = UserModel.Instance;
        player.Frame = 1;
        player.NameStyle = 2;
        player.UserBadge = 3;
        // Nothing is owned so far, so frame, name style and medal all go back to 0.
        Wardrobe.RemoveUnownedLooks();
        Assert.Equal(new(player.UserIcon ?? "", 0, 0, 0), PlayerLook.Own);

        PassModel.Instance.Data.HasGoldenPass = true;
        FishModel.Instance.Data.IsGetFrame = true;
        MonthlyRankingModel.Instance.Data.resultDataRank[PlayerData.Id] = new() { Score = 2 };
        player.Frame = 2;
        player.NameStyle = 2;
        player.UserBadge = 3;
        // Frame 2 is owned now and stays. Name style 2 and medal 3 are not, and give way to the
        // owned 1 and 2 instead of to none.
        Wardrobe.RemoveUnownedLooks();
        Assert.Equal(new(player.UserIcon ?? "", 2, 1, 2), PlayerLook.Own);
    }

    /// <summary>Writes the player's card and reads it as another player's game does.</summary>
    [Fact]
    public void PlayerCardShowsStreaksAndWeeklyRankToOthers()
    {
        var streaks = DailyEventModel.Instance.Data;
        // The current and the best streak differ, so that a mix-up would show.
        streaks.curWinStreak = 3;
        streaks.ProCollectInfor[TaskTypeEnum.WinStreak] = 10;
        var week = WeekRankModel.Instance.Data;
        ((IHallEvent)WeekRankModel.Instance).IsTakingPart = true;
        week.Stage = 9;
        // With equal points, the player who reached them first ranks higher. So the player takes the sixth place.
        string own = PlayerData.Id;
        // Players 0 and 1 have 50 points. Players 2, 3 and 4 have 40 like the player, but reached
        // them earlier. That makes five ahead.
        for (int i = 0; i < 9; i++)
        {
            string id = i == 5 ? own : $"{i}";
            week.WeekRankInfos[id] = new() { UserId = id, Score = i < 2 ? 50 : 40, ScoreTime = i };
        }
        var card = new Newtonsoft.Json.Linq.JObject();
        ProfileFacts.Own.WriteTo(card);
        var player = new Com.Calvaro.Guild.P.Player { UserId = "ann", Level = 77, ExtendedInfo = $"{card}" };
        var facts = ProfileFacts.Of(new() { UID = "ann", Name = "Ann" }).With(player);
        // The level comes from the player's record, while streaks and cup are read from the card
        // in ExtendedInfo.
        Assert.Equal(77, facts.Level);
        Assert.Equal(3, facts.CurrentStreak);
        Assert.Equal(10, facts.BestStreak);
        Assert.Equal(6, facts.CupRank);
        Assert.Equal(5, facts.CupStage);

        // The card is unchanged, but its week is over, so rank and stage no longer count.
        GameTime.Move(TimeSpan.FromDays(7));
        facts = facts.With(player);
        Assert.Equal(0, facts.CupRank);
        Assert.Equal(0, facts.CupStage);

        // Cards come from other games. Wrong types and negative numbers have to be read as 0 and
        // must not throw.
        player.ExtendedInfo = "{\"WinStreakTime\": \"many\", \"CurWinStreak\": -4, \"WeekRankUpTime\": []}";
        facts = facts.With(player);
        Assert.Equal(0, facts.CurrentStreak);
        Assert.Equal(0, facts.BestStreak);
    }
}
