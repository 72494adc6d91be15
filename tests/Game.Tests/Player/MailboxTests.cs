/*
 * Tests how mails expire and how their rewards are claimed. Start builds a game on the store and
 * clock of the test, so a second game finds the mails of the first, and Send puts a mail into the
 * running game.
 */
namespace Tumbletray.Game.Tests;

public class MailboxTests
{
    readonly PreferenceStore store = new();
    /// <summary>
    /// The game reads this field through a lambda, so assigning it moves the clock of a game that
    /// is already running.
    /// </summary>
    DateTimeOffset now = new(2031, 5, 4, 23, 59, 0, TimeSpan.Zero);

    static MailModel Mails => MailModel.Instance;

    TestGame Start()
    {
        var game = new TestGame(store, () => now);
        game.StartUp();
        return game;
    }

    static void Send(params (int Id, int Count)[] rewards) =>
        Mails.SendMail(rewards.Select(reward => new ItemAmount(reward.Id, reward.Count)), "ID1444", ChangeReason.FishGiftRank);

    static bool HasDot() => GameController.Instance.RedDots.Count(RedDotType.Setting) > 0;

    [Fact]
    public void MailExpiresAtTheSeventhMidnight()
    {
        using (Start())
        {
            Send((ItemId.Coin, 100));
            Assert.True(HasDot());
        }
        // The mail was sent on May 4 at 23:59. On May 10 at 23:59 six midnights have passed and it
        // is still there; two minutes later comes the seventh.
        now = new(2031, 5, 10, 23, 59, 0, TimeSpan.Zero);
        using (var game = Start())
        {
            game.Driver.RunSeconds(2);
            Assert.True(HasDot());
            now = now.AddMinutes(2);
            // After midnight, the mail is deleted.
            Assert.True(game.Driver.RunUntil(static () => Mails.Data.Mails.Count == 0, timeout: 2));
            Assert.False(HasDot());
        }
    }

    [Fact]
    public void ExpiredMailsCanBeTidiedUpWhileTheMailboxIsOpen()
    {
        using var game = Start();
        Send((ItemId.Coin, 100));
        now = new(2031, 5, 10, 23, 59, 0, TimeSpan.Zero);
        UIMailView.OnShow();
        game.Driver.FinishTransitions();
        var tidyUp = UIManager.Instance.GetView<UIMailView>()!.Descendants<TextButton>().Single(static button => button.Text.Text == I18N.GetText(UIMailView.TidyUp));
        Assert.False(tidyUp.Interactable);
        now = now.AddMinutes(2);
        Assert.True(game.Driver.RunUntil(() => tidyUp.Interactable, timeout: 2));
    }

    [Fact]
    public void MailsAreClaimedOnceAloneOrTogether()
    {
        using var game = Start();
        Send((ItemId.Coin, 100), (ItemId.Magnet, 1));
        // Dated eight days back, this mail has expired, so its 7 coins must not appear in any sum
        // below.
        Mails.SendMail([new(ItemId.Coin, 7)], "ID1444", ChangeReason.FishGiftRank, GameTime.Seconds - 8 * 86_400);
        Send((ItemId.Coin, 100));
        Send((ItemId.Coin, 50));
        Send();
        UIMailView.OnShow();
        var all = Mails.Data.Mails;
        var fromOne = Mails.Claim([all.Single(mail => mail.Rewards![0].Amount == 50)]);
        var fromAll = Mails.Claim(all);
        var fromAllAgain = Mails.Claim(all);
        Assert.Equal([50], fromOne.Select(flight => flight.Reward.Amount));
        // The two mails with 100 coins are joined into one flight of 200, and the 50 claimed
        // before isn't paid again.
        Assert.Equal([200, 1], fromAll.Select(flight => flight.Reward.Amount));
        Assert.Empty(fromAllAgain);
        Assert.Equal(1250, UserModel.Instance.Coin);
        // Adding up the flights must not change the amounts stored in the mails.
        Assert.Equal(100, all.First(mail => mail.Rewards!.Count == 2).Rewards![0].Amount);
        Assert.False(HasDot());
        Mails.DeceleteTotalInfor();
        Assert.Empty(Mails.Data.Mails);
        Assert.Empty(game.LoggedProblems);
    }
}
