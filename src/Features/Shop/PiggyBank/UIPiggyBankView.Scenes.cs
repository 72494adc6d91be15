/*
 * Opens the piggy bank page with a chosen number of coins for each picture scene.
 */
namespace Tumbletray.Game;

public sealed partial class UICoinReserveView // alias UIPiggyBankView
{
    [PictureScene("piggy")]
    static void Picture(Host host) => Show(host, coins: 1320);

    [PictureScene("piggy-full")]
    static void Full(Host host) => Show(host, coins: 2700);

    [PictureScene("piggy-leaves")]
    static void LastChance(Host host)
    {
        Show(host, coins: 2700);
        UICoinReserveTipsView.OnShow(() => { });
    }

    static void Show(Host host, int coins)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(30);
        Schedule.Instance.RefreshSchedule();
        // Needs the refreshed schedule to read the size, and replaces the saved data, so the coins
        // can only be set afterwards.
        PiggyBank.StartNew();
        PiggyBank.Data.CollectGold = coins;
        OnShow();
    }
}
