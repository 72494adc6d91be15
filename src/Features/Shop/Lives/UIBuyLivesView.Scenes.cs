namespace Tumbletray.Game;

public sealed partial class UIBuyPowerView // alias UIBuyLivesView
{
    [PictureScene("buy-lives")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        // Unlimited lives aren't offered on the player's first day.
        PlayerHistory.Instance.DaysPlayed = 2;
        UserModel.Instance.SetLevel(40, onLoaded: () =>
        {
            // Use up all lives.
            UserModel.Instance.TryPay(5, ItemType.Life, ChangeReason.GM);
            OnShow();
        });
    }
}
