namespace Tumbletray.Game;

public sealed partial class UIMailView
{
    [PictureScene("mail")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        var mails = MailModel.Instance;
        long day = 86_400, now = GameTime.Seconds;
        mails.AddInfor(PropsClass.Pair([1000, 1008, 1002], [500, 3600, 2]), "ID1444", ResChangeType.FishGiftRank, now - 6 * day);
        mails.AddInfor(PropsClass.Pair([1000, 1001, 1003, 1004, 1009], [1500, 3, 3, 3, 7200]), "ID1467", ResChangeType.AbyssalGiftRank);
        mails.AddInfor(PropsClass.Pair([1000], [200]), "ID1444", ResChangeType.FishGiftRank, now - 9 * day);
        mails.AddInfor(PropsClass.Pair([1000, 1007], [100, 2]), "ID1444", ResChangeType.FishGiftRank, now - 2 * day);
        mails.Data.InforList[^1].IsOpen = true;
        OnShow();
    }

    [PictureScene("mail-empty")]
    static void EmptyPicture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }
}
