/*
 * Runs the game in a window whose frames the tests step by hand, and swaps a picture for one whose
 * drawing blocks on an event. While it blocks, the view must stay in PendingViews, or the level in
 * its dealing phase; once the event is set, the tests run frames until that ends. This works
 * because the drawing doesn't block the thread that runs the frames. A picture has to be swapped
 * before the next frame runs, so that the game doesn't get to show the quick one first.
 */
using System.Threading;
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

/// <summary>
/// On a slow machine a picture can take many seconds. These tests hold back one that the player sees only after a tap, or when a card turns
/// over.
/// </summary>
[Collection(nameof(Window))]
public sealed class LatePictureTests : IDisposable
{
    readonly TestGame game = new();
    /// <summary>
    /// Stays set once it is set, so later late sprites are drawn without delay until a test calls
    /// Reset.
    /// </summary>
    readonly ManualResetEventSlim drawing = new();
    readonly Window window;

    public LatePictureTests()
    {
        VirtualDisplay.StartIfNeeded();
        game.StartUp();
        window = new(game.Driver.Host, "test", (270, 540));
    }

    public void Dispose()
    {
        // Comes first to release a drawing that still waits. The event itself is disposed last,
        // because such a drawing may still be using it.
        drawing.Set();
        window.Dispose();
        game.Dispose();
        drawing.Dispose();
    }

    /// <summary>Creates a sprite that isn't drawn before <see cref="drawing"/> is set.</summary>
    Sprite CreateLateSprite() => new("late", new(100), _ =>
    {
        drawing.Wait();
        return new(1, 1, [255, 255, 255, 255]);
    }) { IsSlowToDraw = true };

    /// <summary>
    /// The image now has a sprite named "late", so looking it up by its former name no longer finds
    /// it.
    /// </summary>
    void HoldBack(Image image) => image.Sprite = CreateLateSprite();

    /// <summary>
    /// Opens the help and holds back its magnet before any frame has run. Single throws unless
    /// exactly one image shows that sprite.
    /// </summary>
    UIPictureHelpView ShowHelpWithLateFigure()
    {
        UIPictureHelpView.OnShow("ID30307", ("table", "magnet", "ID30307"));
        var view = UIManager.Instance.GetView<UIPictureHelpView>()!;
        HoldBack(view.Descendants<Image>().Single(static image => image.Sprite?.Name == "magnet"));
        return view;
    }

    void RunSeconds(float seconds)
    {
        // Counts game time, not real time: 30 seconds are 300 frames of 0.1, run as fast as they
        // go, and 0.1 seconds are one frame.
        for (int i = 0; i < seconds * 10; i++) window.RunFrame(0.1f);
    }

    /// <summary>
    /// Runs a frame before each check and gives up with false after 60 seconds of real time. Real
    /// time matters here, because the released drawing finishes independently of the game's clock.
    /// </summary>
    bool RunUntil(Func<bool> condition) => SpinWait.SpinUntil(() =>
    {
        window.RunFrame(0.1f);
        return condition();
    }, 60_000);

