namespace Tumbletray.Game;

public sealed partial class UIWeeklyGift
{
    [PictureScene("weekly-gifts")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(40);
        Schedule.Instance.RefreshSchedule();
        WeeklyGifts.Take(index: 0, onTaken: static _ => { });
        // The gift is granted in a later frame.
        new Driver(host).RunFrames(3);
        OnShow();
    }

    [PictureScene("weekly-gifts-taken")]
    static void TakeSecondGift(Host host)
    {
        // This shows the gifts, with the first one already taken.
        Picture(host);
        new Driver(host).RunSeconds(0.8f);
        UIManager.Instance.GetView<UIWeeklyGift>()?.GiftAt(1)?.BuyButton.Tapped();
    }
}
