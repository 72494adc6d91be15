namespace Tumbletray.Game;

public sealed partial class UIHallView
{
    [PictureScene("hall")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        var player = UserModel.Instance;
        player.AddCurrency(240, ItemType.Coin, ChangeReason.GM);
        player.AddCurrency(7, ItemType.Star, ChangeReason.GM);
        // With a life missing, the top bar shows the countdown to the next one.
        player.TryPay(1, ItemType.Life, ChangeReason.GM);
        MakeoverModel.Instance.StartWithoutIntroduction();
        player.SetLevel(12, () => OnShow());
    }
}