    /// <summary>
    /// Holds back the open chest in one case and a reward inside it in the other. Neither is
    /// visible at first, yet the chest has to wait for both.
    /// </summary>
    [Theory]
    [InlineData("chest_open_gold")]
    [InlineData("magnet")]
    public void ChestAppearsOnceTheOpenChestAndItsRewardsAreDrawn(string latePicture)
    {
        UIRewardBoxView.OnShow([new(ItemId.Coin, 500), new(ItemId.Magnet, 2)], ChangeReason.GM);
        var view = UIManager.Instance.GetView<UIRewardBoxView>()!;
        HoldBack(view.Descendants<Image>().Single(image => image.Sprite?.Name == latePicture));
        RunSeconds(30);
        Assert.True(Host.Current.PendingViews.Contains(view));
        drawing.Set();
        Assert.True(RunUntil(() => !Host.Current.PendingViews.Contains(view)));
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void HelpAppearsOnceTheFiguresInItsFramesAreDrawn()
    {
        var view = ShowHelpWithLateFigure();
        RunSeconds(30);
        Assert.True(Host.Current.PendingViews.Contains(view));
        drawing.Set();
        Assert.True(RunUntil(() => !Host.Current.PendingViews.Contains(view)));
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void LoadingSignStaysWhileAnotherPartOfThePageIsDrawn()
    {
        ShowHelpWithLateFigure();
        RunSeconds(2);
        var sign = Host.Current.Screen.Descendants<LoadingSign>().Single();
        Assert.Equal(1, sign.Alpha);
        // A second pending part joins while the sign is fully visible. The two frames are only
        // 0.01 long, so a sign that started to fade in again would be caught below an alpha of 1.
        Host.Current.PendingViews.Add(Host.Current.Screen.Add(new RectNode()));
        window.RunFrame(0.01f);
        window.RunFrame(0.01f);
        Assert.Equal(1, sign.Alpha);
    }

    [Fact]
    public void PopUpWaitsForItsPicturesEvenBehindAnother()
    {
        var help = ShowHelpWithLateFigure();
        RunSeconds(1);
        UINoteView.OnShow(TextId.Continue, TextId.Continue, "heart");
        // The note in front must become fully visible although the help behind it is still
        // pending.
        Assert.True(RunUntil(static () => UIManager.Instance.GetView<UINoteView>()!.Alpha == 1));
        RunSeconds(1);
        Assert.True(Host.Current.PendingViews.Contains(help));
        // A pop-up that closes behind another waits again the next time.
        drawing.Set();
        Assert.True(RunUntil(() => !Host.Current.PendingViews.Contains(help)));
        RunSeconds(1);
        // Has to come after the help has appeared and before it is shown again. With the event
        // still set, the new late sprite would be drawn at once and the last assertion would prove
        // nothing.
        drawing.Reset();
        help.Close();
        UIManager.Instance.Hide<UINoteView>();
        RunSeconds(1);
        GameController.Instance.After(0.1f, () => ShowHelpWithLateFigure());
        RunSeconds(1);
        Assert.True(Host.Current.PendingViews.Contains(help));
    }

    [Fact]
    public void PopUpHidesThePanelBehindItOnceItIsDrawn()
    {
        UIAboutView.OnShow();
        var about = UIManager.Instance.GetView<UIAboutView>()!;
        Assert.True(RunUntil(() => !Host.Current.PendingViews.Contains(about)));
        var help = ShowHelpWithLateFigure();
        RunSeconds(0.1f);
        // The help is open but not drawn, so the panel behind must remain, or the player would see
        // neither.
        Assert.True(IsPanelVisible());
        drawing.Set();
        Assert.True(RunUntil(() => !IsPanelVisible()));

        // The next pop-up replaces that one as soon as it is drawn.
        drawing.Reset();
        // No frame runs between closing the help and opening the next pop-up, so the panel behind
        // has no reason to return in between.
        help.Close();
        UIGameRateView.OnShow(static () => { });
        var question = UIManager.Instance.GetView<UIGameRateView>()!;
        HoldBack(question.Descendants<Image>().First(static image => image.Sprite?.Name == "biscuit"));
        RunSeconds(1);
        Assert.False(IsPanelVisible());
        drawing.Set();
        // Checks in each short frame, until the closed help is gone, that the panel behind doesn't
        // flash up. A failed assertion leaves the loop at once.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            window.RunFrame(0.016f);
            Assert.False(IsPanelVisible());
            return !help.IsLive;
        }, 60_000));

        bool IsPanelVisible() => about.Descendants<PopUpPanel>().Single().IsVisible;
    }

    [Fact]
    public void LevelBeginsOnceThePicturesOnItsCardsAreDrawn()
    {
        RunningLevel.StartAttempt();
        var level = RunningLevel.Instance;
        var card = UILevel.Instance!.Descendants<TargetCard>().First();
        // The picture on a card has the card's name, apart from upper and lower case.
        HoldBack(card.Descendants<Image>().Single(image => string.Equals(image.Sprite?.Name, card.Name, StringComparison.OrdinalIgnoreCase)));
        RunSeconds(30);
        Assert.Equal(LevelPhase.Dealing, level.Phase);
        drawing.Set();
        Assert.True(RunUntil(() => level.Phase == LevelPhase.Playing));
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void BoxesDropOnceThePicturesOnTheirSignsAreDrawn()
    {
        UserModel.Instance.SetLevel(49);
        RunningLevel.StartAttempt();
        var level = RunningLevel.Instance;
        // The boxes are created in the next frame, which is too short for the pictures on their signs.
        window.RunFrame(0.1f);
        HoldBack((Image)Host.Current.Screen.Descendants<BoxSign>().First().Icon);
        RunSeconds(30);
        Assert.Equal(LevelPhase.Dealing, level.Phase);
        drawing.Set();
        Assert.True(RunUntil(() => level.Phase == LevelPhase.Playing));
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void PageAppearsWithItsLandscape()
    {
        // The landscape is late from the start, so nothing is swapped here. The test registers the
        // page as pending itself, as no view does it.
        var page = Host.Current.Screen.Add(new Scenery(Colour.White, Colour.Black) { Landscape = CreateLateSprite() });
        Host.Current.PendingViews.Add(page);
        RunSeconds(1);
        drawing.Set();
        Assert.True(RunUntil(() => !Host.Current.PendingViews.Contains(page)));
        // Checked right after the page stops being pending: the landscape must be fully there, not
        // fade in after the page.
        Assert.Equal(1, page.Descendants<Image>().Single(image => image.Sprite == page.Landscape).Alpha);
    }

    [Fact]
    public void EmptyListThatGetsRowsAppearsOnceTheirPicturesAreDrawn()
    {
        // The second callback fills a row, and here gives it a late picture. While the list is
        // empty there is nothing to wait for; the list has to become pending by itself when its
        // count goes from 0 to 1.
        var list = Host.Current.Screen.Add(new ListView<Image>(static _ => new(), (row, _) => HoldBack(row)) { Anchor = Anchor.Fill });
        RunSeconds(1);
        list.Count = 1;
        RunSeconds(1);
        Assert.True(Host.Current.PendingViews.Contains(list));
        drawing.Set();
        Assert.True(RunUntil(() => !Host.Current.PendingViews.Contains(list)));
    }
}
