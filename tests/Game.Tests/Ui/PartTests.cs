/*
 * Tests single parts of the interface, most of them placed directly on the screen of a started
 * game, which the driver then advances and taps. The test framework creates the class anew for
 * each case, so each has its own game and player. That player starts with 1000 coins, on which the
 * expected balances rest.
 */
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

public sealed class PartTests : IDisposable
{
    readonly TestGame game = new();

    public PartTests() => game.StartUp();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Unlimited lives are counted in seconds: 5400 are 90 minutes and stay "90m", while 7200
    /// become "2h" and 16200 "4h 30m". The last case expects no text at all.
    /// </summary>
    [Theory]
    [InlineData(ItemId.Coin, 500, "500")]
    [InlineData(ItemId.Magnet, 3, "x3")]
    [InlineData(ItemId.UnlimitedLives, 7200, "2h")]
    [InlineData(ItemId.UnlimitedLives, 5400, "90m")]
    [InlineData(ItemId.UnlimitedLives, 16200, "4h 30m")]
    [InlineData(1013, 1, "")]
    public void RewardAmountIsFormattedByItem(int item, int count, string text) => Assert.Equal(text, RewardCell.FormatAmount(new(item, count)));

    [Fact]
    public void PriceButtonIgnoresEarlyTapsAndSellsOnlyWhatCanBePaid()
    {
        int bought = 0;
        // Declared before it is created, because the callback given to its constructor refers to
        // it.
        PriceButton button = null!;
        button = game.Driver.Host.Screen.Add(new PriceButton(TextId.Continue, () => bought += button.TryPay(ChangeReason.GM) ? 1 : 0) { Price = 600, Order = 1000 });
        game.Driver.RunSeconds(0.2f);
        game.Driver.Tap(button);
        Assert.Equal(0, bought);
        // The tap after 0.2 seconds was too early; the one after about 0.8 counts and leaves 400
        // of 1000 coins. The third comes when taps are accepted, but 400 can't pay 600, so nothing
        // is bought or charged.
        game.Driver.RunSeconds(0.6f);
        game.Driver.Tap(button);
        game.Driver.RunSeconds(0.3f);
        game.Driver.Tap(button);
        Assert.Equal(1, bought);
        Assert.Equal(400, UserModel.Instance.Coin);
    }

    [Fact]
    public void ButtonThatIgnoresEarlyTapsHearsAnImpatientPlayer()
    {
        int answeredTaps = 0;
        var button = game.Driver.Host.Screen.Add(
            new GameButton(Skins.GreenButton, () => answeredTaps++) { IgnoresEarlyTaps = true, Size = new(400, 200), Order = 1000 });
        // Taps about 0.2, 0.4 and 0.6 seconds after the button appears. One of them must be
        // answered, so early taps may not keep extending the wait.
        for (int taps = 0; taps < 3; taps++)
        {
            game.Driver.RunSeconds(0.2f);
            game.Driver.Tap(button);
        }
        Assert.Equal(1, answeredTaps);
    }

    [Fact]
    public void PriceButtonChargesTheCurrencyThatItShows()
    {
        var player = UserModel.Instance;
        player.AddCurrency(5, ItemType.Star, ChangeReason.GM);
        var button = game.Driver.Host.Screen.Add(new PriceButton(TextId.Continue, () => { }) { Price = 3, PaidWith = ItemType.Star });
        Assert.True(button.TryPay(ChangeReason.GM));
        Assert.False(button.TryPay(ChangeReason.GM));
        // Of 5 stars the first payment leaves 2, too few for the second. The 1000 coins would have
        // covered it but must stay untouched.
        Assert.Equal((1000, 2), (player.Coin, player.Star));
    }

    [Fact]
    public void ReelStopsAtTheChosenPicture()
    {
        var pictures = Enumerable.Range(1, 12).Select(i => Things.SpriteOf($"avatar{i}")).ToArray();
        var reel = game.Driver.Host.Screen.Add(new PictureReel(pictures));
        int stops = 0;
        // The index counts from 0, so 7 chooses avatar8. The reel keeps running until CallEndRun,
        // and calls back once when it has stopped.
        reel.InitAndStart(7, () => stops++);
        game.Driver.RunSeconds(3);
        Assert.Equal(0, stops);
        reel.CallEndRun();
        Assert.True(game.Driver.RunUntil(() => stops > 0, timeout: 2));
        game.Driver.FinishTransitions();
        Assert.Equal(1, stops);
        Assert.Single(reel.Descendants<Image>(), picture => picture.IsLive && picture.Sprite == pictures[7] && picture.WorldPosition == reel.WorldPosition);
    }

    /// <summary>Lists reuse their rows, and a newer version of the game can have frames that this one doesn't know.</summary>
    [Fact]
    public void PlayerWithAnUnknownFrameDoesNotKeepThatOfThePlayerBefore()
    {
        PlayerPicture reused = new(), plain = new();
        reused.Show(PlayerLook.Plain with { Frame = PlayerLook.PassFrame });
        reused.Show(PlayerLook.Plain with { Frame = 99 });
        plain.Show(PlayerLook.Plain);
        // A frame left over from the first call would show up as a different list of sprites.
        Assert.Equal(SpritesOf(plain), SpritesOf(reused));

        static IEnumerable<Sprite?> SpritesOf(PlayerPicture picture) => picture.Descendants<Image>().Select(static image => image.Sprite);
    }

    [Fact]
    public void OwnRowIsAlwaysVisible()
    {
        var list = game.Driver.Host.Screen.Add(new RankList<Label>(() => new Label(), (row, i) => row.Text = $"{i}", 100)
        {
            Size = new(800, 1000), Order = 1000,
        });
        list.Show(5000, ownIndex: 2000);
        game.Driver.RunFrames(2);
        // Row 2000 is far below the visible top of the list, so this label is the pinned copy.
        // Tapping it brings the list to the real row, which replaces the copy; there must never be
        // two.
        var pinned = Assert.Single(list.Descendants<Label>(), row => row is { IsLive: true, Text: "2000" });
        game.Driver.Tap(pinned);
        game.Driver.FinishTransitions();
        Assert.False(pinned.IsLive);
        Assert.Single(list.Descendants<Label>(), row => row is { IsLive: true, Text: "2000" });
        // An empty list must drop its old rows, and no own index is given here.
        list.Show(0);
        game.Driver.FinishTransitions();
        Assert.DoesNotContain(list.Descendants<Label>(), row => row.IsLive);
    }
}
