/*
 * Plays the game with 400 random actions and fails if the player gets stuck, a change isn't saved
 * or a problem is logged. Each round plays in the running level, taps a reachable button or, if
 * there is none, taps anywhere; then it lets up to two seconds pass and checks the state.
 * ButtonsOf finds what can be tapped, and NameOf gives the keys for counting taps and the trail
 * shown in failure messages.
 */
namespace Tumbletray.Game.Tests;

/// <summary>Taps random buttons, preferring those that haven't been tried yet, while days pass.</summary>
public class RandomTapTests
{
    const int Taps = 400, MaxTapsWithoutButton = 30;

    /// <summary>
    /// A fixed seed gives the same sequence of random numbers, which helps to repeat a failure.
    /// </summary>
    readonly Random random = new(TestGame.Seed);
    readonly List<RectNode> hits = [];
    readonly Dictionary<string, int> tapCounts = [];

    [Theory]
    [InlineData(16, 0)]
    [InlineData(45, 9)]
    [InlineData(80, 17)]
    public void RandomTapsNeverGetStuck(int level, int day)
    {
        using var game = new TestGame(clock: () => new DateTimeOffset(2027, 1, 4, 12, 0, 0, TimeSpan.Zero).AddDays(day));
        game.StartUp();
        UserModel.Instance.AddCurrency(20_000, ItemType.Coin, ChangeReason.GM);
        MailModel.Instance.SendMail([new(ItemId.Coin, 100), new(ItemId.Magnet, 1)], "ID1444", ChangeReason.FishGiftRank);
        UserModel.Instance.SetLevel(level, () => UIHallView.OnShow());
        game.Driver.RunUntil(() => UIManager.Instance.IsOpen<UIHallView>());
        List<string> tappedButtons = [];
        float blockedSeconds = 0;
        for (int tap = 0, tapsWithoutButton = 0; tap < Taps; tap++)
        {
            // The name dialog can't be left without a valid name, so one is filled in for the next
            // tap on its save button.
            if (UIManager.Instance.IsOpen<UISettingName>()) UIManager.Instance.GetView<UISettingName>()!.Input.Text = "Anna12";
            // In a running level, nine rounds of ten go on playing; the tenth may tap a button
            // such as one that leaves the level.
            if (RunningLevel.Instance.CanPickObjects && random.Next(10) > 0) new LevelPlayer(game.Driver).Play(random.Next(2, 60));
            else if (ButtonsOf(game.Driver) is { Count: > 0 } buttons)
            {
                // The lowest score wins. The random part is below 2.5, so a button tapped twice
                // may still beat a new one, for example 2 + 0.1 against 0 + 2.4, but one tapped
                // three times can't.
                var button = buttons.MinBy(candidate => tapCounts.GetValueOrDefault(NameOf(candidate)) + 2.5 * random.NextDouble())!;
                tapCounts[NameOf(button)] = tapCounts.GetValueOrDefault(NameOf(button)) + 1;
                tappedButtons.Add(NameOf(button));
                // Every fifth tap or so is a double tap.
                for (int taps = random.Next(5) == 0 ? 2 : 1; taps > 0; taps--) game.Driver.Tap(button);
                tapsWithoutButton = 0;
            }
            else
            {
                game.Driver.Tap(new Vector2(random.Next(-400, 400), random.Next(-900, 900)));
                tapsWithoutButton++;
                string lastButtons = string.Join(", ", tappedButtons.TakeLast(20));
                // Some rounds without a button are normal, such as during transitions, so only
                // more than 30 in a row count as stuck.
                Assert.True(tapsWithoutButton <= MaxTapsWithoutButton, $"Nothing can be tapped any more after {lastButtons}");
            }
            float pause = 2 * random.NextSingle();
            game.Driver.RunSeconds(pause);
            string unsaved = string.Join(", ", TestGame.UnsavedRecords());
            Assert.True(unsaved == "", $"{unsaved} changed without SaveData after {tappedButtons.LastOrDefault()}");
            // Adds up pauses as long as the hall is open and blocked at each check, and starts
            // again from 0 otherwise. Pauses of 1.5, 1.5 and 1.2 seconds make 4.2 and fail.
            blockedSeconds = UIManager.Instance.IsOpen<UIHallView>() && HallHome.Instance!.IsBetweenHallAndLevel ? blockedSeconds + pause : 0;
            Assert.True(blockedSeconds < 4, $"The level button stays blocked after {string.Join(", ", tappedButtons.TakeLast(20))}");
            // Happens about five times in 400 rounds and moves the time by 1 to 29 hours.
            if (random.Next(80) == 0) GameTime.Move(TimeSpan.FromHours(random.Next(1, 30)));
            Assert.True(game.LoggedProblems.Count == 0, $"{string.Join(", ", tappedButtons.TakeLast(20))}: {game.LoggedProblems.FirstOrDefault()}");
        }
        // The last tap may have paused an advertisement, and the coins with it.
        UIManager.Instance.Hide<UIFilmView>();
        UIManager.Instance.CloseAll(UILayer.Dialog);
        // Coins still flying are missing from their counter, so all of them must land in the end.
        Assert.True(game.Driver.RunUntil(() => RewardFlight.AmountInFlight(ItemType.Coin) == 0), "Coins stay away from their counter.");
    }

    /// <summary>The buttons that a tap can reach.</summary>
    List<Button> ButtonsOf(Driver driver) => [.. driver.Host.Screen.Descendants<Button>().Where(button =>
    {
        if (!button.IsLive || !button.Interactable || !driver.Host.Screen.Area.Contains(Driver.CentreOf(button))) return false;
        driver.Host.Input.HitTest(Driver.CentreOf(button), hits);
        // Only the first hit counts. A label inside the button leads up to it, while anything
        // lying over the button leads elsewhere and rules it out.
        return hits.FirstOrDefault()?.AncestorOrSelf<Button>() == button;
    })];

    static string NameOf(Button button)
    {
        // Looks for a label with a letter, so a button that shows a changing number doesn't count
        // as a new one each time.
        var label = button.Descendants<Label>().FirstOrDefault(static label => label.IsLive && label.Text.Any(char.IsLetter));
        return $"{button.AncestorOrSelf<UIPanel>()?.Name}/{button.Parent?.Name}/{button.Name} {label?.Text}";
    }
}
