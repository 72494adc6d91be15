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
        ItemAmount[] expiringRewards = [new(Prop.Coins, 500), new(Prop.UnlimitedLives, 3600), new(Prop.Magnet, 2)];
        mails.SendMail(expiringRewards, fishingPrize, ChangeReason.FishGiftRank, sentAt: now - 6 * day);
        ItemAmount[] manyRewards =
            [new(Prop.Coins, 1500), new(Prop.Lightning, 3), new(Prop.Undo, 3), new(Prop.Wind, 3), new(Prop.DoubleCrowns, 7200)];
        mails.SendMail(manyRewards, divingPrize, ChangeReason.AbyssalGiftRank);
        // An expired mail and a claimed one
        mails.SendMail([new(Prop.Coins, 200)], fishingPrize, ChangeReason.FishGiftRank, sentAt: now - 9 * day);
        mails.SendMail([new(Prop.Coins, 100), new(Prop.Life, 2)], fishingPrize, ChangeReason.FishGiftRank, sentAt: now - 2 * day);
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
