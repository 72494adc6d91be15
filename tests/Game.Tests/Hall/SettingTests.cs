/*
 * Checks the settings and what hangs on them: Escape, language, player name, notices about new
 * versions, reminders and web addresses. Most tests open the hall in a simulated game, act through
 * taps, keys or models, and let the driver finish the transitions before they look at views and
 * texts. Settings are replaced by hand where a test depends on them, before the step that reads
 * them.
 */
namespace Tumbletray.Game.Tests;

public sealed class SettingTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    static UIManager Ui => UIManager.Instance;

    void OpenHall()
    {
        game.StartUp();
        TutorialModel.Instance.SkipAll();
        // Tutorials are skipped first, so that none gets between the tests and the hall at level
        // 3.
        game.Driver.OpenQuietHall(3);
    }

    /// <summary>Presses Escape twice, because the first press only leaves the text input.</summary>
    void Escape()
    {
        for (int i = 0; i < 2; i++)
        {
            Host.Current.Input.PressKey(Key.Escape);
            game.Driver.RunSeconds(0.2f);
        }
    }

    static bool IsShown(string text) => Host.Current.Screen.Descendants<Label>().Any(label => label.IsLive && label.Text == text);

    [Fact]
    public void EscapeClosesTheViewThenThePageThenLeavesFullScreen()
    {
        OpenHall();
        int leaveRequests = 0;
        Host.Current.Input.LeaveFullScreen = () => leaveRequests++;
        // Prepares the makeover so that its view opens without introduction or story, leaving only
        // the view itself for Escape to close.
        MakeoverModel.Instance.StartWithoutIntroduction();
        MakeoverModel.Instance.MarkStoryAsTold();
        UIMakeoverView.OnShow();
        game.Driver.FinishTransitions();
        Host.Current.Input.PressKey(Key.Escape);
        game.Driver.FinishTransitions();
        Assert.False(UIManager.Instance.IsOpen<UIMakeoverView>());
        UIHallView.Instance!.ShowPage(HallTab.Shop, hasSound: false);
        game.Driver.RunSeconds(1);
        UISetting.OnShow();
        game.Driver.RunSeconds(0.5f);
        for (int press = 0; press < 3; press++)
        {
            // Checked before each press: the first closes the settings, the second leaves the shop
            // page, and only the third may ask to leave full screen.
            Assert.Equal(0, leaveRequests);
            Host.Current.Input.PressKey(Key.Escape);
            game.Driver.FinishTransitions();
        }
        Assert.Equal(1, leaveRequests);
    }

    [Fact]
    public void NewLanguageIsAppliedToOpenViewsAtOnce()
    {
        OpenHall();
        UISetLanguage.OnShow();
        game.Driver.FinishTransitions();
        // Keeps the position rather than the label, because the list is reordered after the choice
        // and the second tap must hit the same spot.
        var german = Driver.CentreOf(Ui.GetView<UISetLanguage>()!.Descendants<Label>().Single(static name => name.Text == "Deutsch"));
        game.Driver.Tap(german);
        // The chosen language has moved to the top. A slow double tap must not choose the one that takes its place.
        game.Driver.RunSeconds(0.4f);
        game.Driver.Tap(german);
        Assert.True(IsShown("Sprache"));
        // This text and the next two belong to the hall beneath, which has to be translated
        // without being opened again.
        Assert.True(IsShown("Level 3"));
        Assert.True(IsShown("Voll"));
        Assert.True(IsShown("Zuhause"));
        Assert.Equal(LanguageType.Gm, SettingsModel.GameLanguage);
        Ui.GetView<UISetLanguage>()!.OnCloseClick();
        // Closing the language page leads to the settings, already in the new language.
        Assert.True(Ui.IsOpen<UISetting>());
        Assert.True(IsShown("Einstellungen"));
    }

    [Fact]
    public void PlayerNameIsRequiredOnceAndMustFollowTheRules()
    {
        OpenHall();
        int closed = 0;
        UISettingName.OnShow(() => closed++);
        game.Driver.RunSeconds(0.5f);
        var view = Ui.GetView<UISettingName>()!;
        // Neither press may close the dialog or run its callback, as there is no name yet.
        Escape();
        Assert.True(Ui.IsOpen<UISettingName>(), "The first time there is no way around a name.");
        const string wrongLength = "ID855";
        (string, string)[] invalidNames =
        [
            ("Al", wrongLength), ("", wrongLength), ("admin", TextId.WordIsForbidden), ("OldBastard7", TextId.WordIsForbidden),
            ("Zoé/", TextId.LettersAndDigitsOnly), ("Ann a", TextId.LettersAndDigitsOnly),
        ];
        foreach (var (name, messageId) in invalidNames)
        {
            view.Input.Text = name;
            game.Driver.Tap(view.SaveButton);
            Assert.True(IsShown(I18N.GetText(messageId)), name);
            Assert.True(view.Input.HasFocus, "A better name can be typed at once.");
            // The old message has to be gone, or it could be taken for the answer to the next
            // name.
            game.Driver.WaitUntilClosed<UIToast>();
        }
        view.Input.Text = "Marmalade2031";
        game.Driver.Tap(view.SaveButton);
        // The callback runs for the accepted name only, not for Escape or the six rejected ones.
        Assert.Equal(1, closed);
        Assert.Equal("Marmalade2031", UserModel.Instance.Name);
        UISettingName.OnShow();
        game.Driver.RunSeconds(0.5f);
        // The dialog opens again in the same view object, now filled with the saved name. Escape
        // may close it this time, since a name exists.
        Assert.Equal("Marmalade2031", view.Input.Text);
        Escape();
        Assert.False(Ui.IsOpen<UISettingName>());
    }

    [Fact]
    public void SettingsButtonShowsADotForANewVersionUntilTapped()
    {
        OpenHall();
        var dots = GameController.Instance.RedDots;
        // Unreadable text and an older version give no dot; only a newer version does. The last
        // row leaves its dot standing for the tap below.
        foreach (var (newest, count) in new[] { ("no text that is known", 0), ("""{"versionName":"0.1"}""", 0), ("""{"versionName":"99.0.1"}""", 1) })
        {
            AppSettings.Instance.ReplaceSetting("NewestVersion", newest);
            Assert.Equal(count, dots.Count(RedDotType.Setting));
        }
        game.Driver.Tap(UIHallView.Instance!.Descendants<Image>().Single(static image => image.Sprite == Art.Things.SpriteOf("gear")));
        Assert.True(Ui.IsOpen<UISetting>());
        // Opening the settings is enough to clear the dot, although the newer version is still
        // configured.
        Assert.Equal(0, dots.Count(RedDotType.Setting));
    }

    /// <summary>
    /// With null the test leaves the setting as it is, which gives 300 coins. The other rows
    /// replace it, and an empty text means no gift.
    /// </summary>
    [Theory]
    [InlineData(null, 300)]
    [InlineData("""{"versionName":"1.1","maxAwardype":-1,"minAwardtype":1}""", 100)]
    [InlineData("", 0)]
    public void UpdateGivesItsConfiguredGiftOnce(string? newest, int coins)
    {
        game.StartUp();
        if (newest is not null) AppSettings.Instance.ReplaceSetting("NewestVersion", newest);
        // An older version in the history makes this start look like the first one after an
        // update.
        PlayerHistory.Instance.UpdateVersion = "0.9";
        UserModel.Instance.SetLevel(3);
        UIHallView.OnShow();
        // Returns false when the time runs out, which is the expected result for the row without a
        // gift.
        bool hasGift = game.Driver.RunUntil(() => Ui.IsOpen<UIUpdateNoticeRewardView>());
        Assert.Equal(coins > 0, hasGift);
        // The coins are already paid while the notice is open; closing it only lets the counter
        // catch up.
        Assert.Equal(1000 + coins, UserModel.Instance.Coin);
        Ui.Hide<UIUpdateNoticeRewardView>();
        Assert.True(game.Driver.RunUntil(() => IsShown($"{1000 + coins:N0}"), timeout: 4));
        UIHallView.OnClose();
        // A second visit to the hall must not pay the gift again.
        UIHallView.OnShow();
        game.Driver.RunSeconds(3);
        Assert.Equal(1000 + coins, UserModel.Instance.Coin);
    }

    [Fact]
    public void FullLivesAreAnnouncedOnlyWhileUnfocusedAndIfEnabled()
    {
        game.StartUp();
        List<string> notifications = [];
        // Collects the messages in a list instead of sending them.
        Reminders.Instance.Send = notifications.Add;
        foreach (var (isUnfocused, isOn) in new[] { (false, true), (true, true), (true, false) })
        {
            Host.Current.Input.SetWindowFocus(!isUnfocused);
            // The call switches between on and off, so it is made only when the current state
            // differs from the wanted one.
            if (SettingsModel.Instance.AreNotificationsOn() != isOn) SettingsModel.Instance.ChangeNotifications();
            UserModel.Instance.TryPay(2, ItemType.Life, ChangeReason.GM);
            game.Driver.RunSeconds(2);
            // Two lives are missing, so twice the time for one life fills them up.
            GameTime.Move(TimeSpan.FromSeconds(2 * UserModel.SecondsPerLife));
            game.Driver.RunSeconds(3);
            // Lives are full again in all three cases, so a missing message can't be explained by
            // missing lives.
            Assert.True(UserModel.Instance.HasFullLives());
        }
        // Exactly one message is left from the three cases: the one with the window unfocused and
        // notifications on.
        Assert.Equal([I18N.GetText(TextId.LivesAreFull)], notifications);
    }

    /// <summary>
    /// An address counts only if parsing returns something. Other schemes, text without a scheme
    /// and empty text must all give null.
    /// </summary>
    [Theory]
    [InlineData("https://example.org/game?a=1;b", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("--help", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("", false)]
    public void OnlyWebAddressesAreOpened(string address, bool opens) => Assert.Equal(opens, WebPage.ParseAddress(address) is not null);
}
