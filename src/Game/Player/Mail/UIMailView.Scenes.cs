/*
 * Sets up sample mailboxes and opens the mail view on them, one method for each picture scene.
 * Mails go through the model's own SendMail, with send times set back from the current time, so
 * the view sorts and judges them as it would real ones.
 */
namespace Tumbletray.Game;

public sealed partial class UIMailView
{
    [PictureScene("mail")]
    static void Picture(Host host)
    {
        const string fishingPrize = "ID1444", divingPrize = "ID1467";
        GameStart.StartWithoutLoadingScreen(host);
        var mails = MailModel.Instance;
        long day = MailModel.Day, now = GameTime.Seconds;
        ItemAmount[] expiringRewards = [new(ItemId.Coin, 500), new(ItemId.UnlimitedLives, 3600), new(ItemId.Magnet, 2)];
        // Sent six days ago, this mail expires at the coming midnight UTC: sent on day 94 and seen
        // on day 100, it lasts until day 101 begins.
        mails.SendMail(expiringRewards, fishingPrize, ChangeReason.FishGiftRank, sentAt: now - 6 * day);
        ItemAmount[] manyRewards =
            [new(ItemId.Coin, 1500), new(ItemId.Lightning, 3), new(ItemId.Undo, 3), new(ItemId.Wind, 3), new(ItemId.DoubleCrowns, 7200)];
        mails.SendMail(manyRewards, divingPrize, ChangeReason.AbyssalGiftRank);
        // An expired mail and a claimed one
        mails.SendMail([new(ItemId.Coin, 200)], fishingPrize, ChangeReason.FishGiftRank, sentAt: now - 9 * day);
        mails.SendMail([new(ItemId.Coin, 100), new(ItemId.Life, 2)], fishingPrize, ChangeReason.FishGiftRank, sentAt: now - 2 * day);
        // SendMail appends, so the last mail is the one just sent. Setting the flag directly marks
        // it as claimed without granting anything.
        mails.Data.Mails[^1].IsOpen = true;
        OnShow();
    }

    [PictureScene("mail-empty")]
    static void EmptyPicture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }
}
